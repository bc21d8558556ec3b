import type { LabDart } from '../kit/types';
import { preview } from './logic';
import type { AzorState, Steer } from './state';

/** The number to aim at for each way, straight on first. */
const WAYS: readonly (readonly [steer: Steer, number: number])[] = [
  [0, 20],
  [-1, 11],
  [1, 6],
];

interface Aim {
  dart: LabDart;
  hops: number;
  steer: Steer;
}

function findBest(state: AzorState): Aim | null {
  const row = state.players[state.cur]?.row ?? 0;
  for (const hops of [3, 2, 1]) {
    for (const [steer, segment] of WAYS) {
      const dart = { segment, multiplier: hops };
      const after = preview(state, dart);
      if (!after.bump && (after.finished || after.row > row)) return { dart, hops, steer };
    }
  }
  return null;
}

/** A screen asks many times for one state. */
const found = new WeakMap<AzorState, Aim | null>();

/** The furthest hop that ends well; none where every way up is dangerous. */
export function bestDart(state: AzorState): Aim | null {
  const known = found.get(state);
  if (known !== undefined) return known;
  const best = findBest(state);
  found.set(state, best);
  return best;
}
