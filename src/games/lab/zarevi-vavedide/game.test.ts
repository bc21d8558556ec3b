/*
 * Plays the game on a test bench in its flat form and checks what the HUD, view and state say at
 * each moment. Darts are thrown, then fake time is either settled or moved on by 100 ms, so that a
 * test can look between a dart and its full effect. The last test feeds made-up endings straight
 * to results.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bench } from '../kit/test-bench';
import game from './game';
import { results } from './results';
import { GOLD, numbersText } from './view';
import { opposite, zone } from './zone';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * The fixed seed makes the tail fall alike on every run. press reports whether the button took
 * effect, and gives false when the HUD has none.
 */
async function opened(seats = 2, options = {}) {
  const table = bench(game, { hostSeed: () => 5 });
  table.runner.stage.goFlat();
  table.launch(seats, options);
  await table.settle();
  const press = () => {
    const { button } = table.now().hud;
    return !!button && table.runner.press(button);
  };
  return { ...table, press };
}

it('tells what creaks for the next dart once this one has been seen, and calls the next thrower with the tail', async () => {
  const { throwDarts, now, settle } = await opened();
  const { creaky } = now().state;
  // The number across the board from the tail, out of reach of the three that creak for the second
  // dart.
  const safe = `S${opposite(creaky)}`;
  throwDarts(safe);
  // Before settling, the HUD still shows the single creaky number and an empty sack, though the
  // dart has been thrown.
  expect(now().hud).toMatchObject({ aim: { text: String(creaky) }, readout: { v: '0' } });
  await settle();
  expect(now().hud).toMatchObject({
    aim: { text: numbersText(zone(creaky, 3)) },
    readout: { v: '1' },
    button: { note: 'bank 1 gem', lit: true },
  });

  // A treble on the tail's own number wakes him with the second dart. After 100 ms the old thrower
  // and sack still show; only settling calls Name 2.
  throwDarts(`T${creaky}`);
  await vi.advanceTimersByTimeAsync(100);
  expect(now().hud).toMatchObject({ who: { name: 'Name 1 to throw' }, readout: { v: '1' } });
  expect(now().hud.slots?.[1]?.color).toBeTruthy();
  await settle();
  expect(now().hud).toMatchObject({ who: { name: 'Name 2 to throw' }, aim: { text: String(now().state.creaky) } });
  expect(now().view).toMatchObject({ sack: 0, wakes: [1, 0], badges: [1, 0] });
});

it("marks a golden egg's dart, also the last of a visit", async () => {
  const { throwDarts, now, settle } = await opened();
  // Two darts come first, so that the bull is the visit's third and falls in the last slot.
  throwDarts('S0 S0');
  await settle();
  throwDarts('BULL');
  await vi.advanceTimersByTimeAsync(100);
  expect(now().hud.slots).toMatchObject([undefined, undefined, { color: GOLD }]);
});

it('tiptoes away by its button, once a visit, and back again by an undo', async () => {
  const { runner, throwDarts, now, press, settle } = await opened();
  // A double with the first dart is worth 1 × 2 = 2 gems, the bank expected below.
  throwDarts(`D${opposite(now().state.creaky)}`);
  await settle();
  // The second press comes before the first has settled and must not skip the next player too.
  expect([press(), press()]).toEqual([true, false]);
  expect(now().state).toMatchObject({ cur: 1, players: [{ bank: 2 }, { bank: 0 }] });
  await settle();
  expect(now().hud.button?.note).toBe('skip this go');
  runner.undo();
  expect(now()).toMatchObject({ state: { cur: 0, sack: 2 }, view: { sack: 2, banks: [0, 0] } });
});

it.each([
  [{ shared: true, winners: [0, 1], off: {} }, 'Still level after three tiptoe-offs: a shared win on 7 gems'],
  [{ off: {} }, 'Won the tiptoe-off (7 gems each)'],
  [{}, 'Level on 7 gems, woke Vurarav fewer times'],
  [{ ranking: [0, 2, 1] }, 'Most gems banked: 7 gems'],
])('%j is told as "%s"', async (outcome, sub) => {
  const { state } = (await opened(3)).now();
  // Seats 0 and 1 are level on 7 gems and seat 2 has 1, so the wording has to come from off,
  // shared and ranking.
  const players = state.players.map((player, seat) => ({ ...player, bank: seat < 2 ? 7 : 1 }));
  const over = { ...state, players, winners: [0], ranking: [0, 1, 2], ...outcome } as typeof state;
  expect(results(over)).toMatchObject({ sub, finish: [{ seat: 0, placed: 1 }, {}, { placed: 3 }] });
});
