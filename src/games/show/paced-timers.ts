import { Timer } from '../../common/time';

interface Entry {
  due: number;
  action(): void;
}

/** Timers on a clock that can run faster than time does, or stand still. */
export class PacedTimers {
  #entries: Entry[] = [];
  #speed = 1;
  /** The clock's reading at its last change of speed, and when that was. */
  #reading = 0;
  #since = performance.now();
  readonly #alarm = new Timer();

  get speed(): number {
    return this.#speed;
  }

  set speed(speed: number) {
    if (speed === this.#speed) return;
    this.#reading = this.#now;
    this.#since = performance.now();
    this.#speed = speed;
    this.#arm();
  }

  after(ms: number, action: () => void): void {
    const due = this.#now + ms;
    const place = this.#entries.findIndex((entry) => entry.due > due);
    this.#entries.splice(place < 0 ? this.#entries.length : place, 0, { due, action });
    this.#arm();
  }

  cancel(): void {
    this.#entries = [];
    this.#alarm.cancel();
  }

  get #now(): number {
    return this.#reading + (performance.now() - this.#since) * this.#speed;
  }

  #arm(): void {
    const [next] = this.#entries;
    if (next && this.#speed > 0) this.#alarm.start(Math.ceil((next.due - this.#now) / this.#speed), () => this.#ring());
    else this.#alarm.cancel();
  }

  #ring(): void {
    const [next] = this.#entries;
    // One at a time: what the first sets off may call off the others.
    if (next && next.due <= this.#now + 0.01) {
      this.#entries.shift();
      this.#arm();
      next.action();
    } else this.#arm();
  }
}
