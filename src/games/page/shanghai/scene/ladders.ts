/*
 * Builds a ladder of two jointed rails and its rungs as one merged mesh, so it is drawn in one go.
 * The points come from `LadderLine`, which also yields the raised middle line that a climber
 * follows. After that only `glow` changes anything, and it reaches this ladder alone, since each
 * has its own material.
 */
import {
  type BufferGeometry,
  type CatmullRomCurve3,
  CylinderGeometry,
  type Mesh,
  MeshStandardMaterial,
  Quaternion,
  TorusGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { merged } from '../../../scene/shapes';
import type { Way } from '../state';
import { LadderLine } from './path';

const HALF_WIDTH = 0.55;
const UP = new Vector3(0, 1, 0);
const AHEAD = new Vector3(0, 0, 1);
/**
 * Scratch space that `turned` overwrites in each call.
 */
const turn = new Quaternion();

const turned = (shape: BufferGeometry, from: Vector3, to: Vector3): BufferGeometry =>
  shape.applyQuaternion(turn.setFromUnitVectors(from, to));

/** Bamboo that glows while a lantern climbs it. */
export class Ladder {
  readonly mesh: Mesh<BufferGeometry, MeshStandardMaterial>;
  /** The way of a climbing lantern. */
  readonly path: CatmullRomCurve3;

  constructor(way: Way) {
    const ladder = new LadderLine(way);
    const { length, side } = ladder.line;
    // A length of 8.2 gives 10 gaps, with rungs at the tenths between and none at the ends, where
    // the stones are.
    const rungs = Math.floor(length / 0.8);
    const shapes: BufferGeometry[] = [];
    for (const aside of [-HALF_WIDTH, HALF_WIDTH]) {
      const rail = ladder.curve(aside);
      shapes.push(painted(new TubeGeometry(rail, 20, 0.12, 6), '#86a82c', '#b5d44e'));
      for (let share = 0.08; share < 1; share += 0.12) {
        // A torus faces along z, so it is turned to ring the rail.
        const node = turned(new TorusGeometry(0.13, 0.045, 4, 7), AHEAD, rail.getTangentAt(share));
        shapes.push(painted(node, '#5d7a1c').translate(...rail.getPointAt(share).toArray()));
      }
    }
    for (const rung of range(1, rungs - 1)) {
      const rod = turned(new CylinderGeometry(0.07, 0.07, 2 * HALF_WIDTH, 5), UP, side);
      shapes.push(painted(rod, '#d8b566').translate(...ladder.at(rung / rungs).toArray()));
    }
    this.mesh = merged(
      shapes,
      new MeshStandardMaterial({ vertexColors: true, roughness: 0.45, metalness: 0.05, emissive: '#d4a017' }),
    );
    this.path = ladder.curve(0, 0.3);
    this.glow(0);
  }

  glow(level: number): void {
    this.mesh.material.emissiveIntensity = level;
  }
}
