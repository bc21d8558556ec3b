import { counted, dotted } from '../../../common/wording';
import { colorOf, everybody } from '../../show/players';
import type { GameResults } from '../kit/types';
import type { CaveState } from './state';
import { gemsText } from './view';

function verdict({ players, ranking, winners, shared, off }: CaveState): string {
  const [bank, next] = [players[ranking[0] ?? 0]?.bank ?? 0, players[ranking[winners.length] ?? -1]];
  if (shared) return `Still level after three tiptoe-offs: a shared win on ${gemsText(bank)}`;
  if (off) return `Won the tiptoe-off (${gemsText(bank)} each)`;
  return next?.bank === bank
    ? `Level on ${gemsText(bank)}, woke Vurarav fewer times`
    : `Most gems banked: ${gemsText(bank)}`;
}

export function results(state: CaveState): GameResults {
  const { players, ranking, winners } = state;
  const ranked = ranking.flatMap((seat, place) => {
    const player = players[seat];
    return player ? [{ seat, player, placed: winners.includes(seat) ? 1 : place + 1 }] : [];
  });
  return {
    kicker: 'QUIETEST FEET',
    title: everybody(state, winners).toUpperCase(),
    sub: verdict(state),
    rows: ranked.map(({ seat, player, placed }) => ({
      name: player.name,
      rank: placed,
      first: winners.includes(seat),
      color: winners.includes(seat) ? undefined : colorOf(state, seat),
      value: gemsText(player.bank),
      sub: dotted(
        `woke Vurarav ${player.wakes}×`,
        counted(player.eggs, 'golden egg'),
        `best tiptoe ${player.best}`,
        player.little && 'Little Tiptoer',
      ),
    })),
    finish: ranked.map(({ seat, player, placed }) => ({ seat, placed, score: player.bank })),
    board: players.map(({ name, bank }, seat) => ({ name, win: winners.includes(seat), score: bank })),
    delay: 1600,
  };
}
