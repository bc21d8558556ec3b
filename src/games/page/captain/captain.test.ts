/*
 * Tests the sea battle at two levels. The first tests build a state from short boat texts, throw
 * one dart through the rules without a page, and compare notes, hits and the follow-up step. The
 * last group runs the whole page on fake timers, so that the delays between a throw, its landing
 * and the result can be checked to the millisecond.
 */
import { signal } from '@preact/signals';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { readDart } from '../../../common/dart-reader';
import { mulberry32 } from '../../../common/random';
import { bench } from '../frame/test-bench';
import { KINDS, placeFleets } from './fleet';
import { createGame } from './game';
import { aim, begin, play, rounds } from './logic';
import { Lookout } from './lookout';
import { PAGE } from './page';
import type { Boat, Kind, Seat, State } from './state';

/** "R flagship 20 1", with the hits it has taken: "R flagship 20 1 *2". */
function boat(text: string, id: number): Boat {
  // "B frigate 7 *3" gives side B, type frigate and the rest ["7", "*3"]. The starred word becomes
  // the hits and the others the numbers, so their order does not matter.
  const [side, type, ...rest] = text.split(' ') as [string, Kind, ...string[]];
  const { hp, ring } = KINDS[type];
  const hits = Number(rest.find((word) => word.startsWith('*'))?.slice(1) ?? 0);
  const nums = rest.filter((word) => !word.startsWith('*')).map(Number);
  return { id, owner: side === 'R' ? 0 : 1, type, nums, ring, hp, hits, kraken: false };
}

/**
 * Ids are the positions in the list, so a test can look a boat up by index. Seat 0, red, has the
 * turn.
 */
const sea = (...boats: string[]): State => begin(['Ann', 'Bob'], boats.map(boat), 0).state;

function thrown(state: State, raw: unknown, { friendlyFire = true, random = (): number => 0 } = {}) {
  const dart = readDart(raw, PAGE.dialect);
  if (!dart) throw new Error(`Not a dart: ${raw}`);
  return play(state, dart, { random, friendlyFire });
}

/**
 * Ids run from 0 to 7 in this order; the table below refers to them in its third column.
 */
const FLEETS = [
  'R flagship 20 1 *1',
  'R frigate 5',
  'R brig 9',
  'B flagship 3 19',
  'B frigate 7 *3',
  'B sloop 16',
  'B brig 8',
  'B rowboat 11',
];

// Dart, expected note, the id of the boat to look at, and the hits it should have afterwards. S8
// without a bed reaches the brig, while T8 and S8O splash because a brig lies in the inner single
// alone. The last two kinds of board data, a named ring and a position, must lead to the same
// beds.
it.each([
  ['S19', 'HIT', 3, 1],
  ['T11', 'SUNK', 7, 1],
  ['S11', 'SPLASH', 7, 0],
  ['D16', 'HIT', 5, 1],
  ['S7', 'WRECK', 4, 3],
  ['T8', 'SPLASH', 6, 0],
  ['S8', 'HIT', 6, 1],
  ['S8O', 'SPLASH', 6, 0],
  [{ segment: 8, multiplier: 1, ring: 'inner', src: 'board' }, 'HIT', 6, 1],
  [{ segment: 8, multiplier: 1, x: -130, y: -42 }, 'SPLASH', 6, 0],
  [{ segment: 8, multiplier: 1, x: -60, y: -20 }, 'HIT', 6, 1],
  ['D5', 'OWN GOAL', 1, 1],
  ['MISS', 'OVERBOARD', 0, 1],
  ['25', 'RUM!', 0, 0],
  ['DB', 'TREASURE', 3, 0],
])('%j is noted "%s"', (dart, note, id, hits) => {
  const { state } = thrown(sea(...FLEETS), dart);
  expect([state.darts[0]?.note, state.ships[id]?.hits]).toEqual([note, hits]);
});

it('leaves own boats alone without friendly fire', () => {
  const { state } = thrown(sea(...FLEETS), 'D5', { friendlyFire: false });
  expect([state.darts[0]?.note, state.ships[1]?.hits]).toEqual(['SPLASH', 0]);
});

it('repairs the boat with the most hits, and never raises a sunk one', () => {
  // The sloop has as many hits as the frigate but is sunk at 2 of 2, so the rum goes to the
  // frigate: 2 becomes 1.
  const { ships } = thrown(sea('R flagship 20 1 *1', 'R frigate 5 *2', 'R sloop 9 *2', 'B brig 8'), '25').state;
  expect(ships.map(({ hits }) => hits)).toEqual([1, 1, 2, 0]);
  expect(thrown(sea('R frigate 5', 'R sloop 9 *2', 'B brig 8'), '25').state.darts[0]?.note).toBe('NO REPAIR');
});

it('decides the game by a broadside on the last boats, and by a shot at the own last one', () => {
  // Both blue boats have one hit left, so a single broadside sinks the two and ends the game.
  const broadside = thrown(sea('R frigate 5', 'B sloop 16 *1', 'B brig 8 *1'), 'DB');
  expect(broadside.state.darts[0]?.note).toBe('VIDIDAVAD ×2');
  expect(broadside.next?.step().state).toMatchObject({ phase: 'over', winner: 0 });
  expect(thrown(sea('R rowboat 5', 'B sloop 16'), 'T5').next?.step().state).toMatchObject({ winner: 1 });
});

describe('the Kraken', () => {
  const eighthVisit = (...boats: string[]) => {
    // Seven visits are complete and blue is throwing, so the third miss closes the eighth and
    // calls the Kraken.
    const state: State = { ...sea(...boats), turns: 7, turn: 1 };
    return thrown(thrown(thrown(state, 'MISS').state, 'MISS').state, 'MISS', { random: () => 0.99 });
  };

  it('takes a boat afloat from each side after four rounds', () => {
    // 0.99 picks the last boat afloat of each side: of two, floor(0.99 * 2) = 1. For red that is
    // the brig, since the sunk sloop is not in the draw.
    const { state, next } = eighthVisit('R frigate 5', 'R brig 9', 'R sloop 12 *2', 'B frigate 7', 'B brig 8');
    expect(state.ships.map(({ kraken }) => kraken)).toEqual([false, true, false, false, true]);
    expect(next?.step().state).toMatchObject({ turn: 0, turns: 8, ships: state.ships });
  });

  it('lets the seat that did not throw win when it takes both last boats', () => {
    const { state, next, visitEnded } = eighthVisit('R frigate 5', 'B frigate 7');
    // The visit is over but not yet counted in turns: (7 + 1) / 2 makes four rounds.
    expect([next?.pauseMs, visitEnded, rounds(state)]).toEqual([4350, true, 4]);
    expect(next?.step().state.winner).toBe(0);
  });
});

// In the first row the burning frigate, with two hits to go, comes before the untouched rowing
// boat with one. In the second, sloop and brig tie and the earlier one stays in front.
it.each([
  [['B frigate 7 *1', 'B rowboat 11'], { segment: 7, multiplier: 3 }],
  [['B frigate 7', 'B sloop 16', 'B brig 8'], { segment: 16, multiplier: 2 }],
  [['B flagship 3 19', 'B brig 8 *1'], { segment: 8, multiplier: 1 }],
])('the computer picks from %j', (boats, target) => {
  expect(aim(sea('R frigate 5', ...boats))).toEqual({ seat: 0, aim: target });
});

it.each([1, 2, 3, 4, 5])('places whole fleets on numbers of their own (seed %i)', (seed) => {
  const ships = placeFleets(mulberry32(seed));
  const fleet = ['flagship', 'frigate', 'sloop', 'sloop', 'brig', 'rowboat', 'rowboat'];
  expect(ships.map(({ type }) => type)).toEqual([...fleet, ...fleet]);
  // Two flagships take two numbers each and twelve other boats one each: 4 + 12 = 16.
  expect(new Set(ships.flatMap(({ nums }) => nums)).size).toBe(16);
  // Boats are listed by side and strength, while ids follow the order of placing, so they are
  // sorted before the comparison.
  expect(ships.map(({ id }) => id).sort((a, b) => a - b)).toEqual([...ships.keys()]);
});

describe('on the page', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  function match(first: Seat, seed = 0) {
    const game = createGame(signal({ wsUrl: '', showTestBoard: true, sound: true, friendlyFire: true }));
    const run = bench(PAGE, game, { options: { autostart: true, first }, seed });
    vi.advanceTimersByTime(60);
    /** Both seats fire at red alone, until only its last hit is left. */
    const nearlySink = () => {
      // A red fleet takes 4 + 3 + 2 + 2 + 2 + 1 + 1 = 15 hits. Fourteen darts leave one, and at
      // three a visit that is well before the Kraken's eighth. Red's own darts count too, as
      // friendly fire is on.
      for (;;) {
        const left = run.state().ships.filter(({ owner, hits, hp }) => !owner && hits < hp);
        const hitsLeft = left.reduce((sum, { hits, hp }) => sum + hp - hits, 0);
        const [{ nums, ring }] = left as [Boat];
        const dart = { ALL: 'S', T: 'T', D: 'D', IS: 'S' }[ring] + nums[0];
        if (hitsLeft === 1) return dart;
        run.throwDarts(dart);
      }
    };
    return { ...run, nearlySink };
  }

  it('holds the result back for the last shot, which an undo takes back', () => {
    const { frame, state, heard, nearlySink, throwDarts, bannerUp } = match(1);
    expect(state().turn).toBe(1);
    const last = nearlySink();
    throwDarts(last);
    // The result is due after 1850 ms, so this stops one millisecond short: no seat has the turn
    // and nothing is recorded yet.
    vi.advanceTimersByTime(1849);
    expect([frame.turn(), heard('plix:record')]).toEqual([null, []]);
    frame.undo();
    // Far longer than the pause, to show that the undo has cancelled the pending result for good.
    vi.advanceTimersByTime(5000);
    expect(state().phase).toBe('play');
    throwDarts(last);
    vi.advanceTimersByTime(1849);
    expect(bannerUp()).toBe(true);
    vi.advanceTimersByTime(1);
    expect(bannerUp()).toBe(false);
    expect(heard('plix:record')).toMatchObject([
      {
        record: {
          game_key: 'captain',
          players: [
            { name: 'Ann', placed: 2, score: 0 },
            { name: 'Bob', placed: 1 },
          ],
        },
      },
    ]);
    // Blue began the last game, so red begins this one.
    frame.start();
    expect(state()).toMatchObject({ phase: 'play', turn: 0, first: 0 });
  });

  it('tells of a hit once its ball has landed, and not at all once it is undone', () => {
    const { frame, state, throwDarts } = match(0);
    const lookout = new Lookout(frame);
    const hits = () => lookout.seen(state().ships).reduce((sum, boat) => sum + boat.hits, 0);
    // A blue sloop, as the one kind in the double ring, takes two hits, so the first throw cannot
    // sink it.
    const target = `D${state().ships.find(({ owner, ring }) => owner && ring === 'D')?.nums[0]}`;
    throwDarts(target);
    vi.advanceTimersByTime(849);
    expect([hits(), lookout.firing.value]).toEqual([0, 1]);
    vi.advanceTimersByTime(1);
    expect([hits(), lookout.firing.value]).toEqual([1, 0]);
    // This ball is still in the air when the undo comes: the count of hits stays at 1 and no ball
    // is left flying.
    throwDarts(target);
    frame.undo();
    vi.advanceTimersByTime(2000);
    expect([hits(), lookout.firing.value]).toEqual([1, 0]);
  });

  it('online, places the same fleets on both devices, and the next on the bull', () => {
    const { state, nearlySink, throwDarts } = match(0, 77);
    expect(state().ships).toEqual(placeFleets(mulberry32(77)));
    throwDarts(nearlySink());
    expect(state().phase).toBe('over');
    // With the game over, a bull starts the next one, and the other seat opens it.
    throwDarts('25');
    expect(state()).toMatchObject({ phase: 'play', turn: 1, turns: 0 });
  });
});
