import { isMiss, points } from '../common/dart';
import { recordOf } from '../common/fields';
import { sum } from '../common/numbers';
import { storage } from '../common/storage';
import type { RosterEntry } from '../contract/launch';
import type { GameRecord } from '../contract/record';
import { playerId, plixAuthToken } from '../service/account';
import { type OnlineResult, reportResult } from '../service/online-profile';

const KEY = 'plix-online-result';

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

/** The one that the storage had no room for. */
let unstored: object | null = null;

/** This player's result of the game that has just ended. It lies on the device, as the app may be closed before it goes. */
export function keepResult(result: OnlineResult): void {
  const kept = { ...result, player: playerId() };
  unstored = storage.setJson(KEY, kept) ? null : kept;
}

export function dropResult(): void {
  unstored = null;
  storage.remove(KEY);
}

async function takeAndSend(): Promise<void> {
  // Without a token nothing can have been counted, so it may go another time.
  if ((await plixAuthToken()) === undefined) return;
  const { player, ...result } = recordOf(unstored ?? storage.getJson(KEY));
  dropResult();
  if (player && player === playerId()) await reportResult(result);
}

/** Sent again after a failure it might count twice, so it waits until there is a connection to try. */
export function sendResult(): void {
  if (!navigator.onLine) {
    window.addEventListener('online', sendResult, { once: true });
    return;
  }
  // A connection comes back to all windows at once. In turn, only the first still finds the result in the storage.
  if (navigator.locks) navigator.locks.request('plix-online-result', takeAndSend).catch(takeAndSend);
  else void takeAndSend();
}
