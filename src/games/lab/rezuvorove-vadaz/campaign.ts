/*
 * Records each beach a group has won, with its stars, and ranks finished games for the list of
 * teams.
 */
import { Campaign } from '../kit/campaign/campaign';
import { BEACHES } from './coast';
import type { BeachState } from './state';

/** Round the Coast. */
export const coast = new Campaign<BeachState, 'beach' | 'flags' | 'score' | 'stars'>({
  key: 'rezuvorove-vadaz-coast',
  option: 'beach',
  steps: BEACHES.map(({ n }) => n),
  flags: 'won',
  nobody: 'team',
  outcome: ({ group, beach, won, stars }) => ({ group, step: beach, won, stars }),
  wins: {
    key: 'rezuvorove-vadaz-teams',
    figures: ['beach', 'flags', 'score', 'stars'],
    // Descending order: 5 flags sort ahead of 3.
    compare: (a, b) => b.flags - a.flags,
    best: 100,
  },
});
