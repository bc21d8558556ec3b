import { isFiniteNumber, isRecord } from '../../../common/guard';
import { playerIn, withSessions } from '../kit/sessions';
import type { JunctionState } from './state';
import { record } from './stats';

/** A best counts among games of the same difficulty and length. */
const league = ({ diff, sections }: JunctionState): string => `${diff}|${sections}`;

function milesIn(best: unknown, state: JunctionState): number | null {
  const miles = isRecord(best) ? best[league(state)] : null;
  return isFiniteNumber(miles) ? miles : null;
}

/** The most miles of anybody of that name; null before the first such game. */
export const bestOf = (stored: unknown, name: string, state: JunctionState): number | null =>
  milesIn(playerIn(stored, name).best, state);

export const withGame = (stored: unknown, state: JunctionState) =>
  withSessions(
    stored,
    state.players.map((player) => ({
      name: player.name,
      record: record(state, player),
      more({ best }) {
        const miles = Math.max(player.miles, milesIn(best, state) ?? player.miles);
        return { best: { ...(isRecord(best) && best), [league(state)]: miles } };
      },
    })),
  );
