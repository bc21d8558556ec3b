/*
 * Holds the words, colours, sounds and joke count for Christmas as plain data.
 */
import type { Skin } from './skin';

/**
 * Treats and colours share one order, which is also that of TreatShop's shapes: entry 1 is the
 * Candy Cane, its colour and its model. Move one and the others must follow.
 */
export const christmas: Skin = {
  id: 'christmas',
  container: 'stocking',
  treats: ['Bauble', 'Candy Cane', 'Gingerbread Man', 'Satsuma', 'Wind-up Robot'],
  colors: ['#2f7dff', '#ff3448', '#c9772f', '#ff9612', '#a9bccd'],
  wild: 'Christmas Star',
  wildSign: '★',
  banners: {
    inItGoes: 'IN IT GOES',
    gift: 'SECRET SANTA',
    tree: 'UNDER THE TREE',
    star: 'STAR!',
    full: 'STOCKING FULL! +10',
    reward: 'CRACKER!',
    wreath: 'NEW WREATH',
    winner: 'STAR OF CHRISTMAS',
    tie: 'LAST CRACKER',
  },
  sounds: {
    inItGoes: ['bell', 'thud'],
    gift: ['horn', 'whoosh'],
    tree: ['short'],
    star: ['sparkle'],
    starBull: ['sparkle', 'chime'],
    full: ['bell', 'cheer'],
    reward: ['boom', 'coin'],
    wreath: ['chime'],
    winner: ['victory'],
  },
  palette: { bg: '#3a0d0f', bg2: '#12060a' },
  jokes: 64,
};
