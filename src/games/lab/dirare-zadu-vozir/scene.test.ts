// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Confetti } from '../../scene/confetti';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createZazariZida } from './scene';
import { TABLE } from './scene/layout';
import { Hedgehog } from './scene/scorekeeper';

// Vitest lifts this call above the imports, so the scene's own modules load the wrapped `three`
// too.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

// `void` drops the return value, which Vitest would run as a cleanup if it were a function.
beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const QUESTION = { topic: 'Sport', level: 'hard' as const, answers: ['1', '2', '3', '4'] };

/**
 * Two sides only, so that an index such as 5 has no row. The tests move time on themselves with
 * `advance`.
 */
async function open() {
  const scene = await createZazariZida(mount, {
    base: 'src/games/lab/dirare-zadu-vozir/dirare-zadu-vozir-assets/',
    manual: true,
    onBell: note('bell'),
    onBead: note('bead'),
    onSnuff: note('snuff'),
    onReveal: note('reveal'),
  });
  scene.setSides({ names: ['Ann', 'Ben'], colors: ['#fff', '#000'] });
  scene.play();
  return scene;
}

it('tells how long each moment takes', async () => {
  const scene = await open();
  // Writing takes 0.022 s a letter, held between 0.6 and 1.6 s. 40 letters take 0.88 s, so 500 +
  // 440 + 900 = 1840 ms. 10 and 80 letters hit the two limits.
  expect([10, 40, 80].map((letters) => scene.question({ ...QUESTION, q: 'x'.repeat(letters) }))).toEqual([
    1700, 1840, 2200,
  ]);
  expect([scene.question({ ...QUESTION, q: 'x', snap: true }), scene.lock('A'), scene.heart('B')]).toEqual([
    0, 1300, 3600,
  ]);
});

it('walks the score up ten by ten', async () => {
  const scene = await open();
  // 0 to 30 is three steps: 500 + 3 × 160 = 980 ms. 2 points are one step, the same total again is
  // none, and side 5 doesn't exist.
  expect([scene.score(0, 30), scene.score(1, 2), scene.score(1, 2), scene.score(5, 9)]).toEqual([980, 660, 0, 0]);
  scene.advance(2);
  expect(heard.sort()).toEqual(['bead 0', 'bead 0', 'bead 0', 'bead 1']);
  expect(scene.score(0, 0, { snap: true })).toBe(0);
});

it('rings three times for the heart, and snuffs two lanterns', async () => {
  const scene = await open();
  scene.heart('C');
  scene.advance(2);
  // The third letter is passed over, as no more than two lanterns go out.
  scene.halfAndHalf(['A', 'D', 'B'], 2);
  scene.advance(1);
  expect(heard).toEqual(['bell 1', 'bell 2', 'bell 3', 'snuff A', 'snuff D']);
});

it('leaves nothing of a moment for the next question', async () => {
  const scene = await open();
  scene.halfAndHalf(['A', 'D'], 2);
  scene.heart('B');
  scene.clear();
  // An imported name can't be assigned to, so the list is emptied in place.
  heard.length = 0;
  scene.advance(3);
  expect(heard).toEqual([]);
});

it('ends the party when the last question is taken back', async () => {
  const scene = await open();
  const hog = scene.world.children.find((thing) => thing instanceof Hedgehog);
  scene.celebrate({ side: 0 });
  const paper = () => {
    scene.advance(1);
    const found: Confetti[] = [];
    scene.world.traverse((thing) => thing instanceof Confetti && found.push(thing));
    return found[0]?.count;
  };
  expect(paper()).toBeGreaterThan(0);
  expect(hog?.position.y).toBeGreaterThan(TABLE.y);
  scene.play();
  // `play` must remove the paper that is already falling and also leave the final mode, which
  // would bring more.
  expect(paper()).toBe(0);
  expect(hog?.position.y).toBe(TABLE.y);
});
