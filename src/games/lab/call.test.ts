// The task on the screen belongs to one moment, in every lab game and in both of its views.
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { readLabRegistry } from '../../../tools/build/lab-registry';
import { range } from '../../common/numbers';
import { mulberry32 } from '../../common/random';
import { mount, setStage } from '../scene/test-stage';
import { anyDart, bench } from './kit/test-bench';
import type { HudModel, LabGame, LabState } from './kit/types';

// Vitest lifts this call above the imports, so the helper is imported inside the factory.
vi.mock('three', async (original) => (await import('../scene/test-stage')).withoutDrawing(await original()));

const STEPS = 40;
/**
 * Times are measured in steps of this size, which is why the reading checks below allow one frame
 * less.
 */
const FRAME_MS = 50;
const OPENING_MS = 15_000;
/** How long people may wait for the next task: in the same visit, when somebody else is up, and for a new question. */
const LATEST_MS = { visit: 2300, turn: 4000, question: 5500 };
/** So long at least a visit's last news can be read. */
const READING_MS = 1000;

/**
 * The keys are paths such as "./slug/game.tsx", by which each suite finds its game.
 */
const games = import.meta.glob<LabGame<LabState>>('./*/game.tsx', { eager: true, import: 'default' });

/** What the thrower goes by. Totals follow their events, and are not compared. */
const taskOf = ({ who, aim, button, pills = [], tiles = [] }: HudModel) =>
  JSON.stringify([
    who,
    aim?.text,
    button,
    pills.findIndex(({ on }) => on),
    tiles.find(({ k }) => /^round$/i.test(String(k))),
  ]);

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe.each(readLabRegistry().map(({ slug, def }) => [slug, def] as const))('%s', (slug, players) => {
  const game = games[`./${slug}/game.tsx`] as LabGame<LabState>;

  // A game without an engine has no 3D view to test.
  it.each(game.engine ? ['2D', '3D'] : ['2D'])('moves the whole task at the call, and ends it (%s)', async (view) => {
    // The fixed seed here and the one for the darts below make a run repeatable.
    const { runner, launch, heard } = bench(game, { hostSeed: () => 7 });
    await game.loading?.();
    let frame = (_: number) => false;
    if (view === '3D') {
      frame = setStage().frame;
      const stubbed = fetch;
      // Assets are asked for relative to the game's page, so "./a.glb" has to be read from that
      // game's source folder.
      vi.stubGlobal('fetch', (path: string) => stubbed(path.replace(/^\.\//, `src/games/lab/${slug}/`)));
      // Loading needs the real clock, as nothing moves the fake one during the await.
      vi.useRealTimers();
      await runner.stage.load(() => game.engine?.(mount, { light: true, maxDpr: 1 }, runner.ctx) as never);
      vi.useFakeTimers();
      // A missing scene fails with the second argument of the last console warning as its message.
      expect(runner.ctx.scene, String(vi.mocked(console.warn).mock.lastCall?.[1])).not.toBeNull();
    } else runner.stage.goFlat();

    let now = 0;
    // Moves the fake timers, the drawn frames and now together, so that times taken from now are
    // the time on screen.
    const show = async (ms = FRAME_MS) => {
      for (const end = now + ms; now < end; now += FRAME_MS) {
        await vi.advanceTimersByTimeAsync(FRAME_MS);
        frame(now);
      }
    };
    launch(players);
    await show(OPENING_MS);
    const random = mulberry32(7);
    // Reads the state that has been called, which can lag behind the state the rules have reached.
    const task = () => taskOf(runner.hud(runner.called.value, runner.view.value));
    // Throws at the current aim about half the time, otherwise anywhere. If the dart left the
    // state unchanged, the first offer is taken instead, so that the game can move on.
    const anyStep = (state: LabState) => {
      runner.intake.take((random() < 0.5 && runner.turn()?.aim) || anyDart(random));
      const offer = runner.state.value === state && game.offers?.(state)[0];
      if (offer) runner.ctx.act(offer);
      return offer;
    };
    const isCalled = () => runner.called.value === runner.state.value;
    let news: { title: string; called: boolean; at: number }[] = [];
    runner.display.banner.subscribe((banner) => {
      if (banner) news.push({ title: banner.title, called: isCalled(), at: now });
    });
    let visits = 0;
    const kindOf = (before: LabState, state: LabState): keyof typeof LATEST_MS => {
      // A new question outranks the end of a visit, so a step that brings both gets the longer
      // limit.
      if (game.question?.(before) !== game.question?.(state)) return 'question';
      return heard('plix:visit-end').length > visits ? 'turn' : 'visit';
    };
    const late: string[] = [];
    if (process.env.PLIX_CALLS) onTestFinished(() => console.log(`${slug} ${view}\n${late.join('\n')}`));
    for (const _ of range(1, STEPS)) {
      const before = runner.running;
      if (!before) break;
      visits = heard('plix:visit-end').length;
      news = [];
      const [then, seen] = [task(), [] as [boolean, string][]];
      const offer = anyStep(before);
      if (!runner.running) break;
      const state = runner.state.value as LabState;
      const began = now;
      let calledMs: number | null = null;
      // Lets work that is already due run without moving the clock.
      await vi.advanceTimersByTimeAsync(0);
      // The new state must not be called at once; the old task stays up while the step plays out.
      if (!runner.ctx.idle && !offer) expect(runner.called.value).toBe(before);
      for (; !runner.ctx.idle; await show()) {
        const called = isCalled();
        // Keeps only the first moment at which the call was seen.
        if (called) calledMs ??= now - began;
        seen.push([called, task()]);
      }
      // If the runner went idle before a call was sampled, the whole wait counts.
      const waited = calledMs ?? now - began;
      const kind = kindOf(before, state);
      // The last banner before the call is the one that must stay readable. Shown 600 ms into a
      // step that is called at 1800, it had 1200 ms.
      const last = news.findLast(({ called }) => !called);
      const read = last && began + waited - last.at;
      late.push(`${state.events.map(({ t }) => t).join(' ')}: ${waited}, ${last?.title} ${read}`);
      // Between duels nobody waits for a turn.
      if (runner.turn()) expect(waited, late.at(-1)).toBeLessThanOrEqual(LATEST_MS[kind]);
      // Without a banner there is nothing to read, so the default passes.
      if (kind !== 'visit') expect(read ?? READING_MS, late.at(-1)).toBeGreaterThanOrEqual(READING_MS - FRAME_MS);
      const after = task();
      // Each sample must equal the whole old task or the whole new one, so a task that changes
      // piece by piece fails.
      for (const [called, shown] of seen) expect(shown).toBe(called ? after : then);
    }

    // It goes on until somebody closes it between two duels.
    if (slug === 'vivizaz') return;
    // Plays to the end with the clock standing still, so the display falls behind; last keeps the
    // final state that was still running.
    runner.start();
    let last = runner.running;
    for (let state = last; state; state = runner.running) {
      last = state;
      anyStep(state);
    }
    // On a page that comes back, only the latest step is shown.
    for (const hidden of [true, false]) runner.hide(hidden);
    await vi.advanceTimersByTimeAsync(0);
    expect(runner.called.value).toBe(last);
    const then = task();
    news = [];
    // Collects the tile texts seen while a title is up. As a set it keeps one entry if they never
    // change.
    const besideWinner = new Set<string>();
    const lookBesideWinner = () => {
      const { tiles = [] } = runner.hud(runner.called.value, runner.view.value);
      if (runner.display.title.value) besideWinner.add(tiles.map(({ k, v }) => `${k} ${v}`).join());
    };
    for (; !runner.ctx.idle; await show()) {
      lookBesideWinner();
      // Once the end is called, nobody may be asked to throw and no aim, button or lit pill may
      // remain.
      if (isCalled()) {
        const { who, aim, button, pills = [] } = runner.hud(runner.called.value, runner.view.value);
        expect(who?.name ?? '').not.toMatch(/to throw/);
        expect([aim, button, pills.find(({ on }) => on)]).toEqual([undefined, undefined, undefined]);
      } else expect(task()).toBe(then);
    }
    expect(news.at(-1)).toMatchObject({ called: true });
    // The last banner before the call and the first after it must be a reading time apart.
    const [before, ending] = [news.findLast(({ called }) => !called), news.find(({ called }) => called)];
    if (before && ending) expect(ending.at - before.at, before.title).toBeGreaterThanOrEqual(READING_MS - FRAME_MS);
    // The loop stops before it looks at the idle screen, so that is sampled here.
    lookBesideWinner();
    // Exactly one entry also proves that a title was shown at all.
    expect([...besideWinner]).toHaveLength(1);
  });
});
