// How darts lie on the board, and the darts that a visit of the house is shown with: the rules know its total alone.
import { angleOf, BED_RADIANS, type Point, pointAt } from '../../../common/board';
import { BULL } from '../../../common/dart';
import { isRecord } from '../../../common/guard';
import { sum } from '../../../common/numbers';
import { shuffled } from '../../../common/random';
import { luck, randomAround } from '../../scene/easing';

export interface ParsedSeg {
  ring: 'miss' | 'bull' | 'outer' | 'treble' | 'double' | 'inner' | 'single';
  /** 25 for both bulls; 0 for a miss that went nowhere near a number. */
  n: number;
  m: number;
  score: number;
}

/** A shot label, "I7" for an inner single, "M16" for a miss beside the 16, or a number with its multiplier. */
type Code = string | number | { n?: unknown; m?: unknown } | null | undefined;

const bed = (ring: ParsedSeg['ring'], n: number, m: number): ParsedSeg => ({ ring, n, m, score: n * m });
const BULLSEYE = bed('bull', BULL, 2);
const OUTER_BULL = bed('outer', BULL, 1);
const WORDS = new Map([
  ...['BULL', '50', 'D25', 'DB', 'DBULL'].map((word) => [word, BULLSEYE] as const),
  ...['25', 'OB', 'S25', 'SB', 'OUTER'].map((word) => [word, OUTER_BULL] as const),
]);
const RINGS = new Map([
  ['S', ['single', 1]],
  ['I', ['inner', 1]],
  ['D', ['double', 2]],
  ['T', ['treble', 3]],
  ['M', ['miss', 0]],
] as const);

export function parseSeg(code: Code): ParsedSeg {
  if (isRecord(code)) {
    const n = Number(code.n) || 0;
    const m = code.m === undefined ? 1 : Number(code.m) || 0;
    if (!n || !m) return bed('miss', n <= 20 ? n : 0, 0);
    if (n === BULL || n === 50) return m === 2 || n === 50 ? BULLSEYE : OUTER_BULL;
    return bed(m === 3 ? 'treble' : m === 2 ? 'double' : 'single', n, m);
  }
  const text = String(code ?? 'MISS')
    .trim()
    .toUpperCase();
  const word = WORDS.get(text);
  if (word) return word;
  const [, letter = '', digits] = /^([SDTIM]?)(\d{1,2})$/.exec(text) ?? [];
  const n = Number(digits);
  const [ring, m] = RINGS.get((letter || 'S') as 'S') ?? ['miss', 0];
  return n >= 1 && n <= 20 ? bed(ring, n, m) : bed('miss', 0, 0);
}

/** The middle of each ring, and how far from it a dart may land, in mm. */
const LIES = { treble: [103, 2.2], double: [166, 2.2], inner: [58, 30], single: [134.5, 20] } as const;
const SIDEWAYS = (5.5 * Math.PI) / 180;

/** Where such a dart lies, in mm from the board's centre; `scatter` 0 is the middle of its bed. */
export function segPoint(code: Code, scatter = 1): Point & { p: ParsedSeg } {
  const p = parseSeg(code);
  const r = () => randomAround(scatter);
  const anywhere = 2 * Math.PI * luck();
  if (p.ring === 'bull') return { ...pointAt(3.5 * Math.abs(r()), anywhere), p };
  if (p.ring === 'outer') return { ...pointAt(11.2 + 2.4 * r(), anywhere), p };
  const angle = p.n ? angleOf(p.n) : BED_RADIANS * Math.floor(20 * luck());
  const distance = p.ring === 'miss' ? 180 + 22 * Math.abs(r()) : LIES[p.ring][0] + LIES[p.ring][1] * r();
  return { ...pointAt(distance, angle + SIDEWAYS * r()), p };
}

const scored = (labels: string) =>
  labels
    .trim()
    .split(/\s+/)
    .map((code) => ({ code, score: parseSeg(code).score }));

/** In the order in which a visit is made up of them. */
const DARTS = scored(`
  S20 T20 S19 T19 S1 S5 S18 T18 S12 T5 T1 S17 T17 S3 S7 S16 T16 25 S2 S4 S6 S8 S9 S10 S11 S13 S14 S15
  T15 T14 T13 T12 T11 T10 T9 T8 T7 T6 T4 T3 T2 BULL
  D20 D16 D18 D12 D10 D8 D19 D17 D15 D14 D13 D11 D9 D7 D6 D5 D4 D3 D2 D1`);
const DOUBLES = scored('D20 D16 D18 D12 D10 D8 D4 D2 D1 D19 D17 D15 D14 D13 D11 D9 D7 D6 D5 D3 BULL');

/** The first combination, whose later darts never stand behind an earlier one in the list. */
function combination(darts: number, total: number, from = DARTS.length - 1): string[] | null {
  if (!darts) return total === 0 ? [] : null;
  for (const [place, { code, score }] of DARTS.entries()) {
    if (place > from) return null;
    if (score > total || (darts === 1 && score !== total)) continue;
    const rest = combination(darts - 1, total - score, place);
    if (rest) return [code, ...rest];
  }
  return null;
}

function checkoutDarts(total: number): string[] {
  for (const setUp of [0, 1, 2]) {
    for (const { code, score } of DOUBLES) {
      const before = combination(setUp, total - score);
      if (before) return [...before.sort((a, b) => parseSeg(b).score - parseSeg(a).score), code];
    }
  }
  return ['T20', 'T20', 'BULL'];
}

/** The darts of a visit with this total: three, or as many as a checkout takes. */
export function splitVisit(scoredTotal: unknown, { left, checkout }: { left?: number; checkout?: boolean }): string[] {
  const total = Math.max(0, Math.round(Number(scoredTotal) || 0));
  if (checkout) return checkoutDarts(total);
  const double = left !== undefined && left % 2 === 0 && left >= 2 && left <= 40 ? left / 2 : null;
  const missed = double === null ? 'MISS' : `M${double}`;
  if (!total) return [missed, missed, missed];
  if (total <= 20 && double !== null) return [`S${total}`, missed, missed];
  const darts = combination(3, total) ?? combination(2, total) ?? combination(1, total) ?? ['S20', 'S20', 'S20'];
  return shuffled([...darts, 'MISS', 'MISS'].slice(0, 3), luck);
}

export const worth = (codes: readonly string[]): number => sum(codes.map((code) => parseSeg(code).score));
