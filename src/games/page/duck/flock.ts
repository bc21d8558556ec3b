// How the ducks fly and when the dog comes up: one model, which the 3D and the 2D view both draw.
import { at } from '../../../common/lists';
import { clamp } from '../../../common/numbers';
import { approach, luck, randomAround, randomIn } from '../../scene/easing';
import type { State } from './state';

/** The part of the meadow that a page's height shows. */
export const VIEW = { height: 13, middleY: 4 };
/** Heights and speeds in the meadow's own units; the water's edge is at 0. */
export const SKY = { risen: 1.9, lowest: 2.4, highest: 9, gone: 16 };
/** From a duck's middle to the top of its head. */
const HEAD = 1.1;
const START_Y = -0.4;
const FALL = { afterS: 0.35, gravity: 20 };
const FLEE_SPEED = 7;
const SETTLED = { afterS: 6, above: 4 };
/** Ducks keep so far from each other that every number can be read. */
const ROOM = { x: 2.7, y: 3.1, perS: 5 };
/** Ducks that carry the winner's score, a digit each. */
const PARADE = { most: 6, everyS: 0.3, afterS: 0.9, y: 7.65, arch: 0.5, apart: 2.5, largest: 0.95, flapsPerS: 2.6 };
/** How far the dog is up while it watches the ducks. */
const PEEK = { up: 0.56, perS: 3 };
/** A sign that comes so low before its nose makes it duck. */
const BEFORE_ITS_NOSE = { x: 2.3, y: 4.4 };
const DOG = { afterEscapeS: 0.6, afterHitsS: 0.7, riseS: 0.35, sinksAtS: 1.9, goneAtS: 2.25 };

export class Flyer {
  x = 0;
  y = START_Y;
  vx = 0;
  vy = 0;
  /** Since it was shot, in seconds; null while it is well. */
  shotS: number | null = null;
  fleeing = false;
  /** In beats of the wings. */
  flap = luck();
  /** Where it looks: 1 right, -1 left, and the way between. */
  facing = 1;
  turnInS = randomIn(0.9, 1.9);
  size = 1;

  constructor(
    readonly num: number,
    /** Its place in the wave, from which it takes its colours. */
    readonly place: number,
    /** Counts the waves of a game: the one before may still be on its way out. */
    readonly waveNo = 0,
  ) {}

  get falling(): boolean {
    return this.shotS !== null && this.shotS > FALL.afterS;
  }
}

export interface Dog {
  /** With a cup it stays. */
  mood: 'laughs' | 'proud' | 'cup';
  /** The ducks that it holds up. */
  ducks: readonly number[];
  /** Since the wave ended. */
  s: number;
}

export class Flock {
  /** How far to either side the view reaches. */
  halfWidth = 6;
  /** Ducks turn back here, under what the page shows at its top. */
  ceiling = SKY.highest;
  flyers: Flyer[] = [];
  dog: Dog | null = null;
  /** What the dog has its eyes on from behind the reeds. */
  watched: Flyer | undefined;
  /** How far it has put its head up for that, from 0 to 1. */
  peek = 0;
  /** Told of each duck as it is hit. */
  onHit: (flyer: Flyer) => void = () => {};
  /** How many ducks show the winner's score; 0 while the game runs. */
  #parade = 0;
  #waveNo = 0;
  #ended = false;
  #speed = 1;

  /** Follows the game, into an undo as well. */
  show(state: State): void {
    const { phase, players, wave, waveNo, speed } = state;
    if (phase === 'over') {
      if (!this.#parade) this.#showScore(Math.max(...players.map(({ score }) => score)));
      return;
    }
    if (this.#parade) {
      this.flyers = [];
      this.dog = null;
      this.#parade = 0;
    }
    const ended = wave.every(({ st }) => st !== 'fly');
    if (phase !== 'play' || !wave.length) {
      this.flyers = this.flyers.filter((flyer) => flyer.shotS !== null || flyer.fleeing);
      if (phase !== 'play') this.dog = null;
      return;
    }
    if (waveNo !== this.#waveNo) {
      // What was shot or chased away in the wave before is still on its way out, unless time has gone back.
      const over = (flyer: Flyer) => waveNo > this.#waveNo && (flyer.shotS !== null || flyer.fleeing);
      this.flyers = this.flyers.filter(over);
      if (waveNo < this.#waveNo) this.dog = null;
      this.#speed = speed;
      for (const [place, { st, num }] of wave.entries()) if (st === 'fly') this.#release(num, place, state);
    } else if (this.#ended && !ended) this.dog = null;
    for (const [place, { num, st }] of wave.entries()) {
      const flyer = this.flyers.find((one) => one.waveNo === waveNo && one.num === num && one.place === place);
      if (st === 'fly' && (!flyer || flyer.shotS !== null || flyer.fleeing)) {
        this.flyers = this.flyers.filter((one) => one !== flyer);
        this.#release(num, place, state);
      } else if (st === 'hit' && flyer?.shotS === null) {
        flyer.shotS = 0;
        this.onHit(flyer);
      } else if (st === 'gone' && flyer) flyer.fleeing = true;
    }
    if (ended && (!this.#ended || waveNo !== this.#waveNo)) {
      const escaped = wave.some(({ st }) => st === 'gone');
      this.dog = { mood: escaped ? 'laughs' : 'proud', ducks: escaped ? [] : wave.map((_, place) => place), s: 0 };
    }
    this.#waveNo = waveNo;
    this.#ended = ended;
  }

  /** `share` of the page's height is taken at its top. */
  flyBelow(share: number): void {
    const top = VIEW.middleY + VIEW.height * (0.5 - share);
    this.ceiling = clamp(top - HEAD, SKY.lowest + 1.5, SKY.highest);
  }

  step(dt: number): void {
    for (const flyer of this.flyers) this.#fly(flyer, dt);
    if (!this.#parade) this.#keepApart(dt);
    if (this.flyers.some(({ y, shotS }) => y > SKY.gone || (shotS !== null && y < START_Y - 1)))
      this.flyers = this.flyers.filter(({ y, shotS }) => y <= SKY.gone && (shotS === null || y >= START_Y - 1));
    this.watched = undefined;
    if (!this.dog) for (const flyer of this.flyers) if (flyer.shotS === null && !flyer.fleeing) this.watched ??= flyer;
    const { x, y } = BEFORE_ITS_NOSE;
    const hides = this.flyers.some((flyer) => !flyer.fleeing && Math.abs(flyer.x) < x && flyer.y < y);
    this.peek = approach(this.peek, this.watched && !hides ? PEEK.up : 0, PEEK.perS * (hides ? 3 : 1), dt);
    if (!this.dog) return;
    this.dog.s += dt;
    if (!this.#parade && this.dog.s > this.#dogComesAt() + DOG.goneAtS) this.dog = null;
  }

  /** Ducks are still on their way up out of the reeds, and their numbers can't be read. */
  get rising(): boolean {
    return this.flyers.some(({ y, shotS, fleeing }) => shotS === null && !fleeing && y < SKY.risen);
  }

  /** Ducks come, fall or flee, or the dog has something to say. */
  get busy(): boolean {
    if (this.dog) return this.dog.s < SETTLED.afterS;
    return this.flyers.some(({ y, shotS, fleeing }) => shotS !== null || fleeing || y < SETTLED.above);
  }

  /** How far the dog is up, from 0 to 1. */
  get dogUp(): number {
    if (!this.dog) return 0;
    const s = this.dog.s - this.#dogComesAt();
    if (this.#parade) return clamp(s / DOG.riseS, 0, 1);
    return clamp(Math.min(s / DOG.riseS, (DOG.goneAtS - s) / (DOG.goneAtS - DOG.sinksAtS)), 0, 1);
  }

  #dogComesAt(): number {
    return this.dog?.mood === 'laughs' ? DOG.afterEscapeS : DOG.afterHitsS;
  }

  #showScore(score: number): void {
    const digits = [...String(score)].slice(0, PARADE.most);
    this.#parade = digits.length;
    this.flyers = digits.map((digit, place) => {
      const side = place < digits.length / 2 ? -1 : 1;
      const flyer = new Flyer(Number(digit), place);
      flyer.x = side * (this.halfWidth + 5);
      flyer.y = 4;
      flyer.facing = -side;
      return flyer;
    });
    this.dog = { mood: score ? 'cup' : 'laughs', ducks: [], s: 0 };
  }

  /** In from the side, one after another, to its place in the score. */
  #parades(flyer: Flyer, dt: number): void {
    const count = this.#parade;
    const place = flyer.place - (count - 1) / 2;
    flyer.size = Math.min(PARADE.largest, (2 * this.halfWidth + 2.6) / (count * PARADE.apart));
    flyer.flap += PARADE.flapsPerS * dt;
    if (!this.dog || this.dog.s < PARADE.afterS + PARADE.everyS * flyer.place) return;
    const lift = PARADE.arch * (1 - (2 * place) ** 2 / count ** 2) + 0.12 * Math.sin(2 * this.dog.s + flyer.place);
    flyer.x = approach(flyer.x, place * PARADE.apart * flyer.size, 2.4, dt);
    flyer.y = approach(flyer.y, PARADE.y + lift, 2.4, dt);
    flyer.facing = approach(flyer.facing, place > 0 ? -0.4 : 0.4, 2, dt);
  }

  #release(num: number, place: number, { wave, waveNo }: State): void {
    const flyer = new Flyer(num, place, waveNo);
    const ducks = wave.length;
    const spread = ducks > 1 ? ((place + 0.5) / ducks - 0.5) * 1.2 * this.halfWidth + randomAround(0.3) : 0;
    flyer.x = ducks > 1 ? spread : randomAround(0.5) * this.halfWidth;
    flyer.vx = (luck() < 0.5 ? -1 : 1) * randomIn(1.6, 3) * this.#speed;
    flyer.vy = randomIn(3.2, 4.2) * this.#speed;
    flyer.facing = Math.sign(flyer.vx);
    this.flyers.push(flyer);
  }

  #fly(flyer: Flyer, dt: number): void {
    if (this.#parade) {
      this.#parades(flyer, dt);
      return;
    }
    if (flyer.shotS !== null) {
      flyer.shotS += dt;
      if (!flyer.falling) return;
      flyer.vy = Math.min(0, flyer.vy) - FALL.gravity * dt;
      flyer.y += flyer.vy * dt;
      return;
    }
    flyer.flap += (flyer.fleeing ? 6.5 : 4.2) * dt;
    if (flyer.fleeing) flyer.vy = FLEE_SPEED;
    else this.#steer(flyer, dt);
    flyer.x += flyer.vx * dt;
    flyer.y += flyer.vy * dt;
    flyer.facing = clamp(flyer.facing + Math.sign(flyer.vx) * 7 * dt, -1, 1);
  }

  #keepApart(dt: number): void {
    for (const one of this.flyers) {
      for (const other of this.flyers) {
        if (one === other || one.shotS !== null || other.shotS !== null) continue;
        const [x, y] = [(one.x - other.x) / ROOM.x, (one.y - other.y) / ROOM.y];
        const near = 1 - Math.hypot(x, y);
        if (near <= 0) continue;
        one.x += (Math.sign(x) || 1) * near * ROOM.perS * dt;
        one.y += Math.sign(y) * near * ROOM.perS * dt;
      }
    }
  }

  #steer(flyer: Flyer, dt: number): void {
    const speed = this.#speed;
    flyer.turnInS -= dt;
    if (flyer.turnInS <= 0 && flyer.y > 2) {
      flyer.turnInS = randomIn(0.8, 2.2);
      flyer.vx = (luck() < 0.5 ? -1 : 1) * randomIn(1.6, 3.4) * speed;
      flyer.vy = randomIn(-1.05, 1.95) * speed;
    }
    if (Math.abs(flyer.x) > this.halfWidth) flyer.vx = -Math.sign(flyer.x) * Math.abs(flyer.vx);
    // The view may have become narrower.
    flyer.x = clamp(flyer.x, -this.halfWidth - 0.3, this.halfWidth + 0.3);
    if (flyer.y > this.ceiling) flyer.vy = -0.8 * Math.abs(flyer.vy);
    else if (flyer.y < SKY.lowest && flyer.vy <= 0) flyer.vy = Math.abs(flyer.vy) + 1;
  }
}

/** By a duck's place in its wave: head, breast, back and wing. */
export const FEATHERS = [
  { head: '#1d7a4c', breast: '#8a4b2c', back: '#b9a48a', wing: '#2f6fd0' },
  { head: '#c8452f', breast: '#f0d9b0', back: '#9a6a44', wing: '#f0b429' },
  { head: '#3f56b8', breast: '#e8e4da', back: '#7d8794', wing: '#d65a8a' },
] as const;

export const feathersOf = (place: number) => at(FEATHERS, place % FEATHERS.length);
