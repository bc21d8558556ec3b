/*
 * Checks pictureArea in both places, with windows where the width sets the limit and others where
 * the height does: 390 × 844 at the top gives 0.46 × 844, so 388.
 */
import { expect, test } from 'vitest';
import { pictureArea } from './area';

test.each([
  ['side', [1024, 768, 60, 0], { top: 68, left: 584, width: 430, height: 688 }],
  ['side', [1180, 820, 0, 0], { top: 8, left: 674, width: 496, height: 800 }],
  ['side', [844, 390, 0, 47], { top: 8, left: 450, width: 337, height: 370 }],
  ['top', [390, 844, 100, 0], { top: 100, height: 388 }],
  ['top', [320, 900, 60, 0], { top: 60, height: 368 }],
] as const)('at the %s of a window %j', (place, [width, height, top, right], area) => {
  expect(pictureArea(place, { width, height, top, right })).toEqual(area);
});
