/*
 * Shows a row of star cards that pop up one by one and then sway. `show` picks the picture and
 * restarts the growth, `update` moves only the visible ones, and `hide` puts them all away.
 */
import { Group, type Sprite, Vector3 } from 'three';
import { card, tex } from '../../../scene/painting';
import { star } from './face';

const SIZE = 1.5;
const PLACES = [-1, 0, 1];

/** Three stars over the party: gold for those that were won. */
export class WinStars extends Group {
  /**
   * Both pictures must stand before the stars, whose initialiser already uses the gold one.
   */
  readonly #gold = tex(128, 128, (pen) => star(pen, 128));
  readonly #grey = tex(128, 128, (pen) => star(pen, 128, '#8d98a5'));
  readonly #stars: readonly { sprite: Sprite; shown: number }[] = PLACES.map((place) => {
    const sprite = card(this.#gold, SIZE, true);
    sprite.position.copy(this.at(place + 1));
    return { sprite, shown: 0 };
  });

  constructor() {
    super();
    this.add(...this.#stars.map(({ sprite }) => sprite));
    this.hide();
  }

  at(index: number): Vector3 {
    return new Vector3((index - 1) * 1.9, index === 1 ? 5 : 4.65, 6);
  }

  hide(): void {
    for (const { sprite } of this.#stars) sprite.visible = false;
  }

  show(index: number, won: boolean): void {
    const star = this.#stars[index];
    if (!star) return;
    star.shown = 0;
    star.sprite.material.map = won ? this.#gold : this.#grey;
    star.sprite.visible = true;
  }

  update(t: number, dt: number): void {
    for (const star of this.#stars) {
      if (!star.sprite.visible) continue;
      star.shown = Math.min(1, star.shown + 3.5 * dt);
      // Overshoots a little before it rests: 0.5 gives 0.75 of the size, 0.8 about 1.04, and 1
      // exactly the full size.
      star.sprite.scale.setScalar(SIZE * star.shown * (1 + 0.5 * Math.sin(Math.PI * star.shown)) + 0.001);
      star.sprite.material.rotation = 0.12 * Math.sin(2 * t + star.sprite.position.x);
    }
  }
}
