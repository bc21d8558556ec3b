import { Group, Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import { approach, heading, smoothStep, wrapAngle } from '../easing';
import { alongArc } from '../flights';
import type { RigCharacter } from './character';
import { planLegs } from './pose';
import { type PoseVariant, poseRigCharacter } from './poser';

interface Step {
  seconds: number;
  /** Told where the actor stands, and answers the seconds if they depend on that. */
  begins?(): number | undefined;
  moves?(share: number, dt: number): void;
  ends?(): void;
}

interface GoOptions {
  /** Units a second, unless `seconds` is given. */
  speed?: number;
  seconds?: number;
}

interface LeapOptions {
  seconds: number;
  height: number;
  /** Whole-body turn, in radians about `axis`, on the way. */
  spin?: number;
  axis?: Vector3;
  flails?: boolean;
  /** Starts and lands softly, as a hop; a throw doesn't. */
  soft?: boolean;
}

/** In the character's own size. A somersault turns about this height. */
const WAIST_Y = 0.9;
const WALK = { speed: 2.4, phasePerS: 9 };
const RUN = { speed: 5, phasePerS: 15 };
const LEAST_WALK_S = 0.12;
const STANDS_WITHIN = 0.05;
const EASE_PER_S = { yaw: 9, drop: 10, getUp: 3.5, sit: 3 };

/**
 * A character that acts out a queue of moves, one after another:
 *
 *     actor.stop().run(post, { seconds: 0.4 }).call(() => sound()).leap(mat, { seconds: 0.7, height: 1.8 }).wait(0.5);
 *
 * Its `position` is where its feet are. It eases its yaw, fall and seat towards the character's `…T` targets.
 */
export class Actor extends Group {
  /** What it does when nothing else is on: "idle", "clap", "slump"… */
  rest = 'idle';
  /** In the air, where a name or a ring on the floor has no place. */
  airborne = false;
  /** Arms keep their act while the legs walk, as for someone who carries a thing. */
  carries = false;
  /** Whole-body turn about `tiltAxis`, in radians. */
  tilt = 0;
  readonly tiltAxis = new Vector3(1, 0, 0);
  readonly #pivot = new Group();
  readonly #variant: PoseVariant | undefined;
  readonly #from = new Vector3();
  readonly #way = new Vector3();
  #steps: Step[] = [];
  #elapsedS = 0;
  #begun = false;
  #actS = 0;
  #walking = false;

  constructor(
    readonly character: RigCharacter,
    size = 1,
    variant?: PoseVariant,
  ) {
    super();
    this.#variant = variant;
    this.#pivot.position.y = WAIST_Y;
    this.scale.setScalar(size);
    this.add(this.#pivot.add(character.root));
    Object.assign(character, { dance: false, act: this.rest });
  }

  get busy(): boolean {
    return this.#steps.length > 0;
  }

  /** Drops every move, and all that a dropped one would leave behind: no flight, spin, fall or lean outlives it. */
  stop(): this {
    this.#steps = [];
    this.#begun = this.airborne = this.#walking = false;
    this.tilt = this.#actS = 0;
    Object.assign(this.character, { fwd: 0, fallT: 0, sitT: 0, cheerT: 0, flailT: 0, party: false, act: this.rest });
    return this;
  }

  /** Puts it there at once, at rest, facing this way. */
  stand(at: Vector3, yaw = this.character.yawT): this {
    this.stop();
    this.position.copy(at);
    return this.settle(yaw);
  }

  /** Ends all easing where it is bound for. */
  settle(yaw = this.character.yawT): this {
    const { character } = this;
    character.yaw = character.yawT = yaw;
    character.fall = character.fallT;
    character.sit = character.sitT;
    return this;
  }

  face(x: number, z: number): this {
    this.character.yawT = heading(x - this.position.x, z - this.position.z);
    return this;
  }

  /** A named pose: for so long, or until another. */
  act(name: string, seconds = 0): this {
    this.character.act = name;
    this.#actS = seconds;
    if (!seconds) this.rest = name;
    return this;
  }

  walk(to: Vector3, options: GoOptions = {}): this {
    return this.#go(to, options, WALK, (share) => share);
  }

  run(to: Vector3, options: GoOptions = {}): this {
    return this.#go(to, options, RUN, smoothStep);
  }

  /** Through all these points at one pace, as round a corner. */
  follow(
    path: readonly Vector3[],
    { seconds, phasePerS = WALK.phasePerS }: { seconds: number; phasePerS?: number },
  ): this {
    const legs: { from: Vector3; to: Vector3; length: number }[] = [];
    let length = 0;
    return this.#push({
      seconds,
      begins: () => {
        let from = this.position.clone();
        for (const to of path) {
          legs.push({ from, to, length: from.distanceTo(to) });
          length += from.distanceTo(to);
          from = to;
        }
        return undefined;
      },
      moves: (share, dt) => {
        let way = share * length;
        const leg = legs.find((one) => (way -= one.length) <= 0) ?? legs.at(-1);
        if (!leg?.length) return;
        this.position.lerpVectors(leg.from, leg.to, Math.min(1, 1 + way / leg.length));
        this.#walking = true;
        this.character.moving = !this.carries;
        this.character.phase += phasePerS * dt;
        this.character.yawT = heading(leg.to.x - leg.from.x, leg.to.z - leg.from.z);
      },
    });
  }

  /** Without a step, as when pushed. */
  slide(to: Vector3, seconds: number): this {
    return this.#push({
      seconds,
      begins: () => {
        this.#from.copy(this.position);
        return undefined;
      },
      moves: (share) => this.position.lerpVectors(this.#from, to, 1 - (1 - share) ** 2),
    });
  }

  /** Through the air. */
  leap(to: Vector3, { seconds, height, spin = 0, axis, flails, soft }: LeapOptions): this {
    return this.#push({
      seconds,
      begins: () => {
        this.#from.copy(this.position);
        if (axis) this.tiltAxis.copy(axis);
        this.airborne = true;
        return undefined;
      },
      moves: (share) => {
        alongArc(this.position, this.#from, to, height, soft ? smoothStep(share) : share);
        this.tilt = spin * smoothStep(share);
        if (flails) this.character.flailT = 0.1;
      },
      ends: () => {
        this.airborne = false;
        this.tilt = wrapAngle(this.tilt);
        if (Math.abs(this.tilt) < 0.01) this.tilt = 0;
      },
    });
  }

  /** Turns the whole body, and brings the feet to a height. */
  lean(tilt: number, seconds: number, feetY?: number): this {
    let from = 0;
    return this.#push({
      seconds,
      begins: () => {
        from = this.tilt;
        this.#from.copy(this.position);
        return undefined;
      },
      moves: (share) => {
        this.tilt = from + (tilt - from) * smoothStep(share);
        if (feetY !== undefined) this.position.y = this.#from.y + (feetY - this.#from.y) * smoothStep(share);
      },
    });
  }

  wait(seconds: number): this {
    return this.#push({ seconds });
  }

  call(action: () => void): this {
    return this.#push({ seconds: 0, ends: action });
  }

  update(dt: number, t: number): void {
    const { character } = this;
    character.moving = this.#walking = false;
    this.#playSteps(dt);
    this.#ease(dt);
    if (this.#actS > 0 && (this.#actS -= dt) <= 0) character.act = this.rest;
    character.x = character.z = 0;
    poseRigCharacter(character, t, this.#pose);
    character.root.position.y = -WAIST_Y;
    this.#pivot.quaternion.setFromAxisAngle(this.tiltAxis, this.tilt);
  }

  #push(step: Step): this {
    this.#steps.push(step);
    return this;
  }

  #go(to: Vector3, { speed, seconds }: GoOptions, gait: typeof WALK, ease: (share: number) => number): this {
    let goes = false;
    return this.#push({
      seconds: 0,
      begins: () => {
        this.#from.copy(this.position);
        this.#way.subVectors(to, this.position).setY(0);
        const distance = this.#way.length();
        goes = distance > STANDS_WITHIN;
        return seconds ?? Math.max(LEAST_WALK_S, distance / (speed ?? gait.speed));
      },
      moves: (share, dt) => {
        this.position.lerpVectors(this.#from, to, ease(share));
        if (!goes) return;
        this.#walking = true;
        this.character.moving = !this.carries;
        this.character.phase += gait.phasePerS * dt;
        this.character.yawT = heading(this.#way.x, this.#way.z);
      },
    });
  }

  #playSteps(dt: number): void {
    let left = dt;
    for (let step = this.#steps[0]; step; step = this.#steps[0]) {
      if (!this.#begun) {
        this.#begun = true;
        this.#elapsedS = 0;
        step.seconds = step.begins?.() ?? step.seconds;
      }
      this.#elapsedS += left;
      const share = step.seconds > 0 ? clamp(this.#elapsedS / step.seconds, 0, 1) : 1;
      step.moves?.(share, left);
      if (share < 1) return;
      left = 0;
      this.#steps.shift();
      this.#begun = false;
      // May stop the actor and give it other moves.
      step.ends?.();
    }
  }

  #ease(dt: number): void {
    const { character } = this;
    const { yaw, drop, getUp, sit } = EASE_PER_S;
    character.yaw = approach(character.yaw, character.yaw + wrapAngle(character.yawT - character.yaw), yaw, dt);
    character.fall = approach(character.fall, character.fallT, character.fallT > character.fall ? drop : getUp, dt);
    character.sit = approach(character.sit, character.sitT, sit, dt);
    character.cheerT = Math.max(0, character.cheerT - dt);
    character.flailT = Math.max(0, character.flailT - dt);
  }

  readonly #pose: PoseVariant = (pose, character, time) => {
    if (this.carries) planLegs(pose, character, time, this.#walking);
    this.#variant?.(pose, character, time);
  };
}
