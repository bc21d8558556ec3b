import { lerp, sineBump, smoothStep } from '../../../scene/easing';
import { STALL } from './layout';

/** Where the beastie is in a moment, and in what shape. Angles are radians, sizes are shares of the usual. */
export interface Shape {
  x: number;
  y: number;
  z: number;
  /** Forward, over its front edge. */
  tip: number;
  roll: number;
  /** Its height; the width gives way to keep the volume. */
  stretch: number;
  size: number;
  puff: number;
  yaw: number;
  /** Its mouth, 0 to 1. */
  gape: number;
}

export const rest = (shape: Shape): Shape =>
  Object.assign(shape, { x: 0, y: 0, z: 0, tip: 0, roll: 0, stretch: 1, size: 1, puff: 1, yaw: 0, gape: 0 });

export interface Attack {
  belch: boolean;
  /** How far it lunges, and how far it tips. */
  reach: number;
  tip: number;
}

const { sin, PI, min } = Math;
/** Seconds from an attack's start. */
export const FLOP = { leapsS: 0.4, landsS: 1.1, risesS: 1.6, endS: 2.4 };
export const BELCH = { landsS: 0.9, spentS: 2.1, endS: 2.8 };
export const SIT = { leapsS: 0.45, landsS: 1.5, burpS: 1.5 };
export const DEFLATED_S = 1.7;
const SMALL = 0.25;
const DEFLATED_Z = 7.2;

/** Over the village, flat on its belly, and back. */
export function flop(shape: Shape, a: number, { reach, tip }: Attack): void {
  const lying = (0.9 * tip) / 1.2;
  if (a < FLOP.leapsS) shape.stretch = 1 - 0.28 * smoothStep(a / FLOP.leapsS);
  else if (a < FLOP.landsS) {
    const u = (a - FLOP.leapsS) / (FLOP.landsS - FLOP.leapsS);
    shape.z = reach * smoothStep(u);
    shape.y = 4.2 * sin(PI * u);
    shape.tip = tip * smoothStep(1.3 * u);
    shape.stretch = 1 + 0.18 * sin(PI * u);
    shape.gape = 0.5 * smoothStep(2 * u);
  } else if (a < FLOP.risesS) Object.assign(shape, { z: reach, y: lying, tip });
  else {
    const u = (a - FLOP.risesS) / (FLOP.endS - FLOP.risesS);
    shape.z = reach * (1 - smoothStep(u));
    shape.y = 2.2 * sineBump(u) + (1 - smoothStep(2 * u)) * lying;
    shape.tip = tip * (1 - smoothStep(1.4 * u));
  }
}

/** Fills up, and lets go. */
export function belch(shape: Shape, a: number, { reach }: Attack): void {
  shape.z = reach * smoothStep(a / 0.8);
  if (a < BELCH.landsS) {
    const u = smoothStep(a / BELCH.landsS);
    Object.assign(shape, { stretch: 1 + 0.2 * u, puff: 1 + 0.16 * u, tip: -0.22 * u });
  } else if (a < BELCH.spentS) {
    const u = (a - BELCH.landsS) / (BELCH.spentS - BELCH.landsS);
    shape.puff = lerp(1.16, 0.96, smoothStep(2 * u));
    shape.tip = 0.3 * sin((min(1, 3 * u) * PI) / 2) * (1 - 0.5 * u);
    shape.gape = smoothStep(8 * u) * smoothStep(4 - 4 * u);
  } else {
    const u = (a - BELCH.spentS) / (BELCH.endS - BELCH.spentS);
    shape.puff = lerp(0.96, 1, u);
    shape.z = reach * (1 - smoothStep(u));
  }
}

/** Beaten: it whizzes down to a lap toy, which hops about for joy. */
export function deflate(shape: Shape, a: number): void {
  if (a < DEFLATED_S) {
    const u = a / DEFLATED_S;
    const shudder = 1 - u;
    shape.size = lerp(1, SMALL, smoothStep(u));
    shape.stretch = 1 + 0.07 * sin(38 * a) * shudder;
    shape.roll = 0.12 * sin(23 * a) * shudder;
    shape.x = 0.5 * sin(17 * a) * shudder;
    shape.z = DEFLATED_Z * smoothStep(u);
    shape.gape = 0.7 * smoothStep(6 * u) * smoothStep(6 - 6 * u);
    return;
  }
  shape.size = SMALL;
  shape.x = 0.35 * sin(1.6 * a);
  shape.y = 0.9 * sin(PI * ((2.3 * a) % 1));
  shape.z = DEFLATED_Z;
  shape.roll = 0.14 * sin(4.6 * a);
}

/** Won: it leaps on to the cake stall and stays. */
export function sit(shape: Shape, a: number): void {
  if (a < SIT.leapsS) {
    shape.stretch = 1 - 0.28 * smoothStep(a / SIT.leapsS);
    shape.yaw = 0.9;
    return;
  }
  const u = min(1, (a - SIT.leapsS) / (SIT.landsS - SIT.leapsS));
  shape.x = (STALL.x - 0.3) * smoothStep(u);
  shape.z = (STALL.z + 0.2) * smoothStep(u);
  shape.y = 5 * sineBump(u) + 0.55 * u;
  shape.yaw = u > 0.5 ? -0.25 : 0.9;
  if (u < 1) {
    shape.roll = -0.25 * sin(PI * u);
    shape.stretch = 1 + 0.15 * sin(PI * u);
    return;
  }
  shape.roll = 0.06 * sin(2.2 * a);
  shape.stretch = 1 + 0.03 * sin(4.4 * a);
  const sinceBurp = a - SIT.landsS - SIT.burpS;
  shape.gape = sinceBurp > 0 ? 0.8 * sineBump(sinceBurp / 0.8) : 0;
}
