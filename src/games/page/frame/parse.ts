/*
 * Turns whatever a scorer, a board or a person sends into one dart, or into null. `parse` sorts
 * the input by type; text that holds JSON goes back through it as a record, and a record may hold
 * text or another dart, so the readers call each other. The dialect decides the words, number
 * forms, ring and position that a page understands.
 */
import { BULL, BULLSEYE, MISS, OUTER_BULL, shotLabel, validHit } from '../../../common/dart';
import { attempt, isFiniteNumber, isRecord } from '../../../common/guard';
import type { BoardPosition, Hit } from '../../../contract/dart';
import type { Dialect, Ring } from './dialects';

export interface PageDart extends Hit {
  /** Singles of a number only, on the pages that tell the two beds apart. */
  ring?: Ring;
  /** Millimetres from the centre, x right and y up, on the pages that keep a position. */
  px?: number;
  py?: number;
  /** On the same pages, where an automatic board saw it. */
  pos?: BoardPosition;
}

const MISS_WORDS = ['MISS', '0', 'M', 'OUT'];
const BULLSEYE_WORDS = ['BULL', 'DBULL', 'DB', 'BE', '50', 'IB', 'D25', 'BULLSEYE'];

/**
 * A bare 50 is the bullseye whatever the multiplier says.
 */
const scored = (segment: number, multiplier: number): Hit | null =>
  segment === 50 ? BULLSEYE : validHit(segment, multiplier);

/**
 * `dart` is spread last, so a ring that it already carries wins over the one given here. The copy
 * also leaves shared constants untouched.
 */
const withRing = (dart: PageDart | null, ring: Ring): PageDart | null =>
  ring && dart?.multiplier === 1 && dart.segment !== BULL ? { ring, ...dart } : dart;

function parseText(input: string, dialect: Dialect): PageDart | null {
  const text = input.trim().toUpperCase();
  if (text.startsWith('{')) {
    // Parses the input as it came, because the upper-cased text would have changed the record's
    // keys.
    const record: unknown = attempt(() => JSON.parse(input.trim()));
    return parse(record, dialect);
  }
  if (MISS_WORDS.includes(text)) return MISS;
  // Asked before the bullseye words, so a word found in both lists is the outer bull on that page.
  if (dialect.outerBull.includes(text)) return OUTER_BULL;
  if (BULLSEYE_WORDS.includes(text)) return BULLSEYE;
  const { bed = '', digits, ring } = dialect.numberForms.map((form) => form.exec(text)).find(Boolean)?.groups ?? {};
  // The place in "SDT" gives the multiplier: a bed of T with digits 20 becomes 2 + 1 = 3, a treble
  // 20. No bed finds the empty string at 0 and so counts as a single.
  const hit = validHit(Number(digits), 'SDT'.indexOf(bed) + 1);
  return ring ? withRing(hit, ring.startsWith('I') ? 'inner' : 'outer') : hit;
}

function ringOf(record: Record<string, unknown>, { ring }: Dialect): Ring {
  const words = ring?.fields.map((field) => record[field]).filter((word) => typeof word === 'string');
  return words?.map((word) => ring?.inWord(word.toUpperCase())).find(Boolean);
}

function parseRecord(record: Record<string, unknown>, dialect: Dialect): PageDart | null {
  // A record that only wraps a dart is opened; one with a segment of its own is read as it stands.
  if (record.hit != null && record.segment == null) return parse(record.hit, dialect);
  const segment = record.segment ?? record.number ?? record.sector ?? record.value;
  const given = record.multiplier ?? record.mult ?? 1;
  const multiplier = typeof given === 'string' ? dialect.multiplier(given.toUpperCase()) : Number(given);
  // A text segment is a whole dart in itself, so "T20" keeps its treble and the record's
  // multiplier is not used. NaN stands in for a missing segment, since a null would turn into 0.
  const hit = typeof segment === 'string' ? parseText(segment, dialect) : scored(Number(segment ?? NaN), multiplier);
  const dart = withRing(hit, ringOf(record, dialect));
  return dart && dialect.keepsPosition ? { ...dart, ...positionOf(record) } : dart;
}

/**
 * Plain x and y win over `pos`, and half a pair counts as none.
 */
function positionOf({ x, y, pos }: Record<string, unknown>): Pick<PageDart, 'px' | 'py' | 'pos'> {
  if (isFiniteNumber(x) && isFiniteNumber(y)) return { px: x, py: y };
  const { rho, theta } = isRecord(pos) ? pos : {};
  return isFiniteNumber(rho) && isFiniteNumber(theta) ? { pos: { rho, theta } } : {};
}

/** Reads a dart in any form that the page accepts; null when it is not one. */
export function parse(input: unknown, dialect: Dialect): PageDart | null {
  if (typeof input === 'number') return scored(input, 1);
  if (typeof input === 'string') return parseText(input, dialect);
  return isRecord(input) ? parseRecord(input, dialect) : null;
}

export const label = (dart: PageDart, dialect: Dialect): string => dialect.label?.(dart) ?? shotLabel(dart);
