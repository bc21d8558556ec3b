interface SceneTimer {
  at: number;
  fn: () => void;
}

/** Scene time in seconds. It grows only when frames arrive, so a hidden page freezes every timer. */
export class SceneClock {
  t = 0;
  /** Soonest first; equal times in the order they were set. */
  #waiting: SceneTimer[] = [];
  #due: SceneTimer[] = [];

  later(seconds: number, fn: () => void): void {
    const at = this.t + seconds;
    const next = this.#waiting.findIndex((timer) => timer.at > at);
    this.#waiting.splice(next < 0 ? this.#waiting.length : next, 0, { at, fn });
  }

  tick(dt: number): void {
    this.t += dt;
    // All due timers leave the list first: one set by another waits for the next tick.
    for (let timer = this.#waiting[0]; timer && timer.at <= this.t; timer = this.#waiting[0]) {
      this.#due.push(timer);
      this.#waiting.shift();
    }
    for (let timer = this.#due.shift(); timer; timer = this.#due.shift()) {
      try {
        timer.fn();
      } catch (error) {
        console.error('scene timer', error);
      }
    }
  }

  clear(): void {
    this.#waiting.length = 0;
    this.#due.length = 0;
  }
}
