/*
 * Draws a party cracker that is pulled apart, throws up a star with the prize on it, and unrolls a
 * paper with a joke. The methods set flags and counters, and update() turns them into positions,
 * scales and visibility, so it has to run each frame. A round goes through show(), snap() and
 * tell(), then end(). The paper hangs on the public slip group, which is not added to the cracker
 * itself, so its owner has to place it in the scene.
 */
import { CylinderGeometry, Group, Mesh, MeshStandardMaterial, type Object3D } from 'three';
import { range } from '../../../../common/numbers';
import { easeOutBack } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { card, fittedText, heavyText, Painting, type Pen, plate, wrapped } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import type { Joke } from '../jokes';

const LENGTH = 1.1;
const PAPER = { width: 1024, height: 330, units: 1.3, margin: 60 };
const LINE = 1.18;

function drawJoke(pen: Pen, { setup, punchline }: Joke): void {
  const { width, height } = PAPER;
  pen.fillStyle = '#fbf0d8';
  pen.fillRect(0, 0, width, height);
  pen.strokeStyle = '#c8142a';
  pen.lineWidth = 8;
  pen.strokeRect(16, 16, width - 32, height - 32);
  const px = 56;
  // Sets the typeface that lines are measured in.
  heavyText(pen, '', 0, 0, px);
  const room = width - 2 * PAPER.margin;
  const question = wrapped(pen, setup, room);
  const answer = wrapped(pen, punchline, room);
  const lines = question.length + answer.length;
  // Four lines or more shrink the type to fit. Three lines keep 56, as 260 / 3.54 is about 73,
  // while five get 260 / 5.9, about 44.
  const size = Math.min(px, (height - 70) / (lines * LINE));
  // Centres the block on the paper: three lines at 56 px sit at about 99, 165 and 231.
  const first = height / 2 - ((lines - 1) * LINE * size) / 2;
  for (const [row, line] of [...question, ...answer].entries()) {
    const fill = row < question.length ? '#2a140c' : '#c8142a';
    fittedText(pen, line, width / 2, first + row * LINE * size, { px: size, width: width - 80, fill, outline: false });
  }
}

/** A rod with red ends, on which the joke is rolled up. */
function roller(): Mesh {
  // The paper's height is 1.3 and its width follows from the picture's shape, about 4.03. The rod
  // reaches 0.04 further on either side.
  const half = (PAPER.units * PAPER.width) / PAPER.height / 2 + 0.04;
  const across = (radius: number, length: number, color: string, x: number) =>
    painted(new CylinderGeometry(radius, radius, length, 14), color)
      .rotateZ(Math.PI / 2)
      .translate(x, 0, 0);
  const ends = [-half, half].map((x) => across(0.1, 0.1, '#c8142a', x));
  const paint = new MeshStandardMaterial({ vertexColors: true, roughness: 0.6, depthTest: false, transparent: true });
  const rod = merged([across(0.07, 2 * half, '#f3e3c0', 0), ...ends], paint);
  // Above the paper's 12, as neither tests depth and the order alone decides which is drawn on
  // top.
  rod.renderOrder = 13;
  return rod;
}

/** Two halves that come apart with a bang, the prize in it, and the joke on its paper. */
export class Cracker extends Group {
  readonly #halves: [Group, Group];
  readonly #pulled = new Group();
  readonly #prizeMap = new Painting(192, 192);
  readonly #prize = card(this.#prizeMap, 0.9, true);
  readonly #slipMap = new Painting(PAPER.width, PAPER.height);
  readonly slip = new Group();
  readonly #paper = plate(this.#slipMap, PAPER.units);
  readonly #rollers: readonly [Mesh, Mesh] = [roller(), roller()];
  #grown = 0;
  #apart = 0;
  #open = 0;
  #opens = false;
  /**
   * Seconds since the bang; below zero there is no prize to show.
   */
  #prizeS = -1;
  snapped = false;

  constructor(model: Object3D | undefined) {
    super();
    const half = (): Group => {
      const paper = new MeshStandardMaterial({ color: '#c8142a' });
      const body =
        model?.clone() ??
        new Mesh(new CylinderGeometry(0.1, 0.1, 0.5, 14).rotateZ(Math.PI / 2).translate(0.25, 0, 0), paper);
      return new Group().add(body);
    };
    this.#halves = [half(), half()];
    this.#halves[0].rotation.y = Math.PI;
    this.#pulled.scale.setScalar(LENGTH);
    this.#pulled.visible = this.#prize.visible = this.slip.visible = false;
    // Before the stockings, wherever they swing.
    this.#paper.renderOrder = 12;
    this.#paper.material.depthTest = false;
    this.slip.add(this.#paper, ...this.#rollers);
    this.add(this.#pulled.add(...this.#halves), this.#prize);
  }

  show(): void {
    this.#pulled.visible = true;
    this.#grown = this.#apart = 0;
    this.snapped = false;
  }

  snap(prize: number): void {
    this.snapped = true;
    this.#prizeS = 0;
    this.#prizeMap.show(String(prize), (pen) => {
      pen.fillStyle = '#ffd23a';
      pen.strokeStyle = '#7a3c08';
      pen.lineWidth = 7;
      pen.beginPath();
      // Twenty-four points, 15 degrees apart and by turns 70 and 90 from the centre, make a star
      // with twelve tips.
      for (const point of range(0, 23)) {
        const radius = point % 2 ? 90 : 70;
        pen.lineTo(96 + radius * Math.sin((point * Math.PI) / 12), 96 + radius * Math.cos((point * Math.PI) / 12));
      }
      pen.closePath();
      pen.fill();
      pen.stroke();
      heavyText(pen, `+${prize}`, 96, 100, 78);
    });
  }

  tell(joke: Joke): void {
    this.#slipMap.paint((pen) => drawJoke(pen, joke));
    this.#opens = true;
  }

  /**
   * Unless atOnce is set, the paper stays and rolls itself up over the next updates.
   */
  end(atOnce = false): void {
    this.#opens = this.#pulled.visible = this.#prize.visible = false;
    this.#prizeS = -1;
    if (atOnce) this.#open = 0;
  }

  update(t: number, dt: number): void {
    this.#grown = Math.min(1, this.#grown + 3 * dt);
    // Before the bang the halves tremble by up to 0.02; after it they fly to 0.4 in under 0.14
    // seconds.
    this.#apart = this.snapped ? Math.min(0.4, this.#apart + 3 * dt) : 0.02 * Math.abs(Math.sin(13 * t));
    this.#pulled.scale.setScalar(Math.max(0.01, LENGTH * easeOutBack(this.#grown)));
    this.#pulled.rotation.z = this.snapped ? 0 : 0.04 * Math.sin(9 * t);
    this.#halves[0].position.x = -this.#apart;
    this.#halves[1].position.x = this.#apart;
    this.#halves[0].rotation.z = 0.8 * this.#apart;
    this.#halves[1].rotation.z = -0.8 * this.#apart;
    if (this.#prizeS >= 0) this.#prizeS += dt;
    this.#prize.visible = this.#prizeS >= 0 && this.#prizeS < 3.5;
    this.#prize.position.set(0, 0.6 + 0.35 * Math.min(1, this.#prizeS), 0.3);
    this.#prize.scale.setScalar(0.95 * Math.max(0.01, easeOutBack(Math.min(1, 3 * this.#prizeS))));
    // Covers a share of what is left, a tenth at 60 frames a second. The cap at 1 stops a long
    // frame from overshooting.
    this.#open += ((this.#opens ? 1 : 0) - this.#open) * Math.min(1, 6 * dt);
    this.slip.visible = this.#open > 0.02;
    this.#paper.scale.y = Math.max(0.001, this.#open);
    // Keeps the upper edge at 0.65 while the paper grows downwards: half open, it spans 0 to 0.65,
    // and the lower roller is at 0.
    this.#paper.position.y = (PAPER.units / 2) * (1 - this.#open);
    this.#rollers[0].position.y = PAPER.units / 2;
    this.#rollers[1].position.y = PAPER.units * (0.5 - this.#open);
  }
}
