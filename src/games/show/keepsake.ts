import { listOf } from '../../common/fields';
import type { Store } from '../../common/storage';

/** An entry as it was before the running game, and as it is now. */
export interface Kept {
  before: unknown;
  now: unknown;
}

/**
 * What a game keeps on the device: one entry, or with several keys a list of them in that order. A result is always written from the entry as it was before that game, so
 * an ending that is undone and played again replaces the first.
 */
export class Keepsake {
  #now: unknown;
  #beforeGame: unknown;

  constructor(
    private readonly store: Store,
    private readonly key: string | readonly string[],
  ) {
    this.#now = this.#beforeGame =
      typeof key === 'string' ? store.getJson(key) : key.map((each) => store.getJson(each));
  }

  /** As stored: any version may have written it, so the game checks each part. */
  get value(): unknown {
    return this.#now;
  }

  get kept(): Kept {
    return { before: this.#beforeGame, now: this.#now };
  }

  beginGame(): void {
    this.#beforeGame = this.#now;
  }

  /** What `after` leaves as it was is not written. */
  write(after: (beforeGame: unknown) => unknown): void {
    const last = this.#now;
    this.#now = after(this.#beforeGame);
    if (typeof this.key === 'string') this.#store(this.key, last, this.#now);
    else for (const [index, key] of this.key.entries()) this.#store(key, listOf(last)[index], listOf(this.#now)[index]);
  }

  #store(key: string, last: unknown, now: unknown): void {
    if (now !== last) this.store.setJson(key, now);
  }
}
