// How a step's events sound, and the banners they raise.
import { type Recipe, tone } from '../sound/recipe';
import type { DrillState } from './rules';
import type { DrillEvent } from './rules/frame';
import { doubleAt } from './rules/lockdown';

export type BannerText = readonly [title: string, line: string];

const GOOD = tone(660, 0.15, 'triangle', 0.1);
const GREAT = tone(990, 0.4, 'triangle', 0.1);
const LOCK = tone(880, 0.2, 'triangle', 0.1);
const BAD = tone(200, 0.25, 'triangle', 0.08);
export const NEW_BEST: Recipe = [GOOD, tone(880, 0.3, 'triangle', 0.1, { at: 0.16 })];

/**
 * The rows fix the order in which tones enter the recipe. 'max' stands in two rows, so a 180 plays
 * GOOD and GREAT together. Events in no row, such as 'part' and 'life', make no sound of their
 * own.
 */
const TONES: readonly (readonly [Recipe[number], DrillEvent['t'][]])[] = [
  [GOOD, ['advance', 'checkout', 'scored', 'cleared', 'crown', 'hit', 'mark', 'loaded', 'free', 'max', 'stage']],
  [GREAT, ['max', 'milestone']],
  [LOCK, ['lock']],
  [BAD, ['drop', 'bust', 'fail', 'zero', 'runover', 'miss']],
];

/** Each tone once, however many of the step's events ask for it. */
export const soundOf = (events: readonly DrillEvent[]): Recipe =>
  TONES.filter(([, names]) => events.some(({ t }) => names.includes(t))).map(([sound]) => sound);

/**
 * Round 1 begins without a 'stage' event, so the first line belongs to round 2; that is why the
 * index is the round less 2.
 */
const STAGE_LINES = ['Doubles: D2 to D20, then the bull', 'Finishes: three visits at each', 'Shanghai 15 to 20'];
const PART_LINES = ['Doubles round: one dart each', 'Triple Crown 15 to 20'];

function bannerOf(event: DrillEvent, state: DrillState): BannerText | null {
  switch (event.t) {
    case 'free':
      return ['FREE DARTS', 'First dart in: score what you can'];
    case 'max':
      return ['180!', 'Maximum'];
    case 'stage':
      return [`ROUND ${event.round}`, STAGE_LINES[event.round - 2] ?? ''];
    case 'part':
      return [`PART ${event.part}`, PART_LINES[event.part - 2] ?? ''];
    case 'crown':
      return ['TRIPLE CROWN', `+100 on the ${event.num}s`];
    case 'checkout':
      // Without `banked` a checkout is heard but raises no banner; the assessment's finishes go
      // this way.
      return event.banked ? [`BANKED ${event.target}`, `Finished in ${event.darts} darts`] : null;
    case 'lock':
      // The lock tone plays whatever the settings, but the banner needs `state.lock` at 2.
      return state.game === 'lockdown' && state.lock === 2 ? ['LOCKED', `Safe point D${doubleAt(event.idx)}`] : null;
    case 'life':
      // Losing the last life raises no banner here. From three lives, the first loss arrives as 2
      // and reads "2 lives left".
      if (!event.lives) return null;
      return ['LIFE LOST', `${event.lives} ${event.lives === 1 ? 'life' : 'lives'} left · streak back to 0`];
    case 'milestone':
      return [event.name.toUpperCase(), `Streak ${event.at}+`];
    default:
      return null;
  }
}

/**
 * Banners keep the order of the events, and one step can raise several.
 */
export const bannersOf = (state: DrillState): BannerText[] =>
  state.events.map((event) => bannerOf(event, state)).filter((banner) => banner !== null);
