/*
 * Plays the game in its flat form on a test bench and checks what the players see and hear, and
 * when. The helper opens a game of two teams and 12 darts with a fixed card, then hands back tools
 * to throw, read the HUD and collect banners. The game runs on fake timers, so a test has to
 * advance the clock before a thrown dart takes effect on screen.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import { BY_ID } from './cards';
import game from './game';
import type { BeamState } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * The default store is made anew for each call, so records pass from one game to the next only if
 * a test hands in its own.
 */
async function open(options = {}, keep = memoryStore()) {
  const { runner, launch, throwDarts, heard, sounds } = bench(game, { keep });
  runner.stage.goFlat();
  launch(['Player 1', 'Owls'], { rounds: 2, classSize: 12, ...options });
  await vi.runAllTimersAsync();
  const state = () => runner.state.value as BeamState;
  // Puts up the even card whatever was dealt, so that scores are predictable. The state and the
  // called state get the same object, since being identical is how a test below tells that the
  // show has caught up.
  runner.state.value = runner.called.value = { ...state(), rule: BY_ID.get('even') } as BeamState;
  const hud = () => runner.hud(runner.ctx.called, runner.ctx.view as never);
  /** Every banner of what is still to be shown, with the light on screen. */
  async function watch() {
    // Looks every 50 ms and notes a banner when its title or the light has changed. One banner can
    // thus appear twice, as FULL BEAM +5 does at 15 and at 20.
    const seen: string[] = [];
    while (!runner.ctx.idle) {
      await vi.advanceTimersByTimeAsync(50);
      const { title } = runner.display.banner.value ?? {};
      const now = `${title}: ${runner.ctx.view?.total}`;
      if (title && seen.at(-1) !== now) seen.push(now);
    }
    return seen;
  }
  return { runner, state, hud, watch, throwDarts, heard, sounds };
}

it('lets a dart’s light arrive before it counts on screen, and says why', async () => {
  const { runner, hud, throwDarts } = await open();
  throwDarts('D12');
  await vi.advanceTimersByTimeAsync(550);
  // At 550 ms the board already flashes while the readout is still 0; 100 ms later the double has
  // added its 6.
  expect([hud().readout?.v, runner.ctx.view?.flash]).toEqual([0, { n: 12, fit: true }]);
  await vi.advanceTimersByTimeAsync(100);
  expect(hud()).toMatchObject({
    pills: [{ v: 6 }, { v: 0 }],
    aim: { k: 'THIS ROUND · 0 + 6 = 6', text: 'Even numbers light the beam' },
    readout: { k: 'LIGHT · BRONZE 12', v: 6 },
  });
  expect(runner.display.banner.value).toMatchObject({ title: 'BEAM! 12 is even', sub: '0 + 6 = 6' });
  throwDarts('S1 S2');
  // The state changes at once with the throw, while the called state follows when its moments have
  // been shown.
  while (runner.called.value !== runner.state.value) await vi.advanceTimersByTimeAsync(50);
  expect([hud().who?.name, runner.ctx.view?.flash]).toEqual(['Owls to throw', null]);
});

it('without the working, names the shot and keeps quiet', async () => {
  const { runner, throwDarts, heard } = await open({ working: 'off' });
  // Counted after the opening, so that only speech caused by the dart would make a difference.
  const before = heard('plix:say').length;
  throwDarts('D12');
  await vi.advanceTimersByTimeAsync(700);
  expect(runner.display.banner.value).toMatchObject({ title: 'BEAM! +6', sub: 'D12' });
  expect(heard('plix:say')).toHaveLength(before);
});

it('shows boats, medals and the Full beam one after another', async () => {
  const { watch, throwDarts } = await open();
  throwDarts('S2 T2 S2');
  // Goals are 12, 18 and 24, with boats at 5, 10, 15, 20 and 24. The throws give 3, 9 and 3, then
  // 5 for the Full beam. For each gain the boats come before the medal, so boat 4 at 20 precedes
  // silver at 18.
  expect(await watch()).toEqual([
    ...['BEAM! 2 is even: 3', 'BEAM! 2 is even: 12', 'BOAT 1 IS HOME: 12', 'BOAT 2 IS HOME: 12', 'BRONZE LIGHT!: 12'],
    ...['BEAM! 2 is even: 15', 'BOAT 3 IS HOME: 15', 'FULL BEAM +5: 15', 'FULL BEAM +5: 20', 'BOAT 4 IS HOME: 20'],
    ...['SILVER LIGHT!: 20', 'Owls to throw: 20'],
  ]);
});

it('leaves nothing of a dart that is undone on its way', async () => {
  const { runner, hud, throwDarts } = await open();
  throwDarts('BULL');
  // At 300 ms the light is still on its way, so the undo has to cancel what is pending as well as
  // the score.
  await vi.advanceTimersByTimeAsync(300);
  runner.undo();
  await vi.runAllTimersAsync();
  expect([hud().readout?.v, runner.ctx.view?.bustle, runner.display.banner.value]).toEqual([0, null, null]);
});

it('keeps class records, which an ending played again writes anew', async () => {
  const keep = memoryStore();
  // Two teams in two rounds throw 12 darts, so the dart after these 11 ends the game.
  const misses = Array(11).fill('MISS').join(' ');
  const play = async (last: string, undone = false) => {
    const { runner, state, throwDarts, watch } = await open({}, keep);
    throwDarts(`${misses} ${last}`);
    await watch();
    await vi.advanceTimersByTimeAsync(300);
    // Read before the undo, so the second game reports the record banner of the ending that is
    // then taken back.
    const { title } = runner.display.banner.value ?? {};
    if (undone) {
      runner.undo();
      throwDarts('MISS');
      await watch();
    }
    await vi.runAllTimersAsync();
    return [game.results(state()).sub, title];
  };
  expect(await play('25')).toEqual(['5 light · 1 of 5 boats home · first record set', 'HARBOUR LIGHTS']);
  expect(await play('BULL', true)).toEqual(['0 light · 0 of 5 boats home · class record 5', 'NEW CLASS RECORD']);
  // The undone bull made 10, yet 5 is still stored: the ending with a miss has replaced what the
  // first ending wrote. The last game therefore beats 5, not 10.
  expect(keep.getJson('plix-zovuve-vev-records')).toEqual({ 'y2|standard|12': 5 });
  expect(await play('BULL')).toEqual(['10 light · 2 of 5 boats home · NEW CLASS RECORD (was 5)', 'NEW CLASS RECORD']);
});
