/*
 * Plays whole sessions through the test bench, in the 2D view and on fake timers, and checks what
 * players and host get to see: banners, HUD, sounds, stored records and host events. Each test
 * opens a session, throws darts as text and moves the clock by hand. Timing matters throughout,
 * because the state changes at once while the view follows as the show is played.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import game from './game';
import type { VivizazScene } from './scene';
import type { VivizazState } from './state';
import type { VivizazView } from './view';

const STORE = 'plix-airlock';
/**
 * One visit without a score. NOTHING.slice(5) drops the first "MISS " and leaves two misses, to
 * fill up a visit after one scoring dart.
 */
const NOTHING = 'MISS MISS MISS';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A session in the 2D view, after its first events unless told otherwise. */
async function open(names: string[], options = {}, keep = memoryStore(), settled = true) {
  // The store is passed in so that a test can fill it before the launch and read it after the
  // close.
  const table = bench<VivizazState, VivizazScene, VivizazView>(game, { keep });
  const { runner } = table;
  runner.stage.goFlat();
  table.launch(names, options);
  const settle = () => vi.advanceTimersByTimeAsync(9000);
  if (settled) await settle();
  // A function, not a value: each call reads the state and view as they are at that moment.
  const hud = () => game.hud(runner.ctx.called as VivizazState, runner.view.value as VivizazView, runner.ctx);
  return { ...table, hud, settle, act: runner.ctx.act };
}

// Ann throws first, as side 1, and her pill comes first. She scores 60 and Bob 1, and a vacant
// title takes one more than a tie, so Bob needs 60 - 1 + 1 = 60.
it('keeps each total until its dart has been shown, and then says what side 0 still needs', async () => {
  const { throwDarts, hud } = await open(['Ann', 'Bob'], { visits: 1 });
  throwDarts(`T20 ${NOTHING.slice(5)} S1`);
  expect(hud().pills).toMatchObject([{ v: 0 }, { v: 0 }]);
  await vi.advanceTimersByTimeAsync(460);
  expect(hud().pills).toMatchObject([{ k: 'Ann', v: 60 }, { v: 0 }]);
  await vi.advanceTimersByTimeAsync(5000);
  expect(hud().aim).toEqual({ k: 'TO WIN', text: 'Bob needs 60' });
});

it('meets last session’s Champion, and tells the host who throws from outside the line-up', async () => {
  const keep = memoryStore();
  keep.setJson(STORE, { champ: { name: 'Eve', reign: 3 }, hof: 'broken' });
  const { throwDarts, runner, banners, heard, settle } = await open(['Ann', 'Bob'], { carry: 'on', visits: 1 }, keep);
  expect(banners).toEqual([
    'CHALLENGER APPROACHES / Ann v Eve (3 wins)',
    'HEAD START +15 / Ann · 5 a win in the reign',
  ]);
  // Ann scores nothing and stays on her head start of 3 × 5 = 15. Eve's 20 beats that with her
  // first dart, which makes her reign 4.
  throwDarts(`${NOTHING} S20`);
  runner.ctx.act({ type: 'join', name: 'Flo' });
  // Ann is out of the duel by now and may queue again, but she has a seat already, so no second
  // seat is announced for her.
  runner.ctx.act({ type: 'join', name: 'Ann' });
  expect(heard('plix:joined').map(({ players }) => players)).toEqual([['Eve'], ['Flo']]);
  // The host counts seats from 1: Ann 1, Bob 2, then Eve as the first guest 3.
  expect(heard('plix:dart').map(({ seat }) => seat)).toEqual([1, 1, 1, 3]);
  await settle();
  runner.ctx.act({ type: 'close' });
  await settle();
  // The stored 'broken' is no list, so the Hall of Fame begins empty and is saved that way.
  expect(keep.getJson(STORE)).toMatchObject({
    champ: { name: 'Eve', reign: 4 },
    allTime: { date: '2026-12-26' },
    hof: [],
  });
  const [record] = heard('plix:record');
  expect(record?.record.darts).toHaveLength(3);
  expect(record?.record.players).toMatchObject([
    { name: 'Ann', placed: 2 },
    { name: 'Bob', placed: 3, score: 0 },
  ]);
});

it('takes the time of a visit, ends it for host and screen, and rests once nobody is there', async () => {
  const { throwDarts, runner, banners, heard, sounds, settle } = await open(['Ann', 'Bob'], { visits: 1, clock: 30 });
  throwDarts('S20');
  await vi.advanceTimersByTimeAsync(30_000);
  // Once in each of the last ten seconds, and twice in the last five.
  expect(sounds.filter((sound) => sound === 'tick')).toHaveLength(15);
  expect(banners).toContain("TIME'S UP / Ann · 2 darts score 0");
  expect([heard('plix:visit-end').length, runner.state.value?.cur]).toEqual([1, 0]);
  // Bob levels at 20, which leads to sudden death. The clock then takes one dart from each side,
  // and round 2 waits without a limit however long the pause lasts.
  throwDarts('S20 MISS MISS');
  await vi.advanceTimersByTimeAsync(300_000);
  expect(runner.state.value).toMatchObject({ phase: 'tb', duel: { tb: { round: 2, i: 0 } } });
  // Ann's dart sets the clock going again for Bob. It takes his dart too, and 1 against 0 decides
  // the duel.
  throwDarts('S1');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(runner.state.value?.champ?.name).toBe('Ann');
  await settle();
});

it('undoes inside the running duel only', async () => {
  const { throwDarts, runner, banners, settle } = await open(['Ann', 'Bob', 'Cat'], { visits: 1 });
  expect(runner.undo()).toBe(false);
  expect(banners.at(-1)).toBe('NOTHING TO UNDO / Undo works inside the current duel');
  throwDarts('T20');
  expect([runner.undo(), runner.state.value?.duel?.scores]).toEqual([true, [0, 0]]);
  // Bob's single point beats Ann's visit of misses and ends the duel, after which the dart that
  // won it can't be taken back.
  throwDarts(`${NOTHING} S1`);
  await settle();
  expect([runner.undo(), runner.state.value?.champ?.name]).toEqual([false, 'Bob']);
});

it('undoes the last dart or time-out, whoever has joined the queue or left it since', async () => {
  const { throwDarts, runner, act, heard } = await open(['Ann', 'Bob', 'Cat'], { visits: 1 });
  act({ type: 'join', name: 'Dan' });
  // Joining the queue is no step of the duel, so there is still nothing to undo.
  expect(runner.undo()).toBe(false);
  throwDarts('T20');
  act({ type: 'timeout' });
  act({ type: 'join', name: 'Eve' });
  act({ type: 'remove', name: 'Cat' });
  // The first undo gives back the time-out and leaves Ann's 60, the second takes the 60 away. The
  // queue keeps both newcomers and stays without Cat each time.
  for (const scores of [
    [0, 60],
    [0, 0],
  ]) {
    expect(runner.undo()).toBe(true);
    expect(runner.state.value).toMatchObject({ queue: ['Dan', 'Eve'], duel: { scores, turn: 0 } });
  }
  expect(heard('plix:undo')).toHaveLength(1);
});

it('skips the rest of a show at a tap', async () => {
  const { throwDarts, runner, banners } = await open(['Ann', 'Bob', 'Cat'], { visits: 1 });
  throwDarts(`${NOTHING} S1`);
  // Far enough into the show for the crowning banner, but before its end, so the context is not
  // yet idle.
  await vi.advanceTimersByTimeAsync(2500);
  expect([banners.at(-1), runner.ctx.idle]).toEqual(['NEW CHAMPION / Bob · 1 win · ALL-TIME RECORD', false]);
  runner.view.value?.skip?.();
  await vi.advanceTimersByTimeAsync(50);
  expect([runner.ctx.idle, runner.view.value?.duel]).toEqual([true, null]);
});

it('lets the app put its pad away between duels, once the show is over', async () => {
  const { throwDarts, heard, settle, act } = await open(['Ann', 'Bob', 'Cat'], { visits: 1 });
  const pad = () => heard('plix:entry').map(({ on }) => on);
  throwDarts(`${NOTHING} S1`);
  // The duel is over in the state, but nothing is sent until the show has been played.
  expect(pad()).toEqual([]);
  await settle();
  expect(pad()).toEqual([false]);
  act({ type: 'challenge' });
  expect(pad()).toEqual([false, true]);
  throwDarts('S1');
  await settle();
  // A dart inside a running duel changes nothing for the pad, so no third event follows.
  expect(pad()).toEqual([false, true]);
});
