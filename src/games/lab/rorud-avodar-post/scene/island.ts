/*
 * Builds the scenery that stands still, as one three.js group, with the lights made apart. The
 * ground is a lathed surface whose heights come from groundY. Its map is drawn on a canvas in the
 * same units and polar angles that place the plants, so paint and objects agree. Seeded random
 * sources, one for the map and one for the planting, make the layout repeatable, and the order of
 * the draws counts. Once built, only the sea is moved from here, through a time value that update
 * writes.
 */
import {
  AmbientLight,
  type BufferAttribute,
  Color,
  Group,
  HemisphereLight,
  IcosahedronGeometry,
  LatheGeometry,
  Mesh,
  MeshLambertMaterial,
  PlaneGeometry,
  Vector2,
  Vector3,
} from 'three';
import { BED_RADIANS, BOARD_ORDER } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import type { Random } from '../../../../common/random';
import { hills } from '../../../scene/countryside/land';
import { Planted, type Spot, trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { lumpy, painted } from '../../../scene/loft';
import { type Painting, type Pen, tex, withStops } from '../../../scene/painting';
import { seaSurface } from '../../../scene/sea/surface';
import { shadowed } from '../../../scene/shapes';
import { FIELDS, groundY, HILL, LAND, LANE, polar, ROAD, SEA_Y } from './layout';

export const HAZE = '#bfe6f2';
/**
 * Shared by the key light and the sun in the sky, so shadows fall away from the sun that is seen.
 */
const SUN_AT = new Vector3(-10, 20, 11);
/** The painted ground's width, in units. */
const MAP = 24;
const CROPS = [
  '#86bd4a',
  '#e2c65a',
  '#5fa53f',
  '#b2cf5e',
  '#d1a545',
  '#71b354',
  '#efd977',
  '#4b913c',
  '#9ac850',
  '#c7b04b',
];

export function daylight(): readonly (AmbientLight | HemisphereLight | ReturnType<typeof keyLight>)[] {
  const sun = { color: '#fff1d0', intensity: 2.5, position: SUN_AT, reach: { x: 13, y: 13 } };
  return [
    new HemisphereLight('#e4f4ff', '#8fa860', 1.25),
    new AmbientLight('#fff4e0', 0.35),
    keyLight({ ...sun, shadowTexels: 2048 }),
  ];
}

function ring(pen: Pen, inner: number, outer: number, from: number, to: number, fill: string): void {
  // The canvas measures angles from its right.
  const [start, end] = [from - Math.PI / 2, to - Math.PI / 2];
  pen.beginPath();
  pen.arc(0, 0, outer, start, end);
  // The inner arc runs back the other way. That closes the outline of the band, and for a full
  // circle the two opposite windings leave the hole unfilled.
  pen.arc(0, 0, inner, end, start, true);
  pen.fillStyle = fill;
  pen.fill();
}

function dots(pen: Pen, count: number, random: Random, reach: [number, number], size: number, colors: string[]): void {
  for (const dot of range(1, count)) {
    const { x, z } = polar(2 * Math.PI * random(), reach[0] + (reach[1] - reach[0]) * random());
    pen.fillStyle = colors[dot % colors.length] ?? '';
    pen.beginPath();
    // Seven radians are more than a full turn, so the canvas draws a whole circle.
    pen.arc(x, z, size * (0.5 + random()), 0, 7);
    pen.fill();
  }
}

function paintFields(pen: Pen): void {
  for (const [position] of BOARD_ORDER.entries()) {
    const [from, to] = [(position - 0.5) * BED_RADIANS + 0.018, (position + 0.5) * BED_RADIANS - 0.018];
    for (const [row, inner, outer] of [
      [0, FIELDS.inner, FIELDS.middle - 0.03],
      [1, FIELDS.middle + 0.03, FIELDS.outer],
    ] as const) {
      // Neighbours get different crops: from one bed to the next the index moves on by 4, or by 1
      // where position % 3 falls back to 0, and the outer row lies 7 further. Position 2 gives 6 +
      // 0 + 2 = 8, position 3 gives 9, and its outer row 16 % 10 = 6.
      ring(pen, inner, outer, from, to, CROPS[(3 * position + 7 * row + (position % 3)) % CROPS.length] ?? '');
      for (let furrow = inner + 0.07; furrow < outer; furrow += 0.13) {
        ring(pen, furrow, furrow + 0.035, from, to, 'rgba(60, 70, 10, 0.16)');
      }
    }
  }
}

function paintRoad(pen: Pen): void {
  const all = 2 * Math.PI;
  pen.fillStyle = '#e9dcae';
  pen.fillRect(-0.46, 1.8, 0.92, 4);
  pen.fillStyle = '#7b7e88';
  pen.fillRect(-0.36, 1.8, 0.72, 4.2);
  ring(pen, ROAD.inner - 0.1, ROAD.outer + 0.1, 0, all, '#e9dcae');
  ring(pen, ROAD.inner, ROAD.outer, 0, all, '#7b7e88');
  for (const dash of range(0, 79)) {
    const from = (dash * all) / 80;
    ring(pen, ROAD.middle - 0.03, ROAD.middle + 0.03, from, from + all / 160, '#fff7dc');
  }
  pen.fillStyle = '#fff7dc';
  for (const dash of range(0, 6)) pen.fillRect(-0.03, 2.4 + 0.45 * dash, 0.06, 0.22);
}

function islandMap(size: number): Painting {
  return tex(size, size, (pen) => {
    const random = seededRandom(7);
    // From here on the pen works in world units, with the island's centre at 0, 0 and canvas y
    // standing for world z. The drawing is therefore the same at either size.
    pen.scale(size / MAP, size / MAP);
    pen.translate(MAP / 2, MAP / 2);
    pen.fillStyle = withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 12), [
      [0, '#8bc95a'],
      [LAND.edge / 12, '#6db548'],
      [(LAND.edge + 0.08) / 12, '#f7e3ae'],
      [LAND.shore / 12, '#f0d79b'],
      [11.1 / 12, '#8fd8cf'],
      [1, '#2f9ec0'],
    ]);
    pen.fillRect(-MAP / 2, -MAP / 2, MAP, MAP);
    dots(pen, 1100, random, [HILL.top, LAND.edge - 0.2], 0.34, ['rgba(60,130,40,.13)', 'rgba(190,230,110,.16)']);
    paintFields(pen);
    for (const [position] of BOARD_ORDER.entries()) {
      const [from, to] = [polar(position * BED_RADIANS, ROAD.outer), polar(position * BED_RADIANS, 7.5)];
      pen.strokeStyle = '#ecdcab';
      // The round ends reach 0.25 back over the road, to a radius of 6.25. The road is painted
      // after these paths and covers that part, so the order must stay.
      pen.lineWidth = 0.5;
      pen.lineCap = 'round';
      pen.beginPath();
      pen.moveTo(from.x, from.z);
      pen.lineTo(to.x, to.z);
      pen.stroke();
    }
    paintRoad(pen);
    pen.fillStyle = '#ecdcab';
    pen.beginPath();
    pen.roundRect(-2.2, 0.1, 4.4, 2.15, 0.5);
    pen.fill();
    dots(pen, 1500, random, [6.7, 9.5], 0.035, ['#ffffff', '#ffe14d', '#ff9ec4', '#ffffff', '#cdb2ff']);
    dots(pen, 700, random, [9.75, 10.6], 0.03, ['rgba(255,255,255,.6)', 'rgba(160,120,60,.35)']);
  });
}

/** Turned on its axis, from the sea bed up to the hill. */
function ground(light: boolean): Mesh {
  // Rings lie close together where the height changes, 0.15 apart on the slope and 0.18 on the
  // beach; the level land between makes do with 1.38.
  const radii = [...range(0, 4).map((n) => 0.5 * n), ...range(0, 12).map((n) => 2.3 + 0.15 * n)];
  radii.push(...range(1, 4).map((n) => 4.1 + 1.38 * n), ...range(1, 14).map((n) => 9.65 + 0.18 * n));
  // The order decides which way the lathe's faces look: from the rim inwards they look up, the
  // other way round they would look down.
  const profile = radii.reverse().map((radius) => new Vector2(radius, groundY(radius, 0)));
  const land = new LatheGeometry(profile, light ? 72 : 120);
  const places = land.getAttribute('position');
  const uv = land.getAttribute('uv') as BufferAttribute;
  for (const corner of range(0, places.count - 1)) {
    // The lathe's own coordinates wrap round the axis; these replace them with a view straight
    // from above. The centre gets 0.5, 0.5, and the far side at z = -12 gets v = 1, the top of the
    // map.
    uv.setXY(corner, places.getX(corner) / MAP + 0.5, 0.5 - places.getZ(corner) / MAP);
  }
  return shadowed(new Mesh(land, new MeshLambertMaterial({ map: islandMap(light ? 1024 : 2048) })), false);
}

/** Clear over the beach, then turquoise and blue, with two lines of foam that come and go. */
const SEA = `
float swell(vec2 p) {
  return sin(p.x + 1.7 * sin(0.6 * p.y)) * sin(p.y + 1.3 * sin(0.7 * p.x));
}
vec4 water() {
  float r = length(vAt.xz), a = atan(vAt.x, vAt.z);
  vec3 colour = mix(vec3(0.16, 0.72, 0.74), vec3(0.03, 0.44, 0.66), smoothstep(10.8, 14.5, r));
  colour = mix(colour, vec3(0.015, 0.24, 0.5), smoothstep(14.0, 34.0, r));
  float waves = swell(vAt.xz * 1.1 + 0.5 * time) + 0.6 * swell(vAt.zx * 2.3 - 0.7 * time);
  colour *= 1.0 + 0.09 * waves;
  float glint = smoothstep(0.93, 1.0, swell(vAt.xz * 3.1 + time) * swell(vAt.zx * 2.2 - 0.8 * time + 2.0));
  colour += 0.5 * glint;
  float shore = 10.62 + 0.1 * sin(9.0 * a + time) + 0.06 * sin(23.0 * a - 1.3 * time);
  float foam = smoothstep(0.16, 0.05, abs(r - shore - 0.1 * sin(0.9 * time)))
    + 0.6 * smoothstep(0.1, 0.03, abs(r - shore - 0.55 - 0.18 * sin(0.9 * time + 1.0)));
  colour = mix(colour, vec3(1.0), min(0.9, foam));
  float clear = mix(0.25, 1.0, smoothstep(10.4, 12.1, r));
  return vec4(colour, max(clear, min(0.9, foam)));
}`;

function sea(time: { value: number }): Mesh {
  const material = seaSurface(SEA, { haze: new Color(HAZE), melts: [45, 135] }, { time });
  // The water is blended over the ground, so that the beach shows through, and leaves the depth
  // buffer alone. The negative order draws it before the other transparent things, which then come
  // out on top of it.
  material.transparent = true;
  material.depthWrite = false;
  const water = new Mesh(new PlaneGeometry(300, 300).rotateX(-Math.PI / 2), material);
  water.position.y = SEA_Y;
  water.renderOrder = -1;
  return water;
}

function woods(random: Random): Spot[] {
  const found: Spot[] = [];
  // The limit of 400 tries ends the search when there is little room left, so fewer than 26 trees
  // may come back.
  for (let tries = 0; found.length < 26 && tries < 400; tries++) {
    const angle = 2 * Math.PI * random();
    const { x, z } = polar(angle, 2.7 + 1.2 * random());
    const clear = Math.abs(angle - LANE) > 0.42 && z < 1.5;
    if (clear && found.every((tree) => Math.hypot(tree.x - x, tree.z - z) > 0.6)) {
      found.push({ x, z, y: groundY(x, z), size: 0.26 + 0.12 * random() });
    }
  }
  return found;
}

/** All that stands still, and the sea. */
export class Island extends Group {
  readonly #time = { value: 0 };

  constructor(light: boolean) {
    super();
    // Coast, rocks and woods draw from this one source in that order, so one more draw shifts
    // whatever follows. The light version tries fewer rocks, and its woods differ for that reason.
    const random = seededRandom(21);
    const borders = range(0, 19).map((position) => (position + 0.5) * BED_RADIANS);
    const hedges = borders.flatMap((angle) =>
      range(0, 5).map((bush): Spot => ({ ...polar(angle, 4.3 + 0.25 * bush), size: 0.17 })),
    );
    const coast = borders.map((angle): Spot => ({ ...polar(angle, 8.7 + 0.6 * random()), size: 0.3 + 0.1 * random() }));
    const poplars = borders.filter((_, at) => at % 2).map((angle): Spot => ({ ...polar(angle, 7.1), size: 0.28 }));
    const rocks = range(1, light ? 30 : 60).flatMap((): Spot[] => {
      const angle = 2 * Math.PI * random();
      const size = 0.1 + 0.2 * random();
      // The distance from the middle of a bed, counted in beds, is 0.5 at most. At 3.1 beds it is
      // 0.6 - 0.5 = 0.1 and the rock is left out; at 3.4 it is 0.4 and the rock stays. This keeps
      // the shore below each number free.
      const byPlate = Math.abs(((angle / BED_RADIANS + 0.5) % 1) - 0.5) < 0.25;
      return byPlate ? [] : [{ ...polar(angle, 10.5 + 0.5 * random(), -0.14), size }];
    });
    const boulder = painted(lumpy(new IcosahedronGeometry(1, 1), 0.2, 3), '#a39a8c', '#ffffff').scale(1.3, 0.7, 1);
    const stone = new MeshLambertMaterial({ vertexColors: true, flatShading: true });
    const far = [
      { x: -62, z: -88, width: 46, height: 9, colours: ['#8fc9c4', '#a9dbb8'] as const },
      { x: 38, z: -104, width: 60, height: 12, colours: ['#8fc4d0', '#a6d4c4'] as const },
    ];
    this.add(
      skyDome({ zenith: '#2f8fd8', middle: '#7cc8ee', horizon: HAZE, sun: '#fff3c8', sunAt: SUN_AT }),
      ground(light),
      sea(this.#time),
      hills(far),
      trees('bush', hedges, ['#3f8a38', '#5ea845'], random),
      shadowed(trees('round', [...woods(random), ...coast], ['#3f9440', '#7cbc46'], random)),
      shadowed(trees('poplar', poplars, ['#3c8a4a', '#64a84c'], random)),
      new Planted(boulder, stone, rocks, ['#8f8a84', '#c4bba8'], random),
    );
  }

  update(t: number): void {
    // The sea's material was given this same object, so the value is written and the object is not
    // replaced.
    this.#time.value = t;
  }
}
