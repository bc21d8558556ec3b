// What is photographed for the menus and for the 2D view.
import type { Object3D } from 'three';
import type { StackScene } from '../scene';
import { ORDER } from '../tower';

/**
 * Names in this list pose the foreman with an empty tower. Another name goes to `poseFall`, where
 * one that is neither `card`, `hero` nor `logo` gets the logo's camera but a falling tower.
 */
export const STILLS: readonly string[] = ['foreman', 'cheer'];

export function pose(scene: StackScene, name: string): Object3D[] | undefined {
  scene.play();
  return STILLS.includes(name) ? poseForeman(scene, name) : poseFall(scene, name);
}

function poseForeman(scene: StackScene, name: string): Object3D[] {
  const { foreman } = scene.cast;
  scene.setTower([], [], false);
  foreman.act(name === 'cheer' ? 'pump' : 'idle', 9);
  // The act is chosen before the clock is moved on, so the picture shows it half a second in.
  scene.advance(0.5);
  scene.camera.from(-3.6, 1.5, 7).towards(-3.6, 1, 1.9, 30);
  scene.camera.snap();
  return foreman.root;
}

function poseFall(scene: StackScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const { foreman, tower } = scene.cast;
  scene.setPlayer('#e63a2c');
  scene.setTower(
    ORDER.map(() => 5),
    [1, 5, 6],
    false,
  );
  tower.turn = kind === 'logo' ? 0 : -0.15;
  scene.advance(0.1);
  foreman.act('pump', 9);
  if (kind !== 'logo') {
    // Matches what a treble 20 does to a tower of fives: the column's five bricks go, then its
    // neighbours 5 and 1 lose one each.
    scene.hit(20, [[20, 5]], 'treble');
    scene.topple([
      {
        from: [20],
        off: [
          [5, 1],
          [1, 1],
        ],
      },
    ]);
    scene.advance(kind === 'card' ? 0.9 : 0.98);
  }
  if (kind === 'card') camera.from(-0.9, 2.7, 8.9).towards(-1.15, 0.85, 0, 37);
  else if (kind === 'hero') camera.from(0.2, 3.4, 10.2).towards(-0.2, 2.0, 0, 36);
  else camera.from(-3, 1.5, 7).towards(-3.6, 1.1, 1.9, 30);
  camera.snap();
  return kind === 'logo' ? foreman.root : undefined;
}
