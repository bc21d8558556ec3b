// What is photographed for the menus.
import { mulberry32 } from '../../../../common/random';
import { placeFleets, SEATS } from '../fleet';
import type { SeaScene, View } from '.';

const FLEETS = 5;
const BOLT_X = -34;
const VIEWS: Readonly<Record<'hero' | 'card', View>> = {
  hero: { from: [0.9, 4.1, 15.6], look: [0, 2.5, -1], fov: 42.5 },
  card: { from: [0.6, 5.0, 15.6], look: [0, -0.25, -1], fov: 43 },
};

/** The Kraken rises over a battle, before its lightning. */
export function pose(scene: SeaScene, kind: string): undefined {
  const { galleons, kraken, weather, begin, fire } = scene.cast;
  // Boats whose id divides by three stand one hit short of their hp, so they are as damaged as a
  // floating boat can be; the others are whole.
  const ships = placeFleets(mulberry32(FLEETS)).map((boat) => ({ ...boat, hits: boat.id % 3 ? 0 : boat.hp - 1 }));
  begin(ships, VIEWS[kind === 'card' ? 'card' : 'hero']);
  for (const galleon of galleons) galleon.cheer(9);
  kraken.pose(1);
  // Fixed steps, not the clock: 40 of 1/30 s give about 1.33 s before the guns fire, and 3 more
  // give 0.1 s after.
  for (let step = 0; step < 40; step++) scene.update(1 / 30);
  for (const seat of SEATS) fire(seat, ships);
  for (let step = 0; step < 3; step++) scene.update(1 / 30);
  weather.strike(0.28, BOLT_X);
  scene.update(0.02);
  // Cleared after the last update, so that no leftover shake tilts the picture.
  scene.camera.shake = 0;
  scene.camera.snap();
}
