/*
 * Builds the sack the treasure hunter wears: a cloth ball with a tied neck and a few gems that
 * peep out once it holds enough. `hold` only records the count and shows or hides those gems;
 * `update` eases the size towards what the count asks for and then sets the position. Where it
 * goes depends on whether a fall is under way: riding on the back, the position is rewritten each
 * frame, while in a fall it drops under its own speed. `fallInto` starts the fall and `pickUp`
 * ends it.
 */
import {
  ConeGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { lerp } from '../../../scene/easing';
import { placed, shadowed } from '../../../scene/shapes';
import { gemColor, gemMaterial, gemShape } from './gems';

/** Gems peep out as it fills. */
const PEEPS = [
  { from: 3, x: -0.28, y: 1.3, z: 0.05 },
  { from: 7, x: 0.05, y: 1.44, z: -0.1 },
  { from: 12, x: 0.32, y: 1.3, z: 0.1 },
];
const { abs, min, max, sin, sqrt } = Math;

/** On the treasure hunter's back, until a sneeze blows it off. */
export class Sack extends Group {
  gems = 0;
  readonly #peeps: Object3D[];
  #size = 0.2;
  #kick = 0;
  #fall: { speed: number } | null = null;
  readonly #at = new Vector3();

  constructor(private readonly back: Object3D) {
    super();
    const cloth = new MeshStandardMaterial({ color: '#d3ad72', roughness: 0.9 });
    const body = new Mesh(new SphereGeometry(1, 18, 14), cloth);
    body.scale.set(1, 0.92, 0.9);
    const neck = placed(new Mesh(new ConeGeometry(0.42, 0.55, 12, 1, true).rotateX(Math.PI), cloth), 0, 0.98, 0);
    const cord = new MeshStandardMaterial({ color: '#7a4a22' });
    const tie = placed(new Mesh(new TorusGeometry(0.22, 0.07, 8, 16).rotateX(Math.PI / 2), cord), 0, 0.86, 0);
    const patch = new Mesh(new CylinderGeometry(0.36, 0.36, 0.04, 4), new MeshStandardMaterial({ color: '#8f5fb5' }));
    patch.rotation.x = Math.PI / 2;
    patch.position.set(0.1, 0.05, -0.89);
    this.#peeps = PEEPS.map(({ x, y, z }, nth) => {
      const paint = gemMaterial();
      paint.color.set(gemColor(nth));
      const gem = placed(new Mesh(gemShape(), paint), x, y, z);
      gem.scale.setScalar(0.32);
      return gem;
    });
    this.add(shadowed(body), neck, tie, patch, ...this.#peeps);
    this.pickUp();
  }

  /**
   * Fractions are dropped and negatives become 0. With 8 gems the peeps from 3 and 7 show, and the
   * one from 12 stays hidden.
   */
  hold(gems: number): void {
    this.gems = max(0, Math.floor(gems));
    for (const [nth, gem] of this.#peeps.entries()) gem.visible = this.gems >= (PEEPS[nth]?.from ?? 0);
  }

  kick(): void {
    this.#kick = 1;
  }

  /**
   * `add` takes the sack away from any parent it has, so this also fetches it back out of the
   * world. The place on the back is not set here but by the next `update`.
   */
  pickUp(): void {
    this.#fall = null;
    this.visible = true;
    this.rotation.set(-0.25, 0, 0);
    this.back.add(this);
  }

  /** Off his back, and into the world. */
  fallInto(world: Object3D): void {
    // `attach` keeps the place in the world while the parent changes, so the sack does not jump as
    // it comes off. The positive speed tosses it up before it drops.
    world.attach(this);
    this.#fall = { speed: 2.5 };
  }

  /**
   * Writes into `out` and hands it back; the offset is 0.3 straight up in the world, whatever the
   * sack's tilt.
   */
  mouth(out: Vector3): Vector3 {
    return this.getWorldPosition(out).add(this.#at.set(0, 0.3, 0));
  }

  update(dt: number, phase: number, walking: boolean): void {
    // Grows with the square root: 9 gems give 0.39, and from 20 gems on it stays at 0.46.
    const size = this.gems ? 0.24 + min(0.22, 0.05 * sqrt(this.gems)) : 0.18;
    this.#size = lerp(this.#size, size, min(1, 8 * dt));
    this.#kick = max(0, this.#kick - 5 * dt);
    const shown = this.#size * (1 + 0.22 * this.#kick);
    this.scale.setScalar(shown / 0.9);
    if (this.#fall) {
      this.#fall.speed -= 12 * dt;
      // The floor follows the shown size, so a bigger sack comes to rest with its centre higher.
      // The speed keeps falling after landing, but `max` holds the sack up.
      this.position.y = max(0.8 * shown, this.position.y + this.#fall.speed * dt);
      this.rotation.z = min(1.1, this.rotation.z + 4 * dt);
    } else {
      // Moves further back as it swells, so that it grows away from the body and not into it.
      this.position.set(0.02, 0.86 + (walking ? 0.03 * abs(sin(phase)) : 0), -0.2 - 0.75 * shown);
    }
  }
}
