/*
 * Builds a fleet tap by tap as immutable drafts: each tap returns a new draft, with the changed
 * ship's cells and the ship that takes the next cell.
 */
import { SHIPS, TYPES } from './fleet';
import type { Cell, Ship, ShipType } from './state';

/** A fleet being laid out. */
interface Draft {
  ships: readonly Ship[];
  /** The ship that takes the next cell. */
  current: ShipType;
}

export const emptyDraft = (): Draft => ({ ships: TYPES.map((type) => ({ type, cells: [] })), current: 'flagship' });

export const isComplete = ({ type, cells }: Ship): boolean => cells.length === SHIPS[type].size;

export function tapCell({ ships, current }: Draft, cell: Cell): Draft {
  // A tapped cell that is already taken leaves its ship, which becomes current even if another
  // was.
  const holder = ships.find(({ cells }) => cells.includes(cell));
  const type = holder?.type ?? current;
  const changed = ships.map((ship) => {
    if (ship.type !== type) return ship;
    const cells = holder ? ship.cells.filter((kept) => kept !== cell) : [...ship.cells, cell];
    // Cuts off the cell just added when the ship was already full.
    return { type, cells: cells.slice(0, SHIPS[type].size) };
  });
  if (holder) return { ships: changed, current: type };
  const done = changed.every((ship) => ship.type !== type || isComplete(ship));
  // Finds nothing once the fleet is complete, so the current ship stays.
  const next = done && changed.find((ship) => !isComplete(ship));
  return { ships: changed, current: next ? next.type : type };
}

/** Whether a tap on this cell would change anything. */
export const takesTap = ({ ships, current }: Draft, cell: Cell): boolean =>
  ships.some((ship) => ship.cells.includes(cell) || (ship.type === current && !isComplete(ship)));
