/*
 * Pins down how loosely written darts become exact ones, through `LabCommon` and `parse`, and how
 * the board's ring and the seeded source behave at their edges. The tables compare strictly, so a
 * stray key in a result fails too.
 */
import { describe, expect, it } from 'vitest';
import { LabCommon } from './common';
import { parse } from './parse';

/**
 * Leaves `ring` out altogether when none is given, since `toStrictEqual` tells a missing key from
 * an undefined one.
 */
const dart = (segment: number, multiplier: number, ring?: string) => ({ segment, multiplier, ...(ring && { ring }) });

// Multipliers are capped at 3, or 2 on the bull, and a ring survives only on a number's single.
it.each([
  [dart(50, 1), dart(25, 2), 50, 'BULL'],
  [dart(25, 3), dart(25, 2), 50, 'BULL'],
  [dart(25, 1, 'inner'), dart(25, 1), 25, '25'],
  [dart(20, 5, 'inner'), dart(20, 3), 60, 'T20'],
  [dart(5, 1, 'inner'), dart(5, 1, 'inner'), 5, 'S5'],
  [dart(5, 1, 'middle'), dart(5, 1), 5, 'S5'],
  [{ segment: '19', multiplier: '2' }, dart(19, 2), 38, 'D19'],
  [dart(7, 0), dart(0, 0), 0, 'MISS'],
  [undefined, dart(0, 0), 0, 'MISS'],
])('normalises %j', (given, normalised, value, label) => {
  expect([LabCommon.norm(given), LabCommon.value(given), LabCommon.label(given)]).toStrictEqual([
    normalised,
    value,
    label,
  ]);
});

// A ring that is given wins over the position. Without one, 98.9 and 99 lie on either side of the
// border between inner and outer.
it.each([
  [' t20 ', dart(20, 3)],
  ['20', dart(20, 1)],
  ['T201', dart(20, 3)],
  ['25', dart(25, 1)],
  ['sb', dart(25, 1)],
  ['50', dart(25, 2)],
  ['DB', dart(25, 2)],
  ['T25', dart(25, 2)],
  ['0', dart(0, 0)],
  ['m', dart(0, 0)],
  ['X', null],
  [20, null],
  [{ number: 19 }, dart(19, 1)],
  [{ hit: 'T19' }, dart(19, 3)],
  [{ segment: 0 }, dart(0, 0)],
  [{ ...dart(20, 1), pos: { rho: 98.9 } }, dart(20, 1, 'inner')],
  [{ ...dart(20, 1), pos: { rho: 99 } }, dart(20, 1, 'outer')],
  [{ ...dart(20, 1, 'outer'), pos: { rho: 50 } }, dart(20, 1, 'outer')],
  [{ ...dart(20, 3), pos: { rho: 100 }, src: 'board' }, dart(20, 3)],
  [{ ...dart(20, 1), x: 0, y: -50 }, dart(20, 1, 'inner')],
])('parses %j', (input, parsed) => {
  expect(parse(input)).toStrictEqual(parsed);
});

// 20 and 5 are 19 places apart in the list but neighbours on the board. 25 isn't on the ring, so
// it has no `neighbours`, though `left` and `right` still answer with a number.
it('goes round the board past the top', () => {
  const { neighbours, ringDist, left, right } = LabCommon;
  expect([neighbours(20), neighbours(5), neighbours(25)]).toEqual([[5, 1], [12, 20], []]);
  expect([ringDist(20, 3), ringDist(11, 11), ringDist(20, 5)]).toEqual([10, 0, 1]);
  expect([left(25), right(25)]).toEqual([12, 20]);
});

describe('the seeded source', () => {
  it('goes on from a stored seed as if it had never stopped', () => {
    const whole = LabCommon.rng(1);
    const first = LabCommon.rng(1);
    expect(first.f()).toBe(whole.f());
    expect(LabCommon.rng(first.seed()).f()).toBe(whole.f());
  });

  // The seed is read last, after both calls, and is still 9.
  it('draws nothing where there is no choice', () => {
    const source = LabCommon.rng(9);
    expect([source.pick([]), source.shuffle(['a']), source.seed()]).toEqual([undefined, ['a'], 9]);
  });

  // The swaps turn abcd into abdc, then dbac; the last one moves nothing.
  it('shuffles a copy, from the last place down', () => {
    const list = ['a', 'b', 'c', 'd'];
    // Seed 1 draws 0.627, 0.003, 0.527: places 3, 2 and 1 swap with 2, 0 and 1.
    expect(LabCommon.rng(1).shuffle(list)).toEqual(['d', 'b', 'a', 'c']);
    expect(list).toEqual(['a', 'b', 'c', 'd']);
  });
});
