import { TimerSet } from '../../../common/time';
import type { Film } from './types';

/** No film holds up the next for longer. */
const LONGEST_MS = 8000;

interface Showing {
  film: Film;
  skipped?(): void;
}

/** Shows films one after another without ever falling far behind the game: only the newest waits. */
export class Projector {
  readonly #timers = new TimerSet();
  #waiting: Showing | null = null;
  /** What is on, by an object of its own: whatever ends after `clear` no longer counts. */
  #reel: object | null = null;

  constructor(private readonly tag: string) {}

  get idle(): boolean {
    return !this.#reel;
  }

  show(film: Film, skipped?: () => void): void {
    if (this.#reel) {
      this.#waiting?.skipped?.();
      this.#waiting = { film, skipped };
    } else this.#start(film);
  }

  clear(): void {
    this.#timers.cancel();
    this.#waiting = this.#reel = null;
  }

  #start(film: Film): void {
    const reel = (this.#reel = {});
    const wait = (ms: number) => new Promise<void>((resolve) => this.#timers.after(ms, resolve));
    const end = () => this.#reel === reel && this.#next();
    const run = async () => {
      const length = await film({ wait });
      if (typeof length === 'number') await wait(length);
    };
    this.#timers.after(LONGEST_MS, end);
    run()
      .catch((error) => console.warn(`[${this.tag}] film`, error))
      .then(end);
  }

  #next(): void {
    const next = this.#waiting;
    this.clear();
    if (next) this.#start(next.film);
  }
}
