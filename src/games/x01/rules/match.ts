// The state of a match. Its field names are those of the stored live copy.

import { VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { seatName } from '../../../common/names';
import { range, sum } from '../../../common/numbers';
import type { Dart } from '../../../contract/dart';
import { type Settings, sideCount, TEAM_LETTERS } from './settings';

/** A visit's total, or the checkout that won the leg; null at the start of a leg. */
export type VisitResult = number | 'BUST' | null;

export interface Player {
  name: string;
  darts: number;
  points: number;
  last: VisitResult;
  /** Over the player's own first nine darts of each leg. */
  f9pts: number;
  f9darts: number;
  /** Checkout attempts and hits. */
  dblAtt: number;
  coHits: number;
  /** The highest checkout and the highest visit. */
  hiCo: number;
  hiVisit: number;
  /** The fewest own darts in a leg that this player checked out. */
  bestLeg: number | null;
  /** Darts by bed; see `heatKey`. */
  heat: Record<string, number>;
  t180?: number;
}

/** One score on the board: a player, or a team whose players take turns. */
export interface Side {
  /** Seats. */
  members: number[];
  letter: string;
  sets: number;
  /** In this set when playing sets. */
  legs: number;
  legsTotal: number;
  /** Visits thrown, which picks the member up. */
  next: number;
  last: VisitResult;
  bestLeg: number | null;
}

interface Leg {
  /** For each side: the points left, whether it has checked in, and its darts. */
  rem: number[];
  inYet: boolean[];
  legDarts: number[];
  /** Each player's darts. */
  pLeg: number[];
  /** The side up; once the leg is won, the side that won it. */
  cur: number;
  /** Each dart with the points that it counted. */
  visit: { d: Dart; v: number }[];
  /** The visit before, unless it was typed. Older copies have none. */
  lastVisit?: Leg['visit'];
  visitStart: number;
  /** Checkout attempts in this visit. */
  vDbl: number;
}

export interface Match extends Leg {
  teams: number;
  players: Player[];
  sides: Side[];
  set: number;
  /** Counted over the whole match. */
  leg: number;
  legInSet: number;
  /** The side that threw first in this leg. */
  starter: number;
  setJustWon: boolean;
  over: boolean;
}

export const memberUp = ({ members, next }: Side): number => at(members, next % members.length);
export const sideUp = (match: Match): Side => at(match.sides, match.cur);
export const seatUp = (match: Match): number => memberUp(sideUp(match));
export const thrower = (match: Match): Player => at(match.players, seatUp(match));
export const membersOf = (match: Match, side: Side): Player[] => side.members.map((seat) => at(match.players, seat));

export const pointsLeft = (match: Match): number => at(match.rem, match.cur);
export const checkedIn = (match: Match): boolean => at(match.inYet, match.cur);
export const dartsLeft = (match: Match): number => VISIT_DARTS - match.visit.length;
export const visitTotal = (match: Match): number => sum(match.visit.map(({ v }) => v));
export const nextStarter = (match: Match): number => (match.starter + 1) % match.sides.length;

/** The leg is won, and the next has not begun. */
export const legWon = (match: Match): boolean => pointsLeft(match) === 0;

/** Who checked out the leg just won: the side's turn has already moved on by one. */
export function finisher(match: Match): Player {
  const side = sideUp(match);
  return at(match.players, memberUp({ ...side, next: side.next - 1 }));
}

function freshLeg(settings: Settings, { players, sides, starter }: Pick<Match, 'players' | 'sides' | 'starter'>): Leg {
  return {
    rem: sides.map(() => settings.x01),
    inYet: sides.map(() => settings.inn !== 'Double'),
    legDarts: sides.map(() => 0),
    pLeg: players.map(() => 0),
    cur: starter,
    visit: [],
    visitStart: settings.x01,
    vDbl: 0,
  };
}

export function newMatch(settings: Settings): Match {
  const seats = range(0, settings.n - 1);
  const players = seats.map(
    (seat): Player => ({
      name: seatName(settings.names[seat], seat),
      darts: 0,
      points: 0,
      last: null,
      f9pts: 0,
      f9darts: 0,
      dblAtt: 0,
      coHits: 0,
      hiCo: 0,
      hiVisit: 0,
      bestLeg: null,
      heat: {},
    }),
  );
  const sides = range(0, sideCount(settings) - 1).map(
    (index): Side => ({
      members: seats.filter((seat) => seat % sideCount(settings) === index),
      letter: TEAM_LETTERS.charAt(index),
      sets: 0,
      legs: 0,
      legsTotal: 0,
      next: 0,
      last: null,
      bestLeg: null,
    }),
  );
  const lineUp = { teams: settings.teams, players, sides, starter: 0 };
  return { ...lineUp, set: 1, leg: 1, legInSet: 1, setJustWon: false, over: false, ...freshLeg(settings, lineUp) };
}

export function nextLeg(settings: Settings, match: Match): Match {
  const newSet = match.setJustWon;
  const lineUp = {
    players: match.players.map((player) => ({ ...player, last: null })),
    sides: match.sides.map((side) => ({ ...side, last: null, legs: newSet ? 0 : side.legs })),
    starter: nextStarter(match),
  };
  return {
    ...match,
    ...lineUp,
    ...freshLeg(settings, lineUp),
    set: match.set + (newSet ? 1 : 0),
    leg: match.leg + 1,
    legInSet: newSet ? 1 : match.legInSet + 1,
    setJustWon: false,
  };
}
