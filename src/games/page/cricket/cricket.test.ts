/*
 * Plays matches of darts scored as cricket on the page's test bench, and checks the state,
 * banners, sounds and films that come of them. Each match gets a Coverage of its own, so that a
 * test can read its board or hang a hand-made ground on it. Throwing darts takes no time on the
 * faked clock, so a test moves the clock itself to let films and pauses run. The last test needs
 * no match and follows the ball's path directly.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { LaunchOptions } from '../../../contract/launch';
import { bench } from '../frame/test-bench';
import { Coverage, type Ground } from './coverage';
import { ballOf, CONTACT_S, moveBall } from './film';
import { cricket } from './game';
import { scoreOf } from './logic';
import { PAGE } from './page';

const USUAL = { base: 40, wktLimit: 3, bestOf: 3, firstBat: 0 };

/** Ann and Bob, and Ann bats first. */
function match(options: LaunchOptions = {}, seed = 0) {
  // Made here and handed back, because the tests set its ground and read its signals.
  const coverage = new Coverage();
  // A test's own options come after the usual ones and so replace them.
  const run = bench(PAGE, cricket(coverage), { options: { autostart: true, ...USUAL, ...options }, seed });
  vi.advanceTimersByTime(60);
  return { ...run, coverage, hint: () => run.frame.turn() };
}

// The clock must be faked before a match is made, since its banners, films and pauses all hang on
// timers.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// The rows sit on the edges of the rules: a total equal to the base gives nothing, 10 runs are
// just a four, and 39 are one short of a six. 25 + 50 + 40 = 115, less 40, leaves 75.
it.each([
  ['S20 S20 MISS', 0, 'NO RUNS | 40 scored  ·  needed over 40', 'S20  S20  MISS = 40 → 0 runs'],
  ['S20 S20 S1', 1, '+1 RUNS | 41 scored  ·  base 40', 'S20  S20  S1 = 41 → 1 run'],
  ['S20 S20 S10', 10, 'FOUR! +10 RUNS | 50 scored  ·  base 40', 'S20  S20  S10 = 50 → 10 runs'],
  ['T20 S18 S1', 39, 'FOUR! +39 RUNS | 79 scored  ·  base 40', 'T20  S18  S1 = 79 → 39 runs'],
  ['BULL BULLSEYE D20', 75, 'SIX! +75 RUNS | 115 scored  ·  base 40', '25  BULL  D20 = 115 → 75 runs'],
])('scores %s as %d runs', (darts, runs, banner, line) => {
  const { frame, state, banners, hint, throwDarts } = match();
  throwDarts(darts);
  // The screen still shows the batter's three darts, while the state has already been handed to
  // the bowler.
  expect(frame.screen.value).toMatchObject({ role: 'bat', darts: [{}, {}, {}] });
  expect([state().runs[0], banners.at(-1), state().lastVisit]).toEqual([runs, banner, `Last visit · Ann: ${line}`]);
  expect(hint()).toMatchObject({ seat: 1, part: 'bowl', aim: { segment: 25, multiplier: 2 } });
});

it('takes no more wickets than were left, brings in the other side, and an undo takes "ALL OUT" back', async () => {
  const { frame, state, banners, heard, throwDarts } = match();
  // Ann makes 60 − 40 = 20 runs. The first bullseye takes two wickets, the second just the one
  // that is left of three, though the visit's line counts what the darts were worth: four.
  throwDarts('T20 MISS MISS BULLSEYE MISS BULLSEYE');
  expect([state().wkts, state().innings, state().role]).toEqual([[3, 0], 1, 'bat']);
  expect(state().lastVisit).toBe('Last visit · Bob: BULL  MISS  BULL → 4 wickets');
  expect(banners.at(-1)).toBe('DOUBLE WICKET! | BULL  ·  Ann 20/3');
  frame.undo();
  // Long enough for the "ALL OUT" banner to have come, had the undo not dropped the film that
  // would bring it.
  await vi.advanceTimersByTimeAsync(9000);
  expect([state().wkts, state().innings, frame.turn()?.seat, heard('plix:undo').length]).toEqual([[2, 0], 0, 1, 1]);
  expect(banners.at(-1)).toMatch(/^DOUBLE/);
  throwDarts('BULL');
  // Without a ground the banner follows the wicket after about 1500 ms. The target is one more
  // than Ann's 20.
  await vi.advanceTimersByTimeAsync(2000);
  expect(banners.at(-1)).toBe('ALL OUT | Bob needs 21 to win');
});

it('ends the chase in the visit that passes the target, and the next dart opens the other side’s leg uncounted', async () => {
  const { frame, state, coverage, heard, throwDarts } = match({ wktLimit: '1' });
  // Ann's 20 runs, her one wicket, then Bob's 20: level, which is one short of the target of 21.
  throwDarts('T20 MISS MISS BULL T20 MISS MISS');
  expect([state().phase, state().runs, frame.turn()?.part]).toEqual(['play', [20, 20], 'bowl']);
  // Ann's three misses give the turn back to Bob, whose single treble 20 is worth 20 runs once the
  // visit is ended by hand, and 40 passes 21.
  throwDarts('MISS MISS MISS T20');
  frame.endVisit();
  expect([state().phase, state().legs, state().legWinner, frame.turn()]).toEqual(['between', [0, 1], 1, null]);
  // The result is known at once, but its sheet has to wait until the winning shot has been shown.
  expect(coverage.seenOut.value).toBe(false);
  await vi.advanceTimersByTimeAsync(3000);
  expect(coverage.seenOut.value).toBe(true);
  const counted = heard('plix:dart').length;
  throwDarts('S20');
  // Bob opens the second leg because Ann opened the first. The dart is used up in starting it, so
  // no darts are on the new visit.
  expect([state().leg, state().darts, state().legs, frame.turn()?.seat]).toEqual([1, [], [0, 1], 1]);
  expect([heard('plix:dart').length, frame.canUndo.value]).toEqual([counted, false]);
});

it('leaves a quick chaser’s runs on screen, and says no more what was needed', async () => {
  const { banners, throwDarts } = match({ wktLimit: 1, bestOf: 1 });
  throwDarts('T20 MISS MISS');
  await vi.advanceTimersByTimeAsync(3000);
  // The chase is won in the same instant as the wicket falls: 180 − 40 = 140. The wicket's film
  // then ends as no longer the newest, and so skips "ALL OUT".
  throwDarts('BULL T20 T20 T20');
  await vi.advanceTimersByTimeAsync(9000);
  expect(banners.at(-1)).toBe('SIX! +140 RUNS | 180 scored  ·  base 40');
});

it('drops darts while the last wicket shows, ties a leg for nobody, and an undo calls the result off', () => {
  const { frame, state, throwDarts } = match({ wktLimit: 1, bestOf: 1 });
  // Both sides stand at 20 when Bob's wicket falls. The T20 after it comes within the pause and is
  // ignored, which is why one dart is counted below.
  throwDarts('T20 MISS MISS BULL T20 MISS MISS BULL T20');
  expect([state().phase, frame.turn(), state().darts.length]).toEqual(['play', null, 1]);
  frame.undo();
  // Well past the 1400 ms pause, so a result that the undo had failed to cancel would show here.
  vi.advanceTimersByTime(5000);
  expect([state().phase, state().wkts]).toEqual(['play', [1, 0]]);
  throwDarts('BULL');
  vi.advanceTimersByTime(1399);
  expect(state().phase).toBe('play');
  vi.advanceTimersByTime(1);
  // Even a best of one goes to "between" on a tie, because nobody has the leg that would win the
  // match.
  expect([state().phase, state().legs, state().legWinner]).toEqual(['between', [0, 0], null]);
});

it('ends a visit by hand: a batter keeps what was scored, a bowler takes nothing, and its undo is no dart', () => {
  const { frame, state, heard, throwDarts } = match({ base: 20 });
  // One dart scores against the whole base: 60 − 20 = 40.
  throwDarts('T20');
  frame.endVisit();
  expect([state().runs, state().role]).toEqual([[40, 0], 'bowl']);
  frame.endVisit();
  expect([state().wkts, state().role, state().lastVisit]).toEqual([
    [0, 0],
    'bat',
    'Last visit · Bob: no darts → 0 wickets',
  ]);
  // What is taken back is the end of an empty visit, so no undone dart may be reported.
  frame.undo();
  expect([state().role, heard('plix:undo').length]).toEqual(['bowl', 0]);
});

it('replaces options that nobody could choose, so that every match can end', () => {
  // With a base of 200 no visit could score, as three darts make 180 at most. 'x' and 2 are not
  // among the choices either, while the text '1' is matched to seat 1.
  const { state } = match({ base: 200, wktLimit: 'x', bestOf: 2, firstBat: '1' });
  expect(state()).toMatchObject({ base: 40, wktLimit: 3, bestOf: 3, batFirst: 1 });
});

it('online, reports within the last dart, and the host seat’s bull begins a rematch', () => {
  const { frame, state, heard, throwDarts } = match({ wktLimit: 1, bestOf: 1 }, 5);
  throwDarts('T20 MISS MISS BULL MISS MISS MISS BULL');
  const players = [
    { name: 'Ann', placed: 1, score: 1 },
    { name: 'Bob', placed: 2, score: 0 },
  ];
  // The clock has not moved since the last wicket, so the record may not wait for the pause that
  // shows it.
  expect(heard('plix:record')).toMatchObject([{ record: { score_order: 'high', players } }]);
  throwDarts('T20');
  expect(state().phase).toBe('over');
  // The treble 20 before it left the finished match alone; this bull starts a new one with the
  // legs at nothing.
  throwDarts('25');
  expect([state().phase, state().legs, heard('plix:start').length, frame.turn()?.seat]).toEqual(['play', [0, 0], 2, 0]);
});

it('films every ball on a ground, hurries when darts come fast, and leaves nothing of one that is undone', async () => {
  const { frame, coverage, banners, throwDarts } = match();
  const seen: string[] = [];
  const ground: Ground = {
    speed: 1,
    bat: (seat) => void seen.push(`bat ${seat}`),
    deliver({ count }, batting) {
      seen.push(`ball ${count} to ${batting}`);
      // Fifty steps of 40 ms make a film of 2000 ms at speed 1, and of 17 steps, or 680 ms, at
      // speed 3.
      let left = 50;
      const film = setInterval(() => {
        left -= ground.speed;
        if (left <= 0) clearInterval(film);
        if (left <= 0) coverage.moments.outcome();
      }, 40);
    },
    howzat: () => void seen.push('howzat'),
    celebrate: (winner) => void seen.push(`${winner} wins`),
    lineUp() {},
  };
  coverage.ground = ground;
  throwDarts('T20 MISS MISS');
  // Just short of the film's 2000 ms, so the ball is on its way and its runs are not yet told.
  await vi.advanceTimersByTimeAsync(1900);
  expect([seen.splice(0), banners.at(-1)]).toEqual([['ball 1 to 0'], 'LEG 1 | Ann bats first']);
  throwDarts('MISS BULL');
  // Time for the rest of ball 1, hurried, and the 450 ms its banner keeps. Ball 2, the miss, was
  // overtaken by ball 3 and is never delivered.
  await vi.advanceTimersByTimeAsync(600);
  expect([seen.splice(0), banners.at(-1)]).toEqual([['ball 3 to 0'], 'FOUR! +20 RUNS | 60 scored  ·  base 40']);
  frame.undo();
  await vi.advanceTimersByTimeAsync(9000);
  // The undone wicket brings neither an appeal nor a banner; the ground is merely put back for
  // Ann.
  expect([seen.splice(0), banners.at(-1)]).toEqual([['bat 0'], 'FOUR! +20 RUNS | 60 scored  ·  base 40']);
  throwDarts('BULLSEYE BULLSEYE');
  await vi.advanceTimersByTimeAsync(6500);
  // Both balls are double wickets, yet there is one appeal, because ball 3 is no longer the newest
  // when its own falls due. The count starts again at 3 since the undo took it back.
  expect(seen).toEqual(['ball 3 to 0', 'ball 4 to 0', 'howzat', 'bat 1']);
  expect(banners.at(-1)).toBe('ALL OUT | Bob needs 21 to win');
});

it('keeps a wicket off the ground’s scoreboard until its ball has been seen', async () => {
  const { frame, coverage, throwDarts } = match();
  const score = () => coverage.board.value && scoreOf(coverage.board.value.state, coverage.board.value.side);
  // This ground never reports an outcome, so the test decides when a ball has been seen.
  coverage.ground = { speed: 1, bat() {}, deliver() {}, howzat() {}, celebrate() {}, lineUp() {} };
  throwDarts('MISS MISS MISS');
  coverage.moments.outcome();
  await vi.advanceTimersByTimeAsync(2000);
  throwDarts('25');
  expect(score()).toBe('0/0');
  coverage.moments.outcome();
  expect(score()).toBe('0/1');
  frame.undo();
  expect(score()).toBe('0/0');
});

it('ends a leg on its final score, however many balls quick darts have left out', async () => {
  const { coverage, throwDarts } = match({ wktLimit: 1, bestOf: 1 });
  coverage.ground = { speed: 1, bat() {}, deliver() {}, howzat() {}, celebrate() {}, lineUp() {} };
  throwDarts('T20 MISS MISS BULL T20 T20 T20');
  // With no outcome from the ground, a ball's news is told only after 5000 ms, so the leg's end
  // comes late.
  await vi.advanceTimersByTimeAsync(12_000);
  const { state, side } = coverage.board.value ?? {};
  // The side is compared with undefined because seat 0 is a valid side and would count as false.
  expect(state && side !== undefined && scoreOf(state, side)).toBe('140/0');
});

it('shows a batter’s shot to where it belongs', () => {
  const spot = { x: 0, y: 0, z: 0 };
  const hand = { x: 0.4, y: 2.15, z: -16 };
  for (const [runs, reach] of [
    [50, 49],
    [12, 41.5],
  ] as const) {
    // 50 runs are a six and 12 a four. The first ball has the shortest six, 49 from the pitch's
    // centre at z = −8, hence the + 8 below.
    const ball = ballOf({ count: 1, wickets: 0, runs });
    moveBall(spot, ball, hand, CONTACT_S);
    expect(spot.z).toBeCloseTo(-1.35);
    moveBall(spot, ball, hand, ball.outcomeS);
    expect(Math.hypot(spot.x, spot.z + 8)).toBeCloseTo(reach);
  }
});
