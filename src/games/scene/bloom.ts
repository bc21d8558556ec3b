/*
 * Draws a scene through a chain of passes: the world, the glow, an optional colour grade and the
 * final output conversion. The addons are imported on demand, and a failure while setting up gives
 * null, so the caller needs a direct way to draw as well. Once open, `render` stands in for the
 * renderer's own draw call and fits the chain to the canvas, while `during` wraps shader
 * compilation. Whoever opened it calls `dispose` at the end.
 */
import { type Camera, HalfFloatType, type Scene, Vector2, type WebGLRenderer, WebGLRenderTarget } from 'three';
import type { EffectComposer } from 'three/addons/postprocessing/EffectComposer.js';
import type { UnrealBloomPass } from 'three/addons/postprocessing/UnrealBloomPass.js';

export interface Shine {
  strength: number;
  radius: number;
  /** How bright it must be to shine. */
  threshold: number;
  /** Colours this much stronger, and corners that darken to this share of their light. */
  grade?: { saturation: number; corners: number };
}

/**
 * The full-screen geometry is already in clip coordinates, so no camera matrix is applied.
 */
const GRADE_VERTEX = `
varying vec2 vAt;
void main() {
  vAt = uv;
  gl_Position = vec4(position.xy, 0.0, 1.0);
}`;

/**
 * A saturation above 1 pushes colours away from their own grey, which can take a channel below
 * zero, hence the `max`. Pure red has a luma of 0.299: at 1.2 its green becomes 0.299 * (1 - 1.2),
 * about -0.06, and is held at 0.
 */
const GRADE_FRAGMENT = `
uniform sampler2D tDiffuse;
uniform float saturation, corners;
varying vec2 vAt;
void main() {
  vec4 seen = texture2D(tDiffuse, vAt);
  float off = length((vAt - 0.5) * vec2(1.1, 1.0));
  vec3 colour = seen.rgb * mix(corners, 1.0, smoothstep(1.25, 0.4, off));
  float luma = dot(colour, vec3(0.299, 0.587, 0.114));
  gl_FragColor = vec4(max(vec3(0.0), mix(vec3(luma), colour, saturation)), seen.a);
}`;

const SAMPLES = 4;

/** Lets what is bright shine over its edges. */
export class Bloom {
  readonly #size = new Vector2();
  /**
   * The size the chain was last given. It starts at zero, so the first `render` sets the real one.
   */
  readonly #drawn = new Vector2();

  private constructor(
    private readonly renderer: WebGLRenderer,
    private readonly chain: EffectComposer,
    private readonly pass: UnrealBloomPass,
  ) {}

  /** Null, with a warning, where it can't be had: the scene then draws directly. */
  static async open(renderer: WebGLRenderer, world: Scene, camera: Camera, shine: Shine): Promise<Bloom | null> {
    try {
      const [{ EffectComposer }, { RenderPass }, { UnrealBloomPass }, { ShaderPass }, { OutputPass }] =
        await Promise.all([
          import('three/addons/postprocessing/EffectComposer.js'),
          import('three/addons/postprocessing/RenderPass.js'),
          import('three/addons/postprocessing/UnrealBloomPass.js'),
          import('three/addons/postprocessing/ShaderPass.js'),
          import('three/addons/postprocessing/OutputPass.js'),
        ]);
      // Half floats keep light brighter than 1 for the threshold to pick out. The target needs
      // samples of its own, since the canvas's antialiasing doesn't reach it. Its size of 1 by 1
      // lasts until the first `render`.
      const target = new WebGLRenderTarget(1, 1, { type: HalfFloatType, samples: SAMPLES });
      const chain = new EffectComposer(renderer, target);
      const pass = new UnrealBloomPass(new Vector2(1, 1), shine.strength, shine.radius, shine.threshold);
      // `render` passes sizes in real pixels. With the renderer's ratio of, say, 2 they would be
      // doubled a second time.
      chain.setPixelRatio(1);
      chain.addPass(new RenderPass(world, camera));
      chain.addPass(pass);
      if (shine.grade) {
        // The keys of `grade` become uniform names and must match the shader's. `ShaderPass` puts
        // the previous pass's picture into `tDiffuse`.
        const uniforms = Object.entries({ tDiffuse: null, ...shine.grade }).map(([name, value]) => [name, { value }]);
        const shader = {
          uniforms: Object.fromEntries(uniforms),
          vertexShader: GRADE_VERTEX,
          fragmentShader: GRADE_FRAGMENT,
        };
        chain.addPass(new ShaderPass(shader));
      }
      // Last, because it does the tone mapping and colour space conversion; the passes before it
      // work on linear light.
      chain.addPass(new OutputPass());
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
      // Goes back to the canvas even if compiling fails, or later direct draws would land in the
      // chain's buffer.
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
    // The composer frees its own buffers but not the passes added to it.
    for (const pass of this.chain.passes) pass.dispose();
    this.chain.dispose();
  }
}
