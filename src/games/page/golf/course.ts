// The hole on show and the balls on it: one model, which the 3D and the 2D view both draw. Lengths are the scene's own.
import { clamp } from '../../../common/numbers';
import { lerp, luck, randomAround, randomIn } from '../../scene/easing';
import { leaders } from './logic';
import type { Rel, State } from './state';

export interface Spot {
  x: number;
  z: number;
}

export const GREEN = { radius: 7.2, fringe: 8.6 };
export const BUNKER = { long: 2.6, wide: 1.6 };
export const BALL = 0.26;
export const TEE: Spot = { x: 0, z: 2 };
/** Where all but a hole's first shot are played from: before the green, and a little aside, so that the flag shows. */
const APPROACH = { aside: -1.1, before: 10.4, share: 0.47 };
/** How high a ball flies. */
const PEAKS = { drive: { low: 9, high: 12 }, chip: { low: 4.2, high: 5.4 } };
export const FLIGHT_S = 1.5;
const ROLL_S = 0.8;
const DROP_S = 0.2;
const SAND_DEPTH = 0.12;
/** From the dart until the last ball of a hole has dropped, and been cheered. */
const NEW_HOLE_AFTER_S = 2.9;
/** From the dart until its player has shown a feeling about it. */
export const SHOT_S = 3.5;

/** By seat: what its player wears. */
export const SHIRTS = ['#e23b3b', '#2f78e0', '#f2b92e', '#8a4fe0', '#ff7a1a'];

export interface Hole {
  /** Counted from 0. */
  index: number;
  green: Spot;
  pin: Spot;
  /** For all but the first shot. */
  approach: Spot;
  bunkers: readonly (Spot & { turn: number })[];
  pond: Spot;
}

/** Each hole differs, and is the same every time. */
export function holeAt(index: number): Hole {
  const h = index + 1;
  const green = { x: 2.5 * Math.sin(2.3 * h), z: -34 + 2 * Math.cos(1.7 * h) };
  const pin = { x: green.x + 3 * Math.sin(5.1 * h), z: green.z + 2.5 * Math.cos(3.7 * h) };
  const bunkers = [0, 1].map((k) => {
    const turn = 1.3 * h + 2.4 * k;
    // Out past the fringe, whichever way it lies.
    const away = GREEN.fringe + BUNKER.long;
    return { x: green.x + away * Math.cos(turn), z: green.z + away * Math.sin(turn), turn };
  });
  const middle = 0.35 * (green.x + pin.x);
  const approach = { x: lerp(middle, pin.x, APPROACH.share) + APPROACH.aside, z: green.z + APPROACH.before };
  return { index, green, pin, approach, bunkers, pond: { x: h % 2 ? -12 : 12, z: -24 } };
}

const mix = (from: Spot, to: Spot, share: number): Spot => ({
  x: lerp(from.x, to.x, share),
  z: lerp(from.z, to.z, share),
});

interface Shot {
  lands: Spot;
  rests: Spot;
  end: 'lies' | 'cup' | 'sand';
}

/** Where a shot of this result goes. */
export function shotFor(rel: Rel, { green, pin, bunkers }: Hole): Shot {
  const angle = randomIn(0, 2 * Math.PI);
  const off = (spot: Spot, distance: number, along = angle): Spot => ({
    x: spot.x + distance * Math.cos(along),
    z: spot.z + distance * Math.sin(along),
  });
  if (rel === -2) return { lands: off(pin, 0.5), rests: pin, end: 'cup' };
  if (rel === -1) return { lands: off(pin, 2.6), rests: pin, end: 'cup' };
  if (rel === 0) return { lands: off(pin, 3.2), rests: off(pin, 1.1), end: 'lies' };
  if (rel === 1) {
    const past = Math.atan2(pin.z - green.z, pin.x - green.x) + randomAround(0.7);
    return { lands: off(green, 6.4, past), rests: off(green, 7.6, past), end: 'lies' };
  }
  const bunker = luck() < 0.5 ? bunkers[luck() < 0.5 ? 0 : 1] : undefined;
  if (bunker) {
    const lands = { x: bunker.x + randomAround(0.5), z: bunker.z + randomAround(0.3) };
    return { lands, rests: lands, end: 'sand' };
  }
  const side = luck() < 0.5 ? -1 : 1;
  const lands = { x: green.x + side * randomIn(10, 13), z: green.z + randomIn(-6, 4) };
  return { lands, rests: { x: lands.x + side * 0.8, z: lands.z - 0.5 }, end: 'lies' };
}

export class Ball {
  x;
  y = BALL;
  z;
  /** Of the ground under it, for its shadow. */
  s = 0;
  gone = false;
  readonly #peak;
  #landed = false;

  constructor(
    readonly rel: Rel,
    readonly shot: Shot,
    readonly from: Spot = TEE,
  ) {
    const { low, high } = from === TEE ? PEAKS.drive : PEAKS.chip;
    this.#peak = randomIn(low, high);
    this.x = from.x;
    this.z = from.z;
  }

  /** Where it will stay. */
  get rests(): boolean {
    return !this.gone && this.s > FLIGHT_S + ROLL_S;
  }

  get flying(): boolean {
    return this.s < FLIGHT_S;
  }

  /** Answers what it has just done, if anything. */
  step(dt: number): 'landed' | 'dropped' | null {
    if (this.gone) return null;
    this.s += dt;
    const { lands, rests, end } = this.shot;
    if (this.flying) {
      const share = this.s / FLIGHT_S;
      this.#moveTo(mix(this.from, lands, share));
      this.y = BALL + 4 * this.#peak * share * (1 - share);
      return null;
    }
    const rolled = clamp((this.s - FLIGHT_S) / ROLL_S, 0, 1);
    this.#moveTo(mix(lands, rests, 1 - (1 - rolled) ** 3));
    const ground = end === 'sand' ? BALL - SAND_DEPTH : BALL;
    this.y = ground + (end === 'sand' ? 0 : 0.25 * Math.abs(Math.sin(3 * Math.PI * rolled)) * (1 - rolled));
    const first = !this.#landed;
    this.#landed = true;
    if (first) return 'landed';
    if (end !== 'cup' || rolled < 1) return null;
    this.y -= (2 * BALL * (this.s - FLIGHT_S - ROLL_S)) / DROP_S;
    this.gone = this.s > FLIGHT_S + ROLL_S + DROP_S;
    return this.gone ? 'dropped' : null;
  }

  #moveTo({ x, z }: Spot): void {
    this.x = x;
    this.z = z;
  }
}

interface Listener {
  /** A ball has come down in the sand, or has dropped into the cup. */
  sand(at: Spot): void;
  cup(at: Spot): void;
}

export class Course {
  hole = holeAt(0);
  balls: Ball[] = [];
  /** The camera stays on the tee until a ball is on its way. */
  teeing = true;
  readonly listeners: Partial<Listener>[] = [];
  players = 0;
  /** Seats: who is to throw, who threw last, and who has won. */
  up = 0;
  shooter = 0;
  winners: readonly number[] = [];
  /** The shots of the game so far; how long ago the last one was, what it came to and from where it was played. */
  count = 0;
  shotS = 99;
  shotRel: Rel = 0;
  shotFrom = TEE;
  /** From where the next ball is played. */
  ballAt = TEE;
  #next = 0;

  /** Follows the game, into an undo as well. */
  show(state: State): void {
    const { phase, hole, played, names, cur } = state;
    const { count, shots } = played;
    const undone = count < this.count || hole < this.#next;
    this.players = names.length;
    this.winners = phase === 'over' ? leaders(state) : [];
    if (phase === 'setup' || !count || undone) this.#moveTo(hole);
    else if (count > this.count) {
      // The first ball on a hole brings the view along.
      if (played.hole !== this.hole.index) this.#moveTo(played.hole);
      if (shots.length === 1) this.balls = [];
      const rel = shots.at(-1) ?? 0;
      this.shotFrom = this.ballAt;
      this.shotRel = rel;
      this.shotS = 0;
      this.shooter = played.seat;
      this.balls.push(new Ball(rel, shotFor(rel, this.hole), this.shotFrom));
      this.teeing = false;
      this.ballAt = this.hole.approach;
    }
    this.count = count;
    this.up = cur;
    this.#next = hole;
  }

  /** Whoever threw last sees their shot out before the next comes to the ball. */
  get atBall(): number {
    return this.shotS < SHOT_S ? this.shooter : this.up;
  }

  step(dt: number): void {
    this.shotS += dt;
    if (this.#next !== this.hole.index && this.shotS >= NEW_HOLE_AFTER_S) this.#moveTo(this.#next);
    for (const ball of this.balls) {
      const news = ball.step(dt);
      if (news === 'landed' && ball.shot.end === 'sand') for (const one of this.listeners) one.sand?.(ball);
      if (news === 'dropped') for (const one of this.listeners) one.cup?.(ball);
    }
  }

  #moveTo(hole: number): void {
    this.balls = [];
    this.teeing = true;
    this.ballAt = TEE;
    this.shotS = 99;
    this.hole = holeAt(hole);
  }
}
