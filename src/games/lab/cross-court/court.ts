// What the rules, the page and the 3D scene know of the ball and of who stands where.
import { BOARD_ORDER } from '../../../common/board';
import { range, rounded } from '../../../common/numbers';
import type { Ball, CourtState, Level, Side } from './state';

/** The seat of the ball machine. */
export const VUDUR = -1;

/** `n` is the player's shot of a rally on which Vudur breaks down. */
export const LEVELS: Readonly<Record<Level, { n: number; name: string }>> = {
  easy: { n: 3, name: 'Easy' },
  normal: { n: 4, name: 'Normal' },
  hard: { n: 5, name: 'Hard' },
};

const NUMBERS = BOARD_ORDER.length;
/** Where the outer bull sends the ball, too. */
export const MIDDLE = 20;
const LEAST_WIDE = 3;

const at = (position: number): number => BOARD_ORDER.at(position % NUMBERS) ?? MIDDLE;

/** The number straight across the board. */
export function opposite(number: number): number {
  const position = BOARD_ORDER.indexOf(number);
  return position < 0 ? MIDDLE : at(position + NUMBERS / 2);
}

/** The `width` numbers around a target, clockwise. */
export function zone(target: number, width: number): number[] {
  const first = BOARD_ORDER.indexOf(target) - (width - 1) / 2;
  return range(first, first + width - 1).map(at);
}

/** How far right a number is on the board, from -1 to 1. */
export const aimOf = (target: number): number =>
  rounded(Math.sin((BOARD_ORDER.indexOf(target) * 2 * Math.PI) / NUMBERS), 2);

export const ballOn = (T: number, w: number): Ball => ({ T, w, zone: zone(T, w) });

type OnCourt = Pick<CourtState, 'court'>;

export const sideOf = ({ court }: OnCourt, seat: number): Side => (court[1] === seat ? 1 : 0);
export const otherOf = ({ court }: OnCourt, seat: number): number => court[court[0] === seat ? 1 : 0];
export const onCourt = ({ court }: OnCourt, seat: number): boolean => court.includes(seat);

const isWide = ({ wide }: Pick<CourtState, 'wide'>, seat: number): boolean =>
  seat !== VUDUR && (wide === 'all' || wide === String(seat + 1));

type Rally = Pick<CourtState, 'mode' | 'longShot' | 'wide'>;

const isLong = ({ mode, longShot }: Rally, shot: number): boolean => mode !== 'solo' && shot >= longShot;

/** How wide a zone the receiver gets from this shot of the rally. */
export function finalWidth(state: Rally, shot: number, width: number, receiver: number): number {
  const left = isLong(state, shot) ? Math.max(1, width - 2) : width;
  return isWide(state, receiver) ? Math.max(LEAST_WIDE, left) : left;
}

/** Zones by the kind of shot. */
export const WIDTHS = { single: 5, line: 3 };

type NextShot =
  | { kind: 'serve'; n: number }
  /** `single` and `line` are the zones that the opponent would get from this return. */
  | { kind: 'return'; n: 1; single: number; line: number; long: boolean; left: 1 };

/** What the player who is up can do. */
export function nextShot(state: CourtState): NextShot | null {
  if (state.over) return null;
  if (state.phase === 'serve') return { kind: 'serve', n: state.faults + 1 };
  const shot = state.shot + 1;
  const back = (width: number) => finalWidth(state, shot, width, otherOf(state, state.cur));
  return {
    kind: 'return',
    n: 1,
    single: back(WIDTHS.single),
    line: back(WIDTHS.line),
    long: isLong(state, shot),
    left: 1,
  };
}

/** Seats, the winner first. Vudur is not among them. */
export function standings({ players, winner }: Pick<CourtState, 'players' | 'winner'>): number[] {
  const points = (seat: number) => (seat === winner ? Number.POSITIVE_INFINITY : (players[seat]?.pts ?? 0));
  return [...players.keys()].sort((a, b) => (points(a) === points(b) ? a - b : points(b) - points(a)));
}
