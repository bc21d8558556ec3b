import { clamp } from '../../common/numbers';

/** How long a world goes on after its page has asked for something, or after the moment that it asked for. */
const SETTLES_S = 2.5;
const SLOWS_DOWN_S = 0.6;

/** For people who asked for less motion: a world that stands still until something happens in it. */
export class Rest {
  #leftS = SETTLES_S;

  /** The same scene, for its page: whatever is asked of it wakes the world. */
  disturbedBy<Scene extends object>(scene: Scene): Scene {
    return new Proxy(scene, {
      get: (_, name) => {
        const value = Reflect.get(scene, name, scene);
        if (typeof value !== 'function') return value;
        return (...asked: unknown[]) => {
          const answer = Reflect.apply(value, scene, asked);
          const momentS = typeof answer === 'number' ? answer / 1000 : 0;
          this.#leftS = Math.max(this.#leftS, momentS + SETTLES_S);
          return answer;
        };
      },
      set: (_, name, value) => Reflect.set(scene, name, value, scene),
    });
  }

  /** How fast the world moves in this step: 1, or less as it comes to rest. */
  pace(dt: number, busy: boolean): number {
    this.#leftS = Math.max(busy ? SLOWS_DOWN_S : 0, this.#leftS - dt);
    return clamp(this.#leftS / SLOWS_DOWN_S, 0, 1);
  }
}
