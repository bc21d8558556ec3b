/*
 * Checks the throw model from both ends: averages over many seeded darts, and exact results for
 * beds, aiming points and a single throw.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { pointAt } from '../../common/board';
import { points, shotLabel } from '../../common/dart';
import { range, sum } from '../../common/numbers';
import { mulberry32 } from '../../common/random';
import { PlixCPU } from './throw-model';

const T20 = { segment: 20, multiplier: 3 };
const VISITS = 30_000;

afterEach(() => vi.unstubAllGlobals());

// `toString` exists on every plain object, so it shows that a level is looked up by its listed
// names and otherwise throws as medium.
test.each([
  ['easy', 28],
  ['medium', 44.8],
  ['hard', 64.7],
  ['pro', 90.4],
  ['toString', 44.8],
])('level %s averages %d a visit at the treble 20', (level, average) => {
  // Inherits the rest of `Math` and replaces only `random`, which makes the averages repeatable.
  vi.stubGlobal('Math', Object.create(Math, { random: { value: mulberry32(7) } }));
  const total = sum(range(1, 3 * VISITS).map(() => points(PlixCPU.throwAt(T20, level))));
  expect(Math.abs(total / VISITS - average)).toBeLessThan(0.5);
});

// The wires are the point here: 99 and 107 both count as treble, 162 and 170 as double.
test.each([
  [6.35, 0, 'BULL'],
  [15.9, 0, '25'],
  [98.99, 0, 'S20'],
  [99, 0, 'T20'],
  [107, 0, 'T20'],
  [162, 0, 'D20'],
  [170, 0, 'D20'],
  [170.05, 0, 'MISS'],
  [130, 8.99, 'S20'],
  [130, 9.01, 'S1'],
  [130, -90, 'S11'],
])('%d mm out at %d° is %s', (radius, degrees, label) => {
  const { x, y } = pointAt(radius, (degrees * Math.PI) / 180);
  expect(shotLabel(PlixCPU.score(x, y))).toBe(label);
});

test.each([
  [{ segment: 20, multiplier: 1 }, 0, 69.45],
  [{ segment: 6, multiplier: 2 }, 166, 0],
  [{ segment: 3, multiplier: 3 }, 0, -103],
  [{ segment: 25, multiplier: 1 }, 0, 0],
  [undefined, 0, 0],
])('the aim %o is at (%d, %d)', (aim, x, y) => {
  expect(PlixCPU.aimPoint(aim)).toEqual({ x: expect.closeTo(x), y: expect.closeTo(y) });
});

// The 0 is skipped. exp(-0.5) gives a factor of 1, and cos(π) turns it to -1, so x is -200.04,
// rounded to -200. For y, cos(π/2) is 0, which leaves the aim's 103. A sixth draw would yield NaN.
test('a seeded throw draws for x, then for y, and draws again for a zero', () => {
  const oneSigma = Math.exp(-0.5);
  const draws = [0, oneSigma, 0.5, oneSigma, 0.25];
  const dart = PlixCPU.throwSigma(T20, 200.04, () => draws.shift() ?? Number.NaN);
  expect(dart).toEqual({ segment: 0, multiplier: 0, x: -200, y: 103 });
});
