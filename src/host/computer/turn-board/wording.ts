// What the turn board says of a dart, of a visit and of who is next.
import { BULL, isMiss, points, shortLabel } from '../../../common/dart';
import { shortName } from '../../../common/names';
import { sum } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import type { Aim, TurnHint } from '../../../contract/launch';

const BIG_SCORE = 100;

export type Tone = 'red' | 'gold' | 'green' | 'white';

/**
 * The miss is tested first, so its multiplier has no say; the bull, though a double, is gold like
 * the trebles.
 */
export function toneOf(hit: Hit): Tone {
  if (isMiss(hit)) return 'red';
  if (hit.multiplier === 1) return 'white';
  return hit.multiplier === 2 && hit.segment !== BULL ? 'green' : 'gold';
}

export const tagOf = (hit: Hit): string =>
  hit.multiplier > 1 ? `${shortLabel(hit)}  ${points(hit)}` : shortLabel(hit);

export const aimLine = (aim: Aim): string => `${aim.checkout ? 'Going for' : 'Aiming at'} ${shortLabel(aim)}`;

export function turnTitle(name: string): string {
  // Upper case comes first, so that the test for a final S works on any spelling: Tess gives
  // TESS’.
  const short = shortName(name).toUpperCase();
  return `${short}’${short.endsWith('S') ? '' : 'S'} TURN`;
}

/** How a 501/301 seat stood when its visit began; other games have no `rem`. */
export type Standing = Pick<TurnHint, 'rem' | 'doubleOut' | 'needsIn'>;

export interface Verdict {
  text: string;
  note: string | null;
  tone: Tone;
  won: boolean;
}

export function verdictOf(darts: readonly Hit[], { rem, doubleOut = true, needsIn }: Standing): Verdict {
  // Darts before the first double count nothing: S20 D20 T20 gives index 1 and 40 + 60 = 100. With
  // no double the index is -1 and the total 0.
  const firstIn = needsIn ? darts.findIndex(({ multiplier }) => multiplier === 2) : 0;
  const total = firstIn < 0 ? 0 : sum(darts.slice(firstIn).map(points));
  const scored: Verdict = { text: String(total), note: null, tone: total >= BIG_SCORE ? 'gold' : 'white', won: false };
  if (rem === undefined) return scored;
  const left = rem - total;
  // Under double out, reaching 0 without a double as the last dart falls through to the bust
  // below.
  if (left === 0 && (!doubleOut || darts.at(-1)?.multiplier === 2)) {
    return { ...scored, note: 'GAME SHOT', tone: 'gold', won: true };
  }
  // Under double out 1 can't be finished, so 21 - 20 busts; without it 1 may stay.
  if (left < (doubleOut ? 2 : 0)) return { text: 'BUST', note: null, tone: 'red', won: false };
  return { ...scored, note: `Leaves ${left}` };
}
