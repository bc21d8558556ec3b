import { Group } from 'three';
import type { Circle, Circles } from './circles';
import { LINE_Z, ON_CIRCLE } from './layout';
import { type Backstage, Performer } from './performer';

/** Smaller than this, somebody who leaves is gone. */
const GONE = 0.1;

/** Somebody unknown on every place that still waits for its digit. The next one waves for it. */
export class StandIns extends Group {
  readonly #waiting = new Map<Circle, Performer>();

  constructor(
    private readonly circles: Circles,
    private readonly backstage: Backstage,
  ) {
    super();
  }

  /** Onto all free places; `atOnce` without growing. */
  enter(color: string, atOnce = false): void {
    for (const circle of this.circles.shown) {
      if (circle.performer || this.#waiting.has(circle)) continue;
      const one = new Performer('?', color, this.backstage);
      one.position.set(circle.position.x, circle.top, LINE_Z);
      one.size = circle.scale.x * ON_CIRCLE;
      one.settle();
      if (!atOnce) one.scale.setScalar(GONE);
      this.#waiting.set(circle, one);
      this.add(one);
    }
    this.#beckon();
  }

  /** The digit is about to hop up. */
  makeWay(circle: Circle): void {
    const one = this.#waiting.get(circle);
    if (!one) return;
    one.size = 0;
    this.#waiting.delete(circle);
    this.#beckon();
  }

  /** Tells whether there were any. */
  leave(): boolean {
    const were = this.#waiting.size > 0;
    this.#waiting.clear();
    this.clear();
    return were;
  }

  update(dt: number, t: number): void {
    for (let index = this.children.length - 1; index >= 0; index--) {
      const one = this.children[index] as Performer;
      one.update(dt, t);
      if (!one.size && one.scale.x < GONE) one.removeFromParent();
    }
  }

  #beckon(): void {
    const [next] = this.circles.shown.filter((circle) => this.#waiting.has(circle));
    for (const [circle, one] of this.#waiting) one.strike(circle === next ? 'wave' : 'idle');
  }
}
