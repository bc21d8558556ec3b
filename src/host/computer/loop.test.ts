/*
 * Runs the computer's loop on fake timers through one online match, first as guest and then as
 * host. The mocked frame hands out one shared `hint`, which the test changes between steps. Each
 * step continues from the darts and the pill of the one before, so the order matters and the
 * `playDart` counts add up.
 */
import { expect, test, vi } from 'vitest';
import { type OnlineMatch, onlineMatch } from '../online';
import { running } from '../session';
import { pill, startComputer } from './loop';

/**
 * Hoisted, because `vi.mock` factories are moved above the imports and could not reach an ordinary
 * constant.
 */
const hint = vi.hoisted(() => ({ seat: 0, aim: { segment: 20, multiplier: 3 }, showing: false, pause: false }));
const waitsForTurn = vi.hoisted(() => ({ value: false }));
vi.mock('../layout', () => ({ waitsForTurn }));
vi.mock('../frame', () => ({
  gameTurn: () => hint,
  gameWindow: () => ({}),
  onGameMessage: () => {},
}));

test('online, only the hosting app throws for its computer seat, once the game has shown the last dart', async () => {
  vi.useFakeTimers();
  // `startComputer` writes `PlixCPU` onto `window`, so there has to be one.
  vi.stubGlobal('window', {});
  const playDart = vi.fn(() => []);
  const match: Omit<OnlineMatch, 'role'> = {
    live: true,
    peerPresent: true,
    undoing: false,
    told: 0,
    keepsForLater: () => false,
    playDart,
    start() {},
    sendIn() {},
    quit() {},
  };
  running.value = { key: 'derby', title: '', options: {}, roster: [{ name: '', cpu: 'pro', dev: 'host' }] };
  onlineMatch.value = { ...match, role: 'guest' };
  startComputer();
  hint.showing = true;
  await vi.advanceTimersByTimeAsync(1000);
  expect(pill.value).toBeNull();
  hint.showing = false;
  await vi.advanceTimersByTimeAsync(5000);
  expect(pill.value).toEqual({ name: 'Opponent', online: true });
  expect(playDart).not.toHaveBeenCalled();

  onlineMatch.value = { ...match, role: 'host' };
  // A tick comes within 200 ms, then the first dart outside x01 waits 1300 ms.
  await vi.advanceTimersByTimeAsync(200 + 1300);
  expect(pill.value).toEqual({ name: 'Computer', online: false });
  expect(playDart).toHaveBeenCalledOnce();

  hint.showing = true;
  // Ten seconds stay below the 30 seconds after which the loop stops waiting for the game to show
  // the dart.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(playDart).toHaveBeenCalledOnce();
  hint.showing = false;
  await vi.advanceTimersByTimeAsync(400);
  expect(playDart).toHaveBeenCalledTimes(2);

  // Nobody would see its darts before the phone is turned.
  waitsForTurn.value = true;
  await vi.advanceTimersByTimeAsync(5000);
  expect(playDart).toHaveBeenCalledTimes(2);
  waitsForTurn.value = false;

  hint.pause = true;
  await vi.advanceTimersByTimeAsync(5000);
  expect(playDart).toHaveBeenCalledTimes(2);
  hint.pause = false;

  // Whoever threw before is still on the screen, but throws no more.
  pill.value = { name: 'Computer 2', online: false };
  hint.showing = true;
  await vi.advanceTimersByTimeAsync(5000);
  expect(pill.value).toBeNull();
  hint.showing = false;
  await vi.advanceTimersByTimeAsync(400);
  expect(pill.value).toEqual({ name: 'Computer', online: false });
  expect(playDart).toHaveBeenCalledTimes(2);
  // Up to 200 ms pass until the loop sees the change, then 1000 ms with the name on screen: 1200
  // at most, within the 1400 advanced here.
  await vi.advanceTimersByTimeAsync(1000);
  expect(playDart).toHaveBeenCalledTimes(3);

  // No dart counts meanwhile, so it does not even take aim.
  onlineMatch.value = { ...match, role: 'host', undoing: true };
  // Lets the 350 ms release of the third dart run out, so only `undoing` can hold back the next
  // throw.
  await vi.advanceTimersByTimeAsync(1000);
  pill.value = null;
  await vi.advanceTimersByTimeAsync(5000);
  expect(pill.value).toBeNull();
});
