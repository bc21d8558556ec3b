/*
 * Carries the ball through a rally as a chain of flights, where the end of each leg starts the
 * next. `toss` and `strike` time a flight to meet the racket and hand the contact point to a
 * callback; `shoot`, `intoNet` and `out` start from such a point. A shot that can be returned
 * bounces, rises and hovers before its receiver until the next `strike`; others are swallowed or
 * bounce away. Timers on the scene clock keep swings and flights together, and `tell` reports each
 * event as it happens.
 */
import { Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { lerp } from '../../../scene/easing';
import type { ParticleKind } from '../../../scene/particles';
import type { PartyEffects } from '../../../scene/party';
import type { SceneClock } from '../../../scene/timers';
import type { CourtCalls } from '../scene';
import type { Side } from '../state';
import type { Ball } from './ball';
import { FLIGHTS, fall, type Leg, type Quality, shotTo } from './flight';
import type { Net } from './grounds';
import { across, BALL_RADIUS, COURT, HOME_X, signOf, VUDUR_MOUTH, ZONE_X } from './layout';
import type { TennisPlayer } from './player';
import { SWINGS } from './swings';
import type { Vudur } from './vudur';
import type { Zone } from './zone';

interface Court {
  clock: SceneClock;
  players: readonly [TennisPlayer, TennisPlayer];
  ball: Ball;
  zone: Zone;
  vudur: Vudur;
  net: Net;
  effects: PartyEffects;
}

/**
 * Ties the arguments to the name of the call, so that a wrong list for an event doesn't compile.
 */
type Tell = <Name extends keyof CourtCalls>(name: Name, ...args: CourtCalls[Name]) => void;

/** Where a shot leaves its receiver. `aim` runs from -1 to 1 across the court. */
export interface Target {
  width?: number;
  labels?: readonly number[];
  aim?: number;
  /** By a double or a treble. */
  line?: boolean;
}
export type ServeTarget = Target & { ace?: boolean };
export type ReturnTarget = Target & { winner?: boolean };

/** How long a moment goes on after its ball has landed. */
export const AFTER_S = { serve: 1.05, ace: 1.15, net: 1.3, long: 1.1, shot: 0.45, winner: 0.55, gulp: 0.34 };
/**
 * From the start of Vudur's wind-up to the ball leaving the mouth.
 */
export const FIRES_S = 0.28;
/**
 * Shared by the three kinds of sparks below; what they list after the spread wins, so SMASH has
 * size 0.42 and not 0.3.
 */
const BURST = { size: 0.3, gravity: 0, drag: 5, lifeS: 0.3 };
export const HIT: ParticleKind = { ...BURST, color: '#fff', speed: 2.4 };
export const SMASH: ParticleKind = { ...BURST, color: '#ffb347', speed: 4, size: 0.42 };
const SPARKS: ParticleKind = { ...BURST, color: '#fff7c2', speed: 3 };
const DUST = { color: '#e9ffc4', speed: 1.6, lifeS: 0.5, size: 0.24, growth: 1.4, opacity: 0.7 };
const CHALK = { ...DUST, color: '#ffffff', speed: 2.6, lifeS: 0.8, size: 0.32 };

/**
 * Scratch, overwritten by each contact and bounce. Whatever must last needs a clone.
 */
const at = new Vector3();

/** Depth across the court, by the aim. */
const depthOf = (aim: number): number => 0.55 + 1.15 * aim;

/** The ball's way from one to the other, and whatever becomes of it. */
export class Rally {
  /** Vudur has the far half. */
  solo = false;
  /** Whose turn it is to hit. */
  faces: Side = 0;
  /**
   * Counts the aims chosen here and the shots that go out. Its parity alternates the direction of
   * both.
   */
  #aims = 0;

  constructor(
    private readonly court: Court,
    private readonly tell: Tell,
  ) {}

  /** Straight to a ball that waits for its receiver. */
  await(side: Side, aim: number): void {
    const { players, ball } = this.court;
    const receiver = players[side];
    players[across(side)].stand();
    // The receiver must stand before the ball is placed, since #hoverAt works from the spot. The
    // moods come after, because stand() resets them to idle.
    receiver.stand(this.#standFor(receiver, 0.8 * depthOf(aim)));
    for (const player of players) player.feel('ready');
    ball.vanish();
    ball.hover(this.#hoverAt(receiver), side);
    this.faces = side;
  }

  /** Where a player stands to meet a ball at this depth. */
  #standFor({ reach }: TennisPlayer, depth: number): number {
    // Subtracts the reach of the forehand, so that the strings and not the feet end up at this
    // depth. The limits keep the player on the court even for wide balls.
    return clamp(depth - reach.forehand.z, -3.95, 2.95);
  }

  #contactOf({ side, spot, reach: { forehand } }: TennisPlayer): Vector3 {
    // Uses the home x and the z of the spot, so it tells where contact will be once the player has
    // arrived, not where the body is now.
    return new Vector3(signOf(side) * HOME_X + forehand.x, forehand.y, spot.z + forehand.z);
  }

  #hoverAt(player: TennisPlayer): Vector3 {
    const hover = this.#contactOf(player);
    // Nearer to the net than the contact point and a bit higher, which leaves the ball some way to
    // drop onto the strings.
    hover.x -= 0.95 * signOf(player.side);
    hover.y += 0.25;
    return hover;
  }

  #nextAim(): number {
    // Varied but repeatable: the first count gives 7, so 0.25 + 7/14 = 0.75 to one side; the
    // second gives 4, so about -0.54 to the other. The size stays between 0.25 and 0.9.
    const size = 0.25 + ((++this.#aims * 37) % 10) / 14;
    return this.#aims % 2 ? size : -size;
  }

  toss(side: Side, struck: (from: Vector3) => void): void {
    const ball = this.court.ball;
    const server = this.court.players[side];
    server.swing('serve');
    const { contactS } = SWINGS.serve;
    // The palm is read only now, when the swing has already moved the arm. The flight takes the
    // remaining contactS - 0.3, so the ball comes down just as the second timer fires.
    this.court.clock.later(0.3, () => {
      const from = server.palm(new Vector3());
      const to = server.reach.serve.clone().add(server.spot);
      const bend = to
        .clone()
        .lerp(from, 0.5)
        .setY(to.y + 0.75);
      ball.fly({ start: from, bend, end: to, seconds: contactS - 0.3 });
      this.tell('onToss', side);
    });
    this.court.clock.later(contactS, () => {
      this.#meet(server);
      this.court.effects.sparks.emit(ball.at, 7, HIT);
      this.tell('onHit', side, 0);
      server.go(signOf(side) * HOME_X, server.spot.z, 3);
      struck(ball.at.clone());
    });
  }

  /** A forehand at the ball that hovers before the player. */
  strike(side: Side, struck: (from: Vector3) => void): void {
    const ball = this.court.ball;
    const player = this.court.players[side];
    // Normally #rise or `await` has left the ball hovering here. If not, it is put there, so the
    // stroke has a ball to meet.
    if (ball.mode !== 'hovers' || ball.side !== side) ball.hover(this.#hoverAt(player), side);
    const { contactS } = SWINGS.forehand;
    const to = this.#contactOf(player);
    // Contact was worked out from the spot, so the body must reach it before the strings do.
    player.hurry(0.18);
    player.swing('forehand');
    this.tell('onSwing', side);
    const start = ball.at.clone();
    const bend = new Vector3(lerp(start.x, to.x, 0.35), start.y + 0.04, lerp(start.z, to.z, 0.5));
    // The flight lasts exactly until contact, the same moment as the timer below.
    ball.fly({ start, bend, end: to, seconds: contactS, ease: 'in' });
    this.court.clock.later(contactS, () => {
      this.#meet(player);
      struck(ball.at.clone());
    });
  }

  /** On the strings, if they are near enough. */
  #meet(player: TennisPlayer): void {
    const { at: ballAt } = this.court.ball;
    // Closes small gaps by moving the ball itself, and the callers then clone its position as the
    // start of the shot. From 0.5 on the ball stays put, as a jump would show.
    if (player.here && player.strings(at).distanceTo(ballAt) < 0.5) ballAt.copy(at);
  }

  shoot(from: Vector3, side: Side, quality: Quality, target: ServeTarget & ReturnTarget): void {
    const ball = this.court.ball;
    const to = across(side);
    const sign = signOf(to);
    // Keeps the depth between -0.6 and 1.7, inside the sidelines, whatever aim was asked for.
    const aim = clamp(target.aim ?? this.#nextAim(), -1, 1);
    const width = target.width ?? (quality === 1 ? 1 : quality === 2 ? 3 : 5);
    const depth = depthOf(aim);
    const wins = !!(target.ace || target.winner);
    // Only in solo play, only on the right half, and never for an ace or a winner.
    const gulped = this.solo && to === 1 && !wins;
    // A winner lands deep, a ball for Vudur short enough to leave room for the hop into the mouth,
    // and any other in the middle of the zone.
    const x = wins ? 4.5 : gulped ? 2.3 : ZONE_X;
    const landing = new Vector3(sign * x, BALL_RADIUS, gulped ? 0.5 * aim : 0.8 * depth);
    const { seconds } = FLIGHTS[quality];
    ball.side = to;
    ball.trail.quality = quality;
    this.faces = to;
    const way = shotTo(from, landing, quality);
    if (wins || gulped) this.court.zone.hide();
    else this.court.zone.show(to, width, target.labels);
    const receiver = this.court.players[to];
    let next: (velocity: Vector3) => void;
    if (gulped) next = () => this.#gulp(landing);
    else if (wins) {
      next = (velocity) => this.#bounceAway(velocity, 0.85, 0.7);
      this.#tooLate(receiver, depth, seconds);
    } else {
      this.#receive(receiver, depth, seconds);
      next = (velocity) => this.#rise(receiver, landing, velocity);
    }
    // Runs at the bounce. The event is told before `next` starts the following leg, so onBounce
    // comes ahead of onReady or onGulp.
    way.ends = (velocity) => {
      this.court.effects.puffs.puff(at.copy(landing).setY(0.1), target.line ? 16 : 7, target.line ? CHALK : DUST);
      this.tell('onBounce', to, !!target.line);
      next(velocity);
    };
    ball.fly(way);
  }

  #receive(receiver: TennisPlayer, depth: number, seconds: number): void {
    const z = this.#standFor(receiver, depth);
    const x = signOf(receiver.side) * HOME_X;
    receiver.feel('ready');
    receiver.faceNet();
    // Times the run to end 0.2 s after the bounce, while the ball is still rising for 0.45 s. With
    // 4 to cover and a flight of 1 s the speed is 3.33; it is never below 3.
    receiver.go(x, z, Math.max(3, receiver.distanceTo(x, z) / (seconds + 0.2)));
  }

  /** Runs for a ball that is past already. */
  #tooLate(receiver: TennisPlayer, depth: number, seconds: number): void {
    receiver.feel('ready');
    // The fixed speed ignores how long the ball takes, unlike in #receive.
    receiver.go(signOf(receiver.side) * HOME_X, clamp(depth - 0.45 * receiver.reach.forehand.z, -3.15, 2.75), 3.2);
    if (!receiver.here) return;
    // Starts the swing before the ball has landed; nothing here joins racket and ball, so the
    // stroke meets air.
    this.court.clock.later(0.72 * seconds, () => {
      receiver.swing('forehand');
      this.tell('onSwing', receiver.side);
    });
  }

  /** From the ground up to where it waits to be hit. */
  #rise(receiver: TennisPlayer, landing: Vector3, velocity: Vector3): void {
    const ball = this.court.ball;
    const end = this.#hoverAt(receiver);
    const bend = landing.clone().addScaledVector(velocity, 0.16);
    // The ball arrives falling, so its negative speed turns into height: -6 adds 0.72 to the
    // landing. At least 0.8 of the hover height keeps a flat shot from creeping along the ground.
    bend.y = Math.max(0.8 * end.y, landing.y - 0.16 * 0.75 * velocity.y);
    bend.x = lerp(bend.x, end.x, 0.4);
    bend.z = lerp(bend.z, end.z, 0.5);
    const ends = () => {
      // Hovering comes before onReady, so a `strike` called from there finds the ball waiting for
      // the right side.
      ball.hover(end, receiver.side);
      this.tell('onReady', receiver.side);
    };
    ball.fly({ start: landing.clone(), bend, end, seconds: AFTER_S.shot, ease: 'out', ends });
  }

  #gulp(landing: Vector3): void {
    const bend = landing
      .clone()
      .lerp(VUDUR_MOUTH, 0.5)
      .setY(VUDUR_MOUTH.y + 0.5);
    // The ball is gone before Vudur swallows and before onGulp is told.
    const ends = () => {
      this.court.ball.vanish();
      this.court.vudur.swallow();
      this.tell('onGulp');
    };
    this.court.ball.fly({ start: landing.clone(), bend, end: VUDUR_MOUTH, seconds: AFTER_S.gulp, ends });
  }

  fire(quality: 1 | 2 | 3, target: Target): void {
    this.court.vudur.windUp();
    this.court.clock.later(FIRES_S, () => {
      const from = VUDUR_MOUTH.clone();
      // Starts slightly in front of the mouth, on the side towards the net.
      from.x -= 0.25;
      this.court.vudur.fire();
      this.court.effects.puffs.puff(from, 5, { ...CHALK, lifeS: 0.5 });
      this.court.effects.sparks.emit(from, 8, SPARKS);
      this.tell('onFire', quality);
      this.court.ball.at.copy(from);
      // Vudur shoots as side 1, so the left player receives.
      this.shoot(from, 1, quality, target);
    });
  }

  intoNet(from: Vector3, side: Side, seconds: number): void {
    const sign = signOf(side);
    // Just on the hitter's side of the net, at half its height.
    const end = new Vector3(0.16 * sign, 0.56, from.z / 2);
    const gravity = 5;
    const velocity = end.clone().sub(from).divideScalar(seconds);
    // Makes up for what gravity takes on the way. Over 0.4 s the ball falls 5 × 0.16 / 2 = 0.4,
    // and the extra speed of 1 gives back 1 × 0.4.
    velocity.y += (gravity * seconds) / 2;
    const ends = () => {
      this.court.net.shake = 1;
      this.court.effects.sparks.emit(end, 8, HIT);
      this.tell('onNet', side);
      // Drops back towards the hitter with two bounces to go.
      this.dribble(end, new Vector3(2.3 * sign, 3.6, 0.5), 2);
    };
    this.court.zone.hide();
    this.court.ball.fly({ start: from, velocity, gravity, seconds, ends });
  }

  out(from: Vector3, side: Side, quality: Quality): void {
    const drift = ++this.#aims % 2 ? 0.8 : -0.8;
    // 1.25 behind the far baseline, at x = 7.85 or -7.85.
    const landing = new Vector3(-signOf(side) * (COURT.baseline + 1.25), BALL_RADIUS, 0.4 * from.z + drift);
    const way: Leg = shotTo(from, landing, quality);
    way.ends = (velocity) => {
      this.court.effects.puffs.puff(landing, 8, DUST);
      this.tell('onOut', side);
      this.#bounceAway(velocity, 0.8, 0.6);
    };
    this.court.zone.hide();
    this.court.ball.trail.quality = quality;
    this.court.ball.fly(way);
  }

  /** Thin air. */
  whiff(side: Side): void {
    const player = this.court.players[side];
    const ball = this.court.ball;
    if (ball.mode !== 'hovers' || ball.side !== side) ball.hover(this.#hoverAt(player), side);
    // Enters the stroke slightly late. The ball is moved away from the camera below and flies on
    // past the player, with no call to #meet.
    player.swing('forehand', 0.04);
    this.tell('onSwing', side);
    const from = ball.at.clone();
    from.z -= 0.25;
    this.court.zone.hide();
    this.#fallAway(from, new Vector3(7.5 * signOf(side), 1.2, -0.6));
  }

  #bounceAway(velocity: Vector3, along: number, up: number): void {
    const from = this.court.ball.at.clone();
    // Ends the chain between this method and #fallAway, which otherwise start each other after
    // each landing.
    if (Math.abs(from.x) > 10 || Math.abs(from.z) > 8) {
      this.court.effects.puffs.puff(from, 5, CHALK);
      this.court.ball.vanish();
      return;
    }
    const x = velocity.x * along;
    // A speed of at least 2 along the court keeps the ball heading for that limit, although each
    // bounce takes a share. The fall is turned into a rise: -5 with `up` 0.6 leaves at 3.
    this.#fallAway(from, new Vector3(Math.sign(x) * Math.max(2, Math.abs(x)), -up * velocity.y, velocity.z * along));
  }

  #fallAway(from: Vector3, velocity: Vector3): void {
    this.court.ball.fly({ ...fall(from, velocity, 9), ends: (next) => this.#bounceAway(next, 0.8, 0.6) });
  }

  /**
   * Calls itself at each landing with less speed and one bounce fewer. Starting from 2 there are
   * three falls; after the last the ball gets no new flight.
   */
  dribble(from: Vector3, velocity: Vector3, bounces: number): void {
    const ends = (next: Vector3) => {
      this.court.effects.puffs.puff(this.court.ball.at, 3, DUST);
      if (!bounces) return;
      this.dribble(this.court.ball.at, new Vector3(0.55 * next.x, -0.45 * next.y, 0.55 * next.z), bounces - 1);
    };
    this.court.ball.fly({ ...fall(from, velocity, 14), ends });
  }
}
