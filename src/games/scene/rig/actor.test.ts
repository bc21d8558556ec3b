/*
 * Plays actors at 60 steps a second and checks where they stand, how they turn and what their
 * hands reach. The model is loaded once, and each `actor()` call builds its own character from it.
 * `play` advances an actor, after which `boneAt` refreshes the world matrices and reads where a
 * bone is.
 */
import { Object3D, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { readModel, SOLDIER } from '../test-models';
import { Actor } from './actor';
import { buildRigCharacter } from './builder';
import { hold, mountOn, reach } from './hands';

const model = await readModel(SOLDIER);
const actor = (size = 1) => new Actor(buildRigCharacter(model, 0), size);
const near = (point: Vector3) => point.toArray().map((value) => expect.closeTo(value, 2));

function play(one: Actor, seconds: number): void {
  // The small allowance stops rounding in the summed sixtieths from adding a step: 0.5 s is 30
  // steps.
  for (let t = 0; t < seconds - 1e-6; t += 1 / 60) one.update(1 / 60, t);
}

/**
 * A missing bone gives the origin instead of an error.
 */
const boneAt = (one: Actor, name: string) => {
  one.updateWorldMatrix(true, true);
  return one.character.bones.get(name)?.getWorldPosition(new Vector3()) ?? new Vector3();
};

describe('an actor', () => {
  it('acts out its moves in order, and faces the way it goes', () => {
    const one = actor();
    const log: string[] = [];
    one.walk(new Vector3(0, 0, 2), { seconds: 1 }).call(() => log.push('there'));
    one.leap(new Vector3(3, 1, 2), { seconds: 1, height: 2, spin: 2 * Math.PI }).call(() => log.push('landed'));
    play(one, 0.5);
    expect([one.character.moving, one.position.z]).toEqual([true, expect.closeTo(1, 1)]);
    // Yaw 0 faces +x, so walking towards +z means a quarter turn to -π/2.
    expect(one.character.yaw).toBeCloseTo(-Math.PI / 2, 1);
    play(one, 1);
    expect([one.airborne, log, one.position.y > 2]).toEqual([true, ['there'], true]);
    play(one, 0.6);
    // The full turn of 2π is wrapped on landing, and a remainder under 0.01 is set to 0, hence the
    // exact tilt.
    expect([one.airborne, one.tilt, one.busy, log]).toEqual([false, 0, false, ['there', 'landed']]);
    expect(one.position.toArray()).toEqual([3, 1, 2]);
  });

  it('goes round a corner at one pace', () => {
    const one = actor();
    // The legs are 3 and 1 long, so 2 s means 2 units a second: after 1 s the actor is at z = 2,
    // still short of the corner.
    one.follow([new Vector3(0, 0, 3), new Vector3(1, 0, 3)], { seconds: 2 });
    play(one, 1);
    expect(one.position.toArray()).toEqual([0, 0, expect.closeTo(2, 1)]);
    play(one, 1.1);
    expect([one.position.toArray(), one.busy]).toEqual([[1, 0, 3], false]);
  });

  it('leaves nothing of a move that is dropped in mid-air', () => {
    const one = actor();
    // Starts a fall as well, so that `stand` has a half-eased value to clear besides the flight,
    // spin and flailing.
    one.character.fallT = 1;
    one.leap(new Vector3(3, 0, 0), { seconds: 1, height: 2, spin: 6, flails: true });
    play(one, 0.5);
    one.stand(new Vector3(1, 0, 1), 0);
    play(one, 0.1);
    expect([one.airborne, one.tilt, one.busy, one.character.fall, one.character.flailT]).toEqual([
      false,
      0,
      false,
      0,
      0,
    ]);
    expect(one.position.toArray()).toEqual([1, 0, 1]);
  });

  it('goes back to its standing act after a timed one', () => {
    // An act without a time also becomes the one to return to, so "clap" is remembered while
    // "wave" runs its 0.5 s.
    const one = actor().act('clap').act('wave', 0.5);
    play(one, 0.4);
    expect(one.character.act).toBe('wave');
    play(one, 0.2);
    expect(one.character.act).toBe('clap');
  });
});

describe('hands', () => {
  it.each([0, 1] as const)(
    'reach a point with hand %i wherever the character stands, and stretch towards a far one',
    (side) => {
      const one = actor(1.4);
      // Size, place and yaw all differ from the defaults, so mixing up world and character frames
      // would make the hand miss.
      one.stand(new Vector3(4, 1, -2), 0.7);
      play(one, 0.1);
      const hand = `${side ? 'Right' : 'Left'}Hand`;
      // The offset is about 0.44 long, or 0.31 in the character's own size, which is within the
      // arm's reach.
      const target = boneAt(one, `${side ? 'Right' : 'Left'}Arm`).add(new Vector3(0.3, 0.2, 0.25));
      reach(one.character, side, target);
      expect(boneAt(one, hand).toArray()).toEqual(near(target));
      const far = new Vector3(30, 0, 0);
      const before = boneAt(one, hand).distanceTo(far);
      reach(one.character, side, far);
      expect(boneAt(one, hand).distanceTo(far)).toBeLessThan(before);
    },
  );

  it('carry things at their own size', () => {
    const one = actor(2);
    const [hat, bag] = [new Object3D(), new Object3D()];
    mountOn(one.character, 'Head').add(hat);
    hold(one.character, 0, bag);
    play(one, 0.1);
    boneAt(one, 'Head');
    // The hat keeps the actor's size of 2 but none of the scaling inside the model.
    expect(hat.getWorldScale(new Vector3()).toArray()).toEqual(near(new Vector3(2, 2, 2)));
    expect(bag.getWorldPosition(new Vector3()).distanceTo(boneAt(one, 'LeftHand'))).toBeCloseTo(0.18, 1);
  });
});
