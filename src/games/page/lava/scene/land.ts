/*
 * Builds the rocky scenery around the lava lake as one mesh with one shader material. The shapes
 * are roughened, moved to their places in world space and merged, so the vertex stage passes on
 * world positions and the fragment stage works out stone, lake glow, lava streams and haze from
 * those alone. The clock, fury and flare are shared uniform objects: whoever holds them changes
 * the picture by writing their value, with no call back into this code. The crater point ties the
 * two halves together, as both the volcano's profile and the shader's streams are measured from
 * it.
 */
import {
  type BufferGeometry,
  ConeGeometry,
  DodecahedronGeometry,
  LatheGeometry,
  type Mesh,
  ShaderMaterial,
  Vector2,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { hashNoise, lerp, seededRandom } from '../../../scene/easing';
import { merged } from '../../../scene/shapes';
import { type Clockwork, MOLTEN } from './molten';

/** The mouth of the volcano behind the board. */
export const CRATER = new Vector3(0, 9.9, -19);

const VERTEX = `
varying vec3 vPlace;
void main() {
  vec4 place = modelMatrix * vec4(position, 1.0);
  vPlace = place.xyz;
  gl_Position = projectionMatrix * viewMatrix * place;
}`;

/**
 * The face normal comes from screen derivatives of the world position, so moved corners need no
 * new normals. Streams are cut by angle around the crater: at distance 8, a lane offset of 0.1 is
 * 0.1 / 1.9 * 8 = 0.42 units from the stream's middle, which keeps widths in world units however
 * far down they run. Subtracting time from the distance in the flow noise makes the pattern travel
 * outwards.
 */
const FRAGMENT = `
uniform float time, fury, flare;
uniform vec3 crater;
varying vec3 vPlace;
${MOLTEN}
void main() {
  vec3 normal = normalize(cross(dFdx(vPlace), dFdy(vPlace)));
  float grain = 0.6 * noise(vPlace.xy * 0.9 + vPlace.z) + 0.4 * noise(vPlace.zy * 3.1 + vPlace.x);
  vec3 stone = mix(vec3(0.012, 0.009, 0.015), vec3(0.085, 0.058, 0.07), grain);
  vec3 light = vec3(0.5, 0.26, 0.36) * (0.25 + 0.75 * clamp(normal.y, 0.0, 1.0));
  light += vec3(1.1, 0.5, 0.34) * clamp(dot(normal, normalize(vec3(-0.5, 0.5, 0.7))), 0.0, 1.0) * 0.7;
  // The lake lights what stands in it from below.
  light += vec3(3.4, 0.75, 0.1) * exp(-0.95 * max(0.0, vPlace.y)) * (0.35 + 0.65 * clamp(0.6 - normal.y, 0.0, 1.0)) * (1.0 + 0.5 * fury);

  vec3 out_ = vPlace - crater;
  float far = length(out_.xz);
  float heat = 0.0;
  if (far < 16.0 && vPlace.z < -4.0) {
    light += vec3(2.6, 0.55, 0.08) * exp(-0.45 * length(out_)) * (1.0 + 1.5 * flare);
    // Streams run down from its mouth.
    float turn = atan(out_.x, out_.z) + 0.16 * noise(vec2(far * 0.7, 2.0)) + 0.05 * noise(vec2(far * 2.9, 5.0));
    float lane = turn * 1.9 + 0.35;
    float middle = abs(fract(lane) - 0.5) / 1.9 * far;
    float own = hash(vec2(floor(lane), 4.0));
    float width = (0.2 + 0.28 * own) * (0.75 + 0.5 * noise(vec2(far * 1.4, floor(lane)))) * (1.0 + 0.5 * flare);
    float flow = noise(vec2(lane * 16.0, far * 1.3 - time * (1.0 + own)));
    heat = smoothstep(width, width * 0.35, middle) * (0.6 + 0.5 * flow) * smoothstep(2.2, 3.2, far) * smoothstep(14.0, 12.0, far);
    heat = max(heat, smoothstep(3.2, 2.5, far) * (0.75 + 0.3 * flow) * step(crater.y - 2.5, vPlace.y));
    light += vec3(2.6, 0.5, 0.07) * smoothstep(width + 0.8, width, middle) * smoothstep(14.0, 12.0, far);
  }
  vec3 seen = stone * light;
  seen = mix(seen, heated(heat, vec3(0.3, 0.02, 0.01), vec3(1.0, 0.3, 0.03), vec3(1.0, 0.85, 0.4)) * 1.35, smoothstep(0.05, 0.35, heat));
  float haze = smoothstep(12.0, 75.0, distance(vPlace, cameraPosition));
  gl_FragColor = vec4(mix(seen, vec3(0.1, 0.016, 0.025), 0.7 * haze * (1.0 - 0.7 * smoothstep(0.3, 0.8, heat))), 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/** Breaks a smooth shape up, each corner by where it lies. */
function craggy<Shape extends BufferGeometry>(shape: Shape, amount: number): Shape {
  const corners = shape.getAttribute('position');
  for (let index = 0; index < corners.count; index++) {
    const [x, y, z] = [corners.getX(index), corners.getY(index), corners.getZ(index)];
    // Corners that share a place but are stored more than once, as along a seam, must get the same
    // shift or the surface tears open. Rounding to steps of 0.02 hides tiny float differences
    // between them.
    const [a, b, c] = [x, y, z].map((value) => Math.round(value * 50));
    const off = (salt: number) => amount * (hashNoise((a ?? 0) + salt, b, c) - 0.5);
    corners.setXYZ(index, x + off(1), y + 0.6 * off(2), z + off(3));
  }
  return shape;
}

function volcano(): BufferGeometry {
  // The slope flattens towards the foot because the radius grows with the square of the descent:
  // step 10 is 7 down, at height 2.9, with radius 3.1 + 3.5 + 2.548 = 9.148.
  const flank = range(0, 16).map((step) => {
    const down = 0.7 * step;
    return new Vector2(3.1 + 0.5 * down + 0.052 * down * down, CRATER.y - down);
  });
  const mouth = [
    [0.01, -1.5],
    [1.6, -1.2],
    [2.6, 0.1],
  ].map(([across = 0, up = 0]) => new Vector2(across, CRATER.y + up));
  // Reversed, the profile climbs from the foot over the lip into the mouth, the direction in which
  // a lathe's faces point outwards. Its heights already include the crater's, so the move adds
  // nothing to y.
  return craggy(new LatheGeometry([...mouth, ...flank].reverse(), 60), 0.6).translate(CRATER.x, 0, CRATER.z);
}

/** The volcano, the peaks around it and boulders in the lake: one draw call. */
export function land({ time, fury }: Clockwork, flare: { value: number }): Mesh {
  // The fixed seed gives the same landscape on each call. Peaks and boulders draw from one
  // sequence, three numbers apiece, so an extra draw changes everything placed after it.
  const random = seededRandom(11);
  const peaks = range(0, 9).map((index) => {
    const x = (index % 2 ? 1 : -1) * lerp(15, 40, random());
    const height = lerp(3, 9, random());
    const peak = craggy(new ConeGeometry(0.85 * height, height, 14, 6), 0.16 * height);
    // A cone is centred on its origin. With height 6 the centre goes to 2.6, which leaves the base
    // 0.4 below zero before roughening.
    return peak.translate(x, height / 2 - 0.4, lerp(-14, -38, random()));
  });
  const boulders = range(0, 25).map((index) => {
    const size = lerp(0.25, 0.9, random());
    const x = (index % 2 ? 1 : -1) * lerp(3.2, 13, random());
    return craggy(new DodecahedronGeometry(size, 1), 0.4 * size).translate(x, -0.1 * size, lerp(-1, -14, random()));
  });
  const uniforms = { time, fury, flare, crater: { value: CRATER } };
  const stone = new ShaderMaterial({ vertexShader: VERTEX, fragmentShader: FRAGMENT, uniforms });
  // Neither shader stage reads uv, so it is dropped before merging.
  const shapes = [volcano(), ...peaks, ...boulders].map((shape) => shape.deleteAttribute('uv'));
  return merged(shapes, stone);
}
