/*
 * Plays the rules through strings of darts and checks the state and events that come out. Most
 * games run on rows laid by hand: grass everywhere, with a few roads, rivers or rails put in, so
 * every hit can be worked out from column and clock. The road's own functions are tested directly,
 * on drawn rows and on single ones. The later tests follow whole games to a finish, a round cap, a
 * hop-off or the last hat.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { type AzorConfig, standings, ZedododAzorLogic } from './logic';
import { deadly, filled, isVerge, lights, rowAt, rowInfo, vergeAbove, vergeBelow } from './road';
import type { AzorState, HopEvent, Row } from './state';

/**
 * Grass on rows 1 to 60 harms nobody, so a test meets only the hazards that it lays itself.
 */
const GRASS: AzorState['rows'] = Object.fromEntries(
  range(1, 60).map((row) => [row, { row, type: 'verge', dir: 1, level: 1 }]),
);

/**
 * The pattern lists the columns that are filled at clock 0; with dir 1 they move up one column a
 * step.
 */
const road = (row: number, ...pattern: number[]): Row => ({
  row,
  type: 'road',
  dir: 1,
  level: 1,
  pattern,
  offset: 0,
});
const river = (row: number, ...pattern: number[]): Row => ({ ...road(row, ...pattern), type: 'river' }) as Row;
/**
 * The train comes when clock and phase add up to a multiple of the period: phase 2 of 4 gives
 * clocks 2 and 6, phase 3 gives clock 1.
 */
const rail = (row: number, phase: number): Row => ({ row, type: 'rail', dir: 1, level: 1, period: 4, phase });

const { game: anyGame, play } = rules(ZedododAzorLogic);

/**
 * Rows in the list replace the grass of the same number. Whatever is in more comes last, so it can
 * even take the laid rows away.
 */
function game(players = 1, opts: GameOptions = {}, rows: Row[] = [], more: Partial<AzorConfig> = {}): AzorState {
  const laid = { ...GRASS, ...Object.fromEntries(rows.map((row) => [row.row, row])) };
  return anyGame(opts, players, 5, { rows: laid, ...more } as Partial<AzorConfig>);
}

/**
 * Takes the first event of the latest step, which is the hop only if that step was a dart in
 * normal play.
 */
const dart = ({ events }: AzorState) => events[0] as HopEvent;
const place = ({ players }: AzorState, seat = 0) => [players[seat]?.row, players[seat]?.col, players[seat]?.t];

it('lays grass ever further apart', () => {
  const grass = range(1, 60).filter(isVerge);
  expect(grass).toEqual([2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 23, 26, 29, 32, 35, 38, 44, 48, 52, 56, 60]);
  expect([vergeBelow(41), vergeAbove(41), vergeBelow(1), vergeBelow(0)]).toEqual([38, 44, 0, 0]);
});

it('draws each row from its own number, the same for everybody', () => {
  const rows = range(1, 400).map((row) => rowInfo(20261227, row, 'all'));
  expect(rows.slice(0, 10).every(({ type }) => type === 'verge' || type === 'road')).toBe(true);
  expect(new Set(rows.map(({ type }) => type)).size).toBe(4);
  expect(rowInfo(20261227, 31, 'all')).toEqual(rows[30]);
  expect(range(1, 400).some((row) => rowInfo(20261227, row, 'rails').type === 'river')).toBe(false);
  expect(range(1, 400).every((row) => ['road', 'verge'].includes(rowInfo(7, row, 'roads').type))).toBe(true);
});

it('moves traffic one column a step, and trains once a period', () => {
  const van = road(1, 0);
  expect(range(0, 4).map((clock) => range(0, 4).filter((col) => filled(van, col, clock)))).toEqual([
    [0],
    [1],
    [2],
    [3],
    [4],
  ]);
  // One step left of column 0 comes round to 7: a pattern runs over eight places, more than the
  // five columns a hedgehog can stand on.
  expect(filled({ ...van, dir: -1 } as Row, 7, 1)).toBe(true);
  const train = rail(1, 2);
  expect(range(0, 6).filter((clock) => deadly(train, 3, clock))).toEqual([2, 6]);
  // The lights come on one step before the train.
  expect(range(0, 6).filter((clock) => lights(train, clock))).toEqual([1, 5]);
});

// Everybody starts at row 0, column 2. Three times S7 goes to columns 1, 0 and 0 again, as the
// edge holds while the row still rises. T1 25 goes up to row 3 and back to 2.
it.each([
  ['S20', [1, 2, 1]],
  ['D7', [2, 1, 1]],
  ['T18', [3, 3, 1]],
  ['S7 S7 S7', [3, 0, 3]],
  ['MISS', [0, 2, 1]],
  ['25', [0, 2, 1]],
  ['T1 25', [2, 2, 2]],
])('%s hops to %j', (shots, expected) => {
  expect(place(play(game(), shots))).toEqual(expected);
});

// The hit comes in two phases. A van on column 2 at clock 0 strikes on landing; one on column 1
// gets there with the step. On the river, S6 lands on the log at 3 and is carried to 4, then the
// miss carries it to 5, off the edge; it rolls back to column 4.
it.each([
  ['on landing', [road(1, 2)], 'S20', { phase: 'land', kind: 'bump', at: [1, 2], to: [0, 2] }],
  ['by what drives up', [road(1, 1)], 'S20', { phase: 'step', kind: 'bump', at: [1, 2], to: [0, 2] }],
  ['by the train', [rail(1, 3)], 'S20', { phase: 'step', kind: 'bump', at: [1, 2], to: [0, 2] }],
  ['in open water', [river(1, 0)], 'S20', { phase: 'land', kind: 'splash', at: [1, 2], to: [0, 2] }],
  ['off the end of a river', [river(1, 3, 4)], 'S6 MISS', { phase: 'step', kind: 'splash', at: [1, 5], to: [0, 4] }],
])('rolls back when hit %s', (_, rows, shots, bump) => {
  const state = play(game(1, {}, rows), shots);
  expect(dart(state).bump).toEqual(bump);
  expect(state.players[0]).toMatchObject({ row: 0, bumps: 1, t: shots.split(' ').length });
});

it('carries a hedgehog that stands on a log', () => {
  const state = play(game(1, {}, [river(1, 2, 3)]), 'S20');
  expect([dart(state).carry, place(state)]).toEqual([
    [1, 3],
    [1, 3, 1],
  ]);
});

it('holds two bubbles, and floats on to the next grass in one', () => {
  // The third bullseye gains nothing, since two bubbles are the most that can be held.
  const full = play(game(1, {}, [road(2, 2, 3, 4), road(3, 2)]), 'BULL BULL BULL');
  expect([full.players[0]?.shield, dart(full).shieldGain, dart(full).shields]).toEqual([2, false, 2]);
  // The hopper starts with one bubble. The hit on row 1 uses it up and lifts the hedgehog to the
  // grass on row 2, and no bump is counted.
  const floated = play(game(1, { hoppers: 1 }, [road(1, 2)]), 'S20');
  expect(floated.players[0]).toMatchObject({ row: 2, shield: 0, bumps: 0 });
  expect(dart(floated).bump).toMatchObject({ shields: 0, to: [2, 2] });
});

/**
 * One visit of nine rows straight up.
 */
const LAP = 'T20 T20 T20';

it('ends the race with the round in which somebody gets across', () => {
  const across = play(game(2), `${LAP} ${LAP} ${LAP} ${LAP} T20`);
  // Row 18 plus 3 is cut to the finish at 20. The clock stays at 6 after seven darts, and the
  // other player still gets a visit before the race is decided.
  expect([kinds(across), dart(across).t1, place(across)]).toEqual(['dart finish turn', 6, [20, 2, 6]]);
  expect(play(across, 'MISS MISS MISS')).toMatchObject({ winners: [0], how: 'finish', over: true });
});

it('lets a bubble carry a hedgehog across the finish', () => {
  // After six darts the van has moved from 4 to 10, which is place 2 of 8, just where S20 lands on
  // row 19. The next grass is row 20, the finish.
  const rows = [road(19, 4)];
  const near = play(game(1, { hoppers: 'all' }, rows), 'T20 T20 T20 T20 T20 T20');
  const state = play(near, 'S20');
  expect([kinds(state), state.players[0]?.finishDarts, state.how]).toEqual(['dart finish win', 7, 'finish']);
});

// Each hedgehog has its own clock, so an opening S20 meets the van on row 1 for either player. In
// the first case it is 8 darts against 7; in the second both need 8, but only seat 0 was bumped.
it.each([
  ['fewer darts', 'T20 T20 T20', 'T20 T20 T20', 'S20 S20', 'D20', [1], 'finish'],
  ['fewer bumps', 'S20 T20 T20', 'MISS T20 T20', 'T20 D20', 'T20 D20', [1], 'finish'],
  ['nothing', 'S20 T20 T20', 'S20 T20 T20', 'T20 D20', 'T20 D20', [], null],
])('places two who get across in the same round by %s', (_, first, second, last, lastOfOther, winners, how) => {
  const state = play(game(2, {}, [road(1, 2)]), `${first} ${second} ${LAP} ${LAP} ${last} ${lastOfOther}`);
  expect([state.winners, state.how, state.phase]).toEqual([winners, how, how ? 'over' : 'hopoff']);
});

it('gives it to the furthest when the rounds run out, or to the biggest hop', () => {
  const state = play(game(2, { cap: 1 }), 'S20 MISS MISS D20 MISS MISS');
  expect([kinds(state), state.winners, state.how]).toEqual(['dart cap win', [1], 'cap']);
  const level = play(game(3, { cap: 1 }), 'S20 MISS MISS MISS MISS MISS S20 MISS MISS');
  expect([kinds(level), level.cur, level.dartsLeft]).toEqual(['dart cap hopoff turn', 0, 1]);
  const won = play(level, 'S20 D20');
  // The hop-off names the winner but leaves the standings alone, so seat 0 still leads them.
  expect([won.winners, won.how, standings(won)]).toEqual([[2], 'cap-hopoff', [0, 2, 1]]);
  // Level at 3, 2 and 0 points: the third try is the last, and the win is shared.
  const shared = play(level, 'T20 BULL 25 D3 MISS -');
  expect([shared.winners, shared.how]).toEqual([[0, 2], 'cap-shared']);
});

it('plays Endless until every hat has gone', () => {
  // Row 3 is full in every column, so each hop onto it costs a hat and rolls back to row 2. Both
  // players reach a best of 2; seat 0 wins with 4 darts against 10.
  const busy = game(2, { mode: 'endless' }, [road(3, 0, 1, 2, 3, 4, 5, 6, 7)]);
  const first = play(busy, 'D20 S20 S20 MISS MISS MISS S20');
  expect([kinds(first), first.players[0]]).toEqual(['dart out turn', expect.objectContaining({ best: 2, lives: 0 })]);
  const second = play(first, 'S20 MISS MISS MISS');
  expect([kinds(second), second.cur]).toEqual(['dart', 1]);
  expect(play(second, 'D20 S20 S20')).toMatchObject({ over: true, how: 'endless', winners: [0] });
});

// Each result lists seed, daily and leaderboard. The seed 5 is the game's own, used when no day
// applies; fewer hazards or a race keep a daily road off the leaderboard.
it.each([
  [{ mode: 'endless' }, '2026-12-27', [20261227, true, true]],
  [{ mode: 'endless', hazards: 'rails' }, '2026-12-27', [20261227, true, false]],
  [{ mode: 'endless', road: 'random' }, '2026-12-27', [5, false, false]],
  [{ mode: 'endless' }, undefined, [5, false, false]],
  [{ road: 'day' }, '2026-12-27', [20261227, true, false]],
  [{}, '2026-12-27', [5, false, false]],
])('draws the road of %j on %s', (opts, day, expected) => {
  const state = game(1, opts, [], { day, rows: null });
  expect([state.seed, state.daily, state.leaderboard]).toEqual(expected);
  expect(rowAt(state, 7)).toEqual(rowInfo(state.seed, 7, state.hazards));
});
