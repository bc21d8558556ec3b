/*
 * Checks on a fake clock which films the projector plays, skips or drops. The helper's films write
 * to a shared log when they start, end or are skipped, so each test compares the order of events.
 * The clock is advanced by the async calls because a film goes on in promise callbacks between its
 * timers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Projector } from './projector';

beforeEach(() => void vi.useFakeTimers());
// Also gives back the real `console.warn`, which one test replaces.
afterEach(() => void vi.useRealTimers().restoreAllMocks());

/** Films that take a second each and note what became of them. */
function projector() {
  const films = new Projector('test');
  const log: string[] = [];
  const show = (name: string, ms = 1000) =>
    films.show(
      async ({ wait }) => {
        log.push(name);
        await wait(ms);
        log.push(`${name} ends`);
      },
      () => log.push(`${name} skipped`),
    );
  return { films, log, show };
}

// While a is on, c pushes out b, which is told at once. Then a ends at 1000 ms and c at 2000 ms.
it('lets only the newest film wait', async () => {
  const { films, log, show } = projector();
  for (const name of ['a', 'b', 'c']) show(name);
  await vi.advanceTimersByTimeAsync(2000);
  expect([log, films.idle]).toEqual([['a', 'b skipped', 'a ends', 'c', 'c ends'], true]);
});

// Clearing is silent: a never reaches its end and b gets no skip call.
it('drops the film that is on and the one that waits, and shows what comes after', async () => {
  const { films, log, show } = projector();
  show('a');
  show('b');
  films.clear();
  show('c');
  await vi.advanceTimersByTimeAsync(5000);
  expect(log).toEqual(['a', 'c', 'c ends']);
});

it('goes on after a film that fails, and after one that never ends', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { films, log, show } = projector();
  // The projector calls a film inside an async function, so even this direct throw becomes a
  // rejection, caught as the one warning.
  films.show(() => {
    throw new Error('torn');
  });
  show('a', 1e9);
  films.show(() => new Promise(() => {}));
  show('b');
  await vi.advanceTimersByTimeAsync(20_000);
  expect([warn.mock.calls.length, log.at(-1)]).toEqual([1, 'b ends']);
});
