import { existsSync, readdirSync, readFileSync } from 'node:fs';
import type { LabEntry } from '../../src/contract/lab.ts';

const LAB = 'src/games/lab';

/** Every lab game's meta record with its page and picture paths added, in catalogue order. */
export function readLabRegistry(): LabEntry[] {
  if (!existsSync(LAB)) return [];
  return readdirSync(LAB)
    .filter((slug) => existsSync(`${LAB}/${slug}/meta.json`))
    .map((slug): LabEntry => {
      const base = `games/lab/${slug}`;
      return {
        file: `${base}/index.html`,
        card: `${base}/art/card.jpg`,
        logo: `${base}/art/logo.png`,
        hero: `${base}/art/hero.jpg`,
        slug,
        ...JSON.parse(readFileSync(`${LAB}/${slug}/meta.json`, 'utf8')),
      };
    })
    .sort((a, b) => a.order - b.order);
}
