// The makers' service: JSON over HTTP. Every call is best-effort and none rejects.
import { attempt, isRecord } from './guard';
import { setting } from './settings';

/** Long enough for a slow phone network, short enough that whatever waits behind the request goes on. */
const GIVE_UP_MS = 20_000;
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

/** What a Wi-Fi shows in every address's place until somebody has signed in to it. */
const isPage = (text: string): boolean => text.trimStart().startsWith('<');

/** Null when the service cannot be reached or does not answer, or none is set. */
async function send(path: string, token: string | null, record?: object): Promise<Answer | null> {
  const base = setting('PLIX_API');
  if (!base) return null;
  const abort = new AbortController();
  const patience = setTimeout(() => abort.abort(), GIVE_UP_MS);
  try {
    const response = await fetch(base + path, {
      method: record ? 'POST' : 'GET',
      cache: 'no-store',
      signal: abort.signal,
      headers: {
        ...(record && { 'Content-Type': 'application/json' }),
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: record && JSON.stringify(record),
    });
    const text = await response.text().catch(() => '');
    if (abort.signal.aborted || (response.ok && isPage(text))) return null;
    const body: unknown = attempt(() => JSON.parse(text));
    return { ok: response.ok, status: response.status, body: isRecord(body) ? body : {} };
  } catch {
    return null;
  } finally {
    clearTimeout(patience);
  }
}

export const post = (path: string, record: object, token: string | null = null) => send(path, token, record);

/** The time in the query defeats caches that ignore the request's own wish. */
export const get = (path: string, query: Record<string, string>, token: string | null = null) =>
  send(`${path}?${new URLSearchParams({ ...query, t: String(Date.now()) })}`, token);
