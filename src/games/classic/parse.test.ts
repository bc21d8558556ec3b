/*
 * Checks that many spellings of a dart, as numbers, words, objects or JSON text, come out as the
 * same shot, and that input which is no dart gives null.
 */
import { expect, test } from 'vitest';
import { shotLabel } from '../../common/dart';
import { parse } from './parse';

test.each<[string | null, unknown[]]>([
  ['25', [25, '25', 'S25', 'ob', { segment: 25 }]],
  ['BULL', [50, '50', 'D25', 'T25', 'DB', { number: 50 }]],
  ['T20', ['t20 ', 'T20X', { hit: 'T20' }, ' {"segment": 20, "multiplier": 3}', { segment: '20', multiplier: '3' }]],
  ['S20', [20, '20', { segment: 20 }]],
  ['MISS', [0, 'out', { segment: 5, multiplier: 0 }, { type: 'dart' }]],
  [null, [null, undefined, 'D 16', '{oops', 'constructor', 21, -1, 2.5, { segment: 20, multiplier: 4 }, true]],
])('%s is read from %j', (label, inputs) => {
  // Null passes through unlabelled, so it can be compared like the labels.
  const read = inputs.map(parse).map((dart) => dart && shotLabel(dart));
  expect(read).toEqual(inputs.map(() => label));
});
