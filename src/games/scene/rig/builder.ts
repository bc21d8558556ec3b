/*
 * Turns a copy of a skinned model into a character that can be posed. The copy sits in nested
 * groups: the inner one holds the scale and shift that fit it to its height and stand it on the
 * ground, which leaves body and root free for poses and scenes. Order matters: the model is fitted
 * first, then its rig is measured at rest, and only then is it posed. The height of its top at
 * each bend is measured once for a geometry and shared by later copies.
 */
import {
  Bone,
  Box3,
  type BufferGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  Quaternion,
  RingGeometry,
  SkinnedMesh,
  Vector3,
} from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { range } from '../../../common/numbers';
import { randomIn } from '../easing';
import type { Joint, Rig, RigCharacter, Stance } from './character';
import { poseRigCharacter } from './poser';

const PEOPLE = [
  { height: 1.74, color: '#ff4b3e' },
  { height: 1.66, color: '#3d7cff' },
  { height: 1.86, color: '#ffd400' },
  { height: 1.7, color: '#3ddc84' },
  { height: 1.68, color: '#ff7a1a' },
  { height: 1.8, color: '#c77dff' },
] as const;
const BEND_STEPS = 25;

/** Measuring skins every point 26 times, so it is done once for each model and kept as shares of the height. */
const topsByModel = new WeakMap<BufferGeometry, number[]>();

const standing = (): Stance => ({
  x: 0,
  z: 0,
  yaw: 0,
  yawT: 0,
  b: 0,
  bT: 0,
  fall: 0,
  fallT: 0,
  sit: 0,
  sitT: 0,
  moving: false,
  phase: 0,
  style: 'walk',
  cheerT: 0,
  flailT: 0,
  dance: false,
  party: false,
  seed: randomIn(0, 10),
  act: null,
  golf: null,
  fwd: 0,
  bowl: 0,
});

/**
 * The precise flag makes the box follow the skinned points in their current pose.
 */
function posedBox(root: Group): Box3 {
  root.updateMatrixWorld(true);
  return new Box3().setFromObject(root, true);
}

function boneNamed(bones: ReadonlyMap<string, Object3D>, name: string): Object3D {
  const bone = bones.get(name);
  if (!bone) throw new Error(`The character has no bone ${name}`);
  return bone;
}

/**
 * Lists a joint before its children, as `Rig.list` promises. Children that aren't bones are left
 * out, with whatever hangs below them.
 */
function listJoints(bone: Object3D, parent?: Joint): Joint[] {
  const restW = bone.getWorldQuaternion(new Quaternion());
  const joint = { bone, parent, restW, D: new Quaternion(), W: new Quaternion(), set: false };
  return [
    joint,
    ...bone.children.filter((child) => child instanceof Bone).flatMap((child) => listJoints(child, joint)),
  ];
}

/**
 * Needs the fitted model at rest under an untransformed root: world values then equal the
 * character's own, and the foot's y is the ankle's height above the ground.
 */
function measureRig(bones: ReadonlyMap<string, Object3D>): Rig {
  const at = (name: string) => boneNamed(bones, name).getWorldPosition(new Vector3());
  const armDirection = (side: string) =>
    at(`${side}ForeArm`)
      .sub(at(`${side}Arm`))
      .normalize();
  const hips = boneNamed(bones, 'Hips');
  const armature = hips.parent ?? hips;
  const list = listJoints(hips);
  // Called just for its error, so that a model without this bone fails here.
  boneNamed(bones, 'Spine');
  return {
    list,
    joints: new Map(list.map((joint) => [joint.bone.name, joint])),
    hips,
    unit: armature.getWorldScale(new Vector3()).y,
    parentQ: armature.getWorldQuaternion(new Quaternion()),
    hipsRestLocal: hips.position.clone(),
    hipsRestW: at('Hips'),
    thigh: at('LeftUpLeg').distanceTo(at('LeftLeg')),
    shin: at('LeftLeg').distanceTo(at('LeftFoot')),
    ankle: at('LeftFoot').y,
    hipUp: at('Hips').y - at('LeftUpLeg').y,
    armDir: [armDirection('Left'), armDirection('Right')],
  };
}

/**
 * Leaves the bones at full bend though `b` is back at 0, so the caller must pose the character
 * again.
 */
function measureTops(character: RigCharacter, height: number): number[] {
  const tops = range(0, BEND_STEPS).map((step) => {
    character.b = step / BEND_STEPS;
    poseRigCharacter(character, 0);
    return posedBox(character.root).max.y / height;
  });
  character.b = 0;
  // Copies of a model share its geometry, so it serves as the key. Shares fit people of any
  // height: a top of 0.9 is 1.674 for someone 1.86 tall.
  topsByModel.set(character.mesh.geometry, tops);
  return tops;
}

function floorRing(color: string): RigCharacter['ring'] {
  const paint = new MeshBasicMaterial({ color, transparent: true, opacity: 0.75, depthWrite: false });
  const ring = new Mesh(new RingGeometry(0.36, 0.46, 40), paint);
  ring.rotation.x = -Math.PI / 2;
  // Just above the ground, so that the ring doesn't flicker against a floor at 0.
  ring.position.y = 0.012;
  return ring;
}

/**
 * Makes a posable person of a copy of a skinned model, so one model serves many. `index` picks height and colour.
 * Throws when the model has no skin or lacks a bone that the poser measures.
 */
export function buildRigCharacter(model: Object3D, index: number): RigCharacter {
  // Indices wrap round, so 7 gives the second entry; one that matches no entry, such as -1, falls
  // back to the first.
  const { height, color } = PEOPLE[index % PEOPLE.length] ?? PEOPLE[0];
  const inner = new Group().add(clone(model));
  const body = new Group().add(inner);
  const root = new Group().add(body);
  const bones = new Map(inner.getObjectsByProperty('isBone', true).map((bone) => [bone.name, bone]));
  const mesh = inner.getObjectsByProperty('isSkinnedMesh', true).at(-1);
  if (!(mesh instanceof SkinnedMesh)) throw new Error('The character has no skinned mesh');
  mesh.frustumCulled = false;
  mesh.castShadow = true;
  mesh.receiveShadow = false;
  // The copy shares its material with the model, so this changes both.
  if (mesh.material instanceof MeshStandardMaterial) mesh.material.setValues({ roughness: 0.62, metalness: 0 });

  const box = posedBox(root);
  const factor = height / (box.max.y - box.min.y);
  inner.scale.setScalar(factor);
  const hips = boneNamed(bones, 'Hips').getWorldPosition(new Vector3());
  // The box was measured before scaling and the hips after it, so only the box needs the factor. A
  // model 2 tall with its lowest point at -0.1, made 1.74 tall, has factor 0.87 and rises by
  // 0.087.
  inner.position.set(-hips.x, -box.min.y * factor, -hips.z);

  const parts = { root, body, mesh, bones, rig: measureRig(bones), ring: floorRing(color) };
  const character: RigCharacter = { ...standing(), ...parts, index, color, table: [], minTop: 0 };
  const tops = topsByModel.get(mesh.geometry) ?? measureTops(character, height);
  character.table = tops.map((top, step) => [step / BEND_STEPS, top * height]);
  character.minTop = (tops.at(-1) ?? 1) * height;
  character.dance = true;
  // Added after the measuring, so that no box includes it.
  root.add(character.ring);
  poseRigCharacter(character, 0);
  return character;
}

/** For a scene that can go on without the character. */
export function tryRigCharacter(model: Object3D | undefined, index: number): RigCharacter | undefined {
  // No model gives undefined quietly; a model that can't be used also logs a warning.
  try {
    return model && buildRigCharacter(model, index);
  } catch (error) {
    console.warn('scene goes without a character', error);
    return undefined;
  }
}
