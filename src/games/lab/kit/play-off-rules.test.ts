/*
 * Plays whole play-offs through `throwOff` and compares a text log of what came out. Seats 4, 1
 * and 2 start, and each value goes to the play-off that the previous outcome returned.
 */
import { expect, it } from 'vitest';
import { playOffAmong, throwOff } from './play-off-rules';

function played(values: number[], terms = {}) {
  let playOff = playOffAmong([4, 1, 2]);
  const log: string[] = [];
  for (const value of values) {
    const outcome = throwOff(playOff, value, terms);
    if (outcome.type === 'next') log.push(`${outcome.seat}`);
    if (outcome.type === 'again') log.push(`again ${outcome.value}: ${outcome.playOff.ids} of ${outcome.order}`);
    // A won outcome has no `playOff`, so it must return before the next line reads one.
    if (outcome.type === 'won') return [...log, `won by ${outcome.winners}: ${outcome.order}`].join(', ');
    playOff = outcome.playOff;
  }
  return log.join(', ');
}

it.each([
  [[5, 60, 25], {}, '1, 2, won by 1: 1,2,4'],
  [[60, 5, 60, 0, 3], {}, '1, 2, again 60: 4,2 of 4,2,1, 2, won by 2: 2,4'],
  [[0, 0, 0], {}, '1, 2, again 0: 4,1,2 of 4,1,2'],
  [[7, 2, 9], { lowestWins: true }, '1, 2, won by 1: 1,4,2'],
  [[7, 2, 2, 3, 3], { lowestWins: true, mostRounds: 2 }, '1, 2, again 2: 1,2 of 1,2,4, 2, won by 1,2: 1,2'],
])('%j', (values, terms, log) => {
  expect(played(values, terms)).toBe(log);
});
