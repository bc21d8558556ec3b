import type { Steps } from './engine/round';

/** Well under a frame, also on a slow tablet. */
const SLICE_MS = 6;

/** Long work in slices between frames, which can be finished at once when somebody needs its result. */
export class Work<Result> {
  readonly #steps: Steps<Result>;
  #result: { value: Result } | undefined;

  constructor(steps: Steps<Result>) {
    this.#steps = steps;
  }

  #step(): void {
    const { done, value } = this.#steps.next();
    if (done) this.#result = { value };
  }

  /** Does what is left, now. */
  finish(): Result {
    while (!this.#result) this.#step();
    return this.#result.value;
  }

  /** Goes on between frames until it is done. */
  async run(): Promise<Result> {
    while (!this.#result) {
      await new Promise((resolve) => setTimeout(resolve));
      const until = performance.now() + SLICE_MS;
      while (!this.#result && performance.now() < until) this.#step();
    }
    return this.#result.value;
  }
}
