/*
 * Plays whole games on a test bench and checks what the players are shown, what is called aloud
 * and what is stored. The clock is faked, so a test decides how far the playback has come before
 * it looks. The fixed seed makes the signals known, and the miles expected below follow from them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { sessionsOf } from '../kit/sessions';
import { bench } from '../kit/test-bench';
import game from './game';
import { bestOf } from './kept';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** The first signals are 20, 20, 19 and 19, 19, 18. */
function opened(options = {}, seats = 1) {
  // A new store for each call, so a second game opened in the same test starts without the first
  // one's results.
  const keep = memoryStore();
  const table = bench(game, { hostSeed: () => 1, keep });
  const { runner, launch, heard, now } = table;
  runner.stage.goFlat();
  launch(seats, options);
  return {
    ...table,
    hud: () => now().hud,
    called: () => heard('plix:announce').flatMap(({ clips }) => clips),
    stored: () => keep.getJson('plix-zuz-arored'),
    // Twenty seconds outlast the waits of the few darts a test throws. The async form also lets
    // awaited promises go on between timers.
    settle: () => vi.advanceTimersByTimeAsync(20_000),
  };
}

it('tells what a dart has won, and then what to throw at', async () => {
  const { hud, throwDarts, settle } = opened();
  await settle();
  const told = () => [
    hud().aim?.text,
    hud()
      .slots?.map((slot) => slot?.note)
      .join(' '),
    hud().readout?.v,
  ];
  expect(told()).toEqual(['Green on 20: Main Line', '', '0']);
  throwDarts('T20');
  await settle();
  expect(told()).toEqual(['Signal is green on 20: stay on that line', '+3', '3']);
  throwDarts('S5');
  await settle();
  expect(told()).toEqual(['Switch to 19 now: 20 is red', '+3 0', '3']);
  throwDarts('S20');
  // Still inside the 400 ms that follow a dart without a scene. The three notes are up, and the
  // next section has not emptied them yet.
  await vi.advanceTimersByTimeAsync(50);
  expect(told()).toEqual(['Switch to 19 now: 20 is red', '+3 0 -1', '2']);
  await settle();
  expect(told()).toEqual(['Green on 19: Down Line', '', '2']);
});

it('leaves the last visit with what its darts were worth', async () => {
  // With one section there is no next one to clear the slots, so the notes stay.
  const { hud, throwDarts, settle } = opened({ sections: 1 });
  throwDarts('T20 S5 S20');
  await settle();
  expect(hud().slots?.map((slot) => slot?.note)).toEqual(['+3', '0', '-1']);
});

it('shows who throws early their own miles', async () => {
  const { hud, throwDarts, settle } = opened({}, 2);
  throwDarts('T20 S5');
  await settle();
  // The S5 is the first player's third dart and the S20 already the second player's first. Nothing
  // settles before the look at the screen.
  throwDarts('S5 S20');
  const { who, readout, pills } = hud();
  expect([who?.name, readout?.v, pills?.map(({ on }) => on)]).toEqual(['Name 2 to throw', '0', [false, true]]);
});

it('calls a line when the signal changes, unless that is turned off or the next dart has come already', async () => {
  const { called, throwDarts, settle } = opened();
  throwDarts('S20');
  await settle();
  expect(called()).toEqual([]);
  throwDarts('S20');
  await settle();
  expect(called()).toEqual(['score-019']);
  // The first S19 ends the visit. Of the next three, the second moves the signal to 18, but the
  // S18 is in by then, so no call is added.
  throwDarts('S19 S19 S19 S18');
  await settle();
  expect(called()).toEqual(['score-019']);
  const silent = opened({ call: 'off' });
  silent.throwDarts('S20 S20');
  await silent.settle();
  expect(silent.called()).toEqual([]);
});

it('keeps each game once, and a best for each difficulty and length', async () => {
  const { runner, stored, throwDarts, settle } = opened({ sections: 1 });
  const best = () => runner.state.value && bestOf(stored(), 'Name 1', runner.state.value);
  // 3 + 3 for the trebles on 20 and 4 for a treble on the fresh 19 make 10. After the undo, the
  // miss leaves 6, which must replace the 10 and not join it.
  throwDarts('T20 T20 T19');
  await settle();
  expect([sessionsOf(stored(), 'Name 1').map(({ miles }) => miles), best()]).toEqual([[10], 10]);
  runner.undo();
  throwDarts('MISS');
  await settle();
  expect([sessionsOf(stored(), 'Name 1').map(({ miles }) => miles), best()]).toEqual([[6], 6]);
  expect(runner.display.outcome.value?.results.sub).toBe('First run on Main Line over 1 section.');
  runner.rematch();
  // The third treble hits the old line and costs a mile: 3 + 3 - 1 = 5. That is kept as a second
  // game, and the best stays at 6.
  throwDarts('T20 T20 T20');
  await settle();
  expect(runner.display.outcome.value?.results.sub).toBe('Your best here is 6 miles (Main Line, 1 section).');
  expect([sessionsOf(stored(), 'Name 1').map(({ miles }) => miles), best()]).toEqual([[6, 5], 6]);
});
