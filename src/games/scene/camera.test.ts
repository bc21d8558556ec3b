/*
 * Checks by projection where a `TargetCamera` draws points when only part of the canvas is free.
 * Cases reshape the camera to an aspect, aim it, snap it into a room and compare shares of the
 * canvas. A room holds its centre in x and y, then its width and height.
 */
import { Vector3, Vector4 } from 'three';
import { expect, it } from 'vitest';
import { TargetCamera } from './camera';

const LENS = { fov: 40, near: 1, far: 100, rate: 2 };
const LOOK = new Vector3(0, 2, 0);

/** Where a point is drawn, as shares of the canvas from its top left. */
function drawn(camera: TargetCamera, point: Vector3) {
  // `project` uses the inverse world matrix, which is stale until this runs.
  camera.updateMatrixWorld();
  const { x, y } = point.clone().project(camera);
  return { x: (x + 1) / 2, y: (1 - y) / 2 };
}

function aimed(aspect: number, room?: Vector4, lens = {}): TargetCamera {
  const camera = new TargetCamera({ ...LENS, ...lens });
  camera.reshape(aspect);
  camera.from(0, 2, 10).towards(LOOK.x, LOOK.y, LOOK.z);
  camera.snap(room);
  return camera;
}

it.each([
  ['the whole canvas', 16 / 9, new Vector4(0.5, 0.5, 1, 1)],
  ['between two bars', 1.4, new Vector4(0.5, 0.4, 1, 0.6)],
  ['beside a panel', 2, new Vector4(0.3, 0.5, 0.6, 1)],
  ['a strip over a sheet', 0.5, new Vector4(0.5, 0.15, 1, 0.3)],
])('keeps a 16:9 view in the room: %s', (_, aspect, room) => {
  const camera = aimed(aspect, room);
  const middle = drawn(camera, LOOK);
  expect([middle.x, middle.y]).toEqual([expect.closeTo(room.x, 3), expect.closeTo(room.y, 3)]);
  // A corner of what the view was composed for.
  const high = 10 * Math.tan((20 * Math.PI) / 180);
  // Half of the 40 degree lens at a distance of 10 gives a height of about 3.64 and a width of
  // about 6.47.
  const corner = drawn(camera, new Vector3((high * 16) / 9, 2 + high, 0));
  expect(corner.x).toBeLessThanOrEqual(room.x + room.z / 2 + 0.001);
  expect(corner.y).toBeGreaterThanOrEqual(room.y - room.w / 2 - 0.001);
});

it('may lose its sides, rather than its size, in an upright room', () => {
  const size = (camera: TargetCamera) => drawn(camera, LOOK).y - drawn(camera, new Vector3(0, 3, 0)).y;
  // The view widens by 0.8 / 0.6 here and by (16 / 9) / 0.6 without the option, so sizes differ
  // about 2.2 times.
  expect(size(aimed(0.6, undefined, { minUprightAspect: 0.8 }))).toBeGreaterThan(2 * size(aimed(0.6)));
});
