import { computed } from '@preact/signals';
import { account } from '../../service/account';
import type { PlayerProfile } from '../../service/player-profile';
import { me } from '../../service/profile';
import { venue } from './venue/door';

interface ShownPlayer {
  /** Null for a guest. */
  name: string | null;
  profile: PlayerProfile | null;
}

/** Whose figures the menus show: the signed-in player's, or in the venue edition a made-up one's. */
export const shownPlayer = computed(
  (): ShownPlayer => venue.value?.SAMPLE ?? { name: account.value?.player.name ?? null, profile: me.value },
);
