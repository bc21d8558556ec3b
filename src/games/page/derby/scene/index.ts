/*
 * Draws the race in 3D, with a camera that fits the field to the number of runners and the shape
 * of the room. The `Race` is the state that the scene shares with the course and the horses:
 * `animate` steps it, picks a view for the winner, the parade or the running, and during the
 * running writes the lane width, reach and eye back into it. Then the course, the horses and the
 * particles move. Celebrations run as delayed calls, started by the race's `onHome` or from
 * outside, and `clear` ends them.
 */
import { HemisphereLight, MathUtils, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { Clouds } from '../../../scene/countryside/land';
import { skyDome } from '../../../scene/countryside/sky';
import { WEAK } from '../../../scene/device';
import { luck, randomAround, randomIn, seededRandom } from '../../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { lightPool } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { ParticlePool } from '../../../scene/particles';
import { PuffPool } from '../../../scene/puffs';
import { LANE, PACE, type Race } from '../race';
import { Course } from './course';
import { Field, TAG } from './horses';

/** From far away through a narrow lens, so that the near lanes are hardly larger. */
const LENS = { near: 38, race: 20 };
const SETTING: Setting = {
  exposure: 1.05,
  haze: '#dcebf0',
  fog: { near: 90, far: 300 },
  lens: { fov: LENS.near, near: 0.5, far: 600, rate: 3, minAspect: 0.1 },
};
const HORSE = { long: 5.8, high: 3.2 };
const WIDEST_LANE = 4.6;
/** What is seen of the track in the narrowest room, and from where on names have room beside the horses. */
const LEAST_WIDTH = { alone: 11, each: 0.5 };
const NAMED_FROM = 24;
/** How large a unit must be for people to read the names in it, and the numbers. Where they can't, the race card tells them. */
const NAMED_PX = 38;
const TAGGED_PX = 24;

interface View {
  /** Radians, aside and from above. */
  turn: number;
  slope: number;
  width: number;
  height: number;
  fov?: number;
}

const FIREWORKS = {
  bursts: 6,
  everyS: 0.35,
  sparks: 130,
  colours: ['#ffd400', '#c8102e', '#ffffff', '#1f5fbf', '#00a35a'],
};

export interface Entrant {
  player: string;
  horse: string;
}

export class DerbyScene extends GameScene<Record<never, never>> {
  readonly #course = new Course();
  readonly #field = new Field();
  readonly #clouds: Clouds;
  readonly #sparks = new ParticlePool(FIREWORKS.bursts * FIREWORKS.sparks);
  readonly #dust = new PuffPool(90);
  readonly #confetti = new Confetti(160, { colors: FIREWORKS.colours, size: { width: 0.22, height: 0.36 } });
  readonly #hoof = new Vector3();
  /** On the turf under whoever is up. */
  readonly #spot = lightPool('#ffcf3a', 2.7, 0.75);

  constructor(
    stage: Stage<Record<never, never>>,
    private readonly race: Race,
  ) {
    // The fields above and `race` are set once this has returned, so nothing that the base
    // constructor runs may rely on them.
    super(stage);
    // With a fixed seed the clouds are laid out from the same numbers every time.
    const random = seededRandom(4);
    const sky = skyDome(
      { zenith: '#3f86cf', middle: '#a6d3ee', horizon: '#e4eff2', sun: '#fff0c4', sunAt: new Vector3(-120, 90, -200) },
      400,
    );
    this.#clouds = new Clouds(9, { halfWidth: 170, low: 40, high: 76, near: -170, far: -230 }, random);
    const position = new Vector3(-24, 48, 32);
    const key = keyLight({ color: '#fff4e0', intensity: 2.6, position, reach: { x: 30, y: 17 }, shadowTexels: 2048 });
    this.world.add(
      sky,
      this.#clouds,
      this.#course,
      this.#field,
      this.#spot,
      this.#dust,
      this.#sparks,
      this.#confetti,
      new HemisphereLight('#eaf4ff', '#7d9a58', 1.45),
      key,
    );
    race.onHome.push(() => this.celebrate());
  }

  name(entrants: readonly Entrant[]): void {
    this.#field.tag(entrants, this.race);
  }

  /**
   * The bursts start 0.35 s apart, the last after 1.75 s. Together they need 6 × 130 = 780 sparks,
   * which is the size of the pool.
   */
  celebrate(): void {
    for (let burst = 0; burst < FIREWORKS.bursts; burst++) {
      // Five colours for six bursts: the last takes the first colour again.
      const color = FIREWORKS.colours[burst % FIREWORKS.colours.length] ?? '#ffffff';
      this.later(burst * FIREWORKS.everyS, () => {
        const at = new Vector3(randomAround(22), randomIn(19, 27), randomIn(-22, -14));
        this.#sparks.emit(at, FIREWORKS.sparks, { color, speed: 11, gravity: -7, drag: 1.5, lifeS: 1.6, size: 0.8 });
      });
    }
    this.#confetti.rain(new Vector3(4, 12, 0), 12, 110, 5);
  }

  /** Paper over the lap of honour. */
  honour(): void {
    this.celebrate();
    for (const wave of [0, 1, 2, 3, 4]) {
      this.later(1.5 + 1.7 * wave, () => {
        // Looked up when the wave falls, 1.5 to 8.3 s after the call, so that the paper comes down
        // where the winner is then.
        const z = this.race.z(this.race.winner ?? 0);
        this.#confetti.rain(new Vector3(1, 5.5, z), 4, 40, 5);
      });
    }
  }

  /** Leaves nothing of a celebration that an undo or a rematch has ended. */
  clear(): void {
    // Emptying the pools removes what is already in the air; the clock is cleared for the bursts
    // and waves still to come.
    this.clock.clear();
    this.#sparks.removeAll();
    this.#confetti.removeAll();
  }

  protected override get busy(): boolean {
    return this.race.running;
  }

  /**
   * Imported on demand, so that a game which takes no pictures needn't load their code.
   */
  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return { race: this.race, field: this.#field, spot: this.#spot };
  }

  protected animate(dt: number): void {
    const { race } = this;
    // Comes first, so that the view and all that is placed below follow the same moment of the
    // race.
    race.step(dt);
    // At least 1, because the lane width below is divided by it.
    const count = Math.max(1, race.mounts.length);
    let edge = 0;
    let [tagged, named] = [false, false];
    if (race.winner !== null) {
      this.#stand(0.75, 2.2, race.z(race.winner), { turn: 0.53, slope: 0.06, width: 6.6, height: 6.4 });
    } else if (race.parading) {
      race.lane = LANE;
      // A slow sway of 0.3 radians to either side, there and back in about 52 s.
      const turn = 0.3 * Math.sin(0.12 * this.t);
      this.#stand(1, 1.4, 0, { turn, slope: 0.3, width: 11, height: 6 + 0.8 * count });
    } else {
      const slope = 0.36 + 0.045 * count;
      const { sin, cos } = Math;
      const { shape } = this.camera;
      // The largest of three needs: a floor of 8, the lanes seen from above plus a horse's height,
      // and the height that gives the least width in this shape. Eight horses in a room of shape
      // 0.6 need (11 + 4) / 0.6 = 25 for the last.
      const height = Math.max(
        8,
        count * LANE * sin(slope) + HORSE.high * cos(slope),
        (LEAST_WIDTH.alone + LEAST_WIDTH.each * count) / shape,
      );
      const width = height * shape;
      const px = (this.heightPx * this.camera.headroom) / height;
      named = width > NAMED_FROM && px > NAMED_PX;
      tagged = px > TAGGED_PX;
      const tags = !tagged ? 0 : named ? TAG.named : TAG.short;
      // The sum above solved for the lane: a view that is higher than the lanes need spreads them
      // to fill it, up to `WIDEST_LANE`.
      race.lane = clamp((height - HORSE.high * cos(slope)) / (count * sin(slope)), LANE, WIDEST_LANE);
      // The tags take their room on the left, so the view's middle moves left by half of it.
      race.aside = -tags / 2;
      // Half of the width that the tags leave, less half a horse: 30 units without tags give 15 -
      // 2.9 = 12.1.
      race.reach = clamp((width - tags) / 2 - HORSE.long / 2, 2, 13);
      edge = race.aside - width / 2 + 0.3;
      const shake = 0.03 * sin(21 * this.t);
      race.eye =
        this.#stand(race.aside, 1.3 + shake, 0, { turn: 0, slope, width, height, fov: LENS.race }) / cos(slope);
    }
    const active = race.mounts[race.active];
    this.#spot.visible = !!active && race.winner === null;
    if (active) this.#spot.position.set(active.x, 0.04, race.z(active.seat));
    this.#course.step(race);
    this.#field.follow(race, edge, { tagged, named });
    this.#clouds.step(dt);
    if (dt) this.#kickUp(dt);
    this.#dust.step(dt);
    this.#sparks.step(dt);
    this.#confetti.step(dt);
  }

  /** Looks at a point from so far that this much is seen around it, and answers how far. */
  #stand(x: number, y: number, z: number, { turn, slope, width, height, fov = LENS.near }: View): number {
    // The larger of the two heights decides, so both width and height fit. A height of 8 needs a
    // distance of 22.7 through the 20° lens, but 11.6 through the 38° one.
    const away = Math.max(height, width / this.camera.shape) / (2 * Math.tan(MathUtils.degToRad(fov / 2)));
    const level = away * Math.cos(slope);
    this.camera
      .from(x + level * Math.sin(turn), y + away * Math.sin(slope), z + level * Math.cos(turn))
      .towards(x, y, z, fov);
    return away;
  }

  /** Turf flies behind the hooves, more of it behind a horse that makes its run. */
  #kickUp(dt: number): void {
    const { mounts } = this.race;
    for (const { seat, x, surge } of mounts) {
      // The chance grows with the frame's time, which keeps the dust per second alike at different
      // frame rates: about 5 puffs a second, and 27 at a surge of 1.
      if (luck() > (5 + 22 * surge) * dt) continue;
      this.#hoof.set(x - 1.2, 0.1, this.race.z(seat));
      this.#dust.puff(this.#hoof, 1, DUST, -PACE * 0.5);
    }
  }
}

const DUST = { color: '#b9a878', speed: 1.2, size: 0.45, growth: 2, lifeS: 0.6, opacity: 0.5, up: 1 };

/**
 * `options` is spread last, so a caller's own `light` wins over the device's.
 */
export const createDerby = (mount: HTMLElement, race: Race, options: SceneOptions<Record<never, never>> = {}) =>
  openScene<Record<never, never>, DerbyScene>(
    mount,
    { light: WEAK, ...options },
    SETTING,
    (stage) => new DerbyScene(stage, race),
  );
