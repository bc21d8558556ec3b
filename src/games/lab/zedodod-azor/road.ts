import { clamp } from '../../../common/numbers';
import { mulberry32 } from '../../../common/random';
import type { AzorState, Hazards, Row } from './state';

export const COLS = 5;
export const FINISH = 20;
const START_COL = 2;
export const START = { row: 0, col: START_COL };

/** The places of eight that hold a vehicle, by level. */
const ROAD = [
  [
    [0, 4],
    [0, 1],
    [0, 3],
  ],
  [
    [0, 3, 6],
    [0, 1, 5],
    [0, 1, 6],
  ],
  [
    [0, 1, 4, 5],
    [0, 1, 5, 7],
    [0, 3, 6, 7],
  ],
];
/** The same for logs, from level 2. */
const RIVER = [
  [
    [0, 1, 2, 4, 5],
    [0, 1, 3, 4, 5],
    [0, 1, 2, 3, 4],
  ],
  [
    [0, 1, 4, 5],
    [0, 1, 2, 3],
    [0, 1, 2, 5],
  ],
  [
    [0, 1, 2],
    [0, 1, 5],
    [0, 1, 4],
  ],
];
const PLACES = 8;

const wrapped = (value: number, size: number): number => ((value % size) + size) % size;

export const level = (row: number): number => (row < 1 ? 1 : 1 + Math.floor((row - 1) / 10));

/** Every second row is grass at first, then every third, then every fourth. */
export function isVerge(row: number): boolean {
  if (row <= 20) return row <= 0 || row % 2 === 0;
  return row <= 40 ? (row - 20) % 3 === 0 : (row - 40) % 4 === 0;
}

export function vergeAbove(row: number): number {
  let above = row + 1;
  while (!isVerge(above)) above++;
  return above;
}

/** Row 0 has none below it, and is its own. */
export function vergeBelow(row: number): number {
  let below = row - 1;
  while (!isVerge(below)) below--;
  return Math.max(0, below);
}

function typeOf(chance: number, hardness: number, hazards: Hazards): Exclude<Row['type'], 'verge'> {
  if (hardness === 1 || chance < 0.6 || hazards === 'roads') return 'road';
  if (chance < 0.8) return 'rail';
  return hazards === 'rails' ? 'road' : 'river';
}

/** Each row has a random source of its own, so it is the same whenever and wherever somebody asks for it. */
export function rowInfo(seed: number, row: number, hazards: Hazards): Row {
  const hardness = level(row);
  if (isVerge(row)) return { row, type: 'verge', dir: 1, level: hardness };
  const random = mulberry32((seed ^ Math.imul(row, 0x9e3779b1)) >>> 0);
  const [kind, way, picked, shift] = [random(), random(), random(), random()];
  const type = typeOf(kind, hardness, hazards);
  const lane = { row, dir: way < 0.5 ? 1 : -1, level: hardness } as const;
  if (type === 'rail') {
    const period = hardness < 3 ? 4 : 3;
    return { ...lane, type, period, phase: Math.floor(shift * period) };
  }
  const patterns = type === 'road' ? ROAD[Math.min(hardness, 3) - 1] : RIVER[clamp(hardness, 2, 4) - 2];
  return { ...lane, type, pattern: patterns?.[Math.floor(picked * 3)] ?? [], offset: Math.floor(shift * PLACES) };
}

export type Road = Pick<AzorState, 'seed' | 'hazards' | 'rows' | 'finishRow'>;

export function rowAt({ seed, hazards, rows, finishRow }: Road, row: number): Row {
  const past = finishRow !== null && row >= finishRow;
  return rows?.[row] ?? (past ? { row, type: 'verge', dir: 1, level: level(row) } : rowInfo(seed, row, hazards));
}

/** Whether a vehicle, a log or the train is there, in any column, also beside the road. */
export function filled(row: Row, col: number, clock: number): boolean {
  if (row.type === 'verge') return false;
  if (row.type === 'rail') return (clock + row.phase) % row.period === 0;
  return row.pattern.includes(wrapped(col - row.dir * clock + row.offset, PLACES));
}

export const deadly = (row: Row, col: number, clock: number): boolean =>
  row.type !== 'verge' && filled(row, col, clock) === (row.type !== 'river');

/** Its train comes with the next step. */
export const lights = (row: Row, clock: number): boolean => row.type === 'rail' && filled(row, 0, clock + 1);

/** A new road every day, the same for everybody: 2025-03-09 is 20250309. */
export const daySeed = (day: string): number => Number(day.replaceAll('-', '')) >>> 0;

/** What the ground says of a square: dangerous now, or with the next step for whoever stands there. */
export function warning(row: Row, col: number, clock: number): 'red' | 'amber' | null {
  if (row.type === 'river') {
    const carriedOff = (row.dir > 0 ? COLS - 1 : 0) === col;
    return carriedOff && filled(row, col, clock) ? 'amber' : null;
  }
  if (deadly(row, col, clock)) return 'red';
  return deadly(row, col, clock + 1) ? 'amber' : null;
}
