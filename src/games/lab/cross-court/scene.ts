/*
 * Shows the game in 3D: players, ball, net, crowd and, in solo, the machine. The public methods
 * start a move and most return its length in milliseconds, while the rally carries it out on the
 * scene's clock and reports contacts through callbacks. On each frame animate brings the parts up
 * to date and then aims the camera. Play has to come first, as it resets the court; after that,
 * ready, serve and return follow one another, and point or celebrate closes them. Starting a new
 * moment cancels what the last one still had planned.
 */
import { Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import type { Clouds } from '../../scene/countryside/land';
import { approach, happens, randomAround, randomIn } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { PartyEffects } from '../../scene/party';
import { Ball } from './scene/ball';
import { Crowd } from './scene/crowd';
import { FLIGHTS } from './scene/flight';
import { daylight, grounds, HAZE, NameBoard, Net } from './scene/grounds';
import { COURT, HOME_X, signOf } from './scene/layout';
import { type Mood, TennisPlayer } from './scene/player';
import { AFTER_S, FIRES_S, HIT, Rally, type ReturnTarget, type ServeTarget, SMASH, type Target } from './scene/rally';
import { SWINGS } from './scene/swings';
import { Vudur } from './scene/vudur';
import { Zone } from './scene/zone';
import type { Side } from './state';

export interface Player {
  name: string;
  color: string;
}

/**
 * The side is that of the player who acts, apart from onBounce, where it is the half in which the
 * ball lands, and onPoint and onWin, where it is the winner's.
 */
export type CourtCalls = {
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
/**
 * X is a distance from the middle of the court and gets its sign from the side, so one value
 * serves both ends.
 */
const SERVES_FROM = { x: COURT.baseline + 0.25, z: 0.5 };
const RECEIVES_AT_Z = -0.3;
const ENTRY = { x: 9, z: 4.6, speed: 3.4 };
const MISS_MS: Readonly<Record<Missed, number>> = { long: 1550, net: 1500, whiff: 1300 };
/**
 * Misses take these in turn, so the first goes long, the second is a swing at air, the third hits
 * the net, and the fourth goes long again.
 */
const MISSES: readonly Missed[] = ['long', 'whiff', 'net'];
/**
 * Qualities of the returns in the lobby, used round and round: lob, drive, smash, lob, drive,
 * drive.
 */
const LOBBY_SHOTS = [3, 2, 1, 3, 2, 2] as const;
const CONFETTI = ['#ffd633', '#ff6f61', '#ffffff', '#3d8bff', '#3ddc84'];

/**
 * Two scratch vectors for the whole module. They are overwritten at each use, so nothing may be
 * kept in them from one call to the next.
 */
const palm = new Vector3();
const at = new Vector3();
const ms = (seconds: number): number => Math.round(1000 * seconds);

/** A grass court from the side: two players, or one and Vudur, and a ball that waits to be hit. */
export class CourtScene extends GameScene<CourtCalls> {
  readonly #players: readonly [TennisPlayer, TennisPlayer];
  readonly #boards = [new NameBoard(0), new NameBoard(1)] as const;
  readonly #vudur: Vudur;
  readonly #ball = new Ball();
  readonly #zone = new Zone();
  readonly #net = new Net();
  readonly #crowd = new Crowd();
  readonly #clouds: Clouds;
  readonly #effects: PartyEffects;
  readonly #rally: Rally;
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  /**
   * How excited the crowd is. Events raise it to at most 1, and it fades by itself except in the
   * final.
   */
  #energy = 0;
  #misses = 0;
  #lobbyRallies = false;
  #rallyShot = 0;
  /**
   * Seconds until the next serve in the lobby; it runs only while no ball is in play.
   */
  #servesInS = 0;
  /** Who has the camera: the half that has won the point, or the whole game. */
  #focus: Side | null = null;
  /** How far the camera has come round to the end of the court from which the next hits: -1 to 1. */
  #end = 0;

  constructor(stage: Stage<CourtCalls>) {
    super(stage);
    const light = !!stage.options.light;
    const { models } = stage;
    const racket = models.get('racket');
    const one = models.get('playerone');
    // If the second model is not there, both sides share the first one.
    this.#players = [
      new TennisPlayer(0, one, racket, light),
      new TennisPlayer(1, models.get('playertwo') ?? one, racket, light),
    ];
    const paper = { paper: 240, colors: CONFETTI, size: { width: 0.13, height: 0.2 } };
    this.#effects = new PartyEffects(light, { sparks: 200, puffs: 120, ...paper });
    this.#vudur = new Vudur(models.get('vudur'), light, this.#effects);
    this.#rally = new Rally(
      {
        clock: this.clock,
        players: this.#players,
        ball: this.#ball,
        zone: this.#zone,
        vudur: this.#vudur,
        net: this.#net,
        effects: this.#effects,
      },
      (name, ...args) => this.cb(name, ...args),
    );
    const { objects, clouds } = grounds(light);
    this.#clouds = clouds;
    const { world } = this;
    world.add(...daylight(), ...objects, this.#net, this.#crowd, ...this.#boards);
    world.add(...this.#players, this.#vudur, this.#zone, this.#ball, this.#effects);
    // The lobby comes last because it resets the rally, the ball, the players and the effects,
    // which all have to exist by then.
    this.lobby();
  }

  /** An endless rally between two strangers. */
  lobby(): void {
    // Play has to go first: it sets the mode to play and switches the endless rally off, and the
    // lines after it turn both round again.
    this.play({ solo: false, players: UNKNOWN });
    this.#mode = 'lobby';
    this.#lobbyRallies = true;
    this.#servesInS = 0.4;
    this.#rallyShot = 0;
  }

  play({ solo, players }: { solo: boolean; players: readonly [Player, Player] }): void {
    this.#mode = 'play';
    // Solo must be set before the reset, which reads it to decide whether the machine or the
    // second player is to be seen.
    this.#rally.solo = solo;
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
    // A finished game goes back to play here, as after an undo, but the lobby stays the lobby.
    if (this.#mode === 'final') this.#mode = 'play';
    this.#begin();
    this.#zone.hide();
    this.#energy *= 0.3;
    this.#vudur.mend();
    this.#rally.faces = server;
    // Both players are sent to their places, the server behind the baseline and the other at home,
    // each on the half given by the sign.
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

  /**
   * The shot is planned now but leaves the racket only at contact, from wherever the ball is then.
   * The length is the time to contact plus what follows, which differs for an ace.
   */
  serve(side: Side, target: ServeTarget): number {
    this.#hold(side);
    this.#rally.toss(side, (from) => this.#rally.shoot(from, side, 4, target));
    return ms(SWINGS.serve.contactS + (target.ace ? AFTER_S.ace : AFTER_S.serve));
  }

  /** A serve that is not in. */
  fault(side: Side, kind: 'net' | 'long' = 'net'): number {
    this.#hold(side);
    // Up to the contact a fault looks like a good serve; only what the ball does afterwards
    // depends on the kind.
    this.#rally.toss(side, (from) =>
      kind === 'net' ? this.#rally.intoNet(from, side, 0.42) : this.#rally.out(from, side, 4),
    );
    return ms(SWINGS.serve.contactS + AFTER_S[kind]);
  }

  /** 1 is a smash, 2 a drive, 3 a lob. */
  return(side: Side, wanted: number, target: ReturnTarget): number {
    // Anything outside the range is pulled in, so 0 plays as a smash and 5 as a lob.
    const quality = clamp(wanted, 1, 3) as 1 | 2 | 3;
    const { seconds } = FLIGHTS[quality];
    // In solo, side 1 is the machine: it fires and does not swing, so the shot has its own timing
    // and leaves before the racket code.
    if (this.#rally.solo && side === 1) {
      this.#begin();
      this.#rally.fire(quality, target);
      return ms(FIRES_S + seconds + AFTER_S.shot);
    }
    this.#focus = null;
    this.#rally.strike(side, (from) => {
      const smash = quality === 1;
      this.#effects.sparks.emit(from, smash ? 14 : 7, smash ? SMASH : HIT);
      if (smash) {
        this.camera.jolt(0.09);
        this.#energy = Math.max(this.#energy, 0.5);
      }
      this.cb('onHit', side, quality);
      this.#rally.shoot(from, side, quality, target);
    });
    // The tail after the flight depends on what comes next: the end of a winner, the machine
    // swallowing the ball, or a ball that waits for the next player.
    const after = target.winner ? AFTER_S.winner : this.#rally.solo ? AFTER_S.gulp : AFTER_S.shot;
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
    this.#focus = null;
    // The counter is never reset, so the kinds keep alternating over points and games.
    const kind = MISSES[this.#misses++ % MISSES.length] ?? 'long';
    if (kind === 'whiff') {
      // A whiff leaves early because the racket never meets the ball: no sparks and no onHit.
      this.#rally.whiff(side);
      return MISS_MS.whiff;
    }
    this.#rally.strike(side, (from) => {
      this.#effects.sparks.emit(from, 7, HIT);
      this.cb('onHit', side, 2);
      if (kind === 'net') this.#rally.intoNet(from, side, 0.3);
      else this.#rally.out(from, side, 2);
    });
    return MISS_MS[kind];
  }

  point(side: Side): number {
    this.#begin();
    this.#zone.hide();
    const ball = this.#ball;
    // A ball that hangs in the air or sits in a hand would stay there through the cheering, so it
    // is dropped and rolls off.
    if (ball.mode === 'hovers' || ball.mode === 'held') this.#rally.dribble(ball.at, at.set(0, 0, 0), 2);
    for (const player of this.#players) {
      player.stop();
      if (player.side === side) this.#cheers(player, 1.25, 'pump');
      else player.feel('slump');
    }
    if (this.#rally.solo && side === 1) this.#vudur.hop(1.6);
    this.#energy = 1;
    // The focus is set after #begin, which clears it. From here on the camera looks at the winner
    // until something else starts.
    this.#focus = side;
    this.cb('onPoint', side);
    return 2200;
  }

  breakdown(): number {
    // Unlike point, this leaves the clock alone, so moves already planned still run.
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
    // Without a character there is nobody to walk in. Name and colour are already set by then, and
    // a length of 0 adds no wait.
    if (!newcomer.character) return 0;
    // A ball held on this side would otherwise be carried in by the newcomer.
    if (this.#ball.mode === 'held' && this.#ball.side === side) this.#ball.vanish();
    at.set(signOf(side) * ENTRY.x, 0, ENTRY.z);
    newcomer.walkIn(at, ENTRY.speed);
    this.#energy = Math.max(this.#energy, 0.5);
    this.cb('onEnter', side);
    // The walk is timed by its straight distance at the entry speed, with 1.3 seconds added at the
    // end.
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
    // If the machine has won it hops without end. If it has lost it must be seen broken, but a
    // breakdown that has already been shown is not played twice.
    if (this.#rally.solo) {
      if (side === 1) this.#vudur.hop(Number.POSITIVE_INFINITY);
      else if (!this.#vudur.broken) this.#vudur.breakDown();
    }
    this.#focus = side;
    this.cb('onWin', side);
    return 4000;
  }

  /** Straight to a ball that waits for its receiver, as after an undo. */
  await(side: Side, { width, labels, aim = 0 }: Target): void {
    // No flight is played. The old moment is cancelled, the ball is placed, and the zone opens 5
    // wide unless a width is given.
    this.#begin();
    this.#rally.await(side, aim);
    this.#zone.show(side, width ?? 5, labels);
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { ball: this.#ball, players: this.#players, sparks: this.#effects.sparks, vudur: this.#vudur };
  }

  protected override animate(dt: number): void {
    const { t } = this;
    const ball = this.#ball;
    for (const player of this.#players) player.update(dt, t);
    // The players have moved by now, so the palm belongs to this frame. Read any earlier, it would
    // leave a held ball one frame behind the hand.
    this.#players[ball.side].palm(palm);
    ball.update(dt, palm, this.camera.position);
    this.#zone.update(dt, t);
    if (this.#lobbyRallies) this.#keepUp(dt);
    this.#vudur.update(dt, t);
    this.#net.update(dt, t);
    this.#clouds.step(dt);
    // In the final the crowd stays at full energy. Otherwise the exponential makes the fading
    // independent of the frame rate: one second leaves about 41 percent, however many frames it
    // had.
    if (this.#mode === 'final') {
      this.#energy = 1;
      if (happens(10, dt)) this.#party();
    } else this.#energy *= Math.exp(-0.9 * dt);
    this.#effects.update(dt);
    this.#crowd.pose(t, this.#energy, ball.mode === 'none' ? 0 : ball.at.x, dt);
    this.#aimCamera(dt);
  }

  override get sights() {
    // The player to hit is reported only in play and once the camera is within 0.1 of that end; on
    // the way round there is none.
    const faces = this.#rally.solo ? 0 : this.#rally.faces;
    const arrived = Math.abs(this.#end - signOf(faces)) < 0.1;
    return { hitter: this.#mode === 'play' && arrived ? this.#players[faces] : undefined };
  }

  #reset(): void {
    this.#begin();
    this.#zone.hide();
    this.#ball.vanish();
    this.#effects.removeAll();
    this.#energy = 0;
    this.#lobbyRallies = false;
    this.#net.shake = 0;
    this.#vudur.mend();
    this.#vudur.visible = this.#rally.solo;
    for (const player of this.#players) {
      // In solo the second player is hidden and the machine stands in, so exactly one of the two
      // is visible.
      player.visible = !(this.#rally.solo && player.side === 1);
      player.stand();
    }
  }

  /** Whatever was to come of the moment before is off. */
  #begin(): void {
    this.clock.clear();
    this.#focus = null;
  }

  /** The ball is in the server's hand, at once if need be. */
  #hold(side: Side): void {
    const server = this.#players[side];
    // A serve may come while the ball is elsewhere, for instance in the lobby. The server is then
    // put in place at once, and an update of zero seconds brings the pose into line before the
    // toss.
    if (this.#ball.mode !== 'held' || this.#ball.side !== side) {
      this.ready(side);
      server.jump();
      server.update(0, this.t);
    }
    // Needed even if ready was not called, as a ball already in hand may still have moves planned
    // around it.
    this.#begin();
  }

  /** To the people, and the camera. */
  #cheers(player: TennisPlayer, seconds?: number, next?: Mood): void {
    player.feel('party', seconds, next);
    player.turnTo(-Math.PI / 2 - 0.3 * signOf(player.side));
  }

  #keepUp(dt: number): void {
    const ball = this.#ball;
    // The ball hovers for a short moment before it is hit back. The countdown to a serve stands
    // last in its condition, so it loses time only while the ball is gone or at rest.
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
    const faces = this.#rally.solo ? 0 : this.#rally.faces;
    // In the lobby the camera drifts between the ends on a slow sine; otherwise it heads for the
    // one who is to hit. In solo that is side 0 throughout, so it does not swing round for the
    // machine.
    this.#end = approach(this.#end, lobby ? 0.6 * Math.sin(0.3 * t) : signOf(faces), ROUND_PER_S, dt);
    const strip = camera.shape > STRIP;
    this.#zone.fan = strip ? 0 : 0.26;
    // A winner takes precedence over the room's shape and the side to hit. In solo, side 1 means
    // the machine, as the player there is hidden.
    if (focus !== null) {
      const sign = signOf(focus);
      const star = this.#rally.solo && focus === 1 ? this.#vudur.position : this.#players[focus].spot;
      const sway = 0.5 * Math.sin(0.5 * t);
      camera.from(star.x - 3.4 * sign + sway, 2.5, star.z + 8.4);
      if (strip) camera.towards(star.x - 1.5 * sign, 1.35, star.z, 25);
      else camera.towards(star.x - 0.3 * sign, 1.35, star.z, 27);
    } else if (strip) {
      const sway = lobby ? 1.3 * Math.sin(0.22 * t) : 0;
      camera.from(3.4 + sway, 4.4, 15.4).towards(0.3, 1.8, 0, 25);
    } else {
      // The square of end pulls the camera in towards either end: halfway round it stands at x 0
      // and z 15, at an end at x 8.8 or -8.8 and z 9.6.
      const end = this.#end;
      // A server stands further back, and the other player stays in the picture.
      const back = 0.7 * (Math.abs(this.#players[faces].spot.x) - HOME_X);
      camera.from(8.8 * end, 5, 15 - 5.4 * end * end).towards((1.7 + back) * end, 1.3, 0, 31 + 4 * back);
    }
  }
}

export const createCourt = (mount: HTMLElement, options: SceneOptions<CourtCalls> = {}): Promise<CourtScene> =>
  openScene(mount, options, SETTING, (stage) => new CourtScene(stage));
