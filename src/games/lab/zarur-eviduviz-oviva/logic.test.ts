/*
 * Checks the rules alone, without view or time, by throwing darts as short texts and looking at
 * the state and its events. `play` throws one dart after another, and a state's events are those
 * of its last throw. The fixed seed gives the same order of questions each time. Where a score
 * matters, 'got' stands for the single of whatever answer is open, so a test need not know the
 * question.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { climbFor, drawn, makeQ, parseTables, RovirIdedezudOzaraLogic, rank, winnersOf } from './logic';
import type { GoatsState, Question } from './state';

const lab = rules(RovirIdedezudOzaraLogic);
const game = (options: GameOptions = {}, teams = 2, seed = 5) => lab.game({ classSize: 6, ...options }, teams, seed);

/** "got" hits the open answer. */
const play = (state: GoatsState, shots: string): GoatsState =>
  shots.split(' ').reduce((now, shot) => lab.play(now, shot === 'got' ? `S${now.q?.f}` : shot), state);

it('climbs by how close to the answer a dart lands, on the board’s own ring of numbers', () => {
  const ledges = (answer: number, shots: string) =>
    shots.split(' ').map((shot) => climbFor(answer, parse(shot) ?? { segment: 0, multiplier: 0 }).climb);
  // The answer gives 3 in any ring and its neighbours 13 and 10 give 2, so a double or treble adds
  // nothing. The rest of the half gives 1.
  expect(ledges(6, 'S6 D6 T6 S13 T10 S1 S18 S4 S15 S2 S17 S20')).toEqual([3, 3, 3, 2, 2, 1, 1, 1, 1, 1, 1, 1]);
  // All ten numbers of the other half and a miss, which makes the eleven zeros.
  expect(ledges(6, 'S3 S19 S7 S16 S8 S11 S14 S9 S12 S5 MISS')).toEqual(Array(11).fill(0));
  expect(ledges(6, 'BULL 25')).toEqual([2, 1]);
  // Neighbours count across the halves' border, and nothing else does.
  expect(ledges(3, 'S17 S2 S19 S5')).toEqual([2, 0, 2, 1]);
});

// The second number is the answer in both styles; the first is the table shown in the question.
it.each<[number, number, Question['style'], string, string, string]>([
  [7, 6, 'mul', '? × 7 = 42', '6 × 7 = 42', '6 times 7 is 42'],
  [7, 6, 'div', '42 ÷ 7 = ?', '42 ÷ 7 = 6', '42 divided by 7 is 6'],
])('asks for %i and %i as %s', (t, f, style, text, fact, speak) => {
  expect(makeQ(t, f, style)).toMatchObject({ p: 42, text, fact, speak });
});

// One table without a number means 7. Lists come out sorted, without doubles and without 13, and
// words that name no table give them all.
it.each([
  [{}, range(2, 12)],
  [{ tables: 'one' }, [7]],
  [{ tables: 'one', table: 9 }, [9]],
  [{ tables: '369' }, [3, 6, 9]],
  [{ tables: '5, 5, 13, 2' }, [2, 5]],
  [{ tables: [8, 4] }, [4, 8]],
  [{ tables: 6 }, [6]],
  [{ tables: 'none' }, range(2, 12)],
])('reads %o as tables', (options, tables) => expect(parseTables(options)).toEqual(tables));

it('asks a table’s twelve facts before any of them again', () => {
  // Eight rounds leave room for 48 darts, so the game cannot end within the 24 thrown here.
  let state = game({ tables: 'one', rounds: 8, height: 30 });
  const asked: unknown[] = [];
  for (let dart = 0; dart < 24; dart++) {
    asked.push(state.q?.f);
    state = play(state, 'MISS');
  }
  expect(new Set(asked.slice(0, 12)).size).toBe(12);
  expect(new Set(asked.slice(12)).size).toBe(12);
});

it('asks the same facts both ways round', () => {
  // Both games have the same seed, so the fifth question has the same answer whichever way it is
  // put.
  const facts = (style: string) => play(game({ style }), 'MISS MISS MISS MISS').q?.f;
  expect(facts('missing')).toBe(facts('division'));
});

it('gives every dart its question, and three that climb a rope', () => {
  const opened = game();
  expect(kinds(opened)).toBe('turn ask');
  const two = play(opened, 'got 25');
  expect(kinds(two)).toBe('climb ask');
  // Darts count from 0 and throwers from 1, so the third dart belongs to thrower 3.
  expect(two.events.at(-1)).toMatchObject({ dart: 2, thrower: 3, hint: null });
  const roped = play(two, 'BULL');
  expect(kinds(roped)).toBe('climb rope turn ask');
  expect(roped).toMatchObject({ ledges: [3 + 1 + 2 + 2, 0], ropes: [1, 0], got: [1, 0], cur: 1, visit: [] });
  // A miss at the end costs the rope, which leaves 3 + 2 = 5.
  expect(play(opened, 'got BULL MISS')).toMatchObject({ ledges: [5, 0], ropes: [0, 0] });
});

it('counts a visit given up as misses of one question', () => {
  const state = play(game(), 'got -');
  expect(kinds(state)).toBe('climb climb turn ask');
  // Giving up after one dart makes two misses, but only the open question is used up: the first,
  // that one and the next team's make 3.
  expect(state).toMatchObject({ thrown: [1, 0], ledges: [3, 0], asked: 3 });
  expect(state.events[1]).toMatchObject({ label: 'NOT THROWN', skipped: true, kind: 'none', dart: 2 });
});

it('finishes the round in which a goat gets to the top', () => {
  // 11 ledges a visit.
  let state = play(game({ height: 15 }, 3), 'got got got - - got got got');
  expect(state).toMatchObject({ ledges: [22, 0, 0], summitOrder: [0], over: false });
  expect(drawn(state, 0)).toBe(15);
  state = play(state, '- MISS');
  expect(state.over).toBe(false);
  state = play(state, '-');
  expect(kinds(state)).toBe('climb climb over');
  expect(state).toMatchObject({ over: true, winners: [0], round: 2, q: null, throwers: [] });
  expect(state.events.at(-1)).toMatchObject({ how: 'summit', round: 2 });
  // A finished game hands back the very same state for a further dart.
  expect(play(state, 'BULL')).toBe(state);
});

it('tells of each goat’s summit once, also by the rope', () => {
  // Three outer bulls give 11 + 3 = 14, one short of the top, and the rope's 2 make 16. The other
  // goat gets there with its first hit, 12 + 3 = 15, so its second must not tell of it again.
  const near = { ...game({ height: 15 }), ledges: [11, 12] };
  const roped = play(near, '25 25 25');
  expect(kinds(roped)).toBe('climb rope summit turn ask');
  const second = play(roped, 'got got');
  expect(second.summitOrder).toEqual([0, 1]);
  expect(second.events.some(({ t }) => t === 'summit')).toBe(false);
});

it('splits level teams by answers hit, then by ropes, and lets the rest share the win', () => {
  // All have 9 ledges. Team 0 comes last with one hit despite its three ropes, team 1 falls behind
  // by ropes, and teams 2 and 3 stay level.
  const state = { ...game({}, 4), ledges: [9, 9, 9, 9], got: [1, 2, 2, 2], ropes: [3, 1, 2, 2] };
  expect(rank(state)).toEqual([2, 3, 1, 0]);
  expect(winnersOf(state)).toEqual([2, 3]);
});

it('names the half of the board that has the answer, where hints are on', () => {
  const state = game({ hint: 'on', tables: 'one' });
  // These are the answers up to 12 in the right half, which the hint calls 0; the left half is 1.
  const right = [1, 4, 6, 10, 2].includes(state.q?.f ?? 0);
  expect(state.events.at(-1)).toMatchObject({ hint: right ? 0 : 1 });
});
