/*
 * Checks the rules without frame or clock. Boards are written as short strings, a dart is read
 * from its label, and `play` or `aim` gives the result to compare. Most tests throw a single dart
 * for red on fixed numbers, and a waiting step is run by hand.
 */
import { describe, expect, it } from 'vitest';
import { readDart } from '../../../common/dart-reader';
import type { Counter } from './grid';
import { aim, type House, play, startMatch } from './logic';
import { PAGE } from './page';
import type { State } from './state';

/**
 * A draw of 0.99 picks the last candidate in these small lists, so pops can be foretold.
 */
const HOUSE: House = { random: () => 0.99, fixedNumbers: true, oneDropPerTurn: false };

/** Columns from the left, each from the bottom up: "RY . R". Red is to throw, and the columns are 1 to 7. */
function position(columns: string): State {
  const { state } = startMatch({ names: ['Ann', 'Bob'], bestOf: 2, firstPick: 0 }, HOUSE);
  // Columns left out at the end of the string are empty, and any letter but R makes a yellow
  // counter.
  const counters = (column = '') => [...column.replace('.', '')].map((letter): Counter => (letter === 'R' ? 1 : 2));
  return { ...state, grid: state.grid.map((_, index) => counters(columns.split(' ')[index])) };
}

function thrown(columns: string, label: string, house: Partial<House> = {}) {
  const dart = readDart(label, PAGE.dialect);
  if (!dart) throw new Error(`Not a dart: ${label}`);
  return play(position(columns), dart, { ...HOUSE, ...house });
}

it.each([
  ['. Y', 'S1', 'R Y', 'DROP', []],
  ['.', 'T2', '. RR', 'DOUBLE DROP', ['double-drop']],
  ['YYRYY', 'T1', 'YYRYYR', 'DOUBLE DROP', ['double-drop']],
  ['RRR', 'T1', 'RRRR', 'FOUR!', ['four']],
  ['RR', 'T1', 'RRRR', 'FOUR!', ['four']],
  ['Y RY Y YR', 'D1', 'YR RY . YR', 'DROP + POP', ['pop']],
  ['Y', 'D1', 'YR', 'DROP + POP', []],
  ['YYRYY Y', 'D1', 'YYRYYR Y', 'DROP + POP', []],
  ['RRR Y', 'D1', 'RRRR Y', 'FOUR!', ['four']],
  ['YYRYYR', 'T1', 'YYRYYR', 'FULL', ['column-full']],
  ['R', 'T20', 'R', 'NO COLUMN', ['miss']],
  ['R', 'MISS', 'R', '', ['miss']],
  ['R', '25', 'R', 'SHUFFLE', ['shuffle']],
])('on "%s", %s leaves "%s" and is noted "%s"', (before, label, after, note, events) => {
  const step = thrown(before, label);
  expect(step.state).toMatchObject({
    grid: position(after).grid,
    nums: [1, 2, 3, 4, 5, 6, 7],
    darts: [{ label, note }],
  });
  expect(step.events?.map(({ type }) => type)).toEqual(events);
});

// The expected cells run from one end of the line to the other. In the fourth row red completes a
// line both across and upwards, and the one across is reported.
it.each([
  ['five across, whole', 'R R . R R', 'S3', '0,0 1,0 2,0 3,0 4,0'],
  ['rising', 'R YR YY YYYR', 'S3', '0,0 1,1 2,2 3,3'],
  ['falling, to the edge', '. . . YYYR YYR YR', 'S7', '3,3 4,2 5,1 6,0'],
  ['across before upwards', 'RRR YRYR RYYR YRYR', 'S1', '0,3 1,3 2,3 3,3'],
  ['none over the opponent', 'R R Y R R', 'S6', undefined],
  ['none round the edge', '. . . . R R R', 'S1', undefined],
])('finds the line: %s', (_, columns, label, line) => {
  expect(thrown(columns, label).state.winLine?.join(' ')).toBe(line);
});

it('with one drop a turn, only a counter ends the turn', () => {
  // Column 1 is full here, so S1 drops nothing and the turn goes on, as it does for a bull or a
  // miss.
  const ends = (label: string) => !!thrown('YYRYYR', label, { oneDropPerTurn: true }).visitEnded;
  expect(['S2', 'D2', 'T2', 'S1', 'BULL', 'MISS'].map(ends)).toEqual([true, true, true, false, false, false]);
});

describe('with the last cell open', () => {
  // One cell is open, at the top of column 7, and a red counter there makes no line.
  const NEARLY_FULL = 'YRYRYR YRYRYR RYRYRY RYRYRY YRYRYR YRYRYR RYRYY';

  it('a full board is replayed under its number, the other player first', () => {
    // The double fills its column, so it pops nothing and the board stays full. The replay keeps
    // game 1 and the score, but the start passes to seat 1.
    const { next, events, visitEnded } = thrown(NEARLY_FULL, 'D7');
    expect([events, visitEnded, next?.pauseMs]).toEqual([[{ type: 'board-full' }], true, 2600]);
    expect(next?.step().state).toMatchObject({ game: 1, wins: [0, 0], turn: 1, starter: 1, grid: position('').grid });
  });

  it('the computer aims there, and at the outer bull once it is taken', () => {
    expect(aim(position(NEARLY_FULL)).aim).toEqual({ segment: 7, multiplier: 3 });
    expect(aim(position(`${NEARLY_FULL}R`)).aim).toEqual({ segment: 25, multiplier: 1 });
  });
});

// In the first row both sides have three in a column; red's own win in column 7 comes before the
// block in column 1.
it.each([
  ['its own four before a block', 'YYY . . . . . RRR', 7],
  ['a block', 'YYY', 1],
  ['the middle', 'RR YY', 4],
  ['left of a full middle', '. . . RYRYRY', 3],
])('the computer takes %s', (_, columns, segment) => {
  expect(aim(position(columns))).toEqual({ seat: 0, aim: { segment, multiplier: 3 } });
});
