/** Long enough for a slow phone network, short enough that whatever waits behind the request goes on. */
const GIVE_UP_MS = 20_000;

/** Past every cache. The text is empty when the line broke in the middle of it; without any answer in time it rejects. */
export async function request(url: string, init?: RequestInit): Promise<{ ok: boolean; status: number; text: string }> {
  const abort = new AbortController();
  const patience = setTimeout(() => abort.abort(), GIVE_UP_MS);
  try {
    const response = await fetch(url, { ...init, cache: 'no-store', signal: abort.signal });
    const text = await response.text().catch(() => '');
    if (abort.signal.aborted) throw new Error(`No answer in time from ${url}`);
    return { ok: response.ok, status: response.status, text };
  } finally {
    clearTimeout(patience);
  }
}
