/*
 * Checks on fake timers that a scene arriving after 60 s is refused once the load limit has
 * passed, unless the page is patient.
 */
import { expect, it, vi } from 'vitest';
import { Stage } from './stage';
import type { KitScene } from './types';

it.each([
  ['for good after 20 s', false, null],
  ['until the scene comes, where the page is patient', true, 'scene'],
])('leaves a slow device to the 2D view %s', async (_, patient, shown) => {
  vi.useFakeTimers();
  // Needs `dispose`, which the stage calls on a late scene.
  const scene = { dispose() {} } as KitScene;
  const stage = new Stage(() => {});
  void stage.load(() => new Promise<KitScene>((resolve) => setTimeout(() => resolve(scene), 60_000)), patient);
  await vi.advanceTimersByTimeAsync(60_000);
  vi.useRealTimers();
  expect(stage.scene.value).toBe(shown && scene);
});
