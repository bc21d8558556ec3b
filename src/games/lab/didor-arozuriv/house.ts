import { clamp } from '../../../common/numbers';

export interface HousePlayer {
  level: number;
  name: string;
  short: string;
  /** The score of an ordinary visit. */
  S: number;
  /** Chances of a checkout in one visit: from a score that one dart finishes, from 100 or less, and from up to 170. */
  P1: number;
  P2: number;
  P3: number;
}

/** Their places in this list are their numbers everywhere. Each scores about their level's average over a leg. */
export const HOUSE: readonly HousePlayer[] = [
  { level: 40, name: 'Vod Zudore', short: 'Vod', S: 53, P1: 0.3, P2: 0.04, P3: 0 },
  { level: 50, name: 'Zuz Dazada', short: 'Zuz', S: 65, P1: 0.38, P2: 0.08, P3: 0.01 },
  { level: 60, name: 'Vezovo Vadod', short: 'Vezovo', S: 80, P1: 0.46, P2: 0.12, P3: 0.03 },
  { level: 70, name: 'Ruri Rerodi', short: 'Ruri', S: 95, P1: 0.52, P2: 0.18, P3: 0.05 },
  { level: 80, name: 'Vozu Derudizid', short: 'The Rarava', S: 114, P1: 0.6, P2: 0.25, P3: 0.08 },
];
/** Their pictures and models, in the same order. */
export const FACES = ['vod', 'zuz', 'vezovo', 'ruri', 'vozu'] as const;
const USUAL = 1;

/** Scores up to 170 that three darts can't finish. */
const NO_FINISH: readonly number[] = [169, 168, 166, 165, 163, 162, 159];
/** A visit's luck, by tenths of the score roll. */
const MULT: readonly number[] = [0.45, 0.6, 0.75, 0.85, 0.95, 1, 1.1, 1.25, 1.4, 1.65];
const MOST_SCORED = 140;
const LEAST_LEFT = 32;
const STAYS_PUT = 0.6;
const TIDY_LEAVES = [32, 16, 8, 4];

/** The house player that an option names, by level or by number. */
export function levelIndex(value: unknown): number {
  if (value === null || value === undefined || value === '') return USUAL;
  const number = Number(value);
  if (HOUSE[number]) return number;
  const index = HOUSE.findIndex(({ level }) => level === number);
  return index < 0 ? USUAL : index;
}

/** One double finishes it. */
export const atDouble = (rem: number): boolean => (rem % 2 === 0 && rem >= 2 && rem <= 40) || rem === 50;

type Chances = Pick<HousePlayer, 'P1' | 'P2' | 'P3'>;

export function houseChance({ P1, P2, P3 }: Chances, rem: number): number {
  if (rem > 170 || rem < 2 || NO_FINISH.includes(rem)) return 0;
  if (atDouble(rem)) return P1;
  return rem <= 100 ? P2 : P3;
}

/** How near a finish the house is: 0 where it has no chance. */
export function chanceTier(house: Chances, rem: number): number {
  if (!houseChance(house, rem)) return 0;
  if (atDouble(rem)) return 3;
  return rem <= 100 ? 2 : 1;
}

export interface HouseVisit {
  total: number;
  left: number;
  checkout: boolean;
  chance: number;
}

function leftWithout(S: number, rem: number, scoreRoll: number): number {
  if (rem > 40) {
    const luck = MULT[clamp(Math.floor(scoreRoll * 10), 0, 9)] ?? 1;
    // 95 x 1.1 and its like come out a hair below their half.
    const score = Math.min(MOST_SCORED, Math.floor(S * luck + 0.5 + 1e-9));
    return Math.max(LEAST_LEFT, rem - score);
  }
  if (rem % 2) return TIDY_LEAVES.find((leave) => leave < rem) ?? 2;
  return scoreRoll < STAYS_PUT ? rem : Math.max(2, rem / 2);
}

/** Settles a whole visit of the house, from two rolls of 0 up to 1. */
export function houseRoll(
  house: Chances & Pick<HousePlayer, 'S'>,
  rem: number,
  finishRoll: number,
  scoreRoll: number,
): HouseVisit {
  const chance = houseChance(house, rem);
  const checkout = finishRoll < chance;
  const left = checkout ? 0 : leftWithout(house.S, rem, scoreRoll);
  return { total: rem - left, left, checkout, chance };
}
