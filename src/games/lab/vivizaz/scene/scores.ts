import { Group, type Sprite, type Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { card, heavyText, Painting, type Pen, tex } from '../../../scene/painting';
import type { BySide } from '../state';
import { HATCH, RED, WHITE } from './layout';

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
  const at = 12 + 488 * share;
  pen.beginPath();
  pen.roundRect(12, 12, 488, 40, 20);
  pen.save();
  pen.clip();
  pen.fillStyle = color;
  pen.fillRect(0, 0, at, 64);
  pen.fillStyle = WHITE;
  pen.fillRect(at, 0, 512, 64);
  pen.fillStyle = '#141a2c';
  pen.fillRect(at - 4, 0, 8, 64);
  pen.fillRect(255, 40, 2, 12);
  pen.restore();
  pen.strokeStyle = '#141a2c';
  pen.lineWidth = 8;
  pen.stroke();
}

/** The totals over the duellists' heads, and who is ahead between them. */
export class Scores extends Group {
  on = false;
  alarm = false;
  shown: BySide<number> = [0, 0];
  colors: BySide<string> = [WHITE, WHITE];
  readonly #paintings = [new Painting(512, 256), new Painting(512, 256)] as const;
  readonly #panels = [
    card(this.#paintings[0], PANEL_HEIGHT, true),
    card(this.#paintings[1], PANEL_HEIGHT, true),
  ] as const;
  readonly #bumps: BySide<number> = [0, 0];
  readonly #barPainting = new Painting(512, 64);
  readonly #bar = card(this.#barPainting, 0.19, true);
  #share = 0.5;

  constructor() {
    super();
    this.add(...this.#panels, this.#bar);
    this.#bar.position.set(0, ABOVE, 0.05);
  }

  set(scores: BySide<number>): void {
    for (const side of [0, 1] as const) if (scores[side] !== this.shown[side]) this.#bumps[side] = 1;
    this.shown = [...scores];
  }

  /** Each panel hangs over its duellist; null hides it. */
  update(over: BySide<Vector3 | null>, dt: number): void {
    for (const side of [0, 1] as const) {
      const [panel, place, color] = [this.#panels[side], over[side], this.colors[side]];
      const text = String(this.shown[side]);
      this.#paintings[side].show(`${text} ${color} ${this.alarm}`, (pen) => drawPanel(pen, text, color, this.alarm));
      this.#bumps[side] = Math.max(0, this.#bumps[side] - 6 * dt);
      const height = PANEL_HEIGHT * (1 + 0.14 * this.#bumps[side]);
      panel.scale.set(2 * height, height, 1);
      if (place) panel.position.set(place.x, ABOVE + 0.3 * place.y + 0.04 * this.#bumps[side], 0.05);
      panel.material.opacity = approach(panel.material.opacity, this.on && place ? 1 : 0, 5, dt);
      panel.visible = panel.material.opacity > 0.02;
    }
    const [last, first] = this.shown;
    const lead = last + first ? clamp(last / (last + first), 0.04, 0.96) : 0.5;
    this.#share = approach(this.#share, lead, 4, dt);
    const [color] = this.colors;
    const step = Math.round(this.#share * 250) / 250;
    this.#barPainting.show(`${step} ${color}`, (pen) => drawBar(pen, step, color));
    this.#bar.material.opacity = Math.min(this.#panels[0].material.opacity, this.#panels[1].material.opacity);
    this.#bar.visible = this.#bar.material.opacity > 0.02;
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
  sign.position.set(0, HATCH.y, HATCH.z + 0.4);
  return sign;
}
