// The Match screen's settings, and the defaults that the player keeps for them.
import { signal } from '@preact/signals';
import { numberOf, recordOf } from '../../common/fields';
import { clamp } from '../../common/numbers';
import { storage } from '../../common/storage';
import type { LaunchOptions } from '../../contract/launch';
import { CLOCK, X01 } from '../catalogue/catalogue';
import type { GameChoice } from '../catalogue/tiles';

const DEFAULTS_KEY = 'plix-x01-def';
const MOST_LEGS = 11;

export type MatchMode = '501' | '301' | 'Clock';

export interface MatchDefaults {
  /** Double out; double in for a 301. */
  dout: boolean;
  din301: boolean;
  legs: number;
}

export interface MatchSetup {
  mode: MatchMode;
  /** Odd: "best of" for two players, else the winner needs more than half. */
  legs: number;
  dout: boolean;
  din: boolean;
  clockCount: string;
}

/**
 * A missing double setting counts as on, as only a stored `false` turns it off. Legs that are
 * missing or 0 become 3.
 */
export function matchDefaults(): MatchDefaults {
  const { dout, din301, legs } = recordOf(storage.getJson(DEFAULTS_KEY));
  return { dout: dout !== false, din301: din301 !== false, legs: numberOf(legs) || 3 };
}

export const setup = signal<MatchSetup>({ mode: '501', legs: 3, dout: true, din: false, clockCount: 'Singles' });

/**
 * Makes a new object, because a signal doesn't notice a change inside the one it holds.
 */
export function change(part: Partial<MatchSetup>): void {
  setup.value = { ...setup.value, ...part };
}

/**
 * Sets double in anew with each choice of mode, so one switched on by hand for a 501 is lost when
 * a mode is tapped again.
 */
export const chooseMode = (mode: MatchMode): void => change({ mode, din: mode === '301' && matchDefaults().din301 });

/**
 * Both bounds are odd, so steps of two from an odd number stay odd even when clamped: 11 + 2 gives
 * 11, and 1 - 2 gives 1.
 */
export const stepLegs = (by: number): void => change({ legs: clamp(setup.value.legs + by, 1, MOST_LEGS) });

/**
 * Stores the defaults whole, with the new part laid over them, and applies that part to the match
 * being set up. `din301` is taken out because `MatchSetup` has no such field; it becomes `din`
 * only while a 301 is chosen.
 */
export function storeDefault(part: Partial<MatchDefaults>): void {
  storage.setJson(DEFAULTS_KEY, { ...matchDefaults(), ...part });
  const { din301, ...shared } = part;
  change({ ...shared, ...(din301 !== undefined && setup.value.mode === '301' && { din: din301 }) });
}

/**
 * The title goes on a copy, so the shared `X01` entry is left as it is.
 */
export const gameOf = (mode: MatchMode): GameChoice => (mode === 'Clock' ? CLOCK : { ...X01, title: mode });

/**
 * More than half of an odd number: 5 legs need 3.
 */
const neededLegs = (legs: number): number => Math.ceil(legs / 2);

export const lengthText = (legs: number, players: number): string =>
  players === 2 ? `Best of ${legs}` : `First to ${neededLegs(legs)}`;

/**
 * Three legs between two players go out as 3 with "best"; for one player, or three or more, they
 * go out as 2 with "first".
 */
export function matchOptions({ mode, legs, dout, din, clockCount }: MatchSetup, players: number): LaunchOptions {
  const { title } = gameOf(mode);
  // The clock knows neither legs nor doubles, so it leaves before they are worked out.
  if (mode === 'Clock') return { clock: clockCount, title, autostart: true };
  const best = players === 2;
  return {
    x01: mode === '301' ? 301 : 501,
    legs: best ? legs : neededLegs(legs),
    mode: best ? 'best' : 'first',
    unit: 'legs',
    setLegs: 3,
    coRate: true,
    teams: 0,
    inn: din ? 'Double' : 'Straight',
    out: dout ? 'Double' : 'Straight',
    title,
    autostart: true,
  };
}
