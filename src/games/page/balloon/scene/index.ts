/*
 * Shows the balloon game in 3D: the board on a gently swaying wall, with balloons, flying paint,
 * drops and sparkles in front. Lasting things are read from the studio in each frame, namely the
 * sky, targets, paint, wind and slow motion. Single moments come in by calls: `tear` bursts a
 * balloon and sends its paint off, `splat` scatters drops, and `clear` drops all that is under
 * way. Balloons, drops and sparkles run on slowed time, while the gush and the camera keep to real
 * time. Before each drawing the film is brought up to date, as the board samples it.
 */
import {
  DirectionalLight,
  Group,
  HemisphereLight,
  Mesh,
  MeshPhongMaterial,
  ShaderMaterial,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { at } from '../../../../common/lists';
import { WEAK } from '../../../scene/device';
import { happens, lerp, luck, randomAround, randomIn, smoothStep } from '../../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { glow } from '../../../scene/glow';
import { blobShadow } from '../../../scene/painting';
import { ParticlePool } from '../../../scene/particles';
import { type Piece, PiecePool } from '../../../scene/pieces';
import { GOLD, SIDES } from '../look';
import { type Balloon, UNIT } from '../sky';
import type { Event, State } from '../state';
import type { Studio } from '../studio';
import type { Splashes } from '../view/sparks';
import { Balloons } from './balloons';
import { Board, RIM } from './board';
import { Film } from './film';
import { MIRRORED, SURFACE_VERTEX } from './gloss';
import { Gush } from './gush';
import { Room } from './room';
import { Weather } from './weather';

type Calls = Record<never, never>;

const SETTING: Setting = {
  exposure: 1,
  haze: '#1c0a36',
  fog: { near: 60, far: 90 },
  lens: { fov: 30, near: 0.5, far: 60, rate: 6.5, minAspect: 0.9 },
};
const CAMERA = { away: 10.6, back: 3.2, drop: 0.9, revealS: 3, close: 3.6 };
/**
 * Counted in slowed time, so in slow motion a tear lasts 0.12 / 0.22, or about 0.55 s.
 */
const BURST_S = 0.12;
/**
 * A hit of radius 1.3 asks for 26 + 216 = 242 pieces, so two such hits fit in the pool together.
 */
const MOST_DROPS = 560;
const FALL = 7.5;
const BURSTS_PER_S = 1.3;

/**
 * The mirrored light is cut off at 3, so the bright window adds at most 0.9 to the steel.
 */
const STEEL_FRAGMENT = `
varying vec3 vNormal, vPlace;
${MIRRORED}
void main() {
  vec3 normal = normalize(vNormal), eye = normalize(cameraPosition - vPlace);
  float lit = 0.5 + 0.5 * dot(normal, normalize(vec3(-0.4, 0.8, 0.45)));
  gl_FragColor = vec4(vec3(0.74, 0.69, 0.85) * (0.25 + 0.6 * lit) + 0.3 * min(mirrored(reflect(-eye, normal)), 3.0), 1.0);
}`;

/**
 * Sits at the radius where the board fades out, and so covers its edge.
 */
function rim(): Mesh {
  const steel = new ShaderMaterial({ vertexShader: SURFACE_VERTEX, fragmentShader: STEEL_FRAGMENT });
  return new Mesh(new TorusGeometry(RIM, 0.075, 16, 96), steel);
}

/** Drops draw out along their way; shreds, which spin, don't. */
function fall({ velocity, rotation, scale, spin }: Piece, dt: number): void {
  velocity.y -= FALL * dt;
  // `#throw` gives a spin about x to shreds alone, so it serves as the mark that tells the two
  // apart.
  if (spin.x) return;
  // Turns the piece's own y axis along its flight: moving right gives -90 degrees, which lays that
  // axis to the right.
  rotation.z = Math.atan2(-velocity.x, velocity.y);
  // Worked out from `scale.x` each time, so the stretch does not build up. At a speed of 2 the
  // drop is 1.56 times as long as wide.
  scale.y = scale.x * (1 + 0.28 * Math.hypot(velocity.x, velocity.y));
}

type Hit = Extract<Event, { type: 'pop' }>;

/**
 * A burst balloon, kept here so that it can still be drawn for a moment though the sky no longer
 * holds it.
 */
interface Tear {
  balloon: Balloon;
  age: number;
}

export class BalloonScene extends GameScene<Calls> implements Splashes {
  readonly #film = new Film();
  readonly #room = new Room();
  readonly #wall = new Group();
  readonly #board = new Board(this.#film.texture);
  readonly #balloons = new Balloons();
  readonly #gush = new Gush();
  readonly #weather = new Weather();
  readonly #drops = new PiecePool(
    new SphereGeometry(1, 9, 7),
    new MeshPhongMaterial({ specular: '#ffffff', shininess: 120 }),
    MOST_DROPS,
    fall,
  );
  readonly #sparkles = new ParticlePool(260);
  readonly #shine = glow(GOLD.colour, 1.5, 0.6);
  /**
   * The one vector that `#place` fills and returns. The next call overwrites it, so copy it or
   * take out its numbers to keep a place.
   */
  readonly #spot = new Vector3();
  #tears: Tear[] = [];
  #state: State | null = null;
  /**
   * Seconds since the finished board began to be revealed, 0 at other times.
   */
  #revealed = 0;
  /**
   * How far the camera has moved in for slow motion, from 0 to 1.
   */
  #near = 0;

  constructor(
    stage: Stage<Calls>,
    private readonly studio: Studio,
  ) {
    super(stage);
    const shadow = blobShadow(7.4, 7.4);
    shadow.rotation.x = Math.PI / 2;
    shadow.position.set(0.25, -0.45, -0.6);
    const key = new DirectionalLight('#ffffff', 2.2);
    key.position.set(-3, 6, 5);
    // What is added to the wall sways with it. Drops and sparkles belong to the world, so they
    // fall free of the swaying.
    this.#wall.add(shadow, this.#board, rim(), this.#balloons, this.#gush, this.#shine, this.#weather);
    this.world.add(
      this.#room,
      this.#wall,
      this.#drops,
      this.#sparkles,
      key,
      new HemisphereLight('#fff', '#c9b4ec', 3.4),
    );
  }

  override get sights() {
    return { board: this.#board };
  }

  show(state: State): void {
    this.#state = state;
  }

  /**
   * Starts the burst when a balloon is hit. The balloon should be out of `sky.balloons` by then,
   * or `#hang` draws it both whole and torn. Shreds take the colours of the balloon's owner, while
   * the gush takes those of the seat that hit it.
   */
  tear(balloon: Balloon, { seat, radius, flightMs }: Hit): void {
    this.#tears.push({ balloon, age: 0 });
    const { colour, light } = balloon.owner === 'gold' ? GOLD : SIDES[balloon.owner];
    this.#throw(balloon, 26, [colour, light], { size: 0.03, speed: 2.6, flat: true });
    if (balloon.owner === 'gold') {
      const spark = {
        color: GOLD.colour,
        color2: GOLD.light,
        speed: 2.4,
        lifeS: 1.3,
        size: 0.16,
        gravity: -1.5,
        drag: 1,
      };
      this.#sparkles.emit(this.#place(balloon), 60, spark);
    }
    this.#gush.fly({ from: this.#place(balloon), seat, radius, flightS: flightMs / 1000 });
    this.camera.jolt(0.06);
  }

  /**
   * The drops have the seat's colours, whoever owned the balloon. Their number, speed and starting
   * distance grow with the radius: 1.3 gives 216 drops.
   */
  splat(balloon: Balloon, { seat, radius }: Hit): void {
    const { colour, dark } = SIDES[seat];
    const drops = { size: 0.042, speed: 2 + 1.5 * radius, from: 0.6 * radius };
    this.#throw(balloon, Math.round(60 + 120 * radius), [colour, dark], drops);
    this.camera.jolt(0.05 + 0.12 * radius);
  }

  clear(): void {
    this.#tears = [];
    this.#gush.stop();
    this.#drops.removeAll();
    this.#sparkles.removeAll();
    // Set at once, so the camera does not ease out of an old close view.
    this.#near = 0;
    this.settle();
  }

  override render(): void {
    // Must come first: the film is drawn into its own targets, and the board then reads the result
    // in the same frame.
    this.#film.follow(this.studio.paint, this.renderer);
    super.render();
  }

  override dispose(): void {
    // The film's passes and targets are not part of the scene's tree, so they need releasing here.
    this.#film.dispose();
    super.dispose();
  }

  protected animate(dt: number): void {
    const { t, studio } = this;
    const slow = studio.slow > 0 ? 0.22 : 1;
    this.#room.time.value = t;
    this.#room.aspect.value = this.camera.aspect;
    this.#wall.rotation.set(0.02 * Math.sin(0.6 * t), 0.045 * Math.sin(0.43 * t), 0.006 * Math.sin(0.7 * t));
    this.#hang(dt * slow);
    this.#gush.step(dt);
    this.#weather.show(studio.paint.crossed, studio.sky.wind, t);
    this.#drops.step(dt * slow);
    this.#sparkles.step(dt * slow);
    this.#frame(dt);
  }

  /** A point of the scene in front of the board at which a balloon shows over its number, seen from the front. */
  #place(balloon: Balloon): Vector3 {
    const z = balloon.height;
    // The camera rests CAMERA.away from the board, so a nearer point must lie closer to the middle
    // to cover the same spot. At a height of 1.2 the factor is 1 - 1.2 / 10.6, about 0.89.
    const nearer = 1 - z / CAMERA.away;
    return this.#spot.set((balloon.x / UNIT) * nearer, (balloon.y / UNIT) * nearer, z);
  }

  /**
   * Rebuilds what hangs before the board, between `begin` and `end`. Only balloons of the sky cast
   * shadows; those of the party and torn ones don't.
   */
  #hang(dt: number): void {
    const { sky, targets } = this.studio;
    this.#board.light(targets.peek());
    this.#balloons.begin(sky.wind);
    this.#shine.visible = false;
    let shadows = 0;
    for (const balloon of sky.balloons) {
      const { x, y, z } = this.#place(balloon);
      this.#balloons.hang(balloon, x, y, z);
      const { owner, size } = balloon;
      // The higher a balloon, the further its shadow slips to the right and down. The count may
      // pass the board's limit, which the board deals with.
      this.#board.shade(shadows++, x + 0.28 * z, y - 0.42 * z, 0.3 * size, owner);
      if (owner !== 'gold') continue;
      this.#shine.visible = true;
      this.#shine.position.set(x, y, z - 0.2);
      this.#shine.material.opacity = 0.55 + 0.15 * Math.sin(4 * this.t);
      if (happens(16, dt)) {
        const spark = {
          color: GOLD.colour,
          color2: GOLD.light,
          speed: 0.25,
          lifeS: 1.4,
          size: 0.09,
          gravity: 0.5,
          drag: 0.4,
        };
        // `#spot` still holds this balloon's place, as nothing since has called `#place`.
        this.#sparkles.emit(this.#spot, 1, { ...spark, jitter: 0.5 });
      }
    }
    this.#board.shadows = shadows;
    // Runs before the party is drawn, so a balloon that it pops leaves the party and is drawn
    // among the tears in the same frame.
    this.#burst(dt);
    for (const balloon of sky.party) {
      const { x, y, z } = this.#place(balloon);
      this.#balloons.hang(balloon, x, y, z);
    }
    for (const tear of this.#tears) {
      tear.age += dt;
      const { x, y, z } = this.#place(tear.balloon);
      // The last argument is the progress of the tear, at least 0.05: an age of 0.06 s gives 0.5.
      if (tear.age < BURST_S) this.#balloons.hang(tear.balloon, x, y, z, Math.max(0.05, tear.age / BURST_S));
    }
    if (this.#tears.length) this.#tears = this.#tears.filter(({ age }) => age < BURST_S);
    this.#balloons.end();
  }

  /** Now and then one of the winner's balloons pops beside the finished board, in a shower of paint. */
  #burst(dt: number): void {
    const { sky } = this.studio;
    if (!sky.party.length || !happens(BURSTS_PER_S, dt)) return;
    // Only balloons near the board's height count. If there is none, this chance passes without a
    // burst.
    const balloon = sky.party.find(({ y }) => Math.abs(y) < 1.6 * UNIT);
    if (!balloon) return;
    // Changes the studio's own sky, so the balloon is gone for every reader of it.
    sky.party = sky.party.filter((other) => other !== balloon);
    this.#tears.push({ balloon, age: 0 });
    const { colour, light } = balloon.owner === 'gold' ? GOLD : SIDES[balloon.owner];
    this.#throw(balloon, 46, [colour, light], { size: 0.05, speed: 2.8 });
    const spark = { color: light, color2: colour, speed: 2.2, lifeS: 1.2, size: 0.13, gravity: -1.5, drag: 1 };
    this.#sparkles.emit(this.#place(balloon), 26, spark);
  }

  /** Close to a balloon worth slow motion; back from the finished board, and near again for its result. */
  #frame(dt: number): void {
    const { slow, focus } = this.studio;
    const revealing = this.#state?.revealing === true && this.#state.phase === 'play';
    this.#revealed = revealing ? this.#revealed + dt : 0;
    const reveal = smoothStep(this.#revealed / CAMERA.revealS);
    // Eases at the same pace whatever the frame rate. At 60 frames a second it covers about 11% of
    // what remains in each frame.
    this.#near = lerp(this.#near, slow > 0 ? 1 : 0, 1 - Math.exp(-7 * dt));
    const [x, y] = [0.55 * (focus.x / UNIT) * this.#near, 0.55 * (focus.y / UNIT) * this.#near];
    // From 10.6 at rest, the distance goes to 7 when fully near and to 13.8 when fully revealed.
    const away = CAMERA.away - CAMERA.close * this.#near + CAMERA.back * reveal;
    this.camera.from(x, y - CAMERA.drop * reveal, away).towards(x, y, 0);
  }

  #throw(
    balloon: Balloon,
    count: number,
    colours: readonly string[],
    { size, speed, from = 0.1, flat = false }: { size: number; speed: number; from?: number; flat?: boolean },
  ): void {
    this.#place(balloon);
    for (let k = 0; k < count; k++) {
      const piece = this.#drops.takeOldest(randomIn(0.7, 1.5));
      const around = randomIn(0, 2 * Math.PI);
      const pace = speed * randomIn(0.25, 1.15);
      piece.position.copy(this.#spot);
      piece.velocity.set(Math.cos(around) * pace, Math.sin(around) * pace + 0.5 * speed, randomIn(0, 0.9) * speed);
      // Starts each piece some way along its own path, so that they don't all leave from one
      // point. Quicker pieces start further out.
      piece.position.addScaledVector(piece.velocity, (from * randomIn(0.4, 1.1)) / speed);
      // The cube makes small pieces common and big ones rare: `luck()` of 0.5 gives 0.46 of the
      // size, and 1 gives 1.6.
      const big = size * (0.3 + 1.3 * luck() ** 3);
      piece.scale.set(big, flat ? 1.6 * big : big, flat ? 0.2 * big : big);
      piece.rotation.set(flat ? randomAround(3) : 0, 0, 0);
      piece.spin.set(flat ? randomIn(4, 12) : 0, 0, 0);
      piece.color.set(at(colours, k % colours.length));
    }
  }

  /**
   * Imported only when called, so the code for the pictures is not loaded with the scene.
   */
  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return { studio: this.studio };
  }
}

export const createBalloon = (mount: HTMLElement, studio: Studio, options: SceneOptions<Calls> = {}) =>
  openScene<Calls, BalloonScene>(
    mount,
    { light: WEAK, ...options },
    SETTING,
    (stage) => new BalloonScene(stage, studio),
  );
