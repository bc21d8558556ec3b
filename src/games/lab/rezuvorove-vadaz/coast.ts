import { clamp } from '../../../common/numbers';
import type { Difficulty, Kind } from './state';

/** The board's quarters, clockwise from 20. */
export const LANES = [
  { key: 'A', where: 'top right', nums: [20, 1, 18, 4, 13] },
  { key: 'B', where: 'bottom right', nums: [6, 10, 15, 2, 17] },
  { key: 'C', where: 'bottom left', nums: [3, 19, 7, 16, 8] },
  { key: 'D', where: 'top left', nums: [11, 14, 9, 12, 5] },
] as const;
export const LANE_INDEXES: readonly number[] = [...LANES.keys()];
/** Left to right, as they lie on the board. */
export const LANES_ACROSS: readonly number[] = [2, 3, 0, 1];

/** -1 for a bull or a miss. */
export const laneOf = (segment: number): number =>
  LANES.findIndex(({ nums }) => (nums as readonly number[]).includes(segment));

export const KIND: Record<Kind, string> = { 1: 'Nipper', 2: 'Hermit', 3: 'King Crab' };
export const TOUGHEST = 3;

const PHASES = ['Paddling', 'Tide’s Turning', 'High Tide'] as const;
export const HIGH_TIDE = PHASES.length;
export const phaseName = (phase: number): string => PHASES[phase - 1] ?? PHASES[0];

export const GULL_POINT = 2;
export const ROCKPOOL = 3;
export const PIER = 4;
export const SPRING_TIDE = 5;

/** Round the Coast. */
export const BEACHES = [
  { n: 1, name: 'Pebble Bay', what: 'The plain rules.' },
  { n: GULL_POINT, name: 'Gull Point', what: 'Every 4th visit a seagull carries the nearest crab to another lane.' },
  { n: ROCKPOOL, name: 'Rockpool Reach', what: 'Hermits pop out at step 3.' },
  { n: PIER, name: 'The Pier', what: 'Only 3 flags, but 3 sandbags fit in a lane.' },
  { n: SPRING_TIDE, name: 'Spring Tide', what: 'Bigger tides; the Emergency Bucket works twice.' },
] as const;
export const beachAt = (beach: number) => BEACHES[beach - 1] ?? BEACHES[0];

/** By number of players: everybody throws as often as everybody else. */
const VISITS = [10, 20, 18, 20, 20, 18, 21, 24] as const;
const SHORT_VISITS = [6, 12, 12, 12, 10, 12, 14, 16] as const;

export function visitsFor(players: number, short: boolean): number {
  const visits = short ? SHORT_VISITS : VISITS;
  return visits[clamp(players, 1, visits.length) - 1] ?? visits[0];
}

/** The tide of a visit, counted from 1. */
export const phaseOf = (visit: number, visits: number): number =>
  clamp(Math.ceil((HIGH_TIDE * visit) / visits), 1, HIGH_TIDE);

const HARDER: Record<Difficulty, number> = { easy: -1, normal: 0, hard: 1 };

/** The toughness that leaves the surf after a visit. */
export const budgetFor = (phase: number, difficulty: Difficulty, beach: number): number =>
  Math.max(1, phase + 1 + HARDER[difficulty] + (beach === SPRING_TIDE ? 1 : 0));
