/*
 * Owns the pools for everything loose in the scene and offers one method for each kind of burst.
 * Apples come in two sorts that share a pool: those from `apple` are carried along an arc by the
 * clock and have no velocity, while those from `spill` have one and are moved under gravity by
 * `#bounce`. `update` steps the pools every frame, but flights and delayed ripples depend on the
 * clock running too. `sweepUp` empties all the pools at once.
 */
import {
  BufferAttribute,
  type BufferGeometry,
  CylinderGeometry,
  Group,
  MeshLambertMaterial,
  SphereGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { Confetti } from '../../../scene/confetti';
import { randomAround, randomIn } from '../../../scene/easing';
import { fly } from '../../../scene/flights';
import { ParticlePool } from '../../../scene/particles';
import { type Piece, PiecePool } from '../../../scene/pieces';
import { Ripples } from '../../../scene/sea/ripples';
import type { SceneClock } from '../../../scene/timers';
import { POND } from './layout';

export const APPLE_RED = '#e8281c';
const LEAVES = ['#5fae38', '#8fd04a', '#2f7a2c', '#e39a2c'];
const PARTY = ['#ff4b3e', '#ffcf3a', '#8bd65a', '#7cc6f2', '#ff5fa8'];
const UP = new Vector3(0, 1, 0);
const SPARKLE = { speed: 1.2, lifeS: 1.1, size: 0.24, gravity: 0.5, drag: 1.6, upSpeed: 0.8 };
const DROPS = { speed: 1.6, lifeS: 0.8, size: 0.16, gravity: -9, drag: 0.5, upSpeed: 3.4 };
/**
 * `up` is negative because it turns a fall round: hitting the ground at -4 sends the apple up
 * again at 1.4.
 */
const BOUNCE = { gravity: 9.8, floorY: 0.1, up: -0.35, along: 0.6 };
const APPLE_SIZE = 1.2;

/**
 * Shared by all the bursts and overwritten by the next one. Whatever needs the spot later has to
 * clone it.
 */
const place = new Vector3();

/** A stalk stays dark, whatever the apple's colour. */
function shaded(shape: BufferGeometry, light: number): BufferGeometry {
  // One grey value for all three channels of each vertex. It multiplies the piece's colour, so 1
  // shows the full red and 0.15 nearly black.
  const { count } = shape.getAttribute('position');
  return shape.setAttribute('color', new BufferAttribute(new Float32Array(3 * count).fill(light), 3));
}

/**
 * Both parts get a colour attribute, since `mergeGeometries` only joins shapes with the same
 * attributes. The stalk is centred at `radius`, while the flattened apple ends at 0.9 of it, so
 * its lower end sits inside the fruit.
 */
export const appleShape = (radius = 0.115): BufferGeometry =>
  mergeGeometries([
    shaded(new SphereGeometry(radius, 10, 8).scale(1, 0.9, 1), 1),
    shaded(new CylinderGeometry(0.012, 0.012, 0.07, 4).translate(0, radius, 0), 0.15),
  ]);

/** Leaves, feathers, sparkles, water and apples on the move. */
export class Effects extends Group {
  readonly #apples: PiecePool;
  readonly #leaves: Confetti;
  readonly #feathers: Confetti;
  readonly #party: Confetti;
  readonly #lights = new ParticlePool(260);
  readonly #ripples = new Ripples();

  constructor(
    private readonly clock: SceneClock,
    light: boolean,
  ) {
    super();
    const paper = (colors: readonly string[], width: number, height: number) =>
      new Confetti(light ? 70 : 150, { colors, size: { width, height } });
    // `#bounce` is declared at the end of the class but exists already: fields are set right after
    // `super()`.
    this.#apples = new PiecePool(appleShape(), new MeshLambertMaterial({ vertexColors: true }), 64, this.#bounce);
    this.#leaves = paper(LEAVES, 0.13, 0.2);
    this.#feathers = paper(['#fff', '#f2f6fa'], 0.07, 0.2);
    this.#party = paper(PARTY, 0.11, 0.19);
    this.#ripples.position.y = 0.02;
    this.add(this.#apples, this.#leaves, this.#feathers, this.#party, this.#lights, this.#ripples);
  }

  leaves(x: number, y: number, z: number, count: number, speed = 1): void {
    this.#leaves.cannon(place.set(x, y, z), UP, count, { speed: 3.6 * speed, spread: 2.4, lifeS: 2.4 });
  }

  feathers(x: number, y: number, z: number, count: number): void {
    this.#feathers.cannon(place.set(x, y, z), UP, count, { speed: 3.4, spread: 2.6, lifeS: 3 });
  }

  /** One, from nowhere. */
  driftingFeather(): void {
    this.#feathers.rain(place.set(randomAround(4), 4, randomAround(3)), 2, 1, 7);
  }

  sparkle(x: number, y: number, z: number, count: number, color = '#ffe9a0', reach = 0.6): void {
    this.#lights.emit(place.set(x, y, z), count, { ...SPARKLE, color, jitter: 2 * reach });
  }

  splash(x: number, z: number, count: number): void {
    this.#lights.emit(place.set(x, 0.1, z), count, { ...DROPS, color: '#bdefff', color2: '#ffffff' });
    // The second ring comes a quarter of a second later, when `place` may long hold another spot.
    const at = place.clone();
    this.#ripples.spread(at, 0.9);
    this.clock.later(0.25, () => this.#ripples.spread(at, 0.6));
  }

  rain(): void {
    this.#party.rain(place.set(0, 6.5, 2), 4.5, 3, 4);
  }

  /** One apple on an arc. `to` may move. */
  apple(from: Vector3, to: Vector3, seconds: number, height: number, lands?: () => void): void {
    // A second more than the flight, so that the piece can't run out in mid-air. Landing ends it
    // at once.
    const piece = this.#apples.take(seconds + 1);
    if (!piece) {
      // With no piece to spare the apple goes unseen, but `lands` still comes on time, so whatever
      // waits for it goes on.
      if (lands) this.clock.later(seconds, lands);
      return;
    }
    dress(piece, from);
    // Zero velocity is the mark by which `#bounce` leaves this piece to its flight. A pooled piece
    // may still carry speed from an earlier spill.
    piece.velocity.set(0, 0, 0);
    const spin = new Vector3(0, 5 * seconds, 0);
    fly(this.clock, piece, {
      to,
      seconds,
      height,
      spin,
      lands() {
        piece.lifeS = 0;
        lands?.();
      },
    });
  }

  /** Out of the basket, in all directions. */
  spill(from: Vector3, count: number): void {
    for (let apple = 0; apple < count; apple++) {
      const piece = this.#apples.take(randomIn(1.4, 2));
      // When the pool runs dry the rest of the apples are simply left out. A `count` of zero or
      // less spills nothing.
      if (!piece) return;
      dress(piece, from);
      const [way, speed] = [randomIn(0, 2 * Math.PI), randomIn(1.5, 4)];
      piece.velocity.set(speed * Math.cos(way), randomIn(3, 6), speed * Math.sin(way));
      piece.spin.set(randomAround(8), 0, randomAround(8));
    }
  }

  sweepUp(): void {
    for (const pool of [this.#apples, this.#leaves, this.#feathers, this.#party, this.#lights]) pool.removeAll();
    this.#ripples.sweepUp();
  }

  update(dt: number): void {
    this.#apples.step(dt);
    this.#leaves.step(dt);
    this.#feathers.step(dt);
    this.#party.step(dt);
    this.#lights.step(dt);
    this.#ripples.step(dt);
  }

  /** An apple on an arc has no speed of its own, and so doesn't fall. */
  readonly #bounce = (piece: Piece, dt: number): void => {
    const { position, velocity } = piece;
    if (velocity.lengthSq() === 0) return;
    velocity.y -= BOUNCE.gravity * dt;
    // Shrinks over the last third of a second: with 0.2 seconds left the size is 1.2 × 0.6 = 0.72.
    piece.scale.setScalar(APPLE_SIZE * Math.min(1, 3 * piece.lifeS));
    if (position.y >= BOUNCE.floorY) return;
    // Over the pond it goes under with a ripple. Anywhere else it bounces.
    if (Math.hypot(position.x, position.z) < POND) {
      this.#ripples.spread(position, 0.3);
      piece.lifeS = 0;
      return;
    }
    position.y = BOUNCE.floorY;
    velocity.set(velocity.x * BOUNCE.along, velocity.y * BOUNCE.up, velocity.z * BOUNCE.along);
  };
}

/**
 * Pieces are used again, perhaps shrunk or spinning from last time, so all of that is set anew.
 * Velocity is not, and each caller must set it.
 */
function dress(piece: Piece, at: Vector3): void {
  piece.position.copy(at);
  piece.scale.setScalar(APPLE_SIZE);
  piece.spin.set(0, 0, 0);
  piece.color.set(APPLE_RED);
}
