/*
 * Stands a painted board on the bank that shows the village's hearts and its blocks. setHearts()
 * and setBlocks() ignore unchanged counts; otherwise they repaint and start a swell. pulse(),
 * shake() and still() only set values, which update() turns into scale and tilt each frame.
 * moveTo() picks one of two places and works out `front` again, so read that after a move.
 */
import { BoxGeometry, Group, MeshLambertMaterial, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { heavyText, Painting, type Pen, plate } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import { MAX_BLOCKS } from '../logic';
import { groundAt } from './layout';

const CANVAS = { width: 640, height: 400 };
/** On the bank behind the ring, clear of its numbers: smaller in a narrow picture. */
const PLACES = {
  wide: { at: new Vector3(13.7, groundAt(-8) - 1.4, -8), size: 1 },
  narrow: { at: new Vector3(9.9, groundAt(-8) - 0.4, -8), size: 0.72 },
};

function heart(pen: Pen, x: number, y: number, size: number, full: boolean): void {
  pen.beginPath();
  pen.moveTo(x, y + size);
  pen.bezierCurveTo(x - 1.6 * size, y - 0.1 * size, x - 0.9 * size, y - 1.2 * size, x, y - 0.4 * size);
  pen.bezierCurveTo(x + 0.9 * size, y - 1.2 * size, x + 1.6 * size, y - 0.1 * size, x, y + size);
  pen.lineWidth = 5;
  pen.strokeStyle = full ? '#7a1410' : '#c9b594';
  pen.fillStyle = full ? '#e5352b' : '#e6d8be';
  pen.stroke();
  pen.fill();
  if (!full) return;
  pen.beginPath();
  // An end angle of 7 is more than a full turn, so the circle closes.
  pen.arc(x - 0.42 * size, y - 0.3 * size, 0.17 * size, 0, 7);
  pen.fillStyle = 'rgba(255, 255, 255, .75)';
  pen.fill();
}

function lid(pen: Pen, x: number, held: boolean): void {
  const disc = (radius: number, fill: string, edge: string, width: number) => {
    pen.beginPath();
    pen.arc(x, 334, radius, 0, 7);
    pen.fillStyle = fill;
    pen.strokeStyle = edge;
    pen.lineWidth = width;
    pen.fill();
    pen.stroke();
  };
  disc(34, held ? '#b9c6cf' : '#eadfc8', held ? '#2f8fe5' : '#d4c4a4', 8);
  if (held) disc(20, '#b9c6cf', '#7f8f9a', 4);
  if (held) disc(7, '#7f8f9a', '#7f8f9a', 1);
}

/** The village's notice board: the hearts it has left, and the lids that it holds. */
export class Notice extends Group {
  readonly #map = new Painting(CANVAS.width, CANVAS.height);
  /** Where hearts and lids fly to. */
  readonly front = new Vector3();
  #hearts = 12;
  #most = 12;
  #blocks = 0;
  /** Swells as something changes, and rocks after a blow. */
  #pulse = 0;
  /**
   * Seconds of rocking left.
   */
  #shakeS = 0;
  #size = 1;

  constructor() {
    super();
    const board = (width: number, height: number, depth: number, x: number, y: number) =>
      new BoxGeometry(width, height, depth).translate(x, y, 0);
    // The posts' feet are at y = 0, which the places put below the ground, so the posts stand in
    // the bank.
    const posts = [board(0.24, 5.7, 0.24, -1.75, 2.85), board(0.24, 5.7, 0.24, 1.75, 2.85)];
    const wood = new MeshLambertMaterial({ color: '#8f5a34' });
    const face = plate(this.#map, 2.6);
    face.position.set(0, 4.55, 0.16);
    this.add(merged([...posts, board(4.5, 2.95, 0.2, 0, 4.55), board(4.9, 0.2, 0.5, 0, 6.12)], wood), face);
    this.rotation.y = -0.3;
    this.moveTo('wide');
    // The setters skip counts equal to the starting ones, so without this a village with 12 of 12
    // hearts would keep an unpainted board.
    this.#paint();
  }

  moveTo(place: keyof typeof PLACES): void {
    const { at, size } = PLACES[place];
    this.position.copy(at);
    // Shows only from the next update, which sets the scale.
    this.#size = size;
    // The board's middle is about 4.6 up, and that shrinks with the size: 3.3 in the narrow place.
    this.front.copy(at).y += 4.6 * size;
    this.front.z += 0.6;
  }

  setHearts(hearts: number, most: number): void {
    if (hearts === this.#hearts && most === this.#most) return;
    this.#hearts = hearts;
    this.#most = most;
    this.pulse();
    this.#paint();
  }

  setBlocks(blocks: number): void {
    if (blocks === this.#blocks) return;
    this.#blocks = blocks;
    this.pulse();
    this.#paint();
  }

  pulse(): void {
    this.#pulse = 1;
  }

  shake(): void {
    this.#shakeS = 0.7;
  }

  still(): void {
    // Ends swell and rocking at once; the next update puts the board straight.
    this.#pulse = this.#shakeS = 0;
  }

  update(t: number, dt: number): void {
    // Tied to the time passed, so the swell fades equally fast at any frame rate.
    this.#pulse *= Math.exp(-5 * dt);
    this.#shakeS = Math.max(0, this.#shakeS - dt);
    this.scale.setScalar(this.#size * (1 + 0.1 * this.#pulse));
    // The tilt shrinks with the time left, from at most 0.05 * 0.7 = 0.035 radians to none.
    this.rotation.z = 0.05 * this.#shakeS * Math.sin(40 * t);
  }

  #paint(): void {
    this.#map.show(`${this.#hearts} ${this.#most} ${this.#blocks}`, (pen, width, height) => {
      pen.fillStyle = '#fff6df';
      pen.fillRect(0, 0, width, height);
      pen.strokeStyle = '#c8352b';
      pen.lineWidth = 14;
      pen.strokeRect(7, 7, width - 14, height - 14);
      heavyText(pen, 'VILLAGE HEARTS', 320, 56, 58, '#7a2a1c', false);
      const roomy = this.#most <= 12;
      // Up to 12 hearts go 6 to a row, with x from 110 to 530; more go 8 to a row, smaller and
      // closer, from 78.5 to 561.5.
      const [perRow, gap, size] = roomy ? [6, 84, 31] : [8, 69, 26];
      const rows = Math.ceil(this.#most / perRow);
      for (const place of range(0, this.#most - 1)) {
        const x = 320 + ((place % perRow) - (perRow - 1) / 2) * gap;
        // A single row sits lower, at 162, to fill the space of two. Full hearts come first, so
        // losses empty them from the end.
        heart(pen, x, (rows > 1 ? 128 : 162) + 78 * Math.floor(place / perRow), size, place < this.#hearts);
      }
      heavyText(pen, 'BLOCKS', 140, 338, 46, '#35566b', false);
      for (const place of range(0, MAX_BLOCKS - 1)) lid(pen, 330 + 96 * place, place < this.#blocks);
    });
  }
}
