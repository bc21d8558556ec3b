// Enter, Escape and Backspace mean something both to keyboard scoring and to the remote. Each press has one owner.

export interface KeySituation {
  inGame: boolean;
  /** Something lies over the game, so no key scores. */
  covered: boolean;
  /** Visit totals are being entered, not single darts. */
  totals: boolean;
  /** The remote's ring is in use. */
  navigating: boolean;
  /** A total or a dart is half typed. */
  typed: boolean;
}

export const isScoringCharacter = (key: string, totals: boolean): boolean =>
  (totals ? /^\d$/ : /^[\dSDTBMO]$/i).test(key);

export function ownerOf(key: string, situation: KeySituation): 'scoring' | 'navigation' | null {
  const { inGame, covered, totals, navigating, typed } = situation;
  if (!inGame) return 'navigation';
  if (covered) return key === 'Backspace' && !navigating ? null : 'navigation';
  if (key === 'Backspace') return navigating && !typed ? 'navigation' : 'scoring';
  if (key === 'Enter' || key === 'Escape') return typed && !navigating ? 'scoring' : 'navigation';
  return isScoringCharacter(key, totals) ? 'scoring' : 'navigation';
}
