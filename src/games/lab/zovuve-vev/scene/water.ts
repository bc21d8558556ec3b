/*
 * Lays a flat disc of sea whose colour comes from a shader: swells tilt the surface, sky and sun
 * are mirrored in it, and the lighthouse's beam draws a bright track over it. The moving inputs
 * are small objects with a value, shared with the material, so writing to that value is enough to
 * change the picture.
 */
import { CircleGeometry, Color, Mesh, type ShaderMaterial, Vector2, Vector3 } from 'three';
import { seaSurface } from '../../../scene/sea/surface';
import { HAZE, TOWER } from './layout';

/** Four crossing swells under an evening sky, and the lighthouse's beam that sweeps over them. */
const WATER = `
uniform float angle, strength, flare;
uniform vec2 lamp;
uniform vec3 sun;
vec2 swell(vec2 way, float often, float speed, float high) {
  return way * cos(dot(vAt.xz, way) * often + time * speed) * high;
}
vec4 water() {
  vec2 slope = swell(vec2(0.9, 0.3), 1.3, 1.3, 0.16) + swell(vec2(-0.4, 1.0), 2.1, 1.9, 0.12)
    + swell(vec2(0.6, -0.8), 3.7, 2.6, 0.08) + swell(vec2(-0.95, -0.2), 6.3, 3.4, 0.05);
  float away = distance(vAt, cameraPosition);
  vec3 eye = (cameraPosition - vAt) / away;
  slope *= mix(0.35, 0.8, smoothstep(9.0, 24.0, away)) * (1.0 - 0.7 * smoothstep(24.0, 70.0, away));
  vec3 normal = normalize(vec3(-slope.x, 1.0, -slope.y));
  vec3 mirrored = reflect(-eye, normal);
  float fresnel = pow(1.0 - max(dot(normal, eye), 0.0), 4.0);
  vec3 colour = mix(vec3(0.01, 0.05, 0.15), vec3(0.05, 0.06, 0.22), smoothstep(8.0, 60.0, away));
  colour *= clamp(1.0 + (0.5 * normal.x - 0.85 * normal.z) * 2.0, 0.55, 1.6);
  vec3 sky = mix(vec3(1.0, 0.36, 0.22), vec3(0.1, 0.05, 0.26), smoothstep(0.02, 0.26, mirrored.y));
  colour = mix(colour, sky, clamp(0.75 * fresnel, 0.0, 0.55));
  float glitter = max(dot(normalize(mirrored), sun), 0.0);
  colour += vec3(1.0, 0.6, 0.3) * (2.6 * pow(glitter, 420.0) + 0.5 * pow(glitter, 40.0));

  vec2 out_ = vAt.xz - lamp;
  float far = length(out_);
  float off = atan(-out_.y, out_.x) - angle;
  off = atan(sin(off), cos(off));
  float track = exp(-off * off * 34.0 * (0.4 + 0.05 * far)) * smoothstep(2.0, 6.0, far) * exp(-far / 34.0) * strength;
  float sparkle = 0.55 + 0.45 * sin(3.1 * vAt.x + 2.0 * time) * sin(2.7 * vAt.z - 1.6 * time) + 2.0 * (slope.x + slope.y);
  colour += vec3(1.0, 0.72, 0.3) * max(0.0, sparkle) * (0.75 * track + 0.35 * (0.25 + flare) * exp(-far / 7.0));
  return vec4(colour, 1.0);
}`;

/**
 * The shader measures angles about the tower as Lighthouse does, and wraps the difference from the
 * beam into half a turn either way. So whole turns in the angle do no harm: 7.28 lights nearly the
 * same water as 1.
 */
export class Water extends Mesh<CircleGeometry, ShaderMaterial> {
  readonly time = { value: 0 };
  /** Where the beam points, about the vertical, and how bright it is. */
  readonly angle = { value: 1 };
  readonly strength = { value: 0.6 };
  /**
   * Brightens the water close round the tower, fading with distance over 7 units; some light stays
   * there even at 0.
   */
  readonly flare = { value: 0 };

  /**
   * The disc is built upright, so it is laid flat and then moved to z = 10. The shader compares
   * the lamp with the xz of a point, so the vector's second part is z.
   */
  constructor() {
    const { x, z } = TOWER.at;
    super(
      new CircleGeometry(110, 64).rotateX(-Math.PI / 2).translate(0, 0, 10),
      seaSurface(
        WATER,
        { haze: new Color(HAZE), melts: [34, 96] },
        {
          sun: { value: new Vector3(0.32, 0.06, -1).normalize() },
          lamp: { value: new Vector2(x, z) },
        },
      ),
    );
    // Fields get their values after super returns, so these couldn't be handed over in the call
    // above.
    const { time, angle, strength, flare } = this;
    Object.assign(this.material.uniforms, { time, angle, strength, flare });
  }
}
