/*
 * Plays the rules by short shot texts and checks the resulting state and the events of the last
 * step. Most cases fix the order at 3/4 of 20, so that points can be worked out by hand; the
 * others deal from the real pool.
 */
import { expect, it } from 'vitest';
import { rules } from '../kit/test-rules';
import { DiroZodIvovLogic, makeOrder, pool, rank, wording } from './logic';
import type { StallState } from './state';

const { game, play } = rules(DiroZodIvovLogic);

/**
 * Boils the events down to one line, with a dart shown by its verdict, such as "served order".
 */
const kinds = ({ events }: StallState) => events.map((event) => (event.t === 'dart' ? event.kind : event.t)).join(' ');

/** 3/4 of 20: 15 buns in parts of 5. */
const ORDER = makeOrder(3, 4, 5, 'fraction');

// Points add up over the shots: S7 S8 earns 1 for the tray and 5 for the serve, while 25 25 25
// earns 1 + 1 + 5 and 2 more for a perfect box.
it.each([
  ['S5', 'in', 5, 1],
  ['S5 D5', 'served', 15, 8],
  ['S7 S8', 'served', 15, 6],
  ['S20', 'too', 0, 0],
  ['S20 T5', 'served', 15, 7],
  ['25 25 25', 'served', 15, 9],
  ['S5 S9 25', 'too', 14, 2],
  ['S5 MISS', 'miss', 5, 1],
  ['BULL', 'special', 15, 5],
  ['S5 BULL', 'special', 15, 6],
])('%s at 3/4 of 20 ends as "%s" with %i buns and %i points', (shots, kind, total, points) => {
  const state = play({ ...game(), order: ORDER }, shots);
  expect(state.events[0]).toMatchObject({ kind, total });
  expect(state.points[0]).toBe(points);
});

it('brings the next order at once after a serve, but for the last dart', () => {
  const served = play({ ...game(), order: ORDER }, 'S5 D5');
  expect(kinds(served)).toBe('served order');
  expect(served.events[1]).toMatchObject({ dart: 2, thrower: 3, again: true });
  expect(served).toMatchObject({ box: 0, trays: [], pure: true, revealed: false, served: [1, 0], perfect: [1, 0] });
  // The bullseye is the third dart, so a new visit stands between the serve and the next order.
  expect(kinds(play(served, 'BULL'))).toBe('special visit order');
});

it('takes the trays of an unfilled order back, with their points kept', () => {
  const state = play({ ...game(), order: ORDER }, 'S5 S8 -');
  expect(kinds(state)).toBe('miss clear visit order');
  expect(state.events.slice(0, 2)).toMatchObject([{ label: 'NOT THROWN', skipped: true }, { total: 13 }]);
  expect(state).toMatchObject({ points: [2, 0], trayIns: [2, 0], box: 0, team: 1, cur: 1 });
  expect(state.order?.key).not.toBe(ORDER.key);
});

it.each([
  ['fraction', ['1/2', '3/4', '3/10']],
  ['percent', ['50%', '75%', '30%']],
  ['decimal', ['0.5', '0.75', '0.3']],
] as const)('writes a %s', (as, texts) => {
  expect([wording(1, 2, as), wording(3, 4, as), wording(3, 10, as)]).toEqual(texts);
});

// Ten fractions times nine part sizes make 90. Without the two thirds 72 are left, and mixed adds
// up 90 + 72 + 72.
it.each([
  ['all', 'fraction', 90],
  ['all', 'Percentages', 72],
  ['all', 'mixed', 234],
  ['tq', 'decimal', 18],
  ['thirds', 'mixed', 18],
  [[4, 2, 4, 7], 'fraction', 27],
  ['none', 'odd', 90],
])('has orders for the denominators %s as %s: %i', (dens, type, orders) => {
  const { dens: known, type: as, pool: left } = game({ dens, type });
  // The opening visit has already drawn one order, hence one fewer in the state.
  expect([pool(known, as, 10).length, left.length]).toEqual([orders, orders - 1]);
  // Parts of 2 to 20 give 19 sizes in place of nine.
  expect(pool(known, as, 20)).toHaveLength((orders / 9) * 19);
});

it('plays thirds as fractions where they were to be percentages', () => {
  const state = game({ dens: 'thirds', type: 'percent' });
  expect(kinds(state)).toBe('fixed visit order');
  expect(state.events[0]).toMatchObject({
    msg: 'Thirds cannot be written as percentages. Pick more denominators or use Fractions.',
  });
  expect(state.order?.text).toMatch(/^[12]\/3 of /);
});

it('deals every order once, then anew without the one on the card', () => {
  const dealt: string[] = [];
  let state = game({ dens: 'thirds', rounds: 12 });
  // Each bullseye serves and brings one new order, so the 18 orders last six visits, well within
  // 12 rounds.
  while (state.pools === 1) {
    dealt.push(state.order?.key ?? '');
    state = play(state, 'BULL');
  }
  expect(new Set(dealt).size).toBe(18);
  // The refill holds 17, as the order on the card is left out, and one of those is dealt at once.
  expect(state.pool).toHaveLength(16);
  expect([...state.pool.map(([k, d, u, as]) => makeOrder(k, d, u, as).key), state.order?.key]).not.toContain(
    dealt.at(-1),
  );
});

it('ends after the last team of the last round, and lets level teams share the win', () => {
  // A dash leaves the rest of a visit unthrown. The first six shots make up round 1, and each of
  // the last three dashes is a whole visit, which is why the last step holds three misses.
  const state = play(game({ rounds: 2, classSize: 6 }, 3), 'BULL - MISS - BULL - - - -');
  expect(kinds(state)).toBe('miss miss miss over');
  expect(state).toMatchObject({ over: true, winners: [0, 2], order: null, throwers: [], points: [5, 0, 5] });
  expect(rank(state)).toEqual([0, 2, 1]);
  // A finished game answers with the very same object.
  expect(play(state, 'BULL')).toBe(state);
});
