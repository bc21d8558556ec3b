// The makers' service: JSON over HTTP. Every call is best-effort and none rejects.
import { attempt, isRecord } from './guard';
import { request } from './request';
import { setting } from './settings';

/** Timed out and too many requests: the only 4xx answers that say nothing against the request. */
const TRY_LATER = new Set([408, 429]);

export interface Answer {
  ok: boolean;
  status: number;
  /** Empty when the service sent anything but a JSON object. */
  body: Record<string, unknown>;
}

/** False when the same request may well get another answer later. */
export const isFinal = (answer: Answer | null): answer is Answer =>
  answer !== null && (answer.ok || (answer.status >= 400 && answer.status < 500 && !TRY_LATER.has(answer.status)));

export const hasService = (): boolean => setting('PLIX_API') !== null;

export const NO_CONNECTION = 'No internet connection. Check your Wi-Fi and try again.';

/** What a Wi-Fi shows in every address's place until somebody has signed in to it, or in place of one that it blocks. */
const isPage = (text: string): boolean => text.trimStart().startsWith('<');
/** Stands for such a page, whatever its own status says: the request has never reached the service. */
export const PAGE: Answer = { ok: false, status: 511, body: { error: NO_CONNECTION } };

/** Null when the service cannot be reached or does not answer, or none is set. */
async function send(path: string, token: string | null, record?: object): Promise<Answer | null> {
  const base = setting('PLIX_API');
  if (!base) return null;
  try {
    const { ok, status, text } = await request(base + path, {
      method: record ? 'POST' : 'GET',
      headers: {
        ...(record && { 'Content-Type': 'application/json' }),
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: record && JSON.stringify(record),
    });
    // The page of a server in trouble says no more than its status.
    if (isPage(text) && status < 500) return PAGE;
    const body: unknown = attempt(() => JSON.parse(text));
    return { ok, status, body: isRecord(body) ? body : {} };
  } catch {
    return null;
  }
}

export const post = (path: string, record: object, token: string | null = null) => send(path, token, record);

/** The time in the query defeats caches that ignore the request's own wish. */
export const get = (path: string, query: Record<string, string>, token: string | null = null) =>
  send(`${path}?${new URLSearchParams({ ...query, t: String(Date.now()) })}`, token);

/** Null for who has to sign in, undefined while the service can't be reached. */
export type Token = string | null | undefined;

/** Asks with a token, and once more with a newer one when the service has refused it: the device's clock may be wrong. */
export async function askWithToken(
  tokenOf: (refused?: string) => Promise<Token>,
  call: (token: string) => Promise<Answer | null>,
): Promise<{ token: Token; answer: Answer | null }> {
  const first = await tokenOf();
  const answer = first ? await call(first) : null;
  if (!first || answer?.status !== 401) return { token: first, answer };
  const token = await tokenOf(first);
  return { token, answer: token ? await call(token) : null };
}
