/*
 * Draws ten floating candles: one instanced mesh for the sticks, and a flame and a halo sprite for
 * each. `snuff` and `relight` only set a flag, and `update` eases each flame towards it, moves the
 * candles and adds up their brightness. The sum ends in `light`, which also dims the wax and which
 * others can read after an update.
 */
import {
  AdditiveBlending,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  MeshStandardMaterial,
  Sprite,
  SpriteMaterial,
  Vector3,
} from 'three';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { tex, withStops } from '../../../scene/painting';

/** In the order in which they go out. */
const PLACES = [
  [-4.5, 2.9, 0.4],
  [-3.5, 4.25, -1.6],
  [-1.75, 4.95, -2.3],
  [1.8, 5, -2.3],
  [3.6, 4.5, -1.5],
  [5.1, 3.1, 0.2],
  [-5.6, 3.9, -2.4],
  [5.7, 4.1, -2.4],
  [-3.6, 3.55, 2],
  [3.1, 3.9, 1.9],
] as const;
/** What a full flame comes to, on average. */
const STEADY = 0.86;
const { abs, sin } = Math;

/**
 * Paints the flame once; the sprites share the texture.
 */
const teardrop = () =>
  tex(64, 128, (pen) => {
    pen.beginPath();
    pen.moveTo(32, 4);
    pen.bezierCurveTo(40, 44, 60, 66, 56, 94);
    pen.bezierCurveTo(52, 126, 12, 126, 8, 94);
    pen.bezierCurveTo(4, 66, 24, 44, 32, 4);
    pen.fillStyle = withStops(pen.createRadialGradient(32, 92, 2, 32, 82, 62), [
      [0, '#ffffff'],
      [0.3, '#ffe28a'],
      [0.7, 'rgba(255, 140, 30, 0.6)'],
      [1, 'rgba(255, 90, 0, 0)'],
    ]);
    pen.fill();
  });

interface Candle {
  at: Vector3;
  flame: Sprite;
  halo: Sprite;
  out: boolean;
  /**
   * Runs from 1 to 0 after `out` is set, so a flame shrinks instead of vanishing.
   */
  burning: number;
}

/**
 * Scratch matrix, reused for all sticks because `setMatrixAt` copies its numbers.
 */
const spot = new Matrix4();

/** Ten candles float about and light the room. */
export class Candles extends Group {
  readonly #candles: Candle[];
  readonly #wax = new MeshStandardMaterial({ color: '#f3e6c4', emissive: '#a8672a', roughness: 0.6 });
  readonly #sticks = new InstancedMesh(new CylinderGeometry(0.065, 0.075, 0.42, 12), this.#wax, PLACES.length);
  /** They gutter while few visits are left. */
  guttering = false;
  /** How brightly all of them burn, where 1 is a quiet evening. */
  light = 1;

  constructor() {
    super();
    const fire = { map: teardrop(), blending: AdditiveBlending, depthWrite: false, fog: false };
    const flame = new Sprite(new SpriteMaterial(fire));
    const halo = glow('#ff9a3c', 1.5, 0.3);
    this.#candles = PLACES.map(([x, y, z]) => {
      // Cloned sprites share their material, so flames can differ in size and place but not in
      // colour or opacity.
      const candle = { at: new Vector3(x, y, z), flame: flame.clone(), halo: halo.clone(), out: false, burning: 1 };
      this.add(candle.flame, candle.halo);
      return candle;
    });
    this.add(this.#sticks);
  }

  get number(): number {
    return this.#candles.length;
  }

  /** Answers where its smoke rises. */
  snuff(index: number): Vector3 | undefined {
    const candle = this.#candles[index];
    // An index beyond the last candle does nothing and gives no place for smoke.
    if (candle) candle.out = true;
    return candle?.at;
  }

  relight(): void {
    for (const candle of this.#candles) candle.out = false;
  }

  update(t: number, dt: number): void {
    let total = 0;
    for (let index = 0; index < this.#candles.length; index++) {
      const candle = this.#candles[index];
      if (!candle) continue;
      // Shifts each candle's waves, so that they don't flicker and bob in step.
      const phase = 1.7 * index;
      // Between 0.72 and 1 for a full flame, two waves of different speed around `STEADY`.
      let fire = STEADY + 0.08 * sin(11 * t + phase) + 0.06 * sin(23 * t + 2 * phase);
      // Cuts the flame to between 0.35 and 0.75 of that, in slow swells.
      if (this.guttering) fire *= 0.35 + 0.4 * abs(sin(2.6 * t + phase));
      candle.burning = approach(candle.burning, Number(!candle.out), 8, dt);
      fire *= candle.burning;
      total += fire;
      const { x, y, z } = candle.at;
      const height = y + 0.1 * sin(0.9 * t + phase);
      this.#sticks.setMatrixAt(index, spot.makeTranslation(x, height, z));
      candle.flame.position.set(x, height + 0.2 + 0.2 * fire, z);
      candle.flame.scale.set(0.2 * (0.8 + 0.25 * fire), 0.4 * fire, 1);
      candle.halo.position.set(x, height + 0.36, z);
      candle.halo.scale.setScalar(1.6 * fire);
      // The flame only nears zero as it eases out, so it is hidden below a small limit.
      candle.flame.visible = candle.halo.visible = fire > 0.02;
    }
    // Without this flag three.js would not upload the moved sticks.
    this.#sticks.instanceMatrix.needsUpdate = true;
    // Near 1 when all burn and about 0.5 when five are out; guttering lowers it too.
    this.light = total / PLACES.length / STEADY;
    this.#wax.emissiveIntensity = 0.55 * this.light;
  }
}
