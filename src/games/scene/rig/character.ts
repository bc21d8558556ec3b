import type { Group, Mesh, MeshBasicMaterial, Object3D, Quaternion, RingGeometry, SkinnedMesh, Vector3 } from 'three';

/** One value for the left limb, one for the right. */
export type Pair<T> = readonly [left: T, right: T];

export interface Joint {
  bone: Object3D;
  parent: Joint | undefined;
  /** The bone's orientation at rest, in the character's frame. */
  restW: Quaternion;
  /** The pose's turn of the bone away from rest, in the character's frame. */
  D: Quaternion;
  /** The bone's posed orientation, in the character's frame. */
  W: Quaternion;
  /** Whether the pose gave this bone a turn of its own. */
  set: boolean;
}

/** Measured once with the root untransformed, so poses hold however a scene moves or scales the character. */
export interface Rig {
  /** Parents before children, from the hips. */
  list: readonly Joint[];
  joints: ReadonlyMap<string, Joint>;
  hips: Object3D;
  /** The armature's scale and orientation in the character's frame. */
  unit: number;
  parentQ: Quaternion;
  hipsRestLocal: Vector3;
  hipsRestW: Vector3;
  thigh: number;
  shin: number;
  ankle: number;
  /** The height of the hips above the thigh's joint. */
  hipUp: number;
  armDir: Pair<Vector3>;
}

/** What a scene sets and the poser reads. Angles are radians; the scene eases each value towards its `…T` target. */
export interface Stance {
  x: number;
  z: number;
  /** 0 faces +x. */
  yaw: number;
  yawT: number;
  /** Bend, 0 to 1: knees forward, torso back. */
  b: number;
  bT: number;
  /** 1 is flat on the back. */
  fall: number;
  fallT: number;
  sit: number;
  sitT: number;
  moving: boolean;
  phase: number;
  style: 'walk' | 'shimmy';
  /** Seconds left. */
  cheerT: number;
  flailT: number;
  dance: boolean;
  /** Cheering without an end. */
  party: boolean;
  /** Keeps characters out of step with each other. */
  seed: number;
  act: string | null;
  /** The angle of a two-handed club swing. */
  golf: number | null;
  /** Forward lean of the torso. */
  fwd: number;
  /** The turn of the bowling arm, 0 to 1. */
  bowl: number;
}

export interface RigCharacter extends Stance {
  root: Group;
  /** Tips and bounces inside the root. */
  body: Group;
  mesh: SkinnedMesh;
  bones: ReadonlyMap<string, Object3D>;
  rig: Rig;
  ring: Mesh<RingGeometry, MeshBasicMaterial>;
  index: number;
  color: string;
  /** The height of the character's highest point at each bend, in the root's frame. */
  table: readonly (readonly [bend: number, top: number])[];
  minTop: number;
}
