/*
 * Pins down how each page's dialect turns raw input into a dart. The first table holds for all
 * pages of the bench, the second for named pages against the rest, and the third for single pages
 * that read rings. The last tests start from a tapped point and follow it through `tappedDart`
 * into the same reader.
 */
import { expect, it } from 'vitest';
import { type Dialect, readDart } from '../../../common/dart-reader';
import { tappedDart } from './tap';
import { pages } from './test-bench';

const KNOWN = ['balloon', 'captain', 'connect', 'cricket', 'derby', 'duck', 'golf', 'lava', 'shanghai', 'scroll'];
/**
 * These pages accept a text by its beginning: "T20X" is still a treble 20, and "025" comes out as
 * a single 2.
 */
const PREFIX = ['derby', 'duck', 'shanghai', 'scroll'];
/**
 * The cast hides a missing page: a misspelt key would hand `undefined` to the reader.
 */
const dialectOf = (page: string) => pages.get(page)?.dialect as Dialect;

/** "segment×multiplier", and the ring where there is one. */
function read(page: string, input: unknown): string | null {
  // Null means that the input is no dart at all; a miss is a dart and reads "0×0".
  const dart = readDart(input, dialectOf(page));
  return dart && `${dart.segment}×${dart.multiplier}${dart.ring ? ` ${dart.ring}` : ''}`;
}

// A multiplier given as text is matched as a word, so '3' is no treble and leaves a single. A
// number must be a real multiplier, except that a miss is always 0×0 and 25 with a 3 becomes the
// bullseye.
it.each<[unknown, string | null]>([
  [' t20 ', '20×3'],
  ['7', '7×1'],
  ['S25', '25×1'],
  ['T25', '25×2'],
  ['50', '25×2'],
  ['be', '25×2'],
  ['S0', '0×0'],
  ['out', '0×0'],
  ['S50', null],
  ['', null],
  [0, '0×0'],
  [25, '25×1'],
  [50, '25×2'],
  [21, null],
  [2.5, null],
  [undefined, null],
  [true, null],
  [{}, null],
  [{ segment: 'T20', multiplier: 1 }, '20×3'],
  [{ number: 5, mult: 'double' }, '5×2'],
  [{ sector: 5, multiplier: '3' }, '5×1'],
  [{ value: 50, multiplier: 0 }, '25×2'],
  [{ segment: 0, multiplier: 3 }, '0×0'],
  [{ segment: 25, multiplier: 3 }, '25×2'],
  [{ segment: 5, multiplier: 0 }, null],
  [{ segment: 5, multiplier: 4 }, null],
  [{ segment: 3, hit: 'D16' }, '3×1'],
  ['{"hit": "D16"}', '16×2'],
  [' {"segment": 20, "multiplier": 3}', '20×3'],
  ['\ufeff{"hit": "D16"}', '16×2'],
  ['{segment: 20}', null],
])('every page reads %j as %s', (input, expected) => {
  for (const page of pages.keys()) expect(read(page, input), page).toBe(expected);
});

it.each<[unknown, string[], string | null, string | null]>([
  ['BULL', ['connect'], '25×2', '25×1'],
  ['OUTER', ['connect', 'duck', 'derby'], '25×1', null],
  ['SBULL', ['duck', 'derby', 'shanghai'], null, '25×1'],
  ['T20X', PREFIX, '20×3', null],
  ['025', PREFIX, '2×1', null],
  [{ segment: 20, multiplier: 'a double bed' }, [...PREFIX, 'golf'], '20×2', '20×1'],
  [{ segment: 7, multiplier: 1, ring: 'outer' }, ['captain', 'golf'], '7×1 outer', '7×1'],
  ['IS7', ['golf'], '7×1 inner', null],
])('%j is read on %j as %s, elsewhere as %s', (input, some, there, elsewhere) => {
  // Pages in `some` must give the third column and the others the fourth, so "BULL" is the
  // bullseye on connect and the outer bull elsewhere.
  for (const page of KNOWN) expect(read(page, input), page).toBe(some.includes(page) ? there : elsewhere);
});

// A ring is kept for singles alone: "T7I" loses it, and so does the 25. Where the segment's own
// text and another field disagree, as in "S7-O" with a small bed, the text wins.
it.each<[string, unknown, string | null]>([
  ['captain', 's7o', '7×1 outer'],
  ['captain', 'T7I', '7×3'],
  ['captain', 'S7-I', null],
  ['captain', { segment: 7, zone: 'is' }, '7×1 inner'],
  ['golf', 'SO20', '20×1 outer'],
  ['golf', 'S7-I', '7×1 inner'],
  ['golf', '7 outer', '7×1 outer'],
  ['golf', 'S7 in', null],
  ['golf', { segment: 'S7', bed: 'small' }, '7×1 inner'],
  ['golf', { segment: 'S7-O', bed: 'small' }, '7×1 outer'],
  ['golf', { segment: 7, multiplier: 'fat single' }, '7×1 outer'],
  ['golf', { segment: 25, ring: 'outer' }, '25×1'],
])('%s reads the bed of %j as %s', (page, input, expected) => {
  expect(read(page, input)).toBe(expected);
});

it('keeps a position only where the page asks', () => {
  const tap = tappedDart({ x: 1, y: 50 });
  expect(readDart(tap, dialectOf('balloon'))).toEqual({ segment: 20, multiplier: 1, px: 1, py: 50 });
  expect(readDart(tap, dialectOf('connect'))).toEqual({ segment: 20, multiplier: 1 });
  const seen = { segment: 20, multiplier: 1, pos: { rho: 50, theta: 1.6 } };
  // `src` and `raw` must be dropped: either one left in the result would fail this comparison.
  expect(readDart({ ...seen, src: 'board', raw: {} }, dialectOf('balloon'))).toEqual(seen);
});

// The edges matter here: 6.35 already belongs to the outer bull, while 170 is still a double.
it.each([
  [6.3, '25×2'],
  [6.35, '25×1'],
  [15.9, '6×1 inner'],
  [99, '6×3'],
  [107, '6×1 outer'],
  [162, '6×2'],
  [170, '6×2'],
  [170.1, '0×0'],
])('a tap %d mm to the right of the centre is %s', (x, expected) => {
  // Golf is used because its dialect names the ring; with y at 0 the points run out through the 6.
  expect(read('golf', tappedDart({ x, y: 0 }))).toBe(expected);
});
