/*
 * Runs the real account, profile, friends and queue modules against a stubbed fetch and a store in
 * memory. A test usually signs somebody in, sets what fetch answers, calls a module and then looks
 * at the requests sent, the store and the signals. Storage, account, signals and fetch start
 * afresh before each test, but the modules are loaded once, so the queue's outbox remembers across
 * tests which ends it has seen and which it holds. Tests with fake timers install them before the
 * code under test starts its own.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { post } from '../common/api';
import { memoryStore, storage } from '../common/storage';
import { plixAuthToken, setAccount, signInNotice, storedAccount } from './account';
import type { CompletedRecord } from './complete-record';
import { failureText } from './failure';
import { befriend, friends, loadFriends } from './friends';
import { addOnlineFriend, loadOnline, onlineFriends } from './online-profile';
import { parseProfile } from './player-profile';
import { loadProfile, me } from './profile';
import { flushQ, holdRecord, releaseRecord, withdrawRecord } from './record-queue';
import { startPlayer } from './sign-in';

const fetch = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
/**
 * Builds a new Response for each call, because a body can be read only once.
 */
const answerWith = (body: object, status = 200) =>
  fetch.mockImplementation(async () => Response.json(body, { status }));
/**
 * A web page where JSON is expected, as a Wi-Fi's login page would send it. The tests expect it
 * not to pass for the service's own answer, whatever its status.
 */
const page = (status: number) => new Response('\n<!doctype html><title>The Crown’s Wi-Fi</title>', { status });
/**
 * The bodies of the requests so far, in order. A request without a body makes JSON.parse throw, so
 * this suits only tests in which all requests have one.
 */
const sent = () => fetch.mock.calls.map(([, { body }]) => JSON.parse(String(body)));

/**
 * The expiry is in seconds since 1970, not milliseconds, and null means that none is known. It
 * calls setAccount alone, so unlike changePlayer it starts no loading and no upload.
 */
function signIn(id: string, secondsLeft: number | null = null): void {
  const expires_at = secondsLeft === null ? null : Date.now() / 1000 + secondsLeft;
  const session = { access_token: `${id}-token`, refresh_token: `${id}-refresh`, expires_at };
  setAccount({ email: '', player: { id, name: id }, session });
}

/** The next request is answered only after `meanwhile` has happened. */
function answerAfter(meanwhile: () => void, body: object): void {
  // A one-time answer goes before the lasting one of answerWith, in whichever order the two are
  // set. What happens in it falls between the request and its answer, while the caller is still
  // waiting.
  fetch.mockImplementationOnce(async () => {
    meanwhile();
    return Response.json(body);
  });
}

beforeEach(() => {
  // The modules hold this very object, so its members are replaced in place. That also undoes a
  // setJson that the test before has swapped.
  Object.assign(storage, memoryStore());
  vi.stubGlobal('PLIX_API', 'https://service.test/api');
  // Unless a test says otherwise the device is offline. The reset also drops one-time answers that
  // were left over.
  vi.stubGlobal('fetch', fetch.mockReset().mockRejectedValue(new TypeError('offline')));
  setAccount(null);
  me.value = null;
  friends.value = [];
});
afterEach(() => vi.unstubAllGlobals());

// The second and third rows differ by status: 502 is a failure of the service even without JSON,
// while a page with 200 counts as no connection. Null leaves the rejection from beforeEach in
// place.
it.each([
  [Response.json({ error: 'Slow down.' }, { status: 429 }), 'Slow down.'],
  [new Response('<html>', { status: 502 }), 'Something went wrong. Try again.'],
  [page(200), 'No internet connection. Check your Wi-Fi and try again.'],
  [null, 'No internet connection. Check your Wi-Fi and try again.'],
])('words a failed call (%#)', async (response, text) => {
  if (response) fetch.mockResolvedValue(response);
  expect(failureText(await post('/auth', {}))).toBe(text);
});

describe('the access token', () => {
  // It names no expiry, so once stored it is used without another refresh.
  const fresh = { session: { access_token: 'fresh', refresh_token: 'next' } };

  // With 90 s left the token is still used, with 30 s it is refreshed before it runs out. No
  // requests means that sent() is an empty list.
  it.each([
    [90, 'ann-token', 0],
    [null, 'ann-token', 0],
    [30, 'fresh', 1],
  ])('with %s s left is %s', async (secondsLeft, token, requests) => {
    signIn('ann', secondsLeft);
    answerWith(fresh);
    expect(await plixAuthToken()).toBe(token);
    expect(storedAccount()?.session.access_token).toBe(token);
    expect(sent()).toEqual(Array(requests).fill({ action: 'refresh', refresh_token: 'ann-refresh' }));
  });

  // The body offers a fresh session, yet the status decides. The array is evaluated from left to
  // right, so the second call starts after the first has ended, and the single request shows that
  // a refused refresh is not tried again.
  it.each([400, 401, 403])(
    'is none after a refresh refused with %i, and the player is told to sign in',
    async (status) => {
      signIn('ann', -5);
      const before = storedAccount();
      answerWith(fresh, status);
      expect([await plixAuthToken(), await plixAuthToken(), sent().length]).toEqual([null, null, 1]);
      expect(signInNotice.value).not.toBeNull();
      expect(storedAccount()).toEqual(before);
    },
  );

  // Undefined means that there is no token yet and asking again may help; null, as after a
  // refusal, means that there is none to be had. A 403 from a page is thus not the refusal that a
  // 403 in JSON is.
  it.each([
    ['without a session', () => Response.json({})],
    ['from a wrong address', () => Response.json({}, { status: 404 })],
    ['that is a Wi-Fi’s page', () => page(403)],
  ])('is asked for again after an answer %s', async (_, answer) => {
    signIn('ann', -5);
    fetch.mockImplementation(async () => answer());
    expect([await plixAuthToken(), signInNotice.value]).toEqual([undefined, null]);
    answerWith(fresh);
    expect(await plixAuthToken()).toBe('fresh');
  });

  // Two separate refreshes would both send ann-refresh, and the second would get the 401. Both
  // callers get a token only if they share one request.
  it('is refreshed once for all who ask, by a service that takes each refresh token once', async () => {
    signIn('ann', 0);
    const used = new Set<string>();
    fetch.mockImplementation(async (_, { body }) => {
      const { refresh_token } = JSON.parse(String(body));
      if (used.has(refresh_token)) return Response.json({}, { status: 401 });
      used.add(refresh_token);
      return Response.json(fresh);
    });
    expect(await Promise.all([plixAuthToken(), plixAuthToken()])).toEqual(['fresh', 'fresh']);
  });

  // The store is changed while the request is under way, so the 401 only says that the other
  // window used the refresh token first.
  it('is the one that another window has fetched meanwhile', async () => {
    signIn('ann', 0);
    fetch.mockImplementationOnce(async () => {
      storage.setJson('plix-account', { ...storedAccount(), ...fresh });
      return Response.json({}, { status: 401 });
    });
    expect(await plixAuthToken()).toBe('fresh');
  });

  it('is none while another window has somebody else signed in', async () => {
    signIn('ann');
    storage.setJson('plix-account', { player: { id: 'bob' }, session: { access_token: 'bob-token' } });
    expect(await plixAuthToken()).toBeNull();
  });

  // The first call refreshes, and the second must find the token in memory, as one request in all
  // shows. Once the store takes writes again, the next call must put the session there.
  it('outlives a storage that has no room for it', async () => {
    signIn('ann', 0);
    const { setJson } = storage;
    storage.setJson = () => false;
    answerWith(fresh);
    await plixAuthToken();
    expect([await plixAuthToken(), sent().length]).toEqual(['fresh', 1]);
    storage.setJson = setJson;
    await plixAuthToken();
    expect(storage.getJson('plix-account')).toMatchObject(fresh);
    // The store still has ann and cannot take bob. Here memory must win, whereas in the test
    // before it is the store that tells of another player.
    storage.setJson = () => false;
    signIn('bob');
    expect(await plixAuthToken()).toBe('bob-token');
  });

  it.each([
    ['another sign-in', () => signIn('bob'), 'bob-token'],
    ['signing out', () => setAccount(null), undefined],
  ])('is not stored when it arrives after %s', async (_, meanwhile, kept) => {
    signIn('ann', 0);
    answerAfter(meanwhile, fresh);
    expect(await plixAuthToken()).toBeNull();
    expect(storedAccount()?.session.access_token).toBe(kept);
  });
});

describe('profile and friends', () => {
  // The answer is ann's, but bob is signed in when it arrives. loadProfile compares the player's
  // id before and after the wait and drops the profile; the single request shows that it doesn't
  // load again for bob.
  it.each([loadProfile, loadFriends])('of the last player never reach the next one (%#)', async (load) => {
    signIn('ann');
    answerAfter(() => signIn('bob'), { player: { id: 'ann' }, friends: [{ id: 'cy' }] });
    await load();
    expect([fetch.mock.calls.length, me.value, friends.value]).toEqual([1, null, []]);
  });

  // The copy is taken before the POST adds bob, so the first request is answered with a list that
  // is already too old. The one-time answer is used up by then, and the requests of
  // addOnlineFriend get the lasting one.
  it('keep an online friend who is added while an older list is on its way', async () => {
    signIn('ann');
    const person = { id: 'bob', name: 'Bob', username: 'bob', avg: 0, friend: false };
    const online = { me: { id: 'ann' }, friends: [] as object[] };
    const old = structuredClone(online);
    fetch.mockImplementation(async (_, { method }) => {
      if (method === 'POST') online.friends = [person];
      return Response.json(online);
    });
    fetch.mockImplementationOnce(async () => {
      await addOnlineFriend(person);
      return Response.json(old);
    });
    await loadOnline();
    expect(onlineFriends().map(({ id }) => id)).toEqual(['bob']);
  });

  // The inner call finds a load under way, marks it outdated and returns false at once. The outer
  // one stores 1, sees the mark and loads again, which gives 2.
  it('loads the profile again when it was asked for during a load', async () => {
    signIn('ann');
    answerWith({ player: {}, stats: { games_played: 2 } });
    answerAfter(() => void loadProfile(), { player: {}, stats: { games_played: 1 } });
    await loadProfile();
    expect(me.value?.stats.games_played).toBe(2);
  });

  // Two requests fail at the start and two succeed after 30 s. By 60 s nothing is left to load, so
  // the count stays at 4.
  it('are there once the Wi-Fi is, for an app that opened before it', async () => {
    vi.useFakeTimers();
    signIn('ann');
    startPlayer();
    await vi.advanceTimersByTimeAsync(100);
    answerWith({ player: { id: 'ann', name: 'Ann' }, friends: [{ id: 'bob', name: 'Bob' }] });
    await vi.advanceTimersByTimeAsync(60_000);
    expect([me.value?.player.name, friends.value.length, fetch.mock.calls.length]).toEqual(['Ann', 1, 4]);
    vi.useRealTimers();
  });

  // The profile is asked for without a token, so it comes although the refresh fails with 503. The
  // friends need one and come with the next round, 30 s later.
  it('come one without the other, and the other later', async () => {
    vi.useFakeTimers();
    signIn('ann', 0);
    const answers = { player: { id: 'ann', name: 'Ann' }, friends: [{ id: 'bob', name: 'Bob' }] };
    const session = { access_token: 'fresh', refresh_token: 'next' };
    let down = true;
    fetch.mockImplementation(async (url) => {
      if (!url.endsWith('/auth')) return Response.json(answers);
      return down ? Response.json({}, { status: 503 }) : Response.json({ session });
    });
    startPlayer();
    await vi.advanceTimersByTimeAsync(100);
    expect([me.value?.player.name, friends.value]).toEqual(['Ann', []]);
    down = false;
    await vi.advanceTimersByTimeAsync(60_000);
    expect(friends.value).toHaveLength(1);
    // Both loads are done by now, so another minute of rounds must add no request.
    const asked = fetch.mock.calls.length;
    await vi.advanceTimersByTimeAsync(60_000);
    expect(fetch).toHaveBeenCalledTimes(asked);
    vi.useRealTimers();
  });

  it.each([
    [200, true],
    [404, true],
    [503, false],
    [null, false],
  ])('tells whether the service has answered about a new friend: %s', async (status, answered) => {
    signIn('ann');
    if (status) answerWith({}, status);
    expect(await befriend(['bob'])).toBe(answered);
  });

  // A 404 is final, so loadProfile answers true and is asked no more. Four rounds in 120 s add
  // nothing to the first two requests.
  it('are asked for no more once the service has said that there is no such player', async () => {
    vi.useFakeTimers();
    signIn('ann');
    fetch.mockImplementation(async (url) =>
      url.includes('/player') ? Response.json({}, { status: 404 }) : Response.json({ friends: [] }),
    );
    startPlayer();
    await vi.advanceTimersByTimeAsync(120_000);
    expect(fetch).toHaveBeenCalledTimes(2);
    vi.useRealTimers();
  });

  // Of the three recent games only the last has a game_sessions record, so the other two are
  // dropped. In that one the score becomes null and the opponents an empty list.
  it('keeps the good values of a profile with bad ones', () => {
    const recent = [null, { darts: 9 }, { game_sessions: { game_key: 'x01' }, score: {}, stats: { opponents: 4 } }];
    const stats = { three_dart_avg: '41.5', games_played: 'many', games_won: -3 };
    expect(parseProfile({ player: { id: 7 }, stats, games: 'none', recent })).toMatchObject({
      player: { id: '7' },
      stats: { three_dart_avg: 41.5, games_played: 0, games_won: 0 },
      games: [],
      recent: [{ game_sessions: { game_key: 'x01' }, score: null, stats: { opponents: [] } }],
    });
  });
});

describe('the record queue', () => {
  // Without ended_at the age of an entry is not a number, so the outbox lets it go at once. Each
  // id has its own started_at, or hold would take two records for two ends of one game.
  const record = (id: number) => ({ client_id: String(id), started_at: String(id) }) as CompletedRecord;
  const queueRecord = (queued: CompletedRecord) => {
    holdRecord(queued);
    releaseRecord();
  };
  // Reads the store itself, so it doesn't show a list that the outbox keeps in memory while writes
  // fail.
  const waiting = () => storage.getJson('plix-records');

  // The 503 moves the record last, but it counts as tried, so this run ends after one request.
  it.each([
    [200, false],
    [401, false],
    [422, false],
    [408, true],
    [429, true],
    [503, true],
  ])('after status %i keeps the record: %s', async (status, kept) => {
    storage.setJson('plix-records', [record(1)]);
    answerWith({}, status);
    await flushQ();
    expect(waiting()).toEqual(kept ? [record(1)] : []);
    expect(fetch).toHaveBeenCalledOnce();
  });

  // The third record joins during the first upload. Its own flushQ returns at once, as does the
  // second of the pair, and the running loop finds it because it reads the list anew for each
  // record.
  it('sends one at a time, oldest first, with a game that ends meanwhile', async () => {
    signIn('ann');
    storage.setJson('plix-records', [record(1), record(2)]);
    answerWith({});
    answerAfter(() => queueRecord(record(3)), {});
    await Promise.all([flushQ(), flushQ()]);
    expect(sent()).toEqual([1, 2, 3].map(record));
    expect(fetch.mock.calls[0]?.[1].headers).toMatchObject({ Authorization: 'Bearer ann-token' });
    expect(waiting()).toEqual([]);
  });

  // The store goes on listing record 1 after it was sent; only the outbox's memory knows better.
  // The last flushQ writes that empty list before it looks for more, so nothing is sent twice.
  it('sends each game once from memory while storage takes no writes', async () => {
    storage.setJson('plix-records', [record(1)]);
    const { setJson } = storage;
    storage.setJson = () => false;
    answerWith({});
    queueRecord(record(2));
    await vi.waitFor(() => expect(sent()).toEqual([1, 2].map(record)));
    storage.setJson = setJson;
    await flushQ();
    expect([sent().length, waiting()]).toEqual([2, []]);
  });

  it.each([200, 403])('keeps a record that a Wi-Fi’s page has answered for the service, with %i', async (status) => {
    storage.setJson('plix-records', [record(1)]);
    fetch.mockResolvedValue(page(status));
    await flushQ();
    expect(waiting()).toEqual([record(1)]);
  });

  // Both ends have started_at 2, so the second takes over the id of the first. withdraw removes
  // the entry but leaves it held, which is how the id a lives on with Bob as the winner.
  it('keeps the record of a game whose end may be undone, sends the others, and takes the last end', async () => {
    storage.setJson('plix-records', [record(1)]);
    answerWith({});
    const ended = (id: string, winner: string) =>
      holdRecord({ client_id: id, started_at: '2', players: [{ name: winner }] } as CompletedRecord);
    ended('a', 'Ann');
    await flushQ();
    expect([sent(), waiting()]).toMatchObject([[record(1)], [{ client_id: 'a' }]]);
    withdrawRecord();
    expect(waiting()).toEqual([]);
    ended('b', 'Bob');
    releaseRecord();
    await vi.waitFor(() => expect(waiting()).toEqual([]));
    expect(sent().slice(1)).toMatchObject([{ client_id: 'a', players: [{ name: 'Bob' }] }]);
  });

  // Record 1 is never held in these tests, so the outbox takes it for another window's and waits
  // until its end is a full minute old: not at 50 s, but at 60 s. Record 2 has the same ended_at,
  // but it was held and released here, so it goes at once.
  it('leaves a game that has just ended in another window, where that may be undone, to that window', async () => {
    vi.useFakeTimers();
    const theirs = { ...record(1), ended_at: new Date().toISOString() };
    storage.setJson('plix-records', [theirs]);
    answerWith({});
    queueRecord({ ...theirs, ...record(2) });
    await vi.advanceTimersByTimeAsync(50_000);
    await flushQ();
    expect(sent()).toMatchObject([record(2)]);
    await vi.advanceTimersByTimeAsync(10_000);
    await flushQ();
    expect(sent()).toMatchObject([2, 1].map(record));
    vi.useRealTimers();
  });

  // The promise settles only when the request is aborted. If it never did, flushQ would stay
  // marked as uploading and later calls would return at once.
  it('goes on after a request that never gets an answer', async () => {
    vi.useFakeTimers();
    storage.setJson('plix-records', [record(1)]);
    const never = (signal?: AbortSignal | null) =>
      new Promise<Response>((_, reject) => signal?.addEventListener('abort', () => reject(new Error('aborted'))));
    fetch.mockImplementationOnce((_, { signal }) => never(signal));
    void flushQ();
    await vi.advanceTimersByTimeAsync(60_000);
    answerWith({});
    await flushQ();
    expect(waiting()).toEqual([]);
    vi.useRealTimers();
  });

  // The one request is the refresh; the record itself is not sent.
  it.each([null, 429, 503])('waits for a token that the service has not refreshed yet: %s', async (status) => {
    signIn('ann', 0);
    storage.setJson('plix-records', [record(1)]);
    if (status) answerWith({}, status);
    await flushQ();
    expect([sent().length, waiting()]).toEqual([1, [record(1)]]);
  });

  // With 50 waiting, one more pushes out 50 + 1 - 50 = 1 record. It is ann's while bob is signed
  // in, so it goes without a token. The request is checked without waiting, so holdRecord must
  // start it before it returns.
  it('holds the newest fifty, and lets the oldest go without its player', async () => {
    signIn('ann');
    const list = Array.from({ length: 51 }, (_, index) => ({ ...record(index + 1), player: 'ann' }));
    storage.setJson('plix-records', list.slice(0, 50));
    signIn('bob');
    holdRecord(record(51));
    expect(waiting()).toEqual([...list.slice(1, 50), { ...record(51), player: 'bob' }]);
    expect(sent()).toEqual([record(1)]);
    expect(fetch.mock.calls[0]?.[1].headers).not.toHaveProperty('Authorization');
  });

  it.each([
    ['the service chokes on', () => Response.json({}, { status: 500 })],
    ['a firewall blocks', () => page(403)],
  ])('tries a game that %s after the others, and no more than two such a minute', async (_, trouble) => {
    storage.setJson('plix-records', [1, 2, 3, 4].map(record));
    const chokesOn = (...ids: string[]) =>
      fetch.mockImplementation(async (_, { body }) =>
        ids.includes(JSON.parse(String(body)).client_id) ? trouble() : Response.json({}),
      );
    chokesOn('1');
    await flushQ();
    // Record 1 goes to the end and isn't tried twice in one run, so the other three are sent after
    // it.
    expect([sent(), waiting()]).toEqual([[1, 2, 3, 4].map(record), [record(1)]]);

    storage.setJson('plix-records', [1, 2, 3, 4].map(record));
    chokesOn('1', '2', '3');
    await flushQ();
    // Records 1 and 2 fail and move last, and the second trouble ends the run before 3 is tried.
    expect(waiting()).toEqual([3, 4, 1, 2].map(record));
    await flushQ();
    // Now 3 fails and moves last, 4 is taken and sets the count of troubles back to 0, then 1 and
    // 2 fail: 3, 1, 2. Without that reset the run would end after 1 and leave 2, 3, 1.
    expect(waiting()).toEqual([3, 1, 2].map(record));
  });

  // Nothing came back, so the next record would hardly fare better. Only a trouble moves a record
  // last, hence the same order.
  it('stops at once without an answer, and keeps the order', async () => {
    storage.setJson('plix-records', [1, 2].map(record));
    await flushQ();
    expect([sent(), waiting()]).toEqual([[record(1)], [1, 2].map(record)]);
  });

  // The store is emptied during the request. After the 503 moveLast finds no such entry and writes
  // nothing; adding the record unasked would have it sent again.
  it('does not bring back a game that another window has sent meanwhile', async () => {
    storage.setJson('plix-records', [record(1)]);
    fetch.mockImplementation(async () => {
      storage.setJson('plix-records', []);
      return Response.json({}, { status: 503 });
    });
    await flushQ();
    expect(waiting()).toEqual([]);
  });
});
