/*
 * Paints a text or a sum onto a board and animates the change from one to the next. Both ways of
 * changing it first stop the animation under way, then end in the same painting step, which picks
 * the layout: a place of 0 or more means a sum with that word boxed, and -1 plain words. Only the
 * swinging inner group is squashed and tilted, so the sign's own position and scale stay free for
 * its owner.
 */
import { Group, Mesh, MeshBasicMaterial, type Object3D, PlaneGeometry } from 'three';
import { sum } from '../../../../common/numbers';
import { fittedLines, heavyText, Painting, type Pen } from '../../../scene/painting';
import { shadowed } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';

const PICTURE = { width: 1024, height: 336 };
const PANEL = { width: 10.5, height: 3.45, y: 2.08, z: 0.21 };
const SUM = { px: 210, gap: 0.2, box: 0.62, most: 928 };
const BY = '×÷=';
const SHORTEST_OF_TWO_LINES = 12;

/**
 * The shade goes first and 8 pixels lower, so that the fill covers all but its lower edge.
 */
function box(pen: Pen, x: number, width: number, px: number, [fill, shade]: readonly [string, string]): void {
  for (const [drop, color] of [
    [8, shade],
    [0, fill],
  ] as const) {
    pen.fillStyle = color;
    pen.beginPath();
    pen.roundRect(x, 165 - 0.56 * px + drop, width, 1.12 * px, 0.2 * px);
    pen.fill();
  }
}

/** A sum, with its missing number or the answer in a box. */
function drawSum(pen: Pen, words: readonly string[], missing: number, px: number = SUM.px): void {
  heavyText(pen, '', 0, 0, px);
  const widths = words.map((word, index) => {
    const width = pen.measureText(word).width;
    // The box has a least width, so a narrow "?" still gets 0.62 + 0.4 times the letter size:
    // 214.2 pixels at 210.
    return index === missing ? Math.max(width, SUM.box * px) + 0.4 * px : width;
  });
  const whole = sum(widths) + SUM.gap * px * (words.length - 1);
  // Too wide a sum is drawn again at a size that fits: 1160 pixels at size 210 becomes 928 at 168.
  // The spare pixel keeps rounding in the measured widths from starting yet another round.
  if (whole > SUM.most + 1) {
    drawSum(pen, words, missing, (px * SUM.most) / whole);
    return;
  }
  let x = (PICTURE.width - whole) / 2;
  for (const [index, word] of words.entries()) {
    const width = widths[index] ?? 0;
    const boxed = index === missing;
    if (boxed) box(pen, x, width, px, word === '?' ? ['#ff8a1e', '#c85a00'] : ['#35c153', '#1f8a3a']);
    const color = boxed ? '#fff' : BY.includes(word) ? '#9a6a35' : '#33241a';
    heavyText(pen, word, x + width / 2, 165 + 0.04 * px, px, color, false);
    x += width + SUM.gap * px;
  }
}

function drawWords(pen: Pen, text: string): void {
  // Twelve characters still go on one line at up to 190 pixels; thirteen may take two at up to
  // 140.
  const long = text.length > SHORTEST_OF_TWO_LINES;
  const { lines, px } = fittedLines(pen, text, { px: long ? 140 : 190, lines: long ? 2 : 1, width: 914 });
  for (const [row, line] of lines.entries()) {
    heavyText(pen, line, PICTURE.width / 2, 165 + (row - (lines.length - 1) / 2) * 1.05 * px, px, '#3a2a1c', false);
  }
}

function draw(pen: Pen, text: string, missing: number): void {
  pen.fillStyle = '#fff8e3';
  pen.strokeStyle = '#e4cf9c';
  pen.lineWidth = 8;
  pen.beginPath();
  pen.roundRect(8, 6, 1008, 316, 44);
  pen.fill();
  pen.stroke();
  // The place counts words between single spaces, so the text must be spaced just as it was when
  // the place was found.
  if (missing >= 0) drawSum(pen, text.split(' '), missing);
  else if (text) drawWords(pen, text);
}

/** The board above the summit. It squashes and springs back whenever it changes. */
export class Sign extends Group {
  readonly #painting = new Painting(PICTURE.width, PICTURE.height);
  readonly #swing = new Group();

  constructor(
    model: Object3D | undefined,
    private readonly clock: SceneClock,
  ) {
    super();
    const paint = new MeshBasicMaterial({ map: this.#painting, transparent: true, toneMapped: false, fog: false });
    const panel = new Mesh(new PlaneGeometry(PANEL.width, PANEL.height), paint);
    panel.position.set(0, PANEL.y, PANEL.z);
    this.#swing.add(panel);
    // An object has only one parent, so adding the model itself would take it away from any other.
    if (model) this.#swing.add(shadowed(model.clone()));
    this.add(this.#swing);
    this.show('');
  }

  /** At once. `missing` is the place among the words of a sum's missing number. */
  show(text: string, missing = -1): void {
    // A turn still running would otherwise paint its own text over this one later.
    this.clock.clear('sign');
    this.#settle();
    this.#paint(text, missing);
  }

  /** Answers how long it takes, in milliseconds. */
  turnTo(text: string, missing = -1, big = false): number {
    const seconds = big ? 0.6 : 0.5;
    this.clock.clear('sign');
    let painted = false;
    this.clock.tween({
      seconds,
      tag: 'sign',
      step: (share) => {
        // Changes the text when the board is flattest. The flag makes it happen once, at the first
        // step past 0.3, even if a slow frame jumps well beyond it.
        if (share >= 0.3 && !painted) {
          painted = true;
          this.#paint(text, missing);
        }
        const back = (share - 0.3) / 0.7;
        // Both halves give -0.16 at a share of 0.3, so there is no jump where they meet: the board
        // is then 0.84 high and 1.056 wide. The swing back dies out to 0 at the end.
        const squash =
          (share < 0.3
            ? -0.16 * Math.sin((share / 0.3) * (Math.PI / 2))
            : -0.16 * Math.cos(2.5 * Math.PI * back) * (1 - back)) * (big ? 1.25 : 1);
        this.#swing.scale.set(1 - 0.35 * squash, 1 + squash, 1);
        this.#swing.rotation.z = 0.02 * Math.sin(3 * Math.PI * share) * (1 - share);
      },
      end: () => this.#settle(),
    });
    return 1000 * seconds;
  }

  #settle(): void {
    this.#swing.scale.set(1, 1, 1);
    this.#swing.rotation.z = 0;
  }

  #paint(text: string, missing: number): void {
    this.#painting.show(`${text} ${missing}`, (pen) => draw(pen, text, missing));
  }
}
