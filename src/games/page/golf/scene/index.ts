/*
 * Draws the golf hole from a course object that it shares with its caller. Each frame advances the
 * course first and then moves camera, balls, rings, players and scenery to match, so the scene
 * keeps little state of its own: which hole it last dressed, and whether the last view was from
 * the tee. Sand and cup events arrive through callbacks that the constructor registers with the
 * course. Shadows are drawn afresh only when the hole changes.
 */
import {
  Color,
  HemisphereLight,
  MathUtils,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  RingGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { at } from '../../../../common/lists';
import { clamp, range } from '../../../../common/numbers';
import { Clouds, hills } from '../../../scene/countryside/land';
import { grass, type Planted, type Spot, trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { WEAK } from '../../../scene/device';
import { lerp, randomAround, randomIn, seededRandom, smoothStep } from '../../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { keyLight } from '../../../scene/lights';
import { Wind } from '../../../scene/loft';
import { blobShadow } from '../../../scene/painting';
import { PiecePool } from '../../../scene/pieces';
import { PuffPool } from '../../../scene/puffs';
import { BALL, type Course, FLIGHT_S, type Spot as Place, SHOT_S, TEE } from '../course';
import { seasonOf } from '../faces';
import { TONES } from '../show';
import { Landmark } from './landmarks';
import { Links } from './links';
import { Party } from './party';

const HORIZON = '#e8ead2';
const SETTING: Setting = {
  base: 'page/golf/golf-assets/',
  models: ['golfer', 'rival'],
  exposure: 1.06,
  haze: HORIZON,
  fog: { near: 60, far: 160 },
  lens: { fov: 36, near: 0.3, far: 400, rate: 2.1, minAspect: 1.35, minUprightAspect: 1 },
};
const TEE_VIEW = { y: 2.8, z: 9, looksAt: new Vector3(0, 0.4, -28) };
/**
 * Play runs towards negative z, so `back` is added to the green's z and puts the camera on the tee
 * side of it.
 */
const GREEN_VIEW = { y: 6.6, back: 19.5 };
const SUN = new Vector3(-10, 16, 8);
/** By then the club has met the ball. */
const SWUNG_S = 0.2;
/**
 * Balls, shadows and rings are made up front in this number and matched to `course.balls` by
 * index; a ball beyond it would not be drawn.
 */
const MOST_BALLS = 3;
const NEXT_BALL_AFTER_S = 2.4;
/** Until who is next stands at the ball. */
const NEXT_PLAYER_S = 2;
/** By what the shot came to, from an eagle up. */
const RINGS = ([-2, -1, 0, 1, 2] as const).map((rel) => new Color(TONES[rel]));
const CONFETTI = ['#f2c14e', '#ffffff', '#ff6b5a', '#3ddc84'];

/**
 * False inside an ellipse round x 12 or -12 and z -24, which is 6.5 across each way in x and 6.5 /
 * 1.4, about 4.6, in z. At z -24 a tree at x 14 is dropped (2 from the centre) and one at x 20
 * stays (8 from it).
 */
const dry = ({ x, z }: Spot) => Math.hypot(Math.abs(x) - 12, 1.4 * (z + 24)) > 6.5;

/** Two bands of trees along the fairway and a few behind the green. */
function woods(seed: number, count: number, size: number): Spot[] {
  // A fixed seed plants the same wood on every load.
  const random = seededRandom(seed);
  // Odd trees go right and even ones left. Each gets its own slice of the length and a random
  // place within it, which avoids clumps and gaps: tree 8 of 16 with a draw of 0.5 stands at 8.5 /
  // 16 of the way from 2 to -58, near z -30.
  const along = range(1, count).map((tree) => ({
    x: (tree % 2 ? 1 : -1) * lerp(14, 27, random()),
    z: lerp(2, -58, (tree + random()) / count),
    size: size * lerp(0.8, 1.3, random()),
  }));
  const behind = range(1, 5).map((tree) => ({
    x: lerp(-16, 16, (tree + random()) / 5),
    z: lerp(-52, -60, random()),
    size,
  }));
  // The filter may leave fewer trees than were asked for.
  return [...along, ...behind].filter(dry);
}

export class GolfScene extends GameScene<Record<never, never>> {
  readonly #links = new Links();
  readonly #landmark = new Landmark();
  /** What wears the colours of the hole's season. */
  readonly #leaves: readonly Planted[];
  readonly #wind = new Wind();
  readonly #clouds: Clouds;
  readonly #puffs = new PuffPool(140);
  readonly #confetti: PiecePool;
  /**
   * `#next` borrows the material of the first ball, so this field has to stay above it: fields are
   * initialised in the order they are written.
   */
  readonly #balls = range(1, MOST_BALLS).map(() => {
    const ball = new Mesh(
      new SphereGeometry(BALL, 14, 10),
      new MeshLambertMaterial({ color: '#ffffff', emissive: '#777777' }),
    );
    return { ball, shadow: blobShadow(1, 1) };
  });
  /** The ball that waits to be played, and rings round those that lie. */
  readonly #next = new Mesh(new SphereGeometry(BALL, 14, 10), this.#balls[0]?.ball.material);
  readonly #rings = range(1, MOST_BALLS).map(
    () =>
      new Mesh(
        new RingGeometry(0.62, 0.84, 32).rotateX(-Math.PI / 2),
        new MeshBasicMaterial({ transparent: true, opacity: 0.9, toneMapped: false, depthWrite: false }),
      ),
  );
  readonly #party: Party;
  /**
   * Matches no hole, so the first frame dresses the scene.
   */
  #hole = -1;
  /**
   * Where the last frame stood, kept so that `#watch` can notice the change between tee and green.
   */
  #teed = true;

  constructor(
    stage: Stage<Record<never, never>>,
    private readonly course: Course,
  ) {
    super(stage);
    // Clouds, grass and trees draw from this one stream in turn, so an extra draw or another order
    // changes the look of whatever is built later.
    const random = seededRandom(8);
    const sky = skyDome(
      { zenith: '#3a86d0', middle: '#9fd2ec', horizon: HORIZON, sun: '#ffe9b8', sunAt: new Vector3(-40, 30, -80) },
      200,
    );
    this.#clouds = new Clouds(7, { halfWidth: 90, low: 20, high: 40, near: -70, far: -110 }, random);
    const ground = new Mesh(
      new PlaneGeometry(400, 400).rotateX(-Math.PI / 2),
      new MeshLambertMaterial({ color: '#5f9c39' }),
    );
    ground.receiveShadow = true;
    const key = keyLight({
      color: '#fff0cf',
      intensity: 2.7,
      position: SUN.clone().multiplyScalar(3),
      reach: { x: 34, y: 40 },
      shadowTexels: 2048,
    });
    // Light and target both move down the course, which keeps the slant of the sunlight while the
    // shadowed area covers the fairway and green instead of the tee alone.
    key.position.z -= 26;
    key.target.position.z = -26;
    const far = hills([
      { x: -50, z: -120, width: 110, height: 15, colours: ['#9cc48c', '#b5d6a0'] },
      { x: 44, z: -126, width: 130, height: 19, colours: ['#93bf94', '#aed3a8'] },
      { x: -4, z: -100, width: 90, height: 8, colours: ['#7fb35f', '#9cc874'] },
    ]);
    // Tufts begin at 9.5 from the middle, clear of the fairway, which is 8.5 wide to either side.
    const rough = grass(
      range(1, 260)
        .map(() => ({
          x: (random() < 0.5 ? -1 : 1) * lerp(9.5, 26, random()),
          z: lerp(4, -52, random()),
          size: 0.5,
        }))
        .filter(dry),
      ['#5b9434', '#93c253'],
      this.#wind,
      random,
    );
    const pines = trees('pine', woods(4, 16, 2.3), ['#2c7a4b', '#4f9a58'], random);
    this.#leaves = [
      trees('round', woods(17, 20, 2.1), seasonOf(0), random),
      trees('bush', woods(29, 12, 1.3), seasonOf(0), random),
    ];
    for (const tree of [pines, ...this.#leaves]) tree.castShadow = true;
    this.#confetti = new PiecePool(
      new PlaneGeometry(0.22, 0.14),
      new MeshLambertMaterial({ side: 2, emissive: '#555555' }),
      70,
      ({ velocity }, dt) => {
        // The exponential makes the drag independent of the frame rate. `multiplyScalar` returns
        // the same vector, so gravity is taken from the slowed velocity; a falling piece settles
        // at about 5 / 1.2, or 4.2 units a second.
        velocity.multiplyScalar(Math.exp(-1.2 * dt)).y -= 5 * dt;
      },
    );
    this.#party = new Party(stage.models, course);
    // The light's target is added too, since three.js updates the matrix of a target only when it
    // is in the scene.
    this.world.add(
      sky,
      this.#clouds,
      far,
      ground,
      rough,
      pines,
      ...this.#leaves,
      this.#links,
      this.#landmark,
      new HemisphereLight('#dcefff', '#86a35a', 1.5),
      key,
      key.target,
      ...this.#balls.flatMap(({ ball, shadow }) => [shadow, ball]),
      ...this.#rings,
      this.#next,
      this.#party,
      this.#confetti,
      this.#puffs,
    );
    // Nothing that casts a shadow moves.
    this.renderer.shadowMap.autoUpdate = false;
    // Here `at` is a place, and hides the imported list helper of that name.
    course.listeners.push({ sand: (at) => this.#sand(at), cup: (at) => this.#cheer(at) });
  }

  override get sights(): Readonly<Record<string, Object3D | undefined>> {
    const { teeing, winners } = this.course;
    return {
      player: teeing ? this.#party.atBall : undefined,
      flag: winners.length ? undefined : this.#links.pin,
    };
  }

  /**
   * Lasts beyond the shot itself, until the next player has had time to walk to the ball.
   */
  protected override get busy(): boolean {
    return this.course.shotS < SHOT_S + NEXT_PLAYER_S;
  }

  /**
   * Imported on demand, so the module loads only when it is asked for.
   */
  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return { course: this.course };
  }

  protected animate(dt: number): void {
    const { course } = this;
    // Has to come first: everything below reads the course, and would otherwise lag a frame behind
    // it.
    course.step(dt);
    if (course.hole.index !== this.#hole) {
      this.#hole = course.hole.index;
      this.#links.show(course.hole);
      this.#landmark.show(course.hole);
      for (const leaves of this.#leaves) leaves.paint(seasonOf(this.#hole));
      // With automatic updates off, the shadows of the last hole would stay on the ground without
      // this request. The renderer resets the flag once it has drawn them.
      this.renderer.shadowMap.needsUpdate = true;
    }
    const { pin } = course.hole;
    if (course.winners.length) {
      // A wide room takes three from nearer by.
      const away = course.players > 3 ? 1 : clamp(1.05 / this.camera.shape, 0.78, 1);
      // With `away` at 1 the camera is 3.1 high and 11.5 from the pin; at 0.78 it is about 2.8
      // high and 9 from it.
      this.camera.from(pin.x + 0.8, 1.9 + 1.2 * away, pin.z + 11.5 * away).towards(pin.x, 1.9, pin.z);
    } else {
      this.#watch();
    }
    for (const [index, { ball, shadow }] of this.#balls.entries()) {
      const from = course.balls[index];
      // A slot without a ball hides its mesh too, which clears the balls of the last hole or of an
      // undone shot.
      ball.visible = shadow.visible = !!from && !from.gone;
      if (!from || from.gone) continue;
      ball.position.set(from.x, from.y, from.z);
      // Above the green at 0.05 and the cup at 0.07 but below the rings at 0.09, so that the flat
      // layers do not flicker through each other.
      shadow.position.set(from.x, 0.075, from.z);
      // Shrinks as the ball climbs: 0.75 at height 3.5, and no smaller than 0.5 from height 7 up.
      shadow.scale.setScalar(Math.max(0.5, 1 - from.y / 14));
      // A frame in which no time passes leaves no trail.
      if (from.flying && dt)
        this.#puffs.puff(ball.position, 1, {
          color: '#ffffff',
          speed: 0.1,
          spread: 0.02,
          size: 0.3,
          growth: 0.2,
          lifeS: 0.6,
          opacity: 0.5,
        });
    }
    for (const [index, ring] of this.#rings.entries()) {
      const from = course.balls[index];
      ring.visible = !!from?.rests && !course.winners.length;
      if (!from || !ring.visible) continue;
      ring.position.set(from.x, 0.09, from.z);
      // `rel` runs from -2 to 2 and the list from 0 to 4, so an eagle takes the first colour and
      // par the third.
      ring.material.color.copy(at(RINGS, from.rel + 2));
      ring.scale.setScalar(1 + 0.07 * Math.sin(5 * this.t));
    }
    // Held back after a shot so that the waiting ball does not appear while the last one is still
    // being watched.
    this.#next.visible = !course.winners.length && course.shotS > NEXT_BALL_AFTER_S;
    this.#next.position.set(course.ballAt.x, BALL, course.ballAt.z);
    this.#party.step(dt, this.t);
    this.#wind.time.value = this.t;
    this.#clouds.step(dt);
    this.#links.pin.step(dt, this.t, course.teeing);
    this.#landmark.step(this.t);
    this.#confetti.step(dt);
    this.#puffs.step(dt);
  }

  /** From the tee, from over the green, and along with the ball from one to the other. */
  #watch(): void {
    const { hole, teeing, shotFrom, shotS, balls } = this.course;
    const { green, pin } = hole;
    const middle = (green.x + pin.x) / 2;
    // Compared by identity: only a shot that started from the `TEE` object itself is followed, and
    // its ball is the last in the list.
    const drive = shotFrom === TEE ? balls.at(-1) : undefined;
    const cut = teeing !== this.#teed;
    this.#teed = teeing;
    // 0 is the view from the tee and 1 the one over the green. A drive eases between them from the
    // moment the club has met the ball until the flight ends; a shot from anywhere else starts at
    // 1.
    const share = teeing ? 0 : drive ? smoothStep((shotS - SWUNG_S) / (FLIGHT_S - SWUNG_S)) : 1;
    // Upright, the sign beside the tee would be cut off, and whoever plays from before the green.
    const aside = this.camera.upright ? -0.9 : 0;
    const x = 0.7 * middle * share + aside;
    const y = lerp(TEE_VIEW.y, GREEN_VIEW.y, share);
    const z = lerp(TEE_VIEW.z, green.z + GREEN_VIEW.back, share);
    const look = { x: middle * share + aside, y: lerp(0.4, 0.2, share), z: lerp(-28, green.z + 0.5, share) };
    this.camera.from(x, y, z);
    if (!drive?.flying) {
      this.camera.towards(look.x, look.y, look.z);
      // Only the return to the tee is a cut; arriving at the green needs none, as the drive has
      // already brought the camera there.
      if (cut && teeing) this.camera.snap();
      return;
    }
    // The ball and the green, one at the top and one at the foot.
    const up = Math.max(0, Math.atan2(drive.y - y, z - drive.z));
    const down = Math.atan2(look.y - y, z - look.z);
    const away = z - look.z;
    // Opens the lens to hold both with a margin: 30 degrees between ball and green give 30 * 1.3 +
    // 6 = 45. Below about 23 degrees the usual lens is wide enough and stays.
    const wide = Math.max(SETTING.lens.fov, MathUtils.radToDeg(up - down) * 1.3 + 6);
    // Aims along the angle halfway between the two, turned into a height at the distance of the
    // green.
    this.camera.towards(look.x, y + away * Math.tan((up + down) / 2), look.z, wide);
    this.camera.snap();
  }

  celebrate(): void {
    // Bursts at 0.4, 1.5, 2.6 and 3.7 seconds. The pin is looked up when each one goes off, not
    // when it is planned.
    for (const wave of [0, 1, 2, 3]) this.later(0.4 + 1.1 * wave, () => this.#cheer(this.course.hole.pin));
  }

  /** Leaves nothing of a celebration that an undo or a rematch has ended. */
  clear(): void {
    this.clock.clear();
    this.#confetti.removeAll();
  }

  #sand({ x, z }: Place): void {
    this.#puffs.puff(new Vector3(x, 0.2, z), 9, {
      color: '#f0dfa8',
      speed: 2,
      size: 0.5,
      growth: 2.4,
      lifeS: 0.9,
      opacity: 0.8,
      gravity: 1.5,
      up: 1.1,
    });
  }

  #cheer({ x, z }: Place): void {
    this.#links.pin.kick();
    for (const _ of range(1, 40)) {
      const piece = this.#confetti.take(1.9);
      // When the pool has no piece to give, the rest of the burst is left out.
      if (!piece) return;
      piece.position.set(x, 0.3, z);
      piece.velocity.set(randomAround(3.4), randomIn(4, 9), randomAround(3.4));
      piece.rotation.set(randomAround(3), randomAround(3), 0);
      piece.spin.set(randomAround(9), randomAround(9), randomAround(9));
      piece.color.set(CONFETTI[Math.floor(randomIn(0, CONFETTI.length))] ?? '#ffffff');
    }
  }
}

export const createGolf = (mount: HTMLElement, course: Course, options: SceneOptions<Record<never, never>> = {}) =>
  openScene<Record<never, never>, GolfScene>(
    mount,
    { light: WEAK, ...options },
    SETTING,
    (stage) => new GolfScene(stage, course),
  );
