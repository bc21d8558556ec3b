// What is photographed for the menus.
import { type Object3D, Vector3 } from 'three';
import type { PostScene } from '../scene';
import { grounded } from './layout';

/** Down the hill comes the postie, and the geese are not done with him. */
export function pose(scene: PostScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  // The players come first, since the cast read below must hold the two vans that are posed.
  scene.setPlayers(2);
  const { vans, postman, geese, confetti, party } = scene.cast;
  const [red, blue] = vans;
  if (kind === 'logo') {
    red?.stand(new Vector3(0, 0, 5), 0.7);
    camera.from(0, 2.4, 10).towards(0, 0.55, 5, 16);
    camera.snap();
    return red ? [red] : [];
  }
  red?.stand(new Vector3(-1.62, 0, 1.5), 0.42);
  blue?.stand(new Vector3(1.75, 0, 1.35), -0.4);
  postman.stand(grounded(new Vector3(0.1, 0, 2.5)));
  if (postman.actor) {
    // The run takes 1.2 seconds, but the two advances below add up to only 0.7, so the picture
    // catches him on the way.
    postman.actor.run(grounded(new Vector3(0.35, 0, 4.7)), { seconds: 1.2 });
    postman.actor.character.flailT = 9;
  }
  for (const [at, goose] of geese.entries()) {
    goose.stand(new Vector3([-0.75, 1.2, 2][at], 0, [3.3, 3.15, 2.2][at]), [0.5, -0.45, -0.5][at]);
    goose.angry = true;
  }
  party();
  scene.advance(0.56);
  // Fired between the two advances, so the confetti has had just 0.14 seconds to spread when the
  // picture is taken.
  confetti.cannon(new Vector3(0.2, 2, 3.4), new Vector3(0, 0.8, -0.2), 30, { speed: 3.4, spread: 2 });
  scene.advance(0.14);
  if (kind === 'card') camera.from(0.9, 3, 8.6).towards(0.15, 0.85, 1, 44);
  else camera.from(0.9, 2.8, 8.3).towards(0.2, 1.85, 1, 42);
  camera.snap();
  return undefined;
}
