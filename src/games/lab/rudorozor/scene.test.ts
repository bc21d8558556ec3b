// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createRudorozor, type RuneScene } from './scene';
import { EMPTY, guessed } from './view';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

/**
 * A closed chest with one rune cast, which `setState` can show without any sound.
 */
const SHUT = { dials: [guessed(20), EMPTY, EMPTY], rows: [], open: false, code: null };

async function open(): Promise<RuneScene> {
  // Each callback notes itself without its "on", so `onCast` is heard as "cast" followed by its
  // arguments.
  const names = ['onCast', 'onGlow', 'onFlicker', 'onNothing', 'onSolve', 'onOpen', 'onFocus', 'onGutter', 'onSnuff'];
  const scene = await createRudorozor(mount, {
    base: 'src/games/lab/rudorozor/rudorozor-assets/',
    manual: true,
    ...Object.fromEntries(names.map((name) => [name, note(name.slice(2).toLowerCase())])),
  });
  scene.setLayout({ count: 3 });
  scene.play();
  return scene;
}

/**
 * With `marks` null, `answer` shows gems but marks no dial.
 */
const told = (glows: number, flickers: number) => ({ nums: [20, 6, 2], glows, flickers, marks: null });
const lands = note('lands');
type Play = (scene: RuneScene) => number;
/**
 * The times are those the methods return. Three gems take 0.35 + 3 × 0.42 + 0.7 s, hence 2310, and
 * silence takes 0.35 + 0.7 s, hence 1050.
 */
const MOMENTS: readonly (readonly [name: string, play: Play, ms: number, sounds: string])[] = [
  ['a rune', (scene) => scene.cast(1, 13, lands), 750, 'cast 1 wave, lands'],
  ['an empty guess', (scene) => scene.cast(2, null, lands), 600, 'cast 2 , lands'],
  ['a star', (scene) => scene.solve(0, { rune: 'sun', star: true }, lands), 1300, 'solve 0 true, lands'],
  ['three gems', (scene) => scene.answer(told(2, 1)), 2310, 'glow 0, glow 1, flicker 2'],
  ['silence', (scene) => scene.answer(told(0, 0)), 1050, 'nothing'],
  ['the lid', (scene) => scene.open([20, 6, 2], lands), 2900, 'open bolts, open lid, lands'],
  ['another chest', (scene) => scene.focus(2), 1300, 'focus 2'],
  ['the winner, at another chest', (scene) => scene.celebrate(1), 1900, 'focus 1'],
];

it.each(MOMENTS)('shows %s within the time that it says', async (_, play, ms, sounds) => {
  const scene = await open();
  expect(play(scene)).toBe(ms);
  // The small margin lets in a sound that is due right at the end.
  scene.advance(ms / 1000 + 0.05);
  expect(heard.join(', ')).toBe(sounds);
});

it.each(MOMENTS)('leaves nothing of %s that was taken back', async (_, play) => {
  const scene = await open();
  play(scene);
  scene.advance(0.1);
  // Some moments sound at once, such as the bolts, so what was heard before the undo is dropped
  // and only late sounds can fail the test.
  heard.length = 0;
  // `play` clears the clock; `setState` alone would leave the queued steps waiting.
  scene.play();
  scene.setState(0, SHUT);
  scene.gutter(true);
  // Four seconds outlast the longest moment in the list, 2900 ms.
  scene.advance(4);
  expect(heard).toEqual([]);
});

it('puts out ten candles, one by one', async () => {
  const scene = await open();
  const ms = scene.broken();
  // The last candle goes at 0.15 + 9 × 0.13 = 1.32 s, well within the 2200 ms returned.
  scene.advance(ms / 1000);
  expect(heard).toEqual(Array.from({ length: 10 }, (_, candle) => `snuff ${candle}`));
});

it('opens no chest twice, and brings none that is there', async () => {
  const scene = await open();
  // Chest 0 is already on the plinth after `play`, so both calls must do nothing and return 0.
  scene.setState(0, { ...SHUT, open: true });
  expect([scene.open([20, 6, 2]), scene.focus(0)]).toEqual([0, 0]);
});
