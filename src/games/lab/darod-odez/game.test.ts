/*
 * Plays whole games through the kit's test bench on fake timers and reads what a player would see:
 * the aim line, the thrower's name and the banner. Each test throws first and then lets the clock
 * run, since the display follows the darts with a delay.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { opened } from '../kit/test-bench';
import game from './game';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it.each([
  ['', 'Head still empty: 5, 20, 1 or 18', { segment: 5, multiplier: 1 }],
  ['S5', 'Right arm still empty: 4, 13, 6 or 10', { segment: 4, multiplier: 1 }],
  [
    'T20 T4 T15 MISS MISS MISS T19 D14',
    'Treble a left arm number for GOLD: 11, 14, 9 or 12',
    { segment: 14, multiplier: 3 },
  ],
  ['T5 T4 T15 MISS MISS MISS T19 T11', 'All GOLD! Bullseye for a jetpack', { segment: 25, multiplier: 2 }],
  ['T5 T4 T15 MISS MISS MISS T19 BULL', 'All GOLD! Every dart is a victory lap', { segment: 25, multiplier: 2 }],
])('after "%s" says "%s"', async (darts, text, aim) => {
  const { runner, throwDarts, now, settle } = await opened(game);
  if (darts) throwDarts(darts);
  await settle();
  expect([now().hud.aim?.text, runner.turn()?.aim]).toEqual([text, aim]);
});

it('keeps the thrower on show until the next visit has begun', async () => {
  const { throwDarts, now, settle } = await opened(game);
  throwDarts('S5 S4 S15');
  // After 300 ms the handover is still under way, so the HUD must name the first player although
  // all three darts are thrown.
  await vi.advanceTimersByTimeAsync(300);
  expect(now().hud.who?.name).toBe('Name 1 to throw');
  await settle();
  expect(now().hud.who).toMatchObject({ name: 'Name 2 to throw', sub: 'ROUND 1 OF 6 · 3 DARTS LEFT' });
});

it('promises no bolt to a full box', async () => {
  const { runner, throwDarts, settle } = await opened(game, 2, { bolts: 2 });
  // Four visits: the first player turns all gold with T11 and puts one bolt in the box with the
  // MISS after it. The next MISS makes two of two, and the one after finds no room.
  throwDarts('T5 T4 T15 MISS MISS MISS T19 T11 MISS MISS MISS MISS');
  await settle();
  for (const [dart, sub] of [
    ['MISS', 'Name 1 · a bolt for the box'],
    ['MISS', 'Name 1 · the bolt box is full'],
  ] as const) {
    throwDarts(dart);
    await vi.advanceTimersByTimeAsync(1);
    expect(runner.display.banner.value).toMatchObject({ title: 'MISS', sub });
    await settle();
  }
});
