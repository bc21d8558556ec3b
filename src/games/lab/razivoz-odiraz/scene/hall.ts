/*
 * Shows up to four tables, with number card and dish, for the course at hand. The tables are built
 * once and reused: lay picks as many as there are numbers, places them and changes card and dish,
 * either at once or halfway through a flip timed by the scene clock. The flip writes turn, pop and
 * sparkle die away by themselves, and update makes scale and glow of the three.
 */
import { CylinderGeometry, Group, Mesh, MeshLambertMaterial, type Sprite, Vector3 } from 'three';
import { glow } from '../../../scene/glow';
import { Painting, plate } from '../../../scene/painting';
import type { SceneClock } from '../../../scene/timers';
import type { CourseKey } from '../state';
import type { Larder } from './larder';
import { tablesAt } from './layout';
import { drawCard } from './signs';

const CARD = { width: 256, height: 208, units: 0.56, y: 1.1 };
/**
 * Used for the dish group and again in dishAt, so the two agree when it changes.
 */
const DISH = new Vector3(0, 0.68, 0.3);
const MOST = 4;
const FLIP_S = 0.42;

/** A table with its number, and its plate once that has come. */
class Table extends Group {
  number = 0;
  served = false;
  top = false;
  pop = 0;
  sparkle = 0;
  /** 1 face on, 0 edge on. */
  turn = 1;
  readonly #map = new Painting(CARD.width, CARD.height);
  readonly #card = plate(this.#map, CARD.units);
  readonly #dish = new Group();
  readonly #halo: Sprite = glow('#ffe080', 1.9, 0);

  constructor(larder: Larder, brass: MeshLambertMaterial) {
    super();
    const pole = new Mesh(new CylinderGeometry(0.02, 0.02, 0.4, 8), brass);
    pole.position.set(0, 0.8, -0.02);
    this.#card.position.y = CARD.y;
    this.#dish.position.copy(DISH);
    this.#halo.position.set(0, 1.2, 0.2);
    this.add(larder.take('table'), pole, this.#card, this.#dish, this.#halo);
  }

  set(number: number, served: boolean, top: boolean): void {
    Object.assign(this, { number, served, top });
    // The key spells out the three values that the drawing depends on.
    this.#map.show(`${number} ${served} ${top}`, (pen, width, height) =>
      drawCard(pen, width, height, number, served, top),
    );
    this.#dish.visible = served;
  }

  lay(dish: Group): void {
    // Swaps the contents but keeps the group, so place, scale and visibility carry over to the new
    // dish.
    this.#dish.clear().add(dish);
  }

  get dishAt(): Vector3 {
    // In the hall's own coordinates, without the table's turn or scale, whereas cardAt gives a
    // world position. Both hand out a fresh vector that the caller may change.
    return this.position.clone().add(DISH);
  }

  get cardAt(): Vector3 {
    return this.#card.getWorldPosition(new Vector3());
  }

  update(dt: number, t: number): void {
    // Decays by time, not by frames: a pop of 1 makes the dish half as large again, and less than
    // 1 percent of it is left after a second.
    this.pop *= Math.exp(-5 * dt);
    this.sparkle = Math.max(0, this.sparkle - 0.9 * dt);
    const size = 1 + 0.3 * this.pop;
    // The least width of 0.02 keeps an edge-on card from a zero scale, whose matrix has no
    // inverse.
    this.#card.scale.set(size * Math.max(0.02, this.turn), size, 1);
    this.#dish.scale.setScalar(1 + 0.5 * this.pop);
    // Capped at 0.8, so a sparkle of 1 holds its full glow for about 0.2 s before it fades,
    // flickering with the sine.
    this.#halo.material.opacity = Math.min(0.8, this.sparkle) * (0.8 + 0.2 * Math.sin(14 * t));
  }
}

interface Laid {
  course: CourseKey;
  tables: readonly number[];
  served?: readonly number[];
  top: number | null;
}

/** The tables of the course that is being served. */
export class Hall extends Group {
  readonly #tables: Table[];
  #shown: Table[] = [];

  constructor(
    private readonly larder: Larder,
    private readonly clock: SceneClock,
  ) {
    super();
    const brass = new MeshLambertMaterial({ color: '#d9a43a' });
    this.#tables = Array.from({ length: MOST }, () => new Table(larder, brass));
    this.add(...this.#tables);
  }

  get tables(): readonly Table[] {
    return this.#shown;
  }

  of(number: number): Table | undefined {
    // During a flip a table answers to its old number until the card is edge on.
    return this.#shown.find((table) => table.number === number);
  }

  /** Turns the cards over one after another, unless it is done at once. */
  lay({ course, tables, served = [], top }: Laid, atOnce: boolean): void {
    const places = tablesAt(tables.length);
    this.#shown = this.#tables.slice(0, tables.length);
    for (const [index, table] of this.#tables.entries()) {
      const number = tables[index];
      const place = places[index];
      table.visible = number !== undefined;
      if (number === undefined || !place) continue;
      table.position.copy(place);
      // Put off as a function so that the old dish and number stay in view until the card is edge
      // on.
      const change = () => {
        table.lay(this.larder.take(course));
        table.set(number, served.includes(number), number === top);
      };
      // Undoes a flip that was cut short and left the card narrowed.
      table.turn = 1;
      if (atOnce) {
        Object.assign(table, { pop: 0, sparkle: 0 });
        change();
        continue;
      }
      let changed = false;
      this.clock.tween({
        seconds: FLIP_S,
        delayS: 0.18 * index,
        step(share) {
          // Face on at both ends and edge on at a share of 0.5, where the change goes unseen.
          table.turn = Math.abs(Math.cos(Math.PI * share));
          // A step may jump past the middle, hence the test for at least half; changed keeps later
          // steps from taking another dish.
          if (share >= 0.5 && !changed) change();
          changed ||= share >= 0.5;
        },
      });
    }
  }

  update(dt: number, t: number): void {
    for (const table of this.#shown) table.update(dt, t);
  }
}
