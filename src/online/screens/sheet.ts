import { signal } from '@preact/signals';
import type { GameToPlay } from '../invitations';

type Sheet =
  | { at: 'main'; game: GameToPlay }
  | { at: 'name'; saved(username: string): void }
  /** Follows the invitation: it goes once that is answered. */
  | { at: 'inviting' };

export const sheet = signal<Sheet | null>(null);

/** Changes nothing but what is on screen. */
export const hideSheet = (): void => void (sheet.value = null);
