import type { Surroundings } from './surroundings';

const SCREENSHOT_SEED = 20_261_226;

/** `played`: the page holds a game already. `carried`: the new game takes something over from it. */
export function gameSeed(around: Surroundings, played: boolean, carried: boolean): number {
  if (around.shot !== null) return SCREENSHOT_SEED;
  // A rematch starts inside a dart, whose draws the host tapes for the other app. The clock would differ there.
  if (around.online() && played) return Math.floor(Math.random() * 2 ** 32);
  const shared = carried ? 0 : around.hostSeed();
  return (shared || Date.now() ^ Math.floor(Math.random() * 1e9)) >>> 0;
}
