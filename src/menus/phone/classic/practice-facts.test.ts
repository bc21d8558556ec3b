/*
 * Pins down the practice figures with log entries placed a number of days before a fixed Wednesday
 * evening, so the results don't depend on the day the tests run.
 */
import { expect, it } from 'vitest';
import type { PracticeLogEntry } from '../../../common/practice-store';
import { goFigure, practiceWeek, sparkline } from './practice-facts';

/** A Wednesday. */
const NOW = new Date(2026, 11, 23, 20).getTime();
/**
 * `at` comes after the spread, so an override in `more` can't move an entry away from noon on its
 * day.
 */
const go = (game: string, daysAgo: number, more: Partial<PracticeLogEntry> = {}): PracticeLogEntry => ({
  game,
  darts: 30,
  result: 1,
  pb: false,
  secs: 0,
  text: '',
  ...more,
  at: new Date(2026, 11, 23 - daysAgo, 12).getTime(),
});

it('counts the week from Monday, against the one before', () => {
  const log = [
    go('climb', 7, { darts: 100 }),
    go('climb', 3),
    go('climb', 2, { pb: true }),
    go('pairs', 1, { darts: 60 }),
  ];
  // Sunday's 30 darts and the 100 of the Wednesday before make 130 last week. Monday and Tuesday
  // make 90, and (90 - 130) / 130 is -31%. The streak runs from Sunday to Tuesday, though today
  // has no entry yet.
  expect(practiceWeek(log, NOW)).toMatchObject({ darts: 90, change: -31, bests: 1, streak: 3, line: '90 darts' });
  expect(practiceWeek(log, NOW).days.map(({ share }) => share)).toEqual([0.5, 1, 0.04, 0.04, 0.04, 0.04, 0.04]);
  expect(practiceWeek([go('climb', 0, { secs: 7190 })], NOW)).toMatchObject({ change: null, line: '2h 0m practised' });
});

it.each<[string, Partial<PracticeLogEntry>, [string, string]]>([
  ['pairs', { result: 119_700 }, ['2:00', 'time']],
  ['bobs27', { text: 'Bust on D4', result: 0 }, ['Bust', 'bob’s 27']],
  ['bobs27', { text: '1,212', result: 1212 }, ['1,212', 'points']],
  ['climb', { result: 0 }, ['—', 'highest']],
  ['practice', { darts: 45 }, ['45', 'darts']],
])('%s %o reads %o', (game, more, figure) => {
  expect(goFigure(go(game, 0, more))).toEqual(figure);
});

it('draws a better result taller, also where lower is better', () => {
  const of = (game: string, ...results: number[]) =>
    sparkline(
      game,
      results.map((result) => go(game, 0, { result })),
    );
  expect(of('highscore', 100, 50)).toEqual([1, 0.2]);
  expect(of('lockdown', 100, 50)).toEqual([0.2, 1]);
  expect(of('bullrun', 3, 3)).toEqual([1, 1]);
});
