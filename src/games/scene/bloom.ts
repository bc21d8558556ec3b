import { type Camera, HalfFloatType, type Scene, Vector2, type WebGLRenderer, WebGLRenderTarget } from 'three';
import type { EffectComposer } from 'three/addons/postprocessing/EffectComposer.js';
import type { UnrealBloomPass } from 'three/addons/postprocessing/UnrealBloomPass.js';

interface Look {
  strength: number;
  radius: number;
  /** How bright it must be to shine. */
  threshold: number;
}

const SAMPLES = 4;

/** Lets what is bright shine over its edges. A scene draws through it: `render() { this.bloom.render(); }`. */
export class Bloom {
  readonly #size = new Vector2();
  readonly #drawn = new Vector2();

  private constructor(
    private readonly renderer: WebGLRenderer,
    private readonly chain: EffectComposer,
    private readonly pass: UnrealBloomPass,
  ) {}

  /** Null, with a warning, where it can't be had: the scene then draws directly. */
  static async open(renderer: WebGLRenderer, world: Scene, camera: Camera, look: Look): Promise<Bloom | null> {
    try {
      const [{ EffectComposer }, { RenderPass }, { UnrealBloomPass }, { OutputPass }] = await Promise.all([
        import('three/addons/postprocessing/EffectComposer.js'),
        import('three/addons/postprocessing/RenderPass.js'),
        import('three/addons/postprocessing/UnrealBloomPass.js'),
        import('three/addons/postprocessing/OutputPass.js'),
      ]);
      const target = new WebGLRenderTarget(1, 1, { type: HalfFloatType, samples: SAMPLES });
      const chain = new EffectComposer(renderer, target);
      const pass = new UnrealBloomPass(new Vector2(1, 1), look.strength, look.radius, look.threshold);
      chain.setPixelRatio(1);
      for (const step of [new RenderPass(world, camera), pass, new OutputPass()]) chain.addPass(step);
      return new Bloom(renderer, chain, pass);
    } catch (error) {
      console.warn('Bloom unavailable', error);
      return null;
    }
  }

  set strength(strength: number) {
    this.pass.strength = strength;
  }

  /** Shaders differ by what they draw to: whatever is compiled meanwhile fits this chain. */
  async during<T>(compile: () => Promise<T>): Promise<T> {
    this.renderer.setRenderTarget(this.chain.readBuffer);
    try {
      return await compile();
    } finally {
      this.renderer.setRenderTarget(null);
    }
  }

  render(): void {
    this.renderer.getDrawingBufferSize(this.#size);
    if (!this.#size.equals(this.#drawn)) {
      this.#drawn.copy(this.#size);
      this.chain.setSize(this.#size.x, this.#size.y);
    }
    this.chain.render();
  }

  dispose(): void {
    for (const pass of this.chain.passes) pass.dispose();
    this.chain.dispose();
  }
}
