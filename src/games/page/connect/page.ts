/*
 * Sets the page's own options over the shared `DUEL` defaults, including its dart words and random
 * stream.
 */
import { outerBullAs, STRICT } from '../frame/dialects';
import { DUEL, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...DUEL,
  tag: 'ConnectFour',
  dialect: { ...STRICT, words: outerBullAs('SBULL OUTER') },
  undoDepth: 120,
  stream: { salt: 0x2545f491, rewinds: false },
  bannerMs: 1500,
});
