// The career's artwork, relative to the app's root.
import { twoDigits } from '../../common/wording';
import type { Portrait, Stage } from '../state';

const ART = 'assets/rud-ir-izi/';
/**
 * Stands in the order of the stage numbers, which backdrop uses as an index: stage 3 gives
 * 4-pro-tour.
 */
const BACKDROPS = ['1-pub-league', '2-county', '3-dart-school', '4-pro-tour', '5-the-big-one'];

export const MAP = `${ART}career-map.jpg`;
export const KEY_ART = `${ART}key-art.jpg`;
export const NEWSPAPER = `${ART}story-newspaper.webp`;

export const backdrop = (stage: Stage): string => `${ART}backdrops/${BACKDROPS[stage]}.jpg`;
/**
 * Look 0 is the plain picture and adds no suffix: img 12 gives opp-12.jpg, and with look 2
 * opp-12-2.jpg. Without a portrait, img 1 is used.
 */
export const opponentPicture = ({ img = 1, look = 0 }: Partial<Portrait> = {}): string =>
  `${ART}opp-${twoDigits(img)}${look ? `-${look}` : ''}.jpg`;
export const trophyPicture = (id: string): string => `${ART}trophies/${id}.webp`;
