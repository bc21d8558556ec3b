/*
 * Draws the board as a wreath and animates the treat that hangs at each number. lay, hit and take
 * only note what is to come and when, as times in each slot; update then works out every pose from
 * the clock, so it has to run each frame with the same clock that those calls were given. A new
 * treat waits in a slot's next until its swap is half done. The number tags are one painted
 * picture, redrawn only when the layout or the held treats change.
 */
import {
  type BufferGeometry,
  CatmullRomCurve3,
  Color,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  Object3D,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { angleOf, BOARD_ORDER, pointAt } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { approach, easeOutBack, randomAround, randomIn, sineBump } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { heavyText, Painting, plate, tex } from '../../../scene/painting';
import { treatAt } from '../logic';
import type { Layout, Treat } from '../state';
import { GOLD, TREAT_COLORS, TREAT_SIZE, WREATH } from './layout';
import { needle, type TreatShop } from './treats';

const NEEDLES = 1000;
const GREENS = ['#1c5a30', '#2a7a41', '#17492a', '#35904f', '#22683a', '#3fa05a'];
const STAR_SIZE = 0.62;
/**
 * Each place starts this much after the one before: place 19 begins 0.665 s in and is done at
 * about 1.29 s.
 */
const RIPPLE_S = 0.035;
const SWAP_S = 0.62;
const HOP_S = 0.5;
/** A treat that has been taken grows back after so long. */
const BACK_S = 1;
/**
 * 1024 px over 4.3 units is about 238 px a unit, so tags centre some 424 px from the middle, and
 * their 65 px discs still fit within the 512.
 */
const TAGS = { px: 1024, units: 4.3, radius: 1.78 };
const HELD_ALPHA = 0.45;
/**
 * Long enough ago for a clock that starts at 0: there, a swap counts as 14.5 lengths old and a
 * taking as 9 s old, so both are over.
 */
const NEVER = -9;
const RIBBON = { turns: 10, radius: 0.33 };

/**
 * shows is what the mesh wears now, next what it will wear, or null when nothing waits. The three
 * times are in seconds on update's clock.
 */
interface Slot {
  number: number;
  mesh: Mesh<BufferGeometry, Material>;
  shows: Treat | 'star';
  next: Treat | 'star' | null;
  swapAt: number;
  hopAt: number;
  takenAt: number;
  seed: number;
  /** How far it has stepped back. */
  back: number;
}

function needles(): InstancedMesh {
  const mesh = new InstancedMesh(needle(), new MeshStandardMaterial({ roughness: 0.8 }), NEEDLES);
  const spot = new Object3D();
  // In this order the needle first spins about itself, then leans towards the viewer, and last
  // turns within the wreath's plane.
  spot.rotation.order = 'ZXY';
  for (const index of range(0, NEEDLES - 1)) {
    const angle = (index / NEEDLES) * 2 * Math.PI;
    // The angle round the tube covers the front half and a little more, so hardly any needles go
    // to the back.
    const round = randomIn(-0.3, Math.PI + 0.3);
    const out = WREATH.radius + 0.17 * Math.cos(round);
    spot.position.set(out * Math.cos(angle), out * Math.sin(angle), 0.15 * Math.sin(round));
    // The last angle points the needle away from the wreath's centre, or half a turn further,
    // towards it, when it grows on the inner side.
    spot.rotation.set(
      randomIn(0.2, 1.1),
      randomAround(0.6),
      angle - Math.PI / 2 + (Math.cos(round) < 0 ? Math.PI : 0) + randomAround(0.9),
    );
    // This object is never drawn, so its matrix must be brought up to date by hand. setMatrixAt
    // copies the values, which lets one object serve for all needles.
    spot.updateMatrix();
    mesh.setMatrixAt(index, spot.matrix);
    mesh.setColorAt(index, new Color(GREENS[index % GREENS.length]));
  }
  return mesh;
}

function berries(): InstancedMesh {
  const mesh = new InstancedMesh(
    new SphereGeometry(0.05, 10, 8),
    new MeshStandardMaterial({ color: '#d8182c', roughness: 0.35 }),
    60,
  );
  for (const index of range(0, 59)) {
    // Twenty groups of three, 18° apart and shifted by half a step. Berry 4 is the middle one of
    // group 1: 18° + 9° + 2° = 29°.
    const angle = (Math.floor(index / 3) / 20) * 2 * Math.PI + Math.PI / 20 + (index % 3) * 0.035;
    const out = WREATH.radius + 0.045 * ((index % 3) - 1);
    mesh.setMatrixAt(index, new Matrix4().makeTranslation(out * Math.cos(angle), out * Math.sin(angle), 0.26));
  }
  return mesh;
}

/** Wound round it, and in sight between every other pair of treats. */
function ribbon(): Mesh {
  // Eight points make one winding. It is foremost at its third point, 9° along, and again every
  // 36°. The last point stops short of the first, because the closed curve joins them itself.
  const way = range(0, 8 * RIBBON.turns - 1).map((step) => {
    const angle = (step / (8 * RIBBON.turns)) * 2 * Math.PI;
    const round = (step / 8) * 2 * Math.PI;
    const out = WREATH.radius + RIBBON.radius * Math.cos(round);
    return new Vector3(out * Math.cos(angle), out * Math.sin(angle), RIBBON.radius * Math.sin(round));
  });
  const shape = new TubeGeometry(new CatmullRomCurve3(way, true), 16 * RIBBON.turns, 0.045, 5, true);
  return new Mesh(shape, new MeshStandardMaterial({ color: '#ffd65c', emissive: '#8a6a18', roughness: 0.35 }));
}

const bullPicture = (): Painting =>
  tex(256, 256, (pen) => {
    const rings: [number, string][] = [
      [126, '#e9b64a'],
      [112, '#1d7a38'],
      [76, '#e9b64a'],
      [66, '#c8142a'],
    ];
    // Largest first, as each disc covers the middle of the one before.
    for (const [radius, color] of rings) {
      pen.fillStyle = color;
      pen.beginPath();
      pen.arc(128, 128, radius, 0, 2 * Math.PI);
      pen.fill();
    }
    pen.fillStyle = '#ffe07a';
    pen.beginPath();
    for (const point of range(0, 9)) {
      const radius = point % 2 ? 24 : 58;
      // Canvas y grows downwards, so subtracting the cosine puts the first tip at the top.
      pen.lineTo(128 + radius * Math.sin((point * Math.PI) / 5), 128 - radius * Math.cos((point * Math.PI) / 5));
    }
    pen.fill();
  });

/** The board: a holly wreath that carries a treat for every number. */
export class Wreath extends Group {
  readonly #shop: TreatShop;
  readonly #slots: Slot[];
  readonly #tagMap = new Painting(TAGS.px, TAGS.px);
  readonly #light = glow('#fff2b0', 1.2, 0);
  #lit = 0;
  #layout: Layout | null = null;
  /**
   * A copy of the last treats passed to hold, kept even before there is a layout to draw.
   */
  #held: readonly Treat[] = [];

  constructor(shop: TreatShop) {
    super();
    this.#shop = shop;
    this.position.copy(WREATH.at);
    const core = new MeshStandardMaterial({ color: '#163f24', roughness: 0.9 });
    const bull = plate(bullPicture(), 0.78);
    bull.position.z = 0.05;
    const tags = plate(this.#tagMap, TAGS.units);
    tags.position.z = 0.42;
    this.#slots = BOARD_ORDER.map((number, place) => {
      const { x, y } = pointAt(WREATH.radius, angleOf(number));
      // Only a filling until lay brings a real layout.
      const shows = (place % 5) as Treat;
      const mesh = shop.make(shows, TREAT_SIZE);
      mesh.position.set(x, y, 0.3);
      return {
        number,
        mesh,
        shows,
        next: null,
        swapAt: NEVER,
        hopAt: NEVER,
        takenAt: NEVER,
        seed: place * 1.7,
        back: 0,
      };
    });
    const ring = new TorusGeometry(WREATH.radius, 0.18, 10, 48);
    this.add(new Mesh(ring, core), needles(), berries(), ribbon(), bull, tags, this.#light);
    this.add(...this.#slots.map(({ mesh }) => mesh));
  }

  /** Ripples round from the 20, or is there at once. */
  lay(layout: Layout, t: number, atOnce: boolean): void {
    for (const [place, slot] of this.#slots.entries()) {
      const shows = treatAt(layout, slot.number);
      // There is no shape for -1, so treat 0 hangs there. next has to be set before #apply, which
      // does nothing while it is null.
      slot.next = shows === -1 ? 0 : shows;
      slot.hopAt = slot.takenAt = NEVER;
      slot.swapAt = atOnce ? NEVER : t + place * RIPPLE_S;
      if (atOnce) this.#apply(slot);
    }
    // Stored before drawing, since #drawTags reads it. The tags change at once, even while the
    // treats still ripple.
    this.#layout = layout;
    this.#drawTags();
  }

  /** What the thrower has already steps back. */
  hold(treats: readonly Treat[]): void {
    // Equal lists in equal order give equal text, such as "0,2", which saves repainting the whole
    // picture.
    if (String(treats) === String(this.#held)) return;
    this.#held = [...treats];
    this.#drawTags();
  }

  /** Where a number's treat hangs, or the bull, in the world. */
  spot(out: Vector3, number: number): Vector3 {
    const slot = this.#slots.find((one) => one.number === number);
    // Slots hold positions within the group, so the wreath's own place is added. A number without
    // a slot, such as 25, gives the centre.
    return slot ? out.copy(slot.mesh.position).add(WREATH.at) : out.copy(WREATH.at).setZ(0.2);
  }

  hit(number: number, t: number): void {
    const slot = this.#slots.find((one) => one.number === number);
    if (slot) slot.hopAt = t;
    // Without a slot the light goes to the middle, so the bull lights up too.
    this.#light.position.set(slot?.mesh.position.x ?? 0, slot?.mesh.position.y ?? 0, 0.35);
    this.#lit = 1;
  }

  take(number: number, t: number): void {
    const slot = this.#slots.find((one) => one.number === number);
    if (slot) slot.takenAt = t;
  }

  update(t: number, dt: number): void {
    // The light fades out within half a second while it grows from 0.9 to 1.7.
    this.#lit = Math.max(0, this.#lit - 2 * dt);
    this.#light.material.opacity = 0.8 * this.#lit;
    this.#light.scale.setScalar(0.9 + 0.8 * (1 - this.#lit));
    for (const slot of this.#slots) {
      slot.back = approach(slot.back, Number(this.#isHeld(slot.shows)), 6, dt);
      this.#pose(slot, t);
    }
  }

  #isHeld(treat: Treat | 'star' | -1): boolean {
    return treat !== 'star' && treat !== -1 && this.#held.includes(treat);
  }

  #pose(slot: Slot, t: number): void {
    const { mesh, seed } = slot;
    // Below 0 the swap still waits its turn and the old treat stays; from 1 on it is over.
    const swap = (t - slot.swapAt) / SWAP_S;
    // A held treat shrinks to 55% of its size; the star pulses by 5% instead.
    let size = slot.shows === 'star' ? STAR_SIZE * (1 + 0.05 * Math.sin(3 * t)) : TREAT_SIZE * (1 - 0.45 * slot.back);
    let tilt = 0.06 * Math.sin(1.3 * t + seed);
    if (swap >= 0 && swap < 1) {
      // The change happens at the middle, where the size is near zero. At a quarter of the way the
      // old treat is at half size and tilted by 1.5 more; both halves meet at a tilt of 3.
      if (swap >= 0.5 && slot.next !== null) this.#apply(slot);
      size *= swap < 0.5 ? 1 - 2 * swap : easeOutBack(2 * swap - 1, 1.9);
      tilt += swap < 0.5 ? 6 * swap : 6 * (1 - swap);
    } else if (swap >= 1 && slot.next !== null) this.#apply(slot);
    const away = t - slot.takenAt;
    if (away < BACK_S) size = 0.001;
    else if (away < BACK_S + 0.4) size *= easeOutBack((away - BACK_S) / 0.4, 1.9);
    const hop = sineBump((t - slot.hopAt) / HOP_S);
    mesh.position.z = 0.3 + 0.35 * hop;
    // The floor keeps the scale above zero, where the matrix could no longer be inverted.
    mesh.scale.setScalar(Math.max(0.001, size * (1 + 0.35 * hop)));
    mesh.rotation.set(0, slot.shows === 'star' ? 0.5 * Math.sin(1.4 * t) : 0.3 * Math.sin(0.8 * t + seed), tilt);
  }

  #apply(slot: Slot): void {
    if (slot.next === null) return;
    slot.shows = slot.next;
    // Cleared so that later frames don't dress the mesh again.
    slot.next = null;
    this.#shop.dress(slot.mesh, slot.shows);
  }

  #drawTags(): void {
    const layout = this.#layout;
    if (!layout) return;
    const scale = TAGS.px / TAGS.units;
    this.#tagMap.paint((pen) => {
      for (const number of BOARD_ORDER) {
        const { x, y } = pointAt(TAGS.radius, angleOf(number));
        const shows = treatAt(layout, number);
        const disc = (radius: number, color: string) => {
          pen.fillStyle = color;
          pen.beginPath();
          pen.arc(TAGS.px / 2 + x * scale, TAGS.px / 2 - y * scale, radius, 0, 2 * Math.PI);
          pen.fill();
        };
        const wild = shows === 'star' || shows === -1;
        // The pen keeps its alpha from one number to the next, so it is set both ways.
        pen.globalAlpha = this.#isHeld(shows) ? HELD_ALPHA : 1;
        disc(65, '#2a120a');
        disc(62, wild ? GOLD : (TREAT_COLORS[shows] ?? GOLD));
        disc(55, wild ? '#fff3b8' : '#fff9ee');
        heavyText(
          pen,
          String(number),
          TAGS.px / 2 + x * scale,
          TAGS.px / 2 - y * scale + 3,
          number > 9 ? 71 : 80,
          '#2a120a',
          false,
        );
      }
    });
  }
}
