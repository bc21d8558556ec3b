/*
 * Turns the events of the game into sounds and banners. A banner about a dart goes up at once and
 * records in `shown` until when it is to be read; what follows from that dart, another go or the
 * next player, waits for that moment. `shown` belongs to the module, so it carries over from one
 * call of `show` to the next.
 */
import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { ordinal } from '../../../common/wording';
import { fading, type Recipe, tone } from '../../sound/recipe';
import type { Presenter } from '../frame/types';
import { stepLabel } from './logic';
import meta from './meta.json';
import { BULLSEYE_STEP, type Event, OUTER, type State } from './state';

/** Heights of banners, as shares of the page's. */
const HIGH = 300 / 1080;
const LOW = 380 / 1080;

/**
 * Beats come in fours, at 0, 0.13, 0.26 and 0.39 s, and the next four start at 0.44 s: the short
 * gap makes the rhythm of hooves.
 */
const gallop: Recipe = range(0, 11).map((beat) =>
  fading('bandpass', 300 + 80 * (beat % 4), 0.05, 0.6, { at: 0.11 * beat + 0.02 * (beat % 4) }),
);
const SOUNDS = {
  gallop,
  cheer: [fading('bandpass', 900, 2.2, 0.25), ...gallop],
  bell: [0, 0.25, 0.5].flatMap((at) => [
    tone(1400, 0.35, 'sine', 0.25, { at }),
    tone(2100, 0.25, 'sine', 0.08, { at }),
  ]),
  miss: [tone(180, 0.25, 'triangle', 0.15)],
  tick: [tone(880, 0.08, 'sine', 0.08)],
} satisfies Record<string, Recipe>;

function targetText(step: number): string {
  if (step < OUTER) return String(step);
  return step === BULLSEYE_STEP ? 'the bullseye' : 'the outer bull';
}

/** What the newest dart showed. What follows from it waits until this has been read, and is left out after another dart. */
let shown = { untilMs: 0 };

export function show(event: Event, { runners, round }: State, out: Presenter): void {
  // Looked up by the event's seat, since `cur` in the same state may already be the next player.
  const { player, horse, pos, darts } = at(runners, event.seat);
  const name = player.toUpperCase();
  type Words = [kicker: string, title: string, sub: string, tone: string, height: number, ms: number];
  const put = (...[kicker, title, sub, tone, height, ms]: Words) =>
    out.banner(title, sub, { kicker, tone, height }, ms);
  const banner = (...words: Words) => {
    put(...words);
    // A new object each time, because `follow` tells by identity whether another dart has come.
    shown = { untilMs: performance.now() + words[5] };
  };
  // After a gain at 0 ms this waits until 1300 ms. If a dart lands at 900 ms, `shown` is another
  // object by then and the words are dropped.
  const follow = (...words: Words) => {
    const first = shown;
    out.later(Math.max(0, first.untilMs - performance.now()), () => first === shown && put(...words));
  };
  switch (event.type) {
    case 'off':
      out.sound(SOUNDS.bell);
      banner('AND THEY’RE OFF', meta.title.toUpperCase(), `${name} on ${horse} · aim for 1`, 'green', LOW, 1800);
      break;
    case 'miss':
      out.sound(SOUNDS.miss);
      // A miss has no banner to wait for: the new object drops words still waiting, and its time
      // of 0 lets the next ones follow without delay.
      shown = { untilMs: 0 };
      break;
    case 'gain': {
      const sub = `${name} · ${horse} gallops on · next ${stepLabel(pos)}`;
      out.sound(event.treble ? SOUNDS.cheer : SOUNDS.gallop);
      banner(event.bed, `+${event.steps}`, sub, event.treble ? 'gold' : 'green', HIGH, 1300);
      break;
    }
    case 'crossed': {
      const kicker = event.place > 1 ? `${ordinal(event.place).toUpperCase()} HOME` : 'FIRST PAST THE POST';
      out.sound(SOUNDS.cheer);
      banner(kicker, name, `${horse} · finished in ${darts} darts`, 'gold', HIGH, 2200);
      break;
    }
    case 'again':
      out.sound(SOUNDS.bell);
      follow('3 IN A ROW', 'GO AGAIN', `${name} keeps throwing · aim for ${targetText(pos)}`, 'gold', LOW, 1500);
      break;
    case 'next':
      out.sound(SOUNDS.tick);
      follow(`ROUND ${round}`, name, `${horse} · aim for ${targetText(pos)}`, 'dark', LOW, 1200);
      break;
    case 'over':
      out.sound(SOUNDS.cheer);
  }
}
