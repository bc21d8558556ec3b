import { type Color, type IUniform, ShaderMaterial } from 'three';

/** `vAt` is the place in the world. */
const VERTEX = `
varying vec3 vAt;
void main() {
  vAt = (modelMatrix * vec4(position, 1.0)).xyz;
  gl_Position = projectionMatrix * viewMatrix * vec4(vAt, 1.0);
}`;

interface Air {
  haze: Color;
  /** From how far to how far away the water melts into the haze. */
  melts: readonly [near: number, far: number];
}

/**
 * The material of a sea that reaches to the horizon. `water` is GLSL with a function `vec4 water()`: the colour at `vAt`
 * and `time`, which is one of the uniforms.
 */
export function seaSurface(
  water: string,
  { haze, melts: [near, far] }: Air,
  uniforms: Record<string, IUniform>,
): ShaderMaterial {
  const fragmentShader = `
uniform float time;
uniform vec3 haze;
varying vec3 vAt;
${water}
void main() {
  vec4 seen = water();
  float away = smoothstep(${near.toFixed(1)}, ${far.toFixed(1)}, distance(vAt, cameraPosition));
  gl_FragColor = vec4(mix(seen.rgb, haze, away), seen.a);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;
  return new ShaderMaterial({ vertexShader: VERTEX, fragmentShader, uniforms: { ...uniforms, haze: { value: haze } } });
}
