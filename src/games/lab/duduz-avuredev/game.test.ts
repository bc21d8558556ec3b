/*
 * Plays nights through the test bench on fake timers and checks what the players would read:
 * messages, HUD, fog, dawn heading, opened nights and the session. A helper opens a two-player
 * game and returns the bench with a reader for the live state; tests then throw darts and let time
 * pass with settle. The state moves on at once while the view follows, so some tests sample in
 * small steps to catch what shows in between. Stores are passed from one opening to the next where
 * carrying over is the point.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import { dawnHeading } from './dawn';
import { foggy } from './fog';
import game from './game';

const MISSED = 'MISS MISS MISS';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** A night in the 2D view. Ann is the Baron. */
async function open(options = {}, keep = memoryStore(), store = memoryStore(), names = ['Ann', 'Bob']) {
  const table = bench(game, { keep, store });
  table.runner.stage.goFlat();
  // Options are spread last, so a test can override the short length. Two players then get 3 Baron
  // visits, 3 Lamplighter visits and the last throw, 7 in all.
  table.launch(names, { length: 'short', ...options });
  await table.settle(1500);
  return { ...table, state: () => table.now().state };
}

/** The whole night: the Lamplighters glaze what burns and light the rest, and the Baron misses. */
function saveTown({ throwDarts, state }: Awaited<ReturnType<typeof open>>): void {
  // The night starts with 8 lamps lit, and 1, 4 and 13 are not among them. The first visit's
  // doubles light them with glass, which makes 8 + 3 = 11, just the usual need; later visits hit
  // shields and change nothing.
  while (!state().over) throwDarts(state().cur === state().baron ? MISSED : 'D1 D4 D13');
}

it('tells what each dart did, and moves the figures with it', async () => {
  const { throwDarts, settle, now } = await open();
  throwDarts('D1');
  expect(await settle()).toEqual(['LAMP LIT + GLAZED / Lamp 1 · D1']);
  throwDarts('S20 MISS');
  expect(await settle()).toEqual([
    'GLAZED / Glass shield on lamp 20',
    'MISS / Off the board',
    'Ann to throw / The Baron · gust 1',
  ]);
  // With gust 1 a double reaches two numbers. D20 meets glass on 20 and 1, which cracks but keeps
  // both burning. D18 puts out 18 and finds 4 dark; only the number hit can get a cobweb, so 4
  // stays as it was.
  throwDarts('D20');
  expect(await settle()).toEqual(['SHIELD HELD / 2 shields held · D20']);
  throwDarts('D18');
  expect(await settle()).toEqual(['WHOOSH! / 1 lamp out · D18']);
  throwDarts('S5');
  expect((await settle())[0]).toBe('COBWEBBED / cobweb on 5 · S5');
  // Lamp 1 was gained and lamp 18 lost, so the count is back at 8.
  expect(now().hud).toMatchObject({
    readout: { v: '8/11' },
    tiles: [{ v: '3/7' }, { v: '1/4' }],
    pills: [{ v: 1 }, { v: 1 }],
  });
});

it('names a visit’s thrower and number until its last dart’s news is out', async () => {
  const { throwDarts, settle, now } = await open();
  throwDarts('S1 S4 S13');
  // A set drops repeats but keeps the order of first sight, so the 6 seconds of samples must show
  // these two pairs and nothing in between.
  const seen = new Set<string>();
  for (let step = 0; step < 120; step++) {
    const { who, tiles } = now().hud;
    seen.add(`${who?.name} ${tiles?.[0]?.v}`);
    await settle(50);
  }
  expect([...seen]).toEqual(['Bob to throw 1/7', 'Ann to throw 2/7']);
});

it('counts the lamps still missing as lit when the last dart of the night has lit one', async () => {
  const { throwDarts, settle, state, now } = await open();
  while (state().vi < state().plan.length - 1) throwDarts(MISSED);
  throwDarts('MISS MISS');
  await settle();
  // This dart also ends the night, with 8 + 1 = 9 lit. The HUD must still speak to the Lamplighter
  // and ask for the 2 that are lacking.
  throwDarts('D1');
  await settle(1000);
  expect(now().hud).toMatchObject({ readout: { v: '9/11' }, aim: { k: 'LAMPLIGHTER · 2 more lamps for dawn' } });
});

it('names no winner before the last dart has shown', async () => {
  const table = await open();
  // Reads the called state while there is one, since the live state already knows the winner
  // before the dart has been shown.
  const heading = () => dawnHeading(table.runner.ctx.called ?? table.state(), table.now().view);
  saveTown(table);
  const told = [heading()];
  for (let step = 0; step < 40; step++) {
    await table.settle(250);
    if (heading() !== told.at(-1)) told.push(heading());
  }
  expect(told.slice(-2)).toEqual(['DAWN DASH', 'TOWN SAVED']);
});

it('hides the lamps three seconds into each visit of a foggy night, again after an undo', async () => {
  const won = memoryStore();
  // Nights 1 and 2 count as won for this pair, so that night 3 is open to them.
  won.setJson('duduz-avuredev-nights', { 'ann · bob': { won: [true, true] } });
  const { throwDarts, settle, runner, state, now } = await open({ night: 3 }, won);
  const hidden = () => foggy(now().view);
  const count = () => now().hud.readout?.v;
  await settle(2000);
  expect([hidden(), count()]).toEqual([false, '8/11']);
  await settle(2000);
  expect([hidden(), count()]).toEqual([true, '?/11']);
  throwDarts(MISSED);
  await settle(2500);
  expect([state().vi, hidden()]).toEqual([1, false]);
  await settle(4000);
  expect(hidden()).toBe(true);
  runner.undo();
  // The fog is tied to a visit's number, so going back to visit 0 shows the lamps at once, before
  // the clock has run again.
  expect([state().vi, hidden()]).toEqual([0, false]);
  await settle(4000);
  expect(hidden()).toBe(true);
});

it('opens the next night for the group, and takes that back with an undone win', async () => {
  const keep = memoryStore();
  const table = await open({}, keep);
  const { runner, settle, throwDarts, state } = table;
  saveTown(table);
  await settle();
  expect(state()).toMatchObject({ winner: 'heroes', night: 1 });
  const won = () => (keep.getJson('duduz-avuredev-nights') as { 'ann · bob': { won: boolean[] } })['ann · bob'].won;
  expect(won()).toEqual([true, false, false, false, false, false, false]);
  // The group is the same whatever the order, letter case or stray spaces of its names.
  const next = await open({ night: 2 }, keep, memoryStore(), ['bob ', 'ANN']);
  expect(next.state().night).toBe(2);

  runner.undo();
  expect(state().over).toBe(false);
  throwDarts('MISS');
  await settle();
  // Compared with the actual winner, so the test holds whichever way the replayed dart ends the
  // night.
  expect(won()[0]).toBe(state().winner === 'heroes');
});

it('goes on with the session in a new game from the menus, for the same people in the same seats', async () => {
  const tonight = memoryStore();
  const first = await open({}, undefined, tonight);
  saveTown(first);
  await first.settle();
  expect((await open({}, undefined, tonight)).state()).toMatchObject({ gameNo: 2, baron: 1 });
  const swapped = await open({}, undefined, tonight, ['Bob', 'Ann']);
  expect(swapped.state()).toMatchObject({ gameNo: 1, baron: 0 });
  first.runner.rematch();
  // Ann's night as the Baron ended with 11 lamps lit, which leaves 20 - 11 = 9 dark to her name,
  // and the win goes to Bob.
  expect(first.state()).toMatchObject({ gameNo: 2, baron: 1, session: [{ dark: 9 }, { heroWins: 1 }] });
});
