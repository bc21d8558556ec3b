import type { PlayOff } from '../kit/play-off-rules';
import type { Ending } from '../kit/ranking';
import type { LabState } from '../kit/types';
import type { Cravings, DartKind, Zone } from './craving';

export interface Feeder {
  name: string;
  color: string | null;
  yums: number;
  /** Held towards the next burp, over all rounds. */
  crumbs: number;
  /** Golden spoons. */
  spoons: number;
  /** Darts on the craving itself. */
  exact: number;
  burps: number;
  fullTums: number;
  butters: number;
  darts: number;
}

export interface Fed {
  label: string;
  kind: DartKind;
  yums: number;
  burp: boolean;
  /** Steps from the craving, in a feed-off only. */
  dist?: number;
}

export type FeastEvent =
  | { t: 'round'; round: number; total: number; craving: number; first: number }
  | { t: 'visit'; vid: number; seat: number; round: number; crumbs: number }
  | {
      t: 'dart';
      seat: number;
      /** The dart's number in its visit. */
      k: number;
      label: string;
      kind: DartKind;
      dist: number;
      yums: number;
      /** The thrower's with this dart, before a burp empties them. */
      crumbs: number;
      burp: boolean;
      /** The thrower's yums with this dart, before a burp's. */
      total: number;
    }
  | { t: 'burp'; seat: number; yums: number; total: number }
  | { t: 'bonus'; kind: 'butterfingers' | 'fulltum'; seat: number; yums: number; total: number }
  /** `best` is the round's most yums; `totals` has everybody's yums, spoons and all. */
  | { t: 'spoon'; seats: number[]; round: number; best: number; totals: number[] }
  | { t: 'roundEnd'; round: number; roundYums: number[] }
  | { t: 'end'; round: number }
  | { t: 'off'; ids: number[]; n: number; craving: number; again: boolean }
  | { t: 'offVisit'; vid: number; seat: number; craving: number; crumbs: number }
  | { t: 'offDart'; seat: number; label: string; kind: DartKind; dist: number }
  | { t: 'offResult'; ids: number[]; dists: number[]; best: number; still: number[] }
  | { t: 'skip'; seat: number; darts: number }
  | ({ t: 'win' } & Ending);

export interface FeastState extends LabState, Ending {
  game: 'devodud-ezi';
  players: Feeder[];
  rounds: number;
  zone: Zone;
  /** So many crumbs make a burp. */
  burpAt: number;
  cravings: Cravings;
  spoonOn: boolean;
  round: number;
  /** The seat that opened the round, and how many have had their visit in it. */
  first: number;
  turn: number;
  /** Counts visits, and throws of a feed-off. */
  vid: number;
  visitDart: number;
  vdarts: Fed[];
  /** What he wants now, in a feed-off too. */
  craving: number;
  /** Every craving so far. */
  used: number[];
  /** Won in this round, by seat. */
  roundYums: number[];
  phase: 'play' | 'off' | 'over';
  /** The feed-off. `order` has the seats of its finished rounds, the best first. */
  off: (PlayOff & { order: readonly number[] }) | null;
  winner: number | null;
  events: FeastEvent[];
}
