/*
 * Draws the ring of planks and shows which run of them is the creaking zone. creakAt sets a target
 * middle and width, and update eases the shown zone towards it, laying the glow, outlines and
 * curtains anew only when it has changed, and then writes each plank's matrix and colour. spanOf
 * turns a list of numbers into a middle and width of the kind creakAt takes. Angles are in radians
 * clockwise from the back, widths are counted in planks, and a plank's place in BOARD_ORDER is
 * also its instance index.
 */
import {
  AdditiveBlending,
  Color,
  DoubleSide,
  DynamicDrawUsage,
  ExtrudeGeometry,
  Group,
  InstancedMesh,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  Object3D,
  PlaneGeometry,
  PointLight,
  Shape,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { angleOf, BOARD_ORDER } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { lerp, seededRandom, wrapAngle } from '../../../scene/easing';
import { heavyText, type Painting, tex, withStops } from '../../../scene/painting';
import { RING, SECTOR, STAND_RADIUS, spot } from './layout';

const MIDDLE = (RING.inner + RING.outer) / 2;
const GAP = 0.028;
const THICK = 0.1;
const SURFACE = [THICK + 0.04, THICK + 0.04] as const;
const ATLAS = { columns: 5, rows: 4, width: 160, height: 192 };
const { sin, min, max, abs, cos } = Math;

/** Warm wood, with its grain and nails. */
function wood(): Painting {
  const random = seededRandom(3);
  return tex(256, 256, (pen, width, height) => {
    for (const board of range(0, 3)) {
      pen.fillStyle = ['#b9783c', '#c98a4a', '#ad6d34', '#c0813f'][board] ?? '';
      pen.fillRect((board * width) / 4, 0, width / 4 - 3, height);
      for (const _ of range(0, 16)) {
        pen.fillStyle = `rgba(90, 45, 12, ${0.08 + 0.16 * random()})`;
        pen.fillRect(((board + random()) * width) / 4, height * random(), 1.5, 40 + 120 * random());
      }
      pen.fillStyle = '#5c3413';
      for (const y of [18, height - 18]) {
        pen.beginPath();
        pen.arc(((board + 0.5) * width) / 4, y, 4.5, 0, 7);
        pen.fill();
      }
    }
  }).tiled(0.33, 0.33);
}

/** One plank, about its own middle, as it lies at the back of the cave. */
function plankShape(): ExtrudeGeometry {
  // Each side gives up 0.028 radians, so neighbours leave a gap through which the dark ring below
  // shows.
  const half = SECTOR / 2 - GAP;
  const edge = (radius: number, from: number, to: number) =>
    range(0, 6).map((step) => spot(radius, lerp(from, to, step / 6)));
  const outline = new Shape();
  for (const [at, { x, z }] of [...edge(RING.outer, -half, half), ...edge(RING.inner, half, -half)].entries()) {
    outline[at ? 'lineTo' : 'moveTo'](x, -z - MIDDLE);
  }
  // The offset cancels the bevel's size, so the outline keeps its measure, and two bevels of 0.03
  // make up the 0.06 taken from the depth.
  const bevel = { bevelThickness: 0.03, bevelSize: 0.03, bevelOffset: -0.03, bevelSegments: 1 };
  return new ExtrudeGeometry(outline, { depth: THICK - 0.06, ...bevel }).rotateX(-Math.PI / 2).translate(0, -0.01, 0);
}

/** Flat on their planks, and upright for those who throw. */
function numbers(): Mesh {
  const { columns, rows, width, height } = ATLAS;
  const map = tex(columns * width, rows * height, (pen) => {
    for (const [place, number] of BOARD_ORDER.entries()) {
      const x = ((place % columns) + 0.5) * width;
      const y = (Math.floor(place / columns) + 0.52) * height;
      heavyText(pen, String(number), x, y, number > 9 ? 108 : 132, '#fff3d6');
    }
  });
  const plates = BOARD_ORDER.map((number, place) => {
    const { x, z } = spot(RING.numbers, angleOf(number));
    const plate = new PlaneGeometry(1.6, 1.92).rotateX(-Math.PI / 2).translate(x, THICK + 0.05, z);
    const { uv } = plate.attributes;
    for (const corner of range(0, 3)) {
      const u = ((place % columns) + (uv?.getX(corner) ?? 0)) / columns;
      // v counts from the bottom while the canvas is painted from the top, hence rows - 1 - row:
      // place 7 sits in column 2, row 1, and takes v from 0.5 to 0.75.
      const v = (rows - 1 - Math.floor(place / columns) + (uv?.getY(corner) ?? 0)) / rows;
      uv?.setXY(corner, u, v);
    }
    return plate;
  });
  const paint = new MeshBasicMaterial({ map, transparent: true, depthWrite: false, toneMapped: false });
  const mesh = new Mesh(mergeGeometries(plates), paint);
  mesh.renderOrder = 4;
  return mesh;
}

/** A surface over an arc of the ring, laid anew as the zone moves: flat, or upright between two heights. */
class Strip extends Mesh<PlaneGeometry, MeshBasicMaterial> {
  constructor(paint: MeshBasicMaterial, order: number) {
    super(new PlaneGeometry(1, 1, 30, 1), paint);
    // The vertices move without new bounds being worked out, so culling by the old ones could hide
    // a visible strip.
    this.frustumCulled = false;
    this.renderOrder = order;
  }

  /**
   * The untouched uv tells where each vertex belongs, x along the arc and y across it, so a strip
   * can be laid again and again. Equal heights make it flat, equal radii make it a wall.
   */
  lay(from: number, to: number, [near, far]: readonly [number, number], [low, high]: readonly [number, number]): void {
    const { position, uv } = this.geometry.attributes;
    if (!position || !uv) return;
    for (let index = 0; index < position.count; index++) {
      const across = uv.getY(index);
      const angle = lerp(from, to, uv.getX(index));
      const radius = lerp(near, far, across);
      position.setXYZ(index, radius * sin(angle), lerp(low, high, across), -radius * cos(angle));
    }
    position.needsUpdate = true;
  }
}

const overlay = (color: string, looks: object = {}): MeshBasicMaterial =>
  new MeshBasicMaterial({ color, transparent: true, depthWrite: false, toneMapped: false, side: DoubleSide, ...looks });

/** The line round a run of planks. */
class Outline extends Group {
  readonly #edges: Strip[];

  constructor(readonly paint: MeshBasicMaterial) {
    super();
    this.#edges = range(0, 3).map(() => new Strip(paint, 5));
    this.add(...this.#edges);
  }

  lay(from: number, to: number): void {
    // Line widths in radians, measured at the radius of the numbers: 0.07 / 5.36 is 0.013. The
    // arcs run past the ends to meet the two bars.
    const thin = 0.07 / RING.numbers;
    const [outer, inner, start, end] = this.#edges;
    outer?.lay(from - thin, to + thin, [6.22, 6.4], SURFACE);
    inner?.lay(from - 2 * thin, to + 2 * thin, [2.97, 3.13], SURFACE);
    start?.lay(from - 1.6 * thin, from + 0.4 * thin, [2.97, 6.4], SURFACE);
    end?.lay(to - 0.4 * thin, to + 1.6 * thin, [2.97, 6.4], SURFACE);
  }
}

/**
 * Scratch objects, overwritten for each plank; setMatrixAt and setColorAt write the values into
 * the mesh's own arrays, so nothing is shared between planks.
 */
const one = new Object3D();
const paint = new Color();

/** The board that Vurarav sleeps on: twenty planks round his heap, of which some creak. */
export class Planks extends Group {
  readonly #planks: InstancedMesh;
  readonly #heat = new Float32Array(BOARD_ORDER.length);
  readonly #creak = new Float32Array(BOARD_ORDER.length);
  readonly #glow = new Strip(overlay('#ff2a10'), 3);
  readonly #edge = new Outline(overlay('#ff6a3a'));
  /** Round those that will creak with the next dart. */
  readonly #nextEdge = new Outline(overlay('#ffd400'));
  readonly #curtains: Strip[];
  readonly #light = new PointLight('#ff5a20', 0, 7, 1.6);
  #centre = 0;
  #centreT = 0;
  #width = 0;
  #widthT = 0;
  #next = 0;

  constructor() {
    super();
    const material = new MeshLambertMaterial({ map: wood() });
    this.#planks = new InstancedMesh(plankShape(), material, BOARD_ORDER.length);
    this.#planks.instanceMatrix.setUsage(DynamicDrawUsage);
    this.#planks.frustumCulled = false;
    this.#planks.receiveShadow = true;
    for (const place of BOARD_ORDER.keys()) this.#planks.setColorAt(place, paint.set('#fff'));
    const fading = tex(4, 64, (pen, width, height) => {
      pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
        [0, 'rgba(255, 255, 255, 0)'],
        [1, '#fff'],
      ]);
      pen.fillRect(0, 0, width, height);
    });
    const curtain = overlay('#ff5a1a', { map: fading, blending: AdditiveBlending });
    this.#curtains = range(0, 1).map(() => new Strip(curtain, 7));
    const dark = new Strip(new MeshBasicMaterial({ color: '#1a0d06', side: DoubleSide }), 0);
    dark.lay(0, 2 * Math.PI, [3.07, 6.28], [0.025, 0.025]);
    this.add(dark, this.#planks, numbers(), this.#glow, this.#edge, this.#nextEdge);
    this.add(...this.#curtains, this.#light);
  }

  /** Answers whether the zone has moved to another middle. */
  creakAt(centre: number, width: number): boolean {
    // Compared before the targets are overwritten. Widening from 3 to 5 about the same middle
    // answers false, opening from 0 answers true; a width of 0 keeps the old middle, so that the
    // zone closes where it lies.
    const moves = width > 0 && (abs(wrapAngle(centre - this.#centreT)) > 0.01 || this.#widthT === 0);
    if (width > 0) this.#centreT = centre;
    this.#widthT = width;
    return moves;
  }

  /** How many about the same middle will creak with the next dart; 0 without one. */
  creakNext(width: number): void {
    this.#next = width;
    // Laid at once, as #ease does so only when the middle or width changes.
    this.#lay();
  }

  /** Without any show. */
  settle(): void {
    this.#centre = this.#centreT;
    this.#width = this.#widthT;
    this.#creak.fill(0);
    this.#lay();
  }

  rattle(number: number): void {
    const place = BOARD_ORDER.indexOf(number);
    // A number that is not on the ring is ignored; otherwise the shake fades from 1 at 0.9 a
    // second.
    if (place >= 0) this.#creak[place] = 1;
  }

  update(t: number, dt: number): void {
    this.#ease(dt);
    const pulse = 0.5 + 0.5 * sin(4.2 * t);
    const shows = this.#width > 0.05;
    this.#glow.material.opacity = 0.3 + 0.22 * pulse;
    this.#edge.paint.opacity = this.#nextEdge.paint.opacity = 0.75 + 0.25 * pulse;
    for (const { material } of this.#curtains) material.opacity = 0.3 + 0.25 * pulse;
    this.#light.intensity = shows ? 5 + 4 * pulse : 0;
    this.#light.position.set(STAND_RADIUS * sin(this.#centre), 1.2, -STAND_RADIUS * cos(this.#centre));
    for (const place of BOARD_ORDER.keys()) {
      const angle = place * SECTOR;
      // Holds while the plank's middle lies inside the shown zone: with width 3 the limit is 0.45,
      // so planks 0 and 0.31 off the centre heat up and the one 0.63 off stays cold.
      const hot = shows && abs(wrapAngle(angle - this.#centre)) < (this.#width * SECTOR) / 2 - 0.02;
      const heat = (this.#heat[place] = lerp(this.#heat[place] ?? 0, hot ? 1 : 0, min(1, 8 * dt)));
      const creak = (this.#creak[place] = max(0, (this.#creak[place] ?? 0) - 0.9 * dt));
      one.position.set(MIDDLE * sin(angle), 0.02 + 0.012 * heat + 0.1 * creak, -MIDDLE * cos(angle));
      // In the order YXZ the rocking comes first, about the plank's own radial line, and then the
      // turn to its place.
      one.rotation.set(0, -angle, heat * 0.022 * sin(5 * t + 1.3 * place) + creak * 0.16 * sin(26 * t), 'YXZ');
      one.updateMatrix();
      this.#planks.setMatrixAt(place, one.matrix);
      // At heat 0 the tint is plain white; at full heat with pulse 0 it is 1.25, 0.175, 0.125, a
      // strong red.
      const lit = 1 + heat * (0.25 + 0.35 * pulse);
      this.#planks.setColorAt(place, paint.setRGB(lit, lit * (1 - 0.86 * heat), lit * (1 - 0.9 * heat)));
    }
    this.#planks.instanceMatrix.needsUpdate = true;
    if (this.#planks.instanceColor) this.#planks.instanceColor.needsUpdate = true;
  }

  /** An old zone closes before the new one opens. */
  #ease(dt: number): void {
    const [centre, width] = [this.#centre, this.#width];
    // A new middle first shuts the zone at 16 planks a second, 3 planks in about 0.19 s. Only at
    // exactly 0 does the middle jump, and from the next frame the width grows again; closing for
    // good takes the other branch, in place.
    if (abs(wrapAngle(this.#centreT - centre)) > 0.005 && this.#widthT > 0) {
      this.#width = max(0, width - 16 * dt);
      if (!this.#width) this.#centre = this.#centreT;
    } else {
      this.#width = lerp(width, this.#widthT, min(1, 5.5 * dt));
      if (abs(this.#width - this.#widthT) < 0.004) this.#width = this.#widthT;
    }
    if (centre !== this.#centre || width !== this.#width) this.#lay();
  }

  #lay(): void {
    for (const part of [this.#glow, this.#edge, ...this.#curtains]) part.visible = this.#width > 0.02;
    const about = (width: number) =>
      [this.#centre - (width * SECTOR) / 2, this.#centre + (width * SECTOR) / 2] as const;
    const [from, to] = about(this.#width);
    this.#glow.lay(from, to, [3.05, 6.32], [THICK + 0.03, THICK + 0.03]);
    this.#edge.lay(from, to);
    // Shown only when the next zone is wider than the present one, so the two outlines do not lie
    // on each other.
    this.#nextEdge.visible = this.#edge.visible && this.#next > this.#width + 0.1;
    this.#nextEdge.lay(...about(this.#next));
    for (const [wall, radius] of [6.3, 3.05].entries())
      this.#curtains[wall]?.lay(from, to, [radius, radius], [0.1, 1.1]);
  }
}

/** A run of neighbouring numbers: its middle and how many there are. */
export function spanOf(numbers: readonly number[]): { centre: number; width: number } {
  const places = numbers.map((number) => BOARD_ORDER.indexOf(number)).filter((place) => place >= 0);
  const before = (place: number) => (place + BOARD_ORDER.length - 1) % BOARD_ORDER.length;
  // The run starts at the place whose neighbour before it is missing, which copes with the seam:
  // places 19, 0, 1 start at 19, and (19 + 1) * SECTOR wraps to 0. A full ring has no such place
  // and takes the first. The numbers must be neighbours without repeats, as their count becomes
  // the width; an empty list gives width 0.
  const start = places.find((place) => !places.includes(before(place))) ?? places[0] ?? 0;
  return { centre: wrapAngle((start + (places.length - 1) / 2) * SECTOR), width: places.length };
}
