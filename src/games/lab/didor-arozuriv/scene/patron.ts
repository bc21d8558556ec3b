/*
 * Animates the people of the pub and the glass one of them drinks from. A throw is a clock in
 * Patron: its share goes through `bowl` to the poses, which bend the arm, and on passing the
 * release mark the hand's position goes out through letsGo. Pint reads its drinker's act, place
 * and yaw and then pulls his hand to the glass, so the drinker must be updated first or the pose
 * would undo the reach.
 */
import { CylinderGeometry, Group, Mesh, MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import { approach, smoothStep } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import { hold, reach } from '../../../scene/rig/hands';
import type { PoseVariant } from '../../../scene/rig/poser';
import { placed } from '../../../scene/shapes';
import { BoardDart } from './dart-set';
import { PINT_HOME } from './layout';

const { cos, PI, sin } = Math;
/** The rig makes everybody of this kind equally tall. */
const RIG_HEIGHT = 1.74;
const GLOW = 0.14;
/** Shares of a throw: drawn back, let go, followed through. */
const THROW = { seconds: 0.8, back: 0.5, through: 0.62, letsGo: 0.575 };
const MOUTH = { up: 0.1, ahead: 0.36 };
/** From the middle of the glass to the hand that holds it. */
const GRIP = { aside: 0.17, down: 0.1 };
/** A hand to the cap, and a small bow. */
const CAP = { up: 0.2, aside: 0.24, bow: 0.2 };
const PINT_SIZE = 1.3;

/** The elbow from the draw to the follow-through, and how far the upper arm lifts with it. */
function throwing(share: number): { elbow: number; lift: number } {
  // The three stretches meet without a jump: the elbow goes from 1.5 to 2.45 at 0.5, snaps to 0.22
  // at 0.62 and eases back to 1.5. At the release, 0.575, snap is 0.625, so the elbow is about
  // 1.06.
  const { back, through } = THROW;
  if (share < back) return { elbow: 1.5 + 0.95 * smoothStep(share / back), lift: 0 };
  if (share < through) {
    const snap = (share - back) / (through - back);
    return { elbow: 2.45 - 2.23 * snap, lift: snap };
  }
  const home = smoothStep((share - through) / (1 - through));
  return { elbow: 0.22 + 1.28 * home, lift: 1 - home };
}

/**
 * `bowl` carries the share of the throw. Acts without a case, such as 'glass' and 'cap', have
 * their hand placed by reach() after posing.
 */
const poses: PoseVariant = (pose, { bowl }, t) => {
  const [left, right] = pose.arms;
  switch (pose.act) {
    case 'fold':
      left.set(0.34, 0.68, 1.6, 1.2);
      right.set(0.34, 0.74, 1.6, 1.2);
      break;
    case 'throw': {
      const { elbow, lift } = throwing(bowl);
      right.aim(-0.16, -0.06 + 0.3 * lift, 0.98, elbow);
      left.set(0.25, 0.5, 1.2, 0.5);
      break;
    }
    case 'hip':
      left.set(0.85, -0.35, 1.75, 1.2);
      pose.headYaw = 0.35 * sin(3 * t);
      break;
    case 'nod':
      left.set(0.34, 0.68, 1.6, 1.2);
      right.set(0.34, 0.74, 1.6, 1.2);
      pose.headPitch = 0.1 + 0.22 * sin(7 * t);
      break;
  }
};

function pintOfBeer(): Group {
  const glass = new CylinderGeometry(0.05, 0.038, 0.15, 14);
  const beer = new MeshStandardMaterial({
    color: '#e08a1e',
    emissive: '#b3600a',
    emissiveIntensity: 0.5,
    roughness: 0.2,
  });
  const head = new MeshStandardMaterial({ color: '#fff3d6', emissive: '#fff3d6', emissiveIntensity: 0.25 });
  const foam = placed(new Mesh(new CylinderGeometry(0.052, 0.05, 0.035, 14), head), 0, 0.09, 0);
  const pint = new Group().add(new Mesh(glass, beer), foam);
  pint.scale.setScalar(PINT_SIZE);
  return pint;
}

/** The house player's own. It stands on the shelf, or comes to the mouth. */
export class Pint extends Group {
  drinker: Patron | null = null;
  /**
   * 0 on the shelf, 1 at the mouth.
   */
  #up = 0;
  readonly #mouth = new Vector3();
  readonly #hand = new Vector3();

  constructor() {
    super();
    this.add(pintOfBeer());
    this.reset();
  }

  reset(): void {
    this.drinker = null;
    this.#up = 0;
    this.position.copy(PINT_HOME);
    this.rotation.set(0, 0, 0);
  }

  /** After the drinker has been posed. */
  update(dt: number): void {
    const { drinker } = this;
    const drinks = !!drinker && drinker.character.act === 'glass' && !drinker.character.moving;
    // Eased both ways, so the glass travels back to the shelf after the act ends, though the hand
    // no longer follows it.
    this.#up = approach(this.#up, drinks ? 1 : 0, 5, dt);
    if (!drinker || this.#up < 0.01) return;
    drinker.mouth(this.#mouth);
    const share = smoothStep(this.#up);
    this.position.copy(PINT_HOME).lerp(this.#mouth, share);
    // The glass tips only in the second half of its way: at share 0.75 it has half the tilt,
    // 0.375. The YXZ order applies the yaw outside the tilt, so it tips relative to the drinker's
    // facing.
    this.rotation.set(-0.75 * smoothStep(2 * share - 1), drinker.character.yaw + PI / 2, 0, 'YXZ');
    if (!drinks) return;
    const { yaw } = drinker.character;
    // copy() returns #hand, so the subtraction lowers the hand and not the glass.
    this.#hand.copy(this.position).y -= GRIP.down;
    // At yaw 0 the drinker faces +x, and this puts the hand at -z, on his left, to match hand 0.
    this.#hand.x -= GRIP.aside * sin(yaw);
    this.#hand.z -= GRIP.aside * cos(yaw);
    reach(drinker.character, 0, this.#hand);
  }
}

/** Somebody of the pub, who throws, watches, drinks and has opinions. */
export class Patron extends Actor {
  /** Called as a dart leaves the hand. */
  letsGo: (from: Vector3) => void = () => {};
  dartsLeft = 0;
  /**
   * Time into the throw, or -1 when there is none.
   */
  #throwS = -1;
  readonly #hand = new Vector3();
  readonly #dart = new BoardDart();

  constructor(model: Object3D, height: number, color: string) {
    const character = buildRigCharacter(model, 0);
    super(character, height / RIG_HEIGHT, poses);
    new Tint('#ffffff', GLOW).applyTo(character.mesh);
    character.ring.visible = false;
    this.#dart.dye(color).rotation.x = PI / 2;
    hold(character, 1, this.#dart);
  }

  /** Stands there at once, at rest. */
  take(place: { at: Vector3; yaw: number }, act: string): void {
    this.#throwS = -1;
    this.dartsLeft = 0;
    this.rest = act;
    this.stand(place.at, place.yaw);
  }

  get throws(): boolean {
    return this.#throwS >= 0;
  }

  /**
   * Starts the clock, or restarts it if a throw is running. dartsLeft is not checked here; it
   * drops by one at the release.
   */
  throwDart(): void {
    this.#throwS = 0;
  }

  mouth(out: Vector3): Vector3 {
    const { bones, yaw } = this.character;
    bones.get('Head')?.getWorldPosition(out);
    out.x += MOUTH.ahead * cos(yaw);
    out.z -= MOUTH.ahead * sin(yaw);
    out.y += MOUTH.up;
    return out;
  }

  override update(dt: number, t: number): void {
    const { character } = this;
    let released = false;
    if (this.#throwS >= 0) {
      const before = this.#throwS / THROW.seconds;
      this.#throwS += dt;
      const share = this.#throwS / THROW.seconds;
      character.bowl = Math.min(1, share);
      // True in the one frame that crosses the mark, however long that frame is. A step from 0.45
      // to 0.47 goes from 0.5625 to 0.5875 and so releases.
      released = before < THROW.letsGo && share >= THROW.letsGo;
      if (share >= 1) this.#throwS = -1;
    } else character.bowl = 0;
    const tipsCap = character.act === 'cap';
    character.fwd = tipsCap ? CAP.bow : 0;
    // Poses the body from `bowl` and `fwd`, so both are set above it; the reach to the cap and the
    // reading of the hand bone need the finished pose and come after.
    super.update(dt, t);
    if (tipsCap) {
      this.mouth(this.#hand).y += CAP.up;
      this.#hand.x += CAP.aside * sin(character.yaw);
      this.#hand.z += CAP.aside * cos(character.yaw);
      reach(character, 1, this.#hand);
    }
    // Hidden in the frame of release, so that the dart in the hand is not seen together with the
    // one that flies. It shows again in the next frame if darts are left.
    this.#dart.visible = character.act === 'throw' && !character.moving && this.dartsLeft > 0 && !released;
    if (!released) return;
    this.dartsLeft--;
    character.bones.get('RightHand')?.getWorldPosition(this.#hand);
    // Hands out a vector that is reused, so a listener that keeps the position must copy it, as
    // BoardDart.throwAt() does.
    this.letsGo(this.#hand);
  }
}
