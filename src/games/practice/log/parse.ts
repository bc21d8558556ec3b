// Unlike the match games' reader, this one keeps what the board measured, and takes a number without a ring as a single.
import { BOARD_ORDER } from '../../../common/board';
import { BULLSEYE, MISS, OUTER_BULL } from '../../../common/dart';
import { recordOf } from '../../../common/fields';
import { isFiniteNumber, isRecord } from '../../../common/guard';
import type { Dart, Hit } from '../../../contract/dart';

const WORDS = new Map(Object.entries({ MISS, M: MISS, OB: OUTER_BULL, BULL: BULLSEYE, DBULL: BULLSEYE, 50: BULLSEYE }));

function bed(segment: number, multiplier: number): Hit | null {
  if (segment === 0) return MISS;
  if (segment === 25) return multiplier >= 2 ? BULLSEYE : OUTER_BULL;
  return BOARD_ORDER.includes(segment) && [1, 2, 3].includes(multiplier) ? { segment, multiplier } : null;
}

function parseText(text: string): Hit | null {
  const [, ring = '', digits] = /^([SDT]?)(\d{1,2})/.exec(text) ?? [];
  return WORDS.get(text) ?? (digits ? bed(Number(digits), 'SDT'.indexOf(ring) + 1) : null);
}

/** Null when it is not a dart. */
export function parse(input: unknown): Dart | null {
  if (typeof input === 'string') return parseText(input.trim().toUpperCase());
  if (!isRecord(input)) return null;
  const segment = Number(input.segment ?? input.number) || 0;
  const hit = segment === 50 ? BULLSEYE : bed(segment, Number(input.multiplier) || 1);
  if (!hit) return null;
  const { ring, src, pos, raw } = input;
  const { rho, theta } = recordOf(pos);
  return {
    ...hit,
    ...((ring === 'inner' || ring === 'outer') && { ring }),
    ...((src === 'board' || src === 'tap' || src === 'fix') && { src }),
    ...(isFiniteNumber(rho) && isFiniteNumber(theta) && { pos: { rho, theta } }),
    ...(isRecord(raw) && { raw: raw as Dart['raw'] }),
  };
}
