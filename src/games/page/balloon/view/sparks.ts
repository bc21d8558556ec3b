/*
 * Keeps a list of short-lived coloured dots and paints them on a 2D canvas. Tearing and splatting
 * both add dots through one private burst. Drawing doubles as the simulation step: it moves and
 * ages the dots by the seconds passed, paints them, then drops the expired ones, so without draw
 * calls nothing moves or ages.
 */
import type { Point } from '../../../../common/board';
import { at } from '../../../../common/lists';
import { GOLD, SIDES } from '../look';
import type { Balloon } from '../sky';
import type { Event } from '../state';

const MOST = 500;
const FALL = 420;

interface Spark extends Point {
  vx: number;
  vy: number;
  size: number;
  colour: string;
  age: number;
  life: number;
}

type Hit = Extract<Event, { type: 'pop' }>;

/** What a view shows of a balloon that is hit. */
export interface Splashes {
  tear(balloon: Balloon, hit: Hit): void;
  splat(balloon: Balloon, hit: Hit): void;
  /** Leaves nothing in the air. */
  clear(): void;
}

/** Drops and shreds that fly off the board, in its millimetres with y up. */
export class Sparks implements Splashes {
  private sparks: Spark[] = [];

  tear(balloon: Balloon): void {
    const { colour, light } = balloon.owner === 'gold' ? GOLD : SIDES[balloon.owner];
    this.burst(balloon, [colour, light], balloon.owner === 'gold' ? 86 : 26, 150);
  }

  splat(balloon: Balloon, { seat, radius }: Hit): void {
    const { colour, dark } = SIDES[seat];
    this.burst(balloon, [colour, dark], Math.round(60 + 60 * radius), 260);
  }

  clear(): void {
    this.sparks = [];
  }

  /**
   * Paces run from 0.25 to just under 1.25 times the speed, with 0.4 times the speed added
   * upwards. At 260 that is 65 to 325 in any direction, plus 104 of lift.
   */
  private burst({ x, y }: Point, colours: readonly string[], count: number, speed: number): void {
    for (let k = 0; k < count; k++) {
      const angle = Math.random() * 2 * Math.PI;
      const pace = speed * (0.25 + Math.random());
      this.sparks.push({
        x,
        y,
        vx: pace * Math.cos(angle),
        vy: pace * Math.sin(angle) + speed * 0.4,
        size: 1.2 + 3.6 * Math.random() ** 2,
        colour: at(colours, k % colours.length),
        age: 0,
        life: 0.45 + 0.6 * Math.random(),
      });
    }
    // Keeps the newest, so a fresh burst pushes out the oldest dots.
    this.sparks = this.sparks.slice(-MOST);
  }

  draw(pen: CanvasRenderingContext2D, seconds: number): void {
    for (const spark of this.sparks) {
      spark.age += seconds;
      spark.vy -= FALL * seconds;
      spark.x += spark.vx * seconds;
      spark.y += spark.vy * seconds;
      // The cube fades late: at half its life a spark still has 1 - 0.125 = 0.875. The clamp is
      // needed because age can pass life in this frame, before the filter below runs.
      pen.globalAlpha = Math.max(0, 1 - (spark.age / spark.life) ** 3);
      pen.fillStyle = spark.colour;
      pen.beginPath();
      // Canvas y runs down, hence the minus. 7 radians exceed a full turn, so the circle closes.
      pen.arc(spark.x, -spark.y, spark.size, 0, 7);
      pen.fill();
    }
    pen.globalAlpha = 1;
    this.sparks = this.sparks.filter(({ age, life }) => age < life);
  }
}
