/*
 * Draws a glowing rope that grows along a curve, stays while it is held and then fades away.
 * Throwing it builds both tubes at full length but shows nothing of them; the updates, one per
 * frame, uncover them piece by piece, move the tip and finally hide the group. Both tubes share
 * one curve, and the halo takes its opacity from the line.
 */
import {
  AdditiveBlending,
  BufferGeometry,
  CatmullRomCurve3,
  Group,
  Mesh,
  MeshBasicMaterial,
  TubeGeometry,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { luck } from '../../../scene/easing';

const SIDES = 6;
const PIECES = 36;
const GROWS_S = 0.45;
const LONGEST_S = 4;

/** A rope of light that a goat is pulled up by. */
export class Rope extends Group {
  readonly #line = new MeshBasicMaterial({ color: '#ffe36b', transparent: true, toneMapped: false });
  readonly #halo = new MeshBasicMaterial({
    color: '#fff3a8',
    transparent: true,
    blending: AdditiveBlending,
    depthWrite: false,
  });
  readonly #tubes = [new Mesh(new BufferGeometry(), this.#line), new Mesh(new BufferGeometry(), this.#halo)];
  /** The end that grows, and then anywhere along it. */
  readonly tip = new Vector3();
  #curve = new CatmullRomCurve3();
  #ageS = 0;
  #held = false;

  constructor() {
    super();
    for (const tube of this.#tubes) tube.frustumCulled = false;
    this.add(...this.#tubes);
    this.visible = false;
  }

  /** Throws it from one ledge up to another, for a goat of this size. */
  reach(from: Vector3, to: Vector3, size: number): void {
    // The rope bows out away from the direction of travel: to the left when the goat goes right or
    // straight up.
    const side = to.x >= from.x ? -1 : 1;
    const foot = from.y + 0.6 * size;
    const crest = to.y + 1.25 * size;
    this.#curve = new CatmullRomCurve3([
      new Vector3(from.x, foot, from.z + 0.5),
      new Vector3(from.x + 1.5 * side, foot + 0.7 * (crest - foot), from.z + 1),
      new Vector3((from.x + to.x) / 2 + 0.9 * side, crest, to.z + 1),
      new Vector3(to.x - 0.5 * side, (crest + to.y) / 2, to.z + 0.8),
      new Vector3(to.x, to.y + 0.05, to.z + 0.45),
    ]);
    for (const [index, tube] of this.#tubes.entries()) {
      // A tube's shape can't be bent afterwards, so each throw makes a new one and must free the
      // old buffers.
      tube.geometry.dispose();
      tube.geometry = new TubeGeometry(this.#curve, PIECES, index ? 0.3 : 0.11, SIDES);
      tube.geometry.setDrawRange(0, 0);
    }
    this.#ageS = 0;
    this.#held = this.visible = true;
    this.#line.opacity = 1;
  }

  /** The goat has got there. */
  release(): void {
    this.#held = false;
  }

  update(dt: number, t: number): void {
    if (!this.visible) return;
    this.#ageS += dt;
    const grown = clamp(this.#ageS / GROWS_S, 0, 1);
    this.#curve.getPoint(grown < 1 ? grown : luck(), this.tip);
    // A piece has 6 sides of two triangles, or 36 indices. Halfway through growing, 18 of the 36
    // pieces show, which is 648 indices.
    const shown = 6 * SIDES * Math.floor(PIECES * grown);
    for (const tube of this.#tubes) tube.geometry.setDrawRange(0, shown);
    // Fades from full in 0.4 seconds. The time limit ends the rope even if release is never
    // called.
    if (!this.#held || this.#ageS > LONGEST_S) this.#line.opacity -= 2.5 * dt;
    this.#halo.opacity = this.#line.opacity * (0.3 + 0.12 * Math.sin(14 * t));
    this.visible = this.#line.opacity > 0;
  }
}
