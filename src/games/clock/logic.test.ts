/*
 * Checks which darts count in each mode, how the last round ends and how the players are placed.
 */
import { expect, test } from 'vitest';
import { dart, darts } from '../../../tests/kit/darts';
import { type ClockState, type Mode, newGame, standings, throwDart } from './logic';

/**
 * Starts each player on a chosen target instead of 1; the targets also serve as names.
 */
function gameOn(targets: number[], mode: Mode = 'Singles'): ClockState {
  const state = newGame(targets.map(String), mode);
  return { ...state, players: state.players.map((player, seat) => ({ ...player, target: targets[seat] ?? 1 })) };
}

const play = (state: ClockState, shots: string) =>
  darts(shots).reduce((now, next) => throwDart(now, next).state, state);

test.each<[Mode, number, string, boolean]>([
  ['Singles', 7, 'T7', true],
  ['Singles', 7, 'S8', false],
  ['Singles', 21, '25', true],
  ['Doubles', 7, 'D7', true],
  ['Doubles', 7, 'T7', false],
  ['Trebles', 21, '25', false],
  ['Trebles', 21, 'BULL', true],
])('in %s on %i, %s counts: %s', (mode, target, shot, hit) => {
  expect(throwDart(gameOn([target], mode), dart(shot)).hit).toBe(hit);
});

// Seat 0 finishes in two darts, which ends that visit early, and seat 1 misses three times. Seat 2
// still gets a turn and finishes in one dart, so it wins.
test('the round of the first finish is played out, and fewer darts win it', () => {
  const closing = play(gameOn([20, 3, 21]), 'T20 BULL M M M');
  expect(closing).toMatchObject({ cur: 2, closing: true, over: false });
  const over = play(closing, '25');
  expect(over.over).toBe(true);
  expect(standings(over).map(({ seat }) => seat)).toEqual([2, 0, 1]);
});

// Both finishers needed one dart and share place 1, so place 2 is skipped. Target 9 then beats
// target 4.
test('equal finishers share first place, and the others are placed by how far they got', () => {
  const over = play(gameOn([4, 21, 9, 21]), 'M M M 25 M M M 25');
  expect(standings(over).map(({ seat, placed }) => [seat, placed])).toEqual([
    [1, 1],
    [3, 1],
    [2, 3],
    [0, 4],
  ]);
});
