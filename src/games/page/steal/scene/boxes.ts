/*
 * Builds a box of the wall with its number plate, a hinged lid, a card for the amount and a tag
 * for its holder's name. `slot` is its fixed place on the wall, while `home` is where it belongs
 * just now, and `rest` puts it there. `reveal` opens it and `step` then swings the lid and lifts
 * the card each frame; `shut` seals it again. The body and lid groups carry only positions, which
 * the scene's shared copies follow.
 */
import { Group, type Sprite, type Vector3 } from 'three';
import { cutName } from '../../../../common/names';
import { approach, easeOutBack, smoothStep } from '../../../scene/easing';
import { card, fittedText, Painting, type Pen, plate } from '../../../scene/painting';

const BODY = { height: 0.6, back: 0.37 };
const OPEN_RADIANS = -1.95;
/**
 * At this speed the lid needs about 0.22 seconds for its 1.95 radians.
 */
const LID_RADIANS_PER_S = 9;
const SIDES = { red: '#e3203a', blue: '#1f6bff' };

export interface Home {
  at: Vector3;
  size: number;
}

/** A rounded plate of one colour with a text on it. */
function pill(pen: Pen, width: number, height: number, text: string, fill: string, ink = '#ffffff'): void {
  pen.beginPath();
  // The inset of 5 leaves room for the outer half of the 7 wide stroke, which the edge would
  // otherwise cut off.
  pen.roundRect(5, 5, width - 10, height - 10, height / 2.6);
  pen.fillStyle = fill;
  pen.fill();
  pen.lineWidth = 7;
  pen.strokeStyle = 'rgba(255, 255, 255, 0.92)';
  pen.stroke();
  fittedText(pen, text, width / 2, height * 0.53, {
    px: height * 0.66,
    width: width * 0.84,
    fill: ink,
    outline: false,
  });
}

const inkOn = (color: string): string => {
  // Weighs the channels by how bright they look and needs the form `#rrggbb`. `#ffd400` comes to
  // about 202 and gets dark ink, `#1f6bff` to about 100 and gets white.
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  return 0.3 * red + 0.59 * green + 0.11 * blue > 150 ? '#05060a' : '#ffffff';
};

/** One of the twenty. Its body and its lid are drawn with all the others'. */
export class Box extends Group {
  home: Home;
  readonly body = new Group();
  readonly lid = new Group();
  readonly plate: ReturnType<typeof plate>;
  readonly #hinge = new Group();
  readonly #painting = new Painting(384, 160);
  readonly #card: Sprite;
  readonly #tagPainting = new Painting(384, 96);
  readonly #tag: Sprite;
  #open = false;
  #risenS = 0;

  constructor(
    number: number,
    readonly slot: Home,
  ) {
    super();
    this.home = slot;
    const painting = new Painting(160, 112).paint((pen, width, height) => {
      pen.beginPath();
      // An end angle of 7 is more than a full turn, so the ellipse closes.
      pen.ellipse(width / 2, height / 2, width / 2 - 4, height / 2 - 4, 0, 0, 7);
      pen.fillStyle = '#fffaf0';
      pen.fill();
      pen.lineWidth = 6;
      pen.strokeStyle = '#8a1026';
      pen.stroke();
      fittedText(pen, String(number), width / 2, height * 0.54, {
        px: 94,
        width: 128,
        fill: '#25030f',
        outline: false,
      });
    });
    this.plate = plate(painting, 0.5);
    this.plate.position.set(0, 0.33, 0.34);
    // The hinge sits on the back edge and the lid is pushed forward by the same distance, so it
    // lies over the box yet turns about that edge.
    this.#hinge.position.set(0, BODY.height, -BODY.back);
    this.lid.position.z = BODY.back;
    this.#card = card(this.#painting, 0.46);
    this.#tag = card(this.#tagPainting, 0.2);
    this.#tag.position.set(0, 0.07, 0.56);
    this.#card.visible = this.#tag.visible = false;
    this.add(this.body, this.#hinge.add(this.lid), this.plate, this.#card, this.#tag);
    this.rest();
  }

  get isOpen(): boolean {
    return this.#open;
  }

  /** Back to its place, still. */
  rest(): void {
    this.position.copy(this.home.at);
    this.rotation.set(0, 0, 0);
    this.scale.setScalar(this.home.size);
  }

  /**
   * Leaves the tag alone; the caller decides whose name belongs there.
   */
  shut(): void {
    this.#open = false;
    this.#hinge.rotation.x = 0;
    this.#card.visible = false;
    this.plate.visible = true;
  }

  /** Shows what it holds: with a swing of its lid, or as it has long been. */
  reveal(amount: string, red: boolean, atOnce = false): void {
    this.#painting.show(amount, (pen, width, height) => pill(pen, width, height, amount, red ? SIDES.red : SIDES.blue));
    this.#open = this.#card.visible = true;
    this.plate.visible = this.#tag.visible = false;
    // Nine seconds is far beyond the half second of the rise, so the card stands at its full
    // height when `step(0)` places it.
    this.#risenS = atOnce ? 9 : 0;
    this.#hinge.rotation.x = atOnce ? OPEN_RADIANS : 0;
    this.step(0);
  }

  tag(name: string | null, color: string): void {
    this.#tag.visible = name !== null;
    if (name === null) return;
    const text = cutName(name, 12).toUpperCase();
    this.#tagPainting.show(text + color, (pen, width, height) => pill(pen, width, height, text, color, inkOn(color)));
  }

  step(dt: number): void {
    if (!this.#open) return;
    this.#risenS += dt;
    const { rotation } = this.#hinge;
    rotation.x = Math.max(OPEN_RADIANS, rotation.x - LID_RADIANS_PER_S * dt);
    const risen = easeOutBack(smoothStep(this.#risenS / 0.5));
    this.#card.position.set(0, 0.1 + 0.36 * risen, 0.2 + 0.2 * risen);
  }

  /** How lit its signs are, 0 to 1: all else stands in the studio's own light. */
  dim(light: number, dt: number): void {
    const { color } = this.plate.material;
    // Reading red alone is enough, since `setScalar` keeps the three channels equal.
    color.setScalar(approach(color.r, light, 4, dt));
    this.#card.material.color.copy(color);
  }
}
