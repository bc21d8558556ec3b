/*
 * Plays single moments of the kitchen on a test stage and checks how long each says it takes and
 * what is heard, in order. open lays the lobby, so the expected numbers rest on its stock.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createKitchen } from './scene';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());

/** The lobby's kitchen, with six in the crate and four on the shelf. */
async function open() {
  const base = 'src/games/lab/razivoz-odiraz/razivoz-odiraz-assets/';
  const scene = await createKitchen(mount, { base, manual: true, onImpact: note('') });
  scene.lobby();
  return { scene, lands: note('lands') };
}

type Opened = Awaited<ReturnType<typeof open>>;

// Columns: title, call, milliseconds returned, sounds heard. chop(3, 8) on six held gives 700 +
// 260 * 3 = 1480, and the third piece falls beside the crate yet still sounds.
it.each<[string, (opened: Opened) => number, number, string]>([
  ['what fits and what does not', ({ scene, lands }) => scene.chop(3, 8, lands), 1480, 'chop chop chop lands'],
  ['a plain cook', ({ scene, lands }) => scene.cook(5, 5, false, lands), 1580, 'sizzle lands'],
  ['a treble', ({ scene, lands }) => scene.cook(4, 6, true, lands), 1960, 'flambe lands'],
  ['a clean serve', ({ scene, lands }) => scene.serve(11, 'clean', 3, lands), 1900, 'served lands'],
  ['a wobbly one', ({ scene, lands }) => scene.serve(11, 'wobbly', 2, lands), 2300, 'splat wobbled lands'],
  ['a dropped one', ({ scene, lands }) => scene.serve(11, 'dropped', 0, lands), 2400, 'smash drop lands'],
  ['the dog', ({ scene, lands }) => scene.dogHadIt(5, lands), 1900, 'lands woof'],
  ['a dog with nothing to take', ({ scene }) => scene.dogHadIt(6), 1900, ''],
])('shows %s', async (_, moment, ms, told) => {
  const opened = await open();
  expect(moment(opened)).toBe(ms);
  // Runs just as long as the scene promised, so a sound that comes later than its moment fails the
  // test.
  opened.scene.advance(ms / 1000);
  expect(heard.map((line) => line.trim()).join(' ')).toBe(told);
});

it('lets nothing of an undone moment come after', async () => {
  const { scene, lands } = await open();
  scene.chop(3, 9, lands);
  scene.serve(11, 'wobbly', 2, lands);
  scene.dogHadIt(5, lands);
  scene.advance(0.3);
  // Drops what was rightly heard in the first 0.3 s; what counts is that lobby clears the rest.
  heard.length = 0;
  scene.lobby();
  scene.advance(4);
  expect(heard).toEqual([]);
});
