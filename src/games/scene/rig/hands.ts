import { Group, type Object3D, Quaternion, Vector3 } from 'three';
import type { RigCharacter } from './character';

const ARMS = [
  { upper: 'LeftArm', fore: 'LeftForeArm', hand: 'LeftHand' },
  { upper: 'RightArm', fore: 'RightForeArm', hand: 'RightHand' },
] as const;
const HANGING = new Vector3(0, -1, 0);
/** From the wrist to the middle of the fist, in the character's own size. */
const GRIP = 0.09;

const shoulder = new Vector3();
const elbow = new Vector3();
const wrist = new Vector3();
const way = new Vector3();
const bend = new Vector3();
const from = new Vector3();
const to = new Vector3();
const turn = new Quaternion();
const parentTurn = new Quaternion();

function boneOf({ bones }: RigCharacter, name: string): Object3D {
  const bone = bones.get(name);
  if (!bone) throw new Error(`The character has no bone ${name}`);
  return bone;
}

/** Turns a bone so that what lay along `from` in the world lies along `to`. */
function swing(bone: Object3D): void {
  turn.setFromUnitVectors(from.normalize(), to.normalize());
  bone.parent?.getWorldQuaternion(parentTurn);
  // In the parent's frame: inverse(parent) × turn × parent × local.
  turn.multiply(parentTurn);
  bone.quaternion.premultiply(turn.premultiply(parentTurn.invert()));
  bone.updateWorldMatrix(false, true);
}

/**
 * Brings a hand to a point of the world, or as near as the arm goes. Call it after the poser has run, every frame.
 * `elbowWay` is where the elbow points, in the character's frame; down and out unless told.
 */
export function reach(character: RigCharacter, side: 0 | 1, point: Vector3, elbowWay?: Vector3): void {
  const arm = ARMS[side];
  const upper = boneOf(character, arm.upper);
  const fore = boneOf(character, arm.fore);
  const hand = boneOf(character, arm.hand);
  upper.updateWorldMatrix(true, true);
  shoulder.setFromMatrixPosition(upper.matrixWorld);
  elbow.setFromMatrixPosition(fore.matrixWorld);
  wrist.setFromMatrixPosition(hand.matrixWorld);
  const upperLength = shoulder.distanceTo(elbow);
  const foreLength = elbow.distanceTo(wrist);

  way.subVectors(point, shoulder);
  const stretch = 0.999 * (upperLength + foreLength);
  const distance = Math.min(stretch, Math.max(way.length(), 1.001 * Math.abs(upperLength - foreLength)));
  way.normalize();
  if (elbowWay) bend.copy(elbowWay);
  else bend.set(side ? -0.4 : 0.4, -1, -0.2);
  bend.applyQuaternion(character.root.getWorldQuaternion(turn)).addScaledVector(way, -bend.dot(way)).normalize();

  const along = (upperLength ** 2 - foreLength ** 2 + distance ** 2) / (2 * distance);
  const off = Math.sqrt(Math.max(0, upperLength ** 2 - along ** 2));
  from.subVectors(elbow, shoulder);
  to.copy(way).multiplyScalar(along).addScaledVector(bend, off);
  elbow.addVectors(shoulder, to);
  swing(upper);
  from.setFromMatrixPosition(hand.matrixWorld).sub(elbow);
  to.copy(shoulder).addScaledVector(way, distance).sub(elbow);
  swing(fore);
}

/**
 * A place on a bone for hats, belts and badges. It moves with the bone, but has the character's own frame and size: at
 * rest y is up and +z is the front.
 */
export function mountOn(character: RigCharacter, boneName: string): Group {
  const joint = character.rig.joints.get(boneName);
  const mount = new Group();
  if (joint) mount.quaternion.copy(joint.restW).invert();
  mount.scale.setScalar(1 / character.rig.unit);
  boneOf(character, boneName).add(mount);
  return mount;
}

/** Puts a thing into a hand. Its −y goes on from the forearm, as a bag or a sword hangs from a lowered arm. */
export function hold(character: RigCharacter, side: 0 | 1, thing: Object3D): Group {
  const mount = mountOn(character, ARMS[side].hand);
  mount.quaternion.multiply(turn.setFromUnitVectors(HANGING, character.rig.armDir[side]));
  const grip = new Group().add(thing);
  grip.position.y = -GRIP;
  mount.add(grip);
  return mount;
}
