/*
 * Models the parts that are put on a robot, as tables of simple shapes. `RECIPES` maps a board
 * number to a function, so geometry is built when that function is called, and anew on each call.
 * A recipe pairs each shape with a role name such as 'metal' or 'accent', and sorts them into
 * fixed, moving and glass lists; heads also say where the eyes go. Rotating, scaling and
 * translating change a geometry in place and return it, so the order within a chain matters: a
 * turn after a shift swings the shape about the joint.
 */
import { TeapotGeometry } from 'three/addons/geometries/TeapotGeometry.js';
import { range } from '../../../../common/numbers';
import { type Bit, ball, bow, box, hoop, pill, rod, turned, wire } from './toys';

const { PI, sin, cos } = Math;
const TURN = 2 * PI;

/**
 * Lengths are in the joint's own frame. A part without `moving`, `glass` or `eyes` simply leaves
 * them out.
 */
export interface Recipe {
  bits: readonly Bit[];
  /** Turns or swims by itself. */
  moving?: readonly Bit[];
  /** See-through, and drawn last. */
  glass?: readonly Bit[];
  /** Where a head's eyes are: half their distance, height, depth, size and how far they look up. */
  eyes?: { gap: number; y: number; z: number; size: number; tilt?: number; x?: number };
}

/** Round the forearm's end. */
const cuff = (radius = 0.075): Bit[] => [
  ['metal', rod(radius, radius, 0.07).translate(0, -0.03, 0)],
  ['accent', hoop(radius, 0.016).translate(0, -0.065, 0)],
];

/**
 * Swims towards +x: the tail is a four-sided cone whose tip is turned into the body while its
 * broad end trails. It has a single eye, on the +z side, so it is meant to be seen from the front.
 */
const fish = (size: number): Bit[] => [
  ['fish', ball(0.05 * size).scale(1.35, 1, 0.6)],
  [
    'fish',
    rod(0, 0.045 * size, 0.07 * size, 4)
      .rotateZ(-PI / 2)
      .scale(1, 1, 0.35)
      .translate(-0.085 * size, 0, 0),
  ],
  ['sclera', ball(0.013 * size).translate(0.04 * size, 0.014 * size, 0.024 * size)],
];

/**
 * A wavy stem through five points, height / 4 apart. The sideways offsets 0.018 * sin(2 * joint)
 * come to 0, 0.016, -0.014, -0.005 and 0.018, so the foot stays exactly at `x`.
 */
const weed = (x: number, y: number, z: number, height: number): Bit => [
  'weed',
  wire(
    range(0, 4).map((joint) => [x + 0.018 * sin(joint * 2), y + (joint * height) / 4, z] as const),
    0.011,
    10,
  ),
];

/**
 * The first shift puts the upper end near the origin, so both turns swing the feather about its
 * root. Only then is it lowered to the stick; shifting first would swing it about the joint
 * instead.
 */
const feather = (turn: number, lean: number) =>
  pill(0.045, 0.16).scale(1, 1, 0.55).translate(0, -0.11, 0).rotateX(lean).rotateZ(turn).translate(0, -0.13, 0);

/** A coil of so many turns, from y = 0 down. */
const coil = (radius: number, length: number, turns: number) =>
  wire(
    range(0, 8 * turns).map((step) => {
      // Eight steps make one turn. With length 0.25 and 4 turns, step 8 is back at the starting
      // angle and 0.25 * 8 / 32 = 0.0625 lower.
      const angle = (step / 8) * TURN;
      return [radius * cos(angle), (-length * step) / (8 * turns), radius * sin(angle)] as const;
    }),
    0.017,
    10 * turns,
  );

/** A point of a ball's outline, so far round from its bottom. */
const round = (radius: number, middle: number, angle: number) =>
  [radius * sin(angle), middle - radius * cos(angle)] as const;

/**
 * Outline as [radius, height]. Four points run along the outside from the tip to the rim at 0.33,
 * then two come back inside about 0.02 higher, which gives the cloth its thickness. Recipe 11
 * sweeps it eight times, an eighth of a turn each, to close the circle in alternating roles.
 */
const CANOPY = [
  [0.01, -0.5],
  [0.13, -0.47],
  [0.25, -0.39],
  [0.33, -0.27],
  [0.24, -0.37],
  [0.12, -0.45],
] as const;

/**
 * A rod stands along y; the quarter turn makes its round face look to +z.
 */
const dial = (radius: number, depth = 0.03) => rod(radius, radius, depth).rotateX(PI / 2);

/** The height about which the moving part of a washing machine and of a jukebox moves. */
export const PIVOTS: Readonly<Record<number, number>> = { 19: -0.04, 7: -0.13 };

/**
 * Each board number's part, in the frame of its joint: heads stand on it, arms hang from it, chests face +z, and legs are
 * given for one foot whose sole is at 0.
 */
export const RECIPES: Readonly<Record<number, () => Recipe>> = {
  // Heads
  5: () => ({
    bits: [
      [
        'metal',
        turned([
          [0, 0],
          [0.25, 0],
          [0.27, 0.02],
          [0.21, 0.44],
          [0, 0.45],
        ]),
      ],
      ['metal', hoop(0.275, 0.026).translate(0, 0.025, 0)],
      [
        'accent',
        turned([
          [0.236, 0.29],
          [0.243, 0.3],
          [0.232, 0.37],
          [0.224, 0.38],
        ]),
      ],
      ['dark', hoop(0.2, 0.016).translate(0, 0.45, 0)],
      ['dark', bow(0.17, 0.014).translate(0, 0.45, 0)],
      ['accent', box(0.13, 0.035, 0.03, 0.012).translate(0, 0.08, 0.265)],
    ],
    eyes: { gap: 0.1, y: 0.2, z: 0.258, size: 0.075, tilt: -0.13 },
  }),
  // The screen sits 0.05 off centre, so `eyes.x` carries the same -0.05; its front is at 0.203 +
  // 0.025 = 0.228, just behind the eyes at 0.232. Each aerial is raised by half its length before
  // it tilts, so it pivots on its foot. The left tip lands at -0.03 - 0.28 * sin(0.45) = -0.152
  // and 0.48 + 0.28 * cos(0.45) = 0.732, where the red ball is.
  20: () => ({
    bits: [
      ['accent', box(0.62, 0.46, 0.4, 0.07).translate(0, 0.27, 0)],
      ['dark', box(0.46, 0.36, 0.05, 0.05).translate(-0.05, 0.28, 0.19)],
      ['screen', box(0.4, 0.3, 0.05, 0.06).translate(-0.05, 0.28, 0.203)],
      ['yellow', dial(0.04, 0.05).translate(0.24, 0.36, 0.2)],
      ['yellow', dial(0.04, 0.05).translate(0.24, 0.24, 0.2)],
      ['dark', box(0.3, 0.05, 0.26).translate(0, 0.025, 0)],
      ['metal', rod(0.01, 0.01, 0.28, 8).translate(0, 0.14, 0).rotateZ(0.45).translate(-0.03, 0.48, 0)],
      ['metal', rod(0.01, 0.01, 0.28, 8).translate(0, 0.14, 0).rotateZ(-0.45).translate(0.03, 0.48, 0)],
      ['red', ball(0.032).translate(-0.155, 0.74, 0)],
      ['red', ball(0.032).translate(0.155, 0.74, 0)],
    ],
    eyes: { gap: 0.095, y: 0.29, z: 0.232, size: 0.07, x: -0.05 },
  }),
  // `TeapotGeometry` is centred and its size is half its height, so lifting it by 0.2 sets the
  // base on the joint and the top at 0.4, within the yellow ball.
  1: () => ({
    bits: [
      ['pink', new TeapotGeometry(0.2, 6).translate(0, 0.2, 0)],
      ['yellow', ball(0.042).translate(0, 0.42, 0)],
      ['white', hoop(0.185, 0.014).translate(0, 0.33, 0)],
    ],
    eyes: { gap: 0.1, y: 0.24, z: 0.256, size: 0.07, tilt: 0.05 },
  }),
  // The water is a quarter circle swept round, from (0, 0.05) up to (0.28, 0.33), and its last
  // point on the axis closes the surface. Its radius stays 0.01 under that of the glass ball, so
  // the two don't coincide. The taller weed ends at 0.12 + 0.2 = 0.32, still under water, as is
  // the fish at 0.2.
  18: () => ({
    bits: [
      [
        'metal',
        turned([
          [0, 0],
          [0.19, 0],
          [0.2, 0.03],
          [0.15, 0.07],
          [0, 0.07],
        ]),
      ],
      ['accent', hoop(0.165, 0.02).translate(0, 0.065, 0)],
      ['metal', hoop(0.17, 0.02).translate(0, 0.565, 0)],
      weed(-0.13, 0.12, -0.04, 0.2),
      weed(0.14, 0.13, 0.02, 0.15),
    ],
    moving: fish(1.5).map(([role, shape]) => [role, shape.translate(0, 0.2, 0.06)] as const),
    glass: [
      ['water', turned([...range(0, 7).map((step) => round(0.28, 0.33, (step / 7) * 0.5 * PI)), [0, 0.335]])],
      ['sclera', ball(0.29).scale(1, 0.97, 1).translate(0, 0.33, 0)],
    ],
    eyes: { gap: 0.11, y: 0.4, z: 0.27, size: 0.075, tilt: -0.15 },
  }),

  // Right arms
  4: () => ({
    bits: [
      ...cuff(),
      ['accent', ball(0.075).translate(0, -0.12, 0)],
      ['metal', dial(0.04, 0.17).translate(0, -0.12, 0)],
      [
        'accent',
        bow(0.11, 0.032, 0.85 * PI)
          .rotateZ(0.62 * PI)
          .translate(-0.03, -0.24, 0),
      ],
      [
        'accent',
        bow(0.11, 0.032, 0.85 * PI)
          .rotateZ(-0.47 * PI)
          .translate(0.03, -0.24, 0),
      ],
    ],
  }),
  // Seven feathers lean out in a ring, since sine and cosine of one angle share the 0.62 between
  // the two turns: place 0 gets turn 0 and lean 0.62. The eighth hangs straight down and fills the
  // middle.
  13: () => ({
    bits: [
      ...cuff(),
      ['wood', rod(0.022, 0.026, 0.16, 10).translate(0, -0.12, 0)],
      ...(['pink', 'yellow', 'pink', 'body', 'accent', 'yellow', 'pink'] as const).map(
        (role, place) => [role, feather(0.62 * sin((place / 7) * TURN), 0.62 * cos((place / 7) * TURN))] as const,
      ),
      ['pink', feather(0, 0)],
    ],
  }),
  // Has a wider cuff of its own instead of `cuff()`. The ball reaches up to -0.22 + 0.168 =
  // -0.052, inside that cuff, so no gap shows. The thumb is on +x, which is towards the body for
  // an arm on the -x side.
  6: () => ({
    bits: [
      ['white', rod(0.095, 0.085, 0.11).translate(0, -0.04, 0)],
      ['red', hoop(0.092, 0.014).translate(0, -0.02, 0)],
      ['red', ball(0.15).scale(1, 1.12, 0.95).translate(0, -0.22, 0.02)],
      ['red', pill(0.055, 0.08).rotateZ(0.5).translate(0.12, -0.17, 0.08)],
    ],
  }),
  // Four half loops a quarter turn apart; opposite ones join into a full loop. Their ends lie on
  // the y axis, so they still meet when the part spins about it.
  10: () => ({
    bits: [...cuff(), ['accent', pill(0.034, 0.1).translate(0, -0.12, 0)]],
    moving: range(0, 3).map(
      (loop) =>
        [
          'metal',
          wire(
            range(0, 10).map((step) => {
              // From the top to the bottom of half an oval: step 0 is (0, -0.18), step 5 is (0.1,
              // -0.31) and step 10 is (0, -0.44).
              const share = (step / 10) * PI;
              return [0.1 * sin(share), -0.18 - 0.13 * (1 - cos(share)), 0] as const;
            }),
            0.009,
          ).rotateY((loop * TURN) / 4),
        ] as const,
    ),
  }),

  // Legs, for one foot
  15: () => ({
    bits: [
      ['dark', rod(0.09, 0.1, 0.04).translate(0, 0.3, 0)],
      ['metal', coil(0.075, 0.25, 4).translate(0, 0.29, 0)],
      ['accent', rod(0.12, 0.13, 0.045).translate(0, 0.022, 0)],
    ],
  }),
  // The sole is 0.04 thick and centred at 0.02, so it stands exactly on 0. It is 0.01 wider and
  // 0.02 longer than the shoe, which leaves a visible edge.
  2: () => ({
    bits: [
      ['yellow', rod(0.1, 0.09, 0.24).translate(0, 0.16, 0)],
      ['yellow', box(0.19, 0.12, 0.32, 0.06).translate(0, 0.08, 0.06)],
      ['dark', box(0.2, 0.04, 0.34, 0.02).translate(0, 0.02, 0.06)],
      ['accent', hoop(0.102, 0.02).translate(0, 0.275, 0)],
    ],
  }),
  // Two values of x times two of z give four wheels. Their axles are turned along x, and a centre
  // height equal to the radius of 0.055 lets them touch the ground at 0.
  17: () => ({
    bits: [
      ['red', rod(0.095, 0.09, 0.16).translate(0, 0.25, 0)],
      ['red', box(0.18, 0.12, 0.3, 0.055).translate(0, 0.18, 0.05)],
      ['white', hoop(0.097, 0.015).translate(0, 0.32, 0)],
      ['metal', box(0.16, 0.03, 0.34, 0.012).translate(0, 0.11, 0.05)],
      ['white', ball(0.035).translate(0, 0.12, 0.235)],
      ...[-0.06, 0.06].flatMap((x) =>
        [-0.06, 0.16].map(
          (z) =>
            [
              'yellow',
              rod(0.055, 0.055, 0.045)
                .rotateZ(PI / 2)
                .translate(x, 0.055, z),
            ] as const,
        ),
      ),
    ],
  }),
  // The pole runs from 0.35 - 0.31 = 0.04 to 0.66. Its lower end is hidden in the rubber foot,
  // which spans 0 to 0.06.
  3: () => ({
    bits: [
      ['wood', box(0.07, 0.62, 0.07, 0.015).translate(0, 0.35, 0)],
      ['wood', box(0.17, 0.04, 0.24, 0.015).translate(0, 0.47, 0.04)],
      ['accent', hoop(0.075, 0.02).translate(0, 0.56, 0)],
      ['accent', hoop(0.06, 0.018).translate(0, 0.38, 0)],
      ['rubber', rod(0.05, 0.06, 0.06).translate(0, 0.03, 0)],
    ],
  }),

  // Chests
  19: () => ({
    bits: [
      ['white', box(0.42, 0.44, 0.12, 0.04).translate(0, 0, 0.03)],
      ['body', box(0.39, 0.085, 0.02, 0.01).translate(0, 0.155, 0.09)],
      ['accent', dial(0.028, 0.04).translate(-0.13, 0.155, 0.1)],
      ['red', ball(0.018).translate(0.13, 0.155, 0.1)],
      ['metal', bow(0.125, 0.022, TURN).translate(0, -0.04, 0.095)],
      ['water', dial(0.115, 0.02).translate(0, -0.04, 0.09)],
    ],
    moving: range(0, 2).map((blob) => {
      // Three flattened blobs, 2.1 radians or about a third of a turn apart. They circle y = 0 and
      // not the door's centre at -0.04, which is the height `PIVOTS` gives for this part.
      const foam = ball(0.028).scale(1, 1, 0.4);
      return ['sclera', foam.translate(0.065 * cos(blob * 2.1), 0.065 * sin(blob * 2.1), 0.105)] as const;
    }),
  }),
  // `bar % 3` is 0 for the first and last lamp, so those are 0.14 high and the inner two 0.2. Each
  // centre is at half the height, so all four stand on y = 0, and stretching them in y leaves
  // their feet in place. `PIVOTS` holds the height that goes with that zero.
  7: () => ({
    bits: [
      ['accent', box(0.42, 0.28, 0.12, 0.03).translate(0, -0.08, 0.03)],
      [
        'accent',
        rod(0.21, 0.21, 0.12, 28)
          .rotateX(PI / 2)
          .translate(0, 0.04, 0.03),
      ],
      ['dark', box(0.3, 0.2, 0.03, 0.01).translate(0, -0.04, 0.085)],
      ['dark', dial(0.15, 0.03).translate(0, 0.045, 0.085)],
      ['metal', dial(0.025, 0.03).translate(0, -0.185, 0.1)],
    ],
    moving: (['lamp1', 'lamp2', 'lamp3', 'lamp4'] as const).map(
      (role, bar) =>
        [
          role,
          box(0.045, bar % 3 ? 0.2 : 0.14, 0.025, 0.01).translate(-0.09 + 0.06 * bar, bar % 3 ? 0.1 : 0.07, 0.11),
        ] as const,
    ),
  }),
  // The layers step forward, with fronts at 0.07, 0.08, 0.083 and 0.095. Equal depths would
  // flicker against each other. The weeds are rooted at -0.12, within the yellow strip.
  16: () => ({
    bits: [
      ['body', box(0.46, 0.4, 0.1, 0.03).translate(0, 0, 0.02)],
      ['deep', box(0.39, 0.33, 0.05, 0.01).translate(0, 0, 0.055)],
      ['water', box(0.39, 0.25, 0.05, 0.01).translate(0, -0.035, 0.058)],
      ['yellow', box(0.39, 0.055, 0.06, 0.015).translate(0, -0.135, 0.065)],
      weed(-0.13, -0.12, 0.092, 0.17),
      weed(0.14, -0.12, 0.092, 0.12),
    ],
    moving: fish(1.15).map(([role, shape]) => [role, shape.translate(0, 0.01, 0.1)] as const),
  }),
  // The slices span 0.05 to 0.21 and the casing ends at 0.11, so their lower 0.06 is hidden and
  // they can rise a little without showing an end.
  8: () => ({
    bits: [
      ['metal', box(0.46, 0.3, 0.2, 0.08).translate(0, -0.04, 0.05)],
      ['accent', box(0.47, 0.05, 0.21, 0.02).translate(0, -0.14, 0.05)],
      ['dark', box(0.03, 0.14, 0.03, 0.01).translate(0.17, -0.02, 0.15)],
      ['red', box(0.07, 0.035, 0.05, 0.012).translate(0.17, 0.03, 0.165)],
    ],
    moving: [-0.075, 0.075].map((x) => ['wood', box(0.12, 0.16, 0.04, 0.035).translate(x, 0.13, 0.05)] as const),
  }),

  // Left arms
  11: () => ({
    bits: [
      ...cuff(),
      ['metal', rod(0.012, 0.012, 0.5, 8).translate(0, -0.2, 0)],
      ...range(0, 7).map(
        (rib) => [rib % 2 ? 'body' : 'accent', turned(CANOPY, 1, (rib * TURN) / 8, TURN / 8)] as const,
      ),
      ['accent', ball(0.025).translate(0, -0.52, 0)],
    ],
  }),
  // The long pill starts at -0.205, inside the box that ends at -0.29, so the two look like one
  // piece. The white patch stands 0.007 proud of the box's front.
  14: () => ({
    bits: [
      ...cuff(),
      ['player', box(0.24, 0.22, 0.13, 0.05).translate(0, -0.18, 0)],
      ['player', pill(0.055, 0.2).scale(1, 1, 1.05).translate(-0.03, -0.36, 0)],
      ['player', pill(0.04, 0.08).rotateZ(0.7).translate(0.13, -0.2, 0)],
      ['white', box(0.12, 0.08, 0.02, 0.01).translate(0, -0.17, 0.062)],
    ],
  }),
  // The first outline is the outside, from the rim up to the joint. The second lines the bell and
  // closes on the axis at -0.3, so it looks hollow from below. The metal hoop covers the edge
  // where both meet.
  9: () => ({
    bits: [
      ...cuff(),
      [
        'yellow',
        turned([
          [0.17, -0.4],
          [0.175, -0.39],
          [0.1, -0.32],
          [0.05, -0.26],
          [0.032, -0.18],
          [0.03, 0],
          [0, 0],
        ]),
      ],
      [
        'yellow',
        turned([
          [0, -0.3],
          [0.06, -0.32],
          [0.165, -0.395],
        ]),
      ],
      ['metal', hoop(0.172, 0.014).translate(0, -0.397, 0)],
      ...range(0, 2).map(
        (valve) =>
          [
            'accent',
            rod(0.016, 0.016, 0.09, 8)
              .rotateX(PI / 2)
              .translate(0, -0.1 - 0.045 * valve, 0.05),
          ] as const,
      ),
    ],
  }),
  // The half arch ends at x = -0.11 and 0.11, and the straight legs go on from there. The metal
  // tips are 0.002 thicker and overlap the legs slightly, from -0.3125 against -0.315, which hides
  // the seam.
  12: () => ({
    bits: [
      ...cuff(),
      ['dark', rod(0.03, 0.03, 0.1, 10).translate(0, -0.09, 0)],
      ['red', bow(0.11, 0.042).translate(0, -0.24, 0)],
      ...[-0.11, 0.11].flatMap((x) => [
        ['red', rod(0.042, 0.042, 0.08).translate(x, -0.275, 0)] as const,
        ['metal', rod(0.044, 0.044, 0.065).translate(x, -0.345, 0)] as const,
      ]),
    ],
  }),
};
