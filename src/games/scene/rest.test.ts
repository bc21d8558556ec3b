/*
 * Steps a `Rest` in ticks of 0.1 s until its pace is 0, to show that setting a property of the
 * wrapped scene leaves the world at rest, while calling a method wakes it.
 */
import { expect, it } from 'vitest';
import { Rest } from './rest';

it('rests once a moment is over, and wakes with the next call from the page', () => {
  const rest = new Rest();
  const scene = rest.disturbedBy({ speed: 1, show: () => 4000, set: () => {} });
  const movesFor = () => {
    let seconds = 0;
    while (rest.pace(0.1, false) > 0) seconds += 0.1;
    return seconds;
  };
  movesFor();
  scene.speed = 2;
  expect([scene.speed, movesFor()]).toEqual([2, 0]);
  scene.set();
  expect(movesFor()).toBeCloseTo(2.5, 0);
  expect([scene.show(), movesFor() > 4]).toEqual([4000, true]);
  expect(rest.pace(0.1, true)).toBe(1);
});
