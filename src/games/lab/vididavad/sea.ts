import { LabCommon, type Rng } from '../../show/common';
import { inner, outer, parseCell, TYPES, touching } from './fleet';
import type { Cell, Landing, Sea, SeaEvent, Ship, Side } from './state';

export const freshSea = (): Sea => ({ fired: {}, spotted: [], sunk: [] });

export const hitCells = ({ fired }: Sea): Cell[] =>
  (Object.keys(fired) as Cell[]).filter((cell) => fired[cell] === 'hit');

export const unhitCells = (sea: Sea, fleet: readonly Ship[]): Cell[] =>
  fleet.flatMap(({ cells }) => cells).filter((cell) => sea.fired[cell] !== 'hit');

export const isFleetSunk = ({ sunk }: Sea): boolean => sunk.length === TYPES.length;

/** The ships that everybody may see: those that have sunk. */
export const sunkShips = (sea: Sea, fleet: readonly Ship[]): Ship[] =>
  fleet.filter(({ type }) => sea.sunk.includes(type));

/** Hit cells of ships that are still afloat, in the order in which they were hit. */
export function burningCells(sea: Sea, fleet: readonly Ship[]): Cell[] {
  const wrecked = sunkShips(sea, fleet).flatMap(({ cells }) => cells);
  return hitCells(sea).filter((cell) => !wrecked.includes(cell));
}

/** Where the rest of a burning ship may be: the cells next to it that nobody has fired at. */
export const besideBurning = (sea: Sea, fleet: readonly Ship[]): Cell[] =>
  [...new Set(burningCells(sea, fleet).flatMap(touching))].filter((cell) => !sea.fired[cell]);

/** Where to look for it first: further along the ring, as long as there is anything to find out there. */
export function likelyNext(sea: Sea, fleet: readonly Ship[]): Cell[] {
  const numberOf = (cell: Cell) => parseCell(cell).number;
  const burning = new Set(burningCells(sea, fleet).map(numberOf));
  const open = besideBurning(sea, fleet);
  const along = open.filter((cell) => !burning.has(numberOf(cell)));
  return along.length ? along : open;
}

const holdsShip = (number: number, unhit: readonly Cell[]): boolean =>
  unhit.includes(outer(number)) || unhit.includes(inner(number));

// From here on, functions change the sea that they are given.

/** Lights one lane that still hides a ship, a new one if there is any. */
export function spotLane(sea: Sea, fleet: readonly Ship[], source: Rng): number | undefined {
  const unhit = unhitCells(sea, fleet);
  const lanes = LabCommon.ORDER.filter((number) => holdsShip(number, unhit));
  const dark = lanes.filter((number) => !sea.spotted.includes(number));
  const lane = source.pick(dark.length ? dark : lanes);
  if (lane !== undefined && dark.length) sea.spotted.push(lane);
  return lane;
}

function land(sea: Sea, fleet: readonly Ship[], cell: Cell): Landing {
  if (sea.fired[cell]) return { cell, result: 'already' };
  const result = fleet.some(({ cells }) => cells.includes(cell)) ? 'hit' : 'miss';
  sea.fired[cell] = result;
  return { cell, result };
}

/** Fires at the cells in order. `after` is what follows from the hits: ships that sink, and lanes that go dark. */
export function fireAt(side: Side, sea: Sea, fleet: readonly Ship[], cells: readonly Cell[]) {
  const landings = cells.map((cell) => land(sea, fleet, cell));
  const after: SeaEvent[] = [];
  for (const { cell, result } of landings) {
    const ship = result === 'hit' && fleet.find(({ cells }) => cells.includes(cell));
    if (!ship || sea.sunk.includes(ship.type) || ship.cells.some((part) => sea.fired[part] !== 'hit')) continue;
    sea.sunk.push(ship.type);
    after.push({ t: 'sunk', sea: side, type: ship.type, cells: [...ship.cells] });
  }
  const unhit = unhitCells(sea, fleet);
  const empty = sea.spotted.filter((number) => !holdsShip(number, unhit));
  sea.spotted = sea.spotted.filter((number) => !empty.includes(number));
  after.push(...empty.map((n): SeaEvent => ({ t: 'unspot', sea: side, n })));
  return { landings, after };
}
