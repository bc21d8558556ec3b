import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium, type LaunchOptions } from '@playwright/test';

export function findChromium(): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const onPath = ['chromium', 'chromium-browser', 'google-chrome'].flatMap((name) => folders.map((f) => join(f, name)));
  return [process.env.PLIX_CHROMIUM, ...onPath, chromium.executablePath()].find((path) => path && existsSync(path));
}

/** WebGL is drawn in software, so that 3D scenes run on machines without a graphics card. */
export const launchOptions: LaunchOptions = {
  executablePath: findChromium(),
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--disable-gpu-compositing'],
};
