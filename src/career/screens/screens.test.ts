/*
 * Checks the wording and lists that the career screens work out from plain values, without drawing
 * a screen. Most cases come as small tables of input and expected text. The date cases switch the
 * time zone through the environment, which is put back after each test so that it can't leak into
 * the next one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { KnockoutRun } from '../state';
import { drawColumns } from './draw';
import { lastDay } from './map';
import { shortLabel } from './match';
import { playerTitle } from './names';
import { moveText } from './result-screen';
import { nickOffers } from './setup';

afterEach(() => {
  vi.unstubAllEnvs();
});

// Rounds count from zero, so round 2 is ROUND 3. The Day case has a round as well but must take
// its number from the label, and the last case must ignore the round altogether.
test.each([
  ['Round 3 of 8', 2, 'ROUND 3'],
  ['Day 2 of 4 · match 3 of 6', 2, 'DAY 2 OF 4'],
  ['Floor event 5 of 8 · last 32', 4, 'EVENT 5'],
  ['Quarter-final', 3, 'QUARTER-FINAL'],
])('the match page calls "%s" %s', (label, round, short) => {
  expect(shortLabel(label, round)).toBe(short);
});

test.each(['America/Los_Angeles', 'Europe/London', 'Europe/Berlin', 'Pacific/Auckland'])(
  'the last day of a week’s event is its Sunday in %s',
  (zone) => {
    // Months count from zero, so this is midnight UTC at the start of Monday 21 June, when the
    // week ends. In Los Angeles it is still Sunday then and in Auckland already Monday noon, yet
    // the answer must be the 20th in both.
    vi.stubEnv('TZ', zone);
    expect(lastDay(Date.UTC(2027, 5, 21))).toContain('20 Jun');
  },
);

test('a name always gets the same three nicknames, and wears them after its first word', () => {
  const offers = nickOffers('Jory Penhale');
  expect(new Set(offers).size).toBe(3);
  // Capitals make no difference to the offers, but another name does.
  expect(nickOffers('jory penhale')).toEqual(offers);
  expect(nickOffers('Bea')).not.toEqual(offers);
  expect(playerTitle(' Jory  van  Dam ', 'Rocket')).toBe('Jory ‘Rocket’ van Dam');
  expect(playerTitle('Jory', 'Rocket')).toBe('Jory ‘Rocket’');
});

// The order afterwards is fixed as a, me, b, so the player always ends 2nd and only the start
// varies. In round 0 the old order is ignored.
test.each([
  ['me a b', 0, '2nd'],
  ['me a b', 1, 'Down to 2nd (was 1st)'],
  ['a b me', 1, 'Up to 2nd (was 3rd)'],
  ['b me a', 1, 'Still 2nd'],
])('from %s in round %s: %s', (before, round, text) => {
  expect(moveText(before.split(' '), ['a', 'me', 'b'], round)).toBe(text);
});

test('the draw lists the player’s match and the rivals’ until eight are left, with each side’s own legs', () => {
  // The player is entry 0 of the field and entry 5 is the one rival.
  const field = Array.from({ length: 16 }, (_, i) => ({ id: i ? `p${i}` : 'me', rival: i === 5 }));
  // The first two are swapped, so the player stands second in the first tie although the result
  // lists them first.
  const draw = [1, 0, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15];
  const won = (p: [number, number]) => ({ p, legs: [5, 2] as [number, number], avg: null });
  const first = [won([0, 1]), won([2, 3]), won([4, 5]), won([6, 7]), won([8, 9]), won([10, 11]), won([12, 13])];
  const run: KnockoutRun = {
    kind: 'knockout',
    stage: 4,
    attempt: 1,
    field,
    draw,
    round: 1,
    done: false,
    outcome: null,
    results: [[...first, won([14, 15])]],
    alive: [0, 2, 4, 6, 8, 10, 12, 14],
  };
  const [last64, last32] = drawColumns(run);
  // Of eight ties only the player's and the rival's remain. The first is turned round to follow
  // the draw, and its legs with it: 5–2 for entry 0 becomes 2–5.
  expect(last64?.ties).toEqual([
    { p: [1, 0], legs: [2, 5] },
    { p: [4, 5], legs: [5, 2] },
  ]);
  // With eight left all four ties are listed, though none has been played.
  expect(last32?.ties.map(({ p }) => p)).toEqual([
    [0, 2],
    [4, 6],
    [8, 10],
    [12, 14],
  ]);
});
