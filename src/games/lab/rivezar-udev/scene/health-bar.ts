/*
 * Shows the beastie's health as a painted bar on a sprite. set() stores the new values and starts
 * a swell; update() has to run each frame to let the shown value catch up, fade the sprite, scale
 * it and paint it. Number and fill both follow the eased value, so they lag behind the real health
 * together.
 */
import type { Sprite } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { card, heavyText, Painting, withStops } from '../../../scene/painting';

const CANVAS = { width: 512, height: 96 };
const HEIGHT = 0.82;

/** What the beastie has left, at its feet, with a mark where it turns cross. */
export class HealthBar {
  readonly #map = new Painting(CANVAS.width, CANVAS.height);
  readonly sprite: Sprite = card(this.#map, HEIGHT, true);
  #health = 1;
  #most = 1;
  #shown = 1;
  #pulse = 0;

  constructor() {
    this.sprite.position.set(0, 0.5, 7.4);
  }

  /** A new game's bar stands at once. */
  set(health: number, most: number, atOnce = false): void {
    // Any change swells the bar, a gain as well as a loss.
    if (health !== this.#health) this.#pulse = 1;
    this.#health = Math.max(0, health);
    // A most of 0 keeps the last one, so the share below never divides by zero.
    this.#most = most || this.#most;
    if (!atOnce) return;
    this.#shown = this.#health;
    this.#pulse = 0;
  }

  update(dt: number, shown: boolean, cross: boolean): void {
    const left = Math.abs(this.#health - this.#shown);
    // Snaps once it is close. The number is rounded up, so a remainder of 0.01 would otherwise
    // still read as 1.
    this.#shown = left < 0.02 ? this.#health : approach(this.#shown, this.#health, 5, dt);
    this.#pulse *= Math.exp(-5 * dt);
    const { material, scale } = this.sprite;
    // A full fade takes a quarter of a second.
    material.opacity = clamp(material.opacity + (shown ? 4 : -4) * dt, 0, 1);
    this.sprite.visible = material.opacity > 0;
    const size = HEIGHT * (1 + 0.12 * this.#pulse);
    scale.set((size * CANVAS.width) / CANVAS.height, size, 1);
    this.#paint(cross);
  }

  #paint(cross: boolean): void {
    const share = clamp(this.#shown / this.#most, 0, 1);
    this.#map.show(`${Math.ceil(this.#shown)} ${Math.round(484 * share)} ${cross}`, (pen) => {
      const bar = (x: number, y: number, width: number, height: number, fill: string | CanvasGradient) => {
        pen.beginPath();
        // Never more than half the shorter side, so a nearly empty bar keeps round ends.
        pen.roundRect(x, y, width, height, Math.min(height, width) / 2);
        pen.fillStyle = fill;
        pen.fill();
      };
      const colours = cross ? ['#ff9a4a', '#e0401c'] : ['#b6f25a', '#4fbf2a'];
      const fill = withStops(pen.createLinearGradient(0, 30, 0, 66), [
        [0, colours[0] ?? ''],
        [1, colours[1] ?? ''],
      ]);
      bar(6, 20, 500, 56, '#3a2416');
      bar(14, 28, 484, 40, '#6b4a35');
      if (share > 0.01) bar(14, 28, 484 * share, 40, fill);
      pen.fillStyle = '#fff6df';
      // Centred on x = 256, which is half of the 484 wide track starting at 14.
      pen.fillRect(253, 18, 6, 60);
      heavyText(pen, String(Math.ceil(this.#shown)), 440, 50, 40);
    });
  }
}
