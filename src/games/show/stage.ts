import { signal } from '@preact/signals';
import { attempt } from '../../common/guard';
import { Timer } from '../../common/time';
import type { KitScene } from './types';

const LOAD_LIMIT_MS = 20_000;

/** Which view the page has: none yet, a 3D scene, or the 2D view, which is for good. */
export class Stage<Scene extends KitScene> {
  readonly scene = signal<Scene | null>(null);
  readonly flat = signal(false);
  readonly ready: Promise<Scene | null>;
  #settle: (scene: Scene | null) => void = () => {};
  readonly #limit = new Timer();

  constructor(private readonly onFailure: (error: unknown) => void) {
    this.ready = new Promise((resolve) => (this.#settle = resolve));
  }

  async load(engine: () => Scene | Promise<Scene>): Promise<void> {
    this.#limit.start(LOAD_LIMIT_MS, () => this.#fail(new Error('engine load timed out')));
    try {
      this.#arrive(await engine());
    } catch (error) {
      this.#fail(error);
    }
  }

  /** Disposes of the scene, now or when it arrives. */
  goFlat(): void {
    const scene = this.scene.value;
    this.#limit.cancel();
    this.scene.value = null;
    this.flat.value = true;
    this.#settle(null);
    attempt(() => scene?.dispose());
  }

  #arrive(scene: Scene): void {
    this.#limit.cancel();
    if (this.flat.value) {
      attempt(() => scene.dispose());
      return;
    }
    this.scene.value = scene;
    this.#settle(scene);
    scene.lost?.then(() => this.#fail(new Error('drawing context lost')));
  }

  #fail(error: unknown): void {
    if (this.flat.value) return;
    this.onFailure(error);
    this.goFlat();
  }
}
