import { type ColorRepresentation, DirectionalLight, type Vector3 } from 'three';

interface KeyLight {
  color: ColorRepresentation;
  intensity: number;
  position: Vector3;
  /** Half the width and height of the play area, as the light sees it. */
  reach: { x: number; y: number };
  shadowTexels: 1024 | 2048;
}

/** The one light that casts shadows, unless the light look has turned them off. It shines at the origin. */
export function keyLight({ color, intensity, position, reach, shadowTexels }: KeyLight): DirectionalLight {
  const light = new DirectionalLight(color, intensity);
  light.position.copy(position);
  light.castShadow = true;
  light.shadow.mapSize.setScalar(shadowTexels);
  light.shadow.bias = -0.0004;
  light.shadow.normalBias = 0.04;
  light.shadow.radius = 2.5;
  const box = { left: -reach.x, right: reach.x, top: reach.y, bottom: -reach.y, near: 1, far: 2 * position.length() };
  Object.assign(light.shadow.camera, box);
  return light;
}
