import type { CareerOptions } from '../contract/career';
import { storedAccount } from '../service/account';

/** Whose career it is. The account on the device knows who plays before the service has sent their profile. */
export function ownerOf(options: Partial<CareerOptions> = {}) {
  const player = storedAccount()?.player;
  return { name: player?.name || options.name?.() || 'Player', player_id: player?.id ?? null };
}
