/*
 * Builds a desk with a painted screen and two pills, and brings it in and out by its scale alone.
 * While live is set, step grows the desk frame by frame; once it is cleared, step shrinks the desk
 * and then hides it. answerAt turns a point of the picture into yes, no or nothing, but only while
 * live holds, and close plays the press of the chosen pill as the desk goes.
 */
import { type Camera, CapsuleGeometry, Group, Mesh, MeshStandardMaterial, Raycaster, Vector2 } from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { approach } from '../../../scene/easing';
import { fittedText, Painting, plate, tex } from '../../../scene/painting';
import { OFFER } from './layout';

const RISES_PER_S = { up: 7, down: 4 };
/**
 * At or below this scale the desk is hidden. step keeps the scale at half of it or more, because a
 * scale of zero gives a matrix that cannot be inverted.
 */
const SMALLEST = 0.02;

class Pill extends Group {
  press = 0;

  constructor(word: string, color: string, x: number) {
    super();
    const shape = new CapsuleGeometry(0.36, 1.35, 6, 20).rotateZ(Math.PI / 2);
    const shell = new Mesh(
      shape,
      new MeshStandardMaterial({ color, roughness: 0.25, emissive: color, emissiveIntensity: 0.35 }),
    );
    const text = plate(
      tex(512, 128, (pen) => fittedText(pen, word, 256, 68, { px: 92, width: 480 })),
      0.42,
    );
    text.position.set(0, 0.12, 0.4);
    text.rotation.x = -0.35;
    this.add(shell, text);
    this.position.set(x, 1.05, 0.72);
  }

  step(dt: number): void {
    this.press = Math.max(0, this.press - 2.2 * dt);
    // From a press of 1 the pill stays squashed to 0.7 of its height until press falls below
    // 0.625, some 0.17 s later, and has its full height again after about 0.45 s.
    this.scale.y = 1 - 0.3 * Math.min(1, 1.6 * this.press);
  }
}

/** The banker's offer on a great screen, with a pill to take it and one to turn it down. */
export class OfferDesk extends Group {
  live = false;
  readonly #painting = new Painting(1024, 560);
  readonly #accept = new Pill('ACCEPT', '#12a862', -1.25);
  readonly #decline = new Pill('DECLINE', '#e01c38', 1.25);
  readonly #ray = new Raycaster();
  readonly #spot = new Vector2();

  constructor() {
    super();
    const gold = new MeshStandardMaterial({ color: '#f0a828', roughness: 0.35, metalness: 0.4 });
    const desk = new Mesh(
      new RoundedBoxGeometry(5.4, 0.85, 1.7, 3, 0.16),
      new MeshStandardMaterial({ color: '#7c0f2a', roughness: 0.5 }),
    );
    desk.position.y = 0.42;
    const frame = new Mesh(new RoundedBoxGeometry(5.3, 3.05, 0.3, 3, 0.14), gold);
    const face = plate(this.#painting, 2.66);
    frame.position.set(0, 2.85, -0.5);
    face.position.set(0, 2.85, -0.33);
    this.add(desk, frame, face, this.#accept, this.#decline);
    this.position.copy(OFFER);
    this.scale.setScalar(SMALLEST);
    this.visible = false;
  }

  write(amount: string, line: string): void {
    this.#painting.show(amount + line, (pen, width, height) => {
      pen.fillStyle = '#0a0503';
      pen.fillRect(0, 0, width, height);
      fittedText(pen, 'THE BANKER OFFERS', 512, 80, { px: 66, width: 900, fill: '#ffb000', outline: false });
      fittedText(pen, amount, 512, 290, { px: 280, width: 940, fill: '#ffd045', outline: false });
      fittedText(pen, line.toUpperCase(), 512, 488, { px: 76, width: 900, fill: '#ffb000', outline: false });
      pen.fillStyle = 'rgba(10, 5, 3, 0.28)';
      for (let x = 0; x < width; x += 8) pen.fillRect(x, 0, 2, height);
      for (let y = 0; y < height; y += 8) pen.fillRect(0, y, width, 2);
    });
  }

  /** There at once. */
  stand(): void {
    this.live = true;
    this.scale.setScalar(1);
  }

  close(accepted: boolean | null): void {
    // live must be read before it is cleared: a second close then presses nothing. With null the
    // desk goes and neither pill moves.
    if (this.live && accepted !== null) (accepted ? this.#accept : this.#decline).press = 1;
    this.live = false;
  }

  /** Which pill lies under a point of the picture, in −1 to 1 from its middle. */
  answerAt(x: number, y: number, camera: Camera): boolean | null {
    if (!this.live) return null;
    this.#ray.setFromCamera(this.#spot.set(x, y), camera);
    const [hit] = this.#ray.intersectObjects([this.#accept, this.#decline], true);
    // Shell and text are direct children of their pill, so the parent of the nearest hit tells
    // which pill it is. Desk and frame are not tested and cannot block the ray.
    return hit ? hit.object.parent === this.#accept : null;
  }

  step(dt: number): void {
    // The scale is itself the state that is carried from frame to frame, so a desk reopened
    // halfway down grows from where it is.
    const size = approach(this.scale.x, this.live ? 1 : 0, this.live ? RISES_PER_S.up : RISES_PER_S.down, dt);
    this.visible = size > SMALLEST;
    this.scale.setScalar(Math.max(SMALLEST / 2, size));
    this.#accept.step(dt);
    this.#decline.step(dt);
  }
}
