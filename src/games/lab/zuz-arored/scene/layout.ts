import { CatmullRomCurve3, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import type { Line } from '../state';

export const HAZE = '#4a3f8a';
/** Between the middles of two lines, and between two rails. */
export const SPACING = 2.4;
export const GAUGE = 1.16;
export const RAIL_Y = 0.26;
/** Distances run along a line from its near end, behind the camera's feet. */
export const NEAR_Z = 18;
export const STOP = 19.5;
/** The signal box, and the balcony from which everything is watched. */
export const BOX = { x: -7.6, z: -3.4, yaw: 0.42 };

const curve = (points: readonly (readonly [x: number, z: number])[]): CatmullRomCurve3 => {
  const line = new CatmullRomCurve3(
    points.map(([x, z]) => new Vector3(x, 0, z)),
    false,
    'centripetal',
  );
  line.arcLengthDivisions = 400;
  return line;
};

/** Side by side under the signals. Beyond them the outer two bend away. */
export const LINES: Record<Line, CatmullRomCurve3> = {
  19: curve([
    [-SPACING, NEAR_Z],
    [-SPACING, 0],
    [-SPACING, -12],
    [-SPACING, -20],
    [-SPACING, -26],
    [-4.6, -36],
    [-11, -45],
    [-22, -53],
    [-40, -60],
    [-70, -66],
    [-110, -70],
  ]),
  20: curve([
    [0, NEAR_Z],
    [0, 0],
    [0, -20],
    [0, -40],
    [0, -80],
    [0, -130],
    [0, -180],
  ]),
  18: curve([
    [SPACING, NEAR_Z],
    [SPACING, 0],
    [SPACING, -12],
    [SPACING, -24],
    [SPACING, -32],
    [4.6, -44],
    [10, -58],
    [20, -76],
    [36, -96],
    [58, -118],
    [86, -140],
  ]),
};
/** Slantwise behind the signals' right post, so that nobody who waits there hides another. */
export const SIDING = curve([
  [8.9, -3.6],
  [7.7, -8],
  [6.3, -14],
  [5, -20],
  [3.4, -29],
  [SPACING, -36],
]);
/** From the siding's end to the middle of the first engine on it, and of each next one. */
const WAITING = { first: 4.4, apart: 6.2 };

/** Where who waits stands; `at` counts from the front. */
export function waitingAt(at: number): { place: Vector3; yaw: number } {
  const share = (WAITING.first + WAITING.apart * at) / SIDING.getLength();
  const way = SIDING.getTangentAt(share);
  return { place: SIDING.getPointAt(share), yaw: Math.atan2(-way.x, -way.z) };
}

export const trackX = (line: Line): number => ({ 19: -SPACING, 20: 0, 18: SPACING })[line];

const POSTS_A_LINE = 500;
const posts = (track: CatmullRomCurve3) => ({ points: track.getSpacedPoints(POSTS_A_LINE), length: track.getLength() });
/** Points evenly along each line: the trains ask for theirs in every frame. */
const POSTS = { 19: posts(LINES[19]), 20: posts(LINES[20]), 18: posts(LINES[18]) };

/** The point of a line at this distance. Short of its near end it goes straight on, past the camera. */
export function pointOn(line: Line, distance: number, out: Vector3): Vector3 {
  const { points, length } = POSTS[line];
  const at = clamp(distance / length, 0, 1) * POSTS_A_LINE;
  const post = Math.min(POSTS_A_LINE - 1, Math.floor(at));
  out.lerpVectors(points[post] as Vector3, points[post + 1] as Vector3, at - post);
  if (distance < 0) out.z -= distance;
  return out;
}
