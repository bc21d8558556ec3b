/*
 * Builds the site into dist, then serves it on all IPv4 interfaces and prints where to open it.
 */
import { buildSite, networkAddresses, serveSite } from './site';

console.log('Building Plix Games…');
await buildSite('dist');

const ips = networkAddresses();
const listen = (port: number) => serveSite('dist', { port, host: '0.0.0.0', ips });
/**
 * If the first listen fails, say because 8080 is taken, port 0 lets the system pick a free one,
 * which site.url then shows.
 */
const site = await listen(Number(process.env.PORT ?? 8080)).catch(() => listen(0));

console.log(`\n  Plix Games is at ${site.url}`);
if (ips[0]) console.log(`  On a tablet or TV: ${site.url.replace('localhost', ips[0])}`);
console.log('  Open it, pick a game and tap in your darts. Ctrl+C stops it.\n');
