// What is photographed for the menus.
import type { Object3D } from 'three';
import type { RadarScene } from '../scene';
import { scarf } from '../view';

/**
 * Seats 0, 1 and 2 take places 1, 0 and 3 of the scarf colours, as the null leaves scarf to its
 * own list. Seat 1 is the big gull, and pose relies on that when it feeds, cheers or returns a
 * bird.
 */
const GULLS = (['gull', 'big', 'chick'] as const).map((appetite, seat) => ({
  name: '',
  appetite,
  color: scarf(null, [1, 0, 3][seat] ?? 0),
}));
const FILLS = [0.55, 0.8, 0.35];

/** The big one is fed. */
export function pose(scene: RadarScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  scene.play(GULLS);
  const { board, gulls } = scene.cast;
  for (const [seat, gull] of gulls.entries()) gull.settle(FILLS[seat] ?? 0, false);
  board.show(20);
  // Only the logo returns objects, and it leaves before the feeding.
  if (kind === 'logo') {
    scene.celebrate(1);
    scene.advance(1.4);
    camera.from(0, 2.6, 7.4).towards(0, 2.5, 0);
    camera.snap();
    return gulls[1] ? [gulls[1].bird] : [];
  }
  scene.feed(1, { chips: 60, fill: 0.95 });
  scene.advance(0.95);
  if (kind === 'card') camera.from(0, 2.2, 7.9).towards(0, 1.75, 0);
  else camera.from(-0.2, 2.5, 9.2).towards(0, 2.2, 0);
  camera.snap();
  return undefined;
}
