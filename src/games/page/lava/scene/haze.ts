/*
 * Draws the world into an off-screen picture first and then onto the screen through a shader that
 * ripples, darkens the edges and tints. Time and strength are open for the owner to write, while
 * flash sets a tint that step lets fade. Shaders for the world should be compiled inside during,
 * and the owner must call dispose, as target, geometry and material hold graphics memory.
 */
import {
  type Camera,
  Color,
  HalfFloatType,
  Mesh,
  OrthographicCamera,
  PlaneGeometry,
  type Scene,
  ShaderMaterial,
  Vector2,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { approach } from '../../../scene/easing';
import { PICTURE_VERTEX } from '../../../scene/vertices';

const FADES_PER_S = 2.2;

/**
 * The ripple falls from full at the bottom to none at 0.62 of the height. A flash tints the edges
 * more than the middle: at 0.4 it mixes in 0.1 at the centre and about 0.52 in the corners.
 */
const FRAGMENT = `
uniform sampler2D picture;
uniform float time, strength, flash;
uniform vec3 tint;
varying vec2 vAt;
void main() {
  float weight = strength * (1.0 - smoothstep(0.0, 0.62, vAt.y));
  vec2 ripple = vec2(sin(70.0 * vAt.y + 5.0 * time) * 0.0017 + sin(31.0 * vAt.y - 3.1 * time) * 0.0012,
    cos(46.0 * vAt.x + 4.0 * time) * 0.0011);
  vec3 seen = texture2D(picture, vAt + weight * ripple).rgb;
  seen *= 1.0 - 0.55 * smoothstep(0.42, 0.85, length(vAt - 0.5));
  gl_FragColor = vec4(mix(seen, tint, flash * (0.25 + 1.5 * length(vAt - 0.5))), 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** The air over the lava: it ripples the lower part of the picture, and flashes with what happens in it. */
export class Haze {
  readonly time = { value: 0 };
  readonly strength = { value: 1 };
  readonly #flash = { value: 0 };
  readonly #tint = { value: new Color() };
  /**
   * Half floats keep light brighter than 1 until the pass tone-maps it for the screen.
   */
  readonly #target = new WebGLRenderTarget(1, 1, { type: HalfFloatType, samples: 2 });
  readonly #camera = new OrthographicCamera();
  readonly #size = new Vector2();
  readonly #pass = new Mesh(
    new PlaneGeometry(),
    new ShaderMaterial({
      vertexShader: PICTURE_VERTEX,
      fragmentShader: FRAGMENT,
      uniforms: {
        picture: { value: this.#target.texture },
        time: this.time,
        strength: this.strength,
        flash: this.#flash,
        tint: this.#tint,
      },
      depthTest: false,
    }),
  );

  constructor() {
    this.#pass.frustumCulled = false;
  }

  flash(colour: string, strength: number): void {
    this.#tint.value.set(colour);
    this.#flash.value = strength;
  }

  step(dt: number): void {
    this.#flash.value = approach(this.#flash.value, 0, FADES_PER_S, dt);
  }

  /** Shaders differ by what they draw to: whatever is compiled meanwhile fits this pass. */
  async during<T>(renderer: WebGLRenderer, compile: () => Promise<T>): Promise<T> {
    renderer.setRenderTarget(this.#target);
    try {
      // The await matters: without it the target would be reset before compiling has finished.
      return await compile();
    } finally {
      renderer.setRenderTarget(null);
    }
  }

  render(renderer: WebGLRenderer, world: Scene, camera: Camera): void {
    const { x, y } = renderer.getDrawingBufferSize(this.#size);
    // Follows the drawing buffer, so a resize needs no call of its own.
    this.#target.setSize(x, y);
    renderer.setRenderTarget(this.#target);
    renderer.render(world, camera);
    renderer.setRenderTarget(null);
    renderer.render(this.#pass, this.#camera);
  }

  dispose(): void {
    this.#target.dispose();
    this.#pass.geometry.dispose();
    this.#pass.material.dispose();
  }
}
