/*
 * Keeps a fixed set of soft squares that face the camera and draws those in use as one instanced
 * mesh. `puff` fills free slots from a kind; `step` then ages and moves them and packs their
 * values into three per-instance attributes, which the shaders read. A slot is in use for as long
 * as its `kind` is set, so clearing that field is all it takes to end a puff.
 */
import {
  Color,
  type ColorRepresentation,
  type InstancedBufferAttribute,
  type InstancedBufferGeometry,
  Mesh,
  ShaderMaterial,
  Vector3,
} from 'three';
import { randomAround, randomIn } from './easing';
import { perQuad, quads } from './quads';

/**
 * A puff keeps a reference to its kind. `step` reads gravity, growth and opacity from it anew, so
 * changing a shared kind alters puffs already in flight; speed, size, life and colour are fixed at
 * the start.
 */
export interface PuffKind {
  color: ColorRepresentation;
  speed: number;
  /** Adds light instead of covering. */
  additive?: boolean;
  lifeS?: number;
  size?: number;
  spread?: number;
  /**
   * Growth over a whole life, as a share of the first size: at 1.6, a puff of 0.7 nears 0.7 × 2.6
   * = 1.82.
   */
  growth?: number;
  gravity?: number;
  /** The share of the speed that goes upwards. */
  up?: number;
  opacity?: number;
}

/**
 * The share of velocity lost in a second, taken off linearly, so `dt` must stay below 1 / 1.4,
 * about 0.71 s, or the puff would turn back.
 */
const DRAG_PER_S = 1.4;

/**
 * The corner offset is added after the centre is in view space, which keeps the square facing the
 * camera. Scaling the mesh therefore spreads the centres but leaves the squares their size.
 */
const VERTEX = `
attribute vec4 place;
attribute vec4 paint;
attribute vec2 style;
varying vec2 vAt;
varying vec4 vPaint;
varying vec2 vStyle;
void main() {
  vAt = position.xy * 2.0;
  vPaint = paint;
  vStyle = style;
  gl_Position = projectionMatrix * (modelViewMatrix * vec4(place.xyz, 1.0) + vec4(position.xy * place.w, 0.0, 0.0));
}`;

// Premultiplied, so that a puff which covers nothing only adds light: both kinds share one draw call.
const FRAGMENT = `
uniform vec3 daylight;
varying vec2 vAt;
varying vec4 vPaint;
varying vec2 vStyle;
void main() {
  float additive = vStyle.x;
  float angle = atan(vAt.y, vAt.x) + vStyle.y;
  float lumps = 0.86 + 0.08 * abs(sin(angle * 2.5)) + 0.05 * sin(angle * 3.0 + vStyle.y);
  float cloud = 1.0 - smoothstep(0.35, 1.0, length(vAt) / lumps);
  float glow = pow(max(0.0, 1.0 - length(vAt)), 2.0) * 2.0;
  gl_FragColor = vec4(vPaint.rgb * mix(daylight * (0.85 + 0.3 * vAt.y), vec3(1.0), additive), 1.0);
  #include <colorspace_fragment>
  float alpha = vPaint.a * mix(cloud, glow, additive);
  gl_FragColor = vec4(gl_FragColor.rgb * alpha, alpha * (1.0 - additive));
}`;

class Puff {
  readonly position = new Vector3();
  readonly velocity = new Vector3();
  readonly color = new Color();
  /**
   * Drawn once for the slot and kept through its reuse; it turns the lumpy outline so that puffs
   * differ.
   */
  readonly spin = randomIn(0, 2 * Math.PI);
  kind: PuffKind | undefined;
  ageS = 0;
  lifeS = 0;
  size = 0;
}

/** Dust, smoke and flares that face the camera. */
export class PuffPool extends Mesh<InstancedBufferGeometry, ShaderMaterial> {
  /** The light that falls on dust and smoke. */
  readonly daylight = new Color(0xffffff);
  readonly #puffs: Puff[];
  readonly #place: InstancedBufferAttribute;
  readonly #paint: InstancedBufferAttribute;
  readonly #style: InstancedBufferAttribute;

  constructor(capacity: number) {
    const [place, paint, style] = [perQuad(capacity, 4), perQuad(capacity, 4), perQuad(capacity, 2)];
    super(
      quads({ place, paint, style }),
      new ShaderMaterial({
        vertexShader: VERTEX,
        fragmentShader: FRAGMENT,
        transparent: true,
        premultipliedAlpha: true,
        depthWrite: false,
      }),
    );
    this.#place = place;
    this.#paint = paint;
    this.#style = style;
    // Shares the colour object itself, so changing `daylight` in place reaches the shader.
    this.material.uniforms.daylight = { value: this.daylight };
    this.#puffs = Array.from({ length: capacity }, () => new Puff());
    // The geometry's bounds cover just one unit square at the origin, not where the puffs are.
    this.frustumCulled = false;
    this.renderOrder = 10;
  }

  /** Takes up to `count` free puffs. `sideways` blows them along x. */
  puff(origin: Vector3, count: number, kind: PuffKind, sideways = 0): void {
    const { speed, spread = 0.3, lifeS = 0.9, size = 0.7, up = 0.6 } = kind;
    let wanted = count;
    for (const puff of this.#puffs) {
      if (puff.kind) continue;
      // A pool with too few free slots gives fewer puffs, without an error.
      if (wanted-- <= 0) return;
      puff.kind = kind;
      puff.ageS = 0;
      puff.lifeS = lifeS * randomIn(0.7, 1.3);
      puff.size = size * randomIn(0.7, 1.4);
      puff.color.set(kind.color);
      puff.position.set(randomAround(1), randomIn(-0.3, 0.6), randomAround(1)).multiplyScalar(spread).add(origin);
      puff.velocity.set(randomAround(speed) + sideways, randomIn(0.1, 1) * speed * up, randomAround(speed / 2));
    }
  }

  /**
   * The last picture stays until the next `step` sets the instance count.
   */
  removeAll(): void {
    for (const puff of this.#puffs) puff.kind = undefined;
  }

  // Numbers handed to a function each take a few bytes, which add up over hundreds of puffs.
  step(dt: number): void {
    const places = this.#place.array;
    const paints = this.#paint.array;
    const styles = this.#style.array;
    // Both a count and the write index, so live puffs are packed at the front without gaps.
    let shown = 0;
    for (let index = 0; index < this.#puffs.length; index++) {
      const puff = this.#puffs[index];
      // Ended puffs are freed before anything is written, which keeps `age` below 1.
      if (puff?.kind && (puff.ageS += dt) >= puff.lifeS) puff.kind = undefined;
      if (!puff?.kind) continue;
      const { gravity = 0, growth = 1.6, opacity = 0.7, additive } = puff.kind;
      const { position, velocity, color } = puff;
      const age = puff.ageS / puff.lifeS;
      const kept = 1 - DRAG_PER_S * dt;
      velocity.x *= kept;
      velocity.y = velocity.y * kept - gravity * dt;
      velocity.z *= kept;
      places[4 * shown] = position.x += velocity.x * dt;
      places[4 * shown + 1] = position.y += velocity.y * dt;
      places[4 * shown + 2] = position.z += velocity.z * dt;
      places[4 * shown + 3] = puff.size * (1 + age * growth);
      paints[4 * shown] = color.r;
      paints[4 * shown + 1] = color.g;
      paints[4 * shown + 2] = color.b;
      // Fades in over the first eighth of the life while fading out over all of it: at opacity
      // 0.7, age 0.125 gives 0.7 × 1 × 0.875 = 0.61.
      paints[4 * shown + 3] = opacity * Math.min(1, 8 * age) * (1 - age);
      styles[2 * shown] = additive ? 1 : 0;
      styles[2 * shown++ + 1] = puff.spin + age;
    }
    this.geometry.instanceCount = shown;
    this.visible = shown > 0;
    this.#place.needsUpdate = this.#paint.needsUpdate = this.#style.needsUpdate = this.visible;
  }
}
