/*
 * Simulates boards with a known direction and zero, checks that fitAngles and faceAngle undo them,
 * and pins the tie and the darts that teach nothing.
 */
import { expect, test } from 'vitest';
import { type AngleSample, faceAngle, fitAngles, teachesAngle } from './angle-fit';
import { angleOf, BOARD_ORDER, segmentAt } from './board';

test.each([
  { sign: 1, zero: Math.PI / 2 },
  { sign: -1, zero: 0 },
  { sign: -1, zero: 3 },
  { sign: 1, zero: -2.2 },
])('a board with sign $sign and its zero at $zero is learnt from three darts', ({ sign, zero }) => {
  // Inverts faceAngle. The strays average 0.01 radians, so the fitted zero is off by about that,
  // far less than half a bed, 0.157.
  const theta = (segment: number, stray = 0) => sign * (zero - angleOf(segment)) + stray;
  const samples: AngleSample[] = [
    [20, theta(20, 0.1)],
    [5, theta(5, -0.12)],
    [19, theta(19, 0.05)],
  ];
  expect(fitAngles(samples, 4)).toBeNull();
  const fit = fitAngles(samples, 3);
  expect(fit?.sign).toBe(sign);
  expect(BOARD_ORDER.map((segment) => fit && segmentAt(faceAngle(fit, theta(segment))))).toEqual(BOARD_ORDER);
});

test('darts in one bed cannot tell the direction, which is then anticlockwise', () => {
  for (const segment of BOARD_ORDER) {
    const samples = [0.31, 0.4, 0.47].map((theta): AngleSample => [segment, theta]);
    // Both directions err equally up to rounding, so the default sign stands.
    expect(fitAngles(samples, 3)?.sign).toBe(1);
  }
});

test('only numbers hit over 20 mm out teach the angle', () => {
  const taught = [teachesAngle(20, 20), teachesAngle(20, 20.1), teachesAngle(25, 30), teachesAngle(0, 180)];
  expect(taught).toEqual([false, true, false, false]);
});
