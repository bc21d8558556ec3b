// The real scene. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createMountain } from './scene';

// vi.mock is hoisted above the imports, so the scene already loads with this version of three.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

async function open(height = 20) {
  const scene = await createMountain(mount, {
    base: 'src/games/lab/zarur-eviduviz-oviva/zarur-eviduviz-oviva-assets/',
    manual: true,
    onHop: note('hop'),
    onShake: note('shake'),
    onFlag: note('flag'),
  });
  scene.play({ colors: ['#f00', '#00f'], height });
  return scene;
}

// The times follow from climb's sums: one leap over 3 ledges takes 0.72 + 3 × 0.05 = 0.87 s, and
// 120 ms on top make 990. Two roped hops take 0.55 + 2 × 0.36 = 1.27 s, so 1390.
it.each([
  ['got', 3, 990, ['hop got']],
  ['close', 2, 1000, ['hop close', 'hop close']],
  ['side', 1, 560, ['hop side']],
  ['rope', 2, 1390, ['hop rope', 'hop rope']],
] as const)('has a goat up its ledges (%s) before its time is up', async (gait, ledges, ms, sounds) => {
  const scene = await open();
  expect(scene.climb(1, ledges, gait)).toBe(ms);
  scene.advance(0.1);
  expect(heard).toEqual([]);
  scene.advance(ms / 1000 - 0.1);
  expect(heard).toEqual(sounds);
});

// climb moves the goat's target ledge at once, so the second call counts one ledge from 19
// although no time has passed, and the third finds the goat already at 20.
it('goes on from where a goat is heading, and hops on the spot at the top', async () => {
  const scene = await open();
  scene.climb(0, 19, 'got');
  expect(scene.climb(0, 20, 'side')).toBe(560);
  expect(scene.climb(0, 20, 'rope')).toBe(650);
});

it('plants one flag', async () => {
  const scene = await open();
  // The first call makes the flag visible immediately, so the second gets only the short hop.
  expect([scene.summit(1), scene.summit(0)]).toEqual([2800, 900]);
  scene.advance(3);
  expect(heard).toEqual(['flag']);
});

it('goes back to a position without a sound, whatever was under way', async () => {
  const scene = await open();
  scene.climb(0, 9, 'close');
  scene.noClimb(1);
  scene.summit(0);
  scene.advance(0.05);
  // The list is shared with the stage, so it is emptied in place; sounds made before the jump do
  // not count.
  heard.length = 0;
  scene.setState({ ledges: [4, 20], flag: 1 });
  scene.advance(5);
  expect(heard).toEqual([]);
  // The flag of the position stands, so there is no other to plant.
  expect(scene.summit(0)).toBe(900);
});
