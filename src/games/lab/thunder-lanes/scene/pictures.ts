// What is photographed for the menus.
import type { Object3D } from 'three';
import { ALL } from '../pins';
import type { LanesScene } from '../scene';

const BLUE = '#2f7dff';

/** A strike, as the ball goes through. */
export function pose(scene: LanesScene, kind: string): Object3D[] | undefined {
  const { camera, cast } = scene;
  const { ball, effects, rack } = cast;
  scene.play();
  scene.setPinNumbers(false);
  scene.setColor(BLUE);
  if (kind === 'logo') {
    scene.advance(1);
    ball.set(0.62, -4.1);
    camera.from(0, 0.75, 1.6).towards(0, 0.52, -5, 26);
    camera.snap();
    // Only the logo names objects, the pins and the ball; for the other kinds the answer is
    // undefined.
    return [rack.bodies, ball.body];
  }
  scene.roll(1, ALL, false);
  scene.frameResult('strike');
  if (kind === 'card') {
    // The thunder goes off 1.38 s after the roll begins and gets another 0.1 s, so the card shows
    // the moment at 1.48 s.
    scene.advance(1.38);
    effects.thunder(0);
    scene.advance(0.1);
    camera.from(0.5, 0.86, -2).towards(0.06, 0.48, -5.4, 37);
  } else {
    scene.advance(1.9);
    camera.from(0.9, 1.3, 3.4).towards(-0.4, 1, -4.4, 32);
  }
  camera.snap();
  effects.glare = 0;
  scene.update(0);
  return undefined;
}
