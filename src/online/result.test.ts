/*
 * Drives the keeping, dropping and releasing of a match result against a stubbed fetch and a
 * storage in memory. A test signs in, keeps a result and releases it while the service fails in
 * some way. Then the service recovers, and expectOneSent checks that the result is posted once and
 * not again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { memoryStore, storage } from '../common/storage';
import { setAccount } from '../service/account';
import { dropResult, keepResult, releaseResult } from './result';

const fetch = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
/**
 * Calls that throw or get an error are counted too, until mockReset empties the list.
 */
const sent = () => fetch.mock.calls.filter(([url]) => url.endsWith('/online')).map(([, { body }]) => String(body));

beforeEach(() => {
  // The fresh store is copied into the shared object, because the modules under test have imported
  // that same object.
  Object.assign(storage, memoryStore());
  vi.stubGlobal('PLIX_API', 'https://service.test/api');
  // Without onLine, releaseResult would send nothing.
  vi.stubGlobal('navigator', { onLine: true });
  vi.stubGlobal('window', {});
  vi.stubGlobal('fetch', fetch.mockReset());
});
afterEach(() => vi.unstubAllGlobals());

/**
 * Tests that need a renewal first use this expires_at of 0; the others set it to null.
 */
const session = { access_token: 'old', refresh_token: 'next', expires_at: 0 };
const renewed = { session: { ...session, access_token: 'new', expires_at: null } };
/**
 * A timer fires only after the promise callbacks already queued, so a send with mocked answers can
 * run on.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

async function expectOneSent(): Promise<void> {
  releaseResult();
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
  await settle();
  // A second release would post again if the result still lay in the outbox.
  releaseResult();
  await settle();
  expect(sent()).toHaveLength(1);
}

test('a result outlasts a service that can’t renew the sign-in, and goes once', async () => {
  setAccount({ email: '', player: { id: 'ann', name: 'Ann' }, session });
  keepResult({ match: 'm', key: 'x01', opponent_id: 'bob', darts: 9, won: true, points: 501 });
  fetch.mockImplementation(async () => Response.json({}, { status: 503 }));
  releaseResult();
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledOnce());
  await settle();

  // The calls are not reset here, so a post made during the failed renewal would count as a second
  // one.
  fetch.mockImplementation(async () => Response.json(renewed));
  await expectOneSent();
  expect(sent().map((body) => JSON.parse(body))).toEqual([
    { action: 'result', match: 'm', key: 'x01', opponent_id: 'bob', darts: 9, won: true, points: 501 },
  ]);
});

// The trouble already meets the question that goes ahead of the result, so the result has not left
// the outbox yet.
test.each([
  ['a service that is asked too often', async () => Response.json({}, { status: 429 })],
  ['a Wi-Fi that shows its own page', async () => new Response('<html>Sign in to the Wi-Fi')],
  ['a broken line', () => Promise.reject(new TypeError('offline'))],
])('a result outlasts %s, and goes once', async (_, trouble) => {
  setAccount({ email: '', player: { id: 'ann', name: 'Ann' }, session: { ...session, expires_at: null } });
  keepResult({ match: 'm', key: 'x01', opponent_id: 'bob', darts: 9, won: true, points: 501 });
  fetch.mockImplementation(trouble);
  releaseResult();
  await vi.waitFor(() => expect(fetch).toHaveBeenCalled());
  await settle();

  fetch.mockReset().mockImplementation(async () => Response.json({}));
  await expectOneSent();
});

test('a result that a Wi-Fi’s page has kept from the service goes later', async () => {
  setAccount({ email: '', player: { id: 'ann', name: 'Ann' }, session: { ...session, expires_at: null } });
  keepResult({ match: 'm', key: 'x01', opponent_id: 'bob', darts: 9, won: true, points: 501 });
  // The question passes and only the post is blocked. By then the result is out of the outbox, and
  // the refusal puts it back.
  fetch.mockImplementation(async (_, { method }) =>
    method === 'POST' ? new Response('<html>Blocked', { status: 403 }) : Response.json({}),
  );
  releaseResult();
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
  await settle();

  fetch.mockReset().mockImplementation(async () => Response.json({}));
  await expectOneSent();
});

test('a result whose answer is lost does not go twice', async () => {
  setAccount({ email: '', player: { id: 'ann', name: 'Ann' }, session: { ...session, expires_at: null } });
  keepResult({ match: 'm', key: 'x01', opponent_id: 'bob', darts: 9, won: true, points: 501 });
  // The result leaves the outbox before the post, and a lost answer does not put it back, since
  // the service may have counted it.
  fetch.mockImplementation(async (_, { method }) => {
    if (method === 'POST') throw new TypeError('connection reset');
    return Response.json({});
  });
  await expectOneSent();
});

test('an undone end takes out its own result alone, not the one that an earlier version has stored', async () => {
  // Written straight to the storage as a single object without a client_id, next to which
  // keepResult then holds a second result.
  storage.setJson('plix-online-result', { match: 'first', darts: 9, player: 'ann' });
  setAccount({ email: '', player: { id: 'ann', name: 'Ann' }, session });
  keepResult({ match: 'second', key: 'x01', opponent_id: 'bob', darts: 9, won: true, points: 501 });
  dropResult();
  fetch.mockImplementation(async () => Response.json(renewed));
  releaseResult();
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
  await settle();
  // The player stays behind: it picks the account to send as and is not part of the body.
  expect(sent().map((body) => JSON.parse(body))).toEqual([{ action: 'result', match: 'first', darts: 9 }]);
});
