/*
 * Checks which stored matches are offered for resuming, and with what progress, roster and career.
 * The cases that go through `read` each get a fresh memory store, so nothing carries over between
 * them. The last case fills its own store, because its two `savedMatch` calls must share one.
 */
import { expect, it } from 'vitest';
import { X01_LIVE_KEY, X01_ROSTER_KEY } from '../contract/x01';
import { HOUR_MS } from './calendar';
import { liveRecordKey } from './live-keys';
import { savedMatch } from './saved-match';
import { memoryStore } from './storage';

const summary = { title: '301', unit: 'legs', names: ['Ann', 'Bot'], score: '1–0' };
const laterRoster = [{ name: 'Cy' }];

function read(changes: object, ageHours = 0) {
  const store = memoryStore();
  // Stamped 0, so the `now` passed below is the match's age. A change replaces a whole field, `G`
  // included.
  store.setJson(X01_LIVE_KEY, { at: 0, S: { x01: 301 }, G: { over: false }, summary, ...changes });
  store.setJson(X01_ROSTER_KEY, laterRoster);
  return savedMatch('', store, ageHours * HOUR_MS);
}

it('offers a running match for 48 hours', () => {
  expect(read({}, 47)).toMatchObject({ summary, options: { resume: true, title: '301' } });
  expect(read({}, 48)).toBeNull();
});

it.each([{ G: { over: true } }, { G: null }, { summary: null }, { at: 'now' }])('does not offer %j', (changes) => {
  expect(read(changes)).toBeNull();
});

// The lowest score counts: 1 - 150.5 / 301 is 0.5. 300 left gives about 0.003, raised to 0.08; 2
// left gives 0.99, cut to 0.95.
it.each([
  [[301, 301], 0.4],
  [[301, 300], 0.08],
  [[301, 2], 0.95],
  [[200, 150.5], 0.5],
])('with %j left of 301 the progress is %d', (rem, progress) => {
  expect(read({ G: { rem } })?.progress).toBe(progress);
});

it('resumes with the roster that the match began with, and with the last launch’s only when it kept none', () => {
  const roster = [{ name: 'Ann' }, { name: 'Bot', cpu: 'hard' }];
  expect(read({ roster })?.roster).toEqual(roster);
  expect(read({})?.roster).toEqual(laterRoster);
});

it('a career’s match that was kept in the ordinary one’s place is the career’s, and so is its record', () => {
  const store = memoryStore();
  const career = { id: 'c-1', key: 'plix-career:42' };
  store.setJson(X01_LIVE_KEY, { at: 0, S: { career }, G: {}, summary });
  store.set(liveRecordKey('x01'), 'its darts');
  // This first call already moves both entries to the career's keys, which leaves the ordinary
  // place empty.
  expect(savedMatch('', store, 0)).toBeNull();
  expect(savedMatch(career.key, store, 0)).toMatchObject({ career, options: { resume: true, career } });
  expect([store.get(liveRecordKey('x01')), store.get(liveRecordKey('x01', career.key))]).toEqual([null, 'its darts']);
});
