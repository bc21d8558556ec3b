/*
 * Checks the rules by throwing written darts at a fresh game and reading the state that comes out.
 * A `-` gives up the rest of a visit. Chips are set by hand with `withChips` where playing up to a
 * position would take long, and the last test goes through the HUD.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import { kinds, rules } from '../kit/test-rules';
import { hud } from './hud';
import { chipsFor, helpingsFor, pct, sausageNums, withChips, ZizaveRadarLogic } from './logic';
import { restingView } from './view';

const { game, play } = rules(ZizaveRadarLogic);
/**
 * Without sausage and doubling the chips equal the dart's score, so the sums in the tests hold
 * whatever the seed.
 */
const PLAIN = { sausage: 'off', helpings: 'off' };

// A chick has half the usual tummy and a big eater one and a half times it, rounded: 165 gives
// 82.5, so 83, and 247.5, so 248. Chicks are dealt from the first seat, big eaters from the last,
// and unknown options fall back to the usual 150.
it.each([
  [{ length: 'long', chick: 1, big: 1 }, 6, [83, 165, 165, 165, 165, 248]],
  [{ chick: 3 }, 2, [75, 75]],
  [{ chick: 1, big: 'all' }, 3, [75, 225, 225]],
  [{ length: 'quick' }, 8, range(1, 8).map(() => 60)],
  [{ length: 'odd', chick: 'x' }, 2, [150, 150]],
])('sizes the tummies of %o for %i', (options, players, tummies) => {
  expect(game(options, players).players.map(({ tummy }) => tummy)).toEqual(tummies);
});

// The sausage adds 15 before doubling: T20 is 60 + 15 = 75, doubled 150. For a chick the
// neighbours 5 and 1 earn it too; the bull gets none, so doubled it is 100.
it.each([
  ['S20', 'gull', false, 35],
  ['T20', 'gull', false, 75],
  ['T20', 'gull', true, 150],
  ['S5', 'gull', false, 5],
  ['S5', 'chick', false, 20],
  ['S1', 'chick', false, 16],
  ['BULL', 'chick', true, 100],
  ['25', 'gull', false, 25],
  ['MISS', 'chick', true, 0],
])('feeds %s to a %s (doubled: %s) as %i chips with the sausage on 20', (shot, appetite, doubled, chips) => {
  const state = {
    ...game({ chick: appetite === 'chick' ? 'all' : 'none' }),
    sausage: 20,
    helpings: doubled ? [0] : [],
  };
  expect(chipsFor(state, 0, parse(shot) ?? { segment: 0, multiplier: 0 }).chips).toBe(chips);
});

it('moves the sausage at every visit, never to where it was', () => {
  const state = play(
    game({ cap: 12 }, 4),
    range(1, 40)
      .map(() => '-')
      .join(' '),
  );
  const { sausageLog } = state;
  // The opening place and one more for each of the 40 visits given up. Four gulls with a cap of 12
  // have 48 visits, so the game doesn't end first.
  expect(sausageLog).toHaveLength(41);
  expect(sausageLog.some((number, at) => number === sausageLog[at + 1])).toBe(false);
  expect(new Set(sausageLog).size).toBeGreaterThan(10);
  expect(sausageNums(state.sausage, 'gull')).toEqual([sausageLog.at(-1)]);
  // With both extras off nothing is drawn by chance, so the seed stays as it was.
  expect(play(game(PLAIN), '- - -').seed).toBe(game(PLAIN).seed);
});

// The gap is measured in shares of the tummy: 90 of 150 is 60%, and 33 of 75 is 44%, 16 points
// behind and doubled. 34 of 75 is 45.3%, only 14.7 behind, and gets nothing.
it.each([
  [[90, 33], [1]],
  [[90, 34], []],
  [[0, 0], []],
  [[0, 75], [0]],
])('with %o of 150 and 75 eaten, doubles for %o', (chips, seats) => {
  const state = withChips(game({ chick: 0 }), chips);
  const [first, second] = state.players;
  if (second) second.tummy = 75;
  expect(first?.tummy).toBe(150);
  expect(helpingsFor({ ...state, round: 2 })).toEqual(seats);
  // The state is still in round 1, where nobody is doubled, however far behind.
  expect(helpingsFor(state)).toEqual([]);
});

it('plays a round to its end, where the fullest wins', () => {
  // The first gull reaches 150 and is full, yet the other still gets its visit and overtakes with
  // 149 + 1 + 20 = 170, which is 113%.
  const full = play(withChips(game(PLAIN), [149, 149]), 'S1 MISS MISS');
  expect([full.over, full.cur]).toEqual([false, 1]);
  const won = play(full, 'S1 S20 MISS');
  expect(kinds(won)).toBe('dart end win');
  expect(won).toMatchObject({ winner: 1, ranking: [1, 0], endReason: 'full' });
  expect(won.players.map(pct)).toEqual([100, 113]);
  // Darts after the end hand back the very same state object.
  expect(play(won, 'T20')).toBe(won);
});

// Both end on 20 chips, the first with one visit of 20, the second with two of 10, so no peck-off
// is needed.
it('decides equal tummies by the best visit', () => {
  const won = play(game({ ...PLAIN, cap: 2 }), 'S20 - S10 - - S10 -');
  expect(won).toMatchObject({ winner: 0, endReason: 'cap', peck: null });
});

it('has level gulls peck, one dart each, until one has more', () => {
  const level = play(game({ cap: 1 }, 3), '- - -');
  expect(kinds(level)).toBe('skip dart dart dart end peck peckVisit');
  expect([level.sausage, level.cur]).toEqual([null, 0]);
  // 60, 60 and 25: the third gull drops out and the other two peck again. When both then score
  // nothing, that counts as level too and starts round 3.
  const again = play(level, 'T20 T20 25');
  expect(again.events.slice(1)).toMatchObject([{ ids: [0, 1], again: true, value: 60 }, { seat: 0 }]);
  const blank = play(again, 'MISS -');
  expect(blank).toMatchObject({ over: false, cur: 0, peck: { ids: [0, 1], rounds: 3 } });
  // The peck darts settle the order alone; the chips stay at 0.
  expect(play(blank, 'S1 S2')).toMatchObject({ winner: 1, ranking: [1, 0, 2], players: [{ chips: 0 }, {}, {}] });
});

it('counts a visit that is given up', () => {
  const state = play(game(PLAIN), 'T20 -');
  // Giving up after one dart leaves two unthrown. The visit counts with its 60, but only the one
  // dart is added to the record.
  expect(state.events[0]).toMatchObject({ t: 'skip', left: 2 });
  expect(state.players[0]).toMatchObject({ best: 60, visits: 1, darts: 1, gulps: 1 });
});

// The view already has a crown for seat 1 while the state is not over, so the readout must show 40
// and not 90.
it("keeps the thrower's chips under the thrower's name while another is crowned", () => {
  const state = game(PLAIN);
  const { readout } = hud(state, { ...restingView(state), chips: [40, 90], won: 1 });
  expect(readout?.v).toMatch(/^40\//);
});
