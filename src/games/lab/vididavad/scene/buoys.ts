/*
 * Builds the floating borders of the round sea and keeps its buoys bobbing. Ropes and floats are
 * made once and stay still, while every frame rewrites the matrix of each buoy from the time
 * alone. Twenty positions around the circle fix the places of them all: buoys sit on whole
 * positions, floats and dividing ropes halfway between.
 */
import {
  CatmullRomCurve3,
  Color,
  Group,
  InstancedMesh,
  LatheGeometry,
  Matrix4,
  MeshLambertMaterial,
  Object3D,
  SphereGeometry,
  TubeGeometry,
  Vector2,
  type Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { BED_RADIANS, pointAt } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { tex, trace } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import { BORDER_RADIUS, ISLAND_RADIUS } from '../berth';
import { BUOY_RADIUS, inWorld } from './layout';

const ROPE_RADIUS = 0.035;
const RED = '#e23b2e';
const WHITE = '#f7f3e8';
const POSITIONS = range(0, 19);

/**
 * Points around the full circle, with the height given by position, where 2.5 is halfway between
 * buoys 2 and 3. The last step stops short of 20, since a closed curve joins back to the first
 * point by itself.
 */
const ring = (radius: number, height: (position: number) => number, perBed: number): Vector3[] =>
  range(0, 20 * perBed - 1).map((step) =>
    inWorld(pointAt(radius, (step / perBed) * BED_RADIANS), height(step / perBed)),
  );

function rope(points: Vector3[], closed: boolean): TubeGeometry {
  // A closed ring gets 120 segments to look round, while a nearly straight divider makes do with
  // 10.
  return new TubeGeometry(new CatmullRomCurve3(points, closed), closed ? 120 : 10, ROPE_RADIUS, 5, closed);
}

/** The lines between the cells, and the one that hangs from buoy to buoy. */
function ropes() {
  const between = POSITIONS.map((position) => {
    // Half a position on, so the rope runs along the border between two cells, not through their
    // middle.
    const angle = (position + 0.5) * BED_RADIANS;
    return rope(
      [1.07, 3.5, 5.95].map((radius) => inWorld(pointAt(radius, angle), 0.03)),
      false,
    );
  });
  // Highest at a buoy and lowest halfway: 0.46 at position 0, 0.22 at 0.25 and 0.14 at 0.5.
  const sagging = (at: number) => 0.14 + 0.32 * (2 * Math.abs((at % 1) - 0.5)) ** 2;
  // One slanted stripe, which looks like twisted strands when it is repeated 30 times along each
  // rope.
  const twist = tex(32, 32, (pen) => {
    pen.fillStyle = '#f4e9cf';
    pen.fillRect(0, 0, 32, 32);
    pen.fillStyle = '#b98d57';
    trace(pen, [0, 0, 9, 0, 32, 32, 23, 32]);
    pen.fill();
  });
  const shapes = [
    ...between,
    rope(
      ring(BORDER_RADIUS, () => 0.03, 3),
      true,
    ),
    rope(
      ring(ISLAND_RADIUS + 0.1, () => 0.03, 1),
      true,
    ),
    rope(ring(BUOY_RADIUS, sagging, 6), true),
  ];
  return merged(shapes, new MeshLambertMaterial({ map: twist.tiled(30, 1) }));
}

/**
 * Spins a profile of radius and height around the upright axis in 16 steps and paints it in one
 * colour.
 */
const turned = (color: string, ...profile: [radius: number, y: number][]) =>
  painted(
    new LatheGeometry(
      profile.map(([radius, y]) => new Vector2(radius, y)),
      16,
    ),
    color,
  );

/** A ball with a white belt and a lantern. Its pale parts take the buoy's own colour. */
const buoyShape = () =>
  mergeGeometries([
    turned('#ffffff', [0, -0.14], [0.14, -0.1], [0.24, 0.02], [0.255, 0.1]),
    turned('#2b3644', [0.26, 0.1], [0.262, 0.16], [0.255, 0.2]),
    turned('#ffffff', [0.25, 0.2], [0.2, 0.32], [0.1, 0.4], [0.045, 0.42]),
    turned('#2b3644', [0.045, 0.4], [0.035, 0.62]),
    turned('#ffe08a', [0, 0.6], [0.075, 0.63], [0.075, 0.72], [0, 0.78]),
  ]);

const PLACES = POSITIONS.map((position) => inWorld(pointAt(BUOY_RADIUS, position * BED_RADIANS)));
/**
 * Scratch objects reused for every instance. Their values are copied into the instance buffer each
 * time, so one of each will do.
 */
const holder = new Object3D();
const matrix = new Matrix4();

/** The sea's borders: ropes, floats and a buoy for every number. */
export class Buoys extends Group {
  readonly #buoys: InstancedMesh;

  constructor() {
    super();
    const paint = new MeshLambertMaterial({ vertexColors: true });
    this.#buoys = new InstancedMesh(buoyShape(), paint, 20);
    const floats = new InstancedMesh(painted(new SphereGeometry(0.11, 10, 8), '#fff'), paint, 20);
    for (const position of POSITIONS) {
      // Red on even positions, white on odd ones. Instance colours multiply the painted ones, so
      // the white parts of a buoy take this colour in full.
      const color = new Color(position % 2 ? WHITE : RED);
      const angle = (position + 0.5) * BED_RADIANS;
      floats.setMatrixAt(position, matrix.makeTranslation(inWorld(pointAt(BORDER_RADIUS, angle), 0.05)));
      floats.setColorAt(position, color);
      this.#buoys.setColorAt(position, color);
    }
    this.add(ropes(), floats, this.#buoys);
  }

  update(t: number): void {
    for (let position = 0; position < PLACES.length; position++) {
      // Starts from the resting place every frame, so the bobbing never adds up to a drift.
      holder.position.copy(PLACES[position] ?? holder.position).setY(buoyHeight(position, t));
      // Tilts by at most 0.08 radians each way. The position shifts the phase, so neighbours don't
      // sway in step.
      holder.rotation.set(0.08 * Math.sin(1.3 * t + position), 0, 0.08 * Math.cos(1.1 * t + 2 * position));
      holder.updateMatrix();
      this.#buoys.setMatrixAt(position, holder.matrix);
    }
    // Without this flag, three.js would keep drawing the matrices it uploaded before.
    this.#buoys.instanceMatrix.needsUpdate = true;
  }
}

/**
 * Moves between -0.1 and 0, so a buoy never rises above its resting height. It depends only on
 * position and time, so anything else that calls it can keep level with the buoy.
 */
export const buoyHeight = (position: number, t: number): number => 0.05 * Math.sin(1.6 * t + 1.3 * position) - 0.05;
