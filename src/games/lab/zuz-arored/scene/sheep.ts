/*
 * Puts the sheep at a fixed depth on one of the lines and animates it there. Its flights are
 * tweens on the clock it is given, all under one tag, and whatever starts a new move clears that
 * tag first, so that two moves do not fight over the position. The line changes as soon as a hop
 * starts, while the body arrives later. The chewing head runs apart from this, in update.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { alongArc } from '../../../scene/flights';
import { shadowed } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import type { Line } from '../state';
import { trackX } from './layout';

const Z = 3.4;
const SIZE = 1.25;
const HOP = { seconds: 0.75, height: 0.9 };
/** Over the boiler of an engine that comes the other way. */
const OVER = { seconds: 0.95, height: 4.6 };
const FRIGHT = { seconds: 0.95, height: 2.6 };
const TAG = 'sheep';

const pasture = (line: Line): Vector3 => new Vector3(trackX(line), 0.2, Z);

/** It stands where no train can come, on a closed line, and chews. */
export class Sheep extends Group {
  line: Line = 18;
  readonly #head: Object3D | undefined;
  readonly #headY: number = 0;
  #lookS = 0;

  constructor(
    model: Object3D | undefined,
    private readonly clock: SceneClock,
  ) {
    super();
    const body = model?.clone();
    if (body) this.add(shadowed(body));
    this.#head = body?.getObjectByName('head');
    this.#headY = this.#head?.position.y ?? 0;
    this.scale.setScalar(SIZE);
    this.stand(this.line);
  }

  stand(line: Line): void {
    this.clock.clear(TAG);
    this.line = line;
    this.position.copy(pasture(line));
    this.rotation.set(0, 0, 0);
  }

  /** `over` leaps high, across whatever comes the other way. */
  hop(line: Line, over: boolean): void {
    if (line === this.line) return;
    this.clock.clear(TAG);
    const { seconds, height } = over ? OVER : HOP;
    this.line = line;
    this.#fly(pasture(line), seconds, height, 0);
  }

  /** Head over heels, and down again where it stood. */
  startle(): void {
    this.clock.clear(TAG);
    // For these two seconds update stops the chewing and lets the head turn back to the front.
    this.#lookS = 2;
    this.#fly(pasture(this.line), FRIGHT.seconds, FRIGHT.height, 2 * Math.PI);
  }

  cheer(): void {
    this.clock.clear(TAG);
    // Each hop lasts 0.5 and they start at 0, 0.55 and 1.1, so one has landed before the next
    // takes off.
    for (const hop of range(0, 2)) this.#fly(pasture(this.line), 0.5, 1, 0, 0.55 * hop);
  }

  #fly(to: Vector3, seconds: number, height: number, spin: number, delayS = 0): void {
    const from = this.position.clone();
    this.clock.tween({
      seconds,
      delayS,
      tag: TAG,
      step: (share) => {
        alongArc(this.position, from, to, height, share);
        this.rotation.x = -spin * share;
        this.rotation.z = spin ? 0 : 0.3 * Math.sin(Math.PI * share) * Math.sign(from.x - to.x);
      },
      end: () => this.rotation.set(0, 0, 0),
    });
  }

  update(t: number, dt: number): void {
    this.#lookS = Math.max(0, this.#lookS - dt);
    if (!this.#head) return;
    const chews = this.#lookS > 0 ? 0 : 1;
    this.#head.position.y = this.#headY + 0.018 * chews * Math.abs(Math.sin(5 * t));
    this.#head.rotation.z = approach(this.#head.rotation.z, 0.06 * chews * Math.sin(5 * t), 20, dt);
    this.#head.rotation.y = approach(this.#head.rotation.y, chews * 0.5 * Math.sin(0.7 * t), 4, dt);
  }
}
