/*
 * Checks the rules without any screen: the house's scoring, visits, rounds, the ways to settle a
 * shared leg, and the checkout hints. A state is made by game, moved to the wanted scores by from,
 * and carried on by play with a string of darts and commands. Playing leaves the given state as it
 * was, so several tests try different darts from one state. The events compared through kinds are
 * those of the last dart or command alone.
 */
import { describe, expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { kinds, rules } from '../kit/test-rules';
import type { GameConfig, GameOptions } from '../kit/types';
import { hint } from './checkouts';
import { worth } from './darts';
import { HOUSE, houseChance, houseRoll, levelIndex } from './house';
import { DidorArozurivLogic, standings, startScore, stats } from './logic';
import type { ChampionState } from './state';

/** Draws that keep the house from a finish, and let it score what it usually does. */
const TAME: number[] = range(1, 200).map((draw) => (draw % 2 ? 0.99 : 0.55));

const { game: match, play } = rules(DidorArozurivLogic);
/**
 * The draws go in pairs, finish before score: 0.99 is above the best chance of 0.6, so there is no
 * checkout, and 0.55 picks the multiplier 1. Tests that want the house to win hand in their own.
 */
const game = (opts: GameOptions = {}, seats = 1, inject = TAME): ChampionState =>
  match({ first: 'players', start: 501, ...opts }, seats, 1, { inject } as Partial<GameConfig>);

/** As if these scores were left to the players, and to the house. */
function from(state: ChampionState, rems: readonly number[], houseRem = 501): ChampionState {
  const players = state.players.map((player, seat) => ({ ...player, rem: rems[seat] ?? player.rem }));
  // The thrower's visitStart has to move with the score: a bust from 80 is expected to return to
  // 80, not to 501.
  return { ...state, players, visitStart: rems[state.cur] ?? 501, house: { ...state.house, rem: houseRem } };
}

const scores = ({ players }: ChampionState) => players.map(({ rem }) => rem);

describe('the house', () => {
  it('scores by its level, never past 140, and never below 32 without a checkout', () => {
    // A finish roll of 1 is below no chance, which rules out checkouts, and the 0.05 puts each
    // score roll in the middle of its tenth. Vod's first is 53 x 0.45 = 23.85, so 24; the last
    // house player's 114 x 1.25 is cut to 140.
    const scored = HOUSE.map((house) => range(0, 9).map((tenth) => houseRoll(house, 501, 1, tenth / 10 + 0.05).total));
    expect(scored).toEqual([
      [24, 32, 40, 45, 50, 53, 58, 66, 74, 87],
      [29, 39, 49, 55, 62, 65, 72, 81, 91, 107],
      [36, 48, 60, 68, 76, 80, 88, 100, 112, 132],
      [43, 57, 71, 81, 90, 95, 105, 119, 133, 140],
      [51, 68, 86, 97, 108, 114, 125, 140, 140, 140],
    ]);
    const [vod] = HOUSE;
    const leaves = (rem: number, roll: number) => vod && houseRoll(vod, rem, 1, roll).left;
    // Only the second entry rolls 0.59, just under the limit for staying put, so its 40 stays,
    // while 0.6 halves the next 40 to 20. Odd scores drop to the next tidy leave: 33 to 32, 9 to
    // 8, 3 to 2.
    expect([45, 40, 40, 33, 9, 3, 2].map((rem, place) => leaves(rem, place === 1 ? 0.59 : 0.6))).toEqual([
      32, 40, 20, 32, 8, 2, 2,
    ]);
  });

  it('has a chance only where a checkout exists', () => {
    const zuz = HOUSE[1] as (typeof HOUSE)[number];
    // The pairs sit on the borders: 170 has a chance but 169 has none, 101 and 100 fall in
    // different bands, and 41 and 39 lack the single double that finishes 50 and 40.
    expect([171, 170, 169, 101, 100, 41, 50, 40, 39, 2, 1].map((rem) => houseChance(zuz, rem))).toEqual([
      0, 0.01, 0, 0.01, 0.08, 0.08, 0.38, 0.38, 0.08, 0.38, 0,
    ]);
    expect(houseRoll(zuz, 40, 0.37, 0)).toEqual({ total: 40, left: 0, checkout: true, chance: 0.38 });
  });

  // Numbers up to 4 are places in the list and others are levels, so '80' gives 4 and 60 gives 2.
  // What is neither, such as 1.5, falls back to 1.
  it.each([
    [undefined, 1],
    ['', 1],
    [0, 0],
    [4, 4],
    ['80', 4],
    [60, 2],
    ['x', 1],
    [1.5, 1],
  ])('is number %s by the option: %i', (option, index) => expect(levelIndex(option)).toBe(index));

  it('takes two draws a visit, and throws the same visit again after an undo', () => {
    const before = play(game({}, 1, []), 'T20 T20');
    // Both go on from the same state, as after an undo. The equality below holds only if the draws
    // follow from the state and not from a source that moves on by itself.
    const [once, again] = [play(before, 'T20'), play(before, 'T20')];
    expect([once.rolls, once.house.visits, kinds(once)]).toEqual([2, 1, 'dart visit house turn']);
    expect(again).toEqual(once);
  });
});

describe('a visit', () => {
  // A score of 1 cannot be finished on a double, so S1 from 2 busts; S2 and 25 reach 0 without a
  // double and bust as well. BULL counts as a double.
  it.each([
    [2, 'D1', 'dart checkout visit legEnd match'],
    [2, 'S1', 'dart bust visit house turn'],
    [2, 'S2', 'dart bust visit house turn'],
    [25, '25', 'dart bust visit house turn'],
    [50, 'BULL', 'dart checkout visit legEnd match'],
    [40, 'S20', 'dart'],
  ])('from %i, %s', (rem, dart, events) => expect(kinds(play(from(game(), [rem]), dart))).toBe(events));

  it('loses its points by a bust, and keeps its darts', () => {
    // T20 leaves 20 and D20 goes past it. The 60 points already made are lost with the visit, but
    // both darts stay in the count and so weigh on the average.
    const bust = play(from(game(), [80], 90), 'T20 D20');
    const [player] = bust.players;
    expect(player).toMatchObject({
      rem: 80,
      pts: 0,
      f9pts: 0,
      darts: 2,
      f9darts: 2,
      last: 'BUST',
      busts: 1,
      highVisit: 0,
    });
    expect(player).toMatchObject({ dad: 1, pdad: 1, co: 0 });
    expect(bust.prevVisit).toEqual({ seat: 0, darts: ['T20', 'D20'], total: 0, why: 'bust' });
  });

  it('ends by the clock with misses, and by the next player without', () => {
    const clock = play(game(), 'S20 clock');
    expect(kinds(clock)).toBe('clock dart dart visit house turn');
    expect(clock.players[0]).toMatchObject({ darts: 3, last: 20 });
    expect(play(game(), 'S20 next').players[0]).toMatchObject({ darts: 1, last: 20 });
  });
});

describe('a round', () => {
  it('is thrown to its end, and fewer darts take the leg', () => {
    // The first player is out with two darts, yet no leg ends: the turn passes on, since the
    // others may still do it in as few or fewer.
    const first = play(from(game({ legs: 3 }, 3), [41, 40, 40]), 'S1 D20');
    expect([kinds(first), first.cur]).toEqual(['dart checkout visit turn', 1]);
    // The third player needs one dart against two and takes the leg alone. The house never gets
    // its turn, and the next leg begins one seat further on.
    const alone = play(first, 'S1 S1 S1 D20');
    expect(alone.legHistory).toEqual([{ leg: 1, who: 'players', seats: [2] }]);
    expect([alone.order, alone.houseFirst, scores(alone), alone.house.visits]).toEqual([
      [1, 2, 0],
      false,
      [501, 501, 501],
      0,
    ]);
    // With the miss the third player needs two darts as well, so both are given the leg.
    const shared = play(first, 'S1 S1 S1 MISS D20');
    expect(shared.players.map(({ legs }) => legs)).toEqual([1, 0, 1]);
  });

  it('begins with the house in every second leg', () => {
    const second = play(from(game({ legs: 3, first: 'alt' }), [40]), 'D20');
    expect(kinds(second)).toBe('dart checkout visit legEnd leg house turn');
    expect(second.seq).toEqual(['H', 0]);
  });

  it('is the house’s when it checks out', () => {
    // A finish roll of 0 is under any chance above 0, so the house takes out its 40 after both
    // players have thrown. The diffs are what each had left, as negative numbers: 32 - 3 = 29, and
    // 60.
    const lost = play(from(game({}, 2, [0, 0]), [32, 60], 40), 'S1 S1 S1 MISS MISS MISS');
    expect(lost).toMatchObject({ over: true, winner: 'house', winners: [], how: 'house' });
    expect(lost.players.map(({ diffs }) => diffs)).toEqual([[-29], [-60]]);
  });
});

describe('a shared last leg', () => {
  const shared = (darts: string) => play(from(game({}, 2), [40, 40]), darts);

  it('goes to the higher average', () => {
    const state = from(game({}, 2), [40, 60]);
    // Both need two darts, but one scored 40 with them and the other 60.
    expect(play(state, 'MISS D20 S20 D20')).toMatchObject({ winner: 1, how: 'average' });
  });

  it.each(['S20 S20', 'next'])('counts a visit that ended early (%s) as three darts', (early) => {
    // S20 S20 from 40 busts after two darts, and next gives up the visit with none. Counted as
    // thrown, the first player would finish with fewer darts than the other's four and win
    // outright; as three, the two are level.
    expect(shared(`${early} MISS MISS MISS D20 D20`).phase).toBe('bull');
  });

  it('is settled at the bull where that is level too', () => {
    const level = shared('D20 D20');
    expect(kinds(level)).toBe('dart checkout visit legEnd bullOff');
    // Compared by identity: next does nothing in the bull-off, and the very same state comes back.
    expect(play(level, 'next')).toBe(level);
    const again = play(level, '25 25');
    expect([kinds(again), again.cur, again.over]).toEqual(['bullDart bullAgain', 0, false]);
    // A round's first finds the board empty.
    const places = ['25', '25 25', '25 25 25'].map((darts) => play(level, darts).events[0]);
    expect(places).toMatchObject([{ n: 1 }, { n: 2 }, { n: 1 }]);
    // In the bull-off the clock costs the first player the only dart, so the other's BULL decides
    // it.
    const won = play(again, 'clock BULL');
    expect(won).toMatchObject({ winner: 1, how: 'bull' });
    // The darts at the bull stay out of the statistics: the winner's count is still the one D20.
    expect([standings(won), stats(won, 1).darts]).toEqual([[1, 0], 1]);
  });
});

it('starts on 301 with more than two players, unless told', () => {
  expect([startScore({}, 2), startScore({ start: 'auto' }, 3), startScore({ start: '501' }, 4)]).toEqual([
    501, 301, 501,
  ]);
});

it('knows a way out for every score that has one', () => {
  const out = (darts: number) => range(0, 180).filter((rem) => hint(rem, darts));
  // One dart finishes the twenty doubles and the bull. Three finish 2 to 170, which is 169 scores,
  // less the seven that have no checkout: 162.
  expect([1, 2, 3].map((darts) => out(darts).length)).toEqual([21, 102, 162]);
  for (const rem of out(3)) {
    const route = hint(rem, 3) ?? [];
    // Each route must add up to exactly the score and end on a double or the bull.
    expect([worth(route), /^(D\d+|BULL)$/.test(route.at(-1) ?? '')]).toEqual([rem, true]);
  }
  const told = [
    [170, 3],
    [170, 2],
    [41, 2],
    [99, 2],
    [99, 3],
    [101, 2],
    [122, 3],
    [151, 3],
    [50, 3],
  ] as const;
  // The same score may have a way out with three darts and none with two, as 99 and 170 show.
  expect(told.map(([rem, darts]) => hint(rem, darts)?.join(' '))).toEqual([
    ...['T20 T20 BULL', undefined, 'S1 D20', undefined, 'T20 S7 D16', 'T17 BULL', 'T19 25 D20', 'T19 T18 D20', 'BULL'],
  ]);
});
