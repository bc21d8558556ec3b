import { HemisphereLight, MathUtils, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { Clouds } from '../../../scene/countryside/land';
import { skyDome } from '../../../scene/countryside/sky';
import { WEAK } from '../../../scene/device';
import { luck, randomAround, randomIn, seededRandom } from '../../../scene/easing';
import {
  LabScene,
  openScene,
  type Poster,
  type SceneOptions,
  type Setting,
  type Stage,
} from '../../../scene/lab-scene';
import { keyLight } from '../../../scene/lights';
import { ParticlePool } from '../../../scene/particles';
import { PuffPool } from '../../../scene/puffs';
import { LANE, PACE, type Race } from '../race';
import { Course } from './course';
import { Field } from './horses';

const SETTING: Setting = {
  exposure: 1.05,
  haze: '#dcebf0',
  fog: { near: 90, far: 300 },
  lens: { fov: 38, near: 0.5, far: 600, rate: 3, minAspect: 1.3, minUprightAspect: 0.74 },
};
const WIDEST_LANE = 4;
const PHONE_ASPECT = 0.85;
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

export class DerbyScene extends LabScene<Record<never, never>> {
  readonly #course = new Course();
  readonly #field = new Field();
  readonly #clouds: Clouds;
  readonly #sparks = new ParticlePool(FIREWORKS.bursts * FIREWORKS.sparks);
  readonly #dust = new PuffPool(90);
  readonly #confetti = new Confetti(160, { colors: FIREWORKS.colours, size: { width: 0.22, height: 0.36 } });
  readonly #hoof = new Vector3();

  constructor(
    stage: Stage<Record<never, never>>,
    private readonly race: Race,
  ) {
    super(stage);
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

  celebrate(): void {
    for (let burst = 0; burst < FIREWORKS.bursts; burst++) {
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
        const z = this.race.z(this.race.winner ?? 0);
        this.#confetti.rain(new Vector3(1, 5.5, z), 4, 40, 5);
      });
    }
  }

  /** Leaves nothing of a celebration that an undo or a rematch has ended. */
  clear(): void {
    this.clock.clear();
    this.#sparks.removeAll();
    this.#confetti.removeAll();
  }

  protected override get busy(): boolean {
    return this.race.running;
  }

  protected override poster(kind: Poster): void {
    const { race } = this;
    for (const mount of race.mounts) {
      mount.place([11.6, 13, 11, 10][mount.seat] ?? 6);
      mount.phase = 0.7 + 1.35 * mount.seat;
    }
    race.parading = false;
    for (let step = 0; step < 90; step++) this.update(1 / 30);
    this.#field.hideTags();
    const height = kind === 'card' ? 0.5 : 1.7;
    this.camera.from(10.5, 2, 9.4).towards(1.8, height, -0.5);
    this.camera.snap();
    this.render();
  }

  protected animate(dt: number): void {
    const { race, t } = this;
    race.step(dt);
    const { upright } = this.camera;
    const count = Math.max(1, race.mounts.length);
    race.lane = upright && !race.parading ? Math.min(WIDEST_LANE, (8 * LANE) / count) : LANE;
    const depth = count * race.lane;
    if (race.winner !== null) {
      const z = race.z(race.winner);
      const away = upright ? 1 : 0.78;
      this.camera.from(6 * away, 2.8, z + 9.4 * away).towards(0.75, 2.2, z);
    } else if (race.parading) {
      const angle = Math.sin(0.12 * t);
      this.camera.from(4 + 4 * angle, 5 + 0.3 * depth, 15 + depth).towards(4, 1.8, 0);
    } else {
      const shake = 0.04 * Math.sin(21 * t);
      // On a phone beside its pad the race card lies along the foot of the picture.
      const foot = this.camera.aspect > PHONE_ASPECT ? 0.4 + 0.3 * count : 0;
      race.eye = upright ? 12 + 0.7 * depth : 13.5 + 0.98 * depth;
      if (upright) this.camera.from(-1, 6.4 + 0.4 * depth + shake, race.eye).towards(0.4, 4.4 - foot, 0);
      else this.camera.from(-1.5, 4.2 + 0.32 * depth + shake, race.eye).towards(1.5, 1.7 + 0.09 * depth, -0.5);
      // As much of the track as is seen at its middle, less a horse in the nearest lane.
      const halfWidth = race.eye * Math.tan(MathUtils.degToRad(this.camera.fov / 2)) * this.camera.aspect;
      race.reach = clamp(halfWidth - 3.5, 2, 13);
    }
    this.#course.step(race.scroll, race.gate);
    this.#field.follow(race, upright);
    this.#clouds.step(dt);
    if (dt) this.#kickUp(dt);
    this.#dust.step(dt);
    this.#sparks.step(dt);
    this.#confetti.step(dt);
  }

  /** Turf flies behind the hooves, more of it behind a horse that makes its run. */
  #kickUp(dt: number): void {
    const { mounts } = this.race;
    for (const { seat, x, surge } of mounts) {
      if (luck() > (5 + 22 * surge) * dt) continue;
      this.#hoof.set(x - 1.2, 0.1, this.race.z(seat));
      this.#dust.puff(this.#hoof, 1, DUST, -PACE * 0.5);
    }
  }
}

const DUST = { color: '#b9a878', speed: 1.2, size: 0.45, growth: 2, lifeS: 0.6, opacity: 0.5, up: 1 };

export const createDerby = (mount: HTMLElement, race: Race, options: SceneOptions<Record<never, never>> = {}) =>
  openScene<Record<never, never>, DerbyScene>(
    mount,
    { light: WEAK, ...options },
    SETTING,
    (stage) => new DerbyScene(stage, race),
  );
