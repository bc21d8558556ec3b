/*
 * Draws the sea as three flat, transparent discs whose shaders colour each pixel from its place in
 * the world, and adds a fog bank fed by the same uniforms. Game state comes in through `cells`,
 * whose objects others change in place. `update` packs them into a small texture, one texel per
 * cell, which lagoon and fog look up by ring and sector. The other inputs are shared objects too,
 * so changing their contents reaches every material without further calls.
 */
import { CircleGeometry, Color, DataTexture, Group, Mesh, NearestFilter, ShaderMaterial, Vector2 } from 'three';
import { BOARD_ORDER } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { noiseTile, VEINS } from '../../../scene/sea/noise';
import { BORDER_RADIUS, ISLAND_RADIUS, SEA_RADIUS } from '../berth';
import { FogBank } from './fog-bank';

export const OCEAN_RADIUS = 60;

/**
 * Passes on the world position, not the disc's own, so that all discs agree on which cell and
 * which bit of noise lies at a point.
 */
const VERTEX = `
varying vec2 vAt;
void main() {
  vAt = (modelMatrix * vec4(position, 1.0)).xz;
  gl_Position = projectionMatrix * viewMatrix * modelMatrix * vec4(position, 1.0);
}`;

const COMMON = `
uniform sampler2D noise;
uniform float time;
uniform vec3 daylight;
varying vec2 vAt;
${VEINS}`;

/** Which cell a pixel lies in, what is known of it, and how far its borders are. */
const CELLS = `
uniform sampler2D cells;
struct Place { float r; float angle; float sector; float outer; float edge; vec4 known; };
Place placeOf(vec2 at) {
  float r = length(at);
  float turn = atan(at.x, -at.y);
  float s = mod(turn / 0.31415927 + 20.5, 20.0);
  float sector = floor(s);
  float side = fract(s);
  float outer = step(${BORDER_RADIUS.toFixed(2)}, r);
  float edge = min(min(side, 1.0 - side) * r * 0.31416, abs(r - ${BORDER_RADIUS.toFixed(2)}));
  edge = min(edge, min(abs(r - ${ISLAND_RADIUS.toFixed(2)}), abs(r - ${SEA_RADIUS.toFixed(2)})));
  vec4 known = texture2D(cells, vec2((sector + 0.5) / 20.0, outer * 0.5 + 0.25));
  return Place(r, turn, sector, outer, edge, known);
}`;

/**
 * Distance from the centre shapes the reef and the deepening blue, but distance from `eye` the
 * fading, so the horizon moves with the camera. With `fade` at 40 and 60, the ocean is half
 * transparent 50 away; `fade.x` must stay below `fade.y`.
 */
const OCEAN = `${COMMON}
uniform vec2 fade;
uniform vec2 eye;
void main() {
  float r = length(vAt);
  float far = length(vAt - eye);
  vec3 colour = mix(vec3(0.045, 0.47, 0.54), vec3(0.016, 0.33, 0.46), smoothstep(8.0, 18.0, r));
  colour = mix(colour, vec3(0.085, 0.52, 0.58), smoothstep(0.35, 0.95, far / fade.y));
  float cloud = texture2D(noise, vAt * 0.023 + time * 0.004).r;
  colour *= 0.82 + 0.36 * cloud;
  colour += vec3(0.32, 0.5, 0.48) * veins(vAt) * (1.0 - smoothstep(9.0, 26.0, r)) * 0.5;
  float reef = smoothstep(6.2, 6.7, r) * (1.0 - smoothstep(6.9, 8.4 + 1.2 * cloud, r));
  colour = mix(colour, vec3(0.36, 0.80, 0.70), 0.5 * reef);
  vec2 way = normalize(vAt - vec2(0.0, -6.0));
  float glint = pow(max(0.0, dot(way, vec2(0.72, -0.69))), 18.0) * smoothstep(10.0, 26.0, r);
  colour += vec3(1.0, 0.9, 0.7) * glint * smoothstep(0.5, 0.8, texture2D(noise, vAt * vec2(0.11, 0.3) + time * 0.02).r);
  gl_FragColor = vec4(colour * daylight, 1.0 - smoothstep(fade.x, fade.y, far));
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/**
 * Layers are mixed in order, so later ones cover earlier ones. A `hit` of 0.5 gives a `burnt` of
 * about 1 and a `sunk` of 0: glowing embers. At 1 the embers are gone and a red band follows the
 * cell's borders. The alpha reaches 0 at 6.45, the radius of this disc, which hides the straight
 * edges of its mesh.
 */
const LAGOON = `${COMMON}${CELLS}
void main() {
  Place place = placeOf(vAt);
  float r = place.r;
  vec4 known = place.known;
  vec3 colour = mix(vec3(0.012, 0.235, 0.36), vec3(0.028, 0.41, 0.50), place.outer);
  colour *= mod(place.sector, 2.0) < 0.5 ? 0.80 : 1.14;
  colour = mix(colour, vec3(0.02, 0.42, 0.42), 0.6 * (1.0 - smoothstep(0.95, 1.85, r)));
  colour *= 0.86 + 0.28 * texture2D(noise, vAt * 0.06 + time * 0.006).r;
  colour += vec3(0.20, 0.42, 0.42) * veins(vAt * 1.5) * 0.62;
  colour *= mix(0.72, 1.0, smoothstep(0.0, 0.16, place.edge));

  float burnt = min(1.0, 2.0 * known.b);
  colour = mix(colour, colour * vec3(1.5, 0.62, 0.42) + vec3(0.05, 0.012, 0.0), 0.6 * burnt);
  float sunk = smoothstep(0.6, 0.95, known.b);
  float ember = (0.8 + 0.2 * sin(6.0 * time + 2.0 * place.sector)) * (0.55 + 0.45 * smoothstep(0.0, 0.5, place.edge));
  colour = mix(colour, vec3(1.5, 0.3, 0.02) * ember, 0.9 * burnt * (1.0 - sunk));
  colour = mix(colour, vec3(0.95, 0.12, 0.05), 0.9 * sunk * (1.0 - smoothstep(0.03, 0.15, place.edge)));
  float inside = 1.0 - step(6.0, r);
  colour = mix(colour, vec3(1.0, 0.70, 0.06), inside * known.g * (0.42 + 0.16 * sin(5.0 * time)));
  colour += vec3(1.0, 0.95, 0.8) * 0.9 * known.a;

  float lace = texture2D(noise, vec2(place.angle * 2.2, r * 0.35 - time * 0.03)).r;
  float rim = smoothstep(5.72, 6.1, r + 0.42 * (lace - 0.5));
  float shore = 0.8 * (1.0 - smoothstep(0.95, 1.16, r + 0.2 * (lace - 0.5)));
  colour = mix(colour, vec3(0.92, 0.98, 0.98), 0.62 * max(rim * (1.0 - smoothstep(6.2, 6.45, r)), shore));
  gl_FragColor = vec4(colour * daylight, 1.0 - smoothstep(6.25, 6.45, r));
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** Lit by how much thinner the cloud is a little way towards the sun. */
const FOG = `${COMMON}${CELLS}
uniform float sweep;
float cloudAt(vec2 at) {
  vec2 drift = vec2(time * 0.0075, time * 0.004);
  float warp = texture2D(noise, at * 0.04 + drift).r - 0.5;
  return texture2D(noise, at * 0.075 - drift + 0.16 * warp).r * 0.7 + texture2D(noise, at * 0.19 + drift * 2.0).r * 0.3;
}
void main() {
  Place place = placeOf(vAt);
  vec4 known = place.known;
  float f = place.r < 1.0 ? sweep : max(known.r, sweep);
  float cloud = cloudAt(vAt);
  float thick = smoothstep(0.34, 0.62, cloud);
  float light = clamp(0.5 + 4.5 * (cloud - cloudAt(vAt + vec2(0.32, -0.3))), 0.0, 1.0);
  float opacity = f * (0.34 + 0.56 * thick) * mix(0.5, 1.0, smoothstep(0.0, 0.22, place.edge));
  opacity = max(opacity, sweep * (0.6 + 0.38 * thick));
  vec3 colour = mix(vec3(0.42, 0.60, 0.70), vec3(0.98, 0.99, 1.0), 0.25 + 0.4 * thick + 0.45 * light);
  colour = mix(colour, vec3(1.0, 0.72, 0.12), 0.75 * known.g * (0.8 + 0.2 * sin(5.0 * time)));
  opacity = max(opacity, known.g * f * 0.35) * (1.0 - smoothstep(5.85, 6.0, place.r));
  gl_FragColor = vec4(colour * daylight, opacity);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** What every frame knows of a cell, each 0 to 1. */
interface CellLook {
  /**
   * 1 covers the cell, 0 leaves it clear.
   */
  fog: number;
  spot: number;
  /** 0.5 burns; 1 belongs to a ship that has sunk. */
  hit: number;
  flash: number;
}

/** The ocean, the board-shaped lagoon in it and the fog over that. */
export class Waters extends Group {
  /** By cell index: the inner ring by board position, then the outer one. */
  readonly cells: readonly CellLook[] = range(0, 39).map(() => ({ fog: 0, spot: 0, hit: 0, flash: 0 }));
  readonly daylight = new Color(1, 1, 1);
  readonly sweep = { value: 0 };
  /** Where on the water the camera stands, and from where to where the ocean melts into the sky. */
  readonly eye = new Vector2();
  readonly fade = new Vector2(40, 60);
  readonly #time = { value: 0 };
  /**
   * Four bytes a cell: fog, spot, hit and flash as red, green, blue and alpha, the order in which
   * the shaders read `known`.
   */
  readonly #texels = new Uint8Array(40 * 4);
  /**
   * Must come out 20 wide, one row per ring, as the shaders divide by 20 and the 40 texels fill
   * two rows.
   */
  readonly #known = new DataTexture(this.#texels, BOARD_ORDER.length, 2);

  constructor() {
    super();
    // Blending between texels would let one cell's state bleed into its neighbours.
    this.#known.magFilter = this.#known.minFilter = NearestFilter;
    const noise = { value: noiseTile() };
    const shared = { noise, time: this.#time, daylight: { value: this.daylight }, cells: { value: this.#known } };
    const disc = (radius: number, height: number, order: number, fragmentShader: string, more = {}) => {
      const paint = new ShaderMaterial({
        vertexShader: VERTEX,
        fragmentShader,
        uniforms: { ...shared, ...more },
        transparent: true,
        depthWrite: order === 1,
      });
      const mesh = new Mesh(new CircleGeometry(radius, 96).rotateX(-Math.PI / 2).translate(0, height, 0), paint);
      // Fixes the drawing order of the transparent discs: ocean, lagoon, then fog.
      mesh.renderOrder = order;
      this.add(mesh);
    };
    disc(OCEAN_RADIUS, -0.03, 0, OCEAN, { eye: { value: this.eye }, fade: { value: this.fade } });
    disc(6.45, 0, 1, LAGOON);
    disc(SEA_RADIUS, 0.12, 3, FOG, { sweep: this.sweep });
    this.add(new FogBank({ ...shared, sweep: this.sweep }));
  }

  update(t: number): void {
    this.#time.value = t;
    for (let index = 0; index < this.cells.length; index++) {
      const look = this.cells[index];
      if (!look) continue;
      // The byte array cuts off fractions, so 0.5 becomes 127, and wraps round beyond 255: a value
      // of 1.01 would come out as 2 or less. Looks must therefore stay within 0 to 1.
      this.#texels[4 * index] = 255 * look.fog;
      this.#texels[4 * index + 1] = 255 * look.spot;
      this.#texels[4 * index + 2] = 255 * look.hit;
      this.#texels[4 * index + 3] = 255 * look.flash;
    }
    // Without this flag the changed bytes would not be sent to the graphics card again.
    this.#known.needsUpdate = true;
  }
}
