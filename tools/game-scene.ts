import type { Page } from '@playwright/test';
import type {} from '../src/games/lab/kit/types';
import type {} from '../src/games/scene/game-scene';

const SCENE_LATEST_MS = 60_000;

/**
 * Opens a game in screenshot mode, and tells whether it has a 3D scene. A lab game's demo plays, but its scene draws only
 * when it is told to.
 */
export async function openGameScene(page: Page, url: string): Promise<boolean> {
  await page.goto(`${url}?shot=game`);
  // A page game has no such sign of being ready: its scene comes or it doesn't.
  const isLab = await page.evaluate(() => !!window.plixLabDebug);
  if (!isLab) await page.waitForFunction(() => window.plixGameScene, null, { timeout: SCENE_LATEST_MS });
  return page.evaluate(async () => {
    await window.plixLabDebug?.ready();
    window.plixGameScene?.pause();
    return window.plixGameScene !== undefined;
  });
}
