export const sleep = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

/** At most one pending call: starting it again replaces the last. */
export class Timer {
  #handle: ReturnType<typeof setTimeout> | undefined;

  start(ms: number, action: () => void): void {
    this.cancel();
    this.#handle = setTimeout(action, ms);
  }

  cancel(): void {
    clearTimeout(this.#handle);
  }
}
