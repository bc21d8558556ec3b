/*
 * Sets the page's options over the shared duel defaults, whose spread must therefore come first.
 */
import { positionOf, STRICT } from '../frame/dialects';
import { DUEL, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...DUEL,
  tag: 'ZevuruvAvavo',
  dialect: { ...STRICT, more: positionOf },
  undoDepth: 12,
  online: null,
  inPanel: ['undo', 'toggle'],
  bannerMs: 1600,
});
