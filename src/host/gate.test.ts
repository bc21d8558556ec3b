/*
 * Checks which darts and visits gameSend lets through, and whether each is played by the match,
 * sent to the peer or posted to the game. The mocks write to one shared log, so the expected
 * arrays fix the order of those steps too.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { GameInput } from '../contract/messages';
import { gameTurn, postToGame } from './frame';
import { gameSend } from './gate';
import { type OnlineMatch, onlineMatch } from './online';
import { fixBusy, running } from './session';
import { toast } from './toast';

// The window only has to exist: gameSend returns at once without one.
vi.mock('./frame', () => ({ gameWindow: () => ({}), gameTurn: vi.fn(), postToGame: vi.fn() }));
vi.mock('./toast');

const DART: GameInput = { type: 'dart', dart: { segment: 20, multiplier: 3 } };
const VISIT: GameInput = { type: 'visit', total: 60 };
const MINE = 0;
const THEIRS = 1;
let happened: string[];
/**
 * Stands for the match's answer that an input must be kept for later.
 */
let loading: boolean;

beforeEach(() => {
  happened = [];
  loading = false;
  fixBusy.value = false;
  const roster = [
    { name: 'Ann', dev: 'host' as const },
    { name: 'Bob', dev: 'guest' as const },
  ];
  running.value = { key: 'x01', title: '501', roster, options: {} };
  onlineMatch.value = {
    role: 'host',
    live: true,
    peerName: 'Bob',
    keepsForLater: () => loading,
    // The returned array is the tape, which gameSend hands on to sendIn.
    playDart: () => [happened.push('played')],
    sendIn: (_, tape) => void happened.push(tape ? 'sent with tape' : 'sent'),
  } as Partial<OnlineMatch> as OnlineMatch;
  vi.mocked(postToGame).mockImplementation(() => void happened.push('posted'));
  vi.mocked(toast).mockImplementation((text) => void happened.push(text));
});

test.each<[string, GameInput, number, boolean, string[]]>([
  ['my dart', DART, MINE, false, ['played', 'sent with tape']],
  ['my typed visit', VISIT, MINE, false, ['sent', 'posted']],
  ['my dart out of turn', DART, THEIRS, false, ['Bob’s turn']],
  ['their dart', { ...DART, net: true }, THEIRS, false, ['played']],
  ['their typed visit', { ...VISIT, net: true }, THEIRS, false, ['posted']],
  ['a replayed dart', DART, THEIRS, true, ['posted']],
])('online, %s', (_, input, seat, replaying, expected) => {
  vi.mocked(gameTurn).mockReturnValue({ seat });
  // While a fix is replayed, gameSend sees no match and asks for no turn, so the dart is posted
  // even though the seat is Bob's.
  fixBusy.value = replaying;
  gameSend(input);
  expect(happened).toEqual(expected);
});

test('a dart thrown in the game’s pause stays here, unlike a button’s step and the other player’s dart', () => {
  vi.mocked(gameTurn).mockReturnValue({ seat: MINE, pause: true });
  gameSend(DART);
  const match = onlineMatch.value;
  // The pause must hold a dart back without a match as well.
  onlineMatch.value = null;
  gameSend(DART);
  expect(happened).toEqual([]);
  onlineMatch.value = match;
  // An `act` marks a button's step, which passes the pause and is still sent to the peer.
  gameSend({ type: 'dart', dart: { segment: 0, multiplier: 0, act: { type: 'bank' } } });
  // Input from the net skips the pause and turn checks and is not sent back.
  gameSend({ ...DART, net: true });
  expect(happened).toEqual(['played', 'sent with tape', 'played']);
});

test('online, nothing of mine counts while the game still loads here: the other device would be ahead', () => {
  // With no turn reported, the seat check cannot stop the dart, so only keepsForLater does.
  vi.mocked(gameTurn).mockReturnValue(null);
  loading = true;
  gameSend(DART);
  expect(happened).toEqual([]);
  gameSend({ ...DART, net: true });
  expect(happened).toEqual(['played']);
});
