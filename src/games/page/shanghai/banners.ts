import type { Presenter } from '../frame/types';
import type { Words } from './words';

export type Wait = (ms: number) => Promise<void>;

const READ_MS = 900;

/** No banner takes the place of one that nobody could read yet. */
export class Banners {
  #readUntil = 0;

  /** `height` is the share of the page's at which it stands. */
  async show(words: Words | null, height: number, ms: number, out: Presenter, wait: Wait): Promise<void> {
    if (!words) return;
    const { title, sub, tone = 'red', ...look } = words;
    await wait(Math.max(0, this.#readUntil - performance.now()));
    this.#readUntil = performance.now() + READ_MS;
    out.banner(title, sub, { ...look, tone, height }, ms);
  }
}
