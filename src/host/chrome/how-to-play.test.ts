/*
 * Checks the order in which the rules text falls back, from numbered lab steps to the default
 * line.
 */
import { expect, test } from 'vitest';
import { howToPlay } from './how-to-play';

// Empty steps join to "", which is falsy. "constructor" would be found on a plain object, but not
// in a Map.
test.each([
  ['clock', { how: ['Aim.', 'Throw.'], about: 'About' }, /^1\. Aim\.\n2\. Throw\.$/],
  ['clock', { how: [], about: 'About' }, /^Hit 1 to 20/],
  ['connect', undefined, /^Hit a column’s number/],
  ['new', { how: [], about: 'About' }, /^About$/],
  ['constructor', undefined, /^Throw at the board/],
])('%s with the lab entry %o', (key, lab, text) => {
  expect(howToPlay(key, lab)).toMatch(text);
});
