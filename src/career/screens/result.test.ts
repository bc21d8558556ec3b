// What becomes of a match that is resumed or ends while its career isn't open.
import { expect, it, vi } from 'vitest';
import type { CareerResult } from '../../contract/x01';
import { X01_LIVE_KEY } from '../../contract/x01';

const items = new Map<string, string>();
const disk = { full: false };
vi.stubGlobal('localStorage', {
  getItem: (key: string) => items.get(key) ?? null,
  setItem(key: string, text: string) {
    if (disk.full) throw new Error('QuotaExceededError');
    items.set(key, text);
  },
  removeItem: (key: string) => void items.delete(key),
});

const { storage } = await import('../../common/storage');
const { savedMatch } = await import('../../common/saved-match');
const { keepResult } = await import('../untaken');
const { engine } = await import('./engine');
const { resetCareer, takeProfile } = await import('./career');
const { takeResults } = await import('./result');

const JO = { name: 'Jo', player_id: '42', avg: null };
const KEY = 'plix-career:42';

function begun(): string {
  const state = engine.create({ name: 'Jo', startTier: 0 }, 0);
  state.story = [];
  const { id = '' } = engine.begin(state, 0) ?? {};
  engine.save(storage, JO, state);
  return id;
}

it('keeps a result until there is room to save it, and counts it once', () => {
  const figures = { darts: 45, dblAtt: 3, coHits: 3, t180: 0, hiCo: 40, f9: 60 };
  const result: CareerResult = {
    type: 'plix:career-result',
    id: begun(),
    key: KEY,
    legs: [3, 0],
    avg: [60, 40],
    ...figures,
  };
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

it('a match that another window has counted already leaves what was played there since', () => {
  const id = begun();
  takeProfile(JO);
  const later = engine.load(storage, JO);
  if (!later) throw new Error('No career');
  Object.assign(later, { pending: null, coins: 77 });
  engine.save(storage, JO, later);
  const figures = { darts: 45, dblAtt: 3, coHits: 3, t180: 0, hiCo: 40, f9: 60 };
  keepResult({ type: 'plix:career-result', id, key: KEY, legs: [3, 0], avg: [60, 40], ...figures });
  takeResults();
  expect(storage.getJson(KEY)).toMatchObject({ coins: 77, matches: [] });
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
    storage.setJson(X01_LIVE_KEY, { at: Date.now(), S: { career: { id, key } }, G: {}, summary });
    resetCareer();
    expect(savedMatch() !== null).toBe(stays);
  }
});
