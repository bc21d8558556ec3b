/*
 * Draws the board's numbers as discs that face the camera, all in one instanced mesh fed from one
 * painted sheet. The constructor paints the sheet and fixes which tile each instance shows.
 * `update` then sets height, size and shine each frame, from `lit` and `opacity` as they stand at
 * that moment. It needs the camera's final matrices, as sizes are worked out from where the discs
 * fall on screen.
 */
import {
  InstancedBufferAttribute,
  type InstancedBufferGeometry,
  Mesh,
  type PerspectiveCamera,
  ShaderMaterial,
  Vector3,
} from 'three';
import { BED_RADIANS, BOARD_ORDER, pointAt } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { heavyText, tex } from '../../../scene/painting';
import { perQuad, quads } from '../../../scene/quads';
import { buoyHeight } from './buoys';
import { BUOY_RADIUS, inWorld } from './layout';

const DISC_PX = 160;
const COLUMNS = 5;
const ROWS = 4;
/** Of a disc on the page. */
const LEAST_PX = 34;
const POSITIONS = range(0, 19);
const inView = new Vector3();

const VERTEX = `
attribute vec4 place;
attribute vec2 tile;
attribute float lit;
varying vec2 vUv;
varying vec2 vAt;
varying float vLit;
void main() {
  vAt = position.xy * 2.0;
  vUv = (tile + uv) / vec2(${COLUMNS}.0, ${ROWS}.0);
  vLit = lit;
  vec4 centre = modelViewMatrix * vec4(place.xyz, 1.0);
  gl_Position = projectionMatrix * (centre + vec4(position.xy * place.w, 0.0, 0.0));
}`;

const FRAGMENT = `
uniform sampler2D discs;
uniform float opacity;
varying vec2 vUv;
varying vec2 vAt;
varying float vLit;
void main() {
  vec4 ink = texture2D(discs, vUv);
  ink.rgb *= mix(vec3(1.0), vec3(1.0, 0.82, 0.23), vLit);
  gl_FragColor = vec4(ink.rgb, ink.a * opacity);
}`;

interface Label {
  /**
   * The height is rewritten each frame to follow the buoy; x and z stay.
   */
  at: Vector3;
  /** Without its buoy's bobbing. */
  height: number;
  /**
   * The wished width in world units: 1.32 at position 0, falling to 0.82 at position 10 opposite.
   */
  size: number;
  /** On screen. */
  seen: Vector3;
}

/** The numbers over the buoys. They keep their size on screen from far to near, and never overlap. */
export class Numbers extends Mesh<InstancedBufferGeometry, ShaderMaterial> {
  /** How brightly each number shines, 0 to 1, by board position. */
  readonly lit = POSITIONS.map(() => 0);
  opacity = 1;
  readonly #place: InstancedBufferAttribute;
  readonly #lit: InstancedBufferAttribute;
  readonly #opacity = { value: 1 };
  readonly #labels: readonly Label[] = POSITIONS.map((position) => {
    const angle = position * BED_RADIANS;
    const size = 0.82 + 0.25 * (Math.cos(angle) + 1);
    // The cube keeps the extra distance to the sides: 0.35 at a right angle, about 0.12 at 45
    // degrees, none at position 0.
    const at = inWorld(pointAt(BUOY_RADIUS + 0.3 + 0.35 * Math.abs(Math.sin(angle)) ** 3, angle));
    return { at, size, height: 1 + 0.42 * size, seen: new Vector3() };
  });

  constructor() {
    const discs = tex(COLUMNS * DISC_PX, ROWS * DISC_PX, (pen) => {
      for (const [position, number] of BOARD_ORDER.entries()) {
        const x = ((position % COLUMNS) + 0.5) * DISC_PX;
        const y = (Math.floor(position / COLUMNS) + 0.5) * DISC_PX;
        pen.beginPath();
        pen.arc(x, y, 68, 0, 2 * Math.PI);
        pen.fillStyle = '#fffdf5';
        pen.fill();
        pen.lineWidth = 11;
        pen.strokeStyle = '#0d2c52';
        pen.stroke();
        heavyText(pen, String(number), x, y + 5, number > 9 ? 84 : 96, '#0d2c52', false);
      }
    });
    // Canvas rows count downwards but texture rows upwards, so the row is turned over. Position 7
    // is painted in column 2 of the second row from the top and is read from tile (2, 2).
    const tiles = POSITIONS.flatMap((at) => [at % COLUMNS, ROWS - 1 - Math.floor(at / COLUMNS)]);
    const [place, lit] = [perQuad(20, 4), perQuad(20, 1)];
    super(
      quads({ place, lit, tile: new InstancedBufferAttribute(new Float32Array(tiles), 2) }),
      new ShaderMaterial({
        vertexShader: VERTEX,
        fragmentShader: FRAGMENT,
        uniforms: { discs: { value: discs } },
        transparent: true,
        depthTest: false,
        depthWrite: false,
      }),
    );
    this.#place = place;
    this.#lit = lit;
    // The last figure is the size. At 0 nothing shows until the first `update`.
    for (const [position, { at }] of this.#labels.entries()) place.setXYZW(position, at.x, at.y, at.z, 0);
    this.geometry.instanceCount = 20;
    // The uniform is this very object, so writing its `value` is enough. It can only be attached
    // here, since private fields do not exist before `super` returns.
    this.material.uniforms.opacity = this.#opacity;
    this.frustumCulled = false;
    this.renderOrder = 8;
  }

  /** `heightPx` is the picture's on the page. */
  update(t: number, camera: PerspectiveCamera, heightPx: number): void {
    const count = this.#labels.length;
    // Every label has to be projected before any is sized, because the second loop compares each
    // with both its neighbours, and the ring closes from the last to the first.
    for (let position = 0; position < count; position++) {
      const { at, seen, height } = this.#labels[position] as Label;
      at.setY(height + buoyHeight(position, t));
      seen.copy(at).project(camera);
    }
    const places = this.#place.array;
    // Half the picture's height in world units at a distance of 1; the field of view is in
    // degrees, hence 360 for half the angle.
    const span = Math.tan((camera.fov * Math.PI) / 360);
    for (let position = 0; position < count; position++) {
      const { at, seen, size } = this.#labels[position] as Label;
      const before = this.#labels[(position + count - 1) % count] as Label;
      const after = this.#labels[(position + 1) % count] as Label;
      const gap = Math.min(apart(seen, before.seen, camera.aspect), apart(seen, after.seen, camera.aspect));
      // The camera looks along negative z. The floor keeps sizes positive for a label level with
      // the camera or behind it.
      const depth = Math.max(0.1, -inView.copy(at).applyMatrix4(camera.matrixWorldInverse).z);
      const lit = this.lit[position] ?? 0;
      // Straight into the buffer: a call would box every figure.
      places[4 * position + 1] = at.y;
      // The world size that fills `LEAST_PX` at this depth. With a span of 0.5, a depth of 20 and
      // a picture 680 pixels high, 34 pixels come to 1 unit.
      const least = (2 * LEAST_PX * span * depth) / heightPx;
      // The gap has the last word, even over the least size: a disc no wider than the distance to
      // its nearer neighbour cannot reach past the midpoint.
      places[4 * position + 3] = Math.min(Math.max(least, size * (1 + 0.12 * lit)), gap * span * depth);
      this.#lit.setX(position, lit);
    }
    this.#place.needsUpdate = this.#lit.needsUpdate = true;
    this.visible = this.opacity > 0.01;
    this.#opacity.value = this.opacity;
  }
}

/**
 * Measured in half picture heights. Projected x and y both run from -1 to 1, so x is stretched by
 * the aspect to make the two comparable.
 */
const apart = (a: Vector3, b: Vector3, aspect: number): number =>
  Math.sqrt(((a.x - b.x) * aspect) ** 2 + (a.y - b.y) ** 2);
