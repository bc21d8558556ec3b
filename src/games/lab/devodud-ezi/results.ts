/*
 * Sums up a finished game: one sentence on what decided it, then the players in order with their
 * figures. It expects the ranking and the winners to be filled in.
 */
import { counted, dotted } from '../../../common/wording';
import { rankedResults } from '../kit/ranked';
import type { GameResults } from '../kit/types';
import type { FeastState } from './state';
import { yumsText } from './view';

function verdict({ players, ranking, winners, shared, off }: FeastState): string {
  // The runner-up is the first in the ranking behind the winners.
  const [winner, next] = [players[ranking[0] ?? 0], players[ranking[winners.length] ?? -1]];
  const yums = yumsText(winner?.yums ?? 0);
  // Shared wins and feed-offs come first, since there the figures are level and say nothing about
  // who won.
  if (shared) return `Still level after the feed-offs: a shared win on ${yums}`;
  if (off) return `Won the feed-off (${yums})`;
  if (next?.yums !== winner?.yums) return `Most yums: ${winner?.yums}`;
  return next?.exact === winner?.exact
    ? `Level on ${yums} and exact hits, more golden spoons`
    : `Level on ${yums}, more exact hits`;
}

export const results = (state: FeastState): GameResults => ({
  kicker: 'CHIEF FEEDER',
  sub: verdict(state),
  ...rankedResults(state, ({ yums, exact, spoons, burps }) => ({
    score: yums,
    value: yumsText(yums),
    sub: dotted(counted(exact, 'exact hit'), state.spoonOn && counted(spoons, 'spoon'), counted(burps, 'burp')),
  })),
  delay: 1800,
});
