/*
 * Draws the sky on the inside of a sphere, coloured in the shader by direction alone. Height
 * blends the horizon into the middle and the zenith, and nearness to the sun adds a glow and a
 * white disc.
 */
import { BackSide, Color, type ColorRepresentation, Mesh, ShaderMaterial, SphereGeometry, Vector3 } from 'three';
import { BODY_VERTEX } from '../vertices';

export interface Daylight {
  zenith: ColorRepresentation;
  middle: ColorRepresentation;
  /** Also the fog's colour, so that the land fades into the sky. */
  horizon: ColorRepresentation;
  sun: ColorRepresentation;
  /** Towards the sun. */
  sunAt: Vector3;
}

/**
 * Below the horizon the height is held at 0, so the horizon's colour goes on downwards. The low
 * power gives a wide glow, the high one a tight one, and the disc reaches about 3 degrees from its
 * centre.
 */
const FRAGMENT = `
uniform vec3 zenith, middle, horizon, sun, sunAt;
varying vec3 vAt;
void main() {
  vec3 at = normalize(vAt);
  float height = max(0.0, at.y);
  vec3 colour = mix(horizon, middle, smoothstep(0.0, 0.22, height));
  colour = mix(colour, zenith, smoothstep(0.18, 0.75, height));
  float near = max(0.0, dot(at, sunAt));
  colour = mix(colour, sun, 0.3 * pow(near, 8.0) + 0.45 * pow(near, 90.0));
  colour = mix(colour, vec3(1.0), smoothstep(0.9986, 0.999, near));
  gl_FragColor = vec4(colour, 1.0);
  #include <colorspace_fragment>
}`;

/** A sky with its sun. It lies behind everything, whatever its size. */
export function skyDome({ sunAt, ...colours }: Daylight, radius = 100): Mesh {
  // The keys of `Daylight` become the uniform names, so renaming one means renaming it in the
  // shader.
  const uniforms = Object.fromEntries(
    Object.entries(colours).map(([name, colour]) => [name, { value: new Color(colour) }]),
  );
  const material = new ShaderMaterial({
    vertexShader: BODY_VERTEX,
    fragmentShader: FRAGMENT,
    uniforms: { ...uniforms, sunAt: { value: new Vector3().copy(sunAt).normalize() } },
    side: BackSide,
    depthWrite: false,
    depthTest: false,
    fog: false,
  });
  const dome = new Mesh(new SphereGeometry(radius, 24, 16), material);
  // Drawn first and without touching depth, so whatever comes later covers it.
  dome.renderOrder = -10;
  dome.frustumCulled = false;
  return dome;
}
