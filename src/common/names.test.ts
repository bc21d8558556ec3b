import { expect, test } from 'vitest';
import { hyphenated } from './names';

test.each([
  ['Bartholomew Long', 'Bart-holo-mew Long'],
  ['Maximiliana', 'Maxi-miliana'],
  ['Jonathan', 'Jonat-han'],
  ['Ann-Marie O’Neill', 'Ann-Marie O’Neill'],
])('%s may break as %s', (name, broken) => {
  expect(hyphenated(name).replaceAll('\u00AD', '-')).toBe(broken);
});
