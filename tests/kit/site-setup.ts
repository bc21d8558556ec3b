/*
 * Starts a temporary site, passes its address on through the environment and returns what closes
 * it.
 */
import { temporarySite } from '../../tools/site';

export default async function setUp(): Promise<() => Promise<void>> {
  const site = await temporarySite();
  process.env.PLIX_TEST_URL = site.url;
  return site.close;
}
