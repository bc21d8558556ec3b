import type { LabState } from '../kit/types';

/** What a part takes: a single, a double, a treble, the 25 or the bullseye. */
export type Kind = 'S' | 'D' | 'T' | 'OB' | 'B';
export type Mode = 'party' | 'solo' | 'practice';
/** Shaky Hands lets any stray single touch the edge. */
export type BuzzRule = 'steady' | 'shaky';
export type Targets = 'mixed' | 'simple';
/** The patient is saved, everyone is off the ward, or the same when nobody played against anybody. */
export type Ending = 'saved' | 'second' | 'ward';
export type Verdict = 'hit' | 'buzz' | 'miss';

export interface Part {
  /** Also its slot on the patient. */
  id: string;
  name: string;
  kind: Kind;
  /** 25 for both bulls. */
  n: number;
  /** Either bull lifts it. */
  any?: true;
  pts: number;
  /** The target, as it is written on the patient. */
  tag: string;
  out: boolean;
  /** The seat that lifted it out. */
  by: number | null;
}

/** Darts thrown while a part of a kind was called, and those that lifted it. */
export interface Tries {
  a: number;
  h: number;
}

export interface Surgeon {
  name: string;
  color: string | null;
  lives: number;
  max: number;
  points: number;
  /** Off the ward. */
  out: boolean;
  buzzes: number;
  parts: number;
  hits: Record<Kind, Tries>;
}

type WardEvent =
  | { t: 'patient'; no: number }
  | {
      t: 'call';
      seat: number;
      part: string;
      name: string;
      kind: Kind;
      tag: string;
      pts: number;
      vital: boolean;
      /** Parts still in, this one included. */
      left: number;
    }
  | {
      t: 'extract';
      seat: number;
      part: string;
      name: string;
      kind: Kind;
      tag: string;
      pts: number;
      label: string;
      vital: boolean;
    }
  | { t: 'saved'; no: number; by: number; bonus: number }
  | { t: 'lifeback'; seat: number; n: number; lives: number }
  | { t: 'buzz'; seat: number; lives: number; part: string; name: string; label: string; tag: string }
  | { t: 'out'; seat: number }
  | { t: 'miss'; seat: number; label: string; part: string; tag: string }
  | { t: 'pass'; part: string; name: string; tag: string }
  | { t: 'turn'; seat: number }
  | { t: 'second' }
  | { t: 'over'; how: Ending; winner: number; order: number[] };

export interface WardState extends LabState {
  mode: Mode;
  rule: BuzzRule;
  targets: Targets;
  level: string;
  players: Surgeon[];
  /** Threw first in this game. */
  first: number;
  /** Darts thrown in this visit. */
  visitDart: number;
  /** Counted from 1. */
  patientNo: number;
  /** In the order in which they are called. */
  parts: Part[];
  /** Patients saved. */
  saved: number;
  darts: number;
  how: Ending | null;
  winner: number | null;
  last: { seat: number; label: string; res: Verdict; part: string; tag: string } | null;
  events: WardEvent[];
}
