/*
 * Plays whole matches of the balloon game on a test bench, with seeded chance and faked timers,
 * and checks notes, paint, undo and the result. `match` joins game, bench and studio; its `hang`
 * puts a still balloon over a chosen number, and `throwDarts` aims at it. Two clocks run apart:
 * `vi.advanceTimersByTime` moves the timers, while `wait` steps the studio by hand, so a test
 * about running paint needs `wait` and one about turns or the reveal needs the timers.
 */
import { signal } from '@preact/signals';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { angleOf, pointAt } from '../../../common/board';
import { mulberry32 } from '../../../common/random';
import { bench } from '../frame/test-bench';
import { createGame } from './game';
import { PAGE } from './page';
import { numberUnder, Sky } from './sky';

function match(rounds = 10) {
  // No balloons of the game's own and no gold by chance, so that only those from `hang` are there
  // to be hit.
  const properties = { wsUrl: '', showTestBoard: true, sound: true, rounds, balloons: 9, goldChance: 0 };
  const own = createGame(signal(properties), mulberry32(4));
  const { studio } = own;
  const run = bench(PAGE, own.game, { options: { autostart: true } });
  run.frame.state.subscribe((state) => studio.follow(state));
  run.frame.onShown((event) => event.type === 'pop' && studio.pop(event));
  vi.advanceTimersByTime(60);
  const hang = (number: number, owner: 0 | 1 | 'gold', radius = 130) => {
    // Without speed and sway it stays where it was hung, so a dart's result does not depend on the
    // time that has passed.
    const balloon = { ...pointAt(radius, angleOf(number)), owner, height: 0.5, speed: 0, sway: 0, size: 1 };
    studio.sky.balloons.push({ ...balloon, id: studio.sky.balloons.length + 1 });
  };
  const wait = (seconds: number) => {
    // Small steps, as in real frames: `wait(0.1)` makes two of them.
    for (let left = seconds; left > 0; left -= 0.05) {
      studio.step(0.05, { balloons: 0, goldChance: 0 }, run.frame.state.peek());
    }
  };
  return { ...run, studio, hang, wait };
}

// `void` drops the returned object, so the hooks hand nothing back to the runner.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// Seat 0 throws first, so owner 0 is the thrower's own colour and 1 the rival's. The S5 and the
// bull miss the balloon over the 20: it stays up, and the banner is not one for a splat.
it.each([
  ['S20', 1, 'SPLAT', 'SPLAT! | Stole a green balloon'],
  ['S20', 0, 'DOUBLE', 'DOUBLE SPLAT! | Popped your own colour'],
  ['T20', 0, 'MEGA', 'MEGA SPLAT! | Treble on a balloon'],
  ['T20', 'gold', 'GOLDEN', 'GOLDEN! | The whole 20 goes pink'],
  ['S5', 1, 'DRIP', 'POP TO PAINT | Ann throws first'],
  ['25', 1, 'RAIN', 'RAIN CLOUD | Bob has no paint to wash'],
] as const)('%s at the %s balloon over the 20 is a %s', (dart, owner, note, banner) => {
  const { hang, throwDarts, state, banners, studio } = match();
  hang(20, owner);
  throwDarts(dart);
  expect([state().darts.at(-1)?.note, banners.at(-1)]).toEqual([note, banner]);
  expect(studio.sky.balloons).toHaveLength(dart.endsWith('20') ? 0 : 1);
});

it('pops the nearer of two balloons', () => {
  const { hang, frame, studio } = match();
  hang(20, 0, 60);
  hang(20, 1, 140);
  // The dart lands at 130, 10 from the rival's balloon and 70 from the thrower's own, so only the
  // own one is left.
  frame.handleDart({ segment: 20, multiplier: 1, x: 0, y: 130 });
  expect(studio.sky.balloons.map(({ owner }) => owner)).toEqual([0]);
});

it('paint runs from where the board saw the dart, once a few have told how its angles run', () => {
  const { studio } = match();
  const seen = (segment: number, rho: number, off = 0) =>
    studio.landings.of({ segment, multiplier: 1, pos: { rho, theta: 2 - angleOf(segment) - off } });
  for (const segment of [20, 6, 3, 11]) {
    const { x, y } = seen(segment, 60);
    expect(Math.hypot(x, y)).toBeCloseTo(60);
  }
  // 0.1 radians at a radius of 140 are about 14 units. A landing within 5 shows that the real spot
  // was used and not the middle of the number.
  const [there, landed] = [pointAt(140, angleOf(18) + 0.1), seen(18, 140, 0.1)];
  expect(Math.hypot(landed.x - there.x, landed.y - there.y)).toBeLessThan(5);
});

it('an undo takes its dart’s paint back and lets the dart before run on', () => {
  const { hang, throwDarts, studio, wait, frame } = match();
  hang(20, 0);
  hang(3, 0);
  throwDarts('S20');
  // Too short for the first splat to run out before the second dart, so after the undo it still
  // has a way to go.
  wait(0.1);
  throwDarts('S3');
  wait(5);
  const both = studio.coverage.value[0];
  frame.undo();
  wait(5);
  const one = studio.coverage.value[0];
  expect(one).toBeGreaterThan(5);
  // Some paint is left, but clearly less than both splats made: the second one is really gone.
  expect(one).toBeLessThan(0.7 * both);
});

it('a corrected dart finds the balloon that it popped before', () => {
  const { hang, throwDarts, studio, frame, state } = match();
  const left = () => studio.sky.balloons.length;
  hang(20, 0);
  hang(20, 1);
  throwDarts('S20 S20');
  // Two undos bring back both balloons. The same dart, thrown again as a treble, must then find
  // one to pop, and undoing the miss after it must not change that.
  frame.undo();
  frame.undo();
  expect(left()).toBe(2);
  throwDarts('T20 M');
  frame.undo();
  expect([state().darts, left()]).toMatchObject([[{ note: 'MEGA' }], 1]);
});

it('an undo in slow motion finds the splat before it where it was', () => {
  const { hang, throwDarts, studio, wait, frame } = match();
  hang(20, 0);
  throwDarts('T20');
  wait(0.4);
  const before = studio.coverage.value;
  expect(before[0]).toBeGreaterThan(5);
  // No `wait` between the miss and its undo, so the paint has to be exactly as it was, in the
  // middle of its run.
  throwDarts('M');
  frame.undo();
  expect(studio.coverage.value).toEqual(before);
});

it('shows the third dart for a moment, unless the next player throws before, and its undo opens the visit again', () => {
  const { throwDarts, frame } = match();
  const now = () => [frame.screen.value.turn, frame.screen.value.darts.length];
  throwDarts('M M M');
  // The screen still shows seat 0 with three darts, while the frame already gives the turn to seat
  // 1.
  expect([now(), frame.turn()]).toMatchObject([[0, 3], { seat: 1, showing: true }]);
  throwDarts('M');
  expect(now()).toEqual([1, 1]);
  frame.undo();
  // The first undo takes the early dart of seat 1 back, the second the third dart of seat 0, whose
  // visit is open again with two.
  frame.undo();
  expect(now()).toEqual([0, 2]);
  throwDarts('M');
  vi.advanceTimersByTime(1500);
  expect(now()).toEqual([1, 0]);
});

it('counts the board once its last splat has run out', () => {
  const { hang, throwDarts, state, heard, frame } = match(1);
  // One round is six darts, three for each player. The last one pops seat 1's own balloon, which
  // makes it the winner.
  throwDarts('M M M M M');
  hang(20, 1);
  throwDarts('S20');
  vi.advanceTimersByTime(2000);
  expect([state().revealing, frame.turn()]).toEqual([true, null]);
  vi.advanceTimersByTime(3000);
  const { coverage, paint } = state();
  expect(state()).toMatchObject({ phase: 'over', winner: 1 });
  // The result equals what the paint covers once it is still, so it was not counted too early.
  expect([paint.moving, paint.coverage()]).toEqual([false, coverage]);
  expect(heard('plix:record')).toMatchObject([{ record: { players: [{ placed: 2 }, { placed: 1 }] } }]);
  frame.start();
  // The next game is opened by the other player.
  expect(state()).toMatchObject({ phase: 'play', turn: 1 });
});

it('an undo on the way to the result goes on with the game, and nobody’s paint is a draw', () => {
  const { throwDarts, state, frame } = match(1);
  throwDarts('M M M M M M');
  vi.advanceTimersByTime(2000);
  frame.undo();
  // Long enough for the reveal to have ended the game, had the undo not called it off.
  vi.advanceTimersByTime(9000);
  expect(state()).toMatchObject({ phase: 'play', revealing: false, darts: [{}, {}] });
  throwDarts('M');
  vi.advanceTimersByTime(5000);
  expect(state()).toMatchObject({ phase: 'over', winner: null, coverage: [0, 0] });
  expect(frame.game.results(state()).map(({ placed }) => placed)).toEqual([1, 1]);
});

it('aims at gold, then at the player’s own colour', () => {
  const { hang, frame } = match();
  const aim = () => frame.turn()?.aim;
  expect(aim()).toEqual({ segment: 20, multiplier: 3 });
  // The rival's balloon over the 7 does not draw the aim, and gold wins although it was hung last.
  hang(7, 1);
  hang(9, 0);
  expect(aim()).toEqual({ segment: 9, multiplier: 3 });
  hang(2, 'gold');
  expect(aim()).toEqual({ segment: 2, multiplier: 3 });
});

it('keeps the sky filled in both colours, with gusts in play and none left after the reveal', () => {
  const sky = new Sky(mulberry32(2));
  const supply = { balloons: 8, goldChance: 0 };
  sky.step(0.05, supply, 'setup');
  // Eight balloons without gold are shared evenly, four to each colour.
  expect(sky.balloons.filter(({ owner }) => owner === 0)).toHaveLength(4);
  expect(sky.balloons.some((balloon) => numberUnder(balloon))).toBe(true);
  let strongest = 0;
  // 600 steps are 30 s of play, time for a gust to come up; the 100 after them give the sky 5 s to
  // empty.
  for (let step = 0; step < 600; step++) {
    sky.step(0.05, supply, 'play');
    strongest = Math.max(strongest, Math.abs(sky.wind));
  }
  expect(strongest).toBeGreaterThan(0.6);
  for (let step = 0; step < 100; step++) sky.step(0.05, supply, 'leaving');
  expect(sky.balloons).toEqual([]);
});

it('fills the air with the winner’s balloons after the game, and an undo finds none of them to pop', async () => {
  const { throwDarts, state, studio, wait, frame } = match(1);
  throwDarts('S1 S1 S1 S1 S1 S1');
  // The async form also lets promises settle between the timers.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(state().phase).toBe('over');
  wait(3);
  expect(studio.sky.party.length).toBeGreaterThan(0);
  // The party's balloons are kept in a list of their own, apart from those that darts can pop.
  expect(studio.sky.balloons).toEqual([]);
  frame.undo();
  wait(0.1);
  expect([state().phase, studio.sky.party]).toEqual(['play', []]);
});
