/*
 * Checks the rules by playing whole visits through the reducer from short strings of dart labels.
 * The helper game fixes the code of the chests, so that a test knows which darts open a lock, and
 * play feeds the darts in one by one. Since reduce starts a new event list at each accepted step,
 * kinds and the see only what the last dart caused.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import type { GameOptions } from '../kit/types';
import { publicChest, RudorozorLogic, score, sideName, standings } from './logic';
import { runeOf } from './runes';
import type { Chest, Guess, Level, RuneEvent, RuneState } from './state';

const { init, reduce } = RudorozorLogic;
/**
 * Sun, wave and leaf: three different runes, so no flicker can come from a doubled one.
 */
const CODE = [20, 6, 2];

function game(opts: GameOptions = {}, seats = 1, seed = 5): RuneState {
  const players = range(1, seats).map((n) => ({ name: `P${n}`, color: '', cpu: null }));
  const state = init({ players, opts, seed, rematch: null });
  // The seed still drives init, but the drawn codes are replaced, so the tests that use this
  // helper do not depend on the random draw.
  return { ...state, chests: state.chests.map((chest): Chest => ({ ...chest, code: CODE })) };
}

/** Shot labels. */
function play(state: RuneState, darts: string): RuneState {
  return darts.split(' ').reduce((now, dart) => reduce(now, { type: 'dart', dart: parse(dart) ?? undefined }), state);
}

const MISSES = 'MISS MISS MISS';
/**
 * The right runes, none on its exact number: this opens a lock with no perfect rune. PERFECT hits
 * the exact numbers and earns all three.
 */
const OPENS = 'S1 S13 S17';
const PERFECT = 'S20 T6 D2';
/**
 * Repeats a string of darts, so the count means visits only if the string holds one visit; a
 * longer string can cover a whole round of a duel.
 */
const again = (visits: number, darts: string) => Array(visits).fill(darts).join(' ');
const kinds = ({ events }: RuneState) => events.map(({ t }) => t).join(' ');
const the = <Kind extends RuneEvent['t']>({ events }: RuneState, t: Kind) =>
  events.find((event): event is Extract<RuneEvent, { t: Kind }> => event.t === t);

it.each([
  // Sun 20 1 18 4, Wave 13 6 10 15, Leaf 2 17 3 19, Flame 7 16 8 11, Moon 14 9 12 5
  ['two flickers of a doubled rune', [20, 1, 13], [4, 6, 18], 'apprentice', 1, 2, [1, 2]],
  ['a rune that glows answers no second dart', [20, 13, 2], [6, 10, 14], 'apprentice', 1, 0, []],
  ['a spent rune stays dark, and one that is elsewhere flickers', [13, 2, 20], [6, 10, 3], 'apprentice', 1, 1, [2]],
  ['of two equal darts the first flickers', [20, 14, 13], [6, 10, 1], 'scholar', 0, 2, [0, 2]],
  ['empty darts', [20, 13, 2], [null, 20, null], 'apprentice', 0, 1, [1]],
  ['right rune, wrong number', [20, 6, 2], [1, 6, 17], 'sorcerer', 1, 2, []],
  ['never warm elsewhere', [20, 6, 2], [6, 20, 2], 'sorcerer', 1, 0, []],
] as [string, number[], Guess[], Level, number, number, number[]][])(
  'answers %s',
  (_, code, guess, level, glows, flickers, flickering) => {
    const none = [false, false, false];
    expect(score(code, guess, none, level, true)).toMatchObject({ glows, flickers, flickering });
    // The switch hides flickers, but not the sorcerer's count of right runes on wrong numbers.
    const hidden = level === 'sorcerer' ? flickers : 0;
    expect(score(code, guess, none, level, false)).toMatchObject({ glows, flickers: hidden });
  },
);

it('leaves solved positions out of the flickers', () => {
  // The sun sits at the solved first position, so the sun thrown at the third finds no rune left
  // to answer it.
  expect(score(CODE, [6, 6, 20], [true, false, false], 'apprentice', true)).toMatchObject({ glows: 2, flickers: 0 });
});

it('solves for good what glows for an apprentice only', () => {
  const first = play(game(), 'S1 S13 S20');
  expect(kinds(first)).toBe('cast answer solve solve turn');
  expect(the(first, 'answer')).toMatchObject({ marks: ['glow', 'glow', 'dark'], thrown: 3 });
  // The miss at the first position does no harm, because that position was solved a visit earlier.
  // Only the 6 is exact, hence one perfect rune.
  const opened = play(first, 'MISS S6 S3');
  expect(kinds(opened)).toBe('cast answer solve open perfect turn');
  expect(opened.chests[0]).toMatchObject({ open: true, openedOn: 2, perfect: 1 });

  // A scholar's second visit has two glows, but the miss costs the first position, as nothing was
  // kept from the visit before.
  const scholar = play(game({ level: 'scholar' }), 'S1 S13 S20 MISS S6 S3');
  expect(scholar.chests[0]).toMatchObject({ open: false, solved: [false, false, false] });
  expect(the(scholar, 'answer')).toMatchObject({ glows: 2, marks: null });
});

it.each([
  ['25', {}, 'cast star', [true, false, false]],
  ['MISS MISS BULL', {}, 'cast star star answer turn', [true, false, true]],
  ['25 25 25', {}, 'cast star answer open turn', [true, true, true]],
  ['BULL 25', {}, 'cast', [true, true, false]],
  ['BULL BULL', {}, 'cast star answer open turn', [true, true, true]],
  ['BULL', { bulls: 'off' }, 'cast', [false, false, false]],
] as [string, GameOptions, string, boolean[]][])('bulls: %s with %j', (darts, opts, events, solved) => {
  // The last dart alone decides the expected events. In 'BULL BULL' the first dart solves
  // positions 1 and 2 and the second solves 3, so the visit ends after two darts.
  const state = play(game(opts), darts);
  expect(kinds(state)).toBe(events);
  expect(state.chests[0]?.solved).toEqual(solved);
});

it('says whether a dart was empty', () => {
  const last = (darts: string, opts?: GameOptions) => the(play(game(opts), darts), 'cast');
  expect(last('BULL')).toMatchObject({ num: null, bull: 2, empty: false });
  expect(last('BULL', { bulls: false })).toMatchObject({ num: null, bull: 2, empty: true });
  // The first bullseye has already solved position 2, and a single bull does not reach for
  // another, so this dart changes nothing.
  expect(last('BULL 25')).toMatchObject({ pos: 1, bull: 1, empty: true });
  expect(last('T7')).toMatchObject({ num: 7, bull: 0, empty: false });
  expect(last('MISS')).toMatchObject({ num: null, empty: true });
});

it('opens three locks from one pool', () => {
  // Six visits, one that opens and two more make 9 of 12, so 3 are left and the warning comes.
  const two = play(game({ pool: '12' }, 2), `${again(6, MISSES)} ${OPENS} ${again(2, MISSES)}`);
  expect(kinds(two)).toBe('cast answer lastCandle turn');
  const second = play(two, PERFECT);
  expect(second).toMatchObject({ chest: 2, cur: 0, locks: 2, perfect: 3 });
  expect(the(second, 'turn')).toMatchObject({ chest: 2, fresh: true });
  const won = play(second, `${MISSES} ${OPENS}`);
  // Three locks give 60 and three perfect runes 15; no visits are left to add points. The lost
  // game has two locks, so 40 + 15 = 55.
  expect(won).toMatchObject({ over: true, won: true, how: 'win', score: 75, stars: 1 });
  expect(play(second, `${MISSES} ${MISSES}`)).toMatchObject({ over: true, how: 'broken', score: 55, stars: 0 });
  // Three visits of 15 leave 12, so 60 + 60 = 120.
  expect(play(game(), `${OPENS} ${OPENS} ${OPENS}`)).toMatchObject({ score: 120, stars: 3 });
});

const duel = (seats: number, opts = {}) => game({ mode: 'versus', ...opts }, seats);

it('lets everybody throw in the round in which a lock opens', () => {
  const opened = play(duel(2), `${MISSES} ${MISSES} ${PERFECT}`);
  expect([opened.over, opened.cur]).toEqual([false, 1]);
  // The second visit is worth 90, and three perfect runes add 15.
  expect(the(opened, 'open')).toMatchObject({ side: 0, visit: 2, score: 105 });
  expect(play(opened, 'S20 S20 S20')).toMatchObject({ over: true, winner: 0, how: 'open' });
  // The second player matches both score and perfect runes, which only a shoot-off can part.
  expect(play(opened, 'S20 S6 S2')).toMatchObject({ over: false, phase: 'shootoff', cur: 0 });
});

it('counts the best answers when no lock opens in time', () => {
  // Player 1 has two glows for 20 points. Player 2 has the sun right and the other two swapped, so
  // 10 + 2 * 2 = 14. The later misses must not lower either score.
  const five = play(duel(2, { level: 'scholar' }), again(5, `S1 S13 MISS S1 S2 S13`));
  expect(kinds(five)).toBe('cast answer lastCandle turn');
  const over = play(five, again(3, `${MISSES} ${MISSES}`));
  expect(over).toMatchObject({ over: true, winner: 0, how: 'best', sides: [{ score: 20 }, { score: 14 }] });
});

it('plays five to eight in pairs, whose partners take turns', () => {
  const seats = [];
  let state = duel(5);
  expect(state).toMatchObject({ limit: 6, chests: { length: 3 } });
  for (let visit = 0; visit < 6; visit++) {
    seats.push(state.cur);
    state = play(state, MISSES);
  }
  // The fifth player has no partner and so throws in both rounds.
  expect(seats).toEqual([0, 2, 4, 1, 3, 4]);
  expect([0, 2].map((side) => sideName(state, side))).toEqual(['P1 & P2', 'P5']);
});

it('settles a tie by one dart each, again and again', () => {
  // All three sides open on their first visit with no perfect rune, so they tie at 100.
  const off = play(duel(5), again(3, OPENS));
  expect(kinds(off)).toBe('cast answer solve solve solve open final shootoff turn');
  // Seat 0 threw the side's only visit, so partner 1 is next.
  expect([off.cur, off.events.at(-1)]).toEqual([
    1,
    { t: 'turn', seat: 1, chest: 0, side: 0, fresh: false, shoot: true },
  ]);
  // An ignored action must give back the very same object, hence toBe.
  expect(reduce(off, { type: 'endVisit' })).toBe(off);
  expect(play(off, 'T20 BULL 25')).toMatchObject({ over: true, winner: 0, how: 'shootoff' });
  // The values are 0, 50 and 50: side 0 drops out and the other two throw again.
  const level = play(off, 'MISS BULL D25');
  expect(the(level, 'tie')).toEqual({ t: 'tie', value: 50, sides: [1, 2] });
  const won = play(level, 'S1 S2');
  // The shoot-off names a winner but leaves the scores level, so standings still go by side
  // number.
  expect([level.cur, won.winner, standings(won)]).toEqual([2, 2, [0, 1, 2]]);
});

it('shows no code before its chest is open', () => {
  const opened = play(game(), OPENS);
  // Null means a hidden code; undefined comes from an index that has no chest.
  expect([0, 1, 3].map((index) => publicChest(opened, index)?.code)).toEqual([CODE, null, undefined]);
  const over = play(game({ pool: 12 }), again(12, MISSES));
  expect(publicChest(over, 2)?.code).toEqual(CODE);
});

it('draws codes by the settings', () => {
  const runes = ({ code }: Chest) => new Set(code.map(runeOf)).size;
  const drawn = (opts: GameOptions) =>
    range(1, 60).map((seed) => init({ players: [], opts, seed, rematch: null }).chests.map(runes));
  // In the shared game the first chest must have three different runes; only later ones may
  // repeat.
  expect(drawn({}).every(([first]) => first === 3)).toBe(true);
  expect(drawn({}).some(([, second]) => second !== 3)).toBe(true);
  expect(drawn({ repeats: 'never' }).flat()).not.toContain(2);
});

it('takes whatever options and darts it is given', () => {
  // One player cannot duel, so the mode falls back as well as the unknown level and pool.
  expect(game({ mode: 'versus', level: 'x', pool: 99, flickers: false })).toMatchObject({
    mode: 'coop',
    level: 'apprentice',
    pool: 15,
    flickersOn: false,
    bullReveal: true,
    repeats: 'allowed',
  });
  expect(game({ level: 'sorcerer', pool: '18' })).toMatchObject({ pool: 36 });
  expect(duel(3, { level: 'sorcerer' }).limit).toBe(12);
  const odd = reduce(game(), { type: 'dart', dart: { segment: 21, multiplier: 3 } });
  expect(the(odd, 'cast')).toMatchObject({ num: null, empty: true });
  // The visit ends after one dart; the empty places are filled without further cast events.
  expect(kinds(reduce(odd, { type: 'endVisit' }))).toBe('answer turn');
});
