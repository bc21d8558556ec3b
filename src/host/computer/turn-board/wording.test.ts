/*
 * Checks the board's wording by tables of dart labels, which the test kit turns into darts. One
 * table runs whole visits against a standing, with double out, double in and plain scoring; the
 * other pairs a dart's tag with its tone. The last test covers the possessive in titles.
 */
import { expect, test } from 'vitest';
import { dart, darts } from '../../../../tests/kit/darts';
import { tagOf, toneOf, turnTitle, verdictOf } from './wording';

// A row without `doubleOut` gets the default, true, so S20 from 21 would leave 1 and busts, while
// with false it leaves 1.
test.each([
  ['T20 T20 D20', { rem: 160 }, '160', 'GAME SHOT', 'gold'],
  ['BULL', { rem: 50 }, '50', 'GAME SHOT', 'gold'],
  ['T20 S20 S20', { rem: 141 }, '100', 'Leaves 41', 'gold'],
  ['S20', { rem: 21 }, 'BUST', null, 'red'],
  ['S20', { rem: 20 }, 'BUST', null, 'red'],
  ['S20', { rem: 20, doubleOut: false }, '20', 'GAME SHOT', 'gold'],
  ['S20 MISS MISS', { rem: 21, doubleOut: false }, '20', 'Leaves 1', 'white'],
  ['T20', { rem: 20, doubleOut: false }, 'BUST', null, 'red'],
  ['S20 D20 T20', { rem: 301, needsIn: true }, '100', 'Leaves 201', 'gold'],
  ['S20 T20 25', { rem: 301, needsIn: true }, '0', 'Leaves 301', 'white'],
  ['S1 T2 MISS', {}, '7', null, 'white'],
])('%s from %o reads %s, %s', (thrown, standing, text, note, tone) => {
  // `won` has no column of its own: it follows from the note.
  expect(verdictOf(darts(thrown), standing)).toEqual({ text, note, tone, won: note === 'GAME SHOT' });
});

test.each([
  ['S5', '5', 'white'],
  ['D5', 'D5  10', 'green'],
  ['T20', 'T20  60', 'gold'],
  ['25', '25', 'white'],
  ['BULL', 'BULL  50', 'gold'],
  ['MISS', 'MISS', 'red'],
])('%s is tagged "%s" in %s', (label, tag, tone) => {
  expect([tagOf(dart(label)), toneOf(dart(label))]).toEqual([tag, tone]);
});

test('the next player is named by the first word, a guest without a name by the number too', () => {
  const titles = ['Jory van Dam', 'Tess', 'Player 2'].map(turnTitle);
  expect(titles).toEqual(['JORY’S TURN', 'TESS’ TURN', 'PLAYER 2’S TURN']);
});
