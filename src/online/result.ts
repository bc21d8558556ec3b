import { type Answer, isFinal, PAGE } from '../common/api';
import { MINUTE_MS } from '../common/calendar';
import { isMiss, points } from '../common/dart';
import { textOf } from '../common/fields';
import { inTurn } from '../common/locks';
import { sum } from '../common/numbers';
import type { RosterEntry } from '../contract/launch';
import type { GameRecord } from '../contract/record';
import { account, askAs, playerId } from '../service/account';
import { randomDigits } from '../service/device-id';
import { askOnline, type OnlineResult, reportResult } from '../service/online-profile';
import { Outbox } from '../service/outbox';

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

/** They lie on the device, as the app may be closed before they go. */
const outbox = new Outbox('plix-online-result');

/** This player's result of the game that has just ended. */
export function keepResult(result: OnlineResult): void {
  const ended_at = new Date().toISOString();
  outbox.hold({ ...result, client_id: `${ended_at}-${randomDigits(4)}`, ended_at, player: playerId() ?? null });
}

/** The end has been undone. */
export const dropResult = (): void => outbox.withdraw();

/** It has counted nothing. */
const isRefusal = (answer: Answer): boolean => answer === PAGE || (answer.status >= 400 && answer.status < 500);

async function sendWaiting(): Promise<void> {
  const tried = new Set<unknown>();
  for (let waiting = outbox.next(tried); waiting; waiting = outbox.next(tried)) {
    const { client_id, ended_at, player, ...result } = waiting;
    tried.add(client_id);
    const { answer, signedIn } = await askAs(textOf(player), async (token) => {
      // Sent again after a lost answer it might count twice. So a question goes ahead, which counts nothing.
      const way = await askOnline(token);
      if (!isFinal(way) || way.status === 401) return way;
      if (!outbox.remove(client_id)) return null;
      const answer = await reportResult(result, token);
      if (answer && isRefusal(answer)) outbox.putLast(waiting);
      return answer;
    });
    // Refused with a fresh token too, it won't be taken another day.
    if (isFinal(answer)) outbox.remove(client_id);
    if (answer?.ok) window.plixOnlineChanged?.();
    if (signedIn && !isFinal(answer)) break;
  }
}

/** Each goes once, so it waits until there is a connection. */
function sendResults(): void {
  // A connection comes back to all windows at once. In turn, only the first still finds a result in the storage.
  if (navigator.onLine) void inTurn('plix-online-result', sendWaiting);
}

/** The end stands, so its result may go. */
export function releaseResult(): void {
  outbox.release();
  sendResults();
}

export function startResults(): void {
  setInterval(sendResults, MINUTE_MS);
  window.addEventListener('online', sendResults);
  // Whoever signs in, or is about to leave, may have some waiting.
  account.subscribe(sendResults);
}
