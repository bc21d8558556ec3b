// What is photographed for the menus.
import { type Sprite, Vector3 } from 'three';
import { at } from '../../../../common/lists';
import type { Poster } from '../../../scene/lab-scene';
import type { Banker } from './banker';
import type { Box } from './boxes';
import { type Shot, shot } from './shots';

interface Cast {
  boxes: readonly Box[];
  banker: Banker;
  shine: Sprite;
  lay(box: Box, label: string, red: boolean): void;
  /** Puts the box in the light, and this picture around it. */
  feature(box: Box, framed: Shot): void;
  sparkle(where: Vector3): void;
  advance(seconds: number): void;
}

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
export function posePoster(kind: Poster, cast: Cast): void {
  const { boxes, banker, shine } = cast;
  for (const [number, label, red] of OPEN) cast.lay(at(boxes, number - 1), label, red);
  const star = at(boxes, STAR.box - 1);
  star.home = { at: STAR.at, size: STAR.size };
  star.rest();
  star.reveal(STAR.amount, true, true);
  banker.pickUp();
  shine.position.copy(STAR.at).add(new Vector3(0, 1.3, -0.8));
  shine.scale.setScalar(6.5);
  cast.feature(star, kind === 'card' ? SHOTS.card : SHOTS.hero);
  for (let step = 0; step < 20; step++) {
    shine.material.opacity = 0.5;
    if (step % 5 === 0) cast.sparkle(STAR.at);
    cast.advance(1 / 30);
  }
}
