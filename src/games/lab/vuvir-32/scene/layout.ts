// The camera stands on the quay and looks out to sea, towards -z. The water is at y = 0.
import { MathUtils, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { lerp, smoothStep } from '../../../scene/easing';

export const HAZE = '#e2987c';
export const DECK_Y = 0.9;
/** The quay's curved edge: half an ellipse, whose sides run straight on out to sea. */
export const BASIN = { radius: 12, squash: 0.62, z: -12 };
export const SIDE_QUAY = { length: 14, width: 4.4 };
export const BOAT_LENGTH = 3.7;

/** Angles on the quay, in degrees from its middle, negative to the left: where a berth's lamp stands, and its boat. */
export const POSTS = new Map([
  [8, { post: -102, mooring: -102 }],
  [16, { post: -74, mooring: -74 }],
  [24, { post: -50, mooring: -50 }],
  [32, { post: -10, mooring: -26 }],
  [40, { post: 10, mooring: 26 }],
]);
export const GOLD_POSTS = [32, 40];
/** Where the bronze berths of a round are made up. */
export const BOLLARDS = [50, 74, 102];

export const BUOY = new Vector3(-1.6, 0, -18.2);
export const SANDBANK = new Vector3(-3.8, 0, -15.9);
export const TIDE_BOARD = { at: new Vector3(5.4, 0, -18.8), yaw: -0.22 };
/** A boat comes in here, waits at the foot of the lane, and follows it as the score falls. */
export const ENTRANCE = new Vector3(-1, 0, -25);
export const ARRIVAL = new Vector3(2.3, 0, -13.6);
export const ARRIVAL_HEADING = Math.atan2(-0.85, 0.53);
const LANE_END = new Vector3(0, 0, -8.6);
const LANE_END_SCORE = 40;

/** By seat. */
export const ADRIFT = [
  [-2.6, -10],
  [3.4, -10.4],
  [-0.5, -12.2],
  [4.6, -13.2],
] as const;
export const STRANDED = [
  [-3.6, -15.7, 2.15],
  [-4.6, -16.1, 1.9],
  [-3, -15.3, 2.3],
  [-4.2, -16.6, 2],
] as const;
export const AT_ANCHOR = [
  [-3.2, -7.6, 1.9],
  [3, -7, -2],
  [-0.6, -11.6, 1.3],
  [4.4, -12.4, -1.5],
] as const;

/** So far from the basin's middle, at an angle of the quay. */
export function quayPoint(degrees: number, radius: number, y = 0): Vector3 {
  const { squash, z } = BASIN;
  const round = MathUtils.degToRad(clamp(degrees, -90, 90));
  const beyond = MathUtils.degToRad(Math.max(0, Math.abs(degrees) - 90));
  return new Vector3(squash * radius * Math.sin(round), y, z + radius * Math.cos(round) - beyond * radius);
}

/** Alongside the quay, with the bow towards its middle. */
export function mooringHeading(degrees: number): number {
  if (Math.abs(degrees) >= 90) return 0;
  const angle = MathUtils.degToRad(degrees);
  const way = degrees <= 0 ? 1 : -1;
  return Math.atan2(way * BASIN.squash * Math.cos(angle), -way * Math.sin(angle));
}

/** How much of the way in a score has come: all of it with 40 or less left. */
export const progress = (left: number, tide: number): number =>
  left <= LANE_END_SCORE ? 1 : clamp((tide - left) / Math.max(1, tide - LANE_END_SCORE), 0, 1);

export const lanePoint = (share: number): Vector3 =>
  ARRIVAL.clone().lerp(LANE_END, lerp(share, smoothStep(share), 0.92));
