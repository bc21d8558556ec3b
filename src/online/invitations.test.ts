/*
 * Runs the invitations of one player, Ann, against a fake link: the tests speak for the others
 * through the handlers she registers by topic, and read what she says back. Time is faked, as
 * invitations are repeated and an opponent may fall silent. Match ids also stand for age, by their
 * order as text: "a" is older than "m", and "z" newer. The signals outlast a test, so each one
 * ends by quitting its match.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { memoryStore, storage } from '../common/storage';
import { closeGame } from '../host/launch';
import { onlineMatch } from '../host/online';
import { account, parseAccount } from '../service/account';
import { Invitations, invitations, inviting, waitingFor } from './invitations';
import type { Handler, RealtimeLink } from './link';
import type { Match } from './match';
import { sheet } from './screens/sheet';
import { windowId } from './window-id';

vi.mock('../host/frame', () => ({ onGameMessage: () => () => {}, hearLastWords: vi.fn(), gameWindow: () => null }));
vi.mock('../host/fix/keeper', () => ({ history: { peek: () => ({ inputs: [] }) } }));
vi.mock('../host/fix/undo', () => ({ undoable: { peek: () => true } }));
vi.mock('../host/gate', () => ({ gameSend: vi.fn() }));
vi.mock('../host/pad/state', () => ({ offerDart: vi.fn() }));
// The fake close quits the match, so a test that closes the game also ends the match that ran in
// it.
vi.mock('../host/launch', () => ({ launch: vi.fn(), closeGame: vi.fn(() => onlineMatch.value?.quit()) }));
vi.mock('../host/board-state', () => ({ boardSetupOpen: { peek: () => false } }));

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('window', {});
  // Overwrites the shared storage's methods with those of a new memory store, so nothing that one
  // test keeps reaches the next.
  Object.assign(storage, memoryStore());
  vi.clearAllMocks();
});

afterEach(() => {
  // Quits while the fake timers and the stubbed window are still in place.
  onlineMatch.value?.quit();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const [bob, cara] = [
  { id: 'bob', name: 'Bob' },
  { id: 'cara', name: 'Cara' },
];

/** What Ann says on the others' topics. The apps of earlier tests still hear who signs out. */
const said: { t?: string }[] = [];

/** Ann's app. `tell` is what the others say on a topic. */
function ann() {
  const topics = new Map<string, Handler>();
  said.length = 0;
  const link: Partial<RealtimeLink> = {
    rtJoin: (topic, handler) => void topics.set(topic, handler),
    rtLeave: () => {},
    // Only what goes to players' own topics is kept. Messages on a match's topic are left out, so
    // the lists of answers below say nothing about them.
    rtSend: (topic, message) => void (topic.startsWith('plix-u-') && said.push(message)),
    joined: () => true,
    check: () => {},
  };
  // Ann is signed in before her invitations are set up.
  account.value = parseAccount({ player: { id: 'ann', name: 'Ann' } });
  const play = new Invitations(link as RealtimeLink);
  const tell = (topic: string, message: object) => topics.get(topic)?.(message);
  // Ann accepts Bob's invitation and his start arrives on the match's topic, so she is the guest
  // in match m. What she said on the way is forgotten, and a test sees only what follows.
  const startMatch = () => {
    play.accept({ match: 'm', from: bob, key: 'x01', title: '501' });
    const roster = [{ name: 'Ann', dev: 'guest' }];
    tell('plix-m-m', { t: 'start', from: 'bob', key: 'x01', roster, options: {}, seed: 7 });
    said.length = 0;
  };
  return { play, tell, startMatch };
}

// The running match is m. Bob's "new" sorts after it and is shown, his "a" sorts before it and is
// passed over in silence, and m itself is only reported as answered. Cara is declined whatever her
// id.
test.each([
  ['somebody else', cara, 'new', ['decline', 'answered'], []],
  ['the opponent, whose goodbye is yet to be heard,', bob, 'new', [], ['new']],
  ['the opponent, from before it,', bob, 'a', [], []],
  ['the opponent to this very match', bob, 'm', ['answered'], []],
])('in a match, an invitation from %s', (_, from, match, answers, shown) => {
  const { play, tell, startMatch } = ann();
  startMatch();
  tell('plix-u-ann', { t: 'invite', match, from });
  expect([said.map(({ t }) => t), invitations.value.map((card) => card.match)]).toEqual([answers, shown]);
  // Accepting the card that is shown must close the running game, so there is one close for one
  // card and none without.
  for (const card of invitations.value) play.accept(card);
  expect(closeGame).toHaveBeenCalledTimes(shown.length);
});

test('once the opponent has gone silent, their invitation is shown, however far behind their clock is', () => {
  const { tell, startMatch } = ann();
  startMatch();
  // Nothing is heard from Bob for 31 seconds. After that even "a", which was passed over while he
  // was still there, gets its card.
  vi.advanceTimersByTime(31_000);
  tell('plix-u-ann', { t: 'invite', match: 'a', from: bob });
  expect(invitations.value).toHaveLength(1);
});

// Ann's own invitation has an id between "0" and "z". When another device of hers takes up Bob's
// newer one, she cancels hers and hosts nothing; an older one leaves hers standing.
test.each([
  ['newer', 'z', null],
  ['older', '0', 'host'],
])('who accepts a %s invitation of this player’s other device', (_, match, role) => {
  const { play, tell } = ann();
  play.onlInvite(bob, { key: 'x01', title: '501', addSeat() {} });
  // The accept is addressed to the window "tablet", which is not this one.
  tell('plix-u-ann', { t: 'accept', match, from: bob, to: 'tablet' });
  expect(said.map(({ t }) => t)).toEqual(role ? ['invite'] : ['invite', 'cancel']);
  expect(onlineMatch.value?.role ?? null).toBe(role);
});

test('an invitation is repeated until it is answered or cancelled, whether or not its sheet is open', () => {
  const { play } = ann();
  play.onlInvite(bob, { key: 'x01', title: '501', addSeat() {} });
  const saidLater = () => {
    said.length = 0;
    // Five seconds are enough for at least one repeat. The list is emptied first, so what was said
    // at the time of asking or cancelling doesn't count.
    vi.advanceTimersByTime(5000);
    return said.map(({ t }) => t);
  };
  expect(saidLater()).toContain('invite');
  // Asked anew, the other just gets the newer card.
  said.length = 0;
  // Asking the same player again sends one new invitation and no cancel for the old.
  play.onlInvite(bob, { key: 'x01', title: '501', addSeat() {} });
  expect(said.map(({ t }) => t)).toEqual(['invite']);
  inviting.value?.cancel();
  expect(saidLater()).toEqual([]);
});

test.each([
  ['another device, where the card was left, is turned away', 'tablet', ['cancel']],
  ['the device that plays it, late, changes nothing', 'phone', []],
])('once a match runs, an accept from %s', (_, device, answers) => {
  const { play, tell } = ann();
  play.onlInvite(bob, { key: 'x01', title: '501', addSeat() {} });
  const match = onlineMatch.value as Match;
  // The same accept for the same match each time; only the device that it comes from differs.
  const accept = (from: string) =>
    tell('plix-u-ann', { t: 'accept', match: match.id, from: bob, to: windowId(), device: from });
  accept('phone');
  // Before the start the phone's accept made it the device that plays. Afterwards the tablet is
  // told that the match is gone, while a repeat from the phone gets no answer.
  match.start({ key: 'x01', roster: [{ name: 'Bob', dev: 'guest' }], options: {}, seed: 7 });
  said.length = 0;
  accept(device);
  expect(said.map(({ t }) => t)).toEqual(answers);
  expect(onlineMatch.value).toBe(match);
});

// The answers are those to the repeat that comes after the card has gone. A declined invitation is
// declined once more, in case the first answer was missed; the others are met with silence.
test.each([
  ['declined here', 'decline', ['decline', 'answered']],
  ['answered on another device', 'answered', []],
  ['cancelled', 'cancel', []],
])('an invitation that was %s doesn’t come back when it is repeated', (_, t, answers) => {
  const { play, tell } = ann();
  const invite = () => tell('plix-u-ann', { t: 'invite', match: 'm', from: bob });
  invite();
  // A repeat of an invitation that is still shown adds no second card.
  invite();
  expect(invitations.value).toHaveLength(1);
  if (t === 'decline') for (const card of invitations.value) play.decline(card);
  else tell('plix-u-ann', { t, match: 'm', from: bob });
  said.length = 0;
  invite();
  expect([invitations.value, said.map(({ t }) => t)]).toEqual([[], answers]);
});

// Ann has accepted m from Bob's phone. Only a later invitation from that same phone shows that its
// host has moved on, so only "z" from there ends the wait. The others leave it as it is, and the
// new invitation gets its card in each case.
test.each([
  ['a newer invitation by its host', null, bob, 'phone', 'z'],
  ['an older one', 'm', bob, 'phone', 'a'],
  ['one by another device of its host’s', 'm', bob, 'tablet', 'z'],
  ['one by somebody else', 'm', cara, 'phone', 'z'],
])('who waits for the start of match m, and gets %s, then waits for %s', (_, waitsFor, from, device, match) => {
  const { play, tell } = ann();
  play.accept({ match: 'm', from: bob, device: 'phone', key: 'x01', title: '501' });
  tell('plix-u-ann', { t: 'invite', match, from, device });
  expect(waitingFor.value?.id ?? null).toBe(waitsFor);
  expect(invitations.value).toHaveLength(1);
});

test('nobody else cancels an invitation', () => {
  const { tell } = ann();
  tell('plix-u-ann', { t: 'invite', match: 'm', from: bob });
  // The match id is right but the sender is not the one who invited, so the card stays.
  tell('plix-u-ann', { t: 'cancel', match: 'm', from: cara });
  expect(invitations.value).toHaveLength(1);
});

test('"Play online" goes once an invitation is accepted, and inviting somebody else closes a match’s game', () => {
  const { play, startMatch } = ann();
  const game = { key: 'x01', title: '501', addSeat() {} };
  sheet.value = { at: 'main', game };
  startMatch();
  expect(sheet.value).toBeNull();
  // Inviting Cara leaves the match with Bob, which closes its game once. Cancelling that
  // invitation afterwards must not close anything more.
  play.onlInvite(cara, game);
  expect(closeGame).toHaveBeenCalledTimes(1);
  inviting.value?.cancel();
  expect(closeGame).toHaveBeenCalledTimes(1);
});

// Ann's own id lies between the two. Against "0" Bob's invitation is the older, so she ends as his
// guest; against "z" hers is, so she stays host and a seat is added for him.
test.each([
  ['0', 'guest'],
  ['z', 'host'],
])('of two invitations that were both accepted at once the older one holds', (theirs, role) => {
  const { play, tell } = ann();
  const addSeat = vi.fn();
  play.onlInvite(bob, { key: 'x01', title: '501', addSeat });
  // The id is made up when inviting, so it is read from the first message she sent.
  const [mine] = said as { match?: string }[];
  play.accept({ match: theirs, from: bob, key: 'connect', title: 'Connect Four' });
  // Bob's accept crosses Ann's. It draws no further message from her, whichever invitation holds.
  tell('plix-u-ann', { t: 'accept', match: mine?.match, from: bob });
  expect(said.map(({ t }) => t)).toEqual(['invite', 'accept', 'answered']);
  expect([onlineMatch.value?.role, addSeat.mock.calls.length]).toEqual([role, role === 'host' ? 1 : 0]);
});

test.each([
  ['who has accepted', true, []],
  ['who has not answered yet', false, ['cancel']],
])('whoever signs out before the start leaves nobody waiting: %s', (_, accepted, answers) => {
  const { play, tell } = ann();
  play.onlInvite(bob, { key: 'x01', title: '501', addSeat() {} });
  // Takes the invitation out and empties the list, so that only what signing out causes is
  // compared.
  const [mine] = said.splice(0) as { match?: string }[];
  if (accepted) tell('plix-u-ann', { t: 'accept', match: mine?.match, from: bob });
  account.value = null;
  expect([onlineMatch.value, inviting.value]).toEqual([null, null]);
  // Without an answer from Bob the invitation is cancelled, still in Ann's name although the
  // account is already gone. Once he has accepted, nothing more goes to his own topic.
  expect(said).toMatchObject(answers.map((t) => ({ t, from: { id: 'ann' } })));
});
