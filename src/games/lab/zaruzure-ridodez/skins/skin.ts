import type { Effect } from '../../kit/effects';

export type SkinId = 'christmas' | 'halloween' | 'summer' | 'easter';

type Five<T> = readonly [T, T, T, T, T];
type Moment = 'inItGoes' | 'gift' | 'tree' | 'star' | 'starBull' | 'full' | 'reward' | 'wreath' | 'winner';

/** A season's dress for the same rules. */
export interface Skin {
  id: SkinId;
  /** What everybody fills, in lower case. */
  container: string;
  treats: Five<string>;
  colors: Five<string>;
  wild: string;
  /** Stands for the wild number in a line of text. */
  wildSign: string;
  banners: Record<'inItGoes' | 'gift' | 'tree' | 'star' | 'full' | 'reward' | 'wreath' | 'winner' | 'tie', string>;
  sounds: Record<Moment, readonly Effect[]>;
  palette: { bg: string; bg2: string };
  /** How many there are to tell. */
  jokes: number;
}
