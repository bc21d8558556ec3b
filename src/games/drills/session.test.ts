/*
 * Tests a drill session through its public actions, from the first dart to what lands in storage.
 * `open` builds a session on a memory store and adds helpers that play a script of shots, so a
 * test reads as a short game. Time is faked throughout, because a finished go is recorded only
 * after a wait of 700 ms and the entries carry exact times. The tests cover the messages to the
 * host, undo, the end of a go, the stored records and the banners.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { dart } from '../../../tests/kit/darts';
import { WEEK_MS } from '../../common/calendar';
import { range } from '../../common/numbers';
import { readBests, readPracticeLog } from '../../common/practice-store';
import { guardedStore, memoryStore, type Store } from '../../common/storage';
import { bannersOf } from './effects';
import type { DrillKey } from './rules';
import { createSession } from './session';
import type { DrillSettings } from './settings';

const START = 1_000_000_000_000;
/**
 * D20 down to D1, each in a visit of its own, then 25 and BULL in the last visit. `21 - n`
 * reverses the range, so n = 1 gives D20.
 */
const DOWN_TO_THE_BULL = `${range(1, 20)
  .map((n) => `D${21 - n} >`)
  .join(' ')} 25 BULL`;
/**
 * Each visit is three misses, which ends it without a ">". The outer spaces let it be joined to
 * other shots, and `play` drops the empty words they cause.
 */
const blank = (visits: number) => ' MISS MISS MISS '.repeat(visits);

/**
 * Settings must be in the store before the session is created from it. `posted` collects the
 * message types without their "plix:" prefix.
 */
function open(game: DrillKey, settings?: Partial<DrillSettings>, store: Store = memoryStore()) {
  if (settings) store.setJson('plix-practice-opts', settings);
  const posted: string[] = [];
  const session = createSession(game, ({ type }) => posted.push(type.slice('plix:'.length)), store);
  /** Shot labels, and ">" for Next visit. */
  const play = (script: string) => {
    for (const word of script.split(' ').filter(Boolean)) word === '>' ? session.nextVisit() : session.dart(dart(word));
  };
  // Plays a go to its end, waits until it is recorded and starts the next. The entry is read
  // before the restart, and is undefined if the script did not finish the go.
  const playOut = (script: string) => {
    play(script);
    vi.advanceTimersByTime(700);
    const entry = session.recorded.value?.entry;
    session.restart();
    return entry;
  };
  return { ...session, store, posted, play, playOut, log: () => readPracticeLog(store) };
}

// The faked clock also drives `Date`, so each test starts at `START` and can name exact times.
beforeEach(() => void vi.useFakeTimers({ now: START }));
afterEach(() => void vi.useRealTimers());

describe('what the host is told', () => {
  it('hears of each dart, each visit’s end and what is undone of them, and of nothing refused', () => {
    const go = open('bobs27');
    go.undo();
    // The first undo and the first ">" have nothing to act on and post nothing. Then D1 gives
    // 'dart', the second ">" gives 'visit-end', and the undo takes back that ending alone, so a
    // further undo is needed for the dart.
    go.play('> D1 >');
    go.undo();
    expect(go.posted).toEqual(['dart', 'visit-end', 'visit-open']);
    go.undo();
    expect([go.posted.at(-1), go.state.value.darts]).toEqual(['undo', 0]);
  });

  // The three scripts leave an open visit with a dart, a visit already closed, and a finished go.
  // Only the first still owes the host a 'visit-end'.
  it.each(['restart', 'choose', 'leave'] as const)('%s ends a visit that holds darts, and no other', (drop) => {
    const dropAfter = (script: string) => {
      const go = open('lockdown');
      go.play(script);
      // Emptied in place, as the session keeps pushing to this same array. What remains is the
      // effect of the last action.
      go.posted.length = 0;
      go[drop]({ ldPer: 6 });
      return go.posted;
    };
    expect([dropAfter('D20'), dropAfter('D20 >'), dropAfter(DOWN_TO_THE_BULL)]).toEqual([['visit-end'], [], []]);
  });
});

it('lacks each undone dart until another has counted for it, but none in the next go', () => {
  const go = open('climb');
  // The first undo only reopens the visit, so nothing is lacking yet. The next two take back S20
  // and S5, S1 makes up for one of them, and the restart clears the rest.
  const lacking = [() => go.play('S5 S20 >'), go.undo, go.undo, go.undo, () => go.play('S1'), go.restart].map((act) => {
    act();
    return go.missing.value;
  });
  expect(lacking).toEqual([0, 0, 1, 2, 1, 0]);
});

describe('the end of a go', () => {
  it('waits 700 ms, in which undo brings the go back and a new end waits afresh', () => {
    const go = open('bobs27');
    // Five blank visits end this drill, which starts the wait. The undo at 699 ms must stop it:
    // the log is still empty after another 699 ms, and is filled 1 ms later by the second end.
    go.play(blank(5));
    vi.advanceTimersByTime(699);
    go.undo();
    go.play('MISS');
    vi.advanceTimersByTime(699);
    expect(go.log()).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(go.log()).toHaveLength(1);
  });

  it('is final once recorded: undo fails, and the clock cannot end it twice', () => {
    const go = open('bullrun');
    go.play('BULL >');
    // The five minutes run out, and the tick ends the go. The entry has 300 seconds although it is
    // stamped 700 ms later, so the wait is not counted as play. The later tick and `leave` must
    // not add a second entry.
    vi.advanceTimersByTime(300_000);
    go.tick();
    vi.advanceTimersByTime(700);
    expect(go.undo).toThrow();
    go.tick();
    vi.advanceTimersByTime(700);
    go.leave();
    expect(go.log()).toEqual([
      { game: 'bullrun', darts: 1, at: START + 300_700, result: 50, pb: true, secs: 300, text: 'Streak 50' },
    ]);
  });

  // Leaving saves the finished go at once, while restarting drops it. The count is checked again
  // after 700 ms to show that no timer is left to record it late.
  it.each([
    ['leave', 1],
    ['restart', 0],
  ] as const)('%s during the wait records %i', (action, entries) => {
    const go = open('bobs27');
    go.play(blank(5));
    go[action]();
    expect(go.log()).toHaveLength(entries);
    vi.advanceTimersByTime(700);
    expect(go.log()).toHaveLength(entries);
  });

  it('never undoes into an earlier go', () => {
    const go = open('bobs27');
    go.play('D1');
    go.restart();
    go.undo();
    expect(go.state.value.darts).toBe(0);
    expect(go.posted).not.toContain('undo');
  });
});

describe('recording', () => {
  // Each row has the drill, its changed settings, a script that finishes it, the expected storage
  // key and some fields of the entry. Ten visits of a single S20 give `darts` 10 and `avg` 20, so
  // the average is per visit and darts not thrown are left out. In Target 99 they do count, so 33
  // such visits use up 99 darts.
  it.each<[DrillKey, Partial<DrillSettings>, string, string, object]>([
    ['lockdown', {}, DOWN_TO_THE_BULL, 'lockdown-3-1', { pct: 95 }],
    ['lockdown', { ldLock: 2 }, DOWN_TO_THE_BULL, 'lockdown', { pct: 95 }],
    ['highscore', {}, 'S20 > '.repeat(10), 'highscore', { avg: 20, darts: 10 }],
    ['highscore', { hsDarts: 15 }, 'S20 > '.repeat(5), 'highscore-15', { avg: 20 }],
    ['target99', {}, 'S20 > '.repeat(33), 'target99', {}],
    ['target99', { t9Num: 25, t9Darts: 33, t9Mode: 'doubles' }, 'BULL > '.repeat(11), 'target99-25-33-doubles', {}],
    ['assessment', {}, `S5 > ${blank(43)}`, 'assessment', { parts: [0.5, 0, 0, 0] }],
  ])('keeps a %s at %o under its own key', (game, settings, script, key, extras) => {
    const go = open(game, settings);
    const entry = go.playOut(script);
    expect([...readBests(go.store).keys()]).toEqual([key]);
    expect(entry).toMatchObject(extras);
    // The entry names its key only where that differs from the drill's own name.
    expect(entry?.key).toBe(key === game ? undefined : key);
  });

  it('sets a best only when it is beaten, in the drill’s own direction, and never at 0', () => {
    const run = open('bullrun', { bullEnd: 'off' });
    // The streaks are 0, 50, 50, 25 and 75. The first is no best because it is 0, and the third
    // only equals the second go's 50.
    const streaks = ['', 'BULL >', 'BULL >', '25 >', 'BULL 25 >'].map((hits) => run.playOut(`${hits} MISS >`)?.pb);
    expect(streaks).toEqual([false, true, false, false, true]);
    // The total counts darts over all five goes, misses included: 1 + 2 + 2 + 2 + 3 = 10.
    expect(run.store.getJson('plix-practice-total')).toBe(10);
    const lock = open('lockdown');
    // Lockdown is better with fewer darts, so one blank visit sets the best, two fall short of it
    // and none beats it.
    expect([1, 2, 0].map((blanks) => lock.playOut(blank(blanks) + DOWN_TO_THE_BULL)?.pb)).toEqual([true, false, true]);
  });

  it('counts one Level Test a week, decided at its start, even when it lowers the level', () => {
    const go = open('leveltest');
    // 10 + 20 + 30, plus 100 for hitting single, double and treble, makes the 160.
    go.playOut(`S10 D10 T10 ${blank(18)}`);
    const first = { level: 2, score: 160, counted: START + 700 };
    expect(go.store.getJson('plix-skill')).toEqual(first);
    vi.advanceTimersByTime(WEEK_MS - 1);
    // This go starts 1 ms before the week is up, so it stays a practice go although it is played
    // after that. It may set a best, but the stored level must not move.
    go.restart();
    vi.advanceTimersByTime(1);
    expect(go.playOut(`S10 D10 T10 T11 > ${blank(17)}`)?.pb).toBe(true);
    expect(go.store.getJson('plix-skill')).toEqual(first);
    // The restart inside the last `playOut` came after the week, so this go counts, and its score
    // of 0 brings the level down from 2 to 1.
    go.playOut(blank(19));
    expect(go.store.getJson('plix-skill')).toEqual({ level: 1, score: 0, counted: Date.now() });
  });

  it('goes on to the next key when a write is refused', () => {
    const written: string[] = [];
    // Each write throws, yet the go must still give its entry, and all four keys must be tried in
    // this order.
    const full = guardedStore(() => ({
      getItem: () => null,
      removeItem() {},
      setItem(key) {
        written.push(key);
        throw new Error('Quota exceeded');
      },
    }));
    expect(open('leveltest', undefined, full).playOut(`S10 > ${blank(18)}`)?.result).toBe(10);
    expect(written).toEqual(['plix-practice-pb', 'plix-practice-log', 'plix-practice-total', 'plix-skill']);
  });
});

// Choosing the bull while in trebles mode changes the mode to 'all', both in the store and in the
// new state. The unrelated `start` must survive the write.
it('stores a setting beside the others, and never trebles on the bull', () => {
  const go = open('target99', { t9Mode: 'trebles', start: 61 });
  go.choose({ t9Num: 25 });
  expect(go.store.getJson('plix-practice-opts')).toMatchObject({ t9Num: 25, t9Mode: 'all', start: 61 });
  expect(go.state.value).toMatchObject({ num: 25, mode: 'all' });
});

// T20 T11 D14 is 60 + 33 + 28 = 121 in one visit and is banked; the row after it also reaches 121,
// but with a fourth dart, and raises nothing. In Bull Run the second blank visit costs a life,
// while the third raises no banner. The Level Test row raises two at once, as its T15 completes
// the set and ends the part.
it.each<[DrillKey, Partial<DrillSettings>, string, string[]]>([
  ['lockdown', { ldLock: 2 }, 'D20 D20 >', ['LOCKED: Safe point D20']],
  ['lockdown', { ldLock: 1 }, 'D20 D20 >', []],
  ['climb', {}, 'T20 T11 D14', ['BANKED 121: Finished in 3 darts']],
  ['climb', {}, 'T20 S1 S20 D20', []],
  ['bullrun', { bullEnd: 'lives' }, blank(2), ['LIFE LOST: 1 life left · streak back to 0']],
  ['bullrun', { bullEnd: 'lives' }, blank(3), []],
  ['bullrun', {}, 'BULL '.repeat(6), ['300 CLUB: Streak 300+']],
  [
    'leveltest',
    {},
    `${blank(5)} S15 D15 T15`,
    ['TRIPLE CROWN: +100 on the 15s', 'PART 2: Doubles round: one dart each'],
  ],
  ['assessment', {}, blank(20), ['ROUND 3: Finishes: three visits at each']],
])('raises the banners of %s at %o', (game, settings, script, banners) => {
  const go = open(game, settings);
  go.play(script);
  // Only what the script's last step caused is seen here, as the banners are read once from the
  // final state.
  expect(bannersOf(go.state.value).map((text) => text.join(': '))).toEqual(banners);
});
