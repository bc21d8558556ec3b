/*
 * Builds the page's description on the shared duel defaults, with a dialect that accepts darts
 * such as S8O: bed, digits, then the ring.
 */
import { positionOf, ringIn, STRICT } from '../frame/dialects';
import { DUEL, pageOf } from '../frame/pages';
import meta from './meta.json';

export const PAGE = pageOf(meta, {
  ...DUEL,
  tag: 'VuvevovUrurodid',
  dialect: {
    ...STRICT,
    numbers: [/^(?<bed>[SDT]?)(?<digits>\d{1,2})(?<ring>[IO])?$/],
    ring: ringIn(['bed', 'ring', 'zone', 'area'], [/OUT|BIG|LARGE|^OS$/, 'outer'], [/IN|SMALL|^IS$/, 'inner']),
    more: positionOf,
  },
  online: [],
  inPanel: ['undo', 'toggle'],
});
