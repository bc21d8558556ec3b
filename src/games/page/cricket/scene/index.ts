/*
 * Runs the whole cricket picture: it owns the players, the ball, one wicket, the grounds and the
 * running BallFilm, and shows them in one of three modes. The game picks a ground with setVenue
 * and the batting side with bat, then calls deliver for each ball; lineUp and celebrate switch to
 * the group pictures. The animate method turns real time into film time, steps the film first and
 * then everything it has given wishes to, and passes the film's turns on through the callbacks.
 * Between balls, the players are sent back to their places and the camera goes to its next shot.
 */
import {
  type DirectionalLight,
  HemisphereLight,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  SphereGeometry,
  Vector3,
} from 'three';
import { clamp, range } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { WEAK } from '../../../scene/device';
import { happens, heading, luck, randomIn } from '../../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { keyLight } from '../../../scene/lights';
import { blobShadow, fittedText, Painting, plate } from '../../../scene/painting';
import { PuffPool } from '../../../scene/puffs';
import { fit, placed } from '../../../scene/shapes';
import type { Ground } from '../coverage';
import { type Ball, GUARD, type Kind, PITCH_CENTRE_Z } from '../film';
import { other } from '../logic';
import type { Delivery, Seat } from '../state';
import { SIDES } from '../view/sides';
import { middle, Venue } from './arena';
import { BallFilm } from './ball-film';
import { Players } from './players';
import { around } from './stands';
import { Wicket } from './wicket';

type Calls = {
  /** The ball leaves the bowler's hand. */
  onBowl: [];
  /** It meets the bat or the stumps. */
  onHit: [kind: Kind];
  /**
   * Not sent for a ball cut short by the next one or by a change of mode.
   */
  onOutcome: [];
};

/**
 * Day first, then night, matched by index to #venue.
 */
const LOOKS = [
  {
    haze: '#dff0f2',
    sky: '#d6ecff',
    land: '#6f9a44',
    glow: 1.35,
    sun: '#fff2d6',
    sunlight: 2.9,
    at: [22, 40, 18],
    shine: 0.26,
  },
  {
    haze: '#1b2f66',
    sky: '#c4d2ff',
    land: '#3f6a58',
    glow: 1.5,
    sun: '#f4f6ff',
    sunlight: 2.8,
    at: [-16, 40, 22],
    shine: 0.5,
  },
] as const;

/**
 * The model names are the keys that Venue and the scene look up. Haze and shine start with the
 * daytime look; setVenue and animate change them later.
 */
const SETTING: Setting = {
  base: 'page/cricket/cricket-assets/',
  models: [
    'batter',
    'bowler',
    'keeper',
    'umpire',
    'stumps',
    'bat',
    'stand',
    'pavilion',
    'scoreboard',
    'screen',
    'trophy',
    'tea',
    'roller',
  ],
  exposure: 1.04,
  haze: LOOKS[0].haze,
  fog: { near: 90, far: 320 },
  lens: { fov: 42, near: 0.1, far: 700, rate: 2.8, minAspect: 1.2, minUprightAspect: 0.7 },
  shine: { strength: LOOKS[0].shine, radius: 0.6, threshold: 0.95, grade: { saturation: 1.18, corners: 0.72 } },
};

const { sin, cos, max } = Math;
const CONFETTI = ['#ffd400', '#ffffff', '#33b4ff', '#ff5a4a'];
/** Where the camera stands for a ball, in turn. */
const BASE_SHOTS = [
  [1.9, 2.1, 4.2, 0.9, -5, 42],
  [-2.8, 1.9, 3.8, 0.9, -5, 43],
  [0.9, 4.5, 8.8, 0.5, -4, 36],
] as const;
const LOW_ROOM_ZOOM = 0.74;
/** Whoever stands nearer to the lens would be a head in the picture's corner, and isn't drawn. */
const TOO_NEAR = 3;

/** Cricket on the village green or in the stadium: every ball as a film. */
export class CricketScene extends GameScene<Calls> implements Ground {
  readonly #players: Players;
  /** Each is built when it is first played on. */
  readonly #venues: (Venue | undefined)[] = [];
  /**
   * Kept beyond the constructor because the second ground may be built much later.
   */
  readonly #models: Stage<Calls>['models'];
  readonly #sun: DirectionalLight;
  readonly #sky = new HemisphereLight(LOOKS[0].sky, LOOKS[0].land, LOOKS[0].glow);
  readonly #wicket: Wicket;
  readonly #ball = new Mesh(
    new SphereGeometry(0.085, 16, 12),
    new MeshLambertMaterial({ color: '#d01f1f', emissive: '#7a0d0d' }),
  );
  readonly #shadow = blobShadow(0.5, 0.5);
  readonly #trophy: Object3D | undefined;
  readonly #puffs = new PuffPool(130);
  readonly #confetti = new Confetti(160, { colors: CONFETTI, size: { width: 0.14, height: 0.24 } });
  readonly #figures = new Painting(512, 256);
  readonly #board = plate(this.#figures, 4);
  #mode: 'play' | 'lobby' | 'final' = 'play';
  #venue = 0;
  #batting: Seat = 0;
  /**
   * Null while the batter waits for the next ball.
   */
  #film: BallFilm | null = null;
  /**
   * Balls shown so far, which picks the camera's shot.
   */
  #shots = 0;
  /**
   * The crowd's excitement: 1 at a cheer, falling by 0.35 a second, so gone after about 2.9
   * seconds.
   */
  #hype = 0;

  constructor(stage: Stage<Calls>) {
    super(stage);
    const { models } = stage;
    this.#models = models;
    this.#players = new Players(models);
    this.#sun = keyLight({
      color: LOOKS[0].sun,
      intensity: LOOKS[0].sunlight,
      position: new Vector3(22, 40, 18),
      reach: { x: 17, y: 17 },
      shadowTexels: 2048,
    });
    // The target is added to the world as well, since three.js would otherwise not update its
    // world position and the light would go on aiming at the origin.
    this.#sun.target.position.z = PITCH_CENTRE_Z;
    const stumps = models.get('stumps');
    // An empty mesh takes the place of missing stumps, so the wicket and its copy at the far end
    // can be built all the same.
    const standing = stumps ? fit(stumps, 0.86, { along: 'y' }) : new Mesh();
    this.#wicket = new Wicket(standing);
    const cup = models.get('trophy');
    this.#trophy = cup && fit(cup, 1.3, { along: 'y' });
    if (this.#trophy) this.world.add(this.#trophy);
    this.#ball.castShadow = true;
    // The copy at z -16 is the bowler's end. It isn't part of the Wicket, so it stays up when that
    // falls.
    this.world.add(
      ...middle(),
      this.#wicket,
      placed(standing.clone(), 0, 0, -16),
      this.#players,
      this.#ball,
      this.#shadow,
      this.#board,
      this.#sun,
      this.#sun.target,
      this.#sky,
      this.#puffs,
      this.#confetti,
    );
    // Last, since both work on the lights, board and players made above.
    this.setVenue(0);
    this.bat(0);
  }

  override get sights(): Readonly<Record<string, Object3D | undefined>> {
    // The batter can be pointed out only while waiting for a ball, not during a film or a group
    // picture.
    const waits = this.#mode === 'play' && !this.#film;
    return { batter: waits ? this.#players.striker.character.root : undefined };
  }

  setVenue(venue: number): void {
    // Whatever isn't 0 counts as the night ground.
    this.#venue = venue ? 1 : 0;
    const look = LOOKS[this.#venue] ?? LOOKS[0];
    for (const ground of this.#venues) if (ground) ground.visible = false;
    // Reading #here builds the ground if this is its first use. The others were hidden before, so
    // just one is seen.
    this.#here.visible = true;
    this.haze.set(look.haze);
    this.#sun.color.set(look.sun);
    this.#sun.intensity = look.sunlight;
    const [x, y, z] = look.at;
    // Light and target are both shifted by the pitch's centre, so the light's direction is just
    // the look's `at`.
    this.#sun.position.set(x, y, z + PITCH_CENTRE_Z);
    this.#sky.color.set(look.sky);
    this.#sky.groundColor.set(look.land);
    this.#sky.intensity = look.glow;
    const { board } = this.#here;
    // A ground without a board hides the writing instead of leaving it where the last ground had
    // it.
    this.#board.visible = !!board;
    if (!board) return;
    placed(this.#board, board.at.x, board.at.y, board.at.z, board.yaw);
    this.#board.scale.setScalar(board.size);
  }

  /** Writes on the scoreboard. */
  tell(title: string, score: string, line: string): void {
    this.#figures.show([title, score, line].join('|'), (pen, width) => {
      pen.fillStyle = '#14211c';
      pen.fillRect(0, 0, width, 256);
      fittedText(pen, title, width / 2, 42, { px: 44, width: width - 40 });
      fittedText(pen, score, width / 2, 132, { px: 110, width: width - 40, fill: '#ffd400' });
      fittedText(pen, line, width / 2, 222, { px: 38, width: width - 40 });
    });
  }

  /**
   * A fresh start for the side at bat. A film still running is dropped without being settled,
   * unlike in deliver. The targets have to be set by #takePlaces before the players can snap to
   * them.
   */
  bat(seat: Seat): void {
    this.#mode = 'play';
    this.#batting = seat;
    this.#drop();
    this.#players.dress(SIDES[seat], SIDES[other(seat)]);
    this.#takePlaces();
    this.#players.snap();
    this.camera.snap();
  }

  deliver(delivery: Delivery, batting: Seat): void {
    // Ended properly and not just dropped, so batters who have run still change ends before the
    // new ball.
    this.#film?.end();
    // Covers the first ball after a group picture and a change of sides. Otherwise players walk
    // back to their places by themselves.
    if (this.#mode !== 'play' || this.#batting !== batting) this.bat(batting);
    // Counted before #takePlaces, which picks the shot from it.
    this.#shots++;
    this.#takePlaces();
    this.camera.snap();
    this.#film = new BallFilm(
      delivery,
      {
        players: this.#players,
        wicket: this.#wicket,
        ball: this.#ball,
        camera: this.camera,
        puffs: this.#puffs,
      },
      {
        bowled: () => this.cb('onBowl'),
        struck: (kind) => this.cb('onHit', kind),
        outcome: (ball) => this.#outcome(ball),
      },
    );
  }

  howzat(): void {
    this.#players.appeal();
    this.camera.jolt(0.2);
  }

  lineUp(first: Seat): void {
    // Comes first: it clears the old poses and dresses both sides, and the poses below are set on
    // top.
    this.#gather('lobby');
    const { batters, bowler, field, keeper, umpire } = this.#players;
    const [yellow, blue] = batters;
    const front = heading(0, 1);
    yellow.go(-1.5, -8, front).character.golf = -0.2;
    blue.go(1.5, -8, front).character.golf = -0.2;
    bowler.go(-2.9, -8.4, front);
    field[0].go(2.9, -8.4, front);
    // The first fielder wears the second side's colours here. With `first` at 1 that fielder waves
    // and the bowler dances; at 0 it is the other way round.
    const [waves, dances] = first ? [field[0], bowler] : [bowler, field[0]];
    waves.character.act = 'wave';
    dances.character.dance = true;
    keeper.go(-4.4, -9.2, front);
    umpire.go(4.4, -9.2, front);
    this.#players.snap();
  }

  celebrate(winner: Seat | null): void {
    this.#gather('final');
    const { batters, bowler, field, keeper, umpire } = this.#players;
    const front = heading(0, 1);
    const yellow = [batters[0], bowler];
    const blue = [batters[1], field[0]];
    // With no winner, the first side takes the front places, but claps instead of partying.
    const [winners, losers] = winner === 1 ? [blue, yellow] : [yellow, blue];
    for (const [index, one] of winners.entries()) {
      one.go(index ? 1.45 : -1.45, -7.6, front);
      if (winner === null) one.character.act = 'clap';
      else one.character.party = true;
    }
    for (const [index, one] of losers.entries()) one.go(index ? 4.2 : -4.2, -10.2, front).character.act = 'clap';
    keeper.go(-6, -11, front).character.act = 'clap';
    umpire.go(6, -11, front).character.act = 'clap';
    this.#players.snap();
    this.#cheer();
  }

  protected override get busy(): boolean {
    return this.#film !== null;
  }

  /**
   * A dynamic import, so the module is loaded only when the pictures are first asked for.
   */
  protected override readonly pictures = () => import('./pictures');

  /** For the pictures. */
  get cast() {
    return { ball: this.#ball, puffs: this.#puffs, shadow: this.#shadow };
  }

  protected animate(real: number): void {
    // Film time, slower than real time just after a big moment. Players, ball, puffs and confetti
    // go by it; the crowd, its excitement and its flashes go by real time.
    const dt = this.#film?.paced(real) ?? real;
    const { all, striker, bowler } = this.#players;
    const plays = this.#mode === 'play';
    if (!plays) this.#swing(dt);
    // Before the players' own steps, so they already act in this frame on what the film has just
    // asked for.
    this.#film?.step(dt);
    if (this.#film?.over) {
      this.#film = null;
      this.#takePlaces();
      this.camera.snap();
    }
    this.#wicket.step(dt);
    // Without a ball to see, everybody looks at the bowler.
    const eye = this.#ball.visible ? this.#ball.position : bowler.character;
    for (const one of all) {
      const { root } = one.character;
      // Set anew on each frame of play, which also brings back the fielders hidden for a group
      // picture.
      if (plays) root.visible = one.awayFrom(this.camera.position.x, this.camera.position.z) > TOO_NEAR;
      // In play a hidden figure is still stepped, so it walks on and comes back into view in the
      // right place.
      if (!plays && !root.visible) continue;
      // The bowler can't watch himself and looks at the batter instead.
      const watched = one === bowler && !this.#ball.visible ? striker.character : eye;
      one.step(dt, this.t, plays ? watched : null);
    }
    if (plays && !this.#film) {
      // A slight sway of the bat round the guard, once in about two seconds.
      striker.character.golf = GUARD + 0.07 * sin(3.2 * this.t);
      // Repeated on each frame, so the zoom follows when the room changes its shape.
      this.#watch();
    }
    // After all have moved, so the bats go by this frame's poses.
    this.#players.holdBats();
    this.#ball.rotation.x += 26 * dt;
    // Far away it would be lost among the crowd.
    this.#ball.scale.setScalar(clamp(this.#ball.position.distanceTo(this.camera.position) / 11, 1, 4));
    this.#shadow.visible = this.#ball.visible;
    // copy returns the position itself, so the height is then set on the shadow and not on the
    // ball.
    this.#shadow.position.copy(this.#ball.position).y = 0.03;
    // Wider the higher the ball flies: 2.2 times its size at a height of 10.
    this.#shadow.scale.setScalar(1 + 0.12 * this.#ball.position.y);
    if (this.#trophy) this.#trophy.rotation.y = 0.6 * this.t;
    if (this.bloom) this.bloom.strength = (LOOKS[this.#venue] ?? LOOKS[0]).shine;
    this.#hype = max(0, this.#hype - 0.35 * real);
    this.#here.step(real, this.t, this.#hype);
    // Only by night: a rate of 3 when it is calm, up to 23 right after a cheer.
    if (this.#venue && happens(3 + 20 * this.#hype, real)) this.#flash();
    this.#puffs.step(dt);
    this.#confetti.step(dt);
  }

  /**
   * Not a plain getter: the first reading on a ground builds it and adds it to the world.
   */
  get #here(): Venue {
    const built = this.#venues[this.#venue];
    if (built) return built;
    const ground = new Venue(this.#models, this.#venue === 1);
    this.world.add(ground);
    return (this.#venues[this.#venue] = ground);
  }

  #drop(): void {
    this.#film = null;
    this.#ball.visible = false;
    // Reads the mode, so callers must set that first.
    if (this.#trophy) this.#trophy.visible = this.#mode !== 'play';
  }

  /** The camera cuts to its shots: on its way from one to the next it would brush past somebody's head. */
  #takePlaces(): void {
    this.#ball.visible = false;
    this.#wicket.stand();
    this.#players.takePlaces();
    // The camera is only told where to go. Callers who want the cut snap it themselves.
    this.#watch();
  }

  #watch(): void {
    // Each shot is where the camera stands (x, y, z), the height and depth it looks at, and its
    // angle of view. Ball 4 takes the second, since 4 % 3 is 1, and looks at x 0.42, slightly
    // across from its place at -2.8.
    const [x, y, z, lookY, lookZ, fov] = BASE_SHOTS[this.#shots % BASE_SHOTS.length] ?? BASE_SHOTS[0];
    this.camera.from(x, y, z).towards(-0.15 * x, lookY, lookZ, fov * this.#zoom);
  }

  /** A low and wide room has more to its sides than it needs. */
  get #zoom(): number {
    // Full angle up to a shape of 1.4, 0.85 of it at 2, and no less than 0.74 from about 2.44 on.
    return clamp(1.35 - 0.25 * this.camera.shape, LOW_ROOM_ZOOM, 1);
  }

  /** Line-up and celebration: both sides in their own colours, before the crowd. */
  #gather(mode: 'lobby' | 'final'): void {
    const { batters, bowler, field, keeper } = this.#players;
    const [yellow, blue] = SIDES;
    // Before #drop, which shows the trophy by the mode.
    this.#mode = mode;
    this.#drop();
    this.#wicket.stand();
    this.#players.rest();
    // The first fielder stays, making up the second side's pair with its batter.
    for (const one of field.slice(1)) one.character.root.visible = false;
    for (const one of [batters[0], bowler]) one.wear(yellow);
    for (const one of [batters[1], field[0]]) one.wear(blue);
    keeper.wear('#ffffff');
    this.#trophy?.position.set(0, 0, mode === 'lobby' ? -7.4 : -7.7);
  }

  #swing(dt: number): void {
    // The camera swings 0.65 radians to either side and back in about 25 seconds.
    const angle = 0.65 * sin(0.25 * this.t);
    const radius = this.#mode === 'lobby' ? 9.5 : 7.5;
    this.camera
      .from(radius * sin(angle), 2.2 + 0.25 * sin(0.3 * this.t), PITCH_CENTRE_Z + radius * cos(angle))
      .towards(0, 1.1, -8.2, 40 * this.#zoom);
    // The final keeps cheering, now and then at random.
    if (this.#mode === 'final' && happens(0.9, dt)) this.#cheer();
  }

  #outcome({ kind, end }: Ball): void {
    if (kind === 'four' || kind === 'six' || kind === 'wicket') this.#cheer();
    if (kind === 'six')
      this.#confetti.cannon(new Vector3(end.x, 3, end.z), new Vector3(0, 1, 0), 50, { speed: 9, spread: 1 });
    // Last, since the listener may bowl the next ball straight away, and the cheer belongs to this
    // one.
    this.cb('onOutcome');
  }

  #cheer(): void {
    this.#hype = 1;
    this.#here.cheer();
    // Six bursts at random places round the ring, each thrown harder than the one before, at
    // speeds from 8 to 13.
    for (const burst of range(0, 5)) {
      const at = around(2 * Math.PI * luck(), 48, 5);
      this.#confetti.cannon(at, new Vector3(0, 1, 0), 6, { speed: 8 + burst, spread: 1, lifeS: 2.5 });
    }
  }

  /** Somebody in the crowd takes a picture. */
  #flash(): void {
    // A single puff that doesn't move and is gone after 0.16 seconds, drawn additively so that it
    // brightens what is behind it.
    this.#puffs.puff(around(2 * Math.PI * luck(), 48, randomIn(3, 7)), 1, {
      color: '#ffffff',
      speed: 0,
      size: 1.6,
      lifeS: 0.16,
      growth: 0.4,
      additive: true,
      opacity: 1,
    });
  }
}

/**
 * The options are spread after the default, so a caller's own `light` wins over what the device
 * suggests.
 */
export const createCricket = (mount: HTMLElement, options: SceneOptions<Calls> = {}) =>
  openScene<Calls, CricketScene>(mount, { light: WEAK, ...options }, SETTING, (stage) => new CricketScene(stage));
