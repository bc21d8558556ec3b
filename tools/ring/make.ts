// Makes the ring's 3D model, src/ring/ring.glb: npx tsx tools/ring/make.ts
// Millimetres, the ring's face towards +z, its badge at the top. Each of the 37 parts is a mesh of its own.
import { writeFileSync } from 'node:fs';
import {
  BoxGeometry,
  BufferAttribute,
  BufferGeometry,
  CylinderGeometry,
  ExtrudeGeometry,
  Group,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  Path,
  Shape,
  ShapeUtils,
  SphereGeometry,
  TorusGeometry,
  Vector2,
  Vector3,
} from 'three';
import { GLTFExporter } from 'three/addons/exporters/GLTFExporter.js';
import { mergeGeometries, mergeVertices, toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../src/common/numbers.ts';
import { FINISH_NAMES, type FinishName } from '../../src/ring/finishes.ts';
import { BADGE } from '../../src/ring/sizes.ts';

const EIGHTH = Math.PI / 4;
const CREASE = 0.5;
/** Between two sections. */
const GAP = 0.0012;
const [FROM, TO] = [-EIGHTH / 2 + GAP, EIGHTH / 2 - GAP];
const STEPS = 14;

/** Radius and depth of a cross-section's corners, anticlockwise, each with the finish of the side that starts there. */
type Profile = [r: number, z: number, finish?: FinishName][];

const finishes = (names: FinishName[]): BufferAttribute =>
  new BufferAttribute(new Uint8Array(names.map((name) => FINISH_NAMES.indexOf(name))), 1);

function of(finish: FinishName, geometry: BufferGeometry): BufferGeometry {
  const plain = geometry.index ? geometry.toNonIndexed() : geometry;
  plain.deleteAttribute('uv');
  const { count } = plain.getAttribute('position');
  return plain.setAttribute('_finish', finishes(range(1, count).map(() => finish)));
}

/** Which way a cross-section's sides face at their two ends: round where two sides nearly lie in line. */
function sideNormals(profile: Profile): [Vector2, Vector2][] {
  const sides = profile.map(([r, z], place) => {
    const [toR, toZ] = profile[(place + 1) % profile.length] ?? [0, 0];
    // As long as the side, so that the longer of two wins where they meet.
    return new Vector2(toZ - z, r - toR);
  });
  const meet = (side: Vector2, other = side) =>
    (Math.abs(side.angleTo(other)) < CREASE ? side.clone().add(other) : side.clone()).normalize();
  return sides.map((side, place) => [meet(side, sides.at(place - 1)), meet(side, sides[(place + 1) % sides.length])]);
}

/** A cross-section drawn along an eighth of the way round the board. */
function sweep(profile: Profile, main: FinishName): BufferGeometry {
  const points: number[] = [];
  const normals: number[] = [];
  const names: FinishName[] = [];
  const corner = (at: Vector2, angle: number, facing: number[], finish: FinishName) => {
    points.push(at.x * Math.cos(angle), at.x * Math.sin(angle), at.y);
    normals.push(...facing);
    names.push(finish);
  };
  const outline = profile.map(([r, z]) => new Vector2(r, z));
  const angles = range(0, STEPS).map((step) => FROM + ((TO - FROM) * step) / STEPS);
  for (const [place, facing] of sideNormals(profile).entries()) {
    const ends = [outline[place], outline[(place + 1) % outline.length]];
    for (const [step, angle] of angles.slice(1).entries()) {
      // Two triangles: each corner is an end of the side, at the step's beginning or end.
      for (const [end, at] of [
        [0, 0],
        [1, 1],
        [1, 0],
        [0, 0],
        [0, 1],
        [1, 1],
      ] as const) {
        const turned = at ? angle : (angles[step] ?? 0);
        const { x, y } = facing[end];
        corner(
          ends[end] ?? new Vector2(),
          turned,
          [x * Math.cos(turned), x * Math.sin(turned), y],
          profile[place]?.[2] ?? main,
        );
      }
    }
  }
  for (const face of ShapeUtils.triangulateShape(outline, [])) {
    for (const [angle, side, order] of [
      [FROM, -1, face],
      [TO, 1, face.toReversed()],
    ] as const)
      for (const place of order)
        corner(outline[place] ?? new Vector2(), angle, [-side * Math.sin(angle), side * Math.cos(angle), 0], main);
  }
  const attribute = (numbers: number[]) => new BufferAttribute(new Float32Array(numbers), 3);
  return new BufferGeometry()
    .setAttribute('position', attribute(points))
    .setAttribute('normal', attribute(normals))
    .setAttribute('_finish', finishes(names));
}

/** From a place's own frame (x along the ring, y outwards, z forwards) into the ring's. */
function placed(geometry: BufferGeometry, angle: number, r: number, z: number): BufferGeometry {
  const out = new Vector3(Math.cos(angle), Math.sin(angle), 0);
  const along = new Vector3(out.y, -out.x, 0);
  const frame = new Matrix4().makeBasis(along, out, new Vector3(0, 0, 1));
  return geometry.applyMatrix4(frame.setPosition(out.multiplyScalar(r).setZ(z)));
}

type Place = [x: number, y: number, z: number];
const box = (x: number, y: number, z: number, at: Place = [0, 0, 0]) => new BoxGeometry(x, y, z).translate(...at);
/** A cylinder that lies across the ring, facing outwards. */
const disc = (radius: number, y: number, at: Place, sides = 20) =>
  new CylinderGeometry(radius, radius, y, sides).translate(...at);
const screw = (radius: number, at: Place) =>
  new CylinderGeometry(radius, radius, 0.8, 12).rotateX(Math.PI / 2).translate(...at);

function rounded<T extends Path>(path: T, wide: number, tall: number, radius: number): T {
  const [x, y] = [wide / 2 - radius, tall / 2 - radius];
  const corners: [number, number, number][] = [
    [x, y, 0],
    [-x, y, 1],
    [-x, -y, 2],
    [x, -y, 3],
  ];
  for (const [atX, atY, turn] of corners)
    path.absarc(atX, atY, radius, (turn * Math.PI) / 2, ((turn + 1) * Math.PI) / 2, false);
  return path;
}

/** Cut from a sheet that lies on z 0, with its edges broken. The bevel comes on top of the shape's outline. */
function cut(shape: Shape, depth: number, bevel: number, curveSegments = 5): BufferGeometry {
  const edges = { bevelSize: bevel, bevelThickness: bevel, bevelSegments: 2 };
  const solid = new ExtrudeGeometry(shape, { depth: depth - 2 * bevel, curveSegments, ...edges });
  for (const name of ['uv', 'normal']) solid.deleteAttribute(name);
  return toCreasedNormals(solid.translate(0, 0, bevel), CREASE);
}

interface Plate {
  wide: number;
  tall: number;
  radius: number;
  /** Outwards, from the side that looks at the board. */
  from: number;
  to: number;
  bevel?: number;
  /** Of the walls that are left; none for a full plate. */
  wall?: number;
}

/** A plate with round corners that lies across the ring's rim, or a frame. */
function plate({ wide, tall, radius, from, to, bevel = 1.4, wall }: Plate): BufferGeometry {
  const shape = rounded(new Shape(), wide - 2 * bevel, tall - 2 * bevel, radius - bevel);
  if (wall) shape.holes.push(rounded(new Path(), wide - 2 * wall, tall - 2 * wall, Math.max(1, radius - wall)));
  return cut(shape, to - from, bevel)
    .rotateX(Math.PI / 2)
    .translate(0, to, 0);
}

// Open at the back for the cables, with a ledge inside for the light. The face slopes, so light runs round it.
const SECTION: Profile = [
  [321, 2],
  [323, 0],
  [336, 0, 'inside'],
  [336, 14, 'inside'],
  [355, 14, 'inside'],
  [355, 0],
  [362, 0],
  [365.5, 3.5],
  [365.5, 24, 'edge'],
  [363, 27.6],
  [331, 34.4, 'edge'],
  [328.6, 32.6],
  [328, 29],
  [321, 29],
];
const COVER: Profile = [
  [332.5, -3],
  [334, -4.5],
  [357, -4.5],
  [358.5, -3],
  [358.5, -0.3],
  [354.4, -0.3],
  [354.4, 4],
  [352.6, 4],
  [352.6, -0.3],
  [338.4, -0.3],
  [338.4, 4],
  [336.6, 4],
  [336.6, -0.3],
  [332.5, -0.3],
];
/** A line round the face, and a strip inside that lights the board. */
const LIGHT: Profile = [
  [319, 9],
  [320.6, 9],
  [320.6, 29.4],
  [327.8, 29.4],
  [327.8, 33.4],
  [326.6, 34.8],
  [320.4, 34.8],
  [319, 33.2, 'lamp'],
];

/** Power and pictures run round the back. */
const WIRES: [r: number, radius: number, finish: FinishName][] = [
  [340.4, 2.4, 'wire'],
  [345.6, 2, 'line'],
  [350.4, 2.2, 'ribbon'],
];
const wire = ([r, radius, finish]: (typeof WIRES)[number]) => {
  const corners = range(0, 5).map((corner) => (corner * Math.PI) / 3);
  const round = corners.map((at): Profile[number] => [r + radius * Math.cos(at), 8 + radius * Math.sin(at)]);
  return sweep(round, finish);
};

/** The tongue at one end of a section, and its socket at the other. */
function dovetail(angle: number, end: 1 | -1): BufferGeometry {
  const shape = box(end * 6, 12, 7);
  const position = shape.getAttribute('position');
  for (const index of range(0, position.count - 1)) {
    if (position.getX(index) * end < 0) position.setY(index, position.getY(index) * 1.5);
  }
  return placed(shape, angle, 344, 24);
}

function section(): BufferGeometry {
  const screws = [-0.27, 0.27].map((side) => placed(screw(2.2, [0, 0, 0]), side, 345, 31.2));
  return mergeGeometries([
    sweep(SECTION, 'body'),
    ...WIRES.map(wire),
    of('body', dovetail(TO + 0.008, -1)),
    of('inside', placed(box(0.3, 18, 8), FROM - 0.0003, 344, 24)),
    ...screws.map((head) => of('steel', head)),
  ]);
}

// A station stands on the rim and looks over the face at the board. Its own frame starts at the rim, on the ring's back.
const STATION = { wide: 66, tall: 80, radius: 13, middle: 35 };
const RIM = 362;
const LENS = { z: 54, lean: 0.2 };

/** The eye, turned towards the board. */
function lens(): BufferGeometry[] {
  const facing = (geometry: BufferGeometry) => geometry.rotateX(LENS.lean).translate(0, 0, LENS.z);
  const dome = new SphereGeometry(13, 24, 5, 0, 2 * Math.PI, 0, 0.75).scale(1, 0.6, 1).rotateX(Math.PI);
  return [
    of('shell', facing(disc(17, 9, [0, 0, 0], 32))),
    of('line', facing(new TorusGeometry(15.4, 0.9, 6, 36).rotateX(Math.PI / 2).translate(0, -4.6, 0))),
    of('steel', facing(new TorusGeometry(12.6, 1.7, 8, 36).rotateX(Math.PI / 2).translate(0, -5, 0))),
    of('glass', facing(dome.translate(0, 2, 0))),
    of('coating', facing(new TorusGeometry(6.4, 1, 6, 28).rotateX(Math.PI / 2).translate(0, -4.9, 0))),
    of('iris', facing(disc(4.6, 1, [0, -5.3, 0], 24))),
    of('glass', facing(disc(2.4, 1, [0, -5.8, 0], 16))),
  ];
}

function podBox(): BufferGeometry {
  const { wide, tall, radius, middle } = STATION;
  const up = (geometry: BufferGeometry) => geometry.translate(0, 0, middle);
  const pins = range(0, 8).map((pin) => box(1.3, 1, 5, [-12 + pin * 2.6, 13.4, 6]));
  const posts = [-22, 22].flatMap((x) => [6, 64].map((z) => disc(2.4, 20, [x, 20, z], 10)));
  const fins = range(0, 5).map((fin) => box(1.4, 6, 17, [-17.5 + fin * 3.6, 17, 27]));
  const parts = [
    of('shell', up(plate({ wide, tall, radius, from: 3, to: 40, wall: 4 }))),
    of('shell', up(plate({ wide, tall, radius, from: 1, to: 6 }))),
    // Dark glass round the eye, and on the side that players see.
    of('glass', plate({ wide: 54, tall: 35, radius: 9, from: -0.4, to: 3, bevel: 0.4 }).translate(0, 0, 54)),
    of('glass', box(44, 24, 0.8, [0, 21, middle + tall / 2])),
    of('line', box(36, 2, 1.4, [0, 12, middle + tall / 2])),
    of('circuit', box(54, 1.6, 68, [0, 11, middle])),
    ...posts.map((post) => of('gold', post)),
    of('chip', box(20, 3, 20, [-10, 13, 27])),
    ...fins.map((fin) => of('copper', fin)),
    of('chip', box(11, 2.4, 8, [14, 13, 20])),
    of('steel', box(9, 4, 12, [16, 13.6, 35])),
    of('chip', box(5, 2, 5, [12, 12.8, 8])),
    ...pins.map((pin) => of('gold', pin)),
    of('steel', plate({ wide: 26, tall: 22, radius: 3, from: 11, to: 21, bevel: 0.8 }).translate(0, 0, 57)),
    of('glass', disc(7, 1, [0, 21, 57], 24)),
    of('ribbon', box(13, 0.8, 16, [16, 16.4, 47])),
    of('line', disc(1.6, 1, [20, 12.6, 12], 10)),
  ];
  return placed(mergeGeometries([...parts, ...lens()]), 0, RIM, 0);
}

function podLid(): BufferGeometry {
  const { wide, tall, radius, middle } = STATION;
  const fins = range(0, 8).map((fin) => box(38, 2.4, 2, [0, 45.4, 10 + fin * 4.4]));
  return placed(
    mergeGeometries([
      of('body', plate({ wide, tall, radius, from: 40, to: 45 }).translate(0, 0, middle)),
      ...fins.map((fin) => of('body', fin)),
      of('line', disc(2, 1, [0, 45, 60], 14)),
    ]),
    0,
    RIM,
    0,
  );
}

/** The bracket that holds the station from behind. */
function podLeg(): BufferGeometry {
  const foot = box(44, 52, 5, [0, 14, -8.5]);
  const rib = box(8, 40, 7, [0, 14, -13]);
  const screws = [-15, 15].map((x) => screw(3, [x, -4, -11.4]));
  return placed(
    mergeGeometries([of('body', foot), of('body', rib), ...screws.map((head) => of('steel', head))]),
    0,
    RIM,
    0,
  );
}

/** A shield over the rim, wide enough for a name that can be read from across the room. */
function badge(): BufferGeometry {
  const { inner, outer, halfAngle, back, face } = BADGE;
  const bevel = 1.6;
  const [low, high, half] = [inner + bevel, outer - bevel, halfAngle - bevel / outer];
  const shape = new Shape()
    .absarc(0, 0, high, Math.PI / 2 - half, Math.PI / 2 + half, false)
    .absarc(0, 0, low, Math.PI / 2 + half, Math.PI / 2 - half, true);
  return of('edge', cut(shape, face - back, bevel, 20).translate(0, 0, back));
}

const material = new MeshStandardMaterial();
const model = new Group();
/** Parts of one kind share their shape, turned to its place. */
function add(kind: string, geometry: BufferGeometry, angles: number[]): void {
  const slim = mergeVertices(geometry, 1e-3);
  for (const [index, angle] of angles.entries()) {
    const mesh = new Mesh(slim, material);
    mesh.name = angles.length > 1 ? `${kind}_${index + 1}` : kind;
    mesh.rotation.z = angle;
    model.add(mesh);
  }
}

const eighths = range(0, 7).map((index) => index * EIGHTH);
// The first at the upper left, then clockwise.
const corners = range(0, 3).map((index) => (3 - 2 * index) * EIGHTH);
add('section', section(), eighths);
add('cover', sweep(COVER, 'cover'), eighths);
add('inlay', sweep(LIGHT, 'line'), eighths);
add('podbox', podBox(), corners);
add('podlid', podLid(), corners);
add('podleg', podLeg(), corners);
add('badge', badge(), [0]);

// The exporter reads its buffers as a browser does.
class FileReader {
  result: ArrayBuffer | null = null;
  onloadend = (): void => {};
  async readAsArrayBuffer(blob: Blob): Promise<void> {
    this.result = await blob.arrayBuffer();
    this.onloadend();
  }
}
Object.assign(globalThis, { FileReader });
const glb = (await new GLTFExporter().parseAsync(model, { binary: true })) as ArrayBuffer;
writeFileSync('src/ring/ring.glb', new Uint8Array(glb));
console.log(`${model.children.length} parts, ${Math.round(glb.byteLength / 1024)} KB`);
