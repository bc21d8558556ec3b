/*
 * Lights the pub and lets its light follow the state of play. Callers set tensionT and hush, and
 * update turns both into intensities as time passes. Tension eases towards its target and hush
 * decays by itself; together they lower one factor shared by the sky, the key light and the
 * lanterns, while the lamp and halo at the board pulse brighter. The intensities are written
 * afresh from constants on each update, so a value set elsewhere lasts until the next one.
 */
import {
  Group,
  HemisphereLight,
  type Light,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PointLight,
  SphereGeometry,
  Vector3,
} from 'three';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { placed, shadowed } from '../../../scene/shapes';
import { BOARD, LANTERNS } from './layout';

const BEAT_S = 0.92;
const { exp, sin } = Math;

/** The pub and its light, which dims and beats when the house is near a finish. */
export class Room extends Group {
  /** 1 while the room holds its breath. */
  tensionT = 0;
  /** Dims the room, and fades by itself. */
  hush = 0;
  #tension = 0;
  #beat = 0;
  readonly #sky = new HemisphereLight('#ffe6c0', '#6a4630', 1.5);
  readonly #key: Light = keyLight({
    color: '#ffdcae',
    intensity: 2.1,
    position: new Vector3(-2.4, 6.5, 8),
    reach: { x: 4, y: 3.4 },
    shadowTexels: 1024,
  });
  readonly #lamp = new PointLight('#fff0d0', 3, 3.2, 1.4);
  readonly #halo = glow('#ffd890', 1.1, 0.5);
  readonly #lanterns = LANTERNS.map(({ x, y, z }, index) => ({
    light: placed(new PointLight('#ffae5a', 6, 5, 1.5), x, y, z + 0.1),
    flame: placed(glow('#ffb45a', 0.9, 0.5), x, y, z),
    phase: 3 * index,
  }));

  constructor(pub: Object3D | undefined) {
    super();
    // A clone can be placed here without taking the original from its parent, since an object in
    // three.js has one parent at a time.
    if (pub) this.add(shadowed(pub.clone(), false));
    this.#lamp.position.set(BOARD.x, BOARD.y + 0.5, BOARD.z + 0.75);
    this.#halo.position.set(BOARD.x, BOARD.y + 0.7, BOARD.z + 0.45);
    this.add(
      this.#sky,
      this.#key,
      this.#lamp,
      this.#halo,
      ...this.#lanterns.flatMap(({ light, flame }) => [light, flame]),
    );
    const bulb = new MeshBasicMaterial({ color: '#ffc261', toneMapped: false });
    for (const { x, y, z } of LANTERNS) this.add(placed(new Mesh(new SphereGeometry(0.055, 12, 8), bulb), x, y, z));
  }

  calm(): void {
    // Clears the target, not the current tension, so the light comes back gradually through
    // update.
    this.tensionT = this.hush = 0;
  }

  /** Whether a heartbeat has just begun that is to be heard. */
  update(dt: number, t: number): boolean {
    this.#tension = approach(this.#tension, this.tensionT, 2.5, dt);
    // Exponential in dt, so the fade doesn't depend on the frame rate: after one second about a
    // fifth is left.
    this.hush *= exp(-1.6 * dt);
    const beat = (t % BEAT_S) / BEAT_S;
    // The phase runs from 0 to 1 and drops when a new beat starts: with t going from 0.90 to 0.95
    // it falls from 0.98 to 0.03.
    const begins = beat < this.#beat && this.#tension > 0.5;
    this.#beat = beat;
    // Two bumps, a full one at phase 0 and a weaker one of 0.7 at phase 0.3. Halfway between them
    // the pulse is nearly 0.
    const pulse = exp(-((beat / 0.07) ** 2)) + 0.7 * exp(-(((beat - 0.3) / 0.07) ** 2));
    // Full tension alone leaves 0.15. With a hush of 1 on top the sum would be -0.2, so the floor
    // of 0.1 keeps the room visible.
    const light = Math.max(0.1, 1 - 0.85 * this.#tension - 0.35 * this.hush);
    this.#sky.intensity = 1.5 * light;
    this.#key.intensity = 2.1 * light;
    this.#lamp.intensity = 3 * (1 + this.#tension * (0.1 + 1.5 * pulse));
    this.#halo.material.opacity = 0.4 + 0.4 * this.#tension * pulse;
    for (const { light: lamp, flame, phase } of this.#lanterns) {
      // Stays between 0.81 and 0.99. The phase differs by lantern, so they don't flicker in step.
      const flicker = 0.9 + 0.05 * sin(7.3 * t + phase) + 0.04 * sin(13.1 * t + 2 * phase);
      flame.material.opacity = 0.55 * flicker * (0.5 + 0.5 * light);
      lamp.intensity = 6 * light * flicker;
    }
    return begins;
  }
}
