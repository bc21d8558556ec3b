/*
 * Plays darts through the complete game on a test bench and checks what reaches the players:
 * calls, HUD, saved progress and the computer's aims. A dart changes the rules' state at once,
 * while settle lets the presentation catch up and returns the texts shown meanwhile. Where an
 * expectation stands, before or after settle, therefore matters.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import game from './game';

const OPTIONS = { roles: 'auto', start: 'fixed', difficulty: 'easy' };

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** A battle in the 2D view, with weak points on 20, 15 and 8. */
async function open(options = {}, keep = memoryStore(), names = ['Ann', 'Bob', 'Cy', 'Dee']) {
  const table = bench(game, { keep });
  table.runner.stage.goFlat();
  table.launch(names, { ...OPTIONS, ...options });
  await table.settle();
  // A function, because each dart replaces the state object and a stored one would go stale.
  return { ...table, state: () => table.now().state };
}

it('tells what each job’s dart has done, and keeps quiet about a bonk that did something else', async () => {
  const { throwDarts, settle } = await open();
  // Ann is the Basher: a treble on a weak point is 2 × 3, doubled to 12.
  throwDarts('T20');
  expect(await settle()).toEqual(['WALLOP! / -12 · T20']);
  throwDarts('S6 S20');
  expect(await settle()).toEqual([
    'BONK / S6 · no damage',
    'WALLOP! / -4 · S20',
    'OOF! / -1 heart · 11 left',
    'Bob to throw / Mender',
  ]);
  // Bob heals the heart just lost, from 11 to 12. The same dart then finds the hearts full, and 20
  // is no longer a weak point, so nothing is left to tell.
  throwDarts('S20');
  expect(await settle()).toEqual(['PATCHED UP / Bob heals 1 heart']);
  throwDarts('S20');
  expect(await settle()).toEqual(['BONK / S20 · no damage']);
});

it('shows hearts and health with their events, and then what to aim at', async () => {
  const { throwDarts, now, settle } = await open();
  throwDarts('T20 MISS MISS');
  // The visit is over for the rules, yet the HUD still shows the opening health of 30 + 4 × 5.
  expect(now().hud).toMatchObject({ readout: { v: 50 }, tiles: [{ v: '12/12' }, { v: '0/3' }] });
  await settle();
  expect(now().hud).toMatchObject({
    who: { name: 'Bob to throw' },
    aim: { text: 'Weak points glow on 4, 3 and 9 · any dart on the board heals 1' },
    readout: { v: 38 },
    tiles: [{ v: '11/12' }, { v: '0/3' }],
  });
});

it('promises in the Last Stand only what still counts there', async () => {
  const { now } = await open();
  const { state, view } = now();
  const shown = state.players.map((_, cur) => game.hud({ ...state, cur, lastStand: true }, view));
  expect(shown.map(({ who, aim }) => [who?.sub, aim?.text.split(' · ')[1]])).toEqual([
    ['LAST STAND · Basher · All your damage is doubled', 'your damage is doubled'],
    ['LAST STAND · Mender', 'only damage counts now'],
    ['LAST STAND · Warden', 'only damage counts now'],
    ['LAST STAND · Lookout', 'only damage counts now'],
  ]);
});

it('opens the next beastie to the group that has won, once, however often the last dart is thrown', async () => {
  const keep = memoryStore();
  const { throwDarts, runner, settle, state } = await open({}, keep);
  // Ann's three trebles leave 50 - 36 = 14. Bob's damage is not doubled, so T4 and the bullseye
  // take 6 each and leave 2.
  throwDarts('T20 T20 T20 T4 BULL');
  expect(state().hp).toBe(2);
  throwDarts('BULL');
  await settle();
  // Taking back the winning dart and throwing it again must not open a second beastie.
  runner.undo();
  throwDarts('BULL');
  await settle();
  expect(keep.getJson('rivezar-udev-trail')).toEqual({
    'ann · bob · cy · dee': { beaten: [true, false, false, false, false], stars: [3, 0, 0, 0, 0] },
  });
  expect(keep.getJson('rivezar-udev-teams')).toMatchObject([{ names: 'Ann, Bob, Cy, Dee', beastie: 0, visits: 2 }]);
  runner.rematch();
  expect(state().beastie).toBe(1);
  // Order, case and a trailing space in the names do not make another group. Ann and Bob alone are
  // a new one, so their wish for beastie 4 ends at 0.
  expect((await open({}, keep, ['dee ', 'CY', 'Bob', 'Ann'])).state().beastie).toBe(1);
  expect((await open({ beastie: 4 }, keep, ['Ann', 'Bob'])).state().beastie).toBe(0);
});

it('sends a Warden’s computer to the bull until it holds three blocks, and all others where it hurts', async () => {
  const { state, runner, throwDarts } = await open();
  const aims = [runner.turn()?.aim];
  // Six misses end two visits and bring up the Warden. The first weak point has moved 2 × 3 places
  // by then, from 20 to 10.
  throwDarts('MISS MISS MISS MISS MISS MISS');
  aims.push(runner.turn()?.aim, game.cpu({ ...state(), blocks: [2, 2, 2] })?.aim);
  expect(aims).toEqual([
    { segment: 20, multiplier: 3 },
    { segment: 25, multiplier: 2 },
    { segment: 10, multiplier: 3 },
  ]);
});
