// What is photographed for the menus.
import { type Object3D, Vector3 } from 'three';
import type { BeaconScene } from '../scene';
import { SEAL } from './layout';

/** Fireworks over the boats that are home, and a keeper who cheers. */
export function pose(scene: BeaconScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const { board, effects, skipper, sparks, tower } = scene.cast;
  scene.setTeams(['#ff5a5a', '#3fa9ff', '#ffd23f', '#4ade80']);
  scene.setState({ total: 88, boats: 3, medal: 'silver' });
  skipper.act('cheer', 9);
  scene.advance(0.4);
  tower.flare = 0.35;
  if (kind === 'logo') {
    skipper.stand(SEAL);
    camera.from(-2.4, 2.6, 11.6).towards(-3.35, 2.1, 7, 34);
    camera.snap();
    return [skipper];
  }
  sparks.send(3, { color: '#ff5a5a', seconds: 0.9, size: 1.3, lands: () => {} });
  scene.advance(0.6);
  for (const [x, y, color] of [
    [5, 11, '#ffd05a'],
    [12, 13.5, '#ff86b8'],
    [18.5, 10.5, '#7cc8ff'],
  ] as const) {
    effects.firework(new Vector3(x, y, -30), color, '#fff0cf', 80);
  }
  scene.advance(0.5);
  board.visible = false;
  skipper.stand(SEAL);
  if (kind === 'card') camera.from(-0.4, 3.2, 13.2).towards(0.4, 1.9, -4, 50);
  // The set-up screen shows its middle alone.
  else camera.from(-3.4, 3.9, 14.2).towards(-2.9, 3.7, -4, 44);
  camera.snap();
  return undefined;
}
