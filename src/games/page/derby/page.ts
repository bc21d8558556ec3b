/*
 * Builds the page's definition from `meta.json` and the shared party defaults, which the later
 * keys override.
 */
import { LOOSE, outerBullAs } from '../frame/dialects';
import { PARTY, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...PARTY,
  tag: 'Derby',
  dialect: { ...LOOSE, words: outerBullAs('BULL OUTER') },
  undoDepth: 120,
  online: ['board', 'miss'],
});
