/*
 * Builds a dragon from a given model, or a green ball if there is none, and animates it from a few
 * plain numbers. wakeUp, sneeze, sleep and settle change state but no transform; update, called
 * with the time and the frame's length, eases towards that state and writes pose, breath, lids,
 * mouth, bubble and letters. The groups are nested, figure over pose over breath, so that sitting
 * up and breathing stay separate transforms.
 */
import {
  Group,
  Mesh,
  MeshPhysicalMaterial,
  MeshStandardMaterial,
  type Object3D,
  Quaternion,
  SphereGeometry,
  type Sprite,
  Vector3,
} from 'three';
import { clamp, range } from '../../../../common/numbers';
import { lerp, smoothStep } from '../../../scene/easing';
import { card, heavyText, tex } from '../../../scene/painting';
import { fit, shadowed } from '../../../scene/shapes';
import { DRAGON_HEIGHT, HEAP } from './layout';

const { sin, cos, min, max, PI } = Math;
/** As it sits, from between its feet. */
const NOSE = new Vector3(0, 0.66 * DRAGON_HEIGHT, 0.42 * DRAGON_HEIGHT);
const HEAD = new Vector3(0, 0.85 * DRAGON_HEIGHT, 0);
/**
 * The turns apply from last to first: the quarter roll about Z lays him along -x, then come the
 * slight tip and yaw. His feet therefore start at x = 0.47 * 4.8 = 2.26, and his head, 4.08 up
 * when he sits, comes to rest near x = -1.7, over the cushion.
 */
const ASLEEP = {
  at: new Vector3(0.47 * DRAGON_HEIGHT, HEAP.height + 0.2 * DRAGON_HEIGHT, 0.5),
  turn: new Quaternion()
    .setFromAxisAngle(new Vector3(0, 1, 0), 0.22)
    .multiply(new Quaternion().setFromAxisAngle(new Vector3(1, 0, 0), -0.5))
    .multiply(new Quaternion().setFromAxisAngle(new Vector3(0, 0, 1), PI / 2)),
};
const AWAKE = new Vector3(0.1, HEAP.height - 0.2, 0.45);
/** Seconds into a sneeze: the breath is drawn, out it goes, and over. */
const SNEEZE = { out: 0.9, done: 1.05, over: 2 };
const HUH_S = 1.5;
const X = new Vector3(1, 0, 0);
const Y = new Vector3(0, 1, 0);

const nod = new Quaternion();
const sitting = new Quaternion();
const point = new Vector3();

const sign = (text: string, fill: string, height: number): Sprite =>
  card(
    tex(128 * text.length, 128, (pen, width) => heavyText(pen, text, width / 2, 68, 104, fill)),
    height,
    true,
  );

/** Vurarav. He sleeps on his side with a bubble at his nose, sits up when a plank creaks, and sneezes. */
export class Dragon extends Group {
  /** Turns him to whoever woke him. */
  yaw = 0;
  /** A lullaby makes him breathe deep. */
  happy = false;
  /** Without his dreams. */
  readonly figure = new Group();
  readonly #pose = new Group();
  readonly #breath = new Group();
  readonly #lids: Object3D | undefined;
  readonly #gape: Object3D | undefined;
  readonly #bubble: Mesh;
  readonly #letters = range(0, 2).map(() => sign('Z', '#fff3d6', 0.6));
  readonly #huh = sign('?!', '#ffe14d', 1);
  #wake = 0;
  #wakeT = 0;
  #speed = 0;
  #sneezeS = 0;
  #huhS = 0;

  constructor(model: Object3D | undefined, eyes: Object3D | undefined) {
    super();
    if (model) {
      const whole = new Group().add(model);
      if (eyes) whole.add(eyes);
      const figure = fit(whole, DRAGON_HEIGHT, { along: 'y' });
      this.#lids = figure.getObjectByName('lids');
      this.#gape = figure.getObjectByName('gape');
      this.#breath.add(figure);
    } else {
      const ball = new Mesh(new SphereGeometry(1, 24, 16), new MeshStandardMaterial({ color: '#7cc242' }));
      ball.scale.set(1.1, DRAGON_HEIGHT / 2, 1);
      ball.position.y = DRAGON_HEIGHT / 2;
      this.#breath.add(shadowed(ball));
    }
    const glass = {
      color: '#cfeaff',
      transparent: true,
      opacity: 0.5,
      roughness: 0.05,
      clearcoat: 1,
      depthWrite: false,
    };
    this.#bubble = new Mesh(new SphereGeometry(1, 20, 14), new MeshPhysicalMaterial(glass));
    this.#bubble.renderOrder = 8;
    this.#breath.add(this.#bubble);
    const cushion = new Mesh(new SphereGeometry(1, 24, 14), new MeshStandardMaterial({ color: '#b3163f' }));
    cushion.scale.set(1.15, 0.34, 0.85).multiplyScalar(0.27 * DRAGON_HEIGHT);
    cushion.position.set(-0.39 * DRAGON_HEIGHT, 0.72 * HEAP.height + 0.1, 0.23 * DRAGON_HEIGHT);
    this.#huh.visible = false;
    this.figure.add(this.#pose.add(this.#breath), shadowed(cushion));
    this.add(this.figure, ...this.#letters, this.#huh);
  }

  /**
   * Tells what he is heading for, not how he looks: true right after sleep(), while he is still
   * sinking down.
   */
  get asleep(): boolean {
    return this.#wakeT === 0;
  }

  /** How far he has sat up. */
  get wake(): number {
    return this.#wake;
  }

  nose(out: Vector3): Vector3 {
    // Matrices are brought up to date first, because a pose set earlier in the frame has not
    // reached them yet. NOSE is copied, so the shared constant stays as it is.
    this.#breath.updateWorldMatrix(true, false);
    return this.#breath.localToWorld(out.copy(NOSE));
  }

  wakeUp(yaw: number): void {
    this.#wakeT = 1;
    this.yaw = clamp(yaw, -0.75, 0.75);
    this.happy = false;
    this.#huhS = HUH_S;
  }

  sneeze(): void {
    // Any value but 0 starts it, since #breathe takes 0 for no sneeze.
    this.#sneezeS = 1e-3;
  }

  sleep(): void {
    this.#wakeT = this.#huhS = 0;
  }

  /** Fast asleep at once. */
  settle(): void {
    this.sleep();
    this.#wake = this.#speed = this.#sneezeS = 0;
    this.happy = false;
  }

  update(t: number, dt: number): void {
    // A damped spring. Speed changes before position, and the damping is low enough to overshoot
    // by about 6 percent, which lifts him a little above his seat before he settles. The clamp
    // lets that through but bounds it after a long frame.
    this.#speed += (70 * (this.#wakeT - this.#wake) - 11 * this.#speed) * dt;
    this.#wake = clamp(this.#wake + this.#speed * dt, -0.08, 1.12);
    const up = clamp(this.#wake, 0, 1);
    const upright = smoothStep(up);
    const { pitch, puff } = this.#breathe(dt);

    this.#pose.position.lerpVectors(ASLEEP.at, AWAKE, upright);
    this.#pose.position.y += 0.55 * sin(up * PI) + 1.2 * max(0, this.#wake - 1);
    nod.setFromAxisAngle(X, pitch);
    // The nod comes first, about his own X, then the yaw, so he sneezes towards whoever he faces.
    sitting.setFromAxisAngle(Y, this.yaw * upright).multiply(nod);
    this.#pose.quaternion.slerpQuaternions(ASLEEP.turn, sitting, upright);

    const breath = sin((this.happy ? 1.3 : 2) * t);
    const deep = (1 - up) * (this.happy ? 0.06 : 0.042) + 0.012 * up;
    this.#breath.scale.set(
      1 + breath * deep + puff,
      1 - 0.3 * breath * deep + 0.4 * puff,
      1 + 1.2 * breath * deep + puff,
    );

    const sneezing = this.#sneezeS > 0.25 && this.#sneezeS < SNEEZE.done + 0.25;
    if (this.#lids) this.#lids.visible = up < 0.4 || sneezing;
    if (this.#gape)
      this.#gape.visible = up > 0.6 && (this.#huhS > 0 || (this.#sneezeS > 0 && this.#sneezeS < SNEEZE.done + 0.3));
    // This must come before #wonder: its call of nose() refreshes the world matrix that #wonder
    // reads.
    this.#snore(t, 1 - upright, breath);
    this.#wonder(t, dt);
  }

  /** Rears back, trembling, and snaps forward. */
  #breathe(dt: number): { pitch: number; puff: number } {
    if (!this.#sneezeS) return { pitch: 0, puff: 0 };
    const s = (this.#sneezeS += dt);
    const { out, done, over } = SNEEZE;
    // The pitch runs on without a jump: about -0.34 when the breath is drawn, where sin(14 * 0.9)
    // is nearly 0 and the trembling has died away, up to 0.5 at 1.05 s, then back to 0 at 2 s.
    // Halfway through the snap, at 0.975 s, it is 0.08.
    if (s < out) {
      const drawn = smoothStep(s / out);
      return { pitch: -0.34 * drawn - 0.03 * sin(14 * s) * smoothStep(s / 0.4), puff: 0.07 * drawn };
    }
    if (s < done) return { pitch: lerp(-0.34, 0.5, (s - out) / (done - out)), puff: 0 };
    if (s >= over) this.#sneezeS = 0;
    return { pitch: 0.5 * (1 - smoothStep((s - done) / (over - done))), puff: 0 };
  }

  #snore(t: number, sleepy: number, breath: number): void {
    const radius = sleepy * (0.12 + 0.26 * (0.5 * breath + 0.5));
    this.#bubble.visible = radius > 0.02;
    this.#bubble.scale.setScalar(radius);
    this.#bubble.position.copy(NOSE).add(point.set(0, 0, 0.9 * radius));
    // The bubble is done with point, so the same vector can now hold the nose in world space.
    const nose = this.nose(point);
    for (const [nth, letter] of this.#letters.entries()) {
      // Each letter climbs for 1 / 0.38 = 2.6 s, a third of the way apart from the next, and its
      // opacity is 0 at both ends, which hides the jump back.
      const rise = (0.38 * t + nth / this.#letters.length) % 1;
      letter.visible = sleepy > 0.6;
      const sway = 0.14 * sin(6 * rise + nth);
      letter.position.set(nose.x - 0.2 + 1.5 * rise + sway, nose.y + 0.5 + 1.7 * rise, nose.z - 0.2);
      letter.scale.setScalar((0.35 + 0.5 * rise) * sleepy);
      letter.material.opacity = sin(rise * PI);
      letter.material.rotation = 0.25 * sin(5 * rise + nth);
    }
  }

  #wonder(t: number, dt: number): void {
    this.#huh.visible = this.#huhS > 0;
    if (this.#huhS <= 0) return;
    this.#huhS -= dt;
    const size = min(1, 6 * (HUH_S - this.#huhS)) * (1 + 0.05 * sin(16 * t));
    this.#huh.scale.set(2.4 * size, 1.2 * size, 1);
    this.#huh.material.opacity = clamp(3 * this.#huhS, 0, 1);
    this.#breath.localToWorld(this.#huh.position.copy(HEAD)).add(point.set(1.5 * cos(this.yaw), 0.8, 0.4));
  }
}
