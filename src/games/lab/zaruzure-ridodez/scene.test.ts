// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mount, setStage } from '../../scene/test-stage';
import { createZaruzureRidodez } from './scene';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

let heard: string[] = [];
const JOKE = { setup: 'Why?', punchline: 'Because.' };

beforeEach(() => {
  heard = [];
  setStage();
});
afterEach(() => void vi.restoreAllMocks());

async function open() {
  // Builds a callback that writes its own name down, so the order of the sounds can be compared as
  // plain text.
  const note = (name: string) => () => void heard.push(name);
  const scene = await createZaruzureRidodez(mount, {
    base: 'src/games/lab/zaruzure-ridodez/zaruzure-ridodez-assets/',
    manual: true,
    onJingle: note('jingle'),
    onHoHo: note('ho ho'),
    onRustle: note('rustle'),
    onBells: note('bells'),
    onSnap: note('snap'),
    onJoke: note('joke'),
    onCrown: note('crown'),
  });
  scene.setPlayers([
    { name: 'Ann', size: 3 },
    { name: 'Ben', size: 4 },
  ]);
  // The constructor leaves the scene in its lobby; this clears that and starts with empty
  // stockings.
  scene.play();
  return scene;
}

it('shows every moment for as long as it says', async () => {
  const scene = await open();
  const moments = [
    () => scene.inItGoes(0, 20, 1),
    () => scene.secretSanta(0, 1, 20, 1),
    () => scene.underTree(0, 20, 1),
    () => scene.star(1, 25, true, 2),
    () => scene.full(1),
    () => scene.cracker(1, 2, JOKE, 5),
    () => scene.celebrate(1),
  ];
  // Moments answer in milliseconds and advance takes seconds. Each gets exactly the time it
  // claimed, so the crown has to land within its own 2.2 s to be heard.
  for (const moment of moments) scene.advance(moment() / 1000);
  expect(heard.join(' ')).toBe('jingle ho ho jingle rustle jingle bells snap joke crown');
});

it('drops what is still to come when a joke ends early, and after an undo', async () => {
  const scene = await open();
  scene.cracker(0, 1, JOKE, 5);
  // The right elf walks 3.79 at 2.6 a second, which puts the snap at about 3.4 s, so one second in
  // nothing has been heard.
  scene.advance(1);
  scene.clearJoke();
  scene.advance(9);
  scene.inItGoes(0, 20, 1);
  // The treat would land after 0.97 s; play empties the clock first.
  scene.play();
  scene.advance(2);
  expect(heard).toEqual([]);
});
