/*
 * Exercises levels, the log limit and damaged storage, with a fresh memory store for each case
 * that stores something, so that no go leaks into the next.
 */
import { describe, expect, it } from 'vitest';
import {
  type PracticeLogEntry,
  readBests,
  readPracticeLog,
  readSkill,
  recordPractice,
  skillLevel,
} from './practice-store';
import { memoryStore } from './storage';

const entry = (more: Partial<PracticeLogEntry> = {}): PracticeLogEntry => ({
  game: 'pairs',
  darts: 36,
  at: 9,
  result: 5,
  pb: true,
  secs: 1,
  text: '',
  ...more,
});

describe('the practice store', () => {
  // 1875 points give floor(12.5) + 1 = level 13, which starts at 1800, so 75 of 150 points make 50
  // per cent. 3330 would give 23 and is held at 15.
  it.each([
    [149, { level: 1, from: 0, next: 150, progress: 99 }],
    [150, { level: 2, from: 150, next: 300, progress: 0 }],
    [1875, { level: 13, from: 1800, next: 1950, progress: 50 }],
    [3330, { level: 15, from: 2100, next: null, progress: 100 }],
  ])('gives %i points their level', (points, level) => expect(skillLevel(points)).toEqual(level));

  it('keeps the newest 500 goes, and what another game added to its own', () => {
    const store = memoryStore();
    // The log is already full, so one more go pushes out the entry at 0. The extra `saved` field
    // must survive the rewrite.
    const theirs = Array.from({ length: 500 }, (_, at) => ({ ...entry({ game: 'rizezev', at }), saved: 2 }));
    store.setJson('plix-practice-log', theirs);
    store.setJson('plix-practice-pb', { rizezev: { value: 0, at: 1 } });
    recordPractice(entry({ at: 500 }), store);
    expect(store.getJson('plix-practice-log')).toEqual([...theirs.slice(1), entry({ at: 500 })]);
    expect(store.getJson('plix-practice-pb')).toEqual({ rizezev: { value: 0, at: 1 }, pairs: { value: 5, at: 500 } });
  });

  it.each(['{', '"text"', 'null', '[null]', '{"pairs":{"value":"5"}}'])('reads %s as nothing stored', (text) => {
    const store = memoryStore();
    for (const key of ['plix-practice-pb', 'plix-practice-log', 'plix-practice-total', 'plix-skill'])
      store.set(key, text);
    expect([readBests(store).size, readPracticeLog(store), readSkill(store)]).toEqual([0, [], null]);
    // Unreadable entries must not block a new go: the total restarts from 0 and takes its 36
    // darts.
    recordPractice(entry(), store);
    expect([readPracticeLog(store), store.get('plix-practice-total')]).toEqual([[entry()], '36']);
  });
});
