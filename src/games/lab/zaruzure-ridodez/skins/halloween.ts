/*
 * Holds the words, colours, sounds and joke count for Halloween as plain data.
 */
import type { Skin } from './skin';

/**
 * Banners and sounds don't have the same keys: starBull has sounds but no banner, and tie has a
 * banner but no sounds. A new moment may need an entry in both.
 */
export const halloween: Skin = {
  id: 'halloween',
  container: 'treat bag',
  treats: ['Toffee Apple', 'Pumpkin Lantern', 'Bat Biscuit', 'Witch’s Hat', 'Glow Stick'],
  colors: ['#e0412f', '#ff8a1c', '#8f5bd6', '#3fbf6a', '#c6f03a'],
  wild: 'Full Moon',
  wildSign: '●',
  banners: {
    inItGoes: 'IN THE BAG',
    gift: 'SHARE THE SWEETS',
    tree: 'IN THE CAULDRON',
    star: 'FULL MOON!',
    full: 'BAG FULL! +10',
    reward: 'BOO!',
    wreath: 'NEW PUMPKIN PATCH',
    winner: 'TOP TRICK-OR-TREATER',
    tie: 'LAST PUMPKIN',
  },
  sounds: {
    inItGoes: ['pop', 'thud'],
    gift: ['oops', 'whoosh'],
    tree: ['splash'],
    star: ['dive'],
    starBull: ['dive', 'sparkle'],
    full: ['chime', 'cheer'],
    reward: ['pop', 'coin'],
    wreath: ['drone'],
    winner: ['victory'],
  },
  palette: { bg: '#2a1240', bg2: '#0c0614' },
  jokes: 63,
};
