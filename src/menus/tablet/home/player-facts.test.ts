/*
 * Pins the wording and rounding of the player's level, chips, figures, recent games and form
 * chart. Stats go through the real `parseStats`, so a row names only the fields it is about. Games
 * come from the shared fixtures and are dated against their fixed `NOW`, which keeps the day texts
 * stable.
 */
import { expect, it } from 'vitest';
import { parseStats } from '../../../service/player-profile';
import { daysAgo, NOW, played, profile } from '../../home/data/fixtures';
import { figures, formBars, levelLine, playerChips, recentRows } from './player-facts';

/**
 * The title lookup just capitalises the key, so X01 or GOLF in a row shows that the game had no
 * title of its own.
 */
const rowsOf = (...games: object[]) => recentRows(profile(games).recent, (key) => key.toUpperCase(), NOW);
const against = (score: number | null) => ({ players: 2, opponents: [{ name: 'Bob', score }] });

it('says how far the next level is', () => {
  expect(levelLine(parseStats({}))).toBe('Level 1 · 25 XP to level 2');
  expect(levelLine(parseStats({ games_played: 10 }))).toBe('Level 3 · 125 XP to level 4');
});

// One miss in 8 darts is 7 of 8, or 87.5%, rounded to 88%. With no darts at all the rate is a dash
// and not 0%.
it.each([
  [{}, ['New player', 'Stats save as you play']],
  [{ games_played: 1, games_won: 1 }, ['1 game', '– hit rate', '1 win']],
  [{ games_played: 3, total_darts: 8, misses: 1 }, ['3 games', '88% hit rate', '0 wins']],
])('sums up %o in chips', (stats, chips) => {
  expect(playerChips(parseStats(stats))).toEqual(chips);
});

// The word "null" in these texts is a missing value put through the template. In the last row 200
// points with 9 darts make 66.7 per three darts, and 2 of 3 finishes make 67%. The 180s stay empty
// there because no games are counted.
it.each([
  [{}, ['null No darts yet', 'null Finish a 501 leg', 'null None yet', 'null Win a 501 leg']],
  [
    { games_played: 2, three_dart_avg: 41.26, co_attempts: 7, tons: 3 },
    ['41.3 across 2 games', '0% 0 of 7 finishes', '0 0 × 140+ · 3 × 100+', 'null Win a 501 leg'],
  ],
  [
    {
      three_dart_avg: 50,
      f9_darts: 9,
      f9_points: 200,
      co_attempts: 3,
      co_hits: 2,
      highest_checkout: 96,
      best_leg_darts: 18,
    },
    ['50.0 first 9 · 66.7', '67% Best 96', 'null None yet', '18 darts · 501'],
  ],
])('shows a figure only where there is data for it (%#)', (stats, tiles) => {
  expect(figures(parseStats(stats)).map(({ value, line }) => `${value} ${line}`)).toEqual(tiles);
});

// An opponent's score of 0 still prints as 3–0, while null falls back to the average. In golf 30
// against 33 is a win because the placing decides, not the larger score. The fourth game has two
// players but no opponent on record, so it gets the general wording.
it.each([
  [{ title: '501', score: 3, stats: against(0) }, ['W', 'v Bob', '501 · Today', '3–0']],
  [{ placed: 2, score: 1, stats: against(null) }, ['L', 'v Bob', 'X01 · Today', 'avg 60.0']],
  [{ key: 'golf', score: 30, darts: 0, stats: against(33) }, ['W', 'v Bob', 'GOLF · Today', 'avg –']],
  [{ key: 'golf', placed: 2 }, ['2', 'GOLF', '2 players · Today', '2nd']],
  [{ key: 'golf', placed: null, stats: { players: 1 } }, ['–', 'GOLF', 'solo · Today', 'avg 60.0']],
])('words a recent game (%#)', (game, [badge, title, line, score]) => {
  expect(rowsOf(played(game))).toMatchObject([{ badge, title, line, score }]);
});

// Seven hours back is one in the morning, still today; nine hours back is eleven the night before,
// so yesterday. A time in the future counts as today, and from seven days on the date is given.
it.each([
  [-1, 'Today'],
  [7 / 24, 'Today'],
  [9 / 24, 'Yesterday'],
  [1.5, '2 days ago'],
  [6, '6 days ago'],
  [7, '8 Oct'],
])('at eight in the morning, %d days back is "%s" by the calendar', (days, text) => {
  expect(rowsOf(played({ at: daysAgo(days) }))[0]?.line).toBe(`2 players · ${text}`);
});

// With room for two, 180 is dropped before the scale is set, so 40 and 80 are measured against 80.
// Averages of 0 and 15 are measured against 30, which gives 0 and 0.5.
it('charts the newest games oldest first, on a scale of at least 30', () => {
  const bars = (...points: number[]) => formBars(profile(points.map((n) => played({ points: n }))).recent, 2);
  expect(bars(60)).toEqual([]);
  expect(bars(80, 40, 180).map(({ share }) => share)).toEqual([0.5, 1]);
  expect(bars(15, 0).map(({ share }) => share)).toEqual([0, 0.5]);
});
