/*
 * Takes the named parts out of a model and hangs them in nested groups, so that a turn of the body
 * carries head and arms, and a turn of the head carries jaw, brows and eyes. On each frame
 * `update` writes an idle goal, lets the current act change it, eases the real pose towards it,
 * and applies that pose to the joints. The eyes are aimed last, from the head's new position.
 * `mouth` and `hand` give world positions on the posed figure, for food to aim at.
 */
import {
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  Quaternion,
  SphereGeometry,
  type Sprite,
  TorusGeometry,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, lerp } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { softDisc, tex } from '../../../scene/painting';
import { shadowed } from '../../../scene/shapes';
import { ACTS, type ActName, idle, LID, Pose } from './pose';

const SIDES = [
  { name: 'Left', sign: 1 },
  { name: 'Right', sign: -1 },
] as const;
/** As the model has them, on his left. */
const SHOULDER = new Vector3(0.8, 1.82, 0.12);
/**
 * Joints are in the model's own space. The right arm uses them with x negated.
 */
const ELBOW = new Vector3(1.2, 1.32, 0.2);
const PALM = new Vector3(1.3, 0.78, 0.36);
const NECK = new Vector3(0, 1.95, -0.1);
const JAW = new Vector3(0, 2.24, -0.3);
const LIPS = new Vector3(0, 2.05, 0.95);
const THROAT = new Vector3(0, 1.97, 0.12);
const WAIST = new Vector3(0, 0.5, 0);
/** One is larger than the other. */
const EYES = [
  { at: new Vector3(0.37, 3.02, 0.56), radius: 0.33 },
  { at: new Vector3(-0.37, 2.98, 0.58), radius: 0.28 },
] as const;
/**
 * The share of the gap closed in a frame is 1 - exp(-15 dt), about 22% at 60 frames a second.
 */
const POSES_PER_S = 15;

/**
 * Which way the arm's two halves point in the unposed model. Unit length matters, as
 * `setFromUnitVectors` relies on it.
 */
const upperRest = new Vector3().subVectors(ELBOW, SHOULDER).normalize();
const foreRest = new Vector3().subVectors(PALM, ELBOW).normalize();
/**
 * Scratch values shared by all the methods here, so nothing in them may be counted on after
 * another call.
 */
const from = new Vector3();
const to = new Vector3();
const turn = new Quaternion();

const eyePicture = () =>
  tex(512, 256, (pen, width, height) => {
    pen.fillStyle = '#fffdf4';
    pen.fillRect(0, 0, width, height);
    // A sphere's picture looks along +z a quarter of the way across.
    const [x, y] = [width / 4, height / 2];
    const disc = (radius: number, fill: string, dx = 0, dy = 0) => {
      pen.fillStyle = fill;
      pen.beginPath();
      pen.arc(x + dx, y + dy, radius, 0, 7);
      pen.fill();
    };
    disc(50, '#3f9d7a');
    disc(45, '#7be0a8');
    disc(32, '#160a20');
    disc(10, '#ffffff', -14, -16);
    softDisc(pen, x + 12, y + 14, 12, '255, 255, 255', 0.5);
  });

interface Arm {
  upper: Group;
  fore: Group;
  /** 1 on his left. */
  sign: number;
}

class Eye extends Group {
  readonly #ball: Mesh;
  readonly #lid: Mesh;

  constructor(radius: number, map: ReturnType<typeof eyePicture>) {
    super();
    this.#ball = new Mesh(new SphereGeometry(radius, 24, 18), new MeshStandardMaterial({ map, roughness: 0.15 }));
    const [fur, lash] = ['#b78bf2', '#2a1040'].map((color) => new MeshStandardMaterial({ color, roughness: 0.9 }));
    // Half a sphere, 7% larger than the ball so that it slides over it. The lash ring is laid flat
    // to match its open rim.
    this.#lid = new Mesh(new SphereGeometry(radius * 1.07, 20, 10, 0, 2 * Math.PI, 0, Math.PI / 2), fur);
    this.#lid.add(new Mesh(new TorusGeometry(radius * 1.07, 0.022, 6, 28).rotateX(Math.PI / 2), lash));
    this.add(this.#ball, shadowed(this.#lid));
  }

  look(across: number, up: number, lids: number): void {
    // A positive turn about x would point the pupil down, hence the minus.
    this.#ball.rotation.set(-up, across, 0);
    this.#lid.rotation.x = lerp(LID.open, LID.shut, lids);
  }
}

/** Duradaz. He is made of a few parts that turn about their joints, under fur that hides where they meet. */
export class Monster extends Group {
  readonly #body = new Group();
  readonly #head = new Group();
  readonly #jaw = new Group();
  readonly #brows: Object3D[] = [];
  readonly #arms: Arm[] = [];
  readonly #eyes: Eye[];
  /** Closes the gap that the jaw leaves when it drops. */
  readonly #throat = new Mesh(new SphereGeometry(1, 24, 16), new MeshBasicMaterial({ color: '#23050d' }));
  readonly #tum: Sprite = glow('#ffcf5a', 1.6, 0);
  readonly #pose = new Pose();
  readonly #goal = new Pose();
  readonly #gaze = { x: 0, y: 0 };
  #act: { name: ActName; s: number; lastS: number; lead: number } | null = null;
  #warmth = 0;
  #dt = 0;

  constructor(model: Object3D) {
    super();
    const part = (name: string) => {
      const found = model.getObjectByName(name);
      if (!found) throw new Error(`The monster has no ${name}`);
      return shadowed(found);
    };
    /** Hangs parts into a group that turns about a joint. */
    const hang = (group: Group, joint: Vector3, parent: Group, above: Vector3, ...parts: Object3D[]) => {
      // `above` must be the joint of the parent group. The head's group sits at NECK - WAIST = (0,
      // 1.45, -0.1) and its parts move back by NECK, so nothing shifts at rest. Adding a part here
      // also removes it from the model, which therefore can't serve a second monster.
      group.position.subVectors(joint, above);
      for (const one of parts) one.position.sub(joint);
      parent.add(group.add(...parts));
    };
    this.#brows = SIDES.map(({ name }) => part(`brow${name}`));
    const map = eyePicture();
    this.#eyes = EYES.map(({ at, radius }) => {
      const eye = new Eye(radius, map);
      eye.position.copy(at);
      return eye;
    });
    hang(this.#body, WAIST, this, new Vector3(), part('torso'));
    hang(this.#head, NECK, this.#body, WAIST, part('head'), ...this.#brows, ...this.#eyes);
    hang(this.#jaw, JAW, this.#head, NECK, part('jaw'));
    this.#throat.position.subVectors(THROAT, NECK);
    this.#head.add(this.#throat);
    // The order of SIDES puts his left arm at index 0, which `hand` and `#apply` count on.
    for (const { name, sign } of SIDES) {
      const side = (joint: Vector3) => joint.clone().setX(sign * joint.x);
      const arm = { upper: new Group(), fore: new Group(), sign };
      hang(arm.upper, side(SHOULDER), this.#body, WAIST, part(`arm${name}`));
      hang(arm.fore, side(ELBOW), arm.upper, side(SHOULDER), part(`hand${name}`));
      this.#arms.push(arm);
    }
    this.#tum.position.set(0, 0.55, 1.05);
    this.#body.add(this.#tum);
    this.settle();
  }

  get head(): Object3D {
    return this.#head;
  }

  /** `lead` seconds from now the food is there; for some acts it is their length. */
  act(name: ActName, seconds: number, lead = 0): void {
    // Replaces any act that is still running.
    this.#act = { name, s: 0, lastS: seconds, lead };
  }

  /**
   * The pose then eases back to idle, whereas `settle` jumps there.
   */
  rest(): void {
    this.#act = null;
  }

  /** At once, with nothing under way. */
  settle(): void {
    this.#act = null;
    this.#warmth = 0;
    idle(this.#goal, 0, false);
    this.#pose.follow(this.#goal, 1);
    this.#apply();
  }

  /** A full tummy glows for a while. */
  warm(by: number): void {
    // The larger value wins, so repeated helpings don't add up.
    this.#warmth = Math.max(this.#warmth, by);
  }

  mouth(out: Vector3): Vector3 {
    // The joints may have moved since the last render, so the matrices up the tree are refreshed
    // first. The result is written into `out`.
    this.#head.updateWorldMatrix(true, false);
    return this.#head.localToWorld(out.subVectors(LIPS, NECK));
  }

  /** His left hand, which is on the viewer's right. */
  hand(out: Vector3): Vector3 {
    const fore = this.#arms[0]?.fore ?? this;
    fore.updateWorldMatrix(true, false);
    return fore.localToWorld(out.subVectors(PALM, ELBOW));
  }

  /** `watches` is what his eyes follow. */
  update(t: number, dt: number, eager: boolean, watches: Vector3 | null): void {
    this.#dt = dt;
    idle(this.#goal, t, eager);
    if (this.#act) {
      const { name, lead, lastS } = this.#act;
      // The act still shapes the frame in which its time runs out, and is dropped after that.
      const s = (this.#act.s += dt);
      ACTS[name](this.#goal, s, lead, t);
      if (s > lastS) this.#act = null;
    }
    this.#pose.follow(this.#goal, 1 - Math.exp(-POSES_PER_S * dt));
    this.#apply();
    this.#look(t, watches);
    this.#warmth *= Math.exp(-1.2 * dt);
    // At a warmth of 1 it flickers between 0.65 and the cap of 0.8. The warmth halves about every
    // 0.58 s.
    this.#tum.material.opacity = Math.min(0.8, this.#warmth * (0.8 + 0.15 * Math.sin(14 * t)));
  }

  #apply(): void {
    const pose = this.#pose;
    const { hop, squash, swell } = pose;
    // He faces +z, so a positive lean tips him backwards.
    this.#body.rotation.set(-pose.lean, pose.twist, pose.side);
    this.#body.position.y = WAIST.y + hop;
    // A squash of 0.2 gives (1.1, 0.8, 1.1), wider as it gets lower. Swelling goes mostly to the
    // front.
    this.#body.scale.set(1 + swell + 0.5 * squash, 1 + 0.5 * swell - squash, 1 + 1.3 * swell + 0.5 * squash);
    // The lower jaw drops, and the head tips back.
    const open = clamp(pose.jaw, 0, 1.4);
    this.#head.rotation.set(pose.nod - 0.4 * open, pose.turn, pose.roll);
    this.#head.position.set(0, NECK.y - WAIST.y + 0.14 * open, NECK.z + 0.12 * open);
    // The jaw hangs from the head, which has tipped back by 0.4 of `open`, so against the body it
    // drops by only 0.34.
    this.#jaw.rotation.x = 0.74 * open;
    // Never quite flat when shut, and 0.72 high at the widest.
    this.#throat.scale.set(0.74, 0.02 + 0.5 * open, 0.5);
    for (let side = 0; side < this.#arms.length; side++) {
      const { upper, fore, sign } = this.#arms[side] as Arm;
      const arm = pose.arms[side ? 1 : 0];
      // Pose directions are given as for his left arm, and `sign` mirrors both the rest and the
      // target for the right one.
      from.copy(upperRest).setX(sign * upperRest.x);
      to.copy(arm.upper).normalize();
      upper.quaternion.setFromUnitVectors(from, to.setX(sign * to.x));
      from.copy(foreRest).setX(sign * foreRest.x);
      to.copy(arm.fore).normalize();
      // The forearm's target is in the body's space, but its group hangs from the upper arm.
      // Undoing the upper arm's turn, which must already be set, keeps that turn from counting
      // twice.
      to.setX(sign * to.x).applyQuaternion(turn.copy(upper.quaternion).invert());
      fore.quaternion.setFromUnitVectors(from, to);
      const brow = this.#brows[side];
      if (brow) brow.rotation.z = -sign * 0.28 * pose.brows;
    }
  }

  #look(t: number, watches: Vector3 | null): void {
    let [x, y] = [0.22 * Math.sin(0.8 * t), 0.06];
    if (watches) {
      this.#head.worldToLocal(from.copy(watches));
      // The floor of 0.6 on the depth keeps the eyes from swinging wildly when food is close to
      // the face or behind it.
      x = clamp(Math.atan2(from.x, Math.max(0.6, from.z)), -0.65, 0.65);
      // The eyes are about 1 above the neck, so a point at that height gives a level gaze, and one
      // at 1.5 gives 0.3.
      y = clamp(0.6 * (from.y - 1), -0.5, 0.45);
    }
    this.#gaze.x = approach(this.#gaze.x, x, 16, this.#dt);
    this.#gaze.y = approach(this.#gaze.y, y, 16, this.#dt);
    for (const eye of this.#eyes) eye.look(this.#gaze.x, this.#gaze.y, clamp(this.#pose.lids, 0, 1));
  }
}
