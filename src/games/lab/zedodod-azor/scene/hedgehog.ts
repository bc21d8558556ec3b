/*
 * Turns plain numbers such as `air`, `squash` and `flip` into the pose of one nested figure. The
 * outer group stands on the square and carries ring and tag; inside it the body rises and turns,
 * and inside that the spin group tumbles and squashes. While `busy` is false, each `update` first
 * lets the mood overwrite yaw, air, squash and twist, so a moment that sets these has to raise
 * `busy`. Then the shown yaw, place and size ease towards their targets and the groups are
 * written.
 */
import { Group, Mesh, MeshBasicMaterial, type Object3D, RingGeometry, type Sprite, Vector3 } from 'three';
import { cutName } from '../../../../common/names';
import { clamp } from '../../../../common/numbers';
import { approach, smoothStep, wrapAngle } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow, card, fittedText, Painting, type Pen } from '../../../scene/painting';
import { fit } from '../../../scene/shapes';
import { Bubble } from './bubble';
import { HOG_HEIGHT } from './layout';

/** Somersaults turn about this height. */
const MIDDLE_Y = 0.78;
const NAME_LETTERS = 12;
/**
 * Half a turn from yaw 0, which faces the players, so it looks along -z, the way the road runs.
 */
export const UP_THE_ROAD = Math.PI;

type Mood = 'waits' | 'throws' | 'happy' | 'party' | 'lobby';

/** A hedgehog in its hat. Moments set its figures; `update` poses it. */
export class Hog extends Group {
  /** Where it stands, and how far beside that when others share the square. */
  readonly base = new Vector3();
  /**
   * The target only: `update` lets the private `#aside` glide after it, unless `settle` jumps
   * there.
   */
  readonly aside = new Vector3();
  mood: Mood = 'waits';
  /** A moment moves it, and its mood has a rest. */
  busy = false;
  air = 0;
  squash = 1;
  /** Radians: head over heels, about the vertical, to the side. */
  flip = 0;
  twist = 0;
  lean = 0;
  /** 0 looks at the players. */
  yaw = 0;
  /** How high the hat has flown. */
  hatY = 0;
  size = 1;
  shields = 0;
  readonly #body = new Group();
  readonly #spin = new Group();
  readonly #hat: Object3D | undefined;
  readonly #hatAt: number;
  readonly #tint: Tint;
  readonly #ring: Mesh<RingGeometry, MeshBasicMaterial>;
  readonly #bubbles = [new Bubble(), new Bubble()];
  readonly #tagMap = new Painting(512, 176);
  readonly #tag: Sprite;
  readonly #aside = new Vector3();
  #shownYaw = 0;
  #shownSize = 1;
  readonly #labels: { throws: string; waits: string };

  constructor(
    model: Object3D,
    readonly seat: number,
    readonly color: string,
    name: string,
    light: boolean,
  ) {
    super();
    const waits = String(seat + 1);
    // A name that comes out empty falls back to the number: seat 0 then shows 1 even while it
    // throws.
    this.#labels = { waits, throws: cutName(name, NAME_LETTERS).toUpperCase() || waits };
    const figure = fit(model, HOG_HEIGHT, { along: 'y' });
    this.#tint = new Tint(color, 0.12);
    this.#tint.applyTo(figure);
    this.#hat = figure.getObjectByName('hat');
    // Kept because `update` writes the hat's height afresh from it; adding `hatY` to the current
    // height would pile up frame by frame.
    this.#hatAt = this.#hat?.position.y ?? 0;
    // Sunk by the height at which its parent hangs, so that the feet stand at 0 while turns go
    // through the middle.
    figure.position.y = -MIDDLE_Y;
    this.#spin.add(figure);
    this.#body.add(this.#spin, ...this.#bubbles);
    for (const bubble of this.#bubbles) bubble.position.y = 0.88;
    const paint = new MeshBasicMaterial({
      color,
      transparent: true,
      opacity: 0.95,
      depthWrite: false,
      toneMapped: false,
    });
    this.#ring = new Mesh(new RingGeometry(0.68, 0.9, 40).rotateX(-Math.PI / 2), paint);
    this.#ring.position.y = 0.04;
    this.#ring.renderOrder = 4;
    this.#tag = card(this.#tagMap, 0.62, true);
    this.#tag.center.set(0.5, 0);
    this.add(this.#ring, this.#body, this.#tag);
    if (light) this.add(blobShadow(1.7, 1.3));
  }

  /** Out of any moment, and as it stands when nothing happens. */
  rest(): void {
    // The mood rewrites air, squash and twist, but not flip, lean or hatY: those would stay as a
    // moment left them. Yaw is left out since `#idle` sets it to 0.
    Object.assign(this, { busy: false, air: 0, squash: 1, flip: 0, twist: 0, lean: 0, hatY: 0 });
  }

  /** At once where it belongs, with no gliding. */
  settle(): void {
    // The shown yaw is not part of this and still turns over the next frames.
    this.#aside.copy(this.aside);
    this.#shownSize = this.size;
  }

  get head(): Vector3 {
    // Cloned first, because `setY` changes its own vector and would move the hedgehog.
    return this.position.clone().setY(this.position.y + this.air + 1.5 * this.#shownSize);
  }

  update(t: number, dt: number): void {
    if (!this.busy) this.#idle(t);
    // Capped at 1 so that a long frame lands on the target and not beyond it: dt 0.2 at rate 7
    // would give 1.4.
    this.#shownYaw += wrapAngle(this.yaw - this.#shownYaw) * Math.min(1, dt * (this.busy ? 20 : 7));
    this.#aside.lerp(this.aside, Math.min(1, 8 * dt));
    this.#shownSize = approach(this.#shownSize, this.size, 8, dt);
    this.position.copy(this.base).add(this.#aside);
    this.scale.setScalar(this.#shownSize);
    this.#body.position.y = this.air;
    this.#body.rotation.y = this.#shownYaw + this.twist;
    // Width makes up for height and keeps the volume: squash 0.64 gives 1.25, and 1.25 squared
    // times 0.64 is 1. Below 0.3 it widens no further.
    const wide = 1 / Math.sqrt(Math.max(0.3, this.squash));
    // The pivot sinks with the squash, or the feet would leave the ground.
    this.#spin.position.y = MIDDLE_Y * this.squash;
    this.#spin.scale.set(wide, this.squash, wide);
    this.#spin.rotation.set(this.flip, 0, this.lean);
    if (this.#hat) this.#hat.position.y = this.#hatAt + this.hatY;
    this.#ring.visible = this.base.y > -0.3 && this.mood !== 'lobby';
    this.#ring.scale.setScalar(this.mood === 'throws' ? 1 + 0.07 * Math.sin(5 * t) : 0.92);
    this.#blow(t, dt);
    this.#hang(t);
  }

  #idle(t: number): void {
    const { seat, mood } = this;
    const seed = 1.7 * seat + 0.4;
    this.yaw = 0;
    if (mood === 'lobby') {
      const up = Math.max(0, Math.sin(3.2 * t - 0.9 * seat));
      this.air = 0.75 * up ** 3;
      this.squash = 1 + 0.12 * up - 0.1 * (1 - up) ** 8;
      this.twist = 0.35 * Math.sin(1.1 * t + seed);
    } else if (mood === 'party') {
      // One round takes 2.5 seconds, and its first fifth, half a second, is a full turn. The 0.37
      // per seat keeps neighbours from turning together.
      const beat = (0.4 * t + 0.37 * seat) % 1;
      const up = Math.abs(Math.sin(5 * t + seed));
      this.air = 0.8 * up;
      this.squash = 1 + 0.12 * up;
      this.twist = beat < 0.2 ? 2 * Math.PI * smoothStep(beat / 0.2) : 0.35 * Math.sin(2.3 * t + seed);
    } else if (mood === 'happy') {
      const up = Math.max(0, Math.sin(4 * t + seed));
      this.air = 0.22 * up;
      this.squash = 1 + 0.05 * up;
      this.twist = 0.3 * Math.sin(1.3 * t + seed);
    } else {
      const throws = mood === 'throws';
      // The tenth power leaves short hops with long rests: a sine of 0.8 is down to about 0.11.
      const up = Math.max(0, Math.sin(2.6 * t + seed)) ** 10;
      this.air = throws ? 0.14 * up : 0;
      this.squash = 1 + 0.025 * Math.sin(2.6 * t + seed);
      this.twist = (throws ? 0.6 : 0.35) * Math.sin(0.7 * t + seed);
    }
  }

  #blow(t: number, dt: number): void {
    for (const [place, bubble] of this.#bubbles.entries()) {
      // One shield fills place 0, two fill both, and more look like two.
      const held = this.shields > place;
      const size = approach(bubble.userData.size ?? 0, held ? 1 : 0, held ? 7 : 16, dt);
      bubble.userData.size = size;
      bubble.visible = size > 0.03;
      const breath = 1 + 0.025 * Math.sin(3 * t + this.seat);
      const radius = (place ? 1.34 : 1.14) * size;
      bubble.scale.set(radius * breath, radius / breath, radius * breath);
    }
  }

  /** The thrower's name, or a waiting hedgehog's number. */
  #hang(t: number): void {
    const throws = this.mood === 'throws';
    const shown = this.#labels[throws ? 'throws' : 'waits'];
    this.#tag.visible = this.mood === 'throws' || this.mood === 'waits';
    this.#tag.position.y =
      1.86 + this.air + (throws ? 0.12 * Math.abs(Math.sin(3.4 * t)) : 0) + 0.28 * Math.min(1, this.shields);
    this.#tagMap.show(shown, this.#paintTag);
  }

  readonly #paintTag = (pen: Pen): void => {
    const shown = this.#labels[this.mood === 'throws' ? 'throws' : 'waits'];
    pen.font = '84px "Archivo Black", sans-serif';
    // Text 200 wide makes a plate of 260 from x 126; the upper end, 496, leaves 8 pixels on each
    // side of the 512.
    const width = clamp(pen.measureText(shown).width + 60, 118, 496);
    pen.fillStyle = this.color;
    pen.strokeStyle = '#fff';
    pen.lineWidth = 8;
    pen.beginPath();
    pen.roundRect(256 - width / 2, 8, width, 116, 48);
    pen.fill();
    pen.stroke();
    pen.beginPath();
    pen.moveTo(226, 122);
    pen.lineTo(286, 122);
    pen.lineTo(256, 166);
    pen.fill();
    fittedText(pen, shown, 256, 70, { px: 84, width: 464 });
  };
}

/** How a hedgehog squashes and swings back when it comes down. */
export const landing = (share: number, depth: number): number =>
  1 - depth * Math.exp(-4 * share) * Math.cos(13 * share);
