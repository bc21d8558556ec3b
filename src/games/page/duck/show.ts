/*
 * Turns one game event into a banner, a sound or both through the presenter. The sounds are
 * recipes built once when the module loads, and show just picks among them. Some cases go through
 * out.later, so their effect comes after show has returned.
 */
import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { fading, type Recipe, tone, tune } from '../../sound/recipe';
import type { Presenter } from '../frame/types';
import { ROUNDS } from './logic';
import type { Event, State } from './state';

export const GOLD = '#f2c14e';
const INK = '#f5f2e9';
const RED = '#ff6b5a';

const DOG_AFTER_ESCAPE_MS = 600;
const DOG_AFTER_HITS_MS = 700;
const QUACK_AFTER_MS = 120;

/** Squared, the noise of a shot is gone sooner than it would be by a straight fade. */
const SQUARED = 2;

/**
 * Two calls 0.22 apart, each gliding down to 60% of its pitch: 520 falls to 312 and 700 to 420.
 */
const quackAt = (hz: number): Recipe =>
  [0, 0.22].map((at) => tone(hz, 0.16, 'sawtooth', 0.12, { at, glideHz: 0.6 * hz }));

/**
 * The laugh has five notes, as range includes both ends. They start at 320, 305, 290, 275 and 260,
 * each 0.16 after the one before, and all glide to 220.
 */
const SOUNDS = {
  shot: [
    fading('lowpass', 1800, 0.5, 1.2, { fade: SQUARED }),
    tone(90, 0.35, 'sine', 0.7, { glideHz: 40 }),
    fading('highpass', 2500, 0.08, 0.6, { fade: SQUARED, at: 0.35 }),
  ],
  quack: quackAt(520),
  hitQuack: quackAt(700),
  laugh: range(0, 4).map((note) =>
    tone(320 - 15 * note, 0.12, 'square', 0.08, { at: 0.15 + 0.16 * note, glideHz: 220 }),
  ),
  ding: [tone(880, 0.3, 'triangle', 0.15), tone(1320, 0.4, 'triangle', 0.12, { at: 0.12 })],
  cheer: tune([523, 659, 784, 1046], 0.5, 'triangle', 0.14, 0.12),
} satisfies Record<string, Recipe>;

/** An event's banner and sound. The ducks and the dog follow by themselves. */
export function show(event: Event, { players, cur, round }: State, out: Presenter): void {
  const name = at(players, cur).name.toUpperCase();
  switch (event.type) {
    case 'turn':
      out.banner(name, `Round ${round} of ${ROUNDS} · 3 darts · hit all 3 to carry on`, GOLD, 1700);
      break;
    case 'wave':
      out.sound(SOUNDS.quack);
      break;
    case 'shot':
      out.sound(SOUNDS.shot);
      break;
    case 'hit': {
      // A factor of 1 adds nothing to the points, so the banner leaves it out.
      const streak = event.factor > 1 ? ` · streak x${event.factor}` : '';
      out.banner(`+${event.points}`, event.label + streak, event.big ? GOLD : INK, 1100);
      out.later(QUACK_AFTER_MS, () => out.sound(SOUNDS.hitQuack));
      break;
    }
    case 'miss':
      out.banner('MISS', event.label, RED, 900);
      break;
    case 'escaped':
      // Banner and laugh wait in the same callback, so they appear together.
      out.later(DOG_AFTER_ESCAPE_MS, () => {
        out.banner(event.ducks > 1 ? 'THEY FLEW AWAY' : 'FLEW AWAY', 'Streak lost', RED, 1600);
        out.sound(SOUNDS.laugh);
      });
      break;
    case 'bagged':
      out.later(DOG_AFTER_HITS_MS, () => out.sound(SOUNDS.ding));
      break;
    case 'again':
      out.banner('3 IN A ROW!', 'Another 3 darts', GOLD, 1500);
      break;
    case 'over':
      out.sound(SOUNDS.cheer);
  }
}
