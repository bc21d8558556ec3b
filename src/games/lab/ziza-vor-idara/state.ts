import type { LabState } from '../kit/types';

/** What hides in the bushes: for the rules alone, never for the screen. */
export interface Orchard {
  /** The goose sits behind the patch: the centre and its neighbours, clockwise. */
  centre: number;
  patch: number[];
  /** The apples of every other number. */
  apples: Record<number, number>;
}

export interface Picker {
  name: string;
  color: string | null;
  /** Keeps half the basket when goosed. */
  wellies: boolean;
  /** Apples brought home. */
  bank: number;
  goosed: number;
}

/** What the results tell. The play-off counts for none of it. */
export interface PickerRecord extends Picker {
  picks: number;
  windfalls: number;
  golden: number;
  fulls: number;
  /** The most apples brought home at once. */
  best: number;
  visits: number;
}

interface PlayOffState {
  ids: number[];
  /** Whose dart is next, by place in `ids`. */
  idx: number;
  vals: number[];
  rounds: number;
  /** Once decided, its seats, the winner first. */
  order: number[] | null;
}

interface Shot {
  seat: number;
  label: string;
  apples: number;
  /** The basket after it. */
  basket: number;
  /** The dart's number in its visit. */
  k?: number;
  /** One dart of a play-off, and what it scored. */
  po?: true;
  value?: number;
}

export type OrchardEvent =
  | { t: 'round'; round: number; rounds: number; order: number[] }
  | { t: 'visit'; seat: number; round: number; total: number }
  | ({ t: 'pick'; n: number; feather: boolean; golden: boolean } & Shot)
  | ({ t: 'windfall'; n: number } & Shot)
  | ({ t: 'goosed'; n: number; wasShowing: boolean; lost?: number; keep: number; wellies?: boolean } & Shot)
  | ({ t: 'bull'; kind: 'bull' | 'outer'; reveal: number[] } & Shot)
  | ({ t: 'miss'; skipped?: true } & Shot)
  | { t: 'full'; seat: number; bonus: number; basket: number }
  | { t: 'bank'; seat: number; amount: number; total: number; reason: 'auto' | 'stop' | 'wellies' }
  | { t: 'end'; round: number }
  | { t: 'playoff'; ids: number[]; again: boolean }
  | { t: 'poVisit'; seat: number; total: number }
  | { t: 'poResult'; ids: number[]; vals: number[]; best: number; still: number[] }
  | { t: 'win'; seat: number; total: number; ranking: number[] };

interface Open {
  phase: 'play' | 'playoff' | 'over';
  round: number;
  rounds: number;
  /** How many numbers the goose sits behind. */
  size: 3 | 5;
  cur: number;
  /** This round's throwing order, and the place in it of the visit that runs. */
  order: number[];
  pos: number;
  basket: number;
  visitDart: number;
  /** The visit's shot labels. */
  throws: string[];
  over: boolean;
  winner: number | null;
  /** The apples that each picked bush gave. */
  picked: Record<number, number>;
  /** Picked bushes next to the patch. */
  feathers: number[];
  /** Numbers of the patch that everybody has seen, clockwise. */
  revealed: number[];
  ranking: number[] | null;
}

/** All that a screen may know. */
export interface PublicOrchard extends Open {
  canBank: boolean;
  players: Picker[];
  playoff: Omit<PlayOffState, 'order'> | null;
}

export interface OrchardState extends Open, LabState {
  game: 'ziza-vor-idara';
  visitDart: number;
  players: PickerRecord[];
  leaderFirst: boolean;
  fullOn: boolean;
  /** Counts visits and play-off turns. */
  vid: number;
  orchard: Orchard;
  prevCentre: number | null;
  playoff: PlayOffState | null;
  events: OrchardEvent[];
}
