/*
 * Runs each moment of the 3D scene on a test stage and compares the order of its calls. Each call
 * to the outside leaves a note with its name, and lands marks the point at which the score may be
 * told.
 */
import { afterEach, beforeEach, vi } from 'vitest';
import { type Moments, mount, note, setStage, testMoments } from '../../scene/test-stage';
import { createFeast, type FeastScene } from './scene';

// The helper is imported inside, because Vitest lifts this call above the imports.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const CALLS = ['Crave', 'Chomp', 'Gulp', 'Crumb', 'Wobble', 'Ting', 'Dance', 'Burp', 'Sigh', 'Pat', 'Chuckle'] as const;
const MORE_CALLS = ['Biscuit', 'Spoon'] as const;

async function open(): Promise<FeastScene> {
  // Crave becomes onCrave and leaves the note crave.
  const calls = Object.fromEntries([...CALLS, ...MORE_CALLS].map((name) => [`on${name}`, note(name.toLowerCase())]));
  const base = 'src/games/lab/devodud-ezi/devodud-ezi-assets/';
  const scene = await createFeast(mount, { base, manual: true, ...calls });
  scene.setup(['#ff4b3e', '#3d7cff']);
  scene.restore(20);
  return scene;
}

const lands = note('lands');
const feeds = (kind: Parameters<FeastScene['feed']>[0]) => (scene: FeastScene) => scene.feed(kind, 2, lands);

/**
 * The order is the point: a jelly wobbles before it lands, a cake lands before it is chewed, and
 * six spoons ring six times but land once.
 */
const MOMENTS: Moments<FeastScene> = [
  ['a craving', (scene) => scene.crave(7, lands), 'crave lands'],
  ['the craving hit', feeds('yum'), 'lands chomp chomp chomp gulp'],
  ['a near one', feeds('nearly'), 'lands chomp gulp'],
  ['a cherry', feeds('cherry'), 'lands ting chomp chomp chomp gulp dance'],
  ['a jelly', feeds('jelly'), 'wobble lands gulp'],
  ['a crumb', feeds('crumb'), 'crumb lands'],
  ['a miss', feeds('miss'), 'lands'],
  ['the burp', (scene) => scene.burp(lands), 'burp lands'],
  ['a full tum', (scene) => scene.fullTum(lands), 'sigh lands pat pat'],
  ['butterfingers', (scene) => scene.butterfingers(lands), 'chuckle lands biscuit'],
  ['six spoons', (scene) => scene.goldenSpoons([0, 1, 2, 3, 4, 5], lands), 'spoon lands spoon spoon spoon spoon spoon'],
];

testMoments(MOMENTS, open, (scene) => scene.restore(20));
