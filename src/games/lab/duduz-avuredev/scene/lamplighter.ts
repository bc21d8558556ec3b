import { CylinderGeometry, Group, Mesh, MeshStandardMaterial, type Object3D, type Sprite, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { approach, wrapAngle } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Tint } from '../../../scene/materials';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import { angleAt, BESIDE, homeOf, REACH, ringPoint } from './layout';
import { NameTag } from './name-tag';

const SIZE = 1.5;
const SMALL = 1;
const POLE = { from: -0.45, length: 1.6, band: 0.87, flame: 1.23 };
/** Radians a second round the square, the longest walk, and then the pole's way up and down again. */
const JOB = { speed: 2.4, longestS: 0.8, raiseS: 0.4, lowerS: 0.65 };
const STEP = 0.25;
const { abs, atan2, ceil, min, sin } = Math;

export interface Someone {
  name: string;
  color: string;
}

/** One of the Lamplighters, with a pole that reaches the lamps. */
export class Lamplighter extends Actor {
  active = false;
  readonly tag = new NameTag(0.47);
  readonly #tint = new Tint('#fff', 0.16);
  readonly #pole = new Group();
  readonly #flame: Sprite = glow('#ffc060', 0.5);
  readonly #band: Mesh<CylinderGeometry, MeshStandardMaterial>;
  readonly #hand: Object3D | undefined;
  readonly #point = new Vector3();
  #home = { angle: 0, radius: REACH };
  /** Where the last of the queued jobs ends, and when. */
  #bound: number | null = null;
  #freeAt = 0;
  #raise = 0;
  #raiseT = 0;

  constructor(model: Object3D, index: number) {
    super(buildRigCharacter(model, SMALL), SIZE);
    const { mesh, root, bones } = this.character;
    this.#tint.applyTo(mesh);
    this.#hand = bones.get('RightHand');
    const tube = (radius: number, from: number, length: number) =>
      new CylinderGeometry(radius, radius, length, 7).translate(0, from + length / 2, 0);
    const brass = new MeshStandardMaterial({ color: '#d9a441', roughness: 0.4 });
    this.#band = new Mesh(tube(0.034, POLE.band, 0.16), new MeshStandardMaterial({ roughness: 0.6 }));
    this.#flame.position.y = POLE.flame;
    this.#pole.add(new Mesh(tube(0.019, POLE.from, POLE.length), brass), this.#band, this.#flame);
    root.add(this.#pole);
    this.tag.position.y = 1.78;
    this.add(this.tag);
    this.character.seed = 1.9 * index;
  }

  /** Who acts through this one. */
  serve({ name, color }: Someone): void {
    this.tag.show(name, color);
    this.#tint.color.set(color);
    this.#band.material.color.set(color);
    this.character.ring.material.color.set(color);
  }

  /** At home and at rest, in a row of so many. */
  enter(index: number, count: number): void {
    this.#home = homeOf(index, count);
    this.rest = 'idle';
    this.active = false;
    this.free();
    this.stand(ringPoint(this.#home.angle, this.#home.radius));
    this.#lookOut();
    this.settle();
  }

  /** Drops its jobs where it stands. */
  free(): void {
    this.stop();
    this.#bound = null;
    this.#freeAt = 0;
    this.#raiseT = 0;
  }

  /** To the middle of the square, `aside` of it, and dance. */
  dance(aside: number): void {
    this.free();
    this.run(new Vector3(aside, 0, 1), { seconds: 0.9 }).call(() => {
      this.#lookOut();
      this.character.party = true;
    });
  }

  #lookOut(): void {
    this.face(0.6 * this.position.x, this.position.z + 10);
  }

  /** Queues a job at a lamp. Answers the seconds until `works` is called, when the pole has got there. */
  work(t: number, position: number, works: () => void): number {
    const to = angleAt(position) + BESIDE;
    const from = this.#bound ?? atan2(this.position.x, -this.position.z);
    const walkS = min(JOB.longestS, abs(wrapAngle(to - from)) / JOB.speed) + 0.05;
    const waitS = Math.max(0, this.#freeAt - t);
    // On its way home, it turns round at once.
    if (!waitS) this.stop();
    this.#bound = to;
    this.#freeAt = t + waitS + walkS + JOB.raiseS + JOB.lowerS;
    this.follow(this.#way(from, to, REACH), { seconds: walkS, phasePerS: 15 })
      .call(() => {
        const lamp = ringPoint(angleAt(position), 9, this.#point);
        this.face(lamp.x, lamp.z);
        this.act('out');
        this.#raiseT = 1;
      })
      .wait(JOB.raiseS)
      .call(works)
      .wait(JOB.lowerS)
      .call(() => {
        this.#raiseT = 0;
        this.act('idle');
        if (!this.busy) this.#goHome();
      });
    return waitS + walkS + JOB.raiseS;
  }

  #goHome(): void {
    const from = this.#bound ?? this.#home.angle;
    this.#bound = null;
    const { angle, radius } = this.#home;
    const seconds = 0.3 + abs(wrapAngle(angle - from)) / 2.6;
    this.follow(this.#way(from, angle, radius), { seconds, phasePerS: 12 }).call(() => this.#lookOut());
  }

  /** Round the square by the shorter way, never across it. */
  #way(from: number, to: number, radius: number): Vector3[] {
    const turn = wrapAngle(to - from);
    const steps = Math.max(1, ceil(abs(turn) / STEP));
    return range(1, steps).map((step) => ringPoint(from + (turn * step) / steps, step < steps ? REACH : radius));
  }

  show(t: number, dt: number): void {
    const { character, active } = this;
    this.update(dt, t);
    this.#raise = approach(this.#raise, this.#raiseT, 10, dt);
    if (this.#hand) {
      this.#hand.getWorldPosition(this.#point);
      character.root.worldToLocal(this.#point);
      this.#pole.position.copy(this.#point);
    }
    this.#pole.rotation.set(0.1 + 0.5 * this.#raise, 0, 0.2 * (1 - this.#raise));
    this.#pole.visible = !character.party;
    this.#flame.scale.setScalar(0.5 + 0.06 * sin(17 * t + character.seed) + 0.3 * this.#raise);
    character.ring.material.opacity = active ? 0.8 + 0.2 * sin(6 * t) : 0.4;
    character.ring.scale.setScalar(active ? 1.5 + 0.1 * sin(6 * t) : 0.95);
    this.tag.grow(active ? 1.2 : 0.9);
  }
}
