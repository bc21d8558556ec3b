// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mount, setStage } from '../../scene/test-stage';
import { createGoose } from './scene';
import { planRun } from './scene/chase';
import { HOME } from './scene/layout';

// Vitest hoists this call above the static imports, so the factory fetches the test stage with an
// import of its own.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

let heard: string[] = [];
/**
 * Keeps the callback's name and first argument, as in "apple 1". Only undefined is dropped, so a
 * seat of 0 would still show.
 */
const note = (name: string) => (what?: unknown) =>
  void heard.push([name, what].filter((part) => part !== undefined).join(' '));

beforeEach(() => {
  heard = [];
  setStage();
});
afterEach(() => void vi.restoreAllMocks());

const BASE = 'src/games/lab/ziza-vor-idara/ziza-vor-idara-assets/';
const PLAYERS = ['Ann', 'Ben'].map((name) => ({ name, color: '#33b4ff', wellies: false, total: 0 }));

/**
 * Players go in before play(), which dresses the gardener as seat 0 from that list. play() is
 * needed too: the scene opens in lobby mode, where callbacks are held back.
 */
async function open() {
  const calls = { onApple: note('apple'), onHonk: note('honk'), onBank: note('bank'), onTurn: note('turn') };
  const scene = await createGoose(mount, { base: BASE, manual: true, ...calls });
  scene.setPlayers(PLAYERS);
  scene.play();
  return scene;
}

it('counts what was brought home before the next one is up', async () => {
  const scene = await open();
  scene.pick(20, 3, { feather: false, basket: 3 });
  scene.advance(4);
  const bankMs = scene.bank(3);
  // Counting is due one second before the end of bankMs, so this stops 0.4 s short of it. The
  // count is still pending, and turn() has to settle it first: "bank 3" before "turn 1".
  scene.advance(bankMs / 1000 - 1.4);
  scene.turn(1, { total: 0 });
  scene.advance(3);
  expect(heard).toEqual(['apple 1', 'apple 2', 'apple 3', 'bank 3', 'turn 1']);
});

it('chases for as long as it says, and a new round or an undo ends it', async () => {
  const scene = await open();
  const goosedMs = scene.goosed(6, { keep: 0 });
  scene.advance(goosedMs / 1000);
  expect(heard).toEqual(['honk 6', 'honk 6']);
  for (const end of [
    () => scene.newRound(),
    () => scene.set({ turn: 0, basket: 2, picked: { 6: 5 }, feathers: [6], revealed: [13] }),
  ]) {
    scene.goosed(11, { keep: 0 });
    scene.advance(2.5);
    heard = [];
    // Neither way of ending it leaves a trace of its own: set() is silent, and open() passes no
    // handler for onRound. Whatever is heard in the next 8 seconds would be left over from the
    // chase.
    end();
    scene.advance(8);
    expect(heard).toEqual([]);
  }
});

it('always runs home, half a round at least', () => {
  for (let bush = 0; bush < 2 * Math.PI; bush += Math.PI / 10) {
    // The cosine is 1 only when the run ends at HOME, whichever way round and however many full
    // turns it took. The least lap, 0.9π, is nine steps of π/10.
    const { way, lap, seconds } = planRun(bush, bush);
    expect(Math.cos(bush + way * lap - HOME)).toBeCloseTo(1);
    expect([lap >= 0.9 * Math.PI, seconds >= 2.7, seconds < 5.3]).toEqual([true, true, true]);
  }
});

it('leaves the game to its 2D view without a goose', async () => {
  await expect(createGoose(mount, { base: 'nowhere/', manual: true })).rejects.toThrow('The orchard has no apple-bush');
});
