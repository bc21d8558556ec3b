/*
 * Runs awardsFor and awardRows together on one shared figure, covering an award that nobody earns,
 * one shared by two seats and one shared by three.
 */
import { expect, it } from 'vitest';
import { awardRows, awardsFor } from './awards';

const PLAYERS = ['Ann', 'Bob', 'Cat', 'Dan'].map((name) => ({ name, color: `#${name}` }));

it.each([
  [[0, 0, 0, 0], 'most cooked', '–', '#9a958a'],
  [[1, 4, 4, 0], 'most cooked', 'Bob & Cat · 4', '#Bob'],
  [[4, 4, 1, 4], 'most cooked · Ann, Bob & Dan', '4', '#Ann'],
])('has room for everybody who shares an award with figures %j', (figures, sub, value, color) => {
  const awards = awardsFor(
    figures.map((cooked) => ({ cooked })),
    [['Hot Stuff', 'most cooked', 'cooked']],
  );
  // A shared award takes the colour of its first seat.
  expect(awardRows(awards, (seat) => PLAYERS[seat] ?? { name: '', color: '' })).toMatchObject([
    { name: 'Hot Stuff', sub, value, color },
  ]);
});
