import { counted, dotted } from '../../../common/wording';
import { colorOf, everybody } from '../../show/players';
import type { GameResults } from '../kit/types';
import type { FeastState } from './state';
import { yumsText } from './view';

function verdict({ players, ranking, winners, shared, off }: FeastState): string {
  const [winner, next] = [players[ranking[0] ?? 0], players[ranking[winners.length] ?? -1]];
  const yums = yumsText(winner?.yums ?? 0);
  if (shared) return `Still level after the feed-offs: a shared win on ${yums}`;
  if (off) return `Won the feed-off (${yums})`;
  if (next?.yums !== winner?.yums) return `Most yums: ${winner?.yums}`;
  return next?.exact === winner?.exact
    ? `Level on ${yums} and exact hits, more golden spoons`
    : `Level on ${yums}, more exact hits`;
}

export function results(state: FeastState): GameResults {
  const { players, ranking, winners, spoonOn } = state;
  const ranked = ranking.flatMap((seat, place) => {
    const player = players[seat];
    const first = winners.includes(seat);
    return player ? [{ seat, player, first, placed: first ? 1 : place + 1 }] : [];
  });
  return {
    kicker: 'CHIEF FEEDER',
    title: everybody(state, winners).toUpperCase(),
    sub: verdict(state),
    rows: ranked.map(({ seat, player, first, placed }) => ({
      name: player.name,
      rank: placed,
      first,
      color: first ? undefined : colorOf(state, seat),
      value: yumsText(player.yums),
      sub: dotted(
        counted(player.exact, 'exact hit'),
        spoonOn && counted(player.spoons, 'spoon'),
        counted(player.burps, 'burp'),
      ),
    })),
    finish: ranked.map(({ seat, player, placed }) => ({ seat, placed, score: player.yums })),
    board: players.map(({ name, yums }, seat) => ({ name, win: winners.includes(seat), score: yums })),
    delay: 1800,
  };
}
