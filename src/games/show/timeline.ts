import { TimerSet } from '../../common/time';
import { PacedTimers } from './paced-timers';
import type { Showing } from './types';

/** One part of a queued show, named for the log. */
export type Cue = readonly [name: string, show: () => Showing];

/** How fast a show runs while so many later ones wait. */
const SPEEDS = [1, 2, 4, 6];
const FASTEST = 6;
/** A show that people wait for: how fast it runs from then on, and how long until it runs at its fastest. */
const URGENT_SPEED = 3;
const URGENT_MS = 1000;

/**
 * The event queue and every timer of a game. Shows run faster when they fall behind. All of it belongs to an epoch:
 * `restart` begins the next, and nothing that was queued or waiting in the last one ever runs.
 */
export class Timeline {
  #epoch = 0;
  #pending = 0;
  #busy: Promise<void> = Promise.resolve();
  #urgency = 1;
  #held = false;
  /** Ends the pause. */
  #goOn = () => {};
  readonly #timers = new TimerSet();
  readonly #urgent = new TimerSet();
  readonly #shows = new PacedTimers();

  constructor(
    private readonly onError: (name: string, error: unknown) => void,
    /** For what moves by itself, as a 3D scene does. */
    private readonly onSpeed: (speed: number) => void = () => {},
  ) {}

  /** How many shows wait behind the one that runs. */
  get behind(): number {
    return Math.max(0, this.#pending - 1);
  }

  get idle(): boolean {
    return this.#pending === 0;
  }

  restart(): void {
    this.#epoch++;
    this.#pending = 0;
    this.#busy = Promise.resolve();
    this.#timers.cancel();
    this.#shows.cancel();
    this.#goOn = () => {};
    this.calm();
  }

  /** People wait for what the show has yet to tell: it has this long, then hurries until `calm` is called. */
  hurry(afterMs = URGENT_MS): void {
    this.#urgent.cancel();
    for (const [wait, speed] of [
      [afterMs, URGENT_SPEED],
      [afterMs + URGENT_MS, FASTEST],
    ] as const) {
      this.#urgent.after(wait, () => {
        this.#urgency = speed;
        this.#pace();
      });
    }
  }

  calm(): void {
    this.#urgent.cancel();
    this.#urgency = 1;
    this.#pace();
  }

  /** A hidden page draws nothing, so its shows stand still. */
  hold(on: boolean): void {
    this.#held = on;
    this.#pace();
  }

  #pace(): void {
    const speed = Math.max(this.#urgency, SPEEDS[this.behind] ?? FASTEST);
    this.#shows.speed = this.#held ? 0 : speed;
    this.onSpeed(speed);
  }

  /** In real time, however fast the shows run. */
  after(ms: number, action: () => void): void {
    this.#timers.after(ms, action);
  }

  every(ms: number, action: () => void): void {
    this.#timers.every(ms, action);
  }

  /** As part of a show. */
  later(ms: number, action: () => void): void {
    this.#shows.after(ms, action);
  }

  wait(ms: number): Promise<void> {
    return new Promise((resolve) => this.later(ms, resolve));
  }

  /** A show waits in real time, however fast it runs, unless `goOn` is called. */
  async pause(ms: number): Promise<void> {
    if (ms <= 0) return;
    const epoch = this.#epoch;
    await new Promise<void>((resolve) => {
      this.#goOn = resolve;
      this.after(ms, resolve);
    });
    // A dart has ended the pause, and was undone before the show could go on.
    if (epoch !== this.#epoch) await new Promise(() => {});
  }

  goOn(): void {
    this.#goOn();
  }

  /** Shows the cues in order, once everything queued before them is over. A cue that fails is skipped. */
  queue(cues: readonly Cue[], done: () => void): void {
    const epoch = this.#epoch;
    this.#pending++;
    // Whoever was kept waiting has thrown.
    this.calm();
    this.goOn();
    this.#busy = this.#busy.then(async () => {
      for (const [name, show] of cues) {
        if (epoch !== this.#epoch) return;
        try {
          await waitOut(show(), this);
        } catch (error) {
          this.onError(name, error);
        }
      }
      if (epoch !== this.#epoch) return;
      this.#pending--;
      if (this.idle) this.calm();
      else this.#pace();
      done();
    });
  }
}

export function waitOut(showing: Showing, clock: { wait(ms: number): Promise<void> }): Showing {
  if (typeof showing !== 'number') return showing;
  return showing > 0 ? clock.wait(showing) : undefined;
}
