/*
 * Defines the ships and cells of the sea, judges fleets and draws random ones. A cell is a zone
 * letter and a board number, such as O20. `validateFleet` checks the list, then the shape of each
 * ship, then how the ships lie to one another, and returns the first fault as text. `randomFleet`
 * builds well-shaped ships and so needs only the last of these checks.
 */
import { isRecord } from '../../../common/guard';
import { LabCommon } from '../../show/common';
import type { Cell, Ship, ShipType } from './state';

export const SHIPS: Record<ShipType, { name: string; size: number }> = {
  flagship: { name: 'Flagship', size: 4 },
  battleship: { name: 'Battleship', size: 3 },
  destroyer: { name: 'Destroyer', size: 2 },
  submarine: { name: 'Submarine', size: 2 },
};
/**
 * Largest ship first. `randomFleet` places them in this order, so the hardest to fit goes in while
 * the sea is emptiest.
 */
export const TYPES = Object.keys(SHIPS) as ShipType[];
/** The ship cells of a fleet. */
export const TOTAL = 11;

const ACROSS_CHANCE = 0.3;
const FLEET_ATTEMPTS = 200;
const SHIP_ATTEMPTS = 300;

export const outer = (number: number): Cell => `O${number}`;
export const inner = (number: number): Cell => `I${number}`;
const both = (number: number): Cell[] => [outer(number), inner(number)];

export const ALL_CELLS: readonly Cell[] = LabCommon.ORDER.flatMap(both);

export function parseCell(cell: Cell): { zone: 'O' | 'I'; number: number } {
  return { zone: cell.startsWith('O') ? 'O' : 'I', number: Number(cell.slice(1)) };
}

/** The three cells that touch this one: to its left, to its right, and the other of its number. */
export function touching(cell: Cell): Cell[] {
  const { zone, number } = parseCell(cell);
  const across = zone === 'O' ? inner(number) : outer(number);
  return [`${zone}${LabCommon.left(number)}`, `${zone}${LabCommon.right(number)}`, across];
}

/** Whether these board numbers lie side by side, which may lead past the 20. */
function inARun(numbers: number[]): boolean {
  // A run has just one number whose left neighbour is absent. 12, 5, 20, 1 has only the 12, while
  // 16 and 11 both lack theirs and fail. The numbers must be distinct, or the start would count
  // twice.
  const starts = numbers.filter((number) => !numbers.includes(LabCommon.left(number)));
  return starts.length === 1;
}

/**
 * The order of checks matters: later ones rely on cells that exist and differ. One number left
 * after that means the outer and inner cell of the same bed, which only a ship of size 2 can have.
 */
function shapeFault({ type, cells }: Ship): string | null {
  const { name, size } = SHIPS[type];
  if (cells.length !== size) return `${name} needs ${size} cells`;
  if (!cells.every((cell) => ALL_CELLS.includes(cell))) return `${name}: not a cell on the sea`;
  if (new Set(cells).size < size) return `${name}: a cell is used twice`;
  const places = cells.map(parseCell);
  const numbers = [...new Set(places.map(({ number }) => number))];
  if (numbers.length === 1) return null;
  const zones = new Set(places.map(({ zone }) => zone));
  if (zones.size > 1) return `${name} must lie in one zone (all OUTER or all INNER)`;
  return inARun(numbers) ? null : `${name} must be on neighbouring numbers`;
}

function crowdingFault(ships: readonly Ship[]): string | null {
  const holder = (cell: Cell, among: readonly Ship[]) => among.find(({ cells }) => cells.includes(cell));
  const fault = (ship: Ship, verb: string, other: Ship) =>
    `${SHIPS[ship.type].name} ${verb} the ${SHIPS[other.type].name}`;
  // Each ship is compared with those before it, so the later one is named as overlapping. This
  // pass ends before touching is judged, as ships that overlap often touch too.
  for (const [index, ship] of ships.entries()) {
    for (const cell of ship.cells) {
      const under = holder(cell, ships.slice(0, index));
      if (under) return fault(ship, 'overlaps', under);
    }
  }
  for (const ship of ships) {
    const others = ships.filter((other) => other !== ship);
    for (const cell of ship.cells.flatMap(touching)) {
      const beside = holder(cell, others);
      if (beside) return fault(ship, 'touches', beside);
    }
  }
  return null;
}

const isShip = (ship: unknown): ship is Ship => isRecord(ship) && Array.isArray(ship.cells);

/** Why these ships are no fleet; null when they are one. They may come from another app. */
export function validateFleet(ships: unknown): string | null {
  if (!Array.isArray(ships) || ships.length !== TYPES.length || !ships.every(isShip)) return 'A fleet is 4 ships';
  // Four ships with all four types present leaves no room for a duplicate. It also ensures that
  // `shapeFault` finds every type in `SHIPS`.
  if (!TYPES.every((type) => ships.some((ship) => ship.type === type))) {
    return 'A fleet is one Flagship, one Battleship, one Destroyer and one Submarine';
  }
  for (const ship of ships) {
    const fault = shapeFault(ship);
    if (fault) return fault;
  }
  return crowdingFault(ships);
}

/**
 * All chance comes from one source, so a seed gives the same fleet each time; the returned seed
 * lets the caller draw on from there.
 */
export function randomFleet(seed: number): { fleet: Ship[]; seed: number } {
  const source = LabCommon.rng(seed);
  const randomCells = (size: number): Cell[] => {
    if (size === 2 && source.chance(ACROSS_CHANCE)) return both(LabCommon.ORDER[source.int(20)] ?? 20);
    const zone = source.chance(0.5) ? outer : inner;
    const start = source.int(20);
    // Wraps round the board: a start of 18 with size 4 takes places 18, 19, 0 and 1.
    return Array.from({ length: size }, (_, step) => zone(LabCommon.ORDER[(start + step) % 20] ?? 20));
  };
  const berth = (type: ShipType, fleet: Ship[]): Ship | null => {
    for (let attempt = 0; attempt < SHIP_ATTEMPTS; attempt++) {
      const ship = { type, cells: randomCells(SHIPS[type].size) };
      if (!crowdingFault([...fleet, ship])) return ship;
    }
    return null;
  };
  // A ship that finds no berth in its attempts ends this try, and the next starts from an empty
  // sea.
  for (let attempt = 0; attempt < FLEET_ATTEMPTS; attempt++) {
    const fleet: Ship[] = [];
    for (const type of TYPES) {
      const ship = berth(type, fleet);
      if (!ship) break;
      fleet.push(ship);
    }
    if (fleet.length === TYPES.length) return { fleet, seed: source.seed() };
  }
  throw new Error('could not place a fleet');
}
