/*
 * Holds the shader functions for glowing lava and the material for the lake's surface. The
 * functions are a text block spliced into a fragment shader: noise feeds a heat value, and the
 * heat is then turned into a colour between three given shades. The land's shader splices in the
 * same block, so a change to the noise or the colour ramp alters both the lake and the streams on
 * the volcano.
 */
import { Color, ShaderMaterial, UniformsLib, UniformsUtils } from 'three';

/** Cracked rock over something hot: 0 is its crust, 1 the glow between the plates. */
export const MOLTEN = `
float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float noise(vec2 p) {
  vec2 cell = floor(p), at = fract(p);
  at = at * at * (3.0 - 2.0 * at);
  return mix(mix(hash(cell), hash(cell + vec2(1, 0)), at.x), mix(hash(cell + vec2(0, 1)), hash(cell + 1.0), at.x), at.y);
}
float molten(vec2 p, float time) {
  vec2 drift = vec2(noise(p * 0.7 + time * 0.12), noise(p * 0.7 - time * 0.1 + 9.0));
  float veins = 1.0 - abs(2.0 * noise(p + 1.6 * drift) - 1.0);
  float fine = 1.0 - abs(2.0 * noise(p * 2.3 - 1.2 * drift + 4.0) - 1.0);
  return clamp(0.72 * veins * veins + 0.4 * fine * fine * fine, 0.0, 1.0);
}
vec3 heated(float heat, vec3 deep, vec3 hot, vec3 core) {
  vec3 seen = mix(mix(deep, hot, smoothstep(0.2, 0.75, heat)), core, smoothstep(0.7, 1.05, heat));
  return pow(seen, vec3(2.2));
}`;

/**
 * The pattern is laid out by world x and z, so it does not depend on the mesh's uv. The fog chunk
 * reads a variable named mvPosition, so that name must stay.
 */
const VERTEX = `
varying vec2 vGround;
#include <fog_pars_vertex>
void main() {
  vGround = (modelMatrix * vec4(position, 1.0)).xz;
  vec4 mvPosition = modelViewMatrix * vec4(position, 1.0);
  gl_Position = projectionMatrix * mvPosition;
  #include <fog_vertex>
}`;

/**
 * Fury scales the heat from 0.85 to 1.15. A spot of 0.7 goes from 0.595 to 0.805, past the 0.7 at
 * which the core colour starts to mix in.
 */
const FRAGMENT = `
uniform float time, fury;
varying vec2 vGround;
#include <common>
#include <fog_pars_fragment>
${MOLTEN}
void main() {
  float heat = molten(vGround * 0.55, time) * (0.85 + 0.3 * fury);
  gl_FragColor = vec4(heated(heat, vec3(0.12, 0.01, 0.01), vec3(1.0, 0.25, 0.02), vec3(1.0, 0.8, 0.3)), 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
  #include <fog_fragment>
}`;

export interface Clockwork {
  time: { value: number };
  /** 0 to 1, as sudden death takes hold. */
  fury: { value: number };
}

export function lakeMaterial({ time, fury }: Clockwork): ShaderMaterial {
  // The fog uniforms are cloned so this material does not write into three's shared library
  // object. Time and fury must stay outside the clone, or later changes to their values would not
  // reach the shader.
  const uniforms = { ...UniformsUtils.clone(UniformsLib.fog), time, fury };
  return new ShaderMaterial({ vertexShader: VERTEX, fragmentShader: FRAGMENT, uniforms, fog: true });
}

export const PALETTES = [
  [new Color(0.45, 0.03, 0), new Color(1, 0.32, 0.02), new Color(1, 0.85, 0.35)],
  [new Color(0, 0.08, 0.4), new Color(0.1, 0.5, 1), new Color(0.65, 0.92, 1)],
] as const;
