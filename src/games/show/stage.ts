import { computed, signal } from '@preact/signals';
import { attempt } from '../../common/guard';
import { Timer } from '../../common/time';
import type { KitScene } from './types';

const LOAD_LIMIT_MS = 20_000;

/** Which view the page has: none yet, a 3D scene, or the 2D view, which without `rest` is for good. */
export class Stage<Scene extends KitScene> {
  readonly #loaded = signal<Scene | null>(null);
  readonly #without = signal(false);
  readonly #resting = signal(false);
  readonly scene = computed(() => (this.#resting.value ? null : this.#loaded.value));
  readonly flat = computed(() => this.#resting.value || this.#without.value);
  /** Settles when the scene has loaded or failed to. */
  readonly ready: Promise<Scene | null>;
  #settle: (scene: Scene | null) => void = () => {};
  readonly #limit = new Timer();
  #postponed: (() => void) | undefined;

  constructor(private readonly onFailure: (error: unknown) => void) {
    this.ready = new Promise((resolve) => (this.#settle = resolve));
  }

  /** What a game waits for before it opens. */
  get open(): Promise<unknown> | undefined {
    return this.#resting.peek() ? undefined : this.ready;
  }

  /** Leaves this game to the 2D view, and gives the next its scene back. A scene not yet asked for isn't loaded. */
  rest(on: boolean): void {
    const scene = this.#loaded.peek();
    if (on !== this.#resting.peek()) attempt(() => (on ? scene?.pause?.() : scene?.resume?.()));
    this.#resting.value = on;
    if (!on) this.#postponed?.();
  }

  /** A `patient` page takes the scene whenever it comes, also in mid-game. */
  async load(engine: () => Scene | Promise<Scene>, patient = false): Promise<void> {
    this.#postponed = this.#resting.peek() ? () => void this.load(engine, patient) : undefined;
    if (this.#postponed) return;
    if (!patient) this.#limit.start(LOAD_LIMIT_MS, () => this.#fail(new Error('engine load timed out')));
    try {
      this.#arrive(await engine());
    } catch (error) {
      this.#fail(error);
    }
  }

  /** Disposes of the scene, now or when it arrives. */
  goFlat(): void {
    const scene = this.#loaded.peek();
    this.#limit.cancel();
    this.#loaded.value = null;
    this.#without.value = true;
    this.#settle(null);
    attempt(() => scene?.dispose());
  }

  #arrive(scene: Scene): void {
    this.#limit.cancel();
    if (this.#without.peek()) {
      attempt(() => scene.dispose());
      return;
    }
    if (this.#resting.peek()) attempt(() => scene.pause?.());
    this.#loaded.value = scene;
    this.#settle(scene);
    scene.lost?.then(() => this.#fail(new Error('drawing context lost')));
  }

  #fail(error: unknown): void {
    if (this.#without.peek()) return;
    this.onFailure(error);
    this.goFlat();
  }
}
