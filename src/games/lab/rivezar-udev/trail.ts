import { Campaign } from '../kit/campaign/campaign';
import { BEASTIES } from './logic';
import type { BeastieState } from './state';

type Figure = 'beastie' | 'score' | 'visits' | 'hearts';

/** The Beastie Trail. */
export const trail = new Campaign<BeastieState, Figure>({
  key: 'rivezar-udev-trail',
  option: 'beastie',
  steps: [...BEASTIES.keys()],
  flags: 'beaten',
  nobody: 'team',
  outcome: ({ group, beastie, won, stars }) => ({ group, step: beastie, won, stars }),
  wins: {
    key: 'rivezar-udev-teams',
    figures: ['beastie', 'score', 'visits', 'hearts'],
    entry: ({ players, beastie, score, visits, hearts }) => ({
      names: players.map(({ name }) => name).join(', '),
      beastie,
      score,
      visits,
      hearts,
    }),
    compare: (a, b) => b.score - a.score || a.visits - b.visits || b.hearts - a.hearts,
    most: 300,
    drops: 'oldest',
  },
});
