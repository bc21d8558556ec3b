import { type Point, REGULATION_MM, segmentAt } from '../../../common/board';
import { countOf } from '../../../common/lists';
import type { Random } from '../../../common/random';
import { luck, randomIn } from '../../scene/easing';
import type { Seat } from './state';

const R = REGULATION_MM.double;
/** Millimetres of the board in one unit of speed and height. */
export const UNIT = R / 1.9;
const GUST_S = 2.6;

export interface Balloon extends Point {
  id: number;
  owner: Seat | 'gold';
  /** Over the board, in the same units as its speed. */
  height: number;
  speed: number;
  sway: number;
  size: number;
}

export interface Supply {
  balloons: number;
  goldChance: number;
}

/** Over the finished board: how many rise at once, and how far from its middle. */
const PARTY = { balloons: 12, least: 0.95, most: 1.45 };

/** The number that a balloon hangs over, if any. */
export function numberUnder({ x, y }: Point): number | null {
  const distance = Math.hypot(x, y);
  return distance > 1.02 * R || distance < REGULATION_MM.outerBull ? null : segmentAt(Math.atan2(x, y));
}

/** The balloons over the board, oldest first, and the wind that carries them. */
export class Sky {
  balloons: Balloon[] = [];
  /** The winner's, beside the finished board. They are no targets. */
  party: Balloon[] = [];
  wind = 0;
  /** Of the gust that blows: below 0 to the left. 0 is none. */
  gust = 0;
  private clock = 0;
  private gustAt = 10;
  private made = 0;

  constructor(private readonly random: Random) {}

  step(seconds: number, supply: Supply, mood: 'setup' | 'play' | 'leaving'): void {
    this.clock += seconds;
    if (mood !== 'leaving') this.fill(supply);
    this.blow(seconds, mood === 'play');
    const hurry = mood === 'leaving' ? 1.4 : 0;
    for (const balloon of this.balloons) this.rise(balloon, hurry, seconds);
    for (const balloon of this.party) this.rise(balloon, 0.35, seconds);
    if (this.party.some(({ y }) => y > 1.9 * R)) this.party = this.party.filter(({ y }) => y <= 1.9 * R);
    this.balloons = this.balloons.filter(({ x, y }) => y <= R + 0.9 * UNIT && Math.abs(x) <= 1.5 * R);
  }

  /** Lets balloons of a colour rise to both sides of the board; nobody's take turns. */
  celebrate(winner: Seat | null): void {
    while (this.party.length < PARTY.balloons) {
      const id = -this.party.length - 1;
      const side = luck() < 0.5 ? -1 : 1;
      this.party.push({
        id,
        owner: luck() < 0.12 ? 'gold' : (winner ?? (luck() < 0.5 ? 0 : 1)),
        x: side * randomIn(PARTY.least, PARTY.most) * R,
        y: -randomIn(1.4, 3.4) * R,
        height: randomIn(0.4, 0.9),
        speed: randomIn(0, 0.35),
        sway: randomIn(0, 6),
        size: randomIn(1.1, 1.6),
      });
    }
  }

  pop(id: number): Balloon | undefined {
    const popped = this.balloons.find((balloon) => balloon.id === id);
    this.balloons = this.balloons.filter((balloon) => balloon !== popped);
    return popped;
  }

  /** The balloon over a number that hangs nearest to a point. */
  over(number: number, { x, y }: Point): Balloon | undefined {
    const distance = (balloon: Balloon) => Math.hypot(balloon.x - x, balloon.y - y);
    return this.balloons
      .filter((balloon) => numberUnder(balloon) === number)
      .sort((a, b) => distance(a) - distance(b))[0];
  }

  /** The number that a seat gains most from, if any has a balloon. */
  bestFor(seat: Seat): number | null {
    const worth = ({ owner }: Balloon) => (owner === 'gold' ? 3 : owner === seat ? 2 : 1);
    const [best] = this.balloons
      .filter((balloon) => numberUnder(balloon) !== null)
      .sort((a, b) => worth(b) - worth(a) || a.id - b.id);
    return best ? numberUnder(best) : null;
  }

  private rise(balloon: Balloon, hurry: number, seconds: number): void {
    balloon.y += (balloon.speed + hurry) * UNIT * seconds;
    balloon.x += (0.5 * this.wind + 0.05 * Math.sin(0.7 * balloon.sway)) * UNIT * seconds;
    balloon.sway += seconds;
  }

  private fill({ balloons, goldChance }: Supply): void {
    const { random } = this;
    const opening = this.made === 0;
    while (this.balloons.length < balloons) {
      const count = (owner: Balloon['owner']) => countOf(this.balloons, (balloon) => balloon.owner === owner);
      const gold = !count('gold') && random() < goldChance;
      this.balloons.push({
        id: ++this.made,
        owner: gold ? 'gold' : count(0) <= count(1) ? 0 : 1,
        x: (2 * random() - 1) * R,
        y: opening ? (2 * random() - 1) * R : -R - (0.5 + 0.8 * random()) * UNIT,
        height: 0.4 + 0.2 * random(),
        speed: 0.11 + 0.07 * random(),
        sway: 6 * random(),
        size: gold ? 1.05 : 0.85 + 0.3 * random(),
      });
    }
  }

  private blow(seconds: number, mayStart: boolean): void {
    const { random } = this;
    if (mayStart && this.clock >= this.gustAt) {
      this.gust = (random() < 0.5 ? -1 : 1) * (0.7 + 0.5 * random());
      this.gustAt = this.clock + 10 + 9 * random();
      this.gustEnd = this.clock + GUST_S;
    }
    if (this.clock >= this.gustEnd) this.gust = 0;
    this.wind += (this.gust - this.wind) * Math.min(1, 2.5 * seconds);
  }

  private gustEnd = 0;
}
