// What is photographed for the menus.
import type { Object3D } from 'three';
import type { OrchardScene } from '../scene';
import { chase } from './chase';

/** On the far side of the pond, the goose right behind the gardener. */
export function pose(scene: OrchardScene, kind: string): Object3D[] | undefined {
  const { cast, camera } = scene;
  const { bushes, effects, gardener, runner } = cast;
  scene.setPlayers([{ name: '', color: '#ff4b3e', wellies: true, total: 0 }]);
  scene.lobby();
  cast.rest();
  gardener.basket.load = 20;
  gardener.stand(0.2 - Math.PI);
  const bush = bushes.of(16);
  if (bush) chase(cast, bush, { keep: 14, lobby: true, lapS: 4.2, honks() {}, flaps() {} });
  scene.advance(2.1);
  effects.spill(gardener.basket.position, 9);
  scene.advance(0.55);
  effects.feathers(runner.position.x + 0.6, 1.6, runner.position.z, 9);
  effects.update(0.2);
  // Both show more of their faces than the way they run.
  gardener.move(gardener.angle + 0.001, gardener.out, 0);
  gardener.character.yaw += 0.45;
  gardener.update(0, scene.t);
  runner.yaw += 0.95;
  runner.update(0, scene.t);
  if (kind === 'card') camera.from(1, 2.9, 3).towards(1.45, 0.5, -3.4);
  else camera.from(1, 2.5, 3).towards(1.45, 1, -3.4);
  camera.snap();
  return kind === 'logo' ? [gardener, runner.body] : undefined;
}
