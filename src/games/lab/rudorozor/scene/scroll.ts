/*
 * Builds a parchment between two rods and rolls it out or up. `write` repaints the text at once,
 * whether the scroll is open or not, while `open` is only a target that `update` eases towards.
 * Movement and scaling happen on an inner group, so the position and rotation of the scroll itself
 * stay with whoever places it.
 */
import { CylinderGeometry, Group, MeshStandardMaterial, SphereGeometry } from 'three';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Painting, plate } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import type { Answered } from '../state';
import { scrollText } from './drawings';
import { VIOLET } from './layout';

const PX = { width: 640, height: 832 };
const HEIGHT = 2.42;
const ROD = { y: 1.24, length: 2.02 };

/** A parchment that keeps the guesses at the chest on the plinth. */
export class Scroll extends Group {
  readonly #text = new Painting(PX.width, PX.height);
  readonly #sheet = new Group();
  #shown = 0;
  #pop = 0;
  open = false;

  constructor() {
    super();
    const paper = plate(this.#text, HEIGHT);
    paper.material.setValues({ color: '#dcd2c0', transparent: false, fog: false });
    const across = (shape: CylinderGeometry | SphereGeometry, x: number, y: number) =>
      shape.rotateZ(Math.PI / 2).translate(x, y, 0);
    const ends = [ROD.y, -ROD.y];
    const rods = ends.map((y) => across(new CylinderGeometry(0.075, 0.075, ROD.length, 14), 0, y));
    const knobs = ends.flatMap((y) => [-1, 1].map((side) => across(new SphereGeometry(0.105, 14, 10), side * 1.05, y)));
    const halo = glow(VIOLET, 4.6, 0.16);
    halo.position.z = -0.3;
    this.#sheet.add(
      paper,
      merged(rods, new MeshStandardMaterial({ color: '#8a5a2a', roughness: 0.5 })),
      merged(knobs, new MeshStandardMaterial({ color: '#e0a93a', roughness: 0.35, metalness: 0.3 })),
      halo,
    );
    this.add(this.#sheet);
  }

  /** With `lit`, its last row has just been written. */
  write(title: string, color: string, rows: readonly Answered[], lit = false): void {
    this.#text.paint((pen, width, height) => scrollText(pen, width, height, { title, color, rows, lit }));
    if (lit) this.#pop = 1;
  }

  update(t: number, dt: number): void {
    this.#shown = approach(this.#shown, Number(this.open), 5, dt);
    this.#pop *= Math.exp(-5 * dt);
    const size = 1 + 0.06 * this.#pop;
    // Rolled up it isn't drawn at all, which also keeps a nearly flat sheet out of sight.
    this.#sheet.visible = this.#shown > 0.02;
    // Only the height follows `#shown`, so the rods close in on the middle: half open, they stand
    // at 0.62 instead of 1.24 above and below it. A fresh row adds up to 6% in both directions.
    this.#sheet.scale.set(size, this.#shown * size, 1);
    this.#sheet.position.y = 0.05 * Math.sin(0.9 * t);
    this.#sheet.rotation.z = 0.012 * Math.sin(0.6 * t);
  }
}
