import {
  ConeGeometry,
  DodecahedronGeometry,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  PointLight,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { skyDome } from '../../../scene/countryside/sky';
import { WEAK } from '../../../scene/device';
import { approach, happens, lerp, randomAround, randomIn, seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { LabScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/lab-scene';
import { ParticlePool } from '../../../scene/particles';
import { merged } from '../../../scene/shapes';
import { SIDES } from '../look';
import { type Event, other, SEATS, type State } from '../state';
import { LavaBoard } from './board';
import { lakeMaterial } from './molten';
import { Platform } from './platform';

type Calls = Record<never, never>;

const HAZE = '#4a1220';
const SETTING: Setting = {
  base: '',
  models: [],
  pictures: [],
  exposure: 1.1,
  haze: HAZE,
  fog: { near: 14, far: 70 },
  lens: { fov: 34, near: 0.3, far: 200, rate: 4, minAspect: 1 },
};
const MAX_DPR = 1.25;
const BOARD_Y = 3.05;
const CRATER = new Vector3(0, 7.2, -19);
const HOMES = [new Vector3(-2, 0.15, 0.9), new Vector3(2, 0.15, 0.9)] as const;
const EMBER = { color: '#ff8a1e', color2: '#ffd36b', lifeS: 2.6, size: 0.12, gravity: 0.5, drag: 0.5, speed: 0.5 };

function rocks(): Mesh {
  const random = seededRandom(11);
  const cones = range(0, 8).map((index) => {
    const x = (index % 2 ? 1 : -1) * lerp(13, 34, random());
    const height = lerp(3, 9, random());
    return new ConeGeometry(0.8 * height, height, 7).translate(x, height / 2 - 0.4, lerp(-16, -36, random()));
  });
  const boulders = range(0, 21).map((index) => {
    const size = lerp(0.25, 0.9, random());
    const x = (index % 2 ? 1 : -1) * lerp(3.4, 13, random());
    return new DodecahedronGeometry(size).rotateY(6 * random()).translate(x, 0, lerp(-1, -14, random()));
  });
  const volcano = new ConeGeometry(11, 10.4, 22, 5, true).translate(0, 3, -19);
  const corners = volcano.getAttribute('position');
  for (let index = 0; index < corners.count; index++) {
    const y = Math.min(corners.getY(index), CRATER.y - 0.3 * random());
    const wider = 1 + 0.09 * Math.sin(index * 2.7);
    corners.setXYZ(index, corners.getX(index) * wider, y, CRATER.z + (corners.getZ(index) - CRATER.z) * wider);
  }
  volcano.computeVertexNormals();
  return merged(
    [volcano, ...cones, ...boulders].map((shape) => shape.deleteAttribute('uv')),
    new MeshStandardMaterial({ color: '#3b2226', roughness: 1, flatShading: true }),
  );
}

export class LavaScene extends LabScene<Calls> {
  readonly #clockwork = { time: { value: 0 }, fury: { value: 0 } };
  readonly #board = new LavaBoard(this.#clockwork);
  readonly #platforms = SEATS.map((seat) => new Platform(seat, HOMES[seat]));
  readonly #embers = new ParticlePool(1600);
  readonly #halo = glow('#ff6a1c', 9, 0.5);
  readonly #fire = glow('#ff9a3a', 8, 0.6);
  readonly #heat = new PointLight('#ff7a2a', 12, 30);
  readonly #spot = new Vector3();
  #suddenDeath = false;
  #flare = 0;

  constructor(stage: Stage<Calls>) {
    super(stage);
    const lake = new Mesh(new PlaneGeometry(160, 90).rotateX(-Math.PI / 2), lakeMaterial(this.#clockwork));
    lake.position.z = -30;
    const sky = skyDome(
      { zenith: '#1c0a26', middle: '#64152f', horizon: HAZE, sun: '#ff8a3a', sunAt: new Vector3(0, 12, -40) },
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
      rocks(),
      this.#halo,
      this.#fire,
      this.#board,
      ...this.#platforms,
      this.#embers,
      this.#heat,
      front,
      new HemisphereLight('#ffe6d8', '#c8582c', 1),
    );
  }

  show({ phase, lava, lives, turn, suddenDeath, winner }: State): void {
    this.#suddenDeath = suddenDeath;
    this.#board.show(lava);
    for (const seat of SEATS) {
      const fate = seat === winner ? 'rises' : 'sinks';
      this.#platforms[seat]?.show(lives[seat], phase === 'play' && seat === turn, winner === null ? 'stands' : fate);
    }
  }

  play(event: Event): void {
    if (event.type === 'erupt') this.#erupt();
    else if (event.type === 'burn') this.#shatter(event.seat);
    else if (event.type === 'win') {
      this.#shatter(other(event.seat));
      this.#erupt();
    }
  }

  protected animate(dt: number): void {
    const { t } = this;
    const { time, fury } = this.#clockwork;
    time.value = t;
    fury.value = approach(fury.value, this.#suddenDeath ? 1 : 0, 1.8, dt);
    this.#flare = approach(this.#flare, 0, 2, dt);
    this.#board.position.y = BOARD_Y + 0.05 * Math.sin(0.9 * t);
    this.#board.rotation.set(0.02 * Math.sin(0.7 * t), 0.05 * Math.sin(0.5 * t), 0);
    this.#board.step(dt);
    for (const platform of this.#platforms) platform.step(dt, t);
    const pulse = 0.08 * Math.sin(3 * t);
    this.#halo.material.opacity = 0.4 + pulse + 0.35 * fury.value + 0.6 * this.#flare;
    this.#fire.scale.setScalar(8 + 8 * pulse + 9 * this.#flare);
    this.#heat.intensity = 10 + 14 * fury.value + 60 * this.#flare;
    if (fury.value > 0.05) this.camera.jolt(0.025 * fury.value);
    if (happens(14 + 20 * fury.value, dt)) {
      this.#embers.emit(this.#spot.set(randomAround(7), 0.1, randomIn(-7, 2.5)), 1, EMBER);
    }
    if (happens(0.5 + fury.value, dt)) {
      this.#embers.emit(CRATER, 26, { ...EMBER, speed: 3, upSpeed: 5, gravity: -4, size: 0.4 });
    }
    this.#embers.step(dt);
    this.camera.from(0, 3.5, 9.2).towards(0, 2.75, 0);
  }

  #erupt(): void {
    this.#flare = 1;
    this.camera.jolt(0.25);
    this.#embers.emit(CRATER, 520, { ...EMBER, speed: 8, upSpeed: 9, gravity: -6, size: 0.5, lifeS: 3 });
  }

  #shatter(seat: 0 | 1): void {
    const { colour, light } = SIDES[seat];
    this.#flare = 0.5;
    this.camera.jolt(0.15);
    this.#spot.copy(HOMES[seat]).y += 0.8;
    const shard = {
      color: light,
      color2: colour,
      speed: 2.4,
      upSpeed: 1.5,
      gravity: -6,
      drag: 0.3,
      lifeS: 1.6,
      size: 0.2,
    };
    this.#embers.emit(this.#spot, 60, shard);
  }
}

export const createLava = (mount: HTMLElement, options: SceneOptions<Calls> = {}) =>
  openScene<Calls, LavaScene>(
    mount,
    { light: WEAK, maxDpr: MAX_DPR, ...options },
    SETTING,
    (stage) => new LavaScene(stage),
  );
