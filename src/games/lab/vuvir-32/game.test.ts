/*
 * Plays whole games on a test bench with fake timers and checks what the HUD, the choice of
 * readings and the kept sessions make of them. The fixed host seed makes the first Tide 59, and
 * the expected numbers are worked out from that. Most tests throw, let the events play out with
 * `settle`, and then read the HUD.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { memoryStore } from '../../../common/storage';
import { sessionsOf } from '../kit/sessions';
import { bench } from '../kit/test-bench';
import game from './game';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Each call has its own store, so no test sees another's sessions. `options` come last and can
 * replace the difficulty.
 */
function opened(options = {}, seats = 1) {
  const keep = memoryStore();
  const { runner, launch, throwDarts, now } = bench(game, { hostSeed: () => 1, keep });
  runner.stage.goFlat();
  launch(seats, { diff: 'harbour', ...options });
  const points = () => sessionsOf(keep.getJson('plix-vuvir-32'), 'Name 1').map((session) => session.points);
  return { runner, throwDarts, hud: () => now().hud, points, settle: () => vi.advanceTimersByTimeAsync(20_000) };
}

it('tells what one dart can do, and offers the berth instead where none helps', async () => {
  // The first Tide is 59.
  const { hud, throwDarts, settle } = opened();
  // Reads the HUD anew at each call, as it changes with the events.
  const told = () => [hud().aim?.text, hud().button?.note, hud().readout?.v];
  // 59 - 19 leaves 40 and 59 - 27 leaves 32.
  expect(told()).toEqual(['Single 19 or Treble 9 leaves gold', 'keep 59 · 0 pts', '59']);
  await settle();
  throwDarts('S1');
  await settle();
  // From 58, S18, D13, D9 and T6 all leave Gold. Two are named and the other two become "+2".
  expect(told()).toEqual(['Single 18 or Double 13 (+2) leaves gold', 'keep 58 · 0 pts', '58']);
  throwDarts('D14');
  await settle();
  // 58 - 28 is 30, already below both Golds, so no light can help.
  expect(told()).toEqual(['Keep 30 (1 pt) or throw on', 'keep 30 · 1 pt', '30']);
});

it('takes the reading of a dart that leaves Gold, else the better berth, else the way to Gold', () => {
  // The first Tide is 59.
  const { runner, throwDarts } = opened({ fav: '40' });
  const best = (readings: string) => runner.best(darts(readings));
  // S19 leaves 40, the only Gold here. In the second pair both scores are open water, but S1
  // leaves 58, from where S18 makes 40, while 39 is past it.
  expect([best('T19 D19 S19'), best('S20 S1')]).toEqual([2, 1]);
  throwDarts('S1');
  // S20 leaves 38, a bronze worth 1. S1 leaves 57, one dart from Gold, which counts 0.5.
  expect(best('S1 S20')).toBe(1);
});

it('moves the aim with the score, and shows an early thrower no other boat', async () => {
  const { hud, throwDarts, settle } = opened({}, 2);
  const told = () => [hud().who?.name, hud().readout?.v, hud().button?.note];
  await settle();
  throwDarts('S1');
  // Long enough for the next lights, though the boat may still sail.
  await vi.advanceTimersByTimeAsync(200);
  expect(told()).toEqual(['Name 1 to throw', '58', 'keep 58 · 0 pts']);
  throwDarts('S1 S1');
  await vi.advanceTimersByTimeAsync(200);
  throwDarts('S20');
  expect(told()).toEqual(['Name 2 to throw', '59', 'keep 59 · 0 pts']);
  await settle();
  expect(told()).toEqual(['Name 2 to throw', '39', 'keep 39 · 0 pts']);
});

it('hides the score with the sum, until the boat has come to rest', async () => {
  const { hud, throwDarts, settle } = opened({ sum: 'off', rounds: 5 });
  await settle();
  throwDarts('S1');
  await settle();
  expect([hud().readout?.v, hud().button?.note]).toEqual(['??', 'keep your berth']);
  // 59 - 1 - 18 is 40, which ends the visit.
  throwDarts('S18');
  await vi.advanceTimersByTimeAsync(600);
  expect(hud().readout).toMatchObject({ k: 'Berth', v: '40' });
  await settle();
  expect(hud().readout).toMatchObject({ k: 'Left', v: '66' });
});

it('drops no anchor for the next player while this boat still comes in', async () => {
  const { runner, hud, throwDarts, settle } = opened({}, 2);
  await settle();
  const { button } = hud();
  throwDarts('S19');
  // The button was taken before the dart, so its press belongs to a visit that is over.
  expect(button && runner.press(button)).toBe(false);
  await settle();
  expect(hud().button?.note).toBe('keep 59 · 0 pts');
});

it('keeps a finished game once, also when its end is undone and played again', async () => {
  const { runner, throwDarts, points, settle } = opened({ rounds: 1 });
  throwDarts('S19');
  await settle();
  expect(points()).toEqual([5]);
  runner.undo();
  // T20 goes to -1, aground. The new result replaces the 5 points instead of joining them.
  throwDarts('T20');
  await settle();
  expect(points()).toEqual([0]);
});

it('says what wins a sudden death, round by round', async () => {
  const { runner, hud, settle } = opened({ rounds: 1 }, 2);
  const told: unknown[] = [];
  // Everyone drops anchor at once on the same Tide, so each round is a tie. Eight visits by two
  // seats make four rounds, the first of them ordinary play.
  for (let visits = 0; visits < 8; visits++) {
    await settle();
    if (visits % 2 === 0) told.push(hud().who?.sub?.split(' · ')[1]);
    const { button } = hud();
    if (button) runner.press(button);
  }
  expect(told.slice(1)).toEqual(['BEST BERTH WINS', 'BEST BERTH WINS', 'NEAREST TO GOLD WINS']);
});
