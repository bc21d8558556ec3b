/*
 * Moves and draws the bricks that have left the tower. A brick enters through `add` as flying,
 * bounces until it lands softly far enough out, settles flat and rests; `burst` can throw it up
 * again, and when too many rest, some shrink away. `update` steps these states, and `draw` hands
 * the results to the wood or gold blocks. The module's `axis`, `step`, `matrix` and `sizes` are
 * shared scratch space, so a value in them lasts only until the next use.
 */
import { Matrix4, Quaternion, Vector3 } from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { happens, luck, randomAround, randomIn, smoothStep } from '../../../scene/easing';
import { ORDER } from '../tower';
import type { Blocks } from './brick';
import { BRICK_CENTRE, FLAG_AT, FOREMAN_AT, outward, PLINTH } from './layout';
import { type Brick, brickOf } from './tower';

interface Loose {
  brick: Brick;
  state: 'flying' | 'settling' | 'resting' | 'leaving';
  at: Vector3;
  turned: Quaternion;
  velocity: Vector3;
  /** Its axis, times radians a second. */
  spin: Vector3;
  size: number;
  /** In its present state. */
  ageS: number;
  from: { at: Vector3; turned: Quaternion };
  to: { at: Vector3; turned: Quaternion };
}

const GRAVITY = 16;
const HALF = BRICK_CENTRE.y;
/** Higher than half a brick, since most land on an edge. */
const CLEARANCE = 0.3;
const SOFT_LANDING = 2.4;
const HEARD = 2.2;
const MOST_RESTING = 26;
const SETTLES_S = 0.22;
const LEAVES_S = 0.35;
const UP = new Vector3(0, 1, 0);

const step = new Quaternion();
const axis = new Vector3();
const matrix = new Matrix4();
/**
 * Bricks are modelled from the tower's axis, so this shifts their centre to the origin and lets
 * them tumble about their middle.
 */
const centred = new Matrix4().makeTranslation(-BRICK_CENTRE.x, -BRICK_CENTRE.y, -BRICK_CENTRE.z);
const sizes = new Vector3();

function floorAt(radius: number): number {
  if (radius < PLINTH.ledge) return PLINTH.top;
  if (radius > PLINTH.radius) return 0;
  // The plinth slopes from its ledge at 2.29 to its rim at 2.73: halfway, `down` is 0.5 and the
  // floor is 0.74 − 0.64 × 0.5 = 0.42. Outside the rim it drops to 0.
  const down = (radius - PLINTH.ledge) / (PLINTH.radius - PLINTH.ledge);
  return PLINTH.top + (0.1 - PLINTH.top) * down;
}

/** Pushes a spot on the ground out of a round place. */
function keepOff(spot: Vector3, from: Vector3, radius: number, to = radius): void {
  axis.subVectors(spot, from).setY(0);
  const distance = axis.length();
  if (distance >= radius) return;
  if (distance < 0.001) axis.set(randomAround(1), 0, randomAround(1));
  spot.addScaledVector(axis.normalize(), to - distance);
}

const ORIGIN = new Vector3();

interface Moments {
  trails(at: Vector3): void;
  lands(at: Vector3, onGrass: boolean): void;
}

/** Bricks that have left the tower: they fly, bounce off the plinth and come to rest on the grass. */
export class Rubble {
  #bricks: Loose[] = [];

  constructor(private readonly moments: Moments) {}

  clear(): void {
    this.#bricks = [];
  }

  get resting(): number {
    return this.#bricks.filter(({ state }) => state === 'resting').length;
  }

  add(brick: Brick, at: Vector3, turned: Quaternion, velocity: Vector3): void {
    const spin = new Vector3(randomAround(1), randomAround(1), randomAround(1)).normalize();
    this.#bricks.push({
      brick,
      state: 'flying',
      at: at.clone(),
      turned: turned.clone(),
      velocity: velocity.clone(),
      spin: brick.gold ? spin.set(0.6, 5.5, 0.4) : spin.multiplyScalar(randomIn(4, 9)),
      size: 1,
      ageS: 0,
      from: { at: new Vector3(), turned: new Quaternion() },
      to: { at: new Vector3(), turned: new Quaternion() },
    });
  }

  /** What a whole tower has left on the grass. */
  strew(): void {
    for (let place = 0; place < ORDER.length; place++) {
      // Released at landing height with no speed, they touch down so softly on the next `update`
      // that they lie down at once.
      const at = outward(place * BED_RADIANS, PLINTH.radius + randomIn(0.9, 1.8), CLEARANCE);
      this.add(brickOf(place, 0), at, new Quaternion(), new Vector3());
    }
  }

  /** Throws up what lies about: all of it at strength 1. */
  burst(strength: number): void {
    for (const loose of this.#bricks) {
      // At strength 0.5 the limit is 0.7, so some bricks may stay down. Those thrown up get a
      // slight pull towards the tower.
      if (loose.state !== 'resting' || luck() > 0.4 + 0.6 * strength) continue;
      const { at, velocity, spin } = loose;
      const radius = Math.hypot(at.x, at.z) || 1;
      loose.state = 'flying';
      velocity.set(
        randomAround(0.6) - (0.3 * at.x) / radius,
        randomIn(3, 7.5) * (0.5 + 0.5 * strength),
        randomAround(0.6) - (0.3 * at.z) / radius,
      );
      spin.set(randomAround(6), randomAround(6), randomAround(6));
    }
  }

  update(dt: number): void {
    // Counted once before the loop: with 29 resting, `spare` is 3, and the first three wooden ones
    // in the list, the earliest added, start to leave. Gold counts towards the total but is passed
    // over.
    let spare = this.resting - MOST_RESTING;
    for (const loose of this.#bricks) {
      loose.ageS += dt;
      if (loose.state === 'flying') this.#fly(loose, dt);
      else if (loose.state === 'settling') this.#settle(loose);
      else if (loose.state === 'leaving') loose.size = 1 - smoothStep(loose.ageS / LEAVES_S);
      else if (spare > 0 && !loose.brick.gold) {
        spare--;
        loose.state = 'leaving';
        loose.ageS = 0;
      }
    }
    if (this.#bricks.some(({ size }) => size <= 0)) this.#bricks = this.#bricks.filter(({ size }) => size > 0);
  }

  draw(wood: Blocks, gold: Blocks): void {
    for (const { brick, at, turned, size } of this.#bricks) {
      matrix.compose(at, turned, sizes.setScalar(size)).multiply(centred);
      (brick.gold ? gold : wood).draw(matrix, brick.color);
    }
  }

  #fly(loose: Loose, dt: number): void {
    const { at, velocity, spin, turned, brick } = loose;
    velocity.y -= GRAVITY * dt;
    at.addScaledVector(velocity, dt);
    const speed = spin.length();
    if (speed) turned.premultiply(step.setFromAxisAngle(axis.copy(spin).divideScalar(speed), speed * dt));
    if (brick.gold && happens(40, dt)) this.moments.trails(at);
    const radius = Math.hypot(at.x, at.z);
    const floor = floorAt(radius) + CLEARANCE;
    // A brick on its way up is left alone even below the floor's height, or a bounce could be
    // caught again before it clears.
    if (at.y < floor && velocity.y < 0) this.#land(loose, radius, floor);
  }

  #land(loose: Loose, radius: number, floor: number): void {
    const { at, velocity, spin } = loose;
    const impact = -velocity.y;
    at.y = floor;
    // Nothing comes to rest on the plinth, where it would hide the columns.
    if (radius < PLINTH.radius + 0.5) {
      velocity.x += (2.2 * at.x) / (radius || 1);
      velocity.z += (2.2 * at.z) / (radius || 1);
    }
    if (impact > HEARD) this.moments.lands(at, radius > PLINTH.radius);
    if (impact < SOFT_LANDING && radius > PLINTH.radius + 0.35) {
      this.#lieDown(loose);
      return;
    }
    // Near the plinth a brick keeps half its sideways speed and so travels on outwards; beyond 3.7
    // it keeps 0.15 and soon stops. An impact of 5 sends it back up at 1.8, which makes the next
    // landing on level ground a soft one.
    const kept = radius > PLINTH.radius + 0.97 ? 0.15 : 0.5;
    velocity.set(velocity.x * kept, 0.36 * impact, velocity.z * kept);
    // Too soft a landing to bounce well, but too near the plinth to lie down: a fixed hop carries
    // it further.
    if (impact < SOFT_LANDING) velocity.y = 2.6;
    spin.multiplyScalar(0.6);
  }

  #lieDown(loose: Loose): void {
    const { at, turned, from, to } = loose;
    loose.state = 'settling';
    loose.ageS = 0;
    from.at.copy(at);
    from.turned.copy(turned);
    axis.set(1, 0, 0).applyQuaternion(turned);
    // Keeps the heading of the brick's own x axis and drops its tilt, so it doesn't swing round as
    // it lies down.
    to.turned.setFromAxisAngle(UP, Math.atan2(-axis.z, axis.x));
    to.at.copy(at).setY(HALF);
    // Pushing away from one thing can push into another, so the round is repeated. Flying bricks
    // don't count, settling ones count where they will end up, and the plinth comes last so that
    // its push has the final word.
    for (let round = 0; round < 6; round++) {
      for (const other of this.#bricks) {
        if (other === loose || other.state === 'flying') continue;
        keepOff(to.at, other.state === 'settling' ? other.to.at : other.at, 0.86, 0.88);
      }
      keepOff(to.at, FOREMAN_AT, 1.05);
      keepOff(to.at, FLAG_AT, 0.75);
      keepOff(to.at, ORIGIN, PLINTH.radius + 0.5);
    }
  }

  #settle(loose: Loose): void {
    const share = smoothStep(loose.ageS / SETTLES_S);
    loose.turned.slerpQuaternions(loose.from.turned, loose.to.turned, share);
    loose.at.lerpVectors(loose.from.at, loose.to.at, share);
    if (share < 1) return;
    loose.state = 'resting';
    loose.ageS = 0;
  }
}
