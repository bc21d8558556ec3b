/*
 * Draws the balloons as instances of two shapes, a turned body and a string, with one mesh for
 * each. Every frame goes through `begin`, then `hang` for each balloon, then `end`, which sets how
 * many are drawn and sends the data. Both shapes share the same three attributes, so a body and
 * its string can't drift apart. Tilt, burst and waving are worked out in the shaders from those
 * few numbers.
 */
import { Group, LatheGeometry, Mesh, PlaneGeometry, ShaderMaterial, Vector2 } from 'three';
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { perQuad, quads } from '../../../scene/quads';
import type { Balloon } from '../sky';
import { COLOURS, colourIndex } from './board';
import { MIRRORED } from './gloss';

const MOST = 40;
const RADIUS = 0.235;

/** From the top down to the knot, in balloon radii. */
const OUTLINE = [
  ...range(0, 26).map((step) => {
    // Stops at 0.93 π, short of the bottom, to leave an opening for the neck. The two height
    // factors meet without a step, as the cosine is 0 where they change. Below that the taper
    // narrows the body: a cosine of -0.5 gives 0.95 of the width.
    const angle = (step / 26) * 0.93 * Math.PI;
    const taper = 1 - 0.2 * Math.max(0, -Math.cos(angle)) ** 2;
    return new Vector2(Math.sin(angle) * taper, Math.cos(angle) * (angle < Math.PI / 2 ? 1.08 : 1.24));
  }),
  new Vector2(0.075, -1.26),
  new Vector2(0.05, -1.29),
  new Vector2(0.13, -1.42),
  new Vector2(0.1, -1.44),
  new Vector2(0, -1.4),
].reverse();

// Each balloon has its place and size, its colour and whether it is of gold, and its tilt, age and burst.
const HANG = `
attribute vec4 place, skin, pose;
vec2 tilted(vec2 at) {
  return vec2(at.x * cos(pose.x) - at.y * sin(pose.x), at.x * sin(pose.x) + at.y * cos(pose.x));
}`;

/**
 * The burst swells the body by up to 35 % about its centre. `vBody` keeps the unswollen position,
 * so the tear pattern stays fixed to the skin.
 */
const BODY_VERTEX = `
${HANG}
varying vec3 vNormal, vPlace, vBody;
varying vec4 vSkin;
varying float vBurst;
void main() {
  vSkin = skin;
  vBurst = pose.z;
  vBody = position;
  vec3 body = position * (1.0 + 0.35 * pose.z);
  vNormal = normalize(mat3(modelMatrix) * vec3(tilted(normal.xy), normal.z));
  vec4 world = modelMatrix * vec4(place.xyz + place.w * vec3(tilted(body.xy), body.z), 1.0);
  vPlace = world.xyz;
  gl_Position = projectionMatrix * viewMatrix * world;
}`;

/**
 * The pattern lies between 0 and 1 and is cut away below 1.1 times the burst: at 0.5 all under
 * 0.55 is gone, at 1 the whole skin. The skin's alpha isn't opacity but chooses between rubber and
 * gold.
 */
const BODY_FRAGMENT = `
varying vec3 vNormal, vPlace, vBody;
varying vec4 vSkin;
varying float vBurst;
${MIRRORED}
void main() {
  if (vBurst > 0.0) {
    float tear = sin(9.0 * vBody.x + 4.0 * vBody.y) * sin(8.0 * vBody.y - 3.0 * vBody.z) * 0.5 + 0.5;
    if (tear < vBurst * 1.1) discard;
  }
  vec3 normal = normalize(vNormal), eye = normalize(cameraPosition - vPlace);
  float facing = clamp(dot(normal, eye), 0.0, 1.0);
  vec3 colour = vSkin.rgb;
  float lit = 0.5 + 0.5 * dot(normal, normalize(vec3(-0.45, 0.75, 0.5)));
  // Light falls through the skin and gathers at its far side.
  float through = pow(clamp(dot(normal, normalize(vec3(0.5, -0.72, 0.42))), 0.0, 1.0), 3.0);
  vec3 latex = colour * mix(0.42, 1.06, lit) + (colour * 0.55 + 0.12) * through;
  latex = mix(latex, colour * colour * 0.75, 0.55 * pow(1.0 - facing, 2.5));
  vec3 mirror = mirrored(reflect(-eye, normal));
  vec3 rubber = latex + sheen(normal, eye) * 1.25 * mirror;
  vec3 gold = colour * (0.3 + 0.5 * lit) + colour * min(mirror, vec3(3.0)) * 0.42 + vec3(0.3, 0.16, 0.0) * (1.0 - facing);
  gl_FragColor = vec4(mix(rubber, gold, vSkin.a), 1.0);
}`;

/**
 * The string hangs from (0, -1.4), where the outline ends, and its wave and drift are 0 there, so
 * it stays tied to the knot. Its width is added in view space, which keeps it turned to the
 * camera. A burst sets `vDown` to 2, and the fragment shader drops anything above 1.5.
 */
const STRING_VERTEX = `
${HANG}
uniform float wind;
varying float vDown;
varying float vSide;
void main() {
  float down = 0.5 - position.y;
  vDown = pose.z > 0.0 ? 2.0 : down;
  vSide = position.x;
  float wave = 0.16 * down * sin(7.0 * down - 2.6 * pose.y) + 0.9 * wind * down * down;
  vec2 knot = tilted(vec2(0.0, -1.4));
  vec2 at = knot + vec2(wave - 0.5 * pose.x * down, -2.3 * down);
  vec4 seen = modelViewMatrix * vec4(place.xyz + place.w * vec3(at, 0.0), 1.0);
  seen.x += position.x * 0.02;
  gl_Position = projectionMatrix * seen;
}`;

const STRING_FRAGMENT = `
varying float vDown;
varying float vSide;
void main() {
  if (vDown > 1.5) discard;
  gl_FragColor = vec4(vec3(1.0, 0.97, 0.93) * (0.82 + 0.36 * vSide), 0.95 * (1.0 - smoothstep(0.8, 1.0, vDown)));
}`;

/** Glossy balloons on their strings, drawn in two calls. */
export class Balloons extends Group {
  readonly #place = perQuad(MOST, 4);
  readonly #skin = perQuad(MOST, 4);
  readonly #pose = perQuad(MOST, 4);
  /**
   * The string material holds this very object, so a new `value` reaches the shader; replacing the
   * object would not.
   */
  readonly #wind = { value: 0 };
  readonly #shapes;
  #count = 0;

  constructor() {
    super();
    const own = { place: this.#place, skin: this.#skin, pose: this.#pose };
    const shape = new LatheGeometry(OUTLINE, 28);
    // The body shader needs the lathe's normals for its light; the strings do without.
    const bodies = quads(own, shape).setAttribute('normal', shape.getAttribute('normal'));
    const strings = quads(own, new PlaneGeometry(1, 1, 1, 14));
    this.#shapes = [bodies, strings];
    const skins = new ShaderMaterial({ vertexShader: BODY_VERTEX, fragmentShader: BODY_FRAGMENT });
    const twine = new ShaderMaterial({
      vertexShader: STRING_VERTEX,
      fragmentShader: STRING_FRAGMENT,
      uniforms: { wind: this.#wind },
      transparent: true,
      depthWrite: false,
    });
    for (const part of [new Mesh(bodies, skins), new Mesh(strings, twine)]) {
      // The shaders move the instances away from the base shape, so culling by that shape's bounds
      // could hide balloons in view.
      part.frustumCulled = false;
      this.add(part);
    }
  }

  begin(wind: number): void {
    this.#wind.value = wind;
    this.#count = 0;
  }

  /** `burst` runs from 0 to 1 as it tears apart. */
  hang({ owner, size, sway }: Balloon, x: number, y: number, z: number, burst = 0): void {
    // The buffers have room for 40; further balloons are left out for this frame.
    if (this.#count >= MOST) return;
    const { r, g, b } = at(COLOURS, colourIndex(owner));
    this.#place.setXYZW(this.#count, x, y, z, RADIUS * size);
    this.#skin.setXYZW(this.#count, r, g, b, owner === 'gold' ? 1 : 0);
    // The count goes up only in this last write, as all three attributes must fill the same slot.
    // The sway tilts by at most 0.09 radians either way, and wind adds a steady lean.
    this.#pose.setXYZW(this.#count++, 0.09 * Math.sin(1.3 * sway) - 0.3 * this.#wind.value, sway, burst, 0);
  }

  end(): void {
    // Slots past the count keep old balloons, which this limit leaves undrawn.
    for (const shape of this.#shapes) shape.instanceCount = this.#count;
    for (const attribute of [this.#place, this.#skin, this.#pose]) attribute.needsUpdate = true;
  }
}
