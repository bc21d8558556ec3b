/*
 * Makes the scenery round the boxes: floor, curtain, chasing lamps, sweeping beams, the two halves
 * of the money board and the text in lights. Floor and curtain are painted once and have no state
 * of their own. The moving pieces are driven from outside through step: Bulbs and Beams take the
 * running time and work out their look from it, while Tower and Ticker take the time since the
 * last frame and ease from their present state. Tower and Ticker also repaint a canvas when their
 * content changes.
 */
import {
  BoxGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  DoubleSide,
  Group,
  IcosahedronGeometry,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  Vector3,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { at } from '../../../../common/lists';
import { clamp, range } from '../../../../common/numbers';
import { approach, lerp } from '../../../scene/easing';
import { LightBeam } from '../../../scene/glow';
import { fittedText, Painting, type Pen, plate, softDisc, tex, withStops } from '../../../scene/painting';
import { placed, shadowed } from '../../../scene/shapes';
import { isRed, label, VALUES } from '../money';
import { BESIDE, TOWER, WALL } from './layout';

/**
 * The places on one tower. Reds and the rest must each come to exactly half of VALUES, since
 * plaques, figures and the height of the plate are all laid out by this number.
 */
const AMOUNTS = VALUES.length / 2;
const LETTERS_PX = { least: 66, most: 112 };

/** Polished boards with the studio's lights in them. */
export function floor(): Mesh {
  const map = tex(1024, 1024, (pen, size) => {
    const middle = size / 2;
    pen.fillStyle = '#2a0c2c';
    pen.fillRect(0, 0, size, size);
    // Ten rings, from a radius of 60 to 492, just inside the half width of 512. The arc's end of 7
    // is more than a full turn, which closes the circle.
    for (const ring of range(0, 9)) {
      pen.beginPath();
      pen.arc(middle, middle, 60 + 48 * ring, 0, 7);
      pen.lineWidth = ring === 4 ? 9 : 2;
      pen.strokeStyle = ring === 4 ? '#f2b23a' : 'rgba(255, 190, 120, 0.16)';
      pen.stroke();
    }
    // 36 wedges, one every 10 degrees. 0.0875 is the tangent of 5 degrees, so each reaches 5 to
    // either side of its middle and they meet edge to edge.
    for (const ray of range(0, 35)) {
      pen.save();
      pen.translate(middle, middle);
      pen.rotate((ray * Math.PI) / 18);
      pen.fillStyle = ray % 2 ? 'rgba(255, 160, 170, 0.05)' : 'rgba(0, 0, 0, 0.16)';
      pen.beginPath();
      pen.moveTo(0, 0);
      pen.lineTo(size, -size * 0.0875);
      pen.lineTo(size, size * 0.0875);
      pen.fill();
      pen.restore();
    }
    softDisc(pen, middle, middle, middle, '255, 120, 90', 0.35);
  });
  const paint = new MeshStandardMaterial({ map, roughness: 0.4, metalness: 0.15 });
  const mesh = new Mesh(new CircleGeometry(17, 48).rotateX(-Math.PI / 2), paint);
  mesh.receiveShadow = true;
  return mesh;
}

/** A great curtain round the back. */
export function curtain(): Mesh {
  const map = tex(1024, 256, (pen, width, height) => {
    for (const fold of range(0, 63)) {
      const x = (fold * width) / 64;
      pen.fillStyle = withStops(pen.createLinearGradient(x, 0, x + width / 64, 0), [
        [0, '#2c0318'],
        [0.45, '#8c1038'],
        [1, '#2c0318'],
      ]);
      // One pixel wider than the fold, so that no seam shows between neighbours; the next fold
      // paints over it.
      pen.fillRect(x, 0, width / 64 + 1, height);
    }
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, 'rgba(14, 2, 24, 0.96)'],
      [0.5, 'rgba(30, 4, 40, 0.35)'],
      [1, 'rgba(20, 2, 26, 0.75)'],
    ]);
    pen.fillRect(0, 0, width, height);
  });
  // An open half cylinder: in three.js these angles give the half with negative z, behind the
  // stage. Placed at z 7 with a radius of 17, it reaches back to −10. It is seen from within,
  // hence the double-sided material.
  const shape = new CylinderGeometry(17, 17, 26, 48, 1, true, Math.PI / 2, Math.PI);
  const mesh = new Mesh(shape, new MeshBasicMaterial({ map, side: DoubleSide, fog: false }));
  mesh.position.set(0, 12, 7);
  return mesh;
}

/** Rows of lamps that chase each other round whatever they frame. */
class Bulbs extends InstancedMesh<IcosahedronGeometry, MeshBasicMaterial> {
  readonly #lit = new Color('#fff3c0');
  readonly #dark = new Color('#a85a10');
  readonly #now = new Color();
  #beat = -1;
  /** 0 for dark, 1 for the usual chase, 2 for all that they have. */
  power = 1;

  constructor(frames: readonly (readonly Vector3[])[], gap: number) {
    const spots = frames.flatMap((corners) =>
      corners.slice(1).flatMap((corner, index) => {
        const from = at(corners, index);
        // Rounded to whole lamps, so the true gap differs a little from the one asked for: 6.57 at
        // 0.42 gives 16 lamps, 0.41 apart. Each stretch leaves out its end, where the next begins;
        // the last corner of a frame therefore has no lamp.
        const count = Math.round(from.distanceTo(corner) / gap);
        return range(0, count - 1).map((step) => from.clone().lerp(corner, step / count));
      }),
    );
    super(new IcosahedronGeometry(0.075, 1), new MeshBasicMaterial({ toneMapped: false }), spots.length);
    for (const [index, spot] of spots.entries()) {
      this.setMatrixAt(index, new Matrix4().makeTranslation(spot));
      // The first call also creates instanceColor, without which step does nothing.
      this.setColorAt(index, this.#lit);
    }
  }

  step(t: number): void {
    const beat = Math.floor(t * (this.power > 1 ? 14 : 5));
    // Colours are written only when the beat number changes, not every frame, so a new power shows
    // from the next change on.
    if (beat === this.#beat || !this.instanceColor) return;
    this.#beat = beat;
    for (let index = 0; index < this.count; index++) {
      // The usual chase has two lamps lit and one dark, and the dark one moves a place towards the
      // start with each beat. At full power every other lamp is lit and they swap.
      const lit = this.power > 1 ? (index + beat) % 2 === 0 : (index + beat) % 3 > 0;
      // At power 0 the lamps still keep 0.12 of their colour; from 0.88 up they have all of it.
      this.#now.copy(lit ? this.#lit : this.#dark).multiplyScalar(Math.min(1, 0.12 + this.power));
      this.setColorAt(index, this.#now);
    }
    this.instanceColor.needsUpdate = true;
  }
}

const corner = (x: number, y: number) => new Vector3(x, y, 0.12);

export function wallBulbs(): Bulbs {
  const [x, low, high] = [WALL.half + 0.66, 0.2, WALL.top + 0.22];
  return new Bulbs([[corner(-x, low), corner(-x, high), corner(x, high), corner(x, low)]], 0.42);
}

/** The beams that sweep down from the lighting rig. */
export class Beams extends Group {
  readonly #beams = range(0, 3).map((index) => ({
    beam: new LightBeam(index % 2 ? '#ff5a8a' : '#ffc46a', { lamp: 0.1, spot: 1.5 }),
    from: new Vector3((index - 1.5) * 4.6, 11.5, -3),
    to: new Vector3(),
    luck: 1.7 * index,
  }));
  power = 1;

  constructor() {
    super();
    this.add(...this.#beams.map(({ beam }) => beam));
  }

  step(t: number): void {
    for (const { beam, from, to, luck } of this.#beams) {
      // The two rates differ, so a spot wanders instead of going round one ellipse, and luck sets
      // the beams out of step with each other. z stays between 0 and 3.
      to.set(from.x * 0.9 + 3.2 * Math.sin(0.45 * t + luck), 0, 1.5 + 1.5 * Math.cos(0.37 * t + luck));
      beam.aim(from, to);
      beam.strength.value = 0.13 * this.power;
    }
  }
}

/** One half of the money board. */
export class Tower extends Group {
  readonly #side: number;
  /** 0 beside the wall, 1 beside the banker's offer. */
  #forward = 0;
  readonly #painting = new Painting(512, 1024);
  readonly #plaques: InstancedMesh;
  readonly #values: readonly number[];
  readonly #color: Color;
  readonly #gone = new Set<string>();
  readonly #now = new Color();

  constructor(frame: Object3D | undefined, red: boolean) {
    super();
    this.#side = red ? 1 : -1;
    this.#values = VALUES.filter((value) => isRed(value) === red);
    this.#color = new Color(red ? '#e3203a' : '#1f6bff');
    this.#plaques = new InstancedMesh(
      new RoundedBoxGeometry(1.86, 0.42, 0.2, 2, 0.08),
      new MeshStandardMaterial({ roughness: 0.4, emissive: '#ffffff', emissiveIntensity: 0.06 }),
      AMOUNTS,
    );
    const figures = plate(this.#painting, AMOUNTS * TOWER.step);
    figures.position.set(0, TOWER.firstY + ((AMOUNTS - 1) / 2) * TOWER.step + 0.05, 0.24);
    for (const place of range(0, AMOUNTS - 1)) {
      // The first value is at the top and the last at firstY. The plate is as high as all the
      // steps together, so the figures painted at even shares of its height fall on their plaques.
      const y = TOWER.firstY + (AMOUNTS - 1 - place) * TOWER.step + 0.05;
      this.#plaques.setMatrixAt(place, new Matrix4().makeTranslation(0, y, 0.12));
      this.#plaques.setColorAt(place, this.#color);
    }
    if (frame) this.add(shadowed(frame.clone()));
    this.add(this.#plaques, figures);
    this.step(0, false);
    this.#paint();
  }

  step(dt: number, forward: boolean): void {
    this.#forward = approach(this.#forward, forward ? 1 : 0, 3.2, dt);
    // The side turns the sign of both x and the turn, which makes the two towers mirror images. On
    // the way forward x goes from 6.05 to 4.5 and the size from 1 to 0.6.
    const [x, z] = [lerp(TOWER.x, BESIDE.x, this.#forward), lerp(TOWER.z, BESIDE.z, this.#forward)];
    placed(this, this.#side * x, 0, z, -this.#side * TOWER.turn);
    this.scale.setScalar(lerp(1, BESIDE.size, this.#forward));
  }

  /** Lights every amount again. */
  reset(): void {
    this.#gone.clear();
    this.#paint();
  }

  lose(amount: string): void {
    // Amounts are kept as text and must be spelled just as label writes them. One that belongs to
    // the other tower darkens nothing here.
    if (this.#gone.has(amount)) return;
    this.#gone.add(amount);
    this.#paint();
  }

  #paint(): void {
    const names = this.#values.map(label);
    this.#painting.show([...this.#gone].join(), (pen, width, height) => {
      for (const [place, name] of names.entries()) this.#figure(pen, name, width, (height * (place + 0.5)) / AMOUNTS);
    });
    for (const [place, name] of names.entries()) {
      this.#plaques.setColorAt(place, this.#gone.has(name) ? this.#now.set('#1b0d1c') : this.#color);
    }
    if (this.#plaques.instanceColor) this.#plaques.instanceColor.needsUpdate = true;
  }

  #figure(pen: Pen, name: string, width: number, y: number): void {
    // Set for lit and lost alike, because the pen keeps the value from the figure before.
    pen.globalAlpha = this.#gone.has(name) ? 0.16 : 1;
    fittedText(pen, name, width / 2, y + 4, { px: 74, width: width * 0.86 });
  }
}

/** The text in lights over the wall. One that is too long runs through. */
export class Ticker extends Group {
  readonly #painting = new Painting(1536, 160);
  readonly #face = plate(this.#painting, 0.8);
  #text = '';
  #x = 0;
  #wait = 0;

  constructor() {
    super();
    const frame = new Mesh(
      new RoundedBoxGeometry(8, 1.08, 0.3, 2, 0.1),
      new MeshStandardMaterial({ color: '#f0a828', roughness: 0.35, metalness: 0.4 }),
    );
    // Shares the face's geometry and lies just behind it, so a dark panel remains when the face
    // fades and is hidden.
    const dark = new Mesh(this.#face.geometry, new MeshBasicMaterial({ color: '#0a0503', toneMapped: false }));
    dark.position.z = 0.16;
    this.#face.position.z = 0.17;
    this.add(frame, dark, this.#face);
    this.position.set(0, WALL.top + 0.95, -0.1);
  }

  show(text: string): void {
    const next = text.toUpperCase();
    if (next === this.#text) return;
    this.#text = next;
    // 0 means that the text stands still or has yet to start, so a new text begins its run afresh.
    this.#x = 0;
    this.#draw();
  }

  step(dt: number, lit: boolean): void {
    const { color } = this.#face.material;
    color.setScalar(approach(color.r, lit ? 1 : 0, 4, dt));
    this.#face.visible = color.r > 0.1;
    this.#wait -= dt;
    // Text that fits needs no more drawing. Running text is drawn again at most about 14 times a
    // second.
    if (this.#x === 0 || this.#wait > 0) return;
    this.#wait = 0.07;
    this.#draw();
  }

  #draw(): void {
    this.#painting.paint((pen, width, height) => {
      pen.fillStyle = '#0a0503';
      pen.fillRect(0, 0, width, height);
      const font = (px: number) => `${px}px "Archivo Black", "Arial Black", sans-serif`;
      pen.font = font(LETTERS_PX.most);
      // Width grows with the letter size, so one measurement gives the size that fits: 1968 wide
      // at 112 px needs 84 px for the 1476 there is. Text 2952 wide would need 56, is held at 66
      // and has to run.
      const fitting = (LETTERS_PX.most * (width - 60)) / pen.measureText(this.#text).width;
      pen.font = font(clamp(fitting, LETTERS_PX.least, LETTERS_PX.most));
      pen.textBaseline = 'middle';
      pen.fillStyle = withStops(pen.createLinearGradient(0, 20, 0, height - 20), [
        [0, '#ffe69a'],
        [1, '#ff9d1c'],
      ]);
      const long = pen.measureText(this.#text).width;
      if (long < width - 40) {
        this.#x = 0;
        pen.fillText(this.#text, (width - long) / 2, height * 0.54);
      } else {
        const turn = long + 160;
        this.#x = this.#x === 0 ? 40 : this.#x - 18;
        // Once the first copy is a whole turn to the left, the second stands where the first would
        // start again, so the jump by one turn cannot be seen.
        if (this.#x < -turn) this.#x += turn;
        for (const copy of [0, 1]) pen.fillText(this.#text, this.#x + copy * turn, height * 0.54);
      }
      // Drawn last, over the letters, so that the dark lines cut them into small squares like
      // lamps.
      pen.fillStyle = 'rgba(10, 5, 3, 0.45)';
      for (let x = 0; x < width; x += 9) pen.fillRect(x, 0, 2.5, height);
      for (let y = 0; y < height; y += 9) pen.fillRect(0, y, width, 2.5);
    });
  }
}

export const block = (width: number, height: number, depth: number, color: string): Object3D =>
  new Mesh(new BoxGeometry(width, height, depth), new MeshStandardMaterial({ color, roughness: 0.4 }));
