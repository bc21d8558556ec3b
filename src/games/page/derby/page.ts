import { DERBY } from '../frame/dialects';
import { PARTY, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...PARTY,
  tag: 'Derby',
  dialect: DERBY,
  undoDepth: 120,
  online: ['board', 'miss'],
});
