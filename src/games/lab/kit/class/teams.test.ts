/*
 * Covers the class rules from set-up to ranking: how children are shared among teams, how teams
 * are named, who throws in each visit and how many rounds are played. Most tests open a real class
 * state through classOf, and the set-up note is checked against the same rounds as the game.
 */
import { expect, it } from 'vitest';
import { range } from '../../../../common/numbers';
import { classNote } from './page';
import { byCounters, callTeam, closeVisit, dartThrower, openClass, teamSizes } from './teams';

const LOOKS = {
  names: ['Pink', 'Blue', 'Yellow', 'Green', 'Purple', 'Orange'],
  colors: range(1, 6).map((n) => `#${n}`),
};

const classOf = (names: (string | { name: string; size: number })[], opts = {}) => {
  const players = names.map((entry) => (typeof entry === 'string' ? { name: entry } : entry));
  return openClass({ players: players as never, opts, seed: 1, rematch: null }, LOOKS);
};

// 30 children in 4 teams make 7 each with 2 left over, so the first two teams get 8. A team never
// falls below 1 child, and a size that is no number counts as 24.
it.each([
  [4, 24, [6, 6, 6, 6]],
  [4, 30, [8, 8, 7, 7]],
  [5, 24, [5, 5, 5, 5, 4]],
  [6, 3, [1, 1, 1, 1, 1, 1]],
  [3, 'many', [8, 8, 8]],
])('shares %i teams out of %s children', (teams, classSize, sizes) => {
  expect(teamSizes(Array(teams).fill({}), { classSize })).toEqual(sizes);
});

// Only "Player" or "Team" in that exact case, followed by digits, counts as unnamed. The seventh
// team is cut.
it('names teams that nobody has named by their colours, and fills up to two', () => {
  const names = ['', 'Player 2', 'Team 12', 'Team two', 'player 5', ' Owls ', 'Seventh'];
  expect(classOf(names).players.map(({ name }) => name)).toEqual([
    ...['Pink', 'Blue', 'Yellow', 'Team two', 'player 5', 'Owls'],
  ]);
  expect(classOf(['Owls']).players.map(({ name }) => name)).toEqual(['Owls', 'Blue']);
  expect(classOf([]).players).toHaveLength(4);
});

it.each([
  [
    7,
    'share',
    [
      [1, 2, 3],
      [4, 5, 6],
      [7, 1, 2],
      [3, 4, 5],
    ],
  ],
  [
    2,
    'share',
    [
      [1, 2, 1],
      [2, 1, 2],
      [1, 2, 1],
    ],
  ],
  [
    1,
    'share',
    [
      [1, 1, 1],
      [1, 1, 1],
    ],
  ],
  [3, 'solo', [[1], [2], [3], [1]]],
])('calls the children of a team of %i (%s) in turn', (size, mode, visits) => {
  const state = classOf([{ name: 'A', size }, 'B'], { mode });
  for (const throwers of visits) {
    expect(state.throwers).toEqual(throwers);
    expect(dartThrower({ ...state, visitDart: 2 })).toBe(throwers.at(-1));
    // Closing comes first, because it moves the child who opens the next visit, and callTeam reads
    // that to list the throwers.
    closeVisit(state);
    callTeam(state, 0);
  }
});

// Two teams of 15 need 15 / 3 = 5 shared visits, more than the usual 4; solo play is never raised.
it.each([
  [
    2,
    { classSize: 30 },
    5,
    'Teams of up to 15: Rounds will be raised to 5 so every child throws at least once.',
    false,
  ],
  [
    2,
    { classSize: 30, mode: 'solo' },
    4,
    'Solo: teams of up to 15 with 4 rounds, so not every child will throw.',
    true,
  ],
  [4, { classSize: 24, rounds: 2 }, 2, 'Teams of 6 children.', false],
  [6, { classSize: 6 }, 4, 'Teams of 1 child.', false],
  [4, { classSize: 30 }, 4, 'Teams of 7 to 8 children.', false],
])('plays %i teams with %o for %i rounds, and says so at set-up', (n, opts, rounds, text, warn) => {
  expect(classOf(Array(n).fill(''), opts).rounds).toBe(rounds);
  expect(classNote({ n, names: [], cpu: [], accounts: [], opts })).toEqual({ text, warn });
  expect(classNote({ n, names: [], cpu: [], accounts: [], opts }, true).text).not.toContain('every child throws');
});

it('ranks by the first counter that differs', () => {
  // Seats 1 to 3 tie at 9, so the second counter puts seat 1 behind the others.
  const compare = byCounters([5, 9, 9, 9], [0, 1, 2, 2]);
  expect([0, 1, 2, 3].sort(compare)).toEqual([2, 3, 1, 0]);
  expect(compare(2, 3)).toBe(0);
});
