import type { LabPlayer, LabState } from '../kit/types';

export type Side = 'crew' | 'fizzlers';
type Phase = 'throw' | 'deal' | 'vote' | 'revote' | 'over';
/** The balloon was filled, the Fizzlers were caught, or the rounds ran out. */
export type HowWon = 'dodizez' | 'catches' | 'time';
/** A seat, nobody, or no vote at all. */
export type Choice = number | 'nobody' | null;
/** Votes by seat. */
export type Counts = Record<number, number>;

/** How a round changed the balloon, with nothing about whose doing it was. */
export interface Tally {
  round: number;
  leaks: number;
  patched: number;
  bonus: number;
  leakSize: number;
  before: number;
  afterLeak: number;
  afterPatch: number;
  total: number;
}

/** A seat's round beside its own warm-up. */
export interface ReviewRow {
  id: number;
  darts: string[];
  total: number;
  usual: number;
  /** At least half of its usual. */
  ok: boolean;
}

export interface Vote {
  voters: number[];
  choices: number[];
  cast: Record<number, Choice>;
  /** The second, between those who were level. */
  re: boolean;
}

export interface VoteCount {
  counts: Counts;
  nobody: number;
  /** Ballots that named somebody or nobody. */
  voted: number;
}

interface RoundLog {
  round: number;
  tally: Tally;
  sitOut: number | null;
  vote: VoteCount | null;
  revote: VoteCount | null;
  out: number | null;
}

export interface Ballot {
  round: number;
  re: boolean;
  voter: number;
  choice: Choice;
  /** The clock's, or a computer's. */
  timeout: boolean;
}

/** What no screen may show before the end, but for a seat's own card. */
export interface Hidden {
  fizz: boolean[];
  /** By Fizzler's seat. */
  leakNum: Record<number, number>;
  /** The seat with each round's ballast job; the warm-up has none. */
  jobs: (number | null)[];
  /** By round. */
  leaksBy: Record<number, number[]>;
  jobDone: Record<number, boolean>;
  /** The Fizzlers who have hit their number this round. */
  curLeaks: number[];
  jobHit: boolean;
  /** Fizzlers voted out, repeats kept. */
  catches: number[];
  ballots: Ballot[];
}

/** None of these names a role, a leaker, a job or a single ballot. */
type ShipEvent =
  | { t: 'start' }
  | { t: 'round'; n: number; sitOut: number | null }
  | { t: 'turn'; id: number | null }
  | { t: 'pump'; id: number; amount: number; total: number; label: string }
  | { t: 'deal' }
  | { t: 'tick'; id: number }
  | { t: 'play' }
  | ({ t: 'tally' } & Tally)
  | { t: 'review'; rows: ReviewRow[] }
  | { t: 'vote'; only: number[] | null; voters: number[] }
  | {
      t: 'voteResult';
      counts: Counts;
      nobody: number;
      /** Never told after the last round. */
      out: number | null;
      /** Level seats, which are voted on again. */
      tie: number[] | null;
      re: boolean;
      last: boolean;
    }
  | { t: 'win'; side: Side; how: HowWon };

export interface ShipState extends LabState {
  game: 'dezore-zedo';
  players: LabPlayer[];
  n: number;
  /** Darts a visit. */
  dpv: number;
  /** Puffs that fill the balloon. */
  target: number;
  leakSize: number;
  ballastOn: boolean;
  voteSecs: number;
  nFizz: number;
  /** Catches that win. */
  need: number;
  /** Why the game isn't quite the one that was asked for. */
  notice: string | null;
  /** 0 is the warm-up. */
  round: number;
  phase: Phase;
  dartsLeft: number;
  /** In the deckchair this round. */
  sitOut: number | null;
  /** The seats that throw this round. */
  order: number[];
  puffs: number;
  byPlayer: number[];
  /** Puffs a dart in the warm-up. */
  usual: number[];
  roundDarts: string[][];
  roundPuffs: number[];
  bulls: number;
  /** The seats that have looked at their card. */
  peeked: number[];
  vote: Vote | null;
  review: ReviewRow[] | null;
  log: RoundLog[];
  winner: Side | null;
  how: HowWon | null;
  hidden: Hidden;
  events: ShipEvent[];
}
