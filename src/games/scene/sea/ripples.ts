/*
 * Draws up to 14 spreading, fading rings flat on the water in one instanced call. `spread` starts
 * a wave in a fixed pool, `step` ages the pool by the frame's time and copies the live waves into
 * the attribute, and the shaders turn age into width and opacity.
 */
import {
  type InstancedBufferAttribute,
  type InstancedBufferGeometry,
  Mesh,
  PlaneGeometry,
  ShaderMaterial,
  type Vector3,
} from 'three';
import { perQuad, quads } from '../quads';

const CAPACITY = 14;
/**
 * Age runs from 0 to 1, so a ring lives 1 / 1.1, about 0.91 seconds.
 */
const PER_S = 1.1;

/**
 * The quad's side grows from 0.5 to 3.1 times the size: for size 2, from 1 to 6.2.
 */
const VERTEX = `
attribute vec4 wave;
varying vec2 vAt;
varying float vAge;
void main() {
  vAt = position.xz * 2.0;
  vAge = wave.w;
  float reach = (0.5 + 2.6 * wave.w) * wave.z;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(wave.x + position.x * reach, 0.05, wave.y + position.z * reach, 1.0);
}`;

const FRAGMENT = `
varying vec2 vAt;
varying float vAge;
void main() {
  float r = length(vAt);
  float outer = smoothstep(0.72, 0.86, r) * (1.0 - smoothstep(0.9, 1.0, r));
  float inner = smoothstep(0.4, 0.5, r) * (1.0 - smoothstep(0.52, 0.62, r));
  gl_FragColor = vec4(vec3(1.0), (outer + 0.5 * inner) * 0.75 * (1.0 - vAge));
}`;

/** Rings that spread on the water. */
export class Ripples extends Mesh<InstancedBufferGeometry, ShaderMaterial> {
  /**
   * Age 1 marks a free slot, so nothing shows at first.
   */
  readonly #waves = Array.from({ length: CAPACITY }, () => ({ x: 0, z: 0, size: 0, age: 1 }));
  readonly #wave: InstancedBufferAttribute;
  #next = 0;

  constructor() {
    const wave = perQuad(CAPACITY, 4);
    super(
      quads({ wave }, new PlaneGeometry().rotateX(-Math.PI / 2)),
      new ShaderMaterial({ vertexShader: VERTEX, fragmentShader: FRAGMENT, transparent: true, depthWrite: false }),
    );
    this.#wave = wave;
    this.frustumCulled = false;
    this.renderOrder = 2;
  }

  spread({ x, z }: Vector3, size: number): void {
    Object.assign(this.#waves[this.#next] ?? {}, { x, z, size, age: 0 });
    // Slots are reused in turn, so a 15th ring within one lifetime replaces the oldest.
    this.#next = (this.#next + 1) % CAPACITY;
  }

  /**
   * Rings already drawn stay until the next `step`, which then counts none.
   */
  sweepUp(): void {
    for (const wave of this.#waves) wave.age = 1;
  }

  step(dt: number): void {
    let shown = 0;
    for (const wave of this.#waves) {
      if (wave.age >= 1) continue;
      wave.age = Math.min(1, wave.age + PER_S * dt);
      // Packed without gaps, since only the first `shown` instances are drawn.
      this.#wave.setXYZW(shown++, wave.x, wave.z, wave.size, wave.age);
    }
    this.geometry.instanceCount = shown;
    this.visible = shown > 0;
    this.#wave.needsUpdate = this.visible;
  }
}
