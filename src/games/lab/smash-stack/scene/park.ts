/*
 * Builds the scenery round the tower: sky and lights from `daylight`, the landscape from `park`,
 * both returned as objects for the caller to place in its scene. The small pennants and the big
 * flag are groups of their own, since they change during play. Both are told what is in play
 * through `call` and sway through `update`, but `Pennants.call` takes a place in `ORDER` while
 * `CallFlag.call` takes the number itself. Sway is worked out afresh from the running time `t`, so
 * it can't drift from frame to frame.
 */
import {
  type BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { angleOf } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { Clouds, hills, rocks } from '../../../scene/countryside/land';
import { mownLawn } from '../../../scene/countryside/lawn';
import { belt, trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { seededRandom, sineBump } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { blobShadow, heavyText, Painting, plate, tex, trace } from '../../../scene/painting';
import { merged, placed, shadowed } from '../../../scene/shapes';
import { ORDER } from '../tower';
import { FLAG_AT, FOREMAN_AT, outward, PLINTH } from './layout';

const BLUE = '#1f58c4';
const YELLOW = '#ffd53a';
const NAVY = '#14254f';
const WOOD = new MeshLambertMaterial({ color: '#a8622c' });

export const HAZE = '#bfe6f2';

export function daylight(): Object3D[] {
  // The lamp stands on the camera's side of the tower, at +z, while the sun in the sky is given
  // its own place at -z, so moving one leaves the other where it was.
  const sun = new Vector3(7, 13, 8);
  return [
    skyDome({ zenith: '#2f86e8', middle: '#79c2f7', horizon: HAZE, sun: '#fff2c8', sunAt: new Vector3(-30, 40, -50) }),
    new HemisphereLight('#d9efff', '#6fae45', 1.5),
    keyLight({ color: '#fff1d2', intensity: 2.7, position: sun, reach: { x: 9, y: 9 }, shadowTexels: 2048 }),
  ];
}

/** Two rails in red and white on splayed yellow legs. */
function barrier(): Group {
  const stripes = tex(256, 32, (pen) => {
    pen.fillStyle = '#fff';
    pen.fillRect(0, 0, 256, 32);
    pen.fillStyle = '#e02a22';
    for (const band of range(-1, 5)) {
      trace(pen, [band * 52, 32, band * 52 + 26, 32, band * 52 + 46, 0, band * 52 + 20, 0]);
      pen.fill();
    }
  });
  // A cylinder with four sides is a square bar. The first turn brings its flat faces to the front
  // and top, the second lays it along x.
  const rail = (y: number) =>
    placed(
      new Mesh(
        new CylinderGeometry(0.1, 0.1, 2.1, 4, 1).rotateY(Math.PI / 4).rotateZ(Math.PI / 2),
        new MeshLambertMaterial({ map: stripes }),
      ),
      0,
      y,
      0,
    );
  const legs = [-0.85, 0.85].flatMap((x) =>
    [-0.26, 0.26].map((lean) =>
      new CylinderGeometry(0.045, 0.045, 1.08, 6).rotateX(lean).translate(x, 0.52, -lean / 2),
    ),
  );
  return shadowed(new Group().add(rail(0.46), rail(0.86), merged(legs, new MeshLambertMaterial({ color: '#f2b61c' }))));
}

const ROCKS = [
  [6.6, -4.2, 1.1],
  [7.5, -3.6, 0.6],
  [-6.6, -3.3, 0.9],
  [-10, -9, 1.6],
  [12.5, -4, 1.2],
  [-5.6, 4.4, 0.44],
  [5.9, 4.4, 0.4],
  [2.6, -8, 1],
] as const;

export function park(light: boolean): { objects: Object3D[]; clouds: Clouds } {
  // One seeded sequence feeds the clouds, belts and trees in the order in which they are written
  // here, so the park comes out the same each time. Moving or adding a user of `random` changes
  // what is drawn after it.
  const random = seededRandom(7);
  const clouds = new Clouds(6, { halfWidth: 60, low: 14, high: 27, near: -45, far: -70 }, random);
  const objects: Object3D[] = [
    clouds,
    hills([
      { x: -38, z: -80, width: 70, height: 12, colours: ['#9bd08e', '#b5e09c'] },
      { x: 34, z: -84, width: 90, height: 14, colours: ['#97cf9c', '#b2dfa8'] },
      { x: 2, z: -62, width: 66, height: 6.5, colours: ['#7fc062', '#9cd472'] },
    ]),
    placed(mownLawn(150, 90), 0, 0, -16),
    trees('round', belt(-24, 15, 64, 2.6, random), ['#3f9a35', '#7cc044'], random),
    trees('poplar', belt(-33, 9, 80, 2.5, random), ['#3d8f4a', '#5fae52'], random),
    trees(
      'bush',
      [
        { x: -8.5, z: -5.5, size: 1.5 },
        { x: -7.2, z: -6.4, size: 1.1 },
        { x: 8.2, z: -6.8, size: 1.7 },
        { x: 9.8, z: -6, size: 1.2 },
        { x: 7, z: -7.8, size: 1 },
        { x: -15, z: -13, size: 2 },
        { x: 15, z: -13, size: 2 },
      ],
      ['#3f9a35', '#8acb4c'],
      random,
    ),
    rocks(ROCKS),
    placed(barrier(), -5.9, 0, -0.4, 0.34),
    placed(barrier(), 5.9, 0, -1.2, -0.42),
  ];
  if (light) objects.push(blobShadow(8.2, 8.2), placed(blobShadow(1.9, 1.9), FOREMAN_AT.x, 0, FOREMAN_AT.z));
  return { objects, clouds };
}

const FLAG = { width: 0.82, height: 0.54, radius: PLINTH.radius + 0.2, foot: 0.26 };

/** Printed on both sides, with its point away from the pole on either. */
function pennant(number: number): Mesh<BufferGeometry, MeshBasicMaterial> {
  // The picture holds the pennant twice, the right half measured back from the right edge. The
  // point at 161 thus lands at 161 and at 328 − 161 = 167, either side of the middle, while the
  // number is written the right way round in both.
  const cloth = tex(328, 108, (pen, width) => {
    for (const [pole, way] of [
      [0, 1],
      [width, -1],
    ] as const) {
      const x = (out: number) => pole + way * out;
      trace(pen, [x(3), 3, x(118), 3, x(161), 54, x(118), 105, x(3), 105]);
      pen.fillStyle = BLUE;
      pen.fill();
      trace(pen, [x(11), 11, x(114), 11, x(149), 54, x(114), 97, x(11), 97]);
      pen.fillStyle = YELLOW;
      pen.fill();
      heavyText(pen, String(number), x(69), 58, 76, NAVY, false);
    }
  });
  const sides = [0, 1].map((side) => {
    const shape = new PlaneGeometry(FLAG.width, FLAG.height).rotateY(side * Math.PI);
    const uv = shape.getAttribute('uv');
    // The front takes the left half of the picture and the back the right half: a `u` of 1 becomes
    // 0.5 on side 0 and 1 on side 1. The half turn has put the back's `u` of 1 at the pole, which
    // is where the right half has its pole too.
    for (const corner of range(0, uv.count - 1)) uv.setX(corner, (side + uv.getX(corner)) / 2);
    return shape;
  });
  // Pixels under half opacity are dropped, so the cut-away corners leave no depth that would hide
  // what stands behind.
  const paint = new MeshBasicMaterial({ map: cloth, transparent: true, toneMapped: false, alphaTest: 0.5 });
  return new Mesh(mergeGeometries(sides), paint);
}

/** A numbered flag before each column, which grows when its column is in play. */
export class Pennants extends Group {
  readonly #flags = ORDER.map((number, place) => {
    const angle = angleOf(number);
    const flag = pennant(number);
    flag.position.copy(outward(angle, FLAG.radius, FLAG.foot + FLAG.height / 2));
    flag.rotation.y = angle;
    return { flag, angle, place, pulse: 0 };
  });
  active = -1;

  constructor() {
    super();
    // Shaped in front of the axis first, then swung round it. Merged apart from the cloths, the
    // poles stay still when those sway or grow.
    const poles = this.#flags.map(({ angle }) =>
      new CylinderGeometry(0.028, 0.028, 0.86, 6).translate(-FLAG.width / 2, 0.43, FLAG.radius - 0.02).rotateY(angle),
    );
    const knobs = this.#flags.map(({ angle }) =>
      new SphereGeometry(0.05, 8, 6).translate(-FLAG.width / 2, 0.88, FLAG.radius - 0.02).rotateY(angle),
    );
    const stones = this.#flags.map(({ angle }) => {
      // An angle of 0.14 at radius 2.93 is about 0.41, half a flag's width, which puts the stone
      // at the foot of the pole.
      const { x, z } = outward(angle - 0.14, FLAG.radius, 0);
      return [x, z, 0.2] as const;
    });
    this.add(merged([...poles, ...knobs], WOOD), rocks(stones), ...this.#flags.map(({ flag }) => flag));
  }

  call(place: number): void {
    this.active = place;
    const called = this.#flags[place];
    // A repeated call for the same place starts the pulse afresh; a place outside the ring leaves
    // no flag active.
    if (called) called.pulse = 1;
  }

  update(dt: number, t: number): void {
    for (const each of this.#flags) {
      // A pulse falls from 1 to 0 in 1 / 1.6 = 0.625 seconds, whereas the growth to 1.16 lasts as
      // long as the place is active. The 1.7 per place keeps neighbours from swaying in step.
      each.pulse = Math.max(0, each.pulse - 1.6 * dt);
      each.flag.scale.setScalar((each.place === this.active ? 1.16 : 1) + 0.3 * sineBump(each.pulse));
      each.flag.rotation.y = each.angle + 0.06 * Math.sin(2.2 * t + 1.7 * each.place);
    }
  }
}

/** The big flag beside the tower, with the number in play on it. */
export class CallFlag extends Group {
  readonly #cloth = new Painting(256, 176);
  readonly #flag: Mesh<PlaneGeometry, MeshBasicMaterial>;

  constructor() {
    super();
    this.#flag = plate(this.#cloth, 1.15);
    this.#flag.material.side = DoubleSide;
    this.#flag.position.set(0.9, 2.9, 0);
    const pole = new CylinderGeometry(0.06, 0.075, 3.7, 8).translate(0, 1.85, 0);
    const knob = new SphereGeometry(0.12, 12, 8).translate(0, 3.72, 0);
    this.add(merged([pole, knob], WOOD), this.#flag);
    this.position.copy(FLAG_AT);
    this.call(null);
  }

  call(number: number | null): void {
    this.#cloth.show(String(number), (pen) => {
      pen.fillStyle = BLUE;
      pen.fillRect(0, 0, 256, 176);
      pen.fillStyle = YELLOW;
      pen.fillRect(12, 12, 232, 152);
      heavyText(pen, number === null ? '★' : String(number), 128, 96, 140, NAVY, false);
    });
  }

  update(t: number): void {
    this.#flag.rotation.y = 0.16 * Math.sin(1.7 * t);
  }
}
