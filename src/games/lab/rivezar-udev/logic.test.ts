/*
 * Tests the rules by themselves: a state is built, darts or actions go through the reducer, and
 * the resulting fields and events are compared. The fixed opening makes the numbers predictable,
 * and up puts another role at the line with changed fields, so a rare situation needs no long
 * battle first. A state holds the events of its last action alone, so after several darts kinds
 * tells of the last one.
 */
import { expect, it } from 'vitest';
import { kinds, rules } from '../kit/test-rules';
import type { GameAction, GameOptions } from '../kit/types';
import { awards, nextAttack, RivezarUdevLogic, stompNums, weakNums } from './logic';
import type { BeastieState, Role } from './state';

const lab = rules(RivezarUdevLogic);
const { play } = lab;

/** Weak points on 20, 15 and 8, the Stomp Zone around 3. Four players hold the four roles in their order. */
const game = (options: GameOptions = {}, players = 4): BeastieState =>
  lab.game({ roles: 'auto', start: 'fixed', seedPos: 0, ...options }, players);

const act = (state: BeastieState, action: GameAction) => RivezarUdevLogic.reduce(state, action);
/** The same battle with another player up. */
const up = (role: Role, changes: Partial<BeastieState> = {}, state = game()): BeastieState => ({
  ...state,
  cur: state.players.findIndex((player) => player.role === role),
  ...changes,
});
const MISSED = 'MISS MISS MISS';

// Health is a base for the difficulty plus 5 a player: 30 + 10, 40 + 20 and 50 + 40. The cap is a
// third of the players, rounded up.
it.each([
  [2, 'easy', 40, 1],
  [4, 'normal', 60, 2],
  [8, 'hard', 90, 3],
])('%i players on %s fight %i health, with at most %i in a role', (players, difficulty, hp, roleCap) => {
  expect(game({ difficulty }, players)).toMatchObject({ hp, maxHp: hp, roleCap, phase: 'play' });
});

// Beastie 0 has three points 7 places apart, beastie 2 has four points 5 apart. The Stomp Zone
// lies opposite the first point in both.
it.each([
  [0, [20, 15, 8], [17, 3, 19]],
  [2, [20, 6, 3, 11], [17, 3, 19]],
])('lays out beastie %i', (beastie, weak, stomp) => {
  const state = game({ beastie });
  expect(weakNums(state)).toEqual(weak);
  // The zone is five numbers wide, so the three listed are just its middle.
  expect(stompNums(state)).toEqual(expect.arrayContaining(stomp));
});

it('lets players choose until every seat has a role, and no role has too many', () => {
  const start = game({ roles: 'choose' }, 3);
  // A refused action hands back the very same object, hence toBe and not toEqual.
  expect(act(start, { type: 'dart', dart: { segment: 20, multiplier: 1 } })).toBe(start);
  const first = act(start, { type: 'pick', role: 'mender' });
  // With three players the cap is 1, so a second Mender is refused and the pick stays with seat 1.
  expect([first.pick, act(first, { type: 'pick', role: 'mender' })]).toEqual([1, first]);
  // In turn: a seat that has its role, a seat that does not exist, a seat given as text, and an
  // unknown role.
  for (const wrong of [{ seat: 0 }, { seat: 7 }, { seat: '1' }, { role: 'wizard' }]) {
    expect(act(first, { type: 'pick', role: 'warden', ...wrong })).toBe(first);
  }
  // Basher comes first in the order of roles and goes to seat 1. Mender is taken, so seat 2 gets
  // Warden.
  const rest = act(first, { type: 'autoRoles' });
  expect(rest.players.map(({ role }) => role)).toEqual(['mender', 'basher', 'warden']);
  expect([rest.phase, kinds(rest)]).toEqual(['play', 'pick pick begin']);
});

it('leaves computers the roles that people have not taken', () => {
  const seats = ['easy', null, 'pro', null] as const;
  const players = seats.map((cpu, seat) => ({ name: `P${seat}`, color: '', cpu }));
  const start = RivezarUdevLogic.init({ players, opts: {}, seed: 5, rematch: null });
  // Seat 0 is a computer, so the first pick belongs to seat 1.
  expect([start.phase, start.pick]).toEqual(['roles', 1]);
  // After seat 1 the pick skips the computer in seat 2. Once seat 3 has chosen, the computers
  // share out Mender and Lookout.
  const state = act(act(start, { type: 'pick', role: 'basher' }), { type: 'pick', role: 'warden' });
  expect([state.phase, state.players.map(({ role }) => role)]).toEqual([
    'play',
    ['mender', 'basher', 'lookout', 'warden'],
  ]);
});

// Weak points pay 2 × the multiplier, so T8 is 6 and a Basher's is 12. A nudge pays 1 whatever the
// ring: the Mender's T1 is still 1.
it.each([
  ['mender', 'S20', 'weak', 2],
  ['mender', 'D15', 'weak', 4],
  ['basher', 'T8', 'weak', 12],
  ['mender', 'T1', 'nudge', 1],
  ['basher', 'D1', 'nudge', 2],
  ['mender', '25', 'bull', 3],
  ['mender', 'BULL', 'bullseye', 6],
  ['basher', 'T6', 'plain', 0],
  ['basher', 'MISS', 'miss', 0],
] as const)('a %s’s %s is a %s of %i', (role, shot, kind, dmg) => {
  const state = play(up(role), shot);
  expect([state.last, state.hp]).toMatchObject([{ kind, dmg }, 60 - dmg]);
});

// The 2 in blocks is the Warden's seat, as each token remembers who earned it. S6 earns none
// because it lies outside the zone, and S20 leaves no mark because a weak point cannot become a
// sore spot.
it.each([
  ['mender', 'S6', { hearts: 5 }, { hearts: 6 }],
  ['mender', 'MISS', { hearts: 5 }, { hearts: 5 }],
  ['mender', 'S6', { hearts: 12 }, { hearts: 12 }],
  ['mender', 'S6', { hearts: 0, lastStand: true }, { hearts: 0 }],
  ['warden', 'S3', {}, { blocks: [2] }],
  ['warden', 'BULL', {}, { blocks: [2], stunned: true }],
  ['warden', 'S3', { blocks: [2, 2, 2] }, { blocks: [2, 2, 2] }],
  ['warden', 'S6', {}, { blocks: [] }],
  ['lookout', 'S6', {}, { marked: [6] }],
  ['lookout', 'S1', {}, { marked: [1] }],
  ['lookout', 'S20', {}, { marked: [] }],
  ['lookout', 'S6', { marked: [9, 12, 5] }, { marked: [9, 12, 5] }],
] as const)('a %s’s %s with %j leaves %j', (role, shot, before, after) => {
  // Just the fields named in the row are compared.
  expect(play(up(role, structuredClone(before) as Partial<BeastieState>), shot)).toMatchObject(after);
});

it('makes a Lookout’s marks sore for the next visit alone, and credits each once', () => {
  // Three marks fill the visit. The move at its end turns them into sore spots and empties marked
  // for the next Lookout.
  const marked = play(up('lookout'), 'S6 S9 S12');
  expect([marked.sore, marked.marked, marked.cur]).toEqual([[6, 9, 12], [], 0]);
  // The weak points have moved on to 4, 3 and 9.
  const hit = play(marked, 'S9 S12 S12');
  // The Basher's three singles pay 4 each. S9 is a weak point by now but still counts as a marked
  // hit, and the second S12 earns no further credit, so eagle is 2.
  expect([hit.players[0]?.dmg, hit.players[3]?.eagle, hit.sore]).toEqual([12, 2, []]);
});

// The turn is raised before the attack is worked out, so turn 4 here means the fifth, a Big Belch
// of 1 + 2. Turn 26 becomes the 27th, 3 past the patient ones, which gives 1 + 3.
it.each([
  ['calm', {}, { lost: 1, attack: 1 }],
  ['cross', { hp: 30, enraged: true }, { lost: 2 }],
  ['on a Big Belch turn', { turn: 4 }, { lost: 3, belch: true }],
  ['blocked in part', { turn: 4, blocks: [2, 2] }, { blocked: 2, lost: 1, blocks: 0 }],
  ['blocked whole', { blocks: [2, 2] }, { blocked: 1, lost: 0, blocks: 1 }],
  ['stunned', { turn: 4, stunned: true, blocks: [2] }, { attack: 0, lost: 0, belch: true, blocks: 1 }],
  ['after a long battle', { turn: 26 }, { attack: 4 }],
])('hits back %s', (_, before, blow) => {
  const state = play(up('lookout', before), MISSED);
  expect(state.events.find(({ t }) => t === 'beastie')).toMatchObject(blow);
  // A stun lasts for one turn of the beastie, and seat 3 is followed by seat 0.
  expect([state.stunned, state.cur, state.dart]).toEqual([false, 0, 0]);
});

it('moves the weak points and the Stomp Zone after every visit, the cat’s anticlockwise', () => {
  const after = (beastie: number) => play(game({ beastie }), MISSED);
  // Three places clockwise from 20, 15 and 8 are 4, 3 and 9. The zone's middle goes from position
  // 10 to 17.
  expect([weakNums(after(0)), after(0).stompC]).toEqual([[4, 3, 9], 17]);
  expect(weakNums(after(4))).toEqual([9, 13, 19]);
});

it('lets Mouldilocks regrow, and calm down by it', () => {
  // S1 is a nudge, doubled to 2 for the Basher: 31 falls to 29, under the limit of 30.
  const cross = play({ ...game({ beastie: 2 }), hp: 31 }, 'S1');
  expect([kinds(cross), cross.hp, cross.enraged]).toEqual(['dart enrage', 29, true]);
  const state = play(cross, 'MISS MISS');
  // The 2 health regrown lift it to 31 again, so the second enrage event reports the calm.
  expect([kinds(state), state.hp, state.enraged]).toEqual(['dart beastie move regrow enrage turn', 31, false]);
});

it('counts damage down to 0 only, and ends there', () => {
  // The blow of 12 counts as the 5 that were left. Four hearts give 2 stars, and 100 × 4 + 500 -
  // 10 × 8 makes 820.
  const state = play(up('basher', { hp: 5, hearts: 4, visits: 7 }), 'T20');
  expect(state).toMatchObject({
    over: true,
    won: true,
    stars: 2,
    visits: 8,
    score: 820,
    players: [{ dmg: 5 }, {}, {}, {}],
  });
  expect(play(state, 'T20')).toBe(state);
});

it.each([
  ['T20', { won: true, stars: 1, score: 490 }, 'dart win'],
  [MISSED, { won: false, stars: 0, score: 0, visits: 1 }, 'dart lose'],
])('gives one Last Stand visit: %s', (shots, end, events) => {
  // At 6 health the beastie is cross and hits for 2, but just the one heart left can be lost.
  const stand = play(up('lookout', { hearts: 1, hp: 6 }), MISSED);
  expect([kinds(stand), nextAttack(stand)]).toEqual(['dart beastie move laststand turn', 2]);
  // The weak points have moved, so T20 is swapped for a treble on the first of them. The row of
  // misses has no T20 and stays as it is.
  const state = play({ ...stand, visits: 0 }, shots.replace('T20', `T${weakNums(stand)[0]}`));
  expect([state, kinds(state)]).toMatchObject([{ over: true, ...end }, events]);
});

it('shares an award among equals, and gives none for nothing', () => {
  // Seats 1 and 3 get a best visit of 1, the others 0.
  const state = { ...game(), players: game().players.map((player, seat) => ({ ...player, bestVisit: seat % 2 })) };
  expect(awards(state).map(({ seats, value }) => [seats, value])).toEqual([
    [[1, 3], 1],
    [[], 0],
    [[], 0],
    [[], 0],
  ]);
});
