import type { Page } from '@playwright/test';
import type {} from '../src/games/lab/kit/types';
import type {} from '../src/games/scene/lab-scene';

/** Opens a lab game in screenshot mode. Its demo plays, but its scene draws only when it is told to. */
export async function openLabScene(page: Page, url: string): Promise<void> {
  await page.goto(`${url}?shot=game`);
  const hasScene = await page.evaluate(async () => {
    await window.plixLabDebug?.ready();
    window.plixLabScene?.pause();
    return window.plixLabScene !== undefined;
  });
  if (!hasScene) throw new Error(`No 3D scene came up at ${url}`);
}
