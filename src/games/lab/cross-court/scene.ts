import { Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import type { Clouds } from '../../scene/countryside/land';
import { approach, happens, lerp, randomAround, randomIn } from '../../scene/easing';
import { LabScene, openScene, type Poster, type SceneOptions, type Setting, type Stage } from '../../scene/lab-scene';
import type { ParticleKind } from '../../scene/particles';
import { PartyEffects } from '../../scene/party';
import { Ball } from './scene/ball';
import { Crowd } from './scene/crowd';
import { FLIGHTS, fall, type Leg, type Quality, shotTo } from './scene/flight';
import { daylight, grounds, HAZE, NameBoard, Net } from './scene/grounds';
import { across, BALL_RADIUS, COURT, HOME_X, signOf, VUDUR_MOUTH, ZONE_X } from './scene/layout';
import { type Mood, TennisPlayer } from './scene/player';
import { SWINGS } from './scene/swings';
import { Vudur } from './scene/vudur';
import { Zone } from './scene/zone';
import type { Side } from './state';

export interface Player {
  name: string;
  color: string;
}

type CourtCalls = {
  onToss: [side: Side];
  /** The racket meets the ball: 0 for a serve. */
  onHit: [side: Side, quality: 0 | 1 | 2 | 3];
  onSwing: [side: Side];
  /** A shot has landed, in that half. */
  onBounce: [side: Side, line: boolean];
  /** The ball waits for that player. */
  onReady: [side: Side];
  onNet: [side: Side];
  onOut: [side: Side];
  onFire: [quality: number];
  onGulp: [];
  onBreak: [];
  onEnter: [side: Side];
  onPoint: [side: Side];
  onWin: [side: Side];
};

/** Where a shot leaves its receiver. `aim` runs from -1 to 1 across the court. */
interface Target {
  width?: number;
  labels?: readonly number[];
  aim?: number;
  /** By a double or a treble. */
  line?: boolean;
}
type ServeTarget = Target & { ace?: boolean };
type ReturnTarget = Target & { winner?: boolean };
type Missed = 'long' | 'whiff' | 'net';

/** So much wider than high, a room shows the court from the side. Others see it from behind whoever is to hit. */
const STRIP = 2.6;

const SETTING: Setting = {
  base: './cross-court-assets/',
  models: ['playerone', 'playertwo', 'racket', 'vudur'],
  pictures: [],
  exposure: 1.08,
  haze: HAZE,
  fog: { near: 34, far: 95 },
  lens: { fov: 31, near: 0.1, far: 300, rate: 2.4, minAspect: 1.6 },
};
const UNKNOWN: readonly [Player, Player] = [
  { name: 'PLAYER 1', color: '#ffd633' },
  { name: 'PLAYER 2', color: '#ff6f61' },
];
const VUDUR = { name: 'VUDUR', color: '#3fae4a' };
/** How fast the camera goes round. */
const ROUND_PER_S = 1.8;
const SERVES_FROM = { x: COURT.baseline + 0.25, z: 0.5 };
const RECEIVES_AT_Z = -0.3;
const ENTRY = { x: 9, z: 4.6, speed: 3.4 };
/** How long a moment goes on after its ball has landed. */
const AFTER_S = { serve: 1.05, ace: 1.15, net: 1.3, long: 1.1, shot: 0.45, winner: 0.55, gulp: 0.34 };
const FIRES_S = 0.28;
const MISS_MS: Readonly<Record<Missed, number>> = { long: 1550, net: 1500, whiff: 1300 };
const MISSES: readonly Missed[] = ['long', 'whiff', 'net'];
const LOBBY_SHOTS = [3, 2, 1, 3, 2, 2] as const;
const CONFETTI = ['#ffd633', '#ff6f61', '#ffffff', '#3d8bff', '#3ddc84'];

const BURST = { size: 0.3, gravity: 0, drag: 5, lifeS: 0.3 };
const HIT: ParticleKind = { ...BURST, color: '#fff', speed: 2.4 };
const SMASH: ParticleKind = { ...BURST, color: '#ffb347', speed: 4, size: 0.42 };
const SPARKS: ParticleKind = { ...BURST, color: '#fff7c2', speed: 3 };
const DUST = { color: '#e9ffc4', speed: 1.6, lifeS: 0.5, size: 0.24, growth: 1.4, opacity: 0.7 };
const CHALK = { ...DUST, color: '#ffffff', speed: 2.6, lifeS: 0.8, size: 0.32 };

const palm = new Vector3();
const at = new Vector3();
const ms = (seconds: number): number => Math.round(1000 * seconds);

/** A grass court from the side: two players, or one and Vudur, and a ball that waits to be hit. */
export class CourtScene extends LabScene<CourtCalls> {
  readonly #players: readonly [TennisPlayer, TennisPlayer];
  readonly #boards = [new NameBoard(0), new NameBoard(1)] as const;
  readonly #vudur: Vudur;
  readonly #ball = new Ball();
  readonly #zone = new Zone();
  readonly #net = new Net();
  readonly #crowd = new Crowd();
  readonly #clouds: Clouds;
  readonly #effects: PartyEffects;
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  #solo = false;
  #energy = 0;
  #aims = 0;
  #misses = 0;
  #rallies = false;
  #rallyShot = 0;
  #servesInS = 0;
  /** Who has the camera: the half that has won the point, or the whole game. */
  #focus: Side | null = null;
  /** Whose turn it is to hit, and how far the camera has come round to that end of the court: -1 to 1. */
  #faces: Side = 0;
  #end = 0;

  constructor(stage: Stage<CourtCalls>) {
    super(stage);
    const light = !!stage.options.light;
    const { models } = stage;
    const racket = models.get('racket');
    const one = models.get('playerone');
    this.#players = [
      new TennisPlayer(0, one, racket, light),
      new TennisPlayer(1, models.get('playertwo') ?? one, racket, light),
    ];
    const paper = { paper: 240, colors: CONFETTI, size: { width: 0.13, height: 0.2 } };
    this.#effects = new PartyEffects(light, { sparks: 200, puffs: 120, ...paper });
    this.#vudur = new Vudur(models.get('vudur'), light, this.#effects);
    const { objects, clouds } = grounds(light);
    this.#clouds = clouds;
    const { world } = this;
    world.add(...daylight(), ...objects, this.#net, this.#crowd, ...this.#boards);
    world.add(...this.#players, this.#vudur, this.#zone, this.#ball, this.#effects);
    this.lobby();
  }

  /** An endless rally between two strangers. */
  lobby(): void {
    this.play({ solo: false, players: UNKNOWN });
    this.#mode = 'lobby';
    this.#rallies = true;
    this.#servesInS = 0.4;
    this.#rallyShot = 0;
  }

  play({ solo, players }: { solo: boolean; players: readonly [Player, Player] }): void {
    this.#mode = 'play';
    this.#solo = solo;
    this.#reset();
    this.setPlayer(0, players[0]);
    this.setPlayer(1, solo ? VUDUR : players[1]);
  }

  setPlayer(side: Side, { name, color }: Player): void {
    this.#players[side].dress(color);
    this.#boards[side].write(name, color);
  }

  /** The start of a point. */
  ready(server: Side): number {
    if (this.#mode === 'final') this.#mode = 'play';
    this.#begin();
    this.#zone.hide();
    this.#energy *= 0.3;
    this.#vudur.mend();
    this.#faces = server;
    for (const player of this.#players) {
      const serves = player.side === server;
      const x = signOf(player.side) * (serves ? SERVES_FROM.x : HOME_X);
      player.lower();
      player.go(x, serves ? SERVES_FROM.z : RECEIVES_AT_Z);
      player.feel(serves ? 'hold' : 'ready');
    }
    this.#ball.side = server;
    this.#ball.hold();
    return 700;
  }

  serve(side: Side, target: ServeTarget): number {
    this.#toss(side, (from) => this.#shoot(from, side, 4, target));
    return ms(SWINGS.serve.contactS + (target.ace ? AFTER_S.ace : AFTER_S.serve));
  }

  /** A serve that is not in. */
  fault(side: Side, kind: 'net' | 'long' = 'net'): number {
    this.#toss(side, (from) => (kind === 'net' ? this.#intoNet(from, side, 0.42) : this.#out(from, side, 4)));
    return ms(SWINGS.serve.contactS + AFTER_S[kind]);
  }

  /** 1 is a smash, 2 a drive, 3 a lob. */
  return(side: Side, wanted: number, target: ReturnTarget): number {
    const quality = clamp(wanted, 1, 3) as 1 | 2 | 3;
    const { seconds } = FLIGHTS[quality];
    if (this.#solo && side === 1) {
      this.#fire(quality, target);
      return ms(FIRES_S + seconds + AFTER_S.shot);
    }
    this.#strike(side, (from) => {
      const smash = quality === 1;
      this.#effects.sparks.emit(from, smash ? 14 : 7, smash ? SMASH : HIT);
      if (smash) {
        this.camera.jolt(0.09);
        this.#energy = Math.max(this.#energy, 0.5);
      }
      this.cb('onHit', side, quality);
      this.#shoot(from, side, quality, target);
    });
    const after = target.winner ? AFTER_S.winner : this.#solo ? AFTER_S.gulp : AFTER_S.shot;
    return ms(SWINGS.forehand.contactS + seconds + after);
  }

  /** A dart beside the zone: the ball shakes its head. */
  waste(side: Side): number {
    this.#ball.shaken = 1;
    this.#players[side].flinch = -0.25;
    return 250;
  }

  /** A return that does not come back. */
  miss(side: Side): number {
    const kind = MISSES[this.#misses++ % MISSES.length] ?? 'long';
    if (kind === 'whiff') {
      this.#whiff(side);
      return MISS_MS.whiff;
    }
    this.#strike(side, (from) => {
      this.#effects.sparks.emit(from, 7, HIT);
      this.cb('onHit', side, 2);
      if (kind === 'net') this.#intoNet(from, side, 0.3);
      else this.#out(from, side, 2);
    });
    return MISS_MS[kind];
  }

  point(side: Side): number {
    this.#begin();
    this.#zone.hide();
    const ball = this.#ball;
    if (ball.mode === 'hovers' || ball.mode === 'held') this.#dribble(ball.at, at.set(0, 0, 0), 2);
    for (const player of this.#players) {
      player.stop();
      if (player.side === side) this.#cheers(player, 1.25, 'pump');
      else player.feel('slump');
    }
    if (this.#solo && side === 1) this.#vudur.hop(1.6);
    this.#energy = 1;
    this.#focus = side;
    this.cb('onPoint', side);
    return 2200;
  }

  breakdown(): number {
    this.#vudur.breakDown();
    this.#zone.hide();
    this.#energy = Math.max(this.#energy, 0.6);
    this.cb('onBreak');
    return 1900;
  }

  /** Somebody new comes on court. */
  enter(side: Side, player: Player): number {
    this.setPlayer(side, player);
    this.#zone.hide();
    this.#focus = null;
    const newcomer = this.#players[side];
    if (!newcomer.character) return 0;
    if (this.#ball.mode === 'held' && this.#ball.side === side) this.#ball.vanish();
    at.set(signOf(side) * ENTRY.x, 0, ENTRY.z);
    newcomer.walkIn(at, ENTRY.speed);
    this.#energy = Math.max(this.#energy, 0.5);
    this.cb('onEnter', side);
    const far = Math.hypot(ENTRY.x - HOME_X, ENTRY.z);
    return ms(far / ENTRY.speed + 1.3);
  }

  celebrate(side: Side): number {
    this.#begin();
    this.#mode = 'final';
    this.#zone.hide();
    if (this.#ball.mode !== 'rests') this.#ball.vanish();
    for (const player of this.#players) {
      player.stop();
      if (player.side !== side) player.feel('clap');
      else this.#cheers(player);
    }
    if (this.#solo) {
      if (side === 1) this.#vudur.hop(Number.POSITIVE_INFINITY);
      else if (!this.#vudur.broken) this.#vudur.breakDown();
    }
    this.#focus = side;
    this.cb('onWin', side);
    return 4000;
  }

  /** Straight to a ball that waits for its receiver, as after an undo. */
  await(side: Side, { width, labels, aim = 0 }: Target): void {
    this.#begin();
    const receiver = this.#players[side];
    const depth = 0.8 * this.#depthOf(aim);
    this.#players[across(side)].stand();
    receiver.stand(this.#standFor(receiver, depth));
    for (const player of this.#players) player.feel('ready');
    this.#ball.vanish();
    this.#ball.hover(this.#hoverAt(receiver), side);
    this.#zone.show(side, width ?? 5, labels);
    this.#faces = side;
  }

  protected override animate(dt: number): void {
    const { t } = this;
    const ball = this.#ball;
    for (const player of this.#players) player.update(dt, t);
    this.#players[ball.side].palm(palm);
    ball.update(dt, palm, this.camera.position);
    this.#zone.update(dt, t);
    if (this.#rallies) this.#rally(dt);
    this.#vudur.update(dt, t);
    this.#net.update(dt, t);
    this.#clouds.step(dt);
    if (this.#mode === 'final') {
      this.#energy = 1;
      if (happens(10, dt)) this.#party();
    } else this.#energy *= Math.exp(-0.9 * dt);
    this.#effects.update(dt);
    this.#crowd.pose(t, this.#energy, ball.mode === 'none' ? 0 : ball.at.x, dt);
    this.#aimCamera(dt);
  }

  protected override poster(kind: Poster): void {
    const { camera } = this;
    this.play({
      solo: false,
      players: [
        { name: 'Ann', color: '#ffd633' },
        { name: 'Eva', color: '#ff4b3e' },
      ],
    });
    this.await(1, { width: 1, labels: [20], aim: 0.2 });
    this.advance(0.5);
    this.return(1, 1, { width: 3, labels: [17, 3, 19], aim: 0.6 });
    this.advance(SWINGS.forehand.contactS + (kind === 'logo' ? 0.03 : 0.1));
    if (kind === 'logo') {
      const { x, y, z } = this.#ball.at;
      camera.from(x - 0.6, y + 0.1, z + 3).towards(x, y, z, 30);
      camera.snap();
      this.cutOut(this.#ball.body);
      return;
    }
    if (kind === 'card') camera.from(2.7, 1.25, 4.9).towards(4.45, 0.85, 0.2, 41);
    else camera.from(2.5, 1.2, 4.5).towards(4.35, 1.45, 0.2, 39);
    camera.snap();
    // They would hide her face.
    this.#effects.sparks.visible = false;
    this.render();
  }

  override get sights() {
    const faces = this.#solo ? 0 : this.#faces;
    const arrived = Math.abs(this.#end - signOf(faces)) < 0.1;
    return { hitter: this.#mode === 'play' && arrived ? this.#players[faces] : undefined };
  }

  /** Both players and Vudur in each pose, for the 2D view. */
  override get stills(): readonly string[] {
    return ['left', 'right', 'vudur'].flatMap((who) =>
      ['ready', 'hit', 'cheer', 'slump'].map((pose) => `${who}-${pose}`),
    );
  }

  protected override still(name: string): void {
    const [who, pose] = name.split('-');
    const side: Side = who === 'left' ? 0 : 1;
    const solo = who === 'vudur';
    const plain = { name: '', color: '#ffffff' };
    this.play({ solo, players: [plain, plain] });
    const player = this.#players[side];
    if (player.character) player.character.ring.visible = false;
    if (pose === 'ready') player.feel('ready');
    else if (pose === 'cheer') player.feel('party');
    else if (pose === 'slump') player.feel('slump');
    this.advance(1);
    if (pose === 'hit') {
      player.swing('forehand');
      this.#vudur.fire();
      this.advance(SWINGS.forehand.contactS + 0.03);
    } else if (solo && pose === 'cheer') {
      this.#vudur.hop(1);
      this.advance(0.2);
    } else if (solo && pose === 'slump') {
      this.#vudur.breakDown();
      this.advance(1.6);
    }
    const x = signOf(side) * HOME_X;
    this.camera.from(x, 1.9, 10).towards(x, 1.5, 0, 30);
    this.camera.snap();
    this.cutOut(solo ? this.#vudur : player);
    if (player.character) player.character.ring.visible = true;
  }

  #reset(): void {
    this.#begin();
    this.#zone.hide();
    this.#ball.vanish();
    this.#effects.removeAll();
    this.#energy = 0;
    this.#rallies = false;
    this.#net.shake = 0;
    this.#vudur.mend();
    this.#vudur.visible = this.#solo;
    for (const player of this.#players) {
      player.visible = !(this.#solo && player.side === 1);
      player.stand();
    }
  }

  /** Whatever was to come of the moment before is off. */
  #begin(): void {
    this.clock.clear();
    this.#focus = null;
  }

  /** To the people, and the camera. */
  #cheers(player: TennisPlayer, seconds?: number, next?: Mood): void {
    player.feel('party', seconds, next);
    player.turnTo(-Math.PI / 2 - 0.3 * signOf(player.side));
  }

  /** Depth across the court, by the aim. */
  #depthOf(aim: number): number {
    return 0.55 + 1.15 * aim;
  }

  /** Where a player stands to meet a ball at this depth. */
  #standFor({ reach }: TennisPlayer, depth: number): number {
    return clamp(depth - reach.forehand.z, -3.95, 2.95);
  }

  #contactOf({ side, spot, reach: { forehand } }: TennisPlayer): Vector3 {
    return new Vector3(signOf(side) * HOME_X + forehand.x, forehand.y, spot.z + forehand.z);
  }

  #hoverAt(player: TennisPlayer): Vector3 {
    const hover = this.#contactOf(player);
    hover.x -= 0.95 * signOf(player.side);
    hover.y += 0.25;
    return hover;
  }

  #nextAim(): number {
    const size = 0.25 + ((++this.#aims * 37) % 10) / 14;
    return this.#aims % 2 ? size : -size;
  }

  #toss(side: Side, struck: (from: Vector3) => void): void {
    const ball = this.#ball;
    const server = this.#players[side];
    if (ball.mode !== 'held' || ball.side !== side) {
      this.ready(side);
      server.jump();
      server.update(0, this.t);
    }
    this.#begin();
    server.swing('serve');
    const { contactS } = SWINGS.serve;
    this.later(0.3, () => {
      const from = server.palm(new Vector3());
      const to = server.reach.serve.clone().add(server.spot);
      const bend = to
        .clone()
        .lerp(from, 0.5)
        .setY(to.y + 0.75);
      ball.fly({ start: from, bend, end: to, seconds: contactS - 0.3 });
      this.cb('onToss', side);
    });
    this.later(contactS, () => {
      this.#meet(server);
      this.#effects.sparks.emit(ball.at, 7, HIT);
      this.cb('onHit', side, 0);
      server.go(signOf(side) * HOME_X, server.spot.z, 3);
      struck(ball.at.clone());
    });
  }

  /** A forehand at the ball that hovers before the player. */
  #strike(side: Side, struck: (from: Vector3) => void): void {
    const ball = this.#ball;
    const player = this.#players[side];
    this.#focus = null;
    if (ball.mode !== 'hovers' || ball.side !== side) ball.hover(this.#hoverAt(player), side);
    const { contactS } = SWINGS.forehand;
    const to = this.#contactOf(player);
    player.hurry(0.18);
    player.swing('forehand');
    this.cb('onSwing', side);
    const start = ball.at.clone();
    const bend = new Vector3(lerp(start.x, to.x, 0.35), start.y + 0.04, lerp(start.z, to.z, 0.5));
    ball.fly({ start, bend, end: to, seconds: contactS, ease: 'in' });
    this.later(contactS, () => {
      this.#meet(player);
      struck(ball.at.clone());
    });
  }

  /** On the strings, if they are near enough. */
  #meet(player: TennisPlayer): void {
    const { at: ballAt } = this.#ball;
    if (player.here && player.strings(at).distanceTo(ballAt) < 0.5) ballAt.copy(at);
  }

  #shoot(from: Vector3, side: Side, quality: Quality, target: ServeTarget & ReturnTarget): void {
    const ball = this.#ball;
    const to = across(side);
    const sign = signOf(to);
    const aim = clamp(target.aim ?? this.#nextAim(), -1, 1);
    const width = target.width ?? (quality === 1 ? 1 : quality === 2 ? 3 : 5);
    const depth = this.#depthOf(aim);
    const wins = !!(target.ace || target.winner);
    const gulped = this.#solo && to === 1 && !wins;
    const x = wins ? 4.5 : gulped ? 2.3 : ZONE_X;
    const landing = new Vector3(sign * x, BALL_RADIUS, gulped ? 0.5 * aim : 0.8 * depth);
    const { seconds } = FLIGHTS[quality];
    ball.side = to;
    ball.trail.quality = quality;
    this.#faces = to;
    const way = shotTo(from, landing, quality);
    if (wins || gulped) this.#zone.hide();
    else this.#zone.show(to, width, target.labels);
    const receiver = this.#players[to];
    let next: (velocity: Vector3) => void;
    if (gulped) next = () => this.#gulp(landing);
    else if (wins) {
      next = (velocity) => this.#bounceAway(velocity, 0.85, 0.7);
      this.#tooLate(receiver, depth, seconds);
    } else {
      this.#receive(receiver, depth, seconds);
      next = (velocity) => this.#rise(receiver, landing, velocity);
    }
    way.ends = (velocity) => {
      this.#effects.puffs.puff(at.copy(landing).setY(0.1), target.line ? 16 : 7, target.line ? CHALK : DUST);
      this.cb('onBounce', to, !!target.line);
      next(velocity);
    };
    ball.fly(way);
  }

  #receive(receiver: TennisPlayer, depth: number, seconds: number): void {
    const z = this.#standFor(receiver, depth);
    const x = signOf(receiver.side) * HOME_X;
    receiver.feel('ready');
    receiver.faceNet();
    receiver.go(x, z, Math.max(3, receiver.distanceTo(x, z) / (seconds + 0.2)));
  }

  /** Runs for a ball that is past already. */
  #tooLate(receiver: TennisPlayer, depth: number, seconds: number): void {
    receiver.feel('ready');
    receiver.go(signOf(receiver.side) * HOME_X, clamp(depth - 0.45 * receiver.reach.forehand.z, -3.15, 2.75), 3.2);
    if (!receiver.here) return;
    this.later(0.72 * seconds, () => {
      receiver.swing('forehand');
      this.cb('onSwing', receiver.side);
    });
  }

  /** From the ground up to where it waits to be hit. */
  #rise(receiver: TennisPlayer, landing: Vector3, velocity: Vector3): void {
    const ball = this.#ball;
    const end = this.#hoverAt(receiver);
    const bend = landing.clone().addScaledVector(velocity, 0.16);
    bend.y = Math.max(0.8 * end.y, landing.y - 0.16 * 0.75 * velocity.y);
    bend.x = lerp(bend.x, end.x, 0.4);
    bend.z = lerp(bend.z, end.z, 0.5);
    const ends = () => {
      ball.hover(end, receiver.side);
      this.cb('onReady', receiver.side);
    };
    ball.fly({ start: landing.clone(), bend, end, seconds: AFTER_S.shot, ease: 'out', ends });
  }

  #gulp(landing: Vector3): void {
    const bend = landing
      .clone()
      .lerp(VUDUR_MOUTH, 0.5)
      .setY(VUDUR_MOUTH.y + 0.5);
    const ends = () => {
      this.#ball.vanish();
      this.#vudur.swallow();
      this.cb('onGulp');
    };
    this.#ball.fly({ start: landing.clone(), bend, end: VUDUR_MOUTH, seconds: AFTER_S.gulp, ends });
  }

  #fire(quality: 1 | 2 | 3, target: Target): void {
    this.#begin();
    this.#vudur.windUp();
    this.later(FIRES_S, () => {
      const from = VUDUR_MOUTH.clone();
      from.x -= 0.25;
      this.#vudur.fire();
      this.#effects.puffs.puff(from, 5, { ...CHALK, lifeS: 0.5 });
      this.#effects.sparks.emit(from, 8, SPARKS);
      this.cb('onFire', quality);
      this.#ball.at.copy(from);
      this.#shoot(from, 1, quality, target);
    });
  }

  #intoNet(from: Vector3, side: Side, seconds: number): void {
    const sign = signOf(side);
    const end = new Vector3(0.16 * sign, 0.56, from.z / 2);
    const gravity = 5;
    const velocity = end.clone().sub(from).divideScalar(seconds);
    velocity.y += (gravity * seconds) / 2;
    const ends = () => {
      this.#net.shake = 1;
      this.#effects.sparks.emit(end, 8, HIT);
      this.cb('onNet', side);
      this.#dribble(end, new Vector3(2.3 * sign, 3.6, 0.5), 2);
    };
    this.#zone.hide();
    this.#ball.fly({ start: from, velocity, gravity, seconds, ends });
  }

  #out(from: Vector3, side: Side, quality: Quality): void {
    const drift = ++this.#aims % 2 ? 0.8 : -0.8;
    const landing = new Vector3(-signOf(side) * (COURT.baseline + 1.25), BALL_RADIUS, 0.4 * from.z + drift);
    const way: Leg = shotTo(from, landing, quality);
    way.ends = (velocity) => {
      this.#effects.puffs.puff(landing, 8, DUST);
      this.cb('onOut', side);
      this.#bounceAway(velocity, 0.8, 0.6);
    };
    this.#zone.hide();
    this.#ball.trail.quality = quality;
    this.#ball.fly(way);
  }

  /** Thin air. */
  #whiff(side: Side): void {
    const player = this.#players[side];
    const ball = this.#ball;
    if (ball.mode !== 'hovers' || ball.side !== side) ball.hover(this.#hoverAt(player), side);
    this.#focus = null;
    player.swing('forehand', 0.04);
    this.cb('onSwing', side);
    const from = ball.at.clone();
    from.z -= 0.25;
    this.#zone.hide();
    this.#fallAway(from, new Vector3(7.5 * signOf(side), 1.2, -0.6));
  }

  #bounceAway(velocity: Vector3, along: number, up: number): void {
    const from = this.#ball.at.clone();
    if (Math.abs(from.x) > 10 || Math.abs(from.z) > 8) {
      this.#effects.puffs.puff(from, 5, CHALK);
      this.#ball.vanish();
      return;
    }
    const x = velocity.x * along;
    this.#fallAway(from, new Vector3(Math.sign(x) * Math.max(2, Math.abs(x)), -up * velocity.y, velocity.z * along));
  }

  #fallAway(from: Vector3, velocity: Vector3): void {
    this.#ball.fly({ ...fall(from, velocity, 9), ends: (next) => this.#bounceAway(next, 0.8, 0.6) });
  }

  #dribble(from: Vector3, velocity: Vector3, bounces: number): void {
    const ends = (next: Vector3) => {
      this.#effects.puffs.puff(this.#ball.at, 3, DUST);
      if (!bounces) return;
      this.#dribble(this.#ball.at, new Vector3(0.55 * next.x, -0.45 * next.y, 0.55 * next.z), bounces - 1);
    };
    this.#ball.fly({ ...fall(from, velocity, 14), ends });
  }

  #rally(dt: number): void {
    const ball = this.#ball;
    if (ball.mode === 'hovers' && ball.hoverS > 0.16) {
      this.return(ball.side, LOBBY_SHOTS[this.#rallyShot++ % LOBBY_SHOTS.length] ?? 2, {});
    } else if ((ball.mode === 'none' || ball.mode === 'rests') && (this.#servesInS -= dt) <= 0) {
      this.#servesInS = 1.2;
      this.serve(0, {});
    }
  }

  #party(): void {
    const x = signOf(this.#focus ?? 0) * 4;
    this.#effects.paper.rain(at.set(x + randomAround(2), randomIn(3.6, 5.2), 2), 1, 5, 2.6);
  }

  #aimCamera(dt: number): void {
    const { camera, t } = this;
    const focus = this.#focus;
    const lobby = this.#mode === 'lobby';
    const faces = this.#solo ? 0 : this.#faces;
    this.#end = approach(this.#end, lobby ? 0.6 * Math.sin(0.3 * t) : signOf(faces), ROUND_PER_S, dt);
    const strip = camera.shape > STRIP;
    this.#zone.fan = strip ? 0 : 0.26;
    if (focus !== null) {
      const sign = signOf(focus);
      const star = this.#solo && focus === 1 ? this.#vudur.position : this.#players[focus].spot;
      const sway = 0.5 * Math.sin(0.5 * t);
      camera.from(star.x - 3.4 * sign + sway, 2.5, star.z + 8.4);
      if (strip) camera.towards(star.x - 1.5 * sign, 1.35, star.z, 25);
      else camera.towards(star.x - 0.3 * sign, 1.35, star.z, 27);
    } else if (strip) {
      const sway = lobby ? 1.3 * Math.sin(0.22 * t) : 0;
      camera.from(3.4 + sway, 4.4, 15.4).towards(0.3, 1.8, 0, 25);
    } else {
      const end = this.#end;
      // A server stands further back, and the other player stays in the picture.
      const back = 0.7 * (Math.abs(this.#players[faces].spot.x) - HOME_X);
      camera.from(8.8 * end, 5, 15 - 5.4 * end * end).towards((1.7 + back) * end, 1.3, 0, 31 + 4 * back);
    }
  }
}

export const createCourt = (mount: HTMLElement, options: SceneOptions<CourtCalls> = {}): Promise<CourtScene> =>
  openScene(mount, options, SETTING, (stage) => new CourtScene(stage));
