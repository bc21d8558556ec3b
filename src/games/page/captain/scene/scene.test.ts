/*
 * Runs the sea without drawing it and checks which boats stay in sight while balls, an undo, the
 * Kraken and a win play out. A test opens a scene, sends darts through the game's logic and hands
 * the resulting events and states to the scene. Time is moved on by hand with advance, so the
 * checks can fall between a throw and its effect.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { readDart } from '../../../../common/dart-reader';
import { mulberry32 } from '../../../../common/random';
import { mount, setStage } from '../../../scene/test-stage';
import { placeFleets } from '../fleet';
import { begin, play } from '../logic';
import { PAGE } from '../page';
import type { State } from '../state';
import { createSea, type SeaScene } from '.';
import { Vessel } from './vessel';

vi.mock('three', async (original) => (await import('../../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

/**
 * A boat on the whole wedge or on the inner single is hit with a plain single, so both get the
 * prefix S.
 */
const ROW = { ALL: 'S', T: 'T', D: 'D', IS: 'S' };

async function open(base = 'src/games/page/captain/captain-assets/') {
  const scene = await createSea(mount, { base, manual: true });
  let state = begin(['Ann', 'Bob'], placeFleets(mulberry32(4)), 0).state;
  scene.show(state);
  const throwAt = (raw: string): State => {
    const dart = readDart(raw, PAGE.dialect);
    if (!dart) throw new Error(raw);
    const step = play(state, dart, { random: () => 0, friendlyFire: true });
    state = step.state;
    // Events go before the state: a ball already counted as incoming keeps show from revealing its
    // hit too early.
    for (const event of step.events ?? []) scene.play(event, state);
    scene.show(state);
    // The logic takes a pending next step at once, but the scene sees its state only with the
    // following throw.
    state = step.next?.step().state ?? state;
    return state;
  };
  return { scene, start: state, throwAt };
}

const inSight = ({ world }: SeaScene): number =>
  world.children.filter((child) => child instanceof Vessel && child.visible).length;

const bedOf = ({ ships }: State, type: string): string => {
  // Seat 0 is falsy, so this finds a boat of seat 1.
  const boat = ships.find((one) => one.type === type && one.owner);
  return boat ? `${ROW[boat.ring]}${boat.nums[0]}` : '';
};

it('sinks a boat only once the ball has landed, and an undo brings it back for good', async () => {
  const { scene, start, throwAt } = await open();
  throwAt(bedOf(start, 'rowboat'));
  scene.advance(0.7);
  const vessel = scene.world.children.find((child) => child instanceof Vessel && child.owner && child.incoming);
  expect(vessel).toMatchObject({ sunk: false });
  scene.advance(0.3);
  expect(vessel).toMatchObject({ sunk: true });
  // Longer than the 5 s a shot boat takes to go down, after which it turns invisible and the count
  // drops from 14 to 13.
  scene.advance(6);
  expect(inSight(scene)).toBe(13);
  scene.show(start);
  scene.advance(0.1);
  expect(inSight(scene)).toBe(14);
  throwAt(bedOf(start, 'rowboat'));
  scene.show(start);
  scene.advance(7);
  expect(inSight(scene)).toBe(14);
});

it('leaves the boats to the Kraken until it has them, with or without its models', async () => {
  const { scene, throwAt } = await open('nowhere/');
  for (let dart = 0; dart < 24; dart++) throwAt('MISS');
  // The state has already lost two boats here, yet all 14 must show until the Kraken has them.
  scene.advance(1.5);
  expect(inSight(scene)).toBe(14);
  scene.advance(3);
  expect(inSight(scene)).toBe(12);
});

it('with less motion asked for, plays the Kraken and the end to their last moment', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  const { scene, start, throwAt } = await open();
  for (let dart = 0; dart < 24; dart++) throwAt('MISS');
  scene.advance(9);
  expect([scene.cast.kraken.awake, inSight(scene)]).toEqual([false, 12]);
  throwAt(bedOf(start, 'rowboat'));
  scene.advance(9);
  expect(inSight(scene)).toBe(11);
  const { ships } = start;
  scene.play({ type: 'won', by: 0 }, start);
  scene.show({ ...start, ships, phase: 'over', winner: 0 });
  scene.advance(9);
  expect(scene.sights.ship).toBe(scene.cast.galleons[0]);
});
