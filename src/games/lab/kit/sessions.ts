// The finished games of each player on this device, by name: `{ players: { Ann: { sessions: [...] } } }`.
import { isRecord } from '../../../common/guard';

const MOST_KEPT = 60;

type Entry = Record<string, unknown>;

const playersOf = (stored: unknown): Map<string, unknown> =>
  new Map(isRecord(stored) && isRecord(stored.players) ? Object.entries(stored.players) : []);

const sessionsIn = (player: unknown): Entry[] =>
  isRecord(player) && Array.isArray(player.sessions) ? player.sessions.filter(isRecord) : [];

/** Whatever else a game keeps of a player. */
export function playerIn(stored: unknown, name: string): Entry {
  const player = playersOf(stored).get(name);
  return isRecord(player) ? player : {};
}

/** The oldest first. Any version may have written them, so a game checks each figure. */
export const sessionsOf = (stored: unknown, name: string): Entry[] => sessionsIn(playersOf(stored).get(name));

interface Played {
  name: string;
  record: object;
  /** What else of the player's entry changes, from what it was. */
  more?(before: Entry): Entry;
}

/** The entry with one more game. Two players of one name share their list, and whatever else an entry holds stays. */
export function withSessions(stored: unknown, played: readonly Played[]): Entry {
  const at = new Date().toISOString();
  const players = playersOf(stored);
  for (const { name, record, more } of played) {
    const stands = players.get(name);
    const before = isRecord(stands) ? stands : {};
    const sessions = [...sessionsIn(before), { ...record, at }].slice(-MOST_KEPT);
    players.set(name, { ...before, ...more?.(before), sessions });
  }
  return { ...(isRecord(stored) && stored), players: Object.fromEntries(players) };
}
