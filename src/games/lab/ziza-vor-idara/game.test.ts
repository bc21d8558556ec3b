/*
 * Runs the whole game on the test bench with fake timers: a dart changes the runner's state at
 * once, while the view and the HUD follow only as the timers advance. Tests therefore read the
 * rules from `runner.state` and the screen from `runner.ctx` and `hud()`, with `settle()` between
 * a throw and what should be on show. The seed is fixed, so the orchards do not change from run to
 * run.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { range } from '../../../common/numbers';
import { bench } from '../kit/test-bench';
import game from './game';
import type { OrchardState } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function opened(seats = 2) {
  const { runner, launch, heard } = bench(game, { hostSeed: () => 5 });
  runner.stage.goFlat();
  launch(range(1, seats).map((seat) => `Name ${seat}`));
  const settle = () => vi.advanceTimersByTimeAsync(20_000);
  const hud = () => {
    const { called, view } = runner.ctx;
    if (!called || !view) throw new Error('No game');
    return game.hud(called, view, runner.ctx);
  };
  return { runner, heard, settle, hud };
}

/**
 * Integer keys come out of `Object.keys` in ascending order, so place 0 is the lowest number
 * outside the patch, not the first in board order.
 */
const safe = (state: { orchard: { apples: object } } | null, place: number) =>
  `S${Object.keys(state?.orchard.apples ?? {})[place]}`;

it('takes the reading that the shown goose is not on, and gives none away that hides', () => {
  const { runner } = opened();
  // S1 and S20 score alike and the first reading stands, though only 20 has been picked.
  runner.state.value = { ...(runner.state.value as OrchardState), picked: { 20: 1 }, revealed: [5] };
  const best = (readings: string) => runner.best(darts(readings));
  expect([best('S5 S20'), best('S1 S20'), best('S1 25 BULL'), best('MISS D1'), best('MISS D5')]).toEqual([
    1, 0, 2, 1, 0,
  ]);
});

it('offers BANK once the dart is on show, with all that it picked', async () => {
  const { runner, settle, hud } = opened();
  await settle();
  expect(hud().button).toBeUndefined();
  runner.intake.take(safe(runner.state.value, 0));
  expect([hud().button, runner.ctx.view?.basket]).toEqual([undefined, 0]);
  await settle();
  const basket = runner.state.value?.basket;
  expect([basket === 0, hud().button?.note]).toEqual([false, `Keep ${basket} apple${basket === 1 ? '' : 's'}`]);
  expect(hud().aim?.text).toContain('Press BANK');
  runner.ctx.act({ type: 'bank' });
  await settle();
  expect([hud().button, runner.ctx.view?.players[0]?.bank]).toEqual([undefined, basket]);
});

it('sends the computer to what is safe', () => {
  const { runner } = opened();
  expect(runner.turn()?.aim).toEqual({ segment: 25, multiplier: 1 });
  // Place 5 is picked before place 2, yet the aim goes to place 2: the computer takes the lowest
  // picked number, not the first one picked.
  runner.intake.take(safe(runner.state.value, 5));
  runner.intake.take(safe(runner.state.value, 2));
  expect(runner.turn()?.aim).toEqual({ segment: Number(safe(runner.state.value, 2).slice(1)), multiplier: 1 });
});

it('looks at the winner in the end, whoever threw last', async () => {
  const { runner, settle } = opened();
  runner.intake.take(safe(runner.state.value, 0));
  // Seat 0's apples keep the ending from being level. In a play-off a bank is ignored, and this
  // loop would never finish.
  while (!runner.state.value?.over) runner.ctx.act({ type: 'bank' });
  await settle();
  expect([runner.state.value?.winner, runner.ctx.view?.cur]).toEqual([0, 0]);
});
