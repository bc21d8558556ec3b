import { CAPTAIN } from '../frame/dialects';
import { DUEL, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...DUEL,
  tag: 'VuvevovUrurodid',
  dialect: CAPTAIN,
  online: [],
  inPanel: ['undo', 'toggle'],
});
