import { Group, type Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { heavyText, type Pen } from '../../../scene/painting';
import type { BySide, Side } from '../state';
import { Card } from './card';
import { HATCH, placeX, RED, WHITE } from './layout';

const PANEL_PX = { width: 512, height: 256 };
const BAR_PX = { width: 512, height: 64 };
const ABOVE = 2.36;
const POP_S = 1.4;
/** A pop's place, as a share of the way from the middle to its thrower. */
const BESIDE = 0.43;

function panel(pen: Pen, text: string, color: string, alarm: boolean): void {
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

function bar(pen: Pen, share: number, color: string): void {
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
  readonly #panels = [new Card(PANEL_PX, 0.9), new Card(PANEL_PX, 0.9)] as const;
  readonly #bumps: BySide<number> = [0, 0];
  readonly #bar = new Card(BAR_PX, 1.5);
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
      const [card, place, color] = [this.#panels[side], over[side], this.colors[side]];
      const text = String(this.shown[side]);
      card.show(`${text} ${color} ${this.alarm}`, (pen) => panel(pen, text, color, this.alarm));
      this.#bumps[side] = Math.max(0, this.#bumps[side] - 6 * dt);
      const bump = 1 + 0.14 * this.#bumps[side];
      card.scale.set(0.9 * bump, 0.45 * bump, 1);
      if (place) card.position.set(place.x, ABOVE + 0.3 * place.y + 0.04 * this.#bumps[side], 0.05);
      card.material.opacity = approach(card.material.opacity, this.on && place ? 1 : 0, 5, dt);
      card.visible = card.material.opacity > 0.02;
    }
    const [last, first] = this.shown;
    const lead = last + first ? clamp(last / (last + first), 0.04, 0.96) : 0.5;
    this.#share = approach(this.#share, lead, 4, dt);
    const [color] = this.colors;
    const step = Math.round(this.#share * 250) / 250;
    this.#bar.show(`${step} ${color}`, (pen) => bar(pen, step, color));
    this.#bar.material.opacity = Math.min(this.#panels[0].material.opacity, this.#panels[1].material.opacity);
    this.#bar.visible = this.#bar.material.opacity > 0.02;
  }
}

/** A dart's score, rising beside whoever threw it. */
export class Pops extends Group {
  readonly #pops = [0, 1, 2, 3].map(() => ({ card: new Card({ width: 256, height: 128 }, 0.84), s: POP_S, x: 0 }));
  #next = 0;

  constructor() {
    super();
    this.add(...this.#pops.map(({ card }) => card));
  }

  pop(side: Side, text: string, color: string): void {
    const pop = this.#pops[this.#next];
    if (!pop) return;
    for (const older of this.#pops) if (older.x === placeX(side) * BESIDE) older.s = Math.max(older.s, POP_S - 0.2);
    this.#next = (this.#next + 1) % this.#pops.length;
    pop.s = 0;
    pop.x = placeX(side) * BESIDE;
    pop.card.show(`${text} ${color}`, (pen) => heavyText(pen, text, 128, 66, text.length > 4 ? 66 : 84, color));
  }

  stop(): void {
    for (const pop of this.#pops) pop.s = POP_S;
  }

  update(dt: number): void {
    for (const { card, ...pop } of this.#pops) {
      card.visible = pop.s < POP_S;
      if (!card.visible) continue;
      const settle = 1 + 0.4 * Math.max(0, 1 - pop.s / 0.25);
      card.position.set(pop.x, 1.35 + (0.4 * pop.s) / POP_S, 0.6);
      card.scale.set(0.95 * settle, 0.475 * settle, 1);
      card.material.opacity = clamp((POP_S - pop.s) / 0.5, 0, 1);
    }
    for (const pop of this.#pops) pop.s = Math.min(POP_S, pop.s + dt);
  }
}

/** Across the hatch, while every dart counts double. */
export class DoubleSign extends Card {
  constructor() {
    super({ width: 256, height: 128 }, 2);
    this.position.set(0, HATCH.y, HATCH.z + 0.4);
    this.renderOrder = 5;
    this.show('x2', (pen) => {
      pen.beginPath();
      pen.roundRect(20, 10, 216, 108, 30);
      pen.fillStyle = 'rgba(60, 4, 6, 0.92)';
      pen.fill();
      pen.strokeStyle = RED;
      pen.lineWidth = 8;
      pen.stroke();
      heavyText(pen, 'x2', 128, 66, 92, '#ff6a4a');
    });
  }
}
