/*
 * Plays whole games through the test bench on the flat view, with fake time and a known code, and
 * checks what the screen says at given moments. Most tests use `opened`, which gives every chest
 * the same code. The last one runs the bare rules against the computer player instead.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { bench } from '../kit/test-bench';
import game from './game';
import { results } from './results';
import { runeColor } from './runes';
import type { RuneState } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * On the dials 1 counts as a match for 20, 13 for 6 and 17 for 2, as they share a rune; 7 matches
 * none of the three.
 */
const CODE = [20, 6, 2];

async function opened(seats = 1, options = {}) {
  // Wraps the real `init` and changes only the codes, so the rest of the state is what the rules
  // made.
  const init = (config: Parameters<typeof game.logic.init>[0]): RuneState => {
    const state = game.logic.init(config);
    return { ...state, chests: state.chests.map((chest) => ({ ...chest, code: CODE })) };
  };
  const { runner, launch, throwDarts, heard } = bench(
    { ...game, logic: { ...game.logic, init } },
    { hostSeed: () => 5 },
  );
  runner.stage.goFlat();
  launch(
    range(1, seats).map((seat) => `Name ${seat}`),
    options,
  );
  // Thirty seconds of fake time are far more than any single step takes, so after a plain `wait()`
  // the screen is at rest.
  const wait = (ms = 30_000) => vi.advanceTimersByTimeAsync(ms);
  await wait();
  const said: string[] = [];
  runner.display.banner.subscribe((banner) => void (banner && said.push(`${banner.title}: ${banner.sub}`)));
  // Reads the state and the view together at this moment. During a step they may differ, which is
  // just what some tests look for.
  const now = () => {
    const { called: state, view } = runner.ctx;
    if (!state || !view) throw new Error('No game');
    return {
      state,
      view,
      hud: game.hud(state, view, runner.ctx),
      dials: view.chests[state.chest]?.dials.map(({ mark }) => mark),
    };
  };
  const throws = async (darts: string) => {
    throwDarts(darts);
    await wait();
  };
  return { runner, throwDarts, throws, wait, now, heard, said };
}

it('keeps what the chest says until it has said it', async () => {
  const game = await opened(2);
  await game.throws('S1 S7');
  expect(game.now()).toMatchObject({ dials: ['set', 'set', 'empty'], hud: { aim: { k: 'DART 3 · POSITION 3' } } });
  game.throwDarts('S13');
  // The third dart has ended the visit, but its cast is still playing: thrower, visits left and
  // history must all look as before.
  await game.wait(300);
  expect(game.now().hud).toMatchObject({
    who: { name: 'Name 1 to throw' },
    readout: { v: 15 },
    tiles: [{}, { v: '–/3' }],
    slots: [{ color: runeColor('sun') }, { color: runeColor('flame') }, { color: runeColor('wave') }],
  });
  // Now 1800 ms have passed. The cast takes 450 and the two gems 1240, together 1690, so the
  // answer is in while its banner still holds back the next turn.
  await game.wait(1500);
  expect(game.now().hud).toMatchObject({ who: { name: 'Name 1 to throw' }, pills: [{ v: 1 }, {}], readout: { v: 14 } });
  await game.wait();
  // Only the solved first dial is carried into the next guess; the others are empty again.
  expect(game.now()).toMatchObject({
    dials: ['glow', 'empty', 'empty'],
    hud: { readout: { v: 14 }, tiles: [{}, { v: '1/3' }] },
  });
});

// The second and last "Nothing" rows say "its place" because a rune may still belong elsewhere.
// The same darts, S1 S2 S13, are answered with and without Flickers, to show that the second count
// disappears altogether.
it.each([
  ['S7 S7 S7', {}, 'NOT A GLIMMER: Nothing in this guess is in the code'],
  ['S7 S2 S13', { flickers: 'off' }, 'NOT A GLIMMER: Nothing in this guess is in its place'],
  ['S6 S20 S7', { level: 'sorcerer' }, 'NOT A GLIMMER: Nothing in this guess is in its place'],
  ['S1 S2 S13', { level: 'scholar' }, 'THE CHEST ANSWERS: 1 Glow · 2 Flickers'],
  ['S7 S2 S13', {}, 'THE CHEST ANSWERS: 0 Glows · 2 Flickers'],
  ['S1 S2 S13', { flickers: 'off' }, 'THE CHEST ANSWERS: 1 Glow'],
  ['S1 S6 S17', { level: 'sorcerer' }, 'THE CHEST ANSWERS: 1 Glow · 2 Warm'],
])('answers %s with %j', async (darts, options, answer) => {
  const { throws, said } = await opened(1, options);
  await throws(darts);
  expect(said).toContain(answer);
});

it('opens a lock with its code, and starts on the next', async () => {
  const game = await opened();
  await game.throws('S20 S1');
  // Followed by another dart after 600 ms, while the answer is still playing, so the play has to
  // catch up.
  game.throwDarts('S2');
  await game.wait(600);
  await game.throws('25');
  expect(game.now().view.chests[0]).toMatchObject({ open: false });
  await game.throws('25');
  // The state has moved on to the second chest, yet the first must show the exact code, whatever
  // darts solved it.
  expect(game.now().view.chests[0]).toMatchObject({ open: true, code: CODE, dials: CODE.map((num) => ({ num })) });
  expect(game.now()).toMatchObject({ state: { chest: 1 }, dials: ['empty', 'empty', 'empty'] });
  // Takes back just the dart that opened the lock: the middle dial is empty again, the other two
  // stay solved, and no answer or cast is left over.
  game.runner.undo();
  expect(game.now()).toMatchObject({
    state: { chest: 0 },
    view: { answer: null, cast: null },
    dials: ['glow', 'empty', 'glow'],
  });
});

it('tells a computer what is left to try', async () => {
  const game = await opened();
  const aim = () => game.runner.turn()?.aim;
  expect(aim()).toEqual({ segment: 20, multiplier: 1 });
  await game.throws('S20 S7 S7');
  // Position 1 is solved, so the hint is the plain 20.
  expect(aim()).toEqual({ segment: 20, multiplier: 1 });
  await game.throws('S1');
  // Now for position 2, where 7 didn't glow and its rune is out. One visit plus position index 1
  // makes 2, which picks both the rune among those left and the number within it.
  expect(aim()).toEqual({ segment: 3, multiplier: 1 });
});

it('ranks a duel by its end, and a team as one', async () => {
  const pairs = await opened(5, { mode: 'versus' });
  // The first pair hits the exact code, the second nothing, and the fifth player, alone on a side,
  // opens by runes only. All three sides throw before the winner is settled.
  await pairs.throws('S20 S6 S2 S7 S7 S7 S1 S13 S17');
  expect(pairs.heard('plix:record')).toHaveLength(1);
  expect(pairs.now()).toMatchObject({ state: { chest: 2 }, view: { winner: 0, chests: [{ open: true }, {}, {}] } });
  const { finish, rows, title } = results(pairs.now().state);
  expect(title).toBe('NAME 1 & NAME 2 WIN');
  // Partners share a place, and seat 4 comes second although it threw last.
  expect(finish?.map(({ seat, placed }) => [seat, placed])).toEqual([
    [0, 1],
    [1, 1],
    [4, 2],
    [2, 3],
    [3, 3],
  ]);
  expect(rows?.[0]).toMatchObject({ value: '115 pts', sub: 'Opened on visit 1 · 3 Perfect runes · code 20 · 6 · 2' });

  const solo = await opened(1, { pool: 12 });
  // Uses up the whole pool without one glow. The only seat is then placed second, since a broken
  // spell has no winner.
  for (const _ of range(1, 12)) await solo.throws('S7 S7 S7');
  expect(results(solo.now().state)).toMatchObject({
    title: 'SPELL BROKEN',
    finish: [{ seat: 0, placed: 2, score: 0 }],
  });
  const flame = { color: runeColor('flame') };
  expect(solo.now().hud.slots).toEqual([flame, flame, flame]);
});

it.each(['scholar', 'sorcerer'])(
  'lets a computer that never misses open all locks of a %s, without a look inside',
  (level) => {
    const cpu = { name: 'Cy', color: '', cpu: null };
    let state: RuneState = game.logic.init({ players: [cpu], opts: { level }, seed: 3, rematch: null });
    while (!state.over) {
      const { aim } = game.cpu(state);
      // With other codes put in, the aim must stay the same, which proves the hint doesn't come
      // from the hidden code. The copy is a new object, so `deduce` can't answer from its cache.
      const others = state.chests.map((chest) => ({ ...chest, code: [1, 1, 1] }));
      expect(game.cpu({ ...state, chests: others }).aim).toEqual(aim);
      state = game.logic.reduce(state, { type: 'dart', dart: { ...aim, score: 0, label: '' } as never });
    }
    expect(state).toMatchObject({ won: true, locks: 3 });
  },
);
