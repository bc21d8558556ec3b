// Readings as a camera would send them, and the picture that it would see, for a browser that has neither.
import { clamp } from '../../common/numbers';
import { angleScore, heightHint, heightScore, type SetupReading, setup } from '../guide';
import type { Reading } from './live';

/** Where the board is in the picture. */
export interface Picture {
  /** Its middle, as shares of the picture's width and height. */
  bx: number;
  /**
   * The same shares serve the drawn board and the outline over it. 0.5 is the middle, and past 1
   * the board's middle lies outside the picture.
   */
  by: number;
  /**
   * The outer wire's radius, as a share of the picture's height, or of 1.15 times its width where
   * that is less.
   */
  bs: number;
  /** Squashed across; 1 is round. */
  sq: number;
  /**
   * Degrees, clockwise when positive, as they go into CSS and SVG rotate() unchanged.
   */
  rot: number;
  /**
   * Markers whose index is below this are drawn as found.
   */
  points: number;
}

/**
 * What is drawn and what is measured, kept together so that the two agree.
 */
export interface Scene {
  picture: Picture;
  reading: Reading;
}

/**
 * The few values from which sceneOf works out a whole scene.
 */
interface Stand {
  frame: number;
  centre: number;
  aim: 'left' | 'right';
  /** Negative on the wrong side. */
  angle: number;
  offCm: number;
  markers: number;
  dark?: boolean;
  lock?: number;
}

/**
 * The middle lies 6% of the width past the right edge, so at most a slice of the board shows. Its
 * reading is also the base that sceneOf spreads and then overrides.
 */
const NO_BOARD: Scene = {
  picture: { bx: 1.06, by: 0.36, bs: 0.25, sq: 0.95, rot: -2, points: 0 },
  reading: setup({ luma: 120 }),
};
/**
 * A shallow copy: both share one reading object, so neither may be changed in place.
 */
const NO_BOARD_UPRIGHT: Scene = { ...NO_BOARD, picture: { ...NO_BOARD.picture, bx: 1.08, by: 0.4 } };

export const noBoard = (upright: boolean): Scene => (upright ? NO_BOARD_UPRIGHT : NO_BOARD);

/** Behind the cover of a camera that isn't there. */
export const COVERED: Picture = { bx: 0.5, by: 0.47, bs: 0.36, sq: 0.72, rot: -3, points: 0 };

function sceneOf(stand: Stand, upright: boolean): Scene {
  const { frame, centre, aim, angle, offCm, markers, dark = false, lock = 0 } = stand;
  // Each point missing from a centre score of 100 moves the board by 0.35% of the width: a centre
  // of 62 with aim "right" gives bx 0.633.
  const aside = (100 - centre) * 0.0035;
  const degrees = Math.abs(angle);
  // The sign is tested first, so -3 is "right" and not "front". goodOf takes "right" for the wrong
  // side, however good the degrees are.
  const angleSide: SetupReading['angleSide'] = angle < 0 ? 'right' : degrees < 8 ? 'front' : 'left';
  // The lock is a number here even if the stand names none, so lockOf takes it as it is and
  // doesn't grow one from the scores.
  return {
    picture: {
      bx: 0.5 + (aim === 'left' ? -aside : aside),
      by: upright ? 0.5 : 0.47,
      bs: 0.1 + 0.0027 * frame,
      sq: Math.cos((angle * Math.PI) / 180),
      rot: -1.5 - 0.05 * angle,
      points: markers,
    },
    reading: {
      ...NO_BOARD.reading,
      found: true,
      boardPoints: markers,
      frame,
      frameHint: frame >= 85 ? 'ok' : 'closer',
      centre,
      centreHint: centre >= 85 ? 'ok' : aim,
      angleDeg: degrees,
      angleSide,
      angleScore: angleScore(degrees, angleSide),
      heightOffCm: offCm,
      height: heightScore(offCm),
      heightHint: heightHint(offCm),
      dark,
      luma: dark ? 15 : 120,
      lock,
      ready: lock >= 100,
      stable: 10,
    },
  };
}

const GOOD: Stand = { frame: 96, centre: 95, aim: 'right', angle: 44, offCm: 1, markers: 6 };
/**
 * Two things are left to correct: 14 degrees is short of 30, and 12 cm is more than goodOf allows.
 */
const ADJUSTING: Stand = { frame: 93, centre: 91, aim: 'right', angle: 14, offCm: -12, markers: 6 };

const STANDS = new Map<string, Stand>([
  ['adjusting', ADJUSTING],
  ['setup', ADJUSTING],
  ['position', { frame: 94, centre: 92, aim: 'right', angle: 38, offCm: -14, markers: 6 }],
  ['locking', { ...GOOD, lock: 64 }],
  ['locked', { ...GOOD, lock: 100 }],
  ['dark', { frame: 90, centre: 88, aim: 'right', angle: 40, offCm: 0, markers: 2, dark: true }],
]);

/**
 * A name without a stand falls back to GOOD with a lock of 0.
 */
export const fixedScene = (name: string, upright: boolean): Scene =>
  name === 'noboard' ? noBoard(upright) : sceneOf(STANDS.get(name) ?? GOOD, upright);

/**
 * Two seconds without a board, then distance and centring until 4.6, angle from 5 to 9, height
 * from 9.5 to 11.2, lock from 11.5 to 14, and four seconds locked before it starts again.
 */
const LOOP_MS = 18_000;

/**
 * Slow at both ends: 0.25 becomes about 0.16 and 0.5 stays 0.5. The share must lie between 0 and
 * 1.
 */
const eased = (share: number): number => share * share * (3 - 2 * share);

/** Somebody carries the device to its place and stands it there. */
export function loopScene(ms: number, upright: boolean): Scene {
  const s = (ms % LOOP_MS) / 1000;
  if (s < 2) return noBoard(upright);
  // The clamp holds a value at its start before its phase and at its end after it, so the phases
  // need no branches. At 3.3 seconds the frame is halfway from 45 to 94, at 69.5.
  const between = (fromS: number, toS: number, start: number, end: number) =>
    start + (end - start) * eased(clamp((s - fromS) / (toS - fromS), 0, 1));
  // The angle starts at 8, the first value that sceneOf calls "left" and not "front".
  const stand: Stand = {
    frame: between(2, 4.6, 45, 94),
    centre: between(2, 4.6, 62, 92),
    markers: Math.round(between(2, 4.6, 2, 6)),
    angle: between(5, 9, 8, 45),
    offCm: between(9.5, 11.2, -16, 0),
    aim: 'right',
    lock: clamp(((s - 11.5) / 2.5) * 100, 0, 100),
  };
  return sceneOf(stand, upright);
}
