import { expect, test, vi } from 'vitest';
import type { GameMessage } from '../../contract/messages';
import { running } from '../session';
import { seatUp } from './seat-up';

const hears = vi.hoisted(() => [] as ((message: GameMessage) => void)[]);
vi.mock('../frame', () => ({
  askGame: () => true,
  gameTurn: () => ({ seat: 2 }),
  onGameMessage: (type: string, listener: (message: GameMessage) => void) =>
    type === 'plix:start' && hears.push(listener),
}));
vi.mock('./keeper', () => ({ history: { value: {} } }));

test('who throws from outside the line-up has the seat that the game reports for them', async () => {
  const game = { key: 'vivizaz', title: '', roster: [], options: {} };
  running.value = game;
  for (const hear of hears) hear({ type: 'plix:start', game_key: game.key, players: ['Ann', 'Bob'] });
  expect(await seatUp(game)).toBe(3);
});
