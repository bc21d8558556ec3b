/*
 * Builds the boards at the lanes' far ends and makes one of them swell and pulse. The text is
 * painted once on a canvas in the constructor; after that only the scale changes. light() merely
 * sets targets, and update() has to run every frame to ease towards them.
 */
import { BoxGeometry, Group, MeshLambertMaterial } from 'three';
import { approach } from '../../../scene/easing';
import { heavyText, plate, tex } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';
import { LANE_INDEXES, LANES } from '../coast';
import { laneColors } from '../view';
import { CASTLE, lanePoint, SIGN_AT } from './layout';

const SIZE = { width: 4.3, height: 2 };
/** Over the crabs before it. */
const MIDDLE = 2.5;
const SIDE_X = 5;
const FIRST_ROW = 3;
/**
 * Canvas pixels to a unit of the scene. Text sizes, corners and the disc are in fixed pixels, so a
 * change here alters their proportion to the board.
 */
const PX = 218;

/** A lane's letter and numbers, at its far end. */
class Sign extends Group {
  lit = 0;
  litT = 0;

  constructor(lane: number) {
    super();
    const { pale, deep } = laneColors(lane);
    const face = tex(SIZE.width * PX, SIZE.height * PX, (pen, width, height) => {
      // The corner radius shrinks with the inset, 60 at the edge and 46 at 14, which keeps the rim
      // equally wide round the corners.
      const layer = (edge: number, color: string) => {
        pen.fillStyle = color;
        pen.beginPath();
        pen.roundRect(edge, edge, width - 2 * edge, height - 2 * edge, 60 - edge);
        pen.fill();
      };
      layer(0, '#fff7e8');
      layer(14, deep);
      const { key = '', nums = [] } = LANES[lane] ?? {};
      const [upper, lower] = [0.29 * height, 0.73 * height];
      for (const [place, number] of nums.entries()) {
        // The first three numbers go in the upper row, at 0.18, 0.495 and 0.81 of the width. Later
        // ones start at 0.48 in the lower row, leaving its left to the letter.
        const below = place >= FIRST_ROW;
        const x = below ? 0.48 + 0.32 * (place - FIRST_ROW) : 0.18 + 0.315 * place;
        heavyText(pen, String(number), width * x, below ? lower : upper, 196, '#fff');
      }
      pen.fillStyle = '#fff7e8';
      pen.beginPath();
      // An end angle of 7 is more than a full turn, so the circle closes.
      pen.arc(0.15 * width, 0.98 * lower, 90, 0, 7);
      pen.fill();
      heavyText(pen, key, 0.15 * width, lower, 140, deep, false);
    });
    const board = plate(face, SIZE.height);
    board.material.alphaTest = 0.5;
    board.position.set(0, MIDDLE, 0.07);
    const posts = [-1.7, 1.7].map((x) => new BoxGeometry(0.16, 4.4, 0.12).translate(x, 0.1, -0.05));
    const back = new BoxGeometry(SIZE.width - 0.15, SIZE.height - 0.12, 0.08).translate(0, MIDDLE, 0);
    const wood = merged([...posts, back], new MeshLambertMaterial({ color: pale }));
    this.add(shadowed(wood), board);
    lanePoint(lane, SIGN_AT, 0, this.position);
    // At the sides the largest crab's crown would cover a number.
    if (Math.abs(this.position.x) > SIDE_X) this.position.y += 0.5;
    // Turns half way towards a point 8 in front of the castle, then leans back. In 'YXZ' order the
    // lean follows the turned board. Lane 1 stands at x 6.6 and turns by about -0.2.
    this.rotation.set(-0.28, 0.5 * Math.atan2(-this.position.x, CASTLE.z + 8 - this.position.z), 0, 'YXZ');
  }

  update(dt: number, t: number): void {
    this.lit = approach(this.lit, this.litT, 5, dt);
    // Unlit it is exactly 1, with no pulse; fully lit it swings between 1.045 and 1.115.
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
