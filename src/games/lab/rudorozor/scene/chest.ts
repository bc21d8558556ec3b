/*
 * Shows one chest with its lid, halo and name plate. Callers set `shown` and `level`, and `update`
 * eases lid and halo towards them on each frame, while `settle` puts the lid there at once.
 * `stand` places the chest directly and `moveTo` hops it there over the scene's clock, with
 * `moving` true in between. The plate hangs in the group given as `aside`, not in the chest, so
 * whoever removes the chest must remove it there.
 */
import { Group, type Object3D, type Sprite, Vector3 } from 'three';
import { approach, lerp, sineBump, smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Tint } from '../../../scene/materials';
import { fittedText, plate, tex } from '../../../scene/painting';
import { fit } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import type { ChestView } from '../view';
import { CHEST_WIDTH, PLINTH_Y, SHELF } from './layout';

/** The lid's hinge, as a share of the chest's own size. */
const HINGE = { y: 0.66, z: -0.46 };
/**
 * Radians for the fully open lid, about 100 degrees.
 */
const OPEN_ANGLE = -1.75;
const MOVES = 'move';
const PLATE = { z: SHELF.z + 0.66, height: 0.4, px: 64 };

export interface Owner {
  name: string;
  color: string;
}

export interface Place {
  at: Vector3;
  size: number;
}

export const PLINTH: Place = { at: new Vector3(0, PLINTH_Y, 0), size: 1 };

/** One locked chest, with all that its guessers know about it. */
export class ChestFigure extends Group {
  shown: ChestView = { dials: [], rows: [], open: false, code: null };
  /** How far it glows, from 0 to 1. */
  level = 0;
  moving = false;
  readonly #hinge = new Group();
  readonly #plate: ReturnType<typeof plate>;
  readonly #halo: Sprite = glow('#ffb84a', 3.2, 0);
  /**
   * The lid's place between 0 for shut and 1 for open, kept apart from `shown.open` so that it can
   * ease.
   */
  #lift = 0;

  constructor(
    model: Object3D | undefined,
    readonly owner: Owner,
    readonly aside: Group,
    plateWidth: number,
  ) {
    super();
    // Without a model the chest still works, with just its halo and plate.
    if (model) this.#assemble(model);
    this.#halo.position.set(0, 1.25, 0.5);
    this.add(this.#halo);
    const { name, color } = owner;
    // Keeps the plate's proportions: a width of 1.6 gives 256 by 64 pixels.
    const sign = tex((plateWidth / PLATE.height) * PLATE.px, PLATE.px, (pen, width, height) => {
      pen.fillStyle = '#1c1230';
      pen.fillRect(0, 0, width, height);
      pen.fillStyle = color;
      pen.fillRect(0, 0, width, 7);
      pen.fillRect(0, height - 7, width, 7);
      fittedText(pen, name.toUpperCase(), width / 2, 34, { px: 46, width: width - 12, fill: color, outline: false });
    });
    this.#plate = plate(sign, PLATE.height);
    // Outside the chest, the plate neither shrinks nor tilts with it.
    aside.add(this.#plate);
  }

  /** At once, lid and all. */
  settle(): void {
    this.#lift = Number(this.shown.open);
    this.#hinge.rotation.x = OPEN_ANGLE * this.#lift;
  }

  stand({ at, size }: Place): void {
    this.moving = false;
    this.position.copy(at);
    this.rotation.z = 0;
    this.scale.setScalar(size);
  }

  /** Hops over to its new place. */
  moveTo(clock: SceneClock, place: Place, seconds: number, delayS: number, lands?: () => void): void {
    const { at, size } = place;
    // Already there, so no hop starts and `lands` is not called.
    if (this.position.distanceTo(at) < 0.01) return;
    // Start and size are copied, because the tween changes the live ones.
    const from = this.position.clone();
    const before = this.scale.x;
    this.moving = true;
    clock.tween({
      seconds,
      delayS,
      tag: MOVES,
      step: (time) => {
        const share = smoothStep(time);
        // The arc is added after the straight path is set, so it starts from a fresh height on
        // each step and doesn't pile up.
        this.position.lerpVectors(from, at, share).y += 0.9 * sineBump(share);
        this.scale.setScalar(lerp(before, size, share));
        this.rotation.z = 0.05 * Math.sin(22 * time) * sineBump(time);
      },
      end: () => {
        // Sets the exact place, clears the tilt and ends `moving` before `lands` runs.
        this.stand(place);
        lands?.();
      },
    });
  }

  update(dt: number, focused: boolean): void {
    const { open } = this.shown;
    // A heavy lid, which bounces when it is up.
    this.#lift = approach(this.#lift, Number(open), open ? 6 : 9, dt);
    this.#hinge.rotation.x = OPEN_ANGLE * this.#lift;
    // The halo is for chests on the shelf. Open gives 0.525; closed at level 0.8 gives 0.308.
    const light = focused ? 0 : 0.7 * (open ? 0.75 : 0.55 * this.level);
    this.#halo.material.opacity = approach(this.#halo.material.opacity, light, 4, dt);
    this.#plate.visible = !focused && !this.moving;
    // Follows the chest sideways only, so the plate stays at the shelf's edge.
    if (this.#plate.visible) this.#plate.position.set(this.position.x, SHELF.y - 0.16, PLATE.z);
  }

  #assemble(model: Object3D): void {
    const figure = fit(model, CHEST_WIDTH);
    new Tint(this.owner.color, 0.06).applyTo(figure);
    this.add(figure);
    const lid = figure.getObjectByName('lid');
    // A model without a part named 'lid' stays whole and simply never opens.
    if (!lid) return;
    this.#hinge.position.set(0, HINGE.y * figure.size.y, HINGE.z * figure.size.z);
    this.add(this.#hinge);
    // `attach` keeps the lid where it is in the world, which needs matrices that already include
    // the hinge's new place.
    this.updateMatrixWorld(true);
    this.#hinge.attach(lid);
  }
}
