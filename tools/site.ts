import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { networkInterfaces, tmpdir } from 'node:os';
import { join } from 'node:path';
import sirv from 'sirv';
import { build } from 'vite';

interface Site {
  /** Ends in a slash. */
  url: string;
  dir: string;
  close(): Promise<void>;
}

export async function buildSite(outDir: string): Promise<void> {
  await build({ logLevel: 'error', build: { outDir, emptyOutDir: true } });
}

/** By these, other devices on the network reach this machine. */
export const networkAddresses = (): string[] =>
  Object.values(networkInterfaces())
    .flat()
    .flatMap((address) => (address?.family === 'IPv4' && !address.internal ? [address.address] : []));

interface Serving {
  port?: number;
  host?: string;
  path?: string;
  /** This machine's addresses, told at /net: a browser cannot find out on which subnet to look for the board. */
  ips?: string[];
}

export async function serveSite(
  dir: string,
  { port = 0, host = '127.0.0.1', path = '/', ips }: Serving = {},
): Promise<Site> {
  const files = sirv(dir, { dev: true, etag: true });
  const server = createServer((request, response) => {
    if (ips && request.url === '/net') return void response.end(JSON.stringify({ ips, board: null }));
    if (!request.url?.startsWith(path)) return void response.writeHead(404).end();
    request.url = request.url.slice(path.length - 1);
    files(request, response);
  });
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, resolve));
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}${path}`,
    dir,
    close: () => new Promise((resolve) => server.close(() => resolve()).closeAllConnections()),
  };
}

/** A fresh build in a folder of its own, served below the root to prove that every address in it is relative. */
export async function temporarySite(): Promise<Site> {
  const dir = mkdtempSync(join(tmpdir(), 'plix-site-'));
  await buildSite(dir);
  const site = await serveSite(dir, { path: '/some/path/' });
  return { ...site, close: () => site.close().then(() => rmSync(dir, { recursive: true })) };
}
