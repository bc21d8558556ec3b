/*
 * Checks the rules without any show, by striking towers directly and by reducing strings of darts.
 * The ruin helper sets up towers with a few columns left, so that chains, bounces and endings come
 * within a dart or two. The kinds helper gives the events of the latest step, which shows the path
 * taken through rubble, play-off and win. The last test runs forty pseudo-random games to their
 * end.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { autoHeight, cpuAim, SmashStackLogic, standings } from './logic';
import type { StackState } from './state';
import { height, nearest, ORDER, strike, total } from './tower';

const { game: start, play } = rules(SmashStackLogic);
/**
 * Gold is off and the seed fixed unless a test says otherwise, so the points are the same on each
 * run.
 */
const game = (players = 1, opts: GameOptions = {}, seed = 7) => start({ gold: 0, ...opts }, players, seed);

/** With these columns alone still standing. */
function ruin(state: StackState, columns: Record<number, number>, golds: number[] = []): StackState {
  // h follows the board order, not the numbers, and a column that is not named stands empty.
  return { ...state, h: ORDER.map((column) => columns[column] ?? 0), golds };
}

const scores = ({ players }: StackState) => players.map(({ score }) => score);

it.each([
  ['S20', 10, [[20, 1]], 0],
  [
    'D20',
    30,
    [
      [5, 1],
      [20, 1],
      [1, 1],
    ],
    0,
  ],
  ['T20', 110, [[20, 4]], 1],
  [
    '25',
    50,
    [
      [20, 1],
      [1, 1],
      [18, 1],
      [4, 1],
      [13, 1],
    ],
    0,
  ],
  ['BULL', 200, ORDER.map((column) => [column, 1]), 0],
  ['MISS', 0, [], 0],
])('%s at a level tower takes its own bricks for %i points', (shot, points, removed, chain) => {
  // A brick hit directly pays 10. The treble adds 30 for the emptied column and 20 for each pushed
  // neighbour: 40 + 30 + 40 = 110.
  expect(strike(game(), parse(shot) as never)).toMatchObject({ points, removed, chain });
});

it('pays a gold column that a treble flattens', () => {
  const { points, goldsTaken, pts } = strike({ ...game(), golds: [20] }, { segment: 20, multiplier: 3 });
  expect([points, goldsTaken]).toEqual([210, [20]]);
  expect(pts).toEqual({ hit: 40, emptied: 30, gold: 100, topple: 40, ricochet: 0, last: 0 });
});

it('lets falling columns push their neighbours, one brick for each', () => {
  // The chip empties 20, which pushes a brick off 5 and off 1. That empties 1, which pushes 18
  // down to one brick, and there the chain stops.
  const tower = ruin(game(), { 5: 3, 20: 1, 1: 1, 18: 2, 4: 3 });
  const blow = strike(tower, { segment: 20, multiplier: 1 });
  expect(blow.steps).toEqual([
    {
      from: [20],
      off: [
        [5, 1],
        [1, 1],
      ],
    },
    { from: [1], off: [[18, 1]] },
  ]);
  // One brick hit, three pushed at 20 each and two columns emptied at 30 each make 130.
  expect(blow.points).toBe(10 + 3 * 20 + 2 * 30);
  // Between two that fall at once, a column loses two.
  const pushed = strike(ruin(game(), { 5: 1, 20: 3, 1: 1 }), { segment: 25, multiplier: 1 });
  // The 25 takes a brick from each of the three, leaving two on 20. Columns 1 and 5 fall in the
  // same step and take one each, which clears the tower.
  expect(pushed.steps).toEqual([{ from: [1, 5], off: [[20, 2]] }]);
  expect(pushed.last).toBe(true);
});

it('bounces off an empty column to the nearest that stands, clockwise first', () => {
  const tower = ruin(game(), { 5: 2, 1: 2, 3: 2 });
  // 5 and 1 are equally near to 20, and clockwise decides for 1. From 19 the clockwise neighbour 7
  // is empty, so 3 on the other side is taken. An empty tower has no nearest column.
  expect([nearest(tower, 20), nearest(tower, 12), nearest(tower, 19), nearest(ruin(game(), {}), 20)]).toEqual([
    1,
    5,
    3,
    undefined,
  ]);
  const blow = strike(tower, { segment: 20, multiplier: 3 });
  // After a bounce even a treble takes a single brick, for 5 points instead of 10.
  expect(blow).toMatchObject({
    kind: 'ricochet',
    ric: { from: 20, to: 1, as: 'treble' },
    removed: [[1, 1]],
    points: 5,
  });
  expect(strike({ ...tower, ricochet: false }, { segment: 20, multiplier: 3 })).toMatchObject({
    kind: 'treble',
    removed: [],
    points: 0,
    last: false,
  });
  // A double reaches its neighbours, so only three empty columns send it on.
  expect(strike(tower, { segment: 20, multiplier: 2 })).toMatchObject({ kind: 'double', points: 20 });
});

it('takes two bricks for a soft start, where there are two', () => {
  const state = game(2, { soft: 2 });
  // The option counts players from 1, so 2 means the second seat.
  expect([state.players[0]?.soft, state.players[1]?.soft]).toEqual([false, true]);
  const after = play(state, 'S20 MISS MISS S20');
  // Ann's single takes one brick and Bob's two, which leaves one of four.
  expect([height(after, 20), scores(after)]).toEqual([1, [10, 20]]);
  expect(strike(ruin(state, { 20: 1, 3: 3 }), { segment: 20, multiplier: 1 }, true).removed).toEqual([[20, 1]]);
});

it('gives everybody after the last brick a visit at the rubble', () => {
  const cleared = play(ruin(game(3), { 20: 1 }), 'S20');
  expect(kinds(cleared)).toBe('dart cleared rubbleRound turn');
  // The first seat cleared the tower, so the two seats after it get a rubble visit, the second one
  // first.
  expect([cleared.phase, cleared.cur, cleared.visitDart, cleared.rubble]).toEqual(['rubble', 1, 0, [1, 2]]);
  const second = play(cleared, 'BULL 25 MISS');
  // The clearing dart paid 10 for the brick, 30 for the column and 50 for the last brick. Bob's
  // bullseye and 25 make 50 + 20.
  expect([kinds(second), second.cur, scores(second)]).toEqual(['rubbleDart turn', 2, [90, 70, 0]]);
  const end = play(second, 'T1 D1 BULL');
  // 30 + 20 + 50 = 100 beats the 90 of the player who cleared the tower.
  expect([kinds(end), end.winner, end.how, end.rank]).toEqual(['rubbleDart win', 2, 'score', [2, 0, 1]]);
  expect(play(end, 'T20')).toBe(end);

  // The last seat closes the round, so nobody is left for the rubble and the game ends with this
  // dart.
  const alone = play({ ...ruin(game(3), { 20: 1 }), cur: 2 }, 'S20');
  expect([kinds(alone), alone.rank]).toEqual(['dart cleared win', [2, 0, 1]]);
  expect(kinds(play(ruin(game(), { 20: 1 }), 'S20'))).toBe('dart cleared win');
});

it('parts players who are level by one dart each, again and again', () => {
  const state = { ...ruin(game(3), { 20: 1 }), cur: 2 };
  // Two players level at 500 stay ahead of the third, who clears the tower for 90.
  state.players = state.players.map((player, seat) => ({ ...player, score: seat < 2 ? 500 : 0 }));
  const level = play(state, 'S20');
  expect([kinds(level), level.phase, level.cur]).toEqual(['dart cleared playoff', 'playoff', 0]);
  const again = play(level, 'T20 T20');
  // Both throw 60, so the same two go again, starting with the first of them.
  expect([kinds(again), again.cur]).toEqual(['duel tie turn', 0]);
  const won = play(again, 'BULL S1');
  // The play-off decides the order but adds nothing to the scores.
  expect([won.winner, won.how, won.rank, scores(won)]).toEqual([0, 'playoff', [0, 1, 2], [500, 500, 90]]);
  expect(standings(won)).toEqual(won.rank);
});

it('builds the tower that was asked for', () => {
  expect(range(1, 6).map(autoHeight)).toEqual([4, 4, 5, 5, 6, 6]);
  // 99 is cut to 7, while 0 and unreadable text fall back to the automatic height, 5 for three
  // players.
  expect([6, '3', 99, 0, 'x'].map((height) => game(3, { height }).base)).toEqual([6, 3, 7, 5, 5]);
  // An explicit undefined overrides the helper's 0 and so reaches the usual three. Unreadable text
  // means no gold here, unlike the height.
  expect([undefined, 0, 5, 99, 'x'].map((gold) => game(1, { gold }).golds.length)).toEqual([3, 0, 5, 20, 0]);
  for (const seed of range(1, 50)) {
    const { h, golds } = game(1, { skyline: 'jagged', height: 1, gold: 5 }, seed);
    // A jagged tower of height 1 could draw 0, but no column starts below one brick.
    expect([Math.min(...h), Math.max(...h), new Set(golds).size]).toEqual([1, 2, 5]);
  }
});

it('aims the computer at the treble that brings down most', () => {
  // Two bricks over gold are worth 20 + 30 + 100, four plain ones 40 + 30.
  expect(cpuAim(ruin(game(), { 20: 4, 3: 2 }, [3]))).toEqual({ segment: 3, multiplier: 3 });
  expect(cpuAim({ ...game(), phase: 'rubble' })).toEqual({ segment: 20, multiplier: 3 });
});

it('always comes to an end, with every brick paid once', () => {
  for (const seed of range(1, 40)) {
    const players = (seed % 6) + 1;
    let state = game(
      players,
      { skyline: seed % 2 ? 'jagged' : 'level', gold: 3, ricochet: seed % 3 ? 'on' : 'off' },
      seed,
    );
    let random = seed;
    let darts = 0;
    for (; !state.over; darts++) {
      // A multiplicative generator: the modulus is prime, so a seed from 1 to 40 does not run into
      // 0, and the products stay exact in a double.
      random = (random * 48271) % 0x7fffffff;
      const segment = random % 9 ? (random % 20) + 1 : 25;
      const before = total(state);
      state = SmashStackLogic.reduce(state, {
        type: 'dart',
        dart: { segment, multiplier: random % 7 ? 1 : (random % 3) + 1 },
      });
      expect(total(state)).toBeLessThanOrEqual(before);
      // Stops a game that would otherwise loop without end.
      expect(darts).toBeLessThan(2000);
    }
    expect(total(state)).toBe(0);
    // Each of the twenty columns is credited once, to one player, and so is each of the three
    // golds.
    expect(state.players.reduce((all, { emptied }) => all + emptied, 0)).toBe(20);
    expect(state.players.reduce((all, { golds }) => all + golds, 0)).toBe(3);
  }
});
