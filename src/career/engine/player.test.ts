/*
 * Checks the player's side of the career: where it starts, how form moves Assist, which drill is
 * advised, what coins buy, and how saves are named, upgraded and refused. Small functions are
 * tried with tables of inputs placed on and around their limits. The rest goes through the shared
 * test engine, whose world and words supply the ids expected here.
 */
import { expect, test } from 'vitest';
import { memoryStore } from '../../common/storage';
import { saveKeyOf } from '../save-key';
import type { CareerState, MatchRecord } from '../state';
import { suggestTier } from './create';
import { assistShift, drillFor, form } from './player';
import { migrate, read } from './save';
import { popStory } from './story';
import { engine } from './test-kit';

/**
 * Builds only the fields that `form` reads. A null stands for a walkover, which has no average.
 */
const played = (...averages: (number | null)[]) =>
  averages.map((avg) => ({ avg: avg === null ? null : [avg, 50], wo: avg === null })) as MatchRecord[];

// The values sit on both sides of each limit, since 45 and 60 already belong to the higher stage
// while 75 doesn't.
test.each([
  [null, 0],
  [0, 0],
  [44.9, 0],
  [45, 1],
  [59.9, 1],
  [60, 2],
  [75, 2],
  [75.1, 3],
])('an average of %s should start at stage %d', (average, tier) => {
  expect(suggestTier(average)).toBe(tier);
});

// One counted match is too few, so the starting 52 stays; nulls and zeros don't count. In the last
// row only the latest five are used: 310.2 / 5 = 62.04, rounded to 62, and the 10 drops out.
test.each([
  [[60], 52],
  [[60, null, 0], 52],
  [[60, null, 70], 65],
  [[10, 60, 61, 62, 63, 64.2], 62],
])('after matches of %o the form is %d', (averages, expected) => {
  expect(form({ matches: played(...averages), realAvg: 52 })).toBe(expected);
});

// Covers the cap of 5 both ways, a gap too small to matter, and no form at all. `Math.round` takes
// halves upwards, so -4.5 becomes -4 but 4.5 becomes 5.
test.each([
  [80, 0, 5],
  [50, 1, 0],
  [45, 2, -5],
  [61.5, 2, -4],
  [88.5, 2, 5],
  [null, 2, 0],
])('a form of %s at stage %d moves the opponents by %d', (realAvg, stage, shift) => {
  expect(assistShift({ assist: true, matches: [], realAvg }, stage)).toBe(shift);
  expect(assistShift({ assist: false, matches: [], realAvg }, stage)).toBe(0);
});

// A win or a walkover gets no advice. 1 of 8 is 0.125, under the quarter that counts as poor. An
// average of 50 is below 60 - 8, but 52 isn't, so that row falls through to the last advice.
test.each([
  [{ won: true }, undefined],
  [{ wo: true }, undefined],
  [{ dblAtt: 8, coHits: 1 }, 'You hit 1 of 8 darts at doubles.'],
  [{ dblAtt: 4, avg: [50, 60] }, 'Your scoring (50.0 avg) was well under this stage’s 60.'],
  [{ dblAtt: 4, avg: [52, 60] }, 'You had chances to finish and didn’t take them.'],
])('after %o the advice is %s', (match, why) => {
  const lost = { won: false, wo: false, avg: [60, 60], stageAvg: 60, dblAtt: 0, coHits: 0, ...match } as MatchRecord;
  expect(drillFor(lost)?.why).toBe(why);
});

test('a new career is named, placed and introduced', () => {
  const long = 'A'.repeat(30);
  const state = engine.create({ name: long, nick: ' Ace ', startTier: 7, realAvg: 41.26, player_id: 42 }, 36);
  // 36 in base 36 is “10”, hence the id. Tier 7 is brought down to 3, 41.26 is rounded to 41.3,
  // and the nickname loses its spaces.
  expect(state).toMatchObject({ id: 'c10', startTier: 3, realAvg: 41.3, me: { name: 'A'.repeat(24), nick: 'Ace' } });
  expect(engine.create({ startTier: -1, name: '' }, 0)).toMatchObject({ startTier: 0, me: { name: 'Player' } });
  expect(state.story.map((card) => (card.type === 'rival' ? card.id : card.type))).toEqual([
    'stage',
    'r-kai',
    'r-roxy',
  ]);
  expect(popStory(state)?.type).toBe('stage');
});

test('a surprise in a rival’s story is told first', () => {
  const { story } = engine.create({ startTier: 1 }, 0);
  expect(story.map((card) => (card.type === 'rival' ? card.id : card.type))).toEqual(['stage', 'r-roxy', 'r-brenda']);
});

test('coins buy looks, and an owned one costs nothing', () => {
  const state = engine.create({}, 0);
  expect(engine.buy(state, 'frame', 'lead')).toEqual({ ok: false, why: 'unknown' });
  expect(engine.buy(state, 'frame', 'gold')).toEqual({ ok: false, why: 'coins' });
  engine.choose(state, 'sponsor', 'kettle');
  // An unknown sponsor must neither replace the first nor pay out again.
  engine.choose(state, 'sponsor', 'nobody');
  expect(state).toMatchObject({ coins: 250, earned: 250, sponsor: { id: 'kettle' } });
  // Set directly, so `earned` stays at 250: it follows what was credited, not what is in the
  // purse.
  state.coins = 900;
  expect(engine.buy(state, 'frame', 'gold')).toEqual({ ok: true });
  expect(engine.buy(state, 'frame', 'plain')).toEqual({ ok: true, equipped: true });
  engine.choose(state, 'walkon', 'disco');
  expect(state).toMatchObject({ coins: 0, earned: 250, me: { frame: 'plain', walkon: 'disco' } });
});

// The id wins over the name, and names are trimmed and put in lower case. A blank name shares the
// guest's key.
test.each([
  [{ player_id: 42, name: 'Jory' }, 'plix-career:42'],
  [{ name: ' Jory ' }, 'plix-career:jory'],
  [{ name: ' ' }, 'plix-career:guest'],
  [undefined, 'plix-career:guest'],
])('the career of %o is kept under %s', (profile, saveKey) => {
  expect(saveKeyOf(profile)).toBe(saveKey);
});

test('a save is upgraded step by step, and one that this build can’t read is none', () => {
  // Upgrades are keyed by the version they start from. This one leaves `v` alone, so the 2
  // expected below has to come from `migrate`.
  const upgrades = { 1: (save: object) => ({ ...save, two: true }) };
  expect(migrate({ v: 1 }, upgrades, 2)).toEqual({ v: 2, two: true });
  for (const save of [null, [], {}, { v: 0 }, { v: 2 }, { v: 'x' }]) expect(migrate(save)).toBeNull();
});

test('a damaged save counts as no career', () => {
  const store = memoryStore();
  const whole = engine.create({ mode: 'real' }, 0);
  const saved = (state: unknown) => {
    store.setJson('career', state);
    return read(store, 'career');
  };
  const run = whole.run as CareerState['run'] & { rounds: unknown };
  expect(saved(whole)).toEqual(whole);
  // Each entry spoils one part of a save that is otherwise whole. `undefined` vanishes in JSON, so
  // the first is a save with no run, and the last contradicts its own real mode.
  const damage: object[] = [
    { run: undefined },
    { run: { ...run, field: run.field.slice(1) } },
    { run: { ...run, rounds: [[0, 1]] } },
    { run: { ...run, kind: 'tour' } },
    { matches: {} },
    { me: null },
    { coins: '5' },
    { real: null },
  ];
  for (const part of damage) expect(saved({ ...whole, ...part }), JSON.stringify(part).slice(0, 60)).toBeNull();
  expect(saved({ v: 1 })).toBeNull();
  // Text cut off in the middle must read as no career, not throw.
  store.set('career', '{"v":1,');
  expect(read(store, 'career')).toBeNull();
});
