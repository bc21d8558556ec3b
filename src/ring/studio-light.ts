// What metal and glass mirror: a photographer's panels of light, worked out rather than drawn and blurred, so that weak
// devices have them at once.
import type { MeshStandardMaterial } from 'three';

/** Colour, strength, where a panel hangs, and half its width and height as seen from the ring. */
const PANELS: [color: [number, number, number], strength: number, at: string, half: string][] = [
  [[1, 0.96, 0.9], 6, '0.25, 0.88, 0.38', '0.5, 0.25'],
  [[1, 1, 1], 5, '-0.84, 0.24, 0.48', '0.09, 0.5'],
  [[0.86, 0.91, 1], 4, '0.95, 0.14, 0.27', '0.07, 0.7'],
  [[0.78, 1, 0.35], 2.5, '-0.35, -0.18, -0.92', '0.4, 0.08'],
  [[1, 1, 1], 3, '0.0, 0.45, -0.89', '0.6, 0.06'],
  // In front, narrow: they run round the ring's sloping face as it turns.
  [[1, 1, 1], 9, '0.35, -0.12, 0.93', '0.05, 0.5'],
  [[1, 0.95, 0.86], 6, '-0.26, 0.0, 0.97', '0.04, 0.4'],
];

const vector = (parts: number[]) => `vec3(${parts.map((part) => part.toFixed(3)).join(', ')})`;

const STUDIO = `
float within(float at, float half_, float blur) {
  return smoothstep(-half_ - blur, -half_ + blur, at) - smoothstep(half_ - blur, half_ + blur, at);
}
float panel(vec3 way, vec3 at, vec2 half_, float blur) {
  vec3 middle = normalize(at);
  vec3 side = normalize(vec3(middle.z, 0.0, -middle.x));
  float ahead = dot(way, middle);
  vec2 place = vec2(dot(way, side), dot(way, cross(middle, side))) / max(ahead, 0.01);
  return ahead <= 0.0 ? 0.0 : within(place.x, half_.x, blur) * within(place.y, half_.y, blur);
}
vec3 studio(vec3 way, float roughness) {
  float blur = 0.02 + 0.75 * roughness;
  vec3 light = mix(vec3(0.02, 0.022, 0.025), vec3(0.09, 0.1, 0.11), 0.5 + 0.5 * way.y);
  ${PANELS.map(
    ([color, strength, at, half]) =>
      `light += ${vector(color.map((part) => part * strength))} * panel(way, vec3(${at}), vec2(${half}), blur);`,
  ).join('\n  ')}
  return light;
}`;

const MIRRORED = `
  vec3 seenFrom = normalize(vViewPosition);
  vec3 mirrored = inverseTransformDirection(reflect(-seenFrom, normal), viewMatrix);
  float grazing = pow(1.0 - saturate(dot(normal, seenFrom)), 5.0) * (1.0 - roughnessFactor);
  vec3 mirrors = mix(vec3(0.04), diffuseColor.rgb, metalnessFactor);
  totalEmissiveRadiance += (mirrors + (1.0 - mirrors) * grazing) * studio(mirrored, roughnessFactor);`;

/** Lets a material mirror the studio. */
export function inStudio(material: MeshStandardMaterial): MeshStandardMaterial {
  const before = material.onBeforeCompile;
  material.onBeforeCompile = (shader, renderer) => {
    before.call(material, shader, renderer);
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <common>', `#include <common>${STUDIO}`)
      .replace('#include <lights_physical_fragment>', `${MIRRORED}\n#include <lights_physical_fragment>`);
  };
  return material;
}
