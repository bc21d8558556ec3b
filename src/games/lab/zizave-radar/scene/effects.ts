/*
 * Adds water drops, rising figures and preset bursts to the party effects it extends. splash only
 * launches its drops; they move as update steps their pool. removeAll clears the drops and figures
 * along with whatever the parent class holds.
 */
import { MeshLambertMaterial, SphereGeometry, Vector3 } from 'three';
import { luck, randomIn } from '../../../scene/easing';
import { RisingFigures } from '../../../scene/figures';
import type { ParticleKind } from '../../../scene/particles';
import { PartyEffects } from '../../../scene/party';
import { type Piece, PiecePool } from '../../../scene/pieces';
import type { PuffKind } from '../../../scene/puffs';
import { BUNTING, GOLD } from './layout';

export const PUFFS = {
  burp: { color: 0xf4fff0, speed: 0.9, size: 0.34, lifeS: 1.3, spread: 0.1, gravity: -0.7, growth: 1.8 },
  dust: { color: 0xe8d6b0, speed: 1.5, size: 0.42, lifeS: 0.9, spread: 0.6 },
  spray: { color: 0xe6f8ff, speed: 1.4, size: 0.7, lifeS: 0.9, spread: 0.35, up: 1.4 },
} satisfies Record<string, PuffKind>;

const SPARK: ParticleKind = { color: GOLD, color2: '#fff', speed: 2.6, lifeS: 0.9, size: 0.13, gravity: -4, drag: 1.4 };
const GRAVITY = 7.5;

/**
 * Scratch vector that splash and rain overwrite, so its contents don't last from one call to the
 * next.
 */
const place = new Vector3();

/** Sparks, water, breath, paper and numbers. */
export class Effects extends PartyEffects {
  readonly #drops: PiecePool;
  readonly #figures = new RisingFigures();

  constructor(light: boolean) {
    const paper = { paper: 160, colors: BUNTING, size: { width: 0.09, height: 0.15 } };
    super(light, { sparks: 360, puffs: 60, ...paper });
    const water = new MeshLambertMaterial({ emissive: 0x4a7f98 });
    this.#drops = new PiecePool(new SphereGeometry(1, 8, 6), water, light ? 60 : 130, fall);
    this.add(this.#drops, this.#figures);
  }

  burst(at: Vector3, count: number, speed: number, colors: Partial<ParticleKind> = {}): void {
    // The caller's values come last and can replace anything in the preset, speed included. A
    // speed of 1.6 gives an upSpeed of about 0.53.
    this.sparks.emit(at, count, { ...SPARK, speed, upSpeed: speed / 3, ...colors });
  }

  puff(kind: PuffKind, count: number, at: Vector3): void {
    this.puffs.puff(at, count, kind);
  }

  figure(text: string, at: Vector3, size: number, color = '#ffd84a'): void {
    this.#figures.rise(text, at, { size, color, seconds: 1.3 });
  }

  /** A column of water. */
  splash(at: Vector3): void {
    for (let drop = 0; drop < 110; drop++) {
      const piece = this.#drops.take(2.2);
      // The light pool is made for 60 pieces, so there the column stops short of 110. Drops still
      // in the air from an earlier splash leave fewer.
      if (!piece) break;
      const way = luck() * 2 * Math.PI;
      const out = randomIn(0, 1.25);
      piece.color.set(drop % 3 ? '#ffffff' : '#a9dcf7');
      piece.scale.setScalar(randomIn(0.03, 0.095));
      piece.position.set(0.2 * Math.cos(way), 0.4, 0.2 * Math.sin(way)).add(at);
      // Thrown mostly upwards: against a GRAVITY of 7.5, a drop starting at 8.4 climbs about 4.7
      // and one at 4.6 about 1.4. Depth gets 0.4 of the sideways speed, which keeps the column
      // shallow.
      piece.velocity.set(out * Math.cos(way), randomIn(4.6, 8.4), 0.4 * out * Math.sin(way));
    }
    this.puffs.puff(place.copy(at).setY(at.y + 1.5), 10, PUFFS.spray);
  }

  rain(): void {
    this.paper.rain(place.set(randomIn(-4, 4), 4.7, 0.7), 1.2, 2);
  }

  override removeAll(): void {
    super.removeAll();
    this.#drops.removeAll();
    this.#figures.sweepUp();
  }

  override update(dt: number): void {
    super.update(dt);
    this.#drops.step(dt);
    this.#figures.update(dt);
  }
}

/**
 * Handed to the drop pool as its rule for a piece. It changes only the speed, and ends a drop that
 * sinks below -1.2 before its 2.2 seconds are up.
 */
function fall(piece: Piece, dt: number): void {
  piece.velocity.y -= GRAVITY * dt;
  if (piece.position.y < -1.2) piece.lifeS = 0;
}
