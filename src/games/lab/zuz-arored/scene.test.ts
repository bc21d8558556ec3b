// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createJunction } from './scene';
import { Signals } from './scene/signals';
import { TRACKS } from './view';

// Vitest lifts this call above the imports, so the scene already gets the replaced library when it
// loads.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const CALLS = ['AllClear', 'Points', 'Surge', 'Clean', 'Whistle', 'Stale', 'Bell', 'Flare', 'Depart', 'Chime'];
const NOTHING = { miles: 0, clean: false, treble: false, stale: false, bell: false };

async function open(names = ['Ann', 'Ben']) {
  const calls = Object.fromEntries(CALLS.map((name) => [`on${name}`, note(name)]));
  const scene = await createJunction(mount, {
    base: 'src/games/lab/zuz-arored/zuz-arored-assets/',
    manual: true,
    ...calls,
  });
  scene.setPlayers({ names, miles: names.map(() => 0) });
  // Moments answer in milliseconds and advance takes seconds. The opening is played to its end so
  // that the engine has its time to arrive.
  scene.advance(scene.startSection(0, 20, 0) / 1000);
  // The splice empties the list while checking it, so the tests see only what they cause
  // themselves.
  expect(heard.splice(0)).toEqual(['AllClear 20']);
  return scene;
}

// A dart with miles lasts 320 ms for each, plus 500, plus 400 for a treble: 4 miles give 1280 +
// 500 + 400 = 2180. The whistle is told at once, and the clean call at 0.1 s falls between the
// first two surges.
it.each([
  [{ miles: 1 }, 820, 'Surge 0'],
  [{ miles: 2, clean: true }, 1140, 'Surge 0,Clean,Surge 1'],
  [{ miles: 3, treble: true }, 1860, 'Whistle false,Surge 0,Surge 1,Surge 2'],
  [{ miles: 4, treble: true, clean: true }, 2180, 'Whistle true,Surge 0,Clean,Surge 1,Surge 2,Surge 3'],
  [{}, 600, ''],
  [{ miles: -1, stale: true }, 1500, 'Stale'],
  [{ bell: true }, 1100, 'Bell'],
])('shows a dart of %o in %i ms', async (shot, ms, told) => {
  const scene = await open();
  expect(scene.dart({ ...NOTHING, ...shot })).toBe(ms);
  scene.advance(ms / 1000);
  expect(heard.join()).toBe(told);
});

it('changes the points only to another line', async () => {
  const scene = await open();
  // The third call names the line that already stands, so it takes no time and is not heard.
  expect([scene.setSignal(20), scene.setSignal(19), scene.setSignal(19)]).toEqual([0, 1050, 0]);
  expect(heard).toEqual(['Points 19']);
});

it('drops all that an undone dart had under way', async () => {
  const scene = await open();
  const standing = { active: 1, line: 19, closed: 20, sectionMiles: 3, miles: [4, 3] } as const;
  for (const show of [
    () => scene.dart({ ...NOTHING, miles: 4, treble: true, clean: true }),
    () => scene.perfect(),
    () => scene.celebrate([0, 1], [9, 4]),
  ]) {
    scene.restore({ ...standing, active: 0 });
    show();
    scene.restore(standing);
    // What a moment calls at once is dropped here; the six seconds that follow would bring out any
    // delayed call still waiting.
    heard.length = 0;
    scene.advance(6);
    expect(heard).toEqual([]);
  }
});

it('shows one green signal again in the next game', async () => {
  const scene = await open();
  // This sets the signals to show all lines, which the next game has to take back.
  scene.celebrate([0, 1], [9, 4]);
  scene.setPlayers({ names: ['Ann', 'Ben'], miles: [0, 0] });
  scene.signal = () => 19;
  scene.advance(scene.startSection(0, 19, 0) / 1000);
  const signals = scene.world.children.find((object) => object instanceof Signals);
  expect(TRACKS.filter((line) => signals?.isOpen(line))).toEqual([19]);
});

it('lets a train leave once, and the next one in', async () => {
  const scene = await open(['Ann']);
  scene.advance(scene.perfect() / 1000);
  // The perfect section has already sent the train off, so its end is short. The engine still
  // answers a dart until 0.2 s later, when nobody is active.
  expect([scene.endSection(10), scene.dart(NOTHING)]).toEqual([400, 600]);
  scene.advance(1);
  expect([scene.dart(NOTHING), scene.startSection(0, 18, 10)]).toEqual([0, 1800]);
  expect(heard).toEqual(['Flare', 'Depart']);
});
