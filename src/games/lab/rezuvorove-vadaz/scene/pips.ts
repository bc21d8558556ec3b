/*
 * Draws rows of round dots as one instanced mesh, with a quad for each dot. A frame calls begin(),
 * then show() for one head after another, then end(). They share the counter #shown: begin()
 * resets it, show() writes at it and moves it on, and end() turns it into the number of quads
 * drawn.
 */
import { type InstancedBufferGeometry, Mesh, ShaderMaterial, type Vector3 } from 'three';
import { perQuad, quads } from '../../../scene/quads';

const SIZE = 0.36;
const GAP = 0.37;
const OVER = 0.24;

/**
 * The offsets are added after the model-view transform, so dots face the camera and a row stays
 * level on the screen.
 */
const VERTEX = `
attribute vec4 place;
attribute vec2 look;
varying vec2 vAt;
varying float vLeft;
void main() {
  vAt = position.xy * 2.0;
  vLeft = look.x;
  vec4 seen = modelViewMatrix * vec4(place.xyz, 1.0);
  gl_Position = projectionMatrix * (seen + vec4(position.xy * place.w + vec2(look.y, 0.0), 0.0, 0.0));
}`;

const FRAGMENT = `
varying vec2 vAt;
varying float vLeft;
void main() {
  float r = length(vAt);
  float edge = fwidth(r);
  vec3 lit = mix(vec3(1.0, 0.62, 0.02), vec3(1.0, 0.9, 0.2), smoothstep(-0.6, 0.5, vAt.y));
  lit = mix(lit, vec3(1.0), 1.0 - smoothstep(0.12, 0.22, length(vAt - vec2(-0.2, 0.26))));
  vec3 colour = mix(vec3(0.3, 0.2, 0.17), lit, vLeft);
  colour = mix(colour, vec3(0.13, 0.04, 0.02), smoothstep(0.7 - edge, 0.7, r));
  gl_FragColor = vec4(colour, 1.0 - smoothstep(1.0 - edge, 1.0, r));
  #include <colorspace_fragment>
}`;

/** How tough each crab still is: a row of dots over its head. */
export class Pips extends Mesh<InstancedBufferGeometry, ShaderMaterial> {
  readonly #place;
  readonly #look;
  #shown = 0;

  constructor(capacity: number) {
    const [place, look] = [perQuad(capacity, 4), perQuad(capacity, 2)];
    const paint = { vertexShader: VERTEX, fragmentShader: FRAGMENT, transparent: true, depthWrite: false };
    super(quads({ place, look }), new ShaderMaterial(paint));
    this.#place = place;
    this.#look = look;
    // The places are in the instance attributes, which the geometry's own bounds don't cover.
    this.frustumCulled = false;
    this.renderOrder = 8;
  }

  begin(): void {
    this.#shown = 0;
  }

  /**
   * Dots beyond the capacity are dropped. With tough 3, left 2 and size 1 they sit at -0.37, 0 and
   * 0.37, the first two lit.
   */
  show({ x, y, z }: Vector3, height: number, tough: number, left: number, size: number): void {
    for (let pip = 0; pip < tough && this.#shown < this.#place.count; pip++) {
      this.#place.setXYZW(this.#shown, x, y + height + OVER * size, z, SIZE * size);
      this.#look.setXY(this.#shown++, pip < left ? 1 : 0, (pip - (tough - 1) / 2) * GAP * size);
    }
  }

  end(): void {
    this.geometry.instanceCount = this.#shown;
    this.visible = this.#shown > 0;
    this.#place.needsUpdate = this.#look.needsUpdate = true;
  }
}
