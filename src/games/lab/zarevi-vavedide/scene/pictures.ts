// What is photographed for the menus and for the 2D view.
import type { Object3D } from 'three';
import type { CaveScene } from '../scene';
import { spot } from './layout';

export const STILLS: readonly string[] = ['asleep', 'awake', 'sneeze', 'winner'];

/**
 * Sets the scene up for one picture and returns the objects it is about, or undefined for 'card'
 * and 'hero', which frame the cave as a whole. An unknown name falls through to the sleeping
 * dragon.
 */
export function pose(scene: CaveScene, name: string): Object3D[] | undefined {
  if (name === 'winner') return poseWinner(scene);
  if (name !== 'card' && name !== 'hero') return poseDragon(scene, name);
  poseTheft(scene, name);
  return undefined;
}

/** Somebody has just reached for the one gem too many: he opens an eye. */
function poseTheft(scene: CaveScene, kind: 'card' | 'hero'): void {
  const { sneaker, sign } = scene.cast;
  scene.restore({ seat: 0, sack: 14, zone: [17, 3, 19], next: [], sign: ['', ''] });
  sneaker?.showTags(false);
  sign.visible = false;
  scene.advance(0.5);
  if (sneaker) {
    // Closer in than the usual 4.35, almost at the gems, which lie around 3.55.
    sneaker.stand(spot(3.75, 0.68 * Math.PI), 0.86 * Math.PI);
    sneaker.act('catch');
    sneaker.crouch = 0.14;
    sneaker.character.fwd = 0.35;
  }
  scene.advance(0.9);
  scene.camera.from(1.2, 4, 11.2).towards(0.9, kind === 'card' ? 0.3 : 1.4, 0.4, 37);
  scene.camera.snap();
}

/** The dragon alone on his gold. */
function poseDragon(scene: CaveScene, name: string): Object3D[] {
  const { dragon, heap } = scene.cast;
  scene.setup([{ name: '', color: '#ff4b3e' }]);
  scene.advance(0.3);
  if (name === 'awake' || name === 'sneeze') {
    dragon.wakeUp(0);
    scene.advance(0.9);
  }
  if (name === 'sneeze') {
    dragon.sneeze();
    // Stops about 1.03 s into the sneeze, just before the snap ends at 1.05, so the head is far
    // forward with lids shut and mouth open.
    scene.advance(1.03);
  }
  scene.camera.from(0, 5, 11.4).towards(0, 2, 0, 34);
  scene.camera.snap();
  return [dragon.figure, heap];
}

function poseWinner(scene: CaveScene): Object3D[] {
  const { sneaker } = scene.cast;
  scene.setup([{ name: '', color: '#ffc93c' }]);
  scene.celebrate(0);
  scene.advance(0.9);
  if (!sneaker) return [];
  sneaker.showTags(false);
  sneaker.character.ring.visible = false;
  // Read after the celebration has run, since the camera is aimed at wherever the figure then
  // stands.
  const { x, y, z } = sneaker.position;
  scene.camera.from(x, y + 2, z + 9).towards(x, y + 1.6, z, 30);
  scene.camera.snap();
  return [sneaker];
}
