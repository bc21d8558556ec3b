import {
  Color,
  type ColorRepresentation,
  InstancedBufferAttribute,
  type InstancedBufferGeometry,
  Mesh,
  ShaderMaterial,
  type Vector3,
} from 'three';
import { BOARD_ORDER } from '../../common/board';
import { heavyText, tex } from './painting';
import { perQuad, quads } from './quads';

const COLUMNS = 5;
const ROWS = 4;
const CELL_PX = 128;

const VERTEX = `
attribute vec4 place;
attribute vec4 paint;
attribute vec2 cell;
varying vec2 vUv;
varying vec2 vAt;
varying vec4 vPaint;
void main() {
  vAt = position.xy * 2.0;
  vUv = (cell + uv) / vec2(${COLUMNS}.0, ${ROWS}.0);
  vPaint = paint;
  gl_Position = projectionMatrix * (modelViewMatrix * vec4(place.xyz, 1.0) + vec4(position.xy * place.w, 0.0, 0.0));
}`;

const FRAGMENT = `
uniform sampler2D numbers;
uniform float ink;
varying vec2 vUv;
varying vec2 vAt;
varying vec4 vPaint;
void main() {
  float radius = length(vAt);
  float edge = fwidth(radius);
  float pale = step(0.3, dot(vPaint.rgb, vec3(0.3, 0.59, 0.11)));
  vec3 dark = vPaint.rgb * ink;
  vec3 fill = vPaint.rgb * (1.0 + 0.22 * vAt.y);
  vec3 disc = mix(fill, mix(vec3(1.0), dark, pale), texture2D(numbers, vUv).a);
  disc = mix(disc, vec3(1.0), smoothstep(0.78, 0.78 + edge, radius));
  disc = mix(disc, dark, smoothstep(0.9, 0.9 + edge, radius));
  gl_FragColor = vec4(disc, vPaint.a * (1.0 - smoothstep(1.0 - edge, 1.0, radius)));
  #include <colorspace_fragment>
}`;

/** By their names, which take a while to read. */
const named = new Map<ColorRepresentation, Color>();

function read(color: ColorRepresentation): Color {
  if (color instanceof Color) return color;
  const known = named.get(color) ?? new Color(color);
  named.set(color, known);
  return known;
}

/** The board's numbers on discs that face the camera, each with a place, a size and a colour of its own; one call. */
export class NumberDiscs extends Mesh<InstancedBufferGeometry, ShaderMaterial> {
  readonly #place = perQuad(BOARD_ORDER.length, 4);
  readonly #paint = perQuad(BOARD_ORDER.length, 4);

  /** `over` draws them in front of everything. `ink` is how much of a pale disc's own light its number keeps. */
  constructor(over = false, ink = 0.16) {
    const numbers = tex(COLUMNS * CELL_PX, ROWS * CELL_PX, (pen) => {
      for (const [position, number] of BOARD_ORDER.entries()) {
        const x = ((position % COLUMNS) + 0.5) * CELL_PX;
        const y = (Math.floor(position / COLUMNS) + 0.54) * CELL_PX;
        heavyText(pen, String(number), x, y, number > 9 ? 66 : 80, '#fff', false);
      }
    });
    const cells = BOARD_ORDER.flatMap((_, at) => [at % COLUMNS, ROWS - 1 - Math.floor(at / COLUMNS)]);
    const material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      uniforms: { numbers: { value: numbers }, ink: { value: ink } },
      transparent: true,
      depthWrite: false,
      depthTest: !over,
    });
    super(undefined, material);
    const cell = new InstancedBufferAttribute(new Float32Array(cells), 2);
    this.geometry = quads({ place: this.#place, paint: this.#paint, cell });
    this.geometry.instanceCount = BOARD_ORDER.length;
    this.frustumCulled = false;
    this.renderOrder = over ? 12 : 6;
  }

  /** By board position, clockwise from 0 at the top. */
  place(position: number, at: Vector3, size: number, color: ColorRepresentation, opacity = 1): void {
    const first = 4 * position;
    // Handed over one by one, each fraction would be an object of its own, in every frame.
    at.toArray(this.#place.array, first);
    this.#place.array[first + 3] = size;
    read(color).toArray(this.#paint.array, first);
    this.#paint.array[first + 3] = opacity;
    this.#place.needsUpdate = this.#paint.needsUpdate = true;
  }
}
