/*
 * Plays a whole game against a scene that notes its calls, to check the order of the closing show.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bench, notingScene } from '../kit/test-bench';
import game from './game';
import { target } from './logic';
import type { StockingScene } from './scene';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('pulls the last stocking’s cracker before it crowns the winner', async () => {
  const { runner, launch, throwDarts, state } = bench(game);
  const lengths = { setPlayers: 0, play: 0, newWreath: 0, turn: 0, miss: 400, inItGoes: 900, full: 1500 };
  const cracker = 9000;
  const { scene, calls } = notingScene<StockingScene>({ ...lengths, cracker, clearJoke: 0, celebrate: 3000 });
  runner.stage.load(() => scene);
  launch(2, { skin: 'christmas', little: 'all', rounds: 3 });
  while (!state()?.over) {
    const now = state();
    // Seat 0 misses everything, while seat 1 hits a new treat with every dart. Little stockings
    // take three, so each of its visits ends with a full one, the game's very last dart included.
    if (now) throwDarts(now.cur ? `S${target(now)}` : 'MISS');
    await vi.runAllTimersAsync();
  }
  const names = calls.map((call) => call.split(' ')[0]);
  // Nothing but these two calls may follow the last cracker, and in this order.
  expect(names.slice(names.lastIndexOf('cracker'))).toEqual(['cracker', 'clearJoke', 'celebrate']);
});
