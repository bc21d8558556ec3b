/*
 * Holds the plain data for summer, the skin that skinFor gives when no other season fits.
 */
import type { Skin } from './skin';

/**
 * Treats and colours are tuples of exactly five, so leaving one out or adding a sixth fails to
 * compile. Each colour belongs to the treat at the same place.
 */
export const summer: Skin = {
  id: 'summer',
  container: 'beach bucket',
  treats: ['Shell', 'Crab', 'Ice Cream', 'Kite', 'Beach Ball'],
  colors: ['#f5a3c0', '#ff5a3c', '#f6e7b8', '#3d9bff', '#ffd23a'],
  wild: 'the Sun',
  wildSign: '☀',
  banners: {
    inItGoes: 'IN THE BUCKET',
    gift: 'SHARE THE PICNIC',
    tree: 'WASHED OUT TO SEA',
    star: 'SUNSHINE!',
    full: 'BUCKET FULL! +10',
    reward: 'MESSAGE IN A BOTTLE!',
    wreath: 'THE TIDE TURNS',
    winner: 'SANDCASTLE CHAMPION',
    tie: 'LAST SPLASH',
  },
  sounds: {
    inItGoes: ['coin', 'thud'],
    gift: ['whistle', 'whoosh'],
    tree: ['splash'],
    star: ['ping'],
    starBull: ['ping', 'sparkle'],
    full: ['bell', 'cheer'],
    reward: ['pop', 'coin'],
    wreath: ['splash'],
    winner: ['victory'],
  },
  palette: { bg: '#0f5d8c', bg2: '#06243a' },
  jokes: 63,
};
