/*
 * Builds the ground that the engines run on: gravel beds, sleepers and rails for each line and the
 * siding, all laid along the curves of the layout. `strip` sweeps a flat cross-section along a
 * curve and serves both beds and rails, while `sleepers` sets copies of one box at even distances.
 * `Tracks` keeps the steel of each line by its number, so that `update` can make it glow without
 * touching the others.
 */
import {
  BoxGeometry,
  BufferGeometry,
  Color,
  type Curve,
  Float32BufferAttribute,
  Group,
  InstancedMesh,
  Matrix4,
  MeshLambertMaterial,
  Quaternion,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach, seededRandom } from '../../../scene/easing';
import { tex } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import type { Line } from '../state';
import { TRACKS } from '../view';
import { GAUGE, LINES, RAIL_Y, SIDING } from './layout';

const STEP = 1.2;
const SLEEPERS_APART = 0.95;
const BED = { width: 2.3, y: 0.03, tile: 2.3 };
const GLOW = { open: new Color('#18d860'), shut: new Color('#5a1a1c') };
const UP = new Vector3(0, 1, 0);

/** A strip along a curve, from rows of (sideways offset, height) on each of its cross-sections. */
function strip(line: Curve<Vector3>, section: readonly (readonly [x: number, y: number])[], tile = 1): BufferGeometry {
  // Rounding up keeps the cross-sections at most `STEP` apart: a curve of 12.1 gets 11 steps of
  // 1.1 each. There is one more cross-section than steps, as both ends need one.
  const length = line.getLength();
  const steps = Math.ceil(length / STEP);
  const corners: number[] = [];
  const pictures: number[] = [];
  const faces: number[] = [];
  for (const step of range(0, steps)) {
    const share = step / steps;
    const at = line.getPointAt(share);
    const way = line.getTangentAt(share);
    for (const [place, [x, y]] of section.entries()) {
      // (-way.z, way.x) is the tangent turned by a right angle on the ground, so `x` goes straight
      // sideways in bends too. The height comes from the section alone; the curve's own is
      // ignored.
      corners.push(at.x - way.z * x, y, at.z + way.x * x);
      pictures.push(place / (section.length - 1), (share * length) / tile);
      const corner = step * section.length + place;
      const next = corner + section.length;
      // Two triangles join this corner to its neighbour and to the next cross-section. The last
      // row and the last corner of a row have nothing beyond them, and would point at missing or
      // wrong corners.
      if (step < steps && place < section.length - 1) faces.push(corner, corner + 1, next, next, corner + 1, next + 1);
    }
  }
  const shape = new BufferGeometry().setIndex(faces);
  shape.setAttribute('position', new Float32BufferAttribute(corners, 3));
  shape.setAttribute('uv', new Float32BufferAttribute(pictures, 2));
  shape.computeVertexNormals();
  return shape;
}

const rails = (line: Curve<Vector3>): BufferGeometry[] =>
  [-1, 1].map((side) => {
    const x = (side * GAUGE) / 2;
    return strip(line, [
      [x - 0.07, 0.1],
      [x - 0.07, RAIL_Y],
      [x + 0.07, RAIL_Y],
      [x + 0.07, 0.1],
    ]);
  });

function sleepers(lines: readonly Curve<Vector3>[]): InstancedMesh {
  const places = lines.flatMap((line) => {
    const length = line.getLength();
    // The last sleeper stays on the curve: a length of 9.5 holds ten, from 0.4 to 8.95, so `share`
    // stays below 1.
    return range(0, Math.floor(length / SLEEPERS_APART) - 1).map((sleeper) => {
      const share = (0.4 + sleeper * SLEEPERS_APART) / length;
      const way = line.getTangentAt(share);
      const turn = new Quaternion().setFromAxisAngle(UP, Math.atan2(way.x, way.z));
      return new Matrix4().compose(line.getPointAt(share).setY(0.1), turn, new Vector3(1, 1, 1));
    });
  });
  const wood = new InstancedMesh(
    new BoxGeometry(GAUGE + 0.75, 0.12, 0.34),
    new MeshLambertMaterial({ color: '#7a5650' }),
    places.length,
  );
  for (const [index, place] of places.entries()) wood.setMatrixAt(index, place);
  wood.receiveShadow = true;
  wood.computeBoundingSphere();
  return wood;
}

const gravel = () => {
  // A fixed seed scatters the same stones each time.
  const random = seededRandom(3);
  return tex(128, 128, (pen) => {
    pen.fillStyle = '#5a5478';
    pen.fillRect(0, 0, 128, 128);
    for (const _ of range(1, 1100)) {
      const grey = 66 + 90 * random();
      pen.fillStyle = `rgb(${grey}, ${grey * 0.93}, ${grey * 1.2})`;
      pen.fillRect(128 * random(), 128 * random(), 2 + 3 * random(), 2 + 3 * random());
    }
  }).tiled();
};

/** Three lines and a siding. The rails of whichever is open shine green. */
export class Tracks extends Group {
  readonly #rails = new Map<Line, MeshLambertMaterial>();

  constructor() {
    super();
    const all = [...TRACKS.map((line) => LINES[line]), SIDING];
    const half = BED.width / 2;
    const beds = all.map((line, index) => {
      // Each bed lies 0.006 above the one before, from 0.03 to 0.048, so that they do not flicker
      // where they overlap.
      const y = BED.y + 0.006 * index;
      return strip(
        line,
        [
          [half, y],
          [-half, y],
        ].map(([x = 0, up = 0]) => [-x, up] as const),
        BED.tile,
      );
    });
    const bed = merged(beds, new MeshLambertMaterial({ map: gravel(), side: 2 }));
    bed.castShadow = false;
    this.add(bed, sleepers(all));
    for (const line of TRACKS) {
      // One material for each line, since a shared one would light all the rails together. The
      // siding's is not kept in `#rails`, so it does not glow.
      const steel = new MeshLambertMaterial({ color: '#b9bfd6', side: 2 });
      const pair = merged(rails(LINES[line]), steel);
      // Too thin for a shadow's picture.
      pair.castShadow = pair.receiveShadow = false;
      this.#rails.set(line, steel);
      this.add(pair);
    }
    const aside = merged(rails(SIDING), new MeshLambertMaterial({ color: '#9a93ab', side: 2 }));
    aside.castShadow = aside.receiveShadow = false;
    this.add(aside);
  }

  /** `flash` is what the signals shine beyond their usual light. */
  update(dt: number, isOpen: (line: Line) => boolean, flash: number): void {
    for (const [line, steel] of this.#rails) {
      const open = isOpen(line);
      // The cap matters in slow frames: from 0.125 s on the colour lands on its goal instead of
      // shooting past it.
      steel.emissive.lerp(open ? GLOW.open : GLOW.shut, Math.min(1, 8 * dt));
      steel.emissiveIntensity = approach(steel.emissiveIntensity, open ? 1 + flash : 0.5, 6, dt);
    }
  }
}
