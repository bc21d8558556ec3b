import { Vector4 } from 'three';
import { clamp } from '../../common/numbers';

/** The whole picture: its centre (x, y) and its size (z, w), as shares of the canvas from the top left. */
export const WHOLE = new Vector4(0.5, 0.5, 1, 1);

/** A lower strip is no place for a picture: then some of it goes behind the bars. */
const LEAST_HEIGHT = 0.3;

/**
 * The part of the picture that the page leaves free. The page marks it with an element of the class `scene-room`
 * between its bars; of several, the first on show counts. Without one it is the whole picture.
 */
export class RoomWatch {
  readonly room = WHOLE.clone();
  /** Keeps itself up to date. */
  readonly #marks = document.getElementsByClassName('scene-room');
  readonly #watched = new Set<Element>();
  readonly #sizes = new ResizeObserver(() => this.#measure());

  constructor(private readonly mount: HTMLElement) {
    this.#sizes.observe(mount);
  }

  /** Looks out for marks that the page has added since. Cheap enough for every frame. */
  update(): void {
    for (let index = 0; index < this.#marks.length; index++) {
      const mark = this.#marks[index];
      if (!mark || this.#watched.has(mark)) continue;
      this.#watched.add(mark);
      this.#sizes.observe(mark);
    }
  }

  dispose(): void {
    this.#sizes.disconnect();
  }

  #measure(): void {
    const canvas = this.mount.getBoundingClientRect();
    this.room.copy(WHOLE);
    if (!canvas.width || !canvas.height) return;
    for (const mark of this.#marks) {
      const { left, top, width, height } = mark.getBoundingClientRect();
      if (!width || !height) continue;
      const tall = Math.max(LEAST_HEIGHT, height / canvas.height);
      const x = (left + width / 2 - canvas.left) / canvas.width;
      const y = (top + height / 2 - canvas.top) / canvas.height;
      this.room.set(x, clamp(y, tall / 2, 1 - tall / 2), width / canvas.width, tall);
      return;
    }
  }
}
