/*
 * Builds the big landmark behind each green out of painted primitives merged into one mesh. The
 * hole's index picks a face; its model is made the first time it is needed, then kept and hidden
 * while another stands. `show` has to run on each new hole, because it places the whole group
 * afresh, and `step` then adds motion on top: the sails turn, and the balloon drifts.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Group,
  IcosahedronGeometry,
  MeshLambertMaterial,
  type Object3D,
  SphereGeometry,
} from 'three';
import { range } from '../../../../common/numbers';
import { lumpy, painted } from '../../../scene/loft';
import { merged } from '../../../scene/shapes';
import type { Hole } from '../course';
import { type Face, faceOf } from '../faces';

const { sin, cos, PI } = Math;
const STONE = ['#9b958c', '#c9c2b4'] as const;
const WHITE = ['#e4ddcd', '#fffaf0'] as const;

/**
 * Boxes are centred on their origin, so half the height is added and `y` means the foot. `z`
 * remains the middle.
 */
const box = (width: number, height: number, depth: number, x: number, y: number, z = 0): BufferGeometry =>
  new BoxGeometry(width, height, depth).translate(x, y + height / 2, z);
/**
 * Takes the foot's radius before the top's, the reverse of `CylinderGeometry`. `y` is the foot
 * here as well.
 */
const tower = (foot: number, top: number, height: number, x = 0, y = 0, sides = 10): BufferGeometry =>
  new CylinderGeometry(top, foot, height, sides).translate(x, y + height / 2, 0);
/** A hipped roof. */
const roof = (width: number, height: number, depth: number, x: number, y: number): BufferGeometry =>
  new ConeGeometry(Math.SQRT1_2, 1, 4)
    .rotateY(PI / 4)
    .scale(width, height, depth)
    .translate(x, y + height / 2, 0);
/** Panes of one colour on a front wall. */
const panes = (places: readonly (readonly [x: number, y: number])[], z: number, colour: string): BufferGeometry[] =>
  places.map(([x, y]) => painted(box(0.7, 1, 0.1, x, y, z), colour));

/**
 * The front wall is at z 2 and the panes, 0.1 thick, are centred on 2.05: they lie against the
 * wall and stand out from it, where panes level with it would flicker.
 */
const clubhouse = () => [
  painted(box(10, 3.4, 4, 0, 0), ...WHITE),
  painted(roof(11.4, 2.4, 5.4, 0, 3.4), '#b5402c', '#d8634a'),
  painted(box(2.2, 5.6, 2.2, 0, 0, 1), ...WHITE),
  painted(roof(2.9, 2.2, 2.9, 0, 5.6).translate(0, 0, 1), '#b5402c', '#d8634a'),
  painted(new CylinderGeometry(0.7, 0.7, 0.1, 16).rotateX(PI / 2).translate(0, 4.6, 2.15), '#2a3138'),
  ...panes(
    [-4, -2.7, 2.7, 4].map((x) => [x, 1.2] as const),
    2.05,
    '#3f6d8a',
  ),
];

/**
 * Comes without its sails, which have to turn on their own and are hung on the finished mesh
 * later.
 */
const windmill = () => [
  painted(tower(2.1, 1.3, 7), ...WHITE),
  painted(new ConeGeometry(1.6, 1.8, 10).translate(0, 7.9, 0), '#7a4a2e', '#a8683e'),
  ...panes([[0, 0.8]], 2, '#7a4a2e'),
];

/**
 * Each band starts at the radius where the one below ended, 1.6 then 1.43 then 1.26, so the five
 * make one smooth taper 9 high, and the gallery sits on top.
 */
const lighthouse = () => [
  ...range(0, 4).map((band) =>
    painted(tower(1.6 - 0.17 * band, 1.6 - 0.17 * (band + 1), 1.8, 0, 1.8 * band), band % 2 ? '#fffaf0' : '#d8232f'),
  ),
  painted(tower(1.15, 1.15, 0.25, 0, 9), '#2a3138'),
  painted(tower(0.6, 0.6, 1.1, 0, 9.2), '#ffe9a0'),
  painted(new ConeGeometry(0.95, 0.9, 10).translate(0, 10.7, 0), '#d8232f'),
];

/**
 * `side` is 0 or 1 and makes the right tower one unit lower. Its roof comes down by the same
 * amount: a cone 2.6 high centred on 7.7 has its base at 6.4, the top of the left tower.
 */
const castle = () => [
  painted(box(7, 3.6, 1.6, 0, 0), ...STONE),
  ...[-3.7, 3.7].flatMap((x, side) => [
    painted(tower(1.7, 1.6, 6.4 - side, x), ...STONE),
    painted(new ConeGeometry(2, 2.6, 10).translate(x, 7.7 - side, 0), '#33548c', '#5c86c9'),
  ]),
  ...range(0, 4).map((tooth) => painted(box(0.7, 0.7, 1.6, -2.4 + 1.2 * tooth, 3.6), ...STONE)),
  painted(box(1.5, 2.2, 0.1, 0, 0, 0.85), '#4a3524'),
];

/**
 * Eight slices of 45 degrees close the sphere. Four colours go round twice, so opposite slices
 * match.
 */
const balloon = () => [
  ...range(0, 7).map((gore) =>
    painted(
      new SphereGeometry(3, 4, 12, (gore * PI) / 4, PI / 4).scale(1, 1.16, 1).translate(0, 9.4, 0),
      ['#e23b3b', '#ffd34d', '#2f78e0', '#fffaf0'][gore % 4] ?? '',
    ),
  ),
  painted(new CylinderGeometry(1.3, 0.5, 1.3, 8, 1, true).translate(0, 5.9, 0), '#e23b3b'),
  painted(box(1.1, 0.9, 1.1, 0, 3.8), '#8a5a2c', '#b9824a'),
  ...[-0.5, 0.5].map((x) => painted(box(0.06, 1, 0.06, x, 4.6), '#4a3524')),
];

/**
 * The roof is a six-sided cylinder laid on its side and half sunk into the barn. Its widest edge
 * reaches 2.5 out over walls at 2.2, which gives the eaves.
 */
const barn = () => [
  painted(box(6.4, 3.2, 4.4, -1, 0), '#9c2f26', '#c4473a'),
  painted(
    new CylinderGeometry(2.5, 2.5, 6.8, 6, 1, false)
      .rotateZ(PI / 2)
      .scale(1, 0.9, 1)
      .translate(-1, 3.1, 0),
    '#5a4a44',
    '#8a7a70',
  ),
  painted(box(1.8, 2.3, 0.1, -1, 0, 2.45), '#fffaf0'),
  painted(tower(1.35, 1.35, 6, 4), '#b9c2c8', '#e6ecef'),
  painted(new SphereGeometry(1.35, 10, 6, 0, 2 * PI, 0, PI / 2).translate(4, 6, 0), '#8d979e', '#c3ccd2'),
];

const church = () => [
  painted(box(6, 3.2, 3.4, 1.6, 0), ...STONE),
  painted(roof(6.8, 2.6, 4.4, 1.6, 3.2), '#4b5a6b', '#71839a'),
  painted(box(2.4, 6.4, 2.4, -2.4, 0), ...STONE),
  painted(roof(2.9, 5, 2.9, -2.4, 6.4), '#4b5a6b', '#71839a'),
  ...panes(
    [
      [0.2, 1],
      [1.8, 1],
      [3.4, 1],
    ],
    1.72,
    '#f0c65a',
  ),
];

/**
 * Each crown is x, y, z and radius. The largest reaches down to about 3.7 and so covers the top of
 * the trunk at 4.4.
 */
const oak = () => [
  painted(tower(1.1, 0.7, 4.4, 0, 0, 7), '#5f4630', '#8a6a48'),
  ...(
    [
      [0, 6.6, 0, 2.9],
      [2.6, 5.6, 0.4, 2],
      [-2.6, 5.4, 0.2, 2.1],
      [0.4, 8.6, -0.4, 1.8],
    ] as const
  ).map(([x, y, z, size], crown) =>
    painted(lumpy(new IcosahedronGeometry(size, 1), 0.14, crown).translate(x, y, z), '#3f7d34', '#8cc04c'),
  ),
  painted(box(2.2, 1.7, 1.8, 1.1, 3, 1.5), '#a8723e', '#d29a5c'),
  painted(roof(2.8, 1.2, 2.4, 1.1, 4.7).translate(0, 0, 1.5), '#c4473a'),
];

/** A ball on its tee, as high as a house. */
const monument = () => [
  painted(tower(2.6, 2.2, 0.8), ...STONE),
  painted(new CylinderGeometry(1.7, 0.5, 3, 12).translate(0, 2.3, 0), '#b87a1c', '#f2c14e'),
  painted(new IcosahedronGeometry(2.7, 3).translate(0, 6.1, 0), '#c9d3dc', '#ffffff'),
];

/**
 * Enlarges the whole group, so the measures above are smaller than what is seen: the lighthouse,
 * 11.15 to its tip, stands about 13.9 high.
 */
const SIZE = 1.25;
/**
 * Holds functions, not geometry, so nothing is modelled until a face is called for. The `Record`
 * type makes a new face without a builder a compile error.
 */
const SHAPES: Record<Face, () => BufferGeometry[]> = {
  clubhouse,
  windmill,
  lighthouse,
  oak,
  castle,
  balloon,
  barn,
  church,
  monument,
};

function sails(): Object3D {
  // Each arm is moved out from the origin before it is turned; in the other order all four would
  // point up instead of fanning out from the hub.
  const arms = range(0, 3).flatMap((arm) => [
    painted(new BoxGeometry(0.14, 4, 0.1).translate(0, 2, 0).rotateZ((arm * PI) / 2), '#5f4630'),
    painted(new BoxGeometry(0.9, 3, 0.05).translate(0.5, 2.4, 0).rotateZ((arm * PI) / 2), '#fffaf0'),
  ]);
  const wheel = merged(arms, new MeshLambertMaterial({ vertexColors: true }));
  // The hub lies in front of the tower, whose radius at this height is about 1.35.
  wheel.position.set(0, 6.6, 1.7);
  return wheel;
}

export class Landmark extends Group {
  /** Each is built when its hole is first played. */
  readonly #built = new Map<Face, Object3D>();
  readonly #sails = sails();
  #face: Face = 'clubhouse';

  show({ index, green }: Hole): void {
    this.#face = faceOf(index);
    // Hides whatever stood before. `#face` must already be set, as the getter on the next line
    // shows or builds the model for it.
    for (const one of this.#built.values()) one.visible = false;
    this.#standing.visible = true;
    // To the right of the flag: on the left the player at the ball would hide it.
    this.position.set(green.x + (index % 2 ? 6.4 : 8.4), 0, green.z - 17);
    // Setting rotation and position in full also undoes the tilt and the lift that the balloon
    // leaves on the group.
    this.rotation.set(0, -0.2, 0);
    this.scale.setScalar(SIZE);
  }

  /**
   * Works from the running time and not from steps, so nothing accumulates. A turn of the sails
   * takes about 12.6 seconds, and the balloon floats between 0.5 and 1.5.
   */
  step(t: number): void {
    this.#sails.rotation.z = 0.5 * t;
    if (this.#face !== 'balloon') return;
    this.position.y = 1 + 0.5 * sin(0.6 * t);
    this.rotation.z = 0.03 * cos(0.5 * t);
  }

  get #standing(): Object3D {
    const known = this.#built.get(this.#face);
    if (known) return known;
    // The colours are stored in the vertices by `painted`, so the material has to be told to use
    // them.
    const look = new MeshLambertMaterial({ vertexColors: true, flatShading: true });
    const one = merged(SHAPES[this.#face](), look);
    // As a child of the mill the sails are hidden and shown with it.
    if (this.#face === 'windmill') one.add(this.#sails);
    this.add(one);
    this.#built.set(this.#face, one);
    return one;
  }
}
