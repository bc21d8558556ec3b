/*
 * Moves, turns and poses one player, and puts the racket where the posed hand is. Callers set a
 * spot, a mood or a swing; `update` then walks towards the spot, turns, picks the key pose, poses
 * the rig and at last places the racket from the bones. That order matters, as each step reads
 * what the one before it wrote. At construction the same posing code runs once for each swing to
 * measure where the strings will be at contact, which the rally uses to place feet and ball.
 */
import { Group, Matrix4, type Mesh, type Object3D, Vector3 } from 'three';
import { approach, heading, wrapAngle } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow } from '../../../scene/painting';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { type PoseVariant, poseRigCharacter } from '../../../scene/rig/poser';
import { fit } from '../../../scene/shapes';
import type { Side } from '../state';
import { GROWN, HOME_X, signOf, TO_CAMERA } from './layout';
import { HOLDING, READY, Stroke, SWINGS, type Swing, strokeAt } from './swings';

export type Mood = 'idle' | 'ready' | 'hold' | 'wave' | 'pump' | 'slump' | 'clap' | 'party';

const SPEED = 4.2;
const ARRIVED_WITHIN = 0.12;
/**
 * How fast the legs cycle for each walking style; the keys must match the styles that #move sets.
 */
const PHASE_PER_S = { walk: 9, shimmy: 13 };
const WAVES_S = 1.3;
const EASE_PER_S = { yaw: 9, body: 12, racket: 26 };
/** Crouch 1 bends thighs and shins by so much. */
const BEND = { thigh: 1.15, shin: 1.05 };
/**
 * Added to the splay of each leg, as an angle in radians.
 */
const STANCE = { swing: 0.1, hold: 0.04 };
/** From the wrist to the fist, and from the racket's end to the middle of its strings, as shares of its length. */
const GRIP = 0.05;
const STRINGS = 0.6;
/**
 * The model sits this share of its length below its group's origin, so that the origin, which
 * #placeRacket puts at the fist, is on the handle and not at its very end.
 */
const BELOW_GRIP = 0.1;
const HANDS = ['Left', 'Right'] as const;
const UP = new Vector3(0, 1, 0);

/**
 * Scratch values shared by both players and overwritten on each use, so nothing may be kept in
 * them from one method to the next.
 */
const wrist = new Vector3();
const way = new Vector3();
const face = new Vector3();
const aside = new Vector3();
const basis = new Matrix4();

/** One of the two on court, racket in the hand that the camera sees. */
export class TennisPlayer extends Group {
  readonly character: RigCharacter | undefined;
  /** Where to stand. */
  readonly spot = new Vector3();
  speed = SPEED;
  mood: Mood = 'idle';
  /** How much deeper the knees bend, for a moment. */
  flinch = 0;
  /** Where the strings meet the ball, from the feet. */
  readonly reach: Readonly<Record<Swing, Vector3>> = { forehand: new Vector3(), serve: new Vector3() };
  readonly #sign: number;
  /**
   * An index into HANDS: the left player (side 0) holds it in the right hand, the right player in
   * the left.
   */
  readonly #racketHand: 0 | 1;
  readonly #racket = new Group();
  /**
   * Unit vector from the grip towards the strings. It is kept between frames because the racket
   * eases from its last direction.
   */
  readonly #racketWay = new Vector3(0, 1, 0);
  readonly #tint = new Tint('#fff', 0.12);
  readonly #stroke = new Stroke();
  readonly #blob: Mesh | undefined;
  #swing: Swing | null = null;
  #swingS = 0;
  #moodS = 0;
  #nextMood: Mood = 'idle';
  /**
   * While set, the body faces the way it walks and no key pose applies. Arriving clears it, and so
   * do swing, stop and rest.
   */
  #walksIn = false;
  #crouch = 0;
  #lean = 0;
  #stance = 0;
  /** The pose that holds now; none while walking in or reacting. */
  #key: Stroke | null = null;

  constructor(
    readonly side: Side,
    model: Object3D | undefined,
    racket: Object3D | undefined,
    light: boolean,
  ) {
    super();
    this.#sign = signOf(side);
    this.#racketHand = side ? 0 : 1;
    this.character = tryRigCharacter(model, side);
    // With no rig the player stays an empty group: `here` is false, `update` returns at once and
    // `reach` stays at zero.
    if (!this.character) return;
    const { root, ring, mesh } = this.character;
    this.#tint.applyTo(mesh);
    root.scale.setScalar(GROWN);
    ring.material.opacity = 0.9;
    ring.scale.setScalar(1.25);
    ring.renderOrder = 3;
    Object.assign(this.character, { dance: false, act: 'idle', party: false, cheerT: 0 });
    this.add(root, this.#racket);
    if (racket) {
      const fitted = fit(racket, GROWN, { along: 'y' });
      fitted.position.y = -BELOW_GRIP * GROWN;
      this.#racket.add(fitted);
    }
    if (light) this.add((this.#blob = blobShadow(1.2, 1.2)));
    // Must come before stand(). #measure takes the position of the strings as it is, which counts
    // from the feet only while the character has not been moved to HOME_X.
    this.#measure();
    this.stand();
  }

  get here(): boolean {
    return this.visible && !!this.character;
  }

  dress(color: string): void {
    this.#tint.color.set(color);
    this.character?.ring.material.color.set(color);
  }

  /** At home and at rest, facing the net, at once. */
  stand(z = 0): void {
    // rest() sets the yaw to turn to, and #arrive copies it, so the player doesn't visibly turn.
    this.rest();
    this.spot.set(this.#sign * HOME_X, 0, z);
    this.#arrive();
  }

  /** Stops whatever it does where it is. */
  rest(): void {
    this.#swing = null;
    this.#walksIn = false;
    this.speed = SPEED;
    this.feel('idle');
    this.faceNet();
  }

  stop(): void {
    const { character } = this;
    // Makes the present place the goal, so that #move has no distance left to cover. The mood goes
    // on.
    if (character) this.spot.set(character.x, 0, character.z);
    this.#swing = null;
    this.#walksIn = false;
  }

  /** Ends its swing. Somebody who is still walking on walks on. */
  lower(): void {
    this.#swing = null;
    if (!this.#walksIn) this.faceNet();
  }

  jump(): void {
    this.#arrive();
  }

  go(x: number, z: number, speed = SPEED): void {
    this.spot.set(x, 0, z);
    this.speed = speed;
  }

  distanceTo(x: number, z: number): number {
    const { character } = this;
    return character ? Math.hypot(x - character.x, z - character.z) : 0;
  }

  /** Gets to its spot within this time. */
  hurry(seconds: number): void {
    const far = this.distanceTo(this.spot.x, this.spot.z);
    // Only ever raises the speed. With 0.9 to go in 0.18 s it becomes 5; with 0.36 to go, 2 would
    // do, so the usual 4.2 stays.
    if (far > 0.05) this.speed = Math.max(this.speed, far / seconds);
  }

  /** From outside to home, with a wave on arrival. */
  walkIn(from: Vector3, speed: number): void {
    const { character } = this;
    // Sets the spot to home first; the lines below then put only the body outside, and the gap
    // between them is the walk.
    this.stand();
    if (!character) return;
    character.x = from.x;
    character.z = from.z;
    this.#walksIn = true;
    this.speed = speed;
    character.yaw = character.yawT = heading(this.spot.x - from.x, this.spot.z - from.z);
  }

  /**
   * With `seconds` at 0 the mood lasts until something changes it; otherwise #moodS counts down in
   * `update` and `next` takes over.
   */
  feel(mood: Mood, seconds = 0, next: Mood = 'idle'): void {
    this.mood = mood;
    this.#moodS = seconds;
    this.#nextMood = next;
  }

  /**
   * `fromS` skips the start of the stroke. Clearing #moodS keeps an earlier timed mood from
   * running out in mid-swing and replacing `ready`.
   */
  swing(swing: Swing, fromS = 0): void {
    this.#swing = swing;
    this.#swingS = fromS;
    this.#walksIn = false;
    this.mood = 'ready';
    this.#moodS = 0;
  }

  faceNet(): void {
    // The two yaws mirror each other: -0.3 looks along (0.96, 0.30) in x and z, and pi + 0.3 along
    // (-0.96, 0.30), so both turn equally towards the camera.
    if (this.character) this.character.yawT = this.side ? Math.PI + TO_CAMERA.player : -TO_CAMERA.player;
  }

  turnTo(yaw: number): void {
    if (this.character) this.character.yawT = yaw;
  }

  /** The middle of the strings. */
  strings(out: Vector3): Vector3 {
    return out.copy(this.#racket.position).addScaledVector(this.#racketWay, STRINGS * GROWN);
  }

  /** The ball in the hand that holds no racket. */
  palm(out: Vector3): Vector3 {
    const { character } = this;
    const hand = character?.bones.get(`${HANDS[this.#racketHand ? 0 : 1]}Hand`);
    if (!hand) return out.set(this.spot.x, 1, this.spot.z);
    // Reads the bone as it was last posed, then shifts a little towards the net and up, so that
    // the ball lies on the hand and not in the wrist.
    out.setFromMatrixPosition(hand.matrixWorld);
    out.x -= 0.06 * this.#sign;
    out.y += 0.12;
    return out;
  }

  update(dt: number, t: number): void {
    const { character } = this;
    if (!this.visible || !character) return;
    this.#move(character, dt);
    const turn = wrapAngle(character.yawT - character.yaw);
    // wrapAngle picks the shorter way round. The last hundredth of a radian is skipped, so that
    // easing comes to an end.
    character.yaw =
      Math.abs(turn) < 0.01 ? character.yawT : approach(character.yaw, character.yaw + turn, EASE_PER_S.yaw, dt);
    if (this.#moodS > 0 && (this.#moodS -= dt) <= 0) this.feel(this.#nextMood);
    this.#key = this.#walksIn ? null : this.#keyAt(dt, t);
    this.#pose(character, t);
    // In a swing the racket follows its key exactly, or the strings would lag behind the contact
    // point. Otherwise it eases independently of the frame rate: at 60 frames per second, it
    // covers about 35% of the way in each.
    this.#placeRacket(character, this.#swing ? 1 : 1 - Math.exp(-EASE_PER_S.racket * dt));
    this.#blob?.position.set(character.x, 0, character.z);
  }

  #arrive(): void {
    const { character } = this;
    if (!character) return;
    character.x = this.spot.x;
    character.z = this.spot.z;
    character.yaw = character.yawT;
  }

  #move(character: RigCharacter, dt: number): void {
    way.set(this.spot.x - character.x, 0, this.spot.z - character.z);
    const distance = way.length();
    // The step is capped at the distance left, so a long frame can't overshoot the spot.
    const step = Math.min(distance, this.speed * dt);
    if (distance > 0) {
      character.x += (way.x / distance) * step;
      character.z += (way.z / distance) * step;
    }
    // Within 0.12 the legs stop, while the body still glides the rest of the way.
    character.moving = distance > ARRIVED_WITHIN;
    character.style = this.#walksIn ? 'walk' : 'shimmy';
    if (character.moving) {
      character.phase += PHASE_PER_S[character.style] * dt;
      if (this.#walksIn) character.yawT = heading(way.x, way.z);
    } else if (this.#walksIn) {
      this.#walksIn = false;
      this.faceNet();
      // A mood that was set during the walk returns after the wave; plain `idle` becomes `ready`.
      this.feel('wave', WAVES_S, this.mood === 'idle' ? 'ready' : this.mood);
    }
  }

  #keyAt(dt: number, t: number): Stroke | null {
    let crouch = 0;
    let lean = 0;
    let stance = 0;
    let key: Stroke | null = null;
    if (this.#swing) {
      const plan = SWINGS[this.#swing];
      key = strokeAt(this.#stroke, this.#swing, this.#swingS);
      ({ crouch, lean } = plan);
      stance = STANCE.swing;
      // The clock moves on after sampling, so the first frame shows `fromS` itself. In the last
      // frame `key` is still returned, though the swing is already over.
      if ((this.#swingS += dt) >= plan.endS) this.#swing = null;
    } else if (this.mood === 'ready') {
      key = READY;
      // Bobs between 0.44 and 0.56; the offset by side keeps the two players out of step.
      crouch = 0.5 + 0.06 * Math.sin(5 * t + 2 * this.side);
      lean = 0.16;
      stance = STANCE.swing;
    } else if (this.mood === 'hold') {
      key = HOLDING;
      stance = STANCE.hold;
    }
    this.flinch = approach(this.flinch, 0, EASE_PER_S.body / 2, dt);
    this.#crouch = approach(this.#crouch, crouch, EASE_PER_S.body, dt);
    this.#lean = approach(this.#lean, lean, EASE_PER_S.body, dt);
    this.#stance = approach(this.#stance, stance, EASE_PER_S.body, dt);
    return key;
  }

  #pose(character: RigCharacter, t: number): void {
    const { mood } = this;
    const reacts = mood === 'pump' || mood === 'slump' || mood === 'wave' || mood === 'clap';
    character.act = reacts ? mood : 'idle';
    character.party = mood === 'party';
    character.fwd = this.#lean;
    poseRigCharacter(character, t, this.#variant);
    // Brings the world matrices up to this frame, because #placeRacket and palm read hand and
    // elbow from them.
    character.root.updateWorldMatrix(true, true);
  }

  /**
   * Runs inside poseRigCharacter, on top of its own pose. Crouch 0.5 adds 0.575 to the thighs and
   * takes 0.525 off the shins. It is an arrow function so that `this` survives being passed on.
   */
  readonly #variant: PoseVariant = (pose, { rig }) => {
    const crouch = Math.max(0, this.#crouch + this.flinch);
    const thigh = BEND.thigh * crouch;
    const shin = BEND.shin * crouch;
    pose.thigh += thigh;
    pose.shin -= shin;
    for (const leg of pose.legs) {
      leg.thigh += thigh;
      leg.shin -= shin;
      leg.splay += Math.sign(leg.splay) * this.#stance;
    }
    // Spread legs reach less far down, so the hips sink by leg length times 1 - cos(stance) to
    // keep the feet on the ground.
    pose.bob -= (1 - Math.cos(this.#stance)) * (rig.thigh + rig.shin);
    const key = this.#key;
    if (!key) return;
    const hand = this.#racketHand;
    // Keys are written for the player on the right; the sign mirrors turn and sideways reach for
    // the one on the left.
    pose.turn = this.#sign * key.turn;
    pose.arms[hand].aim(this.#sign * key.arm.x, key.arm.y, key.arm.z, key.elbow);
    pose.arms[hand ? 0 : 1].aim(this.#sign * key.offArm.x, key.offArm.y, key.offArm.z, key.offElbow);
  };

  /** `share` is how far it swings over to where it belongs; 1 is at once. */
  #placeRacket({ bones, root, yaw }: RigCharacter, share: number): void {
    const name = HANDS[this.#racketHand];
    const hand = bones.get(`${name}Hand`);
    const elbow = bones.get(`${name}ForeArm`);
    if (!hand || !elbow) return;
    wrist.setFromMatrixPosition(hand.matrixWorld);
    // The direction from elbow to wrist. With no key pose the racket simply continues the forearm.
    way.setFromMatrixPosition(elbow.matrixWorld).subVectors(wrist, way).normalize();
    this.#racket.position.copy(wrist).addScaledVector(way, GRIP * GROWN);
    const key = this.#key;
    if (key) {
      // The key's direction belongs to the body, so it turns with the root before it is used in
      // the scene.
      way.set(this.#sign * key.racket.x, key.racket.y, key.racket.z).applyAxisAngle(UP, root.rotation.y);
    }
    this.#racketWay.lerp(way.normalize(), share).normalize();
    // Its strings look along the way that the player faces, and a little at the camera.
    face.set(Math.cos(yaw), 0, -Math.sin(yaw) + 0.55);
    // Removes the part of `face` that runs along the racket. Only then are the three axes at right
    // angles, as makeBasis needs for a pure rotation.
    face.addScaledVector(this.#racketWay, -face.dot(this.#racketWay)).normalize();
    aside.crossVectors(this.#racketWay, face);
    this.#racket.quaternion.setFromRotationMatrix(basis.makeBasis(aside, this.#racketWay, face));
  }

  #measure(): void {
    const { character } = this;
    if (!character) return;
    this.faceNet();
    character.yaw = character.yawT;
    // Crouch, lean and stance go straight to their full values, without easing, so the measured
    // reach fits a swing whose easing has settled. It also assumes a player who faces the net.
    for (const [name, { contact, crouch, lean }] of Object.entries(SWINGS)) {
      this.#key = contact;
      this.#crouch = crouch;
      this.#lean = lean;
      this.#stance = STANCE.swing;
      this.#pose(character, 0);
      this.#placeRacket(character, 1);
      this.strings(this.reach[name as Swing]);
    }
    this.#key = null;
    this.#crouch = this.#lean = this.#stance = 0;
  }
}
