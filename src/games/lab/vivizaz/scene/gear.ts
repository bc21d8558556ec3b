// What an astronaut wears for a while.
import {
  AdditiveBlending,
  Color,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  RingGeometry,
  SphereGeometry,
} from 'three';
import { range } from '../../../../common/numbers';
import { randomIn } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import type { Astronaut } from './astronaut';
import type { Cast } from './cast';
import { BLUE, GOLD } from './layout';

export const MOST_PIPS = 12;

/** The head start, in lights on the Challenger's chest. */
export class Pips extends InstancedMesh {
  constructor() {
    super(new SphereGeometry(0.024, 10, 8), new MeshBasicMaterial({ color: '#2bff6a', toneMapped: false }), MOST_PIPS);
    for (const pip of range(0, MOST_PIPS - 1)) {
      // Three columns fill row by row from the top left: pip 4 gets column 1 and row 1, so it sits
      // at x = 0, y = 0.025.
      const [column, row] = [pip % 3, Math.floor(pip / 3)];
      this.setMatrixAt(pip, new Matrix4().makeTranslation(0.07 * (column - 1), 0.085 - 0.06 * row, 0.02));
    }
    this.frustumCulled = false;
    this.light(0);
  }

  /**
   * Only the first `count` instances are drawn, so the lights go on in the order in which the
   * constructor placed them. More than 12 shows as 12, and zero hides the mesh.
   */
  light(count: number): void {
    this.count = Math.min(count, MOST_PIPS);
    this.visible = count > 0;
  }
}

/** On the walkway, under whoever throws. */
export class ThrowerRing extends Mesh<RingGeometry, MeshBasicMaterial> {
  readonly #gold = new Color(GOLD);
  readonly #blue = new Color(BLUE);

  constructor() {
    const light = { transparent: true, blending: AdditiveBlending, depthWrite: false };
    // The ring is made upright, facing +z; the quarter turn about x lays it flat, facing up.
    super(new RingGeometry(0.42, 0.52, 48).rotateX(-Math.PI / 2), new MeshBasicMaterial(light));
  }

  /**
   * With no thrower, or one who is not upright, the ring hides. It is gold only under side 0 in a
   * title duel, and its opacity swings between 0.35 and 0.85.
   */
  update({ thrower, sides, mode }: Cast, t: number): void {
    const man = thrower === null ? undefined : sides[thrower];
    this.visible = !!man?.upright;
    if (!man) return;
    this.position.set(man.position.x, 0.02, man.position.z);
    this.material.color.copy(thrower === 0 && mode === 'title' ? this.#gold : this.#blue);
    this.material.opacity = 0.6 + 0.25 * Math.sin(4 * t);
  }
}

/** Two flames from the backpack. */
export class Jets extends Group {
  readonly #flames = [-0.12, 0.12].map((x) => {
    const flame = glow('#ff9a3a', 0.3);
    flame.position.set(x, -0.25, 0);
    return flame;
  });
  readonly #light = glow('#ff7a1a', 1.6);
  readonly #hot = new Color('#fff0b0');
  readonly #orange = new Color('#ff7a1a');
  #s = 0;

  constructor() {
    super();
    this.#light.position.y = -0.3;
    this.add(...this.#flames, this.#light);
    this.visible = false;
  }

  /**
   * Adding the group to another astronaut's back takes it off the one before, so a single set of
   * flames serves whoever fired last. The time is replaced, not added to what was left.
   */
  fire(by: Astronaut, seconds: number): void {
    by.back.add(this);
    this.#s = seconds;
  }

  update(dt: number): void {
    this.#s = Math.max(0, this.#s - dt);
    this.visible = this.#s > 0;
    if (!this.visible) return;
    for (const flame of this.#flames) {
      flame.scale.set(0.26, randomIn(0.7, 1.05), 1);
      flame.material.color.lerpColors(this.#orange, this.#hot, randomIn(0, 0.8));
    }
    // The glow dims over the last half second: with 0.25 s left the first factor is 0.5, so the
    // opacity flickers between 0.25 and 0.35. The flames themselves keep their size until they
    // vanish.
    this.#light.material.opacity = Math.min(1, 2 * this.#s) * randomIn(0.5, 0.7);
  }
}
