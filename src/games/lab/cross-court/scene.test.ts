// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { type CourtScene, createCourt } from './scene';

// The real module is loaded and passed through the helper, so geometry and vectors still work in
// the scene.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

/**
 * Each name becomes an "on" callback that notes the name in lower case with its arguments, as in
 * "hit 0 0".
 */
const CALLS = [
  'Toss',
  'Hit',
  'Swing',
  'Bounce',
  'Ready',
  'Net',
  'Out',
  'Fire',
  'Gulp',
  'Break',
  'Enter',
  'Point',
  'Win',
];
const ANN = { name: 'ANN', color: '#ff4b3e' };
const ZONE = { width: 5, labels: [12, 5, 20, 1, 18], aim: 0 };

/**
 * Time moves only through advance. The scene is made ready for side 0 and given one second, and
 * then the notes are emptied, so that the tests hear nothing of the opening.
 */
async function open(solo = false): Promise<CourtScene> {
  const scene = await createCourt(mount, {
    base: 'src/games/lab/cross-court/cross-court-assets/',
    manual: true,
    ...Object.fromEntries(CALLS.map((name) => [`on${name}`, note(name.toLowerCase())])),
  });
  scene.play({ solo, players: [ANN, { name: 'BEN', color: '#3d7cff' }] });
  scene.ready(0);
  scene.advance(1);
  heard.length = 0;
  return scene;
}

type Play = (scene: CourtScene) => number;
const serve: Play = (scene) => scene.serve(0, ZONE);

// The sounds belong to the last play in a row; a serve before it only brings the ball to the
// receiver.
it.each<[string, boolean, Play[], string[]]>([
  ['a serve', false, [serve], ['toss 0', 'hit 0 0', 'bounce 1 false', 'ready 1']],
  [
    'a smash',
    false,
    [serve, (scene) => scene.return(1, 1, { ...ZONE, line: true })],
    ['swing 1', 'hit 1 1', 'bounce 0 true', 'ready 0'],
  ],
  ['an ace', false, [(scene) => scene.serve(0, { ace: true })], ['toss 0', 'hit 0 0', 'swing 1', 'bounce 1 false']],
  ['a serve into the net', false, [(scene) => scene.fault(0)], ['toss 0', 'hit 0 0', 'net 0']],
  ['a return that goes long', false, [serve, (scene) => scene.miss(1)], ['swing 1', 'hit 1 2', 'out 1']],
  ['Vudur’s dinner', true, [serve], ['toss 0', 'hit 0 0', 'bounce 1 false', 'gulp']],
  ['Vudur’s answer', true, [serve, (scene) => scene.return(1, 3, ZONE)], ['fire 3', 'bounce 0 false', 'ready 0']],
])('plays %s within the time that it says', async (_, solo, plays, sounds) => {
  const scene = await open(solo);
  for (const play of plays) {
    heard.length = 0;
    // A play returns its length in milliseconds. Going a twentieth of a second beyond it must be
    // enough for all its calls to arrive.
    scene.advance(play(scene) / 1000 + 0.05);
  }
  expect(heard).toEqual(sounds);
});

it('lets nothing of a point reach into the next', async () => {
  const scene = await open();
  scene.serve(0, { ace: true });
  // The ace is cut off before its announced end, and ready has to cancel whatever was still to
  // come. Three silent seconds show that it did.
  scene.advance(0.9);
  scene.ready(0);
  heard.length = 0;
  scene.advance(3);
  expect(heard).toEqual([]);
});

it('keeps a rally going in the lobby', async () => {
  const scene = await open();
  scene.lobby();
  // Nobody calls serve or return here, so each hit comes from the scene itself.
  scene.advance(20);
  expect(heard.filter((line) => line.startsWith('hit')).length).toBeGreaterThan(6);
});
