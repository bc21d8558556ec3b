/*
 * Builds the stall itself: counter, awning, back wall, shelves of cakes, menu board, and the three
 * parts that move. What stands still is merged or made once in the constructor, mostly from small
 * functions that return painted geometries at their final places. The bunting's pose follows from
 * the time alone, whereas the bell and the shutter carry state from frame to frame and need the
 * time step. Callers recolour the bunting, ring the bell and set the shutter, and update() plays
 * the result. The menu's painting comes from outside and is only hung up here.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  CylinderGeometry,
  DoubleSide,
  Euler,
  Group,
  InstancedMesh,
  LatheGeometry,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  PlaneGeometry,
  Quaternion,
  Shape,
  ShapeGeometry,
  SphereGeometry,
  Vector2,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { type Painting, tex } from '../../../scene/painting';
import { merged, placed, shadowed } from '../../../scene/shapes';
import { BOARD, BOARD_AT, BUNTING, COUNTER, CREAM, RED, WOOD } from './layout';

/**
 * The counter runs from -3.465 to 0.835, so its middle is at -1.315 and its length is 4.3.
 */
const MIDDLE = (COUNTER.left + COUNTER.right) / 2;
const LENGTH = COUNTER.right - COUNTER.left;
const POST = '#86d3ae';
const PLATE = '#9fe3c2';
const SHUTTER_HEIGHT = 1.75;

/**
 * A painted box with its centre, not its foot, at the given point.
 */
const solid = (
  width: number,
  height: number,
  depth: number,
  x: number,
  y: number,
  z: number,
  color: ColorRepresentation,
) => painted(new BoxGeometry(width, height, depth), color).translate(x, y, z);

const gingham = (): Painting =>
  tex(128, 128, (pen) => {
    pen.fillStyle = '#fff6ea';
    pen.fillRect(0, 0, 128, 128);
    // Half transparent, so that the squares where two bands cross come out darker, as in woven
    // cloth.
    pen.fillStyle = 'rgba(214, 52, 60, 0.52)';
    for (const band of range(0, 3)) {
      pen.fillRect(32 * band, 0, 16, 128);
      pen.fillRect(0, 32 * band, 128, 16);
    }
  });

/**
 * The y is that of the cake's foot. Cup, icing and cherry overlap a little, so no gap shows
 * between them.
 */
function cupcake(x: number, y: number, z: number, icing: string): BufferGeometry[] {
  return [
    painted(new CylinderGeometry(0.07, 0.05, 0.07, 9), '#d98f45').translate(x, y + 0.035, z),
    painted(new SphereGeometry(0.082, 9, 5, 0, 6.3, 0, 1.6).scale(1, 0.85, 1), icing, '#fff2f7').translate(
      x,
      y + 0.065,
      z,
    ),
    painted(new SphereGeometry(0.026, 6, 5), '#e0141e').translate(x, y + 0.145, z),
  ];
}

const ICINGS = ['#ff9cc2', '#fff3dd', '#9fe3c2'];

/** Tiers of cakes, the lowest the widest. */
function cakeStand(x: number, foot: number, z: number, radius: number, tiers: number): BufferGeometry[] {
  return range(0, tiers - 1).flatMap((tier) => {
    // Each tier loses 0.38 of the lowest radius. Three tiers still work, the third at 0.24 of it,
    // but a fourth would get a negative radius.
    const reach = radius * (1 - 0.38 * tier);
    const y = foot + 0.24 * tier;
    // The number of cakes follows the radius. For 0.3 with two tiers that is 7 below, and 3 above
    // at 0.186.
    const cakes = tier ? Math.max(1, Math.round(16 * reach)) : Math.max(3, Math.round(22 * reach));
    return [
      painted(new CylinderGeometry(reach, 0.92 * reach, 0.025, 20), PLATE).translate(x, y + 0.1, z),
      painted(new CylinderGeometry(0.025, 0.05, 0.1, 8), PLATE).translate(x, y + 0.05, z),
      ...range(0, cakes - 1).flatMap((cake) => {
        // Each tier is turned by one radian more, so that its cakes do not line up with those
        // below.
        const angle = (2 * Math.PI * cake) / cakes + tier;
        // A single cake goes in the middle.
        const out = cakes > 1 ? 0.66 * reach : 0;
        return cupcake(x + out * Math.cos(angle), y + 0.115, z + out * Math.sin(angle), ICINGS[cake % 3] ?? CREAM);
      }),
    ];
  });
}

/** A layer cake, a slice of it gone. */
function cake(
  x: number,
  y: number,
  z: number,
  radius: number,
  [dough, cream]: readonly [string, string],
): BufferGeometry[] {
  // The arc covers 5.5 of some 6.28 radians, which leaves a gap of about 45 degrees for the slice.
  // The heights are chosen to stack: dough to 0.10, cream to 0.13, dough to 0.23, and cream on
  // top.
  const layer = (at: number, height: number, color: string) =>
    painted(new CylinderGeometry(radius, radius, height, 20, 1, false, 0.5, 5.5), color).translate(x, y + at, z);
  // Seven cherries from 0.7 to 5.5 radians, within the layers' arc from 0.5 to 6.0, so that none
  // floats over the gap. Sine for x and cosine for z match how the cylinder counts its angle.
  const cherries = range(0, 6).map((cherry) =>
    painted(new SphereGeometry(0.03, 6, 5), '#e0141e').translate(
      x + 0.75 * radius * Math.sin(0.7 + 0.8 * cherry),
      y + 0.27,
      z + 0.75 * radius * Math.cos(0.7 + 0.8 * cherry),
    ),
  );
  return [
    layer(0.05, 0.1, dough),
    layer(0.115, 0.03, cream),
    layer(0.18, 0.1, dough),
    layer(0.24, 0.025, cream),
    ...cherries,
  ];
}

function flowers(x: number, z: number): BufferGeometry[] {
  const petals = ['#ffffff', '#ff86b4', '#ffe27a'];
  return [
    painted(new CylinderGeometry(0.1, 0.13, 0.3, 14), '#7fcfa6').translate(x, COUNTER.top + 0.15, z),
    ...range(0, 6).flatMap((flower) => {
      const angle = (2 * Math.PI * flower) / 7;
      // The sine of the flower's number makes the heights uneven, yet the same each time.
      const at = [x + 0.13 * Math.cos(angle), 1.38 + 0.06 * Math.sin(2.3 * flower), z + 0.1 * Math.sin(angle)] as const;
      return [
        painted(new SphereGeometry(0.06, 8, 6).scale(1, 0.6, 1), petals[flower % 3] ?? CREAM).translate(...at),
        painted(new CylinderGeometry(0.008, 0.008, 0.2, 4), '#4f9a3c').translate(at[0], at[1] - 0.1, at[2]),
      ];
    }),
  ];
}

/** Posts, shelves and everything on them, in one piece. */
function furniture(): Mesh {
  const posts = [-3.45, 1].flatMap((x) => [0.7, -1.55].map((z) => solid(0.13, 3.2, 0.13, x, 1.6, z, POST)));
  // The boards are 0.05 thick, so their tops are at 1.525 and 2.175. The cakes below use these
  // numbers as their foot and have to move with the shelves.
  const shelves = [1.5, 2.15].map((y) => solid(4.35, 0.05, 0.36, -1.225, y, -1.33, WOOD));
  const row = range(0, 6).flatMap((place) => cupcake(-3.1 + 0.17 * place, 2.175, -1.33, ICINGS[place % 3] ?? CREAM));
  // The colours are in the vertices, so one material and one draw are enough for the whole lot.
  return merged(
    [
      ...posts,
      ...shelves,
      solid(4.45, 0.9, 0.5, -1.225, 0.45, -1.25, '#f3e6cf'),
      solid(4.95, 0.07, 0.07, -1.225, 3.33, 0.96, POST),
      ...cakeStand(-2.85, COUNTER.top, -0.2, 0.3, 2),
      ...cakeStand(0.55, 1.525, -1.33, 0.17, 2),
      ...cakeStand(-0.95, 1.525, -1.33, 0.17, 2),
      ...cake(-0.2, 1.525, -1.33, 0.17, ['#8a4f2a', '#fff3dd']),
      ...cakeStand(0.3, 2.175, -1.33, 0.16, 1),
      ...cake(-0.6, 2.175, -1.33, 0.16, ['#f2c678', '#ff9cc2']),
      ...cakeStand(-1.3, 2.175, -1.33, 0.15, 1),
      ...row,
      ...flowers(0.66, -0.3),
    ],
    new MeshLambertMaterial({ vertexColors: true }),
  );
}

/** A board on the counter's trestles, and a cloth that ripples towards the ground. */
function counter(): Object3D[] {
  const top = new MeshLambertMaterial({ map: gingham().tiled(14, 3.6) });
  const edge = new MeshLambertMaterial({ map: gingham().tiled(14, 0.2) });
  const slab = new BoxGeometry(LENGTH, 0.06, COUNTER.depth);
  // Ninety segments for not quite eight waves, about twelve to each, so the folds look round.
  const skirt = new PlaneGeometry(LENGTH + 0.04, 0.84, 90, 1);
  const corners = skirt.getAttribute('position');
  for (let i = 0; i < corners.count; i++) {
    const [x, y] = [corners.getX(i), corners.getY(i)];
    // y runs from 0.42 at the top to -0.42 at the hem, so the folds grow from about 0.008 to
    // 0.046. They must stay small at the top, where the cloth hangs only 0.015 before the slab.
    corners.setZ(i, 0.045 * Math.sin(11 * x) * (0.6 - y));
  }
  // Without new normals the folds would be lit like a flat sheet.
  skirt.computeVertexNormals();
  const cloth = new MeshLambertMaterial({ map: gingham().tiled(14, 2.7), side: DoubleSide });
  const side = new MeshLambertMaterial({ map: gingham().tiled(3.6, 2.7), side: DoubleSide });
  return [
    placed(new Mesh(slab, [edge, edge, top, top, edge, edge]), MIDDLE, COUNTER.top - 0.03, 0),
    placed(new Mesh(skirt, cloth), MIDDLE, 0.48, 0.575),
    placed(new Mesh(new PlaneGeometry(1.16, 0.84), side), COUNTER.right + 0.02, 0.48, 0, Math.PI / 2),
  ];
}

/** Red and cream, with scallops along its front. */
function awning(): Object3D[] {
  // Painted at 128 high with scallops for the hanging edges, and at 64 without them for the roof.
  const stripes = (scalloped: boolean) =>
    tex(768, scalloped ? 128 : 64, (pen, width, height) => {
      const wide = width / 12;
      for (const stripe of range(0, 11)) {
        pen.fillStyle = stripe % 2 ? '#fbf0d9' : RED;
        // One pixel wider than the stripe, so that no seam shows before the next one.
        pen.fillRect(stripe * wide, 0, wide + 1, scalloped ? height - 46 : height);
        if (!scalloped) continue;
        pen.beginPath();
        // The lower half of an ellipse. Its centre is one pixel above the end of the stripe, so
        // the two join. What lies between the scallops stays unpainted, and the material's alpha
        // test cuts it away.
        pen.ellipse((stripe + 0.5) * wide, height - 47, wide / 2, 46, 0, 0, Math.PI);
        pen.fill();
      }
      pen.fillStyle = 'rgba(0, 0, 0, 0.07)';
      pen.fillRect(0, 0, width, 0.12 * height);
    });
  const cloth = (map: Painting) =>
    new MeshLambertMaterial({ map, side: DoubleSide, alphaTest: 0.5, emissive: '#2a1a14' });
  const roof = placed(
    new Mesh(new PlaneGeometry(4.95, 2.529), cloth(stripes(false).tiled(1.6, 1))),
    -1.225,
    3.51,
    -0.3,
  );
  // Lays the sheet flat and then tips it, so that it drops 0.38 towards the front over a depth of
  // 2.5. That slope is 2.529 long, the height of the plane; change one and the others must follow.
  roof.rotation.x = -Math.PI / 2 + Math.atan(0.38 / 2.5);
  // The same tiling as the roof over the same width, so the stripes run on over the edge. The side
  // piece is about half as long and gets half the tiling.
  const edge = stripes(true).tiled(1.6, 1);
  return [
    roof,
    placed(new Mesh(new PlaneGeometry(4.95, 0.42), cloth(edge)), -1.225, 3.13, 0.96),
    placed(
      new Mesh(new PlaneGeometry(2.51, 0.42), cloth(stripes(true).tiled(0.8, 1))),
      1.25,
      3.25,
      -0.295,
      Math.PI / 2,
    ),
  ];
}

function backWall(): Mesh {
  const boards = tex(256, 256, (pen) => {
    pen.fillStyle = '#9bdcbc';
    pen.fillRect(0, 0, 256, 256);
    // Eight planks, in turn a little lighter and darker, each with a dark joint along its upper
    // edge.
    for (const board of range(0, 7)) {
      pen.fillStyle = board % 2 ? 'rgba(255,255,255,.1)' : 'rgba(0,60,40,.06)';
      pen.fillRect(0, 32 * board, 256, 32);
      pen.fillStyle = 'rgba(40,90,70,.35)';
      pen.fillRect(0, 32 * board, 256, 2);
    }
  }).tiled(3, 2);
  return placed(new Mesh(new PlaneGeometry(4.45, 2.3), new MeshLambertMaterial({ map: boards })), -1.225, 2, -1.51);
}

/**
 * The first string is the one that takes the teams' colours, so it has to stay first.
 */
const STRINGS = [
  { from: new Vector3(1.25, 3.36, 0.96), to: new Vector3(6.4, 3.7, -3.4), sag: 0.55, flags: 16 },
  { from: new Vector3(1.25, 3.36, 0.96), to: new Vector3(5.2, 3.9, 2.2), sag: 0.35, flags: 10 },
  { from: new Vector3(-8.5, 3.9, -4.5), to: new Vector3(7.5, 3.7, -6.5), sag: 0.7, flags: 34 },
];

interface Place {
  at: Vector3;
  yaw: number;
  /**
   * Shifts the flag's swing in time, so that neighbours are out of step.
   */
  seed: number;
}

/** Pennants that swing in the breeze. Those in front take the teams' colours. */
class Bunting extends Group {
  readonly #flags: InstancedMesh;
  readonly #places: Place[];

  constructor() {
    super();
    const hung = STRINGS.map(({ from, to, sag, flags }) => {
      // A straight line between the ends, lowered by a sine that is zero at both and greatest in
      // the middle. The first string's middle would be at 3.53 and hangs at 2.98.
      const at = (share: number) =>
        new Vector3()
          .lerpVectors(from, to, share)
          .setY(from.y + (to.y - from.y) * share - sag * Math.sin(Math.PI * share));
      // Turns the flag's width along the string, as seen from above.
      const yaw = Math.atan2(from.z - to.z, to.x - from.x);
      return { at, flags, yaw };
    });
    this.#places = hung.flatMap(({ at, flags, yaw }) =>
      range(0, flags - 1).map((flag) => ({ at: at((flag + 0.5) / flags), yaw, seed: 2.3 * flag })),
    );
    const cloth = new MeshBasicMaterial({ color: '#f0f0f0', side: DoubleSide });
    const flag = new ShapeGeometry(new Shape([new Vector2(-0.15, 0), new Vector2(0.15, 0), new Vector2(0, -0.34)]));
    this.#flags = new InstancedMesh(flag, cloth, this.#places.length);
    // The matrices are rewritten in every update, and a bounding sphere would not follow them, so
    // flags could vanish at the picture's edge.
    this.#flags.frustumCulled = false;
    const cords = hung.flatMap(({ at }) =>
      range(0, 14).map((part) => {
        const [from, to] = [at(part / 15), at((part + 1) / 15)];
        const cord = new CylinderGeometry(0.008, 0.008, from.distanceTo(to), 4);
        // A cylinder is built along y, so this turns it from there into the direction of the
        // piece. Length and direction have to be taken before the middle is worked out, as that
        // step overwrites the starting point.
        const turn = new Quaternion().setFromUnitVectors(new Vector3(0, 1, 0), to.clone().sub(from).normalize());
        return painted(cord, '#f6f0e4')
          .applyQuaternion(turn)
          .translate(...from.add(to).multiplyScalar(0.5).toArray());
      }),
    );
    const string = merged(cords, new MeshBasicMaterial({ vertexColors: true }));
    string.castShadow = false;
    this.add(this.#flags, string);
    // Gives every flag a colour from the start.
    this.color([]);
  }

  color(teams: readonly string[]): void {
    const paint = new Color();
    const front = STRINGS[0]?.flags ?? 0;
    for (const index of this.#places.keys()) {
      const ours = teams.length > 0 && index < front;
      // With two teams the front string goes first team, cream, second team, cream, and so on.
      // Only even flags look up a team, so the halved index is whole. Without teams every string
      // runs through the four bunting colours.
      const color = ours ? (index % 2 ? CREAM : teams[(index / 2) % teams.length]) : BUNTING[index % BUNTING.length];
      this.#flags.setColorAt(index, paint.set(color ?? CREAM));
    }
    if (this.#flags.instanceColor) this.#flags.instanceColor.needsUpdate = true;
  }

  update(t: number): void {
    for (let index = 0; index < this.#places.length; index++) {
      const place = this.#places[index] as Place;
      // In the order YXZ the flag swings about its own upper edge and is then turned along the
      // string. The 0.08 makes it hang slightly to one side, between -0.20 and 0.36 radians.
      turn.setFromEuler(swing.set(0.28 * Math.sin(2.6 * t + place.seed) + 0.08, place.yaw, 0, 'YXZ'));
      this.#flags.setMatrixAt(index, matrix.compose(place.at, turn, ONE));
    }
    // Without this the new matrices would not reach the graphics card.
    this.#flags.instanceMatrix.needsUpdate = true;
  }
}

/**
 * Refilled for each flag, so that a frame creates no objects. This works because setMatrixAt
 * copies the numbers out.
 */
const matrix = new Matrix4();
const turn = new Quaternion();
const swing = new Euler();
const ONE = new Vector3(1, 1, 1);

/** Rung for every order. */
class Bell extends Group {
  #angle = 0;
  #speed = 0;

  constructor() {
    super();
    // Pairs of radius and height, from the hanging point down to the rim. The bell therefore
    // swings about its top.
    const profile = [
      [0, 0],
      [0.05, -0.01],
      [0.08, -0.05],
      [0.09, -0.13],
      [0.12, -0.2],
      [0.15, -0.25],
    ].map(([x, y]) => new Vector2(x, y));
    const brass = painted(new LatheGeometry(profile, 20), '#b57a14', '#ffd75e');
    const clapper = painted(new SphereGeometry(0.035, 8, 6), '#8a5a10').translate(0, -0.27, 0);
    const paint = new MeshLambertMaterial({ vertexColors: true, side: DoubleSide, emissive: '#3a2500' });
    this.add(merged([brass, clapper], paint));
    this.position.set(1.36, 2.58, 0.7);
  }

  ring(): void {
    // Adds to the present speed, so a second ring during the first swings it harder.
    this.#speed += 7;
  }

  update(dt: number): void {
    // A damped spring: the pull back grows with the angle, and the exponential lets the swing die
    // down at about one and a half swings a second. The angle uses the speed just worked out,
    // which keeps the swing from building up by itself at ordinary frame rates.
    this.#speed = (this.#speed - 90 * this.#angle * dt) * Math.exp(-2.6 * dt);
    this.#angle += this.#speed * dt;
    this.rotation.z = 0.6 * this.#angle;
  }
}

/** Rolls down at closing time. */
class Shutter extends Group {
  /**
   * The goal only. update() rolls the sheet towards it.
   */
  down = false;
  #share = 0;
  readonly #slats: Painting;
  readonly #sheet: Mesh;

  constructor() {
    super();
    this.#slats = tex(64, 512, (pen) => {
      for (const slat of range(0, 15)) {
        pen.fillStyle = slat % 2 ? CREAM : '#9fe0c0';
        pen.fillRect(0, 32 * slat, 64, 32);
        pen.fillStyle = 'rgba(0,0,0,.14)';
        pen.fillRect(0, 32 * slat + 29, 64, 3);
      }
      pen.fillStyle = WOOD;
      pen.fillRect(0, 490, 64, 22);
    }).tiled(4, 1);
    // Hung from its top edge, so that scaling lengthens it downwards.
    const sheet = new PlaneGeometry(4.31, 1).translate(0, -0.5, 0);
    this.#sheet = shadowed(new Mesh(sheet, new MeshLambertMaterial({ map: this.#slats, side: DoubleSide })), false);
    const roller = merged(
      [painted(new CylinderGeometry(0.1, 0.1, 4.31, 12).rotateZ(Math.PI / 2), CREAM)],
      new MeshLambertMaterial({ vertexColors: true }),
    );
    this.add(this.#sheet, placed(roller, 0, 0.06, 0));
    this.position.set(-1.225, 3, -1.1);
  }

  /**
   * Opens at once. Setting only the flag would let it roll up slowly.
   */
  lift(): void {
    this.down = false;
    this.#share = 0;
  }

  update(dt: number): void {
    this.#share = approach(this.#share, this.down ? 1 : 0, 2.2, dt);
    this.#sheet.visible = this.#share > 0.01;
    // Kept just above zero, so that the sheet's matrix stays invertible.
    this.#sheet.scale.y = Math.max(0.001, SHUTTER_HEIGHT * this.#share);
    // Shows just as much of the pattern as there is sheet, so the slats keep their height instead
    // of being squeezed. Half down, the sheet is 0.875 long and carries half of them.
    this.#slats.repeat.y = Math.max(0.001, this.#share);
  }
}

/** The menu hangs over the counter, painted anew with every change. */
function menuBoard(map: Painting): Group {
  const { width, height } = BOARD;
  const frame = [
    solid(width + 0.14, 0.07, 0.06, 0, height / 2 + 0.035, 0, '#b07a4a'),
    solid(width + 0.14, 0.07, 0.06, 0, -height / 2 - 0.035, 0, '#b07a4a'),
    ...[-1, 1].map((side) => solid(0.07, height, 0.06, (side * (width + 0.07)) / 2, 0, 0, '#b07a4a')),
  ];
  // Unlit and without tone mapping, so that the chalk keeps its painted colours under the awning.
  // The board's 2.45 x 0.957 has the proportions of the 1024 x 400 picture.
  const face = new Mesh(new PlaneGeometry(width, height), new MeshBasicMaterial({ map, toneMapped: false }));
  const board = new Group().add(
    merged(frame, new MeshLambertMaterial({ vertexColors: true })),
    placed(face, 0, 0, 0.02),
  );
  board.position.copy(BOARD_AT);
  return board;
}

/** All that stands, whatever the order. */
export class Stall extends Group {
  readonly bunting = new Bunting();
  readonly bell = new Bell();
  readonly shutter = new Shutter();

  constructor(menu: Painting) {
    super();
    this.add(...[...counter(), ...awning(), backWall()].map((cloth) => shadowed(cloth)), furniture());
    // Reaches from the right front post to just above the bell, so the two have to be moved
    // together.
    const bracket = merged(
      [solid(0.46, 0.04, 0.04, 1.2, 2.6, 0.7, '#3a3a3a')],
      new MeshLambertMaterial({ vertexColors: true }),
    );
    this.add(menuBoard(menu), this.bunting, this.bell, bracket, this.shutter);
  }

  update(t: number, dt: number): void {
    this.bunting.update(t);
    this.bell.update(dt);
    this.shutter.update(dt);
  }
}
