// The board, as the phone's screens speak of it.
import { computed } from '@preact/signals';
import { boardBrand, boardConnected, boardMode } from '../../host/board-state';

export const byHand = (): boolean => boardMode() === 'manual';

/**
 * A connected board is tested first, so it wins even while the mode is manual. "No board" is left
 * for the case where neither holds.
 */
export const boardFacts = computed(() => {
  const brand = boardBrand() === 'doza' ? 'Doza' : 'PLIX ring';
  if (boardConnected.value) return { look: 'on', brand, label: 'Board 1', line: `Board 1 · ${brand} · connected` };
  if (byHand()) return { look: 'hand', brand, label: 'By hand', line: 'Scoring by hand' };
  return { look: 'off', brand, label: 'No board', line: 'Not connected' };
});

/**
 * Does nothing while the page has no board wizard hook.
 */
export const connectBoard = (): void => window.plixBoardWizard?.();
