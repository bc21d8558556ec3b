// The digits' bodies, as fat strokes that the 2D view draws and the scene models. x is across, y up from the feet of the
// digit, in the scene's units.
import { range } from '../../../common/numbers';

/**
 * A point on a stroke's centre line, not on its edge. The edge lies THICK further out.
 */
export type Spot = readonly [x: number, y: number];
type Hat = 'tophat' | 'bowler' | 'boater';

/**
 * One figure, told as points so that both views can build it in their own way.
 */
export interface Glyph {
  /**
   * A stroke stays open unless its last point repeats its first, as a full arc's does.
   */
  strokes: readonly (readonly Spot[])[];
  /** Between the eyes. */
  face: Spot;
  /** Where the hat sits, and the two legs start. */
  hat: Spot;
  /**
   * Only x, from left to right. How long the legs are is up to the view.
   */
  legs: readonly [number, number];
  /** The shoulders, left and right in the picture. */
  arms: readonly [Spot, Spot];
  /**
   * What is left out is not worn, so an empty object is a bare figure.
   */
  wears: { hat?: Hat; bow?: boolean; cape?: boolean; spats?: boolean };
}

/**
 * The full height of a digit with its thickness, so strokes have to stay half a stroke inside it.
 */
export const HEIGHT = 1.12;
/** Half a stroke's thickness. */
export const THICK = 0.125;
/**
 * Centre lines run from 0.125 to 1.12 - 0.125 = 0.995. With half a stroke added, the body reaches
 * from 0 to 1.12.
 */
const TOP = HEIGHT - THICK;
const FOOT = THICK;
/**
 * The widest turn between two points of a curve. A smaller one gives smoother curves and more
 * points.
 */
const ARC_STEP_DEGREES = 12;

/** Degrees run anticlockwise from the right. */
function onArc(x: number, y: number, across: number, up: number, degrees: number): Spot {
  // Math.cos and Math.sin take radians. The two radii differ, so the curve is an ellipse: a 0 has
  // its centre at 0.56 and 0.435 up, which puts its top at 0.995 and its bottom at 0.125.
  const angle = (degrees * Math.PI) / 180;
  return [x + across * Math.cos(angle), y + up * Math.sin(angle)];
}

/**
 * Runs from one angle to the other, clockwise when the second is smaller. The two must differ,
 * since equal ones give no steps and a division of 0 by 0.
 */
function arc(x: number, y: number, across: number, up: number, from: number, to: number): Spot[] {
  // Rounded up so that no step is wider than 12 degrees: 200 degrees make 17 steps of about 11.8.
  const steps = Math.ceil(Math.abs(to - from) / ARC_STEP_DEGREES);
  // Both ends are included, so 360 degrees make 30 steps and 31 points, and the last closes the
  // ring.
  return range(0, steps).map((step) => onArc(x, y, across, up, from + ((to - from) * step) / steps));
}

/**
 * The index is the digit, so the order must not change. Where strokes meet, their numbers belong
 * together: the 6 has a bowl reaching left to -0.28, and its tail starts there, at 0.2 - 0.48. The
 * 9 does the same on the right, and the two rings of the 8 touch at 0.575. Move one and the other
 * has to follow.
 */
const GLYPHS: readonly Glyph[] = [
  {
    strokes: [arc(0, 0.56, 0.29, 0.435, 90, 450)],
    face: [0, 0.97],
    hat: [0, 1.1],
    legs: [-0.13, 0.13],
    arms: [
      [-0.4, 0.56],
      [0.4, 0.56],
    ],
    wears: { hat: 'bowler', bow: true },
  },
  {
    strokes: [
      [
        [-0.2, 0.8],
        [0.02, TOP],
        [0.02, FOOT],
      ],
    ],
    face: [0.02, 0.84],
    hat: [0.02, 1.1],
    legs: [-0.08, 0.12],
    arms: [
      [-0.12, 0.52],
      [0.16, 0.52],
    ],
    wears: { hat: 'tophat' },
  },
  {
    strokes: [[...arc(0, 0.735, 0.28, 0.26, 165, -35), [-0.26, FOOT], [0.3, FOOT]]],
    face: [0.01, 0.96],
    hat: [0, 1.1],
    legs: [-0.14, 0.16],
    arms: [
      [-0.18, 0.42],
      [0.24, 0.42],
    ],
    wears: { bow: true, spats: true },
  },
  {
    strokes: [arc(-0.02, 0.78, 0.26, 0.215, 155, -85), arc(-0.02, 0.345, 0.29, 0.22, 85, -155)],
    face: [-0.01, 0.97],
    hat: [-0.02, 1.1],
    legs: [-0.14, 0.12],
    arms: [
      [-0.12, 0.56],
      [0.3, 0.5],
    ],
    wears: { hat: 'boater' },
  },
  {
    strokes: [
      [
        [-0.2, TOP],
        [-0.32, 0.4],
        [0.38, 0.4],
      ],
      [
        [0.17, 0.7],
        [0.17, FOOT],
      ],
    ],
    face: [0.14, 0.44],
    hat: [-0.2, 1.1],
    legs: [0.06, 0.26],
    arms: [
      [-0.4, 0.44],
      [0.48, 0.44],
    ],
    wears: { hat: 'tophat', bow: true },
  },
  {
    strokes: [[[0.26, TOP], [-0.22, TOP], [-0.24, 0.59], ...arc(-0.02, 0.39, 0.3, 0.265, 130, -150)]],
    face: [0.02, 0.97],
    hat: [0, 1.1],
    legs: [-0.14, 0.12],
    arms: [
      [-0.36, 0.6],
      [0.36, 0.46],
    ],
    wears: { cape: true, spats: true },
  },
  {
    strokes: [arc(0, 0.36, 0.28, 0.235, 0, 360), arc(0.2, 0.36, 0.48, 0.635, 180, 90)],
    face: [-0.04, 0.89],
    hat: [0.08, 1.1],
    legs: [-0.14, 0.14],
    arms: [
      [-0.4, 0.44],
      [0.4, 0.42],
    ],
    wears: { hat: 'bowler', cape: true },
  },
  {
    strokes: [
      [
        [-0.27, TOP],
        [0.28, TOP],
        [-0.05, FOOT],
      ],
    ],
    face: [0.03, 0.97],
    hat: [0, 1.1],
    legs: [-0.14, 0.06],
    arms: [
      [-0.04, 0.52],
      [0.28, 0.56],
    ],
    wears: { cape: true },
  },
  {
    strokes: [arc(0, 0.785, 0.24, 0.21, 90, 450), arc(0, 0.35, 0.295, 0.225, 90, 450)],
    face: [0, 0.97],
    hat: [0, 1.1],
    legs: [-0.14, 0.14],
    arms: [
      [-0.34, 0.56],
      [0.34, 0.56],
    ],
    wears: { hat: 'boater', bow: true },
  },
  {
    strokes: [arc(0, 0.76, 0.28, 0.235, 0, 360), arc(-0.2, 0.76, 0.48, 0.635, 0, -90)],
    face: [0, 0.97],
    hat: [0, 1.1],
    legs: [-0.14, 0.08],
    arms: [
      [-0.34, 0.6],
      [0.38, 0.56],
    ],
    wears: { hat: 'tophat', cape: true },
  },
];

/**
 * The star's body colour, as it has no digit to take one from.
 */
export const GOLD_BODY = '#ffcf3a';

/** What a wild card is before it knows its digit. */
export const STAR: Glyph = {
  strokes: [90, 162, 234, 306, 378].map((angle) => [[0, 0.56], onArc(0, 0.56, 0.4, 0.4, angle)]),
  face: [0, 0.66],
  hat: [0, 1.1],
  legs: [-0.16, 0.16],
  arms: [
    [-0.4, 0.66],
    [0.4, 0.66],
  ],
  wears: {},
};

/** Who keeps a place until its digit is known. */
export const UNKNOWN: Glyph = {
  strokes: [
    [...arc(0, 0.79, 0.27, 0.205, 165, -75), [0.03, 0.46]],
    [
      [0.03, 0.15],
      [0.03, 0.16],
    ],
  ],
  face: [0, 0.97],
  hat: [0, 1.1],
  legs: [-0.06, 0.12],
  arms: [
    [-0.12, 0.5],
    [0.2, 0.5],
  ],
  wears: { hat: 'bowler' },
};

/**
 * The digit must be a whole number from 0 to 9. The cast hides from the compiler that another
 * index gives undefined.
 */
export const glyphOf = (digit: number): Glyph => GLYPHS[digit] as Glyph;
