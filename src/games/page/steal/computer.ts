import { at } from '../../../common/lists';
import { draw } from '../../../common/random';
import type { Aim } from '../../../contract/launch';
import { pool } from './logic';
import type { StealState } from './state';

const MIX = [0x9e3779b1, 0x85ebca77, 0xc2b2ae3d] as const;

/**
 * A pick from 0 to 1 that depends on nothing but where the game stands. The app asks for a computer's aim over and over,
 * and online both devices must get the same answer.
 */
export function luckOf(seed: number, a: number, b: number, c: number): number {
  const mixed = Math.imul(a + 1, MIX[0]) ^ Math.imul(b + 7, MIX[1]) ^ Math.imul(c + 13, MIX[2]);
  return draw((seed ^ mixed) >>> 0).value;
}

/** The box that the computer in turn goes for; undefined while it has none to hit. */
export function aimOf(state: StealState, seed: number): Aim | undefined {
  const { phase, own, toOpen } = at(state.players, state.cur);
  const free = pool(state);
  const luck = luckOf(seed, state.cur, toOpen, free.length);
  const targets = phase === 'final' ? [...free, own ?? 0] : free;
  const segment = phase === 'offer' || phase === 'done' ? undefined : targets[Math.floor(luck * targets.length)];
  return segment ? { segment, multiplier: 1 } : undefined;
}
