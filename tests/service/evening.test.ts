// The app's own account, queue and results against the test service, on a day when much goes wrong.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MINUTE_MS } from '../../src/common/calendar';
import { recordOf } from '../../src/common/fields';
import { memoryStore, storage } from '../../src/common/storage';
import { keepResult, releaseResult, startResults } from '../../src/online/result';
import { setAccount, signInNotice } from '../../src/service/account';
import type { CompletedRecord } from '../../src/service/complete-record';
import { holdRecord, releaseRecord, startUploads } from '../../src/service/record-queue';
import { changePlayer } from '../../src/service/sign-in';
import { Endpoints, Refusal } from './endpoints';

let service: Endpoints;
/** The line to the service may be down, break once a request has got through, or have a firewall that knows no darts. */
let line: 'up' | 'down' | 'answers lost' | 'games blocked';

/**
 * Stands in for the global `fetch`. Where the line fails matters: `down` throws before the service
 * hears anything, whereas `answers lost` throws after it has acted, so a token may be used up or a
 * game stored without the app knowing.
 */
async function fetch(url: string, { method = 'GET', body, headers }: RequestInit): Promise<Response> {
  const { pathname, searchParams } = new URL(url);
  const fields = body ? recordOf(JSON.parse(String(body))) : Object.fromEntries(searchParams);
  const token = new Headers(headers).get('Authorization')?.replace('Bearer ', '') ?? '';
  if (line === 'down') throw new TypeError('offline');
  // Sign-in and renewal still get through, so the app holds a good token and yet has its games
  // turned away, by a page that is not even JSON.
  if (line === 'games blocked' && !pathname.endsWith('/auth')) return new Response('<html>Blocked', { status: 403 });
  let response: Response;
  try {
    response = Response.json(service.answer({ method, path: pathname.replace('/api', ''), fields, token }, ''));
  } catch (refusal) {
    if (!(refusal instanceof Refusal)) throw refusal;
    response = Response.json({ error: refusal.message }, { status: refusal.status });
  }
  if (line === 'answers lost') throw new TypeError('connection reset');
  return response;
}

beforeEach(() => {
  vi.useFakeTimers();
  // Filled in place, because the app's modules hold on to this same object.
  Object.assign(storage, memoryStore());
  vi.stubGlobal('PLIX_API', 'https://service.test/api');
  vi.stubGlobal('window', { addEventListener() {} });
  vi.stubGlobal('navigator', { onLine: true });
  vi.stubGlobal('fetch', fetch);
  service = new Endpoints();
  line = 'up';
  setAccount(null);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Goes to the service directly and not over the line, so a player can sign in even while it is
 * broken.
 */
const signIn = (name: string) => changePlayer(service.signIn(`${name}@example.com`, name));

/** Plays a game, online too, and leaves its results. */
function play(game: string): void {
  // The name of the game serves as its id in the record and in the online result, so both can be
  // traced to a player at the end.
  const record = { client_id: game, started_at: game, ended_at: new Date().toISOString(), players: [], darts: [] };
  holdRecord(record as unknown as CompletedRecord);
  keepResult({ match: game, key: 'x01', opponent_id: 'zed', darts: 9, won: true, points: 501 });
  releaseRecord();
  releaseResult();
}

test('every game of an evening ends at its own player, once', async () => {
  const pass = (minutes: number) => vi.advanceTimersByTimeAsync(minutes * MINUTE_MS);
  startUploads();
  startResults();
  // The tablet's clock is ten minutes slow.
  service.now = () => Date.now() + 10 * MINUTE_MS;
  play('guest 1');
  signIn('Ann');
  play('Ann 1');
  // The token ends 60 minutes after sign-in, but the slow clock reads its end as 70 minutes away.
  // At 62 the app still believes in it and the service does not.
  await pass(62);
  play('Ann, with a token that has run out unnoticed');
  await pass(70);

  // The service spends the refresh token and issues a new one, which never arrives. The app is
  // left with a used one, so only a new sign-in helps.
  line = 'answers lost';
  play('Ann, while the answer to a renewal is lost');
  await pass(0);
  line = 'up';
  await pass(2);
  expect(signInNotice.value).toBe('Sign in again to save your games');
  play('Ann, while she has to sign in again');
  await pass(2);

  // Ann's last games are still waiting. They must not go out with Bob's token, and stay until she
  // is back near the end.
  signIn('Bob');
  expect(signInNotice.value).toBeNull();
  play('Bob 1');
  await pass(2);
  line = 'down';
  play('Bob, before he leaves');
  changePlayer(null);
  play('guest 2');
  // Longer than a token lasts, so Bob's game needs a renewal after he has already left the tablet.
  await pass(90);
  line = 'up';
  await pass(2);

  line = 'games blocked';
  signIn('Cat');
  play('Cat, before she leaves');
  signIn('Bob');
  play('Bob, before he leaves again');
  changePlayer(null);
  await pass(90);
  line = 'up';
  await pass(2);
  // Her return lets the games go that were kept since her session was lost.
  signIn('Ann');
  await pass(2);

  const games = {
    'guest 1': null,
    'Ann 1': 'Ann',
    'Ann, with a token that has run out unnoticed': 'Ann',
    'Ann, while the answer to a renewal is lost': 'Ann',
    'Ann, while she has to sign in again': 'Ann',
    'Bob 1': 'Bob',
    'Bob, before he leaves': 'Bob',
    'guest 2': null,
    'Cat, before she leaves': 'Cat',
    'Bob, before he leaves again': 'Bob',
  };
  expect(Object.fromEntries(service.senders)).toEqual(games);
  // Signing in a known address again changes no name and is just a way to learn each player's id.
  const names = new Map(
    ['Ann', 'Bob', 'Cat'].map((name) => [service.signIn(`${name}@example.com`, '').player.id, name]),
  );
  // Unlike games, results are not sifted for duplicates by the service, so one sent twice would
  // make this list too long. Guests have none, hence the filter below.
  const results = service.online.results.map(({ match, player }) => [match, names.get(player)]);
  expect(results.sort()).toEqual(
    Object.entries(games)
      .filter(([, player]) => player)
      .sort(),
  );
});
