/*
 * Keeps the short-lived effects of the road in pools of fixed size and moves them on. Calls such
 * as `dust`, `splash` and `ring` take pieces from a pool and give them a place, a colour and a
 * lifetime; `update` then has to run with the frames to move and end them. `sweepUp` empties
 * everything at once, for a jump to another position. The puffs are also lent to the traffic, so
 * both draw on the same supply.
 */
import {
  Color,
  type ColorRepresentation,
  DoubleSide,
  Group,
  MeshBasicMaterial,
  MeshLambertMaterial,
  RingGeometry,
  Shape,
  ShapeGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { randomAround, randomIn } from '../../../scene/easing';
import { RisingFigures } from '../../../scene/figures';
import { type Piece, PiecePool } from '../../../scene/pieces';
import { type PuffKind, PuffPool } from '../../../scene/puffs';
import { WATER_Y } from './layout';

const DUST: PuffKind = { color: '#f3ead0', speed: 1.6, up: 0.5, lifeS: 0.45, size: 0.4, spread: 0.35 };
const MIST: PuffKind = { color: '#d6f1ff', speed: 1.6, up: 1.2, lifeS: 0.6, size: 0.8, spread: 0.5 };
const SPARKLE: PuffKind = {
  color: '#d8f4ff',
  speed: 1.8,
  lifeS: 0.7,
  size: 0.35,
  spread: 0.7,
  additive: true,
  growth: 0,
};
/**
 * Has no colour of its own; `trail` adds the hedgehog's. Without speed or spread the puffs stay on
 * the path and shrink there.
 */
const TRAIL = { speed: 0, lifeS: 0.6, size: 0.42, spread: 0, growth: -0.3, opacity: 0.8 };
const WHITE = new Color('#fff');
const LEAVES = ['#63c043', '#ffd22e', '#ff9330', '#ff4b4b', '#a3e05a'];
const DROPS = ['#ffffff', '#d6f1ff', '#9fdcff'];
const STARS = ['#ffe14d', '#ffffff', '#ff9330'];
const GRAVITY = 9;

/**
 * Used by `splash` alone and overwritten by the next one.
 */
const place = new Vector3();

function star(): ShapeGeometry {
  const outline = new Shape();
  // Ten corners, 36 degrees apart, in turn on the outer radius 1 and the inner 0.45, make five
  // points.
  for (const corner of range(0, 9)) {
    const radius = corner % 2 ? 0.45 : 1;
    const angle = (Math.PI * corner) / 5;
    outline[corner ? 'lineTo' : 'moveTo'](radius * Math.sin(angle), radius * Math.cos(angle));
  }
  return new ShapeGeometry(outline);
}

function fall(piece: Piece, dt: number): void {
  piece.velocity.y -= GRAVITY * dt;
  // Shrinks away in the last quarter of a second. The lower limit of 0 matters for frames longer
  // than a ninth of a second, which would turn the scale negative.
  if (piece.lifeS < 0.25) piece.scale.multiplyScalar(Math.max(0, 1 - 9 * dt));
  // Ends below the water only on the way down, so a piece that starts low may still rise.
  if (piece.position.y < WATER_Y && piece.velocity.y < 0) piece.lifeS = 0;
}

/** Dust, drops, stars, leaves and the rings that spread where somebody lands. */
export class Effects extends Group {
  readonly puffs: PuffPool;
  readonly figures = new RisingFigures(6);
  readonly #drops: PiecePool;
  readonly #stars: PiecePool;
  readonly #rings: PiecePool;
  readonly #leaves: Confetti;

  /**
   * A light scene gets smaller pools of puffs and leaves; drops, stars and rings keep their
   * number.
   */
  constructor(light: boolean) {
    super();
    this.puffs = new PuffPool(light ? 40 : 110);
    this.#drops = new PiecePool(
      new SphereGeometry(1, 8, 6),
      new MeshLambertMaterial({ emissive: '#2a5a7a' }),
      70,
      fall,
    );
    const paper = new MeshBasicMaterial({ side: DoubleSide, toneMapped: false });
    this.#stars = new PiecePool(star(), paper, 40, fall);
    const paint = new MeshBasicMaterial({ transparent: true, opacity: 0.75, depthWrite: false, toneMapped: false });
    // Rings do not fall: they spread on the ground. The shape itself is turned flat, so the pieces
    // need no rotation.
    this.#rings = new PiecePool(new RingGeometry(0.8, 1, 40).rotateX(-Math.PI / 2), paint, 8, (ring, dt) => {
      ring.scale.multiplyScalar(1 + 2.6 * dt);
    });
    this.#rings.renderOrder = 3;
    this.#leaves = new Confetti(light ? 60 : 140, { colors: LEAVES, size: { width: 0.16, height: 0.22 } });
    this.add(this.puffs, this.#drops, this.#stars, this.#rings, this.#leaves, this.figures);
  }

  dust(at: Vector3, count: number): void {
    this.puffs.puff(at, count, DUST);
  }

  sparkle(at: Vector3, count: number): void {
    this.puffs.puff(at, count, SPARKLE);
  }

  /** The way that a hop has taken through the air. */
  trail(color: string): (at: Vector3) => void {
    // Mixed once for a whole flight, 40 percent of the way to white, and then used for each puff
    // that the returned function adds.
    const kind = { ...TRAIL, color: new Color(color).lerp(WHITE, 0.4) };
    return (at) => this.puffs.puff(at, 1, kind);
  }

  ring(at: Vector3, color: ColorRepresentation, size: number): void {
    const ring = this.#rings.takeOldest(0.45);
    // Slightly above the ground, so the two surfaces do not flicker through each other.
    ring.position.copy(at).y += 0.04;
    ring.scale.setScalar(0.5 * size);
    ring.color.set(color);
  }

  splash(at: Vector3): void {
    // Takes only the place across from `at`; the height is that of the water, whatever the
    // hedgehog's was.
    place.copy(at).setY(WATER_Y + 0.06);
    this.#burst(this.#drops, place, 44, DROPS, { speed: 2.6, up: 6.2, size: 0.1, lifeS: 1.1 });
    this.puffs.puff(place, 8, MIST);
    this.ring(place, '#ffffff', 2);
    this.ring(place, '#bfe9ff', 1.2);
  }

  stars(at: Vector3, count: number): void {
    this.#burst(this.#stars, at, count, STARS, { speed: 3.2, up: 4.2, size: 0.24, lifeS: 0.9 });
  }

  drip(at: Vector3): void {
    this.#burst(this.#drops, at, 1, DROPS, { speed: 0.8, up: 0.6, size: 0.06, lifeS: 0.5 });
  }

  leaves(at: Vector3, reach: number, count: number): void {
    this.#leaves.rain(at, reach, count, 5);
  }

  sweepUp(): void {
    // The figures are not one of these pools and are swept up by a call of their own.
    for (const pool of [this.puffs, this.#drops, this.#stars, this.#rings, this.#leaves]) pool.removeAll();
    this.figures.sweepUp();
  }

  update(dt: number): void {
    for (const pool of [this.puffs, this.#drops, this.#stars, this.#rings, this.#leaves]) pool.step(dt);
    this.figures.update(dt);
  }

  /**
   * Throws `count` pieces outwards and up from one point, with chance in their life, force, size
   * and spin so that no two bursts look alike.
   */
  #burst(
    pool: PiecePool,
    at: Vector3,
    count: number,
    colors: readonly string[],
    { speed, up, size, lifeS }: Record<'speed' | 'up' | 'size' | 'lifeS', number>,
  ): void {
    for (let index = 0; index < count; index++) {
      const piece = pool.take(lifeS * randomIn(0.7, 1.2));
      // An empty pool ends the burst early. A splash wants 44 of the 70 drops, so a second one
      // right after it finds 26.
      if (!piece) return;
      const way = randomIn(0, 2 * Math.PI);
      const force = speed * randomIn(0.3, 1);
      piece.position.copy(at);
      // A circle of directions, a little flatter in depth. With `up` at 6.2 the pieces rise at 3.1
      // to 6.82.
      piece.velocity.set(force * Math.cos(way), up * randomIn(0.5, 1.1), 0.8 * force * Math.sin(way));
      piece.scale.setScalar(size * randomIn(0.6, 1.3));
      piece.spin.set(0, 0, randomAround(5));
      piece.rotation.set(0, 0, randomIn(0, 6));
      // The colours go round in order, so even a small burst shows several.
      piece.color.set(colors[index % colors.length] ?? '#fff');
    }
  }
}
