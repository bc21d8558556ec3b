import type { CareerProfile } from './state';

/** The storage key of a player's career. */
export const saveKeyOf = ({ player_id, name }: CareerProfile = {}): string =>
  `plix-career:${player_id || name?.trim().toLowerCase() || 'guest'}`;
