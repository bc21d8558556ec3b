import { sleep } from '../../common/time';

const CLIP_NAME = /^[a-z0-9-]+$/;
/** A longer backlog is dropped, so that the calls keep up with the game. */
const MOST_WAITING = 2;
const LONGEST_CLIP_MS = 7000;

export interface ClipPlayer {
  /** Readies a clip ahead of its turn. */
  preload(name: string): void;
  /** Resolves when the clip has ended. */
  play(name: string): Promise<void>;
}

/** The valid clip names in what a game sent. */
export const clipNames = (clips: unknown): string[] =>
  [clips].flat().filter((name): name is string => typeof name === 'string' && CLIP_NAME.test(name));

/** Plays calls one after another. */
export class CallQueue {
  #waiting: string[] = [];
  #busy = false;

  constructor(private readonly player: ClipPlayer) {}

  get busy(): boolean {
    return this.#busy;
  }

  add(names: readonly string[]): void {
    if (this.#waiting.length > MOST_WAITING) this.#waiting = [];
    this.#waiting.push(...names);
    if (this.#busy) this.#preloadNext();
    else void this.#playAll();
  }

  #preloadNext(): void {
    const [next] = this.#waiting;
    if (next) this.player.preload(next);
  }

  async #playAll(): Promise<void> {
    this.#busy = true;
    for (let name = this.#waiting.shift(); name; name = this.#waiting.shift()) {
      const played = this.player.play(name).catch(() => {});
      this.#preloadNext();
      await Promise.race([played, sleep(LONGEST_CLIP_MS)]);
    }
    this.#busy = false;
  }
}
