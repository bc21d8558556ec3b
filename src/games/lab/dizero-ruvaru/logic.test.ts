/*
 * Checks the rules without any view: which number the darts make, how rounds are ranked and paid,
 * which cards are dealt and who wins. States are built by playing shots in short notation, where a
 * lone dash stands for a visit that isn't thrown. Where a card matters, it is put into the state
 * first, so the result can be worked out by hand.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import {
  bestDigit,
  isUtmost,
  numberOf,
  parseSize,
  placeOf,
  rank,
  rankPoints,
  ranksOf,
  worstDigit,
  ZevuziDozeroRadir,
} from './logic';
import type { Card, Digit, Kind, PlacesState, Size } from './state';

const lab = rules(ZevuziDozeroRadir);
const { play } = lab;
/**
 * The seed is fixed, so the same options deal the same cards in each run.
 */
const game = (options: GameOptions = {}, teams = 2, seed = 5) => lab.game({ classSize: 6, ...options }, teams, seed);

const cardOf = (kind: Kind, target: number, starter: number | null = null): Card => ({
  round: 1,
  kind,
  target,
  starter,
});
/**
 * The number of the visit just finished. It is undefined if there is none.
 */
const numberPinned = ({ last }: PlacesState) => last?.value;

it.each<[Size, Kind, number, string, number]>([
  [3, 'closest', 50, 'S20 D14 T7', 47],
  [3, 'closest', 472, 'BULL 25 BULL', 472],
  [3, 'closest', 472, '- ', 909],
  [3, 'biggest', 472, 'S14 25 MISS', 490],
  [3, 'smallest', 472, 'S14 BULL MISS', 409],
  [4, 'closest', 3500, 'S10 S20 D10', 3000],
  [2, 'closest', 47, 'S4 S2 S17', 47],
  [2, 'closest', 45, 'S4 S3 S7', 43],
  [2, 'biggest', 45, 'S5 S8 S3', 58],
  [2, 'smallest', 45, 'S5 S8 S3', 53],
])('with %i digits, %s (%i), "%s" makes %i', (size, kind, target, shots, value) => {
  // Four digits begin with a starter of 3, so three darts still complete the number: 0, 0 and 0
  // make 3000. Two digits use three darts for two tries, and 5, 8 and 3 make 58 or 53.
  const opening = { ...game(), size, card: cardOf(kind, target, size === 4 ? 3 : null) };
  expect(numberPinned(play(opening, shots.trim()))).toBe(value);
});

it('keeps the first of two tries that are equally good', () => {
  // 43 and 47 are both 2 away from 45, so the first try stays.
  const { keep, measures } = numberOf(2, [4, 3, 7], cardOf('closest', 45));
  expect([keep, measures]).toEqual([0, [2, 2]]);
});

it('gives a closest card its own digits for a bull, and the far ones for a miss', () => {
  const places = range(0, 2).map((dart) => placeOf(3, dart));
  // Bulls copy the target's digits. Misses take the digit furthest away: 9 is 5 from 4, 0 is 7
  // from 7 and 9 is 7 from 2.
  expect(places.map((place) => bestDigit('closest', 472, place))).toEqual([4, 7, 2]);
  expect(places.map((place) => worstDigit('closest', 472, place))).toEqual([9, 0, 9]);
});

it('scores a bullseye at once, and an outer bull nothing', () => {
  // Both bulls are wild cards, but the bullseye alone adds a point, before the visit is over.
  const state = play(game(), 'BULL 25');
  expect(state).toMatchObject({ points: [1, 0], bulls: [1, 0], wilds: [2, 0], visitDart: 2 });
  expect(play(game(), 'BULL').events).toMatchObject([{ kind: 'wild', bull: true, bonus: 1, score: 1, label: 'BULL' }]);
});

it('lets level teams share a rank and its points', () => {
  // Two teams share rank 1, so rank 2 is left out. With four teams a rank pays 5 minus itself: 4,
  // 4, 2, 1.
  expect(ranksOf([2, 2, 5, 7])).toEqual([1, 1, 3, 4]);
  expect(rankPoints([2, 2, 5, 7], 4)).toEqual([4, 4, 2, 1]);
});

it('pays a Bang on when the round is ranked, and not before', () => {
  const opening = { ...game(), card: cardOf('closest', 472) };
  // The exact number is pinned and the turn passes on, yet points and Bang ons are still 0.
  const pinned = play(opening, 'S4 S7 S2');
  expect(kinds(pinned)).toBe('dart number visit');
  expect(pinned).toMatchObject({ points: [0, 0], bangs: [0, 0], team: 1, cur: 1 });
  // The visit that isn't thrown still gives three dropped darts and ends the round. First of two
  // teams pays 2 and the Bang on 3, which makes 5 against 1.
  const ranked = play(pinned, '-');
  expect(kinds(ranked)).toBe('dart dart dart number round card visit');
  expect(ranked).toMatchObject({ points: [5, 1], bangs: [1, 0], firsts: [1, 0], round: 2, team: 1 });
  expect(ranked.events[0]).toMatchObject({ label: 'NOT THROWN', skipped: true, kind: 'dropped' });
});

it('moves the first throw on by a team every round, through the mixed cards', () => {
  let state = game({ rounds: 5 }, 3);
  const rounds: unknown[] = [];
  while (!state.over) {
    // Noted at the first visit of a round, before it is played. The order turns by one team, from
    // 012 to 120 to 201.
    if (state.pos === 0) rounds.push([state.order.join(''), state.card.kind]);
    state = play(state, '-');
  }
  expect(rounds).toEqual([
    ['012', 'closest'],
    ['120', 'biggest'],
    ['201', 'closest'],
    ['012', 'smallest'],
    ['120', 'closest'],
  ]);
  expect(kinds(state)).toBe('dart dart dart number round over');
  // A finished game hands back the very same object, not a copy.
  expect(play(state, 'BULL')).toBe(state);
});

it('deals closest cards alone where they are asked for, with targets of the size', () => {
  // Eight rounds for two teams are sixteen visits, enough to see the whole deal.
  const dealt = (size: string) => play(game({ size, mix: 'closest', rounds: 8 }), Array(16).fill('-').join(' ')).cards;
  expect(new Set(dealt('hundreds').map(({ kind }) => kind))).toEqual(new Set(['closest']));
  expect(dealt('tens').every(({ target }) => target >= 10 && target <= 99)).toBe(true);
  // The starter is the target's own thousands digit, so the darts make the rest.
  expect(dealt('thousands').every(({ target, starter }) => Math.floor(target / 1000) === starter)).toBe(true);
});

it('lets teams that are level in everything share the win', () => {
  // Level in both rounds, both teams get 2 points twice.
  const state = play(game({ rounds: 2 }, 2), '- - - -');
  expect(state).toMatchObject({ over: true, winners: [0, 1], points: [4, 4], throwers: [] });
  // One more Bang on is enough to part them, and the second team then ranks first.
  expect(rank({ ...state, bangs: [0, 1] })).toEqual([1, 0]);
});

// Words are read whatever their case, numbers are taken as they are, and a missing value means
// three digits.
it.each([
  ['Thousands', 4],
  ['year2', 2],
  [4, 4],
  [3, 3],
  [undefined, 3],
])('reads the size %s as %i digits', (value, size) => expect(parseSize(value)).toBe(size));

// The darts before decide whether a card's digit is the best or worst one left. After a 9, the 7
// of 472 is not the best, as 90 something is nearer than 97 something. After 3 and 6 the 2 gives
// 362, and 369 would be nearer.
it.each<[Size, Kind, number, number[], Digit['kind'], boolean]>([
  [3, 'closest', 472, [], 'wild', true],
  [3, 'closest', 472, [4], 'wild', true],
  [3, 'closest', 472, [9], 'wild', false],
  [3, 'closest', 472, [3, 6], 'wild', false],
  [3, 'closest', 472, [], 'dropped', true],
  [3, 'closest', 472, [3], 'dropped', true],
  [3, 'closest', 472, [9], 'dropped', false],
  [3, 'biggest', 472, [1], 'wild', true],
  [3, 'smallest', 472, [9], 'dropped', true],
  [4, 'closest', 3472, [5], 'wild', false],
  [2, 'closest', 47, [4, 1], 'wild', true],
  [2, 'closest', 47, [3, 1], 'wild', false],
])(
  'with %i digits, %s (%i), after %j nothing beats the digit of a %s one: %s',
  (size, kind, target, before, dart, utmost) => {
    // Chosen from the target and the place alone, without a look at the darts before. That is why
    // the answer can be false.
    const digit = (dart === 'wild' ? bestDigit : worstDigit)(kind, target, placeOf(size, before.length));
    // The starter belongs to the card and is not counted among the darts before.
    const card = cardOf(kind, target, size === 4 ? 3 : null);
    expect(isUtmost({ digit, kind: dart, bull: false }, before, size, card)).toBe(utmost);
  },
);
