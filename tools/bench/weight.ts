import { basename } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Page, Response } from '@playwright/test';

/** KB of script and style, compressed, that a document has fetched once it has settled. */
export async function weightOf(page: Page, url: string): Promise<number> {
  const bodies: Promise<Buffer>[] = [];
  const weigh = (response: Response) => {
    if (/\.(js|css)$/.test(response.url())) bodies.push(response.body());
  };
  page.on('response', weigh);
  await page.goto(url, { waitUntil: 'networkidle' });
  // What comes later would still be on its way when the page closes.
  page.off('response', weigh);
  return (await Promise.all(bodies)).reduce((bytes, body) => bytes + gzipSync(body).length, 0) / 1024;
}

/** The same of a game's page, which loads its 3D scene, and nothing else, on demand. */
export async function weightWithout3d(page: Page, url: string): Promise<number> {
  const html = await (await page.request.get(url)).text();
  const onDemand = ({ pathname }: URL) => /\.js$/.test(pathname) && !html.includes(basename(pathname));
  await page.route(onDemand, (route) => route.abort());
  return weightOf(page, url);
}
