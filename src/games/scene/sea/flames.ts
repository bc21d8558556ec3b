/*
 * Draws up to 40 flickering fires as camera-facing quads in one instanced call. A frame runs
 * `begin`, then `burn` for each fire, then `end`: `burn` fills the next slot of both per-fire
 * buffers, and `end` sets how many slots are drawn. The shaders take place and size from `fire`,
 * and shift the flicker by `phase`.
 */
import { type InstancedBufferAttribute, type InstancedBufferGeometry, Mesh, ShaderMaterial, type Vector3 } from 'three';
import { perQuad, quads } from '../quads';

const CAPACITY = 40;

/**
 * The offset is added in view space, so the quad keeps facing the camera. It is 0 at position.y =
 * -0.36, where the fragment shader's `at.y` is -0.36 + 0.5 - 0.14 = 0 too, so the tongues start
 * right at the fire's place.
 */
const VERTEX = `
attribute vec4 fire;
attribute float phase;
varying vec2 vAt;
varying float vPhase;
void main() {
  vAt = vec2(position.x * 2.0, position.y + 0.5);
  vPhase = phase;
  vec4 foot = modelViewMatrix * vec4(fire.xyz, 1.0);
  gl_Position = projectionMatrix * (foot + vec4(position.x * fire.w * 1.15, (position.y + 0.36) * fire.w * 1.5, 0.0, 0.0));
}`;

/** Three tongues that lick upwards, over their own glow. */
const FRAGMENT = `
uniform float time;
varying vec2 vAt;
varying float vPhase;
float tongue(vec2 at, float x, float tall, float wide, float beat) {
  float y = at.y / tall;
  float sway = 0.16 * y * sin(time * beat + vPhase + y * 4.0 + x * 9.0);
  float reach = wide * sqrt(max(0.0, y * 2.4)) * (1.0 - y);
  return (y > 0.0 && y < 1.0) ? smoothstep(reach, reach * 0.2, abs(at.x - x * (1.0 - 0.5 * y) - sway)) : 0.0;
}
void main() {
  vec2 at = vec2(vAt.x, vAt.y - 0.14);
  float beat = 0.9 + 0.1 * sin(13.0 * time + vPhase);
  float body = max(tongue(at, 0.0, 0.82 * beat, 0.62, 9.0), max(tongue(at, -0.36, 0.52, 0.44, 11.0), tongue(at, 0.34, 0.58 * beat, 0.46, 10.0)));
  float core = max(tongue(at, 0.0, 0.5 * beat, 0.42, 9.0), 0.7 * max(tongue(at, -0.32, 0.3, 0.26, 11.0), tongue(at, 0.3, 0.33, 0.26, 10.0)));
  vec3 colour = mix(vec3(1.0, 0.26, 0.04), vec3(1.0, 0.66, 0.12), clamp(1.0 - at.y * 1.2, 0.0, 1.0));
  colour = mix(colour, vec3(1.0, 0.95, 0.62), core);
  float glow = pow(max(0.0, 1.0 - length(vec2(vAt.x, (vAt.y - 0.3) * 1.7))), 2.0) * 0.55;
  gl_FragColor = vec4(colour * body + vec3(1.0, 0.42, 0.1) * glow, body);
}`;

/** Fires on the water, in one call. */
export class Flames extends Mesh<InstancedBufferGeometry, ShaderMaterial> {
  readonly #fire: InstancedBufferAttribute;
  readonly #phase: InstancedBufferAttribute;
  readonly #time = { value: 0 };
  #lit = 0;

  constructor() {
    const [fire, phase] = [perQuad(CAPACITY, 4), perQuad(CAPACITY, 1)];
    // The shader has already multiplied the colour by `body`, while the glow adds nothing to
    // alpha. Premultiplied blending lets that glow brighten what lies behind without covering it.
    super(
      quads({ fire, phase }),
      new ShaderMaterial({
        vertexShader: VERTEX,
        fragmentShader: FRAGMENT,
        transparent: true,
        premultipliedAlpha: true,
        depthWrite: false,
      }),
    );
    this.#fire = fire;
    this.#phase = phase;
    // Shares the `#time` object, so `begin` only writes its value. It can't go into the super
    // call, because private fields don't exist until that returns.
    this.material.uniforms.time = this.#time;
    this.frustumCulled = false;
    this.renderOrder = 6;
  }

  /** Puts all fires out; `burn` then lights those of this frame. */
  begin(t: number): void {
    this.#time.value = t;
    this.#lit = 0;
  }

  burn({ x, z }: Vector3, y: number, size: number, phase: number): void {
    // Tiny fires take no slot, and a 41st is dropped.
    if (size < 0.02 || this.#lit >= CAPACITY) return;
    this.#fire.setXYZW(this.#lit, x, y, z, size);
    this.#phase.setX(this.#lit++, phase);
  }

  end(): void {
    this.geometry.instanceCount = this.#lit;
    this.visible = this.#lit > 0;
    this.#fire.needsUpdate = this.#phase.needsUpdate = this.visible;
  }
}
