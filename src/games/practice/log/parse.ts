// Unlike the match games' reader, this one keeps what the board measured, and takes a number without a ring as a single.
import { BULLSEYE, MISS, OUTER_BULL, validHit } from '../../../common/dart';
import { recordOf } from '../../../common/fields';
import { isFiniteNumber, isRecord } from '../../../common/guard';
import type { Dart, Hit } from '../../../contract/dart';

const WORDS = new Map(Object.entries({ MISS, M: MISS, OB: OUTER_BULL, BULL: BULLSEYE, DBULL: BULLSEYE, 50: BULLSEYE }));

function parseText(text: string): Hit | null {
  const [, ring = '', digits] = /^([SDT]?)(\d{1,2})/.exec(text) ?? [];
  return WORDS.get(text) ?? (digits ? validHit(Number(digits), 'SDT'.indexOf(ring) + 1) : null);
}

/** Null when it is not a dart. */
export function parse(input: unknown): Dart | null {
  if (typeof input === 'string') return parseText(input.trim().toUpperCase());
  if (!isRecord(input)) return null;
  const segment = Number(input.segment ?? input.number) || 0;
  const hit = segment === 50 ? BULLSEYE : validHit(segment, Number(input.multiplier) || 1);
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
