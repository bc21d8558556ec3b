// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createStack } from './scene';
import { Blocks } from './scene/brick';
import { ORDER } from './tower';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

/**
 * Opens the scene on a manual clock with equally high columns that are already in place, so that
 * nothing moves until `advance` is called.
 */
async function open(height = 4, golds: number[] = []) {
  const scene = await createStack(mount, {
    base: 'src/games/lab/smash-stack/smash-stack-assets/',
    manual: true,
    onDart: note('dart'),
    onKnock: note('knock'),
    onChain: note('chain'),
    onRicochet: note('ricochet'),
    onGold: note('gold'),
    onCleared: note('cleared'),
  });
  scene.play();
  scene.setTower(
    ORDER.map(() => height),
    golds,
    false,
  );
  // Empties the shared log first, so each call answers only what was heard during its own stretch
  // of time.
  const listen = (seconds: number) => {
    heard.length = 0;
    scene.advance(seconds);
    return [...heard];
  };
  return { scene, listen };
}

it('plays a dart, its chain and the end of the tower one after another', async () => {
  const { scene, listen } = await open(1, [1]);
  const hit = scene.hit(20, [[20, 1]], 'single');
  const chain = scene.topple([
    {
      from: [20],
      off: [
        [5, 1],
        [1, 1],
      ],
    },
  ]);
  const end = scene.cleared();
  // With the strike at S seconds, the answers are S + 1.43, S + 2.15 and S + 2.8, in milliseconds.
  // Each call queues behind the one before.
  expect([hit < chain, chain < end]).toEqual([true, true]);
  expect(listen(end / 1000)).toEqual([
    ...['dart single', 'knock 20 hit', 'chain 1 1', 'knock 5 topple', 'knock 1 topple', 'gold', 'cleared'],
  ]);
});

it('bounces off an empty column, and takes no brick that has gone', async () => {
  const { scene, listen } = await open(1);
  scene.ricochet(20, 1);
  // The first bounce takes the only brick of column 1, so the second is heard without a knock.
  scene.ricochet(20, 1);
  expect(listen(5)).toEqual(['ricochet', 'knock 1 ricochet', 'ricochet']);
});

it('falls silent when a tower is restored', async () => {
  const { scene, listen } = await open();
  scene.hit(
    50,
    ORDER.map((number) => [number, 1] as [number, number]),
    'bullseye',
  );
  // A bullseye strikes after 0.12 + 0.34 = 0.46 seconds, so at 0.3 the dart is in the air and
  // every knock is still waiting.
  listen(0.3);
  expect(scene.setTower([8, 12], [], false)).toBe(0);
  expect(listen(5)).toEqual([]);
  expect(
    scene.setTower(
      ORDER.map(() => 4),
      [],
      true,
    ),
  ).toBe(2240);
});

it('has rubble to throw at when an undo brings back a fallen tower', async () => {
  const { scene } = await open(0);
  // The instance count is filled in while a frame is drawn, so one has to pass before it can be
  // read.
  scene.advance(1);
  const blocks = scene.world.children.filter((each) => each instanceof Blocks);
  expect(blocks[0]?.count).toBe(ORDER.length);
});
