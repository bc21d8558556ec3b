/*
 * Fixes the numbers behind a simulated thrower: the scatter an average stands for, how traits and
 * a tight match change it, and what is aimed at. The small functions are checked against tables,
 * whose contexts may be partial or null. Whole visits and matches then run on seeded sources, so a
 * failing run comes back dart for dart.
 */
import { expect, test } from 'vitest';
import { mulberry32 } from '../../common/random';
import type { Traits } from '../../contract/launch';
import { calibrate } from './calibrate';
import { neutralSigma, pressure, sigmaOf, traitMult } from './scatter';
import { aimFor, match, visit } from './simulate';

const traitsOf = (traits: Partial<Traits>): Traits => ({
  treble: 0,
  pressure: 0,
  slowStarter: 0,
  finisher: 0,
  bottler: 0,
  ...traits,
});

// The ends are flat: 119.1 and 120 both give 4, 11.1 and 3 both give 70.
test.each([
  [120, 4],
  [119.1, 4],
  [100, 6.2838],
  [87.1, 8],
  [60, 13.2051],
  [40, 20.5556],
  [11.1, 70],
  [3, 70],
])('an average of %d is a scatter of %d mm', (average, sigma) => {
  expect(neutralSigma(average)).toBeCloseTo(sigma, 4);
});

test.each([
  [{ oppRem: 32, deciding: true, toWin: 3, legsAgainst: 2 }, 1],
  [{ oppRem: 120, toWin: 3, legsAgainst: 2 }, 0.4],
  [{ oppRem: 171 }, 0],
  [{}, 0],
  [null, 0],
])('in %o the match is tight by %d', (context, tightness) => {
  expect(pressure(context)).toBeCloseTo(tightness);
});

const D16 = { segment: 16, multiplier: 2 };
const T20 = { segment: 20, multiplier: 3 };
const DECIDER = { oppRem: 32, deciding: true };

test.each([
  [{ finisher: 1, pressure: 1 }, D16, DECIDER, 1.482],
  [{ pressure: -1 }, D16, DECIDER, 0.8],
  [{ slowStarter: 1 }, T20, null, 0.93],
  [{ slowStarter: 1 }, T20, { legDart: 8 }, 1.32],
  [{ treble: 1, bottler: 1 }, T20, DECIDER, 0.84 * 1.3],
  [{ treble: -1, finisher: 1 }, T20, null, 1.3],
] as const)('%o at %o in %o scatters by %d', (traits, aim, context, factor) => {
  expect(traitMult(traits, aim, context)).toBeCloseTo(factor);
});

test('a profile without traits or correction throws as a neutral player', () => {
  expect(sigmaOf({ avg: 87.1 }, T20)).toBe(8);
});

// The `!` marks an aim that belongs to a checkout. With one dart at 41 there is none, so S1 leaves
// 40; at 31 no single leaves 32, and S1 makes the rest even.
test.each([
  [50, 3, 'S10!'],
  [50, 1, 'D25!'],
  [41, 1, 'S1'],
  [31, 1, 'S1'],
  [60, 1, 'S20'],
  [169, 3, 'T20'],
  [170, 3, 'T20!'],
  [501, 3, 'T20'],
])('on %d with %d darts in hand, the aim is %s', (rem, darts, aim) => {
  const { segment, multiplier, checkout } = aimFor(rem, darts);
  expect(`${'-SDT'[multiplier]}${segment}${checkout ? '!' : ''}`).toBe(aim);
});

test('a bust gives the points back, but its darts count', () => {
  const busts = new Set<number>();
  for (let seed = 0; seed < 300; seed++) {
    const leg = { rem: 8, legDart: 30 };
    const { bust, pts, darts, dblAtt } = visit({ avg: 30 }, leg, null, mulberry32(seed));
    if (!bust) continue;
    expect([leg.rem, leg.legDart, pts]).toEqual([8, 30 + darts, 0]);
    // The visit starts on 8, itself a one-dart finish, so even a bust with the first dart has
    // counted an attempt.
    expect(dblAtt).toBeGreaterThan(0);
    busts.add(darts);
  }
  expect([...busts].sort()).toEqual([1, 2, 3]);
});

test('the better player wins most matches, first to the legs asked for', () => {
  // One source runs through all 60 matches. A new one with the same seed for each would play the
  // same match 60 times.
  const random = mulberry32(3);
  const played = Array.from({ length: 60 }, () => match({ avg: 60 }, { avg: 75 }, 3, random));
  expect(played.filter(({ legs }) => legs[1] === 3).length).toBeGreaterThan(45);
  expect(played.every(({ legs }) => Math.max(...legs) === 3 && Math.min(...legs) < 3)).toBe(true);
  expect(played.every(({ legs, stats }) => stats[0].coHits === legs[0] && stats[1].coHits === legs[1])).toBe(true);
});

// The committed world's corrections stand and fall with these: its players must be calibrated again if they change.
test.each([
  [41.5, { treble: 1, slowStarter: 1 }, 1.041],
  [44, { treble: 1, pressure: 1 }, 1.026],
  [73, { treble: -1, finisher: 1 }, 0.908],
  [73, {}, 1],
] as const)('an average of %d with %o is kept by a correction of %d', (avg, traits, k) => {
  expect(calibrate(avg, traitsOf(traits))).toBe(k);
});
