export const sleep = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

/** Once the next frame has been drawn; on a hidden page, which draws none, at once. */
export function afterPaint(action: () => void): void {
  if (document.hidden) action();
  else requestAnimationFrame(() => setTimeout(action));
}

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

/** Any number of pending calls, called off together. */
export class TimerSet {
  readonly #handles = new Set<ReturnType<typeof setTimeout>>();

  after(ms: number, action: () => void): void {
    const handle = setTimeout(() => {
      this.#handles.delete(handle);
      action();
    }, ms);
    this.#handles.add(handle);
  }

  every(ms: number, action: () => void): void {
    this.#handles.add(setInterval(action, ms));
  }

  cancel(): void {
    for (const handle of this.#handles) clearTimeout(handle);
    this.#handles.clear();
  }
}
