// What every lab game must do. A new folder with a meta.json is tested here without being named.
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { readLabRegistry } from '../../../tools/build/lab-registry';
import { range } from '../../common/numbers';
import { mulberry32 } from '../../common/random';
import { CATEGORIES, type LabEntry, type OptionRow } from '../../contract/lab';
import { LabCommon } from '../show/common';
import { anyDart, bench } from './kit/test-bench';
import type { LabGame, LabState } from './kit/types';

/**
 * Seed 1 plays with the fewest players and no options given, seed 2 with the most players, and
 * seeds 3 to 12 draw their number from the whole span.
 */
const SEEDS = range(1, 12);
/**
 * Stops a game that never ends. One that has put out no record by then fails the check for exactly
 * one record.
 */
const MOST_STEPS = 3000;

const registry = readLabRegistry();
const games = import.meta.glob<LabGame<LabState>>('./*/game.tsx', { eager: true, import: 'default' });
const valuesOf = (row?: OptionRow) => (!row || typeof row[2] === 'string' ? [] : row[2].map(([value]) => value));

/**
 * Freezes to any depth, parents before children. A rule that writes to its old state then throws
 * here, since modules run in strict mode. A state that contained itself would recurse without end.
 */
function freeze<T>(value: T): T {
  if (value && typeof value === 'object') Object.values(Object.freeze(value)).forEach(freeze);
  return value;
}

/** Plays a game through the kit, with players, options and darts drawn from the seed. `undoing` takes every step twice. */
async function playThrough(entry: LabEntry, game: LabGame<LabState>, seed: number, undoing = false) {
  // Two generators from one seed: `source` makes the choices, and `random` feeds `anyDart`. Both
  // are drawn from before the step is taken, so the undoing run draws the same values as the plain
  // one.
  const source = LabCommon.rng(seed);
  const random = mulberry32(seed);
  const seats = [entry.min, entry.max][seed - 1] ?? entry.min + source.int(entry.max - entry.min + 1);
  const options = seed === 1 ? [] : entry.opts.map((row) => [row[1], source.pick(valuesOf(row))]);
  const { runner, launch, heard } = bench(game, { hostSeed: () => seed });
  const states: LabState[] = [];
  await game.loading?.();
  runner.stage.goFlat();
  launch(
    range(1, seats).map((seat) => `Name ${seat}`),
    Object.fromEntries(options),
  );
  for (let step = 0; runner.running && step < MOST_STEPS; step++) {
    // Frozen, so that rules which change the state they were given fail.
    const state = freeze(runner.running);
    states.push(state);
    const offers = game.offers?.(state) ?? [];
    const button = game.hud?.(state, game.view?.(state), runner.ctx).button;
    // The two ways to end a visit without a dart: the button of the HUD, if it ends visits, or the
    // clock running out. On one step in ten the first one on hand is used.
    const ends = [button?.endsVisit && button.action, game.clock?.limit(state) && game.clock.timeOut(state)];
    // Here a dart would be refused or would not be the way forward, so an offer is picked without
    // leaving it to chance.
    const waiting = game.accepts?.(state) === false || offers.some(({ type }) => game.movesOn?.includes(type));
    const end = source.chance(0.1) ? ends.find((step) => !!step) : undefined;
    const action = end || (waiting || source.chance(0.1) ? source.pick(offers) : undefined);
    const dart = action ? null : (source.chance(0.4) && runner.turn()?.aim) || anyDart(random);
    // Kept as a function because the undoing run takes the very same action or dart a second time,
    // without a new draw.
    const take = () => (action ? runner.ctx.act(action) && end && runner.endVisit() : runner.intake.take(dart));
    take();
    // A step that left the state as it was has nothing of its own to undo, and actions listed in
    // `movesOn` are left out too. A dart counts as type 'dart'.
    const undone = undoing && runner.state.value !== state && !game.movesOn?.includes(action?.type ?? 'dart');
    if (undone && runner.undo()) end ? runner.endVisitAgain() : take();
    // No further, or a game with a clock would play itself.
    do await vi.advanceTimersToNextTimerAsync();
    while (!runner.ctx.idle);
    // The HUD is asked once more for the old state after the show has moved on, and must cope with
    // that too.
    game.hud?.(state, game.view?.(state), runner.ctx);
  }
  const last = runner.state.value as LabState;
  return { seats, last, states: [...states, last], records: heard('plix:record') };
}

const warnings = vi.spyOn(console, 'warn');
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  warnings.mockClear();
});

it('gives every game a place that no other has', () => {
  expect(registry.length).toBeGreaterThan(0);
  expect(new Set(registry.map(({ order }) => order)).size).toBe(registry.length);
});

describe.each(registry)('$key', (entry) => {
  const game = games[`./${entry.slug}/game.tsx`] as LabGame<LabState>;

  it('has a sound meta record', () => {
    expect([entry.key, game.meta.key]).toEqual([entry.slug, entry.slug]);
    expect(CATEGORIES).toContain(entry.cat);
    expect(['party', 'vs']).toContain(entry.mode);
    expect(`${entry.accent} ${entry.ink} ${entry.rgb}`).toMatch(/^(#[\da-f]{6} ){2}\d+,\d+,\d+$/);
  });

  it.each(SEEDS)('plays seed %i to a record, and the same way with every step undone and repeated', async (seed) => {
    const { seats, last, states, records } = await playThrough(entry, game, seed);
    expect(warnings).not.toHaveBeenCalled();
    expect(records).toHaveLength(1);
    // States have to come through a clone with equal content.
    expect(LabCommon.clone(states)).toEqual(states);
    expect((await playThrough(entry, game, seed, true)).states).toEqual(states);

    // A reducer may answer an action it doesn't know with nothing or with the same object. An
    // equal copy fails, because `toBe` compares identity. The finished state must treat a further
    // dart likewise.
    for (const state of states) expect(game.logic.reduce(state, { type: 'no such action' }) ?? state).toBe(state);
    expect(game.logic.reduce(last, { type: 'dart', dart: { segment: 20, multiplier: 1 } }) ?? last).toBe(last);

    // A game without `results` falls back to an empty list and fails on the next line. Not every
    // seat must be listed, but none may be listed twice.
    const finish = game.results?.(last, { before: undefined, now: undefined }).finish ?? [];
    expect(finish.length).toBeGreaterThan(0);
    expect(new Set(finish.map(({ seat }) => seat)).size).toBe(finish.length);
    for (const { seat, score = 0, placed = 1 } of finish) {
      expect(range(0, seats - 1)).toContain(seat);
      expect([Number.isFinite(score), placed >= 1]).toEqual([true, true]);
    }
  });

  it.runIf(entry.online !== false)('stays the same on every device of a match', async () => {
    type Device = ReturnType<typeof open>;
    const open = () => {
      // The same host seed on every device, so that what is drawn from it can't differ between
      // them.
      const device = bench(game, { online: () => true, hostSeed: () => 7 });
      device.runner.stage.goFlat();
      device.launch(Math.max(2, entry.min));
      return device;
    };
    await game.loading?.();
    const [watched, hidden] = [open(), open()];
    hidden.runner.hide(true);
    const random = mulberry32(7);
    const inputs: ((device: Device) => unknown)[] = [];
    for (let state = watched.runner.running; state && inputs.length < MOST_STEPS; state = watched.runner.running) {
      const act = game.offers?.(state).find(({ type }) => !game.movesOn?.includes(type));
      const dart = (random() < 0.5 && watched.runner.turn()?.aim) || anyDart(random);
      const sent = act && random() < 0.2 ? { act } : dart;
      const undoes = random() < 0.1;
      // Holds what was chosen, not what came of it, so the same input can be given to each device,
      // and later to the restarted one in a row.
      const input = ({ runner }: Device) => (undoes ? runner.undo() : runner.intake.take(sent));
      inputs.push(input);
      for (const device of [watched, hidden]) input(device);
      // About half of the inputs follow with no time passing, and so may arrive while the last
      // step is still being shown.
      await vi.advanceTimersByTimeAsync(random() < 0.5 ? 0 : 10_000);
    }
    // Its app was opened again, and is given the whole match at once.
    const restarted = open();
    for (const input of inputs) input(restarted);
    hidden.runner.hide(false);
    await vi.advanceTimersByTimeAsync(60_000);
    const endOf = ({ runner, heard }: Device) => {
      const { players, darts } = heard('plix:record').at(-1)?.record ?? {};
      return { state: runner.state.value, players, darts };
    };
    // Without this, devices that all lack a record would agree on `undefined` and pass.
    expect(endOf(watched).players).toBeDefined();
    expect([hidden, restarted].map(endOf)).toEqual([watched, watched].map(endOf));
  });
});
