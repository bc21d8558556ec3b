/*
 * Plays short games from darts written as text and compares the miles, counters and events that
 * come out. The helper `on` puts chosen signals in place of the drawn ones, so that a case depends
 * on its own lines and not on the seed. Events are cleared at each step, so a check of them sees
 * what the last dart or pass caused.
 */
import { describe, expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { cpuAim, schedule, sectionsFor, standings, target, ZuzAroredLogic } from './logic';
import type { JunctionState, Section } from './state';
import { record } from './stats';

const { game: journey, play } = rules(ZuzAroredLogic);
const game = (opts: GameOptions = {}, seats = 1, seed = 1) => journey(opts, seats, seed);

/** With these signals, and so many miles on the clock. */
const on = (sched: Section[], miles = 0, opts: GameOptions = {}, seats = 1): JunctionState => {
  // The number of sections follows the given signals, so the game is decided right after the last
  // of them unless opts says otherwise.
  const state = game({ sections: sched.length, ...opts }, seats);
  return { ...state, sched, players: state.players.map((player) => ({ ...player, miles })) };
};

const text = (sections: Section[]) => sections.map((section) => section.join('-')).join(' ');

describe('the signals', () => {
  it.each([
    ['branch', '20-20-19 19-19-20 20-20-19'],
    ['main', '20-20-19 19-19-18 18-18-20'],
    ['express', '20-18-20 18-19-18 20-18-19'],
  ] as const)('of the %s line come from the seed', (diff, first) => {
    expect(text(schedule(diff, 3, 1))).toBe(first);
    // A seed of 0 is drawn as 1, so both give the same signals.
    expect(schedule(diff, 20, 0)).toEqual(schedule(diff, 20, 1));
  });

  it('change once a section on the Main Line, and before every dart of an Express', () => {
    for (const seed of range(1, 40)) {
      const main = schedule('main', 20, seed);
      // The outer darts differ and the middle one equals one of them, which leaves exactly one
      // change, early or late.
      expect(main.every(([a, b, c]) => a !== c && (b === a || b === c))).toBe(true);
      expect(main.every(([start], at) => !at || start === main[at - 1]?.[2])).toBe(true);
      const express = schedule('express', 20, seed).flat();
      // Flattening puts the last dart of a section next to the first of the following one, so a
      // repeat across sections would be found too.
      expect(express.some((line, at) => line === express[at + 1])).toBe(false);
    }
  });
});

describe('a section', () => {
  const late: Section = [20, 20, 19];
  const early: Section = [20, 19, 19];
  const express: Section = [20, 18, 19];
  // A hit right after a change earns one more: T19 after 20-20 is 3 + 1 = 4. The old line then
  // costs a mile, as the last T20 of the fourth row does, but in the fifth S20 costs nothing
  // because there are no miles to lose.
  it.each([
    [late, 0, 'T20 T20 T19', [3, 3, 4]],
    [express, 0, 'T20 T18 T19', [3, 4, 4]],
    [late, 0, 'D20 S20 S19', [1, 1, 2]],
    [late, 0, 'T20 BULL T20', [3, 0, -1]],
    [late, 0, 'MISS MISS S20', [0, 0, 0]],
    [late, 9, 'MISS 25 S18', [0, 0, 0]],
    [early, 9, 'T20 T20 T20', [3, -1, 0]],
    [express, 5, 'S1 T20 D18', [0, -1, -1]],
  ])('%j from %i miles, with %s', (section, miles, darts, worth) => {
    // The section stands twice so that the visit is followed by another one and not by the end of
    // the game.
    const state = play(on([section, section], miles, { diff: section === express ? 'express' : 'main' }), darts);
    expect(state.lastVisit.map((shot) => shot.miles)).toEqual(worth);
    const won = worth.reduce((a, b) => a + b);
    expect(state.players[0]).toMatchObject({ miles: miles + won, log: [won] });
    expect(kinds(state)).toBe(won < 10 ? 'dart end section' : 'dart perfect end section');
  });

  it('counts what each dart was', () => {
    // The first visit gives 3 + 0 - 1 = 2 miles and the second 3 + 4 + 1 = 8. Darts are booked
    // under the line asked for, so BULL counts as thrown at 20.
    const state = play(on([late, early]), 'T20 BULL S20 T20 T19 S19');
    expect(state.players[0]).toMatchObject({
      swThrown: 2,
      swHit: 1,
      swTrebles: 1,
      stale: 1,
      trebles: 3,
      bells: 1,
      run: 3,
      bestRun: 3,
      lines: { 20: { hit: 2, thrown: 3 }, 19: { hit: 2, thrown: 3 }, 18: { hit: 0, thrown: 0 } },
    });
    expect(record(state, state.players[0] as never)).toMatchObject({
      miles: 10,
      perSection: 5,
      switchRate: 50,
      line20: 67,
      line19: 67,
      line18: null,
    });
  });

  it('costs nothing for a stale throw without the penalty, but counts it', () => {
    // Two singles make 5 + 1 + 1 = 7, and the third, on the old line, takes nothing away.
    const state = play(on([late], 5, { penalty: 'off' }), 'S20 S20 S20');
    expect(state.players[0]).toMatchObject({ miles: 7, stale: 1 });
  });

  it('is passed on as misses, a missed switch among them', () => {
    const state = play(on([early, late], 4), 'S20 next');
    expect(kinds(state)).toBe('dart dart end section');
    expect(state.players[0]).toMatchObject({ miles: 5, swThrown: 1, swHit: 0, run: 0 });
    expect(state.events[0]).toMatchObject({ code: 'MISS', unthrown: true, sw: true });
  });
});

it('gives everybody the same signals in turn', () => {
  let state = game({ sections: 2 }, 3);
  const visits = range(1, 6).map(() => {
    const { cur, sec } = state;
    state = play(state, 'next');
    return `${cur}${sec}`;
  });
  expect(visits.join(' ')).toBe('00 10 20 01 11 21');
  // Five players get the figure for four, the last there is.
  expect(range(1, 5).map((players) => sectionsFor({ sections: 'auto' }, players))).toEqual([15, 10, 7, 5, 5]);
});

describe('the end', () => {
  const level = { miles: 6, swHit: 2, swThrown: 4, trebles: 1 };
  /** Two players before the last visit, which scores nothing. */
  const last = (...figures: Partial<typeof level>[]) => {
    // A section without a change leaves the switch figures alone, so those put in below still
    // stand when the ranking is made.
    const state = play(on([[20, 20, 20]], 0, {}, 2), 'next');
    const players = state.players.map((player, seat) => ({ ...player, ...level, ...figures[seat] }));
    return play({ ...state, players }, 'next');
  };

  it.each([
    [{ miles: 7 }, {}, 0, 'miles'],
    [{ trebles: 9 }, { swHit: 3 }, 1, 'rate'],
    [{ swHit: 1, swThrown: 2 }, { trebles: 2 }, 1, 'trebles'],
  ])('%o against %o', (one, other, winner, how) => {
    const state = last(one, other);
    expect([state.winner, state.how, standings(state)[0], target(state)]).toEqual([winner, how, winner, null]);
    expect(ZuzAroredLogic.reduce(state, { type: 'next' })).toBe(state);
  });

  it('is a sudden death among those who are level, which counts for nothing else', () => {
    const first = last();
    expect(first.events.slice(-2)).toMatchObject([
      { t: 'sudden', seats: [0, 1], n: 1 },
      { sudden: true, sec: 2 },
    ]);
    // Only miles of the section itself can be lost.
    const again = play(first, 'MISS S20 S18 MISS MISS S18');
    // Both seats made 2: S20 is stale at 19 but finds no section miles to take, and S18 is a clean
    // switch. So another round follows.
    expect(again.events.find(({ t }) => t === 'sudden')).toMatchObject({ n: 2 });
    // The first seat's second S20 takes back its only mile, 1 - 1 = 0, and the other wins with 1.
    const won = play(again, 'S20 S20 MISS S20 MISS MISS');
    expect([won.winner, won.how, won.players]).toEqual([1, 'sudden', first.players]);
  });
});

it('aims the computer at the treble of the green line', () => {
  const state = on([[20, 18, 19]]);
  expect([cpuAim(state), cpuAim(play(state, 'MISS'))].map(({ segment }) => segment)).toEqual([20, 18]);
});
