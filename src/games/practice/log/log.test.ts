/*
 * Checks the practice log from raw input to export. Input goes through `parse` into a dart,
 * `entryFor` turns that into a log entry with its visit, and `apply` adds it to the log. The later
 * tests read such logs back as summaries, day rows and CSV lines. Times are offsets from the fixed
 * `NOON` or plain numbers, so no result hangs on when the tests run. Logs are not changed in
 * place: `apply` returns a new one, so a test can compare before and after.
 */
import { expect, test } from 'vitest';
import { dayKey } from '../../../common/calendar';
import { shotLabel } from '../../../common/dart';
import { fullLog, logOf, NOON } from '../test-darts';
import { onLatestDay } from './days';
import { summary, timeText } from './figures';
import { apply, type BoardEvent, claimableNoRead, entryFor, LOG_LIMIT } from './log';
import { parse } from './parse';
import { csvOf, dayRows } from './tables';

const T20 = { segment: 20, multiplier: 3 };

// Every input in a row must give the same label. A multiplier of 0 counts as a single, because the
// dialect falls back to 1. "constructor" has to be no dart, although plain objects inherit a
// property of that name.
test.each<[string | null, unknown[]]>([
  ['T20', [' t20', 'T20X', { segment: '20', multiplier: '3' }]],
  ['S20', ['20', { number: 20 }, { segment: 20, multiplier: 0 }]],
  ['BULL', ['D25', 'T25', 'dbull', '50', { number: 50 }]],
  ['25', ['25', 'S25', 'OB', { segment: 25 }]],
  ['MISS', ['D0', '0', 'm', { segment: 0, multiplier: 3 }, { segment: 'x' }]],
  [null, [null, 20, 'T21', 'X20', 'constructor', { segment: 21 }, { segment: 20, multiplier: 4 }]],
])('%s is read from %j', (label, inputs) => {
  // `dart &&` passes null through, so the last row compares null with null instead of asking for
  // the label of nothing.
  expect(inputs.map(parse).map((dart) => dart && shotLabel(dart))).toEqual(inputs.map(() => label));
});

// The pause limit is inclusive and runs from the previous dart, not from the visit's first. At
// 12,000 ms the third dart is 24 s after the first and still 1.3; the fourth opens visit 2 because
// the visit is full. One ms more and each dart opens its own visit.
test.each([
  [12_000, '1.1 1.2 1.3 2.1'],
  [12_001, '1.1 2.1 3.1 4.1'],
])('darts %i ms apart fall into the visits %s', (gapMs, visits) => {
  const { darts } = logOf(['S1', 'S1', 'S1', 'S1'], { gapMs });
  expect(darts.map(({ v, k }) => `${v}.${k}`).join(' ')).toBe(visits);
});

test('a full log drops its oldest dart, and its oldest event on its own', () => {
  const full = fullLog(NOON, 1000);
  const thrown = apply(full, { type: 'dart', dart: entryFor(full, T20, NOON + 1) });
  expect([thrown.darts.length, thrown.darts[0], thrown.ev[0]]).toEqual([LOG_LIMIT, full.darts[1], full.ev[0]]);
  // This goes on from `thrown`, whose events were still complete: the two lists are capped
  // separately, so only an event can push out an event.
  const { ev } = apply(thrown, { type: 'event', event: { t: NOON, k: 'gap' } });
  expect([ev.length, ev[0]]).toEqual([LOG_LIMIT, full.ev[1]]);
});

test('what the coach said of a visit goes with its last dart', () => {
  const log = logOf(['T20', 'T20', 'T20']);
  // A reading belongs to a dart by equal time. The first lies 1 ms before noon and matches none,
  // so the take-back must leave it.
  const readings = [NOON - 1, log.darts[2]?.t ?? 0].map((t) => ({ t, h: '180 scored', tries: [] }));
  const read = readings.reduce((before, reading) => apply(before, { type: 'reading', reading }), log);
  expect(apply(read, { type: 'take-back' }).c3log).toEqual([readings[0]]);
});

test('a board field is counted whatever its name', () => {
  const log = logOf([]);
  // `JSON.parse` makes "__proto__" an ordinary own key, whereas an object literal would set the
  // prototype. The counts survive because they are kept in a Map and written back with
  // `Object.fromEntries`.
  const change = {
    type: 'dart',
    dart: entryFor(log, T20, NOON),
    raw: JSON.parse('{"constructor":1,"__proto__":2}'),
  } as const;
  expect(JSON.stringify(apply(apply(log, change), change).rawKeys)).toBe('{"constructor":2,"__proto__":2}');
});

// The search runs from the newest event back and stops at the first that is too old or is an
// unclaimed no-read. A takeout or a claimed no-read is stepped over, so both lists claim index 0.
// In the last row the age is exactly 10,000 ms, which already counts as old.
test.each<[BoardEvent[], number | null]>([
  [
    [
      { t: 1000, k: 'noread' },
      { t: 9000, k: 'takeout' },
    ],
    0,
  ],
  [
    [
      { t: 1000, k: 'noread' },
      { t: 2000, k: 'noread', used: true },
    ],
    0,
  ],
  [[{ t: 1000, k: 'noread', used: true }], null],
  [[{ t: 0, k: 'noread' }], null],
])('a bounce-out at 10 s, after %j, claims %s', (events, index) => {
  expect(claimableNoRead(events, 10_000)).toBe(index);
});

test('a summary leaves rests out of the time, and bounce-outs out of the score', () => {
  const first = logOf(['T20', 'D10', 'BULL', '25'], { gapMs: 20_000 });
  const bounce = entryFor(first, T20, NOON + 180_000, 'bounce');
  const events = (['noreg', 'misread', 'misread', 'undo', 'gap'] as const).map((k) => ({ t: NOON, k }));
  // The score is 60 + 20 + 50 + 25 + 0 = 155 over 5 darts, so 155 / 5 × 3 = 93. The bounce counts
  // as a dart and a miss but scores nothing. Three gaps of 20 s give the 60,000 ms; the long wait
  // before the bounce is left out.
  expect(summary([...first.darts, bounce], events)).toEqual({
    n: 5,
    avg3: 93,
    t: 1,
    d: 1,
    bull: 2,
    miss: 1,
    bounce: 1,
    ms: 60_000,
    pace: 5,
    noreg: 1,
    mis: 2,
    noread: 0,
    takeout: 0,
    gap: 1,
  });
  expect(summary(logOf(['S1', 'S1'], { gapMs: 30_000 }).darts).pace).toBeNull();
  // Seconds are cut, not rounded: 725,900 ms is 12 min 5.9 s and reads 12:05. From 67 minutes the
  // text has hours.
  expect([0, 725_900, 4_020_000].map(timeText)).toEqual(['0:00', '12:05', '1:07h']);
});

test('a day runs from local midnight to local midnight', () => {
  // Months count from 0, so this is 30 March 2025, when clocks go forward in the EU. There the day
  // has 23 hours, so `next` is built from a date, not by adding 24 hours.
  const midnight = new Date(2025, 2, 30).getTime();
  const next = new Date(2025, 2, 31).getTime();
  const times = [midnight - 1, midnight, next - 1, next].map((t) => ({ t }));
  expect(onLatestDay(times, dayKey(midnight))).toEqual(times.slice(1, 3));
});

test('the daily log prefers the device’s days to the account’s, newest first', () => {
  const log = apply(logOf(['T20', 'S20']), { type: 'event', event: { t: NOON, k: 'noreg' } });
  const rows = dayRows(log, [
    { day: '2025-03-02', summary: {} },
    { day: '2025-03-03', summary: { darts: 99 } },
    { day: '2025-03-04', summary: { minutes: 7, darts: 30, avg3: 45, treble_pct: 0, board: { misread: 2 } } },
  ]);
  // 3 March is known to both, and the device's row wins over the account's 99 darts. A stored
  // share of 0 reads 0%, while a missing one reads as a dash.
  expect(rows.map((row) => row.join('|').replace(',', ''))).toEqual([
    'Tue 4 Mar ☁|7m|30|45.0|0%|–|–|0|0|2',
    'Mon 3 Mar|0:02|2|120.0|50%|0%|0%|0|1|0',
    'Sun 2 Mar ☁|0m|0|–|–|–|–|0|0|0',
  ]);
});

test('the CSV keeps an angle of 0, and no field that a dart brings can break a line', () => {
  // The ring and source are not accepted values: the ring column stays empty and the source falls
  // back to "board". Only `rho` has to be above 0 for the position to be kept, so an angle of 0
  // survives.
  const dart = parse({ segment: 6, ring: 'a,b', src: '=cmd', pos: { rho: 135.04, theta: 0 } });
  const lines = csvOf([entryFor(logOf([]), dart ?? T20, NOON)]).split('\n');
  expect(lines.slice(1)).toEqual([`${new Date(NOON).toISOString()},2025-03-03,1,1,6,1,,6,board,,free,135,0`]);
});
