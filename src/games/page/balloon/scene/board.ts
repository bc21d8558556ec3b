/*
 * Paints the dartboard with one fragment shader on a flat square: the dry fields, the wet paint on
 * them, the wires, the ring of numbers and the balloons' shadows. The paint arrives as a texture
 * given to the constructor. Callers set the rest through `light`, `shade` and `shadows`, which
 * change objects that the shader's uniforms already hold, so nothing has to be handed over again.
 * For each frame the shadows are written by index from 0, and then their number is set.
 */
import { type CanvasTexture, Color, Group, Mesh, PlaneGeometry, ShaderMaterial, type Texture, Vector4 } from 'three';
import { angleOf, BOARD_ORDER, pointAt, REGULATION_MM } from '../../../../common/board';
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { heavyText, tex } from '../../../scene/painting';
import { GOLD, SIDES } from '../look';
import { type Balloon, UNIT } from '../sky';
import { MIRRORED } from './gloss';

/** The board's radius in the scene, and that of its rim. */
export const R = REGULATION_MM.double / UNIT;
/**
 * Half the side of the square that carries the board. The shader fades to transparent at this
 * radius, which makes the square round.
 */
export const RIM = 1.3 * R;
/** More balloons than this at a time throw no shadow. */
const MOST_SHADOWS = 18;
const { bull, outerBull, innerSingle, treble, outerSingle } = REGULATION_MM;
const DIGITS_PX = 1024;

/**
 * `vAt` stays in the board's own plane, where fields and paint are looked up, while `vPlace` and
 * `vTurn` are in the world, so that reflections shift when the board is turned.
 */
const VERTEX = `
varying vec2 vAt;
varying vec3 vPlace;
varying mat3 vTurn;
void main() {
  vAt = position.xy;
  vec4 place = modelMatrix * vec4(position, 1.0);
  vPlace = place.xyz;
  vTurn = mat3(modelMatrix);
  gl_Position = projectionMatrix * viewMatrix * place;
}`;

/**
 * Writes millimetres as a GLSL number in scene units. The fixed decimals also ensure a decimal
 * point, without which GLSL would read a whole number as an int.
 */
const mm = (radius: number): string => (radius / UNIT).toFixed(5);

/**
 * `turn` counts steps of 18 degrees clockwise from the top, plus a half so that slot 0 lies
 * astride the top: 18 degrees to the left gives -1 + 0.5, floored to -1, which `mod` makes 19. Red
 * and green of the film tell whose paint lies at a point, blue and alpha feed its thickness, and
 * differences of thickness across STEP give the slope that is lit. `fine` is about one pixel's
 * width, for smooth edges. Shadows are laid on after wires and numbers, so they darken those too,
 * but before the reflections, which stay bright.
 */
const FRAGMENT = `
uniform sampler2D film, digits;
uniform vec3 colours[3], tints[20];
uniform vec4 hung[${MOST_SHADOWS}];
uniform int count;
varying vec2 vAt;
varying vec3 vPlace;
varying mat3 vTurn;
${MIRRORED}
const float R = ${mm(REGULATION_MM.double)};

float thick(vec4 paint) {
  float near = smoothstep(0.3, 1.0, max(paint.r, paint.g));
  float wide = smoothstep(0.15, 1.0, max(paint.b, paint.a));
  return 0.35 * near + 0.65 * sqrt(wide) * near;
}
vec4 paintAt(vec2 at) { return texture2D(film, vec2(at.x, -at.y) / (2.0 * R) + 0.5); }

void main() {
  float far = length(vAt);
  float turn = atan(vAt.x, vAt.y) / ${(Math.PI / 10).toFixed(6)} + 0.5;
  float slot = mod(floor(turn), 20.0);
  bool dark = mod(slot, 2.0) < 0.5;
  float fine = fwidth(far);

  // Dry board
  vec3 seen = dark ? vec3(0.945, 0.92, 0.97) : vec3(1.0, 0.99, 0.975);
  bool scores = (far > ${mm(innerSingle)} && far < ${mm(treble)}) || far > ${mm(outerSingle)};
  if (scores) seen = dark ? vec3(0.83, 0.79, 0.9) : vec3(0.76, 0.71, 0.85);
  if (far < ${mm(outerBull)}) seen = far < ${mm(bull)} ? vec3(0.42, 0.7, 0.96) : vec3(0.72, 0.87, 0.99);
  vec3 normal = vec3(0.0, 0.0, 1.0);
  float gloss = 0.25, wetLight = 0.0;

  // Wet paint
  vec4 paint = paintAt(vAt);
  float there = smoothstep(0.38, 0.62, paint.r + paint.g) * step(far, R);
  float green = smoothstep(-0.12, 0.12, paint.g - paint.r);
  float around = max(paint.b, paint.a);
  seen *= 1.0 - 0.3 * smoothstep(0.05, 0.5, around);
  if (there > 0.0) {
    const float STEP = 0.011;
    float height = thick(paint);
    vec2 slope = vec2(thick(paintAt(vAt + vec2(STEP, 0.0))) - thick(paintAt(vAt - vec2(STEP, 0.0))),
      thick(paintAt(vAt + vec2(0.0, STEP))) - thick(paintAt(vAt - vec2(0.0, STEP))));
    vec2 ripple = vec2(sin(5.1 * vAt.x + 3.7 * vAt.y) + 0.6 * sin(9.7 * vAt.y - 4.0 * vAt.x),
      cos(4.3 * vAt.y - 5.9 * vAt.x) + 0.6 * cos(8.9 * vAt.x + 6.0 * vAt.y));
    normal = normalize(vec3(-3.4 * slope + 0.07 * ripple, 1.0));
    vec3 colour = mix(colours[0], colours[1], green);
    float lit = 0.5 + 0.5 * dot(normal, normalize(vec3(-0.5, 0.7, 0.6)));
    vec3 wet = colour * (0.5 + 0.62 * lit) + colour * colour * 0.12;
    wet = mix(wet, colour + 0.12, 0.25 * (1.0 - height));
    seen = mix(seen, wet, there);
    gloss = mix(gloss, 1.9, there);
    vec3 waves = normalize(vTurn * normalize(normal + vec3(0.21 * ripple, 0.0)));
    vec3 way = reflect(normalize(vPlace - cameraPosition), waves);
    vec2 at = way.xy / (1.001 + way.z) - vec2(-0.17, 0.24);
    wetLight = there * pane(at, vec2(0.0), vec2(0.06, 0.05), 0.02) * (1.0 - 0.7 * pane(at, vec2(0.0), vec2(0.006, 0.2), 0.006));
  }

  // Wires
  vec4 rings = abs(far - vec4(${mm(outerBull)}, ${mm(innerSingle)}, ${mm(treble)}, ${mm(outerSingle)}));
  float wire = min(min(rings.x, rings.y), min(rings.z, rings.w));
  wire = min(wire, min(abs(far - ${mm(bull)}), abs(far - R)));
  if (far > ${mm(outerBull)} && far < R + 0.05) {
    wire = min(wire, far * abs(fract(turn + 0.5) - 0.5) * ${(Math.PI / 10).toFixed(6)});
  }
  float steel = 1.0 - smoothstep(0.007, 0.007 + 1.4 * fine, wire);
  seen = mix(seen, mix(vec3(0.5, 0.45, 0.6), vec3(0.93, 0.91, 0.97), 0.5 + 0.5 * sin(3.0 * vAt.x + 4.0 * vAt.y)),
    steel * mix(0.85, 0.5, there));

  // The ring of numbers
  float ring = smoothstep(R + 0.035, R + 0.035 + 1.5 * fine, far);
  if (ring > 0.0) {
    vec3 band = mix(vec3(0.16, 0.06, 0.29), vec3(0.09, 0.03, 0.18), smoothstep(R, ${(1.3 * 1.9).toFixed(3)}, far));
    float digit = texture2D(digits, vAt / ${(2 * RIM).toFixed(4)} + 0.5).a;
    vec3 tint = tints[int(slot)];
    float lamp = 1.0 - min(tint.r, min(tint.g, tint.b));
    band += tint * lamp * 0.22 * (1.0 - abs(2.0 * fract(turn) - 1.0) * 0.6);
    seen = mix(seen, mix(band, tint, digit), ring);
    normal = normalize(mix(normal, vec3(0.0, 0.0, 1.0), ring));
    gloss = mix(gloss, 0.5 * (1.0 - digit), ring);
  }

  // The balloons' soft shadows, with some of their colour
  for (int k = 0; k < ${MOST_SHADOWS}; k++) {
    if (k >= count) break;
    vec2 away = vAt - hung[k].xy;
    float size = hung[k].z;
    float shade = exp(-dot(away, away) / (size * size));
    int owner = int(hung[k].w);
    seen *= mix(vec3(1.0), vec3(0.52) + 0.4 * colours[owner], 0.75 * shade);
  }

  vec3 eye = normalize(cameraPosition - vPlace);
  normal = normalize(vTurn * normal);
  seen += 0.3 * wetLight;
  seen += gloss * sheen(normal, eye) * mirrored(reflect(-eye, normal));
  seen *= 1.04 - 0.1 * smoothstep(-1.0, 1.0, (vAt.x - vAt.y) / (2.0 * R));
  gl_FragColor = vec4(seen, 1.0 - smoothstep(${RIM.toFixed(4)} - 2.0 * fine, ${RIM.toFixed(4)}, far));
}`;

/**
 * The shader reads only this picture's alpha and takes the digits' colour from `tints`, so a
 * number can change colour without being painted again.
 */
const digitsMap = (): CanvasTexture =>
  tex(DIGITS_PX, DIGITS_PX, (pen) => {
    for (const number of BOARD_ORDER) {
      // Half the picture stands for 1.3 R, so the digits centre on 1.137 R, about 448 of 512
      // pixels out. The factor 1.3 must match the one in RIM.
      const { x, y } = pointAt((0.5 * DIGITS_PX * 1.137) / 1.3, angleOf(number));
      // Subtracting y turns the board's upward axis into the canvas's downward one.
      heavyText(pen, String(number), DIGITS_PX / 2 + x, DIGITS_PX / 2 - y + 3, 62, '#fff', false);
    }
  });

const WHITE = new Color(1, 1, 1);
/** As they are shown, not as light: the scene's own shaders work in the screen's colours. */
export const shown = (colour: string): Color => new Color(colour).convertLinearToSRGB();
/**
 * The order is a contract: the two seats at 0 and 1, then gold at 2, as `colourIndex` returns them
 * and the shader's `colours[3]` expects them.
 */
export const COLOURS = [SIDES[0].colour, SIDES[1].colour, GOLD.colour].map(shown);
export const colourIndex = (owner: Balloon['owner']): number => (owner === 'gold' ? 2 : owner);

/** The board with its paint and the balloons' shadows. */
export class Board extends Group {
  /**
   * One vector for each shadow: x, y, size and the index of the owner's colour. They are changed
   * in place, as the uniform holds these same objects.
   */
  readonly #hung = range(1, MOST_SHADOWS).map(() => new Vector4());
  readonly #count = { value: 0 };
  /**
   * Ordered as BOARD_ORDER, since the shader picks a tint by slot and not by number. All start as
   * the one shared WHITE, so replace an entry rather than change its colour.
   */
  readonly #tints = BOARD_ORDER.map(() => WHITE);

  constructor(film: Texture) {
    super();
    const uniforms = {
      film: { value: film },
      digits: { value: digitsMap() },
      colours: { value: COLOURS },
      tints: { value: this.#tints },
      hung: { value: this.#hung },
      count: this.#count,
    };
    const paint = new ShaderMaterial({ vertexShader: VERTEX, fragmentShader: FRAGMENT, uniforms, transparent: true });
    this.add(new Mesh(new PlaneGeometry(2 * RIM, 2 * RIM), paint));
  }

  /**
   * Gives each number the colour of the owner it is a target for, or white if it has none. Every
   * slot is written, so earlier targets leave nothing behind.
   */
  light(targets: Readonly<Record<number, Balloon['owner']>>): void {
    BOARD_ORDER.forEach((number, slot) => {
      const owner = targets[number];
      this.#tints[slot] = owner === undefined ? WHITE : at(COLOURS, colourIndex(owner));
    });
  }

  shade(index: number, x: number, y: number, size: number, owner: Balloon['owner']): void {
    // An index past the last vector is skipped without an error, so a caller may count on beyond
    // MOST_SHADOWS.
    this.#hung[index]?.set(x, y, size, colourIndex(owner));
  }

  set shadows(count: number) {
    // Capped to match, as the shader's array ends there. Vectors from `count` on keep old values
    // but are not drawn.
    this.#count.value = Math.min(count, MOST_SHADOWS);
  }
}
