// What is photographed for the menus.
import type { Object3D } from 'three';
import { COLOURS } from '../logic';
import type { PlacesScene } from '../scene';
import { LINE_Z } from './layout';

/** The target's own number, and the cannons go off. */
export function pose(scene: PlacesScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  scene.setTeams({ names: ['RED TEAM', 'BLUE TEAM', 'GREEN TEAM'], colors: [...COLOURS] });
  // The digits spell the target, as a hit needs, and the ranks fit it: 458 is 14 away and 530 is
  // 58.
  scene.setState({
    size: 3,
    team: 1,
    card: { round: 1, kind: 'closest', target: 472 },
    digits: [4, 7, 2],
    board: [
      { team: 0, value: 458, rank: 1 },
      { team: 2, value: 530, rank: 2 },
    ],
  });
  scene.advance(0.5);
  scene.rozoVi();
  // Stops the clock in the middle of the celebration, so the picture catches it under way.
  scene.advance(0.75);
  if (kind === 'logo') {
    const { troupe } = scene.cast;
    // Draws the row together for the narrower picture: an x of 1.75 becomes about 1.09. This
    // follows the last `advance`, so no step moves them back.
    for (const { position } of troupe) position.x *= 0.62;
    camera.from(0, 1.7, 5.6).towards(0, 1.4, LINE_Z);
    camera.snap();
    return troupe;
  }
  if (kind === 'card') camera.from(0, 2.3, 7.9).towards(0, 1.56, 0.3);
  else camera.from(0, 2.3, 8.6).towards(0, 2.05, 0.3);
  camera.snap();
  return undefined;
}
