/*
 * Gives the scene its short-lived effects: sparks, dust, glints, flashes, fireworks and paper.
 * Each method turns a place in the scene into a call on a particle system of the base class, or on
 * the one flash made here. The constants at the top are presets, which the methods spread and then
 * override in part, so they stay unchanged. Nothing moves unless `update` is called with the time
 * passed.
 */
import { type ColorRepresentation, Vector3 } from 'three';
import { luck, randomAround, randomIn } from '../../../scene/easing';
import { RisingFigures } from '../../../scene/figures';
import { Flash } from '../../../scene/glow';
import type { ParticleKind } from '../../../scene/particles';
import { PartyEffects } from '../../../scene/party';
import type { PuffKind } from '../../../scene/puffs';
import { SLOT_COLORS } from '../view';

const SPARK: ParticleKind = {
  color: '#ffe08a',
  speed: 1.5,
  lifeS: 0.75,
  size: 0.075,
  gravity: -4,
  drag: 1.2,
  upSpeed: 0.8,
};
const GLEAM: ParticleKind = { color: '#fff', speed: 0.05, lifeS: 0.5, size: 0.09, gravity: 0, drag: 1, upSpeed: 0.12 };
const DUST: PuffKind = { color: '#d8b48a', speed: 0.9, up: 0.4, lifeS: 0.6, size: 0.2, spread: 0.3, opacity: 0.6 };
const ROCKET: ParticleKind = { color: '#fff', speed: 1.7, lifeS: 1.4, size: 0.1, gravity: -1.2, drag: 1.4 };
/**
 * Scratch vector shared by the methods below. Its value holds only until the next of them sets it,
 * so don't keep a reference to it.
 */
const place = new Vector3();

/**
 * With five colours and a `luck()` of 0.5 the index is floor(2.5) = 2, the third. White steps in
 * if the index finds no colour.
 */
const anyColor = (): string => SLOT_COLORS[Math.floor(SLOT_COLORS.length * luck())] ?? '#fff';

export class Effects extends PartyEffects {
  readonly figures = new RisingFigures();
  readonly #flash = new Flash('#fff', 1.4);

  constructor(light: boolean) {
    super(light, { sparks: 700, puffs: 30, paper: 320, colors: SLOT_COLORS });
    this.add(this.figures, this.#flash);
  }

  /**
   * Copies `at` before moving it 0.1 towards +z, so the caller's vector is left alone. Size, life
   * and gravity stay those of `SPARK`.
   */
  spark(at: Vector3, count: number, color: ColorRepresentation = '#ffe08a', speed = 1.5): void {
    this.sparks.emit(place.copy(at).setZ(at.z + 0.1), count, { ...SPARK, color, speed });
  }

  dust(at: Vector3): void {
    this.puffs.puff(at, 8, DUST);
  }

  /** One glint somewhere on a shiny or golden part. */
  gleam(at: Vector3, size: number, gold: boolean): void {
    // The scatter and the step forward grow with the part, so a glint keeps to its surface at
    // different sizes.
    place.set(at.x + randomAround(0.16 * size), at.y + randomAround(0.16 * size), at.z + 0.2 * size);
    this.sparks.emit(place, 1, { ...GLEAM, color: gold ? '#ffe27a' : '#fff', size: (gold ? 0.1 : 0.07) * size });
  }

  /** A part takes its polish. */
  flash(at: Vector3, color: ColorRepresentation, strength: number): void {
    // There is only one flash, so a new one recolours and restarts whatever still glows from the
    // last.
    this.#flash.material.color.set(color);
    this.#flash.burst(place.copy(at).setZ(at.z + 0.25), strength);
  }

  /** Sparks of every colour, under a jetpack. */
  exhaust(at: Vector3): void {
    // One spark a call, slower than usual; a steady jet needs repeated calls.
    this.spark(at, 1, anyColor(), 0.8);
  }

  firework(): void {
    const side = luck() < 0.5 ? -1 : 1;
    // Bursts at least 1 to the left or right and behind z = 0, which leaves the middle of the
    // picture free.
    place.set(side * randomIn(1, 2.6), randomIn(2.1, 2.9), randomIn(-1.2, -0.6));
    this.sparks.emit(place, 60, { ...ROCKET, color: anyColor() });
  }

  /** Cannons on both sides, so far in front of the wall. */
  party(z = 1.4): void {
    for (const side of [-1, 1]) {
      // For side 1 this is x = 2.6, aimed at (-0.5, 1, -0.25): inwards, up and a little to the
      // back. Side -1 mirrors it.
      const from = new Vector3(2.6 * side, 0.4, z);
      this.paper.cannon(from, new Vector3(-0.5 * side, 1, -0.25), 70, { speed: 6.5, spread: 0.3 });
    }
  }

  rain(): void {
    this.paper.rain(place.set(0, 3.4, 0.2), 2.4, 1, 5);
  }

  override removeAll(): void {
    super.removeAll();
    // The flash and the figures belong to this class, so they are cleared here in addition to what
    // the base class clears.
    this.#flash.level = 0;
    this.figures.sweepUp();
  }

  override update(dt: number): void {
    super.update(dt);
    this.#flash.update(dt);
    this.figures.update(dt);
  }
}
