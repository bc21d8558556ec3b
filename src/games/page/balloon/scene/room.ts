/*
 * Fills the whole screen with a soft backdrop worked out in the shader, whatever the camera does.
 * The two uniforms are open fields that the scene writes in each frame.
 */
import { Mesh, PlaneGeometry, ShaderMaterial } from 'three';

/**
 * The plane reaches from -0.5 to 0.5, so doubling it covers the screen exactly. No camera matrix
 * is used, and a depth of 1 puts it at the far end.
 */
const VERTEX = `
varying vec2 vAt;
void main() {
  vAt = uv;
  gl_Position = vec4(2.0 * position.xy, 1.0, 1.0);
}`;

/**
 * `aspect` widens x so that the lamps stay round on any screen. The faint noise at the end, at
 * most 1/256 either way, breaks up bands in the dark gradients.
 */
const FRAGMENT = `
uniform float time, aspect;
varying vec2 vAt;
float glow(vec2 centre, vec2 reach) {
  vec2 away = (vAt - centre) / reach;
  return exp(-dot(away, away) * 2.2);
}
float hash(vec2 p) { return fract(sin(dot(p, vec2(12.9898, 78.233))) * 43758.5453); }
void main() {
  vec3 seen = mix(vec3(0.09, 0.03, 0.19), vec3(0.36, 0.17, 0.62), glow(vec2(0.5, 0.58), vec2(0.62, 0.75)));
  seen += vec3(0.62, 0.13, 0.36) * 0.8 * glow(vec2(0.04, 0.68), vec2(0.34, 0.5));
  seen += vec3(0.06, 0.5, 0.28) * 0.7 * glow(vec2(0.97, 0.3), vec2(0.34, 0.5));
  // Lamps out of focus, far behind.
  for (float k = 0.0; k < 11.0; k++) {
    vec2 centre = vec2(hash(vec2(k, 1.0)), hash(vec2(k, 2.0)));
    centre += 0.02 * vec2(sin(0.21 * time + k), cos(0.17 * time + 2.0 * k));
    float size = 0.035 + 0.06 * hash(vec2(k, 3.0));
    float far = length((vAt - centre) * vec2(aspect, 1.0));
    float disc = smoothstep(size, size * 0.9, far) * (0.55 + 0.45 * smoothstep(size * 0.6, size, far));
    vec3 colour = mod(k, 3.0) < 1.0 ? vec3(1.0, 0.45, 0.72) : mod(k, 3.0) < 2.0 ? vec3(0.4, 1.0, 0.7) : vec3(0.75, 0.6, 1.0);
    seen += colour * disc * 0.07;
  }
  gl_FragColor = vec4(seen + (hash(vAt * 917.0) - 0.5) / 128.0, 1.0);
}`;

/** What lies behind it all: violet dusk with a pink and a green glow. */
export class Room extends Mesh<PlaneGeometry, ShaderMaterial> {
  readonly time = { value: 0 };
  readonly aspect = { value: 1 };

  constructor() {
    const paint = new ShaderMaterial({ vertexShader: VERTEX, fragmentShader: FRAGMENT, depthWrite: false });
    super(new PlaneGeometry(), paint);
    // The material shares these objects, so change their `value` and don't replace them.
    paint.uniforms.time = this.time;
    paint.uniforms.aspect = this.aspect;
    // The mesh's place says nothing about where it shows, so culling by it could make the backdrop
    // vanish.
    this.frustumCulled = false;
    this.renderOrder = -3;
  }
}
