/*
 * Sends three sailing boats and four gulls round the island. One boat is put together from painted
 * parts, merged into a single mesh and then cloned for each entry of the table. The boats' places
 * are worked out from the running time alone, with nothing kept between frames, so the size of a
 * time step does not matter to them.
 */
import {
  CylinderGeometry,
  DoubleSide,
  Group,
  type Mesh,
  MeshLambertMaterial,
  Shape,
  ShapeGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { loft, painted } from '../../../scene/loft';
import { SeaGull } from '../../../scene/sea-gull';
import { merged } from '../../../scene/shapes';
import { polar, SEA_Y } from './layout';

/** Radians of the way round in a second: one of them comes the other way. */
const BOATS = [
  { reach: 13.2, from: 2.2, speed: 0.02 },
  { reach: 14.6, from: 4.6, speed: -0.014 },
  { reach: 13.8, from: 0.6, speed: 0.012 },
];
const GULLS = 4;
const HULL = '#d8402f';

function sail(corners: readonly (readonly [x: number, y: number])[], color: string) {
  const shape = new Shape();
  for (const [x, y] of corners) shape.lineTo(x, y);
  // The corners are given in x and y; the turn lays x along z. Positive x then points to the bow,
  // and the main sail, which goes back to -0.6, hangs behind the mast.
  return painted(new ShapeGeometry(shape).rotateY(-Math.PI / 2), color, '#ffffff');
}

/** Its bow is towards +z. */
function sailingBoat(): Mesh {
  const hull = loft([
    [0, 0.1, -0.55, 0.12, 0.07, HULL],
    [0, 0.06, -0.25, 0.21, 0.13, HULL],
    [0, 0.06, 0.2, 0.18, 0.13, HULL],
    [0, 0.15, 0.62, 0.02, 0.05, '#fff2cf'],
  ]);
  const mast = painted(new CylinderGeometry(0.02, 0.025, 1.35, 6), '#8a5a36').translate(0, 0.8, 0.05);
  const main = sail(
    [
      [0.02, 0.28],
      [-0.6, 0.26],
      [0.02, 1.42],
    ],
    '#ffe9c4',
  );
  const jib = sail(
    [
      [0.09, 0.3],
      [0.56, 0.26],
      [0.08, 1.2],
    ],
    '#ffd9a0',
  );
  const paint = new MeshLambertMaterial({ vertexColors: true, side: DoubleSide, emissive: '#554433' });
  return merged([hull, mast, main, jib], paint);
}

const centre = new Vector3();

/** What goes round the island all day. */
export class Offshore extends Group {
  readonly #boats: readonly Mesh[];
  readonly #gulls = range(1, GULLS).map(() => new SeaGull());

  constructor() {
    super();
    const boat = sailingBoat();
    this.#boats = BOATS.map(() => boat.clone());
    this.add(...this.#boats, ...this.#gulls);
  }

  update(t: number): void {
    for (const [index, { reach, from, speed }] of BOATS.entries()) {
      const boat = this.#boats[index];
      const angle = from + speed * t;
      const swell = 1.6 * t + reach;
      if (!boat) continue;
      polar(angle, reach, SEA_Y + 0.03 * Math.sin(swell), boat.position);
      // At angle a, a clockwise boat moves along (cos a, sin a) in x and z, which is a yaw of π/2
      // - a; a negative speed turns it half round. At angle 0, on the far side, the yaw is π/2,
      // towards +x.
      boat.rotation.set(0, Math.sign(speed) * (Math.PI / 2) - angle, 0.07 * Math.sin(0.8 * swell));
    }
    // Out over the water, where they hide no number.
    for (const [index, gull] of this.#gulls.entries()) {
      gull.circle(centre.setY(4 + 1.2 * (index % 2)), 12 + 0.9 * index, (0.18 + 0.03 * index) * t + 1.7 * index, t);
    }
  }
}
