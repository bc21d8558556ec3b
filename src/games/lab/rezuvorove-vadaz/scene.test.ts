/*
 * Checks the scene by what is heard and what is visible, without drawing. open builds a beach on a
 * clock that the tests move by hand, and the sounds and landings are noted in the shared list
 * heard, whose order the tests compare.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { RezuvoroveVadazLogic } from './logic';
import { createBeach } from './scene';
import { crowd } from './scene/layout';
import type { Crab, Hit, Kind } from './state';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));
beforeEach(() => void setStage());

const crab = (id: number, lane: number, step: number, kind: Kind = 1): Crab => ({ id, lane, step, kind, hp: kind });
/**
 * The crab is given as it was before the dart, with the hp it has left: kind 2 with 1 hp left
 * means 1 damage and not removed.
 */
const hit = ({ id, lane, step, kind }: Crab, hp: number): Hit => ({
  id,
  lane,
  step,
  kind,
  hp,
  damage: kind - hp,
  removed: !hp,
});

async function open(crabs: Crab[]) {
  const base = 'src/games/lab/rezuvorove-vadaz/rezuvorove-vadaz-assets/';
  const scene = await createBeach(mount, { base, manual: true, onImpact: note('sound') });
  const players = ['Ann', 'Bob'].map((name) => ({ name, color: '', cpu: null }));
  const state = RezuvoroveVadazLogic.init({ players, opts: {}, seed: 1, rematch: null });
  scene.beach({ ...state, crabs });
  return { scene, state };
}

// The skewer sounds after the second crab's own sound, and the crab that survives is a knock.
// strike answers in milliseconds, here 1780, and advance takes seconds.
it('hits one crab after another, and lands when the last has been hit', async () => {
  const crabs = [crab(1, 0, 1), crab(2, 0, 2), crab(3, 0, 3, 2)];
  const { scene } = await open(crabs);
  const [a, b, c] = crabs as [Crab, Crab, Crab];
  const ms = scene.strike([hit(a, 0), hit(b, 0), hit(c, 1)], 0, note('lands'));
  scene.advance(ms / 1000);
  expect(heard).toEqual(['sound nipped', 'sound nipped', 'sound skewer', 'sound knock', 'lands']);
});

it('shows as many stars as the win has, until the beach is set anew', async () => {
  const { scene, state } = await open([]);
  // Counts the visible sprites of the whole world, so the test compares with the number before the
  // win.
  const stars = () => scene.world.getObjectsByProperty('type', 'Sprite').filter(({ visible }) => visible).length;
  const before = stars();
  scene.celebrate(true, 2);
  scene.advance(2);
  expect(stars() - before).toBe(2);
  scene.beach(state);
  expect(stars()).toBe(before);
});

it('washes everybody whom the wave reaches', async () => {
  const crabs = [crab(1, 0, 4), crab(2, 2, 1, 2)];
  const { scene } = await open(crabs);
  const [a, b] = crabs as [Crab, Crab];
  // The hits are handed over nearest crab first, yet the wave meets the crab at step 4 before the
  // one at step 1.
  scene.advance(scene.bigWave([hit(b, 1), hit(a, 0)]) / 1000);
  expect(heard).toEqual(['sound wave', 'sound nipped', 'sound knock']);
});

it('forgets whatever is in the air when the beach is set', async () => {
  const { scene, state } = await open([crab(1, 0, 1)]);
  scene.strike([hit(crab(1, 0, 1), 0)], 0, note('lands'));
  scene.emergency();
  scene.gull(1, 2);
  // Empties the shared list in place, so that what has sounded up to now doesn't count. The 4
  // seconds below outlast the three moves begun above.
  heard.length = 0;
  scene.beach(state);
  scene.advance(4);
  expect(heard).toEqual([]);
});

it('finds room for a crowd without two crabs in one place', () => {
  for (const step of [0, 1, 2, 3, 4]) {
    // Seven crabs in one lane at one step; the slice below compares each pair once.
    const places = crowd(Array.from({ length: 7 }, () => ({ lane: 1, step })));
    for (const [index, { at, size }] of places.entries()) {
      for (const other of places.slice(index + 1)) expect(at.distanceTo(other.at)).toBeGreaterThan(0.55 * size);
    }
  }
});
