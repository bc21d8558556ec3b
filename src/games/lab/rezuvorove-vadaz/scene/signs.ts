import { BoxGeometry, Group, MeshLambertMaterial } from 'three';
import { approach } from '../../../scene/easing';
import { heavyText, plate, tex } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';
import { LANE_INDEXES, LANES } from '../coast';
import { laneColors } from '../view';
import { CASTLE, lanePoint, SIGN_AT } from './layout';

const SIZE = { width: 4.7, height: 1.16 };
/** The lane's letter stands on the board, on a disc. */
const DISC = 0.74;
const PX = 218;

/** A lane's letter and numbers, at its far end. */
class Sign extends Group {
  lit = 0;
  litT = 0;

  constructor(lane: number) {
    super();
    const { pale, deep } = laneColors(lane);
    const face = tex(SIZE.width * PX, (SIZE.height + DISC) * PX, (pen, width, height) => {
      const top = DISC * PX;
      const layer = (edge: number, color: string) => {
        pen.fillStyle = color;
        pen.beginPath();
        pen.roundRect(edge, top + edge, width - 2 * edge, height - top - 2 * edge, 50 - edge);
        pen.arc(width / 2, 115, 112 - edge, 0, 7);
        pen.fill();
      };
      layer(0, '#fff7e8');
      layer(14, deep);
      heavyText(pen, LANES[lane]?.key ?? '', width / 2, 108, 132, '#fff');
      for (const [place, number] of (LANES[lane]?.nums ?? []).entries()) {
        heavyText(pen, String(number), width * (0.105 + 0.1975 * place), top + 0.56 * (height - top), 122, '#fff');
      }
    });
    const board = plate(face, SIZE.height + DISC);
    // The sea is drawn later, and shows beside the disc.
    board.material.alphaTest = 0.5;
    board.position.set(0, 1.6 + DISC / 2, 0.07);
    const posts = [-1.7, 1.7].map((x) => new BoxGeometry(0.16, 4, 0.12).translate(x, -0.1, -0.05));
    const back = new BoxGeometry(SIZE.width - 0.15, SIZE.height - 0.12, 0.08).translate(0, 1.6, 0);
    const wood = merged([...posts, back], new MeshLambertMaterial({ color: pale }));
    this.add(shadowed(wood), board);
    lanePoint(lane, SIGN_AT, 0, this.position);
    this.rotation.set(-0.28, 0.5 * Math.atan2(-this.position.x, CASTLE.z + 8 - this.position.z), 0, 'YXZ');
  }

  update(dt: number, t: number): void {
    this.lit = approach(this.lit, this.litT, 5, dt);
    this.scale.setScalar(1 + this.lit * (0.08 + 0.035 * Math.sin(6 * t)));
  }
}

export class Signs extends Group {
  readonly #signs = LANE_INDEXES.map((lane) => new Sign(lane));

  constructor() {
    super();
    this.add(...this.#signs);
  }

  /** The lane to throw at, or none. */
  light(lane: number | undefined): void {
    for (const [index, sign] of this.#signs.entries()) sign.litT = index === lane ? 1 : 0;
  }

  update(dt: number, t: number): void {
    for (const sign of this.#signs) sign.update(dt, t);
  }
}
