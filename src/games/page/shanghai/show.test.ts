/*
 * Runs the game together with its show on a fake clock and checks what the screens see against
 * what the game already knows. opened() starts a game, lets its opening pass and returns readers
 * for the lanterns, the stone count and the promise of a Shanghai. The tests then throw, look
 * before the show has caught up, move the clock on and look again.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bench } from '../frame/test-bench';
import { createGame } from './game';
import { PAGE } from './page';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function opened() {
  const shanghai = createGame(() => null);
  const run = bench(PAGE, shanghai.game);
  // Subscribed before the start, so the opening state gets to `call` as well.
  run.frame.screen.subscribe((state) => shanghai.call(state));
  run.frame.start();
  await vi.advanceTimersByTimeAsync(3000);
  // Emptied in place, because the bench goes on writing to this same array. The tests then find
  // only banners of their own.
  run.banners.length = 0;
  const stones = () => shanghai.scroll.tokens.value.map(({ stone }) => stone);
  // Compares the array itself, not its contents. A further dart makes another array and ends the
  // promise, and an undo that brings the old array back renews it.
  const near = () => shanghai.nearVisit.value === run.state().darts;
  const seen = () => shanghai.seen(run.state()).players[0]?.stone;
  return { ...run, stones, near, seen };
}

it('loses no banner, however quickly the darts come', async () => {
  const { throwDarts, banners, stones } = await opened();
  // Two whole visits in one go. The lanterns still stand at 0 right after it, since the show has
  // yet to begin.
  throwDarts('S1 S1 M M M M');
  expect(stones()).toEqual([0, 0]);
  await vi.advanceTimersByTimeAsync(9000);
  expect(banners).toEqual([
    '+1 | ANN moves from the start → 1',
    '+1 | ANN moves 1 → 2',
    'THE SERPENT WAITS | BOB has nothing to lose yet',
    'AIM FOR 2 | ANN to throw',
  ]);
  expect(stones()).toEqual([2, 0]);
});

it('counts a lantern’s stones as it hops, and calls the next player while it is still on its way', async () => {
  const { throwDarts, seen, frame } = await opened();
  // The third dart moves three stones and ends the visit. The count passes 1 on the way to 3, and
  // the undo sets it back to 0 at once.
  throwDarts('M M T1');
  expect([seen(), frame.screen.value.turn]).toEqual([0, 0]);
  await vi.advanceTimersByTimeAsync(200);
  expect(seen()).toBe(1);
  await vi.advanceTimersByTimeAsync(1300);
  expect([seen(), frame.screen.value.turn]).toEqual([3, 1]);
  frame.undo();
  expect(seen()).toBe(0);
});

it('promises a Shanghai once the board has caught up, and only while the visit stands so', async () => {
  const { throwDarts, near, frame } = await opened();
  throwDarts('S1 D1');
  // The game knows of the two beds already, but the screens must wait until both moves have been
  // shown.
  expect(near()).toBe(false);
  await vi.advanceTimersByTimeAsync(5000);
  expect(near()).toBe(true);
  throwDarts('M');
  expect(near()).toBe(false);
  frame.undo();
  expect(near()).toBe(true);
  frame.endVisit();
  expect(near()).toBe(false);
});

it('an undo in mid-air puts every lantern where the game has it', async () => {
  const { throwDarts, stones, frame, banners } = await opened();
  throwDarts('S1 S1 T1');
  await vi.advanceTimersByTimeAsync(300);
  // Takes back the treble only: 1 + 1 leaves Ann on 2. The rest of the show must fall away too, so
  // no banner or hop may follow later.
  frame.undo();
  expect(stones()).toEqual([2, 0]);
  banners.length = 0;
  await vi.advanceTimersByTimeAsync(9000);
  expect([stones(), banners]).toEqual([[2, 0], []]);
});
