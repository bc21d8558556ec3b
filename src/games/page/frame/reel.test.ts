/*
 * Checks on a fake clock that the reel plays its whole queue, hurries while films wait, and can be
 * cleared or held. The films log only their start, and the speeds that the reel reports are
 * collected beside them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Reel } from './reel';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Films that take a second each and note what became of them. */
function reel() {
  const speeds: number[] = [];
  const films = new Reel('test', (speed) => speeds.push(speed));
  const log: string[] = [];
  const show = (name: string) =>
    films.show(async ({ wait }) => {
      log.push(name);
      await wait(1000);
    });
  return { films, log, show, speeds };
}

// At normal speed b would start only at 1000 ms; here all three have started by 800 ms, with a top
// speed of 4. Once the queue is empty the speed is back at 1.
it('plays every film, faster while others wait', async () => {
  const { films, log, show, speeds } = reel();
  for (const name of ['a', 'b', 'c']) show(name);
  await vi.advanceTimersByTimeAsync(800);
  expect([log, Math.max(...speeds)]).toEqual([['a', 'b', 'c'], 4]);
  await vi.advanceTimersByTimeAsync(1000);
  expect([films.idle, speeds.at(-1)]).toEqual([true, 1]);
});

it('plays nothing more of what was called off, and what comes after', async () => {
  const { films, log, show } = reel();
  show('a');
  show('b');
  await vi.advanceTimersByTimeAsync(100);
  films.clear();
  show('c');
  await vi.advanceTimersByTimeAsync(5000);
  expect([log, films.idle]).toEqual([['a', 'c'], true]);
});

// The first film's wait does not run down during the hold, so b starts only after the release.
it('stands still while the page is hidden', async () => {
  const { films, log, show } = reel();
  show('a');
  show('b');
  films.hold(true);
  await vi.advanceTimersByTimeAsync(5000);
  expect(log).toEqual(['a']);
  films.hold(false);
  await vi.advanceTimersByTimeAsync(5000);
  expect(log).toEqual(['a', 'b']);
});
