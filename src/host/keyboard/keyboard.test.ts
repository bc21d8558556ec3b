/*
 * Checks the two decisions behind typed scores: which dart a text names, and whether scoring or
 * the remote owns a key. Both are plain functions, so no page or game is needed.
 */
import { expect, test } from 'vitest';
import { shotLabel } from '../../common/dart';
import { typedDart } from './dart-text';
import { type KeySituation, ownerOf } from './owner';

// Each row lists spellings, parted by spaces, that must all give the same label.
test.each([
  ['T20', 'T20'],
  ['D16', 'D16'],
  ['5 S5 05', 'S5'],
  ['B DB 50', 'BULL'],
  ['25 O OB', '25'],
  ['M 0', 'MISS'],
  ['T25 S 00 123 21 TT2 D0', null],
])('%s is %s', (texts, label) => {
  // A rejected text stays null here, so the last row compares null with null.
  for (const dart of texts.split(' ').map(typedDart)) expect(dart && shotLabel(dart)).toBe(label);
});

test('a typed single lies in the outer ring', () => {
  expect(typedDart('7')).toEqual({ segment: 7, multiplier: 1, ring: 'outer' });
});

/**
 * Each row below changes only the fields it names.
 */
const PLAYING: KeySituation = { inGame: true, covered: false, totals: true, navigating: false, typed: false };

// Tab begins with a scoring letter but is no single character, so it stays with navigation. A null
// owner means that neither side acts on the key.
test.each<[string, Partial<KeySituation>, string | null]>([
  ['6', { navigating: true }, 'scoring'],
  ['6', { inGame: false }, 'navigation'],
  ['6', { covered: true }, 'navigation'],
  ['t', {}, 'navigation'],
  ['t', { totals: false }, 'scoring'],
  ['Tab', { totals: false }, 'navigation'],
  ['Enter', { typed: true }, 'scoring'],
  ['Enter', { typed: true, navigating: true }, 'navigation'],
  ['Enter', {}, 'navigation'],
  ['Escape', { typed: true }, 'scoring'],
  ['Escape', {}, 'navigation'],
  ['Backspace', {}, 'scoring'],
  ['Backspace', { typed: true, navigating: true }, 'scoring'],
  ['Backspace', { navigating: true }, 'navigation'],
  ['Backspace', { covered: true }, null],
  ['Backspace', { inGame: false }, 'navigation'],
])('%s with %o belongs to %s', (key, situation, owner) => {
  expect(ownerOf(key, { ...PLAYING, ...situation })).toBe(owner);
});
