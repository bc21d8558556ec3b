/*
 * Runs a ring of water over the beach and reports each living crab it touches. A caller starts a
 * Course with run; update then derives the ring's radius and height from the elapsed share, calls
 * reaches as the front passes, and finally ends. Only one course runs at a time.
 */
import { Vector3 } from 'three';
import { easeInOutQuad, happens, randomAround } from '../../../scene/easing';
import type { Effects } from '../../../scene/sea/effects';
import type { Figure, Herd } from './crabs';
import { CASTLE } from './layout';
import { SPAN, Surge } from './surge';

interface Course {
  seconds: number;
  /** In from the sea, and back; or out from the castle. */
  comes: boolean;
  /**
   * Called at most once for each crab id in a run.
   */
  reaches(figure: Figure): void;
  ends?(): void;
}

/** Of its time, on the way in. */
const INWARDS = 0.55;

const spray = new Vector3();

/** Water that runs over all lanes, and meets each crab once. */
export class Flood extends Surge {
  #course: Course | null = null;
  #since = 0;
  readonly #struck = new Set<number>();

  constructor(
    private readonly herd: Herd,
    private readonly effects: Effects,
  ) {
    super();
  }

  /**
   * Replaces a course still under way without calling its ends; stop does not call it either.
   */
  run(course: Course): void {
    this.#course = course;
    this.#since = 0;
    this.#struck.clear();
  }

  stop(): void {
    this.#course = null;
    this.visible = false;
  }

  update(dt: number, t: number): void {
    const course = this.#course;
    if (!course) return;
    this.#since += dt;
    const share = Math.min(1, this.#since / course.seconds);
    const { comes } = course;
    const inwards = comes && share < INWARDS;
    // Coming in, the radius goes from 14 to 2.4 and then back out to 14.4, both halves meeting at
    // 2.4 so the water does not jump. From the castle it goes from 2.2 to 13.7.
    const radius = inwards
      ? 14 - 11.6 * easeInOutQuad(share / INWARDS)
      : comes
        ? 2.4 + 12 * easeInOutQuad((share - INWARDS) / (1 - INWARDS))
        : 2.2 + 11.5 * easeInOutQuad(share);
    const height = inwards ? 1.7 : comes ? 0.5 : 1.35 * (1 - 0.5 * share);
    this.visible = share < 1;
    // Full until five sixths of the time, then fades to nothing.
    this.material.opacity = Math.min(1, 6 * (1 - share));
    this.set(radius, height, inwards ? -1 : 1, t);
    if (happens(40, dt)) {
      const angle = randomAround(SPAN);
      this.effects.splash(spray.set(radius * Math.sin(angle), 0.3, CASTLE.z - radius * Math.cos(angle)), 0.5);
    }
    // Water flowing back to the sea meets nobody.
    if (inwards || !comes) this.#meet(course, radius, inwards);
    if (share < 1) return;
    // Cleared before ends is called, so that ends can start the next course without losing it.
    this.#course = null;
    course.ends?.();
    this.herd.arrange();
  }

  #meet(course: Course, radius: number, inwards: boolean): void {
    for (const figure of this.herd.all) {
      const far = Math.hypot(figure.position.x - CASTLE.x, figure.position.z - CASTLE.z);
      // The front counts half a unit ahead: at radius 8 it reaches crabs at 7.5 or farther on the
      // way in, and at 8.5 or nearer on the way out.
      if (this.#struck.has(figure.crab.id) || (inwards ? far < radius - 0.5 : far > radius + 0.5)) continue;
      this.#struck.add(figure.crab.id);
      course.reaches(figure);
    }
  }
}
