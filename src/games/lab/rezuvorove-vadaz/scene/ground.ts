/*
 * Builds the beach: a sand plane, a fan of coloured lanes around the castle, a shader-drawn sea
 * and one glow for each lane. The lanes and glows are made of wedges, whose corners are collected
 * in plain arrays and turned into geometry by flat. Afterwards only numbers change: tide sets a
 * target, flash brightens a glow, and update eases the sea towards the target and lets the glows
 * fade.
 */
import {
  BufferGeometry,
  Color,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  type Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach, seededRandom } from '../../../scene/easing';
import { tex } from '../../../scene/painting';
import { seaSurface } from '../../../scene/sea/surface';
import { LANE_INDEXES } from '../coast';
import { laneColors } from '../view';
import { angleOf, BANDS, CASTLE, HALF_LANE, SHORE_Z } from './layout';

const SEGMENTS = 14;
/**
 * World units covered by one repeat of the grain.
 */
const GRAIN_SIZE = 3.2;
/**
 * Lifts the dividing lines above the bands, which lie in the same geometry and would otherwise
 * flicker through them.
 */
const LINE_Y = 0.012;
const WHOLE_LANE = [-HALF_LANE, HALF_LANE] as const;

/** Sand grain in greys, so that a lane's own colour shows through. */
function grain() {
  // A fixed seed, so the grain comes out the same each time.
  const random = seededRandom(7);
  return tex(256, 256, (pen) => {
    pen.fillStyle = '#ececec';
    pen.fillRect(0, 0, 256, 256);
    for (const _ of range(1, 40)) {
      pen.fillStyle = random() < 0.5 ? 'rgba(255,255,255,.16)' : 'rgba(170,160,150,.14)';
      pen.beginPath();
      // An end angle of 7 is more than a full turn, which closes the ellipse.
      pen.ellipse(256 * random(), 256 * random(), 16 + 30 * random(), 6 + 8 * random(), 0, 0, 7);
      pen.fill();
    }
    for (const speck of range(1, 5200)) {
      pen.fillStyle = ['rgba(255,255,255,.7)', 'rgba(150,130,110,.45)', 'rgba(205,190,175,.6)'][speck % 3] ?? '';
      pen.fillRect(256 * random(), 256 * random(), 1.6, 1.6);
    }
  }).tiled();
}

/** Rings of a wedge, each band with a colour of its own. */
function wedge(
  lane: number,
  [inner, outer]: readonly [number, number],
  [from, to]: readonly [number, number],
  color: Color,
  out: Painted,
  y = 0,
): void {
  // Angle 0 points from the castle towards negative z, and share runs from one side of the wedge
  // to the other.
  const point = (radius: number, share: number) => {
    const angle = angleOf(lane) + from + (to - from) * share;
    return [CASTLE.x + radius * Math.sin(angle), CASTLE.z - radius * Math.cos(angle)] as const;
  };
  for (const segment of range(0, SEGMENTS - 1)) {
    const [a, b] = [segment / SEGMENTS, (segment + 1) / SEGMENTS];
    // Two triangles, wound counter-clockwise as seen from above. In another order, or with the
    // ends of a range swapped, they would face down and be culled.
    const corners = [
      point(inner, a),
      point(inner, b),
      point(outer, b),
      point(inner, a),
      point(outer, b),
      point(outer, a),
    ];
    for (const [x, z] of corners) {
      out.places.push(x, y, z);
      // Taken from the place on the beach rather than from the wedge, so the grain runs on without
      // seams across bands and lanes.
      out.uvs.push(x / GRAIN_SIZE, z / GRAIN_SIZE);
      out.colors.push(color.r, color.g, color.b);
    }
  }
}

/**
 * Parallel lists: each corner adds three numbers to places, two to uvs and three to colors, and
 * they must stay in step.
 */
interface Painted {
  places: number[];
  uvs: number[];
  colors: number[];
}

/**
 * Each normal is (0, 1, 0): of every three numbers only the middle one is 1. There is no index, so
 * corners are repeated.
 */
function flat({ places, uvs, colors }: Painted): BufferGeometry {
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(places, 3))
    .setAttribute(
      'normal',
      new Float32BufferAttribute(
        places.map((_, index) => (index % 3 === 1 ? 1 : 0)),
        3,
      ),
    )
    .setAttribute('uv', new Float32BufferAttribute(uvs, 2))
    .setAttribute('color', new Float32BufferAttribute(colors, 3));
}

const WHITE = new Color('#fff');

function lanes(): BufferGeometry {
  // One list for all lanes, so the whole fan becomes a single mesh.
  const painted: Painted = { places: [], uvs: [], colors: [] };
  const [near = 0, far = 0] = [BANDS[0], BANDS.at(-1)];
  for (const lane of LANE_INDEXES) {
    const pale = new Color(laneColors(lane).pale);
    const deep = new Color(laneColors(lane).deep);
    for (const band of range(0, BANDS.length - 2)) {
      // The innermost band is mixed halfway to white; after it, odd bands get 0.3 and even ones
      // 0.08, which makes the steps of a lane tell apart.
      const color = pale.clone().lerp(WHITE, band === 0 ? 0.5 : band % 2 ? 0.3 : 0.08);
      wedge(lane, [BANDS[band] ?? 0, BANDS[band + 1] ?? 0], WHOLE_LANE, color, painted);
    }
    for (const side of [-1, 1]) {
      const edge = side * HALF_LANE;
      // The width is an angle, so these lines widen outwards: 0.018 radians is 0.18 units at a
      // radius of 10.
      wedge(lane, [near, far], [edge - 0.009, edge + 0.009], deep, painted, LINE_Y);
    }
    for (const border of BANDS.slice(1)) {
      // Measured along the radius, so borders are 0.07 wide everywhere. The innermost edge gets
      // none.
      wedge(lane, [border - 0.035, border + 0.035], WHOLE_LANE, deep, painted, LINE_Y);
    }
  }
  return flat(painted);
}

/** The surf laps back and forth along an uneven line, and leaves wet sand behind. */
const SEA = `
uniform float shore, tide;
uniform vec3 sun;
float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float noise(vec2 p) {
  vec2 i = floor(p), f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}
vec4 water() {
  float t = time;
  float lap = 0.55 * sin(0.9 * t) + 0.3 * sin(0.37 * t + 1.3) + 0.9 * noise(vec2(0.35 * vAt.x, 0.2 * t));
  float d = shore + lap - vAt.z;
  if (d < 0.0) {
    float wet = 0.34 * (1.0 - smoothstep(0.0, 3.4, -d));
    float fringe = 0.75 * (1.0 - smoothstep(0.0, 0.3, -d)) * step(0.35, noise(vAt.xz * 5.0));
    return vec4(mix(vec3(0.3, 0.2, 0.11), vec3(1.0), fringe), max(wet, fringe));
  }
  float x = vAt.x, z = vAt.z;
  float dx = 0.5 * cos(0.8 * x + 0.3 * z + 0.9 * t) + 0.3 * cos(2.1 * x - 0.7 * z - 1.3 * t) + 0.2 * cos(4.6 * x + 2.0 * t);
  float dz = 0.6 * cos(1.2 * z + 0.2 * x + 1.1 * t) + 0.35 * cos(2.9 * z - 0.5 * x + 1.7 * t) + 0.15 * cos(6.1 * z + 2.6 * t);
  vec3 normal = normalize(vec3(-0.07 * dx, 1.0, -0.1 * dz));
  vec3 eye = normalize(cameraPosition - vAt);
  vec3 mirrored = reflect(-eye, normal);
  vec3 body = mix(vec3(0.16, 0.75, 0.72), vec3(0.02, 0.42, 0.66), smoothstep(0.0, 9.0, d));
  body = mix(body, vec3(0.01, 0.22, 0.5), smoothstep(9.0, 60.0, d));
  body *= 0.9 + 0.12 * dz;
  float light = smoothstep(0.55, 0.7, noise(vAt.xz * 1.3 + vec2(0.5 * t, 0.2 * t)) * noise(vAt.xz * 1.9 - vec2(0.3 * t, 0.0)) * 2.2);
  body += 0.09 * light * (1.0 - smoothstep(0.0, 12.0, d));
  float fresnel = 0.03 + 0.7 * pow(1.0 - max(dot(normal, eye), 0.0), 4.0);
  vec3 colour = mix(body, haze, fresnel);
  colour += vec3(1.0, 0.95, 0.8) * 1.6 * pow(max(dot(mirrored, sun), 0.0), 220.0);
  float froth = noise(vec2(1.6 * x, 4.0 * d - 0.8 * t));
  float foam = (1.0 - smoothstep(0.1, 0.75, d)) * step(0.22, froth);
  foam = max(foam, 0.8 * smoothstep(0.35, 0.0, abs(d - 1.8 - 0.5 * noise(vec2(0.6 * x, t)))) * step(0.45, froth));
  foam = max(foam, 0.7 * smoothstep(0.4, 0.0, abs(d - 4.2 - 0.9 * noise(vec2(0.4 * x, 0.7 * t)))) * step(0.55, froth));
  colour = mix(colour, vec3(1.0), foam);
  return vec4(colour * (1.0 - 0.14 * tide), 1.0);
}`;

/** Between its two ends, by the tide's phase. */
const TIDES = [0, 0.35, 1];

/** Sand, the four lanes, and a sea that comes in. */
export class Ground extends Group {
  /**
   * These value objects are handed to the water's material, and update writes into them. Replacing
   * one instead of setting its value would cut that link.
   */
  readonly #sea = { time: { value: 0 }, shore: { value: SHORE_Z }, tide: { value: 0 } };
  readonly #glows: readonly Mesh<BufferGeometry, MeshBasicMaterial>[];
  readonly fan: Mesh;
  #tideT = 0;

  constructor(haze: Color, sun: Vector3) {
    super();
    const map = grain();
    // A texture carries its own repeat, so the sand needs a copy. 160 / 50 and 96 / 30 both give
    // 3.2, the grain size of the lanes.
    const sandMap = map.clone();
    sandMap.repeat.set(50, 30);
    const sand = new Mesh(
      new PlaneGeometry(160, 96).rotateX(-Math.PI / 2),
      new MeshLambertMaterial({ color: '#f6cf8c', map: sandMap }),
    );
    sand.position.z = 34;
    // The fan lies just 0.012 above the sand; the offset draws it nearer in depth so that the two
    // don't flicker at a distance.
    const strips = new MeshLambertMaterial({ map, vertexColors: true, polygonOffset: true, polygonOffsetFactor: -2 });
    const fan = new Mesh(lanes(), strips);
    this.fan = fan;
    fan.position.y = 0.012;
    for (const ground of [sand, fan]) ground.receiveShadow = true;
    // The glint in the shader needs a direction of length 1; cloning leaves the caller's vector
    // unchanged.
    const light = { value: sun.clone().normalize() };
    const water = seaSurface(SEA, { haze, melts: [45, 150] }, { ...this.#sea, sun: light });
    // Beyond the waterline the shader returns partly clear wet sand and fringe, so the plane has
    // to blend with the ground below it.
    water.transparent = true;
    water.depthWrite = false;
    const sea = new Mesh(new PlaneGeometry(420, 240).rotateX(-Math.PI / 2), water);
    sea.position.set(0, 0.02, -120);
    sea.renderOrder = 1;
    // Each lane has its own material, because opacity is what flashes. flash looks a glow up by
    // lane, so the lane indexes must count up from 0.
    this.#glows = LANE_INDEXES.map((lane) => {
      const painted: Painted = { places: [], uvs: [], colors: [] };
      wedge(lane, [BANDS[0] ?? 0, BANDS.at(-1) ?? 0], WHOLE_LANE, WHITE, painted);
      const light = new MeshBasicMaterial({ transparent: true, opacity: 0, depthWrite: false, toneMapped: false });
      const glow = new Mesh(flat(painted), light);
      glow.position.y = 0.03;
      // Drawn after the sea, which has order 1, so a flash also shows over the water.
      glow.renderOrder = 2;
      return glow;
    });
    this.add(sand, fan, sea, ...this.#glows);
  }

  /** 0 at low tide, 1 at high. */
  get high(): number {
    // The eased level of this moment, not the one being headed for.
    return this.#sea.tide.value;
  }

  tide(phase: number, atOnce = false): void {
    // Phases count from 1: phase 1 gives 0, phase 2 gives 0.35 and phase 3 gives 1. Any other
    // phase falls back to low tide.
    this.#tideT = TIDES[phase - 1] ?? 0;
    if (atOnce) this.#sea.tide.value = this.#tideT;
  }

  flash(lane: number, strength = 0.5): void {
    const glow = this.#glows[lane];
    // A weaker flash never dims a stronger one still fading. An unknown lane does nothing.
    if (glow) glow.material.opacity = Math.max(glow.material.opacity, strength);
  }

  still(): void {
    // The meshes themselves are hidden by the next update.
    for (const { material } of this.#glows) material.opacity = 0;
  }

  update(dt: number, t: number): void {
    const { time, shore, tide } = this.#sea;
    time.value = t;
    tide.value = approach(tide.value, this.#tideT, 1.2, dt);
    // The waterline moves up to 1.6 units towards the castle's side of the beach at high tide; at
    // 0.35 it is 0.56.
    shore.value = SHORE_Z + 1.6 * tide.value;
    for (const glow of this.#glows) {
      // Fades by a fixed amount per second, so the usual 0.5 is gone in about 0.45 seconds.
      glow.material.opacity = Math.max(0, glow.material.opacity - 1.1 * dt);
      // A glow that has faded out is skipped entirely when drawing.
      glow.visible = glow.material.opacity > 0;
    }
  }
}
