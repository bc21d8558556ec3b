// All that stands still: the board on its legs, and the room round it.
import {
  AdditiveBlending,
  CircleGeometry,
  DirectionalLight,
  ExtrudeGeometry,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshPhongMaterial,
  Path,
  PlaneGeometry,
  Shape,
  type Texture,
  Vector3,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { range } from '../../../../common/numbers';
import { mulberry32 } from '../../../../common/random';
import { keyLight } from '../../../scene/lights';
import { softDisc, tex, withStops } from '../../../scene/painting';
import { EVERY_CELL } from '../grid';
import { BOARD_BLUE } from '../look';
import { GLOSS } from './disc';
import { BOARD, cellX, cellY, FLOOR_Y, MIDDLE_Y, TOP_Y } from './layout';

/**
 * Taken off the plate's depth twice, so it must stay under half of BOARD.plateThick, which is
 * 0.05.
 */
const BEVEL = 0.045;
const FAR_LAMPS = 70;

/**
 * Builds one plate centred on z 0. The outline runs anticlockwise from the top right corner, and
 * absarc itself draws the straight side from the end of one corner arc to the start of the next.
 */
function plateGeometry(bevel: number): ExtrudeGeometry {
  const { width, height, corner, hole, plateThick } = BOARD;
  const outline = new Shape();
  for (const quarter of range(0, 3)) {
    const from = (quarter * Math.PI) / 2;
    // The middle of the quarter gives the corner's signs: quarter 1 starts at 90 degrees, and at
    // 135 the cosine is negative and the sine positive, so it is the top left corner.
    const x = Math.sign(Math.cos(from + Math.PI / 4)) * (width / 2 - corner);
    const y = Math.sign(Math.sin(from + Math.PI / 4)) * (height / 2 - corner);
    outline.absarc(x, MIDDLE_Y + y, corner, from, from + Math.PI / 2);
  }
  for (const [column, row] of EVERY_CELL) {
    // The bevel grows into each hole, back to its true size.
    outline.holes.push(new Path().absarc(cellX(column), cellY(row), hole + bevel, 0, 2 * Math.PI, true));
  }
  // The bevel adds its thickness at both ends, so the body shrinks to keep the plate at
  // plateThick: 0.1 - 2 * 0.045 leaves 0.01.
  const depth = plateThick - 2 * bevel;
  const edge = { bevelEnabled: bevel > 0, bevelSize: bevel, bevelThickness: bevel, bevelSegments: 2 };
  return new ExtrudeGeometry(outline, { depth, curveSegments: 16, ...edge }).translate(0, 0, -depth / 2);
}

/** Lighter towards the lamp, which a flat plate under a distant light would not be. One texture unit is one of ours. */
function lampLight(): Texture {
  const light = tex(64, 64, (pen, size) => {
    pen.fillStyle = withStops(pen.createRadialGradient(size * 0.3, 0, 0, size * 0.3, 0, size * 1.2), [
      [0, '#3d86ff'],
      [0.45, BOARD_BLUE],
      [1, '#0b2ea6'],
    ]);
    pen.fillRect(0, 0, size, size);
  });
  // An extruded face uses its own x and y as texture coordinates. This scales and shifts them to
  // cover the plate once: x -3.75 falls on 0, x 3.75 on 1 and MIDDLE_Y on 0.5.
  light.repeat.set(1 / BOARD.width, 1 / BOARD.height);
  light.offset.set(0.5, 0.5 - MIDDLE_Y / BOARD.height);
  return light;
}

/**
 * The plates' centres lie 0.34 apart, which leaves a gap of 0.24 between them for a disc that is
 * 0.17 thick.
 */
export function board(): Group {
  const group = new Group();
  const add = (mesh: Mesh, x: number, y: number, z: number) => {
    mesh.position.set(x, y, z);
    mesh.castShadow = true;
    group.add(mesh);
  };
  const face = new MeshPhongMaterial({ map: lampLight(), ...GLOSS });
  const stand = new MeshPhongMaterial({ color: '#1242c4', ...GLOSS });
  add(new Mesh(plateGeometry(0), new MeshPhongMaterial({ color: '#0a2478' })), 0, 0, -BOARD.platesApart / 2);
  // The plain plate behind it casts the shadow for both.
  group.add(new Mesh(plateGeometry(BEVEL).translate(0, 0, BOARD.platesApart / 2), face));

  // From the floor to 0.25 below the board's top: 6.47 - 0.25 + 0.85 makes 7.07.
  const postHeight = TOP_Y - 0.25 - FLOOR_Y;
  const post = new RoundedBoxGeometry(0.36, postHeight, 0.72, 3, 0.15);
  const foot = new RoundedBoxGeometry(0.56, 0.3, 2.5, 3, 0.14);
  for (const x of [-BOARD.width / 2 - 0.06, BOARD.width / 2 + 0.06]) {
    add(new Mesh(post, stand), x, FLOOR_Y + postHeight / 2, 0);
    add(new Mesh(foot, stand), x, FLOOR_Y + 0.15, 0);
  }
  // Closes the gap between the plates from below; at 0.62 deep it stands out past both, which span
  // 0.44 together.
  add(new Mesh(new RoundedBoxGeometry(BOARD.width, 0.24, 0.62, 3, 0.1), stand), 0, TOP_Y - BOARD.height + 0.04, 0);
  return group;
}

/** A pool of light that fades into the dark, so that the floor has no edge. */
function floor(): Mesh {
  const map = tex(256, 256, (pen) => softDisc(pen, 128, 128, 128, '46, 66, 124'));
  const disc = new CircleGeometry(11, 24).rotateX(-Math.PI / 2).scale(1.5, 1, 0.8);
  const mesh = new Mesh(disc, new MeshLambertMaterial({ map, transparent: true, depthWrite: false }));
  mesh.position.y = FLOOR_Y;
  mesh.receiveShadow = true;
  // Transparent objects draw from the lowest order up: the backdrop at -2, then the floor, then
  // the hovering counter and the labels.
  mesh.renderOrder = -1;
  return mesh;
}

/** The far end of a pub, out of focus. It stays dark behind the board, where it would show through the holes. */
function backdrop(): Mesh {
  // The fixed seed hangs the lamps in the same places on each load. One random() call more or less
  // in the loop would move the lamps that follow.
  const random = mulberry32(4);
  const map = tex(1024, 512, (pen, width, height) => {
    softDisc(pen, width / 2, height / 2, height / 2, '18, 44, 130', 0.5);
    for (let lamp = 0; lamp < FAR_LAMPS; lamp++) {
      // Odd lamps go right and even ones left, their centres 0.13 to 0.46 of the width from the
      // middle.
      const x = width / 2 + (lamp % 2 ? 1 : -1) * (0.13 + 0.33 * random()) * width;
      const [y, radius] = [(0.2 + 0.42 * random()) * height, 5 + 13 * random()];
      const light = `rgba(${random() < 0.6 ? '255, 176, 70' : '70, 130, 255'}, ${0.04 + 0.12 * random()})`;
      pen.fillStyle = withStops(pen.createRadialGradient(x, y, 0, x, y, radius), [
        [0.7, light],
        [1, 'rgba(0, 0, 0, 0)'],
      ]);
      pen.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
    }
  });
  const glow = new MeshBasicMaterial({ map, blending: AdditiveBlending, transparent: true, depthWrite: false });
  const mesh = new Mesh(new PlaneGeometry(56, 28), glow);
  mesh.position.set(0, 3.5, -11);
  mesh.renderOrder = -2;
  return mesh;
}

/**
 * The warm key light comes from the front left, the blue rim light from behind on the right. A
 * directional light aims at the origin by default, so its position sets the slant of its rays.
 */
export function room(): Group {
  const position = new Vector3(-5, 11, 13);
  const key = keyLight({ color: '#fff3e2', intensity: 2.9, position, reach: { x: 8, y: 8 }, shadowTexels: 1024 });
  const rim = new DirectionalLight('#4d8dff', 2.5);
  rim.position.set(8, 6, -5);
  return new Group().add(new HemisphereLight('#cfe0ff', '#2a3050', 1), key, rim, floor(), backdrop());
}
