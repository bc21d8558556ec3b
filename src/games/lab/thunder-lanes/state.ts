import type { LabState } from '../kit/types';

/** Pins 1 to 10, the head pin first. */
export type Pin = number;
export type FrameKind = 'strike' | 'spare' | 'sweep' | 'open';
export type Aim = Pin | 'gutter';

/** What one dart does to the pins that stand. */
export interface Knock {
  /** Ascending. */
  fallen: Pin[];
  aim: Aim;
  /** The lowest pin fell, where the dart itself would have taken none. */
  lucky: boolean;
  /** It was a miss that the bumpers sent back. */
  bumper: boolean;
  kind: 'miss' | 'bullseye' | 'pocket' | 'treble' | 'double' | 'single';
  label: string;
}

interface FrameDart {
  label: string;
  count: number;
  lucky: boolean;
}

export interface Frame {
  darts: FrameDart[];
  down: number;
  kind: FrameKind;
  score: number;
  /** The turkey's points, where one was paid. */
  bonus?: number;
}

export interface Bowler {
  name: string;
  color: string | null;
  frames: Frame[];
  /** Turkeys included. */
  total: number;
  strikes: number;
  spares: number;
  sweeps: number;
  turkeys: number;
  /** Strikes in a row up to the last frame. */
  run: number;
  bumpers: boolean;
  /** Every frame a strike. */
  perfect: boolean;
}

interface RollOff {
  /** Still in, in throwing order. */
  seats: number[];
  /** The pins that each seat has taken this round. */
  vals: Partial<Record<number, number>>;
  rounds: Partial<Record<number, number>>[];
}

type Roll = Knock & { t: 'roll'; seat: number; count: number; standing: Pin[] };
export type FrameRoll = Roll & { dart: number; ends: boolean; rolloff?: undefined };

export type LanesEvent =
  | { t: 'start' }
  | { t: 'frame'; seat: number; frame?: number; rolloff?: true }
  | FrameRoll
  | (Roll & { rolloff: true })
  | { t: 'result'; seat: number; frame: number; kind: FrameKind; score: number; down: number; total: number }
  | { t: 'turkey'; seat: number; n: number; run: number; bonus: number; total: number }
  | { t: 'perfect'; seat: number; total: number }
  | { t: 'rolloff'; seats: number[] }
  | { t: 'level'; pins: number; seats: number[] }
  | { t: 'win'; seat: number; how: 'total' | 'rolloff'; name: string; perfect: boolean; total: number };

export interface LanesState extends LabState {
  game: 'thunder-lanes';
  solo: boolean;
  lucky: boolean;
  turkeyBonus: boolean;
  pinNumbers: boolean;
  framesEach: number;
  players: Bowler[];
  /** From 1: everybody bowls it before anybody bowls the next. */
  frame: number;
  /** Darts thrown in the running frame. */
  dart: number;
  standing: Pin[];
  frameDarts: FrameDart[];
  phase: 'play' | 'rolloff' | 'over';
  rolloff: RollOff | null;
  /** Grows with every visit that ends. */
  vid: number;
  winner: number | null;
  how: 'total' | 'rolloff' | null;
  /** The final order. */
  rank: number[];
  last: { seat: number; label: string; count: number; rolloff?: true } | null;
  events: LanesEvent[];
}
