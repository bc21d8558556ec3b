/*
 * Runs the scene with its drawing taken out and its time moved by hand, and checks two things: the
 * milliseconds that a show returns and the callbacks heard along the way. The callbacks write into
 * one list, which is emptied before each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mount, setStage } from '../../scene/test-stage';
import { createVivizaz } from './scene';

// Vitest lifts this call above the imports, so the scene gets the altered three as well.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

let heard: string[] = [];

beforeEach(() => {
  heard = [];
  setStage();
});
afterEach(() => void vi.restoreAllMocks());

/**
 * With manual set, the tests move time through advance. A wrong base makes the models fail to
 * load.
 */
const open = (base = 'src/games/lab/vivizaz/vivizaz-assets/') =>
  createVivizaz(mount, {
    base,
    manual: true,
    onApproach: () => heard.push('approach'),
    onHeadStart: (pip, pips) => heard.push(`${pip}/${pips}`),
    onBlast: () => heard.push('blast'),
    onStillChamp: () => heard.push('still'),
    onNewChampion: () => heard.push('new'),
    onCrown: () => heard.push('crown'),
    onVivizaz: (door) => heard.push(door),
    onYell: () => heard.push('yell'),
  });

it('walks a Challenger in, and lights a pip for every five points of the head start', async () => {
  const scene = await open();
  const entrance = scene.startDuel('title');
  // A precision of -1 allows a difference of just under 5 ms.
  expect(entrance).toBeCloseTo(3912.5, -1);
  scene.advance(entrance / 1000);
  // 40 points make 8 pips of 0.22 s, and 0.6 s follow: 2.36 s. No points take no time.
  expect([scene.headStart(0), scene.headStart(40)]).toEqual([0, 2360]);
  scene.advance(1.5);
  // The approach, and the pips at 0 s to 1.32 s. The eighth is due at 1.54 s, so it is heard after
  // the next tenth.
  expect(heard).toHaveLength(1 + 7);
  scene.advance(0.1);
  expect(heard.at(-1)).toBe('7/8');
});

// The airlock takes 6.43 s and the end 1.6 s. A defence puts 2.2 s before them, about 10.2 s
// together; a new Champion 3.2 s, about 11.2 s.
it.each([
  ['title', 0, 10.2, 'still open yell close'],
  ['title', 1, 11.2, 'new crown open yell close'],
  ['vacant', 0, 11.2, 'new crown open yell close'],
] as const)('for a %s title won by side %i shows %f s of: %s', async (mode, winner, seconds, calls) => {
  const scene = await open();
  const setting = { scores: [20, 5] as [number, number], thrower: winner, decompression: true, headStart: 5 };
  scene.setDuel({ mode, ...setting });
  const show = scene.result(winner) / 1000;
  expect(show).toBeCloseTo(seconds, 1);
  scene.advance(show);
  expect(heard.join(' ')).toBe(calls);
});

// setDuel and lobby must each drop the steps that result had put on the clock, so twelve seconds
// later the list is still empty.
it('leaves nothing of an undone dart or a skipped show to be heard', async () => {
  const scene = await open();
  const standing = { mode: 'title', scores: [0, 5], thrower: 1, decompression: false, headStart: 5 } as const;
  scene.setDuel({ ...standing, scores: [0, 5] });
  expect(scene.dart(1, 50, 'bull')).toBe(1700);
  scene.result(0);
  scene.setDuel({ ...standing, scores: [0, 5] });
  heard = [];
  scene.advance(12);
  scene.result(1);
  scene.lobby({ vacant: false });
  scene.advance(12);
  expect(heard).toEqual([]);
});

// With nobody on stage the lengths must still be usable: no walk leaves 1900 ms, a dart shows for
// 0 ms, and a result without a loser skips the airlock, 3.2 s and 1.6 s.
it('goes on without any of its models', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const scene = await open('nowhere/');
  scene.lobby({ vacant: false });
  expect(scene.startDuel('vacant')).toBe(1900);
  expect([scene.setThrower(0), scene.dart(0, 60, 'treble')]).toEqual([600, 0]);
  expect([scene.result(0), scene.celebrate({ name: '', wins: 5 })]).toEqual([4800, 7600]);
  scene.advance(9);
});
