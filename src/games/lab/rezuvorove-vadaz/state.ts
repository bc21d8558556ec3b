import type { LabState } from '../kit/types';

export type Difficulty = 'easy' | 'normal' | 'hard';
/** 1 Nipper, 2 Hermit, 3 King Crab: also what it takes to be rid of one. */
export type Kind = 1 | 2 | 3;

export interface Crab {
  id: number;
  lane: number;
  kind: Kind;
  /** Toughness left. */
  hp: number;
  /** From 4, just out of the surf, to 1, next to the wall. */
  step: number;
}

export interface Defender {
  name: string;
  color: string | null;
  /** Toughness knocked off, sandbags laid, and crabs removed from next to the wall. */
  dmg: number;
  bags: number;
  saves: number;
}

export interface Hit {
  id: number;
  damage: number;
  /** What is left after it. */
  hp: number;
  removed: boolean;
  step: number;
  lane: number;
  kind: Kind;
}

/** How a crab's walk to the wall ended. */
export interface Arrival {
  id: number;
  lane: number;
  result: 'sandbag' | 'flag' | 'bucket';
}

interface ByDart {
  seat: number;
  label: string;
  /** Its place in the visit, from 0. */
  dart: number;
}

interface Hits {
  /** Nearest the wall first. */
  hits: Hit[];
  /** How many crabs it removed. */
  nipped: number;
}

export type BeachEvent =
  | { t: 'begin'; beach: number; flags: number; V: number }
  | { t: 'spawn'; crabs: Crab[]; opening: true }
  | { t: 'spawn'; crabs: Crab[]; opening?: undefined; budget: number; phase: number }
  | { t: 'tide'; phase: number; quiet?: true }
  | { t: 'turn'; seat: number; vi: number; V: number; phase: number }
  | ({ t: 'miss' } & ByDart)
  | ({ t: 'strike'; bull: boolean; lane: number | null } & Hits & ByDart)
  | ({ t: 'wave' } & Hits & ByDart)
  | ({ t: 'sandbag'; lane: number; count: number } & ByDart)
  | ({ t: 'full'; lane: number; count: number } & ByDart)
  | { t: 'march'; arrivals: Arrival[]; bucket: boolean; flags: number; vi: number }
  | { t: 'gull'; id: number; from: number; to: number; step: number }
  | { t: 'end'; won: boolean; stars: number; flags: number; score: number; heldOut: number; V: number };

export interface BeachState extends LabState {
  players: Defender[];
  n: number;
  /** Visits in the whole game, and those completed. */
  V: number;
  vi: number;
  /** Darts thrown in this visit. */
  dart: number;
  /** 1 to 5. */
  beach: number;
  difficulty: Difficulty;
  /** Whose campaign this is. */
  group: string | null;
  flags: number;
  flagsMax: number;
  /** How many a lane can hold, and how many each holds. */
  maxBags: number;
  sandbags: number[];
  bucketMax: number;
  bucketsUsed: number;
  crabs: Crab[];
  nextId: number;
  /** The tide of the coming visit, 1 to 3. */
  phase: number;
  /** Toughness knocked off by the whole team. */
  removed: number;
  won: boolean;
  stars: number;
  score: number;
  /** Visits that the castle held out. */
  heldOut: number;
  events: BeachEvent[];
}
