/*
 * Animates the beastie's face: two lids, a mouth and the stars that circle a dizzy head. blink()
 * only starts a timer; update() runs it down each frame, chooses where the lids should go from the
 * beastie's state, and eases them there. Lids and mouth take their wobble from the same Jelly as
 * the body, so they keep to its moving surface. star() is a plain painting helper, which also
 * draws the picture for the dizzy stars.
 */
import {
  Color,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  SphereGeometry,
  type Sprite,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { card, type Pen, tex, trace } from '../../../scene/painting';
import type { Beastie } from './beastie';
import { type Jelly, wobbleAt } from './jelly';

/** As the model has them, on its left. */
const EYE = { at: new Vector3(1.42, 4.62, 1.42), radius: 0.74 };
const MOUTH = { at: new Vector3(0, 2.62, 2.3), width: 1.55, height: 1.15, depth: 0.75 };
const BLINK_S = 0.22;
/** How far the lids come down: wide awake, cross, dizzy, shut. */
const LIDS = { open: -0.95, cross: -0.28, dizzy: -0.05, shut: 0.95 };
const STARS = 5;
const RED = new Color('#e0301c');

export function star(pen: Pen, size: number, fill = '#ffd21f'): void {
  trace(
    pen,
    range(0, 9).flatMap((corner) => {
      // Corners alternate between tip and notch, starting straight up. At size 128 a tip lies 58.9
      // from the middle and half the outline adds 4.5, so 63.4 still fits within the 64 to the
      // edge.
      const reach = size * (corner % 2 ? 0.21 : 0.46);
      const angle = (corner * Math.PI) / 5 - Math.PI / 2;
      return [size / 2 + reach * Math.cos(angle), size / 2 + reach * Math.sin(angle)];
    }),
  );
  pen.closePath();
  pen.lineJoin = 'round';
  pen.lineWidth = size * 0.07;
  pen.strokeStyle = '#5a3000';
  pen.stroke();
  pen.fillStyle = fill;
  pen.fill();
}

/** What moves in its face: lids that frown, doze and blink, a mouth to belch with, and stars about a dizzy head. */
export class Face extends Group {
  readonly #lids: readonly { lid: Group; side: number; at: Vector3 }[];
  readonly #skin = new MeshStandardMaterial({ roughness: 0.3 });
  readonly #mouth: Mesh;
  readonly #stars: Sprite[];
  readonly #moved = new Vector3();
  #closed = LIDS.open;
  #frown = 0;
  #blinkS = 0;

  constructor(private readonly jelly: Jelly) {
    super();
    // The upper half of a shell; turned forward it closes.
    const shell = new SphereGeometry(EYE.radius * 1.07, 20, 10, 0, 2 * Math.PI, 0, Math.PI / 2);
    this.#lids = [-1, 1].map((side) => {
      const lid = new Group().add(new Mesh(shell, this.#skin));
      // The closing turn about x is applied first and the frown's tilt about z after it, so a
      // frown looks the same however far the lid is down.
      lid.rotation.order = 'ZXY';
      return { lid, side, at: EYE.at.clone().setX(side * EYE.at.x) };
    });
    const throat = tex(128, 128, (pen) => {
      pen.fillStyle = '#4a0f1e';
      pen.fillRect(0, 0, 128, 128);
      pen.fillStyle = '#ff6f86';
      pen.fillRect(0, 82, 128, 46);
    });
    this.#mouth = new Mesh(new SphereGeometry(1, 24, 16), new MeshBasicMaterial({ map: throat }));
    const picture = tex(128, 128, (pen) => star(pen, 128));
    this.#stars = range(1, STARS).map(() => card(picture, 1.15));
    this.add(this.#mouth, ...this.#lids.map(({ lid }) => lid), ...this.#stars);
  }

  blink(): void {
    this.#blinkS = BLINK_S;
  }

  update(t: number, dt: number, { stunned, shape, happy, act }: Beastie): void {
    const { jelly } = this;
    const rage = jelly.rage.value;
    this.#blinkS = Math.max(0, this.#blinkS - dt);
    // Being stunned wins over rage.
    const resting = stunned ? LIDS.dizzy : rage > 0.5 ? LIDS.cross : LIDS.open;
    const shut = this.#blinkS > 0 || happy || (act === 'flop' && shape.tip > 1) || shape.gape > 0.7;
    // Lids fall at rate 30 and rise at 12, so a blink snaps shut and opens softly.
    this.#closed = approach(this.#closed, shut ? LIDS.shut : resting, shut ? 30 : 12, dt);
    this.#frown = approach(this.#frown, stunned ? -0.25 : 0.42 * rage, 6, dt);
    // Starts again from the jelly's skin each frame, or the red and the darkening would pile up.
    this.#skin.color
      .copy(jelly.skin)
      .lerp(RED, 0.75 * rage)
      .multiplyScalar(0.8);
    for (const { lid, side, at } of this.#lids) {
      // The scratch vector is used up at once, so lids and mouth can share it.
      lid.position.copy(at).add(wobbleAt(this.#moved, at, jelly));
      // The side's sign mirrors the tilt; a stunned beastie tilts the opposite way to a cross one.
      lid.rotation.set(this.#closed, 0, side * this.#frown);
    }
    const { gape } = shape;
    this.#mouth.visible = gape > 0.02;
    this.#mouth.position.copy(MOUTH.at).add(wobbleAt(this.#moved, MOUTH.at, jelly));
    // A half-open mouth, gape 0.5, is 1.24 wide and 0.585 high. The 0.01 keeps the height from
    // ever being zero.
    this.#mouth.scale.set(MOUTH.width * (0.6 + 0.4 * gape), MOUTH.height * gape + 0.01, MOUTH.depth);
    for (let index = 0; index < STARS; index++) {
      const sprite = this.#stars[index];
      if (!sprite) continue;
      sprite.visible = stunned;
      const angle = 3.2 * t + (index * 2 * Math.PI) / STARS;
      sprite.position.set(3.1 * Math.cos(angle), 5.5 + 0.2 * Math.sin(5 * t + index), 0.9 + 1.7 * Math.sin(angle));
      sprite.material.rotation = 2 * t + index;
    }
  }
}
