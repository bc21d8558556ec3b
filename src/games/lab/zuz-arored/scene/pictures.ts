// What is photographed for the menus.
import type { Object3D } from 'three';
import type { JunctionScene } from '../scene';

/** An express under green signals, with all steam on. */
export function pose(scene: JunctionScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  scene.setPlayers({ names: ['ANN', 'BEN', 'CAT'], miles: [24, 19, 17] });
  scene.restore({ active: 0, line: 20, closed: 18, sectionMiles: 6, miles: [24, 19, 17] });
  scene.signal = () => 20;
  const { train, box } = scene.cast;
  // Without a train there is nothing to pose, and the camera keeps its place.
  if (!train) return undefined;
  train.plumeS = 9;
  train.flare = 1;
  train.cheer(9);
  box.act('wave');
  // The wave, the cheer and the steam are set first, so this step of 1.4 already runs with them.
  scene.advance(1.4);
  if (kind === 'logo') {
    camera.from(5, 3.6, 11).towards(0, 1.7, 0, 30);
    camera.snap();
    train.putOutLamps();
    // Only the logo returns objects; for the other kinds the result is undefined.
    return [train];
  }
  if (kind === 'card') camera.from(2.6, 4.9, 13.4).towards(0.5, 0.8, -1, 55);
  else camera.from(2.8, 4.8, 13.2).towards(0, 2.9, -2, 42);
  camera.snap();
  return undefined;
}
