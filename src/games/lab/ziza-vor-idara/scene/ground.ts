/*
 * Builds the scenery that stands still: light, hedge, lawn and path, stones, water, lily and
 * number plates. Each function makes its objects and hands them back, and adding them to a scene
 * is up to the caller. Most pictures are painted on a canvas, with seeded random numbers where
 * things are scattered, so that the seed fixes the pattern. The flat layers lie closely stacked,
 * lawn at 0, path at 0.012, water at 0.05 and lily at 0.07, and have to keep that order to stay
 * visible.
 */
import {
  BackSide,
  BufferAttribute,
  BufferGeometry,
  CircleGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  HemisphereLight,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  Quaternion,
  RepeatWrapping,
  SphereGeometry,
  type Texture,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { heavyText, tex, withStops } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { LabCommon } from '../../../show/common';
import { angleOf, BUSHES, CAMERA, PATH, POND, polar } from './layout';

/** Its ends lie outside the widest picture, beside the camera. */
const HEDGE = { radius: 20, behind: 11.5, arc: 1.05 * Math.PI, sunk: 0.235, repeats: 3 };
/** In pixels of one picture with all twenty. */
const PLATE = { width: 192, height: 116, across: 5, cellX: 204.8, cellY: 128, gap: 6 };
export const LILY_Y = 0.07;
/**
 * Anticlockwise from the lower left. The triangles in `plates` count on this order to face the
 * camera.
 */
const CORNERS = [
  [-1, -1],
  [1, -1],
  [1, 1],
  [-1, 1],
] as const;

export function daylight(): Object3D[] {
  const sun = keyLight({
    color: '#fff0cf',
    intensity: 2.6,
    position: new Vector3(-8, 13, 5),
    reach: { x: 9, y: 8 },
    shadowTexels: 1024,
  });
  return [new HemisphereLight('#e4f4ff', '#7c9a3a', 1.7), sun];
}

/**
 * Without a picture there is no hedge, and the caller gets undefined. The given texture itself is
 * changed to repeat.
 */
export function hedge(map: Texture | undefined): Object3D | undefined {
  if (!map) return undefined;
  const { width, height } = (map.image ?? {}) as { width?: number; height?: number };
  // One repeat covers a third of the arc, about 22 units, and the height follows from the
  // picture's proportions so that it isn't stretched. At 3:1, also assumed when the size is
  // unknown, that makes 7.3.
  const tall = ((HEDGE.radius * HEDGE.arc) / HEDGE.repeats) * ((height || 1) / (width || 3));
  map.wrapS = RepeatWrapping;
  map.repeat.x = HEDGE.repeats;
  // A cylinder's angle starts at +z, so π is the far side and the arc spreads evenly to both sides
  // of it.
  const start = Math.PI - HEDGE.arc / 2;
  const drum = new CylinderGeometry(HEDGE.radius, HEDGE.radius, tall, 48, 1, true, start, HEDGE.arc);
  // Seen from inside the drum, hence the back faces. Fog and tone mapping stay off to keep the
  // picture's own colours.
  const paint = new MeshBasicMaterial({ map, side: BackSide, fog: false, toneMapped: false });
  // The drum's middle lies at z = 8.5, which puts its far wall at -11.5. Of its height, 0.235 is
  // below the ground.
  return placed(new Mesh(drum, paint), 0, tall * (0.5 - HEDGE.sunk), HEDGE.radius - HEDGE.behind);
}

/** Grass with daisies, and the worn path round the pond. */
export function ground(): Object3D[] {
  const random = seededRandom(11);
  const turf = tex(512, 512, (pen) => {
    pen.fillStyle = '#67a83a';
    pen.fillRect(0, 0, 512, 512);
    for (const blade of range(1, 5000)) {
      pen.fillStyle = ['rgba(40,100,16,.22)', 'rgba(176,226,96,.2)', 'rgba(90,160,44,.3)'][blade % 3] ?? '';
      pen.fillRect(512 * random(), 512 * random(), 2, 4 + 7 * random());
    }
    for (const flower of range(1, 16)) {
      // The margin of 16 keeps every petal clear of the edge, where the tiling would cut it.
      const [x, y] = [16 + 480 * random(), 16 + 480 * random()];
      pen.fillStyle = flower % 4 ? '#fff' : '#ffe27a';
      // Five petals, 1.26 radians or a fifth of a turn apart.
      for (const petal of range(0, 4))
        pen.fillRect(x + 3 * Math.cos(1.26 * petal), y + 3 * Math.sin(1.26 * petal), 3, 3);
    }
  }).tiled(6, 6);
  const grass = new CircleGeometry(HEDGE.radius + 0.4, 48).rotateX(-Math.PI / 2);
  // No further than the hedge, or it would show above the hedge's sky.
  const lawn = placed(new Mesh(grass, new MeshLambertMaterial({ map: turf })), 0, 0, HEDGE.radius - HEDGE.behind);

  const reach = BUSHES.radius + 1.2;
  const plot = tex(1024, 1024, (pen) => {
    pen.translate(512, 512);
    // From here on the pen works in scene units with the pond's middle as origin, so radii from
    // the layout can be used directly.
    pen.scale(512 / reach, 512 / reach);
    const ring = (radius: number, width: number, colour: string) => {
      pen.beginPath();
      pen.arc(0, 0, radius, 0, 2 * Math.PI);
      pen.lineWidth = width;
      pen.strokeStyle = colour;
      pen.stroke();
    };
    // Six see-through rings, each narrower than the last, from 1.9 down to 0.65. They add up
    // towards the middle, which leaves a soft edge.
    for (const soft of range(0, 5)) ring(BUSHES.radius, 1.9 - 0.25 * soft, 'rgba(70,60,20,.09)');
    for (const soft of range(0, 5)) ring(PATH, 1.5 - 0.16 * soft, 'rgba(226,196,136,.3)');
    for (const _ of range(1, 900)) {
      const [turn, out] = [2 * Math.PI * random(), PATH + 1.1 * (random() - 0.5)];
      pen.fillStyle = random() < 0.5 ? 'rgba(255,240,205,.5)' : 'rgba(140,104,56,.35)';
      pen.fillRect(out * Math.cos(turn), out * Math.sin(turn), 0.035, 0.03);
    }
  });
  // Almost level with the lawn, so it is blended over it after the lawn is drawn and leaves no
  // depth of its own.
  const worn = new MeshLambertMaterial({ map: plot, transparent: true, depthWrite: false });
  const path = placed(new Mesh(new CircleGeometry(reach, 48).rotateX(-Math.PI / 2), worn), 0, 0.012, 0);
  path.renderOrder = 1;
  lawn.receiveShadow = path.receiveShadow = true;
  return [lawn, path, ...stones()];
}

function stones(): Object3D[] {
  // Both rings of stones draw on this one sequence, so another pebble would also turn the path's
  // stones differently.
  const random = seededRandom(5);
  const rock = new DodecahedronGeometry(1);
  const laid = (count: number, color: string, outOf: (index: number) => number, sizeOf: () => Vector3) => {
    // The rock has radius 1, so the sizes below are half extents: 0.035 makes a slab at most 0.07
    // thick.
    const rocks = new InstancedMesh(rock, new MeshLambertMaterial({ color, flatShading: true }), count);
    for (const index of range(0, count - 1)) {
      const turn = new Quaternion().setFromAxisAngle(new Vector3(0, 1, 0), 6 * random());
      const at = polar((index * 2 * Math.PI) / count, outOf(index), 0.02);
      rocks.setMatrixAt(index, new Matrix4().compose(at, turn, sizeOf()));
    }
    rocks.receiveShadow = true;
    return rocks;
  };
  const pebble = () => new Vector3(0.2 + 0.08 * random(), 0.1 + 0.07 * random(), 0.17 + 0.06 * random());
  return [
    laid(40, '#b9b2a2', () => POND + 0.08, pebble),
    laid(
      26,
      '#f1e3c2',
      (index) => PATH + (index % 2 ? 0.22 : -0.18),
      () => new Vector3(0.27, 0.035, 0.2),
    ),
  ];
}

export function water(): Object3D {
  const random = seededRandom(3);
  const map = tex(512, 512, (pen) => {
    pen.fillStyle = withStops(pen.createRadialGradient(256, 256, 20, 256, 256, 256), [
      [0, '#6fd8dc'],
      [0.6, '#2fa9ba'],
      [1, '#176f86'],
    ]);
    pen.fillRect(0, 0, 512, 512);
    pen.strokeStyle = 'rgba(235,255,255,.4)';
    pen.lineWidth = 4;
    pen.lineCap = 'round';
    for (const _ of range(1, 26)) {
      const [x, y, long] = [512 * random(), 512 * random(), 20 + 50 * random()];
      pen.beginPath();
      pen.moveTo(x, y);
      pen.quadraticCurveTo(x + long / 2, y - 8, x + long, y);
      pen.stroke();
    }
    // Moves the origin to the pond's middle for the lily pads only. The strokes above are spread
    // from the corner.
    pen.translate(256, 256);
    pen.fillStyle = '#3f9c46';
    for (const [x, y, size, turn] of [
      [-138, -46, 40, 0.4],
      [118, 82, 50, 2.4],
      [96, -120, 34, 4],
    ] as const) {
      pen.beginPath();
      pen.moveTo(x, y);
      // 5.6 radians is less than a full turn, and starting from the centre leaves a notch of about
      // 0.68, as in a real pad.
      pen.arc(x, y, size, turn, turn + 5.6);
      pen.fill();
    }
  });
  const surface = new MeshBasicMaterial({ map });
  return placed(new Mesh(new CircleGeometry(POND, 40).rotateX(-Math.PI / 2), surface), 0, 0.05, 0);
}

/** The water lily in the pond's middle, which is the bullseye. */
export function lily(): Mesh {
  const petals = range(0, 15).map((petal) => {
    // Petals 0 to 7 form the outer ring. The inner eight stand steeper and are turned by 0.4,
    // about half a step, to fill the gaps.
    const inner = petal > 7;
    const leaf = new SphereGeometry(0.1, 7, 5).scale(1.5, 0.3, 0.75).rotateZ(inner ? 0.9 : 0.4);
    const turn = (petal * Math.PI) / 4 + (inner ? 0.4 : 0);
    // Shifted outwards first and then turned, so that each petal swings round the middle instead
    // of spinning on the spot.
    return painted(leaf.translate(inner ? 0.1 : 0.19, inner ? 0.14 : 0.08, 0).rotateY(turn), '#ffd9ea', '#ffffff');
  });
  const pad = new CylinderGeometry(0.55, 0.55, 0.03, 28, 1, false, 0.35, 5.6);
  const heart = painted(new SphereGeometry(0.075, 8, 6).translate(0, 0.15, 0), '#ffc62e');
  const paint = new MeshLambertMaterial({ vertexColors: true });
  return placed(merged([painted(pad, '#3f9c46'), heart, ...petals], paint), 0, LILY_Y, 0);
}

/**
 * Upper left corner of a number's cell in pixels, counted from 1 in rows of five: 7 is in the
 * second column and row, at 210.8 and 134.
 */
const cellOf = (number: number) => ({
  x: ((number - 1) % PLATE.across) * PLATE.cellX + PLATE.gap,
  y: Math.floor((number - 1) / PLATE.across) * PLATE.cellY + PLATE.gap,
});

/** The numbers, large enough to aim by. Those at the far side are larger still. */
export function plates(bushWidth: number): Object3D {
  // All the numbers share one picture and one mesh, so the plates need only a single draw.
  const atlas = tex(1024, 512, (pen) => {
    for (const number of LabCommon.ORDER) {
      const { x, y } = cellOf(number);
      for (const [inset, colour] of [
        [0, '#5f3d1d'],
        [8, '#fff3d3'],
      ] as const) {
        pen.fillStyle = colour;
        pen.beginPath();
        // The inner corner is rounder by less, 14 against 22, so the rim keeps an even width round
        // the bend.
        pen.roundRect(x + inset, y + inset, PLATE.width - 2 * inset, PLATE.height - 2 * inset, 22 - inset);
        pen.fill();
      }
      heavyText(pen, String(number), x + PLATE.width / 2, y + PLATE.height / 2 + 5, 98, '#17401a', false);
    }
  });
  const corners: number[] = [];
  const uvs: number[] = [];
  const faces: number[] = [];
  for (const number of LabCommon.ORDER) {
    const middle = polar(angleOf(number), BUSHES.radius);
    const near = middle.z > 2.6;
    // 0 at the near edge of the ring and 1 at the far one. It widens the plate from 0.9 to 1.2
    // and, on the far side, lifts it too.
    const far = (BUSHES.radius - middle.z) / (2 * BUSHES.radius);
    // Where no neighbour's leaves hide it: on the bush itself on the near side, else on the path's edge.
    const way = near ? new Vector3((1.6 * middle.x) / BUSHES.radius, 0, 1) : new Vector3(-middle.x, 0, -middle.z);
    // A plate is wider than high, so beside its bush it stands further off.
    const beside = Math.abs(way.normalize().x);
    // `normalize()` above has already changed `way` itself, so these distances are in scene units.
    middle.addScaledVector(way, bushWidth / 2 + (near ? 0.06 + 0.12 * beside : 0.28 + 0.14 * beside));
    middle.y = near ? 0.62 : 0.36 + 0.2 * far;
    const wide = 0.9 + 0.3 * far;
    const towards = CAMERA.clone().sub(middle).normalize();
    // Clear of the leaves beside it.
    if (near) middle.addScaledVector(towards, 1);
    const right = new Vector3(0, 1, 0)
      .cross(towards)
      .normalize()
      .multiplyScalar(wide / 2);
    // This turns `towards` itself into the upward half side, so nothing after it may use it as the
    // direction to the camera. At a width of 0.9 the half height is 0.27.
    const up = towards
      .cross(right)
      .normalize()
      .multiplyScalar((wide * PLATE.height) / PLATE.width / 2);
    const first = corners.length / 3;
    const cell = cellOf(number);
    for (const [x, y] of CORNERS) {
      corners.push(...middle.clone().addScaledVector(right, x).addScaledVector(up, y));
      // Canvas rows count downwards and texture rows upwards, hence the 1 minus: the top of plate
      // 1, at pixel 6, becomes 0.988.
      uvs.push((cell.x + ((1 + x) / 2) * PLATE.width) / 1024, 1 - (cell.y + ((1 - y) / 2) * PLATE.height) / 512);
    }
    faces.push(first, first + 1, first + 2, first, first + 2, first + 3);
  }
  const shape = new BufferGeometry().setIndex(faces);
  shape.setAttribute('position', new BufferAttribute(new Float32Array(corners), 3));
  shape.setAttribute('uv', new BufferAttribute(new Float32Array(uvs), 2));
  // The alpha test cuts out the rounded corners without blending, so the plates need no sorting.
  // The material is unlit, which is why the shape has no normals.
  return new Mesh(shape, new MeshBasicMaterial({ map: atlas, alphaTest: 0.5, toneMapped: false }));
}
