// `npm run service`: the test service, with a copy of the app that uses it. Both are open to the local network.
import { buildSite, networkAddresses, serveSite } from '../../tools/site';
import { TestService } from './test-service';

const SITE_DIR = 'node_modules/.cache/service-site';

const ips = networkAddresses();
const service = new TestService((email, code) => console.log(`  Mail to ${email}: your code is ${code}`));
await service.listen(ips[0]);

console.log('Building Plix Games for the test service…');
Object.assign(process.env, { PLIX_API: service.api, PLIX_SITE: service.origin });
await buildSite(SITE_DIR);
const site = await serveSite(SITE_DIR, { host: '0.0.0.0', ips });

console.log(`\n  Plix Games is at ${site.url.replace('localhost', ips[0] ?? 'localhost')}`);
console.log(`  Phones join at ${service.origin}/join`);
console.log('  Sign-in codes appear here. Ctrl+C stops the service, and it forgets everything.\n');
