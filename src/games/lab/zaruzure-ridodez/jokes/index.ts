// What the crackers tell. Only the season's own are needed, and not before somebody's first is full.
import type { SkinId } from '../skins/skin';

export interface Joke {
  setup: string;
  punchline: string;
}

const TEXTS: Record<SkinId, () => Promise<{ default: string }>> = {
  christmas: () => import('./christmas'),
  halloween: () => import('./halloween'),
  summer: () => import('./summer'),
  easter: () => import('./easter'),
};

const loaded = new Map<SkinId, Joke[]>();

/** One joke a line: the question, " = ", the answer. */
export async function loadJokes(season: SkinId): Promise<Joke[]> {
  const { default: lines } = await TEXTS[season]();
  const jokes = lines
    .trim()
    .split('\n')
    .map((line) => {
      const [setup = '', punchline = ''] = line.trim().split(' = ');
      return { setup, punchline };
    });
  loaded.set(season, jokes);
  return jokes;
}

/** An empty one while the season's can't be had. */
export const jokeOf = (season: SkinId, index: number): Joke =>
  loaded.get(season)?.[index] ?? { setup: '', punchline: '' };
