/*
 * Pins the stage's size, the keyboard check and the notch insets to worked numbers for several
 * screens.
 */
import { expect, test } from 'vitest';
import { keyboardIsUp, stageBox, usableInsets } from './stage-fit';

// For 787 x 382 the height decides: 382 / 760 gives a zoom of about 0.503, and 787 / 0.503 a width
// of 1565.
test.each([
  [1024, 768, 1180, 885],
  [1280, 800, 1216, 760],
  [1133, 744, 1180, 774],
  [787, 382, 1565, 760],
  [820, 1180, 900, 1295],
])('a %i x %i screen is a stage of %i x %i', (width, height, ...stage) => {
  const box = stageBox({ width, height }, { width, height });
  expect([box.width, box.height]).toEqual(stage);
});

test('the keyboard shortens the stage but leaves its scale', () => {
  const full = { width: 1024, height: 768 };
  const visible = { width: 1024, height: 460 };
  expect(keyboardIsUp(full, visible)).toBe(true);
  expect(keyboardIsUp(full, { width: 768, height: 460 })).toBe(false);
  expect(stageBox(full, visible)).toEqual({ ...stageBox(full, full), height: 530 });
});

// Below 500 px, the notch's side gets 47 - 4 = 43 and the other a fixed 14.
test.each([
  [390, 90, { l: 43, r: 14, b: 8 }],
  [390, -90, { l: 14, r: 43, b: 8 }],
  [820, 90, { l: 47, r: 47, b: 10 }],
])('insets of a screen %i px on its short side at %i°', (shortSide, angle, insets) => {
  expect(usableInsets({ l: 47, r: 47, b: 21 }, shortSide, angle)).toEqual(insets);
});
