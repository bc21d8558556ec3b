import { Color, Matrix4, type Quaternion, Vector3 } from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { clamp, range } from '../../../../common/numbers';
import { approach, wrapAngle } from '../../../scene/easing';
import { ORDER } from '../tower';
import { isGold, paintOf } from '../view';
import type { Blocks } from './brick';
import { apart, BRICK, BRICK_CENTRE, outward, PLINTH } from './layout';

export interface Brick {
  gold: boolean;
  color: Color;
  /** How far above its place it still is, how fast it falls, and how long until it does. */
  drop: number;
  speed: number;
  waitS: number;
}

interface Column {
  /** The top one last. */
  bricks: Brick[];
  /** Radians outwards and sideways, and their rates. */
  out: number;
  outRate: number;
  side: number;
  sideRate: number;
}

const DROP = { from: 7, perLevel: 0.6, roundS: 0.045, levelS: 0.11, pull: 34, seenBelow: 6.5 };
const SPRING = { stiff: 190, damp: 9 };
/** So near to upright and to rest, a column stands still. */
const STILL = 1e-4;
const LEAN = { in: -0.06, out: 0.2, side: 0.13 };
const IDLE_TURN = { lobby: 0.3, play: 0.07, final: 0.2 };
const TURN = { rate: 9, most: 6.5, reached: 0.004 };
const PIVOT = new Vector3(0, PLINTH.top, BRICK_CENTRE.z);

const leaning = new Matrix4();
const tilt = new Matrix4();

export const brickOf = (place: number, level: number, gold = false): Brick => ({
  gold,
  color: gold ? new Color() : new Color(paintOf(place, level)).offsetHSL(0, 0, shadeOf(place, level)),
  drop: 0,
  speed: 0,
  waitS: DROP.roundS * place + DROP.levelS * level,
});

const column = (): Column => ({ bricks: [], out: 0, outRate: 0, side: 0, sideRate: 0 });

/** No two neighbours have quite the same paint. */
const shadeOf = (place: number, level: number): number => 0.00625 * (((place * 7 + level * 11) % 9) - 4);

/** The ring of columns on its turntable. */
export class Tower {
  readonly columns = range(1, ORDER.length).map(column);
  mode: keyof typeof IDLE_TURN = 'play';
  turn = 0;
  /** The turn that brings a column to the front, and how long it then stays there. */
  target: number | null = null;
  holdS = 0;
  tallest = 4;

  get total(): number {
    return this.columns.reduce((bricks, { bricks: { length } }) => bricks + length, 0);
  }

  build(heights: readonly number[], golds: readonly number[], drops: boolean): void {
    for (const [place, each] of this.columns.entries()) {
      const height = clamp(Math.round(heights[place] || 0), 0, BRICK.most);
      Object.assign(each, column());
      each.bricks = range(0, height - 1).map((level) => {
        const brick = brickOf(place, level, isGold({ golds }, place, level));
        if (drops) brick.drop = DROP.from + DROP.perLevel * level;
        return brick;
      });
    }
    // The camera looks at the tower as it began, whatever an undo brings back.
    if (drops) this.tallest = Math.max(3, ...this.columns.map(({ bricks }) => bricks.length));
  }

  /** Until the last brick has dropped in. */
  get buildS(): number {
    return 1.8 + DROP.levelS * this.tallest;
  }

  /** How long it takes to bring a column to the front. */
  turnS(place: number): number {
    return 0.2 + Math.min(0.75, Math.abs(this.fromFront(place)) / 4.2);
  }

  fromFront(place: number): number {
    return wrapAngle(this.turn + place * BED_RADIANS);
  }

  show(place: number, holdS = 5): void {
    this.target = -place * BED_RADIANS;
    this.holdS = holdS;
  }

  kick(place: number, out: number, side = 0): void {
    const each = this.columns[place];
    if (!each) return;
    each.outRate += out;
    each.sideRate += side;
  }

  /** The middle of the outer face of a column's top brick; of an empty column, its foot. */
  topOf(place: number, out: Vector3): Vector3 {
    const count = this.columns[place]?.bricks.length ?? 0;
    const y = PLINTH.top + (count ? (count - 0.5) * BRICK.course : 0.05);
    return outward(this.turn + place * BED_RADIANS, BRICK.outer - 0.05, y, out);
  }

  footOf(place: number, out: Vector3): Vector3 {
    return outward(this.turn + place * BED_RADIANS, BRICK_CENTRE.z, PLINTH.top + 0.15, out);
  }

  /** Where a stacked brick's centre is, and how it is turned. */
  placeOf(place: number, level: number, at: Vector3, turned: Quaternion): void {
    this.#lean(place)
      .multiply(tilt.makeTranslation(0, level * BRICK.course, 0))
      .decompose(at, turned, new Vector3());
    at.copy(BRICK_CENTRE).applyMatrix4(leaning);
  }

  /** `lands` hears of every column whose first brick has dropped in. */
  update(dt: number, lands: (place: number) => void): void {
    this.#rotate(dt);
    for (let place = 0; place < this.columns.length; place++) {
      const each = this.columns[place] as Column;
      if (each.outRate || each.sideRate || each.out || each.side) this.#sway(each, dt);
      for (const brick of each.bricks) {
        if (brick.drop && this.#drop(each, brick, dt) && brick === each.bricks[0]) lands(place);
      }
    }
  }

  draw(wood: Blocks, gold: Blocks): void {
    for (let place = 0; place < this.columns.length; place++) {
      const { bricks } = this.columns[place] as Column;
      if (!bricks.length) continue;
      // A column's bricks differ by their height alone.
      const { elements } = this.#lean(place);
      const { 4: upX, 5: upY, 6: upZ, 12: x, 13: y, 14: z } = elements;
      for (let level = 0; level < bricks.length; level++) {
        const brick = bricks[level] as Brick;
        if (brick.drop >= DROP.seenBelow) continue;
        const height = level * BRICK.course + brick.drop;
        elements[12] = x + height * upX;
        elements[13] = y + height * upY;
        elements[14] = z + height * upZ;
        (brick.gold ? gold : wood).draw(leaning, brick.color);
      }
    }
  }

  /** Two damped springs. Numbers handed to functions would each take a few bytes, twenty columns long. */
  #sway(each: Column, dt: number): void {
    let { out, outRate, side, sideRate } = each;
    outRate -= (out * SPRING.stiff + outRate * SPRING.damp) * dt;
    sideRate -= (side * SPRING.stiff + sideRate * SPRING.damp) * dt;
    out = Math.min(LEAN.out, Math.max(LEAN.in, out + outRate * dt));
    side = Math.min(LEAN.side, Math.max(-LEAN.side, side + sideRate * dt));
    const still = Math.max(Math.abs(out), Math.abs(outRate), Math.abs(side), Math.abs(sideRate)) < STILL;
    each.out = still ? 0 : out;
    each.outRate = still ? 0 : outRate;
    each.side = still ? 0 : side;
    each.sideRate = still ? 0 : sideRate;
  }

  #rotate(dt: number): void {
    if (this.target === null) {
      this.turn += IDLE_TURN[this.mode] * dt;
      return;
    }
    const left = wrapAngle(this.target - this.turn);
    this.turn += clamp(approach(0, left, TURN.rate, dt), -TURN.most * dt, TURN.most * dt);
    if (Math.abs(left) < TURN.reached && (this.holdS -= dt) <= 0) this.target = null;
  }

  /** Answers whether it has just landed. */
  #drop(each: Column, brick: Brick, dt: number): boolean {
    if (!brick.drop || (brick.waitS -= dt) > 0) return false;
    brick.speed += DROP.pull * dt;
    brick.drop = Math.max(0, brick.drop - brick.speed * dt);
    if (brick.drop) return false;
    each.outRate += 0.25;
    return true;
  }

  /** Of its lowest brick. */
  #lean(place: number): Matrix4 {
    const { out = 0, side = 0 } = this.columns[place] ?? {};
    const angle = this.turn + place * BED_RADIANS;
    const { elements } = leaning.identity();
    elements[0] = elements[10] = Math.cos(angle);
    elements[8] = Math.sin(angle);
    elements[2] = -Math.sin(angle);
    if (!out && !side) {
      elements[13] = PIVOT.y;
      return leaning;
    }
    leaning.multiply(tilt.makeTranslation(PIVOT.x, PIVOT.y, PIVOT.z));
    leaning.multiply(tilt.makeRotationX(out)).multiply(tilt.makeRotationZ(side));
    return leaning.multiply(tilt.makeTranslation(0, 0, -PIVOT.z));
  }
}

export const nearestToFront = (tower: Tower, places: readonly number[]): number =>
  places.reduce((best, place) => (Math.abs(tower.fromFront(place)) < Math.abs(tower.fromFront(best)) ? place : best));

/** Which way a brick goes that falls from `to` when `from` has fallen: away from it. */
export const awayFrom = (places: readonly number[], to: number): number => {
  const ways = places.map((from) => apart(from, to)).sort((a, b) => Math.abs(a) - Math.abs(b));
  return Math.sign(ways[0] ?? 0);
};
