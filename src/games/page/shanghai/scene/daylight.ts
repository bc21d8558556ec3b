/*
 * Blends the scene's colours and light levels between day, dusk and night. `step` moves the hour
 * towards `target` at a limited speed and passes it to `set`, which works out every colour and
 * level anew. Both are updated in place: a colour object may be kept, but a level is a plain
 * number and must be read again.
 */
import { Color } from 'three';
import { clamp } from '../../../../common/numbers';
import { lerp } from '../../../scene/easing';

/** All that changes with the hour: 0 is day, 1 dusk, 2 night. */
const LOOKS = {
  skyTop: ['#7fa9c9', '#5b4a78', '#060a18'],
  skyFoot: ['#efe2c4', '#f2a46c', '#1f2a4a'],
  fog: ['#e6dcc4', '#e7a982', '#141c33'],
  skyLight: ['#ffffff', '#ffd2b0', '#8aa0ff'],
  sunLight: ['#fff1d6', '#ff9a5c', '#9fb4ff'],
  disc: ['#c8102e', '#ff7a3c', '#f3ead2'],
  near: ['#6b7f7c', '#5d4257', '#161f38'],
  middle: ['#93a5a6', '#8a6478', '#222d4c'],
  far: ['#b9c4c2', '#b98b92', '#2f3b5c'],
} as const;

const LEVELS = {
  skyLevel: [1.15, 0.85, 0.55],
  sunLevel: [2.6, 1.9, 0.9],
  lantern: [0.6, 1.6, 3.2],
  stone: [0.15, 0.4, 0.9],
  stars: [0, 0.15, 1],
  skyLanterns: [0, 0.7, 1],
  temple: [0.4, 1.6, 3.2],
  exposure: [1.05, 1.12, 1.18],
  bloom: [0.12, 0.35, 0.6],
} as const;

type Colours = { readonly [Name in keyof typeof LOOKS]: Color };
type Levels = { -readonly [Name in keyof typeof LEVELS]: number };

/**
 * Day to night, two hours, takes 5 seconds.
 */
const HOURS_PER_S = 0.4;
const HOURS = [0, 1, 2] as const;
/**
 * Parsed once. Blending writes into the instance's own colours, so these stay as they are.
 */
const dyes = Object.fromEntries(
  Object.entries(LOOKS).map(([name, dye]) => [name, HOURS.map((hour) => new Color(dye[hour]))]),
) as { [Name in keyof typeof LOOKS]: [Color, Color, Color] };

/** The hour, and how everything looks at it. */
export class Daylight {
  /** Where the hour is heading. */
  target = 0;
  readonly colours = Object.fromEntries(Object.keys(LOOKS).map((name) => [name, new Color()])) as unknown as Colours;
  readonly levels = {} as Levels;
  #hour = 0;

  /**
   * `levels` starts empty and is filled here, before anyone can read it.
   */
  constructor() {
    this.set(0);
  }

  get hour(): number {
    return this.#hour;
  }

  /** Moves on towards its target; whether anything has changed. */
  step(dt: number): boolean {
    const left = this.target - this.#hour;
    // Close enough counts as arrived, so the hour may rest just short of its target.
    if (Math.abs(left) < 0.001) return false;
    const most = HOURS_PER_S * dt;
    // A `dt` of 0.1 moves at most 0.04, and the clamp keeps it from overshooting.
    this.set(this.#hour + clamp(left, -most, most));
    return true;
  }

  set(hour: number): void {
    this.#hour = hour;
    // Hour 2 blends from dusk with a share of 1, because there is no fourth entry to blend
    // towards. Hour 1.5 lies half-way from dusk to night.
    const from = hour < 1 ? 0 : 1;
    const share = hour - from;
    for (const name in dyes) {
      const dye = name as keyof Colours;
      this.colours[dye].lerpColors(dyes[dye][from], dyes[dye][from + 1] as Color, share);
    }
    for (const name in LEVELS) {
      const level = name as keyof Levels;
      this.levels[level] = lerp(LEVELS[level][from], LEVELS[level][from + 1] as number, share);
    }
  }
}

/** The hour of a round: day at first, dusk half-way, night in the last. */
export const hourOf = (round: number): number => Math.min(2, (round - 1) / 9.5);
