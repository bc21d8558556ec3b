/*
 * Draws a soap bubble as a sphere with a strong rim and an almost clear middle. The vertex shader
 * passes on the normal and the direction to the eye, from which the fragment shader works out
 * colour and opacity; the time comes from one uniform object that the bubbles share.
 */
import { Mesh, ShaderMaterial, SphereGeometry } from 'three';

const VERTEX = `
varying vec3 vFacing;
varying vec3 vSeen;
void main() {
  vec4 seen = modelViewMatrix * vec4(position, 1.0);
  vFacing = normalize(normalMatrix * normal);
  vSeen = normalize(-seen.xyz);
  gl_Position = projectionMatrix * seen;
}`;

/**
 * `edge` is 0 where the film faces the eye, giving an opacity of 0.1, and 1 at the rim, where it
 * is clamped to 1.
 */
const FRAGMENT = `
uniform float time;
varying vec3 vFacing;
varying vec3 vSeen;
void main() {
  float edge = 1.0 - max(dot(normalize(vFacing), normalize(vSeen)), 0.0);
  vec3 film = 0.55 + 0.45 * cos(6.2832 * (1.2 * edge + 0.6 * vFacing.y + 0.25 * time + vec3(0.0, 0.33, 0.67)));
  float shine = pow(max(dot(normalize(vFacing), normalize(vec3(0.45, 0.75, 0.5))), 0.0), 40.0);
  gl_FragColor = vec4(mix(vec3(0.8, 0.95, 1.0), film, 0.75) + shine, clamp(0.95 * edge * edge + 0.1 + shine, 0.0, 1.0));
  #include <colorspace_fragment>
}`;

/** The colours of a soap film drift over all bubbles alike. */
export const filmTime = { value: 0 };

export class Bubble extends Mesh<SphereGeometry, ShaderMaterial> {
  constructor() {
    super(
      new SphereGeometry(1, 28, 18),
      new ShaderMaterial({
        vertexShader: VERTEX,
        fragmentShader: FRAGMENT,
        uniforms: { time: filmTime },
        transparent: true,
        depthWrite: false,
      }),
    );
    this.renderOrder = 8;
    this.visible = false;
  }
}
