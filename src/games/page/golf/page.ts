/*
 * Settings that make golf a party page: the lowest score ranks first, and a hit written as "IS20",
 * "SI20" or "20 OUTER" is split by the patterns into its ring and its digits.
 */
import { ringIn, STRICT, WORDS_WITHIN } from '../frame/dialects';
import { PARTY, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...PARTY,
  tag: 'VadeZari',
  scoreOrder: 'low',
  dialect: {
    ...STRICT,
    numbers: [
      /^(?<ring>[IO])S(?<digits>\d{1,2})$/,
      /^S(?<ring>[IO])(?<digits>\d{1,2})$/,
      /^(?<bed>[SDT]?)(?<digits>\d{1,2})[-_ ]?(?<ring>I|O|INNER|OUTER)?$/,
    ],
    multiplier: WORDS_WITHIN,
    ring: ringIn(
      ['ring', 'zone', 'area', 'bed', 'multiplier', 'mult'],
      [/INNER|SMALL|THIN/, 'inner'],
      [/OUTER|LARGE|BIG|FAT/, 'outer'],
    ),
  },
  setupDart: 'ignored',
  endDart: 'ignored',
  inPanel: ['toggle'],
  bannerMs: 1800,
});
