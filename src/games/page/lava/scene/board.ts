/*
 * Builds the floating board from merged pieces and covers burning numbers with animated lava. show
 * stores the lava and repaints the labels; step then moves a heat value per number towards lit or
 * cold, and the shader reads these values from the shared vectors. The crust is one mesh for the
 * 20 numbers, whose vertices carry their slot, so a number can glow without a mesh of its own.
 * Time and fury come in from the scene through the clockwork uniforms.
 */
import {
  BufferAttribute,
  type BufferGeometry,
  Color,
  CylinderGeometry,
  ExtrudeGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  ShaderMaterial,
  Shape,
  ShapeGeometry,
  TorusGeometry,
  Vector2,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { angleOf, BED_RADIANS, BOARD_ORDER, pointAt, REGULATION_MM } from '../../../../common/board';
import { at } from '../../../../common/lists';
import { heavyText, Painting, plate } from '../../../scene/painting';
import { countText } from '../logic';
import { SIDES } from '../look';
import { type LavaMap, PERMANENT, type State } from '../state';
import { type Clockwork, MOLTEN, PALETTES } from './molten';

const SCALE = 0.01;
const { bull, outerBull, innerSingle, treble, outerSingle, double } = REGULATION_MM;
const RIM = 2.05;
const GAP = 0.008;
const THICK = 0.16;
const LABELS = { px: 1024, size: 4.8, numbers: 1.87, badges: 2.22 };
const COLOURS = { red: '#d3343a', green: '#169a5a', dark: '#1c1a1d', cream: '#ecdcb8' };
/**
 * The share of the remaining way covered in one frame at 60 a second.
 */
const FADE = { in: 0.025, out: 0.05 };
const FRAMES_PER_S = 60;

/** A piece of a ring, with a little gap to its neighbours. */
function piece(inner: number, outer: number, slot: number): Shape {
  const [from, to] = [(slot - 0.5) * BED_RADIANS, (slot + 0.5) * BED_RADIANS];
  const shape = new Shape();
  const [r0, r1] = [inner * SCALE + GAP, outer * SCALE - GAP];
  const steps = 5;
  const corners: Vector2[] = [];
  for (let step = 0; step <= steps; step++) {
    // An arc of length GAP spans GAP / radius radians. Dividing by the radius of the edge at hand
    // keeps the gap equally wide at the inner and outer ends, where a fixed angle would make it a
    // wedge.
    const { x, y } = pointAt(r1, from + GAP / r1 + ((to - from - (2 * GAP) / r1) * step) / steps);
    corners.push(new Vector2(x, y));
  }
  for (let step = steps; step >= 0; step--) {
    const { x, y } = pointAt(r0, from + GAP / r0 + ((to - from - (2 * GAP) / r0) * step) / steps);
    corners.push(new Vector2(x, y));
  }
  return shape.setFromPoints(corners.reverse());
}

const RINGS = [
  [outerBull, innerSingle, false],
  [innerSingle, treble, true],
  [treble, outerSingle, false],
  [outerSingle, double, true],
] as const;

function coloured(shape: BufferGeometry, colour: string): BufferGeometry {
  const { r, g, b } = new Color(colour);
  const count = shape.getAttribute('position').count;
  const paint = new Float32Array(3 * count);
  for (let index = 0; index < count; index++) paint.set([r, g, b], 3 * index);
  return shape.setAttribute('color', new BufferAttribute(paint, 3));
}

function pieces(): BufferGeometry {
  // Twenty numbers with four rings make 80 pieces. Slot 0 gets dark singles with a red treble and
  // double, slot 1 gets cream and green, and so on in turn.
  const wedges = BOARD_ORDER.flatMap((_, slot) =>
    RINGS.map(([inner, outer, scoring]) => {
      const dark = slot % 2 === 0;
      const [even, odd] = scoring ? [COLOURS.red, COLOURS.green] : [COLOURS.dark, COLOURS.cream];
      const extruded = new ExtrudeGeometry(piece(inner, outer, slot), { depth: THICK, bevelEnabled: false });
      return coloured(extruded, dark ? even : odd);
    }),
  );
  // Cylinders have an index and extruded shapes have none; merging needs them alike, hence
  // toNonIndexed. The turn lays the axis along z, and the shift puts the back at z = 0.
  const disc = (mm: number, depth: number, colour: string) =>
    coloured(
      new CylinderGeometry(mm * SCALE, mm * SCALE, depth, 28)
        .rotateX(Math.PI / 2)
        .translate(0, 0, depth / 2)
        .toNonIndexed(),
      colour,
    );
  // The red disc stands 0.03 higher than the green one, so their fronts don't flicker in the same
  // plane.
  return mergeGeometries([
    ...wedges,
    disc(outerBull - 0.8, THICK, COLOURS.green),
    disc(bull, THICK + 0.03, COLOURS.red),
  ]);
}

/** The front of every number's pieces, each vertex knowing its number's place on the board. */
function crust(): BufferGeometry {
  const shapes = BOARD_ORDER.flatMap((_, slot) =>
    RINGS.map(([inner, outer]) => {
      const face = new ShapeGeometry(piece(inner, outer, slot)).toNonIndexed();
      const count = face.getAttribute('position').count;
      return face.setAttribute('slot', new BufferAttribute(new Float32Array(count).fill(slot), 1));
    }),
  );
  return mergeGeometries(shapes);
}

const VERTEX = `
uniform vec2 heat[20];
attribute float slot;
varying vec2 vAt;
varying vec2 vHeat;
void main() {
  vAt = position.xy;
  vHeat = heat[int(slot + 0.5)];
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`;

/**
 * In heat, x is the owner and y the glow from 0 to 1. Cold lava is discarded, and the glow is also
 * the opacity, so lava fades in over the coloured piece. Palettes 0 to 2 belong to seat 0 and 3 to
 * 5 to seat 1.
 */
const FRAGMENT = `
uniform float time, fury;
uniform vec3 palettes[6];
varying vec2 vAt;
varying vec2 vHeat;
${MOLTEN}
void main() {
  if (vHeat.y < 0.01) discard;
  float heat = molten(vAt * 3.4, time * 2.2) * (0.95 + 0.2 * fury) + 0.14;
  vec3 lava = vHeat.x < 0.5
    ? heated(heat, palettes[0], palettes[1], palettes[2])
    : heated(heat, palettes[3], palettes[4], palettes[5]);
  gl_FragColor = vec4(lava, min(1.0, vHeat.y));
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** The board of pieces that floats over the lake. Every number that burns is covered in its owner's lava. */
export class LavaBoard extends Group {
  /**
   * The uniform holds this very array, so what #burn writes into the vectors reaches the shader
   * without a further step.
   */
  readonly #heat = BOARD_ORDER.map(() => new Vector2());
  readonly #labels = new Painting(LABELS.px, LABELS.px);
  #lava: LavaMap = {};

  constructor(clockwork: Clockwork) {
    super();
    const rim = new Mesh(
      new CylinderGeometry(RIM, RIM * 0.96, 0.3, 64).rotateX(Math.PI / 2),
      new MeshStandardMaterial({ color: '#17100f', roughness: 0.7, metalness: 0.2 }),
    );
    rim.position.z = -0.1;
    const band = new Mesh(
      new TorusGeometry(RIM, 0.045, 12, 80),
      new MeshStandardMaterial({ color: '#d08a48', roughness: 0.35, metalness: 0.45 }),
    );
    band.position.z = 0.04;
    const body = new Mesh(pieces(), new MeshStandardMaterial({ vertexColors: true, roughness: 0.65 }));
    const lava = new Mesh(
      crust(),
      new ShaderMaterial({
        vertexShader: VERTEX,
        fragmentShader: FRAGMENT,
        uniforms: { ...clockwork, heat: { value: this.#heat }, palettes: { value: PALETTES.flat() } },
        transparent: true,
      }),
    );
    lava.position.z = THICK + 0.012;
    const labels = plate(this.#labels, LABELS.size);
    labels.position.z = THICK + 0.03;
    // Else its clear parts hide the smoke and sparks behind them.
    labels.material.depthWrite = false;
    this.add(rim, band, body, lava, labels);
    this.show({}, true);
  }

  show(lava: State['lava'], atOnce = false): void {
    this.#lava = lava;
    this.#write();
    // An infinite number of frames makes the remainder 0, so the heat lands on its target at once.
    if (atOnce) this.#burn(Number.POSITIVE_INFINITY);
  }

  step(dt: number): void {
    this.#burn(dt * FRAMES_PER_S);
  }

  #burn(frames: number): void {
    for (let slot = 0; slot < BOARD_ORDER.length; slot++) {
      const one = this.#lava[at(BOARD_ORDER, slot)];
      const heat = at(this.#heat, slot);
      // The owner stays as it was once the lava is gone, so it fades in its old colour.
      if (one) heat.x = one.owner;
      const rate = one ? FADE.in : FADE.out;
      // Compounding by frames makes the fade independent of the frame rate: going out, one frame
      // leaves 0.95 and two leave 0.9025, whether taken in one step or two.
      heat.y += ((one ? 1 : 0) - heat.y) * (1 - (1 - rate) ** frames);
    }
  }

  #write(): void {
    this.#labels.show(JSON.stringify(this.#lava), (pen, width) => {
      // Pixels per world unit: at a width of 1024 about 213, which puts the numbers some 399
      // pixels from the middle. The canvas counts y downwards, so y is subtracted below.
      const scale = width / LABELS.size;
      for (const number of BOARD_ORDER) {
        const one = this.#lava[number];
        const { x, y } = pointAt(LABELS.numbers * scale, angleOf(number));
        const side = one && SIDES[one.owner];
        heavyText(pen, String(number), width / 2 + x, width / 2 - y, 58, side?.colour ?? '#f7efe0', false);
        if (!one || !side) continue;
        const badge = pointAt(LABELS.badges * scale, angleOf(number));
        pen.beginPath();
        pen.arc(width / 2 + badge.x, width / 2 - badge.y, 27, 0, 2 * Math.PI);
        pen.fillStyle = one.left >= PERMANENT ? side.dark : '#14060a';
        pen.fill();
        pen.lineWidth = 6;
        pen.strokeStyle = side.colour;
        pen.stroke();
        heavyText(pen, countText(one.left), width / 2 + badge.x, width / 2 - badge.y + 2, 32, side.light, false);
      }
    });
  }
}
