/*
 * Shows two totals over the duellists and a bar between them for their shares. `set` only stores
 * values; `update` then eases the bar, fades everything and places each panel over its astronaut.
 * Canvases are repainted only when something drawn on them has changed, which each painter knows
 * from a record of its last drawing. The totals are updated before the bar, because the bar takes
 * its opacity from theirs.
 */
import { Group, type Sprite } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { card, heavyText, Painting, type Pen, tex } from '../../../scene/painting';
import type { Astronaut } from './astronaut';
import type { Cast } from './cast';
import { BLUE, GOLD, HATCH, RED, WHITE } from './layout';

const PANEL_HEIGHT = 0.45;
const ABOVE = 2.36;

function drawPanel(pen: Pen, text: string, color: string, alarm: boolean): void {
  pen.beginPath();
  pen.roundRect(14, 14, 484, 228, 52);
  pen.fillStyle = alarm ? 'rgba(70, 8, 12, 0.9)' : 'rgba(14, 20, 44, 0.88)';
  pen.fill();
  pen.strokeStyle = color;
  pen.lineWidth = 12;
  pen.stroke();
  pen.beginPath();
  pen.roundRect(28, 28, 456, 200, 40);
  pen.strokeStyle = 'rgba(255, 255, 255, 0.28)';
  pen.lineWidth = 3;
  pen.stroke();
  heavyText(pen, text, 256, 136, text.length > 3 ? 150 : 178, color);
}

function drawBar(pen: Pen, share: number, color: string): void {
  // The bar's inside runs from 12 to 500, so a share of 0.5 puts the seam at 256, under the small
  // centre mark.
  const at = 12 + 488 * share;
  pen.beginPath();
  pen.roundRect(12, 12, 488, 40, 20);
  pen.save();
  // Clipping lets the plain rectangles below run past the rounded ends without showing there.
  pen.clip();
  pen.fillStyle = color;
  pen.fillRect(0, 0, at, 64);
  pen.fillStyle = WHITE;
  pen.fillRect(at, 0, 512, 64);
  pen.fillStyle = '#141a2c';
  pen.fillRect(at - 4, 0, 8, 64);
  pen.fillRect(255, 40, 2, 12);
  // Restoring lifts the clip but leaves the current path alone, so the stroke below still follows
  // the rounded outline at full width.
  pen.restore();
  pen.strokeStyle = '#141a2c';
  pen.lineWidth = 8;
  pen.stroke();
}

/** One side's total, over its duellist's head. */
class Total {
  value = 0;
  readonly #painting = new Painting(512, 256);
  readonly sprite = card(this.#painting, PANEL_HEIGHT, true);
  #bump = 0;
  /**
   * NaN equals nothing, itself included, so the first update always paints.
   */
  #drawn = { value: Number.NaN, color: '', alarm: false };

  set(value: number): void {
    // Only a changed value makes the panel jump; setting the same total again does nothing
    // visible.
    if (value !== this.value) this.#bump = 1;
    this.value = value;
  }

  update(over: Astronaut | undefined, color: string, { on, alarm }: Scores, dt: number): void {
    const { position, scale, material } = this.sprite;
    if (this.value !== this.#drawn.value || color !== this.#drawn.color || alarm !== this.#drawn.alarm) {
      this.#drawn = { value: this.value, color, alarm };
      this.#painting.paint((pen) => drawPanel(pen, String(this.value), color, alarm));
    }
    // The jump dies away in a sixth of a second, during which the height falls from 0.513 back to
    // 0.45.
    this.#bump = Math.max(0, this.#bump - 6 * dt);
    const height = PANEL_HEIGHT * (1 + 0.14 * this.#bump);
    scale.set(2 * height, height, 1);
    // Without an astronaut the panel stays where it was and fades out. It follows only 0.3 of his
    // height, so it moves less than he does when he rises.
    if (over) position.set(over.position.x, ABOVE + 0.3 * over.position.y + 0.04 * this.#bump, 0.05);
    material.opacity = approach(material.opacity, on && over?.upright ? 1 : 0, 5, dt);
    this.sprite.visible = material.opacity > 0.02;
  }
}

/** Both totals, and between them who is ahead. */
export class Scores extends Group {
  on = false;
  alarm = false;
  /**
   * Named by throwing order: side 0 throws last, side 1 first.
   */
  readonly #last = new Total();
  readonly #first = new Total();
  readonly #barPainting = new Painting(512, 64);
  readonly #bar = card(this.#barPainting, 0.19, true);
  #share = 0.5;
  #drawn = { step: Number.NaN, color: '' };

  constructor() {
    super();
    this.add(this.#last.sprite, this.#first.sprite, this.#bar);
    this.#bar.position.set(0, ABOVE, 0.05);
  }

  set(last: number, first: number): void {
    this.#last.set(last);
    this.#first.set(first);
  }

  update({ sides, mode }: Cast, dt: number): void {
    const color = mode === 'title' ? GOLD : BLUE;
    this.#last.update(sides[0], color, this, dt);
    this.#first.update(sides[1], WHITE, this, dt);
    const [last, first] = [this.#last.value, this.#first.value];
    // Before any points the bar is even, which also avoids dividing by zero. 60 against 40 gives
    // 0.6, and 100 against 0 is held at 0.96 so that the trailing side keeps a sliver.
    const lead = last + first ? clamp(last / (last + first), 0.04, 0.96) : 0.5;
    this.#share = approach(this.#share, lead, 4, dt);
    // Rounding to 250 steps spares repaints while the share eases: 0.6013 and 0.6 both give step
    // 0.6.
    const step = Math.round(this.#share * 250) / 250;
    if (step !== this.#drawn.step || color !== this.#drawn.color) {
      this.#drawn = { step, color };
      this.#barPainting.paint((pen) => drawBar(pen, step, color));
    }
    const { material } = this.#bar;
    // The bar is as faint as the fainter panel, so it leaves as soon as either duellist's total
    // does.
    material.opacity = Math.min(this.#last.sprite.material.opacity, this.#first.sprite.material.opacity);
    this.#bar.visible = material.opacity > 0.02;
  }
}

/** Across the hatch, while every dart counts double. */
export function doubleSign(): Sprite {
  const map = tex(256, 128, (pen) => {
    pen.beginPath();
    pen.roundRect(20, 10, 216, 108, 30);
    pen.fillStyle = 'rgba(60, 4, 6, 0.92)';
    pen.fill();
    pen.strokeStyle = RED;
    pen.lineWidth = 8;
    pen.stroke();
    heavyText(pen, 'x2', 128, 66, 92, '#ff6a4a');
  });
  const sign = card(map, 1);
  // Below where the crown waits for a new Champion.
  sign.position.set(0, HATCH.y - 0.65, HATCH.z + 0.4);
  return sign;
}
