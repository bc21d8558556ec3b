// What is photographed for the menus.
import { seededRandom } from '../../../scene/easing';
import { Paint } from '../paint';
import { type Balloon, UNIT } from '../sky';
import type { Seat } from '../state';
import type { BalloonScene } from '.';

type Spot = readonly [x: number, y: number, z: number];

const VIEWS: Readonly<Record<'hero' | 'card', { from: Spot; look: Spot }>> = {
  hero: { from: [-2.2, -0.9, 9], look: [0.1, 0.05, 0] },
  card: { from: [-2.2, -1.2, 10.4], look: [0.1, -0.6, 0] },
};
/**
 * Places and radii are in scene units, and `pose` multiplies them by UNIT for the paint.
 */
const SPLATS: readonly (readonly [seat: Seat, x: number, y: number, radius: number])[] = [
  [0, -1, 0.75, 0.85],
  [0, 1.3, 0.9, 0.7],
  [1, 0.45, -0.1, 1.15],
  [1, -0.7, -1.15, 0.7],
  [0, 0.45, -1.4, 0.45],
  [1, -1.35, 0.75, 0.3],
];
/**
 * The first is the balloon that is hit, so keep it at the top. Only x and y are scaled by UNIT,
 * while height and size are used as they stand.
 */
const BALLOONS: readonly (readonly [owner: Balloon['owner'], x: number, y: number, height: number, size: number])[] = [
  [0, 0.35, 0.1, 0.9, 1.2],
  ['gold', 1.25, 1.05, 0.9, 1.35],
  [1, -1.5, 1.2, 1.2, 1.3],
  [0, -1.55, -0.75, 1.5, 1.35],
  [1, 1.75, -0.7, 1.1, 1.25],
  [0, 2.6, 0.4, 0.8, 1.2],
  [1, -2.9, 0.1, 0.6, 1.3],
  [0, -3.4, 1.5, 0.2, 1.1],
  [1, 3.5, 1.5, 0.2, 1.1],
];

/** A match in full swing, with a balloon that has just been hit. */
export function pose(scene: BalloonScene, kind: string): undefined {
  const { camera } = scene;
  const { studio } = scene.cast;
  // A fixed seed gives the splats the same seeds each time, so that they don't differ from one
  // picture to the next.
  const random = seededRandom(23);
  const paint = (studio.paint = new Paint(random));
  for (const [seat, x, y, radius] of SPLATS) {
    const splat = { seat, centre: { x: x * UNIT, y: y * UNIT }, radius: radius * UNIT, seconds: 0 };
    paint.throwSplat({ ...splat, seed: Math.floor(1e6 * random()) });
    paint.settle();
  }
  const [hit, ...others] = BALLOONS.map(
    ([owner, x, y, height, size], id): Balloon => ({
      id,
      owner,
      x: x * UNIT,
      y: y * UNIT,
      height,
      size,
      speed: 0,
      sway: 2.3 * id,
    }),
  );
  // The hit balloon is left out, as `tear` keeps and draws it by itself.
  studio.sky.balloons = others;
  studio.sky.wind = 0.12;
  if (hit) {
    const pop = {
      type: 'pop',
      seat: 0,
      kind: 'mega',
      number: 20,
      balloon: hit.id,
      radius: 1.3,
      flightMs: 130,
    } as const;
    scene.tear(hit, pop);
    scene.splat(hit, pop);
  }
  // Three steps make 0.1 s, less than the 0.12 s of a tear and the 0.13 s of the flight. The
  // balloon is thus caught while tearing, with its paint still in the air.
  for (let step = 0; step < 3; step++) scene.update(1 / 30);
  const { from, look } = VIEWS[kind === 'card' ? 'card' : 'hero'];
  // From here on the order matters: `tear` and `splat` have jolted the camera, and each animated
  // step aims it anew, so the view has to be set after them.
  camera.shake = 0;
  camera.from(...from).towards(...look);
  camera.snap();
}
