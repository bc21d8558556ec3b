// What is photographed for the menus.
import { Vector3 } from 'three';
import { at } from '../../../../common/lists';
import type { StealStudio } from '.';
import { shot } from './shots';

const OPEN = [
  [2, '£500', false],
  [8, '£75,000', true],
  [14, '10p', false],
  [19, '£1,000', true],
] as const;
const STAR = { box: 7, amount: '£250,000', at: new Vector3(-0.5, 1.5, 5.2), size: 1.9 };
const SHOTS = {
  card: shot([0.9, 3.4, 14], [1.1, 1.25, 3], 8.4, 5.2),
  hero: shot([0.9, 3.4, 14], [0.9, 2.75, 3], 9.6, 5.2),
};

/** The great amount comes out, and the banker hears of it. */
export function pose(scene: StealStudio, kind: string): undefined {
  scene.lobby();
  const { boxes, banker, shine, lay, feature, sparkle } = scene.cast;
  // Boxes count from 1 and the list from 0, so box 2 is found at index 1.
  for (const [number, label, red] of OPEN) lay(at(boxes, number - 1), label, red);
  const star = at(boxes, STAR.box - 1);
  star.home = { at: STAR.at, size: STAR.size };
  star.rest();
  star.reveal(STAR.amount, true, true);
  banker.pickUp();
  shine.position.copy(STAR.at).add(new Vector3(0, 1.3, -0.8));
  shine.scale.setScalar(6.5);
  // Any kind other than 'card' gets the hero shot.
  feature(star, kind === 'card' ? SHOTS.card : SHOTS.hero);
  // Runs the scene for two thirds of a second, 20 steps of 1/30 s, before the picture. Sparkles
  // start at steps 0, 5, 10 and 15, so they are of different ages at the end.
  for (let step = 0; step < 20; step++) {
    shine.material.opacity = 0.5;
    if (step % 5 === 0) sparkle(STAR.at);
    scene.update(1 / 30);
  }
  scene.camera.snap();
}
