/*
 * Moves a seal model by formulas instead of stored animation. Calling act picks a movement and how
 * long it lasts, and update counts that down, falls back to idle, and works out a target pose. The
 * body and flippers are eased towards that pose, so one act flows into the next. Place and size
 * belong to the group itself, and the pose to the body inside it, so stand doesn't disturb a
 * movement.
 */
import { Group, type Object3D } from 'three';
import { approach, smoothStep } from '../../../scene/easing';
import { shadowed } from '../../../scene/shapes';
import { SEAL } from './layout';

export type Act = 'idle' | 'clap' | 'cheer' | 'wave' | 'look' | 'slump';

/** Where her flippers turn, in the model's frame. */
const SHOULDER = { x: 0.29, y: 0.64, z: 0.07 };
const { sin, abs } = Math;

/** The seal who runs the harbour, and takes every dart to heart. */
export class Skipper extends Group {
  readonly #body = new Group();
  readonly #flippers: readonly Group[];
  #act: Act = 'idle';
  #leftS = 0;
  #ageS = 0;
  #squash = 1;

  constructor(model: Object3D | undefined) {
    super();
    const seal = model && shadowed(model.clone());
    this.#flippers = [-1, 1].map((side) => {
      const shoulder = new Group();
      shoulder.position.set(SHOULDER.x * side, SHOULDER.y, SHOULDER.z);
      const flipper = seal?.getObjectByName(side < 0 ? 'left' : 'right');
      if (flipper) shoulder.add(flipper);
      // The flipper now hangs from its shoulder, so the shoulder's place is taken off to leave it
      // where it was, but turning about the joint. Without a model the shoulders stay empty and
      // update still works.
      flipper?.position.sub(shoulder.position);
      return shoulder;
    });
    if (seal) this.#body.add(seal);
    this.add(this.#body.add(...this.#flippers));
    this.stand(SEAL);
  }

  stand({ at, yaw, size }: typeof SEAL): void {
    this.position.copy(at);
    this.rotation.y = yaw;
    this.scale.setScalar(size);
  }

  act(act: Act, seconds = Number.POSITIVE_INFINITY): void {
    this.#act = act;
    this.#leftS = seconds;
    this.#ageS = 0;
  }

  update(t: number, dt: number): void {
    this.#ageS += dt;
    // An act with no given time has infinity left, which no dt wears down, so it lasts until the
    // next call of act.
    if ((this.#leftS -= dt) <= 0) this.#act = 'idle';
    const e = this.#ageS;
    // Raised flippers are near 2.4, and clapping ones turn inwards, below 0.
    let [up, roll, pitch, turn, squash, raise, reach] = [
      0.02 * abs(sin(1.5 * t)),
      0.03 * sin(0.9 * t),
      0,
      0,
      1,
      0.06 * sin(1.5 * t),
      0,
    ];
    let wave = 0;
    switch (this.#act) {
      // The bob repeats every π/9 seconds, just like sin(18e), so there is one clap to a bob.
      case 'clap':
        up = 0.09 * abs(sin(9 * e));
        squash = 1 + 0.03 * sin(18 * e);
        raise = -0.35 + 0.35 * sin(18 * e);
        reach = -1.1;
        break;
      case 'cheer':
        up = 0.42 * abs(sin(5.5 * e));
        roll = 0.1 * sin(5.5 * e);
        squash = 1 + 0.07 * Math.cos(11 * e);
        raise = 2.3 + 0.3 * sin(13 * e);
        break;
      case 'wave':
        up = 0.08 * abs(sin(3 * e));
        [roll, turn] = [0.08 * sin(3 * e), 0.5];
        wave = 2.3 + 0.5 * sin(9 * e);
        break;
      case 'look':
        // The turn of the head also fades over the last 0.4 seconds, so she looks back before the
        // act ends; with endless time that factor stays 1.
        [pitch, turn] = [-0.06, 0.85 * smoothStep(2 * e) * Math.min(1, this.#leftS / 0.4)];
        break;
      case 'slump':
        [up, pitch, squash] = [0, 0.24 * smoothStep(3 * e), 0.9];
    }
    const body = this.#body;
    body.position.y = approach(body.position.y, up, 16, dt);
    body.rotation.set(
      approach(body.rotation.x, pitch, 6, dt),
      approach(body.rotation.y, turn, 5, dt),
      approach(body.rotation.z, roll, 8, dt),
    );
    this.#squash = approach(this.#squash, squash, 16, dt);
    // Keeps the volume: squashed to 0.9 she is about 1.054 wide both ways, and 0.9 × 1.054² is 1.
    const wide = 1 / Math.sqrt(this.#squash);
    body.scale.set(wide, this.#squash, wide);
    for (let index = 0; index < this.#flippers.length; index++) {
      const flipper = this.#flippers[index];
      if (!flipper) continue;
      const side = index ? 1 : -1;
      flipper.rotation.x = approach(flipper.rotation.x, reach, 12, dt);
      // The side mirrors the two flippers, and a wave lifts just the second one.
      flipper.rotation.z = approach(flipper.rotation.z, side * (index && wave ? wave : raise), 14, dt);
    }
  }
}
