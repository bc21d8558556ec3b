// The ball's ways through the air. They are laid out when a shot is struck, so nothing here runs in a frame.
import type { Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { BALL_RADIUS, NET_TOP } from './layout';

/** 1 smash, 2 drive, 3 lob, 4 serve. */
export type Quality = 1 | 2 | 3 | 4;

export const FLIGHTS: Readonly<Record<Quality, { seconds: number; clears: number; gravity: number }>> = {
  1: { seconds: 0.5, clears: 0.14, gravity: 1 },
  2: { seconds: 0.78, clears: 0.6, gravity: 6 },
  3: { seconds: 1.18, clears: 1.75, gravity: 9 },
  4: { seconds: 0.6, clears: 0.22, gravity: 2 },
};

/** Part of a way. `ends` may give the ball another. */
export type Leg = { seconds: number; ends?: (velocity: Vector3) => void } & (
  | { start: Vector3; velocity: Vector3; gravity: number }
  | { start: Vector3; bend: Vector3; end: Vector3; ease?: 'in' | 'out' }
);

/** From a racket to where it lands, over the net. */
export function shotTo(start: Vector3, landing: Vector3, quality: Quality): Leg {
  const { seconds, clears, gravity: least } = FLIGHTS[quality];
  const atNet = clamp((seconds * -start.x) / (landing.x - start.x), 0.05, seconds - 0.05);
  const drop = (landing.y - start.y) / seconds;
  const wanted = NET_TOP + BALL_RADIUS + clears;
  const gravity = Math.max(least, (2 * (wanted - start.y - drop * atNet)) / (atNet * (seconds - atNet)));
  const velocity = landing.clone().sub(start).divideScalar(seconds);
  velocity.y += (gravity * seconds) / 2;
  return { start: start.clone(), velocity, gravity, seconds };
}

const LEAST_FALL_S = 0.03;

/** Down to the ground. */
export function fall(start: Vector3, velocity: Vector3, gravity: number): Leg {
  const high = Math.max(0, start.y - BALL_RADIUS);
  const seconds = (velocity.y + Math.sqrt(Math.max(0, velocity.y ** 2 + 2 * gravity * high))) / gravity;
  return { start: start.clone(), velocity: velocity.clone(), gravity, seconds: Math.max(LEAST_FALL_S, seconds) };
}
