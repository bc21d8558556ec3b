/*
 * Draws glow, glass shield and cobweb of the lamps as one instanced mesh, with one camera-facing
 * quad for each place. The constructor writes the heads' places once, and `show` then writes four
 * levels for a lamp into a second attribute. The vertex shader hands these to the fragment shader,
 * which mixes all three effects in one pass. Only the cobweb comes from a texture, painted on a
 * canvas; halo and shield are computed from the distance to the quad's middle.
 */
import { type InstancedBufferGeometry, Mesh, ShaderMaterial, type Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { tex, trace } from '../../../scene/painting';
import { perQuad, quads } from '../../../scene/quads';
import { PLACES } from './layout';

const WIDTH = 4.4;

/**
 * The offset is added after `modelViewMatrix`, in view space, which is why the quads face the
 * camera from anywhere. `toFixed` keeps a decimal point in the number, as GLSL would take a bare 4
 * for an integer.
 */
const VERTEX = `
attribute vec3 place;
attribute vec4 state;
varying vec2 vAt;
varying vec4 vState;
void main() {
  vAt = position.xy * ${WIDTH.toFixed(1)};
  vState = state;
  // A little towards the camera, so that the lantern itself does not cover it.
  vec4 seen = modelViewMatrix * vec4(place, 1.0) + vec4(vAt, 0.45, 0.0);
  gl_Position = projectionMatrix * seen;
}`;

// Premultiplied: light adds, glass and threads cover. Colours are as the screen shows them.
const FRAGMENT = `
uniform sampler2D threads;
varying vec2 vAt;
varying vec4 vState;
void main() {
  float away = length(vAt);
  float near = max(0.0, 1.0 - away / ${(WIDTH / 2).toFixed(2)});
  float halo = pow(near, 2.4) * (1.0 + 0.9 * vState.w);
  vec3 light = vec3(1.0, 0.66, 0.24) * halo * vState.x;

  float radius = 0.78 * max(vState.y, 0.001);
  float within = away / radius;
  float shell = smoothstep(1.0, 0.94, within) * step(0.02, vState.y);
  float rim = shell * pow(min(1.0, within), 5.0);
  vec2 shine = vAt / radius - vec2(-0.38, 0.42);
  float spot = shell * smoothstep(0.24, 0.1, length(shine * vec2(1.0, 1.5)));
  vec3 glass = vec3(0.62, 0.96, 1.0) * (0.85 * rim + 0.1 * shell) + 0.8 * spot;

  vec2 at = vAt / (1.7 * max(vState.z, 0.001)) + 0.5;
  float inside = step(0.0, min(min(at.x, at.y), min(1.0 - at.x, 1.0 - at.y))) * step(0.02, vState.z);
  vec4 web = texture2D(threads, at);
  float cover = web.a * inside;
  gl_FragColor = vec4((light + glass) * (1.0 - cover) + vec3(0.86, 0.88, 1.0) * web.r * cover, max(cover, 0.35 * rim));
}`;

/** White threads, and a spider in black. */
const cobweb = () =>
  tex(256, 256, (pen) => {
    pen.translate(128, 128);
    pen.strokeStyle = '#fff';
    pen.lineWidth = 4;
    const corner = (spoke: number, radius: number) => {
      const angle = (spoke * Math.PI) / 4 + 0.2;
      return [radius * Math.cos(angle), radius * Math.sin(angle)] as const;
    };
    for (const spoke of range(0, 7)) {
      trace(pen, [0, 0, ...corner(spoke, 122)]);
      pen.stroke();
      for (const radius of [24, 48, 72, 96, 116]) {
        const [fromX, fromY] = corner(spoke, radius);
        const [toX, toY] = corner(spoke + 1, radius);
        // The control point lies halfway between two spokes but further in, so the thread sags
        // towards the middle: at radius 96 it dips to about 80, where a straight one would pass at
        // 89.
        const [sagX, sagY] = corner(spoke + 0.5, 0.74 * radius);
        pen.beginPath();
        pen.moveTo(fromX, fromY);
        pen.quadraticCurveTo(sagX, sagY, toX, toY);
        pen.stroke();
      }
    }
    // The shader takes brightness from red and cover from alpha, so black hides the light behind
    // it and adds none.
    pen.strokeStyle = pen.fillStyle = '#000';
    for (const leg of [-1, 1]) {
      for (const way of [-14, -5, 5, 14]) {
        trace(pen, [46, 40, 46 + leg * 15, 40 + way - 6, 46 + leg * 22, 40 + way + 4]);
        pen.stroke();
      }
    }
    pen.beginPath();
    pen.arc(46, 42, 12, 0, 7);
    pen.fill();
  });

/** What shines and hangs about the lamps' heads: their glow, their glass shields and their cobwebs, in one call. */
export class LampLights extends Mesh<InstancedBufferGeometry, ShaderMaterial> {
  readonly #place = perQuad(PLACES, 3);
  /**
   * x is glow, y shield, z web and w pop, as the fragment shader reads them. Pop only strengthens
   * the halo, which is multiplied by glow, so a lamp without glow shows no flash here.
   */
  readonly #state = perQuad(PLACES, 4);

  constructor(heads: readonly Vector3[]) {
    const material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      uniforms: { threads: { value: cobweb() } },
      transparent: true,
      premultipliedAlpha: true,
      depthWrite: false,
    });
    super(undefined, material);
    // Private fields exist only once `super` has returned, so the geometry that needs them cannot
    // be passed to it.
    this.geometry = quads({ place: this.#place, state: this.#state });
    this.geometry.instanceCount = PLACES;
    for (const [position, { x, y, z }] of heads.entries()) this.#place.setXYZ(position, x, y, z);
    // The shader moves the quads to their lamps, so bounds taken from the bare geometry would tell
    // nothing about where they appear.
    this.frustumCulled = false;
    // Under the numbers.
    this.renderOrder = 5;
  }

  /** Levels from 0 to 1; `pop` is a flash. */
  show(position: number, glow: number, shield: number, web: number, pop: number): void {
    this.#state.setXYZW(position, glow, shield, web, pop);
    // Without this the new levels would stay on the CPU. The places need no such flag, as they are
    // written before the first upload.
    this.#state.needsUpdate = true;
  }
}
