/*
 * Builds a clock tower from an optional model and a painted dial with two hands, which are added
 * even without the model. Callers set the hour to reach and may raise pop. The update eases both,
 * turns the hands and swells the dial.
 */
import { CircleGeometry, Group, Mesh, MeshBasicMaterial, type Object3D, PlaneGeometry } from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { tex, withStops } from '../../../scene/painting';
import { shadowed } from '../../../scene/shapes';
import { litWindows, type Windows } from './windows';

const SIZE = 1.45;
const FACE = { y: 2.35, z: 0.95, radius: 0.78 };

const face = () =>
  tex(256, 256, (pen) => {
    pen.translate(128, 128);
    pen.fillStyle = '#3a2c52';
    pen.beginPath();
    pen.arc(0, 0, 127, 0, 7);
    pen.fill();
    pen.fillStyle = withStops(pen.createRadialGradient(0, 0, 10, 0, 0, 112), [
      [0, '#fffbe8'],
      [1, '#ffe2a0'],
    ]);
    pen.beginPath();
    pen.arc(0, 0, 112, 0, 7);
    pen.fill();
    pen.fillStyle = '#241c3a';
    for (const hour of range(1, 12)) {
      // Turns before it draws, so the first stroke stands at one o'clock and the twelfth at the
      // top. Every third is larger.
      pen.rotate(Math.PI / 6);
      const large = hour % 3 === 0;
      pen.fillRect(large ? -7 : -4, -104, large ? 14 : 8, large ? 28 : 18);
    }
    pen.fillStyle = '#ff9a3a';
    pen.beginPath();
    // Canvas y points down, so this spot lies on the side of the six.
    pen.arc(0, 46, 13, 0, 7);
    pen.fill();
  });

function hand(length: number, width: number): Mesh {
  // Moved so that the hand turns about a point near its end: 0.88 of the length reaches outwards
  // and 0.12 sticks out behind.
  const shape = new PlaneGeometry(width, length).translate(0, 0.38 * length, 0);
  return new Mesh(shape, new MeshBasicMaterial({ color: '#241c3a', toneMapped: false }));
}

/** The town clock, whose hands run towards six. */
export class Tower extends Group {
  hoursT = 0;
  pop = 0;
  #hours = 0;
  readonly #clock = new Group();
  readonly #hour = hand(0.5 * FACE.radius, 0.13 * FACE.radius);
  readonly #minute = hand(0.78 * FACE.radius, 0.085 * FACE.radius);

  constructor(model: Object3D | undefined, windows: Windows) {
    super();
    if (model) this.add(shadowed(litWindows(model, windows)));
    const dial = new Mesh(
      new CircleGeometry(FACE.radius, 40),
      new MeshBasicMaterial({ map: face(), toneMapped: false }),
    );
    // Small steps forward keep dial and hands from flickering through each other.
    this.#hour.position.z = 0.02;
    this.#minute.position.z = 0.03;
    this.#clock.position.set(0, FACE.y, FACE.z);
    this.add(this.#clock.add(dial, this.#hour, this.#minute));
    this.scale.setScalar(SIZE);
  }

  update(dt: number): void {
    this.#hours = approach(this.#hours, this.hoursT, 3, dt);
    this.pop = approach(this.pop, 0, 4, dt);
    // Negative angles turn clockwise. At 4.5 hours this hand stands at 135 degrees, while the
    // other has made four and a half turns and points at the six. The hours are not wrapped, so a
    // lower target runs the clock backwards.
    this.#hour.rotation.z = (-2 * Math.PI * this.#hours) / 12;
    this.#minute.rotation.z = -2 * Math.PI * this.#hours;
    this.#clock.scale.setScalar(1 + 0.1 * this.pop);
  }
}
