/*
 * Checks the rules without any display: how tables are laid, who throws when, what each dart does
 * at each station, and how a banquet ends. `game` starts a game with stations given out, `at` puts
 * it at a chosen visit with known tables, and `play` throws darts written as text. Most cases are
 * rows of a table that give the shot, the stock before it, and the events and stock expected after
 * it.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { kinds, rules } from '../kit/test-rules';
import type { GameAction, GameOptions } from '../kit/types';
import { makeCourses, pickTables, quarterOf, roundsFor } from './banquet';
import { awards, gapLine, jobOf, openTables, RazivozOdirazLogic } from './logic';
import type { Course, KitchenState } from './state';

const lab = rules(RazivozOdirazLogic);
const { play } = lab;
/**
 * Stations are given out automatically unless a test asks for `pick: 'choose'`, so most games
 * start ready to throw.
 */
const game = (options: GameOptions = {}, players = 4): KitchenState => lab.game({ pick: 'auto', ...options }, players);

const act = (state: KitchenState, action: GameAction) => RazivozOdirazLogic.reduce(state, action);
const MISSED = 'MISS MISS MISS';

/**
 * Three open tables, none in the heat 20 1 18 4 13 and none next to another, so a neighbouring
 * number points to one table only.
 */
const course = (changes: Partial<Course> = {}): Course => ({
  key: 'soup',
  name: 'Soup',
  base: 0,
  tables: [6, 17, 16],
  top: null,
  served: [],
  ...changes,
});
/**
 * The second and last course in most tests: a banquet that clears it is won.
 */
const TRIFLE = course({ key: 'trifle', name: 'Trifle', base: 2, tables: [20, 4, 9] });

/** The first visit at this station, with the heat on 20 1 18 4 13 and tables 6, 17 and 16. */
const at = (slot: number, changes: Partial<KitchenState> = {}, options: GameOptions = {}): KitchenState => ({
  ...game(options),
  slot,
  cur: slot,
  courses: [course(), TRIFLE],
  ...changes,
});
/**
 * Slots of the four-player game, where slot 3 is a second visit to Serve.
 */
const [CHOP, COOK, SERVE] = [0, 1, 2] as const;

it('never lays tables in their course’s own heat, nor closer than three numbers', () => {
  // Two players get three tables in a course; the larger groups get four.
  for (const players of [2, 6, 8]) {
    for (const seed of range(1, 40)) {
      const courses = makeCourses(players, 4, seed);
      for (const { base, tables } of courses) {
        expect(tables).toHaveLength(players === 2 ? 3 : 4);
        expect(tables.map(quarterOf)).not.toContain(base);
        for (const a of tables) {
          // Distance is counted round the board, so 20 and 18 are two apart and couldn't be in the
          // same course.
          for (const b of tables) expect(a === b || LabCommon.ringDist(a, b) >= 3).toBe(true);
        }
      }
      // For the same seed, the shorter banquet has the same courses as the longer one without its
      // last.
      expect(makeCourses(players, 1, seed)).toEqual(courses.slice(0, -1));
    }
  }
  // A shuffle that always leaves too little room between the numbers it deals first.
  const stubborn = { shuffle: <T>(list: readonly T[]) => [list[2], list[7], list[12], ...list] as T[] };
  // Every third number clockwise, starting at 6, the first one past the heat: 6, 2, 19, 8. This
  // keeps the distance of three even when shuffling can't.
  expect(pickTables(stubborn, 0, 4)).toEqual([6, 2, 19, 8]);
});

// Larger groups get fewer rounds, and booking 4 gives six players on hard one round more than
// booking 1 does.
it.each([
  [4, 'normal', 1, 5],
  [6, 'hard', 1, 2],
  [6, 'hard', 4, 3],
  [2, 'easy', 1, 8],
  [9, 'normal', 1, 3],
] as const)('gives %i players on %s, booking %i, %i rounds', (players, difficulty, booking, rounds) => {
  expect(roundsFor(players, difficulty, booking)).toBe(rounds);
});

// With rotating jobs the second round starts with seat 3, who then chops, and everybody else moves
// one station on.
it.each([
  ['two, visit by visit', {}, 2, [0, 1, 0, 1, 0, 1]],
  ['four with fixed jobs', {}, 4, [0, 1, 2, 3, 0, 1, 2, 3]],
  ['four who move on every round', { jobs: 'rotating' }, 4, [0, 1, 2, 3, 3, 0, 1, 2]],
])('calls up %s', (_, options, players, throwers) => {
  let state = game(options, players);
  // Notes who is up before moving on, so the first entry is the opening thrower.
  const called = throwers.map(() => {
    const { cur } = state;
    state = act(state, { type: 'next' });
    return cur;
  });
  expect(called).toEqual(throwers);
});

it('tells two players what they do next, not what they did first', () => {
  // In slot 2 seat 0 is on a second visit, at Serve, though the same seat chopped at the start.
  const serving = { ...game({}, 2), slot: 2 };
  expect([jobOf(game({}, 2), 0), jobOf(serving, 0), jobOf(serving, 1)]).toEqual(['chop', 'serve', 'cook']);
});

it('lets people choose stations that have a place, and gives computers the rest', () => {
  // Seats 0 and 3 are computers, so seat 1 is the first asked to choose.
  const players = range(0, 4).map((seat) => ({ name: '', color: '', cpu: seat % 3 ? null : ('easy' as const) }));
  const start = lab.game({ pick: 'choose' }, 5, 5, { players });
  expect([start.phase, start.pick, kinds(start)]).toEqual(['pick', 1, 'picking']);
  // A dart thrown while picking returns the very same state object.
  expect(play(start, 'T20')).toBe(start);
  const first = act(start, { type: 'pick', station: 'chop' });
  // Turned down in order: a station already full, one that doesn't exist, a seat that has chosen,
  // a seat that isn't there, and the right seat sent as a string.
  for (const wrong of [{ station: 'chop' }, { station: 'wash' }, { seat: 1 }, { seat: 9 }, { seat: '2' }]) {
    expect(act(first, { type: 'pick', station: 'serve', ...wrong })).toBe(first);
  }
  const done = act(act(first, { type: 'pick', station: 'serve' }), { type: 'pick', station: 'cook' });
  // Seats 1, 2 and 4 chose; the computers in 0 and 3 took the cook's and server's places still
  // free.
  expect(done.players.map(({ job }) => job)).toEqual(['cook', 'chop', 'serve', 'serve', 'cook']);
  // Order follows the stations: seat 1 chops, 0 and 4 cook, 2 and 3 serve.
  expect([done.order, done.cur, kinds(done)]).toEqual([[1, 0, 4, 2, 3], 1, 'pick pick pick begin turn']);
  expect(act(first, { type: 'autoJobs' }).order).toEqual([1, 0, 2, 3, 4]);
});

// The crate holds 9. A T5 onto 8 adds 3, of which 1 fits and 2 are lost.
it.each([
  ['S5', 0, { t: 'chop', added: 1, got: 1, lost: 0, chopped: 1 }],
  ['T5', 8, { t: 'chop', added: 3, got: 1, lost: 2, chopped: 9 }],
  ['25', 0, { t: 'chop', added: 2 }],
  ['BULL', 0, { t: 'chop', added: 3 }],
  ['MISS', 4, { t: 'nothing', why: 'miss' }],
])('chops %s onto %i', (shot, chopped, event) => {
  expect(play(at(CHOP, { chopped }), shot).events).toMatchObject([event]);
});

// Portions are limited by the dart, by what is chopped and by room on the shelf. A treble onto 9
// chopped and 5 cooked makes just 1 portion, leaving 8 and 6. An outer bull makes 2 and isn't a
// treble, and a bullseye with nothing chopped lends one piece rather than three.
it.each([
  ['T18', [9, 0], { t: 'cook', portions: 3, treble: true }, [6, 3]],
  ['T18', [2, 0], { t: 'cook', portions: 2 }, [0, 2]],
  ['T18', [9, 5], { t: 'cook', portions: 1 }, [8, 6]],
  ['25', [9, 0], { t: 'cook', portions: 2, treble: false }, [7, 2]],
  ['S6', [9, 0], { t: 'nothing', why: 'cold' }, [9, 0]],
  ['S18', [9, 6], { t: 'nothing', why: 'full' }, [9, 6]],
  ['MISS', [9, 6], { t: 'dog' }, [8, 6]],
  ['MISS', [0, 2], { t: 'nothing', why: 'miss-empty' }, [0, 2]],
  ['BULL', [0, 2], { t: 'lend', kind: 'chop', got: 1 }, [1, 2]],
])('cooks %s with %j', (shot, [chopped = 0, cooked = 0], event, stocks) => {
  const state = play(at(COOK, { chopped, cooked }), shot);
  expect([state.events, [state.chopped, state.cooked]]).toMatchObject([[event], stocks]);
});

it('keeps a school’s shelf at 4', () => {
  // A treble could cook 3, but from 3 cooked only one more fits.
  expect(play(at(COOK, { chopped: 9, cooked: 3 }, { booking: 3 }), 'T18').cooked).toBe(4);
});

// S10 lies beside table 6. With 3 cooked it serves 6 at the cost of two portions, leaving 1; with
// 1 cooked the plate is lost and the table still waits. A bullseye serves two tables, here 6 and
// then 16, although 17 comes before 16 in the list, or one if only one portion is cooked.
it.each([
  ['S6', 3, 'clean', [6], 2],
  ['S10', 3, 'wobbly', [6], 1],
  ['S10', 1, 'dropped', [], 0],
  ['25', 3, 'clean', [6], 2],
  ['BULL', 3, 'clean clean', [6, 16], 1],
  ['BULL', 1, 'clean', [6], 0],
])('serves %s with %i portions: %s', (shot, cooked, kind, served, left) => {
  const state = play(at(SERVE, { cooked }), shot);
  expect(state.events.map((event) => event.t === 'serve' && event.kind).join(' ')).toBe(kind);
  expect([state.courses[0]?.served, state.cooked]).toEqual([served, left]);
});

// S2 is next to 17, so aiming beside a locked top table is refused like hitting it. In the
// `cold-serve` row there is chopped stock but 6 is outside the heat, so nothing gets cooked.
it.each([
  ['MISS', { cooked: 2 }, 'miss'],
  ['S20', { cooked: 2 }, 'wrong'],
  ['S10', { cooked: 2, wobbly: false }, 'wrong'],
  ['S6', { cooked: 2, courses: [course({ served: [6] })] }, 'served'],
  ['S17', { cooked: 2, courses: [course({ top: 17 })] }, 'top'],
  ['S2', { cooked: 2, courses: [course({ top: 17 })] }, 'top'],
  ['S6', { chopped: 2 }, 'cold-serve'],
  ['MISS', {}, 'miss'],
])('serves nothing with %s and %j', (shot, changes, why) => {
  expect(play(at(SERVE, changes), shot).events).toMatchObject([{ t: 'nothing', why }]);
});

// A lent hand makes exactly one, even with a treble: 3 chopped becomes 2 chopped and 1 cooked.
it.each([
  ['BULL', { chopped: 3 }, { kind: 'cook' }, [2, 1]],
  ['T18', { chopped: 3 }, { kind: 'cook' }, [2, 1]],
  ['T6', {}, { kind: 'chop' }, [1, 0]],
])('lends a hand at Serve with %s and %j', (shot, changes, event, stocks) => {
  const state = play(at(SERVE, changes), shot);
  expect([state.events, [state.chopped, state.cooked]]).toMatchObject([[{ t: 'lend', ...event }], stocks]);
});

it('serves the top table last, like any other', () => {
  const state = at(SERVE, { cooked: 4, courses: [course({ top: 17, served: [6] }), TRIFLE] });
  expect(openTables(state)).toEqual([16]);
  // S16 opens up the top table, and S2 then serves 17 by a wobble. That uses three of the four
  // portions and clears the course.
  expect(play(state, 'S16 S2').ci).toBe(1);
});

it('moves on to the next course with what is in stock, and wins with the last', () => {
  // S16 uses one of the five portions; the other four and the 2 chopped go along to the trifle.
  const state = play(at(SERVE, { cooked: 5, chopped: 2, courses: [course({ served: [6, 17] }), TRIFLE] }), 'S16');
  expect(state.events.slice(1)).toMatchObject([
    { t: 'cleared', course: 'soup' },
    { t: 'course', ci: 1, course: 'trifle', tables: [20, 4, 9], heat: 2, chopped: 2, cooked: 4 },
  ]);
  // These are the second and third darts of the same visit. The bullseye takes 4 and 9, S20 takes
  // the last table, and one portion is left.
  const end = play(state, 'BULL S20');
  expect(end).toMatchObject({ over: true, won: true, stars: 3, visits: 1, cooked: 1, score: 640 });
  // Once the game is over, neither a dart nor `next` changes it.
  expect([play(end, 'S20'), act(end, { type: 'next' })]).toEqual([end, end]);
});

/**
 * The last visit of the last of five rounds, with the soup already served. `nearly` leaves just
 * table 9 of the trifle waiting.
 */
const LAST = { round: 4, slot: 3, cur: 3, ci: 1, courses: [course({ served: [6, 17, 16] }), TRIFLE] };
const nearly = (cooked: number) => ({ ...LAST, cooked, courses: [LAST.courses[0], { ...TRIFLE, served: [20, 4] }] });

// Three misses with one table left bring the extra visit, and winning in it earns 1 star instead
// of 2. The round stays at 4 throughout.
it.each([
  ['a win in the last round', 'S9', 'serve end', { stars: 2, won: true }],
  ['one more visit, and a win', `${MISSED} S9`, 'serve end', { stars: 1, won: true, visits: 2 }],
  ['one more visit, and a loss', `${MISSED} ${MISSED}`, 'nothing end', { stars: 0, won: false, visits: 2 }],
])('gives the last table %s', (_, shots, events, end) => {
  const state = play(at(SERVE, nearly(1) as Partial<KitchenState>), shots);
  expect([kinds(state), state]).toMatchObject([events, { over: true, round: 4, ...end }]);
});

// The extra visit needs a cooked portion, exactly one table left, and the option on. Each row
// takes away one of these.
it.each([
  ['nothing cooked', nearly(0)],
  ['two tables left', { ...LAST, cooked: 3, courses: [LAST.courses[0], { ...TRIFLE, served: [20] }] }],
  ['no panic wanted', { ...nearly(1), pudding: false }],
])('ends in the last round with %s', (_, changes) => {
  const state = play(at(SERVE, changes as Partial<KitchenState>), MISSED);
  expect([kinds(state), state.round]).toEqual(['nothing end', 4]);
});

it.each([
  ['the lowest waiter', {}, 4, 2],
  ['who would serve first next', { jobs: 'rotating' }, 4, 1],
  ['whose turn it is of two', {}, 2, 1],
])('leaves the Panic to %s', (_, options, players, seat) => {
  const state = game(options, players);
  // Worked out from the state, because the number of rounds and slots depends on the number of
  // players.
  const last = { round: state.rounds - 1, slot: state.slots.length - 1, cur: 0 };
  const end = { ...state, ...nearly(1), ...last } as KitchenState;
  expect(play(end, MISSED).events.slice(-2)).toMatchObject([
    { t: 'panic', seat },
    { t: 'turn', seat, station: 'serve', panic: true },
  ]);
});

it('moves the Castle’s heat every round', () => {
  // Slot 3 is the last visit of the round, so three misses end the round. The heat index then goes
  // from 0 to 1.
  const state = { ...game({ booking: 5 }), slot: 3, cur: 3 };
  expect(play(state, MISSED).events).toMatchObject([{}, { t: 'round', round: 1, heat: 1, moved: true }, { t: 'turn' }]);
});

it('tells what the Mayor missed, and shares awards among equals', () => {
  expect(gapLine(at(SERVE))).toBe('Served 0 of 6: the Mayor got no soup or trifle');
  const state = game();
  // Seats 1 and 3 have spilt one each. They tie and share that award, and the other three awards
  // go to nobody.
  const players = state.players.map((player, seat) => ({ ...player, spilt: seat % 2 }));
  expect(awards({ ...state, players }).map(({ seats }) => seats)).toEqual([[], [], [], [1, 3]]);
});
