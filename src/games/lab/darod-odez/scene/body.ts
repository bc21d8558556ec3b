/*
 * Builds a robot's body in code: a tree of bones and one skinned mesh whose solid pieces each
 * follow a single bone. `JOINTS` gives the joints in model space, and both halves draw on it:
 * `robotBody` turns it into bones, while `bodies` places shapes at and between the same points
 * through `SPOTS`. A name's place in `JOINTS` is also its skin index, so bones, indices and
 * skeleton must keep that one order. A parent has to be listed before its children, or they would
 * not be attached to it.
 */
import {
  Bone,
  type BufferGeometry,
  Float32BufferAttribute,
  Group,
  MeshStandardMaterial,
  Skeleton,
  SkinnedMesh,
  Uint16BufferAttribute,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { painted } from '../../../scene/loft';
import { ball, box, hoop, pill, rod } from './toys';

type Spot = readonly [x: number, y: number, z: number];

/** How far the arms hang out from the sides, in radians. */
export const SPREAD = 0.42;
const ARM = 0.17;
export const SPINE_Y = 0.68;
/**
 * A point `length` down an arm that hangs `SPREAD` off the vertical; the sign of `x` picks the
 * side. For x = 0.3 and length 0.17 that is 0.3 + 0.17 * 0.408 = 0.369 across and 0.86 - 0.17 *
 * 0.913 = 0.705 high.
 */
const along = (x: number, length: number): Spot => [
  x + Math.sign(x) * length * Math.sin(SPREAD),
  0.86 - length * Math.cos(SPREAD),
  0,
];

/**
 * Spots are in model space, not relative to the parent; `out` mirrors them, with the left side on
 * +x.
 */
const limbs = (side: 'Left' | 'Right', out: 1 | -1): [name: string, parent: string, at: Spot][] => [
  [`${side}Shoulder`, 'Spine', [0.16 * out, 0.87, 0]],
  [`${side}Arm`, `${side}Shoulder`, [0.3 * out, 0.86, 0]],
  [`${side}ForeArm`, `${side}Arm`, along(0.3 * out, ARM)],
  [`${side}Hand`, `${side}ForeArm`, along(0.3 * out, 2 * ARM)],
  [`${side}UpLeg`, 'Hips', [0.14 * out, 0.43, 0]],
  [`${side}Leg`, `${side}UpLeg`, [0.14 * out, 0.26, 0]],
  [`${side}Foot`, `${side}Leg`, [0.14 * out, 0.09, 0]],
];

/** Every joint, where it is on a robot that stands on y = 0 and faces +z. */
const JOINTS: readonly [name: string, parent: string | null, at: Spot][] = [
  ['Hips', null, [0, 0.46, 0]],
  ['Spine02', 'Hips', [0, 0.52, 0]],
  ['Spine01', 'Spine02', [0, 0.6, 0]],
  ['Spine', 'Spine01', [0, SPINE_Y, 0]],
  ['neck', 'Spine', [0, 0.95, 0]],
  ['Head', 'neck', [0, 1, 0]],
  ...limbs('Left', 1),
  ...limbs('Right', -1),
];
const SPOTS = new Map(JOINTS.map(([name, , at]) => [name, at]));

/** The body's height, to the top of the neck. */
export const BODY_HEIGHT = 1.01;
/**
 * The same height as the Foot joints in `limbs`, where the number is written out again, so change
 * both together.
 */
export const ANKLE = 0.09;
/**
 * The body's box is 0.36 deep, so its faces are at 0.18 and -0.18; these depths lie 0.01 outside
 * them.
 */
export const CHEST = { y: 0.7, z: 0.19, back: -0.19 };

/** All in shades of one paint, which each robot has of its own. */
const PAINT = '#ffffff';
/**
 * Vertex colours multiply the material's colour: white `PAINT` shows a robot's paint unchanged,
 * while this one and `TRIM` tint it.
 */
const JOINT = '#4a5258';
const TRIM = '#c9d2d6';

function bodies(): [bone: string, shape: BufferGeometry, shade: string][] {
  const list: [string, BufferGeometry, string][] = [
    ['Spine', box(0.5, 0.5, 0.36, 0.13).translate(0, 0.7, 0), PAINT],
    ['Hips', box(0.4, 0.12, 0.3, 0.05).translate(0, 0.44, 0), JOINT],
    ['neck', rod(0.085, 0.1, 0.08).translate(0, 0.97, 0), JOINT],
    ['neck', hoop(0.1, 0.022).translate(0, 0.945, 0), TRIM],
  ];
  for (const [side, out] of [
    ['Left', 1],
    ['Right', -1],
  ] as const) {
    // A pill from joint to joint: turning +y by atan2(-x, y) points it along (x, y), then it moves
    // to the midpoint. Depth is ignored, which holds as long as the limb joints have z = 0.
    const between = (from: string, to: string, radius: number): BufferGeometry => {
      const [a = [0, 0, 0], b = [0, 0, 0]] = [SPOTS.get(side + from), SPOTS.get(side + to)];
      const [x, y] = [b[0] - a[0], b[1] - a[1]];
      return pill(radius, Math.hypot(x, y))
        .rotateZ(Math.atan2(-x, y))
        .translate((a[0] + b[0]) / 2, (a[1] + b[1]) / 2, 0);
    };
    const at = (joint: string, shape: BufferGeometry) => shape.translate(...(SPOTS.get(side + joint) ?? [0, 0, 0]));
    list.push(
      [`${side}Arm`, at('Arm', ball(0.095)), PAINT],
      [`${side}Arm`, between('Arm', 'ForeArm', 0.05), JOINT],
      [`${side}ForeArm`, between('ForeArm', 'Hand', 0.062), PAINT],
      [`${side}ForeArm`, at('Hand', ball(0.066)), JOINT],
      [`${side}UpLeg`, between('UpLeg', 'Leg', 0.06), JOINT],
      [`${side}Leg`, between('Leg', 'Foot', 0.072), PAINT],
      [`${side}Foot`, box(0.18, 0.1, 0.28, 0.045).translate(0.14 * out, 0.05, 0.05), TRIM],
    );
  }
  return list;
}

/** A robot without head, hands and chest plate: one skin on the usual bones, each of its bodies moved by one of them. */
export function robotBody(): Group {
  const bones = new Map<string, Bone>();
  for (const [name, parent, at] of JOINTS) {
    const bone = new Bone();
    bone.name = name;
    // A bone's position is relative to its parent: LeftLeg gets 0.26 - 0.43 = -0.17 in y. Plain
    // subtraction is enough because no bone is turned here.
    const from = parent ? (SPOTS.get(parent) ?? at) : [0, 0, 0];
    bone.position.set(at[0] - (from[0] ?? 0), at[1] - (from[1] ?? 0), at[2] - (from[2] ?? 0));
    if (parent) bones.get(parent)?.add(bone);
    bones.set(name, bone);
  }
  const order = [...bones.keys()];
  const shapes = bodies().map(([bone, shape, shade]) => {
    // `mergeGeometries` takes shapes that are all indexed or all non-indexed, so any index is
    // dropped.
    const skin = painted(shape.index ? shape.toNonIndexed() : shape, shade);
    const { count } = skin.getAttribute('position');
    const index = order.indexOf(bone);
    skin.setAttribute(
      'skinIndex',
      new Uint16BufferAttribute(Array.from({ length: count }, () => [index, 0, 0, 0]).flat(), 4),
    );
    // Full weight on one bone keeps each piece rigid. Skinning reads four slots per vertex, hence
    // the three zeros.
    return skin.setAttribute(
      'skinWeight',
      new Float32BufferAttribute(Array.from({ length: count }, () => [1, 0, 0, 0]).flat(), 4),
    );
  });
  const mesh = new SkinnedMesh(mergeGeometries(shapes), new MeshStandardMaterial({ vertexColors: true }));
  const model = new Group();
  const hips = bones.get('Hips');
  if (hips) model.add(hips);
  model.add(mesh);
  // The skeleton takes its inverse matrices from the bones' world matrices, so these must be up to
  // date before `bind`. Otherwise the joint offsets would be added to vertices that already
  // include them.
  model.updateMatrixWorld(true);
  mesh.bind(new Skeleton([...bones.values()]));
  return model;
}
