import { request } from '../common/request';
import { setting } from '../common/settings';

/** A JSON file of the makers' site; null when no site is set. */
export async function siteFile(path: string): Promise<unknown> {
  const site = setting('PLIX_SITE');
  if (!site) return null;
  const { ok, status, text } = await request(`${site}${path}?t=${Date.now()}`);
  if (!ok) throw new Error(`${path} answered ${status}`);
  return JSON.parse(text);
}
