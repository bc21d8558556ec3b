/*
 * Checks how `readsDarts` judges from past visits whether the board reads the darts. Each row
 * writes a history in short words, which `inputsOf` turns into inputs for the shared `history`
 * signal.
 */
import { expect, test } from 'vitest';
import { EMPTY, type FixInput } from './history';
import { history, readsDarts } from './keeper';

/** Visits of two seats in turn: "b5" is read by the board, "t5" typed, "f5" corrected, "t0" a typed miss. */
function inputsOf(visits: string): FixInput[] {
  const sources = { b: 'board', t: 'tap', f: 'fix' } as const;
  return visits.split(' | ').flatMap((darts, visit) =>
    darts.split(' ').map((word, place, all) => {
      const hit = { segment: Number(word.slice(1)), multiplier: 1 };
      const entry = { type: 'dart' as const, dart: { ...hit, src: sources[word[0] as keyof typeof sources] } };
      return { id: 0, entry, acks: [{ ...hit, seat: 1 + (visit % 2) }], endsVisit: place === all.length - 1 };
    }),
  );
}

// In "b1 b1 b1 | t0 t0 t0" the typed misses tell nothing, so the first visit decides. In the row
// of four visits ending in "b1 b1 b1", seat 0 has both read and typed visits, so the latest visit
// of all decides.
test.each([
  ['b1 b1 b1 | t5 b0 b0', true],
  ['b1 b1 b1 | t5 t5 t5', false],
  ['b1 b1 b1 | t0 t0 t0', true],
  ['t5 t5 t5 | t0 t0 t0', false],
  ['b1 b1 b1 | f20', true],
  ['t0 t0 t0', true],
  ['b1 b1 b1 | t5 t5 t5', true, 0],
  ['t5 t5 t5 | b1 b1 b1', false, 0],
  ['t5 t5 t5', false, 1],
  ['b1 b1 b1 | b1 b1 b1 | t5 t5 t5 | b1 b1 b1', true, 0],
  ['b1 b1 b1 | b1 b1 b1 | t5 t5 t5 | t5 t5 t5', false, 0],
])('after %s the board is taken to read: %s, with seat %s up', (visits, reads, seat?: number) => {
  history.value = { ...EMPTY, inputs: inputsOf(visits) };
  expect(readsDarts('board', seat)).toBe(reads);
});
