/*
 * Pins down how raw board reports become darts and how messages are cut for the activity log. The
 * table checks segment, multiplier and ring together; the other tests cover the position, the kept
 * raw fields and the shortened text.
 */
import { expect, test } from 'vitest';
import { forMessageLog, mapThrow } from './protocol';

/**
 * Takes text as well as numbers, because `mapThrow` converts both.
 */
const at = (rho: number | string, theta = 0) => ({ coordinate_rho: rho, coordinate_theta: theta });

// A miss that counts has multiplier 1, an unusable reading 0. At 260 mm and 45 degrees each axis
// reads about 184 mm, inside the limit of 250, while 251 mm along one axis is off.
test.each([
  ['the bullseye', { fieldHit: 50, multiplier: 2, ...at(3) }, [25, 2, undefined]],
  ['the outer bull', { fieldHit: 50, multiplier: 1, ...at(10) }, [25, 1, undefined]],
  ['a single without a multiplier', { fieldHit: 7, multiplier: 0, ...at(80) }, [7, 1, 'inner']],
  ['a single from the treble outwards', { fieldHit: 7, ...at('103') }, [7, 1, 'outer']],
  ['a single without a position', { fieldHit: 7, ...at(0) }, [7, 1, undefined]],
  ['a miss, which counts', { fieldHit: 0, multiplier: 0, ...at(190) }, [0, 1, undefined]],
  ['a miss far out on the diagonal', { fieldHit: 0, ...at(260, Math.PI / 4) }, [0, 1, undefined]],
  ['a reading off the board', { fieldHit: 6, ...at(251) }, [0, 0, undefined]],
  ['a bounce-out', { fieldHit: 20, multiplier: 3, isBounceout: true, ...at(103) }, [0, 0, undefined]],
  ['an exception', { fieldHit: 20, has_exception: true }, [0, 0, undefined]],
])('a throw report of %s', (_, report, expected) => {
  const { segment, multiplier, ring } = mapThrow(report);
  expect([segment, multiplier, ring]).toEqual(expected);
});

// The list and the object are dropped from `raw`, but null stays.
test('a dart keeps its position and the report’s plain fields', () => {
  const dart = mapThrow({ isBounceout: true, ...at('181.5', 2), none: null, images: ['…'], camera: {} });
  expect(dart).toMatchObject({ src: 'board', bounce: true, off: false, pos: { rho: 181.5, theta: 2 } });
  expect(Object.keys(dart.raw ?? {})).toEqual(['isBounceout', 'coordinate_rho', 'coordinate_theta', 'none']);
});

test('a camera picture does not reach the activity log', () => {
  const logged = forMessageLog({ picture: 'x'.repeat(5000), camera: { camNumber: 1, image: 'x' } });
  expect(logged).toEqual({ picture: `${'x'.repeat(160)}…(5000 chars)`, camera: '{camNumber,image}' });
});
