import {
  BufferAttribute,
  type BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  Group,
  IcosahedronGeometry,
  MeshLambertMaterial,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import type { Random } from '../../../../common/random';
import { hashNoise, lerp, seededRandom, smoothStep } from '../../../scene/easing';
import { sunkInMist } from '../../../scene/materials';
import { merged, shadowed } from '../../../scene/shapes';
import { MIST_FLOOR_Y } from './layout';
import { rockStrata, tufts } from './surfaces';

interface Column {
  x: number;
  z: number;
  top: number;
  radius: number;
  grassy: boolean;
  pines: number;
}

/** The right half of the gorge; the left mirrors its places but not its shapes. */
const COLUMNS: readonly Column[] = [
  { x: 16, z: -1.5, top: 0, radius: 7.6, grassy: false, pines: 0 },
  { x: 26, z: -4, top: 0, radius: 9, grassy: true, pines: 9 },
  { x: 22, z: -14, top: 1.6, radius: 8.5, grassy: true, pines: 16 },
  { x: 9.2, z: -12.5, top: -1.6, radius: 3.6, grassy: true, pines: 6 },
  { x: 3.4, z: -8.2, top: 2.2, radius: 2.25, grassy: true, pines: 0 },
];
const FLOOR_Y = -40;
const ROWS = 22;

const ROCK = [new Color('#8f6f6a'), new Color('#dcb48e')] as const;
const GRASS = [new Color('#5f9137'), new Color('#93b544')] as const;
const SAND = new Color('#d4b482');
const NEEDLES = [new Color('#1f5238'), new Color('#5a9444')] as const;
const BARK = new Color('#5e3a1c');

function eachPoint(shape: BufferGeometry, visit: (point: Vector3, index: number) => void): void {
  const positions = shape.getAttribute('position');
  const point = new Vector3();
  for (const index of range(0, positions.count - 1)) {
    visit(point.fromBufferAttribute(positions, index), index);
    positions.setXYZ(index, point.x, point.y, point.z);
  }
}

/** Gives the shape flat faces and a colour at each point. */
function faceted(shape: BufferGeometry, colourAt: (point: Vector3) => Color): BufferGeometry {
  const loose = shape.index ? shape.toNonIndexed() : shape;
  const colours = new Float32Array(loose.getAttribute('position').count * 3);
  eachPoint(loose, (point, index) => colourAt(point).toArray(colours, 3 * index));
  loose.computeVertexNormals();
  return loose.setAttribute('color', new BufferAttribute(colours, 3));
}

const between = ([dark, pale]: readonly [Color, Color], share: number): Color => dark.clone().lerp(pale, share);
const sidesOf = ({ radius }: Column): number => Math.round(8 + 3.5 * radius);

/** How far a column's side stands out, as a share of its radius: ribs that run its whole height. */
const rib = (column: Column, side: number): number =>
  0.92 + 0.16 * hashNoise(side % sidesOf(column), Math.round(column.x));

/** Beds of stone that jut and recede, undercut below the top so that the gorge shows between the columns. */
function cliff(column: Column): BufferGeometry {
  const { x, z, top, radius } = column;
  const sides = sidesOf(column);
  const shape = new CylinderGeometry(radius, radius, 1, sides, ROWS, true);
  eachPoint(shape, (point, index) => {
    const [side, row] = [(index % (sides + 1)) % sides, Math.floor(index / (sides + 1))];
    const bed = Math.floor(row / 2);
    // Two rows close together make a ledge between one bed and the next.
    const level = bed + (row % 2) * 0.85 + (row && 0.5 * hashNoise(side, Math.ceil(row / 2), z) - 0.25);
    const depth = (level / (ROWS / 2)) ** 1.7 * (top - FLOOR_Y);
    const jut = row && (0.25 + 0.1 * radius) * (hashNoise(side, bed, x) + 0.6 * hashNoise(bed, x) - 0.9);
    const undercut = Math.min(1.5, 0.42 * radius) * smoothStep(depth / 6) - 0.05 * depth;
    const reach = rib(column, side) + (jut - undercut) / radius;
    point.set(x + point.x * reach, top - 0.1 - depth, z + point.z * reach);
  });
  return faceted(shape, (point) => between(ROCK, hashNoise(point.x, point.y, point.z)));
}

/** Turf, worn to sand in the middle unless it is grassy, hanging a little over the edge. */
function cap(column: Column): BufferGeometry {
  const { x, z, top, radius, grassy } = column;
  const sides = sidesOf(column);
  const shape = new CylinderGeometry(radius, radius + 0.2, 1, sides, 1);
  eachPoint(shape, (point) => {
    const side = Math.round((Math.atan2(point.x, point.z) / (2 * Math.PI) + 1) * sides) % sides;
    const y = point.y > 0 ? top - 0.02 : top - 0.22 - 0.35 * hashNoise(side, 3, x);
    point.set(x + point.x * rib(column, side), y, z + point.z * rib(column, side));
  });
  return faceted(shape, (point) => {
    const worn = !grassy && Math.hypot(point.x - x, point.z - z) < radius / 2;
    return worn ? SAND : between(GRASS, point.y > top - 0.1 ? 0.3 + 0.7 * hashNoise(point.x, point.z) : 0);
  });
}

function pine(at: Vector3, random: Random): BufferGeometry[] {
  const height = lerp(2.6, 4.8, random());
  const shade = lerp(0.55, 1, random());
  const tiers = range(0, 3).map((tier) => {
    const foot = height * (0.14 + 0.19 * tier);
    const tall = height * (0.38 - 0.025 * tier);
    const cone = new ConeGeometry(height * (0.27 - 0.052 * tier), tall, 7).rotateY(6 * random());
    return faceted(cone, ({ y }) => between(NEEDLES, y > 0 ? 0 : shade)).translate(0, foot + tall / 2, 0);
  });
  const trunk = faceted(new CylinderGeometry(0.12, 0.17, height * 0.4, 5), () => BARK);
  return [trunk, ...tiers].map((part) => part.translate(at.x, at.y, at.z));
}

function bush(at: Vector3, random: Random): BufferGeometry {
  const radius = lerp(0.22, 0.5, random());
  const shape = new IcosahedronGeometry(radius, 1).scale(1.25, 0.85, 1.1).rotateY(6 * random());
  return faceted(shape, ({ y }) => NEEDLES[0].clone().lerp(GRASS[1], 0.4 + (0.5 * y) / radius)).translate(
    at.x,
    at.y,
    at.z,
  );
}

function plants(column: Column, random: Random): BufferGeometry[] {
  const somewhere = (from: number, to: number) =>
    new Vector3()
      .setFromCylindricalCoords(column.radius * lerp(from, to, random()), 2 * Math.PI * random(), column.top)
      .add(new Vector3(column.x, 0, column.z));
  const pines = range(1, column.pines).flatMap(() => pine(somewhere(0.25, 0.85), random));
  const bushes = range(1, Math.round((column.grassy ? 2 : 5) * column.radius))
    .map(() => somewhere(0.78, 0.92))
    .filter(({ x, z }) => Math.abs(z) > 3.9 || Math.abs(x) > 14);
  return [...pines, ...bushes.map((at) => bush(at, random))];
}

/** The rock columns that rise out of the mist, with what grows on them. */
export function rocks(): Group {
  const random = seededRandom(11);
  const columns = COLUMNS.flatMap((column) => [column, { ...column, x: -column.x }]);
  const stone = new MeshLambertMaterial({ map: rockStrata().tiled(5, 3), vertexColors: true });
  const green = columns.flatMap((column) => [cap(column), ...plants(column, random)]);
  const gorge = new Group().add(
    merged(columns.map(cliff), sunkInMist(stone, 0, MIST_FLOOR_Y)),
    merged(green, new MeshLambertMaterial({ map: tufts().tiled(4, 3), vertexColors: true })),
  );
  return shadowed(gorge, false);
}
