/*
 * Plays short games of darts through the rules and compares the state and events that come out,
 * next to a few checks of the direction texts. Darts and passes are written as words, and play
 * folds them over the state from left to right, so a row reads like a score sheet. The at20 helper
 * pins the first village to 20 on each difficulty, which lets the points be added up by hand. The
 * missAll helper runs a game on to the sorting office, from where level players go into sudden
 * death.
 */
import { describe, expect, it } from 'vitest';
import { shotLabel } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { direction } from './directions';
import { cpuAim, type PostConfig, RorudAvodarLogic, standings } from './logic';
import type { PostState } from './state';

const { game: round, play: playWords } = rules(RorudAvodarLogic);
const game = (opts: GameOptions = {}, seats = 1, device: Partial<PostConfig> = {}) => round(opts, seats, 1, device);

/** "hit" is a dart in the stop. */
const play = (state: PostState, steps: string): PostState =>
  steps.split(' ').reduce((now, step) => playWords(now, step === 'hit' ? shotLabel(cpuAim(now)) : step), state);

/**
 * The stored round serves both ways of planning. By day pos 20 makes the range start at 20, and by
 * night the reversed list has 20 at index 0.
 */
const at20 = (opts: GameOptions, seats = 1) =>
  game({ stops: 1, ...opts }, seats, { carry: { pos: 20, night: { list: [...range(1, 20)].reverse(), i: 0 } } });

/** Through the villages and the sorting office, all of it missed. */
const missAll = (state: PostState): PostState => {
  let now = state;
  // The kind turns to "depot" after the last village, so the caller still has the sorting office
  // to play.
  while (now.kind === 'village') now = play(now, 'MISS');
  return now;
};

describe('the way to the stop', () => {
  it.each([
    [20, 1, 'You hit 1. Twenty Chimneys is 1 door anticlockwise.'],
    [20, 5, 'You hit 5. Twenty Chimneys is 1 door clockwise.'],
    [20, 18, 'You hit 18. Twenty Chimneys is 2 doors anticlockwise.'],
    [20, 3, 'You hit 3. Twenty Chimneys is straight across the island.'],
    [5, 20, 'You hit 20. Fivehead is 1 door anticlockwise.'],
    [20, 0, 'Back on the coast road'],
    [20, 25, 'Back on the coast road'],
  ])('to %i from %i', (stop, hit, text) => {
    expect(direction(stop, hit).text).toBe(text);
  });
});

describe('a visit at 20', () => {
  // A village takes no notice of doubles and trebles. S20 D20 T20 is 5 for a first-dart delivery
  // and 1 for each extra hit, so 7. S1 T20 S20 is 1 + 3 + 1 = 5 by day but 4 by night, when a
  // number next door is worth nothing.
  it.each([
    ['town', 'S20 D20 T20', 7, 1, 1],
    ['town', 'S1 T20 S20', 5, 1, 0],
    ['town', 'S5 S1 D20', 4, 1, 0],
    ['night', 'S1 T20 S20', 4, 1, 0],
    ['town', 'S18 BULL MISS', 0, 0, 0],
  ])('on a %s round, %s', (diff, darts, score, found, firsts) => {
    const { players, flags } = play(at20({ diff }), darts);
    expect(players[0]).toMatchObject({ score, found, firsts, stopsPlayed: 1, map: { 20: [1, found] } });
    expect(flags).toEqual(found ? [[20, 0]] : []);
  });

  it.each([
    ['town', [true, true, true]],
    ['country', [false, true, false]],
    ['night', [false, false, false]],
  ])('lights the fields on a %s round', (diff, lit) => {
    const start = at20({ diff });
    // On a Country Round a first dart off the stop turns the light on, so MISS gives true while
    // S20 leaves it dark. Night stays false throughout because its fields flash at the end of the
    // visit instead.
    const glows = [start, play(start, 'MISS'), play(start, 'S20')].map(({ visit }) => visit?.glow);
    expect(glows).toEqual(lit);
  });

  it('keeps the directions of a Night Round until its end', () => {
    // Events start empty at each step, so these two come from S20 alone: the dart, then the end of
    // the visit. The list of directions holds 1 and 0 but not 20, since a dart in the stop adds
    // none.
    const [last, end] = play(at20({ diff: 'night' }), 'S1 MISS S20').events;
    expect(last).toMatchObject({ t: 'dart', showDir: false });
    expect(end).toMatchObject({ t: 'visitEnd', flash: true, rts: false });
    expect(end?.t === 'visitEnd' && end.dirs.map(({ hit }) => hit)).toEqual([1, 0]);
  });

  it('may be passed on, which sends the parcel back', () => {
    const { events, players } = play(at20({}), 'next');
    // The two empty objects match the stop and visit events of the sorting office, which opens
    // within the same step.
    expect(events).toMatchObject([{ t: 'skip', left: 3 }, { t: 'visitEnd', rts: true, why: 'next' }, {}, {}]);
    expect(players[0]?.stopsPlayed).toBe(1);
  });
});

describe('the round', () => {
  // Index 17 holds 8, so three stops take 8, 9 and 10 and leave i at 20, the end of the list.
  const night = { list: [...range(11, 20), ...range(1, 10)], i: 17 };
  it.each([
    [{ stops: 7 }, { pos: 18 }, [18, 19, 20, 1, 2, 3, 4], { pos: 5 }],
    [{ stops: 7, carry: 'off' }, { pos: 18 }, range(1, 7), { pos: 18 }],
    [{ stops: 99 }, { pos: 'x' }, range(1, 20), { pos: 1 }],
    [{ stops: 3, diff: 'night' }, { pos: 4, night }, [8, 9, 10], { pos: 4, night: { ...night, i: 20 } }],
    [{ stops: 5, weak: 'on' }, { pos: 9 }, [1, 2, 3, 4, 5], { pos: 9 }],
    [{ stops: 20, weak: 'on' }, {}, [...range(1, 6), ...range(8, 20), 7], {}],
  ])('with %o goes on from %o', (opts, carry, stops, carryOut) => {
    // With one delivery in two visits 7 has a rate of 0.5, and the unvisited rest count as 0. That
    // is why 7 comes last when all twenty are asked for.
    const state = game(opts, 1, { carry, rates: { 7: [2, 1] } });
    expect([state.stops, state.carryOut]).toEqual([stops, carryOut]);
  });

  it('deals a new list by night when the old one is used up, and no village twice', () => {
    const { stops, carryOut } = game({ stops: 5, diff: 'night' }, 1, { carry: { night } });
    expect(stops.slice(0, 3)).toEqual([8, 9, 10]);
    expect(new Set(stops).size).toBe(5);
    // Three stops finish the old list and two more open the new one, which therefore goes on from
    // index 2.
    expect(carryOut?.night?.list.slice(0, 2)).toEqual(stops.slice(3));
    expect(carryOut?.night?.i).toBe(2);
    // None of these holds twenty different numbers, so a new list is dealt in place of each.
    for (const broken of [{ list: Array(20).fill(3), i: 0 }, { list: [1, 2] }, 'x']) {
      expect(new Set(game({ diff: 'night' }, 1, { carry: { night: broken } }).stops).size).toBe(20);
    }
  });

  it.each([
    [1, []],
    [2, [1]],
    [5, [3]],
    [20, [10]],
  ])('of %i stops has its halfway', (stops, halfway) => {
    let state = game({ stops });
    const played: number[] = [];
    while (state.kind === 'village') {
      state = play(state, 'next');
      for (const event of state.events) if (event.t === 'halfway') played.push(event.played);
    }
    expect(played).toEqual(halfway);
  });

  it('lets each player begin in turn, and ends at the sorting office', () => {
    let state = game({ stops: 2 }, 2);
    const orders = [state.order];
    // Two passes finish a stop for two players. The last order collected is that of the sorting
    // office, which takes its place in the rotation too.
    for (let stop = 0; stop < 2; stop++) {
      state = play(state, 'next next');
      orders.push(state.order);
    }
    expect(orders).toEqual([
      [0, 1],
      [1, 0],
      [0, 1],
    ]);
    expect(state.stop).toBe('depot');
    // The first player gets 6 + 3 + 0 and the second 0 + 0 + 3.
    state = play(state, 'BULL 25 S20 MISS MISS 25');
    expect(state).toMatchObject({ over: true, winner: 0, how: 'score', stop: 'depot' });
    expect(state.players.map(({ score, depot }) => [score, depot])).toEqual([
      [9, 9],
      [3, 3],
    ]);
  });
});

describe('players who are level', () => {
  /** By the first player's darts and the second's, at one village and then the sorting office. */
  it.each([
    ['MISS MISS hit S1 S5 MISS', 'found'],
    ['MISS hit MISS MISS MISS hit', 'score'],
  ])('after %s: %s', (darts, how) => {
    // In the first row both have 2 points, one from a third-dart delivery and the other from two
    // hits next door, so the stop found decides. In the second row it is 3 points against 2.
    const state = play(at20({}, 2), `${darts} next next`);
    expect([state.winner, state.how]).toEqual([0, how]);
  });

  it('throw at new villages until one is ahead, which changes no score', () => {
    let state = play(missAll(game({ stops: 5 }, 3)), 'next next next');
    expect(state).toMatchObject({ kind: 'sudden', sd: { seats: [0, 1, 2], n: 1 } });
    const [first] = state.order;
    // Whoever begins finds nothing, and the others go on.
    state = play(state, 'next hit next hit next');
    expect(state.sd?.n).toBe(2);
    expect(state.sd?.seats).not.toContain(first);
    expect(new Set(state.sdUsed).size).toBe(2);
    // The order is read again because the rotation now runs over the two who are left, and either
    // of them may begin.
    const [, second] = state.order;
    state = play(state, 'next hit next');
    expect(state).toMatchObject({ over: true, winner: second, how: 'sudden' });
    expect(state.players.map(({ score, found }) => score + found)).toEqual([0, 0, 0]);
    // The one who fell out in the second round stands before the one who did in the first.
    expect(standings(state).indexOf(first ?? 0)).toBe(2);
  });
});
