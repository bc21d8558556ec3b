/*
 * Checks scoring, halving, the Shanghai win, the suggested aim, the end of the game and the final
 * places, by throwing written darts at a game set to a chosen round.
 */
import { expect, it } from 'vitest';
import { dartOf } from '../../common/checkout';
import { shotLabel } from '../../common/dart';
import { aimOf, newGame, type ShanghaiState, standings, throwDart } from './logic';

/**
 * Scores double as player names. The darts go to whoever's turn it is, so a fourth dart belongs to
 * the next seat.
 */
function play(round: number, scores: number[], darts: string): ShanghaiState {
  const game = newGame(scores.map(String));
  const players = game.players.map((player, seat) => ({ ...player, score: scores[seat] ?? 0 }));
  return darts
    .split(' ')
    .reduce<ShanghaiState>((state, label) => throwDart(state, dartOf(label)).state, { ...game, round, players });
}

// T7 and S7 add 28 to 10. Round 8 doubles 24 + 8 to 64. A full visit without a hit halves 75 to
// 37, rounded down, but two darts change nothing yet.
it.each([
  [7, 10, 'T7 S8 S7', 38],
  [8, 0, 'T8 S8 BULL', 64],
  [5, 75, 'S20 S1 25', 37],
  [5, 75, 'S20 S1', 75],
  [5, 0, 'S20 S1 S1', 0],
])('round %i on %i: %s makes %i', (round, score, darts, after) => {
  expect(play(round, [score], darts).players[0]?.score).toBe(after);
});

it.each([
  ['T5 S5 D5', 0],
  ['S5 S5 T5', null],
  ['S5 D5 T12', null],
])('%s in round 5 is a Shanghai for seat %s', (darts, seat) => {
  expect(play(5, [0, 0], darts).shanghai).toBe(seat);
});

// The aim is the missing part while a Shanghai is still possible, otherwise the treble.
it.each([
  ['S5 T5', 'D5'],
  ['D5 T5', 'S5'],
  ['S5 S5', 'T5'],
  ['T5 D12', 'T5'],
])('after %s the aim is %s', (darts, aim) => {
  expect(shotLabel(aimOf(play(5, [0], darts)))).toBe(aim);
});

it('ends after the last seat’s visit of round 20', () => {
  expect(play(20, [0, 0], 'S1 S1 S1').over).toBe(false);
  expect(play(20, [0, 0], 'S1 S1 S1 S1 S1 S1').over).toBe(true);
});

it('places a Shanghai above any score, and lets equals share a place', () => {
  // Seat 0 scores only 1 + 2 + 3 = 6, yet comes before 200.
  const places = standings(play(1, [0, 90, 200, 90], 'S1 D1 T1')).map(({ seat, placed }) => `${seat}:${placed}`);
  expect(places).toEqual(['0:1', '2:2', '1:3', '3:3']);
});
