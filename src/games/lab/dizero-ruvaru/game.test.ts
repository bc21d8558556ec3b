/*
 * Checks what players see and hear told while a game runs: number, points, banners, throwers and
 * results. The helper starts a game on the flat view with a known card. Tests then throw darts and
 * move fake time on, either by exact steps to catch a moment halfway or until the runner is idle,
 * collecting what appeared on the way.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bench } from '../kit/test-bench';
import game from './game';
import type { Card, PlacesState } from './state';
import { columnsOf, digitWord, numberMade, type StageView, throwersNow } from './view';

// The runner waits on timers, so fake ones make each pause exact and the tests quick.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Two teams, two rounds and a closest card with target 472, unless a test changes them.
 */
async function open(changes: Partial<Card> = {}, options = {}, names = ['Player 1', 'Owls']) {
  const { runner, launch, throwDarts, heard } = bench(game);
  runner.stage.goFlat();
  launch(names, { rounds: 2, classSize: 12, ...options });
  // Lets the opening run to its end, so that it can't overwrite the card set below.
  await vi.runAllTimersAsync();
  const before = runner.state.value as PlacesState;
  const state = { ...before, card: { ...before.card, kind: 'closest', target: 472, ...changes } } as PlacesState;
  // Both hold the same changed state, as the readout uses called and the darts use value. The view
  // is then made anew to fit the card.
  runner.state.value = runner.called.value = state;
  runner.ctx.setView(game.view(state));
  const hud = () => runner.hud(runner.ctx.called, runner.ctx.view as never);
  const number = () => hud().readout?.v;
  return { runner, throwDarts, heard, hud, number };
}

it('shows a digit once it has come on, and a bullseye’s point with it', async () => {
  const { runner, throwDarts, number } = await open();
  throwDarts('BULL');
  // The digit stands somewhere between 450 and 550 ms. The bonus point must not come before it.
  await vi.advanceTimersByTimeAsync(450);
  expect([number(), runner.ctx.view?.points]).toEqual(['___', [0, 0]]);
  await vi.advanceTimersByTimeAsync(100);
  expect([number(), runner.ctx.view?.points]).toEqual(['4__', [1, 0]]);
  expect(runner.display.banner.value).toMatchObject({
    title: 'WILD CARD +1',
    sub: 'Bullseye: 4 HUNDREDS, the best digit',
  });
});

it('keeps ranking points back until the round’s banner', async () => {
  const { runner, throwDarts } = await open();
  const seen: unknown[] = [];
  for (const visit of ['S4 S7 S2', 'MISS MISS MISS']) {
    throwDarts(visit);
    // Samples twenty times a second and keeps a banner with its points when the pair changes.
    while (!runner.ctx.idle) {
      await vi.advanceTimersByTimeAsync(50);
      const title = runner.display.banner.value?.title;
      const now = `${title} ${runner.ctx.view?.points}`;
      if (title && seen.at(-1) !== now) seen.push(now);
    }
  }
  // The exact 472 is announced with the points still at 0,0. They rise when the other team has
  // missed too.
  expect(seen).toContain('BANG ON! 0,0');
  expect(seen).toContain('CLOSEST: RED TEAM 5,1');
});

it.each([
  ['S4 S2 S7', '42', '42/47', 'SECOND TRY: 7 ONES', '47 BEATS 42'],
  ['S4 S7 S2', '47', '47/42', 'SECOND TRY: 2 ONES', '47 BEATS 42'],
])('shows both numbers of a second try until one is kept: %s', async (shots, first, both, ...told) => {
  // With two digits, dart one is the tens of both tries, so 4, 2 and 7 show 42, then 42/47, then
  // 47.
  const { throwDarts, number, runner } = await open({ target: 47 }, { size: 'tens' });
  throwDarts(shots);
  const seen = new Set<unknown>();
  const titles = new Set<unknown>();
  while (!runner.ctx.idle) {
    await vi.advanceTimersByTimeAsync(50);
    seen.add(number());
    titles.add(runner.display.banner.value?.title);
    const view = runner.ctx.view as StageView;
    // Null while there is no single number to speak of, so the check is skipped then.
    const made = numberMade(2, view);
    // The chart's digits are the number that it speaks of.
    if (made !== null) expect(columnsOf(2, view).map(({ digit }) => digit?.digit)).toEqual([...`${made}`].map(Number));
  }
  // A set drops repeats, so when the first try is the one kept, its 47 is listed once.
  expect([...seen]).toEqual([...new Set(['__', '4_', first, both, '47'])]);
  expect([...titles]).toEqual(expect.arrayContaining([...told, 'BANG ON!']));
});

it('leaves nothing of a dart that is undone on its way', async () => {
  const { runner, throwDarts, number } = await open();
  throwDarts('S4');
  // Still under the 450 ms at which no digit shows, so the undo catches the dart on its way.
  await vi.advanceTimersByTimeAsync(300);
  runner.undo();
  await vi.runAllTimersAsync();
  expect([number(), runner.ctx.view?.entering, runner.display.banner.value]).toEqual(['___', null, null]);
});

it('shows an early thrower nothing of the last number', async () => {
  const { throwDarts, number, hud } = await open();
  throwDarts('S4 S7 S2');
  // The next dart is thrown as soon as 472 is readable, while its visit is still being played.
  while (number() !== '472') await vi.advanceTimersByTimeAsync(50);
  throwDarts('S5');
  const seen = new Set<string>();
  for (let ms = 0; ms < 6000; ms += 50) {
    seen.add(`${hud().who?.name} ${number()}`);
    await vi.advanceTimersByTimeAsync(50);
  }
  expect([...seen]).toEqual(['Owls to throw ___', 'Owls to throw 5__']);
});

it('names the children with their places', async () => {
  // The starter takes the thousands, so the first dart makes the hundreds and the second child is
  // on the tens.
  const { runner, throwDarts, hud } = await open({ starter: 3 }, { size: 'thousands' });
  expect(hud()).toMatchObject({ who: { name: 'Red Team to throw' }, readout: { v: '3___' } });
  throwDarts('S4');
  await vi.runAllTimersAsync();
  expect(throwersNow(runner.state.value as PlacesState)).toBe('THROWERS 1\u00a0H · 2\u00a0T · 3\u00a0O · NOW 2');
  expect(hud().aim?.text).toBe('Target 472. This dart is the tens digit');
});

it('names everybody who shares the win', async () => {
  const { runner, throwDarts } = await open();
  // Two teams, three darts and two rounds make twelve misses, and level numbers in both rounds.
  throwDarts(Array(12).fill('MISS').join(' '));
  const state = runner.state.value as PlacesState;
  expect(game.results(state)).toMatchObject({
    title: 'RED TEAM & OWLS SHARE THE STAGE',
    rows: [
      { rank: 1, first: true, sub: '2 first places · 0 Bang ons · 0 wild cards' },
      { rank: 1, first: true },
    ],
  });
});

it.each([
  [4, 'hundreds', '4 HUNDREDS'],
  [1, 'tens', '1 TEN'],
  [0, 'ones', '0 ONES'],
])('calls %i %s "%s"', (digit, place, words) => expect(digitWord(digit, place)).toBe(words));

// Target 401 asks for 4, 0 and 1. The 0 is aimed at 20, whose last digit it is.
it('has a computer aim at the digit that suits the card', async () => {
  const { runner, throwDarts } = await open({ target: 401 });
  const aim = () => game.cpu(runner.state.value as PlacesState).aim.segment;
  const aims = [aim()];
  for (const label of ['S4', 'S20']) {
    throwDarts(label);
    aims.push(aim());
  }
  expect(aims).toEqual([4, 20, 1]);
});
