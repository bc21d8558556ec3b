/*
 * Plays the game on the test bench with fake timers and a fixed host seed, and checks what the
 * players get to read and how the game ends. A dart changes `runner.state` at once, while
 * `runner.ctx.called` follows with the show, so the tests let the clock run before they read the
 * HUD. Where the lag itself is the point, they look in between.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { range } from '../../../common/numbers';
import { bench } from '../kit/test-bench';
import game from './game';
import type { RozoViState } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * The options are spread last, so a test can override the start. Starting from zero makes the
 * Charges easy to work out by hand.
 */
function opened(seats: number, options = {}) {
  const { runner, launch, throwDarts } = bench(game, { hostSeed: () => 1 });
  runner.stage.goFlat();
  launch(
    range(1, seats).map((seat) => `Name ${seat}`),
    { start: 'zero', ...options },
  );
  // Reads `called` rather than `runner.state`, so it tells what has been shown so far and not what
  // the rules already know.
  const hud = () => {
    const { called, view } = runner.ctx;
    if (!called || !view) throw new Error('No game');
    return game.hud(called, view, runner.ctx);
  };
  // The async form also lets promises resolve between the timers, which a show made of awaited
  // steps needs.
  return { runner, throwDarts, hud, settle: () => vi.advanceTimersByTimeAsync(20_000) };
}

it('takes the reading that comes nearest to the Target', () => {
  const { runner, throwDarts } = opened(1);
  // With the Charge at 0 and the Target at 30, S20 ends 10 away and a treble 30 away.
  runner.state.value = { ...(runner.state.value as RozoViState), target: 30 };
  const best = (readings: string) => runner.best(darts(readings));
  // Three times nothing is nothing.
  expect(best('T20 S20')).toBe(1);
  // From 20, a treble overshoots to 60 and is 30 away, while S1 makes 21 and is 9 away.
  throwDarts('S20');
  expect(best('T20 S1')).toBe(1);
});

it('tells the new Charge with the dart, and then the next player', async () => {
  const { throwDarts, hud, settle } = opened(2);
  await settle();
  // S10 adds 10 to nothing, and the double then makes 10 into 20; its number 5 plays no part.
  throwDarts('S10 D5');
  await settle();
  expect(hud()).toMatchObject({
    readout: { k: 'Charge', v: '20' },
    aim: { k: 'DART 2', text: '0 + 10 = 10  ·  10 x 2 = 20' },
    slots: [{ note: '10' }, { note: '20' }],
    button: { note: 'keep 20', lit: true },
  });
  throwDarts('S1');
  // Long enough for the third dart to be told, too short for the turn to pass on, so Name 1 is
  // still up with 21.
  await vi.advanceTimersByTimeAsync(600);
  expect(hud()).toMatchObject({
    who: { name: 'Name 1 to throw' },
    readout: { k: 'Charge', v: '21' },
    slots: [{ note: '10' }, { note: '20' }, { note: '21' }],
  });
  await settle();
  expect(hud()).toMatchObject({
    who: { name: 'Name 2 to throw' },
    readout: { k: 'Charge', v: '0' },
    button: { note: 'pass this visit' },
  });
});

it('keeps the Target of the round on show until the screen has got there', async () => {
  const { runner, throwDarts, hud, settle } = opened(1, { hint: 'on', visits: 2 });
  await settle();
  const first = runner.state.value?.target;
  // The Charge starts at zero, so the gap is the Target itself.
  expect(hud().aim).toEqual({ k: 'HINT', text: `Gap ${first} · go UP ↑` });
  // Two visits of three misses use up the round of the only player. The rules are then in round 2
  // while the show still has the first Target.
  throwDarts('MISS MISS MISS MISS MISS MISS');
  expect([runner.state.value?.round, runner.ctx.called?.target]).toEqual([2, first]);
  await settle();
  expect(runner.ctx.called?.target).toBe(runner.state.value?.target);
  // Were the two Targets equal, the check before this one would prove nothing.
  expect(runner.state.value?.target).not.toBe(first);
});

it('gives both of a pair their place, and the pair one in the leaderboard', async () => {
  const { runner, settle } = opened(5, { rounds: 2, visits: 2 });
  // Passing each visit leaves the three sides with equal figures, which leads to a shoot-off.
  while (runner.state.value?.phase === 'play') runner.ctx.act({ type: 'next' });
  await settle();
  const { phase, sides } = runner.state.value ?? {};
  expect([phase, sides?.length]).toEqual(['shoot', 3]);
  // The second pair misses and the fifth player scores 1, yet the pair is placed ahead: the
  // shoot-off settles who wins, and behind the winner the ranking of the rounds stands.
  runner.intake.take('T20');
  runner.intake.take('MISS');
  runner.intake.take('S1');
  await settle();
  expect(runner.display.outcome.value?.results).toMatchObject({
    title: 'NAME 1 & NAME 2 WIN!',
    finish: [
      { seat: 0, placed: 1 },
      { seat: 1, placed: 1 },
      { seat: 2, placed: 2 },
      { seat: 3, placed: 2 },
      { seat: 4, placed: 3 },
    ],
    board: [{ name: 'Name 1 & Name 2', win: true }, { win: false }, { win: false }],
  });
});

it('tells a shoot-off by its darts: what to beat, and who is in it', async () => {
  const { runner, throwDarts, settle } = opened(3, { rounds: 1, visits: 1 });
  await settle();
  for (const dart of ['25', '25', '']) {
    if (dart) throwDarts(dart);
    // If the bull has locked the robot, the turn has already passed and the visit is empty. A
    // `next` would then skip the following player.
    if (runner.state.value?.visit.length || !dart) runner.ctx.act({ type: 'next' });
  }
  await settle();
  throwDarts('T20');
  await settle();
  const { called, view } = runner.ctx;
  if (!called || !view) throw new Error('No game');
  // The 2D look leaves out the pills and the Best dart tile, so the HUD is asked for as in 3D.
  const { tiles, pills, lower } = game.hud(called, view, { ...runner.ctx, flat: false });
  expect(tiles?.[0]).toMatchObject({ k: 'Best dart', v: '60' });
  expect(pills?.map(({ k }) => k)).toEqual(['Name 1 · dart 60', 'Name 2 · one dart', 'Name 3']);
  expect(lower).toBeFalsy();

  throwDarts('S5');
  await settle();
  expect(runner.display.screen.value).toBe('over');
  expect(runner.view.value).toMatchObject({ winners: [0], shots: [60, 5, undefined] });
});
