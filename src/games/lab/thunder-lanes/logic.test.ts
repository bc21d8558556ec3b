/*
 * Checks the rules without any show: which pins a dart takes, how frames are marked and scored,
 * how turns pass, how ties are broken, and what the computer and the hints aim at. Most cases play
 * a line of shots from a new game and then read the state. `kinds` lists the events of the last
 * step only, so it shows what the final dart set off.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { autoFrames, bestAim, mark, perfectScore, running, standings, ThunderLanesLogic } from './logic';
import { ALL, clearingShot, cone, knock } from './pins';
import type { LanesState } from './state';

const { game: start, play: playShots } = rules(ThunderLanesLogic);
const game = (players = 1, opts: GameOptions = {}) => start(opts, players);
/** "T20*3" is three of them. */
const play = (state: LanesState, shots: string) =>
  playShots(
    state,
    shots.replace(/(\S+)\*(\d+)/g, (_, shot, times) => Array(Number(times)).fill(shot).join(' ')),
  );
/**
 * The rack with these pins gone.
 */
const without = (...gone: number[]) => ALL.filter((pin) => !gone.includes(pin));

it('sends a double through everything behind its pin', () => {
  expect(ALL.map((pin) => cone(pin).join(' '))).toEqual([
    ...['1 2 3 4 5 6 7 8 9 10', '2 4 5 7 8 9', '3 5 6 8 9 10', '4 7 8', '5 8 9', '6 9 10', '7', '8', '9', '10'],
  ]);
});

// Columns are the shot, the standing pins, the options, the pins taken and the aim. With 1, 2, 3
// and 5 gone, S1 finds nothing unless `lucky` gives it pin 4. Luck alone does not help a miss,
// which needs the bumper to reach the front pin still standing.
it.each([
  ['T20', ALL, {}, ALL, 1],
  ['BULL', ALL, {}, ALL, 1],
  ['D1', ALL, {}, ALL, 1],
  ['D11', ALL, {}, ALL, 1],
  ['25', ALL, {}, [1, 2, 3, 5], 1],
  ['S7', ALL, {}, [7], 7],
  ['S11', ALL, {}, [1, 2, 3], 1],
  ['S1', without(1), {}, [2, 3], 1],
  ['S1', without(1, 2, 3, 5), { lucky: true }, [4], 4],
  ['S1', without(1, 2, 3, 5), {}, [], 1],
  ['MISS', ALL, { lucky: true }, [], 'gutter'],
  ['MISS', without(1), { bumper: true }, [2], 2],
])('%s at %j (%j) takes %j', (shot, standing, options, fallen, aim) => {
  expect(knock(standing, parse(shot), options)).toMatchObject({ fallen, aim });
});

// Clearing the lane is worth 30 with one dart, 20 with two and 15 with three. An open frame scores
// its pins.
it.each([
  ['T20', 'X', 30],
  ['25 D1', '/', 20],
  ['S7 25 T5', 'S', 15],
  ['S7 S8 MISS', '2', 2],
  ['MISS*3', '-', 0],
])('%s is marked %j for %i points, on a fresh rack', (shots, marked, total) => {
  const state = play(game(), shots);
  expect([state.players[0]?.frames.map(mark).join(), state.players[0]?.total]).toEqual([marked, total]);
  // The frame is over in each case, even after one dart, so the rack is full again and the dart
  // count is back at 0.
  expect([state.standing, state.dart, state.frame]).toEqual([ALL, 0, 2]);
});

// Ten strikes make 300. The bonus adds 10 for each of three turkeys, giving 330; five frames have
// one, so 150 + 10 = 160.
it.each([
  [{}, 300],
  [{ turkeyBonus: 'on' }, 330],
  [{ frames: 5, turkeyBonus: 'on' }, 160],
])('ends a perfect game (%j) on %i, with a turkey at every third strike', (opts, total) => {
  const state = game(1, opts);
  const end = play(state, `T20*${state.framesEach}`);
  expect([end.over, end.players[0]?.perfect, end.players[0]?.total, perfectScore(state)]).toEqual([
    true,
    true,
    total,
    total,
  ]);
  expect(running(end.players[0] as never).at(-1)).toBe(total);
  expect(end.players[0]?.turkeys).toBe(Math.floor(state.framesEach / 3));
  expect(kinds(play(state, 'T20*3'))).toBe('roll result turkey frame');
  // A fourth strike in a row is no new turkey, and neither is a third one with an open frame in
  // between.
  expect(kinds(play(state, 'T20*4'))).toBe('roll result frame');
  expect(kinds(play(state, 'T20*2 MISS*3 T20'))).toBe('roll result frame');
});

it('gives every seat a frame before the next one begins', () => {
  // Seat 1 has bumpers, so its three misses take a pin each for 3 points.
  const state = play(game(3, { bumpers: 2 }), 'T20 MISS*3 T20');
  expect([state.cur, state.frame, state.players.map(({ total }) => total)]).toEqual([0, 2, [30, 3, 30]]);
});

it('breaks a tie by strikes, and one that is left by a dart each', () => {
  // Seat 0 reaches 30 with two sweeps and seat 1 with one strike, so the strike puts seat 1 first.
  const strikes = play(game(2, { frames: 2 }), 'S7 S8 T20 T20 S7 S8 T20 MISS*3');
  expect([strikes.players.map(({ total }) => total), strikes.rank, strikes.how]).toEqual([[30, 30], [1, 0], 'total']);

  // Seats 0 and 2 tie on one strike each, so the roll-off begins with seat 0 and leaves out seat
  // 1.
  const level = play(game(3, { frames: 1 }), 'T20 MISS*3 T20');
  expect([level.phase, level.cur, kinds(level)]).toEqual(['rolloff', 0, 'roll result perfect rolloff frame']);
  const again = play(level, 'S7 S8');
  // One pin each settles nothing, and seat 0 throws again. `vid` is 5 after three frames and two
  // single darts.
  expect([kinds(again), again.cur, again.vid]).toEqual(['roll level frame', 0, 5]);
  const won = play(again, 'S7 25');
  // Four pins beat one. The roll-off decides the rank but adds nothing to the total, which stays
  // at 30.
  expect([won.winner, won.how, won.rank, won.players[2]?.total]).toEqual([2, 'rolloff', [2, 0, 1], 30]);
  expect(standings(won)).toEqual(won.rank);
});

it('fits the frames to the players', () => {
  expect(range(1, 6).map(autoFrames)).toEqual([10, 10, 6, 6, 5, 5]);
  // Text that holds a number is accepted and 99 is cut to 10. For 0 and 'x' the three players get
  // their automatic six.
  expect([8, '6', 99, 0, 'x'].map((frames) => game(3, { frames }).framesEach)).toEqual([8, 6, 10, 6, 6]);
});

// For the pairs the answer is double 1, since pin 1 has every other pin behind it.
it.each([
  [ALL, 20, 3],
  [[7, 8, 9, 10], 20, 3],
  [[7, 10], 1, 2],
  [[8, 9], 1, 2],
  [[6, 10], 1, 2],
])('aims the computer at %j', (standing, segment, multiplier) => {
  // Copied, because the table's racks are read-only and the state wants an array of its own.
  expect(bestAim({ ...game(), standing: [...standing] })).toEqual({ segment, multiplier });
});

// A single is enough when the pins left lie close behind the one it hits. Pins 7 and 10 have only
// pin 1 in front of both, so that pair needs its double.
it.each([
  [[1, 2, 3], 1, 'single'],
  [[10], 10, 'single'],
  [[5, 8], 5, 'single'],
  [[4, 7, 8], 4, 'single'],
  [[2, 7], 2, 'double'],
  [[7, 10], 1, 'double'],
])('names the shot that takes %j', (standing, pin, bed) => {
  expect(clearingShot(standing)).toEqual({ pin, bed });
});
