/*
 * Checks the rules without any display: cards, light for a dart, goals, boats, turns, dealing and
 * records. Throws are written as text, where a dash gives up the rest of a visit. Most games have
 * two teams and two rounds, which makes 12 darts, and a card put up by name so that the light can
 * be worked out by hand.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { BY_ID, CARDS, parseTeacher, reason } from './cards';
import { boatMarks, goalsFor, lightFor, medalOf, VuzozeZozEvivi, withRecord } from './logic';
import type { BeamState, Goal, RuleCard } from './state';

/**
 * The cast hides a missing card: an unknown id gives undefined and fails only where the card is
 * used.
 */
const card = (id: string) => BY_ID.get(id) as RuleCard;

const lab = rules(VuzozeZozEvivi);
const { play } = lab;

/** With the card up that is named. */
function game(options: GameOptions = {}, teams = 2, rule?: string): BeamState {
  // Options given by a test override the class size and rounds. A named card replaces just the one
  // now up; later rounds deal as usual.
  const state = lab.game({ classSize: 6, rounds: 2, ...options }, teams);
  return rule ? { ...state, rule: card(rule) } : state;
}

// Only numbers on the board count, so the factors of 60 stop at 20, and 1 is neither prime nor
// composite.
it.each([
  ['even', '2 4 6 8 10 12 14 16 18 20'],
  ['less10', '1 2 3 4 5 6 7 8 9'],
  ['times5', '5 10 15 20'],
  ['teen', '13 14 15 16 17 18 19'],
  ['m3', '3 6 9 12 15 18'],
  ['f24', '1 2 3 4 6 8 12'],
  ['prime', '2 3 5 7 11 13 17 19'],
  ['square', '1 4 9 16'],
  ['composite', '4 6 8 9 10 12 14 15 16 18 20'],
  ['f60', '1 2 3 4 5 6 10 12 15 20'],
])('knows the numbers of %s', (id, numbers) => expect(card(id).fits.join(' ')).toBe(numbers));

it('says why', () => {
  expect([reason(card('even'), 7), reason(card('m3'), 12), reason(card('times5'), 4)]).toEqual([
    ...['7 is not even', '12 is a multiple of 3', '4 is not in the 5 times table'],
  ]);
  expect(card('prime').beam).toBe('Prime numbers light the beam');
});

// Undefined stands for a text that is refused. Multiples of 5 have four numbers on the board and
// are taken; multiples of 6 have three and are not.
it.each([
  ['m5', '5 10 15 20'],
  ['f16', '1 2 4 8 16'],
  ['f100', '1 2 4 5 10 20'],
  ['f13', undefined],
  ['f120', undefined],
  ['m6', undefined],
  ['m1', undefined],
  ['x2', undefined],
  [undefined, undefined],
])('takes a teacher’s %s as the rule of %s', (text, numbers) =>
  expect(parseTeacher(text)?.fits.join(' ')).toBe(numbers),
);

// A fitting number gives 3 times its multiplier, so a triple gives 9. A number that doesn't fit
// gives 1 even as a triple, and the bulls give 5 and 10 under any card tried here.
it.each([
  ['more10', 'T20', 'beam', 9],
  ['more10', 'D11', 'beam', 6],
  ['more10', 'S19', 'beam', 3],
  ['even', 'T3', 'spark', 1],
  ['even', 'MISS', 'miss', 0],
  ['times5', '25', 'outer', 5],
  ['times5', 'BULL', 'bull', 10],
])('under %s, %s is a %s of %i light', (id, shot, kind, light) =>
  expect(lightFor(card(id), parse(shot) ?? { segment: -1, multiplier: 1 })).toMatchObject({ kind, light }),
);

// Goals grow with the darts, teams × rounds × 3, and round up: 45 darts at stretch ask 2.5 each
// for gold, 112.5, hence 113. Boats stand at fifths of gold, also rounded up: 96 gives 19.2, hence
// 20, and the last boat is at gold itself.
it.each<[number, number, Goal, number[], number[]]>([
  [2, 2, 'gentle', [9, 14, 18], [4, 8, 11, 15, 18]],
  [4, 4, 'standard', [48, 72, 96], [20, 39, 58, 77, 96]],
  [3, 5, 'stretch', [57, 85, 113], [23, 46, 68, 91, 113]],
  [6, 8, 'standard', [144, 216, 288], [58, 116, 173, 231, 288]],
])('asks %i teams in %i rounds for %s goals of %o', (teams, rounds, goal, expected, marks) => {
  const { goals } = goalsFor(teams, rounds, goal);
  expect([Object.values(goals), boatMarks(goals.gold)]).toEqual([expected, marks]);
  // Both edges: exactly the bronze goal earns bronze, and one short of gold is still silver.
  expect([expected[0], (expected[2] ?? 0) - 1].map((total = 0) => medalOf(goals, total))).toEqual(['bronze', 'silver']);
});

it('adds a Full beam for three that fit, which a bull breaks', () => {
  // 3 + 6 + 9 make 18, and the bonus of 5 is a step of its own from 18 to 23. With the bull it is
  // 3 + 6 + 10 = 19 and no bonus.
  const full = play(game({}, 2, 'even'), 'S2 D12 T20');
  expect(full).toMatchObject({ total: 23, light: [23, 0], fullBeams: 1, last: { from: 18, add: 5, kind: 'fullbeam' } });
  expect(play(game({}, 2, 'even'), 'S2 D12 BULL')).toMatchObject({ total: 19, fullBeams: 0 });
});

it('tells of boats and medals in the order in which the light passes them', () => {
  // 12 darts: goals 12, 18 and 24, boats at 5, 10, 15, 20 and 24.
  const state = game({}, 2, 'even');
  // The first dart gives 9 and passes boat 1. Only the second dart's events remain afterwards,
  // from 9 to 12: boat 2 and bronze.
  const nearly = play(state, 'T2 S2');
  expect(nearly).toMatchObject({ total: 12, boats: 2, medal: 'bronze' });
  expect(kinds(nearly)).toBe('dart boat medal');
  // The triple leads from 12 to 21, past boats 3 and 4 and silver; the bonus then leads to 26,
  // past boat 5 and gold. Each gain tells its own boats and medal before the next begins.
  const gold = play(nearly, 'T2');
  expect(kinds(gold)).toBe('dart boat boat medal fullbeam boat medal turn');
  expect(gold.events[6]).toEqual({ t: 'medal', medal: 'gold', goal: 24, total: 26 });
});

it('fills up a visit that is given up with darts that weren’t thrown', () => {
  // The two missing darts are entered as skipped, at places 1 and 2, so the visit ends with a turn
  // like a full one and earns no Full beam.
  const state = play(game({}, 2, 'even'), 'S2 -');
  expect(state).toMatchObject({ total: 3, fullBeams: 0, team: 1, cur: 1, visitDart: 0 });
  expect(state.events).toMatchObject([{ label: 'NOT THROWN', skipped: true, dart: 1 }, { dart: 2 }, { t: 'turn' }]);
});

it('deals all of a pack before a card comes again, and none twice in a row', () => {
  for (const seed of range(1, 40)) {
    let state: BeamState = { ...game({ rounds: 8 }), seed };
    // Giving up each visit runs through the rounds quickly. A card is dealt per round, not per
    // visit, hence 8 entries in the log.
    while (!state.over) state = play(state, '-');
    const { ruleLog } = state;
    expect(new Set(ruleLog.slice(0, 6)).size).toBe(6);
    // The seventh card opens the second deal, the one place where a fresh shuffle could repeat the
    // card just played.
    expect(ruleLog[6]).not.toBe(ruleLog[5]);
    expect(ruleLog).toHaveLength(8);
  }
});

it('keeps a teacher’s card up, and plays Year 2 without one', () => {
  const state = game({ pack: 'teacher', teacher: 'f16' });
  expect(state).toMatchObject({ rule: { title: 'Factors of 16' }, recordKey: 'teacher:f16|standard|12' });
  // Two visits given up finish round 1 for both teams. The new round still announces its rule,
  // marked as the same one.
  const next = play(state, '- -');
  expect(next.events.at(-2)).toMatchObject({ t: 'rule', rule: { id: 'f16' }, same: true, round: 2 });
  // A refused rule falls back to the Year 2 pack and its record key, and the first event tells of
  // the refusal.
  const refused = game({ pack: 'teacher', teacher: 'f13' });
  expect(refused).toMatchObject({ pack: 'y2', recordKey: 'y2|standard|12' });
  expect(refused.events[0]).toEqual({ t: 'rejected', teacher: 'f13' });
});

it('ends after the last team’s last visit, and notes only what beats a record', () => {
  // The single 1 doesn't fit and gives the only light. The first dash ends that visit and the
  // others give up the remaining three, so cards dealt later don't matter.
  const end = (records: unknown) => play(game({ records }, 2, 'even'), 'S1 - - - -');
  const key = 'y2|standard|12';
  const first = end(undefined);
  expect(first).toMatchObject({ over: true, throwers: [], newRecord: false, best: null, total: 1 });
  // A dart after the end returns the very same object, not a copy.
  expect(play(first, 'BULL')).toBe(first);
  expect(withRecord('damaged', first)).toEqual({ [key]: 1 });
  const kept = { [key]: 1, other: 7 };
  // Equalling a record doesn't beat it, and the kept object comes back untouched.
  expect(withRecord(kept, end(kept))).toBe(kept);
  // A best of 0 is a record that can be beaten, unlike null, which means there was none.
  const beaten = end({ ...kept, [key]: 0 });
  expect(beaten).toMatchObject({ newRecord: true, best: 0 });
  expect(withRecord({ other: 7 }, beaten)).toEqual({ other: 7, [key]: 1 });
});

// Rounds are held between 2 and 8, and a value that is no number gives 4.
it.each([
  [9, 8],
  [1, 2],
  ['many', 4],
])('takes %s rounds as %i', (rounds, played) => expect(game({ rounds }).rounds).toBe(played));

it('names every card once', () => expect(new Set(CARDS.map(({ title }) => title)).size).toBe(18));
