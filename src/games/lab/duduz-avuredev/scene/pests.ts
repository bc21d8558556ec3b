/*
 * Animates two nuisances: a swarm of moth sprites that chases a point, and a cat that crosses the
 * square once per call. Both start hidden and need their update in every frame, with the seconds
 * passed. The moths ease towards circling places worked out from the clock, while the cat's place
 * follows directly from how long it has run.
 */
import { Group, type Object3D, Sprite, SpriteMaterial, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { tex } from '../../../scene/painting';
import { fit } from '../../../scene/shapes';

const MOTHS = 12;
const { abs, cos, min, sin } = Math;

const moth = () =>
  tex(64, 64, (pen) => {
    pen.translate(32, 32);
    for (const [x, y, long, wide, colour] of [
      [-15, -7, 15, 11, '#fff3d2'],
      [15, -7, 15, 11, '#fff3d2'],
      [-11, 12, 10, 9, '#e8cfa2'],
      [11, 12, 10, 9, '#e8cfa2'],
    ] as const) {
      pen.fillStyle = colour;
      pen.beginPath();
      pen.ellipse(x, y, long, wide, 0.3 * Math.sign(x), 0, 7);
      pen.fill();
    }
    pen.fillStyle = '#6b4a34';
    pen.beginPath();
    pen.ellipse(0, 2, 5, 17, 0, 0, 7);
    pen.fill();
  });

/** Moths about a lamp, or about a Baron they are fed up with. */
export class Moths extends Group {
  /** Of what they circle: he gets smaller as he runs. */
  size = 1;
  #around = new Vector3();

  constructor() {
    super();
    const material = new SpriteMaterial({ map: moth(), transparent: true, depthWrite: false, fog: false });
    this.add(...range(1, MOTHS).map(() => new Sprite(material)));
    this.visible = false;
  }

  /** They fly in from both sides, and follow wherever it goes. */
  come(to: Vector3, size = 1): void {
    this.visible = true;
    this.size = size;
    // Keeps the caller's vector itself, not a copy, so the swarm follows when that vector is
    // moved.
    this.#around = to;
    for (const [index, one] of this.children.entries()) {
      one.position.set(to.x + (index % 2 ? 9 : -9), to.y + 5, to.z - 4);
    }
  }

  update(t: number, dt: number): void {
    if (!this.visible) return;
    const { size } = this;
    const { x, z } = this.#around;
    for (let index = 0; index < this.children.length; index++) {
      const one = this.children[index];
      if (!one) continue;
      const phase = 1.9 * index;
      const angle = t * (3 + (index % 3)) + phase;
      // The moth's index spreads radius, speed and height. The fixed part keeps the circles from
      // closing to nothing when the size shrinks.
      const radius = (1.2 + 0.3 * (index % 4)) * (0.4 + 0.6 * size);
      const height = (1.4 + 0.75 * (index % 5) + 0.3 * sin(7 * t + phase)) * (0.3 + 0.7 * size) + 0.4;
      // The part of the way covered in this frame: about 0.14 at 16 ms. The cap at 1 keeps a long
      // frame from throwing the moths past their places.
      const share = min(1, 9 * dt);
      one.position.x += (x + radius * cos(angle) - one.position.x) * share;
      one.position.y += (height - one.position.y) * share;
      one.position.z += (z + 0.4 + 0.6 * radius * sin(angle) - one.position.z) * share;
      one.scale.set(0.4 + 0.45 * abs(sin(30 * t + phase)), 0.62, 1);
    }
  }
}

const RUN = { from: 7.5, to: -16, seconds: 2.2 };

/** The cat that nobody sees in the dark. */
export class Cat extends Group {
  /**
   * Starts as a finished run, so the first update leaves the cat hidden.
   */
  #ranS = RUN.seconds;

  constructor(model: Object3D | undefined) {
    super();
    if (model) this.add(fit(model, 1.7));
    this.rotation.y = Math.PI;
    this.visible = false;
  }

  run(z: number): void {
    this.position.z = z;
    this.#ranS = 0;
  }

  sweepUp(): void {
    this.#ranS = RUN.seconds;
  }

  update(dt: number): void {
    this.#ranS += dt;
    // Half the time, 1.1 s, gives 0.5 and x = -4.25. From 1 on the cat is hidden, though its clock
    // runs on.
    const share = this.#ranS / RUN.seconds;
    this.visible = share < 1;
    this.position.x = RUN.from + (RUN.to - RUN.from) * share;
    this.position.y = 0.35 * abs(sin(11 * this.#ranS));
    this.rotation.z = 0.22 * cos(11 * this.#ranS);
  }
}
