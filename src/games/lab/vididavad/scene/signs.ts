import { Group, Sprite, SpriteMaterial, type Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { sineBump } from '../../../scene/easing';
import { heavyText, Painting } from '../../../scene/painting';
import type { BySide, Side } from '../state';
import { SIDE_COLOR } from './layout';

const BADGE_SIZE = 2.1;

const overAll = (map: Painting) =>
  new Sprite(new SpriteMaterial({ map, depthTest: false, depthWrite: false, toneMapped: false }));

/** What each side has thrown in a duel, on a disc over its tower. */
class Badge extends Group {
  readonly #painting = new Painting(256, 256);
  readonly #sprite = overAll(this.#painting);
  #pop = 1;

  constructor(private readonly side: Side) {
    super();
    this.#sprite.renderOrder = 20;
    this.add(this.#sprite);
    this.visible = false;
  }

  show(value: number, at: Vector3): void {
    this.#painting.paint((pen) => {
      pen.beginPath();
      pen.arc(128, 128, 114, 0, 2 * Math.PI);
      pen.fillStyle = SIDE_COLOR[this.side];
      pen.fill();
      pen.lineWidth = 12;
      pen.strokeStyle = '#fff';
      pen.stroke();
      heavyText(pen, String(value), 128, 136, value > 9 ? 120 : 140);
    });
    this.position.copy(at);
    this.visible = true;
    this.#pop = 0;
  }

  update(dt: number): void {
    this.#pop = clamp(this.#pop + 4 * dt, 0, 1);
    this.#sprite.scale.setScalar(BADGE_SIZE * (1 + 0.3 * sineBump(this.#pop)));
  }
}

export class Badges extends Group {
  readonly #badges: BySide<Badge> = { red: new Badge('red'), blue: new Badge('blue') };

  constructor() {
    super();
    this.add(this.#badges.red, this.#badges.blue);
  }

  show(side: Side, value: number, at: Vector3): void {
    this.#badges[side].show(value, at);
  }

  hide(): void {
    this.#badges.red.visible = this.#badges.blue.visible = false;
  }

  update(dt: number): void {
    this.#badges.red.update(dt);
    this.#badges.blue.update(dt);
  }
}
