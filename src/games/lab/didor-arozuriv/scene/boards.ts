// The dartboard's face, and all that is chalked or gilded on the pub's wall.
import { Mesh, MeshBasicMaterial, MeshStandardMaterial, PlaneGeometry } from 'three';
import { angleOf, BED_RADIANS, BOARD_ORDER, pointAt, REGULATION_MM } from '../../../../common/board';
import { clamp, range } from '../../../../common/numbers';
import { CHALK, slate, wear } from '../../../scene/chalk';
import { luck, seededRandom } from '../../../scene/easing';
import { fittedText, heavyText, Painting, type Pen, withStops } from '../../../scene/painting';
import { HOUSE } from '../house';
import { GOLD, HOUSE_COLOR, type SlateModel, type SlateRow } from '../view';
import { BOARD_EDGE_MM, HONOURS, SIGN, SLATE } from './layout';

const SLATE_GREY = '#1b2023';
const PALE = '#c9d2c4';
const BEDS = { black: '#1d1a17', cream: '#ecdcae', red: '#d2322d', green: '#1f9a50', wire: '#cfd2d6', ink: '#17130f' };

/**
 * Paints from the largest shape to the smallest, each covering the middle of the one before, so
 * the order of fills is what leaves rings visible. After the translate and scale, one unit is a
 * millimetre and the origin is the bull; at size 1024 a millimetre is about 2.27 pixels.
 */
export function drawBoard(pen: Pen, size: number): void {
  const { bull, outerBull, innerSingle, treble, outerSingle, double } = REGULATION_MM;
  pen.translate(size / 2, size / 2);
  pen.scale(size / 2 / BOARD_EDGE_MM, size / 2 / BOARD_EDGE_MM);
  const disc = (radius: number, fill: string) => {
    pen.beginPath();
    // 7 is more than 2π, which canvas draws as one complete circle.
    pen.arc(0, 0, radius, 0, 7);
    pen.fillStyle = fill;
    pen.fill();
  };
  disc(BOARD_EDGE_MM, BEDS.ink);
  for (const [place, number] of BOARD_ORDER.entries()) {
    // Canvas angles start at +x and grow clockwise, so a quarter turn is taken off to put angle 0
    // at the top, and half a bed more to reach the leading edge. With beds of 18 degrees, angle 0
    // runs from -99 to -81.
    const from = angleOf(number) - (Math.PI + BED_RADIANS) / 2;
    const [single, ring] = place % 2 ? [BEDS.cream, BEDS.green] : [BEDS.black, BEDS.red];
    // Full wedges from the double inwards: a narrower one first would be painted over by the next.
    for (const [radius, fill] of [
      [double, ring],
      [outerSingle, single],
      [treble, ring],
      [innerSingle, single],
    ] as const) {
      pen.beginPath();
      pen.moveTo(0, 0);
      pen.arc(0, 0, radius, from, from + BED_RADIANS);
      pen.fillStyle = fill;
      pen.fill();
    }
  }
  disc(outerBull, BEDS.green);
  disc(bull, BEDS.red);
  // The fixed seed gives the same specks on every drawing.
  const random = seededRandom(3);
  for (let speck = 0; speck < 2600; speck++) {
    // The square root spreads specks evenly by area; a plain random radius would crowd them round
    // the bull.
    const { x, y } = pointAt(double * Math.sqrt(random()), 7 * random());
    pen.fillStyle = random() < 0.5 ? 'rgba(255, 255, 255, 0.035)' : 'rgba(0, 0, 0, 0.06)';
    pen.fillRect(x, y, 1, 1);
  }
  pen.strokeStyle = BEDS.wire;
  pen.lineWidth = 1.1;
  for (const radius of Object.values(REGULATION_MM)) {
    pen.beginPath();
    pen.arc(0, 0, radius, 0, 7);
    pen.stroke();
  }
  for (const number of BOARD_ORDER) {
    // Half a bed past the number's middle is the border with its neighbour, where the wire
    // belongs.
    const angle = angleOf(number) + BED_RADIANS / 2;
    const [from, to] = [pointAt(outerBull, angle), pointAt(176, angle)];
    pen.beginPath();
    // pointAt() has y upwards and canvas has it downwards, hence the minus.
    pen.moveTo(from.x, -from.y);
    pen.lineTo(to.x, -to.y);
    pen.stroke();
  }
  for (const number of BOARD_ORDER) {
    pen.save();
    // Turning the canvas lets every number be written at the same spot above the centre, with its
    // foot towards the bull.
    pen.rotate(angleOf(number));
    heavyText(pen, String(number), 0, -197, 42, '#efece2', false);
    pen.restore();
  }
}

/** Up to nine strokes, each fifth across the four before it. */
function tally(pen: Pen, legs: number, x: number, y: number): void {
  pen.lineWidth = 8;
  pen.lineCap = 'round';
  for (const mark of range(0, Math.min(9, legs) - 1)) {
    const at = x + 22 * mark;
    pen.beginPath();
    // The fifth stroke runs from x - 12 to x + 78, slanting over the four at x, x + 22, x + 44 and
    // x + 66. The sixth stands at x + 110.
    if (mark === 4) {
      pen.moveTo(at - 100, y + 24);
      pen.lineTo(at - 10, y - 24);
    } else {
      pen.moveTo(at + 4 * luck() - 2, y - 26);
      pen.lineTo(at + 4 * luck() - 2, y + 26);
    }
    pen.stroke();
  }
}

/**
 * Shrinks the text to fit the width, never enlarges it. The font must be set before measuring: 84
 * px text that measures 600 in a width of 430 is drawn at 60.2 px. Empty text measures 0, and the
 * minimum then keeps px.
 */
function leftText(pen: Pen, text: string, x: number, y: number, px: number, width: number): void {
  pen.font = `${px}px "Archivo Black", "Arial Black", sans-serif`;
  pen.textAlign = 'left';
  pen.textBaseline = 'middle';
  const size = Math.min(px, (px * width) / pen.measureText(text).width);
  pen.font = `${size}px "Archivo Black", "Arial Black", sans-serif`;
  pen.fillText(text, x, y);
}

/**
 * `y` is the middle of the row and `high` its height, from which the text sizes follow up to fixed
 * limits. The name moves up a little when a last score has to fit beneath it.
 */
function writeRow(
  pen: Pen,
  { name, score, last, legs, color = CHALK }: SlateRow,
  y: number,
  high: number,
  on: boolean,
) {
  const px = Math.min(84, 0.52 * high);
  pen.fillStyle = pen.strokeStyle = color;
  if (on) {
    pen.beginPath();
    pen.moveTo(20, y - px / 2.6);
    pen.lineTo(20 + px / 2, y);
    pen.lineTo(20, y + px / 2.6);
    pen.fill();
  }
  // A name starting at 72 and 430 wide ends at 502, before the tally at 530. Without legs it may
  // run on to 592, still short of the score, which reaches no further left than 604.
  leftText(pen, name.toUpperCase(), 72, last ? y - 0.2 * px : y, px, legs ? 430 : 520);
  tally(pen, legs, 530, y);
  pen.textAlign = 'right';
  pen.font = `${Math.min(170, 0.95 * high)}px "Archivo Black", "Arial Black", sans-serif`;
  pen.fillText(String(score), 984, y + 4, 380);
  pen.fillStyle = PALE;
  if (last) leftText(pen, `last ${last}`, 74, y + 0.56 * px, Math.min(46, 0.3 * high), 300);
}

function writeScores(pen: Pen, height: number, { title, rows, house, active, note }: SlateModel): void {
  const [top, bottom] = [100, note ? 120 : 40];
  // The house always comes last, after at most four rows.
  const shown = [...rows.slice(0, 4), house];
  // On a canvas 696 high, five rows get 111.2 each, or 95.2 when a note takes room at the bottom.
  // Two rows would get 278 and are held to 190.
  const high = Math.min(190, (height - top - bottom) / shown.length);
  fittedText(pen, title, 512, 50, { px: 58, width: 944, fill: PALE, outline: false });
  pen.fillStyle = PALE;
  pen.fillRect(40, 90, 944, 4);
  const houseY = top + high * (shown.length - 1);
  // Restoring afterwards keeps the dashes out of the tally strokes drawn next.
  pen.save();
  pen.strokeStyle = HOUSE_COLOR;
  pen.lineWidth = 5;
  pen.setLineDash([26, 16]);
  pen.beginPath();
  pen.moveTo(40, houseY);
  pen.lineTo(984, houseY);
  pen.stroke();
  pen.restore();
  for (const [place, row] of shown.entries()) {
    // The house row is recognised by identity, so `shown` must hold the same object as `house`,
    // not a copy. For the others `active` is compared with the place in the list.
    const houses = row === house;
    const look = houses ? { ...row, color: HOUSE_COLOR } : row;
    writeRow(pen, look, top + high * (place + 0.5), high, active === (houses ? 'house' : place));
  }
  fittedText(pen, note, 512, height - 62, { px: 64, width: 954, fill: '#ffe9a8', outline: false });
}

function writeWelcome(pen: Pen): void {
  fittedText(pen, 'QUILL & PEWTER', 512, 150, { px: 96, width: 920, fill: CHALK, outline: false });
  pen.strokeStyle = CHALK;
  pen.lineWidth = 7;
  pen.beginPath();
  pen.moveTo(190, 224);
  pen.quadraticCurveTo(512, 242, 834, 220);
  pen.stroke();
  fittedText(pen, 'DIDOR AROZURIV', 512, 330, { px: 110, width: 920, fill: HOUSE_COLOR, outline: false });
  heavyText(pen, '501  ·  DOUBLE OUT', 512, 470, 60, CHALK, false);
  heavyText(pen, 'beat the house', 512, 580, 54, PALE, false);
}

/** Lit from the lamps, and a little by itself, so that chalk reads in the dim room. */
function hung(painting: Painting, { x, y, z, width, height }: typeof SLATE, glow: number) {
  // The picture is also its own emissive map, so pale chalk glows far more than the dark slate
  // behind it.
  const look = { map: painting, emissiveMap: painting, emissive: '#ffffff', emissiveIntensity: glow, roughness: 0.95 };
  const board = new Mesh(new PlaneGeometry(width, height), new MeshStandardMaterial(look));
  board.position.set(x, y, z);
  return board;
}

/**
 * Cannot be mistaken for a written model, whose JSON starts with a brace.
 */
const WELCOME = 'welcome';

export class Slate {
  readonly #painting = new Painting(1024, 696);
  readonly mesh = hung(this.#painting, SLATE, 0.55);
  #shows = '';

  /** Whether one score has taken another's place. */
  write(model: SlateModel | null): boolean {
    // The serialized model doubles as the key for what is on the slate, so equal contents in a new
    // object cause no repaint.
    const text = model ? JSON.stringify(model) : WELCOME;
    if (text === this.#shows) return false;
    // Must be worked out before #shows is overwritten. The first write, scores after the welcome
    // and a return to the welcome all give false; only changed scores over earlier scores give
    // true.
    const rewritten = !!model && !['', WELCOME].includes(this.#shows);
    this.#shows = text;
    this.#painting.paint((pen, width, height) => {
      slate(pen, width, height, SLATE_GREY);
      if (model) writeScores(pen, height, model);
      else writeWelcome(pen);
      wear(pen, width, height, 2200);
    });
    return rewritten;
  }
}

export class Sign {
  readonly #painting = new Painting(512, 240);
  readonly mesh = hung(this.#painting, SIGN, 0.55);

  name(idx: number): void {
    // An index outside HOUSE gives empty texts instead of throwing.
    const { name, level, short } = HOUSE[idx] ?? { name: '', level: '', short: '' };
    const nickname = short.startsWith('The') ? `“${short.toUpperCase()}”  ·  ${level}` : `AVERAGE  ${level}`;
    this.#painting.show(String(idx), (pen, width, height) => {
      slate(pen, width, height, SLATE_GREY);
      fittedText(pen, 'TONIGHT’S HOUSE PLAYER', 256, 42, { px: 34, width: 472, fill: PALE, outline: false });
      fittedText(pen, name.toUpperCase(), 256, 118, { px: 72, width: 476, fill: HOUSE_COLOR, outline: false });
      fittedText(pen, nickname, 256, 196, { px: 44, width: 472, fill: CHALK, outline: false });
      wear(pen, width, height, 500);
    });
  }
}

/** The best house player is at the top. */
export const honoursRowY = (idx: number): number =>
  HONOURS.y + HONOURS.height * (0.31 - 0.175 * (HOUSE.length - 1 - idx));

/** Who first beat whom, in gold leaf. */
export class HonoursBoard {
  readonly #painting = new Painting(512, 644);
  readonly mesh = new Mesh(
    new PlaneGeometry(HONOURS.width, HONOURS.height),
    new MeshBasicMaterial({ map: this.#painting, transparent: true, depthWrite: false, toneMapped: false }),
  );
  /**
   * Indexed like HOUSE; an empty or absent name leaves just the level and the line. Changes appear
   * at the next draw().
   */
  names: readonly string[] = [];

  constructor() {
    this.mesh.position.set(HONOURS.x, HONOURS.y, HONOURS.z);
  }

  /** `revealed` wipes one row in from the left. */
  draw(revealed: { idx: number; share: number } | null = null): void {
    this.#painting.paint((pen, width, height) => {
      fittedText(pen, 'DIDOR AROZURIV', 256, 56, { px: 50, width: 440, fill: '#d8a84a', outline: false });
      for (const [idx, { level }] of HOUSE.entries()) {
        // Turns metres above the board's middle into pixels below the canvas top, so the painting
        // agrees with honoursRowY(). The top row, 0.31 of the height above the middle, lands at
        // 0.19 × 644, about 122; the next is about 113 lower.
        const y = height * (0.5 - (honoursRowY(idx) - HONOURS.y) / HONOURS.height);
        pen.fillStyle = 'rgba(240, 200, 96, 0.25)';
        pen.fillRect(36, y + 42, width - 72, 2);
        const name = this.names[idx];
        pen.save();
        pen.fillStyle = '#c99b3f';
        leftText(pen, String(level), 38, y, 40, 80);
        pen.beginPath();
        // Clips the name but not the level, which is already drawn. Half revealed, the window is
        // 40 + 236 = 276 wide; rows not being revealed get the full 512. The restore below lifts
        // the clip for the next row.
        pen.rect(0, y - 50, 40 + 472 * (revealed?.idx === idx ? clamp(revealed.share, 0, 1) : 1), 100);
        pen.clip();
        pen.shadowColor = 'rgba(0, 0, 0, 0.8)';
        pen.shadowBlur = 5;
        // Gradient coordinates belong to the canvas, not the text, so every row needs its own
        // around its y.
        const gold = withStops(pen.createLinearGradient(0, y - 31, 0, y + 31), [
          [0, '#fff0b8'],
          [0.55, GOLD],
          [1, '#c08a2c'],
        ]);
        if (name) {
          pen.font = '56px "Archivo Black", "Arial Black", sans-serif';
          pen.textAlign = 'center';
          pen.fillStyle = gold;
          pen.fillText(name.toUpperCase(), 302, y, 350);
        }
        pen.restore();
      }
    });
  }
}
