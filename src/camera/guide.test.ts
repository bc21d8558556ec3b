/*
 * Feeds setup with made-up measurements and checks the reading it gives for the camera's place.
 * Most cases vary one good set of radii, so that a single change shows in the hints and scores.
 * Where toMatchObject is used, fields that a case doesn't list go unchecked.
 */
import { expect, test } from 'vitest';
import { range } from '../common/numbers';
import type { CameraGeo } from '../contract/camera';
import { ellipseOf, setup } from './guide';

/**
 * The bull lies exactly in the middle, so the centre score is 100 unless a case moves it.
 */
const HD = { w: 1920, h: 1080, cx: 960, cy: 540 };
/**
 * Radii four places apart lie opposite each other. Across, 300 + 320 = 620; upright, 420 + 420 =
 * 840. The share 620 / 840 gives 42.4 degrees, and the larger fifth radius puts the camera on the
 * left.
 */
const BEST = [300, 380, 420, 380, 320, 380, 420, 380];

const cases: [string, CameraGeo, object][] = [
  [
    'a small board straight on',
    { ...HD, r: Array(8).fill(200) },
    {
      found: true,
      frame: 34,
      frameHint: 'closer',
      centre: 100,
      centreHint: 'ok',
      angleDeg: 0,
      angleSide: 'front',
      angleScore: 0,
      heightOffCm: 0,
      height: 100,
      distanceM: 1.3,
      outline: { cx: 960, cy: 540, rx: 200, ry: 200, rot: 0 },
    },
  ],
  [
    'the best spot',
    { ...HD, r: BEST },
    {
      frame: 100,
      frameHint: 'ok',
      angleDeg: 42.4,
      angleSide: 'left',
      angleScore: 94,
      heightOffCm: 0,
      distanceM: 0.6,
      outline: { cx: 960, cy: 540, rx: 310, ry: 420, rot: 0 },
    },
  ],
  [
    'its mirror image',
    { ...HD, r: BEST.with(0, 320).with(4, 300) },
    { angleDeg: 42.4, angleSide: 'right', angleScore: 0 },
  ],
  ['a little high', { ...HD, r: BEST.with(2, 430).with(6, 410) }, { heightOffCm: 5, height: 84, heightHint: 'ok' }],
  ['too low', { ...HD, r: BEST.with(2, 400).with(6, 440) }, { heightHint: 'raise' }],
  ['a bull near the middle', { ...HD, cy: 600, r: BEST }, { centre: 87, centreHint: 'ok' }],
  [
    'too close and off to the right',
    { w: 1280, h: 720, cx: 700, cy: 360, r: BEST },
    {
      frame: 55,
      frameHint: 'back',
      centre: 80,
      centreHint: 'right',
    },
  ],
  ['a board seen from the edge', { ...HD, r: [400, 300, 1, 300, 400, 300, 1, 300] }, { angleDeg: 0 }],
  ['a sliver', { ...HD, r: [1, 300, 1, 300, 1, 300, 1, 300] }, { angleDeg: 90 }],
];

test.each(cases)('reads %s', (_, geo, reading) => expect(setup(geo)).toMatchObject(reading));

// No radii, seven, a zero and NaN each rule out a board, as NaN > 0 is false too. The other
// measurements still come through: n is cut from 9 to 6, and a luma of 44 is dark.
test.each([undefined, BEST.slice(1), BEST.with(3, 0), BEST.with(3, Number.NaN)])('finds no board in %j', (r) =>
  expect(setup({ r, n: 9, ready: true, stable: 7, luma: 44 })).toMatchObject({
    found: false,
    boardPoints: 6,
    ready: true,
    stable: 7,
    dark: true,
    frame: 0,
    centre: 0,
    angleScore: 0,
    height: 0,
    frameHint: 'closer',
    centreHint: 'ok',
    heightHint: 'ok',
    angleSide: 'front',
    outline: null,
    bull: null,
    points: [],
  }),
);

// The limit of 45 is itself not dark, and a negative brightness means not measured.
test.each([
  [44, true],
  [45, false],
  [-1, false],
  [undefined, false],
])('a brightness of %s is dark: %s', (luma, dark) => expect(setup({ luma })).toMatchObject({ dark, luma: luma ?? -1 }));

test('a native view’s nulls count as left out', () => {
  const nulls = Object.fromEntries(['n', 'w', 'h', 'luma', 'r', 'e', 'p', 'cx', 'cy'].map((key) => [key, null]));
  expect(setup(nulls)).toEqual(setup());
  expect(setup({ ...nulls, r: BEST })).toEqual(setup({ r: BEST }));
});

test('a squash along a diagonal counts as an angle', () => {
  const along = (degrees: number) => Math.hypot(200 * Math.cos(degrees), 400 * Math.sin(degrees));
  // The radii come to about 240, 377, 377 and 240, then the same again. The widest pair measures
  // 755, yet setup works out the full 800 that lies between two samples.
  const r = range(0, 7).map((k) => along((k * Math.PI) / 4 + Math.PI / 8));
  expect(setup({ ...HD, r }).angleDeg).toBeGreaterThan(45);
});

test('the outline follows the eight points of the outer wire', () => {
  const turn = Math.PI / 6;
  const e = range(0, 7).flatMap((k) => {
    const [x, y] = [300 * Math.cos((k * Math.PI) / 4), 200 * Math.sin((k * Math.PI) / 4)];
    // Turns each point by 30 degrees, then moves it to the centre at 900, 500.
    return [900 + x * Math.cos(turn) - y * Math.sin(turn), 500 + x * Math.sin(turn) + y * Math.cos(turn)];
  });
  const { outline } = setup({ ...HD, r: BEST, e });
  expect(outline).toEqual(ellipseOf(e));
  for (const [key, value] of Object.entries({ cx: 900, cy: 500, rx: 300, ry: 200, rot: 30 })) {
    expect(outline?.[key as 'cx']).toBeCloseTo(value);
  }
  // With 15 numbers instead of 16 the outline falls back to the radii, which know no rotation.
  expect(setup({ ...HD, r: BEST, e: e.slice(1) }).outline?.rot).toBe(0);
});

test('markers without a position are left out', () => {
  // Six markers as x, y and seen. The second is unseen but has a position and stays; the third, at
  // -1, drops out and leaves five.
  const p = [10, 20, 1, 30, 40, 0, -1, -1, 0, 50, 60, 1, 70, 80, 1, 90, 100, 1];
  const { points } = setup({ r: BEST, p });
  expect(points).toHaveLength(5);
  expect(points.slice(0, 2)).toEqual([
    { x: 10, y: 20, found: true },
    { x: 30, y: 40, found: false },
  ]);
  // 17 numbers are too few for six markers, so none is read.
  expect(setup({ r: BEST, p: p.slice(1) }).points).toEqual([]);
});
