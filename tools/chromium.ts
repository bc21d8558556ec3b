import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium, type LaunchOptions } from '@playwright/test';

/** Also for `setup.mjs`. */
export function findChromium(): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const onPath = ['chromium', 'chromium-browser', 'google-chrome'].flatMap((name) => folders.map((f) => join(f, name)));
  return [process.env.PLIX_CHROMIUM, ...onPath, chromium.executablePath()].find((path) => path && existsSync(path));
}

/** A proxy that nobody runs. Whatever isn't on this machine goes through it, so no page finds a real network's boards. */
export const NOWHERE = '127.0.0.1:9';

/** WebGL is drawn in software, so that 3D scenes run on machines without a graphics card. */
export const launchOptions: LaunchOptions = {
  executablePath: findChromium(),
  args: [
    '--use-angle=swiftshader',
    '--enable-unsafe-swiftshader',
    '--disable-gpu-compositing',
    `--proxy-server=${NOWHERE}`,
    '--proxy-bypass-list=<-loopback>;127.0.0.0/8;localhost',
    '--force-webrtc-ip-handling-policy=disable_non_proxied_udp',
  ],
};
