/*
 * Plays golf through the bench on a fake clock, with darts written as labels, and checks the
 * rules' state, the screen that lags behind it, the banners and the messages sent. Some tests also
 * hang a Course on the frame's screen and step it by hand, because its clock runs in seconds of
 * its own and doesn't follow the faked timers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { LaunchOptions } from '../../../contract/launch';
import { bench } from '../frame/test-bench';
import { BUNKER, Course, GREEN, holeAt, shotFor } from './course';
import { golf, standings } from './game';
import { totalText } from './logic';
import { PAGE } from './page';

/** Ann and Bob on the first tee. */
function round(options: LaunchOptions = {}, seed = 0) {
  const run = bench(PAGE, golf, { options: { autostart: true, ...options }, seed });
  vi.advanceTimersByTime(60);
  /** Brings this hole up, each player with one dart on it: an eagle, which ends the visit. */
  const skipTo = (hole: number) => {
    // The argument counts from 1 and the state from 0: skipTo(7) stops at index 6, after twelve
    // trebles. The label is made afresh for each dart, as the target moves on after Bob's.
    while (run.state().hole < hole - 1) run.throwDarts(`T${run.state().hole + 1}`);
  };
  return { ...run, skipTo };
}

beforeEach(() => {
  vi.useFakeTimers();
  // Plain singles such as "1" carry no ring, and the game warns about each that hits its hole.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => void vi.useRealTimers().restoreAllMocks());

// D7, MISS and IS7 come to −1, 2 and 0 on hole 7, so "best" takes −1 and "last" takes 0. A treble
// ends the visit with its first dart.
it.each([
  ['best', 'D7 MISS IS7', -1, 'D7  MISS  S7 in → birdie (−1)'],
  ['last', 'D7 MISS IS7', 0, 'D7  MISS  S7 in → par (0)'],
  ['last', 'T7', -2, 'T7 → eagle (−2)'],
  ['best', '25 T6 7-O', 1, '25  T6  S7 out → bogey (+1)'],
  ['best', '7 BULLSEYE D8', 1, 'S7  BULL  D8 → bogey (+1)'],
  ['best', 'MISS MISS 50', 2, 'MISS  MISS  BULL → double bogey (+2)'],
])('under "%s", %s on hole 7 comes to %d', (rule, darts, strokes, line) => {
  const { frame, state, skipTo, throwDarts } = round({ rule });
  skipTo(7);
  throwDarts(darts);
  // The screen still has Ann and all her darts up, while the state read below has already passed
  // to Bob.
  expect(frame.screen.value).toMatchObject({ cur: 0, darts: darts.split(' ').map(() => ({})) });
  expect([state().card[0]?.[6], state().cur, state().lastVisit]).toEqual([strokes, 1, `Ann · hole 7: ${line}`]);
});

it('ends a visit by hand: without darts it scores +2, and an undo of it is no dart', () => {
  const { frame, state, heard, throwDarts } = round({ rule: 'last' });
  // Ann's empty visit costs +2, then Bob's D1 gives −1 and ends the hole. Ending by hand is a step
  // of its own, so the undo gives Bob his visit back with the one dart still in it.
  frame.endVisit();
  throwDarts('D1');
  frame.endVisit();
  expect(state()).toMatchObject({ hole: 1, cur: 0, card: [[2], [-1]].map((row) => expect.arrayContaining(row)) });
  frame.undo();
  expect([state().cur, state().darts.length, heard('plix:undo').length]).toEqual([1, 1, 0]);
});

it('ends 2.2 s after the last visit, unless that is undone first, and lets equals share a place', () => {
  const { frame, state, banners, heard, skipTo, throwDarts } = round({ holes: '9', dpd: 1 });
  // Eight eagles make −16 for each player, and the D9 below brings both to −17.
  skipTo(9);
  throwDarts('D9 D9');
  vi.advanceTimersByTime(2199);
  // One millisecond before the results are due. The undo takes back Bob's D9 and the pending end
  // with it, so running out all timers records nothing.
  frame.undo();
  vi.runAllTimers();
  expect([state().phase, state().cur, heard('plix:record')]).toEqual(['play', 1, []]);
  throwDarts('D9');
  vi.advanceTimersByTime(2200);
  expect(standings(state()).map(({ score }) => totalText(score))).toEqual(['−17', '−17']);
  const players = ['Ann', 'Bob'].map((name) => ({ name, placed: 1, score: -17 }));
  expect(heard('plix:record')).toMatchObject([{ record: { score_order: 'low', players } }]);
  expect(banners.at(-1)).toMatch(/^BIRDIE/);
});

it('announces a hole 2 s after it has come up, or not at all once somebody throws at it', () => {
  const { banners, throwDarts } = round({ dpd: 1 });
  throwDarts('1 1');
  vi.advanceTimersByTime(2000);
  expect(banners.at(-1)).toBe('HOLE 2 | Ann to throw · aim for 2');
  // The second 2 brings up hole 3 and the 3 is thrown at it straight away, so that hole's
  // announcement never comes and the bogey stays the last banner.
  throwDarts('2 2 3');
  vi.advanceTimersByTime(2000);
  expect(banners.at(-1)).toBe('BOGEY | S3  ·  +1');
});

it('online, reports within the last dart, and the host seat’s bull tees off again', () => {
  // Neither 7 holes nor 2 darts can be chosen, so both settings stay at their defaults, 9 and 3.
  const { frame, state, heard, skipTo, throwDarts } = round({ holes: 7, dpd: 2 }, 5);
  expect([state().holes, state().dpd]).toEqual([9, 3]);
  skipTo(9);
  // No timer is advanced after these darts: the record has to be out at once, though the screen is
  // still in play.
  throwDarts('T9 T9');
  expect([heard('plix:record').length, frame.screen.value.phase, frame.screen.value.phase]).toEqual([
    1,
    'play',
    'play',
  ]);
  throwDarts('T9 25');
  expect([state().hole, heard('plix:start').length, heard('plix:record').length]).toEqual([0, 2, 1]);
});

it('shows each ball, clears the last visit’s, moves on in its own time and drops all on an undo', () => {
  const { frame, throwDarts } = round({ dpd: 3 });
  const course = new Course();
  frame.screen.subscribe((state) => course.show(state));
  const seen = () => [course.hole.index, course.balls.map(({ rel }) => rel).join(' ')];
  throwDarts('IS1 D1');
  expect(seen()).toEqual([0, '0 -1']);
  // The 5 is Ann's third dart. T1 is Bob's first, and a visit's first shot clears the balls before
  // it.
  throwDarts('5 T1');
  expect(seen()).toEqual([0, '-2']);
  // From the dart on, not from when the next hole comes up.
  course.step(1.5);
  vi.advanceTimersByTime(1500);
  // Makes 2.8 s since the T1, just short of the 2.9 s after which the course moves on; the next
  // 0.2 s crosses it.
  course.step(1.3);
  expect(seen()).toEqual([0, '-2']);
  course.step(0.2);
  expect(seen()).toEqual([1, '']);
  throwDarts('T2 T2 D3');
  expect(seen()).toEqual([2, '-1']);
  // The first undo takes back the D3, the second Bob's T2, which leaves the second hole in play
  // with an empty course.
  frame.undo();
  frame.undo();
  expect(seen()).toEqual([1, '']);
});

it('lets a player see their shot out before the next comes to the ball, and knows who has won', () => {
  const { frame, state, throwDarts } = round({ holes: 9, dpd: 1 });
  const course = new Course();
  frame.screen.subscribe((shown) => course.show(shown));
  throwDarts('D1');
  vi.advanceTimersByTime(1500);
  expect([course.shooter, course.up, course.atBall]).toEqual([0, 1, 0]);
  // 72 steps of 0.05 s make 3.6 s, just past the 3.5 s for which the shooter keeps the ball.
  for (let frames = 0; frames < 72; frames++) course.step(0.05);
  expect(course.atBall).toBe(1);
  frame.undo();
  expect(course.atBall).toBe(0);
  throwDarts('D1 D1');
  expect(course.atBall).toBe(1);
  while (state().hole < 8) throwDarts(`T${state().hole + 1}`);
  // Both stand at −15 after eight holes. The miss leaves Ann at −13 and the D9 puts Bob at −16, so
  // seat 1 wins alone.
  throwDarts('MISS D9');
  vi.advanceTimersByTime(2200);
  expect(course.winners).toEqual([1]);
  frame.start();
  expect(course.winners).toEqual([]);
});

it('brings every shot to where its result belongs', () => {
  for (let index = 0; index < 18; index++) {
    const hole = holeAt(index);
    const { green, pin, bunkers } = hole;
    const away = (from: { x: number; z: number }, to: { x: number; z: number }) =>
      Math.hypot(from.x - to.x, from.z - to.z);
    // A bunker's middle lies 8.6 + 2.6 = 11.2 from the green's, against the 10.2 asked for here.
    for (const bunker of bunkers) expect(away(bunker, green)).toBeGreaterThan(GREEN.fringe + BUNKER.wide);
    for (const rel of [-2, -1] as const) expect(away(shotFor(rel, hole).rests, pin)).toBe(0);
    expect(away(shotFor(0, hole).rests, pin)).toBeCloseTo(1.1);
    expect(away(shotFor(1, hole).rests, green)).toBeGreaterThan(GREEN.radius);
    expect(away(shotFor(2, hole).rests, green)).toBeGreaterThan(GREEN.fringe);
  }
});
