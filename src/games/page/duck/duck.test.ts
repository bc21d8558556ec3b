/*
 * Tests the duck hunt from throw to leaderboard. Most cases start a whole game on the test bench
 * through `hunt`, throw darts, move the fake clock by the length of a pause, and compare state,
 * banners and messages. `state()` is what the game has counted and `frame.screen` what is being
 * shown, which can lag behind it. The `Flock` cases step the animation by hand, and the `TopTen`
 * case needs no game, just a store in memory.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../frame/test-bench';
import { Flock } from './flock';
import { duck } from './game';
import { PAGE } from './page';
import type { State } from './state';
import { TopTen } from './top-ten';

/** Ann and Bob, with Ann's first ducks in the air. */
function hunt(seed = 0) {
  // A seed other than 0 stands for an online game, which has its ducks up without the wait of 1900
  // ms.
  const run = bench(PAGE, duck, { options: { autostart: true }, seed });
  vi.advanceTimersByTime(60);
  if (!seed) vi.advanceTimersByTime(1900);
  const flying = () => run.state().wave.filter(({ st }) => st === 'fly');
  /** A dart at the first duck in the air, once one is. */
  const shoot = (bed = 'S') => {
    // Between turns the clock moves on first; the number of the duck is read after that, so it
    // belongs to the new wave.
    if (!run.frame.turn()) vi.advanceTimersByTime(1800);
    run.throwDarts(bed === '25' || bed === 'BULLSEYE' ? bed : `${bed}${flying()[0]?.num}`);
  };
  const miss = (darts: number) => {
    for (let thrown = 0; thrown < darts; thrown++) run.throwDarts('MISS');
  };
  const player = (seat = 0) => run.state().players[seat];
  return { ...run, flying, shoot, miss, player };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// A hit in a row is worth ×1, ×1.5, then ×2. So the third double scores 200 × 2 = 400, the
// bullseye as second dart 500 × 1.5 = 750, and the closing treble 300 × 2 = 600.
it.each([
  [
    ['S', 'S', 'S'],
    [100, 150, 200],
  ],
  [
    ['S', 'S', 'D'],
    [100, 150, 400],
  ],
  [
    ['25', 'BULLSEYE', 'T'],
    [250, 750, 600],
  ],
])('three hits in a row by %j score %j and earn another go', (beds, points) => {
  const { state, shoot, player, banners } = hunt();
  let score = 0;
  for (const [dart, bed] of beds.entries()) {
    shoot(bed);
    score += points[dart] ?? 0;
    expect(player()?.score).toBe(score);
  }
  vi.advanceTimersByTime(2900);
  expect([state().cur, state().visitNo, state().darts, banners.at(-1)]).toEqual([
    0,
    1,
    3,
    '3 IN A ROW! | Another 3 darts',
  ]);
  // The higher speed is checked after this further pause, when the next go has begun.
  vi.advanceTimersByTime(1700);
  expect(state().speed).toBeCloseTo(1.12);
});

it('never multiplies by more than three', () => {
  const { shoot, player } = hunt();
  // The factor grows by 0.5 a hit and stays at 3 from the fifth on; the sum is 1600.
  const scores = [100, 150, 200, 250, 300, 300, 300];
  for (const [hit] of scores.entries()) {
    // Every three hits earn a new go, and its ducks come after both pauses. The first go is
    // already open, so hit 0 doesn't wait.
    if (hit && hit % 3 === 0) vi.advanceTimersByTime(2900 + 1700);
    shoot();
  }
  expect(player()).toMatchObject({ score: scores.reduce((a, b) => a + b), hits: 7, streak: 7, best: 7 });
});

it('never flies more ducks than there are darts left, nor two with one number', () => {
  for (let game = 0; game < 40; game++) {
    const { frame, state, shoot, miss } = hunt();
    let waves = 0;
    while (state().phase === 'play') {
      const numbers = state().wave.map(({ num }) => num);
      // Counted when a wave is first seen. Later a miss may leave three ducks for two darts, which
      // is allowed.
      if (waves++ < state().waveNo) expect(numbers.length).toBeLessThanOrEqual(state().darts);
      waves = state().waveNo;
      expect(new Set(numbers).size).toBe(numbers.length);
      // One hit and two misses a visit: there is never a third hit in a row, so turns pass and the
      // game ends.
      if (state().darts === 3) shoot();
      else miss(1);
      vi.advanceTimersByTime(frame.turn() ? 0 : 4800);
    }
  }
});

it('lets the ducks escape only with the last dart, and the turn pass', () => {
  const { frame, flying, shoot, miss, player, banners, heard } = hunt();
  const shown = () => frame.screen.value;
  shoot();
  vi.advanceTimersByTime(1800);
  miss(1);
  expect([flying().length > 0, player()?.streak, banners.at(-1)]).toEqual([true, 0, 'MISS | MISS']);
  miss(1);
  expect([shown().wave.at(-1)?.st, heard('plix:visit-end').length]).toEqual(['gone', 1]);
  // The turn is already the next player's while the screen still shows the ducks leaving.
  expect(frame.turn()).toMatchObject({ seat: 1, showing: true });
  vi.advanceTimersByTime(600);
  expect(banners.at(-1)).toMatch(/FLEW AWAY \| Streak lost$/);
  vi.advanceTimersByTime(2300);
  expect([shown().cur, banners.at(-1)]).toEqual([1, 'BOB | Round 1 of 3 · 3 darts · hit all 3 to carry on']);
  // One millisecond short of the pause, then the last one, to pin the moment at which the ducks
  // appear.
  vi.advanceTimersByTime(1899);
  expect(shown().wave).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(shown().wave).not.toEqual([]);
});

it('loses no dart that comes before the next ducks do', () => {
  const { frame, state, shoot, throwDarts, heard } = hunt();
  const seats = () => heard('plix:dart').map((message) => 'seat' in message && message.seat);
  // Starts anew until a single duck is up, so that one hit empties the wave and the next is still
  // to come.
  while (state().wave.length > 1) frame.start();
  vi.advanceTimersByTime(1900);
  shoot();
  expect([frame.turn()?.seat, frame.screen.value.waveNo]).toEqual([0, 1]);
  throwDarts('MISS MISS MISS');
  // The hit and two misses end the first visit; the third miss counts for the other player.
  // Messages count seats from 1, the state from 0.
  expect([state().cur, state().darts, seats()]).toEqual([1, 2, [1, 1, 1, 2]]);
});

it('plays three rounds to a record in which equals share a place', () => {
  const { state, miss, heard } = hunt();
  // Two players with three rounds each make six goes. Without a hit both end on 0 and share first
  // place.
  for (let go = 0; go < 6; go++) {
    miss(3);
    vi.advanceTimersByTime(2900 + 1900);
  }
  expect(state()).toMatchObject({ phase: 'over', round: 3 });
  const players = ['Ann', 'Bob'].map((name) => ({ name, placed: 1, score: 0 }));
  expect(heard('plix:record')).toMatchObject([{ record: { game_key: 'duck', players } }]);
});

it('online, flies the same ducks again after an undo, and waits for nothing', () => {
  const { frame, state, shoot, banners } = hunt(7);
  const first = state().wave;
  while (state().waveNo < 3) shoot();
  const { wave } = state();
  frame.undo();
  expect(banners.at(-1)).toBe('UNDONE | Throw that dart again');
  // After the undo the same duck is in the air, so the same dart is thrown and must lead to the
  // same wave.
  shoot();
  expect(state().wave).toEqual(wave);
  expect(hunt(7).state().wave).toEqual(first);
});

it('tells when the ducks are up, for a computer that would shoot them in the reeds', () => {
  const { frame } = hunt();
  const flock = new Flock();
  frame.screen.subscribe((shown) => flock.show(shown));
  let seconds = 0;
  for (; flock.rising; seconds += 0.05) flock.step(0.05);
  expect(seconds).toBeGreaterThan(0.4);
});

it('flies one duck for each number, though one with that number is still on its way out', () => {
  const { state } = hunt();
  const flock = new Flock();
  // Feeds hand-made waves into a real state, since a game would leave to chance which numbers
  // repeat.
  const wave = (waveNo: number, ...ducks: State['wave']) => flock.show({ ...state(), waveNo, wave: ducks });
  wave(8, { num: 6, st: 'fly' });
  wave(8, { num: 6, st: 'gone' });
  wave(9, { num: 6, st: 'fly' });
  expect(flock.flyers.map(({ fleeing }) => fleeing)).toEqual([true, false]);
  // Two flyers have the number 6 now. The shot must go to the new one, not to the one that is
  // fleeing.
  wave(9, { num: 6, st: 'hit' });
  expect(flock.flyers.map(({ shotS }) => shotS)).toEqual([null, 0]);
});

it('has ducks carry the best score at the end, until the next game', () => {
  const { frame, state, shoot, throwDarts } = hunt();
  const flock = new Flock();
  frame.screen.subscribe((shown) => flock.show(shown));
  shoot('T');
  while (state().phase !== 'over') {
    if (frame.turn()) throwDarts('MISS');
    vi.advanceTimersByTime(5000);
  }
  // Ten seconds of animation, enough for the ducks to take their places.
  for (let frames = 0; frames < 200; frames++) flock.step(0.05);
  const inReadingOrder = [...flock.flyers].sort((a, b) => a.x - b.x);
  // The only hit was a treble for 300, and three ducks carry its digits from left to right.
  expect(inReadingOrder.map(({ num }) => num)).toEqual([3, 0, 0]);
  frame.start();
  expect([flock.flyers, flock.dog]).toEqual([[], null]);
});

it('keeps the ten best scores, whatever it finds stored', () => {
  const store = memoryStore();
  const player = (name: string, score: number) => ({ name, score, hits: 1, ducks: 1, streak: 0, best: 1 });
  // No list, an object instead of a list, and a list in which one entry alone is complete.
  for (const stored of [null, {}, [null, { name: 'Cy' }, { name: 'Di', score: 500, hits: 2, at: 1 }]]) {
    store.setJson('vizo-zezuz-leaderboard', stored);
    expect(new TopTen(store).entries.value.map(({ name }) => name)).toEqual(stored && 'length' in stored ? ['Di'] : []);
  }
  new TopTen(store).add([player('Ann', 500), player('Bob', 0), player('Eve', 900)]);
  const scores = () => new TopTen(store).entries.value.map(({ name, score }) => `${name} ${score}`);
  // Read through a new `TopTen`, which proves that the scores were stored. A score of 0 is left
  // out, and of two equals the older entry stays ahead.
  expect(scores()).toEqual(['Eve 900', 'Di 500', 'Ann 500']);
  // Nine scores from 600 to 608 join the three before: with 900 they fill the ten places, and both
  // 500s drop out.
  new TopTen(store).add(Array.from({ length: 9 }, (_, place) => player('Pro', 600 + place)));
  expect([scores().length, scores().at(-1)]).toEqual([10, 'Pro 600']);
});
