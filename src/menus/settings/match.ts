// The settings of a 501/301 match, and what they come to for a number of seats.
import { counted, dotted } from '../../common/wording';

export interface MatchSettings {
  x01: 501 | 301;
  /** Legs or sets, as `unit` says. */
  legs: number;
  xmode: 'first' | 'best';
  unit: 'legs' | 'sets';
  /** Legs that win a set. */
  setLegs: 2 | 3;
  inn: 'Straight' | 'Double';
  out: 'Double' | 'Straight';
  coRate: boolean;
  /** 0 is none. */
  teams: number;
}

export const DEFAULT_MATCH: MatchSettings = {
  x01: 501,
  legs: 3,
  xmode: 'first',
  unit: 'legs',
  setLegs: 3,
  inn: 'Straight',
  out: 'Double',
  coRate: true,
  teams: 0,
};

/** A starting score brings its customary check in with it. */
export const startingOn = (x01: MatchSettings['x01']): Pick<MatchSettings, 'x01' | 'inn'> => ({
  x01,
  inn: x01 === 301 ? 'Double' : 'Straight',
});

export const teamsInForce = ({ teams }: MatchSettings, seats: number): number => (seats >= 2 * teams ? teams : 0);

export const hasTwoSides = (match: MatchSettings, seats: number): boolean =>
  (teamsInForce(match, seats) || seats) === 2;

export const modeInForce = (match: MatchSettings, seats: number): MatchSettings['xmode'] =>
  hasTwoSides(match, seats) ? match.xmode : 'first';

/** "first to 3 legs", "best of 1 set". */
export function matchLength(match: MatchSettings, seats: number): string {
  const length = counted(match.legs, match.unit === 'sets' ? 'set' : 'leg');
  return `${modeInForce(match, seats) === 'best' ? 'best of' : 'first to'} ${length}`;
}

export function matchSummary(match: MatchSettings, seats: number): string {
  const eachSet = match.unit === 'sets' ? ` (each best of ${2 * match.setLegs - 1} legs)` : '';
  const teams = teamsInForce(match, seats);
  return dotted(
    String(match.x01),
    `${match.inn.toLowerCase()} in`,
    `${match.out.toLowerCase()} out`,
    matchLength(match, seats) + eachSet,
    teams > 0 && `${teams} teams`,
  );
}
