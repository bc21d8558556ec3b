/*
 * Builds the 3D meadow once, then on each frame steps the flock and copies its state onto the
 * birds, the dog and the effects. The flock owns the play: the scene gives it the width in view
 * and a handler for hits, and reads the rest back. Within a frame the flock moves first, so that
 * what is drawn after it belongs to the same moment. The calls shot, celebrate and clear come from
 * outside and touch the camera, the family and the particles, not the flock. All random layout
 * comes from fixed seeds.
 */
import {
  CircleGeometry,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { Clouds, hills } from '../../../scene/countryside/land';
import { grass, type Spot, trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { WEAK } from '../../../scene/device';
import { lerp, randomAround, randomIn, seededRandom } from '../../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { keyLight } from '../../../scene/lights';
import { painted, Wind } from '../../../scene/loft';
import { tex, withStops } from '../../../scene/painting';
import { PiecePool } from '../../../scene/pieces';
import { PuffPool } from '../../../scene/puffs';
import { FEATHERS, type Flock, type Flyer } from '../flock';
import { Bird } from './bird';
import { Family } from './family';
import { Hound } from './hound';

/**
 * Shared by the haze and the foot of the sky dome, so that distant hills fade into the colour
 * behind them.
 */
const HORIZON = '#d9eef2';
const SETTING: Setting = {
  exposure: 1.08,
  haze: HORIZON,
  fog: { near: 40, far: 120 },
  lens: { fov: 50, near: 0.5, far: 220, rate: 4, minAspect: 0 },
};
/**
 * The distance z also enters the width given to the flock in animate, so moving the eye changes
 * how far ducks may fly.
 */
const EYE = { y: 2.2, z: 14, looksAtY: 4 };
/**
 * Must reach the highest place plus FEATHERS.length, the index #draw uses for a spare.
 */
const MOST_BIRDS = 6;
const PAPER = ['#f2c14e', '#ffffff', '#ff6b5a', '#3ddc84', '#3f9fe0'];
/**
 * Where the key light stands, on the viewer's side, so it lights what faces the camera. The sun in
 * the sky is placed separately, at z -60.
 */
const SUN = new Vector3(-14, 20, 16);

/** Where plants stand: scattered over a strip of the meadow. */
function scattered(count: number, halfWidth: number, near: number, far: number, size: number, seed: number): Spot[] {
  // The width is cut into equal slots with one plant in each, which avoids clumps and bare
  // stretches. With count 10 and halfWidth 46, a slot is 9.2 wide and the first plant lands
  // between -36.8 and -29.44. The factor 0.8 keeps a fifth of a slot free between neighbours.
  // Adding or reordering calls of random changes the whole layout of a seed.
  const random = seededRandom(seed);
  return range(1, count).map((place) => ({
    x: lerp(-halfWidth, halfWidth, (place + 0.8 * random()) / count),
    z: lerp(near, far, random()),
    size: size * lerp(0.7, 1.25, random()),
  }));
}

function meadow(): Mesh[] {
  const ground = new Mesh(
    painted(new PlaneGeometry(260, 160, 1, 12).rotateX(-Math.PI / 2), '#7cb342'),
    new MeshLambertMaterial({ color: '#86bb4c' }),
  );
  // The plane is 160 deep, so it runs from z -140 to 20, past the eye at 14.
  ground.position.z = -60;
  ground.receiveShadow = true;
  const water = tex(256, 256, (pen, width, height) => {
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, '#bfe6f0'],
      [0.45, '#6fbfe0'],
      [1, '#2f86b8'],
    ]);
    pen.fillRect(0, 0, width, height);
    const random = seededRandom(9);
    pen.fillStyle = 'rgba(255, 255, 255, 0.35)';
    for (let ripple = 0; ripple < 70; ripple++) {
      pen.fillRect(random() * width, random() * height, 6 + 26 * random(), 1.2);
    }
  });
  // A flat disc of radius 1 stretched to half-axes of 17 and 8, so the water reaches from x -16 to
  // 18 and from z -12 to 4.
  const pond = new Mesh(
    new CircleGeometry(1, 48).rotateX(-Math.PI / 2).scale(17, 1, 8),
    new MeshBasicMaterial({ map: water }),
  );
  pond.position.set(1, 0.03, -4);
  const shore = new Mesh(
    new CircleGeometry(1, 48).rotateX(-Math.PI / 2).scale(17.8, 1, 8.7),
    new MeshLambertMaterial({ color: '#c9b27a' }),
  );
  // The small steps in height, 0 for the ground, 0.015 here and 0.03 for the pond, keep the flat
  // layers from flickering through each other. The shore shows as a rim 0.7 to 0.8 wide.
  shore.position.set(1, 0.015, -4);
  return [ground, shore, pond];
}

export class MeadowScene extends GameScene<Record<never, never>> {
  readonly #wind = new Wind();
  readonly #clouds: Clouds;
  readonly #birds: Bird[];
  /**
   * The number last put on each bird, by index in #birds. An unset entry differs from any number,
   * so a bird's first use paints it.
   */
  readonly #painted: (number | null)[] = [];
  readonly #hound = new Hound();
  readonly #family = new Family();
  readonly #puffs = new PuffPool(60);
  readonly #feathers: PiecePool;
  readonly #paper = new Confetti(140, { colors: PAPER, size: { width: 0.16, height: 0.28 } });

  constructor(
    stage: Stage<Record<never, never>>,
    private readonly flock: Flock,
  ) {
    super(stage);
    // One generator is handed on to the clouds, trees and grasses in turn, so the order of these
    // calls can affect the look.
    const random = seededRandom(5);
    const sky = skyDome({
      zenith: '#3f9fe0',
      middle: '#8fd0f2',
      horizon: HORIZON,
      sun: '#fff2c8',
      sunAt: new Vector3(-30, 34, -60),
    });
    this.#clouds = new Clouds(7, { halfWidth: 60, low: 15, high: 30, near: -45, far: -70 }, random);
    const key = keyLight({
      color: '#fff3d6',
      intensity: 2.6,
      position: SUN,
      reach: { x: 12, y: 10 },
      shadowTexels: 1024,
    });
    const far = hills([
      { x: -44, z: -84, width: 76, height: 13, colours: ['#a9cf9b', '#bcdca8'] },
      { x: 30, z: -92, width: 100, height: 16, colours: ['#a4cfa6', '#b9dfb4'] },
      { x: -8, z: -66, width: 62, height: 7.5, colours: ['#8fc277', '#a9d386'] },
      { x: 48, z: -62, width: 58, height: 9, colours: ['#86bb66', '#a3cf7b'] },
      { x: -52, z: -52, width: 46, height: 7, colours: ['#7db258', '#98c76b'] },
    ]);
    const woods = trees(
      'round',
      [...scattered(9, 34, -20, -34, 2.6, 3), ...scattered(7, 16, -16, -18, 1.5, 8).filter(({ x }) => Math.abs(x) > 8)],
      ['#4f9a3c', '#86bd45'],
      random,
    );
    const pines = trees('pine', scattered(10, 46, -30, -46, 3.2, 14), ['#2f7d54', '#57a35e'], random);
    const reeds = grass(scattered(260, 15, 5.2, 7.4, 1.25, 21), ['#5f9c33', '#a9cf52'], this.#wind, random);
    const banks = grass(
      scattered(150, 20, -13, 3.9, 0.7, 33).filter(this.#dry),
      ['#6fa83a', '#a4cc58'],
      this.#wind,
      random,
    );
    this.#birds = range(0, MOST_BIRDS - 1).map((place) => new Bird(place));
    // Stands at z 4.2, behind the reeds that start at 5.2. The height lasts until the first
    // follow, which sets y itself.
    this.#hound.position.set(0, -4, 4.2);
    this.#feathers = new PiecePool(
      new PlaneGeometry(0.34, 0.12),
      new MeshLambertMaterial({ side: 2 }),
      64,
      ({ velocity, rotation }, dt) => {
        // Drag by exp keeps the slowing the same at different frame rates: about 11% of the speed
        // is left after a second. Together with the pull of 1.6 the fall settles near 0.73.
        velocity.multiplyScalar(Math.exp(-2.2 * dt)).y -= 1.6 * dt;
        velocity.x += Math.sin(rotation.z * 2) * 1.5 * dt;
      },
    );
    this.world.add(
      sky,
      this.#clouds,
      far,
      ...meadow(),
      woods,
      pines,
      banks,
      reeds,
      new HemisphereLight('#dff2ff', '#7a9a48', 1.5),
      key,
      ...this.#birds,
      this.#hound,
      this.#family,
      this.#feathers,
      this.#paper,
      this.#puffs,
    );
    flock.onHit = (flyer) => this.#burst(flyer);
  }

  shot(): void {
    this.camera.jolt(0.35);
    this.#family.dive();
    this.#puffs.puff(new Vector3(0, 0.4, 10.5), 7, {
      color: '#f4f1ea',
      speed: 1.6,
      size: 0.9,
      lifeS: 1.1,
      opacity: 0.5,
      up: 1.2,
    });
  }

  celebrate(): void {
    // The three rains are due at 0.7, 2.3 and 3.9.
    for (const wave of [0, 1, 2]) this.later(0.7 + 1.6 * wave, () => this.#paper.rain(new Vector3(0, 9, 3), 7, 45, 6));
  }

  /** Leaves nothing of a celebration that an undo or a rematch has ended. */
  clear(): void {
    this.clock.clear();
    this.#feathers.removeAll();
    this.#paper.removeAll();
  }

  protected override get busy(): boolean {
    return this.flock.busy;
  }

  /**
   * Loaded on demand, so the posing code stays out of the game's start. That module imports just a
   * type from here, which leaves no cycle at run time.
   */
  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return { flock: this.flock, hound: this.#hound };
  }

  protected animate(dt: number): void {
    const { flock } = this;
    // Half the width in view at z 0, less a margin of 1.6. The 25 degrees are half of the lens's
    // fov of 50, so the two must change together. At a shape of 16:9 this gives about 10, and a
    // narrow window stops at 1.9. It is set before the step so that the flock moves within this
    // frame's width.
    flock.halfWidth = Math.max(1.9, EYE.z * Math.tan((25 * Math.PI) / 180) * this.camera.shape - 1.6);
    this.camera.from(0, EYE.y, EYE.z).towards(0, EYE.looksAtY, 0);
    flock.step(dt);
    this.#wind.time.value = this.t;
    this.#clouds.step(dt);
    // Besides hiding unused birds, this resets the mark by which #draw tells that a bird is
    // already taken in this frame.
    for (const bird of this.#birds) bird.visible = false;
    for (const flyer of flock.flyers) this.#draw(flyer);
    this.#hound.follow(flock, this.t);
    this.#family.swim(dt, this.t);
    this.#feathers.step(dt);
    this.#paper.step(dt);
    this.#puffs.step(dt);
  }

  /** Each place in a wave has a bird of its own and one to spare, for a duck that is still falling. */
  #draw(flyer: Flyer): void {
    // Of two flyers at place 1, the first in the list takes bird 1 and the second takes bird 1 +
    // FEATHERS.length.
    const spare = this.#birds[flyer.place]?.visible ? FEATHERS.length : 0;
    const index = flyer.place + spare;
    const bird = this.#birds[index];
    if (!bird) return;
    if (this.#painted[index] !== flyer.num) bird.carry(flyer.num);
    this.#painted[index] = flyer.num;
    bird.follow(flyer);
  }

  #burst({ x, y, place }: Flyer): void {
    const { back, breast, wing } = FEATHERS[place % FEATHERS.length] ?? FEATHERS[0];
    for (const _ of range(1, 14)) {
      // When the pool gives no piece the burst just ends with fewer feathers.
      const feather = this.#feathers.take(1.6);
      if (!feather) return;
      feather.position.set(x + randomAround(0.5), y + randomAround(0.4), 0.5);
      feather.velocity.set(randomAround(5), randomIn(-1, 5), randomAround(3));
      feather.rotation.set(randomAround(3), randomAround(3), randomAround(3));
      feather.spin.set(randomAround(4), randomAround(4), randomAround(6));
      // The index runs from 0 to 3 over three colours, so 3 falls through to white as a fourth.
      feather.color.set([back, breast, wing][Math.floor(randomIn(0, 4))] ?? '#ffffff');
    }
  }

  /**
   * An ellipse around the pond's centre, slightly larger than the shore, keeps grass out of the
   * water. At z -4, x 20 gives 1.05 and stays, while x 19 gives 0.95 and goes. As a field it is
   * set before the constructor's body uses it.
   */
  readonly #dry = ({ x, z }: Spot): boolean => ((x - 1) / 18.5) ** 2 + ((z + 4) / 9.2) ** 2 > 1;
}

/**
 * The options are spread last, so a caller's light replaces the default.
 */
export const createMeadow = (mount: HTMLElement, flock: Flock, options: SceneOptions<Record<never, never>> = {}) =>
  openScene<Record<never, never>, MeadowScene>(
    mount,
    { light: WEAK, ...options },
    SETTING,
    (stage) => new MeadowScene(stage, flock),
  );
