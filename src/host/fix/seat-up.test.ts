/*
 * Checks that seatUp passes on a seat beyond the two listed players: 2, counted from 0, becomes 3.
 */
import { expect, test, vi } from 'vitest';
import { running } from '../session';
import { seatUp } from './seat-up';

vi.mock('../frame', () => ({ askGame: () => true, gameTurn: () => ({ seat: 2 }), onGameMessage: () => {} }));
// Neither over nor away, so seatUp gets as far as asking for the turn.
vi.mock('./keeper', () => ({ history: { value: {} } }));

test('who throws from outside the line-up has the seat that the game reports for them', async () => {
  const game = { key: 'vivizaz', title: '', roster: [{ name: 'Ann' }, { name: 'Bob' }], options: {} };
  running.value = game;
  expect(await seatUp(game)).toBe(3);
});
