/*
 * Checks when beginNew asks before it starts a game and what each answer does. The dialog and the
 * launcher are mocks, so the tests read the buttons handed to `ask` and press them by calling
 * their actions.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { X01_LIVE_KEY } from '../contract/x01';
import { ask } from '../host/chrome/ask';
import { launch } from '../host/launch';
import { beginNew } from './resume';

vi.mock('../host/launch', () => ({ launch: vi.fn() }));
vi.mock('../host/chrome/ask', () => ({ ask: vi.fn() }));

const [ann, bob] = [{ name: 'Ann' }, { name: 'Bob' }];
/**
 * The roster holds only Ann though the summary names both, so a launch with [ann] proves that the
 * saved players were used, not those of the new game.
 */
const left = JSON.stringify({
  at: Date.now(),
  S: { x01: 501 },
  G: {},
  summary: { names: ['Ann', 'Bob'] },
  roster: [ann],
});
const device = (kept: string | null, venue?: object) => {
  vi.stubGlobal('window', { PLIX_VENUE_HOME: venue });
  // Only the live x01 key finds anything; any other key reads as empty.
  vi.stubGlobal('localStorage', { getItem: (key: string) => (key === X01_LIVE_KEY ? kept : null) });
};
// The mocks are shared by the whole module, so calls would otherwise carry over.
beforeEach(() => void vi.clearAllMocks());

test('a new 501 waits until the player has chosen between it and the one that was left', () => {
  device(left);
  const begin = vi.fn();
  beginNew('x01', [ann, bob], begin);
  expect(begin).not.toHaveBeenCalled();
  const [title, , [resume, anew] = []] = vi.mocked(ask).mock.calls[0] ?? [];
  expect(title).toBe('Carry on with Ann v Bob?');
  resume?.action?.();
  expect(launch).toHaveBeenCalledWith('x01', [ann], expect.objectContaining({ resume: true }));
  expect(begin).not.toHaveBeenCalled();
  anew?.action?.();
  expect(begin).toHaveBeenCalledOnce();
});

// The last three rows each break one condition while a match is waiting.
test.each([
  ['nothing was left', 'x01', bob, null, undefined],
  ['another game begins', 'clock', bob, left, undefined],
  ['it is played online', 'x01', { ...bob, online: true }, left, undefined],
  ['the tablet is a pub’s', 'x01', bob, left, { name: 'The Crown' }],
])('nobody is asked where %s', (_, key, opponent, kept, venue) => {
  device(kept, venue);
  const begin = vi.fn();
  beginNew(key, [ann, opponent], begin);
  expect(begin).toHaveBeenCalledOnce();
  expect(ask).not.toHaveBeenCalled();
});
