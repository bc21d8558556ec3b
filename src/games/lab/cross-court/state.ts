import type { LabState } from '../kit/types';

/** 0 is the left half of the court. */
export type Side = 0 | 1;

/** Where the next shot has to go. */
export interface Ball {
  /** The number it rests on, in the middle of its zone. */
  T: number;
  /** Numbers in the zone: 5, 3 or 1. */
  w: number;
  zone: number[];
}

export interface TennisPlayer {
  name: string;
  color: string | null;
  pts: number;
  /** Winner Stays On: points won in a row since coming on court. */
  run: number;
  aces: number;
  /** Bullseyes in a rally. */
  winners: number;
  /** Doubles and trebles that sent the ball back. */
  smashes: number;
  /** Double faults. */
  dfs: number;
  /** The longest rally with this player in it, in shots. */
  best: number;
}

export type Level = 'easy' | 'normal' | 'hard';

interface Place {
  side: Side;
  seat: number;
}

/** Where a shot sends the ball, for the events of one that is in. */
interface Sent {
  T: number;
  width: number;
  labels: number[];
  /** The target's left-right place on the board, from -1 to 1. */
  aim: number;
  shot: number;
  toSide: Side;
}

interface Hit {
  hit: number;
  mult: number;
  /** By the outer bull. */
  middle: boolean;
  /** By a double or a treble. */
  line: boolean;
}

export type PointBy = 'ace' | 'df' | 'winner' | 'miss' | 'beaten' | 'breakdown';

/** `side` and `seat` are the thrower's, or the scorer's. */
export type CourtEvent =
  | { t: 'start'; mode: CourtState['mode'] }
  | ({ t: 'ready'; second: boolean } & Place)
  | ({ t: 'serve' } & Place & Hit & Sent)
  | ({ t: 'ace' } & Place)
  | ({ t: 'fault'; n: number } & Place)
  | ({ t: 'doubleFault' } & Place)
  | ({ t: 'return'; quality: 1 | 2; name: string } & Place & Hit & Sent)
  | { t: 'longRally'; shot: number }
  /** `n` counts its returns of this rally. */
  | ({ t: 'vudur'; side: 1; quality: 2 | 3; n: number } & Sent)
  /** `n` is how many shots have worn it out. */
  | { t: 'breakdown'; why: 'reach' | 'tired'; shot: number; n?: number }
  | ({ t: 'winner'; dart: 1 } & Place)
  | ({ t: 'waste'; dart: 1; left: 0 } & Place)
  | ({ t: 'miss' } & Place)
  /** `score` is side 0's and side 1's, as they stood on court. */
  | ({ t: 'point'; loser: number; why: PointBy; shots: number; score: [number, number] } & Place)
  | ({ t: 'match' } & Place)
  | { t: 'serveChange'; seat: number }
  | { t: 'stepOff'; seat: number; run: number }
  | ({ t: 'enter'; role: 'holder' | 'challenger' } & Place);

export interface CourtState extends LabState {
  mode: 'solo' | 'duel' | 'wso';
  players: TennisPlayer[];
  /** Points that win the game. */
  target: number;
  winBy2: boolean;
  /** Winner Stays On: points in a row after which a holder steps off. 0 is never. */
  holdLimit: number;
  level: Level;
  /** The player's shot of a rally on which Vudur breaks down. */
  N: number;
  /** From this shot of a rally on, zones are narrower. */
  longShot: number;
  /** Whose zone never gets narrower than 3: "off", "all" or a seat counted from 1. */
  wide: string;
  vudur: { pts: number };
  /** The seats on side 0 and side 1. */
  court: [number, number];
  /** Winner Stays On: the queue, its front first. */
  line: number[];
  holder: number;
  challenger: number;
  server: number;
  receiver: number;
  phase: 'serve' | 'return';
  /** Missed serves of this point. */
  faults: number;
  ball: Ball | null;
  /** Shots of the rally, the serve included. 0 between points. */
  shot: number;
  /** Solo: the player's own of them, and Vudur's returns. */
  mine: number;
  vudurRet: number;
  /** Counts visits: every shot is one. */
  vid: number;
  /** Points played. */
  played: number;
  longest: number;
  winner: number | null;
  events: CourtEvent[];
}
