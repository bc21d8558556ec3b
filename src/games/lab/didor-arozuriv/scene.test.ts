// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mount, setStage } from '../../scene/test-stage';
import { createChampion } from './scene';
import { BoardDart } from './scene/dart-set';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

/**
 * Every callback is written down here in the order it came, so one list checks both what happened
 * and when.
 */
let heard: string[] = [];

beforeEach(() => {
  heard = [];
  setStage();
});
afterEach(() => void vi.restoreAllMocks());

/**
 * With manual set, time moves only through advance, which takes seconds, while the scene's methods
 * answer in milliseconds.
 */
async function open() {
  const scene = await createChampion(mount, {
    base: 'src/games/lab/didor-arozuriv/didor-arozuriv-assets/',
    manual: true,
    onThud: (who, { score }) => void heard.push(`${who} ${score}`),
    onThrow: (dart) => void heard.push(`throw ${dart}`),
    onHouseDone: () => void heard.push('done'),
    onBeat: () => void heard.push('beat'),
    onChalk: (house) => void heard.push(`chalk ${house}`),
  });
  scene.play();
  return scene;
}

it('lands the house’s last dart when it says that it will', async () => {
  const scene = await open();
  const ms = scene.houseVisit({ darts: ['T20', 'S5', 'M16'], react: 'glass' });
  // Stops 0.2 s short of the answered time: two darts have landed and the third is in the air.
  scene.advance(ms / 1000 - 0.2);
  expect(heard).toEqual(['throw 0', 'house 60', 'throw 1', 'house 5', 'throw 2']);
  scene.advance(0.4);
  // Sorted, because the landing and the end of the visit fall so close together that their order
  // is left open.
  expect(heard.slice(5).sort()).toEqual(['done', 'house 0']);
});

it('throws nothing more once a visit has been undone, and throws the next one whole', async () => {
  const scene = await open();
  scene.houseVisit({ total: 60, left: 441 });
  // Far enough into the visit that steps are still waiting, which play must drop.
  scene.advance(2.2);
  scene.play();
  heard = [];
  scene.advance(6);
  expect(heard).toEqual([]);
  scene.advance(scene.houseVisit({ total: 60, left: 441 }) / 1000 + 0.1);
  // 60 without given darts is split into three single 20s.
  expect(heard.filter((one) => one === 'house 20')).toHaveLength(3);
});

it('beats while the house is on a finish, and is quiet again', async () => {
  const scene = await open();
  scene.tension(true);
  scene.advance(4);
  expect(heard.length).toBeGreaterThanOrEqual(3);
  scene.tension(false);
  // A second to settle before the silence is measured.
  scene.advance(1);
  heard = [];
  scene.advance(3);
  expect(heard).toEqual([]);
});

it('chalks a new champion up', async () => {
  const scene = await open();
  scene.celebrate('player');
  // Champion answers how long the moment takes, so the chalk must have been heard by then.
  scene.advance(scene.champion(3, 'Ann') / 1000);
  expect(heard).toEqual(['chalk 3']);
});

it('shows the darts of the visit that is on, also one that an undo brought back', async () => {
  const scene = await open();
  const shown = () => scene.world.children.filter((each) => each instanceof BoardDart && each.visible).length;
  for (const n of [1, 2, 3]) scene.dart('T20', { first: n === 1 });
  expect(shown()).toBe(3);
  scene.dart('S5', { first: true });
  expect(shown()).toBe(1);
  scene.play();
  // Two put back by stick and one more thrown without first make three.
  scene.stick(['T20', 'T20'], '#fff');
  scene.dart('S5');
  expect(shown()).toBe(3);
});
