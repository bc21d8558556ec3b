/*
 * Plays the game on a test bench, with fake timers and a fixed seed, and checks what players get
 * to see: figures, banners, results and the practice log. Darts change the state at once, while
 * the view catches up only as time is moved on. Most tests therefore throw, look, let things
 * settle and look again.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { readBests, readPracticeLog } from '../../../common/practice-store';
import { memoryStore } from '../../../common/storage';
import type { Thrower } from '../../../contract/launch';
import type { Surroundings } from '../engine/surroundings';
import { bench } from '../kit/test-bench';
import { spokenTarget } from './events';
import game from './game';
import { aimFor } from './logic';
import type { Part } from './state';

// The events wait between their steps. With real timers the tests would have to sit through that.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Meant to outlast the events that are still playing. Longer events or pauses may need more.
 */
const SETTLED_MS = 15_000;

/**
 * A storage can be handed in so that several games share one log, as the test of best values does.
 */
function opened(options = {}, names = ['Ann'], keep = memoryStore(), around: Partial<Surroundings> = {}) {
  const { runner, launch, heard, throwDarts } = bench(game, { hostSeed: () => 1, keep, ...around });
  runner.stage.goFlat();
  launch(names, options);
  const state = () => {
    if (!runner.state.value) throw new Error('No game');
    return runner.state.value;
  };
  return {
    keep,
    runner,
    heard,
    throwDarts,
    state,
    hit: (darts = 1) => {
      // The aim is worked out anew for each dart, since a hit makes another part the target.
      for (let dart = 0; dart < darts; dart++) runner.intake.take(aimFor(state()));
    },
    hud: () => game.hud(state(), runner.ctx.view as never),
    settle: () => vi.advanceTimersByTimeAsync(SETTLED_MS),
  };
}

it('takes the reading that lifts the part, and a miss before one that touches the edge', () => {
  const { runner, state } = opened();
  const [part, ...rest] = state().parts;
  // The first part is turned into a double 2, so that single 2 touches its edge whatever patient
  // the seed brings.
  runner.state.value = { ...state(), parts: [{ ...part, kind: 'D', n: 2 } as Part, ...rest] };
  const best = (readings: string) => runner.best(darts(readings));
  // The answers are positions in the list: single 17 wins over single 2 in either order, and
  // double 2 wins over both.
  expect([best('S17 S2'), best('S2 S17'), best('S17 S2 D2')]).toEqual([0, 1, 2]);
});

it('ends with the winner’s points beside the winner, whoever threw last', async () => {
  const { hit, state, runner, settle } = opened({ mode: 'party' }, ['Ann', 'Ben']);
  hit();
  await settle();
  // Ben is made the one to throw while Ann, who has the points, is the winner. The readout must
  // follow the winner.
  const { pills, readout } = game.hud({ ...state(), cur: 1, over: true, winner: 0 }, runner.ctx.view as never);
  expect(readout?.v).toBe(pills?.[0]?.v);
  expect(readout?.v).not.toBe(pills?.[1]?.v);
});

it('records practice once, also when its end is undone and played again', async () => {
  const { keep, runner, hit, throwDarts, settle } = opened({ mode: 'practice' });
  hit(23);
  throwDarts('MISS');
  hit();
  await settle();
  // 23 hits, a miss and a hit are 25 darts with 24 hits, hence 96. At eight parts a patient, 24
  // hits save three.
  expect(readPracticeLog(keep)).toMatchObject([
    {
      game: 'rizezev',
      darts: 25,
      result: 96,
      pb: true,
      saved: 3,
      text: expect.stringMatching(/^D 100% · T 100% · 25 100% · Bull/),
    },
  ]);
  // Takes back the last hit. A miss and a hit then make 26 darts.
  runner.undo();
  throwDarts('MISS');
  hit();
  await settle();
  // The second ending has to replace the first. Were both kept, the log would have two entries and
  // the total would be 51.
  expect(readPracticeLog(keep).map(({ darts }) => darts)).toEqual([26]);
  expect(keep.getJson('plix-practice-total')).toBe(26);
  expect(keep.getJson('plix-practice-rizezev')).toMatchObject({ sessions: 1, B: { a: 5, h: 3 }, S: { a: 0, h: 0 } });
});

it('takes only a longer and better practice for a best, and other modes for none', async () => {
  const keep = memoryStore();
  keep.setJson('plix-practice-pb', { rizezev: { value: 96, at: 1 }, climb: { value: 7, at: 2 } });
  const again = opened({ mode: 'practice' }, ['Ann'], keep);
  again.hit(23);
  again.throwDarts('MISS');
  again.hit();
  await again.settle();
  // 96 only equals the stored best, so the old entry with its time of 1 stays.
  expect([readBests(keep).get('rizezev')?.at, readPracticeLog(keep)[0]?.pb]).toEqual([1, false]);
  const party = opened({}, ['Ann'], keep);
  party.hit(8);
  await party.settle();
  // Still one entry: the game without practice mode has added none.
  expect(readPracticeLog(keep)).toHaveLength(1);
  const perfect = opened({ mode: 'practice' }, ['Ann'], keep);
  perfect.hit(24);
  await perfect.settle();
  // A perfect 100 beats 96, and the best of the other game in the same record is left as it was.
  expect([readBests(keep).get('rizezev')?.value, readBests(keep).get('climb')?.value]).toEqual([100, 7]);
});

it('shows a lost life and a lifted part with their moments, and calls the next target at once', async () => {
  const { hud, hit, runner, settle } = opened({}, ['Ann', 'Ben']);
  await settle();
  hit();
  // No time has passed yet: the next target is called already, but the points on show are still 0.
  const called = hud().aim?.text;
  expect(hud().readout?.v).toBe(0);
  await settle();
  expect([hud().aim?.text, hud().pills?.map(({ v }) => v)]).toEqual([
    called,
    [runner.state.value?.players[0]?.points, 0],
  ]);
});

it('shares the first place between players who are level, and names them all', async () => {
  const { heard, hud, runner, state, settle } = opened({ rule: 'shaky', level: 'custom', custom: 1 }, [
    'Ann',
    'Ben',
    'Cat',
  ]);
  // Each player has one life and throws one dart, a single beside the target, which buzzes under
  // this rule. Three darts end the game with everyone out on 0 points.
  for (let dart = 0; dart < 3; dart++) {
    const bed = aimFor(state()).segment === 20 ? 1 : 20;
    runner.intake.take({ segment: bed, multiplier: 1 });
  }
  await settle();
  const { sub, board } = game.results(state());
  expect(sub).toBe('Everyone is off the ward. Ann, Ben & Cat share it with 0 points');
  expect(board?.map(({ win }) => win)).toEqual([true, true, true]);
  // One record for the game, not one for each winner.
  expect(heard('plix:record')).toHaveLength(1);
  // The parts that are still in are nobody's target any more.
  expect(hud().tiles).toEqual([{ k: 'Lives', v: 'OFF' }]);
});

it('brings the next patient in together with the task, once the last one has been cheered', async () => {
  const { hit, runner, settle } = opened({ mode: 'solo' }, ['Ann', 'Ben']);
  await settle();
  hit(7);
  await settle();
  hit();
  const shown = new Map<string | undefined, number>();
  // Samples the banner every 50 ms until the view moves on, adding up how long each title was up.
  // The task must stay with the first patient all that time.
  while (runner.ctx.view?.patientNo === 1) {
    expect(runner.ctx.called?.patientNo).toBe(1);
    const title = runner.display.banner.value?.title;
    shown.set(title, (shown.get(title) ?? 0) + 50);
    await vi.advanceTimersByTimeAsync(50);
  }
  expect(runner.ctx.called?.patientNo).toBe(2);
  // A little under the 2000 ms that the event gives its cheer, to leave room for the 50 ms steps.
  expect(shown.get('PATIENT SAVED!')).toBeGreaterThanOrEqual(1900);
});

it('names all who get a life back together, for as long as it takes to read', async () => {
  const { runner, state, hit, settle } = opened({ mode: 'solo' }, ['Ann', 'Ben', 'Cat', 'Dee']);
  // Each player in turn throws a single in the target's number, then misses until the turn passes
  // on. All four must end up one life short, or they wouldn't share one banner.
  for (let seat = 0; seat < 4; seat++) {
    const { segment = 20 } = aimFor(state());
    runner.intake.take({ segment, multiplier: 1 });
    while (state().cur === seat) runner.intake.take('MISS');
  }
  expect(state().players.map(({ lives, max }) => max - lives)).toEqual([1, 1, 1, 1]);
  await settle();
  hit(8);
  const shown = new Map<string | undefined, number>();
  // A fixed 20 seconds, long enough to take in both the saving and the banner after it.
  for (let ms = 0; ms < 20_000; ms += 50) {
    const line = runner.display.banner.value?.sub;
    shown.set(line, (shown.get(line) ?? 0) + 50);
    await vi.advanceTimersByTimeAsync(50);
  }
  expect(shown.get('Ann, Ben, Cat & Dee have a cup of tea')).toBeGreaterThanOrEqual(1000);
});

it.each([
  ['S', '7', 'any 7'],
  ['OB', '25/50', 'any bull'],
  ['OB', '25', 'outer bull'],
  ['B', 'BULL', 'bullseye'],
  ['T', 'T20', 'treble 20'],
  ['D', 'D16', 'double 16'],
] as const)('calls a part of kind %s, %s, as "%s"', (kind, tag, spoken) => {
  expect(spokenTarget({ kind, tag })).toBe(spoken);
});

// 27 darts are thrown in turns of three. The first seat has the three misses and 12 of the hits,
// which makes 15, and the second seat has the other 12. With nobody throwing by hand at this
// device, nothing is logged.
it.each([
  ['person remote', 15],
  ['remote person', 12],
  ['computer person', 12],
  ['computer remote', undefined],
])('logs the practice of who threw by hand at this device (%s)', async (throwers, darts) => {
  const throwerOf = (seat: number) => throwers.split(' ')[seat] as Thrower;
  const { throwDarts, hit, keep, settle } = opened({ mode: 'practice' }, ['Ann', 'Ben'], memoryStore(), { throwerOf });
  throwDarts('MISS MISS MISS');
  hit(24);
  await settle();
  expect(readPracticeLog(keep)[0]?.darts).toBe(darts);
});

it('calls nobody a winner who was thrown off the ward alone', () => {
  const { state } = opened();
  // The ending is laid over a fresh state. Even with seat 0 set as winner, a single player who
  // lost all lives must get no win, no rank and no first place.
  const { title, sub, finish, board, rows } = game.results({ ...state(), over: true, how: 'second', winner: 0 });
  expect([title, sub, finish?.[0]?.placed, board?.[0]?.win]).toEqual(['OFF THE WARD', '0 points', 2, false]);
  expect(rows?.[0]).toMatchObject({ rank: '', first: false });
});
