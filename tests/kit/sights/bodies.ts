// What stands in a scene, as triangles: the same ones that are drawn, with bones, copies and cards where they are now.
import {
  type BufferAttribute,
  type BufferGeometry,
  type Camera,
  type InstancedBufferGeometry,
  type InstancedMesh,
  type Material,
  Matrix4,
  type Mesh,
  NormalBlending,
  type Object3D,
  type SkinnedMesh,
  type Sprite,
  type Texture,
  Vector3,
} from 'three';
import { range } from '../../../src/common/numbers';

type Looks = Material & { map?: Texture | null; uniforms?: Record<string, { value: unknown }> };

/**
 * Points are in the object's own space, and each place carries them into the world. Squares that
 * face the lens are already in the world, so their one place is the identity. A mesh's arrays may
 * be cached ones and its place the live world matrix: read them before the scene moves on, and
 * don't write to them.
 */
export interface Body {
  object: Object3D;
  material: Looks;
  /** Corners as x, y, z, and as u, v. */
  points: ArrayLike<number>;
  uvs: ArrayLike<number> | undefined;
  /** Three corners each. */
  triangles: ArrayLike<number>;
  /** Where its copies stand in the world. */
  places: readonly Matrix4[];
  map: Texture | undefined;
  /** Cuts a disc out of its square. */
  round: boolean;
  /** Hides what is behind it. What only glows or shimmers doesn't. */
  solid: boolean;
}

const SOLID_OPACITY = 0.55;
/**
 * Two triangles over the corners top left, top right, bottom right and bottom left. Both run
 * anticlockwise as the lens sees them, which three.js takes for the front by default.
 */
const SQUARE = [0, 2, 1, 0, 3, 2];
const at = new Vector3();
const centre = new Vector3();
const scale = new Vector3();
/**
 * The lens's right and up in the world. `bodiesIn` sets both before it builds a square; without
 * that, `square` would lay its corners along the axes of an earlier look.
 */
const sideways = new Vector3();
const upwards = new Vector3();

const isPicture = (value: unknown): value is Texture => !!value && (value as Texture).isTexture === true;

/**
 * Without a `map`, the first texture among the uniforms counts, so their order matters.
 */
const pictureOf = ({ map, uniforms = {} }: Looks): Texture | undefined =>
  map ??
  Object.values(uniforms)
    .map(({ value }) => value)
    .find(isPicture);

interface Shape {
  uvs: ArrayLike<number> | undefined;
  triangles: ArrayLike<number>;
}

/** What of a shape doesn't change while it moves. */
const shapes = new WeakMap<BufferGeometry, Shape>();

function shapeOf(geometry: BufferGeometry): Shape {
  const known = shapes.get(geometry);
  if (known) return known;
  const { uv, position } = geometry.attributes;
  // Two numbers for each corner: index 5 is corner 2 (5 >> 1), part 1 (5 & 1), which is its v.
  const uvs = uv && Float32Array.from(range(0, 2 * uv.count - 1), (index) => uv.getComponent(index >> 1, index & 1));
  // Without an index, each three points in a row make a triangle. The draw range is left to
  // `meshBody`, since it may change while this shape is kept.
  const shape = { uvs, triangles: geometry.index?.array ?? range(0, (position?.count ?? 0) - 1) };
  shapes.set(geometry, shape);
  return shape;
}

/** A sky leaves no depth behind. */
function solid({ opacity, blending, transparent, depthWrite }: Looks): boolean {
  // A transparent material at 0.6 is solid even if it writes no depth, and one at 0.5 isn't. An
  // opaque one has to write depth.
  return blending === NormalBlending && (transparent ? opacity >= SOLID_OPACITY : depthWrite);
}

function pointsOf(mesh: Mesh): Float32Array {
  const count = mesh.geometry.attributes.position?.count ?? 0;
  const points = new Float32Array(3 * count);
  // `getVertexPosition` applies morphs and bones as they stand now, which the raw attribute knows
  // nothing of. Corner 2 fills places 6 to 8.
  for (let index = 0; index < count; index++) mesh.getVertexPosition(index, at).toArray(points, 3 * index);
  return points;
}

const rests = new WeakMap<BufferGeometry, { version: number; points: Float32Array }>();

/** Of a shape without bones, which is looked at anew only when its scene has laid it anew. */
function restOf(mesh: Mesh): Float32Array {
  const { version = 0 } = mesh.geometry.attributes.position as Partial<BufferAttribute>;
  const known = rests.get(mesh.geometry);
  // Setting `needsUpdate` on an attribute raises its version, so points laid anew are read again
  // and resting ones are not.
  if (known?.version === version) return known.points;
  const points = pointsOf(mesh);
  rests.set(mesh.geometry, { version, points });
  return points;
}

function meshBody(mesh: Mesh): Body | undefined {
  const { geometry } = mesh;
  // Of several materials the first one speaks for the whole mesh.
  const material = [mesh.material].flat()[0] as Looks | undefined;
  const { position } = geometry.attributes;
  if (!material?.visible || !position) return undefined;
  const moves = (mesh as Partial<SkinnedMesh>).isSkinnedMesh || geometry.morphAttributes.position;
  const points = moves ? pointsOf(mesh) : restOf(mesh);
  const { uvs, triangles: all } = shapeOf(geometry);
  const { start, count } = geometry.drawRange;
  // The range counts corners, not triangles: start 6 and count 3 leave just the third triangle. By
  // default the count is Infinity, which passes the shared array on uncopied.
  const triangles = start || count < all.length ? Array.from(all).slice(start, start + count) : all;
  const copies = mesh as Partial<InstancedMesh>;
  const places = copies.isInstancedMesh
    ? range(0, (copies.count ?? 0) - 1).map((copy) => {
        const place = new Matrix4();
        copies.getMatrixAt?.(copy, place);
        // A copy's matrix is relative to its mesh, so the mesh's own has to be applied after it,
        // hence from the left.
        return place.premultiply(mesh.matrixWorld);
      })
    : [mesh.matrixWorld];
  const map = pictureOf(material);
  return { object: mesh, material, points, uvs, triangles, places, map, round: false, solid: solid(material) };
}

/** A square that faces the lens. Its corners go from the top left, clockwise. */
function facing(object: Object3D, material: Looks, uvs: readonly number[], corners: readonly Vector3[], round = false) {
  const points = corners.flatMap((corner) => corner.toArray());
  const map = pictureOf(material);
  const body = { object, material, points, uvs, triangles: SQUARE, places: [new Matrix4()], map, round };
  return { ...body, solid: solid(material) };
}

function square(middle: Vector3, [left, right, bottom, top]: readonly [number, number, number, number]): Vector3[] {
  return [
    [left, top],
    [right, top],
    [right, bottom],
    [left, bottom],
  ].map(([x = 0, y = 0]) => middle.clone().addScaledVector(sideways, x).addScaledVector(upwards, y));
}

function cardBody(sprite: Sprite): Body {
  const { center, material, matrixWorld } = sprite;
  scale.setFromMatrixScale(matrixWorld);
  // `center` tells which share of the card lies left of and below its position. With 0.5 and 0, a
  // card of 2 by 3 reaches from -1 to 1 sideways and from 0 to 3 upwards.
  const [x, y] = [center.x * scale.x, center.y * scale.y];
  const corners = square(centre.setFromMatrixPosition(matrixWorld), [-x, scale.x - x, -y, scale.y - y]);
  return facing(sprite, material as Looks, [0, 1, 1, 1, 1, 0, 0, 0], corners);
}

/** The squares of `quads`, which a shader puts in their places. */
function quadBodies(mesh: Mesh): Body[] {
  const { place, paint, cell = mesh.geometry.attributes.tile } = mesh.geometry.attributes;
  const material = mesh.material as Looks;
  if (!place || !cell || place.itemSize !== 4) return [];
  // The picture sheet's columns and rows are worked out from the highest cell in use: if that is
  // 3, there are 4 columns.
  const last = (part: number) => Math.max(...range(0, cell.count - 1).map((each) => cell.getComponent(each, part)));
  const [columns, rows] = [last(0) + 1, last(1) + 1];
  // `instanceCount` is Infinity until somebody sets it, so the number of places is the limit.
  const count = Math.min(place.count, (mesh.geometry as InstancedBufferGeometry).instanceCount);
  return range(0, count - 1).flatMap((each) => {
    const size = place.getW(each);
    if (size <= 0 || (paint && paint.getW(each) < SOLID_OPACITY)) return [];
    // In a sheet of 4 columns and 2 rows, cell 1, 0 spans u from 0.25 to 0.5 and v from 0 to 0.5.
    const [left, bottom] = [cell.getX(each) / columns, cell.getY(each) / rows];
    const [right, top] = [left + 1 / columns, bottom + 1 / rows];
    // Takes x, y and z only. The fourth number is the size, which the mesh's own scale doesn't
    // change here.
    centre.fromBufferAttribute(place, each).applyMatrix4(mesh.matrixWorld);
    const half = size / 2;
    const corners = square(centre, [-half, half, -half, half]);
    return [facing(mesh, material, [left, top, right, top, right, bottom, left, bottom], corners, true)];
  });
}

/** Everything that is visible now. */
export function bodiesIn(world: Object3D, camera: Camera): Body[] {
  // The third axis isn't needed and lands in the scratch vector.
  camera.matrixWorld.extractBasis(sideways, upwards, at);
  const bodies: Body[] = [];
  world.traverseVisible((object) => {
    const mesh = object as Partial<Mesh & Sprite>;
    if (mesh.isSprite) bodies.push(cardBody(object as Sprite));
    else if (!mesh.isMesh) return;
    else if ((mesh.geometry as Partial<InstancedBufferGeometry>).isInstancedBufferGeometry) {
      bodies.push(...quadBodies(object as Mesh));
    } else {
      const body = meshBody(object as Mesh);
      if (body) bodies.push(body);
    }
  });
  return bodies;
}
