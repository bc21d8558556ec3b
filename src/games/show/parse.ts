import { REGULATION_MM } from '../../common/board';
import { BULLSEYE, MISS, OUTER_BULL } from '../../common/dart';
import { isFiniteNumber, isRecord } from '../../common/guard';
import { LabCommon } from './common';
import type { LabDart } from './types';

const WORDS = new Map([
  ['MISS', MISS],
  ['M', MISS],
  ['OB', OUTER_BULL],
  ['SB', OUTER_BULL],
  ['BULL', BULLSEYE],
  ['DB', BULLSEYE],
]);

function parseText(text: string): LabDart | null {
  const [, letter = '', segment] = /^([SDT]?)(\d{1,2})/.exec(text) ?? [];
  const hit = WORDS.get(text) ?? (segment && { segment, multiplier: 'SDT'.indexOf(letter) + 1 });
  return hit ? LabCommon.norm(hit) : null;
}

/** The board says where it saw a dart, and the computer where its own landed. */
function ringOf({ pos, x, y }: Record<string, unknown>): LabDart['ring'] {
  const rho = isRecord(pos) ? pos.rho : isFiniteNumber(x) && isFiniteNumber(y) && Math.hypot(x, y);
  if (!isFiniteNumber(rho)) return undefined;
  return rho < REGULATION_MM.innerSingle ? 'inner' : 'outer';
}

/** A dart from a host's record or a text code; null when it is neither. */
export function parse(input: unknown): LabDart | null {
  if (typeof input === 'string') return parseText(input.trim().toUpperCase());
  if (!isRecord(input)) return null;
  if (input.hit && input.segment == null) return parse(input.hit);
  return LabCommon.norm({
    segment: input.segment ?? input.number,
    multiplier: input.multiplier ?? 1,
    ring: input.ring ?? ringOf(input),
  });
}
