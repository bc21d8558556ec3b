// The app as both browsers are given it: in 2D, at rest, alike in chance, noting its own errors.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { temporarySite } from '../../tools/site';
import { GUEST } from '../kit';
import { refuse3D } from '../kit/lab';

declare global {
  interface Window {
    complaints: string[];
  }
}

/** Whatever moves is where it is going. */
const AT_REST = `*, ::before, ::after {
  animation-duration: 1ms !important;
  animation-delay: 0s !important;
  animation-iteration-count: 1 !important;
  transition: none !important;
}`;

/** Runs in every document before its own scripts. */
function prepare(stored: Record<string, string>): void {
  window.complaints = window === window.top ? [] : window.parent.complaints;
  window.addEventListener(
    'error',
    ({ message, target }) => {
      // Only says that a size has changed twice within a frame, and that the next one will show it.
      if (message?.startsWith('ResizeObserver')) return;
      window.complaints.push(message ?? (target as Element).outerHTML);
    },
    true,
  );
  window.addEventListener('unhandledrejection', ({ reason }) => window.complaints.push(String(reason)));
  window.plixOnlineSeed = 11;
  let drawn = 0;
  Math.random = () => {
    drawn = (drawn + 0.618034) % 1;
    return drawn;
  };
  // A worker's browsers stay open from one test to the next.
  if (window === window.top) localStorage.clear();
  for (const [key, text] of Object.entries(stored)) localStorage.setItem(key, text);
}

export default async function setUp(): Promise<() => Promise<void>> {
  const site = await temporarySite();
  const head = `<head><script>(${prepare})(${JSON.stringify(GUEST)}); (${refuse3D})()</script><style>${AT_REST}</style>`;
  for (const name of readdirSync(site.dir, { recursive: true, encoding: 'utf8' })) {
    const file = join(site.dir, name);
    if (name.endsWith('.html')) writeFileSync(file, readFileSync(file, 'utf8').replace('<head>', head));
  }
  process.env.PLIX_TEST_URL = site.url;
  return site.close;
}
