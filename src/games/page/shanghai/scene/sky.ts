/*
 * Paints the sky as a dome, stars and one disc, and sends glowing lanterns up into it. The
 * constructors fix shapes and places once; after that the two `light` methods copy colours and
 * levels out of the daylight into objects that the shaders already hold. One disc serves as sun
 * and moon: before hour 1 it sinks, from then on it rises and crosses over. The lanterns climb in
 * their vertex shader, driven by the `time` they are given.
 */
import {
  AdditiveBlending,
  BackSide,
  BufferAttribute,
  BufferGeometry,
  Color,
  Group,
  Mesh,
  Points,
  PointsMaterial,
  ShaderMaterial,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
  Vector3,
} from 'three';
import type { Random } from '../../../../common/random';
import { lerp } from '../../../scene/easing';
import { tex, withStops } from '../../../scene/painting';
import { BODY_VERTEX } from '../../../scene/vertices';
import type { Daylight } from './daylight';

const STARS = 900;

/**
 * Pure `foot` up to a height of -0.09 and pure `top` from 0.53, blended between. Two powers of the
 * nearness to the disc add a wide glow and a tight one.
 */
const DOME_FRAGMENT = `
uniform vec3 foot, top, disc, discAt;
varying vec3 vAt;
void main() {
  vec3 at = normalize(vAt);
  vec3 colour = mix(foot, top, pow(clamp(at.y * 1.6 + 0.15, 0.0, 1.0), 0.8));
  float near = max(0.0, dot(at, normalize(discAt)));
  colour += disc * (0.22 * pow(near, 14.0) + 0.3 * pow(near, 120.0));
  gl_FragColor = vec4(colour, 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

function stars(random: Random): Points<BufferGeometry, PointsMaterial> {
  // Points on a sphere of radius 380, from about 7 to 58 degrees up, then moved 60 back.
  const places = Array.from({ length: STARS }, () => {
    const bearing = 2 * Math.PI * random();
    const rise = lerp(0.12, 1.02, random());
    return [
      380 * Math.cos(rise) * Math.cos(bearing),
      380 * Math.sin(rise),
      380 * Math.cos(rise) * Math.sin(bearing) - 60,
    ];
  });
  const field = new BufferGeometry().setAttribute('position', new BufferAttribute(new Float32Array(places.flat()), 3));
  const look = { color: '#f4ecd8', size: 1.6, transparent: true, depthWrite: false, fog: false };
  return new Points(field, new PointsMaterial(look));
}

/** The sky with its stars, and the red sun that gives way to a pale moon. */
export class Sky extends Group {
  readonly #discAt = new Vector3();
  /**
   * The dome's uniforms hold these same objects, so `light` has to copy into them; a new `Color`
   * would not reach the shader.
   */
  readonly #paint: { foot: Color; top: Color; disc: Color } = {
    foot: new Color(),
    top: new Color(),
    disc: new Color(),
  };
  readonly #stars: Points<BufferGeometry, PointsMaterial>;
  readonly #disc: Sprite;

  constructor(random: Random) {
    super();
    const { foot, top, disc } = this.#paint;
    const dome = new Mesh(
      new SphereGeometry(400, 32, 16),
      new ShaderMaterial({
        vertexShader: BODY_VERTEX,
        fragmentShader: DOME_FRAGMENT,
        uniforms: {
          foot: { value: foot },
          top: { value: top },
          disc: { value: disc },
          discAt: { value: this.#discAt },
        },
        side: BackSide,
        depthWrite: false,
        depthTest: false,
        fog: false,
      }),
    );
    this.#stars = stars(random);
    const map = tex(256, 256, (pen) => {
      pen.fillStyle = withStops(pen.createRadialGradient(128, 128, 0, 128, 128, 128), [
        [0, '#fff'],
        [0.35, '#fff'],
        [0.38, 'rgba(255, 255, 255, 0.95)'],
        [0.4, 'rgba(255, 255, 255, 0.25)'],
        [1, 'rgba(255, 255, 255, 0)'],
      ]);
      pen.fillRect(0, 0, 256, 256);
    });
    this.#disc = new Sprite(new SpriteMaterial({ map, transparent: true, depthWrite: false, fog: false }));
    this.#disc.scale.setScalar(42);
    // The dome neither tests nor writes depth, so it has to come before the other solid things or
    // it would paint over them. Stars and disc follow at -19 and -18, behind the mountains' -7 to
    // -5.
    for (const [order, part] of [dome, this.#stars, this.#disc].entries()) {
      part.renderOrder = order - 20;
      part.frustumCulled = false;
    }
    this.add(dome, this.#stars, this.#disc);
  }

  light({ hour, colours, levels }: Daylight): void {
    const { foot, top, disc } = this.#paint;
    foot.copy(colours.skyFoot);
    top.copy(colours.skyTop);
    // From hour 1 to hour 2 the glow falls from 1.28 to 0.56 of the disc's colour.
    disc.copy(colours.disc).multiplyScalar(hour < 1 ? 1 : 2 - 0.72 * hour);
    // Down to the peaks; then the moon rises from there and crosses over.
    if (hour < 1) this.#discAt.set(70, lerp(125, 74, hour), -260);
    else this.#discAt.set(lerp(70, -80, hour - 1), lerp(74, 125, hour - 1), -260);
    // The same point feeds the dome's glow, so disc and halo move together. At hour 0.5 it is (70,
    // 99.5, -260), at 1.5 it is (-5, 99.5, -260).
    this.#disc.position.copy(this.#discAt);
    this.#disc.material.color.copy(colours.disc);
    this.#stars.material.opacity = levels.stars;
    this.#stars.visible = levels.stars > 0;
  }
}

const LANTERNS = 56;

/**
 * The height wraps between 8 and 70, so a lantern of speed 1 starts again below after 62 seconds.
 * `drift` holds speed, phase and size.
 */
const LANTERN_VERTEX = `
uniform float time, scale;
attribute vec3 drift;
varying float vGlow;
void main() {
  vec3 at = position;
  at.y = 8.0 + mod(at.y + time * drift.x, 62.0);
  at.x += 1.5 * sin(time * 0.2 + drift.y);
  vGlow = 0.8 + 0.2 * sin(time * 3.0 + drift.y * 5.0);
  vec4 seen = modelViewMatrix * vec4(at, 1.0);
  gl_PointSize = drift.z * scale / -seen.z;
  gl_Position = projectionMatrix * seen;
}`;

/**
 * `gl_PointCoord` counts downward, so y is flipped first; the paper is then wider above than below
 * and lightest at its foot. Alpha is 1 throughout, since with additive blending black adds
 * nothing.
 */
const LANTERN_FRAGMENT = `
uniform float level;
varying float vGlow;
void main() {
  vec2 at = (gl_PointCoord - 0.5) * vec2(1.0, -1.0);
  float halo = pow(max(0.0, 1.0 - 2.0 * length(at)), 2.5);
  vec2 body = abs(at) / vec2(0.12 + 0.16 * at.y, 0.17);
  float paper = 1.0 - smoothstep(0.8, 1.05, max(body.x, body.y));
  vec3 colour = mix(vec3(1.0, 0.42, 0.1), vec3(1.0, 0.86, 0.5), clamp(0.5 - at.y * 4.0, 0.0, 1.0));
  gl_FragColor = vec4(colour * (0.95 * paper + 0.22 * halo) * level * vGlow, 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** Paper lanterns that rise into the evening. */
export class SkyLanterns extends Points<BufferGeometry, ShaderMaterial> {
  readonly #level = { value: 0 };

  /** `scale` is the size in pixels of one unit at distance 1. */
  constructor(time: { value: number }, scale: { value: number }, random: Random) {
    const places = Array.from({ length: LANTERNS }, () => [
      lerp(-90, 90, random()),
      62 * random(),
      lerp(-40, -130, random()),
    ]);
    const drifts = places.map(() => [lerp(0.6, 1.4, random()), 6.3 * random(), lerp(4, 7, random())]);
    const field = new BufferGeometry();
    field.setAttribute('position', new BufferAttribute(new Float32Array(places.flat()), 3));
    field.setAttribute('drift', new BufferAttribute(new Float32Array(drifts.flat()), 3));
    super(field, new ShaderMaterial({ vertexShader: LANTERN_VERTEX, fragmentShader: LANTERN_FRAGMENT }));
    Object.assign(this.material, { transparent: true, depthWrite: false, blending: AdditiveBlending });
    // Set after `super`, as `#level` does not exist before it.
    this.material.uniforms = { time, scale, level: this.#level };
    // The shader moves the points, which bounds made from `position` know nothing of.
    this.frustumCulled = false;
  }

  light({ levels }: Daylight): void {
    this.#level.value = levels.skyLanterns;
    this.visible = levels.skyLanterns > 0;
  }
}
