/*
 * Settings for the game's two pages, built on one shared base.
 */
import { LOOSE, STRICT } from '../frame/dialects';
import type { PageSettings } from '../frame/pages';
import { PARTY, pageOf } from '../frame/pages';
import meta from './meta.json';

/**
 * Spread first in both, so a setting named after it wins; `ALONE` likewise replaces its key and
 * seats last.
 */
const SHARED = { ...PARTY, tag: 'Shanghai', nameLength: 10, showsAll: true };

export const PAGE = pageOf(meta, { ...SHARED, dialect: LOOSE, online: [], bannerMs: 1700 });

/** On the painted scroll, with no app around it. */
export const ALONE: PageSettings = {
  ...pageOf(meta, { ...SHARED, dialect: { ...LOOSE, words: STRICT.words }, online: null }),
  key: null,
  seats: { least: 1, usual: 2, most: 4 },
};
