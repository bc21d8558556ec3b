// Where things lie on a round sea of radius 6: x to the right, y towards the 20.
import { angleOf, BED_RADIANS, BOARD_ORDER, type Point, pointAt } from '../../../common/board';
import { mean } from '../../../common/numbers';
import { parseCell } from './fleet';
import type { Cell, Ship } from './state';

export const ISLAND_RADIUS = 0.95;
export const BORDER_RADIUS = 3.35;
export const SEA_RADIUS = 6;
/** The middles of the two rings of cells. */
export const LANE = { I: (ISLAND_RADIUS + BORDER_RADIUS) / 2, O: (BORDER_RADIUS + SEA_RADIUS) / 2 };

const ACROSS_OVERHANG = 0.95;
/** How far a ship reaches over the middles of its end cells, as a share of a bed, and how much larger it is drawn. */
const REACH = { I: 0.9, O: 0.62 };
const GROWTH = { I: 1.5, O: 1.2 };

export interface Berth extends Point {
  /** Radians clockwise from "towards the 20" to the bow. */
  heading: number;
  length: number;
}

export const laneAt = (number: number, radius: number): Point => pointAt(radius, angleOf(number));

export function centreOf(cell: Cell): Point {
  const { zone, number } = parseCell(cell);
  return laneAt(number, LANE[zone]);
}

/** Board positions in a row, carrying on past the 5 where the ship lies across the 20. */
function positionsOf(numbers: readonly number[]): number[] {
  const positions = numbers.map((number) => BOARD_ORDER.indexOf(number));
  const wraps = Math.max(...positions) - Math.min(...positions) > BOARD_ORDER.length / 2;
  return positions
    .map((at) => (wraps && at < BOARD_ORDER.length / 2 ? at + BOARD_ORDER.length : at))
    .sort((a, b) => a - b);
}

/** The place of a ship, drawn straight over its cells. */
export function berthOf({ cells }: Ship): Berth {
  const places = cells.map(parseCell);
  const { zone = 'O', number = 20 } = places[0] ?? {};
  if (new Set(places.map((place) => place.number)).size === 1) {
    const length = (LANE.O - LANE.I + ACROSS_OVERHANG) * GROWTH.O;
    return { ...laneAt(number, (LANE.O + LANE.I) / 2), heading: angleOf(number), length };
  }
  const positions = positionsOf(places.map((place) => place.number));
  const [first = 0, last = 0] = [positions[0], positions.at(-1)];
  const centres = cells.map(centreOf);
  const chord = 2 * LANE[zone] * Math.sin(((last - first) * BED_RADIANS) / 2);
  return {
    x: mean(centres.map(({ x }) => x)),
    y: mean(centres.map(({ y }) => y)),
    heading: ((first + last) / 2) * BED_RADIANS + Math.PI / 2,
    length: (chord + LANE[zone] * BED_RADIANS * REACH[zone]) * GROWTH[zone],
  };
}
