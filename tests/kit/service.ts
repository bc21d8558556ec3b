import type { Locator, Page } from '@playwright/test';
import jsQR from 'jsqr';
import { TestService } from '../service/test-service';
import { test as base, openApp } from './index';

/** Gives each test a service of its own. */
export const test = base.extend<{ service: TestService }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads a fixture's needs from this pattern
  service: async ({}, use) => {
    const service = await new TestService().listen();
    await use(service);
    await service.close();
  },
});

/** Opens the app on that service, for somebody who scores by hand. Objects are stored as JSON. */
export function openWithService(page: Page, service: TestService, kept: Record<string, unknown> = {}): Promise<void> {
  const texts = Object.entries(kept).map(([key, value]) => [
    key,
    typeof value === 'string' ? value : JSON.stringify(value),
  ]);
  const stored = { 'plix-board-mode': 'manual', ...Object.fromEntries(texts) };
  return openApp(page, { stored, globals: { PLIX_API: service.api } });
}

export const storedJson = (page: Page, key: string): Promise<unknown> =>
  page.evaluate((name) => JSON.parse(localStorage.getItem(name) ?? 'null'), key);

/** Reads a QR code from the pixels on screen, as a phone would. */
export async function scanQr(code: Locator): Promise<string> {
  const picture = (await code.screenshot({ animations: 'disabled' })).toString('base64');
  const { width, height, pixels } = await code.page().evaluate(async (png) => {
    const bitmap = await createImageBitmap(new Blob([Uint8Array.from(atob(png), (byte) => byte.charCodeAt(0))]));
    const { width, height } = bitmap;
    const pen = new OffscreenCanvas(width, height).getContext('2d');
    pen?.drawImage(bitmap, 0, 0);
    return { width, height, pixels: pen?.getImageData(0, 0, width, height).data ?? new Uint8ClampedArray() };
  }, picture);
  const text = jsQR(pixels, width, height)?.data;
  if (!text) throw new Error('The QR code does not decode');
  return text;
}
