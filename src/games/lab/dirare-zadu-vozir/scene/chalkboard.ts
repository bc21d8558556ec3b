/*
 * Paints the quiz board onto a canvas texture and shows it on a flat, partly self-lit mesh.
 * Callers hand a Writing to write, which stores it and paints at once; a question given a duration
 * is then uncovered bit by bit by update, which needs the time passed since its last call. Both
 * paint through the same private method, which reads the stored writing and the number of letters
 * shown so far.
 */
import { Mesh, MeshStandardMaterial, PlaneGeometry } from 'three';
import { CHALK, slate, wear } from '../../../scene/chalk';
import { fittedLines, fittedText, heavyText, Painting, type Pen, star, textBlock } from '../../../scene/painting';
import { VALUES } from '../logic';
import type { Level } from '../state';
import { LEVEL_NAMES } from '../view';
import { BOARD } from './layout';

const SIZE = { width: 1024, height: 640 };
const MIDDLE = SIZE.width / 2;
const YELLOW = '#ffd27a';
export const LEVEL_COLORS: Record<Level, string> = { easy: '#a8f0b0', medium: YELLOW, hard: '#ff9a8a' };
const QUESTION = { px: 86, lines: 4, width: 914 };
const SPECKS = 2600;

export interface Question {
  q: string;
  topic: string;
  level: Level;
  number?: number;
  of?: number;
}

export type Writing =
  | { mode: 'blank' | 'lobby' | 'last' }
  | { mode: 'q'; question: Question }
  | { mode: 'win'; title: string; name: string; score?: number; stars?: number };

function writeQuestion(pen: Pen, { q, topic, level, number, of }: Question, letters: number): void {
  const ink = LEVEL_COLORS[level];
  // A missing or zero number leaves the count out; 3 of 10 adds "Q3/10" after the level, and
  // without a total just "Q3".
  const count = number ? `   Q${number}${of ? `/${of}` : ''}` : '';
  pen.textBaseline = 'middle';
  fittedText(pen, topic.toUpperCase(), 312, 52, { px: 40, width: 540, fill: '#e8e4d8', outline: false });
  fittedText(pen, LEVEL_NAMES[level].toUpperCase() + count, 800, 52, { px: 42, width: 380, fill: ink, outline: false });
  pen.fillStyle = 'rgba(232, 228, 216, 0.7)';
  pen.fillRect(40, 92, 944, 4);
  const { px, lines } = fittedLines(pen, q, QUESTION);
  pen.textAlign = 'left';
  pen.fillStyle = CHALK;
  // A budget of characters, spent line by line. With 13 letters and a first line of 10, that line
  // is whole, 11 are taken off (the extra one for the space lost at the break) and the next line
  // shows 2.
  let left = letters;
  for (const [row, line] of lines.entries()) {
    // Each line is written in its final place.
    const x = MIDDLE - pen.measureText(line).width / 2;
    pen.fillText(line.slice(0, Math.max(0, left)), x, 315 + (row - (lines.length - 1) / 2) * 1.16 * px);
    left -= line.length + 1;
  }
  // An easy question names a single zone. For the others the heart is listed only when it is worth
  // more than the middle; otherwise the entry is false and is filtered out.
  const { outer, middle, heart } = VALUES[level];
  const zones =
    level === 'easy'
      ? `Right quarter ${outer}`
      : [`Quarter ${outer}`, `Middle three ${middle}`, heart > middle && `Heart ${heart}`]
          .filter(Boolean)
          .join('   ·   ');
  fittedText(pen, zones, MIDDLE, 588, { px: 38, width: 944, fill: ink, outline: false });
}

function draw(pen: Pen, writing: Writing, letters: number): void {
  slate(pen, SIZE.width, SIZE.height, '#26302c');
  if (writing.mode === 'lobby') {
    heavyText(pen, 'QUIZ NIGHT', MIDDLE, 210, 118, CHALK, false);
    heavyText(pen, 'at the Hollow Oak', MIDDLE, 340, 62, YELLOW, false);
    heavyText(pen, 'Teams to the plix!', MIDDLE, 480, 54, '#e8e4d8', false);
  } else if (writing.mode === 'last') {
    heavyText(pen, 'LAST ORDERS!', MIDDLE, 260, 116, YELLOW, false);
    heavyText(pen, 'Final round', MIDDLE, 410, 66, CHALK, false);
  } else if (writing.mode === 'q') writeQuestion(pen, writing.question, letters);
  else if (writing.mode === 'win') {
    const { title, name, score, stars } = writing;
    fittedText(pen, title, MIDDLE, 120, { px: 66, width: 944, fill: YELLOW, outline: false });
    textBlock(pen, name.toUpperCase(), MIDDLE, 295, { px: 150, lines: 2, width: 904, leading: 1, fill: CHALK });
    // Stars take precedence over a score, and zero stars still draws three outlines, since only
    // undefined counts as absent.
    if (stars !== undefined) {
      for (const place of [0, 1, 2]) {
        star(pen, 342 + 170 * place, 500, 66);
        pen.lineWidth = 8;
        pen.fillStyle = YELLOW;
        pen.strokeStyle = place < stars ? '#fff3c0' : 'rgba(244, 242, 234, 0.6)';
        if (place < stars) pen.fill();
        pen.stroke();
      }
    } else if (score !== undefined) heavyText(pen, `${score} points`, MIDDLE, 500, 84, YELLOW, false);
  }
}

/** The question in chalk, letter by letter. */
export class Chalkboard extends Mesh<PlaneGeometry, MeshStandardMaterial> {
  readonly #painting: Painting;
  #writing: Writing = { mode: 'blank' };
  #seconds = 0;
  #elapsed = 0;
  #letters = Number.POSITIVE_INFINITY;

  constructor() {
    const map = new Painting(SIZE.width, SIZE.height);
    const slateLit = { map, emissiveMap: map, emissive: '#ffffff', emissiveIntensity: 0.5, roughness: 0.95 };
    super(new PlaneGeometry(BOARD.width, BOARD.height), new MeshStandardMaterial(slateLit));
    this.#painting = map;
    this.position.set(BOARD.x, BOARD.y, BOARD.z + 0.03);
  }

  /** Over so many seconds; at once without. */
  write(writing: Writing, seconds = 0): void {
    this.#writing = writing;
    this.#seconds = seconds;
    this.#elapsed = 0;
    this.#letters = seconds ? 0 : Number.POSITIVE_INFINITY;
    this.#paint();
  }

  /** Whether a letter has just been written. */
  update(dt: number): boolean {
    if (!this.#seconds || this.#writing.mode !== 'q') return false;
    this.#elapsed += dt;
    const share = Math.min(1, this.#elapsed / this.#seconds);
    // A 40-character question over 2 seconds has 2 letters due after 0.1 s, too few to repaint,
    // and 4 after 0.2 s. At the end the count becomes infinite, so the difference passes the
    // threshold below however few letters are left.
    const letters = share < 1 ? Math.floor(share * this.#writing.question.q.length) : Number.POSITIVE_INFINITY;
    // Cleared before the last paint, which therefore adds the wear, and so that later calls return
    // at once.
    if (share === 1) this.#seconds = 0;
    // Three letters a stroke: the whole board is painted anew each time.
    if (letters - this.#letters < 3) return false;
    this.#letters = letters;
    this.#paint();
    return true;
  }

  #paint(): void {
    this.#painting.paint((pen, width, height) => {
      draw(pen, this.#writing, this.#letters);
      if (!this.#seconds) wear(pen, width, height, SPECKS);
    });
  }
}
