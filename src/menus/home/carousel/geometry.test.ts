/*
 * Pins the card sizes for typical screens and the exact styles of a card at a given distance from
 * the middle.
 */
import { expect, it } from 'vitest';
import { cardPose, fitCards } from './geometry';

/**
 * So high that the cards keep the size their width asks for.
 */
const ROOMY = 2000;

// With 300 px, 34 go to the dots and 266 are left, so the width becomes 266 / 1.643 × 1.04 = 168.
// With 154 px just 120 are left, which is not above the least height, so the cards keep their full
// size.
it.each([
  ['phone', 390, 844, ROOMY, { mode: 'phone', width: 286, height: 470, pitch: 170 }],
  ['phone', 320, 568, ROOMY, { width: 250 }],
  ['phone', 1180, 820, ROOMY, { mode: 'phone', width: 315 }],
  ['phone', 390, 844, 300, { width: 168, height: 266, title: 23 }],
  ['phone', 390, 844, 154, { width: 286, height: 470 }],
  ['pad', 1180, 820, ROOMY, { mode: 'wide', width: 370, height: 500, pitch: 242 }],
  ['pad', 820, 1180, ROOMY, { mode: 'mid', width: 508, slant: 46, title: 71 }],
  ['pad', 599, 900, ROOMY, { mode: 'phone' }],
  ['pad', 760, 390, 280, { mode: 'mid', width: 246, height: 246 }],
] as const)('fits the cards to a %s of %d x %d with %d px for them', (device, width, height, room, fit) => {
  expect(fitCards({ device, width, height, room })).toMatchObject(fit);
});

// At 3 the turn is held at 1.6, giving 1.6 × 34 = 54.4 degrees, but the picture's shift is not
// held: 3 × 40 = 120 px.
it.each([
  [-1, {}, ['translateX(26.0px) rotateY(34.0deg) scale(0.800)', '12', '0.42', 40]],
  [3, {}, ['translateX(-41.6px) rotateY(-54.4deg) scale(0.680)', '7', '0.67', -120]],
  [-1, { lowPower: true }, ['translateX(26.0px) rotateY(34.0deg) scale(0.800)', '12', '0.42', 0]],
  [-1, { reducedMotion: true }, ['translateX(0.0px) rotateY(0.0deg) scale(1.000)', '12', '0.42', 0]],
])('poses the card %d from the middle with %o', (offset, look, [transform, zIndex, dim, shift]) => {
  const fit = fitCards({ device: 'pad', width: 1180, height: 820, room: ROOMY });
  const picture = `translateX(${shift}px) scale(1.18)`;
  const pose = cardPose(offset, fit, { lowPower: false, reducedMotion: false, ...look });
  expect(pose).toEqual({ transform, zIndex, dim, picture });
});
