/*
 * Paints a text on a wooden board that turns about its long axis between two fixed posts. A text
 * comes in at once through show, or through flipTo, which merely notes it and sets the turn back
 * to 0. From then on update carries the turn forward, swaps the painting halfway, and lets the
 * board wobble to rest.
 */
import { BoxGeometry, Group, Mesh, MeshLambertMaterial, SphereGeometry, type Sprite } from 'three';
import { range } from '../../../../common/numbers';
import { sineBump, smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { fittedText, Painting, type Pen, plate, textBlock, withStops } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import { QUAY_Y, SIGN } from './layout';

const WIDE = 3;
/**
 * The painting's 1024 by 484 has nearly the shape of 3 by 1.42 (2.116 against 2.113), so change
 * them together.
 */
const HIGH = 1.42;
const FLIP_S = 0.95;
/** Flipped, and wobbled to rest. */
const STILL = 1.6;
const TITLE = 'ZOVUVE VEV';

function draw(pen: Pen, text: string): void {
  for (const plank of range(0, 7)) {
    // The remainder gives eight planks eight different shades, the same at each painting: plank 3
    // gets 26 + 7, or 33%.
    pen.fillStyle = `hsl(25, ${40 + 6 * (plank % 2)}%, ${26 + ((5 * plank) % 8)}%)`;
    pen.fillRect(0, 60 * plank + 2, 1024, 57);
  }
  pen.fillStyle = withStops(pen.createLinearGradient(0, 40, 0, 440), [
    [0, '#1d4a86'],
    [1, '#10305f'],
  ]);
  pen.strokeStyle = '#f2c14e';
  pen.lineWidth = 10;
  pen.beginPath();
  pen.roundRect(36, 36, 952, 412, 28);
  pen.fill();
  pen.stroke();
  if (!text) {
    fittedText(pen, TITLE, 512, 246, { px: 150, width: 864, fill: '#f2c14e', outline: false });
    return;
  }
  fittedText(pen, 'THIS ROUND', 512, 100, { px: 58, width: 800, fill: '#f2c14e', outline: false });
  textBlock(pen, text.toUpperCase(), 512, 278, { px: 138, lines: 2, width: 880, leading: 1.02, fill: '#fff4dc' });
}

function frame(): Mesh {
  const posts = [-1, 1].flatMap((side) => {
    const x = side * (WIDE / 2 + 0.16);
    // From the quay to 0.1 above the board's upper edge: 1.9 - 0.95 + 0.71 + 0.1 = 1.76.
    const high = SIGN.at.y - QUAY_Y + HIGH / 2 + 0.1;
    return [
      painted(new BoxGeometry(0.19, high, 0.19), '#7a4c2e', '#9a6a44').translate(x, high / 2 + QUAY_Y - SIGN.at.y, 0),
      painted(new SphereGeometry(0.14, 14, 10), '#e8a93a').translate(x, high + QUAY_Y - SIGN.at.y + 0.1, 0),
    ];
  });
  return merged(posts, new MeshLambertMaterial({ vertexColors: true }));
}

/** Tells what this round's numbers must be. For a new rule it turns over. */
export class RuleBoard extends Group {
  readonly #painting = new Painting(1024, 484);
  readonly #board = new Group();
  readonly #glow: Sprite = glow('#ffc060', 1, 0);
  #next = '';
  /** 1 once it has turned over. */
  #turn = STILL;

  constructor() {
    super();
    const wood = new MeshLambertMaterial({ color: '#5a3520' });
    const back = new Mesh(new BoxGeometry(WIDE, HIGH, 0.1), wood);
    back.castShadow = true;
    const face = plate(this.#painting, HIGH);
    face.position.z = 0.055;
    this.#glow.scale.set(6.4, 3.8, 1);
    this.#glow.position.z = -0.4;
    this.add(frame(), this.#board.add(back, face), this.#glow);
    this.stand(SIGN);
  }

  stand({ at, yaw, size }: typeof SIGN): void {
    this.position.copy(at);
    this.rotation.y = yaw;
    this.scale.setScalar(size);
  }

  /** At once. */
  show(text: string): void {
    this.#next = text;
    this.#turn = STILL;
    this.#paint();
  }

  flipTo(text: string): void {
    // Asking again for the same rule doesn't restart a turn that is under way.
    if (text === this.#next) return;
    this.#next = text;
    this.#turn = 0;
  }

  update(dt: number): void {
    if (this.#turn < STILL) {
      // A long dt that leaps over the middle still gets the new text painted, as any later step
      // passes the test below.
      this.#turn = Math.min(STILL, this.#turn + dt / FLIP_S);
      // The old rule goes while the board stands on its edge.
      if (this.#turn >= 0.5) this.#paint();
    }
    const turn = this.#turn;
    const edge = Math.PI / 2;
    const wobble = turn > 1 && turn < STILL ? 0.08 * Math.sin(14 * (turn - 1)) * Math.exp(-4 * (turn - 1)) : 0;
    // The board tips to a quarter turn, then jumps to minus a quarter and comes back to 0. Both
    // are edge-on, so the jump doesn't show and the text is never upside down. The wobble starts
    // from sin(0) at turn 1, so it sets in smoothly.
    this.#board.rotation.x =
      turn < 0.5 ? edge * smoothStep(2 * turn) : -edge * (1 - smoothStep(2 * (turn - 0.5))) + wobble;
    this.#glow.material.opacity = 0.7 * sineBump(turn / STILL);
  }

  #paint(): void {
    const text = this.#next;
    // An empty text goes by the title here, yet draw still gets it empty and so leaves out the
    // heading.
    this.#painting.show(text || TITLE, (pen) => draw(pen, text));
  }
}
