import type { Hit } from '../../../contract/dart';
import { LANE_INDEXES, LANES } from './coast';
import { nearest } from './logic';
import type { BeachState } from './state';

/** The nearest crab's lane; on a clear beach, a sandbag for the lane with the fewest. */
export function aimOf(state: BeachState): Hit {
  const crab = nearest(state);
  if (crab) return { segment: LANES[crab.lane]?.nums[0] ?? 0, multiplier: 3 };
  const bags = state.sandbags;
  const lane = LANE_INDEXES.find((index) => bags[index] === Math.min(...bags)) ?? 0;
  return { segment: LANES[lane]?.nums[2] ?? 0, multiplier: 1 };
}
