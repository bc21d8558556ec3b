/*
 * Checks the character builder and the poser against a real soldier model by measuring where bones
 * and skin end up in the world. Most cases build a fresh character from the shared model, pose it
 * once through a helper, and compare joint positions or the directions between joints with values
 * worked out from the planned angles. Cases that need a different skeleton change a clone, so the
 * shared model stays as it was loaded.
 */
import { Box3, Group, type Object3D, Vector3 } from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { describe, expect, it, vi } from 'vitest';
import { heading } from '../easing';
import { readModel, SOLDIER } from '../test-models';
import { buildRigCharacter, tryRigCharacter } from './builder';
import type { RigCharacter, Stance } from './character';
import { poseRigCharacter } from './poser';

const model = await readModel(SOLDIER);
/** This yaw leaves the root unturned, so that the world's frame is the character's own. */
const UNTURNED = -Math.PI / 2;

/**
 * Dancing is off and the seed fixed, so that a case sees just the motion it asks for. The stance
 * is assigned last and can override these defaults, the yaw included.
 */
function posed(stance: Partial<Stance>, time = 0, source = model): RigCharacter {
  const character = Object.assign(buildRigCharacter(source, 0), { dance: false, seed: 1, yaw: UNTURNED }, stance);
  poseRigCharacter(character, time);
  return character;
}

/**
 * The skeleton-aware clone binds the copied mesh to the copied bones. An ordinary clone would
 * leave the skin following the bones of the shared model.
 */
function altered(change: (copy: Object3D) => void): Object3D {
  const copy = clone(model);
  change(copy);
  return copy;
}

/**
 * `getWorldPosition` brings the parents' matrices up to date first, so joints can be read straight
 * after posing, without a render.
 */
function at({ bones }: RigCharacter, name: string): Vector3 {
  const bone = bones.get(name);
  if (!bone) throw new Error(`No bone ${name}`);
  return bone.getWorldPosition(new Vector3());
}

/**
 * The precise box runs each vertex through its bones, which reads their world matrices. Those have
 * to be refreshed from the root down or the box would show an earlier pose.
 */
function skin({ root, mesh }: RigCharacter): Box3 {
  root.updateMatrixWorld(true);
  return new Box3().setFromObject(mesh, true);
}

const way = (character: RigCharacter, from: string, to: string) =>
  at(character, to).sub(at(character, from)).normalize();
/**
 * The tolerance is half of ten to the minus `digits`, and fractions are allowed: 3 gives 0.0005,
 * 1.6 about 0.013, 1 gives 0.05 and 0.8 about 0.08.
 */
const near = (values: Iterable<number>, digits = 3) => [...values].map((value) => expect.closeTo(value, digits));
const joints = (character: RigCharacter, names = [...character.bones.keys()]) =>
  names.flatMap((name) => at(character, name).toArray());
/**
 * Renames the bone and leaves it in place: lookups by its name fail while its children stay
 * attached.
 */
const without = (name: string) => altered((copy) => Object.assign(copy.getObjectByName(name) ?? {}, { name: 'other' }));

describe('the builder', () => {
  it.each([
    [0, 1.74],
    [2, 1.86],
    [5, 1.8],
    [7, 1.66],
  ])('stands person %i on the ground, %f tall, wherever the model lies', (index, height) => {
    // The copy is moved off the origin, so the feet reach 0 and the hips the centre only if the
    // builder cancels the model's own offset.
    const character = buildRigCharacter(
      altered((copy) => copy.position.set(3, -2, 1)),
      index,
    );
    expect(character).toMatchObject({ dance: true, b: 0, yaw: 0 });
    poseRigCharacter(Object.assign(character, { dance: false }), 0);
    const { min, max } = skin(character);
    const hips = at(character, 'Hips');
    expect([min.y, max.y, hips.x, hips.z]).toEqual(near([0, height, 0, 0], 1.6));
  });

  it('tables the top at every bend, also for a later person of another height', () => {
    // Building someone of another height first would expose table values carried over from one
    // person to the next.
    buildRigCharacter(model, 1);
    const character = Object.assign(buildRigCharacter(model, 2), { dance: false });
    expect(character.table).toHaveLength(26);
    // Each entry pairs a bend with the height of the skin's top at that bend. Posing again at the
    // same bend has to reproduce it, and the last entry, a bend of 1, has to equal `minTop`.
    for (const [b, top] of character.table) {
      poseRigCharacter(Object.assign(character, { b }), 0);
      expect(skin(character).max.y).toBeCloseTo(top);
    }
    expect(character.table.at(-1)).toEqual([1, character.minTop]);
    expect(character.minTop).toBeLessThan(1.86 / 2);
  });

  it('gives each person bones of their own', () => {
    const still = posed({});
    const before = skin(still);
    // Seats a second character from the same source. Were the bones shared, the first one's skin
    // would move too.
    posed({ sit: 1 });
    expect(skin(still)).toEqual(before);
  });

  it('refuses a model without a skin or a measured bone; a guarded scene goes on', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    expect(() => buildRigCharacter(new Group(), 0)).toThrow('skinned mesh');
    for (const name of ['Hips', 'Spine', 'LeftFoot', 'RightForeArm']) {
      expect(() => buildRigCharacter(without(name), 0)).toThrow(name);
    }
    expect(tryRigCharacter(new Group(), 0)).toBeUndefined();
    // One warning in total: the direct builds above throw without logging, and just the guarded
    // one reports.
    expect(warn).toHaveBeenCalledOnce();
    warn.mockRestore();
  });
});

describe('the poser', () => {
  it('stands still at rest, and dances out of step with others', () => {
    // At rest no angle depends on time, so 0 and 7 seconds agree. The dance swings with both time
    // and seed, hence the two unequal pairs.
    expect(joints(posed({}, 7))).toEqual(near(joints(posed({}, 0))));
    expect(joints(posed({ dance: true }, 7))).not.toEqual(near(joints(posed({ dance: true }, 0))));
    expect(joints(posed({ dance: true, seed: 2 }))).not.toEqual(near(joints(posed({ dance: true }))));
  });

  it('keeps nothing of the pose before', () => {
    const character = posed({ b: 0.7, golf: 1, flailT: 1, moving: true }, 3);
    // The same character goes from a busy stance back to rest and must match a newly built one,
    // which fails if a joint keeps an earlier turn.
    poseRigCharacter(Object.assign(character, { b: 0, golf: null, flailT: 0, moving: false }), 0);
    expect(joints(character)).toEqual(near(joints(posed({}))));
  });

  // The numbers are the raise, swing and elbow planned for the left arm at time 0, where the
  // time-driven sine terms for side 0 vanish. Walking at a phase of π/2 gives a swing of −0.6 ·
  // sin(π/2) = −0.6. The rows named "over" pin which stance wins when several apply.
  it.each<[string, Partial<Stance>, raise: number, swing: number, elbow: number]>([
    ['rest', {}, 0.2, 0, 0.22],
    ['sitting', { sit: 1 }, 0.35, 0.7, 0.5],
    ['a deep bend', { b: 1 }, 1.5, 0.15, 0.35],
    ['an act', { act: 'catch' }, 0.25, 1.35, 0.5],
    ['an act that nobody knows', { act: 'juggle', seed: 0 }, 0.2, 0, 0.26],
    ['walking over an act', { act: 'catch', moving: true, phase: Math.PI / 2 }, 0.2, -0.6, 0.45],
    ['cheering over an act and a swing', { act: 'catch', golf: 1, cheerT: 1 }, 2.75, 0.1, 0.2],
    ['flailing over an act', { act: 'catch', flailT: 1 }, 2.3, 0, 0.6],
  ])('holds the left arm for %s', (_, stance, raise, swing, elbow) => {
    const character = posed(stance);
    const upper = way(character, 'LeftArm', 'LeftForeArm');
    const chest = character.rig.joints.get('Spine')?.D;
    // Rebuilds the direction that `Arm.set` makes, by raising sideways and then turning forward
    // about x. Arms are planned in the chest's frame, so the chest's turn is applied before
    // comparing; a missing chest joint yields an empty list, which fails.
    const wanted = new Vector3(Math.sin(raise), -Math.cos(raise), 0).applyAxisAngle(new Vector3(1, 0, 0), -swing);
    expect(upper.toArray()).toEqual(near(chest ? wanted.applyQuaternion(chest) : []));
    expect(upper.angleTo(way(character, 'LeftForeArm', 'LeftHand'))).toBeCloseTo(elbow);
  });

  it('bends elbows forward, the same on both sides', () => {
    const character = posed({});
    const { x, y, z } = at(character, 'LeftHand');
    expect(z).toBeGreaterThan(at(character, 'LeftForeArm').z + 0.02);
    expect(at(character, 'RightHand').toArray()).toEqual(near([-x, y, z]));
  });

  it('rolls both bent forearms towards the other side', () => {
    const character = posed({ seed: 0 });
    // Poses a second time with a variant: arms hanging, elbows at a right angle and rolled a
    // quarter turn, so the left forearm should point along −x and the right along +x.
    poseRigCharacter(character, 0, ({ arms }) => {
      for (const arm of arms) arm.set(0, 0, Math.PI / 2, Math.PI / 2);
    });
    const [left, right] = ['Left', 'Right'].map((side) => way(character, `${side}ForeArm`, `${side}Hand`).x);
    expect([left, right]).toEqual(near([-1, 1], 1));
  });

  it('circles the bowling arm back, up and over, and brings the hands together on a club', () => {
    const bowling = (bowl: number) => way(posed({ act: 'bowl', bowl, seed: 0 }), 'RightArm', 'RightForeArm');
    // A full bowl runs from 0 to 1, so quarters should point down, back, up and forward. Seed 0 at
    // time 0 removes the body's sway from the measurement.
    expect([bowling(0).y, bowling(0.25).z, bowling(0.5).y, bowling(0.75).z]).toEqual(near([-1, -1, 1, 1], 1));
    const apart = (character: RigCharacter) => at(character, 'LeftHand').distanceTo(at(character, 'RightHand'));
    expect(apart(posed({ golf: 0 }))).toBeLessThan(apart(posed({})) / 3);
  });

  it.each([0.3, 0.6])('keeps the feet near where they stood under a bend of %f', (b) => {
    const [bent, upright] = [posed({ b }), posed({})];
    expect(at(bent, 'Head').z).toBeLessThan(at(bent, 'Hips').z);
    expect(way(bent, 'LeftFoot', 'LeftLeg').z).toBeGreaterThan(0.3);
    const { y, z } = at(upright, 'LeftFoot');
    // Only height and depth are compared, because bending also splays the legs and moves the feet
    // sideways.
    expect(at(bent, 'LeftFoot').toArray().slice(1)).toEqual(near([y, z], 1));
  });

  it('sits with level thighs and falls on its back', () => {
    const seated = posed({ sit: 1 });
    // When fully seated the leg lengths drop out of the hip height, leaving the fixed 0.2 plus
    // `hipUp`.
    expect(at(seated, 'Hips').y).toBeCloseTo(0.2 + seated.rig.hipUp);
    expect(way(seated, 'LeftUpLeg', 'LeftLeg').z).toBeGreaterThan(0.99);
    expect(way(seated, 'LeftLeg', 'LeftFoot').y).toBeLessThan(-0.99);
    const tall = at(posed({}), 'Head').y;
    // A full fall tips the body back by 1.45 radians and lifts it by 0.16, so the standing head
    // height splits into its cosine upwards and its sine backwards.
    expect(at(posed({ fall: 1 }), 'Head').toArray()).toEqual(
      near([0, 0.16 + tall * Math.cos(1.45), -tall * Math.sin(1.45)]),
    );
  });

  it('walks with its legs half a cycle apart', () => {
    const foot = (name: string, phase: number) => at(posed({ moving: true, phase }), name);
    const { x, y, z } = foot('LeftFoot', 1);
    expect(z).toBeGreaterThan(0.1);
    // The right leg adds π to the phase, so adding another π here gives it the same sine as the
    // left leg at 1, mirrored in x.
    expect(foot('RightFoot', 1 + Math.PI).toArray()).toEqual(near([-x, y, z]));
  });

  it('faces its heading from where it stands', () => {
    const character = posed({ x: 4, z: -2, yaw: heading(3, 4) });
    const [hips, toes] = [at(character, 'Hips'), way(character, 'LeftFoot', 'LeftToeBase').setY(0).normalize()];
    // The heading (3, 4) has length 5, which gives the direction (0.6, 0.8). The toes' slope is
    // flattened out first.
    expect([hips.x, hips.z, toes.x, toes.z]).toEqual(near([4, -2, 0.6, 0.8], 0.8));
  });

  it('gives the same pose to a skeleton whose bones rest at other angles, or that lacks one', () => {
    const twisted = altered((copy) => {
      for (const [index, bone] of copy.getObjectsByProperty('isBone', true).entries()) {
        const children = [...bone.children];
        // Children are parked on the root while their bone turns, then attached again. Both moves
        // keep world transforms, so the joints stay where they were and only the bones' rest axes
        // change. The list is copied because `attach` removes entries from it.
        for (const child of children) copy.attach(child);
        bone.rotation.set(index, 2 * index, 0.5);
        for (const child of children) bone.attach(child);
      }
    });
    const stance = { b: 0.4, act: 'wave' };
    const limbs = (character: RigCharacter) =>
      ['LeftHand', 'RightHand', 'Head', 'LeftToeBase'].flatMap((name) => way(character, 'Hips', name).toArray());
    const usual = near(limbs(posed(stance)));
    expect(limbs(posed(stance, 0, twisted))).toEqual(usual);
    // With the shoulder's name gone `turnBone` skips it, and the bone goes with its parent, so the
    // arm below must still come out the same.
    expect(limbs(posed(stance, 0, without('LeftShoulder')))).toEqual(usual);
  });
});
