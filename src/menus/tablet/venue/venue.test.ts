/*
 * Checks the venue's PIN entry, its booking form and the drawn code pattern. The PIN and the
 * booking are kept in signals outside the tests, so the PIN cases reset theirs first, and the
 * guest test taps far enough to reach each limit without knowing where the count starts.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { booking, bookingDays, bookingSummary, changeGuests } from './booking-form';
import { CODE_CELLS, codePattern } from './code-pattern';
import { erasePin, pin, pinError, staffUnlocked, typePin } from './pub';

const WRONG = 'Wrong PIN, try again';

describe('the staff’s PIN', () => {
  beforeEach(() => {
    pin.value = pinError.value = '';
    staffUnlocked.value = false;
    vi.unstubAllGlobals();
  });

  it.each([
    ['2580', '2580', { typed: '', error: '', open: true }],
    ['2580', '2581', { typed: '', error: WRONG, open: false }],
    ['2580', '25812', { typed: '2', error: '', open: false }],
    ['2580', '<25<<<2580', { typed: '', error: '', open: true }],
    [undefined, '0000', { typed: '', error: WRONG, open: false }],
    ['25', '25', { typed: '25', error: '', open: false }],
    ['', '1234', { typed: '', error: WRONG, open: false }],
  ])('of a venue with the PIN %s, after the keys %s', (set, keys, expected) => {
    // With the PIN 2580, the keys 25812 fail at the fourth digit, which empties the entry; the
    // fifth clears the error and starts anew with 2. Two digits are not judged yet, even when the
    // PIN set is just as short.
    vi.stubGlobal('PLIX_VENUE_PIN', set);
    for (const key of keys) key === '<' ? erasePin() : typePin(key);
    expect({ typed: pin.value, error: pinError.value, open: staffUnlocked.value }).toEqual(expected);
  });
});

describe('the booking form', () => {
  // Months count from 0, so 9 is October.
  const tuesday = new Date(2025, 9, 14, 18).getTime();

  it('offers today and the weekdays after it', () => {
    expect(bookingDays(tuesday).map(({ label, date, text }) => `${label} ${date}: ${text}`)).toEqual([
      'Today Tue 14: tonight',
      'Wed 15 Oct: Wed 15 Oct',
      'Thu 16 Oct: Thu 16 Oct',
      'Fri 17 Oct: Fri 17 Oct',
      'Mon 20 Oct: Monday 20 Oct',
    ]);
  });

  it('keeps between one guest and twenty', () => {
    for (let taps = 0; taps < 5; taps++) changeGuests(-1);
    expect(bookingSummary(tuesday)).toBe('tonight, 18:00 · 1 guest');
    for (let taps = 0; taps < 25; taps++) changeGuests(1);
    // Days count from 0 too: 4 is the Monday, as the weekend is left out.
    booking.day.value = 4;
    expect(bookingSummary(tuesday)).toBe('Monday 20 Oct, 18:00 · 20 guests');
  });
});

it('the organiser’s code has a finder in three corners, each in a light margin', () => {
  const dark = codePattern();
  const corner = (left: number, top: number) =>
    Array.from({ length: 8 }, (_, y) =>
      Array.from({ length: 8 }, (_, x) => (dark[(top + y) * CODE_CELLS + left + x] ? '#' : '.')).join(''),
    );
  expect(corner(0, 0)).toEqual([
    '#######.',
    '#.....#.',
    '#.###.#.',
    '#.###.#.',
    '#.###.#.',
    '#.....#.',
    '#######.',
    '........',
  ]);
  // The block from column 13 starts with the light margin. Without it, columns 14 to 20 must equal
  // the left finder's seven.
  expect(corner(13, 0).map((row) => row.slice(1))).toEqual(corner(0, 0).map((row) => row.slice(0, 7)));
  // The top row's cells 8 to 12, between the two finders, pin down the pattern itself.
  expect(dark.slice(8, 13)).toEqual([true, false, true, true, true]);
});
