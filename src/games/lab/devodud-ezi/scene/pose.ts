/*
 * Works out how the figure holds himself at a given moment, as plain numbers and arm directions,
 * without touching any mesh. idle() assigns every field of a Pose, and an act from ACTS then bends
 * that result by shares that rise and fall over time. The order matters: acts mostly add to what
 * they find, so without a fresh idle pose their offsets would pile up from call to call. follow()
 * draws one pose towards another, which smooths a change between acts. The acts keep no state, so
 * the same pose and times give the same result.
 */
import { Vector3 } from 'three';
import { lerp, smoothStep } from '../../../scene/easing';

const { sin, abs, max, PI } = Math;

/** Where an arm's two halves point, for his left; his right mirrors it. */
interface ArmWay {
  /**
   * Unit length in the presets only. Blending two directions shortens them and some acts add to
   * them, so a reader must not count on a length of 1.
   */
  readonly upper: Vector3;
  readonly fore: Vector3;
}

/**
 * Normalizing lets the presets be written as rough proportions: the upper arm of 'rest' has length
 * 1.04 before it.
 */
const way = (...[ux, uy, uz, fx, fy, fz]: [number, number, number, number, number, number]): ArmWay => ({
  upper: new Vector3(ux, uy, uz).normalize(),
  fore: new Vector3(fx, fy, fz).normalize(),
});

const ARMS = {
  rest: way(0.55, -0.78, 0.42, -0.2, -0.22, 1),
  reach: way(0.62, 0.05, 0.8, -0.5, 0.4, 0.75),
  rub: way(0.5, -0.75, 0.5, -0.9, 0.2, 0.45),
  up: way(0.85, 0.5, 0.15, 0.15, 1, 0.2),
  droop: way(0.4, -0.95, 0.12, 0.1, -1, 0.25),
  tum: way(0.66, -0.75, 0.4, -0.8, -0.35, 0.55),
  wide: way(0.95, -0.1, 0.25, 0.45, 0.45, 0.8),
  push: way(0.3, -0.4, 0.85, -0.25, -0.25, 0.95),
} as const;

/**
 * The numeric fields, which follow() can blend with one lerp; arms need a vector lerp, and the
 * methods none.
 */
type Field = Exclude<keyof Pose, 'arms' | 'reach' | 'follow'>;

/** Turns are in radians, the rest in shares. */
export class Pose {
  /** Back, and to his right. */
  lean = 0;
  side = 0;
  twist = 0;
  /** Down, to his right, and towards +x. */
  nod = 0;
  roll = 0;
  turn = 0;
  jaw = 0;
  lids = 0;
  /** Up at the inner ends is worried, down is cross. */
  brows = 0;
  hop = 0;
  squash = 0;
  swell = 0;
  /**
   * Own vectors for each arm, never those of ARMS, because reach() and follow() change them in
   * place.
   */
  readonly arms: readonly [left: ArmWay, right: ArmWay] = [way(0, -1, 0, 0, -1, 0), way(0, -1, 0, 0, -1, 0)];

  /** Moves both arms towards a place by a share, or one of them. */
  reach(to: keyof typeof ARMS, share: number, only?: 0 | 1): void {
    const { upper, fore } = ARMS[to];
    for (let side = 0; side < 2; side++) {
      if (only !== undefined && side !== only) continue;
      const arm = this.arms[side ? 1 : 0];
      // A share of 0 leaves the arm and 1 puts it on the preset. Calls build on each other, so the
      // later one weighs more: 'rest' by 1 and then 'up' by 0.5 ends halfway between them.
      arm.upper.lerp(upper, share);
      arm.fore.lerp(fore, share);
    }
  }

  /** Closes in on another pose. */
  follow(pose: Pose, share: number): void {
    // Only this pose changes. A share of 1 would copy the other one, arms included.
    for (const field of FIELDS) this[field] = lerp(this[field], pose[field], share);
    for (let side = 0; side < 2; side++) {
      const [arm, to] = [this.arms[side ? 1 : 0], pose.arms[side ? 1 : 0]];
      arm.upper.lerp(to.upper, share);
      arm.fore.lerp(to.fore, share);
    }
  }
}

/**
 * Written by hand and cast, so the compiler won't notice a gap: a new numeric field that is
 * missing here is never blended by follow().
 */
const FIELDS = 'lean side twist nod roll turn jaw lids brows hop squash swell'.split(' ') as Field[];

/** Breathing, with a blink now and then. In the lobby he can hardly wait. */
export function idle(pose: Pose, t: number, eager: boolean): void {
  // Assigned, not added, here and below: this wipes whatever an act left in the pose.
  pose.lean = 0.03 * sin(0.5 * t);
  pose.side = (eager ? 0.1 : 0.05) * sin(0.9 * t);
  pose.twist = 0.06 * sin(0.6 * t);
  pose.nod = 0.02 + 0.03 * sin(0.7 * t);
  pose.roll = 0.07 * sin(0.9 * t + 0.6);
  pose.turn = 0.08 * sin(0.4 * t);
  pose.jaw = eager ? 0.1 + 0.12 * max(0, sin(2.2 * t)) : 0.05;
  // The first sine blinks for about 0.2 in every 3.7 of t, the second for 0.23 in every 5.7. As
  // the periods differ, the blinks don't fall into a plain beat.
  pose.lids = sin(1.7 * t) > 0.985 || sin(1.1 * t + 2) > 0.992 ? 1 : 0.08;
  pose.brows = 0.1;
  pose.hop = 0;
  pose.squash = 0.012 * sin(1.6 * t);
  pose.swell = 0;
  // The full share also clears what acts added to the forearms.
  pose.reach('rest', 1);
  if (!eager) return;
  // The two halves of one sine wave, so the arms go up in turn and never together. The left one
  // rises as the jaw opens.
  pose.reach('up', 0.5 * max(0, sin(2.2 * t)), 0);
  pose.reach('up', 0.5 * max(0, -sin(2.2 * t)), 1);
}

/** Up between the first two times, down between the last two. */
function within(t: number, up: number, on: number, off: number, down: number): number {
  // A share from 0 to 1, which relies on smoothStep staying at 0 and 1 beyond its ends. With 0,
  // 0.3, 1.3, 1.8 it is 0.5 at 0.15, 1 from 0.3 to 1.3, and 0.5 again at 1.55. The times of each
  // ramp must differ, or it divides by zero.
  return smoothStep((t - up) / (on - up)) * (1 - smoothStep((t - off) / (down - off)));
}

/**
 * Starts from 0 at `from` and opens about 2.7 times a second; outside the span it is 0.
 */
const chewing = (t: number, from: number, to: number): number =>
  t > from && t < to ? 0.5 - 0.5 * Math.cos(17 * (t - from)) : 0;

/** An act's pose, on top of the idle one: `s` seconds into it, with the food in his mouth or on the table at `lead`. */
type Act = (pose: Pose, s: number, lead: number, t: number) => void;

function party(pose: Pose, by: number, beat: number): void {
  // One sway drives the body and both arms. The arm shares run between 0.6 and 1 in opposite
  // phase, and abs() gives two hops to each full sway.
  const sway = sin(beat);
  pose.side += 0.24 * by * sway;
  pose.twist += 0.15 * by * sin(beat + 1);
  pose.roll -= 0.2 * by * sway;
  pose.nod -= 0.2 * by;
  pose.jaw = lerp(pose.jaw, 0.5, by);
  pose.reach('up', by * (0.8 + 0.2 * sway), 0);
  pose.reach('up', by * (0.8 - 0.2 * sway), 1);
  pose.hop += 0.1 * by * abs(sway);
  pose.squash += 0.04 * by * abs(sway);
}

/**
 * Offsets are added, while values with a target, such as jaw and lids, are mostly lerped, so that
 * a share of 0 leaves the idle pose as it was. Targets may pass 1: the burp's jaw reaches 1.2 and
 * the sad brows go to 1.6.
 */
export const ACTS = {
  crave(pose, s) {
    const by = within(s, 0, 0.3, 1.3, 1.8);
    pose.lean += 0.2 * by;
    pose.nod -= 0.25 * by;
    pose.turn -= 0.35 * by;
    pose.jaw = lerp(pose.jaw, 0.42 + 0.12 * sin(14 * s), by);
    pose.swell += 0.04 * by;
    pose.reach('rub', by);
    // After reach(), which would otherwise pull the shaking back towards the preset.
    for (const arm of pose.arms) arm.fore.y += 0.22 * by * sin(12 * s + arm.upper.x);
  },

  /** Mouth wide open, and a snap. */
  catch(pose, s, lead) {
    // With a lead of 0.75 the mouth opens from 0.25 to 0.6, snaps shut from 0.75 to 0.83 and chews
    // until 1.75, and the swallow swells until 2.25. A lead of 0 skips the wait and starts with
    // the chewing.
    const waits = within(s, lead - 0.5, lead - 0.15, lead, lead + 0.08);
    const chews = chewing(s, lead + 0.08, lead + 1);
    const eats = within(s, lead, lead + 0.1, lead + 0.95, lead + 1.25);
    pose.reach('reach', max(waits, 0.55 * eats));
    pose.nod += -0.22 * waits + 0.1 * eats + 0.1 * chews;
    // The outer lerp wins, so eating takes over the jaw while the open mouth is still fading.
    pose.jaw = lerp(lerp(pose.jaw, 1, waits), 0.34 * chews, eats);
    pose.lids = lerp(pose.lids, 0.82, eats);
    pose.brows += 0.5 * waits;
    pose.squash += 0.05 * chews + 0.05 * within(s, lead - 0.02, lead + 0.05, lead + 0.08, lead + 0.25);
    pose.swell += 0.05 * within(s, lead + 1, lead + 1.12, lead + 1.2, lead + 1.5);
  },

  /** It goes wide, and his left hand picks it out of the air. */
  grab(pose, s, lead) {
    const reaches = within(s, lead - 0.4, lead - 0.08, lead + 0.05, lead + 0.32);
    const eats = within(s, lead + 0.25, lead + 0.35, lead + 0.7, lead + 0.95);
    pose.reach('wide', reaches, 0);
    // Overlaps the fading 'wide' and comes after it, so the hand swings in towards the mouth
    // without passing through rest.
    pose.reach('rub', within(s, lead + 0.1, lead + 0.3, lead + 0.5, lead + 0.8), 0);
    pose.side -= 0.2 * reaches;
    pose.turn += 0.4 * reaches;
    // The second window keeps the mouth open while the arm comes back. max() instead of a sum
    // keeps the two from opening it beyond 0.6.
    pose.jaw = lerp(
      lerp(pose.jaw, 0.6, max(reaches, within(s, lead, lead + 0.2, lead + 0.28, lead + 0.34))),
      0.3 * chewing(s, lead + 0.34, lead + 0.75),
      eats,
    );
    pose.lids = lerp(pose.lids, 0.6, eats);
  },

  sad(pose, s, lead) {
    const by = within(s, lead - 0.05, lead + 0.25, lead + 0.9, lead + 1.3);
    pose.nod = lerp(pose.nod, 0.36, by);
    pose.roll += 0.22 * by;
    pose.lean -= 0.08 * by;
    pose.lids = lerp(pose.lids, 0.45, by);
    pose.brows = lerp(pose.brows, 1.6, by);
    pose.jaw *= 1 - by;
    pose.reach('droop', by);
  },

  /** He snaps at it as it flies by. */
  watch(pose, s, lead) {
    const by = within(s, 0.1, 0.4, lead + 0.25, lead + 0.7);
    pose.turn -= 0.7 * by * smoothStep((s - 0.25) / 0.4);
    pose.nod -= 0.25 * by;
    // The snap has fixed times, whatever the lead; only the end of the act moves with it.
    pose.jaw = lerp(pose.jaw, s > 0.5 && s < 0.62 ? 0.1 : 0.7, by);
    pose.brows = lerp(pose.brows, 1, by);
    pose.reach('reach', 0.7 * by, 1);
  },

  /** He eyes it, bends down to it, and sucks it in. */
  slurp(pose, s, lead) {
    // Three overlapping stages, all counted from the lead. With a lead of 1 he looks from 0.8,
    // sucks from 1.6, eats from 2.35 and is done at 3.
    const looks = within(s, lead - 0.2, lead, lead + 0.7, lead + 0.9);
    const sucks = within(s, lead + 0.6, lead + 0.8, lead + 1.3, lead + 1.45);
    const eats = within(s, lead + 1.35, lead + 1.45, lead + 1.8, lead + 2);
    pose.nod += 0.3 * looks + 0.22 * sucks;
    pose.roll += 0.12 * looks * sin(16 * s);
    pose.lean -= 0.2 * sucks;
    pose.jaw = lerp(lerp(pose.jaw, 0.6, sucks), 0.35 * chewing(s, lead + 1.4, lead + 1.8), eats);
    pose.reach('push', 0.8 * looks);
    pose.lids = lerp(pose.lids, 0.85, eats);
    pose.squash += 0.05 * sucks * sin(30 * s);
  },

  /** A long breath in, a hand on the table, and out it comes. */
  burp(pose, s) {
    // The breath fades until 0.84 while the burp already starts at 0.74, so the jaw goes straight
    // from nearly shut to wide open.
    const breathes = within(s, 0, 0.6, 0.72, 0.84);
    const burps = within(s, 0.74, 0.82, 1.5, 1.9);
    pose.lean += 0.3 * breathes - 0.24 * burps;
    pose.nod -= 0.35 * breathes + 0.12 * burps;
    pose.swell += 0.13 * breathes + 0.03 * burps * sin(34 * s);
    pose.jaw = lerp(lerp(pose.jaw, 0.02, breathes), 1.12 + 0.08 * sin(40 * s), burps);
    pose.lids = lerp(lerp(pose.lids, 0.3, breathes), 0.9, burps);
    pose.brows += 1.2 * breathes;
    pose.squash += 0.07 * burps * sin(28 * s);
    pose.roll += 0.05 * burps * sin(37 * s);
    pose.reach('tum', breathes);
    pose.reach('wide', burps);
  },

  dance(pose, s, lead) {
    // Here the lead is the end of the act: the dance has faded out by then.
    party(pose, within(s, 0, 0.25, lead - 0.3, lead), 6.2 * s);
  },

  cheer(pose, _, __, t) {
    // No rise or fall of its own, and the beat runs on t, so it doesn't depend on when the act
    // began.
    party(pose, 1, 6.5 * t);
  },

  pat(pose, s) {
    const by = within(s, 0.1, 0.5, 1.7, 2.1);
    // Only the upper half waves count, which gives two full pats, at their strongest near 0.64 and
    // 1.21; the window cuts off the third.
    const pats = max(0, sin(11 * (s - 0.5))) * within(s, 0.5, 0.55, 1.6, 1.7);
    pose.lean += 0.14 * by;
    pose.swell += 0.07 * by;
    pose.lids = lerp(pose.lids, 0.85, by);
    pose.jaw = lerp(pose.jaw, 0.22, by);
    pose.reach('tum', by);
    for (const arm of pose.arms) arm.fore.z += 0.5 * pats;
    pose.squash += 0.05 * pats;
  },

  chuckle(pose, s) {
    const by = within(s, 0, 0.15, 0.8, 1);
    const shakes = by * abs(sin(16 * s));
    pose.hop += 0.05 * shakes;
    pose.squash += 0.05 * shakes;
    pose.jaw = lerp(pose.jaw, 0.3 + 0.25 * shakes, by);
    pose.lids = lerp(pose.lids, 0.8, by);
    pose.roll += 0.12 * by;
    pose.reach('rub', by);
    // The right hand starts to offer before the laugh has quite faded at 1.
    const gives = within(s, 0.85, 1.1, 1.6, 2);
    pose.reach('push', gives, 1);
    pose.lean -= 0.14 * gives;
    pose.nod += 0.15 * gives;
  },

  spoon(pose, s) {
    const by = within(s, 0.2, 0.45, 1.5, 1.9);
    pose.reach('rub', by);
    for (const arm of pose.arms) arm.fore.x -= 0.3 * by * abs(sin(13 * s));
    pose.nod += 0.15 * by;
    pose.jaw = lerp(pose.jaw, 0.45, by);
    pose.brows += 0.6 * by;
  },
} satisfies Record<string, Act>;

export type ActName = keyof typeof ACTS;

export const LID = { open: -1.15, shut: 0.42 * PI };
