/*
 * Checks the showcase's plan without drawing anything: which shot runs when, how far the camera
 * steps back, and where parts move and turn. The functions depend on their arguments alone, so
 * plain numbers and vectors are enough.
 */
import { Vector3 } from 'three';
import { expect, test } from 'vitest';
import { offsetOf, type PartPlace, SHOTS, SHOW_SECONDS, shotAt, stepBack, turnOf, wholeTurn } from './shots';

test('the showcase runs 33.9 s through its seven shots, and stays on the last', () => {
  expect(SHOW_SECONDS).toBeCloseTo(33.9);
  expect(shotAt(3.19).index).toBe(0);
  // A shot's end already belongs to the next one, which starts at 0.
  expect(shotAt(3.2)).toEqual({ index: 1, u: 0 });
  // The third shot starts at 3.2 + 4.6 = 7.8 and lasts 7 seconds, so 3.5 more is its middle.
  expect(shotAt(7.8 + 3.5)).toEqual({ index: 2, u: expect.closeTo(0.5) });
  expect(shotAt(40)).toEqual({ index: 6, u: 1 });
});

// At aspect 0.5 the sum gives 1.15 / 0.5 = 2.3, which is capped at 2.2.
test.each([
  [400 / 800, false, 2.2],
  [600 / 800, false, 1.15 / 0.75],
  [400 / 800, true, 1],
  [1180 / 820, false, 1],
])('in a window of aspect %f (framed for it: %s) the camera stands %f times as far', (aspect, fits, times) =>
  expect(stepBack(aspect, fits)).toBeCloseTo(times),
);

/**
 * Outwards is straight up, so a part's outward way shows in y and its forward way in z.
 */
const part = (name: string, kind: PartPlace['kind']): PartPlace => ({ name, kind, outwards: new Vector3(0, 1, 0) });
const STATION = part('podbox_1', 'pod');

test.each<[PartPlace, Parameters<typeof offsetOf>[1], [number, number, number]]>([
  [part('section_1', 'section'), 'exploded', [0, 70, 0]],
  [part('badge', 'badge'), 'burst', [0, 147, 294]],
  [STATION, 'pod', [0, 176, -240]],
  [part('podlid_1', 'pod'), 'pod', [0, 266, -200]],
  [part('podleg_1', 'pod'), 'pod', [0, 176, -360]],
  [part('podlid_2', 'pod'), 'pod', [0, 176, -240]],
  [STATION, 'four', [0, 90, 70]],
  [part('cover_1', 'cover'), 'duct', [0, 0, -90]],
  [part('inlay_1', 'inlay'), 'light', [0, 0, 26]],
  [part('badge', 'badge'), 'whole', [0, 0, 0]],
])('%o moves in "%s"', (of, mode, [x, y, z]) => {
  // At 0 seconds the sines are 0, which leaves out the swinging of pods and covers.
  const offset = offsetOf(of, mode, 0);
  expect([offset.x, offset.y, offset.z].map((value) => value + 0)).toEqual(
    [x, y, z].map((value) => expect.closeTo(value)),
  );
});

test('the station’s close-up looks at it from outside, wherever it is', () => {
  const station = new Vector3(-300, 300, 20);
  const outwards = new Vector3(-1, 1, 0).normalize();
  const view = SHOTS[2]?.view(0.5, 0.5, { station, outwards, narrow: false });
  expect(view?.target).toEqual(station);
  // Halfway there is no swing to the side, and the distance is 420 - 150 * 0.5 = 345. The shift
  // along z is at right angles to outwards and adds nothing.
  expect(view?.position.clone().sub(station).dot(outwards)).toBeCloseTo(345);
});

test('the station shows its inside first, then turns its eye to the viewer', () => {
  const eyeLooks = (u: number) => new Vector3(-1, 0, 0).applyQuaternion(turnOf(STATION, 'pod', u)).x;
  expect([0, 1].map(eyeLooks)).toEqual([-1, expect.closeTo(1)]);
});

test('a ring that stops turning goes on to the nearest whole turn', () => {
  // 5 / 2π is about 0.8 and rounds to one turn; 3 / 2π is about 0.48 and rounds to none.
  expect(wholeTurn(5)).toBeCloseTo(2 * Math.PI);
  expect(wholeTurn(3)).toBe(0);
});
