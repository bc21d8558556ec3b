import { setting } from '../common/settings';

/** A JSON file of the makers' site, past every cache; null when no site is set. */
export async function siteFile(path: string): Promise<unknown> {
  const site = setting('PLIX_SITE');
  if (!site) return null;
  const response = await fetch(`${site}${path}?t=${Date.now()}`, { cache: 'no-store' });
  if (!response.ok) throw new Error(`${path} answered ${response.status}`);
  return response.json();
}
