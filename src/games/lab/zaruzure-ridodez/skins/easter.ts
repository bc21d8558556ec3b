/*
 * Holds the words, colours, sounds and joke count for Easter as plain data.
 */
import type { Skin } from './skin';

/**
 * The tie banner also serves as a name in running text: tieName turns "LAST EGG" into "Last egg",
 * so it must still read well in lower case.
 */
export const easter: Skin = {
  id: 'easter',
  container: 'basket',
  treats: ['Chocolate Egg', 'Hot Cross Bun', 'Daffodil', 'Chick', 'Carrot'],
  colors: ['#8a5a2b', '#e0a35c', '#ffe14a', '#ffd23a', '#ff8a1c'],
  wild: 'Golden Egg',
  wildSign: '★',
  banners: {
    inItGoes: 'IN THE BASKET',
    gift: 'SHARE THE HUNT',
    tree: 'IN THE HEDGE',
    star: 'GOLDEN EGG!',
    full: 'BASKET FULL! +10',
    reward: 'EGG CRACKED!',
    wreath: 'NEW EGG HUNT',
    winner: 'TOP BUNNY',
    tie: 'LAST EGG',
  },
  sounds: {
    inItGoes: ['pop', 'thud'],
    gift: ['slide', 'whoosh'],
    tree: ['short'],
    star: ['sparkle'],
    starBull: ['sparkle', 'bell'],
    full: ['chime', 'cheer'],
    reward: ['pop', 'coin'],
    wreath: ['ping'],
    winner: ['victory'],
  },
  palette: { bg: '#3f7d3a', bg2: '#13301a' },
  jokes: 63,
};
