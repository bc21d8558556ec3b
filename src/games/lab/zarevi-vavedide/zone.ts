import { BOARD_ORDER } from '../../../common/board';
import { VISIT_DARTS } from '../../../common/dart';
import { range } from '../../../common/numbers';
import type { CaveState } from './state';

/** How many numbers are creaky for each dart of a visit. */
export const GROWTH = { 113: [1, 1, 3], 135: [1, 3, 5], 357: [3, 5, 7] } as const;
export type Growth = keyof typeof GROWTH;
export const OFF_SIZE = 5;

/** The numbers about the creaky one, clockwise. */
export function zone(creaky: number, size: number): number[] {
  const middle = BOARD_ORDER.indexOf(creaky);
  if (middle < 0 || size < 1) return [];
  const reach = (size - 1) / 2;
  return range(-reach, reach).map((steps) => BOARD_ORDER.at((middle + steps) % BOARD_ORDER.length) ?? 0);
}

/** The number across the board, or so many clockwise from it. */
export const opposite = (number: number, steps = 0): number =>
  BOARD_ORDER.at((BOARD_ORDER.indexOf(number) + 10 + steps) % BOARD_ORDER.length) ?? 20;

type Sized = Pick<CaveState, 'growth' | 'shrunk'>;

/** For a dart of the visit, counted from 0. */
export function sizeAt({ growth, shrunk }: Sized, dart: number): number {
  const sizes = GROWTH[growth];
  return (shrunk ? sizes[0] : sizes[dart]) ?? sizes[2];
}

type Here = Sized & Pick<CaveState, 'phase' | 'creaky' | 'visitDart'>;

/** For the next dart. */
export function zoneNow(state: Here): number[] {
  if (state.phase === 'over') return [];
  return zone(state.creaky, state.phase === 'off' ? OFF_SIZE : sizeAt(state, state.visitDart));
}

/** For the dart after that one, if there is one. */
export function zoneNext(state: Here): number[] {
  const after = state.visitDart + 1;
  return state.phase === 'play' && after < VISIT_DARTS ? zone(state.creaky, sizeAt(state, after)) : [];
}
