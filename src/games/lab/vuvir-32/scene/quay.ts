/*
 * Builds the scenery that stands still: the evening light, the sky with its low sun, and the quay
 * with its walls, cargo, lamp string and harbour lights. `quay` puts the stone and everything on
 * it together, while `evening` and `sundown` are called separately. The stone pictures are drawn
 * in code from fixed seeds. Most shapes are coloured and moved as bare geometry and then merged,
 * so that many parts share one mesh and material. The curve of the basin comes from the layout,
 * and pieces that belong on it have to use the same squash and centre.
 */
import {
  BackSide,
  BoxGeometry,
  BufferAttribute,
  type BufferGeometry,
  CircleGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  HemisphereLight,
  LatheGeometry,
  MathUtils,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MirroredRepeatWrapping,
  type Object3D,
  RingGeometry,
  SphereGeometry,
  type Texture,
  TorusGeometry,
  Vector2,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { type Painting, type Pen, tex } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { BASIN, DECK_Y, quayPoint, SIDE_QUAY } from './layout';

/**
 * From the deck at 0.9 the walls go down to -2.3, well below the water at 0.
 */
const WALL = 3.2;
const WIDEST = 38;
const COPING = 0.6;
const TILE = 3;
/** The picture spans the middle of a round wall, and goes on mirrored to both sides. */
const SKY = { radius: 130, degrees: 84, around: 2.6, taller: 2.4, horizon: 0.61, horizonY: 4.6 };
const IRON = '#343c4a';

export function evening(): Object3D[] {
  const sun = keyLight({
    color: '#ffd3a1',
    intensity: 2.5,
    position: new Vector3(-14, 13, 9),
    reach: { x: 18, y: 15 },
    shadowTexels: 1024,
  });
  // Over the middle of the basin, where the boats are.
  sun.position.z += BASIN.z / 2;
  // The sun and its target both move by -6 along z, so the direction of the light stays the same.
  sun.target.position.z = BASIN.z / 2;
  // The target has to be in the scene too, or its world matrix would not follow its position.
  return [new HemisphereLight('#ffd9b8', '#3c6474', 1.7), sun, sun.target];
}

export function sundown(map: Texture): Object3D {
  const { radius, degrees, around, taller, horizon, horizonY } = SKY;
  const { width, height } = map.image as { width: number; height: number };
  const arc = MathUtils.degToRad(degrees);
  // Height of one picture at its true proportions. The arc is about 190.6 long, so a picture twice
  // as wide as high gets about 95.3.
  const high = (radius * arc * height) / width;
  map.wrapS = MirroredRepeatWrapping;
  // The negative repeat flips the picture, because the wall is seen from inside. Across the wall u
  // runs from 1.8 to -0.8 and v from -0.7 to 1.7, which leaves the picture itself, 0 to 1, in the
  // middle.
  map.repeat.set(-around, taller);
  map.offset.set((1 + around) / 2, (1 - taller) / 2);
  // An open cylinder, centred on the angle pi, which is -z, where the camera looks. It covers 2.6
  // times 84, or about 218 degrees.
  const wall = new CylinderGeometry(
    radius,
    radius,
    taller * high,
    96,
    1,
    true,
    Math.PI - (around * arc) / 2,
    around * arc,
  );
  const paint = { map, side: BackSide, fog: false, toneMapped: false, depthWrite: false } as const;
  // The horizon is measured from the top of the picture: at 0.61 it lies 0.11 of the height below
  // the centre. Raising the centre by as much brings it to y = 4.6.
  const picture = placed(new Mesh(wall, new MeshBasicMaterial(paint)), 0, horizonY + (horizon - 0.5) * high, 0);
  // Drawn early and without writing depth, so that whatever comes later covers it.
  picture.renderOrder = -2;
  const disc = new Mesh(
    new CircleGeometry(4.6, 40),
    new MeshBasicMaterial({ color: '#fffbe6', fog: false, toneMapped: false }),
  );
  const sun = new Group().add(disc, glow('#ffc477', 46, 0.8));
  return new Group().add(picture, placed(sun, -23, horizonY + 5.4, -121, 0.19));
}

/** Courses of blocks. They tile in both directions. */
function blocks(pen: Pen, size: number, rows: number, shades: readonly string[]): void {
  // A fixed seed gives the same stones each time. One more or one fewer draw changes all that
  // follow.
  const random = seededRandom(5);
  const high = size / rows;
  pen.fillStyle = '#4b4450';
  pen.fillRect(0, 0, size, size);
  for (const row of range(0, rows - 1)) {
    // Each course starts at its own offset, so that the upright joints don't line up.
    const start = size * random();
    for (let x = 0; x < size - 20; ) {
      // The last block is cut to fit the width. A rest of 20 pixels or less is not filled and
      // stays dark like a joint.
      const wide = Math.min(size - x, high * (1.1 + random()));
      pen.fillStyle = shades[Math.floor(shades.length * random())] ?? '';
      // Each block is drawn twice, one width apart, so that what runs over the right edge comes in
      // at the left. In 512 pixels, a block at 480 that is 100 wide also starts at -32 and shows
      // its last 68.
      for (const wrap of [0, -size]) {
        const left = ((start + x) % size) + wrap;
        // Two pixels less on each side let the dark ground show through as mortar.
        pen.fillRect(left + 2, row * high + 2, wide - 4, high - 4);
      }
      x += wide;
    }
  }
  for (const speck of range(1, 2600)) {
    pen.fillStyle = speck % 2 ? 'rgba(255,240,220,.1)' : 'rgba(40,24,44,.13)';
    pen.fillRect(size * random(), size * random(), 2 + 3 * random(), 2);
  }
}

const stone = (): Painting =>
  tex(512, 512, (pen) => blocks(pen, 512, 6, ['#a8968c', '#b5a294', '#9c8b86', '#bfae9d', '#a39288'])).tiled();

/** Dark and overgrown where the tide reaches. */
const wall = (): Painting =>
  tex(512, 512, (pen) => {
    blocks(pen, 512, 6, ['#8d7d7a', '#99887f', '#84767a', '#a08f84']);
    const random = seededRandom(9);
    pen.fillStyle = 'rgba(24,44,46,.55)';
    pen.fillRect(0, 300, 512, 212);
    for (const _ of range(1, 260)) {
      pen.fillStyle = random() < 0.5 ? 'rgba(70,104,58,.6)' : 'rgba(38,70,58,.6)';
      pen.fillRect(512 * random(), 270 + 60 * random(), 4, 20 + 70 * random());
    }
  }).tiled();

/** Lays a tiled picture over a shape by where it is in the world, so that neighbours share their joints. */
function laid(shape: BufferGeometry): BufferGeometry {
  // Without an index each triangle has its own corners, so no vertex is shared between faces that
  // are laid differently.
  const flat = shape.index ? shape.toNonIndexed() : shape;
  const { position, normal } = flat.attributes;
  const uv = new Float32Array(2 * (position?.count ?? 0));
  for (let i = 0; i < uv.length / 2; i++) {
    const [x, y, z] = [position?.getX(i) ?? 0, position?.getY(i) ?? 0, position?.getZ(i) ?? 0];
    // The normal chooses the plane: 0.7 is about the cosine of 45 degrees. Level faces use x and
    // z, those facing along x use z and y, and the others x and y.
    const up = Math.abs(normal?.getY(i) ?? 0) > 0.7;
    const sideways = Math.abs(normal?.getX(i) ?? 0) > 0.7;
    // Shapes must be in their final place by now, as only positions count. On a front face, x = 6
    // and y = -0.7 give u = 2 and v = -0.5; v is 0 at the deck and -1 at the foot of the wall.
    uv.set([(sideways ? z : x) / TILE, up ? z / TILE : (y - DECK_Y) / WALL], 2 * i);
  }
  flat.setAttribute('uv', new BufferAttribute(uv, 2));
  return flat;
}

/** Half a ring about the basin, on the camera's side of it. */
const halfRing = (inner: number, outer: number, y: number): BufferGeometry =>
  new RingGeometry(inner, outer, 72, 1, Math.PI, Math.PI)
    .rotateX(-Math.PI / 2)
    .scale(BASIN.squash, 1, 1)
    .translate(0, y, BASIN.z);

/**
 * The half of an upright tube that lies towards +z, with `top` as the height of its upper edge.
 */
const halfWall = (radius: number, top: number, high: number): BufferGeometry => {
  const shape = new CylinderGeometry(radius, radius, high, 72, 1, true, -Math.PI / 2, Math.PI);
  const uv = shape.getAttribute('uv') as BufferAttribute;
  // Twelve tiles go round, and v shrinks with the height, so that a low wall shows fewer courses
  // instead of squeezed ones.
  for (let i = 0; i < uv.count; i++) uv.setXY(i, uv.getX(i) * 12, uv.getY(i) * (high / WALL));
  return shape.scale(BASIN.squash, 1, 1).translate(0, top - high / 2, BASIN.z);
};

/**
 * The half width of the basin, 7.44. The side quays are therefore centred on x = 9.64 either way
 * and end at z = -26.
 */
const inner = BASIN.squash * BASIN.radius;
const pierX = inner + SIDE_QUAY.width / 2;
const pierZ = BASIN.z - SIDE_QUAY.length;

function masonry(): Object3D {
  const sides = [-1, 1].flatMap((side) => [
    new BoxGeometry(SIDE_QUAY.width, WALL, SIDE_QUAY.length).translate(
      side * pierX,
      DECK_Y - WALL / 2,
      BASIN.z - SIDE_QUAY.length / 2,
    ),
    new CylinderGeometry(2.5, 2.8, WALL + 0.2, 28).translate(side * pierX, DECK_Y - WALL / 2 + 0.1, pierZ),
  ]);
  const top = new MeshLambertMaterial({ map: stone() });
  // The tube's front faces look outwards, but the wall is seen from within the basin, so both
  // sides are drawn.
  const face = new MeshLambertMaterial({ map: wall(), side: DoubleSide });
  // The deck begins at radius 12.5 and the wall stands at 12; the coping, from 11.9 to 12.6,
  // covers the gap.
  const deck = merged([laid(halfRing(BASIN.radius + 0.5, WIDEST, DECK_Y)), ...sides.map(laid)], top);
  const basin = new Mesh(halfWall(BASIN.radius, DECK_Y, WALL), face);
  const coping = [
    halfRing(BASIN.radius - 0.1, BASIN.radius + COPING, DECK_Y + 0.12),
    halfWall(BASIN.radius - 0.1, DECK_Y + 0.12, 0.16),
    halfWall(BASIN.radius + COPING, DECK_Y + 0.12, 0.12),
    ...[-1, 1].map((side) =>
      new BoxGeometry(COPING, 0.16, SIDE_QUAY.length).translate(
        side * (inner + 0.25),
        DECK_Y + 0.05,
        BASIN.z - SIDE_QUAY.length / 2,
      ),
    ),
  ].map((shape) => painted(shape, '#d9c6ae'));
  const pale = new MeshLambertMaterial({ vertexColors: true, side: DoubleSide });
  const group = new Group().add(deck, basin, merged(coping, pale));
  // Comes after the merging, so that it reaches every finished part.
  group.traverse((part) => (part.castShadow = false));
  return group;
}

/**
 * Pairs of radius and height, turned about the y axis in 14 segments. At size 1 it is 0.67 high.
 */
const bollard = (size: number): BufferGeometry =>
  new LatheGeometry(
    [
      [0.2, 0],
      [0.15, 0.1],
      [0.14, 0.4],
      [0.24, 0.48],
      [0.24, 0.58],
      [0.12, 0.66],
      [0, 0.67],
    ].map(([x, y]) => new Vector2(x, y)),
    14,
  ).scale(size, size, size);

export const ironBollard = (at: Vector3, size = 0.8, color = IRON): BufferGeometry =>
  painted(bollard(size), color).translate(at.x, at.y, at.z);

const crate = (size: number): BufferGeometry[] => [
  painted(new BoxGeometry(size, size, size), '#b0763f'),
  ...[-1, 1].flatMap((side) => [
    painted(new BoxGeometry(size * 1.05, size * 0.16, size * 1.05), '#8a5a2e').translate(0, side * size * 0.42, 0),
  ]),
];
/**
 * Centred on its own middle, as the crate is. Of the three bands the one at y = 0 is broad and of
 * wood, and the other two are iron hoops.
 */
const barrel = (): BufferGeometry[] => [
  painted(new CylinderGeometry(0.3, 0.3, 0.95, 14), '#96602f'),
  ...[-0.32, 0, 0.32].map((y) =>
    painted(new CylinderGeometry(0.35, 0.35, y ? 0.09 : 0.3, 14), y ? IRON : '#a56d38').translate(0, y, 0),
  ),
];
const coil = (): BufferGeometry[] =>
  range(0, 3).map((turn) =>
    painted(new TorusGeometry(0.36 - 0.02 * turn, 0.07, 7, 18).rotateX(Math.PI / 2), '#dcb98a').translate(
      0,
      0.13 * turn - 0.3,
      0,
    ),
  );

/** What stands about on the quay: [kind, x, z, size, turn, height]. */
const CARGO = [
  [crate, -6.2, 0.4, 0.8, 0.3, 0],
  [crate, -6.95, 1, 0.8, -0.2, 0],
  [crate, -6.5, 0.7, 0.75, 0.7, 0.8],
  [barrel, -5.4, 0.95, 0.8, 0, 0],
  [coil, -4.7, 1.5, 0.9, 0, 0],
  [barrel, 6, 0.5, 0.8, 0, 0],
  [barrel, 6.65, 0.95, 0.8, 0, 0],
  [crate, 5.3, 1.3, 0.75, 0.4, 0],
  [coil, 4.6, 1.2, 0.8, 0, 0],
  [crate, -11.4, -17, 1, 0.2, 0],
  [crate, -12.3, -18.3, 1.1, 0.8, 0],
  [barrel, -11.2, -19.4, 1, 0, 0],
  [crate, 11.6, -16.5, 1.1, 0.5, 0],
  [barrel, 11.5, -18.2, 1, 0, 0],
  [coil, 10.6, -20, 1.2, 0, 0],
] as const;

function cargo(): BufferGeometry[] {
  return CARGO.flatMap(([make, x, z, size, turn, y]) =>
    make(size).map((shape) => {
      // A crate is built to its size already, and scaling it would count the size twice. The
      // barrel and the coil ignore the argument and are scaled here.
      const scaled = make === crate ? shape : shape.scale(size, size, size);
      // The turn comes before the move, or the thing would swing about the origin. Then it is
      // raised by half its size: a crate of 0.8 by 0.4.
      return scaled.rotateY(turn).translate(x, DECK_Y + 0.02 + y + (make === crate ? size / 2 : 0.5 * size), z);
    }),
  );
}

/** Green to the left and red to the right, for those who come in. */
function harbourLight(side: -1 | 1): Object3D {
  const color = side < 0 ? '#2fbf71' : '#e2483d';
  const bands = range(0, 4).map((band) => {
    // The top radius of a band is the bottom radius of the next, 0.65 after the first, so that the
    // tower tapers without steps. Five bands of 0.74 reach 3.7, just under the iron gallery.
    const [low, high] = [0.72 - 0.07 * band, 0.72 - 0.07 * (band + 1)];
    const shape = new CylinderGeometry(high, low, 0.74, 18).translate(0, 0.37 + 0.74 * band, 0);
    return painted(shape, band % 2 ? '#fbf1dc' : color);
  });
  const tower = [
    ...bands,
    painted(new CylinderGeometry(0.6, 0.6, 0.12, 18), IRON).translate(0, 3.76, 0),
    painted(new SphereGeometry(0.3, 14, 10), '#fff6d0').translate(0, 4.08, 0),
    painted(new CylinderGeometry(0, 0.46, 0.4, 14), IRON).translate(0, 4.56, 0),
  ];
  const group = new Group().add(merged(tower, new MeshLambertMaterial({ vertexColors: true })));
  const lamp = glow(color, 3.4, 0.9);
  lamp.position.y = 4.08;
  return placed(group.add(lamp), side * pierX, DECK_Y + 0.1, pierZ);
}

/** A string of lamps over the quay's edge, from which the evening gets its sparkle. */
function festoon(): Object3D {
  const bulbs = [-1, 1].flatMap((side) =>
    range(0, 22).map((bulb) => {
      // A parabola that starts again at every sixth bulb: no sag at bulb 0, the full 0.55 at bulb
      // 3. Six bulbs of 4 degrees make the 24 between two poles, so the string is highest at the
      // poles.
      const sag = 0.55 * (1 - (2 * ((bulb % 6) / 6) - 1) ** 2);
      // The angles go from 34 to 122 degrees; beyond 90, `quayPoint` leads straight on along the
      // side quay.
      const { x, z } = quayPoint(side * (34 + bulb * 4), BASIN.radius + 2.4);
      return new SphereGeometry(0.085, 7, 5).translate(x, 3.6 - sag, z);
    }),
  );
  const lit = new MeshLambertMaterial({ emissive: '#ffcf7a', emissiveIntensity: 1.6, color: '#ffe9b8' });
  const string = merged(bulbs, lit);
  string.castShadow = false;
  const poles = [-1, 1].flatMap((side) =>
    range(0, 3).map((pole) => {
      const { x, z } = quayPoint(side * (34 + pole * 24), BASIN.radius + 2.4);
      return painted(new CylinderGeometry(0.05, 0.07, 2.9, 8), IRON).translate(x, DECK_Y + 1.4, z);
    }),
  );
  return new Group().add(string, merged(poles, new MeshLambertMaterial({ vertexColors: true })));
}

export function quay(): Object3D {
  const iron = [-72, -48, -24, 24, 48, 72].map((angle) =>
    ironBollard(quayPoint(angle, BASIN.radius + 0.32, DECK_Y + 0.1)),
  );
  // All of it carries its colours in the vertices, so one material is enough for iron and wood.
  const clutter = merged([...iron, ...cargo()], new MeshLambertMaterial({ vertexColors: true }));
  return new Group().add(masonry(), clutter, festoon(), harbourLight(-1), harbourLight(1));
}
