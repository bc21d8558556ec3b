import { Sprite, SpriteMaterial } from 'three';
import { Painting, type Pen } from '../../../scene/painting';

/** A painted card that faces the camera, drawn over the world. It is painted again only when `key` changes. */
export class Card extends Sprite {
  readonly #painting: Painting;
  #key: string | null = null;

  constructor(px: { width: number; height: number }, width: number) {
    const painting = new Painting(px.width, px.height);
    super(new SpriteMaterial({ map: painting, transparent: true, depthTest: false, depthWrite: false, fog: false }));
    this.#painting = painting;
    this.scale.set(width, (width * px.height) / px.width, 1);
    this.renderOrder = 20;
    // A sprite that is lit by tone mapping would lose its colours.
    this.material.toneMapped = false;
  }

  show(key: string, draw: (pen: Pen, width: number, height: number) => void): boolean {
    if (key === this.#key) return false;
    this.#key = key;
    this.#painting.paint(draw);
    return true;
  }
}
