/*
 * Checks the rules by playing whole turns through reduce and feed, mostly on a table whose boxes
 * hold known amounts, so that offers and results can be worked out by hand. Amounts are in pence.
 * Helpers turn short dart texts and actions into a new state, and the tests then compare the
 * events of its last step, the player up now or the standings. Seeded random numbers make the
 * random games repeat exactly.
 */
import { describe, expect, it, test } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { at } from '../../../common/lists';
import { mulberry32 } from '../../../common/random';
import { parse } from '../../show/parse';
import { bestReading, cpuDeal, feed, newGame, offerFor, pool, reduce, standings, wall } from './logic';
import { label, money, sig2, VALUES } from './money';
import type { StealAction, StealState } from './state';

const IN_ORDER = [...VALUES.keys()];

/** Box n holds the nth amount. A name in capitals is a computer's. */
function table(...names: string[]): StealState {
  const players = names.map((name) => ({ name, ...(name === name.toUpperCase() && { cpu: 'easy' as const }) }));
  return reduce(null, { type: 'start', players, shuffle: IN_ORDER }) as StealState;
}

/**
 * A state keeps just the events of its latest step, so after several darts this tells of the last
 * one. An event with both numbers gives n before p, as in "reveal 1 0" for box 1 of seat 0.
 */
const events = (state: StealState) =>
  state.events.map((event) =>
    [event.t, ...('n' in event ? [event.n] : []), ...('p' in event ? [event.p] : [])].join(' '),
  );

function act(state: StealState, ...actions: StealAction[]): StealState {
  return actions.reduce((now, action) => reduce(now, action) as StealState, state);
}

/**
 * A text that parse can't read is played as a miss.
 */
const thrown = (state: StealState, darts: string): StealState =>
  darts.split(' ').reduce((now, dart) => feed(now, parse(dart) ?? { segment: 0, multiplier: 0 }), state);

const upNow = ({ players, cur }: StealState) => at(players, cur);
const decline: StealAction = { type: 'answer', deal: false };
const deal: StealAction = { type: 'answer', deal: true };

// The expected number is an index from 0. A bull and a miss have no box, so S8 wins as reading 0
// and D8 as reading 1.
it.each([
  ['S8 25', 0],
  ['MISS D8', 1],
])('of the readings %s takes number %i, which has a box', (readings, best) => {
  expect(bestReading(darts(readings))).toBe(best);
});

describe('an offer', () => {
  /** Everything but these boxes is open, and the player holds the last of them. */
  function left(round: number, ...boxes: number[]): StealState {
    const state = table('Ann');
    Object.assign(upNow(state), { own: boxes.at(-1), round });
    // Box numbers start at 1 and the open list at 0, hence the added 1.
    return { ...state, open: VALUES.map((_, index) => !boxes.includes(index + 1)) };
  }

  // Boxes 4 to 20 average 3,234,800, so the first offer is about 16% of the mean. By round 7 it is
  // about the whole mean: boxes 1 and 20 average 12,500,000.5, which two figures round up to
  // 13,000,000. Round 9 offers no more than that.
  it.each([
    [1, IN_ORDER.slice(3).map((index) => index + 1), 520_000, '£5,200'],
    [2, [4, 5, 6], 150, '£1.50'],
    [1, [1, 2], 1, '1p'],
    [7, [1, 20], 13_000_000, '£130,000'],
    [9, [1, 20], 13_000_000, '£130,000'],
  ])('in round %d for %j is %d', (round, boxes, offer, text) => {
    expect([offerFor(left(round, ...boxes)), money(offer)]).toEqual([offer, text]);
  });

  it('rounds halves upwards', () => expect([sig2(125), sig2(0), label(25_000_000)]).toEqual([130, 0, '£250,000']));

  it('comes after three darts, wasted ones too, and counts boxes that players hold', () => {
    // The first dart takes box 20, and her own box, the bull and the miss then waste all three
    // openings. With nothing open, all 20 boxes count: their mean is about 2,750,000, and 16% of
    // it rounds to 440,000.
    const state = thrown(table('Ann', 'Bob'), '20 T20 D25 MISS');
    expect(events(state)).toEqual(['wasted 0', 'offer']);
    expect(upNow(state)).toMatchObject({ phase: 'offer', toOpen: 0, offer: 440_000, offers: [440_000] });
  });
});

test.each([
  ['MISS', '', 'miss'],
  ['BULL', '', 'bull'],
  ['5', '5', 'taken'],
  ['7', '7', 'open'],
])('picking with %s is wasted', (dart, n, why) => {
  // Ann holds 5 and has opened 7, 8 and 9, so the last dart is Bob's first. Wasting it leaves him
  // still picking.
  const state = thrown(act(thrown(table('Ann', 'Bob'), '5 7 8 9'), decline), dart);
  expect(state.events.at(-1)).toMatchObject({ t: 'wasted', why, ...(n && { n: Number(n) }) });
  expect(upNow(state)).toMatchObject({ name: 'Bob', phase: 'pick', own: null });
});

test.each([
  ['5', 'own', 0],
  ['6', 'taken', 1],
  ['7', 'open', -1],
  ['25', 'bull', -1],
])('opening with %s is wasted, and uses up a dart', (dart, why, by) => {
  // Ann holds 5, Bob holds 6 and box 7 is open when Ann's second round begins. In the table, by is
  // the seat that holds the box, or -1 for nobody.
  const bobs = act(thrown(table('Ann', 'Bob'), '5 7 MISS MISS'), decline);
  const state = thrown(act(thrown(bobs, '6 MISS MISS MISS'), decline), dart);
  expect(state.events.at(-1)).toMatchObject({ t: 'wasted', why, by });
  expect(upNow(state)).toMatchObject({ name: 'Ann', thrown: 1, toOpen: 2 });
});

describe('an answer', () => {
  const offered = (...names: string[]) => thrown(table(...names), '1 2 3 4');

  it('ends a lone player’s game when it is yes', () => {
    const state = act(offered('Ann'), deal);
    expect(events(state)).toEqual(['deal 0', 'reveal 1 0', 'over']);
    expect(standings(state)[0]).toMatchObject({ result: { how: 'deal', box: 1, ownHeld: 1 }, placed: 1 });
  });

  it('goes straight on for a lone player when it is no, with the dart that said so', () => {
    // The 20 says no and, as the same player goes on, also opens box 20 as the first dart of round
    // 2. The bull says no too but has no box to open, so nothing is carried over.
    const state = thrown(offered('Ann'), '20');
    expect(events(state)).toEqual(['nodeal', 'turn 0', 'carry', 'open 20']);
    expect(upNow(state)).toMatchObject({ round: 2, thrown: 1, toOpen: 2 });
    expect(events(thrown(offered('Ann'), 'BULL'))).toEqual(['nodeal', 'turn 0']);
  });

  it('lets other people play on after a deal', () => {
    expect(events(thrown(offered('Ann', 'Bob'), '16'))).toEqual(['deal 0', 'reveal 1 0', 'handover 1']);
  });

  it('ends everybody’s game after a deal beside a computer', () => {
    const state = act(offered('Ann', 'CPU'), deal);
    expect(events(state)).toEqual(['deal 0', 'reveal 1 0', 'over']);
    expect(standings(state)[1]).toMatchObject({ name: 'CPU', amount: 0, result: null, placed: 2 });
    // It holds the other way round too: the computer's deal ends the game for Ann, who had
    // declined, and her box is revealed.
    const later = thrown(act(offered('Ann', 'CPU'), decline), '19 MISS MISS MISS');
    expect(events(act(later, { ...deal, by: 'cpu' }))).toEqual(['deal 1', 'reveal 19 1', 'reveal 1 0', 'over']);
  });

  it('is neither with a miss, and no when time runs out', () => {
    const missed = thrown(offered('Ann', 'Bob'), 'MISS');
    expect([missed.events, upNow(missed).phase]).toEqual([[{ t: 'wasted', why: 'answer' }], 'offer']);
    expect(act(missed, { type: 'timeout' }).events[0]).toMatchObject({ t: 'nodeal', by: 'timeout' });
  });
});

describe('the final', () => {
  /** Ann holds box 1, and 20 is the last of the others. */
  function final(): StealState {
    let state = thrown(table('Ann'), '1');
    // Boxes 2 to 19 are 18 openings, three to a round, which makes six offers. Each is declined
    // before the next dart, and the one after box 19 only once the loop is done.
    for (const box of pool(state).slice(0, -1)) {
      if (upNow(state).phase === 'offer') state = act(state, decline);
      state = thrown(state, String(box));
    }
    return act(state, decline);
  }

  it('has had six offers before it', () => {
    expect(upNow(final())).toMatchObject({ phase: 'final', round: 7, offers: { length: 6 } });
  });

  it.each([
    ['20', ['swap', 'reveal 1', 'reveal 20', 'over'], { amount: 25_000_000, how: 'steal', box: 20, ownHeld: 1 }],
    ['T1', ['keep 1', 'reveal 20', 'reveal 1', 'over'], { amount: 1, how: 'keep', box: 1, ownHeld: 1 }],
  ])('with %s ends in %j', (dart, happened, result) => {
    // Four useless darts leave the final open, so it has no limit of three.
    const missed = thrown(final(), '5 MISS BULL 7');
    expect(missed.events).toEqual([{ t: 'wasted', why: 'final' }]);
    const state = thrown(missed, dart);
    expect(events(state)).toEqual(happened);
    expect(upNow(state).result).toMatchObject(result);
  });
});

it('plays a dart that comes during the handover as the next player’s first', () => {
  const waiting = act(thrown(table('Ann', 'Bob'), '1 2 3 4'), decline);
  // A bare dart action is refused during the handover. It is feed that first calls up the next
  // player and then plays the dart.
  expect([waiting.mode, reduce(waiting, { type: 'dart' })]).toEqual(['handover', waiting]);
  expect(events(thrown(waiting, '9'))).toEqual(['turn 1', 'pick 9']);
});

it('answers the very same state to whatever it refuses', () => {
  const state = table('Ann');
  for (const action of [deal, { type: 'timeout' }, { type: 'next' }] as StealAction[]) {
    // Game compares by identity to notice a refusal, so an equal copy would add a step to the undo
    // history and show old events again.
    expect(reduce(state, action)).toBe(state);
  }
  const over = act(thrown(state, '1 2 3 4'), deal);
  expect(feed(over, { segment: 5, multiplier: 1 })).toBe(over);
  expect(reduce(null, { type: 'dart' })).toBeNull();
});

it('shows each seat its own side of the wall', () => {
  // Bob is up and holds 12. His own box is marked by seat and has no holder, while Ann's box 1
  // names her.
  const state = thrown(act(thrown(table('Ann', 'Bob'), '1 2 3 11'), decline), '12');
  expect([1, 2, 11, 12].map((box) => at(wall(state), box - 1))).toMatchObject([
    { open: false, seat: false, holder: { name: 'Ann', color: '#ffd400' } },
    { open: true, red: false, label: '10p', holder: null },
    { open: true, red: true, label: '£1,000' },
    { seat: true, holder: null },
  ]);
});

it('gives equal amounts the same place, in seat order', () => {
  const state = table('Ann', 'Bob', 'Cat');
  // Ann and Cat have no result, which counts as 0, so they share second place.
  at(state.players, 1).result = { amount: 5, how: 'keep', round: 1, box: 1, ownHeld: 5 };
  expect(standings(state).map(({ name, placed }) => `${placed} ${name}`)).toEqual(['1 Bob', '2 Ann', '2 Cat']);
});

it.each([
  [0.8, 0.5, true],
  [1, 0.5, false],
  [1, 0, true],
])('has a computer of nerve %d with the luck %d answer %s', (risk, luck, answer) => {
  const state = thrown(table('CPU'), '20 1 2 3');
  // The 17 boxes left add up to 54,991,600. An offer of 0.95 of their mean satisfies a nerve of
  // 0.8 at middling luck but not one of 1, unless the luck is 0. Without an offer the answer is
  // null, not no.
  const mean = 54_991_600 / 17;
  Object.assign(upNow(state), { risk, offer: 0.95 * mean });
  expect([cpuDeal(state, luck), cpuDeal(table('CPU'))]).toEqual([answer, null]);
});

it('deals every amount once, after the computers’ nerves', () => {
  const start = newGame([{ name: 'Ann' }, { name: 'CPU', cpu: 'hard' }], mulberry32(3));
  const { boxes, players } = reduce(null, start) as StealState;
  expect([...boxes].sort((a, b) => a - b)).toEqual(VALUES);
  // A fresh generator with the same seed repeats the first draw, which must go to the computer's
  // nerve before the shuffle. A draw of 0.5, for example, would give index 1 and a nerve of 1.
  const [nerve = 0] = [mulberry32(3)()];
  expect(players.map(({ risk }) => risk)).toEqual([null, [0.8, 1, 1.25][Math.floor(3 * nerve)]]);
});

it('ends six players’ game with a box each when nobody misses', () => {
  let state = table('Ann', 'Bob', 'Cat', 'Dee', 'Eve', 'Fay');
  // Four players use up 16 boxes, then Eve picks 17 and opens just 18 and 19, so that 20 is left
  // for Fay. Her pick ends the game. The limit on darts makes a game that never ends fail instead
  // of hang.
  for (let dart = 0; state.mode !== 'over' && dart < 50; dart++) {
    const [free = 0] = pool(state);
    state = upNow(state).phase === 'offer' ? act(state, decline) : feed(state, { segment: free, multiplier: 1 });
  }
  expect(state.players.map(({ result }) => result?.how)).toEqual(Array(6).fill('keep'));
  expect(events(state).slice(0, 4)).toEqual(['turn 5', 'pick 20', 'keep 1 0', 'reveal 1 0']);
});

it('always ends, and never gives one box to two players', () => {
  const random = mulberry32(7);
  for (let game = 0; game < 60; game++) {
    // The table shrinks from six players to one and starts over, so each size gets ten games.
    const players = ['Ann', 'Bob', 'Cat', 'Dee', 'Eve', 'Fay'].slice(game % 6).map((name) => ({ name }));
    let state = reduce(null, newGame(players, random)) as StealState;
    for (let dart = 0; state.mode !== 'over' && dart < 2000; dart++) {
      // Gives 0 to 20, where 0 is a miss. The bull never comes up.
      state = feed(state, { segment: Math.floor(21 * random()), multiplier: 1 });
    }
    // Players who never got a box are left out, or their nulls would look like one box held twice.
    const held = state.players.flatMap(({ own }) => own ?? []);
    expect([state.events.at(-1), new Set(held).size]).toEqual([{ t: 'over' }, held.length]);
  }
});
