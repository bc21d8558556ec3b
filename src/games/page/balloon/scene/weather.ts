/*
 * Builds the rain cloud and the gusts as three.js objects whose streaks are moved by shaders
 * alone. A helper wraps a snippet of GLSL motion into an instanced mesh and hands back its time
 * and strength uniforms. The rain hangs inside the cloud's group, so it travels, scales and hides
 * with the cloud, while the gusts sit beside it. For a frame, only uniforms, visibility, position
 * and scale are written; no geometry is rebuilt.
 */
import {
  type Color,
  Group,
  IcosahedronGeometry,
  Mesh,
  PlaneGeometry as Plane,
  type PlaneGeometry,
  ShaderMaterial,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp, range } from '../../../../common/numbers';
import { hashNoise } from '../../../scene/easing';
import { perQuad, quads } from '../../../scene/quads';
import { R, shown } from './board';
import { SURFACE_VERTEX } from './gloss';

const DROPS = 70;
const STREAKS = 16;
const PUFFS = [
  [-0.62, 0, 0, 0.26],
  [0.62, 0, 0, 0.28],
  [-0.36, 0.18, -0.05, 0.34],
  [0.34, 0.2, -0.05, 0.36],
  [0, 0.34, -0.1, 0.42],
  [-0.2, -0.02, 0.1, 0.33],
  [0.22, -0.02, 0.1, 0.33],
] as const;

const CLOUD_FRAGMENT = `
varying vec3 vNormal, vPlace;
void main() {
  vec3 normal = normalize(vNormal);
  float lit = 0.5 + 0.5 * dot(normal, normalize(vec3(-0.4, 0.85, 0.4)));
  vec3 seen = mix(vec3(0.5, 0.53, 0.72), vec3(1.0), smoothstep(0.15, 0.8, lit));
  float rim = 1.0 - clamp(dot(normal, normalize(cameraPosition - vPlace)), 0.0, 1.0);
  gl_FragColor = vec4(seen + 0.18 * rim * rim, 1.0);
}`;

/** Streaks that a shader draws each on its way, by a number of its own from 0 to 1 and another. */
function streaks(count: number, motion: string, colour: Color) {
  const lane = perQuad(count, 2);
  for (const index of range(0, count - 1)) lane.setXY(index, hashNoise(index, 3), hashNoise(index, 8));
  const uniforms = { time: { value: 0 }, strength: { value: 0 }, colour: { value: colour } };
  // The motion snippet must set at, half_ and vSeen, and may read lane, time and strength. The
  // plane is 1 by 1 around its middle, so position.xy * 2 makes half_ half the streak's width and
  // height.
  const vertexShader = `
uniform float time, strength;
attribute vec2 lane;
varying vec2 vAt;
varying float vSeen;
void main() {
  vAt = uv;
  vec3 at;
  vec2 half_;
  ${motion}
  gl_Position = projectionMatrix * modelViewMatrix * vec4(at + vec3(position.xy * half_ * 2.0, 0.0), 1.0);
}`;
  // The product 4u(1 - u) is 1 in the middle and 0 at the border, so a streak fades out to all
  // four sides; a quarter of the way in it is 0.75.
  const fragmentShader = `
uniform vec3 colour;
varying vec2 vAt;
varying float vSeen;
void main() {
  vec2 edge = vAt * (1.0 - vAt) * 4.0;
  gl_FragColor = vec4(colour, vSeen * edge.x * edge.y);
}`;
  const paint = new ShaderMaterial({ vertexShader, fragmentShader, uniforms, transparent: true, depthWrite: false });
  const shape = quads({ lane }, new Plane() as PlaneGeometry);
  shape.instanceCount = count;
  const mesh = new Mesh(shape, paint);
  // The shader places the quads, so the bounds of the plain geometry don't tell where they appear
  // and culling by them could drop visible streaks.
  mesh.frustumCulled = false;
  mesh.renderOrder = 8;
  return Object.assign(mesh, { time: uniforms.time, strength: uniforms.strength });
}

/** Gusts, and the cloud that washes the board. */
export class Weather extends Group {
  readonly #cloud = new Group();
  readonly #rain = streaks(
    DROPS,
    `float fall = fract(lane.y + time * (1.1 + 0.5 * lane.x));
  at = vec3((lane.x - 0.5) * 1.5 - 0.25 * fall, -0.1 - 4.3 * fall, 0.1 * (lane.y - 0.5));
  half_ = vec2(0.012, 0.11);
  vSeen = 0.85 * strength * smoothstep(1.0, 0.85, fall);`,
    shown('#8fd0ff'),
  );
  /**
   * The sign of strength turns the direction: with wind above 0 a streak runs from x = -4.5 to
   * 4.5, below 0 the other way. The first 0.15 of strength shows nothing, which matches the limit
   * in show.
   */
  readonly #gust = streaks(
    STREAKS,
    `float way = fract(lane.x + abs(time) * (0.5 + 0.4 * lane.y));
  float side = sign(strength);
  at = vec3(side * (way * 9.0 - 4.5), (lane.y - 0.5) * 4.6 + 0.12 * sin(9.0 * way + 6.0 * lane.x), 0.9);
  half_ = vec2(0.75, 0.013);
  vSeen = clamp(abs(strength) - 0.15, 0.0, 0.75) * smoothstep(0.0, 0.15, way) * smoothstep(1.0, 0.85, way);`,
    shown('#ffffff'),
  );

  constructor() {
    super();
    const shapes = PUFFS.map(([x, y, z, size]) => new IcosahedronGeometry(size, 4).translate(x, y, z));
    const paint = new ShaderMaterial({ vertexShader: SURFACE_VERTEX, fragmentShader: CLOUD_FRAGMENT });
    this.#cloud.add(new Mesh(mergeGeometries(shapes), paint), this.#rain);
    this.add(this.#cloud, this.#gust);
  }

  /** `crossed` is the cloud's way over the board, from 0 to 1. */
  show(crossed: number | null, wind: number, t: number): void {
    this.#gust.time.value = t;
    this.#gust.strength.value = wind;
    this.#gust.visible = Math.abs(wind) > 0.15;
    this.#cloud.visible = crossed !== null;
    if (crossed === null) return;
    // Grows over the first ninth of the way and shrinks over the last: 0.05 gives 0.45, and from
    // 1/9 to 8/9 it stays 1. It sets both the cloud's size and the rain's strength.
    const here = clamp(9 * Math.min(crossed, 1 - crossed), 0, 1);
    this.#cloud.position.set((2 * crossed - 1) * 1.25 * R, R + 0.25 + 0.04 * Math.sin(5 * t), 0.75);
    // The 0.001 keeps the scale above 0 at both ends, where the matrix could not be inverted.
    this.#cloud.scale.setScalar(0.001 + 1.25 * here);
    this.#rain.time.value = t;
    this.#rain.strength.value = here;
  }
}
