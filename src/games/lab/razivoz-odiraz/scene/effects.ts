/*
 * Gathers the scene's passing effects behind short calls: crumbs, puffs, sparks, rising text,
 * paper, paw prints and splats. Sparks, puffs and paper go through the parent class, the first two
 * with their looks taken from the tables of kinds here; crumbs, figures and floor marks are held
 * by this class. The pools are built and added once and then fed by the calls. Update has to run
 * each frame to carry them forward.
 */
import { IcosahedronGeometry, MeshStandardMaterial, type Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { randomAround, randomIn } from '../../../scene/easing';
import { RisingFigures } from '../../../scene/figures';
import { FloorMarks } from '../../../scene/glow';
import { type Pen, tex } from '../../../scene/painting';
import type { ParticleKind } from '../../../scene/particles';
import { PartyEffects } from '../../../scene/party';
import { type Piece, PiecePool } from '../../../scene/pieces';
import type { PuffKind } from '../../../scene/puffs';
import { TOP_Y } from './layout';

const GRAVITY = 8;
const SHRINKS_S = 0.25;
const PAPER = ['#d8432e', '#6fa83a', '#f2b632', '#e86aa0', '#3a8fd8', '#ffffff'];

export const VEG = ['#f57c1e', '#6fb43a', '#fff4dc', '#a63a6b'];
/**
 * White stands twice because crumbs deals the colours out in turn: two shards in three are white
 * and one is blue.
 */
export const CHINA = ['#fffaf2', '#fffaf2', '#3a7ab8'];
export const CRUMBS = ['#d8a86c', '#f4c566'];

/**
 * The defaults come first and more is spread last, so a kind names just what differs: trail lowers
 * the speed from 1.6 to 0.25 but keeps the drag of 1.
 */
const spark = (color: string, color2: string, more: Partial<ParticleKind> = {}): ParticleKind => ({
  color,
  color2,
  speed: 1.6,
  lifeS: 0.8,
  size: 0.09,
  gravity: -1.5,
  drag: 1,
  ...more,
});
export const SPARKS = {
  fire: spark('#ffe080', '#ff9a30', { upSpeed: 2.2, gravity: -0.6, speed: 1.2 }),
  star: spark('#fff2a0', '#ffffff'),
  trail: spark('#ffffff', '#fff2a0', { speed: 0.25, lifeS: 0.5, size: 0.08, gravity: -0.5 }),
};

/**
 * Checked with satisfies instead of a type annotation, so the keys stay literal and puff accepts
 * no other name.
 */
const PUFFS = {
  steam: {
    color: '#fffaf0',
    speed: 0.25,
    size: 0.3,
    lifeS: 1.9,
    gravity: -0.55,
    opacity: 0.32,
    spread: 0.12,
    growth: 2,
  },
  flour: { color: '#fff6e4', speed: 1.1, size: 0.35, lifeS: 1.1, opacity: 0.7, spread: 0.3 },
  smoke: { color: '#4a4048', speed: 0.8, size: 0.5, lifeS: 1.3, gravity: -1.4, opacity: 0.55, spread: 0.3 },
  flame: { color: '#ff8a20', speed: 1.5, size: 0.7, lifeS: 0.55, gravity: -5, additive: true, spread: 0.2, opacity: 1 },
} satisfies Record<string, PuffKind>;

/**
 * Drawn in white, as the colour is given with each mark. The large pad and the four toes stay
 * inside the 64 by 64 canvas.
 */
function paw(pen: Pen): void {
  pen.fillStyle = '#fff';
  for (const [x, y, r] of [
    [32, 40, 15],
    [13, 25, 7],
    [26, 13, 7],
    [41, 13, 7],
    [53, 26, 7],
  ] as const) {
    pen.beginPath();
    pen.arc(x, y, r, 0, 2 * Math.PI);
    pen.fill();
  }
}

/**
 * Joins points 15° apart into a ragged star. Odd ones stand 15 farther out and the sine shifts a
 * point by up to 8, so the radius stays between 24 and 55, within the 64 that the canvas allows.
 * The first lineTo after beginPath acts as a moveTo.
 */
function splat(pen: Pen): void {
  pen.fillStyle = '#fff';
  pen.beginPath();
  for (const point of range(0, 23)) {
    const reach = 32 + (point % 2 ? 15 : 0) + 8 * Math.sin(3.1 * point);
    pen.lineTo(64 + reach * Math.cos((point * Math.PI) / 12), 64 + reach * Math.sin((point * Math.PI) / 12));
  }
  pen.fill();
}

/** Falls to the worktop or the floor, and is gone. */
function fall(piece: Piece, dt: number): void {
  const { position, velocity, lifeS } = piece;
  velocity.y -= GRAVITY * dt;
  // The worktop's outline seen from above. It is tested anew at each step, so a crumb that slides
  // past the edge gets the floor as its ground and drops on.
  const onTop = Math.abs(position.z) < 0.46 && position.x > -3.3 && position.x < 2.7;
  const floorY = onTop ? TOP_Y + 0.05 : 0.03;
  // Landing counts only on the way down, so a rebound is not reversed. A crumb that hits at 3
  // leaves at 0.9, and the next time at about 0.27.
  if (position.y < floorY && velocity.y < 0) {
    position.y = floorY;
    velocity.set(0.4 * velocity.x, -0.3 * velocity.y, 0.4 * velocity.z);
  }
  // The factor depends on time, not on frames: over the last 0.25 s the size falls to about 3
  // percent, so a crumb does not vanish at full size.
  if (lifeS < SHRINKS_S) piece.scale.multiplyScalar(Math.exp(-14 * dt));
}

/** Crumbs, steam, sparks, stains and the figures that rise. */
export class Effects extends PartyEffects {
  readonly #crumbs: PiecePool;
  readonly #figures = new RisingFigures();
  readonly #paws = new FloorMarks(16, tex(64, 64, paw));
  readonly #splats = new FloorMarks(6, tex(128, 128, splat));

  constructor(light: boolean) {
    super(light, { sparks: 360, puffs: 110, paper: 260, colors: PAPER });
    // One unit shape and one material serve the whole pool, while size and colour are set per
    // crumb.
    const shape = new IcosahedronGeometry(1, 0);
    this.#crumbs = new PiecePool(shape, new MeshStandardMaterial({ roughness: 0.6 }), light ? 50 : 110, fall);
    this.add(this.#crumbs, this.#figures, this.#paws, this.#splats);
  }

  crumbs(at: Vector3, count: number, colors: readonly string[], speed = 1.6, size = 0.035): void {
    for (let index = 0; index < count; index++) {
      const piece = this.#crumbs.take(randomIn(0.7, 1.3));
      // With no piece to be had the burst ends early: crumbs already thrown stay, the rest are
      // dropped.
      if (!piece) return;
      piece.position.copy(at);
      // The upward part is 0.5 to 1.6 times the speed, so crumbs start upwards, at 0.8 to 2.56 by
      // default. The spread in depth is cut to 0.7.
      piece.velocity.set(randomAround(speed), randomIn(0.5, 1.6) * speed, randomAround(speed) * 0.7);
      piece.spin.set(randomAround(9), randomAround(9), randomAround(9));
      piece.scale.setScalar(size * randomIn(0.6, 1.4));
      // An empty list makes the index NaN, and the crumb turns white.
      piece.color.set(colors[index % colors.length] ?? '#fff');
    }
  }

  puff(kind: keyof typeof PUFFS, at: Vector3, count = 1): void {
    this.puffs.puff(at, count, PUFFS[kind]);
  }

  spark(kind: keyof typeof SPARKS, at: Vector3, count: number): void {
    this.sparks.emit(at, count, SPARKS[kind]);
  }

  rise(text: string, at: Vector3, color: string, size = 0.42): void {
    this.#figures.rise(text, at, { color, size, by: 0.5 });
  }

  rain(at: Vector3, reach: number, count: number): void {
    this.paper.rain(at, reach, count);
  }

  paw(at: Vector3, yaw: number): void {
    this.#paws.mark(at, 0.2, '#5a3018', yaw);
  }

  splat(at: Vector3, color: string): void {
    // A turn of up to 6 radians, nearly a full circle, hides that the splats share one picture.
    this.#splats.mark(at, 0.95, color, randomIn(0, 6));
  }

  /**
   * Splats stay where they are; removeAll takes both.
   */
  wipePaws(): void {
    this.#paws.removeAll();
  }

  override removeAll(): void {
    super.removeAll();
    for (const pool of [this.#crumbs, this.#paws, this.#splats]) pool.removeAll();
    this.#figures.sweepUp();
  }

  /**
   * Another pool in this class would need its step here and its clearing in removeAll.
   */
  override update(dt: number): void {
    super.update(dt);
    this.#crumbs.step(dt);
    this.#figures.update(dt);
    this.#paws.step(dt);
    this.#splats.step(dt);
  }
}
