/*
 * Sets up a campaign with one step for each beastie, in their listed order, and a ranking of the
 * teams' wins.
 */
import { Campaign } from '../kit/campaign/campaign';
import { BEASTIES } from './logic';
import type { BeastieState } from './state';

/** The Beastie Trail. */
export const trail = new Campaign<BeastieState, 'beastie' | 'score' | 'visits' | 'hearts'>({
  key: 'rivezar-udev-trail',
  option: 'beastie',
  steps: [...BEASTIES.keys()],
  flags: 'beaten',
  nobody: 'team',
  outcome: ({ group, beastie, won, stars }) => ({ group, step: beastie, won, stars }),
  wins: {
    key: 'rivezar-udev-teams',
    figures: ['beastie', 'score', 'visits', 'hearts'],
    // Higher score first, then fewer visits, then more hearts left.
    compare: (a, b) => b.score - a.score || a.visits - b.visits || b.hearts - a.hearts,
  },
});
