/*
 * Describes each pose as a rule that writes goals for lean, limbs and look into a motion handed in
 * by the caller. `idle` sets every field, and the entries of `POSES` then change only what
 * differs, so it has to run first. Nothing is remembered between calls: poses with a beginning and
 * an end go by `a`, gaits by `phase`, and endless ones by the scene's time, with a seed in many to
 * keep performers out of step.
 */
import { smoothStep } from '../../../scene/easing';
import type { Look } from './body';

/** Where the body and limbs want to be, in radians and units. Pairs are the picture's left and right. */
export interface Motion {
  lean: number;
  tilt: number;
  /** Falls on its face at a quarter turn. */
  tumble: number;
  bob: number;
  squash: number;
  /** Forward. */
  legs: [number, number];
  swing: [number, number];
  /** Up from hanging. */
  arms: [number, number];
  look: Look;
}

/** Seconds in the pose, the steps of a run, the scene's time and what sets one performer apart from the next. */
export type Pose = (motion: Motion, a: number, phase: number, t: number, seed: number) => void;

const { sin, max, min, abs, PI } = Math;

/**
 * Writes into the array that is there, so posing creates nothing in each frame. With one value
 * both sides get it.
 */
function pair(into: [number, number], left: number, right = left): void {
  into[0] = left;
  into[1] = right;
}

export function idle(motion: Motion, t: number, seed: number): void {
  const sway = sin(2 * t + seed);
  motion.lean = motion.tumble = 0;
  motion.squash = 1;
  motion.bob = 0.01 * sway;
  motion.tilt = 0.03 * sin(0.9 * t + seed);
  motion.look = 'smile';
  pair(motion.legs, 0);
  pair(motion.swing, 0.05);
  pair(motion.arms, 0.3 + 0.03 * sway, 0.3 - 0.03 * sway);
}

/** Each changes what it names of the idle motion. */
export const POSES = {
  idle() {},
  run(motion, _, phase) {
    const step = sin(phase);
    motion.lean = 0.2;
    // The body rises on both halves of the step, so it bounces twice in one cycle of the legs.
    motion.bob = 0.09 * abs(step);
    motion.look = 'open';
    pair(motion.legs, 0.95 * step, -0.95 * step);
    // Opposite in sign to the legs, so each arm goes back as the leg on its side goes forward.
    pair(motion.swing, -0.9 * step, 0.9 * step);
    pair(motion.arms, 0.45);
  },
  shuffle(motion, _, phase) {
    const step = 0.35 * sin(phase);
    motion.lean = 0.08;
    motion.tilt = 0.12;
    motion.look = 'wobble';
    pair(motion.legs, step, -step);
    pair(motion.swing, 0.1, -0.5);
    pair(motion.arms, 0.2, 2.6);
  },
  hop(motion) {
    motion.look = 'open';
    pair(motion.legs, 0.7, 0.4);
    pair(motion.swing, 0.3);
    pair(motion.arms, 1.4);
  },
  tada(motion, a) {
    // One jump, 0.14 high at 0.175 s. The cap holds the sine at its end, otherwise the jump would
    // repeat.
    motion.bob = 0.14 * max(0, sin(PI * min(a / 0.35, 1)));
    motion.squash = 1 + 0.06 * sin(PI * min(a / 0.3, 1));
    motion.look = 'open';
    pair(motion.swing, 0.15);
    pair(motion.arms, 0.4 + 1.95 * smoothStep(a / 0.18));
  },
  tap(motion, _a, _phase, t, seed) {
    // `Performer` works out this same beat to report taps; change the 13 or the seed in both
    // places.
    const beat = sin(13 * t + seed);
    motion.tilt = 0.08 * beat;
    motion.bob = 0.03 * abs(beat);
    // Each leg takes one half of the wave, so one lifts while the other stands.
    pair(motion.legs, 0.7 * max(0, beat), 0.7 * max(0, -beat));
    pair(motion.swing, 0.35);
    pair(motion.arms, 1.25);
  },
  bow(motion, a) {
    // Goes down in 0.35 s, stays there until 1 s and is up again at 1.3 s. Time waited in this
    // pose should cover the 1.3 s, or the rise is cut short.
    const down = smoothStep(a / 0.35) * (1 - smoothStep((a - 1) / 0.3));
    motion.lean = 0.75 * down;
    // At the bottom one arm is swept back to -0.6 and the other forward to 1.4.
    pair(motion.swing, 0.05 - 0.65 * down, 0.05 + 1.35 * down);
    pair(motion.arms, 0.5, 0.25);
  },
  wave(motion, _a, _phase, t, seed) {
    motion.tilt = 0.06 * sin(3.5 * t);
    motion.look = 'open';
    pair(motion.swing, 0.05, 0.1);
    pair(motion.arms, 0.3, 2.5 + 0.35 * sin(7 * t + seed));
  },
  sheepish(motion, _a, _phase, t) {
    motion.tilt = 0.14;
    motion.lean = 0.06;
    motion.look = 'wobble';
    pair(motion.legs, 0, 0.25 * max(0, sin(3 * t)));
    pair(motion.swing, 0.15, -0.45);
    pair(motion.arms, 0.2, 2.75 + 0.12 * sin(9 * t));
  },
  fall(motion, a) {
    // Stops a little short of the quarter turn, which is about 1.57.
    motion.tumble = 1.32 * smoothStep(a / 0.22);
    motion.look = 'oh';
    pair(motion.legs, -0.4, 0.3);
    pair(motion.swing, 0.9);
    pair(motion.arms, 2.2);
  },
  getup(motion, a) {
    const left = 1 - smoothStep(a / 0.45);
    // Runs from 1 down to 0, starting at the same 1.32 where `fall` ends, so that one follows the
    // other without a jump.
    motion.tumble = 1.32 * left;
    motion.look = 'wobble';
    pair(motion.swing, 0.9 * left);
    pair(motion.arms, 0.6);
  },
  cheer(motion, _a, _phase, t, seed) {
    // Added to one arm and taken from the other, so they wave in turn.
    const beat = 0.15 * sin(9 * t + seed);
    motion.bob = 0.2 * abs(sin(6 * t + seed));
    motion.look = 'open';
    pair(motion.swing, 0.1);
    pair(motion.arms, 2.6 + beat, 2.6 - beat);
  },
  clap(motion, _a, _phase, t, seed) {
    const beat = sin(15 * t + seed);
    motion.bob = 0.015 * abs(beat);
    motion.look = 'open';
    pair(motion.swing, 1.25);
    // Both arms get the same value, so the hands part and meet together in front of the body.
    pair(motion.arms, 0.32 + 0.12 * beat);
  },
  slump(motion) {
    motion.lean = 0.28;
    motion.look = 'sad';
    pair(motion.swing, 0.15);
    pair(motion.arms, 0.1);
  },
  // Only lifts the figure and spreads its arms. The turning is done by `Performer`, which looks
  // for this pose by name.
  spin(motion, _a, _phase, t) {
    motion.bob = 0.1 + 0.05 * sin(10 * t);
    motion.look = 'open';
    pair(motion.arms, 1.6);
  },
} satisfies Record<string, Pose>;

/**
 * `satisfies` checks each entry but keeps the exact keys, so this type lists the real names and a
 * misspelt pose does not compile.
 */
export type PoseName = keyof typeof POSES;
