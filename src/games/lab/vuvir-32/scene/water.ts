/*
 * Lays a flat sheet of sea whose colour is worked out per pixel by the GLSL text below. That text
 * bends the normal with the swells, then mixes the water's own colour with a reflected sunset
 * according to the viewing angle. The mesh owns one time object and shares it with the material,
 * so a call to update is enough to set the waves moving.
 */
import { Color, Mesh, PlaneGeometry, type ShaderMaterial, Vector3 } from 'three';
import { seaSurface } from '../../../scene/sea/surface';
import { HAZE } from './layout';

/**
 * The shader raises a dot product with this to the power 900, so its length must be 1. The raw
 * vector is about 0.997 long, and that alone would cut the glint to some 7 percent.
 */
const SUN = new Vector3(-0.18, 0.035, -0.98).normalize();

/** Four crossing swells give the slope; the evening sky and the low sun break on it. */
const WATER = `
uniform vec3 sun;
vec4 water() {
  float x = vAt.x, z = vAt.z, t = time;
  float dx = 0.5 * cos(0.9 * x + 0.2 * z + 0.8 * t) + 0.35 * cos(2.3 * x + 0.7 * z - 1.3 * t)
    + 0.2 * cos(4.1 * (x - z) + 2.0 * t) + 0.1 * cos(7.3 * x + 3.1 * z - 2.7 * t);
  float dz = 0.5 * cos(1.1 * z - 0.3 * x - 0.7 * t) + 0.35 * cos(2.7 * z - 0.5 * x + 1.1 * t)
    + 0.2 * cos(3.6 * (x + z) - 1.8 * t) + 0.1 * cos(6.9 * z - 2.6 * x + 2.4 * t);
  vec3 normal = normalize(vec3(-0.07 * dx, 1.0, -0.11 * dz));
  vec3 eye = normalize(cameraPosition - vAt);
  vec3 mirrored = reflect(-eye, normal);
  float fresnel = 0.05 + 0.95 * pow(1.0 - max(dot(normal, eye), 0.0), 4.0);
  vec3 sky = mix(vec3(1.0, 0.42, 0.2), vec3(0.2, 0.09, 0.25), pow(clamp(2.5 * mirrored.y, 0.0, 1.0), 0.7));
  float s = max(dot(normalize(mirrored), sun), 0.0);
  sky += vec3(1.0, 0.72, 0.38) * (5.0 * pow(s, 900.0) + 0.9 * pow(s, 60.0) + 0.25 * pow(s, 8.0));
  vec3 body = mix(vec3(0.004, 0.06, 0.1), vec3(0.02, 0.21, 0.25), clamp(0.45 + 0.08 * dx + 0.05 * dz, 0.0, 1.0));
  vec3 colour = mix(body, sky, clamp(0.75 * fresnel, 0.0, 0.62));
  return vec4(colour, 1.0);
}`;

export class Water extends Mesh<PlaneGeometry, ShaderMaterial> {
  readonly #time = { value: 0 };

  constructor() {
    const air = { haze: new Color(HAZE), melts: [40, 125] } as const;
    super(new PlaneGeometry(260, 200).rotateX(-Math.PI / 2), seaSurface(WATER, air, { sun: { value: SUN } }));
    // Swaps in the object itself, not its number, so that later writes in update reach the shader.
    this.material.uniforms.time = this.#time;
    this.position.z = -60;
  }

  update(t: number): void {
    this.#time.value = t;
  }
}
