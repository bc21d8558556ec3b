// What is photographed for the menus.
import { type LavaMap, PERMANENT, type Seat } from '../state';
import type { LavaScene } from '.';

const burns = (owner: Seat, left = PERMANENT) => ({ owner, left });

/** Late in a close game. */
const LATE: LavaMap = {
  20: burns(0),
  1: burns(0),
  13: burns(0, 2),
  5: burns(0, 3),
  16: burns(1),
  7: burns(1),
  2: burns(1, 2),
  15: burns(1),
  9: burns(0, 2),
  3: burns(1, 3),
};

/** The volcano goes off. */
export function pose(scene: LavaScene, kind: string): undefined {
  // The order matters: set the board, let it settle, erupt, stop part way, then place the camera.
  const { camera } = scene;
  const { platforms, burn, erupt, dim } = scene.cast;
  burn(LATE);
  for (const [seat, lives] of [2, 3].entries()) platforms[seat]?.show(lives, seat === 0, 'stands');
  // Runs 120 steps of 1/30, four seconds of scene time, before the eruption starts; the 22 steps
  // after it stop about 0.73 seconds in.
  for (let step = 0; step < 120; step++) scene.update(1 / 30);
  erupt();
  for (let step = 0; step < 22; step++) scene.update(1 / 30);
  dim();
  // Clears the shake left by the eruption before the view is set.
  camera.shake = 0;
  if (kind === 'card') camera.from(-2.4, 2.2, 11.6).towards(0, 2.7, 0);
  else camera.from(-2.6, 2.1, 11.6).towards(0, 3.5, 0);
  camera.snap();
}
