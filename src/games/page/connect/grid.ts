/*
 * Holds the board as plain data and answers questions about it: who owns a cell, where there is
 * room, whether a counter made a line, and which column to aim at. Dropping and popping return a
 * new grid and leave the old one as it was, so earlier states stay valid and the empty grid can be
 * shared.
 */
import { range } from '../../../common/numbers';

export const COLUMNS = 7;
export const ROWS = 6;
const LINE = 4;

export type Seat = 0 | 1;
/** 1 is Red's, 2 is Yellow's. */
export type Counter = 1 | 2;
/** The columns from the left, each with its counters from the bottom up. */
export type Grid = readonly (readonly Counter[])[];
/**
 * Row 0 is the bottom. A cell may lie off the board, where it has no owner.
 */
export type Cell = readonly [column: number, row: number];

export const SEATS = [0, 1] as const;
export const EVERY_COLUMN: readonly number[] = range(0, COLUMNS - 1);
/**
 * Runs up one column before starting the next, so a lower cell comes before those above it.
 */
export const EVERY_CELL = EVERY_COLUMN.flatMap((column) => range(0, ROWS - 1).map((row): Cell => [column, row]));
export const EMPTY_GRID: Grid = EVERY_COLUMN.map(() => []);

/**
 * Column indexes by distance from the middle, the left one first on a tie.
 */
const MIDDLE_FIRST = [3, 2, 4, 1, 5, 0, 6];
const DIRECTIONS: readonly Cell[] = [
  [1, 0],
  [0, 1],
  [1, 1],
  [1, -1],
];

export const other = (seat: Seat): Seat => (seat ? 0 : 1);
const counterOf = (seat: Seat): Counter => (seat ? 2 : 1);
/**
 * A column that does not exist counts as full, so nothing can be dropped there.
 */
const height = (grid: Grid, column: number): number => grid[column]?.length ?? ROWS;

export function ownerAt(grid: Grid, [column, row]: Cell): Seat | undefined {
  return SEATS.find((seat) => counterOf(seat) === grid[column]?.[row]);
}

export const hasRoom = (grid: Grid, column: number): boolean => height(grid, column) < ROWS;
export const isFull = (grid: Grid): boolean => !EVERY_COLUMN.some((column) => hasRoom(grid, column));

/**
 * Does not check for room; the caller must.
 */
export const drop = (grid: Grid, column: number, seat: Seat): Grid =>
  grid.map((counters, index) => (index === column ? [...counters, counterOf(seat)] : counters));

export const pop = (grid: Grid, column: number): Grid =>
  grid.map((counters, index) => (index === column ? counters.slice(0, -1) : counters));

export const toppedBy = (grid: Grid, seat: Seat): number[] =>
  EVERY_COLUMN.filter((column) => grid[column]?.at(-1) === counterOf(seat));

/** The line of four or more through a column's top counter, from end to end. */
export function lineThrough(grid: Grid, column: number): Cell[] | null {
  // The column must hold a counter, or there is no owner to compare with.
  const row = height(grid, column) - 1;
  const owner = ownerAt(grid, [column, row]);
  const outwards = (across: number, up: number): Cell[] => {
    // Seven steps run off the board in any direction, so an end is found. For red in columns 0, 1,
    // 3 and 4 and a new one in 2, the walks give two cells each way, a line of five.
    const cells = range(1, COLUMNS).map((steps): Cell => [column + steps * across, row + steps * up]);
    const end = cells.findIndex((cell) => ownerAt(grid, cell) !== owner);
    return cells.slice(0, end);
  };
  const lines = DIRECTIONS.map(([across, up]): Cell[] => [
    ...outwards(-across, -up).reverse(),
    [column, row],
    ...outwards(across, up),
  ]);
  // When one counter completes two lines, the order of `DIRECTIONS` decides, across first.
  return lines.find((line) => line.length >= LINE) ?? null;
}

/** A seat's own four, else a block of the opponent's, else the open column nearest the middle. */
export function bestColumn(grid: Grid, seat: Seat): number | undefined {
  const open = (column: number) => hasRoom(grid, column);
  const winsFor = (who: Seat) =>
    EVERY_COLUMN.filter(open).find((column) => lineThrough(drop(grid, column, who), column));
  // Looks one counter ahead for each side. `??` matters because column 0 is a real answer; a full
  // board gives undefined.
  return winsFor(seat) ?? winsFor(other(seat)) ?? MIDDLE_FIRST.find(open);
}
