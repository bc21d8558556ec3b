import { networkInterfaces } from 'node:os';
import { buildSite, serveSite } from './site';

console.log('Building Plix Games…');
await buildSite('dist');

const listen = (port: number) => serveSite('dist', { port, host: '0.0.0.0' });
const site = await listen(Number(process.env.PORT ?? 8080)).catch(() => listen(0));
const onWifi = Object.values(networkInterfaces())
  .flat()
  .find((address) => address?.family === 'IPv4' && !address.internal);

console.log(`\n  Plix Games is at ${site.url}`);
if (onWifi) console.log(`  On a tablet or TV: ${site.url.replace('localhost', onWifi.address)}`);
console.log('  Open it, pick a game and tap in your darts. Ctrl+C stops it.\n');
