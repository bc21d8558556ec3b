// Makes the ring's 3D model, src/ring/ring.glb: npx tsx tools/ring/make.ts
// Millimetres, the ring's face towards +z, its badge at the top. Each of the 37 parts is a mesh of its own.
import { writeFileSync } from 'node:fs';
import {
  BoxGeometry,
  BufferAttribute,
  type BufferGeometry,
  CylinderGeometry,
  Group,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  ShapeUtils,
  Vector2,
  Vector3,
} from 'three';
import { GLTFExporter } from 'three/addons/exporters/GLTFExporter.js';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { mergeGeometries, mergeVertices, toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../src/common/numbers.ts';

const EIGHTH = Math.PI / 4;
const CREASE = 0.5;
/** Between two sections. */
const GAP = 0.0016;
const STEPS = 10;

/** Radius and depth of a cross-section's corners, anticlockwise. */
type Profile = [r: number, z: number][];

const raw = (geometry: BufferGeometry): BufferGeometry => {
  const plain = geometry.index ? geometry.toNonIndexed() : geometry;
  plain.deleteAttribute('uv');
  return plain;
};

/** Times the part's own colour; above 1 it is lighter. */
function tinted(geometry: BufferGeometry, r: number, g = r, b = r): BufferGeometry {
  const plain = raw(geometry);
  const count = plain.getAttribute('position').count;
  plain.setAttribute('color', new BufferAttribute(new Float32Array(range(1, count).flatMap(() => [r, g, b])), 3));
  return plain;
}

/** A cross-section drawn along an arc round the board. */
function sweep(profile: Profile, from: number, to: number, steps = STEPS): BufferGeometry {
  const at = ([r, z]: Profile[number], angle: number) => [r * Math.cos(angle), r * Math.sin(angle), z];
  const corner = (index: number) => profile[index % profile.length] ?? [0, 0];
  const angle = (step: number) => from + ((to - from) * step) / steps;
  const points: number[] = [];
  for (const step of range(0, steps - 1)) {
    for (const index of range(0, profile.length - 1)) {
      const [a, b] = [corner(index), corner(index + 1)];
      const quad = [at(a, angle(step)), at(b, angle(step)), at(b, angle(step + 1)), at(a, angle(step + 1))];
      for (const pick of [0, 2, 1, 0, 3, 2]) points.push(...(quad[pick] ?? []));
    }
  }
  const outline = profile.map(([r, z]) => new Vector2(r, z));
  for (const [a = 0, b = 0, c = 0] of ShapeUtils.triangulateShape(outline, [])) {
    for (const index of [a, b, c]) points.push(...at(corner(index), from));
    for (const index of [a, c, b]) points.push(...at(corner(index), to));
  }
  const geometry = new BoxGeometry().toNonIndexed();
  for (const name of ['uv', 'normal', 'position']) geometry.deleteAttribute(name);
  geometry.setAttribute('position', new BufferAttribute(new Float32Array(points), 3));
  return toCreasedNormals(geometry, CREASE);
}

/** From a place's own frame (x along the ring, y outwards, z forwards) into the ring's. */
function placed(geometry: BufferGeometry, angle: number, r: number, z: number): BufferGeometry {
  const out = new Vector3(Math.cos(angle), Math.sin(angle), 0);
  const along = new Vector3(out.y, -out.x, 0);
  const frame = new Matrix4().makeBasis(along, out, new Vector3(0, 0, 1));
  return geometry.applyMatrix4(frame.setPosition(out.multiplyScalar(r).setZ(z)));
}

const box = (x: number, y: number, z: number, [atX, atY, atZ] = [0, 0, 0]) =>
  new BoxGeometry(x, y, z).translate(atX, atY, atZ);
const soft = (x: number, y: number, z: number, [atX, atY, atZ] = [0, 0, 0], radius = 3) =>
  new RoundedBoxGeometry(x, y, z, 1, radius).translate(atX, atY, atZ);

// Open at the back for the cables, with a ledge inside for the light.
const SECTION: Profile = [
  [321, 2],
  [323, 0],
  [336, 0],
  [336, 14],
  [355, 14],
  [355, 0],
  [362, 0],
  [365.5, 3.5],
  [365.5, 29],
  [361, 34],
  [330, 34],
  [328, 32],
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
  [327.4, 29.4],
  [327.4, 33.6],
  [326.4, 34.6],
  [320.4, 34.6],
  [319, 33.2],
];
const BADGE: Profile = [
  [332.4, 33.5],
  [363.4, 33.5],
  [363.4, 34],
  [362.8, 34.6],
  [333, 34.6],
  [332.4, 34],
];

/** The tongue at one end of a section, and its socket at the other. */
function dovetail(angle: number, end: 1 | -1): BufferGeometry {
  const shape = box(end * 6, 12, 7);
  const position = shape.getAttribute('position');
  for (const index of range(0, position.count - 1)) {
    if (position.getX(index) * end < 0) position.setY(index, position.getY(index) * 1.5);
  }
  return placed(shape, angle, 344, 24);
}

function section(index: number): BufferGeometry {
  const from = (index - 0.5) * EIGHTH + GAP;
  const to = (index + 0.5) * EIGHTH - GAP;
  const socket = placed(box(0.3, 18, 8), from - 0.0003, 344, 24);
  const screws = [-0.27, 0.27].map((side) =>
    placed(new CylinderGeometry(2.4, 2.4, 0.8, 12).rotateX(Math.PI / 2), index * EIGHTH + side, 348, 34.2),
  );
  return mergeGeometries([
    tinted(sweep(SECTION, from, to), 1),
    tinted(dovetail(to + 0.008, -1), 1),
    tinted(socket, 0.25),
    ...screws.map((screw) => tinted(screw, 0.45)),
  ]);
}

const ring = (profile: Profile, index: number) =>
  tinted(sweep(profile, (index - 0.5) * EIGHTH + GAP, (index + 0.5) * EIGHTH - GAP), 1);

// A station stands on the rim and looks over the face at the board. Its own frame starts at the rim, on the ring's back.
const STATION = { wide: 62, deep: 38, low: -4, high: 72 };

function podBox(angle: number): BufferGeometry {
  const { wide, deep, low, high } = STATION;
  const tall = high - low;
  const middle = (low + high) / 2;
  const wall = 3.5;
  const shell = [
    soft(wide, wall + 2, tall, [0, 4, middle], 2.5),
    soft(wall + 2, deep, tall, [-wide / 2 + 2.7, deep / 2 + 2, middle], 2.5),
    soft(wall + 2, deep, tall, [wide / 2 - 2.7, deep / 2 + 2, middle], 2.5),
    soft(wide, deep, wall + 2, [0, deep / 2 + 2, low + 2.7], 2.5),
    soft(wide, deep, wall + 2, [0, deep / 2 + 2, high - 2.7], 2.5),
  ];
  const barrel = (radius: number, length: number, y: number) =>
    new CylinderGeometry(radius, radius, length, 28).rotateX(0.22).translate(0, y, 54);
  const posts = [-21, 21].flatMap((x) =>
    [8, 60].map((z) => new CylinderGeometry(2.6, 2.6, 18, 12).translate(x, 15, z)),
  );
  const pins = range(0, 7).map((pin) => box(1.4, 1, 5, [-9 + pin * 2.6, 13.6, 12]));
  const inside = [
    tinted(box(46, 1.6, 62, [0, 11, middle]), 1.2, 9, 4),
    ...posts.map((post) => tinted(post, 3)),
    tinted(box(13, 3, 13, [-8, 13, 27]), 0.6),
    tinted(box(8, 2.4, 6, [12, 13, 24]), 0.8),
    tinted(box(5, 2, 5, [13, 12.8, 36]), 7),
    ...pins.map((pin) => tinted(pin, 30, 22, 8)),
    tinted(soft(24, 9, 20, [0, 15, 54], 2), 2.4),
    tinted(box(12, 0.8, 18, [0, 20.2, 47]), 34, 17, 3),
  ];
  const lens = [
    tinted(barrel(12, 9, -0.5), 0.8),
    tinted(barrel(9.5, 11, -1), 3.4),
    tinted(barrel(8, 12.4, -1.2), 0.2),
    tinted(barrel(5.4, 13, -1.4), 1.5, 5, 14),
    tinted(barrel(2.2, 13.5, -1.5), 0.1),
  ];
  return placed(mergeGeometries([...shell.map((part) => tinted(part, 1)), ...inside, ...lens]), angle, 362, 0);
}

function podLid(angle: number): BufferGeometry {
  const { wide, deep, low, high } = STATION;
  const at = deep + 5;
  const plate = tinted(soft(wide, 5, high - low, [0, at, (low + high) / 2], 2.4), 1.25);
  const vents = range(0, 5).map((vent) => tinted(box(26, 0.6, 1.8, [0, at + 2.4, 12 + vent * 4.6]), 0.3));
  const light = tinted(new CylinderGeometry(1.8, 1.8, 1, 14).translate(0, at + 2.4, 58), 10, 44, 2);
  return placed(mergeGeometries([plate, ...vents, light]), angle, 362, 0);
}

/** The bracket that holds the station from behind. */
function podLeg(angle: number): BufferGeometry {
  const foot = tinted(soft(44, 52, 5, [0, 14, -8.5], 2), 1.25);
  const rib = tinted(soft(8, 40, 7, [0, 14, -13], 2), 1.25);
  const screws = [-15, 15].map((x) =>
    tinted(new CylinderGeometry(3, 3, 1.4, 14).rotateX(Math.PI / 2).translate(x, -4, -11.4), 8),
  );
  return placed(mergeGeometries([foot, rib, ...screws]), angle, 362, 0);
}

/** Most parts have one colour, and most others need no more than a byte for theirs. */
function packed(geometry: BufferGeometry): BufferGeometry {
  const slim = mergeVertices(geometry, 1e-3);
  const tints = [...slim.getAttribute('color').array];
  if (tints.every((tint) => tint === 1)) slim.deleteAttribute('color');
  else if (tints.every((tint) => tint <= 1))
    slim.setAttribute('color', new BufferAttribute(new Uint8Array(tints.map((tint) => tint * 255)), 3, true));
  return slim;
}

const material = new MeshStandardMaterial();
const model = new Group();
function add(name: string, geometry: BufferGeometry): void {
  const mesh = new Mesh(packed(geometry), material);
  mesh.name = name;
  model.add(mesh);
}

for (const index of range(0, 7)) {
  add(`section_${index + 1}`, section(index));
  add(`cover_${index + 1}`, ring(COVER, index));
  add(`inlay_${index + 1}`, ring(LIGHT, index));
}
for (const index of range(0, 3)) {
  // The first at the upper left, then clockwise.
  const angle = (3 - 2 * index) * EIGHTH;
  add(`podbox_${index + 1}`, podBox(angle));
  add(`podlid_${index + 1}`, podLid(angle));
  add(`podleg_${index + 1}`, podLeg(angle));
}
add('badge', tinted(sweep(BADGE, Math.PI / 2 - 0.232, Math.PI / 2 + 0.232), 1));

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
