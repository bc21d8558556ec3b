/*
 * Plays short scripts of darts, visit ends, undos and restarts into the recorder, then checks the
 * record and the messages that come out. One helper runs a script through to the finish and
 * returns the last record with the recorder, the live message list and a way to open another
 * recorder on the same store, so a test can carry on after the end.
 */
import { expect, test } from 'vitest';
import { memoryStore } from '../../common/storage';
import type { GameMessage } from '../../contract/messages';
import type { FinishRow } from '../../contract/record';
import { createRecorder } from './recorder';

function record(script: string, rows: FinishRow[] = []) {
  const store = memoryStore();
  const posted: GameMessage[] = [];
  const open = () => createRecorder((message) => posted.push(message), store);
  let stats = open();
  let ended = false;
  stats.start('x01', [{ name: 'Ann' }, {}]);
  for (const move of script) {
    // The answer is kept because `o` must hand it back. In `000||o0` the second end has no darts
    // to close, so undoing it leaves the first in force and the last dart falls in visit 1.
    if (move === '|') ended = stats.visitEnd();
    else if (move === 'o') stats.stepUndone(ended);
    else if (move === 'u') stats.undo();
    else if (move === 'U') stats.undo(3);
    else if (move === 'R') {
      // The new recorder shares only the store and the message list with the old one, so whatever
      // it knows of the match comes from the stored copy.
      stats = open();
      expect(stats.resume('x01')).toBe(true);
    } else stats.dart(Number(move), { segment: 20, multiplier: 1 });
  }
  stats.finish(rows);
  const last = posted.at(-1);
  if (last?.type !== 'plix:record') throw new Error('No record');
  return { ...last.record, posted, open, stats };
}

// A digit is a dart of that seat, | a visit end, o its undo, u a dart's undo, U the undo of a typed visit, R a restart of the app.
test.each([
  ['00|0', '001'],
  ['0000', '0001'],
  ['01', '01'],
  ['05', '0'],
  ['0uu1', '0'],
  ['00|0u0', '001'],
  ['00|u0', '00'],
  ['00|u00', '000'],
  ['00|R0', '001'],
  ['00|0Ru0', '001'],
  ['0|000|U0', '01'],
  ['00|o0', '000'],
  ['000||o0', '0001'],
  ['0|555|0', '01'],
  ['0|5uu', ''],
])('%s gives the visits %s', (script, visits) => {
  // One digit for each recorded dart: `0|555|0` gives 01, as seat 5 lies outside the two-seat
  // line-up and its darts neither enter the record nor use up a visit.
  expect(
    record(script)
      .darts.map(({ visit }) => visit)
      .join(''),
  ).toBe(visits);
});

test('a typed visit is undone with one message, and an undo of nothing with none', () => {
  expect(record('000|Uu').posted.filter(({ type }) => type === 'plix:undo')).toHaveLength(1);
});

test('an undone end is taken back, and the next one has a record of its own', () => {
  const { stats, posted, open } = record('00');
  // Emptied in place, since the recorder goes on pushing into this same array.
  posted.length = 0;
  stats.undo();
  stats.dart(1, { segment: 5, multiplier: 1 });
  stats.finish([{ seat: 1, placed: 1 }]);
  expect(posted.map(({ type }) => type)).toEqual(['plix:reopened', 'plix:undo', 'plix:dart', 'plix:record']);
  expect(posted.at(-1)).toMatchObject({ record: { players: [{}, { placed: 1 }], darts: [{ seat: 1 }, { seat: 2 }] } });
  expect(open().resume('x01')).toBe(false);
});

test('the app’s pad comes back when the step that ended the game is undone', () => {
  const { stats, posted } = record('00|');
  posted.length = 0;
  stats.stepUndone(false);
  expect(posted).toEqual([{ type: 'plix:reopened' }, { type: 'plix:entry', on: true }]);
});

test('the host hears of a dart from outside the line-up, and of its undo', () => {
  const posted = record('5u').posted.map(({ type }) => type);
  expect(posted).toEqual(['plix:start', 'plix:dart', 'plix:undo', 'plix:record']);
});

test('the record takes sound results only, and leaves nothing to resume', () => {
  const { players, open } = record('0', [
    { seat: 0, placed: 1, score: Number.NaN, best_leg: null, co_hits: 2 },
    { seat: 5, placed: 2 },
  ]);
  // The NaN score is dropped while the null leg stays, and the row for seat 5 adds no player.
  expect(players).toEqual([
    { seat: 1, name: 'Ann', placed: 1, best_leg: null, co_hits: 2 },
    { seat: 2, name: 'Player 2' },
  ]);
  expect(open().resume('x01')).toBe(false);
});

test.each(['{', '{"game_key":"x01"}', '{"game_key":"clock","players":[],"darts":[],"visit":0,"inVisit":0}'])(
  'the stored copy %s is not resumed',
  (text) => {
    const store = memoryStore();
    store.set('plix-stats-live-x01', text);
    expect(createRecorder(() => {}, store).resume('x01')).toBe(false);
  },
);
