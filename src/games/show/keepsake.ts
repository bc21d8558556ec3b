import type { Store } from '../../common/storage';

/**
 * One entry that a game keeps on the device. A result is always written from the entry as it was before that game, so
 * an ending that is undone and played again replaces the first.
 */
export class Keepsake {
  #now: unknown;
  #beforeGame: unknown;

  constructor(
    private readonly store: Store,
    private readonly key: string,
  ) {
    this.#now = this.#beforeGame = store.getJson(key);
  }

  /** As stored: any version may have written it, so the game checks each part. */
  get value(): unknown {
    return this.#now;
  }

  beginGame(): void {
    this.#beforeGame = this.#now;
  }

  write(after: (beforeGame: unknown) => unknown): void {
    this.#now = after(this.#beforeGame);
    this.store.setJson(this.key, this.#now);
  }
}
