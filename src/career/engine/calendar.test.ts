/*
 * Checks Real Career's calendar with fixed times in place of a clock: which week a time falls in,
 * when a match is open, and what happens to events that were missed. The engine takes the time as
 * an argument on every call, so a test moves on by passing a later one to the same state.
 */
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS, WEEK_MS } from '../../common/calendar';
import type { CareerState } from '../state';
import { weekOf, windowOf } from './calendar';
import { summary } from './player';
import { finish } from './result';
import { eventOfRound } from './stages';
import { engine, playNext, result, skipStory } from './test-kit';

/**
 * Nine and a half days after SEASON_EPOCH, so in week 1; MONDAY is 14 days after it, the first
 * moment of week 2.
 */
const WEDNESDAY = Date.UTC(2026, 11, 2, 12);
const MONDAY = Date.UTC(2026, 11, 7);

function realCareer(startTier = 0): CareerState {
  const state = engine.create({ mode: 'real', startTier }, WEDNESDAY);
  skipStory(state);
  return state;
}

test('weeks begin on Mondays, UTC', () => {
  // The last time lies three days before the epoch, and rounding down makes that week -1, not 0.
  expect([WEDNESDAY, MONDAY - 1, MONDAY, Date.UTC(2026, 10, 20)].map(weekOf)).toEqual([1, 1, 2, -1]);
});

test('one event opens each week, and the next one has to be waited for', () => {
  const state = realCareer();
  expect(windowOf(state.run, 0)).toEqual({ week: 1, open: MONDAY - WEEK_MS, close: MONDAY });
  expect(engine.next(state, WEDNESDAY)).toMatchObject({ kind: 'match', closes: MONDAY, week: 1 });
  playNext(state, true, WEDNESDAY);
  expect(engine.next(state, WEDNESDAY)).toEqual({ kind: 'wait', opens: MONDAY, week: 2, event: 1 });
  expect(engine.next(state, MONDAY)).toMatchObject({ kind: 'match', round: 1 });
  // A window's close is no longer part of it, so event 1 has just been missed.
  expect(engine.next(state, MONDAY + WEEK_MS)).toEqual({ kind: 'catchup' });
});

test('Dart School’s matches fall on four weeks', () => {
  const state = realCareer(2);
  expect(state.run.weeks).toEqual([1, 2, 3, 4]);
  // The six matches are rounds 0 to 5; round 6, past the end, stays with the last event.
  expect([0, 1, 2, 3, 4, 5, 6].map((round) => eventOfRound(2, round))).toEqual([0, 0, 1, 1, 2, 3, 3]);
  playNext(state, true, WEDNESDAY);
  // Round 1 shares event 0 with round 0, so there is no wait.
  expect(engine.next(state, WEDNESDAY).kind).toBe('match');
});

test('a match that ends after its window has closed counts, and can still be shown', () => {
  const state = realCareer();
  const { id = '', match } = engine.begin(state, MONDAY - HOUR_MS) ?? {};
  expect(engine.next(state, MONDAY + HOUR_MS).kind).toBe('catchup');
  expect(engine.pendingMatch(state)).toEqual(match);
  expect(engine.applyResult(state, result(id, true, 3), MONDAY + HOUR_MS)).toBe(true);
  expect(state.matches).toMatchObject([{ won: true, coins: 20, at: MONDAY + HOUR_MS }]);
});

test('missed events are withdrawals, also of a match that was begun and left', () => {
  const state = realCareer();
  playNext(state, true, WEDNESDAY);
  engine.begin(state, MONDAY);
  // This is a Tuesday in week 4: weeks 2 and 3 are lost, each dated at the close of its window,
  // and round 3 is open.
  finish(engine.catchUp(state, MONDAY + 2 * WEEK_MS + DAY_MS));
  expect(state.pending).toBeNull();
  expect(state.matches.map(({ wo, coins, at }) => [wo, coins, at])).toEqual([
    [false, 20, WEDNESDAY],
    [true, 0, MONDAY + WEEK_MS],
    [true, 0, MONDAY + 2 * WEEK_MS],
  ]);
  expect(engine.next(state, MONDAY + 2 * WEEK_MS + DAY_MS)).toMatchObject({ kind: 'match', round: 3 });
  // Week 54 is 52 + 2, so season 2, with its weeks counted from 0. The two withdrawals count as
  // played.
  expect(summary(state, MONDAY + 52 * WEEK_MS)).toMatchObject({ season: 2, week: 2, played: 3 });
});

test('after a year away the career goes on in this week’s event', () => {
  for (const tier of [0, 3]) {
    const state = realCareer(tier);
    const back = WEDNESDAY + 365 * DAY_MS;
    finish(engine.catchUp(state, back));
    expect(state.matches.every(({ wo }) => wo)).toBe(true);
    // The player is back in week 53, so weeks 1 to 52 were missed: six runs of 8 events, and 4
    // events of the seventh.
    expect(state.matches).toHaveLength(52);
    expect(state.history.map(({ outcome }) => outcome)).toEqual(Array(6).fill('replay'));
    expect(state).toMatchObject({ stage: tier, coins: 0, champion: false });
    skipStory(state);
    expect(engine.next(state, back)).toMatchObject({ kind: 'match', attempt: 7, round: 4 });
  }
});
