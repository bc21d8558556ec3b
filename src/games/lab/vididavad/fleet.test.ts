/*
 * Checks the rules of a legal fleet, the exact wording of each refusal, and the random draw. The
 * cases start from one legal fleet and change a ship or two, so a refusal comes from that change.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { randomFleet, validateFleet } from './fleet';
import type { Cell, Ship, ShipType } from './state';

/**
 * Legal as it stands. The spread in `fleetOf` keeps this order of ships, which decides the ship
 * named first when two touch.
 */
const SAFE = { flagship: 'O20 O1 O18 O4', battleship: 'O6 O10 O15', destroyer: 'O17 O3', submarine: 'O16 O8' };

const fleetOf = (changes: Partial<Record<ShipType, string>> = {}): Ship[] =>
  Object.entries({ ...SAFE, ...changes }).map(([type, cells]) => ({
    type: type as ShipType,
    cells: cells.split(' ') as Cell[],
  }));

// The third case runs past the 20: 12, 5, 20, 1. O4 O13 overlaps the Flagship and also lies beside
// it, but overlaps are looked for first.
it.each([
  [{}, null],
  [{ destroyer: 'O17 I17', submarine: 'I16 I8' }, null],
  [{ flagship: 'O12 O5 O20 O1' }, null],
  [{ flagship: 'I1 I20 I4 I18' }, null],
  [{ flagship: 'O20 O1 O18' }, 'Flagship needs 4 cells'],
  [{ battleship: 'O6 O10 O25' }, 'Battleship: not a cell on the sea'],
  [{ destroyer: 'O17 O17' }, 'Destroyer: a cell is used twice'],
  [{ battleship: 'O6 O10 I15' }, 'Battleship must lie in one zone (all OUTER or all INNER)'],
  [{ submarine: 'O16 O11' }, 'Submarine must be on neighbouring numbers'],
  [{ destroyer: 'O4 O13' }, 'Destroyer overlaps the Flagship'],
  [{ battleship: 'O13 O6 O10' }, 'Flagship touches the Battleship'],
  [{ submarine: 'I3 I19' }, 'Destroyer touches the Submarine'],
])('judges a fleet with %j', (changes, why) => {
  expect(validateFleet(fleetOf(changes))).toBe(why);
});

it.each([
  [null, 'A fleet is 4 ships'],
  [fleetOf().slice(1), 'A fleet is 4 ships'],
  [[...fleetOf().slice(1), 'flagship'], 'A fleet is 4 ships'],
  [fleetOf().map((ship) => ({ ...ship, type: 'raft' })), expect.stringContaining('one Flagship')],
])('refuses what is no fleet at all', (ships, why) => {
  expect(validateFleet(ships)).toEqual(why);
});

it('draws a legal fleet from any seed, the same one every time', () => {
  // Seeds 1 to 300, so `drawn[6]` below is the fleet of seed 7.
  const drawn = range(1, 300).map(randomFleet);
  expect(drawn.map(({ fleet }) => validateFleet(fleet)).filter(Boolean)).toEqual([]);
  expect(new Set(drawn.map(({ fleet }) => JSON.stringify(fleet))).size).toBe(300);
  expect(randomFleet(7)).toEqual(drawn[6]);
});
