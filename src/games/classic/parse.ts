import { BULL, BULLSEYE, MISS, OUTER_BULL, validHit } from '../../common/dart';
import { attempt, isRecord } from '../../common/guard';
import type { Dart, Hit } from '../../contract/dart';

const words = (hit: Hit, ...spellings: string[]) => spellings.map((word) => [word, hit] as const);
const WORDS = new Map([
  ...words(MISS, 'MISS', '0', 'M', 'OUT'),
  ...words(OUTER_BULL, '25', 'OB', 'S25', 'SBULL', 'OUTER'),
  ...words(BULLSEYE, 'BULL', 'DBULL', 'DB', 'BE', '50', 'D25', 'BULLSEYE', 'IB'),
]);

const valid = (segment: number, multiplier: number): Hit | null =>
  segment && multiplier ? validHit(segment, multiplier) : MISS;

function parseText(input: string): Hit | null {
  const text = input.trim().toUpperCase();
  // From the text as it came: the field names are lower case.
  if (text.startsWith('{')) return parse(attempt(() => JSON.parse(input)));
  const [, ring, digits] = /^([SDT]?)(\d{1,2})/.exec(text) ?? [];
  return WORDS.get(text) ?? (digits ? valid(Number(digits), 'SDT'.indexOf(ring ?? '') + 1) : null);
}

/** Reads a dart in any of the forms that scorers send; null when it is not one. */
export function parse(input: unknown): Dart | null {
  if (typeof input === 'number') return input === 50 ? BULLSEYE : valid(input, 1);
  if (typeof input === 'string') return parseText(input);
  if (!isRecord(input)) return null;
  if ('hit' in input && input.segment == null) return parse(input.hit);
  const segment = Number(input.segment ?? input.number);
  const hit = segment === 50 ? BULLSEYE : valid(segment, Number(input.multiplier ?? 1));
  const { ring } = input;
  const ringed = hit?.multiplier === 1 && hit.segment !== BULL && (ring === 'inner' || ring === 'outer');
  return ringed ? { ...hit, ring } : hit;
}
