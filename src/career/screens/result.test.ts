// What becomes of a match that is resumed or ends while its career isn't open.
import { expect, it, vi } from 'vitest';
import type { CareerResult } from '../../contract/x01';
import { X01_LIVE_KEY } from '../../contract/x01';

const items = new Map<string, string>();
/**
 * When full, only keys that start with 'plix-career:' are refused. The list of kept results,
 * 'plix-career-results', can still be written, and the tests depend on that.
 */
const disk = { full: false };
vi.stubGlobal('localStorage', {
  getItem: (key: string) => items.get(key) ?? null,
  setItem(key: string, text: string) {
    if (disk.full && key.startsWith('plix-career:')) throw new Error('QuotaExceededError');
    items.set(key, text);
  },
  removeItem: (key: string) => void items.delete(key),
});

/**
 * These are loaded only now, after the stub is in place, so that no module meets a missing
 * localStorage while it loads.
 */
const { storage } = await import('../../common/storage');
const { savedMatch } = await import('../../common/saved-match');
const { keepResult } = await import('../untaken');
const { engine } = await import('./engine');
const { career, change, resetCareer, takeProfile } = await import('./career');
const { takeResults } = await import('./result');

const JO = { name: 'Jo', player_id: '42', avg: null };
/**
 * Ends in the player_id of JO, so this is the save that takeProfile(JO) opens.
 */
const KEY = 'plix-career:42';
const FIGURES = { darts: 45, dblAtt: 3, coHits: 3, t180: 0, hiCo: 40, f9: 60 };

const won = (id: string): CareerResult => ({
  type: 'plix:career-result',
  id,
  key: KEY,
  legs: [3, 0],
  avg: [60, 40],
  ...FIGURES,
});

/**
 * Saves a new career with a match already begun and gives back that match's id. It writes straight
 * through the engine, so the career is on disk but not open.
 */
function begun(mode?: 'real'): string {
  const state = engine.create({ mode, name: 'Jo', startTier: 0 }, 0);
  // A match doesn't begin while there are story cards to read.
  state.story = [];
  const { id = '' } = engine.begin(state, 0) ?? {};
  engine.save(storage, JO, state);
  return id;
}

// The first try finds no room, so the save still has 0 coins and the result stays kept. The second
// brings 20. The same result offered once more must leave it at 20.
it('keeps a result until there is room to save it, and counts it once', () => {
  const result = won(begun());
  disk.full = true;
  keepResult(result);
  takeResults();
  expect(storage.getJson(KEY)).toMatchObject({ coins: 0, matches: [] });
  disk.full = false;
  takeResults();
  keepResult(result);
  takeResults();
  expect(storage.getJson(KEY)).toMatchObject({ coins: 20, pending: null, matches: [{ won: true, legs: [3, 0] }] });
});

it('a career that can’t be saved keeps its result for the next start, though the match began unsaved too', () => {
  // Its week is long over by then.
  begun('real');
  // From here the career is open, so results go into memory first and to the disk after.
  takeProfile(JO);
  const { story } = engine.create({ name: 'Jo', startTier: 0 }, 0);
  // Saved while there is still room: no match pending and the cards unread. That is the state the
  // disk keeps through the rest of the test.
  change((draft) => void Object.assign(draft, { pending: null, story }));
  disk.full = true;
  // That its cards have been read is not saved either.
  change((draft) => void (draft.story = []));
  // The match begins in memory only. Its id must come out the same when it is begun again from the
  // save, or the result couldn't be matched to it.
  const { id = '' } = change((draft) => engine.begin(draft, 0)) ?? {};
  keepResult(won(id));
  takeResults();
  // The second call offers the result again, since it is still kept, and must not add another 20
  // coins.
  takeResults();
  expect(career.value).toMatchObject({ coins: 20 });
  // What was in memory is gone.
  takeProfile({ ...JO, player_id: '43' });
  expect(storage.getJson(KEY)).toMatchObject({ coins: 0, matches: [] });
  disk.full = false;
  // The career isn't open now, so the result is counted on the save itself. The match is begun
  // again there with the cards set aside, and the cards must be back afterwards, which the
  // comparison with story checks.
  takeResults();
  expect(storage.getJson(KEY)).toMatchObject({ coins: 20, pending: null, matches: [{ won: true }], story });
  expect(items.has('plix-career-results')).toBe(false);
});

it('a match that another window has counted already leaves what was played there since', () => {
  const id = begun();
  takeProfile(JO);
  const later = engine.load(storage, JO);
  if (!later) throw new Error('No career');
  // Plays the part of the other window: the save has moved on to 77 coins with nothing pending,
  // while the career open here still has the match.
  Object.assign(later, { pending: null, coins: 77 });
  engine.save(storage, JO, later);
  keepResult(won(id));
  takeResults();
  expect(storage.getJson(KEY)).toMatchObject({ coins: 77, matches: [] });
  // Closes the career, so that the next test starts without what this one left.
  resetCareer();
});

it('a career takes the match that was left part-way with it, and no other', () => {
  const id = begun();
  takeProfile(JO);
  for (const [key, stays] of [
    ['plix-career:ann', true],
    [KEY, false],
  ] as const) {
    const summary = { title: '501', unit: 'legs', names: ['Jo', 'Kai'], score: '1–0' };
    // Written anew for each case, as the one slot holds a single match. One that belongs to
    // another profile's key must survive the reset, and one with this career's key must go.
    storage.setJson(X01_LIVE_KEY, { at: Date.now(), S: { career: { id, key } }, G: {}, summary });
    resetCareer();
    expect(savedMatch(key) !== null).toBe(stays);
  }
});
