/** Listeners run in the order they were added; one that fails is logged and the rest still run. */
export class Emitter<Args extends unknown[] = []> {
  readonly #listeners = new Set<(...args: Args) => void>();

  constructor(private readonly warning: string) {}

  /** Answers a function that removes the listener again. */
  on(listener: (...args: Args) => void): () => void {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  }

  emit(...args: Args): void {
    for (const listener of [...this.#listeners]) {
      try {
        listener(...args);
      } catch (error) {
        console.warn(this.warning, error);
      }
    }
  }
}
