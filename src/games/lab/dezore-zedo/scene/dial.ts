/*
 * Shows the total against the target on a round gauge that stands in the scene. Reading new values
 * repaints the canvas face and gives the needle a new target; a spring then carries the needle
 * there over the following frames. Face and needle share one mapping from share to angle, so the
 * pointer agrees with the painted ticks. Without a model the face and the needle are still built.
 */
import { CircleGeometry, Group, Mesh, MeshBasicMaterial, type Object3D, Shape, ShapeGeometry } from 'three';
import { range } from '../../../../common/numbers';
import { fittedText, heavyText, Painting, type Pen } from '../../../scene/painting';
import { fit } from '../../../scene/shapes';
import { DIAL } from './layout';
import { Spring } from './spring';

const HEIGHT = 5.62;
/**
 * Where the face sits on the model; the needle turns about the same centre.
 */
const FACE = { y: 3.7, z: 0.32, radius: 1.02 };
/** Canvas angles, clockwise from the right: low on the left, over the top, to low on the right. */
const ARC = { from: Math.PI - 0.3, to: 2 * Math.PI + 0.3 };
const BANDS = [
  [0, 0.34, '#e8473c'],
  [0.34, 0.72, '#ffc02e'],
  [0.72, 1, '#3fbf5a'],
] as const;
const INK = '#3a2a1a';

/**
 * Half lands on 1.5 PI, which is straight up, because canvas angles run clockwise. The whole sweep
 * is PI + 0.6, about 214 degrees.
 */
const angleAt = (share: number): number => ARC.from + (ARC.to - ARC.from) * share;

function paint(pen: Pen, total: number, target: number): void {
  const at = (share: number, radius: number) =>
    [256 + radius * Math.cos(angleAt(share)), 256 + radius * Math.sin(angleAt(share))] as const;
  pen.fillStyle = '#fff6df';
  pen.fillRect(0, 0, 512, 512);
  pen.lineWidth = 34;
  for (const [from, to, colour] of BANDS) {
    pen.strokeStyle = colour;
    pen.beginPath();
    pen.arc(256, 256, 222, angleAt(from), angleAt(to));
    pen.stroke();
  }
  pen.strokeStyle = INK;
  for (const tick of range(0, 20)) {
    // Every fifth tick is thicker and reaches further in, which marks the quarters of the scale.
    pen.lineWidth = tick % 5 ? 4 : 8;
    pen.beginPath();
    pen.moveTo(...at(tick / 20, 240));
    pen.lineTo(...at(tick / 20, tick % 5 ? 210 : 194));
    pen.stroke();
  }
  // For a target of 360 the labels read 0, 180 and 360; an odd target has its half rounded.
  for (const share of [0, 0.5, 1]) {
    const [x, y] = at(share, 142);
    heavyText(pen, String(Math.round(target * share)), x, y + (share === 0.5 ? 8 : 0), 44, INK, false);
  }
  pen.fillStyle = '#2c2118';
  pen.beginPath();
  pen.roundRect(134, 326, 244, 112, 24);
  pen.fill();
  fittedText(pen, String(total), 256, 386, { px: 96, width: 216, fill: '#ffd84a', outline: false });
  heavyText(pen, `OF ${target}`, 256, 466, 36, INK, false);
}

/** How full the balloon is, for the back of the room. */
export class Dial extends Group {
  readonly needle = new Spring(0, 50, 6);
  readonly #face = new Painting(512, 512);
  readonly #hand = new Group();

  constructor(model: Object3D | undefined) {
    super();
    if (model) this.add(fit(model, HEIGHT, { along: 'y' }));
    // Without tone mapping, and with a basic material that takes no light, the painted colours
    // look the same whatever the scene's exposure.
    const flat = (color: string) => new MeshBasicMaterial({ color, toneMapped: false });
    const face = new Mesh(
      new CircleGeometry(FACE.radius, 48),
      new MeshBasicMaterial({ map: this.#face, toneMapped: false }),
    );
    face.position.set(0, FACE.y, FACE.z);
    // Its origin is the pivot: the tail reaches 0.16 below it and the tip 0.8 above, inside the
    // face's radius of 1.02.
    const blade = new Shape().moveTo(-0.05, -0.16).lineTo(0.05, -0.16).lineTo(0.014, 0.8).lineTo(-0.014, 0.8);
    const hub = new Mesh(new CircleGeometry(0.1, 20), flat('#e0a93b'));
    hub.position.z = 0.004;
    this.#hand.add(new Mesh(new ShapeGeometry(blade), flat('#d5281e')), hub);
    // Slightly in front of the face, as the hub is in front of the blade, so that the flat layers
    // don't flicker through each other.
    this.#hand.position.set(0, FACE.y, FACE.z + 0.012);
    this.add(face, this.#hand);
    this.position.copy(DIAL.at);
    this.rotation.y = DIAL.yaw;
  }

  read(total: number, target: number): void {
    // The needle may go just past the end of the scale, while the painted number shows the true
    // total.
    this.needle.target = Math.min(1.06, total / target);
    this.#face.show(`${total}/${target}`, (pen) => paint(pen, total, target));
  }

  update(dt: number, t: number): void {
    this.needle.step(dt);
    // Clamped again because the spring can overshoot its target in either direction.
    const share = Math.min(1.06, Math.max(-0.03, this.needle.value));
    // Canvas angles run clockwise and rotation.z runs the other way, hence the minus; the quarter
    // turn is there because the blade points up at rest. A share of 0.5 gives a full turn, so
    // upright. The sine adds a slight tremble.
    this.#hand.rotation.z = -angleAt(share) - Math.PI / 2 + 0.012 * Math.sin(9 * t);
  }
}
