/*
 * Lights the winning line cell by cell with glowing rings and sparks. show stores the cells and
 * resets the clock, and step runs that clock while the line stands, placing the rings and emitting
 * into a particle pool that the caller owns and steps.
 */
import { AdditiveBlending, Group, Mesh, MeshBasicMaterial, PlaneGeometry, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { easeOutBack, happens } from '../../../scene/easing';
import { tex, withStops } from '../../../scene/painting';
import type { ParticleKind, ParticlePool } from '../../../scene/particles';
import { type Cell, COLUMNS } from '../grid';
import { WHITE } from '../look';
import { cellX, cellY, FRONT_Z } from './layout';

const HALO_SIZE = 1.7;
const HALO_EVERY_S = 0.11;
const HALO_GROWS_S = 0.35;
const SPARKS_PER_S = 14;
const OPENING_SPARKS = 36;

export const SPARK: ParticleKind = { color: WHITE, speed: 4, lifeS: 1, size: 0.12, gravity: -7, drag: 0.6 };

/**
 * The ring is painted white so that the material's colour can tint it. It is brightest from 0.48
 * to 0.55 of the half size 0.85, about 0.41 to 0.47 units, which is just round a hole of radius
 * 0.41.
 */
function haloMaterial(color: string): MeshBasicMaterial {
  const map = tex(256, 256, (pen, size) => {
    const middle = size / 2;
    const white = (alpha: number) => `rgba(255, 255, 255, ${alpha})`;
    pen.fillStyle = withStops(pen.createRadialGradient(middle, middle, 0, middle, middle, middle), [
      [0.44, white(0)],
      [0.48, white(1)],
      [0.55, white(1)],
      [0.59, white(0.35)],
      [1, white(0)],
    ]);
    pen.fillRect(0, 0, size, size);
  });
  const glow = { blending: AdditiveBlending, transparent: true, depthWrite: false, toneMapped: false };
  return new MeshBasicMaterial({ map, color, ...glow });
}

/** Rings of light that run along the winning line, and the sparks that rise from it. */
export class WinLine extends Group {
  readonly #material = haloMaterial(WHITE);
  readonly #plane = new PlaneGeometry(HALO_SIZE, HALO_SIZE);
  /**
   * Made once and reused for each line; they share one plane and one material, so a single colour
   * change tints them all.
   */
  readonly #halos = range(1, COLUMNS).map(() => new Mesh(this.#plane, this.#material));
  readonly #spark = { ...SPARK, upSpeed: 3, speed: 2.4, jitter: 0.6, color2: WHITE };
  #cells: readonly Vector3[] = [];
  #line: readonly Cell[] | null = null;
  #shownS = 0;

  constructor(private readonly sparks: ParticlePool) {
    super();
    this.add(...this.#halos);
  }

  show(line: readonly Cell[] | null, side: { colour: string; light: string }): void {
    // Compares the array itself, not its cells: the same array leaves the running effect alone,
    // while a fresh copy starts it again.
    if (line === this.#line) return;
    this.#line = line;
    this.#cells = (line ?? []).map(([column, row]) => new Vector3(cellX(column), cellY(row), FRONT_Z + 0.03));
    this.#shownS = 0;
    this.#material.color.set(side.light);
    this.#spark.color = side.colour;
  }

  /** Nothing lights up until the line `stands`. */
  step(dt: number, stands: boolean): void {
    if (stands) this.#shownS += dt;
    for (let index = 0; index < this.#halos.length; index++) {
      const halo = this.#halos[index];
      const cell = this.#cells[index];
      if (!halo) continue;
      // Each ring lights 0.11 s after the one before, so the fourth starts at 0.33 s.
      const litS = this.#shownS - index * HALO_EVERY_S;
      // Read before the line below changes it, to tell the frame in which a ring lights up, with
      // its opening burst, from later ones, with single sparks at random.
      const wasLit = halo.visible;
      halo.visible = !!cell && litS > 0;
      if (!cell || !halo.visible) continue;
      halo.position.copy(cell);
      halo.scale.setScalar(easeOutBack(litS / HALO_GROWS_S, 4));
      if (!wasLit) this.sparks.emit(cell, OPENING_SPARKS, this.#spark);
      else if (happens(SPARKS_PER_S, dt)) this.sparks.emit(cell, 1, this.#spark);
    }
  }
}
