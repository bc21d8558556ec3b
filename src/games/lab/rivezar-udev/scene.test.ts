/*
 * Plays the scene without drawing it and checks what it announces, how long it says a moment lasts
 * and how many plasters show. Each test opens a battle of its own, calls the scene's methods and
 * moves time on with advance. The impacts gather in heard, which is emptied before every test.
 */
import { type InstancedMesh, Matrix4, Vector3 } from 'three';
import { beforeEach, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { mount, setStage } from '../../scene/test-stage';
import { RivezarUdevLogic } from './logic';
import { createBeastie } from './scene';
import type { Impact } from './sounds';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

let heard: string[] = [];
beforeEach(() => {
  setStage();
  heard = [];
});

/**
 * An impact becomes one line, its kind and then its other values in the order the scene wrote
 * them: a wallop with damage 4 and crit true is heard as 'wallop 4 true'.
 */
async function open(players = 4) {
  const base = 'src/games/lab/rivezar-udev/rivezar-udev-assets/';
  const onImpact = ({ kind, ...rest }: Impact) => void heard.push([kind, ...Object.values(rest)].join(' '));
  const scene = await createBeastie(mount, { base, manual: true, onImpact });
  const names = Array.from({ length: players }, (_, seat) => ({ name: `P${seat}`, color: '#fff', cpu: null }));
  const state = RivezarUdevLogic.init({ players: names, opts: { roles: 'auto' }, seed: 3, rematch: null });
  scene.battle(state);
  return { scene, state };
}

// The second run starts 0.8 s into the first, away from home, so it takes 340 ms less. Two seconds
// later the full 1400 is back.
it('runs at the beastie, and again without going home in between', async () => {
  const { scene } = await open();
  expect(scene.bash(0, 4, true, null)).toBe(1400);
  scene.advance(0.8);
  expect(scene.bash(0, 0, false, null)).toBe(1060);
  scene.advance(2);
  expect(heard).toEqual(['wallop 4 true', 'bonk']);
  expect(scene.bash(0, 1, false, null)).toBe(1400);
});

// A flop tells the damage left after the block, 3 - 1 = 2 in the third row. lands comes before the
// impacts, and not at all from a stunned beastie.
it.each([
  [{ damage: 2 }, ['flop 2'], 2600],
  [{ damage: 2, blocked: 2 }, ['clang'], 2600],
  [{ damage: 3, blocked: 1 }, ['clang', 'flop 2'], 2600],
  [{ damage: 3, blocked: 3, belch: true }, ['clang', 'belch 0'], 3000],
  [{ stunned: true }, [], 1300],
])('answers %j with %j', async (blow, impacts, ms) => {
  const { scene } = await open(8);
  const lands = vi.fn(() => void heard.push('lands'));
  expect(scene.beastieTurn(blow, lands)).toBe(ms);
  scene.advance(4);
  expect(heard).toEqual(impacts.length ? ['lands', ...impacts] : []);
});

it('puts a plaster on every sore spot, and on the beastie where it hurts', async () => {
  const { scene, state } = await open();
  const plasters = () => {
    const found = scene.world.getObjectByName('plasters') as InstancedMesh;
    const size = new Vector3();
    const at = new Matrix4();
    return range(0, found.count - 1).filter((index) => {
      found.getMatrixAt(index, at);
      return size.setFromMatrixScale(at).x > 0.1;
    }).length;
  };
  scene.setSpots(state, [20, 4], [3, 7]);
  scene.advance(1);
  expect(plasters()).toBe(6);
  scene.setSpots(state, [], []);
  scene.advance(1);
  expect(plasters()).toBe(0);
});

it('celebrates star by star, and burps after a win of its own', async () => {
  const { scene, state } = await open();
  scene.celebrate(2);
  scene.advance(6);
  expect(heard).toEqual(['deflate', 'cheer', 'star', 'star']);
  scene.battle(state);
  scene.lose();
  scene.advance(6);
  expect(heard.slice(4)).toEqual(['sit', 'burp']);
});

// At 0.3 s all three moments are under way and none has been heard yet, so any sound after the new
// battle would be a leftover.
it('lets nothing of an undone moment come after', async () => {
  const { scene, state } = await open();
  scene.bash(1, 4, false, 20);
  scene.beastieTurn({ damage: 1 });
  scene.mend(0, 1);
  scene.advance(0.3);
  scene.battle(state);
  scene.advance(4);
  expect(heard).toEqual([]);
});
