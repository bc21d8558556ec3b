import { expect, it } from 'vitest';
import { awardRow } from './awards';

it.each([
  [[], 'most cooked', '–'],
  [['Ann', 'Bob'], 'most cooked', 'Ann & Bob · 4'],
  [['Ann', 'Bob', 'Cat'], 'most cooked · Ann, Bob & Cat', '4'],
])('has room for an award of %j', (names, sub, value) => {
  const row = awardRow({ title: 'Hot Stuff', what: 'most cooked', names, value: 4, color: '#fff' });
  expect(row).toMatchObject({ name: 'Hot Stuff', sub, value });
});
