// `npm run online`: two players side by side, each with a device of their own, and a line between them to spoil.
import { writeFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { buildSite, serveSite } from '../../tools/site';
import { TestService } from '../service/test-service';
import { TestRealtime } from './test-realtime';

const SITE_DIR = 'node_modules/.cache/online-site';
const NAMES = ['Ann', 'Bob'];

/**
 * Both servers listen before the site is built, because their addresses are known only then and go
 * into the settings below.
 */
const service = await new TestService().listen();
const realtime = await new TestRealtime().listen();

/**
 * Each entry changes the running service at once. The middle three add up, so a slow line can also
 * lose a third, until Good line resets them. Cut it ends the present connections and leaves the
 * settings alone.
 */
const LINES = new Map<string, () => void>([
  ['Good line', () => Object.assign(realtime, { delayMs: () => 0, loses: () => false, silent: false })],
  ['Slow line', () => (realtime.delayMs = () => 400 + Math.random() * 1200)],
  ['Lose a third', () => (realtime.loses = () => Math.random() < 1 / 3)],
  ['Fall silent', () => (realtime.silent = true)],
  ['Cut it', () => realtime.cut()],
]);

console.log('Building Plix Games for two players…');
// Has to come before buildSite, which is called with nothing but the folder.
Object.assign(process.env, {
  PLIX_API: service.api,
  PLIX_SITE: service.origin,
  PLIX_REALTIME_URL: realtime.url,
  PLIX_REALTIME_KEY: 'public',
});
await buildSite(SITE_DIR);

const accounts = NAMES.map((name) => service.signIn(`${name.toLowerCase()}@example.com`, name));
const devices = await Promise.all(
  accounts.map(async (account) => {
    const { id, name } = account.player;
    service.online.usernames.set(id, name.toLowerCase());
    // Each account befriends the others from its own side, so with two players the pair is entered
    // once in each direction.
    for (const { player } of accounts) if (player.id !== id) service.online.befriend(id, player.id);
    // Each device has a port, and with it a storage, of its own.
    const site = await serveSite(SITE_DIR);
    // localStorage holds strings, so the account is turned into JSON here and once more with the
    // whole object below.
    const stored = { 'plix-account': JSON.stringify(account), 'plix-board-mode': 'manual', 'plix-onboarded': '1' };
    // Signs the device in before the app loads: it fills the storage of its own origin, then
    // replaces itself with the app, so going back does not return here.
    const page = `<script>Object.assign(localStorage, ${JSON.stringify(stored)}); location.replace('./')</script>`;
    await writeFile(join(SITE_DIR, `${name}.html`), page);
    return `${site.url}${name}.html`;
  }),
);

/**
 * A button's text is also the key that is looked up in LINES, so both come from the same map.
 */
const PAGE = `<!doctype html><meta charset="utf-8"><title>Two players</title>
<style>
  body { display: grid; grid-template: auto 1fr / 1fr 1fr; gap: 6px; height: 100vh; margin: 0; background: #333; font: 15px system-ui }
  p { grid-column: 1 / -1; margin: 6px 6px 0 } iframe { width: 100%; height: 100%; border: 0 }
  button { padding: 8px 14px; border: 0; border-radius: 8px; font: inherit } button.on { background: #f2c14e }
</style>
<p>${[...LINES.keys()].map((name) => `<button>${name}</button>`).join(' ')}</p>
${devices.map((url) => `<iframe src="${url}" allow="autoplay; fullscreen"></iframe>`).join('')}
<script>
  for (const button of document.querySelectorAll('button')) button.onclick = () => {
    if (button.textContent === 'Good line') for (const other of document.querySelectorAll('.on')) other.className = '';
    else if (button.textContent !== 'Cut it') button.className = 'on';
    fetch('/line?' + encodeURIComponent(button.textContent));
  };
</script>`;

/**
 * The name is the whole query: /line?Slow%20line gives "Slow line". A name that is not in LINES
 * changes nothing and still gets an empty answer.
 */
const controls = createServer((request, response) => {
  const [path, line = ''] = (request.url ?? '').split('?');
  if (path !== '/line') return void response.setHeader('Content-Type', 'text/html').end(PAGE);
  LINES.get(decodeURIComponent(line))?.();
  response.end();
});
// Without PORT it asks for port 0, which lets the system pick a free one, so the printed address
// is read back from the server.
controls.listen(Number(process.env.PORT ?? 0), '127.0.0.1', () => {
  console.log(`\n  Ann and Bob are at http://localhost:${(controls.address() as AddressInfo).port}/`);
  console.log(`  Or give each a window: ${devices.join('  ')}\n  Ctrl+C stops everything.\n`);
});
