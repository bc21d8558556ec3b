/*
 * Takes one landing per row from a point on the board to the score taken. The point becomes the
 * board's reading, candidates() adds what a more forgiving board could give, and choose() settles
 * on one by the aim.
 */
import { expect, test } from 'vitest';
import { hitAt, pointAt } from '../../common/board';
import { shotLabel } from '../../common/dart';
import { candidates, choose } from './enlarge';

const T20 = { segment: 20, multiplier: 3 };
const S20 = { segment: 20, multiplier: 1 };
const D20 = { segment: 20, multiplier: 2 };

// At factor 1.5 a bed's half width of 9° grows to 13.5°, so with T20 aimed at, 13° still scores it
// and 14° falls to T1. An aim at D20 finds no double at 108 mm, so the most points win: T20.
test.each([
  { rho: 108, degrees: 0, factor: 1.5, scores: 'T20' },
  { rho: 109.1, degrees: 0, factor: 1.5, scores: 'S20' },
  { rho: 108, degrees: 0, factor: 1.5, learnt: false, scores: 'T20' },
  { rho: 108, degrees: 0, factor: 1.5, aim: S20, scores: 'S20' },
  { rho: 108, degrees: 0, factor: 1.5, aim: D20, scores: 'T20' },
  { rho: 103, degrees: 0, factor: 1.5, aim: S20, scores: 'T20' },
  { rho: 12, degrees: 0, factor: 2, scores: 'BULL' },
  { rho: 23, degrees: 0, factor: 1.5, scores: '25' },
  { rho: 23, degrees: 0, factor: 1.5, aim: S20, scores: 'S20' },
  { rho: 108, degrees: 13, factor: 1.5, aim: T20, scores: 'T20' },
  { rho: 130, degrees: -13, factor: 1.5, aim: T20, scores: 'S20' },
  { rho: 108, degrees: 14, factor: 1.5, aim: T20, scores: 'T1' },
  { rho: 108, degrees: 13, factor: 1.5, scores: 'T1' },
  { rho: 130, degrees: 10, factor: 2, aim: T20, learnt: false, scores: 'S1' },
  { rho: 171, degrees: 90, factor: 1.5, scores: 'D6' },
  { rho: 171, degrees: 12, factor: 1.5, aim: S20, scores: 'D20' },
  { rho: 171, degrees: 90, factor: 1.5, learnt: false, scores: 'MISS' },
  { rho: 176, degrees: 90, factor: 1.5, scores: 'MISS' },
])('$rho mm out at $degrees° scores $scores (%o)', ({ rho, degrees, factor, aim, learnt = true, scores }) => {
  const angle = (degrees * Math.PI) / 180;
  const { segment, multiplier } = hitAt(pointAt(rho, angle));
  // A multiplier of 0 becomes 1. A null angle keeps candidates() from offering the bed of another
  // number.
  const landing = { reading: { segment, multiplier: multiplier || 1 }, rho, angle: learnt ? angle : null };
  const options = candidates(landing, factor, aim?.segment);
  const chosen = choose(options, aim);
  // A game that chooses for itself may know none better.
  expect(options[0]).toEqual(landing.reading);
  expect(chosen && shotLabel(chosen)).toBe(scores);
});
