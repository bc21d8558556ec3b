/*
 * Plays the drills through init, reduce and result with scripts of shot labels, and compares the
 * states they end in. CASES checks single rules part of the way through a go, and its Record type
 * asks for an entry for each drill key. WHOLE_GOES holds complete goes, whose last word must be
 * the action that ends them. The tests after the suite for each drill cover what a script cannot
 * easily reach: the choice between readings, a hand-made state, the clock and the random draw.
 */
import { describe, expect, it } from 'vitest';
import { dart, darts } from '../../../../tests/kit/darts';
import { range } from '../../../common/numbers';
import { clock } from '../../../common/wording';
import { type BullRun, left } from './bullrun';
import type { DrillOptions } from './frame';
import { bestReading, DRILL_KEYS, type DrillKey, type DrillState, init, reduce, result } from './index';
import type { RandomCheckout } from './randomco';

/** Shot labels, ">" for Next visit, and "@9" to set the time to 9 s. */
function play(game: DrillKey, script: string, opts: DrillOptions = {}): DrillState {
  // The go starts at 0 ms, so the "@" times of a script are also times since its start.
  let state = init(game, opts);
  let at = 0;
  // The helpers below pad their text with spaces, and the filter drops the empty words that come
  // of it.
  for (const word of script.split(' ').filter(Boolean)) {
    if (word.startsWith('@')) at = Number(word.slice(1)) * 1000;
    else state = reduce(state, word === '>' ? { type: 'next', at } : { type: 'dart', dart: dart(word), at });
  }
  return state;
}

/**
 * Three misses fill a visit, and reduce closes it by itself, so no ">" is needed. One put after it
 * would be refused, as the visit is empty by then.
 */
const blank = (visits: number) => ' MISS MISS MISS '.repeat(visits);
/**
 * Writes one piece of script for each number: each([17, 16], (n) => `D${n} >`) gives "D17 > D16
 * >".
 */
const each = (numbers: number[], visit: (n: number) => string) => ` ${numbers.map(visit).join(' ')} `;
/**
 * With the label of a single dart, this is one full visit.
 */
const thrice = (label: string) => ` ${label} `.repeat(3);
/**
 * The single, double and treble of a number in one visit, which is a crown in the level test.
 */
const shanghai = (n: number) => `S${n} D${n} T${n}`;
/**
 * Names the kinds of event and leaves out their details. toMatchObject lets an event carry more
 * fields, but a list must match in length and order, so an extra event fails the case.
 */
const events = (...names: string[]) => names.map((t) => ({ t }));

/**
 * The expected object names just the fields that matter to the case; the other fields of the state
 * go unchecked.
 */
type Case = [what: string, script: string, expected: object, opts?: DrillOptions];

// biome-ignore format: a case a line
const CASES: Record<DrillKey, Case[]> = {
  lockdown: [
    ['one hit moves on without locking', 'S20 D20 T20', { idx: 1, safe: null, tally: { thrown: 3, hit: 1 } }],
    ['a blank visit drops to the locked double', `D20 > D19 D19 > D18 > ${blank(1)}`, { idx: 1, events: [{ t: 'drop', to: 1, from: 3 }] }],
    ['or to D20 without one', `D20 > D19 > ${blank(1)}`, { idx: 0 }],
    ['lock on 1 locks every hit', 'D20 > D19 >', { safe: 1, events: events('lock', 'advance') }, { lock: '1' }],
    ['nine darts are three visits', `D20 > ${blank(2)}`, { idx: 1, events: [{ t: 'again', left: 1 }] }, { per: 9 }],
    ['the third of which drops', `D20 > ${blank(3)}`, { idx: 0, tries: 0 }, { per: 9 }],
    ['other settings fall back to Expert', '', { per: 3, lock: 2 }, { per: 4, lock: [1] }],
  ],
  climb: [
    ['three darts bank the number', 'T20 T11 D14', { target: 122, banked: 121, threeDart: 1, used: 0 }],
    ['four do not', 'T20 S1 S20 D20', { target: 122, banked: null, highest: 121 }],
    ['a failure drops to the banked number', `T15 D8 ${blank(1)} T10 D16 ${blank(2)}`, { target: 61, highest: 62 }, { start: 61 }],
    ['a bust goes back to the visit’s start and spends no more darts', 'S20 S1 MISS S20 S20', { rem: 40, used: 5, visit: [] }, { start: 61 }],
    ['the allowance can run out within a visit', 'T20 MISS MISS MISS MISS MISS', { done: [{ t: 61, ok: false, darts: 6 }], visit: [] }, { start: 61 }],
    ['Next visit spends its darts', 'S1 > S1 >', { used: 6, darts: 2, rem: 119 }, { allowed: 9 }],
    ['fifteen attempts end it', blank(30), { over: true, events: events('fail', 'session') }],
  ],
  bullrun: [
    ['one blank visit ends a plain run', '25 > T20 >', { streak: 25, endedBy: 'miss', events: events('runover') }],
    ['the third life ends it', `BULL > ${blank(3)}`, { best: 50, events: [{ t: 'runover' }, { t: 'life', lives: 0 }, { t: 'session', why: 'lives' }] }, { end: 'lives' }],
    ['a milestone is announced', thrice('BULL').repeat(2), { events: [{ t: 'milestone', at: 300, name: '300 Club' }] }],
    ['but only once a go', `${thrice('BULL').repeat(2)} MISS > ${thrice('BULL').repeat(2)}`, { streak: 300, events: [] }, { end: 'lives' }],
    ['a late dart ends it uncounted, with its visit', '@60 BULL > @359 BULL @360 BULL', { best: 50, darts: 2, endedBy: 'time', endedAt: 360_000 }, { end: 'timer' }],
    ['ten minutes outlast five', 'BULL @599 BULL BULL', { streak: 150, over: false }, { end: 'timer', mins: 10 }],
  ],
  powerplay: [
    ['the load multiplies the next visit', 'T7 D7 MISS T20 T20 T20', { scores: [900], idx: 1, step: 1, mult: 0 }],
    ['no load scores nothing and skips that visit', 'T8 >', { scores: [0], idx: 1, step: 1, events: events('zero') }],
  ],
  pairs: [
    ['one dart is no mark, two are one', 'S20 > D20 T20 S1', { marks: [1, 0, 0, 0, 0, 0] }],
    ['marks stop at three', thrice('S20').repeat(2), { idx: 1, marks: [3, 0, 0, 0, 0, 0] }],
  ],
  leveltest: [
    ['a Triple Crown', 'S10 D10 T10', { score: 160, crowns: 1, parts: [160, 0, 0] }],
    ['a ring of another number makes none', 'S10 D10 T11', { score: 30, crowns: 0 }],
    ['part 2 moves on dart by dart, never on Next visit', `${blank(6)} D1 > S2 D3`, { part: 2, idx: 3, parts: [0, 100, 0] }],
    ['its bull closes the visit, the outer for 25', `${blank(6)} MISS > ${blank(6)} MISS 25`, { part: 3, idx: 0, score: 25, visit: [] }],
  ],
  bobs27: [
    ['hits add, a blank takes off once', 'D1 S1 D1 MISS >', { score: 27, rounds: [{ delta: 4 }, { delta: -4 }] }],
    ['blanks from the start bust at D5', blank(5), { score: -3, bustAt: 'D5', over: true }],
  ],
  bigdoubles: [
    ['a later hit scores 50 once', 'MISS D4 D4', { scores: [50] }],
    ['a free dart in the double scores its face', 'D4 D4 S1', { scores: [59], free: false }],
  ],
  switchblade: [['each dart has its own target', 'T20 > T19 S20 T19', { scores: [60, 77] }]],
  highscore: [['given-up darts count against the limit', 'T20 T20 T20 T20 D20 >', { used: 6, darts: 5, tons: 2, max180: 1 }]],
  target99: [
    ['rings count 1, 2, 3', 'S20 D20 T20 T1', { score: 6, hits: 3 }],
    ['trebles only', 'S5 D5 T5', { score: 1 }, { num: 5, mode: 'trebles' }],
    ['the bull has no treble', '25 BULL', { mode: 'all', score: 3 }, { num: 25, mode: 'trebles' }],
    ['its double is the bullseye', '25 BULL', { score: 1 }, { num: 25, mode: 'doubles' }],
  ],
  trebles: [['only the round’s treble counts', 'T10 S10 T11 T11', { per: [1], score: 2 }]],
  // Seed 1 begins with 33, 41 and 71.
  randomco: [
    ['a double finishes', 'S1 D16', { results: [true], rem: 41, events: [{ t: 'checkout', target: 33, darts: 2 }] }, { seed: 1 }],
    ['leaving 1 busts', 'D16', { results: [false], events: events('bust', 'fail') }, { seed: 1 }],
    ['a source of its own goes before the seed', 'MISS >', { rem: 59 }, { seed: 1, rng: () => 0.99 }],
    ['so does 0 without a double', 'T11', { results: [false] }, { seed: 1 }],
  ],
  assessment: [
    ['round 1 follows the average, given-up darts included', 'T20 > S20', { parts: [60, 0, 0, 0], used: 4 }],
    ['a bust ends one attempt, and the next starts afresh', `${blank(20)} S5 S20 S9`, { round: 3, att: 1, rem: 16, grid: [[0], [], [], [], [], []] }],
  ],
};

/**
 * Two darts each, the second on a double: they take out 25, 42, 48, 56, 65 and 72. The whole
 * assessment go plays each of them three times in a row.
 */
const FINISHES = ['S9 D8', 'S10 D16', 'S8 D20', 'S16 D20', 'T11 D16', 'T16 D12'];

// biome-ignore format: a case a line
const WHOLE_GOES: [DrillKey, script: string, value: number, text: string, opts?: DrillOptions][] = [
  ['lockdown', `${each(range(1, 20).reverse(), (n) => `D${n} >`)} 25 BULL`, 22, '22 darts'],
  ['climb', `T20 T11 D14 ${blank(28)}`, 121, 'Highest 121'],
  ['climb', blank(30), 0, 'No checkout'],
  ['bullrun', 'BULL 25 MISS MISS >', 75, 'Streak 75'],
  ['powerplay', each(range(7, 12), (n) => thrice(`T${n}`) + thrice('T20')), 9720, '9,720 points'],
  ['pairs', `@10 ${each([20, 19, 18, 17, 16], (n) => thrice(`S${n}`).repeat(2))} S15 S15 S15 S15 S15 @75.4 >`, 65_400, '01:05'],
  ['leveltest', `${each(range(10, 15), shanghai)} ${each(range(1, 20), (n) => `D${n}`)} BULL ${each(range(15, 20), shanghai)}`, 3330, '3330 points'],
  ['bobs27', each(range(1, 20), (n) => thrice(`D${n}`)) + thrice('BULL'), 1437, '1437 points'],
  ['bobs27', blank(5), 0, 'Bust at D5'],
  ['bigdoubles', each([4, 8, 10, 12, 16, 18, 20], (n) => `D${n} T20 T20`), 1190, '1190 points'],
  ['switchblade', `${blank(6)} S20 MISS BULL`, 70, '70 points'],
  ['highscore', 'S20 > '.repeat(5), 100, '100 in 15 · 20.0 avg', { darts: 15 }],
  ['target99', 'D16 > '.repeat(11), 11, '11 points · D16 · 33 darts', { num: 16, darts: 33, mode: 'doubles' }],
  ['trebles', each(range(10, 20), (n) => thrice(`T${n}`)), 33, '33 / 33 trebles'],
  ['randomco', `S1 D16 ${'MISS > '.repeat(29)}`, 1, '1 / 30 checkouts', { seed: 1 }],
  ['assessment', [thrice('T20').repeat(10), each([2, 4, 8, 10, 12, 14, 16, 18, 20], (n) => thrice(`D${n}`)), thrice('BULL'), ...FINISHES.map(thrice), each(range(15, 20), (n) => thrice(`T${n}`))].join(' '), 282, '282 points'],
];

// The keys come from the index, so a drill added there gets this suite and needs its own entries
// in CASES and WHOLE_GOES.
describe.each(DRILL_KEYS)('%s', (game) => {
  // The rest of a case is packed into one array, so that each row has two arguments: the name,
  // which fills the title, and the data. Options left out arrive as undefined, and play then uses
  // its default of none.
  it.each(CASES[game].map(([what, ...rest]) => [what, rest] as const))('%s', (_, [script, expected, opts]) => {
    expect(play(game, script, opts)).toMatchObject(expected);
  });

  it('ends with its last action and no sooner', () => {
    // Some drills have more than one go here, such as the climb with and without a checkout. A
    // drill without a go would run none of the checks in this loop.
    for (const [, script, value, text, opts] of WHOLE_GOES.filter(([key]) => key === game)) {
      const ended = play(game, script, opts);
      expect([ended.over, result(ended)]).toMatchObject([true, { value, text }]);
      // Takes the last word off and expects the go to be still open. The trailing spaces must be
      // cut first, or the pattern would find no word at the end: "S20 > " becomes "S20 >" and then
      // "S20 ".
      expect(play(game, script.trimEnd().replace(/\S+$/, ''), opts).over).toBe(false);
      // toBe asks for the very same object, not an equal one: a go that is over takes no more
      // darts.
      expect(reduce(ended, { type: 'dart', dart: dart('T20'), at: 1 })).toBe(ended);
    }
  });

  it('refuses an empty Next visit and an idle tick, and never changes the state it is given', () => {
    // The option is there for the Bull Run, whose clock makes the tick below worth trying.
    const state = init(game, { end: 'timer' });
    // A deep copy, taken before any action, to compare with at the end.
    const copy = structuredClone(state);
    expect(reduce(state, { type: 'next', at: 1 })).toBe(state);
    // The time is far beyond any limit, yet the Bull Run clock has not started without a dart, so
    // there is nothing to end. Drills without a tick rule refuse the action in apply.
    expect(reduce(state, { type: 'tick', at: 1e9 })).toBe(state);
    // A dart with multiplier 0 is a miss whatever its segment, and the visit must hold it as
    // segment 0. This is also the one action here that is accepted.
    expect(reduce(state, { type: 'dart', dart: { segment: 20, multiplier: 0 }, at: 1 }).visit).toEqual([
      { d: { segment: 0, multiplier: 0 }, v: 0 },
    ]);
    // Comes last, after the accepted dart, since that is the step that would show a rule writing
    // to the caller's state.
    expect(state).toEqual(copy);
  });
});

// The last column is an index into the readings, from 0. In the pairs S20 beats the outer bull
// because value there means a hit on the number, not points. "T20 S1 S20" leaves the climb at 121
// - 81 = 40, where T20 busts for 0 and loses to S20, and D20 checks out for 40. The high score
// dart is the third of its visit, so its value has to be found after the visit has closed.
it.each<[DrillKey, string, string, number]>([
  ['pairs', '', 'S20 25', 0],
  ['powerplay', '', 'T20 S7', 1],
  ['highscore', 'S1 S1', 'S5 T5', 1],
  ['climb', 'T20 S1 S20', 'T20 S20', 1],
  ['climb', 'T20 S1 S20', 'S20 D20', 1],
])('in %s after "%s", the best reading of %s is number %i', (game, script, readings, best) => {
  expect(bestReading(play(game, script), darts(readings))).toBe(best);
});

it('ends a Checkout Climb that takes out 170', () => {
  // Built by hand, as climbing to 170 would take a long script. A bullseye counts as a double, so
  // it may finish the 50 left, and it is the third dart used. The list of attempts is still nearly
  // empty, so what ends the go is the next target, 171, and not the number of attempts.
  const at170 = { ...init('climb'), target: 170, rem: 50, used: 2 };
  expect(reduce(at170, { type: 'dart', dart: dart('BULL'), at: 1 })).toMatchObject({ over: true, highest: 170 });
});

it('runs the Bull Run clock from the first dart and ends on the tick that finds no time left', () => {
  // Before the first dart the full five minutes are left, however late it is asked.
  expect(left(init('bullrun', { end: 'timer' }) as BullRun, 1e9)).toBe(300_000);
  // The first dart falls at 100 s, so the time runs out at 400 s.
  const running = play('bullrun', '@100 BULL', { end: 'timer' }) as BullRun;
  // 400,000 - 334,600 = 65,400 ms are left, which the clock shows as 01:05.
  expect(clock(left(running, 334_600) ?? 0)).toBe('01:05');
  // With 1 ms left the tick changes nothing, and the same state comes back.
  expect(reduce(running, { type: 'tick', at: 399_999 })).toBe(running);
  // The bullseye was in a visit still open when time ran out, so it does not count: best stays 0
  // and the visit is emptied.
  expect(reduce(running, { type: 'tick', at: 400_000 })).toMatchObject({ endedBy: 'time', best: 0, visit: [] });
});

it('draws Random Checkout targets from the seed, odd and within their bands', () => {
  const targets = (seed: number) => (init('randomco', { seed }) as RandomCheckout).targets;
  // Equal because the seed 0 is turned into 1 before the draw.
  expect(targets(0)).toEqual(targets(1));
  expect(targets(2)).not.toEqual(targets(1));
  // Takes 20, 40 or 60 off by place in the round, which brings the three bands onto the same
  // scale: 33, 41 and 71 become 13, 1 and 11.
  const offsets = range(1, 20).flatMap((seed) => targets(seed).map((target, i) => target - 20 * (1 + (i % 3))));
  // Twenty seeds of thirty targets give 600 draws. Comparing sets asks for two things at once: no
  // offset outside the odd numbers 1 to 19, and each of those ten drawn at least once.
  expect(new Set(offsets)).toEqual(new Set(range(0, 9).map((n) => 2 * n + 1)));
});
