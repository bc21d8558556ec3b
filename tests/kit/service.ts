import type { Page } from '@playwright/test';
import jsQR from 'jsqr';
import { TestService } from '../service/test-service';
import { button } from './app';
import { test as base, expect, openApp } from './index';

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

/** Reads the QR code from the pixels on screen, as a phone would. */
export async function scanQr(page: Page): Promise<string> {
  const code = page.getByRole('img', { name: 'QR code' });
  const picture = (await code.screenshot({ animations: 'disabled' })).toString('base64');
  const { width, height, pixels } = await page.evaluate(async (png) => {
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

/** Signs up on the join page at `url`, under an address made from the first name, and presses `confirm`. */
export async function confirmOnPhone(tablet: Page, service: TestService, url: string, name: string, confirm: string) {
  const email = `${name.split(' ')[0]?.toLowerCase()}@example.com`;
  const phone = await tablet.context().newPage();
  await phone.goto(url);
  await phone.getByLabel('Email').fill(email);
  await phone.getByLabel('Your name').fill(name);
  await button(phone, 'Send my code').click();
  await expect(phone.getByLabel('6-digit code')).toBeVisible();
  await phone.getByLabel('6-digit code').fill(service.mail.get(email) ?? '');
  await button(phone, confirm).click();
  await expect(button(phone, confirm)).toBeHidden();
  await phone.close();
}
