// What is photographed for the menus and for the 2D view.
import type { Object3D } from 'three';
import type { CourtScene } from '../scene';
import type { Side } from '../state';
import { HOME_X, signOf } from './layout';
import { SWINGS } from './swings';

/** Both players and Vudur in each pose. */
export const STILLS: readonly string[] = ['left', 'right', 'vudur'].flatMap((who) =>
  ['ready', 'hit', 'cheer', 'slump'].map((act) => `${who}-${act}`),
);

/**
 * A name such as `left-hit` splits at the hyphen and goes to posePlayer; one without, such as
 * `logo`, leaves `act` undefined and goes to poseSmash, which knows `logo`, `card` and a default
 * view.
 */
export function pose(scene: CourtScene, name: string): Object3D[] | undefined {
  const [who = '', act] = name.split('-');
  return act ? posePlayer(scene, who, act) : poseSmash(scene, name);
}

function poseSmash(scene: CourtScene, kind: string): Object3D[] | undefined {
  const { camera, cast } = scene;
  scene.play({
    solo: false,
    players: [
      { name: 'Ann', color: '#ffd633' },
      { name: 'Eva', color: '#ff4b3e' },
    ],
  });
  scene.await(1, { width: 1, labels: [20], aim: 0.2 });
  scene.advance(0.5);
  scene.return(1, 1, { width: 3, labels: [17, 3, 19], aim: 0.6 });
  // Stops the clock just after contact, so the ball has barely left the strings for the logo and
  // is a little further on for the others. Its position below must be read after this.
  scene.advance(SWINGS.forehand.contactS + (kind === 'logo' ? 0.03 : 0.1));
  const { x, y, z } = cast.ball.at;
  if (kind === 'logo') camera.from(x - 0.6, y + 0.1, z + 3).towards(x, y, z, 30);
  else if (kind === 'card') camera.from(2.7, 1.25, 4.9).towards(4.45, 0.85, 0.2, 41);
  else camera.from(2.5, 1.2, 4.5).towards(4.35, 1.45, 0.2, 39);
  camera.snap();
  // They would hide her face.
  cast.sparks.visible = false;
  return kind === 'logo' ? [cast.ball.body] : undefined;
}

function posePlayer(scene: CourtScene, who: string, act: string): Object3D[] {
  const { players, vudur } = scene.cast;
  // Whoever is not `left` gets side 1, so a picture of Vudur also poses the player on the right,
  // though only Vudur is returned.
  const side: Side = who === 'left' ? 0 : 1;
  const solo = who === 'vudur';
  const plain = { name: '', color: '#ffffff' };
  scene.play({ solo, players: [plain, plain] });
  const player = players[side];
  if (player.character) player.character.ring.visible = false;
  if (act === 'ready') player.feel('ready');
  else if (act === 'cheer') player.feel('party');
  else if (act === 'slump') player.feel('slump');
  // The mood comes first and then a whole second passes, because crouch and lean ease in over
  // several frames. A hit starts only from that settled stance.
  scene.advance(1);
  if (act === 'hit') {
    player.swing('forehand');
    vudur.fire();
    scene.advance(SWINGS.forehand.contactS + 0.03);
  } else if (solo && act === 'cheer') {
    vudur.hop(1);
    scene.advance(0.2);
  } else if (solo && act === 'slump') {
    vudur.breakDown();
    scene.advance(1.6);
  }
  const x = signOf(side) * HOME_X;
  scene.camera.from(x, 1.9, 10).towards(x, 1.5, 0, 30);
  scene.camera.snap();
  return [solo ? vudur : player];
}
