/*
 * Runs the crater scene: lake, land, floating board, the players' rocks, and the sparks, smoke and
 * shards around them. show takes over the lasting state, such as lava, lives and winner, while
 * play starts one-off effects from an event. animate carries both forward frame by frame: fury
 * eases towards 1 in sudden death, flare jumps up at a burn or eruption and dies away, and the two
 * drive lights, sparks, smoke and camera. Where the options ask for a light scene, the haze pass
 * is left out and the base class renders.
 */
import {
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  OctahedronGeometry,
  PlaneGeometry,
  PointLight,
  Vector3,
} from 'three';
import { angleOf, BOARD_ORDER, pointAt } from '../../../../common/board';
import { at } from '../../../../common/lists';
import { clamp } from '../../../../common/numbers';
import { skyDome } from '../../../scene/countryside/sky';
import { WEAK } from '../../../scene/device';
import { approach, happens, luck, randomAround, randomIn } from '../../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { glow } from '../../../scene/glow';
import { ParticlePool } from '../../../scene/particles';
import { PiecePool } from '../../../scene/pieces';
import { PuffPool } from '../../../scene/puffs';
import { SIDES } from '../look';
import { type Event, type LavaMap, other, PERMANENT, SEATS, type Seat, type State } from '../state';
import { LavaBoard } from './board';
import { Haze } from './haze';
import { CRATER, land } from './land';
import { lakeMaterial } from './molten';
import { Platform } from './platform';

type Calls = Record<never, never>;

const HAZE = '#341018';
const SETTING: Setting = {
  exposure: 1.1,
  haze: HAZE,
  fog: { near: 14, far: 70 },
  lens: { fov: 34, near: 0.3, far: 200, rate: 4, minAspect: 1 },
};
const MAX_DPR = 1.25;
const BOARD_Y = 3.05;
/** The players' rocks: in the lake under the board, or beside it where the room is wide and low. */
const UNDER = { x: 1.45, y: 0.3, z: 0.9 };
/** In front of it all. */
const WINNER = { x: 0, y: 0.55, z: 2.6 };
/**
 * The sideways place follows the shape of the picture within nearest and farthest; below a shape
 * of 1.2 the rocks go under the board.
 */
const BESIDE = { y: 0.95, z: 0.6, nearest: 2.65, farthest: 4, from: 1.2 };
const EMBER = { color: '#ff8a1e', color2: '#ffd36b', lifeS: 2.6, size: 0.12, gravity: 0.5, drag: 0.5, speed: 0.5 };

const SMOKE = {
  color: '#4a3034',
  speed: 1.1,
  spread: 1.6,
  lifeS: 6,
  size: 2.6,
  growth: 2.6,
  gravity: -1.5,
  opacity: 0.5,
};
const SHARDS = { count: 18, lifeS: 1.6, gravity: 6 };
const FLASH = { burn: ['#ff2a10', 0.34], erupt: ['#ffa040', 0.4], suddenDeath: ['#ff1404', 0.45] } as const;

export class LavaScene extends GameScene<Calls> {
  /**
   * One pair of uniforms shared by lake, land and board: writing them once a frame keeps their
   * lava in step.
   */
  readonly #clockwork = { time: { value: 0 }, fury: { value: 0 } };
  readonly #board = new LavaBoard(this.#clockwork);
  readonly #platforms = SEATS.map((seat) => new Platform(seat));
  readonly #embers = new ParticlePool(1600);
  readonly #halo = glow('#ff6a1c', 9, 0.5);
  readonly #fire = glow('#ff9a3a', 8, 0.6);
  readonly #heat = new PointLight('#ff7a2a', 12, 30);
  /**
   * A scratch vector that spares an allocation per emission. Its content doesn't outlast the
   * method that fills it.
   */
  readonly #spot = new Vector3();
  readonly #smoke = new PuffPool(46);
  /**
   * Room for three bursts of 18 shards at once; beyond that the oldest are taken again.
   */
  readonly #shards = new PiecePool(
    new OctahedronGeometry(0.09).scale(0.7, 1.5, 0.5),
    new MeshStandardMaterial({ roughness: 0.2, flatShading: true, emissive: '#301810' }),
    3 * SHARDS.count,
    ({ velocity }, dt) => void (velocity.y -= SHARDS.gravity * dt),
  );
  readonly #flare = { value: 0 };
  readonly #haze: Haze | null;
  /** When each number's lava spits next, by the board's order. */
  readonly #spits = BOARD_ORDER.map(() => 0);
  #lava: LavaMap = {};
  #craterAt = 2;
  #suddenDeath = false;
  #winner: Seat | null = null;

  constructor(
    stage: Stage<Calls>,
    private readonly ripples: () => boolean,
  ) {
    super(stage);
    this.#haze = stage.options.light ? null : new Haze();
    this.#smoke.daylight.set('#ffb890');
    const lake = new Mesh(new PlaneGeometry(160, 90).rotateX(-Math.PI / 2), lakeMaterial(this.#clockwork));
    lake.position.z = -30;
    const sky = skyDome(
      { zenith: '#0a0511', middle: '#2c0a1a', horizon: '#6e2016', sun: '#e0481a', sunAt: new Vector3(0, 4, -40) },
      100,
    );
    const front = new PointLight('#fff6ea', 130, 40);
    front.position.set(1.5, 6, 8);
    this.#heat.position.set(0, 0.6, 2.4);
    this.#halo.position.set(0, BOARD_Y, -1.2);
    this.#fire.position.copy(CRATER);
    this.#board.position.y = BOARD_Y;
    this.world.add(
      sky,
      lake,
      land(this.#clockwork, this.#flare),
      this.#smoke,
      this.#shards,
      this.#halo,
      this.#fire,
      this.#board,
      ...this.#platforms,
      this.#embers,
      this.#heat,
      front,
      new HemisphereLight('#ffeee4', '#8a4426', 1.1),
    );
  }

  show({ phase, lava, lives, turn, suddenDeath, winner }: State): void {
    this.#suddenDeath = suddenDeath;
    this.#winner = winner;
    this.#lava = lava;
    this.#board.show(lava);
    for (const seat of SEATS) {
      const fate = seat === winner ? 'rises' : 'sinks';
      this.#platforms[seat]?.show(lives[seat], phase === 'play' && seat === turn, winner === null ? 'stands' : fate);
    }
  }

  play(event: Event): void {
    if (event.type === 'erupt') this.#erupt();
    else if (event.type === 'burn') {
      this.#shatter(event.seat);
      // The flag is read again when the time is up, because an undo in the meantime may have taken
      // sudden death back.
      if (event.startsSuddenDeath) this.later(1.5, () => this.#suddenDeath && this.#haze?.flash(...FLASH.suddenDeath));
    } else if (event.type === 'win') {
      // A win names the winner, but the rock that bursts is the loser's.
      this.#shatter(other(event.seat));
      this.#erupt();
    }
  }

  /** Leaves nothing of what an undo has taken back. */
  clear(): void {
    this.clock.clear();
    this.#shards.removeAll();
    this.#flare.value = 0;
    this.#haze?.flash('#000', 0);
  }

  override get sights(): Readonly<Record<string, Object3D | undefined>> {
    // Once there is a winner the rocks rise or sink, so they are no longer offered as sights.
    const plays = this.#winner === null;
    return {
      'orange rock': plays ? this.#platforms[0] : undefined,
      'blue rock': plays ? this.#platforms[1] : undefined,
    };
  }

  override async init(): Promise<this> {
    // Shaders are compiled for the target that is set, so the base set-up runs with the haze's
    // target in place.
    return this.#haze ? this.#haze.during(this.renderer, () => super.init()) : super.init();
  }

  override render(): void {
    if (this.#haze) this.#haze.render(this.renderer, this.world, this.camera);
    else super.render();
  }

  override dispose(): void {
    this.#haze?.dispose();
    super.dispose();
  }

  protected animate(dt: number): void {
    const { t } = this;
    const { time, fury } = this.#clockwork;
    time.value = t;
    fury.value = approach(fury.value, this.#suddenDeath ? 1 : 0, 1.8, dt);
    const flare = approach(this.#flare.value, 0, 2, dt);
    this.#flare.value = flare;
    if (this.#haze) {
      this.#haze.time.value = t;
      // Without ripples the pass still runs, for its flashes and dark edges. With them, strength
      // reaches 1.8 in full sudden death.
      this.#haze.strength.value = this.ripples() ? 1 + 0.8 * fury.value : 0;
      this.#haze.step(dt);
    }
    this.#board.position.y = BOARD_Y + 0.05 * Math.sin(0.9 * t);
    this.#board.rotation.set(0.02 * Math.sin(0.7 * t), 0.05 * Math.sin(0.5 * t), 0);
    this.#board.step(dt);
    const { shape } = this.camera;
    // A shape of 1.5 gives 2.975; 1.2 would give 2.21 and is raised to 2.65, while 2 would give
    // 4.25 and is held at 4.
    const beside = { x: clamp(2.55 * shape - 0.85, BESIDE.nearest, BESIDE.farthest), y: BESIDE.y, z: BESIDE.z };
    for (const [seat, platform] of this.#platforms.entries()) {
      const { x, y, z } = seat === this.#winner ? WINNER : shape < BESIDE.from ? UNDER : beside;
      // Seat 0 goes to the left and seat 1 to the right, a winner to the middle. The place is set
      // anew each frame, so a resize, a win or an undone win needs no handling of its own.
      platform.home.set(seat ? x : -x, y, z);
      platform.step(dt, t);
    }
    const pulse = 0.08 * Math.sin(3 * t);
    this.#halo.material.opacity = 0.24 + pulse + 0.35 * fury.value + 0.6 * flare;
    this.#fire.scale.setScalar(8 + 8 * pulse + 9 * flare);
    this.#heat.intensity = 10 + 14 * fury.value + 60 * flare;
    if (fury.value > 0.05) this.camera.jolt(0.025 * fury.value);
    // The rate is per second and goes in with dt: 14 embers in calm play, 34 at full fury.
    if (happens(14 + 20 * fury.value, dt)) {
      this.#embers.emit(this.#spot.set(randomAround(7), 0.1, randomIn(-7, 2.5)), 1, EMBER);
    }
    this.#spit();
    if (happens(5 + 10 * flare, dt)) this.#smoke.puff(CRATER, 1, SMOKE, 0.5);
    this.#smoke.step(dt);
    this.#shards.step(dt);
    this.#embers.step(dt);
    // Without room at the sides, the camera stands further back and looks lower, to take in the
    // rocks under the board.
    if (shape < BESIDE.from) this.camera.from(0, 3.45, 9.8).towards(0, 2.66, 0);
    else this.camera.from(0, 3.62, 8.45).towards(0, 2.87, 0);
  }

  /** The crater and every burning number throw sparks now and then, more of them as the game heats up. */
  #spit(): void {
    const { t } = this;
    const fury = 1 + this.#clockwork.fury.value;
    let burning = 0;
    BOARD_ORDER.forEach((number, slot) => {
      const one = this.#lava[number];
      if (!one) return;
      // Counted before the timing check, so the crater's strength follows every burning number and
      // not just those spitting now.
      burning++;
      const intensity = fury * (one.left >= PERMANENT ? 1.6 : 1);
      if (t < at(this.#spits, slot)) return;
      // At full fury permanent lava has intensity 3.2: a luck of 1 then means a wait of about 1.04
      // instead of 2, and 22 sparks instead of 7.
      this.#spits[slot] = t + 0.6 + (1.4 * luck()) / intensity;
      const { x, y } = pointAt(randomIn(0.4, 1.6), angleOf(number));
      const { colour, light } = SIDES[one.owner];
      const spark = {
        color: light,
        color2: colour,
        speed: 0.7,
        upSpeed: 0.9,
        gravity: -2.4,
        drag: 0.4,
        lifeS: 1,
        size: 0.1,
      };
      this.#embers.emit(this.#spot.set(x, this.#board.position.y + y, 0.25), Math.round(7 * intensity), spark);
    });
    if (t < this.#craterAt) return;
    // Five burning numbers divide the wait by 1.6 and full fury halves it again, while the burst
    // grows from 26 to 46 sparks.
    this.#craterAt = t + randomIn(1.4, 3) / (1 + 0.12 * burning) / fury;
    this.#embers.emit(CRATER, 26 + 4 * burning, { ...EMBER, speed: 2.6, upSpeed: 5.5, gravity: -4.5, size: 0.34 });
  }

  #erupt(): void {
    this.#flare.value = 1;
    this.#haze?.flash(...FLASH.erupt);
    this.camera.jolt(0.25);
    this.#embers.emit(CRATER, 520, { ...EMBER, speed: 5, upSpeed: 10, gravity: -7, size: 0.3, lifeS: 3 });
  }

  #shatter(seat: 0 | 1): void {
    const { colour, light } = SIDES[seat];
    this.#flare.value = 0.5;
    this.#haze?.flash(...FLASH.burn);
    this.camera.jolt(0.15);
    // copy returns #spot itself, so the 0.8 is added to the scratch vector and the rock's home
    // stays put.
    this.#spot.copy(at(this.#platforms, seat).home).y += 0.8;
    for (let shard = 0; shard < SHARDS.count; shard++) {
      const piece = this.#shards.takeOldest(SHARDS.lifeS);
      piece.position.copy(this.#spot);
      piece.velocity.set(randomAround(2.2), randomIn(1.4, 3.8), randomAround(2.2));
      piece.spin.set(randomAround(12), randomAround(12), 0);
      piece.color.set(shard % 2 ? colour : light);
    }
    const spark = {
      color: light,
      color2: colour,
      speed: 2,
      upSpeed: 1.2,
      gravity: -5,
      drag: 0.3,
      lifeS: 1.1,
      size: 0.14,
    };
    this.#embers.emit(this.#spot, 40, spark);
  }

  protected override get busy(): boolean {
    return this.#flare.value > 0.02;
  }

  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return {
      platforms: this.#platforms,
      burn: (lava: LavaMap) => {
        // #spit reads this field, so it must change together with the board, or sparks would come
        // from the lava shown before.
        this.#lava = lava;
        this.#board.show(lava, true);
      },
      erupt: () => {
        this.#erupt();
      },
      dim: () => this.#haze?.flash('#000', 0),
    };
  }
}

/**
 * Options given by the caller come after the defaults and win over them.
 */
export const createLava = (mount: HTMLElement, ripples: () => boolean, options: SceneOptions<Calls> = {}) =>
  openScene<Calls, LavaScene>(
    mount,
    { light: WEAK, maxDpr: MAX_DPR, ...options },
    SETTING,
    (stage) => new LavaScene(stage, ripples),
  );
