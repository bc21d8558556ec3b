/*
 * Builds the picnic as two meshes: a checked cloth lying flat, and the china and ball merged into
 * one. The merged parts share a single material, so their colours come from the vertices and not
 * from a texture. All of it is made in the constructor and doesn't move by itself.
 */
import {
  type BufferGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshLambertMaterial,
  PlaneGeometry,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { tex } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';

const CUPS = [
  [-0.95, -0.5],
  [-0.4, -0.72],
  [0.4, -0.72],
  [0.95, -0.5],
] as const;
const CHINA = ['#e9f1f8', '#ffffff'] as const;

const gingham = () =>
  tex(128, 128, (pen) => {
    pen.fillStyle = '#fffaf0';
    pen.fillRect(0, 0, 128, 128);
    // Half transparent, so that where two stripes cross the red is laid on twice and covers about
    // 80% instead of 55%, as in woven cloth.
    pen.fillStyle = 'rgba(232,50,60,.55)';
    for (const stripe of range(0, 3)) {
      pen.fillRect(32 * stripe, 0, 16, 128);
      pen.fillRect(0, 32 * stripe, 128, 16);
    }
  });

/** With its saucer, and full. */
function cup(x: number, z: number): BufferGeometry[] {
  // The parts are modelled about the origin and turned before they are moved, so a cup turns on
  // its own axis. As the angle depends on x, the handles point different ways.
  return [
    painted(new CylinderGeometry(0.24, 0.16, 0.04, 16).translate(0, 0.03, 0), ...CHINA),
    painted(new CylinderGeometry(0.16, 0.1, 0.2, 16).translate(0, 0.15, 0), ...CHINA),
    painted(new TorusGeometry(0.07, 0.025, 6, 12).translate(0.19, 0.16, 0), ...CHINA),
    painted(new CylinderGeometry(0.135, 0.135, 0.01, 16).translate(0, 0.25, 0), '#8a4a1c', '#8a4a1c'),
  ].map((part) => part.rotateY(4 * x).translate(x, 0, z));
}

/** What the crabs came for. */
export class Picnic extends Group {
  constructor() {
    super();
    const cloth = new MeshLambertMaterial({ map: gingham() });
    const ball = painted(new SphereGeometry(0.22, 16, 12).translate(0, 0.22, 0.1), '#3f9fe0', '#9fe0ff');
    this.add(
      new Mesh(new PlaneGeometry(3, 2.1).rotateX(-Math.PI / 2), cloth),
      merged([...CUPS.flatMap(([x, z]) => cup(x, z)), ball], new MeshLambertMaterial({ vertexColors: true })),
    );
  }
}
