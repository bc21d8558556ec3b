import { playerColor } from '../kit/players';
import type { KitContext } from '../kit/types';
import { nextShot, onCourt, sideOf, VUDUR } from './court';
import type { CourtScene } from './scene';
import type { Ball, CourtState, Side } from './state';

export const YELLOW = '#f5d33b';
export const CORAL = '#ff8a7a';
const GREEN = '#3fae4a';

/** How a player looks in the 2D view. */
export type Pose = 'ready' | 'hit' | 'cheer' | 'slump';

/** What the screen shows. It follows the ball; the rules are already at the end of the step. */
export interface CourtView {
  ball: Ball | null;
  /** The shot of the rally that has brought it there. */
  shot: number;
  /** It trembles, for a dart beside the zone. */
  shaken: boolean;
  pts: readonly number[];
  vudur: number;
  court: CourtState['court'];
  holder: number;
  poses: readonly [Pose, Pose];
}

export type Context = KitContext<CourtState, CourtScene, CourtView>;

const READY = ['ready', 'ready'] as const;

/** Both at once: one side's pose, and the other's. */
export const posesOf = (side: Side, own: Pose, other: Pose = 'ready'): readonly [Pose, Pose] =>
  side ? [other, own] : [own, other];

export const restingView = (state: CourtState): CourtView => ({
  ball: state.ball,
  shot: state.shot,
  shaken: false,
  pts: state.players.map(({ pts }) => pts),
  vudur: state.vudur.pts,
  court: state.court,
  holder: state.holder,
  poses: state.over ? posesOf(sideOf(state, state.winner ?? 0), 'cheer', 'slump') : READY,
});

type Players = Pick<CourtState, 'players'>;

export const nameOf = ({ players }: Players, seat: number): string =>
  seat === VUDUR ? 'Vudur' : (players[seat]?.name ?? '');
export const colorOf = ({ players }: Players, seat: number): string =>
  seat === VUDUR ? GREEN : players[seat]?.color || playerColor(seat);

export const scoreOf = ({ pts, vudur }: CourtView, seat: number): number => (seat === VUDUR ? vudur : (pts[seat] ?? 0));

export const serveName = ({ faults }: CourtState): string => (faults ? 'Second serve' : 'First serve');

/** "12, 5, 20, 1 or 18". */
const choiceOf = (numbers: readonly number[]): string =>
  numbers.length > 1 ? `${numbers.slice(0, -1).join(', ')} or ${numbers.at(-1)}` : String(numbers[0] ?? '');

/** What to throw at, for whoever is up. */
export function aimText({ phase, ball }: CourtState): string {
  if (phase === 'serve' || !ball) return 'One dart: any number is in, bullseye is an ACE';
  return `One dart at ${choiceOf(ball.zone)} (or the outer bull). Miss = their point`;
}

/** What the two kinds of return do, in the words that the caller gives for the zones they leave. */
export function returnNote(state: CourtState, words: (single: number, line: number) => string): string {
  const next = nextShot(state);
  if (next?.kind !== 'return') return '';
  // Vudur has no zone to face.
  return state.mode === 'solo' ? 'One dart · a double or treble beats Vudur' : words(next.single, next.line);
}

export const isLongNext = (state: CourtState): boolean => {
  const next = nextShot(state);
  return next?.kind === 'return' && next.long;
};

/** Who waits, the next one first. Whoever is about to come on is no longer in line. */
export function queueOf({ players, line }: CourtState, view: CourtView): number[] {
  const waiting = [...players.keys()].filter((seat) => !onCourt(view, seat));
  return [...waiting.filter((seat) => !line.includes(seat)), ...line.filter((seat) => waiting.includes(seat))];
}
