import { BULL } from '../../../common/dart';
import type { Dart } from '../../../contract/dart';

export type Ring = Dart['ring'];

/** How one page spells darts. Every text is upper-cased before it meets these. */
export interface Dialect {
  /** "BULL" is the bullseye wherever it is not listed here. */
  outerBull: readonly string[];
  /** Each with the group `digits`, and perhaps `bed` (S, D or T) and `ring` (I… or O…). */
  numberForms: readonly RegExp[];
  multiplier(word: string): number;
  /** Where a record may name the bed of a single, and in which words. Without it no dart has a ring. */
  ring?: { fields: readonly string[]; inWord(word: string): Ring };
  keepsPosition?: boolean;
  /** In place of the usual shot label. */
  label?(dart: Dart): string | undefined;
}

const OUTER_BULL = ['SB', '25', 'OB', 'S25'];
const ANCHORED = /^(?<bed>[SDT]?)(?<digits>\d{1,2})$/;
const PREFIX = /^(?<bed>[SDT]?)(?<digits>\d{1,2})/;

const multiplierBy = (treble: RegExp, double: RegExp) => (word: string) => {
  if (treble.test(word)) return 3;
  return double.test(word) ? 2 : 1;
};
const WHOLE_WORDS = multiplierBy(/^(TRIPLE|TREBLE|T)$/, /^(DOUBLE|D)$/);
const WORDS_WITHIN = multiplierBy(/TRIPLE|TREBLE|^T$/, /DOUBLE|^D$/);

/** The first pattern that fits names the ring. */
const ringBy =
  (...patterns: [RegExp, Ring][]) =>
  (word: string): Ring =>
    patterns.find(([pattern]) => pattern.test(word))?.[1];

export const STRICT: Dialect = {
  outerBull: [...OUTER_BULL, 'BULL', 'SBULL'],
  numberForms: [ANCHORED],
  multiplier: WHOLE_WORDS,
};

export const LOOSE: Dialect = { outerBull: [...OUTER_BULL, 'BULL'], numberForms: [PREFIX], multiplier: WORDS_WITHIN };

export const CONNECT: Dialect = { ...STRICT, outerBull: [...OUTER_BULL, 'SBULL', 'OUTER'] };

export const DUCK: Dialect = { ...LOOSE, outerBull: [...LOOSE.outerBull, 'OUTER'] };

export const DERBY: Dialect = {
  ...DUCK,
  label: ({ segment, multiplier }) => (segment === BULL && multiplier === 1 ? 'OUTER' : undefined),
};

export const CAPTAIN: Dialect = {
  ...STRICT,
  keepsPosition: true,
  numberForms: [/^(?<bed>[SDT]?)(?<digits>\d{1,2})(?<ring>[IO])?$/],
  ring: {
    fields: ['bed', 'ring', 'zone', 'area'],
    inWord: ringBy([/OUT|BIG|LARGE|^OS$/, 'outer'], [/IN|SMALL|^IS$/, 'inner']),
  },
};

export const GOLF: Dialect = {
  ...STRICT,
  numberForms: [
    /^(?<ring>[IO])S(?<digits>\d{1,2})$/,
    /^S(?<ring>[IO])(?<digits>\d{1,2})$/,
    /^(?<bed>[SDT]?)(?<digits>\d{1,2})[-_ ]?(?<ring>I|O|INNER|OUTER)?$/,
  ],
  multiplier: WORDS_WITHIN,
  ring: {
    fields: ['ring', 'zone', 'area', 'bed', 'multiplier', 'mult'],
    inWord: ringBy([/INNER|SMALL|THIN/, 'inner'], [/OUTER|LARGE|BIG|FAT/, 'outer']),
  },
  label: ({ segment, ring }) => ring && `S${segment} ${ring === 'inner' ? 'in' : 'out'}`,
};
