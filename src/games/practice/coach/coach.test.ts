/*
 * Checks the coach's words against darts placed on the board by hand. A dart is given either as a
 * position in mm from the centre, x to the right and y up, or as the name of a bed. `logOf` turns
 * a list of them into a log, which then goes through the reading of a single visit, the tips for a
 * group or the summary of a day.
 */
import { expect, test } from 'vitest';
import { DAY_MS } from '../../../common/calendar';
import type { Grouping } from '../geometry';
import { visitHabits } from '../log/figures';
import type { Hand } from '../log/log';
import { logOf, NOON, type Thrown } from '../test-darts';
import { daySummary, latestDays } from './day-summary';
import { coachTips, type Throwing } from './tips';
import { ADVICE, readVisit } from './visit';

/**
 * A ready-made fit, so that a visit of three darts can be read without calibrating from a longer
 * log.
 */
const FIT = { sign: 1, offset: Math.PI / 2, error: 0 } as const;
const { low, high, out, across, vert, horiz, reset, slow, same } = ADVICE;
const aimOff = (how: string) => `Your throw repeated, so don't change it: aim ${how}.`;
const thrice = (thrown: Thrown) => [thrown, thrown, thrown];

/**
 * Gives the headline followed by the advice, in one list. The default times leave two seconds
 * between darts, a pace that draws no remark on rhythm.
 */
function reading(aim: string, thrown: Thrown[], hand: Hand = 'right', seconds = [0, 2, 4]) {
  const [first, second, third] = logOf(thrown).darts.map((dart, k) => ({ ...dart, t: (seconds[k] ?? 0) * 1000 }));
  const read = first && second && third && readVisit([first, second, third], aim, hand, FIT);
  return read && [read.h, ...read.tries];
}

// The middle of T20 lies at [0, 103], and the distances follow from that. Three darts at [8, 111]
// are 8 mm right and 8 mm high, √128 or about 11 mm off. At [3.5, 93.5] the drift to the right is
// small beside the 9.5 mm drop, so the headline says just "low". The visit 27 mm low-right
// averages about [21.7, 86.7]. Darts given as beds get vaguer words, "a little left" instead of
// millimetres.
test.each<[string, Thrown[], string[]]>([
  [
    '20',
    [
      [0, 30],
      [0, 100],
      [0, 165],
    ],
    ['Three in 20. That is the throw.', same],
  ],
  ['T20', thrice([8, 111]), ['Tight group, but 11 mm high-right of T20', aimOff('11 mm lower and further left')]],
  ['T20', thrice([3.5, 93.5]), ['Tight group, but 10 mm low of T20', aimOff('10 mm higher')]],
  ['T20', thrice([9, 85]), ['Tight group, but 20 mm low-right of T20', aimOff('20 mm higher'), low]],
  [
    'T20',
    thrice('T5'),
    [
      'Tight group, but a little left of T20',
      aimOff('a touch further right, or shuffle your feet slightly right'),
      across,
    ],
  ],
  [
    'T20',
    [
      [0, 150],
      [0, 120],
      [0, 90],
    ],
    ['Spread up and down, 60 mm top to bottom', vert, high],
  ],
  [
    'T20',
    [
      [-10, 103],
      [20, 103],
      [50, 103],
    ],
    ['Spread side to side, 60 mm across', horiz, out],
  ],
  [
    'T20',
    [
      [0, 103],
      [5, 90],
      [0, 70],
    ],
    ['Third dart dropped 33 mm below the first', reset, low],
  ],
  ['T20', ['T20', 'S20', 'S20'], ['1 of 3 in T20, the rest a little high', high]],
  [
    'T20',
    [
      [20, 70],
      [20, 80],
      [25, 110],
    ],
    ['Visit sat 27 mm low-right', low, out],
  ],
  [
    'T20',
    [
      [0, 85],
      [0, 103],
      [0, 120],
    ],
    ['1 of 3 in T20, well centred', ADVICE.centred],
  ],
  [
    'free',
    [
      [0, 85],
      [0, 95],
      [5, 90],
    ],
    ['Tight visit, all within 10 mm', ADVICE.pickTarget],
  ],
  ['free', ['S20', 'S1', 'MISS'], ['21 scored', ADVICE.keepGoing, ADVICE.wire]],
  ['T20', thrice('MISS'), ['0 scored', ADVICE.keepGoing, vert]],
])('at %s, %j reads %j', (aim, thrown, expected) => expect(reading(aim, thrown)).toEqual(expected));

test('the hand and the rhythm colour the advice', () => {
  // T5 lies to the left of T20: across the body for a right-hander, out to the throwing side for a
  // left-hander.
  expect(reading('T20', thrice('T5'), 'left')?.at(-1)).toBe(out);
  const t20: Thrown = [0, 103];
  // Gaps of 1 and 2 seconds read as hurried; on the next line, gaps of 2 and 6 read as a pause.
  expect(reading('T20', thrice(t20), 'right', [0, 1, 3])?.slice(1)).toEqual([same, slow]);
  expect(reading('T20', thrice(t20), 'right', [0, 2, 8])?.slice(1)).toEqual([same, ADVICE.pause]);
  // A tap comes at the hand's pace.
  expect(reading('T20', [t20, t20, 'T20'], 'right', [0, 1, 8])?.slice(1)).toEqual([same]);
  // What flew past the board is a miss once the darts are pulled.
  const missed = logOf([t20, t20, 'MISS']).darts.map((dart) => ({ ...dart, src: 'board' as const }));
  // The gap before the miss is left out, since its time is that of pulling the darts and not of
  // the throw.
  expect(visitHabits(missed).gaps).toEqual([2]);
});

/**
 * These score 60, 20 and 1, so the third dart falls far behind the first.
 */
const FALLING: Thrown[] = [
  [0, 103],
  [0, 130],
  [40, 130],
];
/**
 * Five visits give each place in the visit the five darts that the tip on the third dart asks for,
 * and ten gaps, above the six needed for rhythm.
 */
const visits = (gapMs: number, thrown = FALLING) => visitHabits(logOf(Array(5).fill(thrown).flat(), { gapMs }).darts);

// A `cy` of 91 is 12 mm under the aim at 103. With `n` at 9 four tips apply, and the one for
// sitting 9 mm left is cut by the limit of three. The last gaps average 2.3 s, too slow for
// rushing, but the single 9 makes them uneven.
test.each<[Partial<Grouping> | null, Partial<Throwing>, string[]]>([
  [null, {}, ['Throw at least 15 darts at one target']],
  [{}, {}, ['Nothing stands out']],
  [{ cx: 10, cy: 91, sd: 9 }, {}, ['Your group sits 12 mm low', 'Your group sits 10 mm right']],
  [{ cx: 10, cy: 91, sd: 9 }, { target: 'free' }, ['Tight grouping, 9 mm']],
  [
    { n: 9, sdy: 30, cx: -9, cy: 120 },
    {},
    ['6 more darts for sharper tips', 'Your darts spread up and down', 'Your group sits 17 mm high'],
  ],
  [
    { sdx: 30 },
    { habits: visits(1000) },
    ['Your darts spread side to side', 'Your third dart drops off', 'You may be rushing'],
  ],
  [{}, { habits: visits(1000, thrice('S20')) }, ['Nothing stands out']],
  [{}, { habits: { places: [], gaps: [1, 1, 1, 1, 1, 9] } }, ['Your rhythm varies a lot']],
])('the group %j with %j gets the tips %j', (figures, more, titles) => {
  // The base group sits on T20 with an even spread and sets off no tip; a case overrides just the
  // figures it is about.
  const group = figures && { n: 20, cx: 0, cy: 103, sd: 20, sdx: 14, sdy: 14, ...figures };
  const tips = coachTips({ target: 'T20', hand: 'right', group, habits: visitHabits([]), measured: true, ...more });
  expect(tips.map(({ title }) => title)).toEqual(titles);
});

test('a day is boiled down by target', () => {
  // The darts at T20 score 60, 60, 20, 20 and 60: 220 over five darts is 132 per three, and with
  // the free miss 220 over six is 110.
  const atTarget = logOf(
    [
      [0, 103],
      [0, 103],
      [0, 93],
      [0, 113],
      [0, 103],
    ],
    { aim: 'T20' },
  );
  // A visit number of its own makes the miss a first dart, so first darts average (60 + 20 + 0) /
  // 3 = 26.7.
  const free = logOf(['MISS'], { from: NOON + 100_000 }).darts.map((dart) => ({ ...dart, v: 3 }));
  // Yesterday's note is there to be left out of the summary.
  const c3log = [NOON - DAY_MS, NOON].map((t) => ({ t, h: `at ${t}`, tries: [] }));
  expect(daySummary({ ...atTarget, darts: [...atTarget.darts, ...free], c3log }, '2025-03-03')).toEqual({
    darts: 6,
    minutes: 2,
    avg3: 110,
    treble_pct: 50,
    double_pct: 0,
    bull_pct: 0,
    off_scoring_pct: 17,
    dart_avg: [26.7, 60, 20],
    rhythm_s: 2,
    hand: 'right',
    arm: null,
    visit_notes: [`at ${NOON}`],
    board: { not_registered: 0, misread: 0, bounce_outs: 0, no_reads: 0 },
    targets: {
      T20: { darts: 5, hits: 3, hit_pct: 60, avg3: 132, n: 5, cx: 0, cy: 103, sd: 6.3, sdx: 0, sdy: 6.3 },
      free: { darts: 1, hits: null, hit_pct: null, avg3: 0 },
    },
  });
});

test('the account is sent the latest fourteen days, oldest first', () => {
  // One dart a day for sixteen days: the two oldest days fall away.
  const days = latestDays(logOf(Array(16).fill('S1'), { gapMs: DAY_MS })).map(({ day }) => day);
  expect([days.length, days[0], days.at(-1)]).toEqual([14, '2025-03-05', '2025-03-18']);
});
