/*
 * Tests the derby from single rules up to whole races. Most cases throw darts through a bench
 * around the real page and game, then compare the state, the events heard and the banners. Others
 * feed states straight into Race and step it by hand to see where the horses end up. Time is faked
 * throughout, so delayed effects happen only when a test advances the timers, and that is how the
 * state is told apart from what the screen shows.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { at } from '../../../common/lists';
import type { LaunchOptions } from '../../../contract/launch';
import { bench } from '../frame/test-bench';
import { derby } from './game';
import { advance, ranking } from './logic';
import { PAGE } from './page';
import { Race } from './race';
import { STEPS } from './state';

function race(options: LaunchOptions = {}, seed = 0) {
  // Options given by a test are spread last and so win over the autostart here.
  const run = bench(PAGE, derby, { options: { autostart: true, ...options }, seed });
  // Lets the start go through before the first dart. It needs the fake timers that beforeEach
  // installs.
  vi.advanceTimersByTime(60);
  const positions = () => run.state().runners.map(({ pos }) => pos);
  /** Brings whoever throws to step 19 with five trebles and three more, each visit winning the next. */
  const ride = () => run.throwDarts('T1 T4 T7 T10 T13 T16');
  return { ...run, positions, ride };
}

// Must come before the bench is built, as its delays would otherwise run on real time.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// Step, dart and finish, then the steps gained. Under "outer" step 21 needs either bull and 22 the
// bullseye. Under "bull" the numbers lead straight to 22, so from 19 a double and a treble both
// gain 3. A bullseye at 21 gains 1 and not 2, and a horse at 23 moves no further.
it.each([
  [20, 20, 1, 'outer', 1],
  [20, 20, 2, 'outer', 2],
  [20, 20, 3, 'outer', 3],
  [20, 20, 1, 'bull', 2],
  [19, 19, 2, 'bull', 3],
  [19, 19, 3, 'bull', 3],
  [5, 25, 2, 'outer', 0],
  [21, 25, 1, 'outer', 1],
  [21, 25, 2, 'outer', 1],
  [22, 25, 1, 'outer', 0],
  [22, 25, 2, 'outer', 1],
  [23, 25, 2, 'outer', 0],
] as const)('from step %d, segment %d × %d under "%s" gains %d', (pos, segment, multiplier, finish, steps) => {
  expect(advance(pos, { segment, multiplier }, finish)).toBe(steps);
});

it('gives another visit for three darts that move the horse, and passes on any other', () => {
  const { frame, state, heard, positions, throwDarts } = race();
  // Steps 1 to 4, 5 and 7. All three darts moved the horse, so seat 0 keeps the turn with an empty
  // visit, while the screen still shows the three darts.
  throwDarts('T1 S4 D5');
  expect(frame.screen.value.darts).toHaveLength(3);
  expect([positions(), state().cur, state().darts]).toEqual([[7, 1], 0, []]);
  // From 7 to 10, then S7 is no longer the number wanted, then 11. One dart without a gain is
  // enough to pass the turn on.
  throwDarts('T7 S7 S10');
  expect([positions(), state().cur, state().round, heard('plix:visit-end').length]).toEqual([[11, 1], 1, 1, 2]);
  throwDarts('MISS MISS MISS');
  // The state is already in round 2 with seat 0, but the screen still shows seat 1 because no
  // timer has run.
  expect([state().cur, state().round, frame.screen.value.cur]).toEqual([0, 2, 1]);
  throwDarts('25');
  // On step 11 an outer bull gains nothing, so it is marked as a miss.
  expect(state().darts).toEqual([{ label: 'OUTER', kind: 'X' }]);
});

it('plays the round out after the first horse is home, and then reports once', () => {
  const { frame, state, heard, ride, throwDarts } = race();
  ride();
  // T19 leads from 19 to 22 and the bullseye home. The visit ends there after two darts, and the
  // other player still gets a turn in this round.
  throwDarts('T19 BULLSEYE');
  expect(state()).toMatchObject({ finishers: [0], endRound: 1, cur: 1 });
  throwDarts('T1 MISS MISS');
  // Nobody is left to throw, yet no record is out: until the timers run, the last dart can be
  // taken back.
  expect([frame.turn(), heard('plix:record')]).toEqual([null, []]);
  // Undone in that gap, the race goes on and running the timers sends nothing.
  frame.undo();
  vi.runAllTimers();
  expect([state().cur, state().phase]).toEqual([1, 'play']);
  throwDarts('MISS');
  vi.runAllTimers();
  const players = [
    { name: 'Ann', placed: 1, score: 22 },
    { name: 'Bob', placed: 2, score: 3 },
  ];
  // One entry in the list, so exactly one record was sent in spite of the undo. Scores are steps
  // less one: 23 gives 22, and 4 gives 3.
  expect(heard('plix:record')).toMatchObject([{ record: { game_key: 'derby', players } }]);
});

it('ends at the post where that was chosen, and falls back on what can be', () => {
  // There is no such finish among the choices, so the default "outer" must be in force.
  const first = race({ ends: 'first', finish: 'nowhere' });
  first.ride();
  first.throwDarts('T19 BULLSEYE');
  vi.runAllTimers();
  expect(first.state()).toMatchObject({ phase: 'over', finish: 'outer', finishers: [0] });
});

it('ranks by who came home, how far the rest are and how few darts they took', () => {
  // Only the rest of the state is borrowed; runners and finishers are replaced below.
  const state = race().state();
  const runner = (pos: number, darts: number) => ({ horse: '', player: '', pos, darts });
  // Seat 1 came home before seat 3 and stays ahead although it took more darts. At step 9, seat 2
  // leads with 9 darts, and seats 0 and 4, equal in both, share fourth place.
  const runners = [runner(9, 12), runner(23, 30), runner(9, 9), runner(23, 20), runner(9, 12)];
  const rows = ranking({ ...state, runners, finishers: [1, 3] });
  expect(rows.map(({ seat, placed }) => [seat, placed])).toEqual([
    [1, 1],
    [3, 2],
    [2, 3],
    [0, 4],
    [4, 4],
  ]);
});

it('online, the host seat’s bull starts the next race before the results are seen', () => {
  const { state, heard, ride, throwDarts } = race({ ends: 'first' }, 9);
  ride();
  // No timer runs here: the 20 thrown after the finish is what makes the record go out at once.
  throwDarts('T19 BULLSEYE 20');
  expect(heard('plix:record')).toHaveLength(1);
  throwDarts('25');
  vi.runAllTimers();
  // Two starts and still one record, so the new race did not report the old one again.
  expect([state().phase, heard('plix:start').length, heard('plix:record').length]).toEqual(['play', 2, 1]);
});

it('rides a lap of honour with the winner ahead, which an undo ends', () => {
  const { frame, state, ride, throwDarts } = race({ ends: 'first' });
  const course = new Race();
  // Feeds each state to the course as the page would, for two lanes.
  frame.state.subscribe((shown) => course.show(shown, 2));
  // Passes the turn to seat 1, so that the winner is not the first seat.
  throwDarts('MISS MISS MISS');
  ride();
  throwDarts('T19 BULLSEYE');
  vi.runAllTimers();
  expect([state().phase, course.winner]).toEqual(['over', 1]);
  // Ten seconds in steps of 0.05, time enough for the winner to draw clear.
  for (let frames = 0; frames < 200; frames++) course.step(0.05);
  const [ann, bob] = course.mounts.map(({ x }) => x);
  expect((bob ?? 0) - (ann ?? 0)).toBeGreaterThan(4);
  expect(course.gate).toBeNull();
  frame.undo();
  // After the undo one step must be enough to bring the gate back and drop the winner.
  course.step(0.05);
  expect([course.winner, course.gate === null]).toEqual([null, false]);
});

it('shows who leads ahead of the others and in sight, whatever their lanes', () => {
  const course = new Race();
  const { state } = race();
  // No two alike, so the expected order is not left to a tie.
  const steps = [18, 3, 11, 2, 7, 12, 1, 17];
  const runners = steps.map((pos) => ({ horse: '', player: '', pos, darts: 0 }));
  // Sets the view by hand, as no page is there to measure it.
  Object.assign(course, { eye: 30, lane: 2.2, reach: 4, aside: -1 });
  course.show({ ...state(), phase: 'play', runners }, 8);
  for (let frames = 0; frames < 400; frames++) course.step(0.05);
  // Takes out the perspective: each distance from the centre line is divided by its lane's width,
  // which makes near and far lanes comparable.
  const seen = course.mounts.map(({ seat, x }) => (x - course.aside) / course.width(seat) + course.aside);
  // Seats from the largest figure to the smallest, so the two lists match only if the order on
  // screen is that of the steps.
  const ranked = (figures: number[]) => figures.map((_, seat) => seat).sort((a, b) => at(figures, b) - at(figures, a));
  expect(ranked(seen)).toEqual(ranked(steps));
  expect(Math.max(...seen)).toBeLessThan(4.3);
});

// Horses on 22 and 23 stand side by side, the closest case there is, in narrow and wide views and
// with full and partly empty lanes.
it.each([
  [2, [22, 23, 19, 22, 23, 21, 18, 22]],
  [4, [22, 23, 19, 22, 23, 21, 18, 22]],
  [13, [22, 23, 19, 22, 23, 21, 18, 22]],
  [4, [7, 22, 23, 1, 1]],
  [13, [7, 22, 23, 1, 1]],
])(
  'shows only those over the finish who are home, in every lane, with %d units to each side of steps %j',
  (reach, steps) => {
    const course = new Race();
    const runners = steps.map((pos) => ({ horse: '', player: '', pos, darts: 0 }));
    Object.assign(course, { eye: 40, lane: 2.2, reach, aside: -1 });
    course.show({ ...race().state(), phase: 'play', runners }, 8);
    for (let frames = 0; frames < 400; frames++) course.step(0.05);
    const over = course.mounts.map(({ seat, x }) => {
      // The finish runs at a slant, so each lane has its own crossing point; it is the nose that
      // has to pass it.
      const line = (course.gate ?? 0) + Math.tan(course.slant) * course.z(seat);
      return x + course.nose > line;
    });
    // Both ways at once: those home must be over the line, and those on 22 must not appear to be.
    expect(over).toEqual(steps.map((step) => step >= STEPS));
  },
);

it('announces who is next once a gain has been read, but not after their first dart', () => {
  const { banners, throwDarts } = race();
  const newest = () => banners.at(-1);
  throwDarts('MISS MISS S1');
  expect(newest()).toMatch(/^\+1 /);
  vi.advanceTimersByTime(1600);
  // The gain stays up for a while, and only then is the next player called.
  expect(newest()).toBe('BOB | Double Top · aim for 1');
  // T2 comes before the wait is over, so the call for Ann is dropped and her gain of 3, from step
  // 2 to 5, remains the newest banner.
  throwDarts('MISS MISS S1 T2');
  vi.runAllTimers();
  expect(newest()).toBe('+3 | ANN · Treble Trouble gallops on · next 5');
});
