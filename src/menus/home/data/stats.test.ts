/*
 * Checks the figures behind Home's stats bar and Training Zone, along with the wording of ages and
 * bests. Most cases build a profile and device records from the fixtures, run them through
 * `homeStats`, and compare only the fields at stake. The Training Zone cases pass that result on
 * to `practiceSummary` with the same records, as the doubles rate may fall back on the checkout
 * figure. Times are counted back from the fixed `NOW`, a Wednesday morning, so weeks and streaks
 * come out the same on any day.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { MINUTE_MS } from '../../../common/calendar';
import { ago } from './ago';
import type { DeviceRecords } from './device';
import { daysAgo, device, go, NOW, played, profile } from './fixtures';
import { bestLine, practiceSummary } from './practice';
import { homeStats } from './stats';

const statsOf = (recent: object[], stats = {}, records = device()) => homeStats(profile(recent, stats), '', records);
// Without this the time zone stubbed below would carry over into later tests that work with local
// dates.
afterEach(() => {
  vi.unstubAllEnvs();
});

/**
 * By default the last counted test lies at time 0, long enough ago not to hold back a new one.
 */
const skill = (level: number, score: number, counted = 0) => device({ skill: { level, score, counted } });

it.each([
  [1.4, 'Just now'],
  [1.5, '2m ago'],
  [59.5, '1h ago'],
  [23 * 60, '23h ago'],
  [23.5 * 60, 'Yesterday'],
  [36 * 60, '2 days ago'],
])('%d minutes back is "%s"', (minutes, text) => {
  expect(ago(NOW - minutes * MINUTE_MS, NOW)).toBe(text);
});

describe('the stats bar', () => {
  it('starts from nothing without a profile', () => {
    expect(homeStats(null, '', device())).toMatchObject({
      part: 'Morning',
      avg: 0,
      delta: null,
      level: 1,
      pct: 0,
      checkout: null,
      last10: null,
      streak: 0,
    });
  });

  it('averages the newest ten games with darts, and says how the last one moved that', () => {
    const older = Array.from({ length: 9 }, () => played({ points: 40 }));
    // The game without darts is skipped and the 180 is the eleventh, so ten remain: 90 and nine
    // 40s, 450 in all, average 45. Without the newest the average is 40, hence a delta of 5.
    const stats = statsOf([played({ darts: 0 }), played({ points: 90 }), ...older, played({ points: 180 })]);
    expect(stats).toMatchObject({ avg: 45, delta: 5, avgs: [...older.map(() => 40), 90] });
    expect(statsOf([played()])).toMatchObject({ avg: 60, delta: null });
    expect(statsOf([], { three_dart_avg: '51.5' }).avg).toBe(51.5);
  });

  it('counts wins and losses of matches only, and 180s of this month only', () => {
    // The solo game and the one without a place are no matches. The other three are a win, a third
    // and a second place, so 1–2. The game 20 days back falls in September, and its five 180s stay
    // out.
    const stats = statsOf([
      played({ stats: { players: 1, one_eighties: 2 } }),
      played({ placed: null }),
      played({ stats: {} }),
      played({ placed: 3 }),
      played({ placed: 2, at: daysAgo(20), stats: { players: 2, one_eighties: 5 } }),
    ]);
    expect(stats).toMatchObject({ last10: '1–2', lastN: 3, m180: 2 });
  });

  it.each(['America/New_York', 'Pacific/Auckland'])('begins a month’s 180s at midnight in %s', (zone) => {
    vi.stubEnv('TZ', zone);
    // Local midnight. The zones lie on either side of UTC, where both of these instants share one
    // month: January for New York, December for Auckland. Counting by UTC would give 2 instead of
    // 1.
    const midnight = new Date(2026, 0, 1).getTime();
    const games = [midnight - 1, midnight].map((at) => played({ at, stats: { players: 2, one_eighties: 1 } }));
    expect([midnight - 1, midnight].map((now) => statsOf(games, {}, device({ now })).m180)).toEqual([1, 1]);
  });

  it('works the checkout out from the attempts before it trusts the percentage', () => {
    // 1 of 8 is 12.5 per cent, rounded to 13, and the 90 is ignored.
    expect(statsOf([], { co_hits: 1, co_attempts: 8, checkout_pct: 90 }).checkout).toBe(13);
    expect(statsOf([], { checkout_pct: 33.4 }).checkout).toBe(33);
  });

  // Games and drills share one streak: days 0, 1 and 2 make 3, and the gap at day 3 ends it. Nine
  // hours before eight in the morning is yesterday evening, so that streak still stands; one that
  // ended two days ago is over.
  it.each([
    { games: [0, 2], drills: [1, 4], streak: 3 },
    { games: [9 / 24], drills: [2], streak: 2 },
    { games: [2, 3], drills: [], streak: 0 },
  ])('games $games and drills $drills days ago make a streak of $streak', ({ games, drills, streak }) => {
    const log = drills.map((days) => go('climb', { at: daysAgo(days) }));
    const recent = games.map((days) => played({ at: daysAgo(days) }));
    expect(statsOf(recent, {}, device({ log })).streak).toBe(streak);
  });

  it('shows the level from XP until a Level Test has counted', () => {
    // One point short of the unlock: 899 of 900 is floored to 99 per cent. A Level Test score
    // replaces XP altogether, and 2150 is capped at 100.
    const xp899 = { games_played: 20, games_won: 10, total_points: 7999, one_eighties: 1 };
    expect(statsOf([], xp899)).toMatchObject({ level: 6, pct: 100, skill: false, careerPct: 99 });
    expect(statsOf([], { ...xp899, total_points: 8000 })).toMatchObject({ level: 7, pct: 0, careerPct: 100 });
    expect(statsOf([], xp899, skill(15, 2150))).toMatchObject({ level: 15, pct: 100, skill: true, careerPct: 100 });
  });
});

describe('the Training Zone', () => {
  const summary = (records: DeviceRecords, stats = {}) => practiceSummary(statsOf([], stats, records), records);

  it('compares the darts since Monday with the week before', () => {
    const monday = new Date(2025, 9, 13).getTime();
    // Ten days ago is the Sunday before last week began, so the 999 stay out. An unknown key still
    // counts for darts but cannot be the last drill.
    const log = [
      go('climb', { at: daysAgo(10), darts: 999 }),
      go('climb', { at: monday - 1, darts: 80 }),
      go('rizezev', { at: monday, darts: 50 }),
      go('unknown', { darts: 10 }),
    ];
    expect(summary(device({ log }))).toMatchObject({ darts: 60, dp: -25, lastDrill: { game: 'rizezev' } });
    expect(summary(device({ log: log.slice(2) })).dp).toBeNull();
  });

  it('takes the doubles rate from the last five Lockdowns, else from the checkouts', () => {
    // The entry without a rate is passed over, leaving 10 to 50 as the last five; the 99 is too
    // old.
    const log = [99, 10, 20, 30, 40, undefined, 50].map((pct) => go('lockdown', { pct }));
    expect(summary(device({ log }), { checkout_pct: 12 }).dbl).toBe(30);
    expect(summary(device(), { checkout_pct: 12 }).dbl).toBe(12);
  });

  it.each([
    [skill(5, 680, daysAgo(6 + 1 / 24)), 53, 'Skill level 5 · opens in 1 day'],
    [skill(15, 2150, daysAgo(7)), 100, 'Skill level 15 · take it this week'],
    [device(), 0, 'Not taken yet · sets your level'],
  ])('follows the Level Test (%#)', (records, prog, line) => {
    expect([summary(records).prog, bestLine('leveltest', records)]).toEqual([prog, line]);
  });

  it.each([
    ['lockdown', 64, 'Best 64 darts'],
    ['pairs', 119_600, 'Best 02:00'],
    ['powerplay', 12_345, 'Best 12,345'],
    ['highscore', 1020, 'Best 1,020 in 30'],
    ['trebles', 0, 'Best 0 / 33'],
  ])('words the best of %s', (key, value, line) => {
    // The best's own time is 0, so the "3 days ago" can only come from the log.
    const records = device({ bests: new Map([[key, { value, at: 0 }]]), log: [go(key, { at: daysAgo(3) })] });
    expect(bestLine(key, records)).toBe(`${line} · 3 days ago`);
  });

  it('shows the last result of a drill that has no best of its own', () => {
    const records = device({ log: [go('target99', { text: 'old' }), go('target99', { text: '41 points' })] });
    expect([bestLine('target99', records), bestLine('pairs', records)]).toEqual([
      'Last 41 points · Just now',
      'No best yet',
    ]);
  });
});
