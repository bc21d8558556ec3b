// What is photographed for the menus.
import type { Object3D } from 'three';
import type { ShipScene } from '../scene';
import { SHIP_Z } from './layout';

const CREW = ['#ff4b3e', '#3d7cff', '#ffd400', '#3ddc84', '#ff7a1a', '#c77dff'];
/**
 * The seat that stands up at the pump, counted from 0.
 */
const PUMPS = 3;

/**
 * Players and game state come first, then 1.2 seconds pass so that the new looks can take hold,
 * and the camera snaps last. Only a logo names the objects to picture; other kinds answer
 * undefined.
 */
export function pose(scene: ShipScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  scene.setPlayers(CREW.map((color) => ({ name: '', color })));
  scene.restore({ puffs: 74, target: 100, sits: null, up: PUMPS });
  const { kids, ship, leak } = scene.cast;
  for (const { character, seat } of kids) if (seat !== PUMPS) character.party = seat % 2 === 0;
  ship.look(kind === 'logo' ? 'calm' : 'worried');
  if (kind !== 'logo') leak(1);
  scene.advance(1.2);
  if (kind === 'logo') camera.from(0, 4.6, 12).towards(0, 5.1, SHIP_Z, 40);
  else if (kind === 'card') camera.from(0, 2.7, 15.4).towards(0, 3, SHIP_Z, 50);
  else camera.from(0.4, 2.2, 13).towards(0.2, 4.6, SHIP_Z, 47);
  camera.snap();
  return kind === 'logo' ? [ship.craft] : undefined;
}
