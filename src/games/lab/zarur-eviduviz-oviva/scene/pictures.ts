// What is photographed for the menus.
import type { Object3D } from 'three';
import { COLOURS, makeQ } from '../logic';
import type { MountainScene } from '../scene';
import { missingAt } from '../view';

/** Four goats near the top, one of them in mid-leap. */
export function pose(scene: MountainScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const { text, fact } = makeQ(7, 6, 'mul');
  scene.play({ colors: COLOURS.slice(0, 4), height: 20 });
  // Follows play, which puts the goats back at the foot.
  scene.setState({ ledges: [15, 13, 17, 14], flag: null });
  const { goat, sign } = scene.cast;
  sign.show(fact, missingAt(text));
  // The logo returns before the leap below is started, and is the only kind that answers with an
  // object.
  if (kind === 'logo') {
    if (!goat) return undefined;
    scene.advance(0.5);
    const { x, y, z } = goat.position;
    camera.from(x, y + 1.6, z + 9).towards(x, y + 1.5, z, 30);
    camera.snap();
    return [goat];
  }
  // Team 1 leaves ledge 13, set above. Advancing by just 0.6 seconds catches it on the way to 16.
  scene.climb(1, 16, 'got');
  scene.advance(0.6);
  if (kind === 'card') camera.from(1.5, 10.6, 22.5).towards(0, 8.9, 0, 42);
  else camera.from(1.5, 10.6, 22.5).towards(0, 11.1, 0, 35);
  camera.snap();
  return undefined;
}
