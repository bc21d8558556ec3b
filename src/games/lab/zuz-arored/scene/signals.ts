/*
 * Shows which lines are open, with a lamp and a number board for each and at most one point light
 * for the whole gantry. Flashes, warnings and the flare are left as plain values, which the
 * following updates use up. An update first settles whether a signal is open, then lets it work
 * out its colour and brightness, and at last picks one signal to tint the point light. That order
 * matters, since the choice reads what the signals have just computed.
 */
import { CircleGeometry, Color, Group, Mesh, MeshBasicMaterial, type Object3D, PointLight, type Sprite } from 'three';
import { approach } from '../../../scene/easing';
import { glow, lightPool } from '../../../scene/glow';
import { fittedText, heavyText, Painting, type Pen, plate } from '../../../scene/painting';
import { shadowed } from '../../../scene/shapes';
import type { Line } from '../state';
import { LINE_NAME, TRACKS } from '../view';
import { trackX } from './layout';

const LAMP = { y: 4.22, z: 0.9, radius: 0.36 };
const PLATE = { y: 6.35, height: 1.5, z: 0.4 };
const GREEN = new Color('#26ff5c');
const RED = new Color('#ff2414');
const STROBE_S = 0.65;
const OVER_STEAM = 12;

function signboard(line: Line, open: boolean): Painting {
  const [ground, edge, ink] = open ? ['#f4fff8', '#1fd268', '#0b3a20'] : ['#3a1526', '#a33a34', '#ff9a8c'];
  const frame = (pen: Pen, inset: number, radius: number, fill: string) => {
    pen.beginPath();
    pen.roundRect(inset, inset, 320 - 2 * inset, 224 - 2 * inset, radius);
    pen.fillStyle = fill;
    pen.fill();
  };
  return new Painting(320, 224).paint((pen) => {
    frame(pen, 2, 36, edge);
    frame(pen, 15, 26, ground);
    heavyText(pen, String(line), 160, 96, 146, ink, false);
    fittedText(pen, LINE_NAME[line].toUpperCase(), 160, 184, { px: 32, width: 250, fill: ink, outline: false });
  });
}

/** One line's lamp, with its number over it. */
class Signal extends Group {
  open = false;
  /** Seconds for which it strobes in red, unless it opens. */
  blinkS = 0;
  /** How bright it is just now, as a share of its usual light. */
  bright = 1;
  flash = 0;
  readonly #disc = new Mesh(
    new CircleGeometry(LAMP.radius, 24),
    new MeshBasicMaterial({ fog: false, toneMapped: false }),
  );
  readonly #halo: Sprite = glow('#fff', 3, 0.7);
  readonly #pool = lightPool('#fff', 2.6, 0.3);
  readonly #board: ReturnType<typeof plate>;
  readonly #looks: readonly [shut: Painting, open: Painting];

  constructor(line: Line) {
    super();
    this.position.x = trackX(line);
    // Both faces are painted once; update merely swaps the map.
    this.#looks = [signboard(line, false), signboard(line, true)];
    this.#board = plate(this.#looks[0], PLATE.height);
    this.#board.material.fog = false;
    this.#board.position.set(0, PLATE.y, PLATE.z);
    this.#disc.position.set(0, LAMP.y, LAMP.z);
    this.#halo.position.set(0, LAMP.y, LAMP.z + 0.2);
    this.#pool.position.set(0, 0.3, 1.4);
    // No steam may hide them.
    for (const lit of [this.#board, this.#disc]) lit.renderOrder = OVER_STEAM;
    // Render order sorts only within the opaque or the transparent list, and the transparent one
    // is drawn later. Without this the disc would come before any transparent steam, whatever its
    // order.
    this.#disc.material.transparent = true;
    this.add(this.#board, this.#disc, this.#halo, this.#pool);
  }

  /** `size` is an open line's number's. */
  update(dt: number, flare: number, size: number): void {
    const strobes = this.blinkS > 0 && !this.open;
    // Opening ends a warning for good: the time left is dropped and does not resume when the line
    // shuts again.
    this.blinkS = strobes ? Math.max(0, this.blinkS - dt) : 0;
    this.flash *= Math.exp(-3 * dt);
    // Bright and dark halves last 0.325 each: with 0.2 left the sine is 0.94 and the lamp at 1.6,
    // with 0.5 left it is -0.99 and the lamp at 0.15.
    this.bright = strobes ? (Math.sin((2 * Math.PI * this.blinkS) / STROBE_S) > 0 ? 1.6 : 0.15) : 1;
    const light = this.bright * (1 + 1.5 * this.flash + 0.8 * flare);
    const color = this.open ? GREEN : RED;
    // Copying before scaling leaves the shared GREEN and RED as they are.
    this.#disc.material.color.copy(color).multiplyScalar(Math.min(1.6, light));
    this.#halo.material.color.copy(color);
    this.#halo.material.opacity = Math.min(1, (this.open ? 0.8 : 0.45) * light);
    this.#halo.scale.setScalar((this.open ? 3.6 : 2.2) * (1 + 0.7 * this.flash + 0.4 * flare));
    this.#pool.material.color.copy(color);
    this.#pool.material.opacity = Math.min(1, (this.open ? 0.55 : 0.16) * light);
    const { material, scale } = this.#board;
    const look = this.#looks[this.open ? 1 : 0];
    if (material.map !== look) material.map = look;
    scale.setScalar(approach(scale.x, this.open ? size : 0.88, 12, dt));
  }
}

/** The gantry. Which line is green is always the newest; what happens to the trains may come later. */
export class Signals extends Group {
  flare = 0;
  /** Every line is open at the end. */
  all = false;
  readonly #signals = new Map(TRACKS.map((line) => [line, new Signal(line)]));
  readonly #light: PointLight | undefined;

  constructor(model: Object3D | undefined, light: boolean) {
    super();
    if (model) this.add(shadowed(model.clone()));
    this.add(...this.#signals.values());
    // With `light` true the gantry gets no point light of its own, and update ends after the
    // signals.
    if (light) return;
    this.#light = new PointLight('#fff', 9, 11, 1.5);
    this.add(this.#light);
  }

  /**
   * Tells what the last update settled, so before the first one every line counts as shut.
   */
  readonly isOpen = (line: Line): boolean => this.#signals.get(line)?.open ?? false;

  flashUp(line: Line): void {
    const signal = this.#signals.get(line);
    if (signal) signal.flash = 1;
  }

  warn(line: Line, seconds: number): void {
    const signal = this.#signals.get(line);
    if (signal) signal.blinkS = seconds;
  }

  calm(): void {
    this.flare = 0;
    this.all = false;
    for (const signal of this.#signals.values()) signal.blinkS = signal.flash = 0;
  }

  update(dt: number, green: Line | null): void {
    this.flare *= Math.exp(-1.2 * dt);
    let shines: Signal | undefined;
    for (const [line, signal] of this.#signals) {
      signal.open = this.all || line === green;
      // Their numbers mean nothing at the end, and would hang over the winner.
      signal.update(dt, this.flare, this.all ? 0.001 : 1.2);
      // A strobing signal beats an open one, whichever comes first in the map: an open one is
      // taken only while no strobing one has been found.
      if (signal.blinkS > 0 || (signal.open && !shines?.blinkS)) shines = signal;
    }
    if (!this.#light) return;
    this.#light.color.copy(shines?.open && !shines.blinkS ? GREEN : RED);
    // A warning is thrown over the whole junction.
    this.#light.intensity = shines ? 7 * shines.bright ** 2 : 4;
    this.#light.position.set(this.all ? 0 : (shines?.position.x ?? 0), 5, -2.4);
  }
}
