/*
 * Shows the paint of one burst balloon as a glossy blob that flies to the board, grows arms on the
 * way and flattens as it lands. `fly` sets the start and rolls new arms, and `step` works out the
 * whole look from the age alone. A single gush is reused, so a new throw replaces one still in the
 * air.
 */
import { Color, IcosahedronGeometry, Mesh, ShaderMaterial, Vector3, Vector4 } from 'three';
import { at } from '../../../../common/lists';
import { clamp, range } from '../../../../common/numbers';
import { lerp, randomAround, randomIn } from '../../../scene/easing';
import type { Seat } from '../state';
import { COLOURS } from './board';
import { MIRRORED } from './gloss';

const ARMS = 24;
const SINKS_S = 0.16;

/**
 * Each arm raises the sphere where `way` points along it, the narrower the higher `sharp` is.
 * `sharp` lies between 45 and 155 and is drawn from the arm's length, so it needs no data of its
 * own. `slope` sums up how the reach changes over the sphere, which tilts the normals to fit the
 * arms. Normals are divided by `flat_` where places are multiplied, as a squashed surface
 * requires.
 */
const VERTEX = `
uniform vec4 arms[${ARMS}];
uniform float size, spread, depth;
varying vec3 vNormal, vPlace;
void main() {
  vec3 way = normalize(position);
  float reach = 1.0;
  vec3 slope = vec3(0.0);
  for (int k = 0; k < ${ARMS}; k++) {
    float along = max(0.0, dot(way, arms[k].xyz));
    float sharp = 45.0 + 110.0 * fract(arms[k].w * 7.0);
    float arm = spread * arms[k].w * pow(along, sharp);
    reach += arm;
    slope += arm * sharp / max(0.01, along) * (arms[k].xyz - along * way);
  }
  vec3 flat_ = vec3(1.0, 1.0, depth);
  vNormal = normalize(mat3(modelMatrix) * ((way * reach - slope) / flat_));
  vec4 place = modelMatrix * vec4(way * reach * size * flat_, 1.0);
  vPlace = place.xyz;
  gl_Position = projectionMatrix * viewMatrix * place;
}`;

const FRAGMENT = `
uniform vec3 colour;
varying vec3 vNormal, vPlace;
${MIRRORED}
void main() {
  vec3 normal = normalize(vNormal), eye = normalize(cameraPosition - vPlace);
  float lit = 0.5 + 0.5 * dot(normal, normalize(vec3(-0.45, 0.75, 0.5)));
  vec3 paint = colour * mix(0.5, 1.1, lit) + 0.1 * lit;
  gl_FragColor = vec4(paint + 1.4 * sheen(normal, eye) * mirrored(reflect(-eye, normal)), 1.0);
}`;

interface Throw {
  from: Vector3;
  seat: Seat;
  /** Of the splat that it becomes. */
  radius: number;
  flightS: number;
}

/** The paint of a burst balloon, which keeps together on its way to the board. */
export class Gush extends Mesh<IcosahedronGeometry, ShaderMaterial> {
  readonly #arms = range(1, ARMS).map(() => new Vector4());
  readonly #size = { value: 0 };
  readonly #spread = { value: 0 };
  readonly #depth = { value: 1 };
  readonly #colour = { value: new Color() };
  readonly #from = new Vector3();
  #radius = 0;
  #flightS = 1;
  /**
   * Infinity means at rest: both fractions in `step` then come out as 1, which hides the mesh, and
   * adding time changes nothing.
   */
  #age = Number.POSITIVE_INFINITY;

  constructor() {
    super(new IcosahedronGeometry(1, 30), new ShaderMaterial({ vertexShader: VERTEX, fragmentShader: FRAGMENT }));
    Object.assign(this.material.uniforms, {
      arms: { value: this.#arms },
      size: this.#size,
      spread: this.#spread,
      depth: this.#depth,
      colour: this.#colour,
    });
    // The shader moves the vertices beyond the geometry's own bounds, so culling by those bounds
    // could drop a gush still in view.
    this.frustumCulled = false;
  }

  fly({ from, seat, radius, flightS }: Throw): void {
    // Copied because the scene passes a vector that it soon overwrites.
    this.#from.copy(from);
    this.#radius = radius;
    this.#flightS = flightS;
    this.#age = 0;
    this.#colour.value = at(COLOURS, seat);
    this.#arms.forEach((arm, index) => {
      // One arm to each 15 degrees, shifted at random so that they don't look evenly spaced.
      const around = ((index + randomAround(0.7)) / ARMS) * 2 * Math.PI;
      const out = randomIn(-0.1, 0.75);
      // Keeps the direction at length 1, as the shader's dot product needs: `out` of 0.6 gives 0.8
      // across.
      const across = Math.sqrt(1 - out * out);
      arm.set(across * Math.cos(around), across * Math.sin(around), out, randomIn(0.3, 1.7));
    });
  }

  stop(): void {
    this.#age = Number.POSITIVE_INFINITY;
  }

  /** In real time, as the paint itself flies. */
  step(dt: number): void {
    this.#age += dt;
    const flown = clamp(this.#age / this.#flightS, 0, 1);
    // Sinking starts once the flight is over. With a flight of 0.13 s, an age of 0.21 s gives
    // `flown` 1 and `sunk` 0.5, so the size is 0.85 of its full value and the depth 0.26.
    const sunk = clamp((this.#age - this.#flightS) / SINKS_S, 0, 1);
    this.visible = sunk < 1;
    this.position.copy(this.#from).setZ(lerp(this.#from.z, 0.03, flown));
    this.#size.value = lerp(0.17, 0.5 * this.#radius, flown) * (1 - 0.3 * sunk);
    this.#spread.value = flown;
    // The last 0.01 keeps the depth above zero, since the vertex shader divides by it.
    this.#depth.value = lerp(1, 0.5, flown) * (1 - sunk) + 0.01;
  }
}
