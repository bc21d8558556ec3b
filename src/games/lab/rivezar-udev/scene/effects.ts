/*
 * Throws the scene's short-lived bits: pieces, puffs, confetti and rising figures. A caller picks
 * a kind of piece and a `Burst` that says how it looks and flies; `burst` then gives each piece a
 * push of its own, while `send` leaves the path to `fly` on the scene's clock. Pieces come from
 * pools of fixed size, so a crowded scene gets fewer of them. `update` has to run every frame to
 * move things along.
 */
import {
  type BufferGeometry,
  type ColorRepresentation,
  CylinderGeometry,
  ExtrudeGeometry,
  Group,
  IcosahedronGeometry,
  type Material,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Shape as Outline,
  TorusGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { Confetti } from '../../../scene/confetti';
import { randomAround, randomIn } from '../../../scene/easing';
import { RisingFigures } from '../../../scene/figures';
import { fly } from '../../../scene/flights';
import { type Piece, PiecePool } from '../../../scene/pieces';
import { type PuffKind, PuffPool } from '../../../scene/puffs';
import type { SceneClock } from '../../../scene/timers';
import { groundAt } from './layout';

type PieceKind = 'star' | 'blob' | 'heart' | 'lid';

interface Burst {
  colors: readonly ColorRepresentation[];
  speed: number;
  size: number;
  /**
   * Seconds, 0.9 if left out; `#take` varies it by up to a fifth either way.
   */
  lifeS?: number;
  /** Added to the way up. */
  up?: number;
}

/**
 * Taken from a piece's upward speed every second.
 */
const GRAVITY = 7;
const SHRINKS_S = 0.25;
const PAPER = ['#d9342b', '#ffd23d', '#2f8fe5', '#ffffff', '#ff8fd0'];

export const STARS: Burst = { colors: ['#fff3a0', '#ffd21f', '#ffffff'], speed: 8, size: 0.34, up: 3 };
export const JELLY: Burst = { colors: ['#9be84a', '#6fd03a', '#c8f58a'], speed: 7, size: 0.2, up: 4 };
export const HEARTS: Burst = { colors: ['#ff4a5e', '#ff8fa0'], speed: 3, size: 0.42, up: 4, lifeS: 1.2 };
/**
 * With neither speed nor lift, a lid from `burst` simply drops.
 */
export const LID: Burst = { colors: ['#dfe9ef'], speed: 0, size: 0.5 };
export const CRUMBS: Burst = {
  colors: ['#fff5e6', '#f7b6c8', '#f1c27a', '#d9342b', '#ffe36a', '#7a4a2a'],
  speed: 10,
  size: 0.3,
  up: 7,
  lifeS: 1.8,
};

/**
 * `more` is spread last, so it can override the usual life of 0.8 seconds.
 */
const puff = (color: number, speed: number, size: number, more: Partial<PuffKind> = {}): PuffKind => ({
  color,
  speed,
  size,
  lifeS: 0.8,
  ...more,
});
export const PUFFS = {
  dust: puff(0xe9ffd0, 4, 0.9, { opacity: 0.75, spread: 1.2, up: 0.4 }),
  steam: puff(0xffffff, 2.6, 0.8, { gravity: -3, lifeS: 1.2, spread: 1 }),
  belch: puff(0xb9f24a, 3, 1.1, { spread: 0.6, growth: 2.4, lifeS: 1, opacity: 0.8 }),
  knock: puff(0xffffff, 2.2, 0.5, { lifeS: 0.5 }),
};

function starShape(): BufferGeometry {
  const outline = new Outline();
  // Corners are 36 degrees apart; even ones reach out to 1 and odd ones stay at 0.45, which gives
  // five points.
  for (const corner of range(0, 9)) {
    const reach = corner % 2 ? 0.45 : 1;
    outline.lineTo(reach * Math.sin((corner * Math.PI) / 5), reach * Math.cos((corner * Math.PI) / 5));
  }
  return new ExtrudeGeometry(outline, { depth: 0.25, bevelEnabled: false });
}

function heartShape(): BufferGeometry {
  // Starts and ends at the bottom tip; the two curves mirror each other and meet in the notch at y
  // 0.45.
  const outline = new Outline()
    .moveTo(0, -1)
    .bezierCurveTo(-1.6, 0.1, -0.9, 1.2, 0, 0.45)
    .bezierCurveTo(0.9, 1.2, 1.6, 0.1, 0, -1);
  return new ExtrudeGeometry(outline, { depth: 0.3, bevelEnabled: false, curveSegments: 6 });
}

/** A dustbin's, with its handle. */
function lidShape(): BufferGeometry {
  const shapes = [
    new CylinderGeometry(0.8, 1, 0.22, 18),
    new TorusGeometry(0.3, 0.09, 6, 10, Math.PI).translate(0, 0.1, 0),
  ];
  // Both shapes carry the same attributes, which merging requires. The turn points the lid's axis
  // along z, so its round face looks forward.
  return mergeGeometries(shapes).rotateX(Math.PI / 2);
}

/** Falls, bounces once or twice and is gone. */
function fall(piece: Piece, dt: number): void {
  const { position, velocity, lifeS } = piece;
  velocity.y -= GRAVITY * dt;
  // The check for falling matters: a piece still under the line just after a bounce would
  // otherwise be sent down again.
  if (position.y < groundAt(position.z) + 0.12 && velocity.y < 0) velocity.multiply(BOUNCE);
  // Over the last quarter of a second this takes it to about 3% of its size, so it doesn't vanish
  // at a stroke.
  if (lifeS < SHRINKS_S) piece.scale.multiplyScalar(Math.exp(-14 * dt));
}
/**
 * A piece falling at 4 goes back up at 1.4 and keeps 60% of its sideways speed. It can stand below
 * `fall` because that runs only once the module has loaded.
 */
const BOUNCE = new Vector3(0.6, -0.35, 0.6);

/** The bits that fly, the figures that rise and the dust that settles. */
export class Effects extends Group {
  readonly confetti: Confetti;
  readonly #figures = new RisingFigures();
  readonly #puffs: PuffPool;
  readonly #pools: Record<PieceKind, PiecePool>;

  constructor(
    light: boolean,
    private readonly clock: SceneClock,
  ) {
    super();
    // Light mode halves the pools, so keep the counts even.
    const pool = (shape: BufferGeometry, material: Material, count: number) =>
      new PiecePool(shape, material, light ? count / 2 : count, fall);
    const glossy = new MeshStandardMaterial({ roughness: 0.25, emissive: '#1c3a08' });
    this.#pools = {
      star: pool(starShape(), new MeshBasicMaterial({ toneMapped: false }), 60),
      blob: pool(new IcosahedronGeometry(1, 1), glossy, 70),
      heart: pool(heartShape(), new MeshBasicMaterial({ toneMapped: false }), 30),
      lid: pool(lidShape(), new MeshStandardMaterial({ roughness: 0.4 }), 2),
    };
    this.#puffs = new PuffPool(light ? 50 : 110);
    this.confetti = new Confetti(light ? 120 : 300, {
      colors: PAPER,
      size: { width: 0.16, height: 0.28 },
      floorAt: (_, z) => groundAt(z),
    });
    this.add(...Object.values(this.#pools), this.#puffs, this.confetti, this.#figures);
  }

  burst(kind: PieceKind, at: Vector3, count: number, burst: Burst): void {
    for (let index = 0; index < count; index++) {
      const piece = this.#take(kind, at, index, burst);
      // Once the pool has nothing to give, the rest of the burst is dropped.
      if (!piece) return;
      const { speed, up = 0 } = burst;
      // For `STARS`, with speed 8 and lift 3, the upward speed lies between 1.4 and 9.4.
      piece.velocity.set(randomAround(speed / 2), randomIn(-0.2, 0.8) * speed + up, randomAround(speed / 2));
    }
  }

  /** Sends a few to one place, where they are taken in. */
  send(kind: PieceKind, from: Vector3, to: Vector3, count: number, burst: Burst, seconds: number): void {
    for (let index = 0; index < count; index++) {
      const piece = this.#take(kind, from, index, { ...burst, lifeS: seconds + 0.1 });
      if (!piece) return;
      piece.velocity.set(0, 0, 0);
      // Each piece flies 0.05 seconds shorter than the one before, so they arrive strung out: with
      // 0.6 seconds, the fifth takes 0.4. Keep `count` small enough for the last flight to stay
      // above zero.
      fly(this.clock, piece, { to, seconds: seconds - 0.05 * index, height: randomIn(1, 3) });
    }
  }

  /**
   * Sets everything but the velocity, which a caller must set itself, as the pieces are used
   * again.
   */
  #take(kind: PieceKind, at: Vector3, index: number, { colors, size, lifeS = 0.9 }: Burst) {
    const piece = this.#pools[kind].take(lifeS * randomIn(0.8, 1.2));
    if (!piece) return undefined;
    piece.position.copy(at);
    // Goes round the colours in turn; an empty list falls back to white.
    piece.color.set(colors[index % colors.length] ?? '#fff');
    // Hearts start upright and turn only about their vertical axis, so they always read as hearts.
    piece.rotation.set(0, 0, kind === 'heart' ? 0 : randomIn(0, 6));
    piece.spin.set(0, randomAround(5), kind === 'heart' ? 0 : randomAround(5));
    piece.scale.setScalar(size * randomIn(0.7, 1.3));
    return piece;
  }

  puff(kind: keyof typeof PUFFS, at: Vector3, count: number, sideways = 0): void {
    this.#puffs.puff(at, count, PUFFS[kind], sideways);
  }

  rise(text: string, at: Vector3, color: string, size: number): void {
    this.#figures.rise(text, at, { color, size, by: 1.4 });
  }

  sweepUp(): void {
    // Puffs are not cleared here; they run out in `update`.
    for (const pool of Object.values(this.#pools)) pool.removeAll();
    this.confetti.removeAll();
    this.#figures.sweepUp();
  }

  update(dt: number): void {
    this.#pools.star.step(dt);
    this.#pools.blob.step(dt);
    this.#pools.heart.step(dt);
    this.#pools.lid.step(dt);
    this.#puffs.step(dt);
    this.confetti.step(dt);
    this.#figures.update(dt);
  }
}
