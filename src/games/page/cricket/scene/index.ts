import {
  type DirectionalLight,
  HemisphereLight,
  Matrix4,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  SphereGeometry,
  Vector3,
} from 'three';
import { clamp, range } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { WEAK } from '../../../scene/device';
import { happens, heading, luck, randomIn, smoothStep } from '../../../scene/easing';
import {
  LabScene,
  openScene,
  type Poster,
  type SceneOptions,
  type Setting,
  type Stage,
} from '../../../scene/lab-scene';
import { keyLight } from '../../../scene/lights';
import { blobShadow, fittedText, Painting, plate } from '../../../scene/painting';
import { PuffPool } from '../../../scene/puffs';
import type { RigCharacter } from '../../../scene/rig/character';
import { fit, placed } from '../../../scene/shapes';
import type { Ground } from '../coverage';
import { type Ball, ballOf, batAngle, CONTACT_S, GUARD, type Kind, moveBall, PITCH_CENTRE_Z, RELEASE_S } from '../film';
import { other } from '../logic';
import type { Delivery, Seat } from '../state';
import { SIDES } from '../view/sides';
import { middle, Venue } from './arena';
import { Cricketer } from './cricketer';

type Calls = {
  /** The ball leaves the bowler's hand. */
  onBowl: [];
  /** It meets the bat or the stumps. */
  onHit: [kind: Kind];
  onOutcome: [];
};

const LOOKS = [
  { haze: '#dff0f2', sky: '#d6ecff', land: '#6f9a44', glow: 1.5, sun: '#fff2d6', sunlight: 2.7, at: [22, 40, 18] },
  { haze: '#1b2f66', sky: '#c4d2ff', land: '#4a7a58', glow: 1.9, sun: '#f4f6ff', sunlight: 2.8, at: [-16, 40, 22] },
] as const;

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
};

const { sin, cos, max, min, PI } = Math;
const CREASE = { x: -0.62, z: -1.15 };
const MARK = { x: 0.75, z: -25.5 };
const FIELDERS = [
  [9, -6],
  [-11, -10],
  [8, -22],
] as const;
const BAT = { length: 0.95, overGrip: 0.22 };
const CONFETTI = ['#ffd400', '#ffffff', '#33b4ff', '#ff5a4a'];
/** Where the camera stands before a ball, in turn. */
const BASE_SHOTS = [
  [2.4, 2.1, 4.3, 0.9, -5, 42],
  [-3, 1.9, 3.9, 0.9, -5, 43],
  [0.9, 3.7, 6.6, 0.5, -5, 40],
] as const;

interface Film {
  ball: Ball;
  seconds: number;
  from: Vector3;
  released: boolean;
  struck: boolean;
  done: boolean;
  ran: boolean;
}

/** Cricket on the village green or in the stadium: every ball as a film. */
export class CricketScene extends LabScene<Calls> implements Ground {
  readonly #batters: readonly [Cricketer, Cricketer];
  readonly #bowler: Cricketer;
  readonly #field: readonly Cricketer[];
  readonly #keeper: Cricketer;
  readonly #umpire: Cricketer;
  readonly #everybody: readonly Cricketer[];
  readonly #bats: readonly [Object3D, Object3D];
  /** Each is built when it is first played on. */
  readonly #venues: (Venue | undefined)[] = [];
  readonly #models: Stage<Calls>['models'];
  readonly #sun: DirectionalLight;
  readonly #sky: HemisphereLight;
  readonly #stumps: Object3D;
  readonly #bails = [-1, 1].map((way) => {
    const bail = new Mesh(
      new SphereGeometry(0.03, 6, 4).scale(2.2, 0.7, 0.7),
      new MeshLambertMaterial({ color: '#e9cf9a' }),
    );
    return { bail, way, speed: new Vector3() };
  });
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
  /** Which of the batters is at the striker's end. */
  #striker: 0 | 1 = 0;
  #film: Film | null = null;
  #shots = 0;
  #fallen: number | null = null;
  #hype = 0;
  /** Real seconds for which the film runs slower. */
  #slow = { leftS: 0, rate: 1 };

  constructor(stage: Stage<Calls>) {
    super(stage);
    const { models } = stage;
    const person = (name: string, height: number) => {
      const model = models.get(name);
      if (!model) throw new Error(`${name} missing`);
      return new Cricketer(model, height);
    };
    this.#batters = [person('batter', 0), person('batter', 5)];
    this.#bowler = person('bowler', 2);
    this.#field = [person('bowler', 1), person('bowler', 3), person('bowler', 5)];
    this.#keeper = person('keeper', 3);
    this.#umpire = person('umpire', 5);
    this.#everybody = [...this.#batters, this.#bowler, ...this.#field, this.#keeper, this.#umpire];
    this.#bats = [this.#newBat(models.get('bat')), this.#newBat(models.get('bat'))];
    this.#models = models;
    this.#sun = keyLight({
      color: LOOKS[0].sun,
      intensity: LOOKS[0].sunlight,
      position: new Vector3(22, 40, 18),
      reach: { x: 17, y: 17 },
      shadowTexels: 2048,
    });
    this.#sun.target.position.z = PITCH_CENTRE_Z;
    this.#sky = new HemisphereLight(LOOKS[0].sky, LOOKS[0].land, LOOKS[0].glow);
    const stumps = models.get('stumps');
    this.#stumps = stumps ? fit(stumps, 0.86, { along: 'y' }) : new Mesh();
    const cup = models.get('trophy');
    this.#trophy = cup && fit(cup, 1.3, { along: 'y' });
    if (this.#trophy) this.world.add(this.#trophy);
    this.#ball.castShadow = true;
    this.world.add(
      ...middle(),
      this.#stumps,
      placed(this.#stumps.clone(), 0, 0, -16),
      ...this.#everybody.map(({ character }) => character.root),
      ...this.#bats,
      ...this.#bails.map(({ bail }) => bail),
      this.#ball,
      this.#shadow,
      this.#board,
      this.#sun,
      this.#sun.target,
      this.#sky,
      this.#puffs,
      this.#confetti,
    );
    this.setVenue(0);
    this.bat(0);
  }

  setVenue(venue: number): void {
    this.#venue = venue ? 1 : 0;
    const look = LOOKS[this.#venue] ?? LOOKS[0];
    for (const ground of this.#venues) if (ground) ground.visible = false;
    this.#here.visible = true;
    this.haze.set(look.haze);
    this.#sun.color.set(look.sun);
    this.#sun.intensity = look.sunlight;
    const [x, y, z] = look.at;
    this.#sun.position.set(x, y, z + PITCH_CENTRE_Z);
    this.#sky.color.set(look.sky);
    this.#sky.groundColor.set(look.land);
    this.#sky.intensity = look.glow;
    const { board, boardYaw } = this.#here;
    this.#board.visible = !!board;
    if (board) placed(this.#board, board.x, board.y, board.z, boardYaw);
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

  bat(seat: Seat): void {
    this.#mode = 'play';
    this.#batting = seat;
    this.#striker = 0;
    this.#drop();
    this.#dress(SIDES[seat], SIDES[other(seat)]);
    this.#resetStumps();
    this.#takePlaces();
    for (const one of this.#everybody) one.snap();
    this.#baseShot();
    this.camera.snap();
  }

  deliver(delivery: Delivery, batting: Seat): void {
    if (this.#film) this.#finish();
    if (this.#mode !== 'play' || this.#batting !== batting) this.bat(batting);
    const ball = ballOf(delivery);
    this.#shots++;
    this.#takePlaces();
    this.#baseShot();
    this.#resetStumps();
    const { character } = this.#bowler;
    if (this.#bowler.awayFrom(MARK.x, MARK.z) > 1.2) {
      this.#bowler.snap();
      this.camera.snap();
    }
    if (this.#onStrike.awayFrom(CREASE.x, CREASE.z) > 0.3) this.#onStrike.snap();
    this.#bowler.go(0.6, -16.6, heading(0 - character.x, 0 - character.z)).speed = 4.4;
    for (const fielder of this.#field) {
      const { x, z, yaw } = fielder.to;
      const far = Math.hypot(x, z + 1);
      fielder.go(x - (1.4 * x) / far, z - (1.4 * (z + 1)) / far, yaw).speed = 1.5;
    }
    const from = new Vector3(0.4, 2.15, -16);
    this.#film = { ball, seconds: 0, from, released: false, struck: false, done: false, ran: false };
  }

  howzat(): void {
    Object.assign(this.#keeper.character, { cheerT: 3, fwd: 0 });
    this.#keeper.crouchT = 0;
    this.#bowler.character.party = true;
    this.#umpire.character.act = 'out';
    this.camera.jolt(0.2);
  }

  lineUp(first: Seat): void {
    this.#gather('lobby');
    const [yellow, blue] = this.#batters;
    const front = heading(0, 1);
    yellow.go(-1.5, -8, front).character.golf = -0.2;
    blue.go(1.5, -8, front).character.golf = -0.2;
    const [seconds, thirds] = [this.#bowler, this.#field[0]];
    seconds.go(-2.9, -8.4, front).character.act = first ? 'idle' : 'wave';
    seconds.character.dance = first === 1;
    thirds?.go(2.9, -8.4, front);
    if (thirds) Object.assign(thirds.character, { act: first ? 'wave' : 'idle', dance: first === 0 });
    this.#keeper.go(-4.4, -9.2, front);
    this.#umpire.go(4.4, -9.2, front);
    for (const one of this.#everybody) one.snap();
  }

  celebrate(winner: Seat | null): void {
    this.#gather('final');
    const front = heading(0, 1);
    const [yellow, blue] = [
      [this.#batters[0], this.#bowler],
      [this.#batters[1], this.#field[0] ?? this.#bowler],
    ] as const;
    const [winners, losers] = winner === 1 ? [blue, yellow] : [yellow, blue];
    for (const [index, one] of winners.entries()) {
      one.go(index ? 1.45 : -1.45, -7.6, front);
      if (winner === null) one.character.act = 'clap';
      else one.character.party = true;
    }
    for (const [index, one] of losers.entries()) one.go(index ? 4.2 : -4.2, -10.2, front).character.act = 'clap';
    this.#keeper.go(-6, -11, front).character.act = 'clap';
    this.#umpire.go(6, -11, front).character.act = 'clap';
    for (const one of this.#everybody) one.snap();
    this.#cheer();
  }

  protected override get busy(): boolean {
    return this.#film !== null;
  }

  protected override poster(kind: Poster): void {
    this.bat(0);
    this.deliver({ count: 1, wickets: 0, runs: 60 }, 0);
    for (let step = 0; step < 62; step++) this.update(1 / 30);
    this.#puffs.visible = false;
    this.#shadow.visible = false;
    this.#ball.position.set(0.72, kind === 'card' ? 1.2 : 1.5, -1.7);
    this.#ball.scale.setScalar(1);
    if (kind === 'card') this.camera.from(0.7, 0.8, -4.5).towards(-0.1, 0.62, -1, 42);
    else this.camera.from(0.8, 0.75, -4.3).towards(0, 1.02, -1, 40);
    this.camera.snap();
    if (kind === 'logo')
      this.cutOut(this.#onStrike.character.root, this.#bats[this.#striker], this.#stumps, this.#ball);
    else this.render();
  }

  protected animate(real: number): void {
    const { leftS, rate } = this.#slow;
    const dt = leftS > 0 ? real * rate : real;
    this.#slow.leftS = max(0, leftS - real);
    if (this.#mode !== 'play') this.#swing(dt);
    if (this.#film) this.#play(this.#film, dt);
    this.#fall(dt);
    const eye = this.#ball.visible ? this.#ball.position : this.#bowler.character;
    for (const one of this.#everybody) {
      if (!one.character.root.visible) continue;
      const watched = one === this.#bowler && !this.#ball.visible ? this.#onStrike.character : eye;
      one.step(dt, this.t, this.#mode === 'play' ? watched : null);
    }
    if (this.#mode === 'play' && !this.#film) this.#onStrike.character.golf = GUARD + 0.07 * sin(3.2 * this.t);
    for (const [index, bat] of this.#bats.entries()) this.#hold(bat, this.#batters[index]?.character);
    this.#ball.rotation.x += 26 * dt;
    // Far away it would be lost among the crowd.
    this.#ball.scale.setScalar(clamp(this.#ball.position.distanceTo(this.camera.position) / 11, 1, 4));
    this.#shadow.visible = this.#ball.visible;
    this.#shadow.position.copy(this.#ball.position).y = 0.03;
    this.#shadow.scale.setScalar(1 + 0.12 * this.#ball.position.y);
    if (this.#trophy) this.#trophy.rotation.y = 0.6 * this.t;
    this.#hype = max(0, this.#hype - 0.35 * real);
    this.#here.step(real, this.t, this.#hype);
    if (this.#venue && happens(3 + 20 * this.#hype, real)) this.#flash();
    this.#puffs.step(dt);
    this.#confetti.step(dt);
  }

  get #here(): Venue {
    const built = this.#venues[this.#venue];
    if (built) return built;
    const ground = new Venue(this.#models, this.#venue === 1);
    this.world.add(ground);
    return (this.#venues[this.#venue] = ground);
  }

  get #onStrike(): Cricketer {
    return this.#batters[this.#striker];
  }

  get #runner(): Cricketer {
    return this.#batters[this.#striker ? 0 : 1];
  }

  #newBat(model: Object3D | undefined): Object3D {
    const holder = new Mesh();
    if (!model) return holder;
    const bat = fit(model, BAT.length, { along: 'y' });
    bat.position.y = BAT.overGrip - BAT.length;
    return holder.add(bat);
  }

  #dress(batting: string, fielding: string): void {
    for (const batter of this.#batters) batter.wear(batting);
    for (const one of [this.#bowler, ...this.#field, this.#keeper]) one.wear(fielding);
    this.#umpire.wear('#ffffff');
  }

  #drop(): void {
    this.#film = null;
    this.#slow.leftS = 0;
    this.#ball.visible = false;
    if (this.#trophy) this.#trophy.visible = this.#mode !== 'play';
  }

  #resetStumps(): void {
    this.#fallen = null;
    this.#stumps.rotation.x = this.#stumps.position.y = 0;
    for (const { bail, way } of this.#bails) {
      bail.position.set(0.058 * way, 0.875, 0);
      bail.rotation.set(0, 0, 0);
    }
  }

  /** Sends everybody to their places for the next ball. */
  #takePlaces(): void {
    this.#ball.visible = false;
    for (const one of this.#everybody) {
      one.clear().character.root.visible = true;
    }
    const striker = this.#onStrike.go(CREASE.x, CREASE.z, 0);
    Object.assign(striker.character, { golf: GUARD, fwd: 0.2, b: 0.1 });
    striker.crouchT = 0.3;
    this.#runner.go(1.5, -15.4, heading(-1.5, 15.4)).character.golf = 0.35;
    this.#bowler.go(MARK.x, MARK.z, heading(-MARK.x, -MARK.z));
    this.#keeper.go(0.1, 2.9, heading(0.65, -28)).crouchT = 1.15;
    Object.assign(this.#keeper.character, { act: 'keep', fwd: 0.5 });
    this.#umpire.go(-0.2, -18.2, heading(0.2, 18.2));
    for (const [index, [x, z]] of FIELDERS.entries()) this.#field[index]?.go(x, z, heading(-x, -1 - z));
  }

  #baseShot(): void {
    const [x, y, z, lookY, lookZ, fov] = BASE_SHOTS[this.#shots % BASE_SHOTS.length] ?? BASE_SHOTS[0];
    this.camera.from(x, y, z).towards(-0.15 * x, lookY, lookZ, fov);
  }

  /** Line-up and celebration: both sides in their own colours, before the crowd. */
  #gather(mode: 'lobby' | 'final'): void {
    this.#mode = mode;
    this.#drop();
    this.#resetStumps();
    for (const one of this.#everybody) one.clear().character.root.visible = true;
    for (const one of this.#field.slice(1)) one.character.root.visible = false;
    const [yellow, blue] = SIDES;
    this.#batters[0].wear(yellow);
    this.#bowler.wear(yellow);
    this.#batters[1].wear(blue);
    this.#field[0]?.wear(blue);
    this.#keeper.wear('#ffffff');
    this.#trophy?.position.set(0, 0, mode === 'lobby' ? -7.4 : -7.7);
  }

  #swing(dt: number): void {
    const angle = 0.65 * sin(0.25 * this.t);
    const radius = this.#mode === 'lobby' ? 9.5 : 7.5;
    this.camera
      .from(radius * sin(angle), 2.2 + 0.25 * sin(0.3 * this.t), PITCH_CENTRE_Z + radius * cos(angle))
      .towards(0, 1.1, -8.2, 40);
    if (this.#mode === 'final' && happens(0.9, dt)) this.#cheer();
  }

  #play(film: Film, dt: number): void {
    const { ball } = film;
    const h = (film.seconds += dt);
    if (h < RELEASE_S) this.#runUp(h / RELEASE_S);
    else if (!film.released) this.#release(film);
    if (film.released && h < ball.endS) this.#followThrough(h);
    this.#swingBat(film);
    if (film.released && !film.done) moveBall(this.#ball.position, ball, film.from, h);
    if (film.released && !film.struck)
      this.#keeper.crouchT = 1.15 - 0.4 * smoothStep(2 * ((h - RELEASE_S) / 0.62 - 0.45));
    if (h >= CONTACT_S && !film.struck) this.#contact(film);
    if (film.struck && !film.done && ball.kind !== 'leave' && ball.kind !== 'wicket') this.#chase(film);
    if (h >= ball.outcomeS && !film.done) this.#outcome(film, false);
    if (ball.kind === 'wicket' && film.struck) this.camera.from(2.4, 1.1, 2.6).towards(-0.1, 0.8, -0.4, 44);
    const boundary = ball.kind === 'four' || ball.kind === 'six';
    if (boundary && h > ball.outcomeS + 0.5) this.camera.from(2.6, 1.9, 2.2).towards(-0.4, 1.1, -1.2, 40);
    if (h < ball.endS) return;
    this.#endBall(film);
    this.#takePlaces();
    this.#baseShot();
  }

  #runUp(q: number): void {
    const { character } = this.#bowler;
    this.#bowler.speed = 4.4 + 5.4 * smoothStep(1.15 * q);
    character.fwd = 0.12 + 0.2 * q;
    this.#bowler.hop = q > 0.6 && q < 0.86 ? 0.2 * sin((PI * (q - 0.6)) / 0.26) : 0;
    if (q <= 0.68) return;
    character.act = 'bowl';
    character.bowl = 0.15 + 0.5 * smoothStep((q - 0.68) / 0.32);
    character.fwd = 0.3;
    this.#bowler.stiff = 34;
  }

  #release(film: Film): void {
    const { x, z } = this.#bowler.character;
    film.released = true;
    film.from.set(x - 0.25, 2.15, z + 0.4);
    this.#ball.position.copy(film.from);
    this.#ball.visible = true;
    this.#runner.go(1.5, -14, heading(-1.5, 14)).speed = 2.2;
    this.cb('onBowl');
  }

  #followThrough(h: number): void {
    const { character } = this.#bowler;
    if (character.act !== 'bowl') return;
    const q = (h - RELEASE_S) / 0.55;
    if (q >= 1) {
      character.act = 'idle';
      character.fwd = 0.08;
      this.#bowler.speed = 2;
      this.#bowler.stiff = 12;
      return;
    }
    character.bowl = 0.65 + 0.35 * (1 - (1 - q) ** 2);
    character.fwd = 0.42 - 0.2 * q;
    this.#bowler.hop = 0;
    this.#bowler.to.z = -13.6;
    this.#bowler.speed = 5.5 - 3.5 * q;
  }

  #swingBat({ ball, seconds, done, ran }: Film): void {
    const striker = this.#onStrike;
    const { character } = striker;
    if (character.golf === null || ran || (done && ball.kind !== 'run')) return;
    character.golf = batAngle(ball, seconds);
    const s = seconds - (CONTACT_S - 0.3);
    if (ball.kind === 'leave') striker.crouchT = 0.3 - 0.2 * smoothStep((s + 0.3) / 0.4);
    else if (s > 0) {
      const into = smoothStep((s - 0.1) / 0.2);
      striker.stiff = 60;
      striker.stride = 0.6 * into;
      striker.crouchT = 0.42 + 0.15 * into - 0.2 * smoothStep((s - 0.5) / 0.4);
    }
  }

  #contact(film: Film): void {
    const { ball } = film;
    const { kind } = ball;
    film.struck = true;
    if (kind === 'leave') return;
    if (kind === 'wicket') {
      this.#fallen = 0;
      for (const { speed, way } of this.#bails) speed.set(way * randomIn(1, 2), randomIn(4, 6), randomIn(1.5, 3.5));
      this.#dust(this.#ball.position, '#e9cf9a', 12);
      this.camera.jolt(ball.wickets > 1 ? 0.3 : 0.2);
      this.#slow = { leftS: 0.45, rate: 0.4 };
    } else {
      this.#dust(this.#ball.position, '#ffffff', 6);
      this.camera.jolt({ run: 0.04, four: 0.12, six: 0.22 }[kind]);
      if (kind !== 'run') this.#slow = { leftS: kind === 'six' ? 0.07 : 0.05, rate: 0.03 };
      this.#sendFielder(ball);
    }
    this.cb('onHit', kind);
  }

  #sendFielder({ kind, end }: Ball): void {
    if (kind === 'six') {
      for (const { character } of this.#field) character.act = 'look';
      return;
    }
    const nearest = [...this.#field].sort((a, b) => a.awayFrom(end.x, end.z) - b.awayFrom(end.x, end.z))[0];
    if (nearest) nearest.go(clamp(end.x, -38, 38), clamp(end.z, -46, 30), nearest.to.yaw).speed = 7;
  }

  /** The camera and the runners, while a shot is on its way. */
  #chase(film: Film): void {
    const { ball, seconds } = film;
    const { kind, way, end, arc } = ball;
    const at = this.#ball.position;
    const share = clamp((seconds - CONTACT_S) / (ball.outcomeS - CONTACT_S), 0, 1);
    this.#puffs.puff(at, 1, { color: '#ff6a55', speed: 0.05, spread: 0.02, size: 0.2, growth: 0.2, lifeS: 0.5 });
    if (kind === 'run') {
      if (!film.ran && seconds > CONTACT_S + 0.2) this.#run(film);
      return;
    }
    if (kind === 'six' || ball.count % 2 === 0) {
      const back = 8 + (kind === 'six' ? 0.4 * arc : 0);
      const ahead = 0.25 + 0.5 * share * share;
      this.camera
        .from(
          at.x - way.x * back + 1.5,
          max(3, 0.5 * at.y + 3.2 + (kind === 'six' ? 0.1 * arc : 0)),
          at.z - way.z * back,
        )
        .towards(at.x + (end.x - at.x) * ahead, at.y + (end.y - at.y) * ahead, at.z + (end.z - at.z) * ahead, 48);
    } else {
      const ahead = 0.4;
      this.camera
        .from(2 - 6 * way.x, 14, 9)
        .towards(at.x + (end.x - at.x) * ahead, at.y * 0.6, at.z + (end.z - at.z) * ahead, 46);
    }
  }

  #run(film: Film): void {
    film.ran = true;
    for (const [runner, x, z] of [
      [this.#onStrike, -0.95, -14.7],
      [this.#runner, 1.5, -1.3],
    ] as const) {
      runner.go(x, z, runner.to.yaw);
      runner.speed = 7.4;
      runner.stride = 0;
      runner.crouchT = 0.08;
      runner.stiff = 22;
      Object.assign(runner.character, { golf: 0.45, fwd: 0.32 });
    }
  }

  #outcome(film: Film, silent: boolean): void {
    const { kind, end } = film.ball;
    const striker = this.#onStrike;
    film.done = true;
    striker.stride = 0;
    striker.stiff = 9;
    if (!film.ran) striker.crouchT = 0;
    if (kind === 'wicket') {
      Object.assign(striker.character, { golf: null, act: 'slump', fwd: 0.25 });
      this.#bowler.character.party = true;
      Object.assign(this.#keeper.character, { fwd: 0, cheerT: 3 });
      this.#keeper.crouchT = 0;
      this.#umpire.character.act = 'out';
    } else if (kind === 'four' || kind === 'six') {
      Object.assign(striker.character, { golf: null, fwd: 0, act: 'pump' });
      Object.assign(this.#bowler.character, { act: 'slump', fwd: 0.2 });
      this.#umpire.character.act = kind;
    } else if (kind === 'leave') {
      this.#keeper.character.act = 'catch';
      this.#ball.visible = false;
    }
    if (silent) return;
    if (kind === 'four' || kind === 'six' || kind === 'wicket') this.#cheer();
    if (kind === 'six')
      this.#confetti.cannon(new Vector3(end.x, 3, end.z), new Vector3(0, 1, 0), 50, { speed: 9, spread: 1 });
    this.cb('onOutcome');
  }

  /** Cuts a running ball short. */
  #finish(): void {
    const film = this.#film;
    if (!film) return;
    if (!film.done) this.#outcome(film, true);
    this.#endBall(film);
  }

  #endBall({ ran }: Film): void {
    if (ran) this.#striker = this.#striker ? 0 : 1;
    this.#film = null;
    this.#slow.leftS = 0;
  }

  /** The stumps go over, and the bails fly. */
  #fall(dt: number): void {
    if (this.#fallen === null) return;
    this.#fallen = min(1, this.#fallen + 3.2 * dt);
    const e = 1 - (1 - this.#fallen) ** 2;
    this.#stumps.rotation.x = -1.15 * e;
    this.#stumps.position.y = 0.12 * sin(PI * e);
    for (const { bail, speed, way } of this.#bails) {
      if (bail.position.y <= 0.03 && speed.y <= 0) continue;
      speed.y -= 9.8 * dt;
      bail.position.addScaledVector(speed, dt);
      bail.position.y = max(0.03, bail.position.y);
      bail.rotation.x += 12 * way * dt;
      bail.rotation.z += 8 * dt;
    }
  }

  /** Both hands are on the handle, so the bat goes on from the shoulders through them. */
  #hold(bat: Object3D, character: RigCharacter | undefined): void {
    bat.visible = character?.golf != null && character.root.visible;
    if (!bat.visible || !character) return;
    character.root.updateWorldMatrix(true, true);
    const [left, right, spine] = ['LeftHand', 'RightHand', 'Spine'].map((bone) => character.bones.get(bone));
    if (!left || !right || !spine) return;
    bat.position
      .setFromMatrixPosition(left.matrixWorld)
      .add(hand.setFromMatrixPosition(right.matrixWorld))
      .multiplyScalar(0.5);
    const up = chest.setFromMatrixPosition(spine.matrixWorld).sub(bat.position).normalize();
    // Its face looks where the batter's left side does: at the bowler.
    const face = hand.setFromMatrixColumn(character.root.matrixWorld, 0);
    face.addScaledVector(up, -face.dot(up)).normalize();
    bat.quaternion.setFromRotationMatrix(axes.makeBasis(edge.crossVectors(up, face), up, face));
  }

  #cheer(): void {
    this.#hype = 1;
    this.#here.cheer();
    for (const burst of range(0, 5)) {
      const angle = 2 * PI * luck();
      const at = new Vector3(48 * sin(angle), 5, PITCH_CENTRE_Z - 48 * cos(angle));
      this.#confetti.cannon(at, new Vector3(0, 1, 0), 6, { speed: 8 + burst, spread: 1, lifeS: 2.5 });
    }
  }

  /** Somebody in the crowd takes a picture. */
  #flash(): void {
    const angle = 2 * PI * luck();
    const at = new Vector3(48 * sin(angle), randomIn(3, 7), PITCH_CENTRE_Z - 48 * cos(angle));
    this.#puffs.puff(at, 1, {
      color: '#ffffff',
      speed: 0,
      size: 1.6,
      lifeS: 0.16,
      growth: 0.4,
      additive: true,
      opacity: 1,
    });
  }

  #dust(at: Vector3, color: string, count: number): void {
    this.#puffs.puff(at, count, { color, speed: 2.4, spread: 0.1, size: 0.14, growth: 1.6, lifeS: 0.7, gravity: 3 });
  }
}

const hand = new Vector3();
const chest = new Vector3();
const edge = new Vector3();
const axes = new Matrix4();

export const createCricket = (mount: HTMLElement, options: SceneOptions<Calls> = {}) =>
  openScene<Calls, CricketScene>(mount, { light: WEAK, ...options }, SETTING, (stage) => new CricketScene(stage));
