/*
 * Shows short texts from a fixed ring of sprites, each with its own canvas. `rise` paints a text
 * and starts its slot, and `update` must then run every frame to move, scale and fade it until it
 * hides itself.
 */
import { Group, type Sprite, type Vector3 } from 'three';
import { clamp } from '../../common/numbers';
import { smoothStep } from './easing';
import { card, fittedText, Painting } from './painting';

interface RiseOptions {
  color?: string;
  /** Units high. */
  size?: number;
  seconds?: number;
  /** Units it rises by. */
  by?: number;
}

interface Riser {
  sprite: Sprite;
  painting: Painting;
  ageS: number;
  seconds: number;
  startY: number;
  size: number;
  by: number;
}

const CANVAS = { width: 256, height: 128 };
const POP_S = 0.15;

/** Short texts ("+3", "−1") that pop up over somebody, rise and fade. The oldest gives way when all are in use. */
export class RisingFigures extends Group {
  readonly #risers: Riser[];
  #next = 0;

  constructor(count = 6) {
    super();
    this.#risers = Array.from({ length: count }, () => {
      const painting = new Painting(CANVAS.width, CANVAS.height);
      const sprite = card(painting, 1, true);
      // Anchored at its lower edge, so the pop grows upwards from the spot.
      sprite.center.set(0.5, 0);
      sprite.visible = false;
      return { sprite, painting, ageS: 0, seconds: 0, startY: 0, size: 1, by: 0 };
    });
    this.add(...this.#risers.map(({ sprite }) => sprite));
  }

  rise(text: string, at: Vector3, { color = '#fff', size = 0.7, seconds = 1.1, by = 0.6 }: RiseOptions = {}): void {
    const riser = this.#risers[this.#next] as Riser;
    // The slots are used in turn, so the next one is always the one started longest ago, even if
    // others are hidden.
    this.#next = (this.#next + 1) % this.#risers.length;
    const { width, height } = CANVAS;
    riser.painting.show(`${text} ${color}`, (pen) =>
      fittedText(pen, text, width / 2, height * 0.53, { px: height * 0.8, width: width * 0.92, fill: color }),
    );
    // Height and position are copied, so the caller may reuse `at` straight away.
    Object.assign(riser, { ageS: 0, seconds, startY: at.y, size, by });
    riser.sprite.position.copy(at);
    riser.sprite.visible = true;
  }

  sweepUp(): void {
    for (const { sprite } of this.#risers) sprite.visible = false;
  }

  update(dt: number): void {
    for (const riser of this.#risers) {
      const { sprite, seconds, startY, by } = riser;
      if (!sprite.visible) continue;
      riser.ageS += dt;
      const age = riser.ageS / seconds;
      // Grows from 0.5 to 1.2 in the first 0.15 s, then settles to 1 over the next 0.2 s.
      const pop = riser.ageS < POP_S ? 0.5 + (0.7 * riser.ageS) / POP_S : 1.2 - clamp(riser.ageS - POP_S, 0, 0.2);
      // The climb is over at half the lifetime; the text hangs still after that.
      sprite.position.y = startY + by * smoothStep(2 * age);
      sprite.scale.set((riser.size * pop * CANVAS.width) / CANVAS.height, riser.size * pop, 1);
      // Opaque until 70% of the lifetime, then fading: with 1.1 s, from 0.77 s on.
      sprite.material.opacity = clamp((1 - age) / 0.3, 0, 1);
      sprite.visible = age < 1;
    }
  }
}
