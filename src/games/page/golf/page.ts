import { GOLF } from '../frame/dialects';
import { PARTY, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...PARTY,
  tag: 'VadeZari',
  scoreOrder: 'low',
  dialect: GOLF,
  setupDart: 'ignored',
  endDart: 'ignored',
  inPanel: ['toggle'],
  bannerMs: 1800,
});
