/*
 * Draws a ring of villages as placed copies of a few models, with a numbered disc for each, and
 * animates both. The constructor fixes spot, turn and plate from a village's place in the board
 * order, which is also the slot of its disc. Calls from the game write wishes into the village
 * records and #stop but draw nothing; update turns these into hops, blinks and plate sizes, so it
 * has to keep running for a change to show.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { BED_RADIANS, BOARD_ORDER } from '../../../../common/board';
import { approach, seededRandom } from '../../../scene/easing';
import { NumberDiscs } from '../../../scene/number-discs';
import { Copies, fit } from '../../../scene/shapes';
import { PLATES, polar, VILLAGES } from './layout';

const WIDTH = 2.25;
const HOP_S = 0.55;
const PLATE = { y: 1.1, size: 1.28, stop: 2.1 };
const LOOK = {
  idle: '#fff8e6',
  stop: '#f2b51e',
  flash: '#ff8a1f',
  hit: '#ffffff',
  found: '#a9e3b6',
  missed: '#e6b5a4',
};

export type PlateLook = keyof typeof LOOK;

/**
 * What one village is to show and how far it has got. hopS and blinkS count down the seconds left,
 * 0 meaning none; size is the eased plate size before any pulse.
 */
interface Village {
  number: number;
  copies: Copies | undefined;
  index: number;
  at: Vector3;
  yaw: number;
  hopS: number;
  hop: number;
  plateAt: Vector3;
  size: number;
  look: PlateLook;
  blink: PlateLook;
  blinkS: number;
  /** The size that its plate was last drawn at, and in which look. */
  drawn: number;
  drawnLook: PlateLook;
}

/**
 * Scratch vector for both placing steps, so that at and plateAt stay as they were laid out.
 */
const place = new Vector3();

/** Twenty villages of three kinds, each with its number at the shore. */
export class Villages extends Group {
  readonly #discs = new NumberDiscs(false, 0.02);
  readonly #all: Village[];
  #stop = 0;

  constructor(models: readonly (Object3D | undefined)[]) {
    super();
    const random = seededRandom(11);
    const kinds = models.map((model, kind) => {
      // Kinds take turns around the board: three models share twenty numbers as 7, 7 and 6. This
      // must agree with kind and index below, where position 19 gets kind 1 and index 6, the last
      // of its seven.
      const count = BOARD_ORDER.filter((_, position) => position % models.length === kind).length;
      return model && new Copies(fit(model, WIDTH), count);
    });
    this.#all = BOARD_ORDER.map((number, position) => {
      const angle = position * BED_RADIANS;
      return {
        number,
        copies: kinds[position % kinds.length],
        index: Math.floor(position / kinds.length),
        // Their fronts towards us, and a little to the road.
        at: polar(angle, VILLAGES),
        yaw: 0.55 * Math.sin(-angle) + 0.3 * (random() - 0.5),
        hopS: 0,
        hop: 0,
        plateAt: polar(angle, PLATES, PLATE.y),
        size: PLATE.size,
        look: 'idle',
        blink: 'idle',
        blinkS: 0,
        drawn: 0,
        drawnLook: 'idle',
      };
    });
    for (const village of this.#all) this.#place(village);
    for (const copies of kinds) {
      if (!copies) continue;
      copies.frustumCulled = false;
      this.add(copies);
    }
    this.add(this.#discs);
  }

  /**
   * A number off the board, such as 0, gives index -1 and so no village; hop and blink then do
   * nothing.
   */
  #of(number: number): Village | undefined {
    return this.#all[BOARD_ORDER.indexOf(number)];
  }

  /** So much smaller than in play. */
  plates = 1;

  /** The one to throw at; 0 for none. */
  set stop(number: number) {
    this.#stop = number;
  }

  /** What has become of each village so far. */
  mark(looks: ReadonlyMap<number, PlateLook>): void {
    // Villages absent from the map fall back to idle, so the caller passes the full picture each
    // time.
    for (const village of this.#all) village.look = looks.get(village.number) ?? 'idle';
  }

  hop(number: number, height: number): void {
    const village = this.#of(number);
    if (village) Object.assign(village, { hopS: HOP_S, hop: height });
  }

  blink(number: number, blink: PlateLook, seconds: number): void {
    const village = this.#of(number);
    if (village) Object.assign(village, { blink, blinkS: seconds });
  }

  calm(): void {
    for (const village of this.#all) village.hopS = village.blinkS = 0;
  }

  /**
   * The share runs from 0 to 1 as hopS falls from 0.55 to 0. The height follows half a sine wave,
   * with its top at 0.275 s left; the size follows a whole one, 1.09 a quarter of the way through
   * and 0.91 at three quarters.
   */
  #place({ copies, index, at, yaw, hopS, hop }: Village): void {
    const share = 1 - hopS / HOP_S;
    place.copy(at).y += hopS > 0 ? Math.sin(Math.PI * share) * hop : 0;
    copies?.place(index, place, { yaw, size: hopS > 0 ? 1 + 0.09 * Math.sin(2 * Math.PI * share) : 1 });
  }

  update(t: number, dt: number): void {
    for (const [position, village] of this.#all.entries()) {
      if (village.hopS > 0) {
        village.hopS = Math.max(0, village.hopS - dt);
        // Also runs on the frame in which hopS reaches 0, which sets the village down at size 1.
        this.#place(village);
      }
      village.blinkS = Math.max(0, village.blinkS - dt);
      const isStop = village.number === this.#stop;
      // Shows at 0.5 s left, not at 0.4, again at 0.2, and not in the last sixth of a second, so a
      // blink ends in the lasting look.
      const blinks = village.blinkS > 0 && Math.floor(6 * village.blinkS) % 2 === 1;
      village.size = approach(village.size, isStop ? PLATE.stop : PLATE.size, 7, dt);
      // A blink outranks the stop, and the plates factor shrinks just those that are neither.
      const size = village.size * (blinks ? 1.2 : isStop ? 1 + 0.05 * Math.sin(4 * t) : this.plates);
      const look = blinks ? village.blink : isStop ? 'stop' : village.look;
      // Spares plates that have not visibly changed. As drawn starts at 0, the first update still
      // draws them.
      if (Math.abs(size - village.drawn) < 0.001 && look === village.drawnLook) continue;
      village.drawn = size;
      village.drawnLook = look;
      place.copy(village.plateAt).y += 0.3 * (village.size - PLATE.size);
      this.#discs.place(position, place, size, LOOK[look]);
    }
  }
}
