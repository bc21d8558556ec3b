/*
 * Plays the rules through the bench on fake timers. match() puts a game into a chosen state, darts
 * are thrown as text, and the tests compare the stones, the state and the types of the events that
 * were shown, in order. Moves and wins are in the state at once, while the end of a visit or game
 * comes through timers. So a test that looks at the next turn or at the phase "over" first moves
 * the clock on.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bench } from '../frame/test-bench';
import type { PageGame } from '../frame/types';
import { aim, begin, endVisit, finishNow, lobby, play, results } from './logic';
import { PAGE } from './page';
import { BASE_SERPENTS, type Event, EXTRA_SERPENTS, LADDERS, type State } from './state';

/**
 * The base for each player here. The tests spread it and set the stone, so the names don't tell
 * seats apart.
 */
const ANN = { name: 'Ann', stone: 0, last: [] };

/** Ann and Bob in the middle of a game: `stones` are theirs. */
function match(stones: readonly number[] = [0, 0], change: Partial<State> = {}) {
  // Collects each event handed to `show`, so its types can be compared as one line of text such as
  // "move ladder".
  const seen: Event[] = [];
  const players = stones.map((stone) => ({ ...ANN, stone }));
  const game: PageGame<State, Event> = {
    lobby,
    // `change` is spread last and wins over both the fresh state and `players`. Only the state of
    // begin is passed on, which keeps an opening event out of `seen`. The length of `stones`
    // decides how many seats play.
    begin: (names) => ({ state: { ...begin(names).state, players, ...change } }),
    turn: aim,
    play,
    endVisit,
    finishNow,
    results,
    show: (event) => void seen.push(event),
  };
  const run = bench(PAGE, game);
  run.frame.start();
  return {
    ...run,
    seen: () => seen.map(({ type }) => type).join(' '),
    stones: () => run.state().players.map(({ stone }) => stone),
  };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// The columns are round, stone before, dart, stone after and events. T11 from 0 lands on 33, the
// foot of a ladder to 49; S11 from 20 lands on 31, a serpent's head, and ends on 9. S8 in round 8
// counts twice, 2 × 8 = 16. T20 from 45 would need stone 105, so the lantern stays and the dart is
// still reported.
it.each([
  ['a single', 7, 0, 'S7', 7, 'move'],
  ['a treble up a ladder', 11, 0, 'T11', 49, 'move ladder'],
  ['a hop onto a head', 11, 20, 'S11', 9, 'move serpent'],
  ['a double move in round 8', 8, 0, 'S8', 16, 'move'],
  ['a move past the temple', 20, 45, 'T20', 45, 'too-far'],
  ['another number', 7, 12, 'T19', 12, ''],
  ['the bull', 20, 12, 'BULL', 12, ''],
])('%s', (_, round, from, dart, to, seen) => {
  const run = match([from, 0], { round });
  run.throwDarts(dart);
  expect([run.stones()[0], run.seen()]).toEqual([to, seen]);
});

it('opens the red envelope and climbs from where its bonus leads', () => {
  // 21 + 7 = 28 is the envelope's stone, its bonus of 5 leads to 33, and the ladder there goes up
  // to 49. The envelope is gone afterwards.
  const run = match([21, 0], { round: 7, envelope: 28 });
  run.throwDarts('S7');
  expect([run.stones()[0], run.seen(), run.state().envelope]).toEqual([49, 'move envelope-taken ladder', null]);
});

// The stone is halved and rounded down, 99 to 49 and 1 to 0. At 0 nothing can be taken, so another
// event tells of it.
it.each([
  [99, 49, 'swallowed'],
  [66, 33, 'swallowed'],
  [1, 0, 'swallowed'],
  [0, 0, 'serpent-waits'],
])('without a hit the serpent takes a lantern from %i to %i', (from, to, seen) => {
  // Two ways into the same penalty: three darts that miss the round's number, and a visit ended
  // with no dart at all. Both runs share the fake clock, so one advance serves both.
  const thrown = match([from, 0]);
  thrown.throwDarts('M S20 25');
  const ended = match([from, 0]);
  ended.frame.endVisit();
  vi.advanceTimersByTime(2600);
  for (const run of [thrown, ended]) expect([run.stones()[0], run.seen(), run.state().turn]).toEqual([to, seen, 1]);
});

it.each([
  ['in any order, refused or not', 90, 'T20 S20 D20', 'shanghai', 'too-far too-far near too-far shanghai win'],
  ['at the temple by its third dart', 40, 'T10 D10 S10', 'temple', 'move move near move win'],
])('wins by a Shanghai %s', (_, from, darts, how, seen) => {
  // The round is read from the first dart's text: "T20 …" gives 20.
  const run = match([from, 99], { round: Number(darts.slice(1, 3)) });
  run.throwDarts(darts);
  // The winner is known with the deciding dart while the phase is still "play"; only the clock
  // brings "over". From 40, T10, D10 and S10 lead over 70 and 90 to exactly 100, and then the
  // temple counts as the way of winning, not the Shanghai. From 90 no dart can move, yet the three
  // beds win and the lantern ends on 100.
  expect(run.state()).toMatchObject({ phase: 'play', winner: { seat: 0, how } });
  vi.advanceTimersByTime(600);
  expect([run.state().phase, run.stones(), run.seen()]).toEqual(['over', [100, 99], seen]);
  expect(run.heard('plix:visit-end')).toHaveLength(1);
});

it('promises no Shanghai after two hits of one bed', () => {
  const run = match([0, 0], { round: 7 });
  // "near" needs two different multipliers. Stones 7 and 14 have neither ladder nor serpent, so
  // two moves are all there is to see.
  run.throwDarts('S7 S7');
  expect(run.seen()).toBe('move move');
});

// The columns are round played, stones, number of serpents afterwards and closing events. Entering
// round 5 or 15 adds a serpent; entering round 20 adds none, as all three extra ones are there
// already.
it.each([
  [4, [68, 0], 7, 'new-serpent round'],
  [14, [20, 0], 9, 'new-serpent envelope-placed round'],
  [2, [20, 0], 6, 'envelope-placed round'],
  [19, [20, 0], 9, 'round'],
])('what comes after round %i', (round, stones, serpents, seen) => {
  // The extra serpents that have joined by this round: round 4 gives ceil(0.8) - 1 = 0, round 14
  // gives 2 and round 19 gives 3.
  const joined = EXTRA_SERPENTS.slice(0, Math.ceil(round / 5) - 1);
  // Turn 1 is the last seat of two, so the end of its visit also ends the round.
  const run = match(stones, { round, turn: 1, serpents: [...BASE_SERPENTS, ...joined] });
  run.throwDarts(`S${round} M M`);
  vi.advanceTimersByTime(1500);
  // The first lantern must not move, even in round 4, where the new serpent's head comes up on its
  // own stone 68.
  expect([run.state().serpents.length, run.stones()[0]]).toEqual([serpents, stones[0]]);
  expect(run.seen().endsWith(` ${seen}`)).toBe(true);
});

it('puts the envelope on no stone that is taken', () => {
  const { state } = begin(['Ann']);
  const before: State = {
    ...state,
    round: 14,
    players: [{ ...ANN, stone: 40 }],
    serpents: [...BASE_SERPENTS, ...EXTRA_SERPENTS.slice(0, 2)],
  };
  const taken = [...LADDERS, ...BASE_SERPENTS, ...EXTRA_SERPENTS].flatMap(({ from, to }) => [from, to]);
  // Sweeps the random number evenly from 0 to 0.998, far finer than the 77 stones from 18 to 94.
  // Ann's visit has no hit, so she drops from 40 to 20 before the envelope is placed, which is why
  // 20 counts as taken. A missing envelope becomes 0 and fails the filter.
  const placed = Array.from({ length: 500 }, (_, index) => {
    const { next } = endVisit(before, () => index / 500);
    return next?.step().state.envelope ?? 0;
  });
  expect(placed.filter((stone) => stone < 18 || stone > 94 || stone === 20 || taken.includes(stone))).toEqual([]);
  expect([placed[0], placed.at(-1)]).toEqual([18, 94]);
});

it('ends after round 20 with the lower seat ahead of one level with it', () => {
  // The last seat of the last round throws: 60 + 20 = 80 wins outright, and round and turn stay
  // where they were.
  const run = match([50, 60, 60], { round: 20, turn: 2 });
  run.throwDarts('S20 M M');
  vi.advanceTimersByTime(3000);
  expect(run.state()).toMatchObject({
    phase: 'over',
    round: 20,
    turn: 2,
    darts: [],
    winner: { seat: 2, how: 'rounds' },
  });
  const level = match([50, 60, 60, 50], { round: 3 });
  // Breaking off also ends by places. Seats 1 and 2 share stone 60 and seats 0 and 3 share 50; in
  // each pair the lower seat is placed first.
  level.frame.finishNow();
  vi.advanceTimersByTime(3000);
  expect(
    results(level.state())
      .map(({ seat, placed }) => [seat, placed])
      .sort(),
  ).toEqual([
    [0, 3],
    [1, 1],
    [2, 2],
    [3, 3],
  ]);
  expect([level.state().endedAt, level.heard('plix:visit-end')]).toEqual([3, []]);
  // One undo takes back the whole ending: phase, winner and the round of breaking off.
  level.frame.undo();
  expect(level.state()).toMatchObject({ phase: 'play', winner: null, endedAt: null });
});

// The computer takes the largest bed that doesn't overshoot: from 50 the treble would reach 110,
// so it takes the double to 90. From 90 each bed is too far and it takes the single. After two
// different beds it goes for the missing one, even when that overshoots.
it.each([
  [20, 0, '', 3],
  [20, 50, '', 2],
  [20, 90, '', 1],
  [7, 0, 'T7 S7', 2],
  [20, 90, 'S20 D20', 3],
])('in round %i from stone %i after "%s" the computer takes bed %i', (round, stone, darts, multiplier) => {
  const run = match([stone, 0], { round });
  // The empty text stands for a visit with no dart yet, so nothing is thrown.
  if (darts) run.throwDarts(darts);
  expect(run.frame.turn()).toEqual({ seat: 0, aim: { segment: round, multiplier } });
});
