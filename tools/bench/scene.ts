// What a lab game's 3D scene costs while its demo plays.
import type { CDPSession, Page } from '@playwright/test';
import { range, sum } from '../../src/common/numbers';
import { openGameScene } from '../game-scene';
import { type Figure, median } from './figure';

const FRAME_S = 1 / 60;
const DRAWN_FRAMES = 90;
/** So that the scene keeps up with its demo although software draws it. */
const STEPS_BETWEEN_DRAWINGS = 8;
const WARM_UP_STEPS = 20_000;
const COUNTED_STEPS = 2000;
const SAMPLES = 3;
/** Code that makes no objects still leaves the fractions that the engine boxes between functions. */
const BOXED_NUMBERS_BYTES = 2000;

interface Sample {
  callFrame: { functionName: string };
  selfSize: number;
  children: Sample[];
}

const bytesIn = ({ selfSize, children }: Sample): number => selfSize + sum(children.map(bytesIn));

/** The page's own timers run too while samples are taken. Optimised code keeps only the loop's name. */
const bytesInSteps = (sample: Sample): number =>
  sample.callFrame.functionName === 'stepScene' ? bytesIn(sample) : sum(sample.children.map(bytesInSteps));

function stepScene([steps, dt]: readonly [number, number]): void {
  for (let done = 0; done < steps; done++) window.plixGameScene?.update(dt);
}

const step = (page: Page, steps: number) => page.evaluate(stepScene, [steps, FRAME_S] as const);

const drawFrame = (page: Page) =>
  page.evaluate(
    (dt) =>
      new Promise<{ calls: number; triangles: number }>((resolve) =>
        requestAnimationFrame(() => {
          const scene = window.plixGameScene;
          const info = scene?.renderer.info;
          scene?.update(dt);
          // A frame may be drawn in several passes, each of which would start the count anew.
          if (info) info.autoReset = false;
          info?.reset();
          scene?.render();
          resolve({ calls: Number.NaN, triangles: Number.NaN, ...info?.render });
        }),
      ),
    FRAME_S,
  );

/** Script is timed by the thread's own clock: the wall's would count the wait for the software renderer. */
async function drawFrames(page: Page, session: CDPSession) {
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const scriptMs = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? Number.NaN);
  };
  const frames = [];
  while (frames.length < DRAWN_FRAMES) {
    await step(page, STEPS_BETWEEN_DRAWINGS);
    const before = await scriptMs();
    frames.push({ ...(await drawFrame(page)), ms: (await scriptMs()) - before });
  }
  return frames;
}

/**
 * A moment that is new to the engine runs unoptimised at first, and boxes every fraction. An object that each frame makes
 * is in all samples, so the least of them tells.
 */
async function bytesPerStep(page: Page, session: CDPSession): Promise<number> {
  await step(page, WARM_UP_STEPS);
  const samples = [];
  for (const _ of range(1, SAMPLES)) {
    await session.send('HeapProfiler.startSampling', {
      samplingInterval: 256,
      includeObjectsCollectedByMajorGC: true,
      includeObjectsCollectedByMinorGC: true,
    });
    await step(page, COUNTED_STEPS);
    const { profile } = await session.send('HeapProfiler.stopSampling');
    samples.push(bytesInSteps(profile.head) / COUNTED_STEPS);
  }
  return Math.min(...samples);
}

/** Calls and triangles are the most of any frame, its shadow map included. */
export async function sceneFigures(page: Page, key: string, url: string): Promise<Figure[]> {
  await page.setViewportSize({ width: 480, height: 270 });
  // The first sound of a page makes what all the others share, which is no frame's doing.
  await page.addInitScript(() => localStorage.setItem('plix-sound', 'off'));
  if (!(await openGameScene(page, url))) throw new Error(`No 3D scene came up at ${url}`);
  const session = await page.context().newCDPSession(page);
  const frames = await drawFrames(page, session);
  const most = (field: 'calls' | 'triangles') => Math.max(...frames.map((frame) => frame[field]));
  return [
    { what: `Draw calls: ${key}`, value: most('calls'), unit: 'calls', budget: 150 },
    { what: `Triangles: ${key}`, value: most('triangles') / 1000, unit: 'thousand', budget: 250 },
    { what: `Script a frame: ${key}`, value: median(frames.map(({ ms }) => ms)), unit: 'ms', budget: 4 },
    {
      what: `Allocated by a frame’s update: ${key}`,
      value: await bytesPerStep(page, session),
      unit: 'bytes',
      budget: BOXED_NUMBERS_BYTES,
    },
  ];
}
