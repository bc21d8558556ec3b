import { isFiniteNumber, isRecord } from '../../../common/guard';
import { withSessions } from '../../show/sessions';
import type { JunctionState } from './state';
import { record } from './stats';

type Entry = Record<string, unknown>;

const entryOf = (value: unknown): Entry => (isRecord(value) ? value : {});
const playersIn = (stored: unknown): Map<string, unknown> => new Map(Object.entries(entryOf(entryOf(stored).players)));

/** A best counts among games of the same difficulty and length. */
const league = ({ diff, sections }: JunctionState): string => `${diff}|${sections}`;

/** The most miles of anybody of that name; null before the first such game. */
export function bestOf(stored: unknown, name: string, state: JunctionState): number | null {
  const miles = entryOf(entryOf(playersIn(stored).get(name)).best)[league(state)];
  return isFiniteNumber(miles) ? miles : null;
}

export function withGame(stored: unknown, state: JunctionState): Entry {
  const sessions = state.players.map((player) => ({ name: player.name, record: record(state, player) }));
  const entry = withSessions(stored, sessions);
  const players = playersIn(entry);
  for (const { name, miles } of state.players) {
    const before = entryOf(players.get(name));
    const best = { ...entryOf(before.best), [league(state)]: Math.max(miles, bestOf(stored, name, state) ?? miles) };
    players.set(name, { ...before, best });
  }
  return { ...entry, players: Object.fromEntries(players) };
}
