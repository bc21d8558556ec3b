/*
 * Builds the page's settings from the metadata, its own options overriding DUEL's.
 */
import { DUEL, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...DUEL,
  tag: 'ZizoVovurad',
  undoDepth: 60,
  setupDart: 'ignored',
  online: [],
  scorer: 'scorer',
  inPanel: ['toggle'],
  bannerMs: 1900,
});
