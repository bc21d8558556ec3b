import { Timeline } from '../../show/timeline';
import type { Film } from './types';

/** Shows every film, one after another, and faster while others wait. */
export class Reel {
  readonly #timeline: Timeline;

  constructor(tag: string, onSpeed: (speed: number) => void) {
    this.#timeline = new Timeline((name, error) => console.warn(`[${tag}] ${name}`, error), onSpeed);
  }

  get idle(): boolean {
    return this.#timeline.idle;
  }

  show(film: Film): void {
    const clock = { wait: (ms: number) => this.#timeline.wait(ms) };
    this.#timeline.queue([['film', () => film(clock) as Promise<unknown> | number]], () => {});
  }

  clear(): void {
    this.#timeline.restart();
  }

  /** A hidden page draws nothing, so its films stand still. */
  hold(on: boolean): void {
    this.#timeline.hold(on);
  }
}
