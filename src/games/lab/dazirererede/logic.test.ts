import { describe, expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import type { GameOptions } from '../kit/types';
import { DazirereredeLogic, summary } from './logic';
import type { GateState } from './state';

const NOTHING = 'MISS MISS MISS';

function start(opts: GameOptions = {}, seats = 2, seed = 5): GateState {
  const players = range(1, seats).map((seat) => ({ name: `P${seat}`, color: '', cpu: null }));
  return DazirereredeLogic.init({ players, opts: { sweet: 'off', ...opts }, seed, rematch: null });
}

/** The last state, with the events of every step. */
function play(from: GateState, labels: string): GateState {
  return labels.split(' ').reduce(
    (state, label) => {
      const next = DazirereredeLogic.reduce(state, { type: 'dart', dart: parse(label) ?? undefined });
      return { ...next, events: [...state.events, ...next.events] };
    },
    { ...from, events: [] } as GateState,
  );
}

const idleVisits = (count: number) => Array(count).fill(NOTHING).join(' ');
const kinds = ({ events }: GateState) => events.map(({ t }) => t).join(' ');
const only = (state: GateState, kind: string) => state.events.filter(({ t }) => t === kind);

it.each([
  ['MISS', 0, 0],
  ['S19', 1, 2],
  ['D19', 2, 4],
  ['T19', 3, 6],
  ['S5', 2, 4],
  ['D1', 4, 8],
  ['T20', 6, 12],
  ['25', 3, 6],
  ['BULL', 5, 10],
])('with the Sweet Spot on 20, %s pushes %i, and %i in the Final Heave', (label, usual, final) => {
  const pushed = (round: number) => play({ ...start(), round, sweet: [5, 20, 1] }, label).pos;
  expect([pushed(6), pushed(7)]).toEqual([usual, final]);
});

it.each([
  [{}, 8, { rounds: 8, track: 15, finalRounds: 2, bonus: 2 }],
  [{ rounds: 'auto' }, 9, { rounds: 10 }],
  [{ rounds: 'auto' }, 11, { rounds: 12 }],
  [{ rounds: '7', track: '20', final: 0, bonus: 3 }, 2, { rounds: 7, track: 20, finalRounds: 0, bonus: 3 }],
  [{ rounds: 'many', track: 12, final: -1, bonus: -1 }, 12, { rounds: 8, track: 15, finalRounds: 0, bonus: 0 }],
])('reads %j for %i players', (opts, seats, read) => {
  expect(start(opts, seats)).toMatchObject(read);
});

it('rotates each team by itself, and lets the team that closed a round open the next', () => {
  const throwers = only(play(start({}, 5), idleVisits(7)), 'turn');
  expect(throwers).toMatchObject([1, 3, 2, 4, 1, 3, 0].map((seat) => ({ seat })));
});

it('moves the Sweet Spot every round, and draws nothing without one', () => {
  for (const seed of range(0, 30)) {
    const first = start({ sweet: 'on' }, 2, seed);
    const second = play(first, idleVisits(2));
    expect(second.centre).not.toBe(first.centre);
    expect(second.sweet[1]).toBe(second.centre);
  }
  expect(play(start(), idleVisits(4))).toMatchObject({ seed: 5, centre: null, sweet: [] });
});

it('announces the Final Heave once', () => {
  expect(only(play(start({ rounds: 4 }), idleVisits(6)), 'round')).toMatchObject([
    { round: 2, final: false, finalStart: false },
    { round: 3, final: true, finalStart: true },
    { round: 4, final: true, finalStart: false },
  ]);
  expect(start({ rounds: 1 }).events[1]).toMatchObject({ t: 'round', finalStart: true });
});

it.each([
  [{}, 'S1 S1 S1', 5],
  [{}, 'S1 MISS S1', 2],
  [{ bonus: 0 }, 'S1 S1 S1', 3],
  [{ bonus: 3, rounds: 1 }, 'S1 S1 S1', 12],
])('with %j, the visit %s and its Clean Heave push %i', (opts, visit, total) => {
  expect(play(start(opts), visit)).toMatchObject({ pos: total, push: [total, 0], best: { total }, visitDart: 0 });
});

describe('a gate', () => {
  it('raises the alarm once for each approach', () => {
    const state = play(start({ track: 10 }), 'BULL D1 MISS MISS S1 MISS MISS MISS MISS S1 S1');
    expect(only(state, 'gate')).toEqual(Array(2).fill({ t: 'gate', gate: 1, pos: 7 }));
  });

  it('stops the ram and ends the visit, while the thrower keeps the whole push', () => {
    const state = play(start({ track: 10, rounds: 1 }), `${NOTHING} S1 BULL`);
    expect(state).toMatchObject({ pos: -10, winner: 1, how: 'smash', best: { total: 12, seat: 1 } });
    expect(summary(state)).toMatchObject({ teamPush: [0, 12], chief: 1 });
    expect(only(state, 'gate')).toEqual([]);
  });

  it('can fall to a Clean Heave', () => {
    expect(kinds(play(start({ track: 10 }), 'T1 T1 T1'))).toBe('dart dart dart gate clean win');
  });
});

describe('after the last round', () => {
  const level = play(start({ rounds: 1, sweet: 'on' }, 3), 'BULL MISS MISS BULL MISS MISS');

  it('the ram’s side wins', () => {
    expect(play(start({ rounds: 1 }), `${NOTHING} S1 MISS MISS`)).toMatchObject({ winner: 1, how: 'position' });
  });

  it('a level game goes to the Sudden Heave, the earlier of equal visits staying the best', () => {
    expect(kinds(level)).toMatch(/time sudden turn$/);
    expect(level).toMatchObject({ phase: 'sudden', cur: 2, best: { seat: 0 } });
  });

  it('pairs of plain darts go on until one is bigger, and move nothing', () => {
    const state = play(level, `T${level.centre} 25 S${level.centre} D${level.centre}`);
    expect(only(state, 'sduel')).toMatchObject([
      { seat: 2, amount: 3 },
      { seat: 1, amount: 3 },
      { seat: 0, amount: 1 },
      { seat: 1, amount: 2 },
    ]);
    expect(only(state, 'tie')).toEqual([{ t: 'tie', amount: 3 }]);
    expect(state).toMatchObject({ winner: 1, how: 'sudden', pos: 0, push: level.push });
  });
});
