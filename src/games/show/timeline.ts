import { TimerSet } from '../../common/time';
import type { Showing } from './types';

/** One part of a queued show, named for the log. */
export type Cue = readonly [name: string, show: () => Showing];

/**
 * The event queue and every timer of a game. All of it belongs to an epoch: `restart` begins the next, and nothing
 * that was queued or waiting in the last one ever runs.
 */
export class Timeline {
  #epoch = 0;
  #pending = 0;
  #busy: Promise<void> = Promise.resolve();
  readonly #timers = new TimerSet();

  constructor(private readonly onError: (name: string, error: unknown) => void) {}

  get idle(): boolean {
    return this.#pending === 0;
  }

  restart(): void {
    this.#epoch++;
    this.#pending = 0;
    this.#busy = Promise.resolve();
    this.#timers.cancel();
  }

  after(ms: number, action: () => void): void {
    this.#timers.after(ms, action);
  }

  every(ms: number, action: () => void): void {
    this.#timers.every(ms, action);
  }

  wait(ms: number): Promise<void> {
    return new Promise((resolve) => this.after(ms, resolve));
  }

  /** Shows the cues in order, once everything queued before them is over. A cue that fails is skipped. */
  queue(cues: readonly Cue[], done: () => void): void {
    const epoch = this.#epoch;
    this.#pending++;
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
      done();
    });
  }
}

export function waitOut(showing: Showing, clock: { wait(ms: number): Promise<void> }): Showing {
  if (typeof showing !== 'number') return showing;
  return showing > 0 ? clock.wait(showing) : undefined;
}
