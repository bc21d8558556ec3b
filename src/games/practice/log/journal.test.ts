/*
 * Checks that the log survives whatever happens between writes. Changes are recorded to a small
 * journal under its own key and later folded into the stored log; opening a new `Journal` on the
 * same store stands for reloading the page. The cases cover dying pages, full storage, several
 * windows and damaged data. Time is faked, so the fold happens only when a test advances the clock
 * or calls `fold` itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { memoryStore, type Store } from '../../../common/storage';
import { dartFor, fullLog, logOf, NOON } from '../test-darts';
import { JOURNAL_KEY, Journal, LOG_KEY } from './journal';
import { entryFor } from './log';

beforeEach(() => void vi.useFakeTimers({ now: NOON }));
afterEach(() => void vi.useRealTimers());

function throwDart(journal: Journal, label = 'T20'): void {
  journal.record({ type: 'dart', dart: entryFor(journal.log, dartFor(label), Date.now()), raw: { fieldHit: 20 } });
}

/**
 * Records one of each kind of change, so that a replay has to handle them all. The take-back
 * removes S1, leaving T20 and S5, and the claim points at the event recorded just before it.
 */
function play(store: Store): Journal {
  const journal = new Journal(store);
  journal.record({ type: 'choice', choices: { aim: 'D16', c3: true } });
  for (const label of ['T20', 'S5', 'S1']) throwDart(journal, label);
  journal.record({ type: 'take-back' }, { type: 'event', event: { t: NOON, k: 'noread' } });
  journal.record({ type: 'claim', index: journal.log.ev.length - 1 });
  journal.record({ type: 'reading', reading: { t: NOON, h: '66 scored', tries: ['Again'] } });
  return journal;
}

test('a dart writes little however long the log, and a page that dies loses nothing', () => {
  const store = memoryStore();
  store.setJson(LOG_KEY, fullLog(NOON, 1000));
  const write = vi.spyOn(store, 'setJson');
  const { log } = play(store);
  // The spy sees writes to both keys, so a single write of the whole log of 1000 darts would break
  // the limit.
  expect(Math.max(...write.mock.calls.map(([, value]) => JSON.stringify(value).length))).toBeLessThan(2000);
  expect(JSON.stringify(new Journal(store).log)).toBe(JSON.stringify(log));
});

test('the journal is folded into the log once the player rests', () => {
  const store = memoryStore();
  const { log } = play(store);
  // Nothing is folded after 19 s of rest; the twentieth second writes the log and removes the
  // journal.
  vi.advanceTimersByTime(19_000);
  expect(store.get(LOG_KEY)).toBeNull();
  vi.advanceTimersByTime(1000);
  expect([store.getJson(LOG_KEY), store.get(JOURNAL_KEY)]).toEqual([log, null]);
});

test('the journal stays small for a player who never rests', () => {
  const store = memoryStore();
  const journal = new Journal(store);
  for (let dart = 1; dart <= 600; dart++) {
    throwDart(journal);
    expect(store.get(JOURNAL_KEY)?.length).toBeLessThan(10_000);
    // Pauses of 2, 2 and 6 s never reach the 20 s rest, so something other than resting has to
    // keep the journal short.
    vi.advanceTimersByTime(dart % 3 ? 2000 : 6000);
  }
});

// In the first case the log already holds the changes that are still in the journal, and they must
// not be applied twice. In the second the log was not written, so the journal has to stay.
test.each<[string, (store: Store) => Partial<Store>]>([
  ['dies before the journal is removed', () => ({ remove() {} })],
  ['finds storage full', (store) => ({ setJson: (key, value) => key !== LOG_KEY && store.setJson(key, value) })],
])('a fold that %s neither loses nor doubles a dart', (_, broken) => {
  const store = memoryStore();
  const journal = play({ ...store, ...broken(store) });
  journal.fold();
  expect(new Journal(store).log).toEqual(journal.log);
});

test('a window left open adds its dart to what another has thrown since, also when there was no room to write', () => {
  const disk = memoryStore();
  const room = { left: true };
  const windows: Journal[] = [];
  const open = () => {
    const tell = (key: string) => {
      // Only the other windows are told, as with the browser's `storage` event, which does not
      // fire in the window that made the change.
      for (const journal of windows) if (journal !== own) journal.follow(key);
    };
    const own: Journal = new Journal({
      ...disk,
      setJson(key, value) {
        if (!room.left || !disk.setJson(key, value)) return false;
        tell(key);
        return true;
      },
      remove(key) {
        disk.remove(key);
        tell(key);
      },
    });
    windows.push(own);
    return own;
  };
  const [old, busy] = [open(), open()];
  throwDart(old, 'S1');
  for (let dart = 0; dart < 120; dart++) {
    throwDart(busy);
    vi.advanceTimersByTime(dart % 3 ? 2000 : 6000);
  }
  room.left = false;
  // This write is refused, so S2 exists only in the memory of the old window until that window can
  // write again.
  throwDart(old, 'S2');
  room.left = true;
  throwDart(busy, 'S3');
  throwDart(old, 'S4');
  vi.advanceTimersByTime(60_000);
  const { darts } = new Journal(disk).log;
  expect(darts).toHaveLength(124);
  // S2 follows S3 because it reached the store later, with S4. The total is 1 + 120 + 3 = 124.
  expect(darts.slice(-3).map(({ s }) => s)).toEqual([3, 2, 4]);
});

test('damage costs only what is damaged', () => {
  const store = memoryStore();
  const { darts } = logOf(['T20']);
  // The null, the dart with a text for its time, the `ev` that is no list and the unknown aim are
  // dropped or set to their defaults, while the good dart and the hand remain. In the journal only
  // the choice of name is usable.
  store.setJson(LOG_KEY, { darts: [null, ...darts, { t: 'x' }], ev: 5, aim: 'T21', hand: 'left' });
  store.setJson(JOURNAL_KEY, { changes: [{ type: 'dart' }, 7, { type: 'choice', choices: { name: 'Ann' } }] });
  expect(new Journal(store).log).toEqual({ ...logOf([]), darts, hand: 'left', name: 'Ann' });
  store.set(LOG_KEY, '{oops');
  expect(new Journal(store).log.darts).toEqual([]);
});
