// What one look at the board tells about where the camera stands. The best place is on the 11 side, 45 degrees round,
// as high as the bull, with the board filling most of the picture.
import { REGULATION_MM } from '../common/board';
import { clamp, mean, range, rounded } from '../common/numbers';
import type { CameraGeo } from '../contract/camera';

export interface Spot {
  x: number;
  y: number;
}

/** Radii in pixels, `rx` along the rotation (degrees). */
interface Ellipse {
  cx: number;
  cy: number;
  rx: number;
  ry: number;
  rot: number;
}

/** Scores run from 0 to 100. */
export interface SetupReading {
  found: boolean;
  /** Board markers found, 0 to 6. */
  boardPoints: number;
  /** The camera can score from here. */
  ready: boolean;
  /** Counts up while the picture stands still. */
  stable: number;
  w: number;
  h: number;
  dark: boolean;
  /** Negative when not measured. */
  luma: number;
  frame: number;
  frameHint: 'closer' | 'back' | 'ok';
  centre: number;
  centreHint: 'ok' | 'left' | 'right' | 'up' | 'down';
  /** How far round from straight on. */
  angleDeg: number;
  /** "left" is the 11 side. */
  angleSide: 'front' | 'left' | 'right';
  angleScore: number;
  /** Above the bull when positive. */
  heightOffCm: number;
  height: number;
  heightHint: 'ok' | 'lower' | 'raise';
  /** The board's radius as a share of the picture's shorter side. */
  size?: number;
  distanceM?: number;
  /** Along the outer double wire. */
  outline: Ellipse | null;
  points: (Spot & { found: boolean })[];
  bull: Spot | null;
}

export const S = {
  /** The board's radius as a share of the shorter side. */
  fitLo: 0.33,
  fitHi: 0.47,
  /** In halves of the shorter side. */
  centreOk: 0.125,
  /** Of a lens some 65 degrees across, as a share of the longer side. */
  focal: 0.78,
  darkLuma: 45,
};

const BEST_ANGLE = 45;
export const LEVEL_CM = 5;
const MOST_CM = 80;
const FRONT_DEGREES = 8;
const DEGREES = 180 / Math.PI;

const score = (value: number): number => clamp(Math.round(value), 0, 100);

export const angleScore = (degrees: number, side: SetupReading['angleSide']): number =>
  side === 'right' ? 0 : score(100 - (Math.abs(BEST_ANGLE - degrees) * 100) / BEST_ANGLE);

export const heightScore = (offCm: number): number => score(100 - Math.abs(offCm) * 3.2);

export function heightHint(offCm: number): SetupReading['heightHint'] {
  if (Math.abs(offCm) <= LEVEL_CM) return 'ok';
  return offCm > 0 ? 'lower' : 'raise';
}

/**
 * The ellipse through points given as x0, y0, x1, y1 and so on. Points spaced evenly round a circle stay so round its
 * picture, and for those the variance along an axis is half its radius squared.
 */
export function ellipseOf(points: readonly number[]): Ellipse {
  const xs = points.filter((_, index) => index % 2 === 0);
  const ys = points.filter((_, index) => index % 2 === 1);
  const cx = mean(xs);
  const cy = mean(ys);
  const sxx = mean(xs.map((x) => (x - cx) ** 2));
  const syy = mean(ys.map((y) => (y - cy) ** 2));
  const sxy = mean(xs.map((x, index) => (x - cx) * ((ys[index] ?? cy) - cy)));
  const turn = Math.atan2(2 * sxy, sxx - syy) / 2;
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  const radius = (variance: number) => Math.sqrt(2 * Math.max(0, variance));
  return {
    cx,
    cy,
    rx: radius(sxx * cos ** 2 + 2 * sxy * cos * sin + syy * sin ** 2),
    ry: radius(sxx * sin ** 2 - 2 * sxy * cos * sin + syy * cos ** 2),
    rot: turn * DEGREES,
  };
}

function frameOf(size: number): Pick<SetupReading, 'frame' | 'frameHint'> {
  if (size < S.fitLo) return { frame: score(100 - ((S.fitLo - size) / S.fitLo) * 150), frameHint: 'closer' };
  if (size > S.fitHi) return { frame: score(100 - (size - S.fitHi) * 400), frameHint: 'back' };
  return { frame: 100, frameHint: 'ok' };
}

function centreOf(bull: Spot, w: number, h: number): Pick<SetupReading, 'centre' | 'centreHint'> {
  const half = Math.min(w, h) / 2;
  const dx = (bull.x - w / 2) / half;
  const dy = (bull.y - h / 2) / half;
  const offset = Math.hypot(dx, dy);
  const towards = Math.abs(dx) >= Math.abs(dy) ? (dx < 0 ? 'left' : 'right') : dy < 0 ? 'up' : 'down';
  return { centre: score(100 - offset * 120), centreHint: offset < S.centreOk ? 'ok' : towards };
}

/** Seen from an angle round and a tilt u, the board's 6-11 width shrinks by both, its 20-3 width to cos u. */
function angleOf(r: readonly number[], shareAcross: number, shareUpright: number) {
  const sine = Math.sqrt(1 - shareAcross ** 2) / Math.max(0.2, shareUpright);
  const angleDeg = rounded(Math.asin(Math.min(1, sine)) * DEGREES, 1);
  const nearer = asymmetry(r[4], r[0]);
  const angleSide = angleDeg < FRONT_DEGREES ? 'front' : nearer > 0 ? 'left' : 'right';
  return { angleDeg, angleSide, angleScore: angleScore(angleDeg, angleSide) } as const;
}

/** The half of the board that is nearer looks larger. */
const asymmetry = (near = 0, far = 0): number => (near - far) / (near + far);

function markersOf(p: readonly number[] | undefined): SetupReading['points'] {
  if (!p || p.length < 18) return [];
  return range(0, 5).flatMap((marker) => {
    const [x = -1, y = 0, seen] = p.slice(marker * 3);
    return x >= 0 ? [{ x, y, found: seen !== 0 }] : [];
  });
}

/** A native view sends null for what it hasn't measured. */
const measuredOf = (event: CameraGeo | null): CameraGeo =>
  Object.fromEntries(Object.entries(event ?? {}).filter(([, value]) => value !== null));

export function setup(event: CameraGeo | null = null): SetupReading {
  const geo = measuredOf(event);
  const { w = 1920, h = 1080, luma = -1, r = [], e = [] } = geo;
  const none: SetupReading = {
    found: false,
    boardPoints: clamp(geo.n ?? 0, 0, 6),
    ready: !!geo.ready,
    stable: geo.stable ?? 0,
    w,
    h,
    dark: luma >= 0 && luma < S.darkLuma,
    luma,
    frame: 0,
    frameHint: 'closer',
    centre: 0,
    centreHint: 'ok',
    angleDeg: 0,
    angleSide: 'front',
    angleScore: 0,
    heightOffCm: 0,
    height: 0,
    heightHint: 'ok',
    outline: null,
    points: [],
    bull: null,
  };
  if (r.length !== 8 || !r.every((radius) => radius > 0)) return none;

  const [d0 = 0, d45 = 0, d90 = 0, d135 = 0] = range(0, 3).map((k) => (r[k] ?? 0) + (r[k + 4] ?? 0));
  const measured = Math.max(d0, d45, d90, d135);
  // The widest may lie between the four: they are samples of a circle squashed along any diagonal.
  const [a, b, c] = [d0 ** 2, d90 ** 2, (d45 ** 2 - d135 ** 2) / 2];
  const major = Math.max(measured, Math.sqrt((a + b) / 2 + Math.hypot((a - b) / 2, c)));
  const [across, upright] = [Math.min(1, d0 / major), Math.min(1, d90 / major)];

  const bull = { x: geo.cx ?? w / 2, y: geo.cy ?? h / 2 };
  const size = measured / 2 / Math.min(w, h);
  const distanceMm = (S.focal * Math.max(w, h) * REGULATION_MM.double) / (measured / 2);
  const heightMm = (asymmetry(r[2], r[6]) * distanceMm ** 2) / REGULATION_MM.double;
  const heightOffCm = clamp(Math.round(heightMm / 10), -MOST_CM, MOST_CM);
  const byRadii = { cx: bull.x, cy: bull.y, rx: (measured / 2) * across, ry: (measured / 2) * upright, rot: 0 };
  return {
    ...none,
    found: true,
    ...frameOf(size),
    ...centreOf(bull, w, h),
    ...angleOf(r, across, upright),
    heightOffCm,
    height: heightScore(heightOffCm),
    heightHint: heightHint(heightOffCm),
    size,
    distanceM: rounded(distanceMm / 1000, 1),
    outline: e.length === 16 ? ellipseOf(e) : byRadii,
    points: markersOf(geo.p),
    bull,
  };
}
