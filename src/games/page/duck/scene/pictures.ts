// What is photographed for the menus.
import { Flyer } from '../flock';
import type { MeadowScene } from '.';

function flyer(num: number, place: number, x: number, y: number, facing: number, flap: number): Flyer {
  const one = new Flyer(num, place);
  one.x = x;
  one.y = y;
  one.vy = 1;
  one.facing = facing;
  one.flap = flap;
  one.turnInS = 99;
  return one;
}

/** Ducks over the pond, and the dog laughing at whoever missed them. */
export function pose(scene: MeadowScene, kind: string): undefined {
  const { flock, hound } = scene.cast;
  flock.flyers = [flyer(20, 0, -5.2, 6.3, 1, 0.2), flyer(7, 2, 5.4, 6.8, -1, 0.3)];
  if (kind === 'hero') flock.flyers.push(flyer(18, 1, 0.4, 8, 1, 0.75));
  flock.dog = { mood: 'laughs', ducks: [], s: 1.62 };
  scene.update(0);
  // Above the game's name.
  if (kind === 'card') hound.position.y += 1.1;
}
