/*
 * Plays short scripts of game events against the result logic and compares the news it emits,
 * written as words. Messages from the game go through a mocked frame whose listeners are called by
 * hand, resets go through the real emitter, and the minute of patience runs on fake timers. The
 * logic keeps its state in its module, so the cases share it and each script begins with a launch
 * that clears the count of games.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { MINUTE_MS } from '../common/calendar';
import type { GameMessage } from '../contract/messages';
import type { GameRecord } from '../contract/record';
import { type OnlineMatch, onlineMatch } from './online';
import { gameResult, startResults } from './result';
import { gameReset } from './session';

/**
 * Holds one listener per message type, which is enough because startResults registers one for the
 * record and one for the reopening.
 */
const listeners = new Map<string, (message: GameMessage) => void>();
vi.mock('./frame', () => ({ onGameMessage: (type: string, listener: () => void) => listeners.set(type, listener) }));

const news: unknown[] = [];
beforeAll(() => {
  vi.useFakeTimers();
  startResults();
  gameResult.on((told) => void news.push(typeof told === 'string' ? told : told.game_key));
});
afterAll(() => void vi.useRealTimers());

function happen(event: string): void {
  if (event === 'start' || event === 'launch' || event === 'close') gameReset.emit(event);
  else if (event === 'minute') vi.advanceTimersByTime(MINUTE_MS);
  else if (event === 'undo') listeners.get('plix:reopened')?.({ type: 'plix:reopened' });
  else {
    const record = { game_key: event } as GameRecord;
    // A name that ends in an exclamation mark is a final record, which stands at once without the
    // minute.
    listeners.get('plix:record')?.({ type: 'plix:record', record, final: event.endsWith('!') });
  }
}

// A name is an end that this player has won.
test.each([
  ['Ann undo Bob close', 'Ann undone Bob stands'],
  ['Ann undo close', 'Ann undone'],
  ['Ann start Bob close', 'Ann stands Bob stands'],
  ['Ann minute undo Bob close', 'Ann stands'],
  ['Ann! close', 'Ann! stands'],
])('%s: %s', (events, told) => {
  news.length = 0;
  // Launch sets the count of games to 0 and start makes it 1, whatever the case before has left.
  for (const event of ['launch', 'start', ...events.split(' ')]) happen(event);
  expect(news.join(' ')).toBe(told);
});

test('a match that comes back after a restart tells only the results that have not gone yet', () => {
  const match = { live: true, told: 0 } as OnlineMatch;
  onlineMatch.value = match;
  const play = (events: string) => {
    news.length = 0;
    for (const event of events.split(' ')) happen(event);
    return [news.join(' '), match.told];
  };
  expect(play('launch start Ann start Bob close')).toEqual(['Ann stands Bob stands', 2]);
  // Two games are told already, so games 1 and 2 stay silent. Cy's is game 3: the end raises told
  // to 3 and the undo puts it back to 2.
  expect(play('launch start Ann start Bob undo Ann start Cy undo close')).toEqual(['Cy undone', 2]);
  expect(play('launch start Ann start Bob undo Ann start Cy undo Dee')).toEqual(['Cy undone Dee', 3]);
  onlineMatch.value = null;
});
