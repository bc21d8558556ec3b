/*
 * Turns input of unknown shape into a dart or null by giving readDart this dialect's words and
 * rules.
 */
import { MISS, validHit } from '../../common/dart';
import { type Dialect, readDart, spelt } from '../../common/dart-reader';

const DIALECT: Dialect = {
  words: spelt('MISS 0 M OUT', 'BULL DBULL DB BE 50 D25 BULLSEYE IB', '25 OB S25 SBULL OUTER'),
  // A zero in either place makes a miss: segment 5 with multiplier 0 is MISS.
  hit: (segment, multiplier) => (segment && multiplier ? validHit(segment, multiplier) : MISS),
  fromScorers: true,
  ring: ({ ring }) => ring,
};

/** Null when it is no dart. */
export const parse = (input: unknown) => readDart(input, DIALECT);
