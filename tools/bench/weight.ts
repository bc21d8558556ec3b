import { gzipSync } from 'node:zlib';
import type { Page } from '@playwright/test';

/** KB of script and style, compressed, that a document has fetched once it has settled. */
export async function weightOf(page: Page, url: string): Promise<number> {
  const bodies: Promise<Buffer>[] = [];
  page.on('response', (response) => {
    if (/\.(js|css)$/.test(response.url())) bodies.push(response.body());
  });
  await page.goto(url, { waitUntil: 'networkidle' });
  return (await Promise.all(bodies)).reduce((bytes, body) => bytes + gzipSync(body).length, 0) / 1024;
}
