// How a phone shows and fills the line-up that it shares with the tablet.
import { CPU_LEVELS, cpuSeat, guestSeat, type Lineup, type LineupSeat, replaceSeat } from '../../players/seats';

/** `ownTakenOut`: the player has removed their own seat by hand. */
export function shownSeats(stored: Lineup | null, own: LineupSeat | null, ownTakenOut: boolean): Lineup {
  if (!stored?.length) return [own ?? guestSeat('Player 1'), guestSeat('Player 2')];
  if (!own) {
    const here = stored.filter(({ t }) => t !== 'linked');
    return here.length > 0 ? here : [guestSeat('Player 1')];
  }
  const index = stored.findIndex(({ t, player_id }) => t === 'linked' && player_id === own.player_id);
  if (index >= 0) return replaceSeat(stored, index, own);
  if (ownTakenOut) return stored;
  return [own, ...stored.filter(({ t, name }) => t !== 'guest' || name !== 'Player 1')];
}

export const withComputer = (lineup: Lineup): Lineup => [
  ...lineup,
  cpuSeat(lineup.find(({ t }) => t === 'cpu')?.level ?? 'medium'),
];

export function nextLevel({ level = 'medium' }: LineupSeat): LineupSeat {
  return cpuSeat(CPU_LEVELS[(CPU_LEVELS.indexOf(level) + 1) % CPU_LEVELS.length] ?? 'easy');
}
