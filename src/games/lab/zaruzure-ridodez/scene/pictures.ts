// What is photographed for the menus.
import type { Object3D } from 'three';
import type { StockingScene } from '../scene';
import type { Treat } from '../state';

const OWNERS = ['Maya', 'Tom', 'Priya', 'Joe'].map((name) => ({ name, size: 4 as const }));
/**
 * One list of treats for each seat. Its length also decides how many owners are seated.
 */
const FILLED: Readonly<Record<'card' | 'hero', readonly (readonly Treat[])[]>> = {
  card: [
    [0, 1, 3],
    [0, 1, 2, 4],
    [1, 4, 3],
  ],
  hero: [
    [0, 1, 3],
    [2, 4],
    [0, 1, 2, 3],
    [1, 4, 3],
  ],
};

/** On the card a cracker has just snapped; on the hero a star fills a stocking. */
export function pose(scene: StockingScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const { elves, wreath } = scene.cast;
  // The logo takes the hero's stockings too, as it is any kind but the card.
  const stockings = FILLED[kind === 'card' ? 'card' : 'hero'];
  scene.setPlayers(OWNERS.slice(0, stockings.length));
  scene.play();
  for (const [seat, treats] of stockings.entries()) scene.setStocking(seat, treats);
  scene.advance(1.2);
  // Leaves before the camera is set and hands back the wreath alone.
  if (kind === 'logo') return [wreath];
  if (kind === 'card') {
    scene.cracker(1, 3, { setup: '', punchline: '' }, 1);
    scene.advance(3.15);
    camera.from(0, 2.2, 7.3).towards(0, 1.25, 0);
  } else {
    for (const elf of elves) elf.act('pump');
    scene.star(2, 25, true, 4);
    scene.inItGoes(0, 9, 2);
    scene.advance(0.7);
    camera.from(0, 3.05, 8.6).towards(0, 3, 0);
  }
  // Comes after the last advance, so that no shake from the moments played above is left in the
  // picture.
  camera.shake = 0;
  camera.snap();
  return undefined;
}
