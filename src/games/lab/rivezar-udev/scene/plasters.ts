/*
 * Keeps a fixed pool of plasters and spreads them over the board's numbers, the beastie's skin and
 * one flight from a hand. `show` assigns the spots, and `update` then eases the sizes, places the
 * ones on the numbers and passes every holder on to the shared copies. `toss` flies a plaster that
 * belongs to neither group, and `settle` jumps the sizes to their end. Without a model the holders
 * still move, but nothing is drawn.
 */
import { Group, Object3D, Raycaster, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { fly } from '../../../scene/flights';
import { Copies, fit } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import type { Beastie } from './beastie';
import { angleOf, plateAt } from './layout';

/**
 * Spots beyond these counts get no plaster: with eight spots for the numbers, the last two go
 * without.
 */
const MOST = { numbers: 6, skin: 3 };
const WIDTH = 1.15;
/** Turned from lying to facing the camera. */
const UPRIGHT = Math.PI / 2;
const UP = new Vector3(0, 1, 0);
const PLATES = range(0, 19).map(plateAt);
/**
 * Shared by every lookup that finds no plate, so it must not be changed.
 */
const NOWHERE = new Vector3();
const ray = new Raycaster();

interface Plaster {
  readonly holder: Object3D;
  on: boolean;
  size: number;
  position: number;
  /** It hurts now, and not only from the next visit on. */
  sore: boolean;
}

const plaster = (): Plaster => ({ holder: new Object3D(), on: false, size: 0, position: 0, sore: false });

/** One on the number of every sore spot, and on the beastie itself, where it hurts. One call. */
export class Plasters extends Group {
  readonly #numbers = range(1, MOST.numbers).map(plaster);
  readonly #skin = range(1, MOST.skin).map(plaster);
  readonly #tossed = plaster();
  /**
   * The order here decides which copy follows which holder in `update`, and must stay as it is.
   */
  readonly #all = [...this.#numbers, ...this.#skin, this.#tossed];
  readonly #copies: Copies | undefined;

  constructor(
    model: Object3D | undefined,
    private readonly beastie: Beastie,
  ) {
    super();
    // These holders live in the group's own space, while the skin ones hang on the body and go
    // along with its movements.
    this.add(...this.#numbers.map(({ holder }) => holder), this.#tossed.holder);
    beastie.body.add(...this.#skin.map(({ holder }) => holder));
    if (!model) return;
    this.#copies = new Copies(fit(model, WIDTH), this.#all.length);
    this.#copies.name = 'plasters';
    this.#copies.frustumCulled = false;
    this.add(this.#copies);
  }

  /**
   * Sore spots come first, so they win when plasters run short, and `#stick` can tell them by
   * index. Sore [5] and marked [5, 12] give [5, 12], of which only the first is sore.
   */
  show(marked: readonly number[], sore: readonly number[]): void {
    const spots = [...sore, ...marked.filter((position) => !sore.includes(position))];
    this.#stick(this.#numbers, spots, sore.length);
    this.#stick(this.#skin, sore, sore.length);
    for (const { on, position, holder } of this.#skin) if (on) this.#lay(holder, position);
  }

  #stick(plasters: readonly Plaster[], positions: readonly number[], sore: number): void {
    for (const [index, one] of plasters.entries()) {
      const position = positions[index];
      // A plaster with a new spot grows from nothing. One that loses its spot also drops to 0 at
      // once instead of shrinking, and keeps its old position.
      if (position !== one.position) one.size = 0;
      Object.assign(one, { on: position !== undefined, position: position ?? one.position, sore: index < sore });
    }
  }

  /** On the skin, under the number's place on a board that is wrapped round the beastie. */
  #lay(holder: Object3D, position: number): void {
    const { body, size, skin } = this.beastie;
    const angle = angleOf(position);
    const middle = new Vector3(0, 0.42 * size.y, 0);
    const high = 0.35 + 0.45 * Math.cos(angle);
    // The depth never falls below 0.45, so the plaster stays on the front. At angle 0 the height
    // is 0.8 and the depth of -1 becomes 0.45.
    const out = new Vector3(Math.sin(angle), high, Math.max(0.45, -Math.cos(angle))).normalize();
    // The ray is tested against world matrices, which must match the pose of this moment.
    body.updateWorldMatrix(true, true);
    const from = body.localToWorld(
      out
        .clone()
        .multiplyScalar(2 * size.x)
        .add(middle),
    );
    // Shot from outside back to the middle, so the first hit is the outermost skin. With no hit,
    // the middle itself is used.
    ray.set(from, body.localToWorld(middle.clone()).sub(from).normalize());
    const [hit] = ray.intersectObject(skin);
    holder.position.copy(hit ? body.worldToLocal(hit.point) : middle).addScaledVector(out, 0.05);
    holder.quaternion.setFromUnitVectors(UP, out);
    holder.rotateY(0.6);
  }

  /** From somebody's hand to a number. */
  toss(clock: SceneClock, from: Vector3, position: number, seconds: number): void {
    const { holder } = this.#tossed;
    holder.position.copy(from);
    holder.rotation.set(UPRIGHT, 0, 0);
    // Starts at full size, with no growing in the hand.
    Object.assign(this.#tossed, { on: true, size: 1 });
    const lands = () => {
      Object.assign(this.#tossed, { on: false, size: 0 });
    };
    fly(clock, holder, { to: PLATES[position] ?? NOWHERE, seconds, height: 2, spin: new Vector3(0, 9, 0), lands });
  }

  settle(): void {
    Object.assign(this.#tossed, { on: false, size: 0 });
    for (const one of this.#all) one.size = Number(one.on);
  }

  update(t: number, dt: number, widthOf: (position: number) => number): void {
    for (const { holder, position, sore } of this.#numbers) {
      const at = PLATES[position] ?? NOWHERE;
      const width = widthOf(position);
      // A sore one swings over its number; a fresh one sticks to its rim. Neither hides a digit.
      if (sore) holder.position.set(at.x, at.y + 0.36 * width + 0.38 + 0.05 * Math.sin(4 * t + position), at.z + 0.2);
      else holder.position.set(at.x + 0.33 * width, at.y + 0.4 * width, at.z + 0.2);
      holder.rotation.set(UPRIGHT, sore ? 0.2 + 0.12 * Math.sin(3 * t + position) : -0.7, 0);
    }
    for (const [index, one] of this.#all.entries()) {
      one.size = approach(one.size, Number(one.on), 9, dt);
      // The floor keeps the scale off zero, where a matrix can't be inverted. A fresh plaster ends
      // at 0.75 of a sore one's size.
      one.holder.scale.setScalar(Math.max(0.001, one.size) * (one.sore ? 1 : 0.75));
      this.#copies?.follow(index, one.holder);
    }
  }
}
