/*
 * Builds the night landscape round the lines, from the ground and its growth to the cottages, and
 * adds sky and moon when a picture is given. The Moor constructor assembles everything but the
 * lights, which night hands over separately. What is strewn at random first passes through spots
 * and isFree, which look for places off the lines, the siding and the signal box. Chance comes
 * from generators with fixed seeds, so the result depends on the order of the draws. Once built,
 * only the mist moves, driven by update.
 */
import {
  BoxGeometry,
  CircleGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  Group,
  HemisphereLight,
  IcosahedronGeometry,
  InstancedMesh,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  Object3D,
  PlaneGeometry,
  type Sprite,
  SpriteMaterial,
  type Texture,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import type { Random } from '../../../../common/random';
import { backdrop } from '../../../scene/backdrop';
import { trees } from '../../../scene/countryside/plants';
import { seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { card, softDisc, tex } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { BOX, LINES, SIDING } from './layout';

const MOON = { x: -86, y: 17 };
const SKY = { z: -150, height: 108, y: 23 };
const HEATHER = ['#b65cc0', '#8d55b8', '#d07ac6', '#4f7d72', '#3f6a6e'];

export function night(): Object3D[] {
  const moon = keyLight({
    color: '#dfe4ff',
    intensity: 2.3,
    position: new Vector3(-9, 17, 11),
    reach: { x: 14, y: 12 },
    shadowTexels: 1024,
  });
  moon.position.z -= 3;
  moon.target.position.z = -3;
  // The target is returned as well, because three.js refreshes the world matrix of a light's
  // target only when it is part of the scene.
  return [new HemisphereLight('#bcc4ff', '#4a4070', 2), moon, moon.target];
}

const sky = (map: Texture): Object3D => placed(backdrop(map, { height: SKY.height }, 2), 0, SKY.y, SKY.z);

function moon(): Object3D {
  const random = seededRandom(5);
  const face = tex(128, 128, (pen) => {
    pen.beginPath();
    pen.arc(64, 64, 62, 0, 7);
    pen.clip();
    pen.fillStyle = '#fff6d8';
    pen.fillRect(0, 0, 128, 128);
    for (const _ of range(1, 14))
      softDisc(pen, 128 * random(), 128 * random(), 8 + 16 * random(), '222, 190, 140', 0.6);
  });
  const disc = card(face, 13);
  disc.renderOrder = -1;
  return placed(new Group().add(glow('#ffd9b0', 44, 0.4), disc), MOON.x, MOON.y, SKY.z + 2);
}

/** Whether something of this size stands clear of all that people have built here. */
function isFree(x: number, z: number, room: number): boolean {
  if (Math.hypot(x - BOX.x, z - BOX.z) < 3 + room) return false;
  return [...Object.values(LINES), SIDING].every((line) =>
    range(0, 80).every((step) => {
      // Each curve is tested at 81 points, evenly spaced by length. The straight line is 198 long,
      // so its points lie about 2.5 apart, and between two of them a spot with room 2 can come as
      // near as about 1.6.
      const at = line.getPointAt(step / 80);
      return Math.hypot(at.x - x, at.z - z) > room;
    }),
  );
}

function ground(): Object3D {
  const random = seededRandom(11);
  const turf = tex(512, 512, (pen) => {
    pen.fillStyle = '#44568c';
    pen.fillRect(0, 0, 512, 512);
    for (const blot of range(1, 900)) {
      const tone = ['74, 128, 128', '118, 74, 160', '44, 56, 116', '88, 104, 172'][blot % 4] ?? '';
      softDisc(pen, 512 * random(), 512 * random(), 6 + 22 * random(), tone, 0.35);
    }
  }).tiled(30, 30);
  const disc = new CircleGeometry(170, 48).rotateX(-Math.PI / 2);
  const moor = new Mesh(disc, new MeshLambertMaterial({ map: turf }));
  moor.receiveShadow = true;
  return moor;
}

type Spot = readonly [x: number, z: number];

/**
 * Draws places until enough are free, but gives up after six tries for each one wanted. The list
 * may therefore be shorter than `most`, and callers go by its real length.
 */
function spots(
  random: Random,
  most: number,
  { wide, deep, room }: { wide: number; deep: number; room: number },
): Spot[] {
  const found: Spot[] = [];
  for (let tries = 0; tries < 6 * most && found.length < most; tries++) {
    // x spreads evenly about 0, while the power crowds z towards the near edge at 10: with deep 74
    // a draw of 0.5 gives 10 - 74 * 0.379, about -18, instead of -27.
    const [x, z] = [wide * (random() - 0.5), 10 - deep * random() ** 1.4];
    if (isFree(x, z, room)) found.push([x, z]);
  }
  return found;
}

/** Rocks and heather, in one call each. */
function scattered(
  shape: IcosahedronGeometry | DodecahedronGeometry,
  places: readonly Spot[],
  colors: readonly string[],
  size: (random: Random) => readonly [x: number, y: number, z: number],
): Object3D {
  const random = seededRandom(7);
  const many = new InstancedMesh(shape, new MeshLambertMaterial({ flatShading: true }), places.length);
  const copy = new Object3D();
  const paint = new MeshLambertMaterial().color;
  for (const [index, [x, z]] of places.entries()) {
    copy.scale.set(...size(random));
    copy.position.set(x, 0.25 * copy.scale.y, z);
    copy.rotation.set(0.3 * random(), 6 * random(), 0.3 * random());
    // The helper is never part of the scene, so its matrix has to be rebuilt by hand before it is
    // copied to the instance.
    copy.updateMatrix();
    many.setMatrixAt(index, copy.matrix);
    many.setColorAt(index, paint.set(colors[Math.floor(colors.length * random())] ?? ''));
  }
  many.receiveShadow = true;
  many.computeBoundingSphere();
  return many;
}

function fences(): Object3D {
  // Posts go from `from` towards negative z, 2.6 apart. Eight posts from -8.5 end at -26.7, so
  // both rails are 7 * 2.6 = 18.2 long and centred at -17.6.
  const run = (x: number, from: number, posts: number) => [
    ...range(0, posts - 1).map((post) => new BoxGeometry(0.16, 1.2, 0.16).translate(x, 0.6, from - 2.6 * post)),
    ...[0.62, 1.02].map((y) =>
      new BoxGeometry(0.06, 0.12, 2.6 * (posts - 1)).translate(x, y, from - 1.3 * (posts - 1)),
    ),
  ];
  const boards = [...run(-4.9, -8.5, 8), ...run(11, -4, 9)].map((shape) => painted(shape, '#a08a96', '#e9dfe6'));
  return merged(boards, new MeshLambertMaterial({ vertexColors: true }));
}

const COTTAGES: readonly (readonly [x: number, z: number, yaw: number])[] = [
  [-15.5, -13, 0.5],
  [-21.5, -19, 0.2],
  [15.5, -11.5, -0.5],
  [22, -17, -0.25],
  [26.5, -10, -0.7],
];

/** A hamlet on either side, where somebody is still up. */
function cottages(): Object3D {
  const homes = new Group();
  const walls = painted(new BoxGeometry(3.4, 1.7, 2.4).translate(0, 0.85, 0), '#8f86b4', '#cfc6e6');
  // A cylinder with three sides is a prism; laid along x and turned until one edge points up, it
  // makes a gable roof. Flattened and lifted, its ridge is at 2.26 + 0.72 * 1.62, about 3.43, and
  // its underside at 1.68, just below the wall tops at 1.7.
  const roof = painted(new CylinderGeometry(1.62, 1.62, 3.8, 3).rotateZ(Math.PI / 2), '#6a62a6', '#4b4580');
  roof
    .rotateX(-Math.PI / 2)
    .scale(1, 0.72, 1)
    .translate(0, 2.26, 0);
  const chimney = painted(new BoxGeometry(0.45, 1.2, 0.45).translate(1.05, 3.1, 0), '#5d4a74', '#8c6f96');
  const panes = [-1.05, 0.95].map((x) => new PlaneGeometry(0.72, 0.66).translate(x, 0.95, 1.22));
  const door = new PlaneGeometry(0.6, 1.1).translate(-0.05, 0.56, 1.22);
  const house = merged([walls, roof, chimney], new MeshLambertMaterial({ vertexColors: true, flatShading: true }));
  const lights = merged([...panes, door], new MeshBasicMaterial({ color: '#ffcf73' }));
  for (const [x, z, yaw] of COTTAGES) {
    const lamp = placed(glow('#ffb45e', 6, 0.3), 0, 1.1, 1.6);
    homes.add(placed(new Group().add(house.clone(), lights.clone(), lamp), x, 0, z, yaw));
  }
  return homes;
}

/** Pines in clumps, behind all that matters. */
function pines(): Object3D {
  const random = seededRandom(23);
  // Stands are dropped after drawing if they are nearer than z -9 or within 4 of a cottage, so
  // fewer than 46 may remain. The wide room of 4.6 allows for the three trees of a stand, which
  // scatter up to 1.2 either way on both axes.
  const stands = spots(random, 46, { wide: 96, deep: 74, room: 4.6 }).filter(
    ([x, z]) => z < -9 && COTTAGES.every((home) => Math.hypot(home[0] - x, home[1] - z) > 4),
  );
  const grown = stands.flatMap(([x, z]) =>
    range(1, 3).map(() => ({
      x: x + 2.4 * (random() - 0.5),
      z: z + 2.4 * (random() - 0.5),
      size: 1.1 + 0.8 * random(),
    })),
  );
  return trees('pine', grown, ['#33508c', '#4a8a94'], random);
}

/** Where the siding ends. */
function bufferStop(): Object3D {
  const beam = painted(new BoxGeometry(2.2, 0.5, 0.4).translate(0, 1.05, 0), '#dc3b2d');
  const white = [-0.7, 0, 0.7].map((x) => painted(new BoxGeometry(0.26, 0.52, 0.42).translate(x, 1.05, 0), '#fff4e0'));
  const legs = [-0.7, 0.7].map((x) => painted(new BoxGeometry(0.18, 1.1, 0.5).translate(x, 0.5, 0.1), '#30344a'));
  const lamp = placed(glow('#ff3a24', 0.9, 0.85), 0, 1.55, 0.3);
  const stop = merged([beam, ...white, ...legs], new MeshLambertMaterial({ vertexColors: true }));
  const end = SIDING.getPointAt(0);
  const way = SIDING.getTangentAt(0);
  // This yaw turns local -z along the siding, so the lamp, at +z, is on the side away from it. The
  // siding sets off roughly along (-1.2, -4.4), which gives about 0.27.
  return placed(new Group().add(stop, lamp), end.x, 0, end.z, Math.atan2(-way.x, -way.z));
}

/** The moor by night, the same at every visit. */
export class Moor extends Group {
  readonly #mist: { sprite: Sprite; x: number; speed: number }[];

  constructor(picture: Texture | undefined) {
    super();
    const random = seededRandom(7);
    const rocks = spots(random, 34, { wide: 70, deep: 80, room: 3.4 });
    // In clumps, as it grows.
    const heather = spots(random, 130, { wide: 60, deep: 62, room: 2 }).flatMap(([x, z]) =>
      range(1, 6).map((): Spot => [x + 1.1 * (random() - 0.5), z + 1.1 * (random() - 0.5)]),
    );
    this.add(
      ground(),
      scattered(new DodecahedronGeometry(1), rocks, ['#8e88b8', '#a49cc8', '#766f9e'], (u) => {
        // The product of two draws favours small rocks: two halves give 0.575, while the largest
        // come near 1.4.
        const size = 0.3 + 1.1 * u() * u();
        return [1.3 * size, 0.9 * size, size];
      }),
      scattered(new IcosahedronGeometry(1), heather, HEATHER, (u) => {
        const size = 0.16 + 0.26 * u();
        return [1.3 * size, size, 1.2 * size];
      }),
      fences(),
      cottages(),
      pines(),
      bufferStop(),
    );
    if (picture) this.add(sky(picture), moon());
    const cloud = tex(256, 128, (pen) => {
      for (const _ of range(1, 22))
        softDisc(pen, 50 + 156 * random(), 50 + 34 * random(), 22 + 24 * random(), '220, 214, 255', 0.16);
    });
    this.#mist = range(0, 9).map((bank) => {
      const sprite = card(cloud, 1);
      sprite.material = new SpriteMaterial({ map: cloud, transparent: true, depthWrite: false, opacity: 0.34 });
      sprite.scale.set(18 + 12 * random(), 3.4 + 2 * random(), 1);
      const x = 8 * (bank - 4.5) + 5 * random();
      sprite.position.set(x, 1 + random(), -26 - 44 * random());
      return { sprite, x, speed: 0.3 + 0.5 * random() };
    });
    this.add(...this.#mist.map(({ sprite }) => sprite));
  }

  update(t: number): void {
    // Worked out afresh from the stored x, so no error adds up. A bank sways 6 to either side, and
    // x as the phase keeps the banks out of step.
    for (const { sprite, x, speed } of this.#mist) sprite.position.x = x + 6 * Math.sin(0.05 * speed * t + x);
  }
}
