// Fat strokes, melted into one soft body.
import { BufferAttribute, BufferGeometry } from 'three';
import { clamp, range } from '../../../../common/numbers';
import { HEIGHT, type Spot, THICK } from '../glyphs';

/**
 * The edge of a grid cell. Halving it gives about eight times as many cells to go through.
 */
const STEP = 0.036;
/** How far strokes that meet run into each other. */
const SOFT = 0.05;
/** A body is a little flatter than its strokes are wide. */
const DEPTH = 0.95;
const LOW = { x: -0.62, y: -0.05, z: -0.18 };
/**
 * Cells along x, y and z, not corners, which number one more. Across it is 1.24 / 0.036 = 34.4,
 * rounded up to 35 so that the grid covers the whole width.
 */
const COUNTS = [
  Math.ceil((-2 * LOW.x) / STEP),
  Math.ceil((HEIGHT - 2 * LOW.y) / STEP),
  Math.ceil((-2 * LOW.z) / STEP),
] as const;
/**
 * The bits of a corner's number are its x, y and z offsets: 5 is binary 101 and gives [1, 0, 1].
 * EDGES relies on this, as setting one clear bit leads to the neighbour along that axis.
 */
const CORNERS = range(0, 7).map((corner) => [corner & 1, (corner >> 1) & 1, corner >> 2] as const);
/** The twelve edges of a cell, as pairs of corners. */
const EDGES = CORNERS.flatMap((_, corner) =>
  [1, 2, 4].filter((bit) => !(corner & bit)).map((bit) => [corner, corner | bit] as const),
);

function distanceTo(stroke: readonly Spot[], x: number, y: number): number {
  let nearest = Number.POSITIVE_INFINITY;
  for (let index = 1; index < stroke.length; index++) {
    const [from, to] = [stroke[index - 1] as Spot, stroke[index] as Spot];
    const [dx, dy] = [to[0] - from[0], to[1] - from[1]];
    const [px, py] = [x - from[0], y - from[1]];
    // Clamping keeps the nearest point on the segment, which rounds the ends of a stroke.
    // Successive spots must differ, or this divides by zero.
    const along = clamp((px * dx + py * dy) / (dx * dx + dy * dy), 0, 1);
    const [ox, oy] = [px - along * dx, py - along * dy];
    nearest = Math.min(nearest, ox * ox + oy * oy);
  }
  return Math.sqrt(nearest);
}

/**
 * Values at least SOFT apart give the plain minimum. Closer ones sink below it, which fills the
 * corner where strokes meet: for 0.1 and 0.1 the result is 0.1 - 0.05 / 4 = 0.0875.
 */
function softMin(a: number, b: number): number {
  const overlap = Math.max(0, SOFT - Math.abs(a - b)) / SOFT;
  return Math.min(a, b) - (overlap * overlap * SOFT) / 4;
}

/** The surface of the strokes: a point in each cell of a grid that it crosses, and a square around each crossed edge. */
export function modelled(strokes: readonly (readonly Spot[])[]): BufferGeometry {
  const [across, up, deep] = COUNTS;
  const at = (x: number, y: number, z: number) => x + (across + 1) * (y + (up + 1) * z);
  const field = new Float32Array((across + 1) * (up + 1) * (deep + 1));
  for (let y = 0; y <= up; y++) {
    for (let x = 0; x <= across; x++) {
      // The strokes are flat, so this distance holds for the whole column along z and is worked
      // out once. The reduce has no start value, so at least one stroke is needed.
      const flat = strokes.map((stroke) => distanceTo(stroke, LOW.x + x * STEP, LOW.y + y * STEP)).reduce(softMin);
      for (let z = 0; z <= deep; z++) {
        // Dividing by DEPTH squeezes the body: its front lies at 0.95 * THICK, the figure on which
        // FRONT in body.ts is built. Field values are negative inside and positive outside.
        const off = (LOW.z + z * STEP) / DEPTH;
        field[at(x, y, z)] = Math.sqrt(flat * flat + off * off) - THICK;
      }
    }
  }
  const value = (x: number, y: number, z: number) => field[at(x, y, z)] ?? 1;
  const points: number[] = [];
  // Cells without a point keep 0, which is also a real index, so a square may ask just for cells
  // that the surface crosses.
  const pointOf = new Int32Array(field.length);
  for (let z = 0; z < deep; z++) {
    for (let y = 0; y < up; y++) {
      for (let x = 0; x < across; x++) {
        // Most cells are far from the surface.
        if (Math.abs(value(x, y, z)) > 2 * STEP) continue;
        // A corner is at most 1.73 steps from the cell's first one, so the limit of 2 steps above
        // leaves some room for cells that the surface still touches.
        const corners = CORNERS.map(([dx, dy, dz]) => value(x + dx, y + dy, z + dz));
        const sum = [0, 0, 0];
        let crossings = 0;
        for (const [a, b] of EDGES) {
          const [near, far] = [corners[a] ?? 1, corners[b] ?? 1];
          if (near < 0 === far < 0) continue;
          // Where the field passes zero along the edge: near = -0.01 and far = 0.03 give 0.25. The
          // signs differ here, so the divisor cannot be 0.
          const share = near / (near - far);
          crossings++;
          for (const axis of [0, 1, 2] as const) {
            const [from, to] = [CORNERS[a]?.[axis] ?? 0, CORNERS[b]?.[axis] ?? 0];
            sum[axis] = (sum[axis] ?? 0) + from + share * (to - from);
          }
        }
        if (!crossings) continue;
        // Must be read before the push, while the length still gives the index of the point about
        // to be added.
        pointOf[at(x, y, z)] = points.length / 3;
        const [sx = 0, sy = 0, sz = 0] = sum.map((total) => total / crossings);
        points.push(LOW.x + (x + sx) * STEP, LOW.y + (y + sy) * STEP, LOW.z + (z + sz) * STEP);
      }
    }
  }
  const faces: number[] = [];
  // The order of the corners decides which way a face looks. Flipping it by inside makes the faces
  // look out of the body on both of its sides.
  const square = (inside: boolean, cells: readonly [number, number, number, number]) => {
    const [a = 0, b = 0, c = 0, d = 0] = cells.map((cell) => pointOf[cell]);
    faces.push(...(inside ? [a, b, c, a, c, d] : [a, c, b, a, d, c]));
  };
  // The loops start at 1 because each square also reads cells one step back. The surface must
  // therefore stay clear of the grid's border, or it would be left open there.
  for (let z = 1; z < deep; z++) {
    for (let y = 1; y < up; y++) {
      for (let x = 1; x < across; x++) {
        const inside = value(x, y, z) < 0;
        if (inside !== value(x + 1, y, z) < 0) {
          square(inside, [at(x, y - 1, z - 1), at(x, y, z - 1), at(x, y, z), at(x, y - 1, z)]);
        }
        if (inside !== value(x, y + 1, z) < 0) {
          square(inside, [at(x - 1, y, z - 1), at(x - 1, y, z), at(x, y, z), at(x, y, z - 1)]);
        }
        if (inside !== value(x, y, z + 1) < 0) {
          square(inside, [at(x - 1, y - 1, z), at(x, y - 1, z), at(x, y, z), at(x - 1, y, z)]);
        }
      }
    }
  }
  const body = new BufferGeometry().setIndex(faces);
  body.setAttribute('position', new BufferAttribute(new Float32Array(points), 3));
  // Neighbouring faces share their points through the index, so the normals are averaged across
  // them and the body looks smooth.
  body.computeVertexNormals();
  return body;
}
