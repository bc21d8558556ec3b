/*
 * Throws and lands the loose bits of the scene: puffs, drops, marks on the ground and paper, each
 * kept in a pool whose size is set at construction. Drops take their speed from `drop`, then
 * `#fall` pulls them down frame by frame and decides whether they stir the pool, mark the lawn or
 * just vanish. `stir` collects these hits until `Pool.update` reads it and sets it back to zero.
 * Callers run `update` once a frame and `sweepUp` to start afresh.
 */
import { Group, MeshLambertMaterial, SphereGeometry, Vector3 } from 'three';
import { Confetti } from '../../../scene/confetti';
import { luck, randomAround, randomIn } from '../../../scene/easing';
import { FloorMarks } from '../../../scene/glow';
import { softDisc, tex } from '../../../scene/painting';
import { type Piece, PiecePool } from '../../../scene/pieces';
import { type PuffKind, PuffPool } from '../../../scene/puffs';
import { CUSTARD, POOL, RED, TEAM_COLORS } from './layout';

export const PUFFS = {
  dust: { color: 0xd9c79a, speed: 0.7, size: 0.5, lifeS: 0.6 },
  thump: { color: 0xe6dcc0, speed: 1.1, size: 0.75, lifeS: 0.7, spread: 0.35 },
  custard: { color: 0xfff3b0, speed: 1, size: 1.1, lifeS: 0.6, spread: 0.6 },
  butter: { color: 0xfff0a0, speed: 0.6, size: 0.8, lifeS: 0.6, spread: 0.3 },
  gleam: { color: 0xfff6b0, speed: 0.2, size: 0.3, lifeS: 0.35, spread: 0.1, additive: true, growth: 0 },
} satisfies Record<string, PuffKind>;

const GRAVITY = 11;
const MUD = '#6b4a2a';
const GRASS = '#4f8f22';
export const BUTTER = '#ffe46b';
const GROUND_Y = 0.02;

/**
 * Scratch vector shared by the methods here, so its value holds only until the next `set`. `drop`
 * copies it into the piece, which is why `splash` can reuse it in a loop.
 */
const place = new Vector3();

/** Custard, butter, clods, dust and paper. */
export class Effects extends Group {
  /** Each drop that falls back into the pool stirs it. */
  stir = 0;
  readonly #puffs: PuffPool;
  readonly #drops: PiecePool;
  readonly #splats: FloorMarks;
  readonly #paper: Confetti;

  constructor(light: boolean) {
    super();
    const wet = new MeshLambertMaterial({ emissive: 0x4a3a10 });
    this.#puffs = new PuffPool(light ? 24 : 60);
    this.#drops = new PiecePool(new SphereGeometry(1, 10, 8), wet, light ? 70 : 150, this.#fall);
    this.#splats = new FloorMarks(
      40,
      tex(64, 64, (pen) => softDisc(pen, 32, 32, 31, '255, 255, 255', 0.95)),
    );
    this.#paper = new Confetti(light ? 60 : 150, {
      colors: [RED, CUSTARD, '#fff', '#3ddc84', '#ff5fa8', ...TEAM_COLORS],
      size: { width: 0.1, height: 0.17 },
    });
    this.add(this.#puffs, this.#drops, this.#splats, this.#paper);
  }

  puff(kind: PuffKind, count: number, x: number, y: number, z: number): void {
    this.#puffs.puff(place.set(x, y, z), count, kind);
  }

  drop(color: string, radius: number, at: Vector3, velocity: Vector3): void {
    // When the pool has no piece to give, the drop is skipped silently; callers get no sign of it.
    const piece = this.#drops.take(3);
    if (!piece) return;
    piece.color.set(color);
    piece.scale.setScalar(radius);
    piece.position.copy(at);
    piece.velocity.copy(velocity);
  }

  /** Mud and grass from under a boot, thrown along `way` on x. */
  clods(count: number, x: number, z: number, way: number): void {
    for (let i = 0; i < count; i++) {
      const velocity = new Vector3(way * randomIn(0.8, 2.8), randomIn(1.5, 3.4), randomIn(-0.4, 1));
      this.drop(i % 2 ? GRASS : MUD, randomIn(0.04, 0.075), place.set(x, 0.08, z), velocity);
    }
  }

  footprint(x: number, z: number): void {
    this.#splats.mark(place.set(x, GROUND_Y, z), randomIn(0.3, 0.45), MUD, luck() * 6);
  }

  splash(x: number, z: number, big: boolean): void {
    for (let i = 0; i < (big ? 34 : 20); i++) {
      const way = luck() * 2 * Math.PI;
      const force = (big ? 3.4 : 2.5) * randomIn(0.45, 1.2);
      const up = (big ? 5.6 : 4.3) * randomIn(0.5, 1.2);
      // The extra 0.5 on z throws the crown towards +z: a big splash reaches from about -1.5 to
      // 2.5 there.
      const velocity = new Vector3(0.75 * force * Math.cos(way), up, 0.5 * force * Math.sin(way) + 0.5);
      place.set(x + 0.3 * Math.cos(way), POOL.surface + 0.05, z + 0.3 * Math.sin(way));
      this.drop(CUSTARD, randomIn(0.07, big ? 0.2 : 0.15), place, velocity);
    }
    this.stir += big ? 1.3 : 0.8;
    this.puff(PUFFS.custard, big ? 6 : 3, x, POOL.surface + 0.3, z + 0.4);
  }

  rain(x: number): void {
    this.#paper.rain(place.set(x, 3.4, 0.5), 2.2, 5);
  }

  sweepUp(): void {
    for (const pool of [this.#puffs, this.#drops, this.#splats, this.#paper]) pool.removeAll();
    // Without this, splashes from before the sweep would still rock the pool on its next update.
    this.stir = 0;
  }

  update(dt: number): void {
    this.#puffs.step(dt);
    this.#drops.step(dt);
    this.#splats.step(dt);
    this.#paper.step(dt);
  }

  /**
   * An arrow field, so it keeps `this` when the pool calls it. Fields are set right after
   * `super()`, so it exists when the constructor hands it over, though it stands lower down.
   */
  readonly #fall = (piece: Piece, dt: number): void => {
    const { position, velocity, scale } = piece;
    velocity.y -= GRAVITY * dt;
    const out = Math.hypot(position.x, position.z);
    const inPool = out < POOL.inner;
    // Only a sinking piece can land, so drops that start beneath the surface level still get to
    // rise first.
    if (velocity.y > 0 || position.y > (inPool ? POOL.surface : GROUND_Y)) return;
    piece.lifeS = 0;
    // Between `POOL.inner` (1.04) and 1.4 from the middle a drop ends without stir or mark, as it
    // would lie on the tub's rim.
    if (inPool) this.stir += 0.03;
    else if (out > POOL.radius + 0.1) {
      place.set(position.x, GROUND_Y, position.z);
      this.#splats.mark(place, 4 * scale.x * (1 + randomAround(0.2)), `#${piece.color.getHexString()}`);
    }
  };
}
