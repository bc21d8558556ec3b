// The coach service. No call rejects: whatever goes wrong comes back as an `error`.

import { askWithToken, get, hasService, post } from '../../../common/api';
import { listOf, recordOf, recordsOf, textOf } from '../../../common/fields';
import { isRecord } from '../../../common/guard';
import { fromHost } from '../../bridge/host-link';
import { isDayKey } from '../log/days';
import type { FreeThrowLog } from '../log/log';
import type { AccountDay } from '../log/tables';
import { type DaySummary, daySummary, latestDays } from './day-summary';
import type { Tip } from './tips';

const PATH = '/coach';
/**
 * A marker, not a text for the player: `failureText` swaps it for the wording of the place that
 * asked.
 */
const SIGN_IN = 'signin';
const UNAVAILABLE = 'The coach is unavailable right now.';
const NO_CONNECTION = 'No connection. Check the Wi-Fi and try again.';

interface Failure {
  error: string;
}

export interface Exchange {
  q: string;
  a: string;
}

export interface Debrief {
  headline: string;
  text: string;
  trend: string;
  tips: Tip[];
  drill: { title: string; steps: string[] } | null;
}

/** A POST of what `request` gives, or without it a GET. The request is only made up for a player who is signed in. */
async function call(request?: () => object): Promise<Record<string, unknown>> {
  if (!hasService()) return { error: UNAVAILABLE };
  try {
    // The host supplies the token and is told through `refused` about one that was turned down.
    // Without a host to ask, the result is null, the same as for a player who isn't signed in.
    const { token, answer } = await askWithToken(
      async (refused) => fromHost((host) => host.plixAuthToken?.(refused)) ?? null,
      (token) => (request ? post(PATH, request(), token) : get(PATH, {}, token)),
    );
    if (token === null) return { error: SIGN_IN };
    // An answer without a body counts as no connection.
    return answer?.body ?? { error: NO_CONNECTION };
  } catch {
    // Also catches errors thrown while `request` makes up its body.
    return { error: NO_CONNECTION };
  }
}

/**
 * Covers a reply that reports no error but lacks what was asked for: it becomes "unavailable".
 */
const failure = (error: unknown): Failure => ({ error: textOf(error) || UNAVAILABLE });

/** What to tell the player; each place has its own way of asking them to sign in. */
export const failureText = ({ error }: Failure, signInText: string): string => (error === SIGN_IN ? signInText : error);

export function sync(log: FreeThrowLog): void {
  // The result is dropped on purpose, so a failed sync goes unnoticed by the player. An empty log
  // sends nothing.
  if (log.darts.length > 0) void call(() => ({ action: 'sync', days: latestDays(log) }));
}

export async function fetchDays(): Promise<AccountDay[]> {
  // Without a request this is a GET. Entries with a bad day or summary are dropped one by one, and
  // a failed call has no `days` and gives an empty list.
  return recordsOf((await call()).days).flatMap(({ day, summary }) =>
    typeof day === 'string' && isDayKey(day) && isRecord(summary) ? { day, summary } : [],
  );
}

export async function fetchDebrief(day: string, summary: DaySummary): Promise<Debrief | Failure> {
  const { error, debrief } = await call(() => ({ action: 'debrief', day, summary }));
  if (error || !isRecord(debrief)) return failure(error);
  // `recordOf` lets this unpacking work without a drill too; whether there is one is decided
  // below.
  const { title, steps } = recordOf(debrief.drill);
  return {
    headline: textOf(debrief.headline),
    text: textOf(debrief.debrief),
    trend: textOf(debrief.trend),
    tips: recordsOf(debrief.tips).map((tip) => ({ title: textOf(tip.title), body: textOf(tip.detail) })),
    drill: debrief.drill ? { title: textOf(title), steps: listOf(steps).map(textOf) } : null,
  };
}

export async function fetchAnswer(
  log: FreeThrowLog,
  day: string,
  question: string,
  chat: readonly Exchange[],
): Promise<Exchange | Failure> {
  // A question may come before the first dart of the day, when there is no summary to send.
  const summary = daySummary(log, day) ?? { darts: 0 };
  const { error, answer } = await call(() => ({ action: 'ask', day, summary, question, chat }));
  // An empty answer counts as a failure. The question comes from the caller, not from the reply.
  return error || !textOf(answer) ? failure(error) : { q: question, a: textOf(answer) };
}
