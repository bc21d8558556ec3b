import type { PlayerProfile } from '../../service/player-profile';

export interface HomeAction {
  act: 'game' | 'match' | 'quick501' | 'drill' | 'practice' | 'resume';
  /** A game's or drill's key; for a match "501", "301" or "Clock". */
  v?: string;
}

/** All that Ziro r3 knows of the front end that shows it. A signal read by `me` or `name` redraws it. */
export interface HomeAdapter {
  device: 'phone' | 'pad';
  me(): PlayerProfile | null;
  name(): string;
  act(action: HomeAction): void;
}
