import { listOf } from '../../common/fields';
import type { Store } from '../../common/storage';

/** An entry as it was before the running game, and as it is now. */
export interface Kept {
  before: unknown;
  now: unknown;
}

/** The entry after this game, from the entry as it was before it. */
type After = (beforeGame: unknown) => unknown;

/**
 * What a game keeps on the device: one entry, or with several keys a list of them in that order. A result is always
 * written from the entry as it was before that game, so an ending that is undone and played again replaces the first.
 */
export class Keepsake {
  #now: unknown;
  #beforeGame: unknown;
  #beforeEnd: unknown;
  #counted = false;

  constructor(
    private readonly store: Store,
    private readonly key: string | readonly string[],
  ) {
    this.#now =
      this.#beforeGame =
      this.#beforeEnd =
        typeof key === 'string' ? store.getJson(key) : key.map((each) => store.getJson(each));
  }

  /** As stored: any version may have written it, so the game checks each part. */
  get value(): unknown {
    return this.#now;
  }

  get kept(): Kept {
    return { before: this.#beforeGame, now: this.#now };
  }

  /** `counted`: the entry holds this game's result already, and nothing is written. */
  beginGame(counted = false): void {
    this.#counted = counted;
    this.#beforeGame = this.#beforeEnd = this.#now;
  }

  /** In mid-game: this stays when an ending is undone. */
  write(after: After): void {
    this.writeEnd(after);
    this.#beforeEnd = this.#now;
  }

  writeEnd(after: After): void {
    if (!this.#counted) this.#put(after(this.#beforeGame));
  }

  /** Players who undo the ending may leave without another. */
  undoEnd(): void {
    this.#put(this.#beforeEnd);
  }

  /** What stays as it was is not written. */
  #put(now: unknown): void {
    const last = this.#now;
    this.#now = now;
    if (typeof this.key === 'string') this.#store(this.key, last, now);
    else for (const [index, key] of this.key.entries()) this.#store(key, listOf(last)[index], listOf(now)[index]);
  }

  #store(key: string, last: unknown, now: unknown): void {
    if (now === last) return;
    if (now === undefined) this.store.remove(key);
    else this.store.setJson(key, now);
  }
}
