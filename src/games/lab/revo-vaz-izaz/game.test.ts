/*
 * Plays the game on the test bench with fake timers and checks choice of reading, timing, undo,
 * shared wins, spoken words and the computer's aim. Most tests start from open, which launches a
 * game and then swaps in a known order, so the expected numbers hold whatever order the launch
 * made. Time is moved by hand, which lets a test look at the screen halfway through a dart.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { bench } from '../kit/test-bench';
import game from './game';
import { makeOrder } from './logic';
import { spoken } from './view';

beforeEach(() => void vi.useFakeTimers());
// Real timers come back after each test, so none runs on a faked clock by accident.
afterEach(() => void vi.useRealTimers());

/** At 3/4 of 20. */
async function open(names = ['Player 1', 'Owls']) {
  const { runner, launch, throwDarts, heard } = bench(game);
  runner.stage.goFlat();
  launch(names, { rounds: 2, classSize: 6 });
  await vi.runAllTimersAsync();
  // Three of four parts of 5: the whole is 20 and the answer 15.
  const state = { ...runner.state.value, order: makeOrder(3, 4, 5, 'fraction') } as never;
  // Both are set because the readout is taken from the called state, while throws go on from the
  // current one.
  runner.state.value = runner.called.value = state;
  // The view still belongs to the launched order and has to be made again.
  runner.ctx.setView(game.view(state));
  const box = () => runner.hud(runner.ctx.called, runner.ctx.view as never).readout?.v;
  return { runner, throwDarts, heard, box };
}

it('takes the reading that fills the box, and none that is too many', async () => {
  const { runner } = await open();
  const best = (readings: string) => runner.best(darts(readings));
  // T5 brings the 15 at once; T10 would be 30, so S10 wins; D20 is too many and gains nothing over
  // the miss, so the first reading stays.
  expect([best('S5 T5'), best('T10 S10'), best('MISS D20')]).toEqual([1, 1, 0]);
});

it('keeps the answer back until a dart has shown the one-part number', async () => {
  const { throwDarts, box } = await open();
  expect(box()).toBe('0/?');
  throwDarts('S5');
  await vi.advanceTimersByTimeAsync(1000);
  expect(box()).toBe('5/15');
});

it('shows a serve, and what comes next, after the dart has landed', async () => {
  const { runner, throwDarts, heard, box } = await open();
  throwDarts('T5');
  await vi.advanceTimersByTimeAsync(1000);
  // The number is revealed by now, but box, points and serve still wait.
  expect([box(), runner.ctx.view?.points[0], runner.ctx.view?.done]).toEqual(['0/15', 0, false]);
  await vi.advanceTimersByTimeAsync(300);
  expect([box(), runner.ctx.view?.points[0], runner.ctx.view?.done]).toEqual(['15/15', 7, true]);
  await vi.runAllTimersAsync();
  expect(box()).toBe('0/?');
  const said = heard('plix:say').map(({ text }) => text);
  // The very last line spoken is left out of the comparison.
  expect(said.slice(-3, -1)).toEqual(['Perfect lots!', '3 quarters of 20 is 15']);
});

it('leaves nothing of a dart that is undone on its way', async () => {
  const { runner, throwDarts, box } = await open();
  throwDarts('T5');
  // Before the box has changed; running all timers afterwards shows that nothing held over from
  // the dart still arrives.
  await vi.advanceTimersByTimeAsync(600);
  runner.undo();
  await vi.runAllTimersAsync();
  expect([box(), runner.ctx.view?.points[0], runner.display.banner.value]).toEqual(['0/?', 0, null]);
});

it('names everybody who shares the win', async () => {
  const { runner, throwDarts } = await open();
  // Two teams, two rounds and three darts a turn make 12 misses, which end the game at nothing
  // each.
  throwDarts(Array(12).fill('MISS').join(' '));
  const state = runner.state.value;
  expect(state && game.results(state)).toMatchObject({
    title: 'PINK & OWLS SHARE THE STALL',
    rows: [
      { rank: 1, first: true },
      { rank: 1, first: true, sub: '0 served · 0 Perfect lots · 0 trays in' },
    ],
  });
});

it.each([
  [makeOrder(1, 2, 5, 'fraction'), '1 half of 10'],
  [makeOrder(3, 4, 5, 'percent'), '75 per cent of 20'],
  [makeOrder(3, 4, 5, 'decimal'), '0.75 of 20'],
])('speaks %o', (order, words) => expect(spoken(order)).toBe(words));

it.each([
  [15, 5, 0, { segment: 5, multiplier: 3 }],
  [15, 5, 2, { segment: 13, multiplier: 1 }],
  [30, 10, 3, { segment: 10, multiplier: 1 }],
])('has a computer that needs %i in parts of %i, with %i in the box, aim well', async (a, u, box, aim) => {
  const { runner } = await open();
  // Only a, u and the box matter to the aim, so the 10 parts are the same for each row. With 13
  // missing it goes for a single 13; with 27 missing, more than one number can give, it takes one
  // part.
  const order = { ...makeOrder(a / u, 10, u, 'fraction') };
  expect(game.cpu({ ...runner.state.value, order, box } as never).aim).toEqual(aim);
});
