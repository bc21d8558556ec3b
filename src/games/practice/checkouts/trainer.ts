// The checkout trainer's rules: a random finish, and exactly the darts it takes.
import { FINISH, find } from '../../../common/checkout';
import { points } from '../../../common/dart';
import { recordOf } from '../../../common/fields';
import { isFiniteNumber } from '../../../common/guard';
import { range, sum } from '../../../common/numbers';
import type { Random } from '../../../common/random';
import { percentOf } from '../../../common/wording';
import type { Hit } from '../../../contract/dart';

/**
 * Caps the redraws, so that the loop in `drawAttempt` ends whatever `random` gives.
 */
const MOST_DRAWS = 400;
const CATEGORIES = [1, 2, 3] as const;
/** The number of darts that a checkout takes, and is given. */
type Category = (typeof CATEGORIES)[number];

/**
 * The ranges for two and three darts also hold totals that need fewer darts or can't be finished.
 * `drawAttempt` sorts those out.
 */
const TARGETS: Record<Category, number[]> = {
  1: FINISH.map(({ value }) => value),
  2: range(40, 110),
  3: range(100, 170),
};

export interface Attempt {
  target: number;
  cat: Category;
  route: string[];
  used: number;
  rem: number;
  /** Null while it is being thrown. */
  outcome: 'hit' | 'missed' | null;
}

/** Attempts and hits. */
type CheckoutTally = Record<Category, { a: number; h: number }>;

/** Empty when `most` darts cannot finish it. */
export function shortestRoute(rem: number, most: number): string[] {
  // Fewer darts are tried first, so the first route found is the shortest: 100 comes back in two
  // darts even when three are allowed.
  for (const darts of range(1, most)) {
    const route = find(rem, darts, FINISH);
    if (route) return route;
  }
  return [];
}

export function drawAttempt(random: Random): Attempt {
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)];
  const cat = pick(CATEGORIES) ?? 1;
  for (let draws = 1; ; draws++) {
    const target = pick(TARGETS[cat]) ?? 0;
    const route = shortestRoute(target, cat);
    // A target fits when its shortest route uses the whole category, so 40 is drawn again for two
    // darts. The last draw is taken as it is, fitting or not.
    if (route.length === cat || draws === MOST_DRAWS)
      return { target, cat, route, used: 0, rem: target, outcome: null };
  }
}

export function throwAt(attempt: Attempt, hit: Hit): Attempt {
  const used = attempt.used + 1;
  const rem = attempt.rem - points(hit);
  // This has to come before the next test, which would count a remainder of 0 as missed. Zero
  // alone isn't enough: from 72, T20 D6 is a hit but T20 S12 is not.
  if (rem === 0 && hit.multiplier === 2) return { ...attempt, used, rem, outcome: 'hit' };
  // Below 2 no double is left to throw. `rem` keeps its value from before this dart.
  if (rem <= 1) return { ...attempt, used, outcome: 'missed' };
  return { ...attempt, used, rem, outcome: used < attempt.cat ? null : 'missed' };
}

export function progressText({ target, cat, used, rem, outcome }: Attempt): string {
  if (outcome) return outcome === 'hit' ? '✓ CHECKOUT!' : `✗ missed · ${target}`;
  // The dart named is the one about to be thrown. What is left shows once something has been
  // scored, so not after an opening miss.
  return `Dart ${used + 1} of ${cat}${rem === target ? '' : `  ·  ${rem} left`}`;
}

export function readTally(stored: unknown): CheckoutTally {
  const read = (cat: Category) => {
    const { a, h } = recordOf(recordOf(stored)[cat]);
    // Both figures have to be numbers, or the category starts again from zero; the other two are
    // read regardless.
    return isFiniteNumber(a) && isFiniteNumber(h) ? { a, h } : { a: 0, h: 0 };
  };
  return { 1: read(1), 2: read(2), 3: read(3) };
}

/**
 * Adds an attempt whatever the outcome, so it should be called once, when the attempt is over. It
 * returns a new object, which is what makes the signal holding the tally notify its readers.
 */
export const tallied = (tally: CheckoutTally, { cat, outcome }: Attempt): CheckoutTally => ({
  ...tally,
  [cat]: { a: tally[cat].a + 1, h: tally[cat].h + (outcome === 'hit' ? 1 : 0) },
});

export function tallyText(tally: CheckoutTally): string {
  const attempts = sum(CATEGORIES.map((cat) => tally[cat].a));
  const hits = sum(CATEGORIES.map((cat) => tally[cat].h));
  const rates = CATEGORIES.map((cat) => `${cat}D ${percentOf(tally[cat].h, tally[cat].a)}`).join('  ');
  return `SESSION ${hits}/${attempts}${attempts ? `  ·  ${percentOf(hits, attempts)}` : ''}   ·   ${rates}`;
}
