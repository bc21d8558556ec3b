/*
 * Paints a name on a coloured pill and holds it up as a sprite, which always faces the camera.
 * Paint and size are kept apart: one call redraws the canvas, another only rescales the sprite
 * around it.
 */
import { Sprite, SpriteMaterial } from 'three';
import { cutName } from '../../../../common/names';
import { clamp } from '../../../../common/numbers';
import { fittedText, Painting } from '../../../scene/painting';

const CANVAS = { width: 320, height: 84 };
const LETTERS = 12;

/** Floats over somebody's head, in the colour of the player who acts through them. */
export class NameTag extends Sprite {
  readonly #painting: Painting;

  constructor(private readonly units: number) {
    const map = new Painting(CANVAS.width, CANVAS.height);
    super(new SpriteMaterial({ map, transparent: true, depthWrite: false, depthTest: false, fog: false }));
    this.#painting = map;
    this.material.toneMapped = false;
    // Anchored at the middle of its lower edge, so a growing tag rises instead of sinking into the
    // head.
    this.center.set(0.5, 0);
    this.renderOrder = 20;
    this.grow(1);
  }

  grow(size: number): void {
    this.scale.set((size * this.units * CANVAS.width) / CANVAS.height, size * this.units, 1);
  }

  /** An empty name hides it. */
  show(name: string, color: string): void {
    this.visible = !!name;
    const text = cutName(name, LETTERS).toUpperCase();
    this.#painting.show(`${text} ${color}`, (pen, width, height) => {
      // Half the pill's width: 5 letters give 96, while 10 would give 166 and are held at 155,
      // which leaves room for the outline.
      const half = clamp(26 + 14 * text.length, 60, width / 2 - 5);
      pen.beginPath();
      pen.roundRect(width / 2 - half, 5, 2 * half, height - 10, (height - 10) / 2);
      pen.fillStyle = color;
      pen.strokeStyle = '#fffaf0';
      pen.lineWidth = 6;
      pen.fill();
      pen.stroke();
      fittedText(pen, text, width / 2, 0.54 * height, { px: 48, width: 2 * half - 24 });
    });
  }
}
