/*
 * Keeps a fixed set of particles, moves them on the CPU and draws the live ones as additively
 * blended round points in a single draw. `emit` fills slots of a ring from a `ParticleKind`, and
 * `step` ages and moves whatever is alive, then packs it into the front of the vertex buffers. New
 * particles and removals therefore reach the screen only with the next `step`. The vertex shader
 * turns sizes in world units into pixels, using the drawing size read just before each render.
 */
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  Color,
  type ColorRepresentation,
  DynamicDrawUsage,
  Points,
  ShaderMaterial,
  Vector2,
  Vector3,
  type WebGLRenderer,
} from 'three';
import { luck, randomAround, randomIn } from './easing';

export interface ParticleKind {
  color: ColorRepresentation;
  /** Taken by half of the particles. */
  color2?: ColorRepresentation;
  speed: number;
  lifeS: number;
  size: number;
  /** Negative pulls down. */
  gravity: number;
  drag: number;
  /** Any direction when absent. */
  direction?: Vector3;
  /**
   * Weight of the random part against `direction`. Without a direction it has no effect.
   */
  spread?: number;
  jitter?: number;
  upSpeed?: number;
}

// Half the drawing height times the projection's y scale is the size in pixels of one unit at distance 1.
const VERTEX = `
uniform vec2 drawingSize;
attribute vec4 paint;
attribute float size;
varying vec4 vPaint;
void main() {
  vPaint = paint;
  vec4 seen = modelViewMatrix * vec4(position, 1.0);
  gl_PointSize = size * drawingSize.y * 0.5 * projectionMatrix[1][1] / max(0.1, -seen.z);
  gl_Position = projectionMatrix * seen;
}`;

const FRAGMENT = `
varying vec4 vPaint;
void main() {
  gl_FragColor = vec4(vPaint.rgb, vPaint.a * (1.0 - smoothstep(0.1, 0.5, length(gl_PointCoord - 0.5))));
  #include <colorspace_fragment>
}`;

class Particle {
  readonly position = new Vector3();
  readonly velocity = new Vector3();
  readonly color = new Color();
  lifeS = 0;
  maxLifeS = 1;
  size = 0;
  gravity = 0;
  drag = 0;
}

/**
 * Shared by all pools. `emit` copies them into its particles before it returns, so nothing may
 * keep a reference to them.
 */
const first = new Color();
const second = new Color();

function randomWay(out: Vector3): Vector3 {
  // Evenly drawn heights cut a sphere into bands of equal area, so directions don't crowd at the
  // poles. Beyond -1 to 1 the root below would be NaN.
  const up = randomAround(1);
  const around = randomIn(0, 2 * Math.PI);
  const across = Math.sqrt(1 - up * up);
  return out.set(across * Math.cos(around), up, across * Math.sin(around));
}

const perPoint = (capacity: number, floats: number): BufferAttribute =>
  new BufferAttribute(new Float32Array(capacity * floats), floats).setUsage(DynamicDrawUsage);

/** Glowing points: sparks and embers. A full pool overwrites its oldest. */
export class ParticlePool extends Points<BufferGeometry, ShaderMaterial> {
  readonly #particles: Particle[];
  readonly #position: BufferAttribute;
  readonly #paint: BufferAttribute;
  readonly #size: BufferAttribute;
  readonly #drawingSize = new Vector2();
  #next = 0;

  constructor(capacity: number) {
    super(
      new BufferGeometry(),
      new ShaderMaterial({
        vertexShader: VERTEX,
        fragmentShader: FRAGMENT,
        transparent: true,
        blending: AdditiveBlending,
        depthWrite: false,
      }),
    );
    this.geometry
      .setAttribute('position', (this.#position = perPoint(capacity, 3)))
      .setAttribute('paint', (this.#paint = perPoint(capacity, 4)))
      .setAttribute('size', (this.#size = perPoint(capacity, 1)));
    this.material.uniforms.drawingSize = { value: this.#drawingSize };
    this.#particles = Array.from({ length: capacity }, () => new Particle());
    // The bounding sphere that three.js computes once would not follow the moving points, and they
    // could vanish while in view.
    this.frustumCulled = false;
    this.renderOrder = 11;
  }

  override onBeforeRender(renderer: WebGLRenderer): void {
    renderer.getDrawingBufferSize(this.#drawingSize);
  }

  emit(origin: Vector3, count: number, kind: ParticleKind): void {
    const { direction, spread = 0.4, jitter = 0, upSpeed = 0 } = kind;
    // Read once, and not for every particle.
    first.set(kind.color);
    second.set(kind.color2 ?? kind.color);
    // A count above the capacity goes round the ring and overwrites particles of this same burst.
    for (let i = 0; i < count; i++) {
      const particle = this.#particles[this.#next];
      if (!particle) return;
      this.#next = (this.#next + 1) % this.#particles.length;
      randomWay(particle.velocity);
      if (direction) particle.velocity.multiplyScalar(spread).add(direction);
      // `upSpeed` comes after the scaling, so it is the same for the whole burst, whatever each
      // particle's random speed.
      particle.velocity.multiplyScalar(kind.speed * randomIn(0.4, 1.2)).y += upSpeed;
      particle.position.set(randomAround(0.5), randomAround(0.5), randomAround(0.5)).multiplyScalar(jitter).add(origin);
      particle.color.copy(luck() < 0.5 ? first : second);
      particle.lifeS = particle.maxLifeS = kind.lifeS * randomIn(0.6, 1.2);
      particle.size = kind.size * randomIn(0.6, 1.4);
      particle.gravity = kind.gravity;
      particle.drag = kind.drag;
    }
  }

  removeAll(): void {
    for (const particle of this.#particles) particle.lifeS = 0;
  }

  // Numbers handed to a function each take a few bytes, which add up over hundreds of particles.
  step(dt: number): void {
    const places = this.#position.array;
    const paints = this.#paint.array;
    const sizes = this.#size.array;
    let shown = 0;
    for (let index = 0; index < this.#particles.length; index++) {
      const particle = this.#particles[index];
      if (!particle || particle.lifeS <= 0) continue;
      const { position, velocity, color } = particle;
      particle.lifeS -= dt;
      // Exponential decay doesn't depend on the frame rate: with a drag of 2, one step of 0.5
      // keeps 37% of the velocity, and so do two of 0.25.
      const kept = Math.exp(-particle.drag * dt);
      velocity.x *= kept;
      velocity.y = velocity.y * kept + particle.gravity * dt;
      velocity.z *= kept;
      places[3 * shown] = position.x += velocity.x * dt;
      places[3 * shown + 1] = position.y += velocity.y * dt;
      places[3 * shown + 2] = position.z += velocity.z * dt;
      const left = Math.max(0, particle.lifeS / particle.maxLifeS);
      paints[4 * shown] = color.r;
      paints[4 * shown + 1] = color.g;
      paints[4 * shown + 2] = color.b;
      // Opaque until 40% of the life is left, then a straight fade: at 0.2 left, alpha is 0.5.
      paints[4 * shown + 3] = Math.min(1, 2.5 * left);
      // `shown` moves on only here, since the writes above use it as their slot.
      sizes[shown++] = particle.size * (0.5 + 0.5 * left);
    }
    this.geometry.setDrawRange(0, shown);
    this.visible = shown > 0;
    // With nothing alive, the upload is skipped along with the draw.
    this.#position.needsUpdate = this.#paint.needsUpdate = this.#size.needsUpdate = this.visible;
  }
}
