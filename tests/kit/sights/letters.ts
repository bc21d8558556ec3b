// Everything that is written in a scene, and where on the page it stands.
import { FrontSide, Matrix3, type Object3D, Vector2, Vector3 } from 'three';
import { range } from '../../../src/common/numbers';
import type { Body } from './bodies';
import type { Picture } from './picture';
import { type Word, wordsOn } from './words';

/**
 * Measured in pixels from the canvas's top left, with `w` the distance in front of the lens that
 * `Picture.project` gives.
 */
export interface Point {
  x: number;
  y: number;
  w: number;
}

export interface Letters {
  text: string;
  body: Body;
  /** On the page, from the top left, clockwise. */
  corners: readonly [Point, Point, Point, Point];
  /** On the page. */
  heightPx: number;
  /** In the world. */
  high: number;
}

/**
 * A cosine: letters seen at more than about 87 degrees from straight on are left out.
 */
const TURNED_AWAY = 0.05;

/**
 * Shared by all calls. `onShape` sets this once and reads it again for every tile, so two of its
 * generators must not run in turns.
 */
const toUv = new Matrix3();
const way = new Vector3();
const other = new Vector3();
const toLens = new Vector3();

/** The word's corners in the body's own triangle that it is painted on. */
function* onShape(body: Body, { corners }: Word): Generator<Vector3[]> {
  const { map, uvs, points, triangles } = body;
  if (!map || !uvs) return;
  // The matrix leads from uv to the picture. Its inverse is needed here, and without the update it
  // could lag behind the map's repeat and offset.
  map.updateMatrix();
  toUv.copy(map.matrix).invert();
  const columns = Math.max(1, Math.ceil(map.repeat.x));
  for (const tile of range(0, columns * Math.max(1, Math.ceil(map.repeat.y)) - 1)) {
    // With a repeat of 3 by 2, tile 4 is one to the right and one up, so the word is sought in
    // each copy of the picture.
    const [right, up] = [tile % columns, Math.floor(tile / columns)];
    const spots = corners.map(([x, y]) => new Vector2(x + right, (map.flipY ? 1 - y : y) + up).applyMatrix3(toUv));
    const middle = spots.reduce((sum, each) => sum.add(each), new Vector2()).divideScalar(4);
    for (let index = 0; index + 2 < triangles.length; index += 3) {
      const three = [triangles[index] ?? 0, triangles[index + 1] ?? 0, triangles[index + 2] ?? 0];
      const [a, b, c] = three.map((at) => new Vector2(uvs[2 * at], uvs[2 * at + 1])) as [Vector2, Vector2, Vector2];
      // Twice the signed area. Dividing by it gives the same shares whichever way round the
      // corners go; a triangle flat in uv would divide by zero.
      const area = b.clone().sub(a).cross(c.clone().sub(a));
      if (Math.abs(area) < 1e-9) continue;
      const shares = (at: Vector2) => {
        const toB = at.clone().sub(a).cross(c.clone().sub(a)) / area;
        const toC = b.clone().sub(a).cross(at.clone().sub(a)) / area;
        return [1 - toB - toC, toB, toC];
      };
      if (shares(middle).some((share) => share < -1e-6)) continue;
      const [pa, pb, pc] = three.map((at) => new Vector3(points[3 * at], points[3 * at + 1], points[3 * at + 2]));
      if (!pa || !pb || !pc) continue;
      // Corners beyond this triangle get negative shares, which carry them on across its plane.
      yield spots.map((at) => {
        const [one = 0, two = 0, three = 0] = shares(at);
        return new Vector3().addScaledVector(pa, one).addScaledVector(pb, two).addScaledVector(pc, three);
      });
      // A square is two triangles with one word across both.
      break;
    }
  }
}

/** Skips what is turned away from the lens, or is no larger than a point. */
export function lettersIn(picture: Picture, lens: Object3D): Letters[] {
  const all: Letters[] = [];
  for (const body of picture.bodies) {
    if (body.material.opacity < 0.5) continue;
    const words = wordsOn(body.map?.image);
    for (const word of words) {
      for (const shape of onShape(body, word)) {
        for (const place of body.places) {
          const [a, b, c, d] = shape.map((corner) => corner.clone().applyMatrix4(place)) as Vector3[];
          if (!a || !b || !c || !d) continue;
          // Rightwards crossed with downwards points away from the reader, hence the minus below.
          way.subVectors(b, a).cross(other.subVectors(d, a)).normalize();
          const faces = -way.dot(toLens.setFromMatrixPosition(lens.matrixWorld).sub(a).normalize());
          if ((body.material.side === FrontSide ? faces : Math.abs(faces)) < TURNED_AWAY) continue;
          const corners = [a, b, c, d].map((corner) => picture.project(corner));
          const [p, q, r, s] = corners;
          if (!p || !q || !r || !s) continue;
          // From the middle of the top edge to the middle of the bottom one, so a slanted word
          // isn't measured too high.
          const heightPx = Math.hypot((s.x + r.x - p.x - q.x) / 2, (s.y + r.y - p.y - q.y) / 2);
          all.push({ text: word.text.trim(), body, corners: [p, q, r, s], heightPx, high: a.distanceTo(d) });
        }
      }
    }
  }
  return all.filter(({ heightPx }) => heightPx > 1);
}
