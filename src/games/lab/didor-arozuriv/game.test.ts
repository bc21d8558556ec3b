/*
 * Plays whole matches through the bench under fake timers, and checks what players see and what is
 * stored: advice, banners, scores, the clock and the honours. Each test opens its own runner,
 * throws darts by their codes, lets time pass and then reads the state or the hud. Announcements
 * and the house's answer take time, so most checks wait for settle first, while a few stop the
 * time midway on purpose.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import { worth } from './darts';
import game from './game';
import { honoursOf, KEY, ladderOf } from './record';
import type { ChampionState } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const SINGLE = { segment: 20, multiplier: 1 } as const;
const TREBLE = { segment: 20, multiplier: 3 } as const;
/**
 * A whole 301 in six darts: 180 leaves 121, then 60, 57 and 4 take it to 0 on a double. The house
 * has its turn between the two visits.
 */
const WIN = 'T20 T20 T20 T20 T19 D2';

/**
 * The given options are spread last, so they override the defaults. Without a store handed in,
 * each call makes a new one, so matches share a record only where a test passes keep on. The
 * titles gather in order from the first banner.
 */
function opened(options = {}, seats = 1, keep = memoryStore()) {
  const { runner, launch, throwDarts, now } = bench(game, { hostSeed: () => 1, keep });
  const titles: string[] = [];
  runner.display.banner.subscribe((banner) => void (banner && titles.push(banner.title)));
  runner.stage.goFlat();
  launch(seats, { first: 'players', start: 301, ...options });
  return { runner, throwDarts, hud: () => now().hud, titles, keep, settle: () => vi.advanceTimersByTimeAsync(30_000) };
}

it('tells the way out, and when there is none', async () => {
  const { hud, throwDarts, settle } = opened();
  // The hud joins who wants what and the advice with ". ", and the lazy pattern cuts through the
  // first of these, leaving the advice alone.
  const advice = () => hud().aim?.text.replace(/^.*?\. /, '');
  expect(advice()).toBe('Score: treble 20');
  throwDarts('T20 T20');
  expect(advice()).toBe('Score: treble 20');
  // The third dart takes 181 to 121, from a score beyond any checkout to one with a way out: 60 +
  // 25 + 36.
  throwDarts('T20');
  await settle();
  expect(advice()).toBe('Out: T20 25 D18');
});

it('without hints, never sends anybody who can finish to a treble', async () => {
  const { hud, throwDarts, settle } = opened({ hints: 'off' });
  throwDarts('T20 T20 T20');
  await settle();
  expect(hud().aim?.text).toMatch(/\. Finish on a double$/);
});

it('tells one score wherever it stands, while the visit is still cheered', async () => {
  const { hud, throwDarts } = opened();
  await vi.advanceTimersByTimeAsync(5000);
  throwDarts('T20 T20 T20');
  await vi.advanceTimersByTimeAsync(1200);
  const { who, pills, readout } = hud();
  // 301 - 180 = 121 has to stand in the pill and the readout alike, although the events of the
  // visit are still being played.
  expect([who?.name, pills?.[0]?.v, readout?.v]).toEqual(['Name 1 to throw', '121', '121']);
});

it('calls up whoever opens the next leg with the banner that names them', async () => {
  const { runner, hud, throwDarts, settle } = opened({ legs: 3 }, 3);
  await settle();
  // Name 1 leaves 121 and checks out in the second visit. The six misses after that are needed,
  // since the others still throw the round to its end before the leg is decided.
  throwDarts('T20 T20 T20 MISS MISS MISS MISS MISS MISS T20 T19 D2 MISS MISS MISS MISS MISS MISS');
  const said = () => runner.display.banner.value?.sub;
  // Steps of 50 ms stop just after the banner appears, so the hud is read while that banner is up
  // and not after the leg has got going.
  while (!said()?.startsWith('Leg 2')) await vi.advanceTimersByTimeAsync(50);
  expect([said(), hud().who?.name]).toEqual(['Leg 2 · Name 2 to throw first', 'Name 2 to throw']);
});

it('leaves the darts that have won it for the house in the board, until an undo', async () => {
  const { runner, throwDarts, settle } = opened();
  // Misses leave the player on 301, so the match can end only by a checkout of the house.
  while (runner.running) throwDarts('MISS');
  await settle();
  const { house } = runner.state.value as ChampionState;
  expect(worth(runner.view.value?.houseDarts ?? [])).toBe(house.last);
  runner.undo();
  expect(runner.view.value?.houseDarts).toEqual([]);
});

it('never has a computer throw at what would bust', () => {
  const { runner, throwDarts } = opened({}, 2);
  const aimed = () => runner.turn()?.aim;
  // Name 1 goes from 301 to 121, then by S1 and T20 to 60 with one dart left. A treble 20 would
  // reach 0 without a double and bust, so the single is right; it leaves 40 for the double 20
  // below.
  throwDarts('T20 T20 T20 S1 S1 S1 S1 T20');
  expect(aimed()).toEqual({ segment: 20, multiplier: 1 });
  throwDarts('S20 S1 S1 S1');
  expect(aimed()).toEqual({ segment: 20, multiplier: 2 });
});

it('writes a first win into the honours board, and not the second', async () => {
  const first = opened();
  first.throwDarts(WIN);
  await first.settle();
  expect(first.titles).toContain('NEW DIDOR AROZURIV');
  // Place 1 in both lists belongs to the house player that is taken when no option names one.
  expect([honoursOf(first.keep.getJson(KEY)), ladderOf(first.keep.getJson(KEY), 'Name 1')[1]]).toEqual([
    ['', 'Name 1', '', '', ''],
    { w: 1, l: 0 },
  ]);
  // Handing on the first match's store is what makes this a second win; a new store would bring
  // the first-win title again.
  const second = opened({}, 1, first.keep);
  second.throwDarts(WIN);
  await second.settle();
  expect(second.titles).toContain('MATCH WON');
  expect(second.titles).not.toContain('NEW DIDOR AROZURIV');
});

it('leaves the honours board to people', async () => {
  const keep = memoryStore();
  keep.setJson(KEY, { honours: ['', 'Ann'] });
  const { runner, throwDarts, titles, settle } = opened({}, 0, keep);
  // The match was opened with no seats, so the computer is the only player, and its win must leave
  // the stored name alone.
  runner.takeRoster([{ name: 'CPU', cpu: 'pro' }], { autostart: true, first: 'players', start: 301 });
  throwDarts(WIN);
  await settle();
  expect([honoursOf(keep.getJson(KEY))[1], titles.at(-1)]).toEqual(['Ann', 'MATCH WON']);
});

it('counts a match once that is undone and finished again', async () => {
  const { runner, throwDarts, keep, titles, settle } = opened();
  throwDarts(WIN);
  await settle();
  runner.undo();
  // Emptied in place, because the banner subscription goes on pushing into this same array.
  titles.length = 0;
  // The undo took back only the last dart, so the double 2 wins again. The ladder must still say
  // one win, not two.
  throwDarts('D2');
  await settle();
  expect(ladderOf(keep.getJson(KEY), 'Name 1')[1]).toEqual({ w: 1, l: 0 });
  expect(titles).toContain('NEW DIDOR AROZURIV');
});

it('gives every dart thirty seconds, then throws the rest away', async () => {
  const { runner, throwDarts, hud, settle } = opened({ clock: 30 });
  await vi.advanceTimersByTimeAsync(5000);
  throwDarts('T20');
  // 29 seconds after the first dart its successor still has time, as the limit starts anew with
  // each dart. When it runs out, the other two count as misses: three darts, 60 points.
  await vi.advanceTimersByTimeAsync(29_000);
  expect([hud().tiles?.at(-1)?.k, runner.state.value?.players[0]?.darts]).toEqual(['Clock', 1]);
  await settle();
  expect(runner.state.value?.players[0]).toMatchObject({ darts: 3, last: 60 });
});

it('takes the reading of a doubtful dart that is worth most and does not bust', async () => {
  const { runner, throwDarts, settle } = opened();
  const best = () => runner.best([TREBLE, SINGLE]);
  expect(best()).toBe(0);
  throwDarts('T20 T20 T20 T20 S15 S1');
  await settle();
  const state = runner.state.value as ChampionState;
  // 121 less 76 leaves 45, where a treble 20 busts, so the single at index 1 is taken. In the bull
  // phase the remaining score no longer matters and BULL outranks 25.
  expect([state.players[0]?.rem, best()]).toEqual([45, 1]);
  expect(game.best(darts('S7 25 BULL'), { ...state, phase: 'bull' })).toBe(2);
});
