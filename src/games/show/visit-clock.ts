import type { TimerSet } from '../../common/time';

const TICK_MS = 250;
const GRACE_S = 2;

/** A visit's time limit, as the rules' newest state sets it. */
export interface VisitLimit {
  /** Another key starts the clock afresh, once the screen has caught up with the rules. */
  key: string | number;
  seconds: number;
  /** Seconds between zero and the time-out: time for a dart that is in the air, unless it says otherwise. */
  grace?: number;
}

interface Visit {
  limit(): VisitLimit | null | undefined;
  /** Nobody can throw, or the screen is behind the rules. */
  still(): boolean;
  /** The whole seconds left have changed; null when the clock has gone. */
  onChange(left: number | null): void;
  timeOut(): void;
}

/** Counts down the visit in play. */
export class VisitClock {
  #key: VisitLimit['key'] | null = null;
  #ticks = 0;
  #left: number | null = null;
  /** The time of the task on the screen, which the rules may have ended already. */
  #told: number | null = null;

  constructor(private readonly visit: Visit) {}

  /** Whole seconds, rounded up; null where the task on the screen isn't timed. */
  get left(): number | null {
    return this.#left ?? this.#told;
  }

  /** Starts the visit's time again from full. The timers are the game's own, and end with it. */
  start(timers: Pick<TimerSet, 'every'>): void {
    this.#key = null;
    this.#told = null;
    this.#show(null);
    timers.every(TICK_MS, () => this.#tick());
  }

  /** At the call. A new visit's whole time shows at once, though it runs only when the screen has caught up. */
  rewind(): void {
    const limit = this.visit.limit();
    if (!limit) this.#told = null;
    // The first tick may come at any moment, and only then does the time run.
    if (limit && this.#renew(limit)) this.#ticks = -1;
  }

  #renew({ key, seconds }: VisitLimit): boolean {
    if (key === this.#key) return false;
    this.#key = key;
    this.#ticks = 0;
    this.#show(seconds);
    return true;
  }

  #tick(): void {
    const { visit } = this;
    const limit = visit.limit();
    if (!limit) {
      this.#key = null;
      this.#show(null);
      return;
    }
    if (visit.still()) return;
    if (this.#renew(limit)) return;
    const seconds = (++this.#ticks * TICK_MS) / 1000;
    this.#show(Math.max(0, Math.ceil(limit.seconds - seconds)));
    if (seconds === limit.seconds + (limit.grace ?? GRACE_S)) visit.timeOut();
  }

  #show(left: number | null): void {
    if (left === this.#left) return;
    this.#left = left;
    this.#told = left ?? this.#told;
    this.visit.onChange(left);
  }
}
