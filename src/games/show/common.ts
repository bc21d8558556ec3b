/*
 * Holds what the lab rules share: reading darts of uncertain shape, finding the way round the
 * board, and drawing random numbers from a seed. `norm` is the gate for darts, and `onBoard`,
 * `value` and `label` all go through it. Random draws depend on nothing but the seed, so a stored
 * seed continues the same sequence.
 */
import { BOARD_ORDER } from '../../common/board';
import { BULL, BULLSEYE, MISS, OUTER_BULL, points, sameHit, shotLabel } from '../../common/dart';
import { isRecord } from '../../common/guard';
import { draw, shuffled } from '../../common/random';
import type { Hit } from '../../contract/dart';
import type { LabDart } from './types';

const NUMBERS = BOARD_ORDER.length;

/**
 * -1 for whatever is not on the ring, the bull included; `onBoard` and `neighbours` test for that.
 */
const idx = (number: number): number => BOARD_ORDER.indexOf(number);
/**
 * The remainder keeps its sign and `at` counts negatives from the end: left of 20 is place -1,
 * which is 5.
 */
const stepsFrom = (number: number, steps: number): number => BOARD_ORDER.at((idx(number) + steps) % NUMBERS) ?? 0;
const left = (number: number): number => stepsFrom(number, -1);
const right = (number: number): number => stepsFrom(number, 1);

/**
 * The shorter way round, at most half the ring. Both numbers must be on it.
 */
function ringDist(a: number, b: number): number {
  const steps = Math.abs(idx(a) - idx(b));
  return Math.min(steps, NUMBERS - steps);
}

/** Whatever cannot be read is a miss. */
function norm(dart: unknown): LabDart {
  // A copy, so that changing the answer can't change the shared constant.
  if (!isRecord(dart)) return { ...MISS };
  const segment = Number(dart.segment) || 0;
  // Comes before the multiplier is read, so 50 is a bullseye whatever multiplier came with it.
  if (segment === 50) return { ...BULLSEYE };
  const multiplier = Math.min(Number(dart.multiplier) || 0, segment === BULL ? 2 : 3);
  if (!segment || !multiplier) return { ...MISS };
  const { ring } = dart;
  const hasRing = multiplier === 1 && segment !== BULL && (ring === 'inner' || ring === 'outer');
  return hasRing ? { segment, multiplier, ring } : { segment, multiplier };
}

/** As `norm`, and a number that no board has is a miss too. */
function onBoard(dart: unknown): LabDart {
  const hit = norm(dart);
  return hit.segment === BULL || idx(hit.segment) >= 0 ? hit : { ...MISS };
}

function next(seed: number): { v: number; seed: number } {
  const drawn = draw(seed);
  return { v: drawn.value, seed: drawn.seed };
}

/** A step opens one of these on its state's seed, and stores `seed()` in the state it answers. */
function rng(start: number) {
  let seed = start;
  const f = (): number => {
    const drawn = next(seed);
    seed = drawn.seed;
    return drawn.v;
  };
  // A draw of 0.627 with `below` 4 gives 2.
  const int = (below: number): number => Math.floor(f() * below);
  return {
    f,
    int,
    // Uses up one draw whatever the probability, so the sequence moves on either way.
    chance: (probability: number): boolean => f() < probability,
    // An empty list costs no draw, but a list of one does.
    pick: <T>(list: readonly T[]): T | undefined => (list.length ? list[int(list.length)] : undefined),
    shuffle: <T>(list: readonly T[]): T[] => shuffled(list, f),
    seed: (): number => seed,
  };
}

export type Rng = ReturnType<typeof rng>;

/** The pure helpers that all lab rules share. */
export const LabCommon = {
  ORDER: BOARD_ORDER,
  idx,
  left,
  right,
  neighbours: (number: number): number[] => (idx(number) < 0 ? [] : [left(number), right(number)]),
  ringDist,
  norm,
  onBoard,
  // Looks at the segment alone: a 7 with multiplier 0 is a miss only after `norm`.
  isMiss: (dart?: Partial<Hit> | null): boolean => !dart?.segment,
  isBull: (dart: Hit): boolean => sameHit(dart, BULLSEYE),
  isOuterBull: (dart: Hit): boolean => sameHit(dart, OUTER_BULL),
  value: (dart: unknown): number => points(norm(dart)),
  label: (dart: unknown): string => shotLabel(norm(dart)),
  next,
  rng,
  // Plain JSON data only: undefined fields vanish, and NaN becomes null.
  clone: <T>(plain: T): T => JSON.parse(JSON.stringify(plain)),
};
