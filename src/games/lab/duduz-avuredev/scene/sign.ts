/*
 * Shows the count of burning lamps on a wooden board, as a number and as a row of dots with a mark
 * at the count needed. A round opens with begin, which sets the need; each show then repaints the
 * face and reports a crossing of that need. Every change of the count also kicks a pop value,
 * which update lets die away and turns into size and brightness.
 */
import { BoxGeometry, Group, type Mesh, type MeshBasicMaterial, MeshStandardMaterial, type PlaneGeometry } from 'three';
import { range } from '../../../../common/numbers';
import { approach, lerp } from '../../../scene/easing';
import { heavyText, Painting, type Pen, plate } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import { PLACES } from './layout';

const CANVAS = { width: 768, height: 288 };
const DOTS = { y: 228, from: 66, to: 702, radius: 12.5 };

function draw(pen: Pen, count: number | null, need: number): void {
  const { width, height } = CANVAS;
  // An unknown count is drawn as a question mark but coloured like 0, with no dots lit.
  const enough = (count ?? 0) >= need;
  const panel = (inset: number, radius: number, colour: string) => {
    pen.fillStyle = colour;
    pen.beginPath();
    pen.roundRect(inset, inset, width - 2 * inset, height - 2 * inset, radius);
    pen.fill();
  };
  panel(4, 30, enough ? '#f2c14e' : '#b98a3a');
  panel(16, 22, '#141b45');
  heavyText(pen, 'LIT', 150, 122, 78, '#f4ead2', false);
  heavyText(pen, count === null ? '?' : String(count), 384, 112, 164, enough ? '#ffd24a' : '#9fd0ff', false);
  heavyText(pen, `/ ${PLACES}`, 610, 122, 78, '#f4ead2', false);
  const step = (DOTS.to - DOTS.from) / (PLACES - 1);
  for (const dot of range(0, PLACES - 1)) {
    pen.fillStyle = dot < (count ?? 0) ? '#ffc93c' : '#39427a';
    pen.beginPath();
    pen.arc(DOTS.from + dot * step, DOTS.y, DOTS.radius, 0, 7);
    pen.fill();
  }
  // Halfway between the last dot that is not enough and the one that is. With 20 places and a need
  // of 11 the mark falls at 66 + 9.5 * 33.47 = 384, the middle of the canvas.
  const mark = DOTS.from + (need - 1.5) * step;
  pen.fillStyle = '#ff6f8f';
  pen.fillRect(mark - 3.5, 196, 7, 62);
  pen.beginPath();
  pen.roundRect(mark - 24, 184, 48, 30, 12);
  pen.fill();
  heavyText(pen, String(need), mark, 200, 26, '#141b45', false);
}

/** How many lamps burn, and how many save the town. */
export class Sign extends Group {
  /** Keeps its count while the last lamps go out. */
  frozen = false;
  pop = 0;
  #need = 0;
  readonly #painting = new Painting(CANVAS.width, CANVAS.height);
  readonly #face: Mesh<PlaneGeometry, MeshBasicMaterial> = plate(this.#painting, 2.2);
  /**
   * Null stands both for nothing shown yet and for an unknown count.
   */
  #shown: number | null = null;

  constructor() {
    super();
    const posts = [-2.75, 2.75].map((x) => new BoxGeometry(0.22, 4.1, 0.22).translate(x, 2.05, -0.3));
    const board = new BoxGeometry(5.65, 2.07, 0.12).rotateX(-0.3).translate(0, 2.95, -0.1);
    const wood = merged([...posts, board], new MeshStandardMaterial({ color: '#5a3f2c', roughness: 0.8 }));
    // Tilted like the board and just in front of it, so that the two surfaces do not cut into each
    // other.
    this.#face.position.set(0, 2.95, 0);
    this.#face.rotation.x = -0.3;
    this.add(wood, this.#face);
  }

  /** Forgets the count, so that a new one crosses nothing. */
  begin(need: number): void {
    this.#need = need;
    this.#shown = null;
    this.frozen = false;
  }

  /** Answers whether the count has just crossed what is needed, and which way. */
  show(count: number | null): 'ahead' | 'behind' | null {
    const need = this.#need;
    const before = this.#shown;
    // Returns before painting and before the count is stored, so a frozen sign remembers the last
    // count it showed.
    if (this.frozen) return null;
    this.#painting.show(`${count} ${need}`, (pen) => draw(pen, count, need));
    this.#shown = count;
    if (count === before) return null;
    this.pop = 1;
    // Only a step across the need counts: with a need of 11, going from 10 to 11 is ahead, from 11
    // to 10 behind, and from 11 to 12 neither. A count that follows an unknown one crosses
    // nothing.
    if (count === null || before === null || count >= need === before >= need) return null;
    this.pop = 2.4;
    return count >= need ? 'ahead' : 'behind';
  }

  update(dt: number, dawn: number, blackout: number): void {
    this.pop = approach(this.pop, 0, 5, dt);
    this.#face.scale.setScalar(1 + 0.09 * this.pop);
    // A pop lifts the face to full brightness for a moment even at night. It can reach 2.4, hence
    // the cap at 1.
    const bright = lerp(0.86, 1, Math.min(1, Math.max(dawn, this.pop))) * (1 - 0.35 * blackout);
    this.#face.material.color.setScalar(bright);
  }
}
