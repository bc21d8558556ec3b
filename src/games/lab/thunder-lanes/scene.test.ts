// The real scene on its real model. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { ALL } from './pins';
import { createLanes } from './scene';

// Vitest lifts this call above the imports, so the helper is imported inside the factory.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));
// A canvas's path, which node has none of.

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

/**
 * Opens a new scene for each test and takes it out of the lobby. With manual set, the tests move
 * time on themselves through scene.advance.
 */
async function open() {
  const scene = await createLanes(mount, {
    base: 'src/games/lab/thunder-lanes/thunder-lanes-assets/',
    manual: true,
    onRoll: note('roll'),
    onGutter: note('gutter'),
    onBump: note('bump'),
    onCrash: note('crash'),
    onWobble: note('wobble'),
    onThunder: note('thunder'),
    onResult: note('result'),
    onStrut: note('strut'),
    onCelebrate: note('celebrate'),
  });
  scene.play();
  const listen = (seconds: number) => {
    // The shared list is emptied in place, then copied on return, so each answer holds just what
    // was heard in its own stretch of time.
    heard.length = 0;
    scene.advance(seconds);
    return [...heard];
  };
  return { scene, listen };
}

it('tells how long each moment takes, so that nothing is said before it is seen', async () => {
  const { scene } = await open();
  // The ball reaches the pins after 1.67 s. The strike's answer is that plus 1 and the 2.8 of its
  // reaction, 5.47 s. Calling play between the pairs resets the deck, so that no wait for fallen
  // pins is added.
  expect([scene.roll(1, ALL, false), scene.frameResult('strike')]).toEqual([3024, 5470]);
  scene.play();
  expect([scene.roll(1, [1, 2, 3], false), scene.frameResult('open')]).toEqual([2788, 4070]);
  scene.play();
  // A lucky ball that takes its own pin adds 1 s to settle and 0.7 s to teeter after it arrives.
  expect([scene.roll('gutter', [], false), scene.roll(4, [4], true)]).toEqual([2420, 3870]);
  expect([scene.turkey(), scene.rollOff(), scene.celebrate('#fff', true), scene.celebrate('#fff', false)]).toEqual([
    3400, 1400, 6500, 5000,
  ]);
});

it('plays a strike from the hand to the cheer', async () => {
  const { scene, listen } = await open();
  scene.roll(1, ALL, false);
  scene.frameResult('strike');
  // 1.6 s is just short of the hit at 1.67 s, and the result follows 0.25 s after the hit. The
  // three windows prove the order as well as the moments.
  expect(listen(1.6)).toEqual(['roll 1']);
  expect(listen(0.2)).toEqual(['crash 10', 'thunder']);
  expect(listen(0.4)).toEqual(['result strike']);
  listen(4);
  scene.newFrame();
  // The new rack makes no call of its own, and nothing of the old frame comes late.
  expect(listen(2)).toEqual([]);
});

it('teeters a lucky pin, and sends a gutter ball past them all', async () => {
  const { scene, listen } = await open();
  scene.roll('gutter', [], false);
  expect(listen(2.5)).toEqual(['roll gutter', 'gutter']);
  scene.roll(2, [2], true);
  expect(listen(2.4)).toEqual(['roll 2', 'bump', 'crash 1', 'wobble 2']);
});

it('clears the deck by itself, or holds back a ball that comes sooner', async () => {
  const { scene, listen } = await open();
  const first = scene.roll(1, [1], false);
  listen(first / 1000);
  // At the moment the first ball has settled, the tidying is still 0.25 s away, so the second ball
  // waits 1.15 s for the deck. Six seconds later the deck has cleared itself and the wait is gone.
  expect(scene.roll(2, [2], false)).toBe(2670 + 1150);
  listen(6);
  expect(scene.roll(3, [3], false)).toBe(2670);
});

it('finishes a ball that the next one overtakes, and loses no pin of either', async () => {
  const { scene, listen } = await open();
  scene.roll(7, [7], false);
  scene.roll(8, [8], false);
  scene.roll(9, [9], false);
  // No time passes between the three rolls, so the first two never leave the hand. Their pins are
  // toppled without a call, and one crash is heard.
  expect(listen(6).filter((moment) => moment.startsWith('crash'))).toEqual(['crash 1']);
  expect(scene.newFrame()).toBe(1900);
});

it('falls silent when a position is restored', async () => {
  const { scene, listen } = await open();
  scene.roll(1, ALL, false);
  scene.frameResult('strike');
  scene.turkey();
  // Stops just after the hit, with the bowler's reaction still to come; the restore must drop it.
  listen(1.7);
  scene.restore({ standing: [7, 10], pinNumbers: true, dark: true });
  expect(listen(8)).toEqual([]);
  // Pin 8 isn't in the restored rack, so it adds no settling time, and no fallen pins hold the
  // ball back.
  expect(scene.roll(7, [7, 8], false)).toBe(2670);
});
