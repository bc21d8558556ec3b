/*
 * Shows a column's number on a small plane that turns over when the number changes and swells when
 * popped. show just records the wanted face and starts the turn, and step moves it on each frame
 * and repaints the texture once the turn is half done.
 */
import { Mesh, MeshBasicMaterial, PlaneGeometry } from 'three';
import { smoothStep } from '../../../scene/easing';
import { heavyText, Painting } from '../../../scene/painting';
import { cellX, FRONT_Z, LABEL_Y } from './layout';

const SIZE = 0.96;
const TEXELS = 192;
const POP = { swell: 0.35, shrinkPerS: 3 };
const FLIP = { seconds: 0.4, staggerS: 0.05 };
const FADED_OPACITY = 0.25;

interface Face {
  number: number;
  ring: string;
}

/** The number over a column. It turns over to show a new one. */
export class Label extends Mesh<PlaneGeometry, MeshBasicMaterial> {
  readonly #painting = new Painting(TEXELS, TEXELS);
  /**
   * The face now on the texture, kept so that a frame without a change skips the repaint.
   */
  #painted: Face | null = null;
  #wanted: Face | null = null;
  #popped = 0;
  /** Seconds into the turn; negative while it waits for the labels to its left. */
  #flipS = FLIP.seconds;

  constructor(private readonly column: number) {
    super(new PlaneGeometry(SIZE, SIZE), new MeshBasicMaterial({ transparent: true, toneMapped: false }));
    this.material.map = this.#painting;
    this.position.set(cellX(column), LABEL_Y, FRONT_Z + 0.25);
  }

  show(face: Face, faded: boolean): void {
    // The first face appears without a turn. Later ones run as a wave from the left: column 3
    // starts at -0.15 and so waits 0.15 s.
    if (this.#wanted && this.#wanted.number !== face.number) this.#flipS = -FLIP.staggerS * this.column;
    this.#wanted = face;
    this.material.opacity = faded ? FADED_OPACITY : 1;
  }

  pop(): void {
    this.#popped = 1;
  }

  step(dt: number, t: number): void {
    // A pop starts at 1.35 times the size and is gone after a third of a second.
    this.#popped = Math.max(0, this.#popped - POP.shrinkPerS * dt);
    this.#flipS += dt;
    const turned = smoothStep(this.#flipS / FLIP.seconds);
    if (turned >= 0.5) this.#repaint();
    // At the halfway point the plane stands edge on and the angle jumps from a quarter turn to
    // minus a quarter turn. The number is swapped there unseen, and it does not come up mirrored.
    this.rotation.y = Math.PI * (turned < 0.5 ? turned : turned - 1);
    this.scale.setScalar(1 + POP.swell * this.#popped);
    this.position.y = LABEL_Y + 0.03 * Math.sin(2 * t + this.column * 0.8);
  }

  #repaint(): void {
    const face = this.#wanted;
    if (!face || (face.number === this.#painted?.number && face.ring === this.#painted.ring)) return;
    this.#painted = face;
    this.#painting.paint((pen, size) => {
      const middle = size / 2;
      pen.beginPath();
      pen.arc(middle, middle, size * 0.445, 0, 2 * Math.PI);
      Object.assign(pen, { fillStyle: '#fff', strokeStyle: face.ring, lineWidth: size * 0.085 });
      pen.fill();
      pen.stroke();
      heavyText(pen, String(face.number), middle, middle + size * 0.02, size * 0.5, '#0b1230', false);
    });
  }
}
