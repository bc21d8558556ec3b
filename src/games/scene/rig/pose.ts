import { Vector3 } from 'three';
import { lerp } from '../easing';
import type { Pair, Stance } from './character';

const { sin, cos, abs, max, min, PI } = Math;

export class Leg {
  /** Forward pitches in radians. */
  thigh = 0;
  shin = 0;
  /** Toe down. */
  foot = 0;
  splay = 0;
}

export class Arm {
  /** Where the upper arm points, in the chest's frame. */
  readonly direction = new Vector3();
  elbow = 0;
  /** Turns the forearm's bend about the upper arm: towards the other side, as in folded arms. */
  roll = 0;
  /** +1 on the left, which is towards +x. */
  readonly outward: number;

  constructor(readonly side: 0 | 1) {
    this.outward = side ? -1 : 1;
  }

  /** `raise` lifts it sideways from hanging, `swing` then turns it forward, `elbow` bends the forearm forward. */
  set(raise: number, swing: number, elbow: number, roll = 0): void {
    this.aim(this.outward * sin(raise), -cos(raise) * cos(swing), cos(raise) * sin(swing), elbow, roll);
  }

  aim(x: number, y: number, z: number, elbow: number, roll = 0): void {
    this.direction.set(x, y, z).normalize();
    this.elbow = elbow;
    this.roll = roll;
  }
}

/** A body's angles, before they become bone rotations. */
export class Pose {
  /** The named pose in force: none while the character walks, cheers or swings a club. */
  act: string | null = null;
  golf: number | null = null;
  cheering = false;
  dancing = false;
  /** The legs' pitches without any step: they set the height of the hips. */
  thigh = 0;
  shin = 0;
  /** Positive leans back. */
  lean = 0;
  hipShare = 0;
  bob = 0;
  twist = 0;
  roll = 0;
  /** Turns the chest against the hips, to the left when positive. */
  turn = 0;
  /** Positive looks down. */
  headPitch = 0;
  headYaw = 0;
  readonly legs: Pair<Leg> = [new Leg(), new Leg()];
  readonly arms: Pair<Arm> = [new Arm(0), new Arm(1)];
}

function planSway(pose: Pose, c: Stance, t: number): void {
  const s = c.seed;
  const shimmy = c.style === 'shimmy';
  pose.bob = c.moving ? abs(cos(c.phase)) * (shimmy ? 0.02 : 0.03) : 0;
  pose.twist = pose.roll = 0;
  if (c.moving && shimmy) {
    pose.roll = 0.13 * sin(c.phase / 2);
    pose.twist = 0.15 * sin(c.phase / 2);
  } else if (pose.dancing) {
    pose.bob += 0.035 * abs(sin(4.4 * t + s));
    pose.roll = 0.12 * sin(2.2 * t + s);
    pose.twist = 0.22 * sin(2.2 * t + s + 1);
  } else if (c.party) {
    pose.twist = 0.3 * sin(5 * t + s);
  }
  if (pose.golf !== null) {
    pose.twist = 0.3 * pose.golf;
    pose.roll = pose.bob = 0;
  }
  if (pose.act) {
    pose.bob += 0.006 * (sin(1.7 * t + s) + 1) + (pose.act === 'pump' ? 0.05 * abs(sin(7 * t)) : 0);
    pose.twist = 0.06 * sin(0.8 * t + s);
    pose.roll = 0.025 * sin(0.9 * t + 2 * s);
  }
}

/** Apart from the rest, so that a scene can set the legs going under any act. */
export function planLegs(pose: Pose, c: Stance, t: number, stepping: boolean): void {
  const shimmy = c.style === 'shimmy';
  const stride = shimmy ? 0.14 : 0.5 * (1 - c.b);
  for (let side = 0; side < 2; side++) {
    const leg = pose.legs[side ? 1 : 0];
    const cycle = sin(c.phase + side * PI);
    const swing = stepping ? stride * cycle : 0;
    const lift = stepping && !shimmy ? 0.8 * (1 - c.b) * max(0, -cycle) : 0;
    const step = pose.dancing ? 0.18 * max(0, sin(4.4 * t + c.seed + side * PI)) : 0;
    leg.thigh = pose.thigh + swing + step;
    leg.shin = pose.shin + 0.4 * swing - lift - 0.9 * step;
    leg.foot = 0.5 * lift + 0.2 * c.sit;
    leg.splay = (side ? -1 : 1) * (0.04 + 0.16 * c.b + 0.1 * c.sit);
  }
}

function planAct(arm: Arm, act: string, c: Stance, t: number): void {
  const s = c.seed;
  const right = arm.side === 1;
  if (act === 'clap') arm.set(0.3, 1.2 - arm.outward * 0.16 * sin(15 * t + s), 1.2);
  else if (act === 'slump') arm.set(0.08, 0.3, 0.08);
  else if (act === 'six') arm.set(2.85, 0.05, 0.05);
  else if (act === 'keep') arm.set(0.4, 1, 0.7);
  else if (act === 'catch') arm.set(0.25, 1.35, 0.5);
  else if (act === 'wave' && !right) arm.set(2.4 + 0.32 * sin(7 * t + s), 0.1, 0.35);
  else if (act === 'bowl' && !right) arm.set(1.2, 1.1 - 1.6 * c.bowl, 0.2);
  else if (act === 'pump' && right) arm.set(2.6, 0.2, 0.7 + 0.35 * sin(14 * t));
  else if (act === 'look' && right) arm.set(1, 1.1, 1.9);
  else if (act === 'out' && right) arm.set(2.95, 0.05, 0.04);
  else if (act === 'four' && right) arm.set(1.5, 0.7 * sin(7 * t), 0.1);
  else arm.set(0.2 + 0.025 * sin(1.7 * t + s), 0.07 * sin(0.8 * t + s + 2 * arm.side), 0.26);
}

function planArm(arm: Arm, pose: Pose, c: Stance, t: number): void {
  const { side } = arm;
  const { golf, act } = pose;
  if (golf !== null) {
    const high = min(1, abs(golf) / 1.6);
    const x = 0.95 * sin(golf) - arm.outward * (0.34 - 0.16 * high);
    arm.aim(x, -cos(golf) + 0.15 * high, 0.5 - 0.2 * high, 0.12 + 0.35 * high);
  } else if (act === 'bowl' && side === 1) arm.aim(-0.14, -cos(2 * PI * c.bowl), -sin(2 * PI * c.bowl), 0.04);
  else if (c.flailT > 0) arm.set(2.3 + 0.5 * sin(34 * t + 2 * side), 0.6 * sin(28 * t + side), 0.6);
  else if (act) planAct(arm, act, c, t);
  else if (pose.cheering) arm.set(2.75 + 0.14 * sin(12 * t + 3 * side), 0.1, 0.2);
  else if (c.sit > 0.5) arm.set(0.35, 0.7, 0.5);
  else if (c.b > 0.1) {
    const rocking = c.moving ? 0.22 * sin(c.phase / 2 + side * PI) : 0;
    arm.set(lerp(0.9, 1.5, min(1, 1.4 * c.b)) + rocking, 0.15, 0.35);
  } else if (pose.dancing) arm.set(0.55 + 0.28 * sin(4.4 * t + c.seed + side * PI), 0.55, 1.25);
  else if (c.moving) arm.set(0.2, -0.6 * sin(c.phase + side * PI), 0.45);
  else arm.set(0.2, 0, 0.22);
}

function glance({ cheering, golf, act }: Pose): number {
  if (cheering) return -0.22;
  if (golf !== null) return 0.25;
  if (act === 'slump') return 0.55;
  return act === 'look' ? -0.12 : 0;
}

/** Fills `pose` from the stance and the time alone. */
export function planPose(pose: Pose, c: Stance, t: number): void {
  pose.cheering = c.cheerT > 0 || c.party;
  pose.dancing = c.dance && !c.moving && !pose.cheering && c.sit < 0.5 && c.fall < 0.2;
  pose.golf = pose.cheering ? null : c.golf;
  pose.act = pose.golf === null && !pose.cheering && !c.moving ? c.act : null;
  pose.thigh = lerp(1.5 * c.b, 1.5, c.sit);
  pose.shin = lerp(-1.2 * c.b, 0.05, c.sit);
  pose.lean = lerp(1.5 * c.b, -0.12, c.sit);
  pose.hipShare = lerp(0.22 + 0.42 * c.b, 0.22, c.sit);
  pose.headPitch = glance(pose) - 0.93 * pose.lean;
  pose.headYaw = pose.turn = 0;
  planSway(pose, c, t);
  planLegs(pose, c, t, c.moving);
  planArm(pose.arms[0], pose, c, t);
  planArm(pose.arms[1], pose, c, t);
}
