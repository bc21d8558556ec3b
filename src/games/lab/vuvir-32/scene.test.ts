// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mount, setStage } from '../../scene/test-stage';
import { createHarbour } from './scene';
import { Boat } from './scene/boat';
import { lanePoint, progress } from './scene/layout';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

let heard: string[] = [];
/**
 * Keeps the name and the first argument, with lists flattened: `[32, 40]` is heard as `lights 32
 * 40`, and a tie loses its result.
 */
const note = (name: string) => (what?: unknown) => void heard.push([name, what].flat().join(' '));

beforeEach(() => {
  heard = [];
  setStage();
});
afterEach(() => void vi.restoreAllMocks());

async function open(players = 2) {
  const calls = { onBell: note('bell'), onLights: note('lights'), onTie: note('tie'), onHorn: note('horn') };
  const others = { onScrape: note('scrape'), onGull: note('gull'), onStamp: note('stamp'), onRope: note('rope') };
  const base = 'src/games/lab/vuvir-32/vuvir-32-assets/';
  // The tests move time on themselves with `advance`, which takes seconds, while the scene answers
  // in milliseconds.
  const scene = await createHarbour(mount, { base, manual: true, ...calls, ...others });
  scene.play(players);
  return scene;
}

it('ties every boat up within the time that it asks for, also three at one berth', async () => {
  const scene = await open(4);
  for (const [seat, berth] of [32, 32, 32, 38].entries()) {
    // The bell is heard once, for the first boat, because the Tide stays 87 for the others.
    expect(scene.newTide(87, seat)).toBe(1800);
    scene.advance(1.8);
    const result = berth === 38 ? 'bronze' : 'gold';
    scene.advance(scene.finish(seat, result, berth) / 1000);
  }
  // A bronze berth ties up without a horn.
  const ties = [0, 1, 2].flatMap((seat) => [`rope ${seat}`, `tie ${seat}`, 'horn gold']);
  expect(heard).toEqual(['bell 87', ...ties, 'rope 3', 'tie 3']);
});

it('drops all that an undone dart had under way', async () => {
  const scene = await open();
  scene.newTide(87, 0);
  scene.advance(1);
  for (const result of ['aground', 'gold', 'open'] as const) {
    scene.finish(0, result, 32);
    // The scrape is due at 1.125 s and the gull at 0.4 s, so at 0.3 s both are still pending. The
    // six seconds after the restore would bring out whatever survived it.
    scene.advance(0.3);
    heard = [];
    scene.restore(87, 0, [{ left: 60 }, { result: 'aground', berth: 0, pts: 0 }], [32]);
    scene.advance(6);
    expect(heard).toEqual([]);
  }
});

it('leaves boats at one berth in their places, whoever came first', async () => {
  const scene = await open();
  const places = () => scene.world.children.filter((each) => each instanceof Boat).map(({ position }) => position.x);
  for (const seat of [1, 0]) {
    scene.newTide(87, seat);
    scene.advance(1.8);
    scene.advance(scene.finish(seat, 'gold', 32) / 1000);
  }
  const before = places();
  const gold = { result: 'gold', berth: 32, pts: 5 } as const;
  // Seat 1 came first and has the inner place. Without the order given here seat 0 would be placed
  // first, and the two would swap.
  scene.restore(87, 0, [gold, gold], [], [1, 0]);
  expect(places()).toEqual(before.map((x) => expect.closeTo(x, 3)));
});

it('lights only what was dark, and stamps as often as it is told', async () => {
  const scene = await open();
  // 32 burns already at the second call, so no time is asked for.
  expect([scene.lights([32, 40]), scene.lights([32])]).toEqual([600, 0]);
  // The next round's are lit before the last one is cleared away.
  scene.clearRound();
  expect([scene.lights([32]), scene.lights([])]).toEqual([0, 0]);
  scene.advance(scene.celebrate(1, 3) / 1000);
  expect(heard).toEqual(['lights 32 40', 'stamp 0', 'stamp 1', 'stamp 2']);
});

it('brings a boat in as its score falls', () => {
  // 87 of 87 is the start of the way and 40 its end, and a score below 0 stays at the end.
  expect([progress(87, 87), progress(40, 87), progress(-3, 87)]).toEqual([0, 1, 1]);
  expect(lanePoint(progress(50, 87)).z).toBeGreaterThan(lanePoint(progress(70, 87)).z);
});
