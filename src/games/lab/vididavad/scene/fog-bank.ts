/*
 * Draws every heap of fog as one instanced mesh of quads that face the camera. The places are
 * worked out and sorted once, when the module loads, and packed into two attributes that then stay
 * as they are. Whatever changes arrives through the uniforms: the vertex shader looks up its cell
 * in the `cells` picture to learn how thick and how tinted the heap is, and the fragment shader
 * shapes a lumpy cloud from that.
 */
import { InstancedBufferAttribute, type InstancedBufferGeometry, type IUniform, Mesh, ShaderMaterial } from 'three';
import { BED_RADIANS, pointAt } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { hashNoise } from '../../../scene/easing';
import { quads } from '../../../scene/quads';
import { LANE } from '../berth';

/** Heaps of cloud on each cell: their distance from the middle, their place across the bed and their size. */
const HEAPS = [
  { zone: 1, radius: LANE.O - 0.72, across: 0, size: 1.35 },
  { zone: 1, radius: LANE.O + 0.05, across: -0.27, size: 1.35 },
  { zone: 1, radius: LANE.O + 0.2, across: 0.27, size: 1.35 },
  { zone: 1, radius: LANE.O + 0.85, across: 0.02, size: 1.45 },
  { zone: 0, radius: LANE.I - 0.45, across: 0, size: 0.7 },
  { zone: 0, radius: LANE.I + 0.12, across: -0.14, size: 0.88 },
  { zone: 0, radius: LANE.I + 0.62, across: 0.12, size: 1.0 },
];

/**
 * `f` is the cell's own fog or the sweep, whichever is thicker, so a sweep covers cleared cells
 * too. As it falls, a heap rises and swells: at 0.5 it stands 0.25 higher and is 1.15 times as
 * large. Below 0.02 the quad shrinks to nothing.
 */
const VERTEX = `
uniform sampler2D cells;
uniform float time;
uniform float sweep;
attribute vec4 place;
attribute vec3 cell;
varying vec2 vAt;
varying vec3 vLook;
void main() {
  vAt = position.xy * 2.0;
  vec4 known = texture2D(cells, cell.xy);
  float f = max(known.r, sweep);
  vLook = vec3(f, known.g, cell.z);
  vec3 at = place.xyz;
  at.x += 0.09 * sin(time * 0.5 + cell.z * 2.0);
  at.z += 0.07 * cos(time * 0.4 + cell.z * 3.0);
  at.y += 0.05 * sin(time * 0.7 + cell.z) + 0.5 * (1.0 - f);
  float size = f < 0.02 ? 0.0 : place.w * (0.8 + 0.2 * f + 0.5 * (1.0 - f));
  gl_Position = projectionMatrix * (modelViewMatrix * vec4(at, 1.0) + vec4(position.x * size, position.y * size * 0.72, 0.0, 0.0));
}`;

const FRAGMENT = `
uniform sampler2D noise;
uniform vec3 daylight;
uniform float time;
varying vec2 vAt;
varying vec3 vLook;
void main() {
  vec2 drift = vec2(vLook.z * 0.37, vLook.z * 0.53) + time * 0.008;
  float lumps = texture2D(noise, vAt * 0.16 + drift).r;
  float r = length(vAt) + 0.75 * (lumps - 0.5);
  float body = 1.0 - smoothstep(0.28, 0.9, r);
  float lit = clamp(0.62 + 0.42 * vAt.y + 0.25 * vAt.x + 1.1 * (lumps - 0.5), 0.0, 1.0);
  vec3 colour = mix(vec3(0.46, 0.62, 0.74), vec3(1.0), lit);
  colour = mix(colour, vec3(1.0, 0.66, 0.05), 0.88 * vLook.y);
  gl_FragColor = vec4(colour * daylight, body * 0.85 * vLook.x);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** From the far side to the near one, so that each heap covers those behind it. */
const PLACED = range(0, 19)
  .flatMap((position) => HEAPS.map((heap, index) => ({ ...heap, position, luck: hashNoise(position, index) })))
  .map((heap) => {
    const { x, y } = pointAt(heap.radius, (heap.position + heap.across) * BED_RADIANS);
    return { ...heap, x, z: -y };
  })
  .sort((a, b) => a.z - b.z);

/**
 * Both attributes must keep the order of `PLACED`, because instance n takes row n of each.
 */
const rows = (floats: number, row: (heap: (typeof PLACED)[number]) => number[]) =>
  new InstancedBufferAttribute(new Float32Array(PLACED.flatMap(row)), floats);

/** The clouds that stand on cells where nobody has fired. They read the cells' own picture, so they cost no script. */
export class FogBank extends Mesh<InstancedBufferGeometry, ShaderMaterial> {
  constructor(uniforms: Record<string, IUniform>) {
    const place = rows(4, ({ x, z, size, luck }) => [x, 0.2 + 0.12 * size + 0.1 * luck, z, size * (0.9 + 0.25 * luck)]);
    // Aims at the middle of a texel among 20 columns and two rows: position 3 in zone 1 reads at
    // (0.175, 0.75).
    const cell = rows(3, ({ position, zone, luck }) => [(position + 0.5) / 20, 0.25 + 0.5 * zone, 6 * luck]);
    const shaders = { vertexShader: VERTEX, fragmentShader: FRAGMENT, uniforms };
    super(quads({ place, cell }), new ShaderMaterial({ ...shaders, transparent: true, depthWrite: false }));
    this.geometry.instanceCount = PLACED.length;
    // The shader places the instances, so the geometry's own bounds say nothing about where the
    // fog is.
    this.frustumCulled = false;
    this.renderOrder = 4;
  }
}
