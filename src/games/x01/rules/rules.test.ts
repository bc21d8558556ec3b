/*
 * Tests the match rules through short scripts of darts and typed visits instead of hand-built
 * states. The play helper runs a script from a new match and returns the final state with every
 * step, and the tests then read scores, statistics, aims, calls or review rows from it. Since each
 * visit passes the turn, the order of the words decides who throws them. Many cases start from a
 * low score such as 40, so that a single D20 wins a leg.
 */
import { describe, expect, it } from 'vitest';
import { dartOf } from '../../../common/checkout';
import { MISS, shotLabel } from '../../../common/dart';
import { at } from '../../../common/lists';
import { bestReading, turnInLeg } from './aim';
import { legStartCall, visitEndCall } from './calls';
import { hasHeat, heatOf } from './heat';
import { finisher, legWon, newMatch, nextLeg, seatUp } from './match';
import { review } from './review';
import { type Step, throwDart, typeVisit } from './scoring';
import { DEFAULT_SETTINGS, fixTeams, offered, type Settings, target, withOptions, withPlayers } from './settings';
import { finishRows, standings } from './stats';

const dart = (label: string) => (label === 'M' ? MISS : dartOf(label));

/** Plays darts ("T20", "M") and typed visits ("=60"), going on into the next leg when one is won. */
function play(changes: Partial<Settings>, script = '') {
  const settings = { ...DEFAULT_SETTINGS, ...changes };
  let match = newMatch(settings);
  const steps: (Step | null)[] = [];
  for (const word of script.split(' ').filter(Boolean)) {
    // Checked before a word and not after it, so a script that ends on a winning dart leaves the
    // match in the won leg. The tests that call finisher or nextLeg themselves need it in that
    // state.
    if (legWon(match)) match = nextLeg(settings, match);
    const typed = word.startsWith('=');
    const step = typed ? typeVisit(settings, match, Number(word.slice(1))) : throwDart(settings, match, dart(word));
    steps.push(step);
    // A refused typed visit gives null and leaves the match as it was; the null stays in the list
    // of steps.
    match = step?.match ?? match;
  }
  return { settings, match, steps, last: steps.at(-1), first: at(match.players, 0) };
}

describe('ending a visit', () => {
  // Columns are the starting score, the out rule, the script, how the visit ends and what is left.
  // On 41, a typed 40 leaves 1: a bust with double out, since no double scores 1, but an ordinary
  // score with straight out.
  it.each([
    [2, 'Double', 'D1', 'won', 0],
    [2, 'Double', 'S2', 'bust', 2],
    [2, 'Double', 'S1', 'bust', 2],
    [50, 'Double', 'BULL', 'won', 0],
    [50, 'Double', '25 25', 'bust', 50],
    [3, 'Straight', 'S2 S1', 'won', 0],
    [3, 'Straight', 'S2 S2', 'bust', 3],
    [41, 'Double', '=40', 'bust', 41],
    [41, 'Straight', '=40', 'scored', 1],
    [41, 'Straight', '=42', 'bust', 41],
  ] as const)('%i, %s out: %s is %s', (x01, out, script, type, left) => {
    const { last, match } = play({ x01, out }, script);
    expect([last?.end?.type, match.rem[0]]).toEqual([type, left]);
  });

  it('with double in, counts points only from the first double', () => {
    // T20 counts nothing and D20 checks in, so the first side has 40 + 5 = 45. The second side's
    // T20 is also lost, but BULL is a double and counts 50.
    const { match, first } = play({ inn: 'Double' }, 'T20 D20 S5 T20 BULL');
    expect(match.rem).toEqual([456, 451]);
    expect(first).toMatchObject({ darts: 3, points: 45, last: 45 });
    // A typed total doesn't say which darts were thrown, so any total above 0 checks the side in
    // and 0 does not.
    expect(play({ inn: 'Double' }, '=0 =7').match.inYet).toEqual([false, true]);
  });

  it('takes back at a bust only what the visit added, also when it straddles the ninth dart', () => {
    // Three S20 leave 41, two T20 bust at one dart each, and =0 brings the leg to 8 darts. S5 is
    // then the ninth dart and S7 the tenth, so the last bust takes 12 off the points but only 5
    // off the first-nine points. Both return to 60.
    const { first, match } = play({ x01: 101, n: 1 }, 'S20 S20 S20 T20 T20 =0 S5 S7 T20');
    expect(first).toMatchObject({ darts: 11, points: 60, f9pts: 60, f9darts: 9, last: 'BUST', hiVisit: 60 });
    expect(match.rem).toEqual([41]);
  });
});

describe('a typed visit', () => {
  // The last column is also the number of darts counted: a checkout stops at its last dart, so 40
  // on 40 costs one dart, while other visits cost three. A bust is recorded as three misses
  // whatever total was typed.
  it.each([
    [501, 100, 'T20 D20 MISS'],
    [501, 20, 'D10 MISS MISS'],
    [501, 180, 'T20 T20 T20'],
    [501, 0, 'MISS MISS MISS'],
    [60, 100, 'MISS MISS MISS'],
    [60, 60, 'S20 D20'],
    [40, 40, 'D20'],
    [170, 170, 'T20 T20 BULL'],
  ])('on %i, %i goes into the record as %s', (x01, total, darts) => {
    const { last, first } = play({ x01 }, `=${total}`);
    expect(last?.darts.map(shotLabel).join(' ')).toBe(darts);
    expect(first.darts).toBe(darts.split(' ').length);
  });

  it('is refused as a finish that has no checkout', () => {
    expect(play({ x01: 168 }, '=168').last).toBeNull();
    // Straight out, three trebles make these totals, T20 T20 T16 for 168, so the finish is
    // accepted without a checkout route.
    for (const x01 of [168, 180]) expect(play({ x01, out: 'Straight' }, `=${x01}`).last?.end?.type).toBe('won');
  });

  it('shares its points among the first nine darts that are left', () => {
    // The leg stands at 8 darts before =50: three typed, one T20, one T20 that busts and three
    // more typed. One of the last three darts falls within the nine and takes a third of the 50,
    // so 101 + 16.67 = 117.67.
    const { settings, match } = play({ x01: 201, n: 1 }, '=101 T20 T20 =0 =50');
    expect(finishRows(settings, match)[0]).toMatchObject({ f9_points: 117.67, f9_darts: 9 });
  });
});

// An attempt is a dart thrown while one dart could finish: 50 or an even score up to 40 with
// double out, up to 60 with straight out, and only once checked in. M S16 M on 32 is thrown at 32,
// 32 and 16, which makes three. A typed visit adds one at most, judged by the score before it, and
// a typed bust adds none.
it.each([
  [{ x01: 32 }, 'M S16 M', 3],
  [{ x01: 33 }, 'M S1 M', 1],
  [{ x01: 42 }, 'M', 0],
  [{ x01: 50 }, 'T20', 1],
  [{ x01: 59, out: 'Straight' }, 'M', 1],
  [{ x01: 32, inn: 'Double' }, 'M', 0],
  [{ x01: 32 }, '=16', 1],
  [{ x01: 32 }, '=60', 0],
  [{ x01: 100 }, '=100', 1],
] as const)('checkout attempts on %j after %s: %i', (settings, script, attempts) => {
  expect(play(settings, script).first.dblAtt).toBe(attempts);
});

describe('legs, sets and teams', () => {
  it('carries each team’s rotation into the next leg, and counts a player’s own darts', () => {
    // Seats 0 and 2 form the first team, 1 and 3 the second. The second leg starts with the second
    // team, whose turn is back at seat 1, and then seat 2 follows seat 0 for the first team.
    const { steps, match, settings } = play({ x01: 40, n: 4, teams: 2, count: 2 }, '=0 =0 =0 =0 M D20 =0 D20');
    expect(steps.map((step) => step?.seat)).toEqual([0, 1, 2, 3, 0, 0, 1, 2]);
    expect(finisher(match).name).toBe('Player 3');
    // Seat 0 won with 3 + 2 = 5 darts of its own, though its team threw 8 in that leg. Seat 2
    // needed one dart in the next leg.
    expect(match.players.map(({ bestLeg }) => bestLeg)).toEqual([5, null, 1, null]);
    expect(finishRows(settings, match)).toMatchObject([1, 2, 1, 2].map((placed) => ({ placed, best_leg: null })));
  });

  it('starts each set from no legs, and passes the throw on across sets', () => {
    const sets = { x01: 40, unit: 'sets', count: 2, setLegs: 2 } as const;
    // The throw alternates, so the legs go to seats 0, 1 and 0, and the first side takes the set
    // 2–1.
    const oneSet = play(sets, 'D20 D20 D20');
    expect(oneSet.last?.end).toMatchObject({ prize: 'set' });
    const next = nextLeg(oneSet.settings, oneSet.match);
    expect(next).toMatchObject({
      set: 2,
      leg: 4,
      legInSet: 1,
      sides: [{ sets: 1, legs: 0, legsTotal: 2 }, { legs: 0 }],
    });
    // Seat 0 threw first in the third leg, so seat 1 starts the new set.
    expect(seatUp(next)).toBe(1);
    // Seat 1 starts the second set with =0, which lets seat 0 win that leg and then the next one
    // on its own throw.
    const whole = play(sets, 'D20 D20 D20 =0 D20 D20');
    expect(whole.last?.end).toMatchObject({ prize: 'match' });
    expect(finishRows(whole.settings, whole.match)).toMatchObject([{ score: 2, best_leg: 1 }, { score: 0 }]);
  });

  it('lists the side that has just drawn level first', () => {
    expect(standings(play({ x01: 40 }, 'D20 D20').match).map(({ letter }) => letter)).toEqual(['B', 'A']);
  });
});

describe('settings', () => {
  // In these cases the number of teams drops until each can have two players. Three players can't
  // fill two such teams, which gives 0.
  it.each([
    [5, 3, 2],
    [6, 4, 3],
    [3, 2, 0],
  ])('%i players in %i teams play in %i', (n, teams, fixed) => {
    expect(fixTeams({ ...DEFAULT_SETTINGS, n, teams }).teams).toBe(fixed);
  });

  it('keeps its defaults against options that are empty or make no sense', () => {
    // Comparing the whole object with the defaults makes the test fail if even one of these values
    // gets through.
    const options = { x01: 0, legs: -1, mode: '', out: 'Treble', teams: 'x', career: 5, setLegs: 1.5 };
    expect(withOptions(DEFAULT_SETTINGS, options)).toEqual(DEFAULT_SETTINGS);
  });

  it('plays a launched best of with any number of sides, though the setup sheet offers it for two', () => {
    const launched = withPlayers(withOptions(DEFAULT_SETTINGS, { mode: 'best', legs: 9 }), Array(14).fill('Ann'));
    // Fourteen names are cut to 12 players, and a best of 9 is won with 5 legs. The sheet's first
    // to 5 keeps that same target.
    expect([launched.n, target(launched)]).toEqual([12, 5]);
    expect(offered(launched)).toMatchObject({ mode: 'first', count: 5 });
  });
});

describe('the aim', () => {
  // The last column tells whether the aim belongs to a checkout: 101 can be finished with three
  // darts but not with the one left after two misses. On 61, T20 would leave 1, which is a bust
  // with double out but allowed with straight out. On 57 and 39 the aim leaves 40 and 32.
  it.each([
    [{ x01: 101 }, '', 'T20', true],
    [{ x01: 101 }, 'M M', 'T20', undefined],
    [{ x01: 61 }, 'M M', 'S20', undefined],
    [{ x01: 61, out: 'Straight' }, 'M M', 'T20', undefined],
    [{ x01: 57 }, 'M M', 'S17', undefined],
    [{ x01: 39 }, 'M M', 'S7', undefined],
    [{ x01: 31 }, 'M M', 'S1', undefined],
    [{ x01: 32, inn: 'Double' }, '', 'D20', undefined],
  ] as const)('on %j after "%s" is %s', (changes, script, label, checkout) => {
    const { settings, match } = play(changes, script);
    // toEqual ignores properties that are undefined, so those rows pass whether the aim lacks the
    // checkout field or holds undefined.
    expect(turnInLeg(settings, match).aim).toEqual({ ...dartOf(label), checkout });
  });

  it('comes with the match situation for two sides only', () => {
    // Each side wins a leg, then seat 0 goes from 40 to 32 and seat 1 throws one dart to stand on
    // 35.
    const { settings, match } = play({ x01: 40, count: 2 }, 'D20 D20 =8 S5');
    const ctx = { legDart: 1, oppRem: 32, deciding: true, toWin: 2, legsFor: 1, legsAgainst: 1 };
    expect(turnInLeg(settings, match)).toMatchObject({ seat: 1, rem: 35, doubleOut: true, needsIn: false, ctx });
    expect(turnInLeg(settings, play({ n: 3 }).match).ctx).toBeNull();
  });

  // On 20 with double out, T20 goes below zero and S20 reaches zero without a double, so both bust
  // and the first reading stands. S19 leaves 1 and loses to a miss, and D10 wins the leg. Before
  // checking in, T20 counts 0, less than D1 or D2.
  it.each([
    [{ x01: 20 }, 'T20 S20', 0],
    [{ x01: 20 }, 'S19 M', 1],
    [{ x01: 20 }, 'S18 D10', 1],
    [{ inn: 'Double' }, 'T20 D1 D2', 2],
  ] as const)('on %j the best of %s is number %i', (changes, readings, best) => {
    const { settings, match } = play(changes);
    expect(bestReading(settings, match, readings.split(' ').map(dart))).toBe(best);
  });
});

describe('calls', () => {
  it.each([
    [501, '=0', { clip: 'score-000', say: 'Ann. No score. 501 left.' }],
    [501, '=100', { clip: 'score-100-b' }],
    [501, '=177', { clip: 'score-177', banner: { title: 'TON FORTY', line: '177 · Ann Lee' } }],
    [501, '=0 T20 T20 T20', { clip: 'score-180-c', remark: 'o180', say: 'Player 2. 180. 321 left.' }],
    [40, 'S20 T20', { clip: 'bust', remark: 'pbust', banner: { line: 'Ann Lee stays on 40', bad: true } }],
    [40, '=0 M M M', { remark: 'omiss' }],
    [40, 'D20', { clip: 'game-shot-leg', say: 'Game shot! Ann.' }],
  ])('on %i after %s', (x01, script, call) => {
    const { match, last } = play({ x01, names: ['Ann Lee'] }, script);
    // The fixed time of 5 makes the takes predictable: 5 % 2 = 1 picks "-b" for 100, and 5 % 3 = 2
    // picks "-c" for 180.
    expect(last?.end && visitEndCall(match, last.end, 5)).toMatchObject(call);
  });

  it('does not hold the last leg’s checkout attempts against the next visit', () => {
    // D20 is thrown on 40 and counts as an attempt in the winning visit. Seat 1 then misses three
    // times from 100, where one dart can't finish.
    expect(play({ x01: 100 }, 'T20 D20 M M M').last?.end).toMatchObject({ seat: 1, missedDouble: false });
  });

  // Each D20 wins a leg for the side that starts it, so wins alternate. With sets of two legs, six
  // of them make it one set each and the next leg opens the deciding set; a seventh moves on to
  // that set's second leg, which no longer gets the clip.
  it.each([
    [{ count: 2 }, 'D20', 'game-on'],
    [{ count: 2 }, 'D20 D20', 'deciding-leg'],
    [{ count: 4 }, 'D20 D20 D20 D20 D20 D20', 'deciding-leg'],
    [{ count: 2, unit: 'sets', setLegs: 2 }, 'D20 D20 D20 D20 D20 D20', 'deciding-leg'],
    [{ count: 2, unit: 'sets', setLegs: 2 }, 'D20 D20 D20 D20 D20 D20 D20', 'game-on'],
  ] as const)('%j after %s starts with %s', (changes, script, clip) => {
    const { settings, match } = play({ x01: 40, ...changes }, script);
    expect(legStartCall(settings, nextLeg(settings, match)).clip).toBe(clip);
  });
});

describe('the review', () => {
  it('marks the best of each ranked row, and all who tie', () => {
    // The first side scores 200 with 9 darts, 66.7 for three, and the second 100 with 7, 42.9.
    // Doubles hit carries no value and so gets no brackets, while equal checkout rates are both
    // marked.
    const { settings, match } = play({ x01: 100, count: 2 }, '=100 =60 =0 =40 =60 =0 =40');
    const rows = review(settings, match).map(({ cells }) => cells.map(({ text, best }) => (best ? `[${text}]` : text)));
    expect(rows).toEqual([
      ['[2]', '1'],
      ['[66.7]', '42.9'],
      ['[66.7]', '42.9'],
      ['[100%]', '[100%]'],
      ['2/2', '1/1'],
      ['[100]', '60'],
      ['[2 darts]', '4 darts'],
      ['[100]', '40'],
    ]);
  });

  it('ranks nobody on a figure that nobody has', () => {
    // Neither visit starts within reach of a one-dart finish, so there are no attempts to take a
    // rate from. Index 3 is the checkout row.
    const { settings, match } = play({}, '=60 =45');
    expect(review(settings, match)[3]?.cells).toMatchObject(Array(2).fill({ text: '–', best: false }));
  });

  it('maps darts on the board, and splits a single whose ring is unknown', () => {
    // Six misses outnumber the two T20, yet T20 still rates 1 because misses are left out of the
    // comparison.
    const { first, settings, match } = play({ n: 1 }, 'M M M M M M T20 T20 S5');
    const ringed = at(throwDart(settings, match, { segment: 5, multiplier: 1, ring: 'inner' }).match.players, 0);
    expect(heatOf(first, { segment: 20, multiplier: 3 })).toBe(1);
    // The S5 without a ring gives half a dart to each bed. Against the two T20, the outer bed gets
    // 0.5 / 2 = 0.25 and the inner one, with its own dart, 1.5 / 2 = 0.75.
    expect(heatOf(ringed, { segment: 5, multiplier: 1, ring: 'outer' })).toBe(0.25);
    expect(heatOf(ringed, { segment: 5, multiplier: 1, ring: 'inner' })).toBe(0.75);
    // A typed visit adds no beds to the map, and a miss is not on the board.
    expect(hasHeat(play({ n: 1 }, '=60 M').first)).toBe(false);
  });
});
