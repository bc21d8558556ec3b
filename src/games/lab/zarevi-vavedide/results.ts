/*
 * Turns a finished game into the data for the results screen: one line saying why the winner won,
 * and a ranked row per player. The tests in verdict run from the rarest ending to the plain one,
 * so a shared win is named before a tiptoe-off.
 */
import { counted, dotted } from '../../../common/wording';
import { rankedResults } from '../kit/ranked';
import type { GameResults } from '../kit/types';
import type { CaveState } from './state';
import { gemsText } from './view';

function verdict({ players, ranking, winners, shared, off }: CaveState): string {
  // With one winner and ranking [2, 0, 1], bank comes from player 2 and next is player 0, the best
  // of those who did not win. If nobody is left, index -1 finds no player and next is undefined.
  const [bank, next] = [players[ranking[0] ?? 0]?.bank ?? 0, players[ranking[winners.length] ?? -1]];
  if (shared) return `Still level after three tiptoe-offs: a shared win on ${gemsText(bank)}`;
  if (off) return `Won the tiptoe-off (${gemsText(bank)} each)`;
  return next?.bank === bank
    ? `Level on ${gemsText(bank)}, woke Vurarav fewer times`
    : `Most gems banked: ${gemsText(bank)}`;
}

export const results = (state: CaveState): GameResults => ({
  kicker: 'QUIETEST FEET',
  sub: verdict(state),
  ...rankedResults(state, ({ bank, wakes, eggs, best, little }) => ({
    score: bank,
    value: gemsText(bank),
    sub: dotted(
      `woke Vurarav ${wakes}×`,
      counted(eggs, 'golden egg'),
      `best tiptoe ${best}`,
      little && 'Little Tiptoer',
    ),
  })),
  delay: 1600,
});
