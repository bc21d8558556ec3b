import { validHit } from '../../../common/dart';
import { type Dialect, type ReadDart, seenAt, spelt } from '../../../common/dart-reader';
import { isFiniteNumber } from '../../../common/guard';

const multiplierBy = (treble: RegExp, double: RegExp) => (word: string) => {
  if (treble.test(word)) return 3;
  return double.test(word) ? 2 : 1;
};
export const WORDS_WITHIN = multiplierBy(/TRIPLE|TREBLE|^T$/, /DOUBLE|^D$/);

/** "BULL" is the bullseye wherever it is not among them. */
export const outerBullAs = (words: string): Dialect['words'] =>
  spelt('MISS 0 M OUT', 'BULL DBULL DB BE 50 IB D25 BULLSEYE', `SB 25 OB S25 ${words}`);

/** Only whole texts and whole words count. */
export const STRICT: Dialect = {
  words: outerBullAs('BULL SBULL'),
  numbers: [/^(?<bed>[SDT]?)(?<digits>\d{1,2})$/],
  hit: validHit,
  fromScorers: true,
  multiplier: multiplierBy(/^(TRIPLE|TREBLE|T)$/, /^(DOUBLE|D)$/),
};

export const LOOSE: Dialect = {
  ...STRICT,
  numbers: undefined,
  words: outerBullAs('BULL'),
  multiplier: WORDS_WITHIN,
};

/** The ring that the first of these fields names; the first pattern that fits it decides. */
export const ringIn =
  (fields: readonly string[], ...patterns: [RegExp, 'inner' | 'outer'][]): Dialect['ring'] =>
  (record) => {
    const words = fields.map((field) => record[field]).filter((word) => typeof word === 'string');
    return words.flatMap((word) => patterns.find(([pattern]) => pattern.test(word.toUpperCase()))?.[1] ?? [])[0];
  };

export const positionOf = ({ x, y, pos }: Record<string, unknown>): Partial<ReadDart> =>
  isFiniteNumber(x) && isFiniteNumber(y) ? { px: x, py: y } : seenAt({ pos });
