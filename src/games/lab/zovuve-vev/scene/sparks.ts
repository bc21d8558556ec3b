/*
 * Flies glowing stars from the rule's board to the lamp, each on its own random arc, and reports
 * once when the last of a volley lands. The sprites come from a fixed pool: send takes them out,
 * and the end of a flight puts them back. The scene's clock runs the flights, so the pool depends
 * on it to finish them, or on sweepUp once they are dropped.
 */
import { Color, Group, type Sprite, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { randomAround, randomIn, smoothStep } from '../../../scene/easing';
import { card, type Pen, softDisc, tex } from '../../../scene/painting';
import type { Effects } from '../../../scene/sea/effects';
import type { SceneClock } from '../../../scene/timers';
import { GLOW, LAMP } from './layout';

const MOST = 16;
/** Between two sparks of one dart. */
const GAP_S = 0.12;
const LIGHT = new Color(GLOW);
const TRAIL = { speed: 0.3, lifeS: 0.6, size: 0.22, gravity: 0, drag: 1 };

interface Volley {
  color: string;
  /** Of each flight. */
  seconds: number;
  size: number;
  /** Called once, with the last. */
  lands(): void;
}

/** Four long points about a soft light. */
function star(pen: Pen): void {
  softDisc(pen, 32, 32, 32, '255, 255, 255');
  pen.fillStyle = '#fff';
  pen.beginPath();
  // Corners reach 30 and 7 by turns, which makes four points of eight corners.
  for (const corner of range(0, 7)) {
    const reach = corner % 2 ? 7 : 30;
    const angle = (corner * Math.PI) / 4;
    pen.lineTo(32 + reach * Math.sin(angle), 32 - reach * Math.cos(angle));
  }
  pen.fill();
}

/** What a dart has lit flies from the rule's board into the lamp. */
export class Sparks extends Group {
  readonly #free: Sprite[];
  readonly #all: readonly Sprite[];

  constructor(
    private readonly clock: SceneClock,
    private readonly effects: Effects,
    /** Where the rule's board stands now. */
    private readonly board: Vector3,
  ) {
    super();
    const map = tex(64, 64, star);
    this.#all = range(1, MOST).map(() => card(map, 1));
    this.#free = [...this.#all];
    this.add(...this.#all);
    this.sweepUp();
  }

  /**
   * Three sparks start at 0, 0.12 and 0.24 seconds; with flights of 0.9 seconds the last lands at
   * 1.14. When the pool is empty a plain timer stands in for the flight, so the landing is still
   * reported on time.
   */
  send(count: number, volley: Volley): void {
    for (const nth of range(1, count)) {
      const delayS = (nth - 1) * GAP_S;
      const arrive = () => nth === count && volley.lands();
      const sprite = this.#free.pop();
      if (sprite) this.#fly(sprite, volley, delayS, arrive);
      else this.clock.later(delayS + volley.seconds, arrive);
    }
  }

  /** The clock has dropped whatever flew. */
  sweepUp(): void {
    // Call it when no flight is running any more: a flight that ended later would put its sprite
    // into the pool a second time, and two sparks could then share it.
    this.#free.splice(0, MOST, ...this.#all);
    for (const sprite of this.#all) sprite.visible = false;
  }

  #fly(sprite: Sprite, { color, seconds, size }: Volley, delayS: number, arrive: () => void): void {
    const from = new Vector3(randomAround(1.2), 0.9, -0.2).add(this.board);
    // The arc's control point: halfway between start and lamp, then pushed sideways and up by
    // chance. The step below weighs start, bend and lamp as a quadratic curve, at g = 0.5 by 0.25,
    // 0.5 and 0.25.
    const bend = new Vector3(randomIn(1.4, 2.8), randomIn(1.6, 2.6), 0).addScaledVector(from, 0.5);
    bend.addScaledVector(LAMP, 0.5);
    const trail = { ...TRAIL, color };
    const { position, scale, material } = sprite;
    const paint = new Color(color);
    material.color.copy(paint);
    this.clock.tween({
      seconds,
      delayS,
      step: (share) => {
        const g = smoothStep(share);
        sprite.visible = true;
        position.copy(from).multiplyScalar((1 - g) ** 2);
        position.addScaledVector(bend, 2 * g * (1 - g)).addScaledVector(LAMP, g * g);
        // Grows to full size in the first tenth of the flight, and to 1.9 times that by the lamp.
        scale.setScalar(size * Math.min(1, 10 * share) * (1 + 0.9 * g));
        material.rotation = 5 * share;
        // From the team's colour to the lamp's.
        material.color.lerpColors(paint, LIGHT, smoothStep(1.4 * share - 0.2));
        this.effects.spark(trail, 1, position);
      },
      end: () => {
        sprite.visible = false;
        // Back in the pool before arrive, so a volley sent from lands can already use this sprite.
        this.#free.push(sprite);
        arrive();
      },
    });
  }
}
