/*
 * Shows short-lived signs in the scene: one numbered badge per side and a single plate for a
 * sunken ship. Calls to show something paint the card and reset a timer, and `update` plays the
 * animation from there. Badges stay until the next pair or `hide`, whereas the plate counts down
 * and hides itself.
 */
import { Group, type Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { sineBump } from '../../../scene/easing';
import { card, fittedText, heavyText, Painting } from '../../../scene/painting';
import { SHIPS } from '../fleet';
import type { BySide, ShipType, Side } from '../state';
import { SIDE_COLOR } from './layout';

const BADGE_HEIGHT = 2.1;
const PLATE = { width: 640, height: 150, tall: 1.22, showsS: 3, fadesS: 0.5 };
/** Beyond this a sign above its ship would cover the far numbers. */
const FAR_Z = -2.8;

/** What each side has thrown in a duel, on a disc over its tower. */
class Badge extends Group {
  readonly #painting = new Painting(256, 256);
  readonly #card = card(this.#painting, BADGE_HEIGHT, true);
  /**
   * Progress of the swelling after a new figure: 0 at `show`, 1 at rest. It gains 4 a second, so
   * the effect lasts a quarter of a second.
   */
  #pop = 1;

  constructor(private readonly side: Side) {
    super();
    this.add(this.#card);
    this.visible = false;
  }

  show(value: number, at: Vector3): void {
    this.#painting.show(String(value), (pen) => {
      pen.beginPath();
      pen.arc(128, 128, 114, 0, 2 * Math.PI);
      pen.fillStyle = SIDE_COLOR[this.side];
      pen.fill();
      pen.lineWidth = 12;
      pen.strokeStyle = '#fff';
      pen.stroke();
      // Two digits are drawn smaller so that they fit the disc.
      heavyText(pen, String(value), 128, 136, value > 9 ? 120 : 140);
    });
    this.position.copy(at);
    this.visible = true;
    this.#pop = 0;
  }

  update(dt: number): void {
    this.#pop = clamp(this.#pop + 4 * dt, 0, 1);
    this.#card.scale.setScalar(BADGE_HEIGHT * (1 + 0.3 * sineBump(this.#pop)));
  }
}

/** Names a ship beside the place where it sinks, so that both are seen. */
class Plate extends Group {
  readonly #painting = new Painting(PLATE.width, PLATE.height);
  readonly #card = card(this.#painting, PLATE.tall, true);
  #leftS = 0;

  constructor() {
    super();
    this.add(this.#card);
    this.visible = false;
  }

  /** `depth` is the ship's reach towards the camera and away from it. */
  show(type: ShipType, side: Side, at: Vector3, depth: number): void {
    const { width, height } = PLATE;
    this.#painting.show(`${side} ${type}`, (pen) => {
      pen.beginPath();
      pen.roundRect(13, 13, width - 26, height - 26, 60);
      pen.fillStyle = SIDE_COLOR[side];
      pen.fill();
      pen.lineWidth = 10;
      pen.strokeStyle = '#fff';
      pen.stroke();
      const text = `${SHIPS[type].name} sunk!`.toUpperCase();
      fittedText(pen, text, width / 2, height / 2 + 4, { px: 72, width: width - 70 });
    });
    // At z 0 with depth 1 this is -2, so the plate hangs behind the ship at height 1.7. At z -2 it
    // is -4, past the limit of -3.8, and the plate goes low in front instead, at z 0.5.
    const behind = at.z - depth - 1;
    if (behind > FAR_Z - 1) this.position.set(0.55 * at.x, 1.7, behind);
    else this.position.set(0.55 * at.x, 0.3, at.z + depth + 1.5);
    // Starts the countdown only; the plate becomes visible with the next `update`. A second ship
    // takes over the plate and starts the time afresh.
    this.#leftS = PLATE.showsS;
  }

  hide(): void {
    this.#leftS = 0;
    this.visible = false;
  }

  update(t: number, dt: number): void {
    this.#leftS = Math.max(0, this.#leftS - dt);
    this.visible = this.#leftS > 0;
    const steady = this.#leftS > PLATE.fadesS;
    // Pulses between 0.7 and 1, then fades in step with the time left: 0.25 s before the end the
    // opacity is 0.5.
    this.#card.material.opacity = steady ? 0.85 + 0.15 * Math.sin(9 * t) : this.#leftS / PLATE.fadesS;
    // Grows to full size within the first 0.2 s; the 0.01 keeps the scale above zero at the start.
    this.scale.setScalar(Math.min(1, 5 * (PLATE.showsS - this.#leftS) + 0.01));
  }
}

export class Signs extends Group {
  readonly #badges: BySide<Badge> = { red: new Badge('red'), blue: new Badge('blue') };
  readonly #plate = new Plate();

  constructor() {
    super();
    this.add(this.#badges.red, this.#badges.blue, this.#plate);
  }

  /** Both figures stand until the next pair begins. */
  showDuel(side: Side, value: number, at: Vector3): void {
    const { red, blue } = this.#badges;
    // Two visible figures mean a finished pair, so the next throw clears both. While only one
    // stands, a throw by the other side completes the pair, and one by the same side replaces its
    // figure.
    if (red.visible && blue.visible) red.visible = blue.visible = false;
    this.#badges[side].show(value, at);
  }

  nameSunk(type: ShipType, side: Side, at: Vector3, depth: number): void {
    this.#plate.show(type, side, at, depth);
  }

  hide(): void {
    this.#badges.red.visible = this.#badges.blue.visible = false;
    this.#plate.hide();
  }

  update(t: number, dt: number): void {
    this.#badges.red.update(dt);
    this.#badges.blue.update(dt);
    this.#plate.update(t, dt);
  }
}
