// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createZizaveRadar } from './scene';

// Vitest lifts this above the imports, so the scene already loads with the altered module.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

/**
 * Each callback writes its name and arguments to heard, so the tests can check order as well as
 * number.
 */
async function open(players = 3) {
  const scene = await createZizaveRadar(mount, {
    base: 'src/games/lab/zizave-radar/zizave-radar-assets/',
    manual: true,
    onTurn: note('turn'),
    onChips: note('chips'),
    onSausage: note('sausage'),
    onGulp: note('gulp'),
    onSplash: note('splash'),
    onBell: note('bell'),
    onFull: note('full'),
    onPeck: note('peck'),
    onKing: note('king'),
  });
  scene.play(Array.from({ length: players }, (_, seat) => ({ name: `P${seat}`, color: '#fff', appetite: 'gull' })));
  return scene;
}

it('tells how long each moment takes', async () => {
  const scene = await open();
  // 10 chips fly as 5, which takes 0.8 + 4 × 0.045 + 0.55 = 1.53 seconds. 29 chips take less time
  // than 28, because more than 14 flying chips follow each other faster. The last entry is a miss.
  const feeds = [1, 10, 20, 28, 29, 39, 40, 50, 60, 0].map((chips) => scene.feed(0, { chips }));
  expect(feeds).toEqual([1350, 1530, 1755, 1935, 1770, 1920, 2470, 2620, 2770, 2200]);
  expect(scene.feed(0, { chips: 50, big: false })).toBe(2070);
  expect([scene.full(1), scene.full(1)]).toEqual([3300, 0]);
  // With three gulls, seat 7 does not exist, and each call must answer 0 instead of throwing.
  expect([scene.turn(7), scene.feed(7, { chips: 9 }), scene.miss(7), scene.celebrate(7)]).toEqual([0, 0, 0, 0]);
});

it('calls back once for each moment, also with more chips in the air than there are', async () => {
  const scene = await open();
  scene.setTask({ seat: 1, sausage: 20, helpings: [] });
  scene.feed(1, { chips: 75, sausage: true, fill: 0.5 });
  // These start after the 75 chips but end before them: 20 flying chips take 1.37 seconds and 30
  // take 1.67. That is why the big meal comes last in the expected list.
  for (let more = 0; more < 4; more++) scene.feed(1, { chips: 39 });
  scene.advance(4);
  expect(heard).toEqual(['turn 1', 'sausage 1', ...Array(4).fill('chips 1 39'), 'gulp 1', 'chips 1 75']);
  heard.length = 0;
  scene.miss(1);
  scene.full(1);
  scene.advance(3);
  expect(heard).toEqual(['full 1 burp', 'full 1 flop', 'splash 1', 'full 1 collapse']);
});

it('goes back to a position without a sound, whatever was under way', async () => {
  const scene = await open();
  scene.full(0);
  scene.feed(1, { chips: 60, sausage: true });
  scene.advance(0.5);
  // Drops what was heard up to here, so that only calls after the restore can fail the test.
  heard.length = 0;
  scene.restore({ fills: [0.9, 0, 0], full: [], helpings: [2], pecking: null });
  scene.advance(4);
  expect(heard).toEqual([]);
  // The gull can fill up again.
  expect(scene.full(0)).toBe(3300);
});

it('ends double helpings with the game, also those that are still being served', async () => {
  const scene = await open();
  const doubled = () => scene.cast.gulls.map((gull) => gull.doubled);
  scene.setTask({ seat: 0, sausage: null, helpings: [1, 2] });
  // Helpings are served after 0.25 and 0.45 seconds, so at 0.3 one badge is up and the other still
  // waits.
  scene.advance(0.3);
  expect(doubled()).toEqual([false, true, false]);
  scene.celebrate(0);
  scene.advance(1);
  expect(doubled()).toEqual([false, false, false]);
});
