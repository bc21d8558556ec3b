/*
 * Turns a character's stance and the scene time into bone rotations. A single shared pose is
 * planned, adjusted by the variant if one is given, then read by the torso, leg and arm steps.
 * These write into a joint's D its whole turn away from rest, in the character's frame and not
 * relative to the parent bone. The arms build on the chest turn that the torso step leaves behind,
 * so the torso goes first; solving then makes local rotations, and the hips, body and root are
 * placed last.
 */
import { Quaternion, Vector3 } from 'three';
import { lerp } from '../easing';
import type { Rig, RigCharacter } from './character';
import { Pose, planPose } from './pose';

/** A scene's own poses and inputs: it changes the planned angles before they reach the bones. */
export type PoseVariant = (pose: Pose, character: RigCharacter, time: number) => void;

const X = new Vector3(1, 0, 0);
const Y = new Vector3(0, 1, 0);
const Z = new Vector3(0, 0, 1);

/** From the lowest bone up, with each one's share of the torso's turn when upright and when fully bent. */
const SPINE = [
  { name: 'Spine02', upright: 0.5, bent: 0.86 },
  { name: 'Spine01', upright: 0.78, bent: 1 },
  { name: 'Spine', upright: 1, bent: 1.06 },
];

const limbsOf = (prefix: string, side: 0 | 1) => ({
  side,
  shoulder: `${prefix}Shoulder`,
  arm: `${prefix}Arm`,
  foreArm: `${prefix}ForeArm`,
  upLeg: `${prefix}UpLeg`,
  leg: `${prefix}Leg`,
  foot: `${prefix}Foot`,
});
type Limbs = ReturnType<typeof limbsOf>;
const LIMBS = [limbsOf('Left', 0), limbsOf('Right', 1)];

/**
 * The pose and the scratch values below serve every character, so a variant must not keep a
 * reference to the pose after it returns.
 */
const pose = new Pose();
const turn = new Quaternion();
const factor = new Quaternion();
const chest = new Quaternion();
const reach = new Quaternion();
const vector = new Vector3();

/**
 * Both helpers hand out shared objects, `factor` here and `turn` below. Each `about` has to be
 * multiplied in before the next one overwrites it.
 */
const about = (axis: Vector3, radians: number): Quaternion => factor.setFromAxisAngle(axis, radians);
const begin = (axis: Vector3, radians: number): Quaternion => turn.setFromAxisAngle(axis, radians);

function turnBone(rig: Rig, name: string, by: Quaternion): void {
  const joint = rig.joints.get(name);
  if (!joint) return;
  joint.D.copy(by);
  joint.set = true;
}

function turnTorso({ rig, b, fwd }: RigCharacter): void {
  const { lean, twist, roll, golf } = pose;
  turnBone(rig, 'Hips', begin(X, -lean * pose.hipShare).multiply(about(Y, twist)));
  for (const { name, upright, bent } of SPINE) {
    // Shares count from rest and do not add up along the spine. Upright with a twist of 0.3, the
    // hips turn by 0.3 and the spine by 0.075, 0.033 and 0, so the chest still faces forward.
    const share = lerp(upright, bent, b);
    begin(Z, roll * share).multiply(about(X, share * (fwd - lean)));
    const swung = golf === null ? 0.5 * (1 - share) * twist : 0.55 * share * golf;
    turnBone(rig, name, turn.multiply(about(Y, swung + share * pose.turn)));
  }
  // The loop ends on the topmost spine bone, so `turn` holds the chest's turn until the next
  // `begin` overwrites it.
  chest.copy(turn);
  turnBone(rig, 'neck', begin(X, -0.95 * lean));
  begin(Y, pose.headYaw).multiply(about(X, pose.headPitch));
  turnBone(rig, 'Head', turn.multiply(about(Z, -0.5 * roll)));
}

function turnLeg(rig: Rig, limbs: Limbs): void {
  const { thigh, shin, foot, splay } = pose.legs[limbs.side];
  // Thigh and shin are both measured from hanging straight down: seated, a thigh of 1.5 is nearly
  // level while a shin of 0.05 is nearly upright.
  turnBone(rig, limbs.upLeg, begin(Z, splay).multiply(about(X, -thigh)));
  turnBone(rig, limbs.leg, begin(Z, 0.3 * splay).multiply(about(X, -shin)));
  turnBone(rig, limbs.foot, begin(X, foot));
}

function turnArm(rig: Rig, limbs: Limbs): void {
  const { direction, elbow, roll, outward } = pose.arms[limbs.side];
  reach.setFromUnitVectors(rig.armDir[limbs.side], direction);
  const hinge = vector.crossVectors(direction, Z);
  // An arm within about 8 degrees of the z axis leaves a cross product too short to give a steady
  // hinge.
  if (hinge.lengthSq() < 0.02) hinge.set(-outward, 0, 0);
  hinge.normalize().applyAxisAngle(direction, outward * roll);
  turnBone(rig, limbs.shoulder, chest);
  turnBone(rig, limbs.arm, turn.multiplyQuaternions(chest, reach));
  turnBone(rig, limbs.foreArm, turn.multiplyQuaternions(chest, about(hinge, elbow)).multiply(reach));
}

/** Hands, toes and any other bone without a turn of its own go with their parent. */
function solve({ list, parentQ }: Rig): void {
  for (const joint of list) {
    // Parents must precede their children in the list, because D and W are read from the parent in
    // this same pass.
    if (!joint.set && joint.parent) joint.D.copy(joint.parent.D);
    joint.set = false;
    joint.W.multiplyQuaternions(joint.D, joint.restW);
    turn.copy(joint.parent?.W ?? parentQ).invert();
    joint.bone.quaternion.multiplyQuaternions(turn, joint.W);
  }
}

/** Lowers the hips by as much as the legs bend, which keeps the feet on the ground. */
function placeHips({ rig, sit }: RigCharacter): void {
  const legsHigh = rig.thigh * Math.cos(pose.thigh) + rig.shin * Math.cos(pose.shin) + rig.ankle;
  const legsForward = rig.thigh * Math.sin(pose.thigh) + rig.shin * Math.sin(pose.shin);
  const height = lerp(legsHigh, 0.2, sit) + rig.hipUp + pose.bob;
  // The hips shift back by as much as the legs reach forward. The offset is then taken into the
  // scale and frame of the hips' parent.
  vector.set(0, height - rig.hipsRestW.y, lerp(-legsForward, -0.1, sit)).divideScalar(rig.unit);
  rig.hips.position.addVectors(rig.hipsRestLocal, vector.applyQuaternion(turn.copy(rig.parentQ).invert()));
}

/** Sets every bone from the character's stance and the scene time. It keeps no state and allocates nothing. */
export function poseRigCharacter(character: RigCharacter, time: number, variant?: PoseVariant): void {
  const { rig, root, body, fall } = character;
  planPose(pose, character, time);
  variant?.(pose, character, time);
  turnTorso(character);
  for (const limbs of LIMBS) {
    turnLeg(rig, limbs);
    turnArm(rig, limbs);
  }
  solve(rig);
  placeHips(character);
  body.rotation.x = -1.45 * fall;
  body.position.y = 0.16 * fall + (pose.cheering ? 0.16 * Math.abs(Math.sin(9 * time + character.seed)) : 0);
  root.position.set(character.x, 0, character.z);
  // The model's front is +z, so the quarter turn makes a yaw of 0 face +x.
  root.rotation.y = character.yaw + Math.PI / 2;
}
