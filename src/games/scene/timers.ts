import { clamp } from '../../common/numbers';

interface SceneTimer {
  at: number;
  fn: () => void;
  tag: string | undefined;
}

interface Tween {
  seconds: number;
  /** Called every frame with the share of the time that has passed, the last time with exactly 1. */
  step: (share: number) => void;
  delayS?: number;
  /** Called once after the last step. */
  end?: () => void;
  /** `clear(tag)` drops it, where it stands. */
  tag?: string;
}

interface RunningTween extends Tween {
  startsAt: number;
  dropped: boolean;
}

/**
 * Scene time in seconds, and all that waits or moves by it. It grows only when frames arrive, so a hidden page freezes
 * every timer and tween. An undo clears them all before it sets the state.
 */
export class SceneClock {
  t = 0;
  /** Soonest first; equal times in the order they were set. */
  #waiting: SceneTimer[] = [];
  #due: SceneTimer[] = [];
  #tweens: RunningTween[] = [];

  later(seconds: number, fn: () => void, tag?: string): void {
    const at = this.t + seconds;
    const next = this.#waiting.findIndex((timer) => timer.at > at);
    this.#waiting.splice(next < 0 ? this.#waiting.length : next, 0, { at, fn, tag });
  }

  /** Starts at the next tick, after its delay. */
  tween(tween: Tween): void {
    this.#tweens.push({ ...tween, startsAt: this.t + (tween.delayS ?? 0), dropped: false });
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
    if (this.#tweens.length) this.#moveTweens();
  }

  /** Drops every timer and tween, or those with this tag. */
  clear(tag?: string): void {
    const stays = (one: { tag?: string | undefined }) => tag !== undefined && one.tag !== tag;
    this.#waiting = this.#waiting.filter(stays);
    this.#due = this.#due.filter(stays);
    for (const tween of this.#tweens) if (!stays(tween)) tween.dropped = true;
    this.#tweens = this.#tweens.filter(stays);
  }

  #moveTweens(): void {
    const running = this.#tweens;
    let ended = 0;
    // Those that a step starts move from the next tick on.
    for (let index = 0, count = running.length; index < count; index++) {
      const tween = running[index];
      if (!tween || tween.dropped || tween.startsAt > this.t) continue;
      const share = tween.seconds > 0 ? clamp((this.t - tween.startsAt) / tween.seconds, 0, 1) : 1;
      try {
        tween.step(share);
        if (share < 1 || tween.dropped) continue;
        tween.dropped = true;
        ended++;
        tween.end?.();
      } catch (error) {
        console.error('scene tween', error);
      }
    }
    if (ended) this.#tweens = this.#tweens.filter(({ dropped }) => !dropped);
  }
}
