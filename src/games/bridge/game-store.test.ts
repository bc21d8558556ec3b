/*
 * Runs the write buffer over a memory store, with a list in place of the paint scheduler so that
 * the test decides when a flush happens.
 */
import { expect, it } from 'vitest';
import { memoryStore } from '../../common/storage';
import { heldBack } from './game-store';

it('writes the last value of each frame, and never brings back what was removed', () => {
  const store = memoryStore();
  const due: (() => void)[] = [];
  const held = heldBack(store, (flush) => due.push(flush));
  const stored = () => [store.getJson('match'), store.getJson('record')];

  // Only the first write into an empty buffer schedules a flush, so one pop below settles all
  // three.
  for (const value of [1, 2]) held.setJson('match', value);
  held.setJson('record', 3);
  held.remove('record');
  expect(stored()).toEqual([undefined, undefined]);
  due.pop()?.();
  expect(stored()).toEqual([2, undefined]);

  held.setJson('record', 4);
  due.pop()?.();
  expect(stored()).toEqual([2, 4]);
  // Its flush is never run from the list; the read writes it out.
  held.setJson('match', 5);
  expect(held.getJson('match')).toBe(5);
});
