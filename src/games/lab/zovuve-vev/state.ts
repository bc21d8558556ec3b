import type { ClassState, RaisedEvent } from '../kit/class/teams';

export type Pack = 'y2' | 'y34' | 'y56' | 'teacher';
export type Goal = 'gentle' | 'standard' | 'stretch';
export type Medal = 'bronze' | 'silver' | 'gold';
/** Beam: a number that fits the card. Spark: one that doesn't. Outer and bull are the two bulls. */
export type DartKind = 'beam' | 'spark' | 'outer' | 'bull' | 'miss';

/** A property of the board's numbers. */
export interface RuleCard {
  id: string;
  pack: Pack;
  title: string;
  /** The numbers that have it, ascending. */
  fits: number[];
  /** How the reason for a number ends: "is even", "is not even". */
  yes: string;
  no: string;
  /** The aim while the card is up. */
  beam: string;
}

export interface Light {
  kind: DartKind;
  light: number;
  fit: boolean;
  /** Null off the numbers. */
  n: number | null;
}

/** The last light that was added. */
export interface Added {
  from: number;
  add: number;
  total: number;
  reason: string;
  kind: DartKind | 'fullbeam';
}

export type BeamEvent =
  | RaisedEvent
  | { t: 'rejected'; teacher: string }
  /** Same: the teacher's card stays for every round. */
  | { t: 'rule'; rule: RuleCard; round: number; first?: true; same?: boolean }
  | { t: 'turn'; team: number; round: number; throwers: number[]; newRound?: boolean }
  | ({
      t: 'dart';
      team: number;
      thrower: number;
      /** Its place in the visit, from 0. */
      dart: number;
      /** 0 for a miss. */
      mult: number;
      label: string;
      /** Nobody has thrown it. */
      skipped: boolean;
      /** Empty for a bull or a miss. */
      reason: string;
      /** The class total before and after it. */
      from: number;
      total: number;
    } & Light)
  | { t: 'boat'; i: number; total: number }
  | { t: 'medal'; medal: Medal; goal: number; total: number }
  | { t: 'fullbeam'; team: number; from: number; total: number }
  | { t: 'over'; medal: Medal | null; boats: number; total: number; record: boolean; best: number | null };

export interface BeamState extends ClassState {
  pack: Pack;
  /** With the teacher's card, where one is in use. */
  packKey: string;
  teacherRule: RuleCard | null;
  goal: Goal;
  /** Say why after every dart. */
  working: boolean;
  /** Mark the numbers that fit. */
  hint: boolean;
  /** Darts in the whole game, and the class totals that it is after. */
  D: number;
  goals: Record<Medal, number>;
  /** Where each boat comes home. The last mark is the gold goal. */
  marks: number[];
  /** This visit's. */
  visit: Omit<Light, 'n'>[];
  /** By team, Full beams included. */
  light: number[];
  fullBeams: number;
  /** The whole class's light. */
  total: number;
  boats: number;
  medal: Medal | null;
  last: Added | null;
  rule: RuleCard;
  /** Ids of the cards still to come before any is used again. */
  deck: string[];
  lastId: string;
  /** By round. */
  ruleLog: string[];
  /** Games with the same cards, goal and darts share a class record. */
  recordKey: string;
  /** The record at the start. */
  best: number | null;
  newRecord: boolean;
  events: BeamEvent[];
}
