// The real scene. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createPlaces } from './scene';
import { labelsFor, scaleFor } from './scene/signs';
import { StandIns } from './scene/stand-ins';
import type { Size } from './state';

// Vitest moves this call above the imports, so the factory has to fetch the helper itself with a
// dynamic import.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

// `void` drops the result, since Vitest would run a function returned from beforeEach as a
// clean-up.
beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const CARD = { round: 1, kind: 'closest', target: 472 } as const;

/**
 * The tests move time themselves with `advance`, and each `note` writes its callback into `heard`.
 * `play` leaves the curtains shut.
 */
async function open(size: Size = 3) {
  const scene = await createPlaces(mount, {
    base: 'src/games/lab/dizero-ruvaru/dizero-ruvaru-assets/',
    manual: true,
    onCurtain: note('curtain'),
    onTada: note('tada'),
    onWild: note('wild'),
    onTrip: note('trip'),
    onBow: note('bow'),
    onPin: note('pin'),
    onCannon: note('cannon'),
    onBouquet: note('bouquet'),
  });
  scene.setTeams({ names: ['A', 'B'], colors: ['#f00', '#00f'] });
  scene.setLayout({ size });
  scene.play();
  return scene;
}

it('opens the curtains on a card, and closes them first when they stand open', async () => {
  const scene = await open();
  expect(scene.curtainUp(CARD)).toBe(1900);
  scene.advance(3);
  expect(heard).toEqual(['curtain open']);
  // Open curtains need 0.8 s to close first, so 1900 becomes 2700.
  expect(scene.curtainUp(CARD)).toBe(2700);
  scene.advance(3);
  expect(heard).toEqual(['curtain open', 'curtain close', 'curtain open']);
});

it.each([
  ['a digit', {}, 2600, ['tada 1 4']],
  ['a wild card', { wild: true, bull: true }, 4300, ['wild', 'tada 1 4']],
  ['a dropped digit', { dropped: true }, 4600, ['trip']],
])('has %s in its place before its time is up', async (_, entrance, ms, sounds) => {
  const scene = await open();
  const lands = vi.fn();
  expect(scene.place(1, 4, { ...entrance, lands })).toBe(ms);
  scene.advance(0.5);
  expect(lands).not.toHaveBeenCalled();
  scene.advance(ms / 1000 - 0.5);
  expect(lands).toHaveBeenCalledTimes(1);
  expect(heard).toEqual(sounds);
  // The second call still gets 900: the digit sent off by the first is running to the wings and
  // counts until it is gone.
  expect([scene.visit(1), scene.visit(0)]).toEqual([900, 900]);
  scene.advance(3);
  expect(scene.visit(1)).toBe(300);
});

it('gives both tries the tens, and sends one of them off', async () => {
  const scene = await open(2);
  scene.place(0, 4);
  scene.place(1, 2);
  scene.place(2, 7);
  scene.advance(3);
  // The third dart lands on circle 3, and the twin of the tens on circle 2 makes no sound. Sorted,
  // as the three entrances overlap and the order of arrival is not being tested.
  expect(heard.sort()).toEqual(['tada 0 4', 'tada 1 2', 'tada 3 7']);
  expect(scene.secondTry(1)).toBe(3000);
  scene.advance(3);
  expect(heard.at(-1)).toBe('bow');
  expect((await open(3)).secondTry(1)).toBe(0);
});

it('goes back to a position without a sound, whatever was under way', async () => {
  const scene = await open();
  scene.place(0, 4, { wild: true, lands: note('lands') });
  scene.rozoVi();
  scene.advance(0.05);
  // Empties the shared log in place; the entrance begun above still has steps waiting, and none
  // may be heard after setState.
  heard.length = 0;
  scene.setState({ size: 3, team: 1, card: CARD, digits: [4], board: [] });
  scene.advance(5);
  expect(heard).toEqual([]);
});

it('has somebody waiting on every free place, and nobody behind a digit', async () => {
  const scene = await open();
  const waiting = () => scene.world.children.find((part) => part instanceof StandIns)?.children.length;
  scene.curtainUp(CARD);
  scene.advance(1);
  expect(waiting()).toBe(3);
  scene.visit(0);
  scene.place(1, 4);
  scene.advance(3);
  expect(waiting()).toBe(2);
  scene.setState({ size: 3, team: 1, card: CARD, digits: [4, 7], board: [] });
  expect(waiting()).toBe(1);
  scene.celebrate({ team: 1, value: 472 });
  scene.advance(3);
  // 472 fills all three places, leaving none to wait on.
  expect(waiting()).toBe(0);
});

it('ends with a bouquet for the winners', async () => {
  const scene = await open(2);
  expect(scene.celebrate({ team: 1, value: 7 })).toBe(3600);
  scene.advance(3);
  expect(heard).toEqual(['cannon 0', 'cannon 1', 'bouquet']);
});

// Ends fall on multiples of the step, and equal values still get a line of some length.
it.each([
  [[500, 500], { low: 498, high: 502, step: 2 }],
  [[345, 612, 500], { low: 300, high: 650, step: 50 }],
  [[0, 0], { low: 0, high: 2, step: 2 }],
])('draws a number line around %j', (values, scale) => expect(scaleFor(values)).toEqual(scale));

// Labels keep the order of the pins' list and stay at least 300 apart in these cases: equal pins
// at 1898 end up at 1582 and 1882.
it.each([
  [
    [400, 1000, 1400],
    [400, 1000, 1400],
  ],
  [
    [1100, 900, 1000, 300],
    [1300, 700, 1000, 300],
  ],
  [
    [1898, 1890, 1898],
    [1582, 1282, 1882],
  ],
])('has labels side by side, near to their pins: %j', (pins, labels) => expect(labelsFor(pins)).toEqual(labels));
