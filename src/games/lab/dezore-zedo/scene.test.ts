/*
 * Plays each moment of the scene on a stage that doesn't draw, and compares the callbacks heard
 * with an expected list. Every scene starts from the same standing, so the amounts in the moments
 * follow on from 200 puffs.
 */
import { afterEach, beforeEach, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { heard, type Moments, mount, note, setStage, testMoments } from '../../scene/test-stage';
import { createShip, type ShipScene } from './scene';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

/**
 * Each name becomes a callback such as onPump, which notes itself in lower case as pump.
 */
const CALLS = ['Pump', 'Inflate', 'Leak', 'Patch', 'Thud', 'Card', 'Ballot', 'Result', 'Launch', 'Raspberry', 'Reveal'];

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const STANDING = { puffs: 200, target: 460, sits: 3, up: 1 };

async function open(): Promise<ShipScene> {
  const scene = await createShip(mount, {
    base: 'src/games/lab/dezore-zedo/dezore-zedo-assets/',
    manual: true,
    ...Object.fromEntries(CALLS.map((name) => [`on${name}`, () => note(name.toLowerCase())()])),
  });
  scene.setPlayers(range(1, 5).map((seat) => ({ name: `Name ${seat}`, color: '#33b4ff' })));
  scene.restore(STANDING);
  // Clears what setting up may have noted, so that a moment is judged by its own calls.
  heard.length = 0;
  return scene;
}

const row = (id: number) => ({ id, darts: ['S5'], total: 5, usual: 9, ok: true });
/**
 * Each row has a name, the act and the calls expected in order. The vote counts 1 + 2 + 1, so four
 * ballots come before the result; the last vote gives its two ballots and no result.
 */
const MOMENTS: Moments<ShipScene> = [
  ['a dart', (scene) => scene.pump(1, 60, 260), 'pump inflate'],
  ['a miss', (scene) => scene.pump(1, 0, 200), 'pump'],
  ['two leaks', (scene) => scene.leak(2, 120), 'leak'],
  ['two patches', (scene) => scene.patch(2, 200), 'patch patch'],
  ['the ballast', (scene) => scene.ballast(220), 'thud'],
  ['the review', (scene) => scene.review([row(0), row(4)]), 'card card'],
  [
    'a vote',
    (scene) => scene.voteResult({ counts: { 0: 1, 2: 2 }, nobody: 1, out: 2, last: false }),
    'ballot ballot ballot ballot result',
  ],
  [
    'the last vote',
    (scene) => scene.voteResult({ counts: { 2: 2 }, nobody: 0, out: null, last: true }),
    'ballot ballot',
  ],
  ['the launch', (scene) => scene.launch(), 'launch'],
  ['the fizzle', (scene) => scene.fizzle(), 'raspberry'],
  [
    'who was who',
    (scene) =>
      scene.reveal([
        { id: 1, leak: 17 },
        { id: 3, leak: 12 },
      ]),
    'reveal reveal',
  ],
];

testMoments(MOMENTS, open, (scene) => scene.restore(STANDING));
