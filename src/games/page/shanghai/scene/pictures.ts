// What is photographed for the menus.
import { begin } from '../logic';
import type { ValleyScene } from '.';

/**
 * Just under 1, the hour at which `Sky` swaps the sinking sun for the rising moon.
 */
const HOUR = 0.98;
type Spot = readonly [x: number, y: number, z: number];

interface Picture {
  stones: readonly number[];
  from: Spot;
  look: Spot;
  fov: number;
}

const PICTURES: Readonly<Record<'hero' | 'card', Picture>> = {
  hero: { stones: [24, 49, 45, 52, 79], from: [-3, 10, 26], look: [1, 8.2, -14], fov: 46 },
  card: { stones: [42, 49, 55, 70, 97], from: [-3, 8.5, 22], look: [1, 2.6, -14], fov: 53 },
};

/** Lanterns on their way to the temple, as the sun goes down. */
export function pose(scene: ValleyScene, kind: string): undefined {
  // Any kind but 'card' gets the hero picture.
  const { stones, from, look, fov } = PICTURES[kind === 'card' ? 'card' : 'hero'];
  // The stones' numbers serve as names, one for each player wanted.
  const { state } = begin(stones.map(String));
  scene.restore({ ...state, players: state.players.map((player, seat) => ({ ...player, stone: stones[seat] ?? 0 })) });
  const { daylight, lanterns } = scene.cast;
  for (const lantern of lanterns) lantern.nameless = true;
  daylight.target = HOUR;
  // 180 steps of a thirtieth make six seconds of scene time, run through before the camera is
  // placed.
  for (let step = 0; step < 180; step++) scene.update(1 / 30);
  scene.camera.from(...from).towards(...look, fov);
  scene.camera.snap();
}
