/*
 * Follows the list of seats from the launch roster through the game's start and a late joiner, and
 * back to the roster on a reset.
 */
import { expect, test, vi } from 'vitest';
import type { GameMessage } from '../contract/messages';
import { nameAt, seatCount } from './seats';
import { gameReset, running } from './session';

/**
 * Hoisted because vi.mock runs before the imports, and seats.ts registers its listeners while it
 * loads. The map keeps one listener per message type, for the test to call by hand.
 */
const heard = vi.hoisted(() => new Map<string, (message: GameMessage) => void>());
vi.mock('./frame', () => ({
  onGameMessage: (type: string, listener: (message: GameMessage) => void) => heard.set(type, listener),
}));

test('the seats are those that the game has started with and who has joined it, whoever was in the line-up', () => {
  running.value = { key: 'derby', title: '', options: {}, roster: [{ name: 'Ann' }, { name: 'Bob' }] };
  expect(seatCount()).toBe(2);
  heard.get('plix:start')?.({ type: 'plix:start', game_key: 'derby', players: ['Ann', 'Cy', 'Dee'] });
  expect([seatCount(), nameAt(1), nameAt(2)]).toEqual([3, 'Cy', 'Dee']);
  heard.get('plix:joined')?.({ type: 'plix:joined', players: ['Flo'] });
  expect([seatCount(), nameAt(3)]).toEqual([4, 'Flo']);
  gameReset.emit('launch');
  expect([seatCount(), nameAt(1)]).toEqual([2, 'Bob']);
});
