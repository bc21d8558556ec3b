/*
 * Makes headgear and gift tags out of painted canvases. A crown and a paper hat share one builder,
 * which wraps a zigzag band around an open cylinder. The tag is a sprite that stays hidden until
 * address() paints it, and follow() has to be called again whenever its treat moves.
 */
import { CylinderGeometry, DoubleSide, Mesh, MeshStandardMaterial, type Sprite, type Vector3 } from 'three';
import { cutName } from '../../../../common/names';
import { range } from '../../../../common/numbers';
import { card, fittedText, Painting, tex, trace } from '../../../scene/painting';
import { GOLD } from './layout';

const NAME_LETTERS = 8;
const BAND = { width: 512, height: 176, points: 6, notch: 84, jewels: 128 };
/**
 * The x and y of five corners in turn; the last, at (8, 64), is the pointed end.
 */
const LUGGAGE_TAG = [44, 8, 248, 8, 248, 120, 44, 120, 8, 64];

/** A ring of points: gold with jewels for the winner, or paper out of a cracker. */
function ring(color: string, jewels: readonly string[]): Mesh {
  const { width, height, points } = BAND;
  const map = tex(width, height, (pen) => {
    // Thirteen corners, with notches at the even ones. The first and last are both notches, so the
    // outline meets at the seam.
    const tips = range(0, 2 * points).flatMap((tip) => [(tip * width) / (2 * points), tip % 2 ? 8 : BAND.notch]);
    trace(pen, [...tips, width, height, 0, height]);
    pen.fillStyle = color;
    pen.fill();
    for (const [kind, jewel] of jewels.entries()) {
      pen.fillStyle = jewel;
      for (const point of range(0, points - 1)) {
        pen.beginPath();
        // The first kind sits below the notches and the second below the tips: point 1 gives x =
        // 85 and x = 128.
        pen.arc(((point + (kind ? 0.5 : 0)) * width) / points, BAND.jewels, kind ? 12 : 17, 0, 2 * Math.PI);
        pen.fill();
      }
    }
  });
  const shine = { emissive: color, emissiveIntensity: 0.28, roughness: 0.4 };
  // The alpha test cuts away the unpainted canvas between the tips, and both sides are drawn
  // because one looks into the open ring.
  const band = new MeshStandardMaterial({ map, alphaTest: 0.5, side: DoubleSide, ...shine });
  return new Mesh(new CylinderGeometry(0.33, 0.28, 0.34, 30, 1, true), band);
}

export const crown = (): Mesh => ring(GOLD, ['#c8142a', '#1f8a45']);
export const paperHat = (): Mesh => ring('#3fbf5a', []);

/** Hangs from a treat that goes to somebody else, and says to whom. */
export class GiftTag {
  readonly #map = new Painting(256, 128);
  readonly sprite: Sprite = card(this.#map, 0.5, true);

  constructor() {
    this.hide();
  }

  address(name: string, color: string): void {
    this.sprite.visible = true;
    this.#map.show(`${name} ${color}`, (pen) => {
      trace(pen, LUGGAGE_TAG);
      pen.closePath();
      pen.fillStyle = '#f3e0b5';
      pen.strokeStyle = '#6a3a18';
      pen.lineWidth = 6;
      pen.fill();
      pen.stroke();
      pen.fillStyle = color;
      pen.fillRect(56, 18, 182, 18);
      const text = cutName(name, NAME_LETTERS).toUpperCase();
      fittedText(pen, text, 146, 78, { px: 54, width: 184, fill: '#3a1608', outline: false });
    });
  }

  follow({ x, y, z }: Vector3): void {
    this.sprite.position.set(x + 0.55, y + 0.3, z + 0.1);
  }

  hide(): void {
    this.sprite.visible = false;
  }
}
