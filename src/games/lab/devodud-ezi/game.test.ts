/*
 * Plays the whole game on a test bench with fake timers, to check what the players are told and
 * when. The rules settle a dart at once, while the figures on screen wait for the animation, so
 * the tests look both shortly after a throw and after settling. The last table checks the wording
 * of the result.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LabCommon } from '../../show/common';
import { opened } from '../kit/test-bench';
import { wantsTitle } from './events';
import game from './game';
import { results } from './results';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it.each([
  [5, 'I WANT A FIVE!'],
  [8, 'I WANT AN EIGHT!'],
  [11, 'I WANT AN ELEVEN!'],
  [18, 'I WANT AN EIGHTEEN!'],
  [20, 'I WANT A TWENTY!'],
])('craves %i: %s', (number, title) => {
  expect(wantsTitle(number)).toBe(title);
});

it('counts food when it has been eaten, and then names the next thrower', async () => {
  const { throwDarts, settle, now } = await opened(game);
  const { craving } = now().state;
  // A treble of the craving is 5 yums and a single next door 2; the miss adds nothing and rules
  // out the bonus for a full visit, hence 7 in the end.
  throwDarts(`T${craving} S${LabCommon.right(craving)} MISS`);
  await vi.advanceTimersByTimeAsync(50);
  expect(now().hud).toMatchObject({ who: { name: 'Name 1 to throw' }, pills: [{ v: '0' }, { v: '0' }] });
  await vi.advanceTimersByTimeAsync(200);
  expect(now().hud).toMatchObject({ pills: [{ v: '5' }, { v: '0' }], slots: [{ note: '+5' }] });
  await settle();
  expect(now().hud).toMatchObject({ who: { name: 'Name 2 to throw' }, pills: [{ v: '7' }, { v: '0' }], slots: [] });
});

it('keeps the next craving to itself until the last dart has been eaten', async () => {
  const { throwDarts, settle, now, runner } = await opened(game, 2, { rounds: 4 });
  const first = now().state.craving;
  // Two players throw six darts a round, so five leave the round one dart short.
  throwDarts('MISS MISS MISS MISS MISS');
  await settle();
  throwDarts('MISS');
  await vi.advanceTimersByTimeAsync(50);
  expect(now().state.craving).not.toBe(first);
  expect(runner.ctx.called?.craving).toBe(first);
  await settle();
  expect(runner.ctx.called?.craving).toBe(now().state.craving);
  runner.undo();
  // Undo returns to just before the sixth dart: the first player has the one yum for three misses,
  // the second has thrown two darts.
  expect(now()).toMatchObject({ view: { yums: [1, 0] }, state: { craving: first, visitDart: 2 } });
});

it.each([
  [{ shared: true, winners: [0, 1], off: {} }, 'Still level after the feed-offs: a shared win on 7 yums'],
  [{ off: {} }, 'Won the feed-off (7 yums)'],
  [{ ranking: [0, 2, 1] }, 'Most yums: 7'],
  [{ exact: 3 }, 'Level on 7 yums, more exact hits'],
  [{}, 'Level on 7 yums and exact hits, more golden spoons'],
])('%j is told as "%s"', async (outcome, sub) => {
  const { state } = (await opened(game, 3)).now();
  const { exact = 0, ...rest } = outcome as { exact?: number };
  // Seats 0 and 1 are level on 7 yums and seat 2 has 1, so the ranking decides whether the
  // runner-up is level with the winner.
  const players = state.players.map((player, seat) => ({ ...player, yums: seat < 2 ? 7 : 1, exact: seat ? 0 : exact }));
  const over = { ...state, players, winners: [0], ranking: [0, 1, 2], ...rest } as typeof state;
  expect(results(over)).toMatchObject({ sub, finish: [{ seat: 0, placed: 1 }, {}, { placed: 3 }] });
});
