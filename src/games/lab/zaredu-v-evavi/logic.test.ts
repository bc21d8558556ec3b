/*
 * Plays short games through the lab's rules helper and checks the state that comes back. Each case
 * starts from game(), feeds it a string of shots one dart at a time, and compares the marker, the
 * winner or the events. As every step starts its own event list, kinds shows what the last shot
 * alone caused. Positions far along the rope come from withMarker instead of many darts.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { mulberry32 } from '../../../common/random';
import { kinds, rules } from '../kit/test-rules';
import tug from './game';
import { pullable, target, withMarker, ZareduVEvaviLogic, zoneOf } from './logic';
import type { TugState } from './state';

const { game, play: throwAll } = rules(ZareduVEvaviLogic);

/** As usual, but "gold" is the first number that pulls for the Talls, and "off" one outside their zone. */
const play = (state: TugState, shots: string): TugState =>
  shots.split(' ').reduce((now, shot) => {
    // Both words are worked out afresh for each shot, since butter and a new round change which
    // numbers count.
    const outside = zoneOf('whole', null).find((number) => !now.zones[1].includes(number));
    return throwAll(now, shot.replace('gold', String(pullable(now, 1)[0])).replace('off', String(outside)));
  }, state);

// A word such as "alt" deals every other seat. Four Talls among three players are held to two, so
// that the Smalls keep one.
it.each([
  [2, 'alt', [[0], [1]]],
  [
    5,
    'alt',
    [
      [0, 2, 4],
      [1, 3],
    ],
  ],
  [3, 4, [[0], [1, 2]]],
  [8, '1', [range(0, 6), [7]]],
])('deals %i players by %s', (players, teams, dealt) => {
  expect(game({ teams }, players).teams).toEqual(dealt);
});

it('lays a grip’s zone round its middle', () => {
  expect(zoneOf('half', 20)).toEqual([14, 9, 12, 5, 20, 1, 18, 4, 13, 6]);
  expect([zoneOf('quarter', 20), zoneOf('sliver', 20)]).toEqual([
    [12, 5, 20, 1, 18],
    [5, 20, 1],
  ]);
});

// Three misses use up the visit of the Smalls, so a fourth dart belongs to the Talls and pulls
// below zero. "S1 D2 T3" is 1 + 2 + 3, and one more because all three darts pulled.
it.each([
  ['MISS', 0, 0],
  ['T20', 3, 0],
  ['25 BULL', 4, 0],
  ['S1 D2 T3', 7, 0],
  ['MISS MISS MISS Dgold', -2, 1],
  ['MISS MISS MISS Soff', 0, 1],
  ['Sgold MISS MISS BULL', -2, 1],
])('%s takes the marker to %i', (shots, marker, side) => {
  const state = play(game(), shots);
  expect([state.marker, state.pulled[side] === 0]).toEqual([marker, marker === 0]);
});

// A sliver has three numbers. The first two hits butter one each; the third finds a single number
// left and butters nothing.
it('butters two numbers a round, and never the Talls’ last', () => {
  const state = play(game({ gripT: 'sliver' }), 'Sgold Sgold Sgold');
  expect([state.butter.length, pullable(state, 1).length]).toEqual([2, 1]);
  const slipped = play(state, `T${state.butter[0]}`);
  expect(slipped.last).toMatchObject({ pull: 0, why: 'butter' });
  expect(kinds(play(slipped, 'MISS MISS'))).toBe('dart butter round visit');
  expect(play(game({ butter: 'off' }), 'Sgold').butter).toEqual([]);
});

// The miss leaves the dig in force, so the bull still counts double: 7 - 6 = 1.
it('doubles the first pull of a team that digs in', () => {
  const near = withMarker(play(game(), 'MISS MISS'), 7);
  const dug = play(near, 'MISS');
  expect([dug.dig, kinds(dug)]).toEqual([true, 'dart visit dig']);
  const pulled = play(dug, 'MISS BULL');
  expect([pulled.marker, pulled.dig, kinds(pulled)]).toEqual([1, false, 'dart dig']);
});

// From 8, a treble would reach 11 but stops at 10. From 6, three singles make 9, and the extra
// step for three pulls wins.
it.each([
  [7, 'D5', 'dart toes', null],
  [8, 'T5', 'dart win', 'rope'],
  [6, 'S5 S5 S5', 'dart toes big win', 'rope'],
])('from %i, the last dart of %s gives %s', (from, shots, events, how) => {
  const state = play(withMarker(game(), from), shots);
  expect([kinds(state), state.how, Math.abs(state.marker) <= state.W]).toEqual([events, how, true]);
});

// Nobody moves the rope in a Last Tug, so the marker is still 0 after the win. A dart after the
// end returns the very same state object.
it('settles a level rope by one dart each, pair after pair', () => {
  const level = play(game({ cap: 1, teams: 2 }, 4), '- -');
  expect(kinds(level)).toBe('skip cap lasttug round visit');
  const again = play(level, 'MISS MISS');
  expect([kinds(again), again.lt?.tugs, again.cur]).toEqual(['dart ltTie round visit', 2, 0]);
  const won = play(again, 'S5 BULL');
  expect([won.winner, won.how, won.marker]).toEqual([1, 'lasttug', 0]);
  expect(play(won, 'T20')).toBe(won);
});

// The seed fixes which trebles land, so the test runs alike each time. Shots left over after the
// win change nothing.
it('settles the Last Tug of two computers that never miss their number', () => {
  const random = mulberry32(7);
  let state = play(game({ cap: 1 }), '- -');
  for (const _ of range(1, 100)) {
    const { segment, multiplier } = tug.cpu(state).aim;
    state = play(state, random() < 0.4 && multiplier === 3 ? `T${segment}` : `S${segment}`);
  }
  expect(state.how).toBe('lasttug');
});

it('wins by the side that the marker is on when the rounds run out', () => {
  expect(play(game({ cap: 1 }), 'S5 - -')).toMatchObject({ winner: 0, how: 'cap' });
});

it('aims at the middle of what still pulls', () => {
  const state = game();
  expect([target(state, 0), target(state, 1)]).toEqual([20, state.centres[1]]);
  expect(pullable(state, 1)).toContain(target({ ...state, butter: [state.centres[1] ?? 0] }, 1));
});
