/*
 * Knocks the stumps over and throws the bails, then puts them back. A call of fall starts the
 * motion, step carries it on, and stand resets it; while nothing has fallen, step does nothing.
 */
import { Group, Mesh, MeshLambertMaterial, type Object3D, SphereGeometry, Vector3 } from 'three';
import { randomIn } from '../../../scene/easing';

const BAILS_Y = 0.875;
const LYING_Y = 0.03;
const { min, max, sin, PI } = Math;

/** The striker's stumps and their bails. */
export class Wicket extends Group {
  readonly #bails = [-1, 1].map((way) => {
    const bail = new Mesh(
      new SphereGeometry(0.03, 6, 4).scale(2.2, 0.7, 0.7),
      new MeshLambertMaterial({ color: '#e9cf9a' }),
    );
    return { bail, way, speed: new Vector3() };
  });
  /** From 0 to 1 as they go over. */
  #fallen: number | null = null;

  constructor(private readonly stumps: Object3D) {
    super();
    this.add(stumps, ...this.#bails.map(({ bail }) => bail));
    this.stand();
  }

  stand(): void {
    this.#fallen = null;
    this.stumps.rotation.x = this.stumps.position.y = 0;
    for (const { bail, way } of this.#bails) {
      bail.position.set(0.058 * way, BAILS_Y, 0);
      bail.rotation.set(0, 0, 0);
    }
  }

  fall(): void {
    this.#fallen = 0;
    // The bails part to either side and fly up and towards +z.
    for (const { speed, way } of this.#bails) speed.set(way * randomIn(1, 2), randomIn(4, 6), randomIn(1.5, 3.5));
  }

  step(dt: number): void {
    if (this.#fallen === null) return;
    this.#fallen = min(1, this.#fallen + 3.2 * dt);
    // Fast at first, then slowing: halfway gives 0.75 of the tilt. The whole fall takes 1 / 3.2,
    // about 0.31 seconds.
    const over = 1 - (1 - this.#fallen) ** 2;
    this.stumps.rotation.x = -1.15 * over;
    this.stumps.position.y = 0.12 * sin(PI * over);
    for (const { bail, speed, way } of this.#bails) {
      // A bail that has come down stays put. The stumps' progress stops at 1, but the bails go on
      // falling after it.
      if (bail.position.y <= LYING_Y && speed.y <= 0) continue;
      speed.y -= 9.8 * dt;
      bail.position.addScaledVector(speed, dt);
      bail.position.y = max(LYING_Y, bail.position.y);
      bail.rotation.x += 12 * way * dt;
      bail.rotation.z += 8 * dt;
    }
  }
}
