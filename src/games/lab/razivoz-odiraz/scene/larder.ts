/*
 * Hands out copies of the kitchen's models at set sizes and keeps the rows of places where food
 * piles up. Larder finds a model by name, fits it once and clones that from then on. Crate fills
 * its places at construction, Shelf refills them when the course changes. Stock's show and put
 * record what should be seen, and update has to run each frame to turn that into growth, shrinking
 * and bounce.
 */
import { Group, type Object3D, type Vector3 } from 'three';
import { approach } from '../../../scene/easing';
import { type Fitted, fit } from '../../../scene/shapes';
import type { CourseKey } from '../state';
import { CRATE } from '../stock';
import { CRATE_SLOTS, SHELF_SLOTS } from './layout';

export type Ingredient = (typeof CRATE)[number];
type Thing = Ingredient | CourseKey | 'plate' | 'table' | 'cleaver' | 'pan' | 'chips' | 'tail';

/** Widths, or the heights of what is tall. */
const SIZES: Record<Thing, { size: number; along?: 'y' }> = {
  carrot: { size: 0.4, along: 'y' },
  potato: { size: 0.27 },
  pea: { size: 0.34 },
  onion: { size: 0.22 },
  soup: { size: 0.52 },
  pie: { size: 0.52 },
  trifle: { size: 0.52 },
  cheese: { size: 0.52 },
  plate: { size: 0.46 },
  table: { size: 1.12 },
  cleaver: { size: 0.5, along: 'y' },
  pan: { size: 0.62 },
  chips: { size: 0.95, along: 'y' },
  tail: { size: 0.62, along: 'y' },
};
const CARROT_TILT = 1.25;

/** Copies of all that is eaten, and of what it is made with. */
export class Larder {
  readonly #fitted = new Map<Thing, Fitted>();

  constructor(private readonly food: Object3D | undefined) {}

  take(name: Thing): Group {
    let fitted = this.#fitted.get(name);
    if (!fitted) {
      const found = this.food?.getObjectByName(name);
      const { size, along = 'x' } = SIZES[name];
      // A model that isn't found gives an empty group, so callers can add and place it as usual.
      // Nothing is cached, so the next call looks again.
      if (!found) return new Group();
      fitted = fit(found, size, { along });
      this.#fitted.set(name, fitted);
    }
    const thing = new Group().add(fitted.clone());
    if (name !== 'carrot') return thing;
    // About 72 degrees, which lays the carrot nearly flat after it was fitted by its height. The
    // turn sits on the inner clone, so the returned group's own rotation stays free for the
    // caller.
    thing.children[0]?.rotation.set(0, 0, CARROT_TILT);
    return new Group().add(thing);
  }
}

/**
 * `on` is the target, `size` the eased scale that follows it from 0 to 1, and `pop` what is left
 * of the arrival bounce.
 */
interface Slot {
  holder: Group;
  on: boolean;
  size: number;
  pop: number;
}

/** A row of places that fill up and empty from the end. */
class Stock extends Group {
  readonly #slots: Slot[];
  held = 0;

  constructor(private readonly places: readonly Vector3[]) {
    super();
    this.#slots = places.map((place, index) => {
      const holder = new Group();
      holder.position.copy(place);
      holder.rotation.y = 1.3 * index;
      return { holder, on: false, size: 0, pop: 0 };
    });
    this.add(...this.#slots.map(({ holder }) => holder));
  }

  protected fill(index: number, thing: Object3D): void {
    const holder = this.#slots[index]?.holder;
    holder?.clear().add(thing);
  }

  at(index: number): Vector3 {
    return (this.places[index] ?? this.places[0]) as Vector3;
  }

  /** How many are shown, at once or as they come. */
  show(count: number, atOnce = false): void {
    this.held = count;
    for (const [index, slot] of this.#slots.entries()) {
      slot.on = index < count;
      if (atOnce) slot.size = Number(slot.on);
    }
  }

  /** One arrives, with a bounce, or goes. */
  put(index: number, on: boolean): void {
    const slot = this.#slots[index];
    if (!slot) return;
    // A place at or above `held` stays off even when asked on, so show has to raise the count
    // first: with 3 held, put(3, true) shows nothing.
    slot.on = on && index < this.held;
    // Starting from zero makes an arrival grow from nothing, and makes a departure vanish at the
    // next update instead of shrinking.
    slot.size = 0;
    slot.pop = Number(slot.on);
  }

  update(dt: number): void {
    for (const slot of this.#slots) {
      slot.size = approach(slot.size, Number(slot.on), 12, dt);
      slot.pop *= Math.exp(-6 * dt);
      slot.holder.visible = slot.size > 0.02;
      // A fresh pop of 1 would give up to 1.4 times the size; after 0.1 s it has decayed to 0.55,
      // a factor of 1.22.
      slot.holder.scale.setScalar(slot.size * (1 + 0.4 * slot.pop));
    }
  }
}

export class Crate extends Stock {
  constructor(larder: Larder) {
    super(CRATE_SLOTS);
    for (const [index, kind] of CRATE.entries()) this.fill(index, larder.take(kind));
  }
}

export class Shelf extends Stock {
  #course: CourseKey | undefined;

  constructor(private readonly larder: Larder) {
    super(SHELF_SLOTS);
  }

  /** Another of what it holds. */
  dish(): Group {
    return this.larder.take(this.#course ?? 'soup');
  }

  serve(course: CourseKey): void {
    // Serving the same course again keeps the clones that already lie there.
    if (course === this.#course) return;
    this.#course = course;
    for (const index of SHELF_SLOTS.keys()) this.fill(index, this.larder.take(course));
  }
}
