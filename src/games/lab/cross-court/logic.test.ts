/*
 * Checks the rules by throwing strings of darts at the reducer and comparing events, thrower, ball
 * and points. Tables cover the board geometry, single points and the ways to end a duel. Longer
 * tests follow rallies, the solo game and the changes on court, and the last one plays whole games
 * with seeded random numbers. Two labels, "in" and "line", adapt to the ball, so a long rally can
 * be written without working out its numbers.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { mulberry32 } from '../../../common/random';
import { kinds, rules, the } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { aimOf, nextShot, opposite, standings, zone } from './court';
import { CrossCourtLogic } from './logic';
import type { CourtState } from './state';

const { game: start, play: playShots } = rules(CrossCourtLogic);
const game = (seats = 2, opts: GameOptions = {}) => start(opts, seats);

/** Shot labels. "in" and "line" hit the ball's own number, as a single and as a double. */
const play = (state: CourtState, shots: string): CourtState =>
  shots.split(' ').reduce((now, shot) => {
    // Before a serve there is no ball, so "in" means S20 and "line" D20. Labels outside the little
    // table go through as they stand.
    const target = now.ball?.T ?? 20;
    return playShots(now, { in: `S${target}`, line: `D${target}` }[shot] ?? shot);
  }, state);

const points = ({ players }: CourtState) => players.map(({ pts }) => pts);

// The columns are a number, the one across the board, its aim and its zone of five. The aim is 0
// at the top and 1 at the far right; 5 lies 18 degrees to the left, and the sine of that gives
// -0.31.
it.each([
  [20, 3, 0, [12, 5, 20, 1, 18]],
  [6, 11, 1, [4, 13, 6, 10, 15]],
  [5, 17, -0.31, [9, 12, 5, 20, 1]],
])('faces %i with %i, and its zone goes round the board', (target, across, aim, numbers) => {
  expect([opposite(target), opposite(across), aimOf(target)]).toEqual([across, target, aim]);
  expect([zone(target, 5), zone(target, 1)]).toEqual([numbers, [target]]);
});

it.each([
  // shots, events, thrower, ball, points
  ['S3', 'serve', 1, [20, 5], [0, 0]],
  ['T3', 'serve', 1, [20, 3], [0, 0]],
  ['25', 'serve', 1, [20, 5], [0, 0]],
  ['BULL', 'ace point ready', 0, null, [1, 0]],
  ['MISS', 'fault ready', 0, null, [0, 0]],
  ['MISS S3', 'serve', 1, [20, 5], [0, 0]],
  ['MISS MISS', 'fault doubleFault point ready', 0, null, [0, 1]],
  ['S3 S5', 'return', 0, [17, 5], [0, 0]],
  ['S3 T5', 'return', 0, [17, 3], [0, 0]],
  ['D3 S12', 'waste miss point ready', 0, null, [1, 0]],
  ['D3 25', 'return', 0, [20, 5], [0, 0]],
  ['S3 D6', 'waste miss point ready', 0, null, [1, 0]],
  ['S3 BULL', 'winner point ready', 0, null, [0, 1]],
  ['BULL S3 BULL', 'winner point serveChange ready', 1, null, [1, 1]],
] as const)('%s: %s', (shots, events, cur, ball, score) => {
  const state = play(game(), shots);
  expect([kinds(state), state.cur, points(state)]).toEqual([events, cur, score]);
  // Between points the ball is null and passes through as null, which is what those rows expect.
  expect(state.ball && [state.ball.T, state.ball.w]).toEqual(ball);
});

it('narrows the zones of a long rally, but never a wide court below 3', () => {
  // Narrowing starts with the very shot that reaches the limit: the seventh is a single, yet
  // leaves a zone of 3 and not 5.
  const seventh = play(game(), 'in in in in in in in');
  expect(kinds(seventh)).toBe('return longRally');
  expect([seventh.ball?.w, nextShot(seventh)]).toEqual([
    3,
    expect.objectContaining({ single: 3, line: 1, long: true }),
  ]);
  expect(play(seventh, 'line').ball?.w).toBe(1);
  expect(kinds(play(seventh, 'in'))).toBe('return');
  const wide = play(game(2, { wide: 1 }), 'in in in in in in in');
  expect(nextShot(wide)).toMatchObject({ single: 3, line: 3 });
  expect(play(wide, 'line').ball?.w).toBe(3);
  // With the limit at 5, the fifth shot is already a long one, and as a double it leaves a single
  // number.
  expect(play(game(2, { long: 5 }), 'in in in in line').ball?.w).toBe(1);
});

it.each([
  [{}, [6, 6], true],
  [{ winBy2: 'on' }, [6, 6], false],
  [{ winBy2: 'on' }, [7, 6], true],
  [{ winBy2: 'on' }, [9, 9], true],
  [{ target: '3' }, [2, 0], true],
])('with %j, a point from %j ends the duel: %s', (opts, score, over) => {
  const state = game(2, opts);
  // The score is written straight into the players, so one ace by seat 0 makes the deciding point.
  // From 9-9 it gives 10-9, which ends the game by the cap of three past 7 although the lead is
  // only one.
  const level = { ...state, players: state.players.map((player, seat) => ({ ...player, pts: score[seat] ?? 0 })) };
  const after = play(level, 'BULL');
  expect([after.over, after.winner]).toEqual([over, over ? 0 : null]);
  // A finished game hands back the same object for a further dart; a running one gives a new
  // state.
  expect(CrossCourtLogic.reduce(after, { type: 'dart', dart: { segment: 1, multiplier: 1 } }) === after).toBe(over);
});

it('plays Vudur: wider balls first, a smash beats it, and it wears out', () => {
  const solo = game(1);
  const widths = ['T3', 'T3 in', 'T3 in in'].map((shots) => play(solo, shots).ball?.w);
  expect(widths).toEqual([5, 3, 3]);
  expect(kinds(play(solo, 'T3'))).toBe('serve vudur');
  // The player's shots are 1, 3, 5 and 7, with Vudur's answers between them. The fourth own shot
  // reaches the limit, so the rally ends at shot 7 with n at 4.
  const tired = play(solo, 'S3 in in in');
  expect(the(tired, 'breakdown')).toEqual({ t: 'breakdown', why: 'tired', shot: 7, n: 4 });
  expect(the(tired, 'point')).toMatchObject({ why: 'breakdown', loser: -1, shots: 7, score: [1, 0] });
  expect(the(play(solo, 'S3 line'), 'point')).toMatchObject({ why: 'beaten' });
  // After three shots the easy machine has already broken, which sets its count of returns back to
  // 0, while the normal one still has not given away a point.
  expect([play(game(1, { vudur: 'easy' }), 'S3 in in').vudurRet, points(play(solo, 'S3 in in'))]).toEqual([0, [0]]);

  const lost = play(game(1, { target: 1 }), 'MISS MISS');
  expect(lost).toMatchObject({ over: true, winner: -1, cur: 0, vudur: { pts: 1 } });
  expect(the(lost, 'match')).toEqual({ t: 'match', side: 1, seat: -1 });
});

it('keeps the winner on court, who steps off after three in a row', () => {
  // Seat 1 serves as challenger and loses, so seat 2 comes in from the line and seat 1 takes its
  // place there.
  const first = play(game(3, { target: 9 }), 'MISS MISS');
  expect(first).toMatchObject({ court: [0, 2], holder: 0, server: 2, cur: 2, line: [1] });
  expect(kinds(first)).toBe('fault doubleFault point enter ready');
  // Two more double faults bring seat 0 to three wins. It leaves with its run of 3 still on
  // record, and seat 2 takes over side 0 as holder.
  const third = play(first, 'MISS MISS MISS MISS');
  expect(kinds(third)).toBe('fault doubleFault point stepOff enter ready');
  expect(the(third, 'enter')).toMatchObject({ side: 0, seat: 2, role: 'holder' });
  expect(third).toMatchObject({ court: [2, 1], holder: 2, challenger: 1, server: 1, line: [0] });
  expect(third.players.map(({ run }) => run)).toEqual([3, 0, 0]);

  const unlimited = play(game(3, { target: 9, holder: 0 }), 'MISS MISS MISS MISS MISS MISS MISS MISS');
  expect([unlimited.holder, unlimited.players[0]?.run]).toEqual([0, 4]);
  // With a limit of one, the winner leaves as well, so both sides are filled from the line and the
  // loser queues ahead of the winner.
  const two = play(game(6, { holder: 1 }), 'BULL');
  expect(two.events.slice(2).map((event) => 'seat' in event && event.seat)).toEqual([1, 2, 3, 3]);
  expect([two.court, two.line]).toEqual([
    [2, 3],
    [4, 5, 0, 1],
  ]);
});

it('takes any seats and options', () => {
  expect([0, 1, 2, 3, 4, 5, 6, 7].map((seats) => game(seats).target)).toEqual([7, 7, 7, 5, 5, 4, 4, 4]);
  expect([game(0).players[0]?.name, game(8).players.length]).toEqual(['Player 1', 6]);
  // The level "constructor" is a name that plain objects inherit, so it must not pass for a level.
  // Three players also rule out winning by two.
  const odd = { target: 'x', holder: '', vudur: 'constructor', long: 8, winBy2: true };
  expect(game(3, odd)).toMatchObject({ target: 5, holdLimit: 3, level: 'normal', longShot: 7, winBy2: false });
  expect(kinds(CrossCourtLogic.reduce(game(), { type: 'dart', dart: { segment: 21, multiplier: 1 } }))).toBe(
    'fault ready',
  );
});

it.each(range(1, 6))('ends every game of %i, with each point somebody’s and nobody lost', (seats) => {
  const random = mulberry32(seats);
  for (const skill of [0.2, 0.5, 0.9]) {
    let state = game(seats);
    while (!state.over) state = play(state, random() < skill ? (random() < 0.2 ? 'line' : 'in') : 'MISS');
    // Vudur's points start the sum, as they are kept outside the players; without them a solo game
    // would not add up to the points played.
    const total = points(state).reduce((all, pts) => all + pts, state.vudur.pts);
    expect(total).toBe(state.played);
    expect([...new Set([...state.court, ...state.line])].filter((seat) => seat >= 0)).toHaveLength(seats);
    // When Vudur wins, winner is -1, and the only player still heads the standings.
    expect(standings(state)[0]).toBe(Math.max(0, state.winner ?? 0));
  }
});
