import { angleOf, BED_RADIANS, type Point, pointAt, REGULATION_MM } from '../../../common/board';
import { at } from '../../../common/lists';
import { range, rounded } from '../../../common/numbers';
import { mulberry32, type Random } from '../../../common/random';
import type { Seat } from './state';

/** The raster's side in pixels; the board's double ring touches its edges. */
export const SIZE = 1024;
const CELL = 8;
const CELLS = SIZE / CELL;
/** How many of a cell's pixels must be painted for it to count. */
const PAINTED = CELL * CELL * (110 / 255);
const MM = SIZE / (2 * REGULATION_MM.double);
const CLOUD_SECONDS = 2.4;
const WASH_RADIUS = 40;
const WASHED_SHARE = 0.1;
const MOST_WASHES = 200;

interface Drip extends Point {
  seat: Seat;
  length: number;
  final: number;
  width: number;
  speed: number;
}

/** A splat on its way to the board, in mm. */
interface Splat {
  seat: Seat;
  centre: Point;
  radius: number;
  seconds: number;
  /** Shapes it, the same each time that it lands. */
  seed: number;
  /** A number whose whole wedge it fills. */
  wedge?: number;
}

interface Cloud {
  over: Seat;
  seconds: number;
  washes: readonly Point[];
  done: number;
}

const toPixel = ({ x, y }: Point): Point => ({ x: SIZE / 2 + x * MM, y: SIZE / 2 - y * MM });
const between = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });
const around = (centre: Point, distance: number, angle: number): Point => {
  const { x, y } = pointAt(distance, angle);
  return { x: centre.x + x, y: centre.y - y };
};

/** The paint on the board and all that still moves it: splats in the air, running drips and a rain cloud. */
export class Paint {
  /** By pixel, row by row from the top: 0 is bare, else the seat and 1. */
  readonly pixels: Uint8Array;
  private drips: Drip[] = [];
  private splats: Splat[] = [];
  private cloud: Cloud | null = null;

  constructor(
    private readonly random: Random,
    from?: Paint,
  ) {
    this.pixels = from ? from.pixels.slice() : new Uint8Array(SIZE * SIZE);
    if (!from) return;
    this.drips = from.drips.map((drip) => ({ ...drip }));
    this.splats = from.splats.map((splat) => ({ ...splat }));
    this.cloud = from.cloud && { ...from.cloud };
  }

  copy(): Paint {
    return new Paint(this.random, this);
  }

  get moving(): boolean {
    return this.drips.length > 0 || this.splats.length > 0 || this.cloud !== null;
  }

  /** How far the rain cloud has come across the board, from 0 to 1. */
  get crossed(): number | null {
    return this.cloud && this.cloud.seconds / CLOUD_SECONDS;
  }

  throwSplat(splat: Splat): void {
    this.splats.push({ ...splat });
  }

  /** A dart that popped nothing leaves a dot that runs. */
  dribble(seat: Seat, landing: Point): void {
    const radius = 5.4 * MM;
    const centre = toPixel(landing);
    this.disc(seat, centre, radius);
    for (let k = 0; k < 4; k++) this.disc(seat, around(centre, 1.6 * radius, this.angle()), 0.3 * radius);
    this.drips.push({
      seat,
      x: centre.x,
      y: centre.y + 0.6 * radius,
      length: 0,
      final: radius * (2 + 2.5 * this.random()),
      width: 0.35 * radius,
      speed: 1.2 * radius,
    });
  }

  /** Sends a cloud over a seat's paint, in place of one that still passes. False if there is nothing to wash. */
  rain(over: Seat): boolean {
    const cells = this.cells().flatMap((owner, index) => (owner === over + 1 ? [index] : []));
    const target = Math.ceil(WASHED_SHARE * cells.length);
    const washed = new Set<number>();
    const washes: Point[] = [];
    while (washed.size < target && washes.length < MOST_WASHES) {
      const pick = at(cells, Math.floor(this.random() * cells.length));
      const [column, row] = [pick % CELLS, Math.floor(pick / CELLS)];
      for (const cell of cells) {
        if (Math.hypot((cell % CELLS) - column, Math.floor(cell / CELLS) - row) <= 5) washed.add(cell);
      }
      washes.push({ x: (column + 0.5) * CELL, y: (row + 0.5) * CELL });
    }
    this.cloud = { over, seconds: 0, washes, done: 0 };
    return washes.length > 0;
  }

  /** Splats fly in real time, which slow motion doesn't stretch. */
  step(seconds: number, realSeconds = seconds): void {
    for (const splat of this.splats) splat.seconds -= realSeconds;
    const landed = this.splats.filter((splat) => splat.seconds <= 0);
    this.splats = this.splats.filter((splat) => splat.seconds > 0);
    for (const splat of landed) this.land(splat);
    this.drips = this.drips.filter((drip) => this.run(drip, seconds));
    this.pour(seconds);
  }

  /** Lets all that still moves come to its end, so that the result can't change after the count. */
  settle(): void {
    while (this.moving) this.step(0.05);
  }

  /** Each seat's share of the board in percent, with one decimal. */
  coverage(): readonly [number, number] {
    const count = [0, 0, 0];
    let total = 0;
    this.cells().forEach((owner, index) => {
      const x = (index % CELLS) + 0.5 - CELLS / 2;
      const y = Math.floor(index / CELLS) + 0.5 - CELLS / 2;
      if (Math.hypot(x, y) > CELLS / 2) return;
      total++;
      count[owner] = at(count, owner) + 1;
    });
    const share = (seat: Seat) => rounded((100 * at(count, seat + 1)) / total, 1);
    return [share(0), share(1)];
  }

  private angle(): number {
    return this.random() * 2 * Math.PI;
  }

  /** Who holds each small square of the raster: 0 is nobody, else the seat and 1. */
  private cells(): number[] {
    const pink = new Uint8Array(CELLS * CELLS);
    const green = new Uint8Array(CELLS * CELLS);
    for (let index = 0; index < this.pixels.length; index++) {
      const owner = this.pixels[index];
      if (!owner) continue;
      const cell = (index >> 13) * CELLS + ((index & (SIZE - 1)) >> 3);
      const counts = owner === 1 ? pink : green;
      counts[cell] = (counts[cell] ?? 0) + 1;
    }
    return Array.from(pink, (mine, cell) => {
      const theirs = green[cell] ?? 0;
      if (mine + theirs < PAINTED) return 0;
      return mine > theirs ? 1 : 2;
    });
  }

  private land({ seat, centre, radius, wedge, seed }: Splat): void {
    if (wedge) this.fillWedge(seat, wedge);
    const random = mulberry32(seed);
    const anyAngle = () => random() * 2 * Math.PI;
    const middle = toPixel(centre);
    const r = radius * MM;
    const knots = range(0, 29).map((k) => {
      const spike = random() < 0.15 ? 0.25 : 0;
      return around(middle, r * (0.74 + 0.34 * random() + spike), (k / 30) * 2 * Math.PI);
    });
    const outline = knots.flatMap((knot, k) => {
      const from = between(at(knots, (k + 29) % 30), knot);
      const to = between(knot, at(knots, (k + 1) % 30));
      return [0, 0.25, 0.5, 0.75].map((t) => between3(from, knot, to, t));
    });
    this.polygon(seat, outline);
    for (let k = 0; k < 16; k++) {
      this.disc(seat, around(middle, r * (0.85 + 0.75 * random()), anyAngle()), r * (0.03 + 0.12 * random()));
    }
    for (let k = 0; k < 6; k++) {
      const angle = anyAngle();
      const end = r * (1.05 + 0.5 * random());
      const width = r * (0.04 + 0.05 * random());
      for (let reach = 0.6 * r; reach <= end; reach += width / 4)
        this.disc(seat, around(middle, reach, angle), width / 2);
    }
    const drips = 3 + Math.floor(4 * random());
    for (let k = 0; k < drips; k++) {
      this.drips.push({
        seat,
        x: middle.x + (random() - 0.5) * 1.4 * r,
        y: middle.y + r * (0.35 + 0.4 * random()),
        length: 0,
        final: r * (0.35 + 1.1 * random()),
        width: r * (0.035 + 0.04 * random()),
        speed: r * (0.25 + 0.3 * random()),
      });
    }
  }

  private run(drip: Drip, seconds: number): boolean {
    const { seat, x, y, final, width, speed } = drip;
    drip.length = Math.min(final, drip.length + speed * seconds * (1 - (0.6 * drip.length) / final));
    const ended = drip.length >= final;
    this.disc(seat, { x, y: y + drip.length }, width * (ended ? 1.35 : 1 - (0.25 * drip.length) / final));
    return !ended;
  }

  private pour(seconds: number): void {
    const { cloud } = this;
    if (!cloud) return;
    cloud.seconds += seconds;
    const crossed = cloud.seconds / CLOUD_SECONDS;
    const due = Math.floor(Math.min(1, 1.15 * crossed) * cloud.washes.length);
    for (; cloud.done < due; cloud.done++) this.wash(cloud.over, at(cloud.washes, cloud.done));
    if (crossed >= 1) this.cloud = null;
  }

  private wash(seat: Seat, centre: Point): void {
    this.each(centre, WASH_RADIUS, (index, distance) => {
      const survives = (distance / WASH_RADIUS - 0.85) / 0.15;
      if (this.pixels[index] === seat + 1 && this.random() >= survives) this.pixels[index] = 0;
    });
  }

  private disc(seat: Seat, centre: Point, radius: number): void {
    this.each(centre, radius, (index) => {
      this.pixels[index] = seat + 1;
    });
  }

  private fillWedge(seat: Seat, number: number): void {
    const half = BED_RADIANS / 2 + 0.02;
    const middle = angleOf(number);
    const centre = { x: SIZE / 2, y: SIZE / 2 };
    this.each(centre, SIZE / 2, (index, distance) => {
      if (distance < 14 * MM) return;
      const x = (index % SIZE) + 0.5 - centre.x;
      const y = centre.y - Math.floor(index / SIZE) - 0.5;
      if (Math.cos(Math.atan2(x, y) - middle) >= Math.cos(half)) this.pixels[index] = seat + 1;
    });
  }

  /** Every pixel of a disc that lies on the board. */
  private each(centre: Point, radius: number, action: (index: number, distance: number) => void): void {
    const top = Math.max(0, Math.floor(centre.y - radius));
    const left = Math.max(0, Math.floor(centre.x - radius));
    for (let row = top; row < Math.min(SIZE, centre.y + radius); row++) {
      for (let column = left; column < Math.min(SIZE, centre.x + radius); column++) {
        const distance = Math.hypot(column + 0.5 - centre.x, row + 0.5 - centre.y);
        if (distance <= radius && onBoard(column, row)) action(row * SIZE + column, distance);
      }
    }
  }

  private polygon(seat: Seat, outline: readonly Point[]): void {
    for (let row = 0; row < SIZE; row++) {
      const y = row + 0.5;
      const crossings = outline
        .flatMap((a, k) => {
          const b = at(outline, (k + 1) % outline.length);
          return a.y <= y === b.y <= y ? [] : [a.x + ((y - a.y) / (b.y - a.y)) * (b.x - a.x)];
        })
        .sort((a, b) => a - b);
      for (let k = 0; k + 1 < crossings.length; k += 2) {
        const end = Math.min(SIZE, at(crossings, k + 1));
        for (let column = Math.max(0, Math.round(at(crossings, k))); column < end; column++) {
          if (onBoard(column, row)) this.pixels[row * SIZE + column] = seat + 1;
        }
      }
    }
  }
}

const onBoard = (column: number, row: number): boolean =>
  Math.hypot(column + 0.5 - SIZE / 2, row + 0.5 - SIZE / 2) <= SIZE / 2;

/** A point of the quadratic curve from `a` to `b` that bends towards `knot`. */
const between3 = (a: Point, knot: Point, b: Point, t: number): Point => {
  const mix = (from: number, by: number, to: number) => (1 - t) ** 2 * from + 2 * t * (1 - t) * by + t ** 2 * to;
  return { x: mix(a.x, knot.x, b.x), y: mix(a.y, knot.y, b.y) };
};
