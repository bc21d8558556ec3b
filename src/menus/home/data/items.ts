// The tiles of a rail.
import type { HomeAction } from '../adapter';
import { type Drill, FREE_THROW, type HomeGame } from './games';

export interface RailItem extends HomeAction {
  title: string;
  /** The line under the title. */
  meta: string;
  /** Around the Clock has none: its tile is drawn in text. */
  img: string | null;
  btn: string;
  badge?: 'NEW' | 'LAST';
  /** The match in progress: how far it has gone, 0 to 1. */
  prog?: number;
  coming?: boolean;
}

export const matchPicture = (title: string): string => `assets/cards/card-${title.includes('301') ? 301 : 501}.jpg`;

/** `v` is "501", "301" or "Clock". */
export const matchItem = (v: string, meta: string): RailItem => ({
  title: v === 'Clock' ? 'Around the Clock' : v,
  meta,
  img: v === 'Clock' ? null : matchPicture(v),
  btn: 'Play',
  act: 'match',
  v,
});

export const gameItem = (game: HomeGame, meta = `${game.players} · ${game.blurb}`): RailItem => ({
  title: game.title,
  meta,
  img: game.img,
  btn: 'Play',
  act: 'game',
  v: game.key,
  coming: game.coming,
});

export const drillItem = ({ key, title, img }: Drill, meta: string): RailItem => ({
  title,
  meta,
  img,
  btn: 'Play',
  act: key === FREE_THROW.key ? 'practice' : 'drill',
  v: key,
});
