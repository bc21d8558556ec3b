/*
 * Lays a row of glowing bands with number signs over one half of the court, and shows the middle
 * band alone or with one or two neighbours on each side. `show` places the row, picks the bands,
 * draws their numbers and restarts the pop-up clock. `hide` takes the signs away at once, but the
 * strips only lose their `wanted` mark and fade in `update`. Both therefore need `update` to keep
 * running afterwards.
 */
import { Group, Mesh, MeshBasicMaterial, PlaneGeometry, type Sprite } from 'three';
import { range } from '../../../../common/numbers';
import { approach, sineBump, smoothStep } from '../../../scene/easing';
import { card, heavyText, Painting } from '../../../scene/painting';
import type { Side } from '../state';
import { signOf, ZONE_STEP, ZONE_X } from './layout';

const BANDS = range(-2, 2);
const MIDDLE = 2;
const BAND = { width: 0.67, depth: 5.34 };
const POPS_S = 0.22;
const SIGN = {
  width: 128,
  height: 116,
  high: 0.66,
  atZ: 3.25,
  y: 0.45,
  middleY: 0.58,
  middleSize: 1.45,
  middleFanned: 1.2,
};
const BRIGHT = { middle: 0.95, side: 0.78 };

function drawSign(painting: Painting, text: string, bright: boolean): void {
  painting.show(text, (pen, width, height) => {
    pen.fillStyle = bright ? '#fff27a' : '#ffd633';
    pen.strokeStyle = '#14400a';
    pen.lineWidth = 6;
    pen.lineJoin = 'round';
    pen.beginPath();
    pen.roundRect(5, 5, width - 10, height - 28, 18);
    pen.fill();
    pen.stroke();
    pen.beginPath();
    pen.moveTo(width / 2 - 16, height - 24);
    pen.lineTo(width / 2, height - 4);
    pen.lineTo(width / 2 + 16, height - 24);
    pen.fill();
    pen.stroke();
    // Paints over the plate's lower outline where the pointer joins it, so the two read as one
    // shape. With a height of 116 the plate ends at y 93, and this covers 84 to 94.
    pen.fillRect(width / 2 - 15, height - 32, 30, 10);
    heavyText(pen, text, width / 2, 50, 66, '#14400a', false);
  });
}

/** What the receiver has to hit: glowing bands on the grass, each with its number. */
export class Zone extends Group {
  readonly #bands = BANDS.map((place) => {
    const middle = place === 0;
    const light = { color: middle ? '#fff6a0' : '#ffc81f', transparent: true, opacity: 0, depthWrite: false };
    // Each strip needs a material of its own, since `update` fades the bands separately.
    const strip = new Mesh(
      new PlaneGeometry(BAND.width, BAND.depth).rotateX(-Math.PI / 2),
      new MeshBasicMaterial({ ...light, toneMapped: false }),
    );
    strip.position.set(place * ZONE_STEP, 0.025, 0);
    strip.renderOrder = 2;
    const painting = new Painting(SIGN.width, SIGN.height);
    const sign: Sprite = card(painting, SIGN.high);
    sign.renderOrder = 6;
    sign.position.set(place * ZONE_STEP, middle ? SIGN.middleY : SIGN.y, SIGN.atZ);
    return { strip, sign, painting, middle, wanted: false };
  });
  /** How much higher each sign stands than its neighbour away from the net, so that none hides another. */
  fan = 0;
  #shownS = 0;

  constructor() {
    super();
    for (const { strip, sign } of this.#bands) this.add(strip, sign);
    this.hide();
  }

  show(side: Side, width: number, numbers: readonly number[] = []): void {
    // In-between widths round down to an odd count, 4 to 3 and 2 to 1, which keeps the zone
    // centred.
    const half = width >= 5 ? 2 : width >= 3 ? 1 : 0;
    this.position.set(signOf(side) * ZONE_X, 0, 0);
    this.#shownS = 0;
    const complete = numbers.length === 2 * half + 1;
    for (const [index, band] of this.#bands.entries()) {
      const place = index - MIDDLE;
      band.wanted = Math.abs(place) <= half;
      // With exactly one number per wanted band, each gets its own: for [5, 20, 1] `half` is 1, so
      // place -1 reads index 0 and shows 5. With any other count only the middle band gets a sign,
      // from the middle of the list, and an empty list gives none.
      const number = complete ? numbers[place + half] : band.middle && numbers[Math.floor(numbers.length / 2)];
      band.sign.visible = band.wanted && !!number;
      if (band.sign.visible) drawSign(band.painting, String(number), band.middle);
    }
  }

  hide(): void {
    for (const band of this.#bands) band.wanted = band.sign.visible = false;
  }

  update(dt: number, t: number): void {
    this.#shownS += dt;
    const share = this.#shownS / POPS_S;
    const pop = smoothStep(share) * (1 + 0.18 * sineBump(share));
    for (const [index, { strip, sign, middle, wanted }] of this.#bands.entries()) {
      const { material } = strip;
      const shimmer = 0.08 * Math.sin(6 * t + index);
      const opacity = wanted ? (middle ? BRIGHT.middle : BRIGHT.side) + shimmer : 0;
      // Strips light up at twice the rate at which they fade. An unwanted one keeps its full
      // length meanwhile, so it dims without shrinking.
      material.opacity = approach(material.opacity, opacity, wanted ? 14 : 7, dt);
      strip.visible = material.opacity > 0.01;
      strip.scale.z = wanted ? Math.max(0.05, pop) : 1;
      if (!sign.visible) continue;
      const size = middle ? (this.fan ? SIGN.middleFanned : SIGN.middleSize) : 1;
      const high = SIGN.high * size * Math.max(0.05, pop);
      sign.scale.set((high * SIGN.width) / SIGN.height, high, 1);
      // Steps count up towards the net. On the half where x is positive, index 0 gets 4 steps and
      // index 4 none; on the other half the order turns round. The middle sign gets 2 on both.
      const steps = MIDDLE - Math.sign(this.position.x) * (index - MIDDLE);
      sign.position.y = (middle ? SIGN.middleY : SIGN.y) + this.fan * steps + 0.02 * Math.sin(3 * t + index);
    }
  }
}
