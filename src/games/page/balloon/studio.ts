import { signal } from '@preact/signals';
import type { Point } from '../../../common/board';
import type { Random } from '../../../common/random';
import { Landings } from './landing';
import { Paint } from './paint';
import { type Balloon, numberUnder, Sky, type Supply } from './sky';
import type { Event, State } from './state';

const MAX_STEP_S = 0.05;
const COUNT_EVERY_S = 0.35;
const LOOK_EVERY_S = 0.4;
const SLOW = 0.22;
const GUST_NAMED_S = 2.8;

/** All that moves: the balloons and the paint, which follow the game's state and which the page steps. */
export class Studio {
  readonly sky: Sky;
  paint: Paint;
  /** Percent by seat, as the board stands now. */
  readonly coverage = signal<readonly [number, number]>([0, 0]);
  /** Whose balloon hangs over each number. */
  readonly targets = signal<Readonly<Record<number, Balloon['owner']>>>({});
  /** The way of a gust that is being announced: below 0 to the left. 0 is none. */
  readonly gust = signal(0);
  readonly landings: Landings;
  /** Seconds of slow motion left. */
  slow = 0;
  /** Where the balloon hung that the slow motion is about. */
  focus: Point = { x: 0, y: 0 };
  private blowing = false;
  private announced = 0;
  private shown: Paint;
  /** How long each dart's paint has run on, in the steps it took, so that an undo finds it as it was. */
  private readonly ages = new WeakMap<Paint, (readonly [seconds: number, realSeconds: number])[]>();
  /** The balloon that was popped over each dart's paint, by the dart after it. */
  private readonly popped = new WeakMap<Paint, Balloon>();
  private sinceCount = 0;
  private sinceLook = LOOK_EVERY_S;

  constructor(random: Random) {
    this.sky = new Sky(random);
    this.landings = new Landings(random);
    this.shown = new Paint(random);
    this.paint = this.shown.copy();
  }

  /** Takes up the paint of a new state, or of an older one after an undo. */
  follow({ paint }: State): void {
    if (paint === this.shown) return;
    this.shown = paint;
    this.paint = paint.copy();
    for (const [seconds, real] of this.ages.get(paint) ?? []) this.paint.step(seconds, real);
    this.count();
  }

  step(realSeconds: number, supply: Supply, { phase, revealing, winner }: State): void {
    const real = Math.min(realSeconds, MAX_STEP_S);
    const seconds = this.slow > 0 ? real * SLOW : real;
    this.slow = Math.max(0, this.slow - real);
    this.sky.step(seconds, supply, phase === 'setup' ? 'setup' : phase === 'play' && !revealing ? 'play' : 'leaving');
    if (phase === 'over') this.sky.celebrate(winner);
    else this.sky.party = [];
    this.announce(real);
    this.sinceLook += real;
    if (this.sinceLook >= LOOK_EVERY_S) this.look();
    if (!this.paint.moving) return;
    this.paint.step(seconds, real);
    const steps = this.ages.get(this.shown) ?? [];
    this.ages.set(this.shown, steps);
    steps.push([seconds, real]);
    this.sinceCount += real;
    if (this.sinceCount >= COUNT_EVERY_S || !this.paint.moving) this.count();
  }

  /** Takes the balloon out of the sky, in slow motion if that is worth it. */
  pop({ balloon, kind }: Extract<Event, { type: 'pop' }>): Balloon | undefined {
    const popped = this.sky.pop(balloon);
    if (popped) this.popped.set(this.shown, popped);
    if (popped && kind !== 'pop') {
      this.slow = kind === 'own' ? 0.9 : 1.5;
      this.focus = popped;
    }
    return popped;
  }

  /** Hangs the balloon up again that the undone dart had popped, so that a corrected one finds it. */
  takeBack({ paint }: State): void {
    const popped = this.popped.get(paint);
    if (popped) this.sky.balloons.push(popped);
    this.popped.delete(paint);
    this.slow = 0;
  }

  /** Announces a gust as it starts. */
  private announce(seconds: number): void {
    const way = Math.sign(this.sky.gust);
    this.announced -= seconds;
    if (way && !this.blowing) this.announced = GUST_NAMED_S;
    if (way && !this.blowing) this.gust.value = way;
    else if (this.announced <= 0) this.gust.value = 0;
    this.blowing = way !== 0;
  }

  private look(): void {
    this.sinceLook = 0;
    const targets: Record<number, Balloon['owner']> = {};
    for (const balloon of this.sky.balloons) {
      const number = numberUnder(balloon);
      if (number) targets[number] = balloon.owner;
    }
    this.targets.value = targets;
  }

  private count(): void {
    this.sinceCount = 0;
    this.coverage.value = this.paint.coverage();
  }
}
