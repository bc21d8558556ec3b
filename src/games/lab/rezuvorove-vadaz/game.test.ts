/*
 * Plays whole games in the flat view on a test bench, with fake timers and storage in memory.
 * Darts change the state at once, while banners and figures follow as `settle` lets the events
 * play out, and the tests check both sides of that gap.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import { aimOf } from './aim';
import game from './game';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** A game in the 2D view, with a Nipper in lane C, and a Hermit and a Nipper in lane D. */
async function open(options = {}, keep = memoryStore()) {
  const table = bench(game, { keep });
  const { runner, banners, settle, now } = table;
  runner.stage.goFlat();
  // The fixed `crabSeed` gives the same opening crabs each time, which the darts below rely on.
  table.launch(['Ann', 'Bob'], { crabSeed: 5, ...options });
  const opening = [...banners, ...(await settle())];
  const state = () => now().state;
  // Throws at what the computer would aim at until the game is over.
  const winIt = async () => {
    while (!state().over) runner.intake.take(aimOf(state()));
    return settle();
  };
  return { ...table, opening, state, winIt };
}

// T11 deals 3 in lane D, enough for the Hermit's 2 and the Nipper's 1. S20 finds lane A clear and
// builds there.
it('names the beach, then what every dart and every crab does', async () => {
  const { opening, throwDarts, settle } = await open();
  expect(opening).toEqual(['PEBBLE BAY / 20 visits · 5 flags · The plain rules.']);
  throwDarts('T11 S20 S3');
  expect(await settle()).toEqual([
    'SKEWER! / 2 crabs with one dart · T11',
    'SANDBAG / Lane A now has 1 · S20',
    'NIPPED! / Nipper gone · S3',
    'NEW CRABS / 2 crabs out of the surf',
    'Bob to throw / Visit 2 of 20',
  ]);
  throwDarts('25');
  expect(await settle()).toEqual(['SKEWER! / 2 crabs with one beach ball · 25']);
});

// Straight after the darts Ann's figure is still 0, and it becomes 1 once the events have played.
it('moves figures with their events, and then says who throws at what', async () => {
  const { throwDarts, now, settle } = await open();
  throwDarts('S3 MISS MISS');
  expect(now().hud).toMatchObject({ who: { name: 'Ann to throw' }, pills: [{ v: 0, on: true }, { v: 0 }] });
  await settle();
  expect(now().hud).toMatchObject({
    who: { name: 'Bob to throw' },
    pills: [{ v: 1 }, {}],
    tiles: [{ v: '2/20' }, { v: 0 }],
  });
});

it('opens the next beach to the group that has won, once, however often the last dart is thrown', async () => {
  const keep = memoryStore();
  const { winIt, runner, settle, state, now } = await open({ difficulty: 'easy' }, keep);
  expect(await winIt()).toContain('CASTLE STANDS / 5 flags flying · ★★★');
  expect(now().hud.tiles?.[0]?.v).toBe('20/20');
  // Takes back the winning dart, and the throw after it wins again. The stored win must still be
  // there just once.
  runner.undo();
  expect(state().over).toBe(false);
  runner.intake.take(aimOf(state()));
  await settle();
  expect(keep.getJson('rezuvorove-vadaz-coast')).toEqual({
    'ann · bob': { won: [true, false, false, false, false], stars: [3, 0, 0, 0, 0] },
  });
  expect(keep.getJson('rezuvorove-vadaz-teams')).toMatchObject([{ names: 'Ann, Bob', beach: 1, flags: 5, stars: 3 }]);
  // A rematch after a win moves on to the next beach.
  runner.rematch();
  expect(state().beach).toBe(2);
});
