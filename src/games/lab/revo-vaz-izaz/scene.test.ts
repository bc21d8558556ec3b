// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createDiroZodIvov } from './scene';

// Vitest hoists this call above the imports, so the scene already loads the replaced three.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const ORDER = { key: 'first', k: 3, d: 4, n: 20, u: 5, as: 'fraction', bar: true } as const;
/**
 * The usual delivery; tests override single fields of it.
 */
const PLAIN = { total: 5, reveal: false, hand: false };

/**
 * Time is run by hand with advance, and the callbacks given here leave their names in heard. The
 * bell and the fanfare have none, so they never show up in it.
 */
async function open() {
  const scene = await createDiroZodIvov(mount, {
    base: 'src/games/lab/revo-vaz-izaz/revo-vaz-izaz-assets/',
    manual: true,
    onTray: note('tray'),
    onBoing: note('boing'),
    onTada: note('tada'),
    onPerfect: note('perfect'),
    onServe: note('serve'),
    onReveal: note('reveal'),
  });
  scene.setTeams({ names: ['A', 'B'], colors: ['#f00', '#00f'] });
  scene.play();
  scene.setTask(0, ORDER);
  return scene;
}

it('tells how long each moment takes', async () => {
  const scene = await open();
  const house = { ...PLAIN, hand: true };
  expect([1, 2, 3].map((mult) => scene.trayIn(5, mult, PLAIN))).toEqual([1170, 1470, 1770]);
  expect([1, 2, 3].map((mult) => scene.tooMany(5, mult, PLAIN))).toEqual([1350, 1650, 1950]);
  expect([scene.trayIn(5, 1, house), scene.tooMany(5, 1, house)]).toEqual([1200, 1350]);
  // A new key makes the scene take the order afresh and reset the box after all those trays.
  scene.setTask(0, { ...ORDER, key: 'next' });
  // The serve is 1.57 s of sliding, 0.15 s of pause and 1.9 s for the lid and handover. The
  // bullseye takes 0.85 + 3 × 0.12 + 1.9 s.
  expect([scene.serve(5, 3, PLAIN), scene.special(), scene.clearBox()]).toEqual([3620, 3110, 1000]);
  // The second reveal of the same order takes no time.
  expect([scene.reveal(), scene.reveal(), scene.miss()]).toEqual([600, 0, 700]);
});

it('lets every tray of a perfect box sparkle before the lid drops', async () => {
  const scene = await open();
  scene.trayIn(5, 1, { ...PLAIN, reveal: true });
  scene.advance(1.5);
  expect(heard).toEqual(['reveal', 'tray 1']);
  heard.length = 0;
  // One tray lies there and two arrive, so three sparkle: 1.27 + 0.15 + 3 × 0.28 + 0.45 + 1.9 =
  // 4.61 s.
  expect(scene.serve(5, 2, { ...PLAIN, total: 15, perfect: true })).toBe(4610);
  scene.advance(3);
  expect(heard).toEqual(['tray 1', 'tray 2', 'perfect 1', 'perfect 2', 'perfect 3']);
  // The serve is told 3.21 s in, past the first three seconds.
  scene.advance(1);
  expect(heard.at(-1)).toBe('serve');
});

it('has a box for the winners, wherever the last one has got to', async () => {
  // The lid is called for at 1.12 s and the flight starts at 2.02 s, so these moments fall between
  // the two, just after take-off and after the whole serve.
  for (const seconds of [1.5, 2.2, 4]) {
    const scene = await open();
    scene.serve(5, 1, PLAIN);
    scene.advance(seconds);
    scene.celebrate({ team: 0 });
    scene.advance(4);
    const { box } = scene.cast;
    expect([box.lidded, box.scale.x]).toEqual([true, 1]);
  }
});

it('goes back to a position without a sound, whatever was under way', async () => {
  const scene = await open();
  // Both leave steps waiting on the clock, which setState has to drop.
  scene.tooMany(20, 3, PLAIN);
  scene.special();
  scene.advance(0.3);
  heard.length = 0;
  scene.setState({ team: 1, order: ORDER, revealed: true, trays: [[5, 2]], total: 10 });
  scene.advance(4);
  expect(heard).toEqual([]);
  // Two trays lie in the box, so the baker adds one.
  expect(scene.special()).toBe(2870);
});
