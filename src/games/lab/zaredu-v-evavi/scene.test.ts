// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { mount, setStage } from '../../scene/test-stage';
import { createTug } from './scene';

// The helper is imported inside the factory because vi.mock runs ahead of the imports above.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

let heard: string[] = [];
/**
 * Leaves out an argument that was not given, so a bare call is noted by its name alone.
 */
const note = (name: string) => (what?: unknown) =>
  void heard.push([name, what].filter((part) => part !== undefined).join(' '));

beforeEach(() => {
  heard = [];
  setStage();
});
afterEach(() => void vi.restoreAllMocks());

async function open(smalls = 2, talls = 2) {
  const scene = await createTug(mount, {
    base: 'src/games/lab/zaredu-v-evavi/zaredu-v-evavi-assets/',
    manual: true,
    onHeave: (team, amount, big) => heard.push(`heave ${team} ${amount}${big ? ' big' : ''}`),
    onBump: note('bump'),
    onSquelch: note('squelch'),
    onThud: () => heard.push('thud'),
    onSplash: note('splash'),
    onCheer: note('cheer'),
  });
  const team = (size: number) => range(1, size).map((n) => ({ name: `P${n}` }));
  scene.play({ smalls: team(smalls), talls: team(talls) });
  // Forgets whatever was heard while the teams were being set up.
  heard = [];
  return scene;
}

it('tells how long each moment takes', async () => {
  const scene = await open();
  // Each step adds 90 ms up to an amount of 4; from there on the time stays at 1390.
  expect([1, 2, 3, 4, 9].map((amount) => scene.pull(0, amount, 1))).toEqual([1120, 1210, 1300, 1390, 1390]);
  expect(scene.pull(0, 1, 1, { big: true })).toBe(1550);
  // Player 0 is in front already and player 5 does not exist, so neither takes time.
  expect([scene.setThrower(0, 0), scene.setThrower(0, 1), scene.setThrower(0, 5)]).toEqual([0, 900, 0]);
  expect([1, 1, 2, 0, 0].map((count) => scene.butter(count))).toEqual([1900, 0, 1900, 400, 0]);
  expect([scene.digIn(1), scene.digIn(1), scene.digIn(1, false)]).toEqual([900, 0, 0]);
});

it('calls back once for each moment', async () => {
  const scene = await open();
  scene.pull(1, 3, -3);
  scene.advance(2);
  scene.slip(0);
  scene.butter(1);
  scene.advance(2);
  scene.digIn(0);
  scene.advance(1);
  expect(heard).toEqual(['heave 1 3', 'bump 0', 'squelch 1', 'thud']);
});

it('drops the losers in one by one, the front one first, and cheers once', async () => {
  const scene = await open(1, 3);
  const ms = scene.celebrate(0);
  // A second win answers with the time of the first, even for the other team, and pulls and slips
  // are refused.
  expect([scene.celebrate(1), scene.pull(0, 1, 1), scene.slip(0)]).toEqual([ms, 0, 0]);
  scene.advance(ms / 1000 + 3);
  expect(heard).toEqual(['splash 0', 'splash 1', 'splash 2', 'cheer 0']);
});

it('goes back to a position without a sound, whatever was under way', async () => {
  const scene = await open();
  scene.celebrate(1);
  scene.advance(1);
  heard = [];
  scene.restore({ marker: 4, butter: 2, thrower: [1, 1], dug: [false, true] });
  scene.advance(4);
  // A pull that takes time again shows that the win is really over, since it would answer 0 during
  // one.
  expect([heard, scene.pull(0, 1, 5)]).toEqual([[], 1120]);
});
