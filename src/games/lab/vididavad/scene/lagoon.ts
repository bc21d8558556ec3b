import { Group, type Object3D, type PerspectiveCamera } from 'three';
import { BOARD_ORDER } from '../../../../common/board';
import { approach } from '../../../scene/easing';
import type { Effects } from '../../../scene/sea/effects';
import { ALL_CELLS, parseCell } from '../fleet';
import { freshSea } from '../sea';
import type { Cell, Landing, Sea, Ship, ShipType, Side } from '../state';
import { Buoys } from './buoys';
import { Flares } from './flares';
import { cellIndex } from './layout';
import { Marks } from './marks';
import { Numbers } from './numbers';
import { Vessels } from './vessels';
import { Waters } from './water';

const NO_LANES: readonly number[] = [];
const SWEEP_S = 0.95;
/** When the fog is thickest, another sea may take the place of this one. */
export const SWEPT_S = 0.45;
const PLACES = ALL_CELLS.map((cell) => ({ cell, index: cellIndex(cell), number: parseCell(cell).number }));

/** The sea in the middle, as far as those who fire at it know it. */
export class Lagoon extends Group {
  readonly waters = new Waters();
  readonly vessels: Vessels;
  readonly marks: Marks;
  readonly #buoys = new Buoys();
  readonly #numbers = new Numbers();
  readonly #flares: Flares;
  readonly #wrecked = new Set<Cell>();
  #side: Side = 'blue';
  #sea: Sea = freshSea();
  #fleet: readonly Ship[] = [];
  /** Before and after a game there is nothing to hide. */
  #open = true;
  #sweepS = 0;

  constructor(models: ReadonlyMap<string, Object3D>, effects: Effects) {
    super();
    this.marks = new Marks(effects);
    this.vessels = new Vessels(models, effects);
    this.#flares = new Flares(effects);
    this.add(this.waters, this.#buoys, this.#numbers, this.#flares, this.marks, this.vessels);
  }

  /** This side's sea, at once and as it stands. */
  show(side: Side, sea: Sea, fleet: readonly Ship[]): void {
    this.#side = side;
    this.#sea = sea;
    this.#fleet = fleet;
    this.#clear(false);
    for (const { cell, index } of PLACES) {
      const result = sea.fired[cell];
      if (result) this.marks.put(cell, result, false);
      const look = this.waters.cells[index];
      if (look) Object.assign(look, { fog: result ? 0 : 1, hit: result === 'hit' ? 0.5 : 0, flash: 0 });
    }
    for (const type of sea.sunk) this.reveal(type, true);
  }

  /** Open water, for ships to parade on: both sides' or one's. */
  open(parade: Side | 'both'): void {
    this.#clear(true);
    this.vessels.parade = parade;
  }

  #clear(open: boolean): void {
    this.#open = open;
    this.#wrecked.clear();
    this.marks.sweepUp();
    this.vessels.hideAll();
  }

  /** The fog closes over the whole sea and lifts again. */
  sweep(): void {
    this.#sweepS = SWEEP_S;
  }

  stopSweep(): void {
    this.#sweepS = 0;
  }

  land({ cell, result }: Landing): void {
    if (result === 'already') return;
    this.marks.put(cell, result, true);
    const look = this.waters.cells[cellIndex(cell)];
    if (look) Object.assign(look, { fog: Math.min(look.fog, 0.6), flash: result === 'hit' ? 1 : 0.5 });
  }

  /** A ship that has sunk comes up over its cells; none without its model. */
  reveal(type: ShipType, settled: boolean): Ship | undefined {
    const ship = this.#fleet.find((each) => each.type === type);
    if (!ship || !this.vessels.reveal(this.#side, ship, settled)) return undefined;
    this.marks.cover(ship.cells, settled);
    for (const cell of ship.cells) this.#wrecked.add(cell);
    return ship;
  }

  /** Its numbers show only while they are aimed at. */
  update(t: number, dt: number, aimedAt: boolean): void {
    this.#sweepS = Math.max(0, this.#sweepS - dt);
    this.waters.sweep.value = 0.95 * Math.sin((this.#sweepS / SWEEP_S) * Math.PI);
    this.#ease(dt);
    this.waters.update(t);
    this.#buoys.update(t);
    this.#flares.update(t, dt, this.#open ? NO_LANES : this.#sea.spotted);
    this.marks.update(t, dt);
    this.vessels.update(t, dt);
    this.#numbers.opacity = approach(this.#numbers.opacity, aimedAt && !this.#open ? 1 : 0, 5, dt);
  }

  /** Once the camera stands where it will be drawn from. */
  fitNumbers(t: number, camera: PerspectiveCamera, heightPx: number): void {
    this.#numbers.update(t, camera, heightPx);
  }

  #ease(dt: number): void {
    const { fired, spotted } = this.#sea;
    const open = this.#open;
    for (const { cell, index, number } of PLACES) {
      const look = this.waters.cells[index];
      if (!look) continue;
      const burning = fired[cell] === 'hit' ? 0.5 : 0;
      look.flash *= Math.exp(-3 * dt);
      look.fog = approach(look.fog, open || fired[cell] ? 0 : 1, 2.5, dt);
      look.hit = approach(look.hit, open ? 0 : this.#wrecked.has(cell) ? 1 : burning, 3, dt);
      look.spot = approach(look.spot, !open && spotted.includes(number) ? 1 : 0, 3, dt);
    }
    // The inner cells come first, in the board's order.
    for (let position = 0; position < BOARD_ORDER.length; position++) {
      this.#numbers.lit[position] = this.waters.cells[position]?.spot ?? 0;
    }
  }
}
