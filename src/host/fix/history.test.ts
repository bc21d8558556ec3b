/*
 * Folds scripts of host and game events through `remember` and checks what can be read from the
 * resulting history. The helper turns each word into events, with ids and a clock of its own. The
 * tables then ask which inputs can be sent again, how far an undo reaches against the computer,
 * and whose turn it is; one test covers the cap on kept inputs.
 */
import { expect, test } from 'vitest';
import { range } from '../../common/numbers';
import { EMPTY, type History, type HistoryEvent, remember, replayable, turnOf, undoReach } from './history';
import { inputLabel } from './wording';

/**
 * "s20": the host sends single 20, "f0" a made-up miss, "v60" a typed visit; "a20": the game counts it, for seat 1 ("b20" for seat 2);
 * "20": sent and counted; "late": the last thing sent runs out of time.
 */
function after(script: string): History {
  let id = 0;
  let lastSent = 0;
  let now = 0;
  // Also serves typed visits: v60 gives segment 60, which becomes the total.
  const single = (word: string) => ({ segment: Number(word.slice(1)), multiplier: 1 });
  const eventsOf = (word: string): HistoryEvent[] => {
    // Whole words go first, since `start` and `visit-end` would pass for a sent dart or visit by
    // their first letter.
    if (word === 'late') return [{ type: 'unanswered', id: lastSent }];
    if (word === 'on' || word === 'off') return [{ type: 'play-screen', on: word === 'on' }];
    if (word === 'undone' || word === 'visit-end' || word === 'visit-open') return [{ type: word }];
    if (word === 'start') return [{ type: word, at: now }];
    // Moves the clock and then matches nothing below, so it yields no event.
    if (word === '+1s') now += 1000;
    if (/^\d/.test(word)) return [`s${word}`, `a${word}`].flatMap(eventsOf);
    if (/^[ab]/.test(word)) return [{ type: 'counted', id: ++id, ack: { ...single(word), seat: word < 'b' ? 1 : 2 } }];
    if (!/^[svf]/.test(word)) return [];
    const dart = { ...single(word), ...(word[0] === 'f' && { src: 'fill' as const }) };
    const entry = word[0] !== 'v' ? { type: 'dart' as const, dart } : { type: 'visit' as const, total: dart.segment };
    return [{ type: 'sent', id: (lastSent = ++id), entry, at: now }];
  };
  return script.split(' ').flatMap(eventsOf).reduce(remember, EMPTY);
}

// In `1 s2 3` the count of 3 matches the second waiting entry, so 2 is dropped and the boundary
// moves past 1. In the last row s2 is 1000 ms old, which is not under the limit, so a2 passes for
// a dart entered in the page.
test.each([
  ['a typed visit is one input', '1 visit-end v60 b20 b20 b20 visit-end 2', 'S1 60 S2'],
  ['darts sent before the first is answered stay apart', 's1 s2 s3 a1 a2 a3', 'S1 S2 S3'],
  ['a dart the game counts as another is still its input', '1 s2 a7', 'S1 S7'],
  ['a dart entered in the page closes what came before', '1 2 a5 3', 'S3'],
  ['so does an input that is never answered', '1 s2 late 3', 'S3'],
  ['also when a later one overtakes it', '1 s2 3', 'S3'],
  ['an answered input does not run out of time', '1 2 late', 'S1 S2'],
  ['a new leg closes the last', '1 off on 2', 'S2'],
  ['the dart that began it is not taken for the next', '1 off s2 on 2 late', 'S2'],
  ['a leg-winning dart can be reached', '1 2 off', 'S1 S2'],
  ['undoing it begins no new leg', '1 2 off undone on', 'S1'],
  ['undo takes the boundary back with it', '1 off on undone 2', 'S2'],
  ['a start keeps the dart that caused it', '1 s2 start a2', 'S2'],
  ['but not an older one', 's2 +1s start a2', ''],
])('%s', (_, script, reachable) => {
  expect(replayable(after(script)).map(inputLabel).join(' ')).toBe(reachable);
});

// In `a1 s2 b2 s3 b3` the person's dart stands right before the boundary and is still reached,
// giving 3. With `off on` it lies two before, so the answer is 1.
test.each([
  ['s1 a1', 1],
  ['s1 a1 s2 b2 s3 b3 s4 b4', 4],
  ['s1 a1 f0 a0 f0 a0', 3],
  ['s1 a1 f0 a0 f0 a0 s2 b2', 4],
  ['a1 s2 b2 s3 b3', 3],
  ['s1 a1 s9 b9 off on s2 b2', 1],
  ['s2 b2', 1],
])('against the computer in seat 2, an undo after %s takes back %i inputs', (script, inputs) => {
  expect(undoReach(after(script), (seat) => seat === 2)).toBe(inputs);
});

test('beyond 300 inputs the oldest fall away and the boundary follows', () => {
  // Two inputs and 299 more make 301: one is cut, and the boundary drops from 2 to 1.
  const history = after(`1 2 off on ${range(1, 299).fill(3).join(' ')}`);
  expect([history.inputs.length, history.boundary]).toEqual([300, 1]);
});

// Undoing b3 leaves the `visit-end` mark on the dart before it, so that turn is still ended at 2
// darts.
test.each([
  ['1 2 3 visit-end undone', { seat: 1, count: 2, ended: false }],
  ['1 2 visit-end s3 b3 undone', { seat: 1, count: 2, ended: true }],
  ['v60 a20 a20 a20 visit-end s3 b3 undone', { seat: 1, count: 3, ended: true }],
  ['1 2 visit-end visit-open', { seat: 1, count: 2, ended: false }],
  ['a1 2 undone', { seat: 1, count: 1, ended: false }],
  ['1 undone', { seat: null, count: 0, ended: true }],
])('the turn after %s', (script, turn) => {
  expect(turnOf(after(script))).toEqual(turn);
});
