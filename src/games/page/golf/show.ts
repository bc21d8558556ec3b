/*
 * Turns one game event into what the players see and hear: a banner, a sound, or both. Everything
 * goes out through the presenter passed in, and the wording comes from the state given with the
 * event. The one thing kept between calls is the last event, which lets the delayed banner for a
 * new hole notice that play has moved on.
 */
import { at } from '../../../common/lists';
import { burst, type Recipe, tone } from '../../sound/recipe';
import type { Presenter } from '../frame/types';
import { STROKES, signed } from './logic';
import type { Event, Rel, State } from './state';

/** By then the last shot at the old one has been seen out. */
const NEW_HOLE_AFTER_MS = 500;
const INK = '#f5f2e9';
export const TONES: Record<Rel, string> = { [-2]: '#f2c14e', [-1]: '#3ddc84', 0: INK, 1: INK, 2: '#ff6b5a' };

export const SOUNDS = {
  swing: [
    burst(1400, 0.25, 0.3, { q: 1.2, attack: 0.18 }),
    tone(1800, 0.04, 'square', 0.18, { at: 0.2 }),
    burst(3000, 0.05, 0.5, { filter: 'highpass', q: 0.7, attack: 0.002, at: 0.2 }),
  ],
  plink: [
    tone(1500, 0.12, 'sine', 0.35),
    tone(1100, 0.15, 'sine', 0.25, { at: 0.08 }),
    tone(800, 0.2, 'sine', 0.2, { at: 0.16 }),
  ],
  thud: [burst(500, 0.25, 0.5, { filter: 'lowpass', q: 0.7, attack: 0.005 })],
  cheer: [burst(900, 2.2, 0.2, { q: 0.6, attack: 0.5 })],
} satisfies Record<string, Recipe>;

/** What was shown last: a new hole is not announced once its first ball is in the air. */
let newest: Event | undefined;

export function show(event: Event, { names, hole }: State, out: Presenter): void {
  const first = at(names, 0);
  newest = event;
  switch (event.type) {
    case 'tee-off':
      out.banner('HOLE 1', `${first} tees off · aim for 1`, INK);
      break;
    case 'stroke':
      out.banner(STROKES[event.rel].name, `${event.label}  ·  ${signed(event.rel)}`, TONES[event.rel], 1500);
      out.sound(SOUNDS.swing);
      break;
    case 'new-hole':
      out.later(NEW_HOLE_AFTER_MS, () => {
        // The comparison is by identity: if a stroke has come in during the 500 ms, newest points
        // at that event and the banner is dropped. hole counts from 0, so 4 gives HOLE 5.
        if (newest === event) out.banner(`HOLE ${hole + 1}`, `${first} to throw · aim for ${hole + 1}`, INK, 1600);
      });
      break;
    case 'over':
      out.sound(SOUNDS.cheer);
  }
}
