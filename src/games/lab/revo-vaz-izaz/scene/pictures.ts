// What is photographed for the menus.
import type { Object3D } from 'three';
import type { VudaScene } from '../scene';
import { SAMPLE } from './signs';

const FOREVER_S = 1e9;

/** The last tray of an order is on its way into the box. */
export function pose(scene: VudaScene, kind: string): Object3D[] | undefined {
  const { camera, cast } = scene;
  const { baker } = cast;
  scene.setTeams({ names: ['Order'], colors: [] });
  scene.setState({ team: 0, order: SAMPLE, revealed: true, trays: [[5, 2]], total: 10 });
  scene.advance(2);
  if (baker) baker.character.cheerT = FOREVER_S;
  if (kind === 'logo') {
    scene.advance(0.4);
    camera.from(-1.7, 2.2, 3).towards(-1.8, 1.85, -0.6);
    camera.snap();
    return baker ? [baker] : [];
  }
  scene.trayIn(5, 1, { total: 15, reveal: false, hand: false });
  if (baker) baker.character.cheerT = FOREVER_S;
  scene.advance(0.74);
  // The card's lower third is for the game's name.
  if (kind === 'card') camera.from(0.1, 2.4, 6.9).towards(0.1, 1.4, 0);
  else camera.from(0.1, 2.5, 6.5).towards(0.1, 1.9, 0);
  camera.snap();
  return undefined;
}
