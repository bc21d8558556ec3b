/*
 * Draws the board as a round sea inside the rim and the open swell about it, each with its own
 * shader. show writes the boats into a small texture with one texel for each bed, and the board's
 * shader finds the bed under a pixel and looks up its colour there. Both materials hold the
 * caller's own uniform objects, so a new value for time, flash or haze reaches the two of them
 * without a call here.
 */
import {
  CircleGeometry,
  Color,
  DataTexture,
  Group,
  Mesh,
  NearestFilter,
  RingGeometry,
  ShaderMaterial,
  type DataTexture as Tile,
  Vector3,
} from 'three';
import { BOARD_ORDER } from '../../../../common/board';
import { VEINS } from '../../../scene/sea/noise';
import { BODY_VERTEX } from '../../../scene/vertices';
import { afloat } from '../fleet';
import { SIDES } from '../look';
import type { Boat, Seat } from '../state';
import { RIM, SEA_RADIUS } from './layout';

const OCEAN_RADIUS = 150;
/** Each boat's beds from the inner single to the double. */
const BEDS = { IS: [0], T: [1], OS: [2], D: [3], ALL: [0, 1, 2, 3] } as const;

/**
 * Common to both fragment shaders. chop gives the slope of two layers of noise that drift across
 * each other, from the difference between a place and its neighbours 0.02 away; the shaders bend
 * their normals with it.
 */
const SHARED = `
uniform sampler2D noise;
uniform float time;
uniform float flash;
uniform vec3 haze;
varying vec3 vAt;
${VEINS}
vec2 chop(vec2 at) {
  vec2 a = at * 0.16 + vec2(time * 0.03, time * 0.012);
  vec2 b = at * 0.37 - vec2(time * 0.021, -time * 0.033);
  float e = 0.02;
  float here = texture2D(noise, a).r + 0.5 * texture2D(noise, b).r;
  return vec2(
    texture2D(noise, a + vec2(e, 0.0)).r + 0.5 * texture2D(noise, b + vec2(e, 0.0)).r - here,
    texture2D(noise, a + vec2(0.0, e)).r + 0.5 * texture2D(noise, b + vec2(0.0, e)).r - here
  );
}`;

/**
 * Turns a place into millimetres and then into a bed: 3 units from the centre are 102 mm, inside
 * 99 to 107, so ring 1. Wedges are 18 degrees wide, and the half in 20.5 centres wedge 0 on the
 * far side, towards -z. A texel's red tells the owner, green a boat afloat and blue one that is
 * sunk, which darkens the water. The pulse is multiplied by the difference between owner and turn,
 * so it shows only on boats of the seat that isn't throwing.
 */
const BOARD = `${SHARED}
uniform sampler2D zones;
uniform vec3 sides[2];
uniform float turn;
void main() {
  vec2 slope = chop(vAt.xz);
  vec2 at = vAt.xz + 0.1 * slope;
  float mm = length(at) * ${(170 / SEA_RADIUS).toFixed(3)};
  float wedge = mod(atan(at.x, -at.y) / 0.31415927 + 20.5, 20.0);
  float part = fract(wedge);
  float ring = mm < 99.0 ? 0.0 : mm < 107.0 ? 1.0 : mm < 162.0 ? 2.0 : 3.0;
  vec4 zone = texture2D(zones, vec2((floor(wedge) + 0.5) / 20.0, (ring + 0.5) / 4.0));

  vec3 colour = mod(floor(wedge), 2.0) < 0.5 ? vec3(0.004, 0.085, 0.125) : vec3(0.008, 0.15, 0.19);
  if (ring == 1.0 || ring == 3.0) colour = colour * 1.5 + vec3(0.0, 0.03, 0.03);
  float owner = step(0.5, zone.r);
  vec3 side = mix(sides[0], sides[1], owner);
  float hunted = abs(owner - turn);
  float pulse = 0.5 + 0.5 * sin(time * 2.6 - mm * 0.03);
  colour = mix(colour, side * (ring == 1.0 || ring == 3.0 ? 1.25 : 0.62), zone.g * ((ring == 1.0 || ring == 3.0 ? 0.78 : 0.52) + 0.16 * hunted * pulse));
  colour = mix(colour, vec3(0.006, 0.012, 0.016), 0.78 * zone.b);

  float light = veins(vAt.xz * 1.3);
  colour += (vec3(0.05, 0.2, 0.2) + 0.2 * colour) * light * light * (1.0 - 0.6 * zone.b);
  colour *= 1.0 + 4.0 * slope.y;
  vec3 normal = normalize(vec3(-1.6 * slope.x, 1.0, -1.6 * slope.y));
  vec3 look = normalize(vAt - cameraPosition);
  vec3 mirrored = reflect(look, normal);
  float sheen = pow(1.0 - max(0.0, dot(-look, normal)), 3.0);
  colour += sheen * mix(vec3(0.05, 0.15, 0.2), vec3(0.6, 0.3, 0.14), smoothstep(0.2, 1.0, -mirrored.z)) * 0.34;
  colour += pow(max(0.0, dot(mirrored, normalize(vec3(-0.35, 0.75, 0.5)))), 60.0) * vec3(0.9, 0.85, 0.7) * 0.5;

  float across = min(part, 1.0 - part) * mm * 0.31416;
  float along = min(min(abs(mm - 99.0), abs(mm - 107.0)), min(abs(mm - 162.0), abs(mm - 15.9)));
  float line = 1.0 - smoothstep(0.35, 1.15, min(across, along));
  colour = mix(colour, vec3(0.62, 0.85, 0.8), line * (0.34 + 0.3 * light));
  float lace = texture2D(noise, vec2(atan(at.x, -at.y) * 1.9, mm * 0.02 - time * 0.03)).r;
  float shore = smoothstep(165.5, 169.5, mm + 5.0 * (lace - 0.5)) + 1.0 - smoothstep(18.5, 22.0, mm + 7.0 * (lace - 0.5));
  colour = mix(colour, vec3(0.75, 0.9, 0.88), 0.55 * clamp(shore, 0.0, 1.0));
  gl_FragColor = vec4(colour * (1.0 + 0.5 * flash), 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** Long swells that calm down towards the board. Each wave: its way, length and height. */
const OCEAN_VERTEX = `
uniform float time;
varying vec3 vAt;
varying vec3 vSlope;
void wave(vec2 at, vec2 way, float length, float high, inout float y, inout vec2 slope) {
  float k = 6.2832 / length;
  float phase = k * dot(way, at) - sqrt(9.8 * k) * 0.55 * time;
  float crest = 0.5 + 0.5 * sin(phase);
  y += high * (crest * crest * 2.0 - 0.75);
  slope += way * high * 2.0 * crest * cos(phase) * k;
}
void main() {
  vec3 at = position;
  vec2 slope = vec2(0.0);
  float y = 0.0;
  wave(at.xz, normalize(vec2(0.5, 1.0)), 9.0, 0.34, y, slope);
  wave(at.xz, normalize(vec2(-0.8, 0.6)), 5.6, 0.17, y, slope);
  wave(at.xz, normalize(vec2(0.15, 1.0)), 17.0, 0.5, y, slope);
  wave(at.xz, normalize(vec2(0.9, 0.3)), 3.4, 0.08, y, slope);
  float free = smoothstep(6.0, 15.0, length(at.xz));
  float calm = 0.05 + 0.95 * free;
  calm *= 1.0 - 0.85 * smoothstep(40.0, 110.0, length(at.xz));
  at.y += y * calm - 0.06;
  vSlope = vec3(slope * calm, y);
  vAt = at;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(at, 1.0);
}`;

/**
 * vSlope brings the slope in x and y and the wave's height in z, which picks the colour and the
 * foam on the crests. From 26 to 120 units away the sea fades into the haze, so its edge at 150
 * can't be seen.
 */
const OCEAN = `${SHARED}
varying vec3 vSlope;
void main() {
  float far = distance(vAt, cameraPosition);
  vec2 slope = vSlope.xy + 2.6 * chop(vAt.xz) / (1.0 + 0.03 * far);
  vec3 normal = normalize(vec3(-slope.x, 1.0, -slope.y));
  vec3 look = normalize(vAt - cameraPosition);
  vec3 mirrored = reflect(look, normal);
  float facing = max(0.0, dot(-look, normal));
  vec3 colour = mix(vec3(0.004, 0.045, 0.075), vec3(0.012, 0.17, 0.19), smoothstep(-0.6, 0.9, vSlope.z));
  vec3 sky = mix(haze, vec3(0.035, 0.055, 0.085), smoothstep(0.02, 0.4, mirrored.y));
  colour = mix(colour, sky, 0.05 + 0.75 * pow(1.0 - facing, 3.5));
  vec3 low = normalize(vec3(0.0, 0.13, -1.0));
  colour += vec3(1.0, 0.5, 0.16) * (pow(max(0.0, dot(mirrored, low)), 24.0) * 0.8);
  float foam = smoothstep(0.38, 0.95, vSlope.z + 0.9 * texture2D(noise, vAt.xz * 0.09 + time * 0.006).r - 0.35);
  colour = mix(colour, vec3(0.55, 0.7, 0.72), 0.75 * foam * veins(vAt.xz * 1.5));
  float rim = length(vAt.xz);
  float lace = texture2D(noise, vec2(atan(vAt.x, vAt.z) * 2.2, rim * 0.3 - time * 0.05)).r;
  colour = mix(colour, vec3(0.72, 0.85, 0.85), 0.7 * (1.0 - smoothstep(${RIM.outer.toFixed(2)}, ${(RIM.outer + 0.75).toFixed(2)}, rim + 0.9 * (lace - 0.5))));
  colour *= 1.0 + 0.6 * flash;
  colour = mix(colour, haze * (1.0 + 0.4 * flash), smoothstep(26.0, 120.0, far));
  gl_FragColor = vec4(colour, 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** The board as a round sea, and the stormy one about it. */
export class Water extends Group {
  /**
   * Four bytes for each bed: a column for each number in the board's order, and a row for each of
   * the four rings, as the shader reads them.
   */
  readonly #zones = new Uint8Array(BOARD_ORDER.length * 4 * 4);
  /**
   * Reads the array above directly, so show changes the bytes in place and makes no new texture.
   */
  readonly #picture = new DataTexture(this.#zones, BOARD_ORDER.length, 4);
  readonly #turn = { value: 0 };

  constructor(shared: {
    noise: { value: Tile };
    time: { value: number };
    flash: { value: number };
    haze: { value: Color };
  }) {
    super();
    // A bed must get exactly its own texel; smoothing would mix it with the beds beside it.
    this.#picture.magFilter = this.#picture.minFilter = NearestFilter;
    // In the order of the seats, as the shader picks a colour by the owner's number.
    const sides = { value: SIDES.map(({ colour }) => new Color(colour)) };
    const board = new ShaderMaterial({
      vertexShader: BODY_VERTEX,
      fragmentShader: BOARD,
      uniforms: { ...shared, sides, turn: this.#turn, zones: { value: this.#picture } },
    });
    const ocean = new ShaderMaterial({ vertexShader: OCEAN_VERTEX, fragmentShader: OCEAN, uniforms: shared });
    // A flat ring of radius 1, which the loop below stretches. The tiny hole keeps corners off the
    // centre, where they would have no direction to be stretched in.
    const swell = new RingGeometry(0.001, 1, 150, 70).rotateX(-Math.PI / 2);
    const corners = swell.getAttribute('position');
    const corner = new Vector3();
    // Finest where the waves are near enough to be seen.
    for (let index = 0; index < corners.count; index++) {
      corner.fromBufferAttribute(corners, index);
      const share = corner.length();
      // The power crowds the rings towards the board: a corner halfway out, at 0.5, lands only
      // about 30 units from the centre. The innermost start 0.1 inside the rim's outer edge, so no
      // gap opens between wood and water.
      corner.setLength(RIM.outer - 0.1 + (OCEAN_RADIUS - RIM.outer) * share ** 2.6);
      corners.setXYZ(index, corner.x, 0, corner.z);
    }
    const sea = new Mesh(swell, ocean);
    // The waves are raised in the shader, where three's bounds don't see them, and the sea
    // surrounds the board anyway.
    sea.frustumCulled = false;
    // A little wider than the rim's inner radius, so that its edge is hidden under the wood.
    this.add(new Mesh(new CircleGeometry(RIM.inner + 0.05, 80).rotateX(-Math.PI / 2), board), sea);
  }

  /** Colours every boat's water, brighter where the seat that throws can do harm. */
  show(ships: readonly Boat[], turn: Seat): void {
    this.#turn.value = turn;
    // Starts from empty water, or beds of an earlier state would stay coloured after an undo.
    this.#zones.fill(0);
    for (const boat of ships) {
      const up = afloat(boat);
      for (const number of boat.nums) {
        for (const row of BEDS[boat.ring]) {
          // Four bytes a texel, row by row: the treble of the third number on the board starts at
          // 4 * (20 + 2) = 88. The number has to be in BOARD_ORDER, as the -1 for an unknown one
          // would point at the texel before the row.
          const texel = 4 * (row * BOARD_ORDER.length + BOARD_ORDER.indexOf(number));
          // Green and blue exclude each other, so a boat's bed is either coloured or darkened.
          // Where two boats share a bed, the later one in the list wins.
          this.#zones.set([255 * boat.owner, up ? 255 : 0, up ? 0 : 255, 255], texel);
        }
      }
    }
    // three uploads the changed bytes only when told to; without this the board would keep its
    // former colours.
    this.#picture.needsUpdate = true;
  }
}
