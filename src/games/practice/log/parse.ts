import { validHit } from '../../../common/dart';
import { type Dialect, readDart, seenAt, spelt } from '../../../common/dart-reader';
import { isRecord } from '../../../common/guard';
import type { Dart } from '../../../contract/dart';

/** It keeps what the board measured, and takes a number without a ring as a single. */
const DIALECT: Dialect = {
  words: spelt('MISS 0 M', 'BULL DBULL 50', '25 OB'),
  hit: (segment, multiplier) => validHit(segment || 0, multiplier || 1),
  ring: ({ ring }) => ring,
  more: ({ src, pos, raw }) => ({
    ...((src === 'board' || src === 'tap' || src === 'fix') && { src }),
    ...seenAt({ pos }),
    ...(isRecord(raw) && { raw: raw as Dart['raw'] }),
  }),
};

/** Null when it is no dart. */
export const parse = (input: unknown): Dart | null => readDart(input, DIALECT);
