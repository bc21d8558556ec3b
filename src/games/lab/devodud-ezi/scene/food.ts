/*
 * Makes the sweets: a cupcake to throw, a jelly on a dish, and a shower of cupcakes. The shower
 * keeps no state for each cake. `show` restarts a single clock, and `update` works out from it
 * where every cake is, then reports landings through a callback.
 */
import {
  CapsuleGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Object3D,
  SphereGeometry,
  type Vector3,
} from 'three';
import { hashNoise } from '../../../scene/easing';
import { plate, tex } from '../../../scene/painting';
import { Copies, fit, placed, shadowed } from '../../../scene/shapes';
import { pennant } from './cloud';
import { TABLE } from './layout';
import { turned } from './table';

const { max, min, floor } = Math;

function cherry(): Mesh {
  const skin = new MeshStandardMaterial({ color: '#e0102a', emissive: '#7a0010', roughness: 0.15 });
  const stalk = new Mesh(new CapsuleGeometry(0.012, 0.16, 3, 8), new MeshStandardMaterial({ color: '#3f8a2a' }));
  stalk.position.set(0.04, 0.17, 0);
  stalk.rotation.z = -0.4;
  return new Mesh(new SphereGeometry(0.13, 18, 14), skin).add(stalk);
}

/** Turns about its middle as it flies. */
export class Cupcake extends Group {
  busy = false;
  readonly cherry = placed(cherry(), 0, 0.3, 0);

  constructor(model: Object3D | undefined) {
    super();
    // The group's origin is what it spins about, so the cake is set below it and the cherry above.
    if (model) this.add(placed(fit(model, 0.62), 0, -0.35, 0));
    this.add(this.cherry);
  }
}

/** On its dish, with a little flag for whoever gets it. */
export function jellyDish(model: Object3D | undefined): Group {
  const dish = turned([
    [0.2, 0],
    [0.5, 0.05],
    [0.52, 0.08],
    [0.3, 0.04],
    [0, 0.04],
  ]);
  const jelly = new Group().add(new Mesh(dish, new MeshStandardMaterial({ color: '#fffaf2', roughness: 0.3 })));
  if (model) jelly.add(placed(fit(model, 0.78), 0, 0.04, 0));
  const flag = plate(
    tex(192, 144, (pen, width, height) => pennant(pen, width, height, '♥', '#ff3d8b')),
    0.27,
  );
  const stick = new Mesh(new CapsuleGeometry(0.012, 0.42, 3, 6), new MeshBasicMaterial({ color: '#c98a3c' }));
  // The stick and flag join after `shadowed` has run, so it doesn't reach them.
  return shadowed(jelly).add(placed(stick, 0, 0.72, 0), placed(flag, 0.18, 0.82, 0.02));
}

/** Across the table and towards the players, from its middle. */
const SPOTS = [
  [-0.55, 0.55],
  [0.15, 0.95],
  [0.5, 0.25],
  [-0.15, 0.2],
  [-0.75, 0.95],
  [0.75, 0.75],
] as const;
const FALL = { height: 3.6, seconds: 0.85, apartS: 0.35 };
const STANDS_S = 2.4;
const SHRINKS_S = 0.35;
/**
 * 0.85 + 2.4 + 0.35 = 3.6 s from one drop of a cake to its next.
 */
const ROUND_S = FALL.seconds + STANDS_S + SHRINKS_S;

/** For a winner, cupcakes drop onto the table, stand there for a moment, and drop again. */
export class CakeRain extends Copies {
  /**
   * One scratch object, posed anew for each cake and copied into its slot by `follow`.
   */
  readonly #leader = new Object3D();
  #s = 0;

  constructor(model: Object3D) {
    super(fit(model, 0.46), SPOTS.length);
    this.frustumCulled = false;
    this.visible = false;
  }

  show(shows: boolean): void {
    this.visible = shows;
    this.#s = 0;
  }

  update(dt: number, lands: (at: Vector3) => void): void {
    if (!this.visible) return;
    this.#s += dt;
    const { position, rotation, scale } = this.#leader;
    for (let cake = 0; cake < SPOTS.length; cake++) {
      // Negative until this cake's turn comes. With the clock at 5 s, cake 2 has s = 4.3, so it is
      // in drop 1, 0.7 s into its fall.
      const s = this.#s - FALL.apartS * cake;
      const drop = max(0, floor(s / ROUND_S));
      const since = s - drop * ROUND_S;
      // Each drop moves on by one spot. Cake 0 starts its second fall at 3.6 s, just when cake 1,
      // on that spot, begins to shrink.
      const [x, depth] = SPOTS[(cake + drop) % SPOTS.length] ?? SPOTS[0];
      const stray = hashNoise(cake, drop) - 0.5;
      // The share of the fall that remains, from 1 to 0. Squaring what is done makes the cake
      // speed up on its way down, and the tilt is gone when it lands.
      const left = max(0, 1 - max(0, since) / FALL.seconds);
      position.set(x + 0.2 * stray, TABLE.y + FALL.height * (1 - (1 - left) ** 2), TABLE.z + depth);
      rotation.set(stray * left, 6 * stray * (left + 1), 0.8 * stray * left);
      scale.setScalar(s < 0 ? 0 : min(1, max(0, (ROUND_S - since) / SHRINKS_S)));
      this.follow(cake, this.#leader);
      // True only in the frame that crosses the landing time: with dt 0.016, 0.86 fires and 0.876
      // doesn't. `position` is the shared scratch vector, so a receiver that keeps it must copy
      // it.
      if (since >= FALL.seconds && since - dt < FALL.seconds) lands(position);
    }
  }
}
