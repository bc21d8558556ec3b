/*
 * Checks the paint by its coverage and raw pixels: flight, overpainting, wedges, rain, copies and
 * drips. Fixed seeds make each run alike, and `settle` brings the paint to rest before final
 * figures are compared.
 */
import { expect, it } from 'vitest';
import { mulberry32 } from '../../../common/random';
import { Paint, SIZE } from './paint';

const CENTRE = { x: 0, y: 0 };
const fresh = () => new Paint(mulberry32(5));
const splat = (seat: 0 | 1, radius = 45, wedge?: number) => ({
  seat,
  centre: CENTRE,
  radius,
  seconds: 0.09,
  seed: 3,
  wedge,
});

it('a splat lands after its flight, then its drips run on', () => {
  const paint = fresh();
  paint.throwSplat(splat(0));
  // Of the 0.09 s of flight 0.04 s remain, so the board is still bare; the second step lands the
  // splat.
  paint.step(0.05);
  expect(paint.coverage()).toEqual([0, 0]);
  paint.step(0.05);
  const [landed] = paint.coverage();
  // A plain disc of 45 mm on a board of 170 mm would cover 45² / 170² ≈ 7 %; the ragged edge and
  // blots shift that.
  expect(landed).toBeGreaterThan(5);
  expect(landed).toBeLessThan(12);
  paint.settle();
  expect(paint.coverage()[0]).toBeGreaterThan(landed);
  expect(paint.moving).toBe(false);
});

it('paint over the other’s colour takes that part of the board, and none leaves the board', () => {
  const paint = fresh();
  paint.throwSplat(splat(0));
  paint.settle();
  // Even the outline's shallowest point, 0.74 × 400 = 296 mm, lies beyond the board, yet the
  // raster's corners must stay bare.
  paint.throwSplat(splat(1, 400));
  paint.settle();
  expect(paint.coverage()).toEqual([0, 100]);
  expect([paint.pixels[0], paint.pixels[SIZE * SIZE - 1]]).toEqual([0, 0]);
});

it('a golden splat fills the wedge of its number', () => {
  const paint = fresh();
  paint.throwSplat(splat(1, 1, 6));
  paint.settle();
  // Takes pixels from the centre with y upwards, while the raster's rows run down.
  const owner = (x: number, y: number) => paint.pixels[(SIZE / 2 - y) * SIZE + SIZE / 2 + x];
  // The 6 lies at the right. The last point is about 14.6° off its middle, outside the half wedge
  // of roughly 10°.
  expect([owner(480, 0), owner(60, 0), owner(-480, 0), owner(0, 480), owner(460, 120)]).toEqual([2, 2, 0, 0, 0]);
});

it('rain washes about a tenth of one colour and leaves the other', () => {
  const paint = fresh();
  expect(paint.rain(0)).toBe(false);
  paint.throwSplat(splat(0, 100));
  paint.settle();
  paint.throwSplat(splat(1, 30));
  paint.settle();
  const [pink, green] = paint.coverage();
  expect(paint.rain(0)).toBe(true);
  paint.settle();
  const [left, untouched] = paint.coverage();
  expect(left / pink).toBeGreaterThan(0.8);
  expect(left / pink).toBeLessThan(0.95);
  expect(untouched).toBe(green);
});

it('a copy keeps what is still to come and never changes with its original', () => {
  const paint = fresh();
  paint.throwSplat(splat(0));
  const kept = paint.copy();
  paint.settle();
  expect([kept.coverage(), kept.moving]).toEqual([[0, 0], true]);
  kept.settle();
  expect(kept.coverage()[0]).toBeGreaterThan(5);
});

it('a dart without a balloon leaves a dot that runs down', () => {
  const paint = fresh();
  paint.dribble(1, CENTRE);
  // Pixels run row by row from the top, so the last painted index tells the lowest painted row.
  const before = paint.pixels.lastIndexOf(2);
  paint.settle();
  expect(paint.pixels.lastIndexOf(2)).toBeGreaterThan(before + 20 * SIZE);
});
