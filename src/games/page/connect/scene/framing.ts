import { MathUtils, type PerspectiveCamera, Vector3 } from 'three';

export const EYE = { y: 4, z: 16.6, looksAtY: 3.9 };

/** What must be seen, from the feet to the hovering counter, as it appears at the board's distance. */
const SUBJECT = { width: 8.6, height: 9.5, middleY: 3.55 };
const GLIDE_PER_S = 7;

/** Zooms and shifts the picture so that the board stands in the slot that the page leaves for it. */
export class Framing {
  /** The slot's centre as shares of the page, and in `z` the share of the page's height that one unit takes. */
  readonly #wanted = new Vector3();
  readonly #now = new Vector3();
  readonly #watch = new ResizeObserver(() => this.#measure());
  #aspect = 1;

  constructor(
    private readonly page: HTMLElement,
    private readonly slot: HTMLElement,
  ) {
    this.#measure();
    this.#now.copy(this.#wanted);
    this.#watch.observe(page);
    this.#watch.observe(slot);
  }

  step(dt: number, camera: PerspectiveCamera): void {
    const { x, y, z: unit } = this.#now.lerp(this.#wanted, 1 - Math.exp(-GLIDE_PER_S * dt));
    const unitsHigh = 2 * EYE.z * Math.tan(MathUtils.degToRad(camera.fov / 2));
    const lookY = y - (EYE.looksAtY - SUBJECT.middleY) * unit;
    camera.zoom = unit * unitsHigh;
    camera.setViewOffset(this.#aspect, 1, (0.5 - x) * this.#aspect, 0.5 - lookY, this.#aspect, 1);
  }

  #measure(): void {
    const page = this.page.getBoundingClientRect();
    const { left, top, width, height } = this.slot.getBoundingClientRect();
    if (!page.height || !width || !height) return;
    const unitPx = Math.min(width / SUBJECT.width, height / SUBJECT.height);
    this.#aspect = page.width / page.height;
    this.#wanted.set((left + width / 2) / page.width, (top + height / 2) / page.height, unitPx / page.height);
  }
}
