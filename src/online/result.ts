import { isMiss, points } from '../common/dart';
import { sum } from '../common/numbers';
import type { RosterEntry } from '../contract/launch';
import type { GameRecord } from '../contract/record';
import type { OnlineResult } from '../service/online-profile';

type Figures = Pick<OnlineResult, 'darts' | 'won' | 'points'>;

/** What this device's player did; null when none of its seats has an account. */
export function ownResult(
  { players, darts }: GameRecord,
  roster: readonly RosterEntry[],
  role: 'host' | 'guest',
  me: string | undefined,
): Figures | null {
  const seats = [...roster.entries()].filter(([, { dev, player_id }]) => dev === role && player_id);
  const [index] = seats.find(([, { player_id }]) => player_id === me) ?? seats[0] ?? [];
  if (index === undefined) return null;
  const thrown = darts.filter(({ seat }) => seat === index + 1);
  const placed = players[index]?.placed;
  return {
    darts: thrown.length,
    won: placed === undefined ? null : placed === 1,
    points: sum(thrown.filter((dart) => !isMiss(dart)).map(points)),
  };
}
