// Traits bend a player's scatter, and with it the average: `k` scales it back to the one that is listed.
import { rounded } from '../../common/numbers';
import { textRandom } from '../../common/random';
import type { Traits } from '../../contract/launch';
import { avgOf, blankStats, soloLeg } from './simulate';

const LEGS = 240;
const ROUNDS = 11;

const kCache = new Map<string, number>();

function search(avg: number, traits: Partial<Traits>, key: string, legs: number): number {
  let [low, high] = [0.7, 1.4];
  for (let round = 0; round < ROUNDS; round++) {
    const k = (low + high) / 2;
    const random = textRandom(`cal|${key}`);
    const stats = blankStats();
    for (let leg = 0; leg < legs; leg++) soloLeg({ avg, traits, k }, random, null, stats);
    if (avgOf(stats) > avg) low = k;
    else high = k;
  }
  return rounded((low + high) / 2, 3);
}

/** Slow: some hundred thousand darts. The same on every device; the order of the traits' fields is part of the seed. */
export function calibrate(avg: number, traits: Partial<Traits> = {}, legs = LEGS): number {
  const key = `${avg.toFixed(1)}|${JSON.stringify(traits)}`;
  let k = kCache.get(key);
  if (k === undefined) {
    k = Object.values(traits).some(Boolean) ? search(avg, traits, key, legs) : 1;
    kCache.set(key, k);
  }
  return k;
}
