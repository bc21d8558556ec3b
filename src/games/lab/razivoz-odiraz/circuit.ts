/*
 * Declares the campaign that runs the bookings in order and ranks the teams that win them.
 */
import { Campaign } from '../kit/campaign/campaign';
import { BOOKINGS } from './banquet';
import type { KitchenState } from './state';

/** The Catering Circuit. */
export const circuit = new Campaign<KitchenState, 'booking' | 'score' | 'visits' | 'dropped'>({
  key: 'razivoz-odiraz-circuit',
  option: 'booking',
  steps: BOOKINGS.map(({ n }) => n),
  flags: 'won',
  nobody: 'kitchen',
  outcome: ({ group, booking, won, stars }) => ({ group, step: booking, won, stars }),
  wins: {
    key: 'razivoz-odiraz-teams',
    figures: ['booking', 'score', 'visits', 'dropped'],
    // Higher scores sort first, then fewer visits, then fewer drops: 640 in 9 visits beats 640 in
    // 10.
    compare: (a, b) => b.score - a.score || a.visits - b.visits || a.dropped - b.dropped,
  },
});
