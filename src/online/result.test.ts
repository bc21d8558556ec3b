import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { memoryStore, storage } from '../common/storage';
import { setAccount } from '../service/account';
import { keepResult, sendResult } from './result';

const fetch = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
const sent = () => fetch.mock.calls.filter(([url]) => url.endsWith('/online')).map(([, { body }]) => String(body));

beforeEach(() => {
  Object.assign(storage, memoryStore());
  vi.stubGlobal('PLIX_API', 'https://service.test/api');
  vi.stubGlobal('navigator', { onLine: true });
  vi.stubGlobal('window', {});
  vi.stubGlobal('fetch', fetch.mockReset());
});
afterEach(() => vi.unstubAllGlobals());

test('a result outlasts a service that can’t renew the sign-in, and goes once', async () => {
  const session = { access_token: 'old', refresh_token: 'next', expires_at: 0 };
  setAccount({ email: '', player: { id: 'ann', name: 'Ann' }, session });
  keepResult({ match: 'm', key: 'x01', opponent_id: 'bob', darts: 9, won: true, points: 501 });
  fetch.mockImplementation(async () => Response.json({}, { status: 503 }));
  sendResult();
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledOnce());
  await new Promise((resolve) => setTimeout(resolve));

  fetch.mockImplementation(async () =>
    Response.json({ session: { ...session, access_token: 'new', expires_at: null } }),
  );
  sendResult();
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
  sendResult();
  await new Promise((resolve) => setTimeout(resolve));
  expect(sent().map((body) => JSON.parse(body))).toMatchObject([{ action: 'result', match: 'm', won: true }]);
});
