/*
 * Builds the surroundings of the tug: light, sky, the pool with its moving custard, and the row of
 * pegs with its flag. `Pool` rewrites the heights and normals of one disc mesh each frame, driven
 * by a wobble that takes in `Effects.stir` and then dies down. `PegLine.setLength` rebuilds pegs
 * and number plates for a given rope end and sets the step that `update` uses to place the flag,
 * so it has to run again when the end changes. Positive markers lie at -x, in the colour of the
 * team standing there.
 */
import {
  BufferAttribute,
  BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  SphereGeometry,
  type Texture,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { backdrop } from '../../../scene/backdrop';
import { approach } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { heavyText, Painting, tex, trace } from '../../../scene/painting';
import { Copies, fit, placed } from '../../../scene/shapes';
import type { Effects } from './effects';
import { PEGS_Z, POOL, RED, stepFor, TEAM_COLORS } from './layout';

const SKY_WIDTH = 64;
/** The share of the sky's picture that lies below the ground line. */
const SKY_SUNK = 0.335;
const RINGS = 7;
const AROUND = 30;
const PLATE_PX = 128;
const PLATES_A_ROW = 8;
const CREAM = '#fffbe8';
const FLAG_Z = PEGS_Z + 0.85;
/** A number's width on the lawn, where five pegs have room for it. */
const PLATE = 0.62;

export const colorAt = (marker: number): string => (marker === 0 ? RED : TEAM_COLORS[marker > 0 ? 0 : 1]);

export function daylight(): Object3D[] {
  const sun = keyLight({
    color: '#fff1d0',
    intensity: 2.7,
    position: new Vector3(-7, 14, 9),
    reach: { x: 13, y: 6 },
    shadowTexels: 2048,
  });
  return [new HemisphereLight('#dff0ff', '#7fae3f', 1.7), sun];
}

export function fete(map: Texture): Object3D {
  const sky = backdrop(map, { width: SKY_WIDTH });
  const height = sky.geometry.parameters.height;
  // The centre goes up by 0.5 - 0.335 = 0.165 of the height: a sky 20 high spans from -6.7 to
  // 13.3.
  return placed(sky, 0, height * (0.5 - SKY_SUNK), -34);
}

/** The paddling pool, and what is in it. */
export class Pool extends Group {
  private readonly places: Float32Array;
  private readonly normals: Float32Array;
  readonly #surface: BufferAttribute;
  readonly #slopes: BufferAttribute;
  readonly #tub: Object3D | undefined;
  #wobble = 0.1;
  #phase = 0;

  constructor(model: Object3D | undefined) {
    super();
    if (model) {
      const tub = (this.#tub = fit(model, 2 * POOL.radius));
      // The fit goes by the width of 2.6, so the height is stretched on its own to reach 0.6.
      tub.scale.y = POOL.height / tub.size.y;
      this.add(tub);
    }
    // Vertex 0 is the centre; ring r starts at 1 + (r - 1) * 30, which makes 211 vertices in all.
    // `update` relies on this order to find a vertex's inner neighbour.
    const places = [0, 0, 0];
    const faces: number[] = [];
    for (const ring of range(1, RINGS)) {
      for (const spoke of range(0, AROUND - 1)) {
        const angle = (spoke * 2 * Math.PI) / AROUND;
        const radius = (ring * POOL.inner) / RINGS;
        places.push(radius * Math.cos(angle), 0, radius * Math.sin(angle));
        const here = 1 + (ring - 1) * AROUND + spoke;
        // The modulo closes the ring: after spoke 29 comes spoke 0 again.
        const next = 1 + (ring - 1) * AROUND + ((spoke + 1) % AROUND);
        // The innermost ring is a fan round the centre, the others are quads of two triangles. The
        // corners are wound to face up; turned round, the custard would be culled when seen from
        // above.
        if (ring === 1) faces.push(0, next, here);
        else faces.push(here - AROUND, next - AROUND, here, next - AROUND, next, here);
      }
    }
    const shape = new BufferGeometry().setIndex(faces);
    this.places = new Float32Array(places);
    this.normals = new Float32Array(places.length);
    for (let at = 1; at < places.length; at += 3) this.normals[at] = 1;
    // The attribute keeps this very array, so `update` can write into `places` and only has to
    // flag the upload.
    shape.setAttribute('position', (this.#surface = new BufferAttribute(this.places, 3)));
    shape.setAttribute('normal', (this.#slopes = new BufferAttribute(this.normals, 3)));
    // Seen this low, a gloss would take its colour.
    const custard = { color: '#f0ac00', emissive: '#ffb300', emissiveIntensity: 0.2 };
    const surface = placed(new Mesh(shape, new MeshLambertMaterial(custard)), 0, POOL.surface, 0);
    surface.receiveShadow = true;
    this.add(surface);
  }

  still(): void {
    this.#wobble = 0.1;
  }

  update(t: number, dt: number, effects: Effects, won: boolean): void {
    // Stir adds up but is capped at 1.6, then fades towards a resting wobble, livelier once the
    // tug is won. A big splash on calm custard gives 0.1 + 1.3 = 1.4 before the fading.
    this.#wobble = approach(Math.min(1.6, this.#wobble + effects.stir), won ? 0.25 : 0.1, 1.3, dt);
    // Taken over just now, so it must be cleared or the same splash would count again next frame.
    effects.stir = 0;
    // The phase is summed up rather than worked out from `t`, so a change of wobble alters the
    // speed of the waves without making them jump.
    this.#phase += (5 + 5 * this.#wobble) * dt;
    const { places, normals } = this;
    const wobble = this.#wobble;
    for (let at = 0; at < places.length; at += 3) {
      const x = places[at] ?? 0;
      const z = places[at + 2] ?? 0;
      const out = Math.sqrt(x * x + z * z) / POOL.inner;
      const rings = 0.05 * Math.sin(7 * out - this.#phase);
      const slosh = 0.035 * out * Math.sin(3 * Math.atan2(z, x) + 0.6 * this.#phase);
      const swell = 0.17 * (1 - out * out) + 0.008 * Math.sin(1.3 * t + 2 * x);
      // Waves shrink to 0.15 of their height at the rim, where the swell is nearly flat too. Even
      // at wobble 1.6 the edge rises by at most 0.085 * 1.6 * 0.15 + 0.008, about 0.03, which
      // keeps it below the tub's height of 0.6.
      places[at + 1] = (rings + slosh) * wobble * (1 - 0.85 * out * out) + swell;
    }
    // Light only has to follow the slope towards the rim.
    for (let at = 3; at < places.length; at += 3) {
      const inner = at < 3 * (AROUND + 1) ? 0 : at - 3 * AROUND;
      // Drop in height over the ring spacing of 1.04 / 7. An inner neighbour 0.03 higher gives a
      // slope of about 0.2, which tips the normal outwards by that much against its y of 1.
      const slope = (((places[inner + 1] ?? 0) - (places[at + 1] ?? 0)) * RINGS) / POOL.inner;
      const radius = Math.sqrt((places[at] ?? 0) ** 2 + (places[at + 2] ?? 0) ** 2);
      normals[at] = (slope * (places[at] ?? 0)) / radius;
      normals[at + 2] = (slope * (places[at + 2] ?? 0)) / radius;
    }
    this.#surface.needsUpdate = this.#slopes.needsUpdate = true;
    if (this.#tub) this.#tub.scale.x = 1 + 0.012 * this.#wobble * Math.sin(0.9 * this.#phase);
  }
}

function drawPlate(marker: number, draw: CanvasRenderingContext2D, x: number, y: number): void {
  const middle = PLATE_PX / 2;
  // The larger disc goes first, so the cream one leaves a ring of 11 pixels in the team's colour.
  for (const [radius, color] of [
    [58, colorAt(marker)],
    [47, CREAM],
  ] as const) {
    draw.beginPath();
    draw.arc(x + middle, y + middle, radius, 0, 2 * Math.PI);
    draw.fillStyle = color;
    draw.fill();
  }
  const size = Math.abs(marker) > 9 ? 62 : 80;
  heavyText(draw, String(Math.abs(marker)), x + middle, y + middle + 5, size, '#1b1b1b', false);
}

/** A peg for every step of the marker, numbers on the lawn before them, and the flag that shows where it stands. */
export class PegLine extends Group {
  readonly #peg: Object3D | undefined;
  readonly #flag = new Group();
  readonly #cloth = new Painting(192, 128);
  readonly #pennant: Mesh;
  #line = new Group();
  #step = 0.13;
  /**
   * NaN equals nothing, itself included, so the first `update` is sure to paint the cloth.
   */
  #shown = Number.NaN;

  constructor(peg: Object3D | undefined) {
    super();
    this.#peg = peg;
    const pole = new Mesh(new CylinderGeometry(0.028, 0.028, 0.7, 8), new MeshLambertMaterial({ color: '#f4efe2' }));
    const knob = new Mesh(new SphereGeometry(0.05, 10, 8), new MeshLambertMaterial({ color: RED }));
    const cloth = { map: this.#cloth, transparent: true, toneMapped: false, side: DoubleSide };
    this.#pennant = new Mesh(new PlaneGeometry(0.66, 0.44), new MeshBasicMaterial(cloth));
    this.#pennant.position.set(0, 0.34, 0.05);
    this.#flag.add(placed(pole, 0, 0.35, 0), placed(knob, 0, 0.72, 0), this.#pennant);
    this.#flag.position.z = FLAG_Z;
    this.#flag.scale.setScalar(1.2);
    this.add(this.#flag, this.#line);
  }

  setLength(end: number): void {
    this.remove(this.#line);
    this.#line.traverse((part) => part instanceof Mesh && part.geometry.dispose());
    this.#line = new Group();
    // Set before pegs and plates are made, as both take their places and widths from it. An end of
    // 10 gives 0.13.
    this.#step = stepFor(end);
    const marks = range(-end, end);
    if (this.#peg) {
      const width = Math.min(0.26, 0.86 * this.#step);
      const pegs = new Copies(fit(this.#peg, width), marks.length);
      for (const [index, mark] of marks.entries()) {
        // Zero and the multiples of five get a thicker peg, on both sides of the middle.
        const size = mark % 5 ? 1 : 1.25;
        pegs.place(index, new Vector3(-mark * this.#step, 0, PEGS_Z), { yaw: -0.62, size });
      }
      pegs.frustumCulled = false;
      this.#line.add(pegs);
    }
    this.#line.add(this.#plates(end));
    this.add(this.#line);
  }

  update(t: number, dt: number, marker: number, shown: boolean): void {
    const value = Math.round(marker);
    this.#flag.visible = shown;
    // The flag follows the marker unrounded and glides, while its number changes only with the
    // rounded value.
    this.#flag.position.x = approach(this.#flag.position.x, -marker * this.#step, 14, dt);
    this.#pennant.rotation.y = 0.12 * Math.sin(3 * t);
    // Painting the cloth is left out while the number stands; everything that moves each frame has
    // to come before this.
    if (value === this.#shown) return;
    this.#shown = value;
    this.#cloth.paint((pen) => {
      trace(pen, [4, 6, 188, 6, 188, 122, 4, 122]);
      pen.closePath();
      pen.fillStyle = colorAt(value);
      pen.fill();
      pen.strokeStyle = CREAM;
      pen.lineWidth = 8;
      pen.stroke();
      heavyText(pen, String(Math.abs(value)), 96, 70, 100);
    });
  }

  /** At the ends and the fives between them: the pegs count the rest. */
  #plates(end: number): Mesh {
    // A five closer than four steps to an end is dropped to leave room. End 10 gives -10, -5, 0,
    // 5, 10; end 12 gives -12, -5, 0, 5, 12, without the tens.
    const marks = range(-end, end).filter(
      (mark) => Math.abs(mark) === end || (mark % 5 === 0 && end - Math.abs(mark) > 3),
    );
    const rows = Math.ceil(marks.length / PLATES_A_ROW);
    const atlas = tex(PLATES_A_ROW * PLATE_PX, rows * PLATE_PX, (pen) => {
      for (const [cell, mark] of marks.entries()) {
        drawPlate(mark, pen, (cell % PLATES_A_ROW) * PLATE_PX, Math.floor(cell / PLATES_A_ROW) * PLATE_PX);
      }
    });
    const corners: number[] = [];
    const uvs: number[] = [];
    const faces: number[] = [];
    for (const [cell, mark] of marks.entries()) {
      const half = Math.min(PLATE, 4.8 * this.#step) / 2;
      const [x, z] = [-mark * this.#step, PEGS_Z + 0.62];
      const first = corners.length / 3;
      for (const [right, far] of [
        [0, 0],
        [1, 0],
        [1, 1],
        [0, 1],
      ] as const) {
        // The plate leans back: its far edge is higher and further from the viewer. With a half of
        // 0.31 it rises 0.465 over a depth of 0.372, a slant of about 0.6, so the discs stay
        // nearly round on a width of 0.62.
        corners.push(x + (2 * right - 1) * half, 0.022 + 1.5 * far * half, z + (1 - 2 * far) * half * 0.6);
        uvs.push(
          ((cell % PLATES_A_ROW) + right) / PLATES_A_ROW,
          1 - (Math.floor(cell / PLATES_A_ROW) + 1 - far) / rows,
        );
      }
      faces.push(first, first + 1, first + 2, first, first + 2, first + 3);
    }
    const shape = new BufferGeometry().setIndex(faces);
    shape.setAttribute('position', new BufferAttribute(new Float32Array(corners), 3));
    shape.setAttribute('uv', new BufferAttribute(new Float32Array(uvs), 2));
    // An unlit material, so the shape can do without normals.
    return new Mesh(shape, new MeshBasicMaterial({ map: atlas, transparent: true, toneMapped: false }));
  }
}
