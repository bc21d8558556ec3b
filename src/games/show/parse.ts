import { REGULATION_MM } from '../../common/board';
import { type Dialect, readDart, spelt } from '../../common/dart-reader';
import { isFiniteNumber, isRecord } from '../../common/guard';
import { LabCommon } from './common';
import type { LabDart } from './types';

/** The board says where it saw a dart, and the computer where its own landed. */
function ringOf({ ring, pos, x, y }: Record<string, unknown>): unknown {
  const rho = isRecord(pos) ? pos.rho : isFiniteNumber(x) && isFiniteNumber(y) && Math.hypot(x, y);
  if (ring != null || !isFiniteNumber(rho)) return ring;
  return rho < REGULATION_MM.innerSingle ? 'inner' : 'outer';
}

const DIALECT: Dialect = {
  words: spelt('MISS 0 M S0', 'BULL 50 DB', '25 OB SB'),
  hit: (segment, multiplier) => LabCommon.norm({ segment, multiplier }),
  ring: ringOf,
};

/** A dart from a host's record or a text code; null when it is neither. */
export const parse = (input: unknown): LabDart | null => readDart(input, DIALECT);
