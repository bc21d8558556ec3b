import type { LabState } from '../kit/types';

export type Role = 'basher' | 'mender' | 'warden' | 'lookout';
export type Difficulty = 'easy' | 'normal' | 'hard';
export type DartKind = 'miss' | 'bull' | 'bullseye' | 'weak' | 'sore' | 'nudge' | 'plain';

export interface Hero {
  name: string;
  color: string | null;
  cpu: boolean;
  role: Role | null;
  /** Damage in the whole game, and in its best visit. */
  dmg: number;
  bestVisit: number;
  /** Hearts healed, blows soaked up by this player's blocks, and this player's sore spots that were hit. */
  healed: number;
  blocked: number;
  eagle: number;
}

export type BeastieEvent =
  | { t: 'pick'; seat: number; role: Role; auto?: true }
  | { t: 'begin' }
  | {
      t: 'dart';
      seat: number;
      role: Role;
      label: string;
      kind: DartKind;
      dmg: number;
      crit: boolean;
      /** None for a miss or a bull. */
      number: number | null;
      heal: number;
      block: boolean;
      mark: number | null;
      stun: boolean;
      /** As they are after the dart. */
      hp: number;
      hearts: number;
      blocks: number;
      marked: number[];
      sore: number[];
    }
  | { t: 'win'; stars: number; score: number }
  | { t: 'enrage'; on: boolean; first?: boolean }
  | {
      t: 'beastie';
      turn: number;
      attack: number;
      belch: boolean;
      enraged: boolean;
      stunned: boolean;
      /** Tokens spent, and hearts lost. */
      blocked: number;
      lost: number;
      hearts: number;
      blocks: number;
    }
  | { t: 'move'; weak: number[]; stomp: number[]; sore: number[] }
  | { t: 'regrow'; amount: number; hp: number }
  | { t: 'laststand'; seat: number }
  | { t: 'turn'; seat: number }
  | { t: 'lose'; hp: number };

/** Positions count clockwise round the board from 0 at the top; sore spots and marks are board numbers. */
export interface BeastieState extends LabState {
  players: Hero[];
  n: number;
  /** How many players may hold one role. */
  roleCap: number;
  roleMode: 'auto' | 'choose';
  glow: boolean;
  difficulty: Difficulty;
  beastie: number;
  /** Where the first weak point began. */
  s: number;
  /** Whose campaign this is. */
  group: string | null;
  maxHp: number;
  hp: number;
  heartsMax: number;
  hearts: number;
  /** Held tokens, the oldest first, each by the seat that earned it. */
  blocks: number[];
  weak: number[];
  stompC: number;
  stompW: number;
  sore: number[];
  soreBy: Record<number, number>;
  /** Sore spots that their marker has been credited with this visit. */
  soreHitDone: number[];
  /** This visit's marks, which are sore for the next. */
  marked: number[];
  markedBy: Record<number, number>;
  /** It skips its next turn. */
  stunned: boolean;
  /** It is cross, and hits harder. */
  enraged: boolean;
  crossShown: boolean;
  /** The beastie's turns so far. */
  turn: number;
  phase: 'roles' | 'play' | 'over';
  /** The seat that picks a role, or -1. */
  pick: number;
  /** Darts thrown in this visit. */
  dart: number;
  visits: number;
  visitDmg: number;
  lastStand: boolean;
  won: boolean;
  stars: number;
  score: number;
  last: { seat: number; label: string; kind: DartKind; dmg: number } | null;
  events: BeastieEvent[];
}
