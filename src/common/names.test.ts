/*
 * Checks where long names may break, with soft hyphens made visible; Jona-than shows that "th"
 * stays together.
 */
import { expect, test } from 'vitest';
import { hyphenated } from './names';

test.each([
  ['Bartholomew Long', 'Bar-tho-lomew Long'],
  ['Maximiliana', 'Maxi-miliana'],
  ['Jonathan', 'Jona-than'],
  ['Christopher Wilhelmina', 'Chris-topher Wil-hel-mina'],
  ['Ann-Marie O’Neill', 'Ann-Marie O’Neill'],
])('%s may break as %s', (name, broken) => {
  expect(hyphenated(name).replaceAll('\u00AD', '-')).toBe(broken);
});
