/*
 * Lays the page's own settings over the shared party ones; a key set after the spread wins.
 */
import { LOOSE, outerBullAs } from '../frame/dialects';
import { PARTY, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...PARTY,
  tag: 'VizoZezuz',
  dialect: { ...LOOSE, words: outerBullAs('BULL OUTER') },
  undoDepth: 60,
  endIsFinal: true,
  setupDart: 'starts',
  endDart: 'bull',
  stream: { salt: 0x5bd1e995, rewinds: true },
  inPanel: ['undo', 'toggle'],
});
