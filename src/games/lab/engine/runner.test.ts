/*
 * Checks the runner around one small game: darts change the state at once, while their shows queue
 * up and run on a fake clock. A test builds its own table with toy or bench, throws darts or
 * presses, advances the clock with tick and reads the calls, the messages, the display signals or
 * the stores. The difference to keep in mind is between state(), the newest step, and
 * runner.called, the step that the screen has got to. Fake timers and the console.warn spy are
 * shared and reset after each test.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { shotLabel } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { memoryStore } from '../../../common/storage';
import { createRecorder } from '../../bridge/recorder';
import { playEvents } from '../../show/play-events';
import { tone } from '../../sound/recipe';
import { bench } from '../kit/test-bench';
import type { GameConfig, KitContext, KitScene, LabGame, LabState, MetaFile } from '../kit/types';
import type { Surroundings } from './surroundings';

/**
 * thrown holds labels rather than darts, so tests can compare it with the strings they throw.
 * events is replaced by each accepted step and is what the play hook gets to show.
 */
interface Toy extends LabState {
  config: GameConfig;
  thrown: string[];
  locked: boolean;
  events: { t: string }[];
}

/**
 * The seed is a number that is easy to find again in the config of a game begun online.
 */
const ONLINE = { online: () => true, hostSeed: () => 77 };
/**
 * The length of the toy's usual show. Offsets such as SHOW_MS / 4 or SHOW_MS - 1 place a check
 * inside a show or just before its end.
 */
const SHOW_MS = 100;
/**
 * The async variant lets promises settle between timers, which awaited shows need. Without an
 * argument no time passes, but work that is already due gets its turn.
 */
const tick = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

/** A bullseye wins, a double ends the visit, S1 is refused and S2 breaks the rules. "lock" toggles the wait for a button. */
const logic: LabGame<Toy>['logic'] = {
  // The opening has an event of its own, so an opening that was played leaves "first" in the log.
  init: (config) => ({ ...config, config, cur: 0, over: false, thrown: [], locked: false, events: [{ t: 'first' }] }),
  // Three outcomes matter here: a new object is an accepted step, the same object a refusal, and
  // an exception a failure that the runner warns of.
  reduce(state, { type, dart }) {
    // The turn goes to and fro between seats 0 and 1.
    const passed = { cur: 1 - state.cur };
    if (type === 'lock') return { ...state, locked: !state.locked, events: [] };
    if (type === 'pass') return { ...state, ...passed, events: [] };
    // An action that is neither lock nor pass and brings no dart counts as S1 and is refused
    // below. That is how ctx.act({ type: 'unknown' }) comes to return false.
    const t = dart ? shotLabel(dart) : 'S1';
    if (t === 'S2') throw new Error('broken');
    if (t === 'S1') return state;
    // D6 from seat 0 gives cur 1. BULL leaves cur where it is, and the results below rely on that
    // to name the winner.
    return { ...state, ...(t[0] === 'D' && passed), over: t === 'BULL', thrown: [...state.thrown, t], events: [{ t }] };
  },
};

/**
 * The roster tests depend on these limits and on the option's values being numbers, not strings.
 */
const meta = {
  key: 'toy',
  title: 'Toy',
  min: 2,
  max: 3,
  def: 2,
  opts: [['Laps', 'laps', [3, 5].map((laps) => [laps, String(laps)]), 3]],
} as MetaFile;

/** A game that has started and, unless its scene is still `loading`, has shown its opening. */
async function toy(hooks: Partial<LabGame<Toy>> = {}, around: Partial<Surroundings> = {}, loading = false) {
  // The hooks write here in the order in which they are called. The ending 3D tells that a scene
  // was there at that moment.
  const calls: string[] = [];
  const scene: KitScene = { dispose: () => void calls.push('dispose') };
  const table = bench<Toy, KitScene, unknown>(
    {
      meta,
      logic,
      // After a lock the state takes no darts until a second lock toggles it back.
      accepts: (state) => !state.locked,
      lobby: () => void calls.push('lobby'),
      start: (ctx) => void calls.push(ctx.scene ? 'start 3D' : 'start'),
      restore: (ctx) => void calls.push(ctx.scene ? 'restore 3D' : 'restore'),
      async play(ctx, events) {
        // Logged before the wait, so an entry means that a show has begun, not that it has run to
        // its end.
        calls.push(...events.map(({ t }) => t));
        await ctx.wait(SHOW_MS);
      },
      // The score counts the darts of both players together: D5 BULL is won by seat 1 and gives
      // each of them 2.
      results: ({ cur, config, thrown }) => ({
        title: 'WON',
        finish: [{ seat: cur, placed: 1, score: thrown.length }],
        board: config.players.map(({ name }, seat) => ({ name, win: seat === cur, score: thrown.length })),
      }),
      ...hooks,
    },
    around,
  );
  const { runner } = table;
  // Does nothing until the loader has run and put the real function here. From then on a test can
  // deliver the scene at the moment it chooses.
  let arrive = () => {};
  if (loading) runner.stage.load(() => new Promise((resolve) => (arrive = () => resolve(scene))));
  else runner.stage.goFlat();
  table.launch(['Ann', 'Bob']);
  // As long as the toy's own opening, so a test with the standard hooks begins just when that is
  // over.
  await tick(SHOW_MS);
  // The opening's entries would get in the way of tests that look at darts. With a loading scene
  // the log is kept, since the opening is part of what those tests check.
  if (!loading) calls.length = 0;
  // thrown is a function, so it reads the newest state each time and not the one from the start.
  return { ...table, calls, arrive, ctx: runner.ctx, display: runner.display, thrown: () => table.state()?.thrown };
}

/**
 * Keeps the expected warnings out of the output and lets tests look at them.
 */
const warnings = vi.spyOn(console, 'warn').mockImplementation(() => {});
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  // Clears the recorded warnings but keeps the silent implementation in place for the next test.
  warnings.mockClear();
});

describe('darts', () => {
  // The first message belongs to the launch and is skipped. Seats in messages count from 1, so D6
  // closes the visit of seat 1 before S7 goes to seat 2. After 25 ms the show of S5 has given way
  // to that of D6, although it would take 100 ms by itself, and S7 still waits.
  it('count at once for the seat that threw them, and show one after another', async () => {
    const { throwDarts, messages, calls } = await toy();
    throwDarts('S5 D6 S7');
    expect(messages.slice(1)).toMatchObject([
      { seat: 1, segment: 5 },
      { seat: 1, segment: 6 },
      { type: 'plix:visit-end' },
      { seat: 2, segment: 7 },
    ]);
    await tick(SHOW_MS / 4);
    expect(calls).toEqual(['S5', 'D6']);
  });

  // S5 counts, S1 returns the same state and S2 throws an error, so the visit holds one dart and
  // there is one warning. The undo then takes back S5, which shows that the other two left no step
  // behind.
  it('leave no trace when the rules refuse them or fail', async () => {
    const { throwDarts, heard, display, runner, state } = await toy();
    throwDarts('S5 S1 S2');
    expect(display.visit.value.darts).toHaveLength(1);
    expect(warnings).toHaveBeenCalledExactlyOnceWith('[toy] reduce', new Error('broken'));
    runner.undo();
    expect([heard('plix:dart').length, state()?.thrown]).toEqual([1, []]);
  });

  // S5 closes the sheet and is spent on that, so S6 is the first dart to count. S7 arrives while
  // the toy is locked and is not made up for after the second lock.
  it('are used up by the how-to sheet and dropped while the game waits for a button', async () => {
    const { throwDarts, display, ctx, thrown } = await toy();
    display.helpOpen.value = true;
    throwDarts('S5 S6');
    expect([ctx.act({ type: 'lock' }), ctx.act({ type: 'unknown' })]).toEqual([true, false]);
    throwDarts('S7');
    ctx.act({ type: 'lock' });
    await tick();
    expect(thrown()).toEqual(['S6']);
  });

  // The three calls of play are the opening, which returns 0, S5, which rejects, and BULL, which
  // returns nothing. The game still ends in one record, even though it has no results hook.
  it('still show after a hook has failed', async () => {
    const play = vi.fn().mockReturnValueOnce(0).mockRejectedValueOnce(new Error('no'));
    const { throwDarts, heard } = await toy({ play, results: undefined });
    throwDarts('S5 BULL');
    await tick();
    expect([play.mock.calls.length, heard('plix:record').length]).toEqual([3, 1]);
  });
});

describe('the show', () => {
  // Far longer than the runner lets people wait, so that a hurried show can be told from one at
  // its own pace.
  const BEFORE_MS = 8000;
  const play: LabGame<Toy>['play'] = ({ wait }) => wait(BEFORE_MS);
  const cpu = [{ name: 'Ann' }, { name: 'CPU', cpu: 'easy' as const }];
  // Steps through the clock until nothing is showing and returns the time, rounded up to 50 ms. It
  // gives 0 when the show is idle already.
  const idleAfter = async (ctx: { idle: boolean }) => {
    let ms = 0;
    for (; !ctx.idle; ms += 50) await tick(50);
    return ms;
  };

  // The game calls first and then goes on, so nobody has to wait for the 8000 ms. A single dart
  // gets them in full. With two thrown at once the first show shrinks to 2500 ms and the second
  // keeps its whole time.
  it('takes its time after the call, and hurries once somebody throws on', async () => {
    const { throwDarts, ctx } = await toy({
      play(show, _, state) {
        show.call(state);
        return show.wait(BEFORE_MS);
      },
    });
    await idleAfter(ctx);
    throwDarts('S5');
    expect(await idleAfter(ctx)).toBe(BEFORE_MS);
    throwDarts('S5 S6');
    expect(await idleAfter(ctx)).toBe(2500 + BEFORE_MS);
  });

  // The opening's sounds are emptied out first. S5 gives two sounds at once and a third at exactly
  // 60 ms. S6 adds its two, but the undo after 30 ms cancels the later one, so five is the total
  // and not six.
  it('plays the game’s own sounds beside the kit’s, some of them later, and none after an undo', async () => {
    const honk = [tone(220, 0.4, 'square', 0.1)];
    const { throwDarts, sounds, runner } = await toy({
      play: ({ sfx, later, wait }) => {
        sfx(honk, 'bell');
        later(60, () => sfx(honk));
        return wait(SHOW_MS);
      },
    });
    sounds.length = 0;
    throwDarts('S5');
    await tick(59);
    expect(sounds).toEqual([honk, 'bell']);
    await tick(1);
    expect(sounds).toEqual([honk, 'bell', honk]);
    await tick(SHOW_MS);
    throwDarts('S6');
    await tick(30);
    runner.undo();
    await tick(SHOW_MS);
    expect(sounds).toHaveLength(5);
  });

  /** A computer has thrown its last dart, and the show still runs. */
  async function computersDart() {
    // Uses bench directly because the line-up needs a computer. Ann's D5 passes the turn to seat
    // 1, whose own D5 passes it back, and the table is returned while that last show runs.
    const table = bench<Toy, KitScene, unknown>({ meta, logic, play });
    table.runner.stage.goFlat();
    table.runner.takeRoster(cpu, { autostart: true });
    await idleAfter(table.ctx);
    table.throwDarts('D5');
    await idleAfter(table.ctx);
    table.throwDarts('D5');
    return table;
  }

  // One dart for each visit is reported, while three is the usual number and is left out. With 0
  // the game asks for no dart, and that is left out too.
  it('tells the app of visits with fewer than three darts, but of none while it waits', async () => {
    const fewer = async (darts: number) => (await toy({ dartsPerVisit: () => darts })).runner.turn()?.dartsPerVisit;
    expect([await fewer(1), await fewer(3), await fewer(0)]).toEqual([1, undefined, undefined]);
  });

  // The show asks for 8000 ms, yet it is over in under 3000 because a person is up next. The
  // showing flag then disappears from the turn instead of becoming false.
  it('lets a person throw within three seconds of a computer’s last dart', async () => {
    const { runner, ctx } = await computersDart();
    expect(runner.turn()).toMatchObject({ seat: 0, showing: true });
    expect(await idleAfter(ctx)).toBeLessThan(3000);
    expect(runner.turn()?.showing).toBeUndefined();
  });

  it('has a computer wait for a whole opening, and then until people have seen who is up and what is new', async () => {
    // The opening takes 500 ms. Later plays call at once and keep something running beside the
    // call for 9000 ms; all but D6 add a banner after 700 ms.
    const hooks: Partial<LabGame<Toy>> = {
      start: ({ wait }) => wait(500),
      play({ beside, call, later, banner }, events, state, previous) {
        if (!previous) return;
        call(state);
        beside(9000);
        if (events[0]?.t !== 'D6') later(700, () => banner('NEWS'));
      },
    };
    const { throwDarts, runner, ctx } = await toy(hooks, { throwerOf: () => 'computer' });
    // Measures how long the turn is still marked as showing, which is what a computer waits for,
    // and not how long the show runs.
    const waitMs = async () => {
      const began = performance.now();
      while (runner.turn()?.showing) await tick(50);
      return performance.now() - began;
    };
    // toy has already let SHOW_MS of the opening pass, so 400 ms are left.
    expect(await waitMs()).toBe(500 - SHOW_MS);
    throwDarts('D5');
    await tick();
    // For D5 this is the 700 ms until the news and 1000 more to read it; D6 below has no news and
    // needs the 1000 alone. In both cases the show itself is not idle yet, so what runs beside the
    // call does not hold up the computer.
    expect([await waitMs(), ctx.idle]).toEqual([1700, false]);
    await tick(9000);
    throwDarts('D6');
    await tick();
    expect([await waitMs(), ctx.idle]).toEqual([1000, false]);
  });

  // At 2100 ms the computer's show is still being hurried. The winning dart thrown into it is
  // shown at its own pace, or the total would come out below 8000 ms.
  it('gives a dart its own time, also when it was thrown while a computer’s show hurried', async () => {
    const { throwDarts, ctx } = await computersDart();
    await tick(2100);
    throwDarts('BULL');
    expect(await idleAfter(ctx)).toBeGreaterThan(BEFORE_MS);
  });

  // The show of S5 is still unfinished after 5000 ms on a hidden page. Of the three darts thrown
  // meanwhile S6 and S7 are not played: the screen is restored to the state before D8, and D8 is
  // shown alone.
  it('stands still on a hidden page, and then shows the latest step alone', async () => {
    const { runner, throwDarts, calls, ctx } = await toy();
    throwDarts('S5');
    runner.hide(true);
    await tick(5000);
    expect(ctx.idle).toBe(false);
    throwDarts('S6 S7 D8');
    runner.hide(false);
    await tick(5000);
    expect([calls, ctx.idle]).toEqual([['S5', 'restore', 'D8'], true]);
  });

  // All eight darts are singles, so no visit ends between them. The opening's own event is left
  // out as well as the first seven darts: the scene is started, restored and shown S10. The second
  // round does the same with the scene already there.
  it('leaves out what nobody could follow, also while the scene loads', async () => {
    const { throwDarts, calls, arrive, ctx } = await toy({}, {}, true);
    throwDarts('S3 S4 S5 S6 S7 S8 S9 S10');
    arrive();
    await tick(5000);
    expect(calls).toEqual(['start 3D', 'restore 3D', 'S10']);
    throwDarts('S3 S4 S5 S6 S7 S8 S9 S10');
    await tick(5000);
    expect([calls.slice(3), ctx.idle]).toEqual([['restore 3D', 'S10'], true]);
  });

  // play returns a number here, which counts as the length of the show. Hiding and showing the
  // page skips from S5 to D6, and neither the banner of S5 nor the darts of the visit that D6
  // ended may be left over.
  it('takes its banner and the ended visit with it when it is cut short', async () => {
    const { runner, throwDarts, display } = await toy({
      play({ banner }, [event]) {
        if (event?.t === 'S5') banner('FIVE');
        return SHOW_MS;
      },
    });
    throwDarts('S5 D6');
    await tick();
    expect(display.banner.value?.title).toBe('FIVE');
    runner.hide(true);
    runner.hide(false);
    await tick(5000);
    expect([display.banner.value, display.visit.value.darts]).toEqual([null, []]);
  });

  // Run with the winning dart alone and with two shows waiting before it. The record goes out as
  // soon as the page is hidden, and just once. On return the winning moment is still to be shown,
  // so the results sheet must wait for it.
  it.each(['BULL', 'S5 S6 BULL'])(
    'counts a game that is over when its page is hidden, and shows its results after the last moment (%s)',
    async (darts) => {
      const { runner, throwDarts, heard, display } = await toy();
      throwDarts(darts);
      runner.hide(true);
      expect(heard('plix:record')).toHaveLength(1);
      await tick(5000);
      runner.hide(false);
      expect(display.screen.value).toBe('play');
      await tick(5000);
      expect([heard('plix:record').length, display.screen.value]).toEqual([1, 'over']);
    },
  );
});

describe('the call', () => {
  /** The task on the screen: who throws, after how many darts, and what the visit's places show. */
  const taskOf = ({ runner, display }: Awaited<ReturnType<typeof toy>>) =>
    `${runner.called.value?.cur} ${runner.called.value?.thrown.length} ${display.visit.value.darts.map(shotLabel).join()}`;

  // At 99 ms the screen still has the thrower, the count and the dart of the old visit; at 100 ms
  // all three change together. A mixture such as the new thrower above the old dart must not
  // appear.
  it('moves the task as a whole when the show is over; a label comes in its own frame', async () => {
    const table = await toy();
    table.throwDarts('D6');
    expect(taskOf(table)).toBe('0 0 D6');
    await tick(SHOW_MS - 1);
    expect(taskOf(table)).toBe('0 0 D6');
    await tick(1);
    expect(taskOf(table)).toBe('1 1 ');
  });

  // The play hook calls halfway, at 100 of 200 ms, and the screen moves on while ctx.idle is still
  // false. For BULL the same call is held until the show has ended, and the call hook is not run
  // for it, so its count stays at 1. The HUD then names the winner by the title of the results.
  it('comes when the game says so, while the show plays on, but never before the end of the last one', async () => {
    const called = vi.fn();
    const table = await toy(
      {
        call: (_, { cur }) => called(cur),
        async play(ctx, _, state) {
          await ctx.wait(SHOW_MS);
          ctx.call(state);
          await ctx.wait(SHOW_MS);
        },
      },
      {},
      true,
    );
    table.arrive();
    await tick(SHOW_MS);
    // The opening has made a call of its own, which would spoil the count.
    called.mockClear();
    await tick(SHOW_MS);
    table.throwDarts('D6');
    await tick(SHOW_MS);
    expect([taskOf(table), table.ctx.idle, called.mock.calls]).toEqual(['1 1 ', false, [[1]]]);
    await tick(SHOW_MS);
    table.throwDarts('BULL');
    await tick(SHOW_MS);
    expect(taskOf(table)).toBe('1 1 BULL');
    await tick(SHOW_MS);
    expect([taskOf(table), called.mock.calls.length]).toEqual(['1 2 BULL', 1]);
    expect(table.runner.hud(table.state(), undefined)).toMatchObject({ who: { name: 'WON' } });
  });

  // S7 is judged on the state after D6, so that state is called at once: seat 1 to throw and one
  // dart counted. The end of D6's show must not bring S7's result forward; this comes with the
  // show of S7.
  it('comes at once when the next dart is early, with the task that this one was judged on', async () => {
    const table = await toy();
    table.throwDarts('D6 S7');
    expect(taskOf(table)).toBe('1 1 S7');
    // The first dart's show must not call for the second.
    await tick(SHOW_MS / 2);
    expect(taskOf(table)).toBe('1 1 S7');
    await tick(SHOW_MS);
    expect(taskOf(table)).toBe('1 2 S7');
  });

  // D6 belongs to the same visit as S5, so the notes may stay. S7 opens a new visit and stands
  // without notes until its own show. Undoing S8 leaves S7 as the latest dart, and its notes are
  // back at once.
  it('leaves the last visit’s notes out from under an early dart, until that has its own show', async () => {
    const { throwDarts, display, runner } = await toy();
    const noted = () => display.noted.value === display.visit.value.id;
    throwDarts('S5');
    await tick(SHOW_MS / 2);
    throwDarts('D6');
    await tick();
    expect(noted()).toBe(true);
    throwDarts('S7');
    await tick();
    expect(noted()).toBe(false);
    await tick(SHOW_MS);
    expect(noted()).toBe(true);
    throwDarts('S8');
    runner.undo();
    expect(noted()).toBe(true);
  });

  // The question is the number of darts thrown, so each dart is answered on a new one. S5's answer
  // would come at 50 ms, when the next question is already up. Its show is cut, the screen is
  // restored, and just the answer to S6 is given.
  it('cuts an answer short that would stand beside the next question', async () => {
    const play: LabGame<Toy>['play'] = async ({ banner, wait }, [event]) => {
      await wait(SHOW_MS / 2);
      banner(`ANSWER ${event?.t}`);
      await wait(SHOW_MS);
    };
    const { throwDarts, banners, calls } = await toy({ question: ({ thrown }) => thrown.length, play });
    banners.length = 0;
    throwDarts('S5 S6');
    await tick(5000);
    expect([banners, calls]).toEqual([['ANSWER S6'], ['restore']]);
  });

  // S5 and D6 come from the same player, so both are praised. D5 ends a visit and S7 comes from
  // the other player: the praise for D5 is dropped, while the lines after each call still appear.
  it('says nothing more of whoever threw last once somebody else has thrown', async () => {
    const table = await toy({
      async play({ banner, call, wait }, [event], state) {
        await wait(SHOW_MS);
        banner(`WELL DONE, ${event?.t}`);
        await wait(SHOW_MS);
        call(state);
        banner(`NOW ${state.cur}`);
      },
    });
    await tick(5000);
    table.banners.length = 0;
    table.throwDarts('S5 D6');
    await tick(5000);
    table.throwDarts('D5 S7');
    await tick(5000);
    expect(table.banners).toEqual([
      'WELL DONE, S5',
      'NOW 0',
      'WELL DONE, D6',
      'NOW 1',
      'NOW 0',
      'WELL DONE, S7',
      'NOW 0',
    ]);
  });

  // The show itself lasts 100 ms, but its banner asks for 1200 ms. The call waits for the longer
  // of the two, and the banner is taken away at the same moment.
  it('leaves time to read about the last visit, and takes that away', async () => {
    const play: LabGame<Toy>['play'] = ({ banner }) => {
      banner('WELL DONE', '', '', 1200);
      return SHOW_MS;
    };
    const table = await toy({ play });
    await tick(5000);
    table.throwDarts('D6');
    await tick(1199);
    expect([taskOf(table), table.display.banner.value?.title]).toEqual(['0 0 D6', 'WELL DONE']);
    await tick(1);
    expect([taskOf(table), table.display.banner.value]).toEqual(['1 1 ', null]);
  });

  // After a show of 4000 ms the banner asks for 3000 more and gets 1000, measured on the clock and
  // not stretched or shortened with the show. A dart thrown while it is up removes it within 50 ms
  // and leaves nothing to catch up with.
  it('lets people read in real time, however long the show was, and no longer than until the next dart', async () => {
    const play: LabGame<Toy>['play'] = async ({ banner, wait }) => {
      await wait(4000);
      banner('WELL DONE', '', '', 3000);
    };
    const { throwDarts, display, runner, state } = await toy({ play });
    // Waits for a banner first, then counts in steps of 50 ms until it is gone.
    const readMs = async () => {
      for (; !display.banner.value; await tick(50));
      let ms = 0;
      for (; display.banner.value; ms += 50) await tick(50);
      return ms;
    };
    await readMs();
    throwDarts('D6');
    expect(await readMs()).toBe(1000);
    expect(runner.called.value).toBe(state());
    throwDarts('D6');
    for (; !display.banner.value; await tick(50));
    throwDarts('S7');
    await tick(50);
    expect([display.banner.value, runner.ctx.behind]).toEqual([null, 0]);
  });

  describe('with more news of one dart than fit in the time', () => {
    // Six events for each accepted step, each with a handler below that puts up its banner and
    // asks for SHOW_MS.
    const NEWS = range(1, 6).map((news) => ({ t: `NEWS ${news}` }));
    const tells =
      (title: string) =>
      (_: unknown, { banner }: KitContext<Toy>) => {
        banner(title);
        return SHOW_MS;
      };
    const busy: Partial<LabGame<Toy>> = {
      logic: { ...logic, reduce: (...step) => ({ ...(logic.reduce(...step) as Toy), events: NEWS }) },
      play: playEvents<Toy, KitContext<Toy>>(Object.fromEntries(NEWS.map(({ t }) => [t, tells(t)]))),
    };

    /** When each news of this dart came, and the call. */
    async function timesOf(dart: string, around: Partial<Surroundings> = {}, next?: { dart: string; ms: number }) {
      const { throwDarts, display, runner, state } = await toy(busy, around);
      await tick(9000);
      throwDarts(dart);
      // Taken right after the throw, so thrown is the state that this dart led to. The call is
      // recognised below by being this very object.
      const [began, thrown] = [performance.now(), state()];
      const since = () => Math.round(performance.now() - began);
      const news: number[] = [];
      const called: number[] = [];
      // A signal's subscriber is also run at once with the current value, which is why an empty
      // banner has to be passed over.
      display.banner.subscribe((banner) => void (banner && news.push(since())));
      runner.called.subscribe((moment) => void (moment === thrown && called.push(since())));
      await tick(next?.ms ?? 9000);
      if (next) throwDarts(next.dart);
      await tick(9000);
      // A second dart brings six news of its own, and these are cut off here.
      return { news: news.slice(0, NEWS.length), called: called[0] };
    }

    // Each news gets 700 ms instead of the 100 it asks for. The call comes at 1300 ms, before the
    // third, so the player can throw while the other four are still being told.
    it('calls the next dart of the visit in time, and lets each be seen beside it', async () => {
      expect(await timesOf('S5')).toEqual({ news: [0, 700, 1400, 2100, 2800, 3500], called: 1300 });
    });

    // D5 hands over to the other player, so the call waits for the news. After four at the full
    // pace the fifth comes 600 ms later instead of 700, which keeps the call within 4000 ms.
    it('has the last ones fly by where somebody else waits for the call', async () => {
      const { news, called } = await timesOf('D5');
      expect(news.slice(0, 5)).toEqual([0, 700, 1400, 2100, 2700]);
      expect(called).toBeLessThan(4000);
    });

    // Three news have come by 1400 ms. The dart at 1500 ms leaves less than 300 ms for the other
    // three, so they go by quicker than 100 ms each. For a computer they come at the game's own
    // pace of 100 ms.
    it('keeps nobody who has thrown on, or who waits for a computer', async () => {
      const { news } = await timesOf('S5', {}, { dart: 'S7', ms: 1500 });
      expect([news[2], (news[5] ?? 0) < 1500 + 3 * SHOW_MS]).toEqual([1400, true]);
      expect((await timesOf('S5', { throwerOf: () => 'computer' })).news).toEqual([0, 100, 200, 300, 400, 500]);
    });

    // In the second case the undo takes back S7 alone and S5 still counts. Its remaining news must
    // not start again all the same.
    it.each([
      ['an undo', ''],
      ['a dart that is undone at the same instant', 'S7'],
    ])('tells no more of them after %s', async (_, next) => {
      const { throwDarts, runner, banners } = await toy(busy);
      await tick(9000);
      throwDarts('S5');
      await tick(5 * SHOW_MS);
      if (next) throwDarts(next);
      runner.undo();
      banners.length = 0;
      await tick(9000);
      expect(banners).toEqual([]);
    });
  });

  // finish is called twice, first without and then with the name. In between, the HUD has neither
  // a thrower nor an aim, and no pill is lit. Undo and rematch both have to bring the upright HUD
  // back at once, while the show is still running.
  it('is nobody’s once the game is over, names the winner when told, and goes back with an undo', async () => {
    const { throwDarts, runner, display, ctx } = await toy({
      hud: ({ cur }) => ({
        who: { name: `${cur} to throw` },
        aim: { text: 'BULL' },
        pills: [{ k: '', v: '', on: true }],
      }),
      async play({ finish, wait }, _, state) {
        await wait(SHOW_MS);
        for (const named of [false, true]) {
          finish(state, named);
          await wait(SHOW_MS);
        }
      },
    });
    // Asks for the HUD of the called state, which is the one on the screen, not of the newest.
    const hud = () => {
      const { who, aim, pills } = runner.hud(runner.called.value, undefined);
      return [who?.name, aim?.text, pills?.[0]?.on];
    };
    const upright = ['0 to throw', 'BULL', true];
    await tick(5000);
    for (const again of [() => runner.undo(), () => runner.rematch()]) {
      throwDarts('BULL');
      await tick(SHOW_MS - 1);
      expect(hud()).toEqual(upright);
      await tick(1);
      expect(hud()).toEqual([undefined, undefined, false]);
      await tick(SHOW_MS);
      expect([hud(), ctx.idle]).toEqual([['WON', undefined, false], false]);
      again();
      expect([hud(), display.screen.value]).toEqual([upright, 'play']);
      await tick(5000);
    }
  });

  // The show asks for 8000 ms and makes no call itself. Within a visit the call comes after 3000
  // ms at the latest, and after 4000 where the turn goes to somebody else.
  it.each([
    ['S5', 3000],
    ['D5', 4000],
  ])('hurries a scene that is slow to tell what %s has done', async (dart, latestMs) => {
    const table = await toy({ play: ({ wait }) => wait(8000) });
    await tick(8000);
    table.throwDarts(dart);
    await tick(latestMs);
    expect(table.runner.called.value).toBe(table.state());
  });

  // After the undo the visit is empty again. On the page that comes back, S5 counts as shown and
  // D6 is still to be played, so the thrower is seat 0 with one dart counted, although both darts
  // are in their places.
  it('goes back with an undo, and is shown again on a page that comes back', async () => {
    const table = await toy();
    table.throwDarts('D6');
    table.runner.undo();
    expect(taskOf(table)).toBe('0 0 ');
    table.throwDarts('S5 D6');
    table.runner.hide(true);
    table.runner.hide(false);
    expect(taskOf(table)).toBe('0 1 S5,D6');
    await tick(SHOW_MS);
    expect(taskOf(table)).toBe('1 2 ');
  });
});

describe('undo', () => {
  // The line after the wait runs for the opening and for neither dart. S5's show was in flight or
  // cut short and S6's was waiting, and after the undo none of them may carry on.
  it('stops the show in flight and drops those that wait', async () => {
    const after: string[] = [];
    const { throwDarts, runner, ctx, display } = await toy({
      async play({ wait, banner }, [event]) {
        banner('Look');
        await wait(SHOW_MS);
        after.push(event?.t ?? '');
      },
    });
    throwDarts('S5 S6');
    await tick(SHOW_MS / 4);
    runner.undo();
    expect([ctx.idle, display.banner.value]).toEqual([true, null]);
    await tick(5000);
    expect(after).toEqual(['first']);
  });

  // The seat hook puts the second dart on seat 2, one beyond the two players, and the message
  // names it as 3. The first undo takes back the pass, of which the host hears nothing, the next
  // two take back darts, and the fourth finds no step and restores nothing.
  it('tells the host of darts only, also of those from outside the line-up', async () => {
    const { throwDarts, runner, ctx, heard, calls } = await toy({ seat: ({ thrown }) => (thrown.length ? 2 : 0) });
    throwDarts('S5 S6');
    ctx.act({ type: 'pass' });
    const undos = range(1, 4).map(() => {
      runner.undo();
      return heard('plix:undo').length;
    });
    expect(undos).toEqual([0, 1, 2, 2]);
    expect(heard('plix:dart').map(({ seat }) => seat)).toEqual([1, 3]);
    expect(calls).toEqual(['restore', 'restore', 'restore']);
  });

  // The host hears that the visit is open again and not of an undone dart, for S5 still counts.
  // The darts thrown afterwards must go into the same visit, so the record gives all three the
  // number 0.
  it('opens a visit that a button had ended, everywhere', async () => {
    const { throwDarts, runner, ctx, heard, display } = await toy();
    throwDarts('S5');
    if (ctx.act({ type: 'lock' })) ctx.visitEnd();
    await tick(2 * SHOW_MS);
    expect(display.visit.value.darts).toEqual([]);
    runner.undo();
    expect(display.visit.value.darts).toHaveLength(1);
    expect([heard('plix:visit-open').length, heard('plix:undo')]).toEqual([1, []]);
    throwDarts('S6 BULL');
    await tick(5000);
    expect(heard('plix:record')[0]?.record.darts.map(({ visit }) => visit)).toEqual([0, 0, 0]);
  });

  // A pass that only moves on is no step that people would miss, so a single undo removes both the
  // pass and S6. The host hears of one undo, for the one dart.
  it('takes back a step that only moves on with the one before it', async () => {
    const { throwDarts, runner, ctx, heard, thrown, state } = await toy({ movesOn: ['pass'] });
    throwDarts('S5 S6');
    ctx.act({ type: 'pass' });
    runner.undo();
    expect([thrown(), state()?.cur, heard('plix:undo').length]).toEqual([['S5'], 0, 1]);
  });

  // With no step yet there is nothing to undo, but the call returns true. After D5 S6 the undo
  // takes back S6; then D5 is the last dart, the game refuses, and false is returned with the
  // state unchanged.
  it('is refused where the game forbids it, and counts as done with nothing to take back', async () => {
    const { throwDarts, runner, heard, thrown } = await toy({
      undoRefusal: (state) => (state.thrown.at(-1) === 'D5' ? ['NO'] : null),
    });
    expect([runner.canUndo, runner.undo()]).toEqual([false, true]);
    throwDarts('D5 S6');
    expect([runner.canUndo, runner.undo()]).toEqual([true, true]);
    expect([runner.canUndo, runner.undo()]).toEqual([false, false]);
    expect([thrown(), heard('plix:undo').length]).toEqual([['D5'], 1]);
  });

  // Of 401 darts the first can no longer be taken back. A new start drops all earlier steps, so
  // the undo after it finds none.
  it('reaches 400 steps back, and never into the game before', async () => {
    const { throwDarts, runner, thrown } = await toy();
    for (const _ of range(1, 401)) throwDarts('S5');
    for (const _ of range(1, 401)) runner.undo();
    expect(thrown()).toEqual(['S5']);
    throwDarts('S6');
    runner.start();
    runner.undo();
    expect(thrown()).toEqual([]);
  });
});

describe('the visit clock', () => {
  // The key is the seat, so the time starts anew when the turn changes and runs on while the same
  // player throws.
  const clock: LabGame<Toy>['clock'] = {
    limit: ({ cur }) => ({ key: cur, seconds: 30 }),
    timeOut: () => ({ type: 'pass' }),
  };

  // The time starts after the show of S5. At 0 the visit is still open for a dart that is already
  // on its way; about two seconds later the game's own pass is taken and the host hears of the
  // visit's end. After the next show there are 30 seconds again.
  it('runs for each visit once its show is over, leaves time for a dart in the air, and ends it for the host too', async () => {
    const { throwDarts, ctx, heard, state } = await toy({ clock });
    throwDarts('S5');
    await tick(SHOW_MS + 250);
    expect([ctx.secondsLeft, state()?.cur]).toEqual([30, 0]);
    await tick(29_700);
    expect([ctx.secondsLeft, heard('plix:visit-end')]).toEqual([1, []]);
    await tick(1500);
    expect([ctx.secondsLeft, heard('plix:visit-end')]).toEqual([0, []]);
    await tick(1000);
    expect([state()?.cur, heard('plix:visit-end').length]).toEqual([1, 1]);
    await tick(SHOW_MS + 400);
    expect(ctx.secondsLeft).toBe(30);
  });

  // D5 gives the turn to seat 1, which has no limit here. The tick hook gets null at once, while
  // secondsLeft keeps its 21 until the show of 1000 ms is over and the new task is called.
  it('stops with its visit, and its time stays until the next task is called', async () => {
    const heard: (number | null)[] = [];
    const limit = ({ cur }: Toy) => (cur ? null : { key: cur, seconds: 30 });
    const { throwDarts, ctx } = await toy({
      clock: { ...clock, limit, tick: (_, left) => void heard.push(left) },
      play: () => 1000,
    });
    await tick(11_000);
    throwDarts('D5');
    await tick(500);
    expect([ctx.secondsLeft, heard.at(-1)]).toEqual([21, null]);
    await tick(1000);
    expect(ctx.secondsLeft).toBeNull();
  });

  // Neither the minute in which the surroundings are paused nor the ten seconds behind the help
  // sheet cost any time, so both readings are 21. The undo does not go on from there but starts
  // with the full 30.
  it('stands still while nobody can throw, and an undo winds it up again', async () => {
    let paused = false;
    const { throwDarts, ctx, runner } = await toy({ clock }, { paused: () => paused });
    throwDarts('S5');
    await tick(10_000);
    paused = true;
    const left = ctx.secondsLeft;
    await tick(60_000);
    paused = false;
    runner.display.helpOpen.value = true;
    await tick(10_000);
    expect([left, ctx.secondsLeft]).toEqual([21, 21]);
    runner.display.helpOpen.value = false;
    runner.undo();
    await tick(1000);
    expect(ctx.secondsLeft).toBe(30);
  });
});

describe('the end of a game', () => {
  // The 25 thrown right after BULL starts nothing, for the sheet is not up yet. The record goes
  // out at the end of the show and the sheet comes at exactly 1000 ms. There T20 does nothing,
  // while 25 begins the second game.
  it('is reported after its last show, and the sheet comes 0.9 s later', async () => {
    const { throwDarts, heard, display, runner, thrown } = await toy();
    throwDarts('BULL 25');
    expect([runner.turn(), heard('plix:record')]).toEqual([null, []]);
    await tick(SHOW_MS + 899);
    expect([heard('plix:record').length, display.screen.value]).toEqual([1, 'play']);
    await tick(1);
    throwDarts('T20');
    expect(display.screen.value).toBe('over');
    throwDarts('25');
    expect([display.screen.value, thrown(), heard('plix:start').length]).toEqual(['play', [], 2]);
  });

  // Ann's first win is taken back, so she keeps her 1 win and has 2 games. The second time Bob
  // wins after two darts, and with low scores counting as better her best goes from 9 to 2. The
  // entry that could not be read is dropped.
  it('finished again after an undo, waits its own delay and counts once tonight', async () => {
    const store = memoryStore();
    store.setJson('lab-board-toy', { Ann: { wins: 1, games: 1, best: 9 }, Cy: 'unreadable' });
    const { throwDarts, runner, display } = await toy({ scoreOrder: 'low' }, { store });
    throwDarts('BULL');
    await tick(SHOW_MS + 800);
    runner.undo();
    throwDarts('D5 BULL');
    // The undone game was only 100 ms from its sheet. That old delay must not open the sheet now;
    // the new one is still 1 ms short.
    await tick(SHOW_MS / 2 + SHOW_MS + 899);
    expect(display.screen.value).toBe('play');
    expect(store.getJson('lab-board-toy')).toEqual({
      Ann: { wins: 1, games: 2, best: 2 },
      Bob: { wins: 1, games: 1, best: 2 },
    });
  });

  // The second ending is worked out from what was kept before the first, so it takes the place of
  // "BULL" and does not follow it.
  it('replaces what the game kept when it is played again after an undo', async () => {
    const keep = memoryStore();
    keep.setJson('toy-best', ['old']);
    const kept = { key: 'toy-best', after: (before: unknown, { thrown }: Toy) => [before, thrown.join()].flat() };
    const { throwDarts, runner } = await toy({ kept }, { keep });
    throwDarts('BULL');
    await tick(SHOW_MS);
    expect(keep.getJson('toy-best')).toEqual(['old', 'BULL']);
    runner.undo();
    throwDarts('S5 BULL');
    await tick(2 * SHOW_MS);
    expect(keep.getJson('toy-best')).toEqual(['old', 'S5,BULL']);
  });

  // The entry is due whenever seat 1 is up, which D5 brings about in mid-game, and it is written
  // again at the end. The undo of BULL goes back to what was kept after D5. The evening's entry
  // and the leaderboard were empty before the end and are empty again.
  it('leaves nothing on the device once it is undone, but for what was kept in mid-game', async () => {
    const [keep, store] = [memoryStore(), memoryStore()];
    const after = (_: unknown, { thrown }: Toy) => thrown.join();
    const kept = { key: 'toy-log', after, due: ({ cur }: Toy) => cur === 1 };
    const { throwDarts, runner } = await toy({ kept, tonight: { key: 'toy-tonight', after } }, { keep, store });
    const stored = () => [keep.getJson('toy-log'), store.get('toy-tonight'), store.get('lab-board-toy')];
    throwDarts('D5 D6 BULL');
    await tick(5000);
    expect(stored()).toEqual(['D5,D6,BULL', expect.anything(), expect.anything()]);
    runner.undo();
    expect(stored()).toEqual(['D5', null, null]);
  });

  // The entry of this game is already there when it is played through again. The results are
  // shown, but neither store is written to. Of the two bulls that follow, the first begins the
  // rematch and the second wins it, and that game is kept as usual.
  it('is not counted again when an online match is played through after a restart', async () => {
    const [keep, store] = [memoryStore(), memoryStore()];
    const kept = { key: 'toy-log', after: (before: unknown, { thrown }: Toy) => [before, thrown.join()].flat() };
    keep.setJson('toy-log', ['S5,BULL']);
    const bridge = {
      ...createRecorder(
        () => {},
        memoryStore(),
        () => 1,
      ),
      rematchTurn: () => ({ seat: 0 }),
    };
    const { throwDarts, display } = await toy({ kept }, { ...ONLINE, keep, store, bridge });
    throwDarts('S5 BULL');
    await tick(5000);
    expect([display.screen.value, display.outcome.value?.results.title]).toEqual(['over', 'WON']);
    expect([keep.getJson('toy-log'), store.get('lab-board-toy')]).toEqual([['S5,BULL'], null]);
    throwDarts('BULL BULL');
    await tick(5000);
    expect(keep.getJson('toy-log')).toEqual(['S5,BULL', 'BULL']);
  });

  // With a list of keys, before and the new value are lists in the same order. Nothing was stored
  // under the first key, which gives undefined; on its way through JSON it becomes null in the
  // stored copy, while the results hook still sees undefined.
  it('keeps several entries, and shows the results with this game in them', async () => {
    const keep = memoryStore();
    keep.setJson('toy-b', 2);
    const kept = { key: ['toy-a', 'toy-b'], after: (before: unknown) => [1, before] };
    const results = vi.fn(() => ({ title: '' }));
    const { throwDarts, state } = await toy({ kept, results }, { keep });
    throwDarts('BULL');
    await tick(SHOW_MS);
    expect([keep.getJson('toy-a'), keep.getJson('toy-b')]).toEqual([1, [null, 2]]);
    const before = [undefined, 2];
    expect(results).toHaveBeenCalledWith(state(), { before, now: [1, before] });
  });

  // f has the one win and leads. c and g have played twice and come next, then those with one
  // game, and e is the seventh and falls out. The two players named g count as one game with the
  // better score of 7, so that after the second game g has 2 and not 3.
  it('ranks six names by wins, then games, of which two players of one name play one together', async () => {
    let names = 'abcdefgg';
    const board = () => [...names].map((name, score) => ({ name, win: name === 'f', score }));
    const { throwDarts, display } = await toy({ results: () => ({ title: '', board: board() }) });
    throwDarts('BULL');
    await tick(5000);
    names = 'cg';
    throwDarts('BULL BULL');
    await tick(5000);
    const shown = display.outcome.value?.leaders.map(({ name, games, best }) => name + games + best).join(' ');
    expect(shown).toBe('f15 c22 g27 a10 b11 d13');
  });
});

// The name is trimmed, "5" becomes the number 5 as in its row, the unknown option is dropped and a
// second player is added to reach the least number. The launch after the bull comes too late. Back
// at the setup, "7" fits no value of the row and stays a string, and four names are cut to three.
it('takes a roster within the limits, with launch options in their row’s own type, until a game has begun', () => {
  const { runner, launch, state } = bench({ meta, logic });
  runner.takeRoster([{ name: ' Ann ', cpu: 'pro' }], { laps: '5', other: 1 });
  expect(state()).toBeNull();
  runner.intake.take('25');
  launch(['Cy', 'Dee'], { laps: 3 });
  expect(state()?.config.opts).toEqual({ laps: 5 });
  expect(state()?.config.players).toEqual([
    { name: 'Ann', color: '#ff4b3e', cpu: 'pro' },
    { name: 'Player 2', color: '#3d7cff', cpu: null },
  ]);
  runner.backToSetup();
  launch([...'abcd'], { laps: '7' });
  expect(state()?.config).toMatchObject({ opts: { laps: '7' }, players: { length: 3 } });
});

it.each([
  [{}, { today: '2026-12-26', online: false, kept: 'Ann' }],
  [ONLINE, { today: '2026-12-26', online: true, kept: undefined }],
])('completes the config before the rules see it (%j)', async (around, device) => {
  const keep = memoryStore();
  keep.setJson('toy', 'Ann');
  // Puts the facts that prepare was given into the config, where the test can read them.
  const prepare = (config: GameConfig, facts: object) => ({ ...config, rematch: facts });
  const { state } = await toy({ prepare, kept: { key: 'toy', after: () => null } }, { ...around, keep });
  // toEqual treats an undefined property like a missing one, so the online case passes either way.
  expect(state()?.config.rematch).toEqual(device);
});

describe('a HUD button', () => {
  // Its action has to be among those the offers hook returns, or a press is refused.
  const bank = { label: 'BANK', action: { type: 'pass' }, endsVisit: true };

  // Before the first dart the game offers nothing, and the press returns false without changing
  // the state. After S5 the same button takes its step and ends the visit for the host too.
  it('takes the step that the newest state offers, and no other', async () => {
    const { runner, heard, throwDarts, state } = await toy({
      offers: ({ thrown }) => (thrown.length ? [bank.action] : []),
    });
    expect(runner.press(bank)).toBe(false);
    throwDarts('S5');
    expect([runner.press(bank), state()?.cur, heard('plix:visit-end').length]).toEqual([true, 1, 1]);
  });

  // D5 has already given the turn to seat 1, but the screen still shows the visit of seat 0. A
  // press now would end a visit that nobody has seen, so it waits until the show is over.
  it('ends no visit but the one on show', async () => {
    const { runner, throwDarts, state } = await toy({ offers: () => [bank.action] });
    throwDarts('D5');
    expect([runner.press(bank), state()?.cur]).toEqual([false, 1]);
    await tick(SHOW_MS);
    expect([runner.press(bank), state()?.cur]).toEqual([true, 0]);
  });

  // A press closes the visit at once. After S5 D6 it closes with the news of D6, the dart that
  // ended it, not with that of S5. The undo leaves S5 in the visit, so S6 and D7 make it three,
  // and a third dart closes without waiting for news.
  it('has no visit to end after a press or a third dart, else from the next news on', async () => {
    const play: LabGame<Toy>['play'] = async ({ banner, wait }, [event]) => {
      await wait(SHOW_MS);
      if (event) banner(event.t);
    };
    const { runner, throwDarts, display } = await toy({ play, offers: () => [bank.action] });
    const closed = () => !!display.visit.value.closed;
    await tick(5000);
    throwDarts('S5');
    await tick(SHOW_MS);
    expect([closed(), runner.press(bank), closed()]).toEqual([false, true, true]);
    await tick(5000);
    expect(closed()).toBe(false);
    throwDarts('S5 D6');
    await tick(SHOW_MS);
    expect([display.banner.value?.title, closed()]).toEqual(['S5', false]);
    await tick(SHOW_MS);
    expect([display.banner.value?.title, closed()]).toEqual(['D6', true]);
    runner.undo();
    expect(closed()).toBe(false);
    throwDarts('S6 D7');
    expect(closed()).toBe(true);
  });

  // An online press returns true before its step is taken: the state is unchanged and the action
  // has gone out as one message. A step that only moves on is taken here at once and sent to
  // nobody.
  it('goes to both apps of an online match, unless it only moves on', async () => {
    const game: Partial<LabGame<Toy>> = { offers: () => [bank.action] };
    const thrower = await toy(game, ONLINE);
    expect([thrower.runner.press(bank), thrower.state()?.cur, thrower.heard('plix:act').length]).toEqual([true, 0, 1]);
    const next = await toy({ ...game, movesOn: ['pass'] }, ONLINE);
    expect([next.runner.press(bank), next.state()?.cur, next.heard('plix:act')]).toEqual([true, 1, []]);
  });
});

// The game needs two players and the launch names one. It does not start with a made-up second
// player but goes to the setup, where that place is filled in with its default name.
it('asks on its setup screen for the players that a launch leaves out', () => {
  const { runner, launch, heard } = bench({ meta, logic });
  launch(['Ann']);
  expect([runner.display.screen.value, heard('plix:setup').length, heard('plix:start')]).toEqual(['setup', 1, []]);
  expect(runner.setup.players().map(({ name }) => name)).toEqual(['Ann', 'Player 2']);
});

// Two seats with the same name differ by their account. Typing a name lets go of the account, so
// the new name is not taken for the account's.
it('takes a seat for an account’s until a name is typed over it', () => {
  const { setup } = bench({ meta, logic }).runner;
  setup.takeRoster([{ name: 'Ann', player_id: 'ann' }, { name: 'Ann' }]);
  expect(setup.players().map(({ account }) => !!account)).toEqual([true, false]);
  setup.rename(0, 'Bob');
  expect(setup.players()[0]).toMatchObject({ name: 'Bob', account: undefined });
});

describe('while the scene loads', () => {
  // Two darts are few enough to be shown in full. Nothing is played and nothing reported for five
  // seconds; then opening, S5 and BULL follow in order, and the record comes after the last one.
  it('a game can be finished, and is reported once it has shown in order', async () => {
    const { throwDarts, arrive, calls, heard } = await toy({}, {}, true);
    throwDarts('S5 BULL');
    await tick(5000);
    expect(calls).toEqual([]);
    arrive();
    await tick(3 * SHOW_MS);
    expect([calls, heard('plix:record').length]).toEqual([['start 3D', 'first', 'S5', 'BULL'], 1]);
  });

  // Tried with one, three and seven darts, the last of which ends the visit. Without a scene the
  // called state and the view still move on, but the turn stays marked as showing, so a computer
  // holds its dart. Once the scene is there only the final dart is played, and then the mark goes.
  it.each(['D6', 'S5 S6 D6', 'S3 S4 S5 S6 S7 S8 D6'])(
    'the screen goes on after each visit, and stays so; a computer waits for the last dart’s show (%s)',
    async (darts) => {
      const hooks: Partial<LabGame<Toy>> = { view: ({ thrown }) => thrown.join(' ') };
      const { throwDarts, runner, arrive, calls } = await toy(hooks, { throwerOf: () => 'computer' }, true);
      const up = () => [runner.called.value?.cur, runner.turn()?.showing];
      throwDarts(darts);
      expect(up()).toEqual([0, true]);
      await tick(5000);
      expect([...up(), runner.view.value]).toEqual([1, true, darts]);
      arrive();
      await tick(SHOW_MS / 4);
      expect(up()).toEqual([1, true]);
      await tick(5000);
      expect([...up(), calls]).toEqual([1, undefined, ['start 3D', 'restore 3D', 'D6']]);
    },
  );

  // The first restore is the undo's own and has no scene yet. When the scene arrives it must be
  // started and brought to the state before S7, or S7 would be played on an empty scene.
  it('an undo leaves the scene to be started and restored before any later dart shows', async () => {
    const { throwDarts, runner, arrive, calls } = await toy({}, {}, true);
    throwDarts('S5 S6');
    runner.undo();
    throwDarts('S7');
    await tick(5000);
    arrive();
    await tick();
    expect(calls).toEqual(['restore', 'start 3D', 'restore 3D', 'S7']);
  });

  // On a weak device the opening is played in 2D without waiting, and the scene that arrives later
  // is disposed of, not used. A strong one waits for it and starts in 3D.
  it.each([
    [true, ['start', 'first', 'dispose']],
    [false, ['start 3D', 'first']],
  ])('a heavy game goes 2D at once if the device is weak (%s)', async (weak, expected) => {
    const { ctx, arrive, calls } = await toy({ heavy: () => true }, { weak }, true);
    expect(ctx.flat).toBe(weak);
    arrive();
    await tick();
    expect(calls).toEqual(expected);
  });

  // The game stays flat even when the scene arrives, and ctx.scene stays null for it. Going back
  // to the setup ends that, and the lobby hook is run.
  it('a game that needs none plays on in 2D, and the setup screen has it back', async () => {
    const { ctx, arrive, calls, runner } = await toy({ uses3D: () => false }, {}, true);
    expect([ctx.flat, calls]).toEqual([true, ['start', 'first']]);
    arrive();
    await tick();
    expect([ctx.flat, ctx.scene]).toEqual([true, null]);
    runner.backToSetup();
    expect([ctx.flat, calls.at(-1)]).toEqual([false, 'lobby']);
  });

  it('20 s is the limit, and a scene that comes later is disposed', async () => {
    const { ctx, arrive, calls } = await toy({}, {}, true);
    // toy has already used SHOW_MS of the limit, so this stops 1 ms short of it.
    await tick(20_000 - SHOW_MS - 1);
    expect(ctx.flat).toBe(false);
    await tick(1);
    arrive();
    await tick();
    expect([ctx.flat, ctx.scene, calls]).toEqual([true, null, ['start', 'first', 'dispose']]);
    expect(warnings.mock.lastCall?.[0]).toBe('[toy] 3D unavailable, using the 2D view');
  });
});

describe('online', () => {
  // The row's default would be 3 laps; the online options replace it.
  it('starts from the shared seed and the forced options', async () => {
    const { state } = await toy({ onlineOpts: { laps: 5 } }, ONLINE);
    expect(state()?.config).toMatchObject({ seed: 77, opts: { laps: 5 } });
  });

  // The action returns false and changes nothing until its message comes back, so both apps take
  // it in the same order. A dart wrapped as an action is not accepted: thrown stays empty.
  it('sends a game’s own action out, and takes it when it comes back', async () => {
    const { ctx, heard, runner, state } = await toy({}, ONLINE);
    expect([ctx.act({ type: 'pass' }), state()?.cur]).toEqual([false, 0]);
    runner.intake.take({ segment: 0, multiplier: 0, act: heard('plix:act')[0]?.act });
    runner.intake.take({ act: { type: 'dart', dart: { segment: 25, multiplier: 2 } } });
    expect(state()).toMatchObject({ cur: 1, thrown: [] });
    expect(heard('plix:visit-end')).toHaveLength(1);
  });

  // The two passes take the turn from seat 0 to 1 and back. Without the hook both would end a
  // visit; with it, just one does.
  it('lets the game say whether its action has ended the visit', async () => {
    const { runner, heard } = await toy({ visitEnded: (_, { cur }) => cur === 0 }, ONLINE);
    for (const _ of 'ab') runner.intake.take({ act: { type: 'pass' } });
    expect(heard('plix:visit-end')).toHaveLength(1);
  });

  // The lock makes the game refuse darts, so S5 and the pass are put aside. After the second lock
  // they are played before S6, which therefore belongs to seat 2. Unlike offline, the dart is not
  // spent on closing the help sheet.
  it('holds what comes while no dart is taken, and plays it in order', async () => {
    const { ctx, throwDarts, runner, heard, display } = await toy({}, ONLINE);
    display.helpOpen.value = true;
    ctx.actLocal({ type: 'lock' });
    throwDarts('S5');
    runner.intake.take({ act: { type: 'pass' } });
    ctx.actLocal({ type: 'lock' });
    throwDarts('S6');
    await tick();
    expect(heard('plix:dart')).toMatchObject([
      { seat: 1, segment: 5 },
      { seat: 2, segment: 6 },
    ]);
  });

  // T20 does not begin anything and 25 does, although no time has passed for the show of BULL; its
  // game is reported all the same. A random value of 0.5 gives the seed 2 ** 31, half of the
  // 32-bit range, and not the launch's 77 again.
  it('starts the rematch at a bull, on a drawn seed, having reported the game that was still showing', async () => {
    const { throwDarts, runner, heard, state } = await toy({ rematch: ({ thrown }) => thrown }, ONLINE);
    throwDarts('BULL T20');
    expect(runner.turn()).toMatchObject({ seat: 0 });
    vi.spyOn(Math, 'random').mockReturnValueOnce(0.5);
    throwDarts('25');
    await tick(5000);
    expect(state()?.config).toMatchObject({ seed: 2 ** 31, rematch: ['BULL'] });
    expect([heard('plix:record').length, runner.display.screen.value]).toEqual([1, 'play']);
  });
});
