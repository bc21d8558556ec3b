// Reads darts as boards, scorers and people write them.
import type { Dart, Hit } from '../contract/dart';
import { BULL, BULLSEYE, MISS, OUTER_BULL } from './dart';
import { attempt, isFiniteNumber, isRecord } from './guard';

type Fields = Record<string, unknown>;

export interface ReadDart extends Pick<Dart, 'segment' | 'multiplier' | 'ring' | 'src' | 'pos' | 'raw'> {
  /** Millimetres from the centre, x right and y up, on the pages that keep a position. */
  px?: number;
  py?: number;
}

/** How one page spells darts. Texts are upper-cased before they meet it. */
export interface Dialect {
  words: ReadonlyMap<string, Hit>;
  /** Each with the group `digits`, and perhaps `bed` (S, D or T) and `ring` (I… or O…). Usually "T20", whatever follows. */
  numbers?: readonly RegExp[];
  /** What two numbers come to; null when they are no dart. */
  hit(segment: number, multiplier: number): Hit | null;
  /** It also takes bare numbers, and records as text. */
  fromScorers?: boolean;
  /** For records that may say their numbers in words. */
  multiplier?(word: string): number;
  /** Where a record tells the two beds of a single apart. */
  ring?(record: Fields): unknown;
  /** What else the page keeps of a record. */
  more?(record: Fields): Partial<ReadDart>;
}

const LETTER_AND_NUMBER = /^(?<bed>[SDT]?)(?<digits>\d{1,2})/;

/** Each a list of words, with blanks between. A word in two of them belongs to the last. */
export const spelt = (miss: string, bullseye: string, outerBull: string): Dialect['words'] => {
  const each = (words: string, hit: Hit) => words.split(' ').map((word) => [word, hit] as const);
  return new Map([...each(miss, MISS), ...each(bullseye, BULLSEYE), ...each(outerBull, OUTER_BULL)]);
};

/** Where an automatic board saw a dart. */
export function seenAt({ pos }: Fields): Pick<ReadDart, 'pos'> {
  const { rho, theta } = isRecord(pos) ? pos : {};
  return isFiniteNumber(rho) && isFiniteNumber(theta) ? { pos: { rho, theta } } : {};
}

/** Only a single of a number has a ring. */
const ringed = (hit: ReadDart | null, ring: unknown): ReadDart | null =>
  hit?.multiplier === 1 && hit.segment !== BULL && (ring === 'inner' || ring === 'outer') ? { ...hit, ring } : hit;

function readText(text: string, { words, numbers = [LETTER_AND_NUMBER], hit }: Dialect): ReadDart | null {
  const { bed = '', digits, ring } = numbers.map((form) => form.exec(text)).find(Boolean)?.groups ?? {};
  const read = words.get(text) ?? (digits ? hit(Number(digits), 'SDT'.indexOf(bed) + 1) : null);
  return ring ? ringed(read, ring.startsWith('I') ? 'inner' : 'outer') : read;
}

function readRecord(record: Fields, dialect: Dialect): ReadDart | null {
  const segment = record.segment ?? record.number ?? record.sector ?? record.value ?? Number.NaN;
  const given = record.multiplier ?? record.mult ?? 1;
  const inWords = dialect.multiplier;
  if (inWords && typeof segment === 'string') return readText(segment.trim().toUpperCase(), dialect);
  const multiplier = inWords && typeof given === 'string' ? inWords(given.toUpperCase()) : Number(given);
  return Number(segment) === 50 ? BULLSEYE : dialect.hit(Number(segment), multiplier);
}

/** Null when it is no dart. */
export function readDart(input: unknown, dialect: Dialect): ReadDart | null {
  const { fromScorers, ring, more } = dialect;
  if (typeof input === 'number' && fromScorers) return readDart({ segment: input }, dialect);
  if (typeof input === 'string') {
    const text = input.trim();
    if (!fromScorers || !text.startsWith('{')) return readText(text.toUpperCase(), dialect);
    const record: unknown = attempt(() => JSON.parse(text));
    return readDart(record, dialect);
  }
  if (!isRecord(input)) return null;
  if (input.hit != null && input.segment == null) return readDart(input.hit, dialect);
  const read = readRecord(input, dialect);
  const dart = ringed(read, read?.ring ?? ring?.(input));
  return dart && { ...more?.(input), ...dart };
}
