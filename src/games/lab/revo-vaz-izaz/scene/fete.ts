// The school's field behind the stall.
import {
  ConeGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  HemisphereLight,
  type Mesh,
  MeshLambertMaterial,
  type Object3D,
  PointLight,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { Clouds, hills } from '../../../scene/countryside/land';
import { mownLawn } from '../../../scene/countryside/lawn';
import { trees } from '../../../scene/countryside/plants';
import { skyDome } from '../../../scene/countryside/sky';
import { seededRandom } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { merged, placed } from '../../../scene/shapes';
import { CREAM, RED, SKY } from './layout';

export function daylight(): Object3D[] {
  const sun = keyLight({
    color: '#fff0d4',
    intensity: 2.6,
    position: new Vector3(-5, 10, 8),
    reach: { x: 6.5, y: 5 },
    shadowTexels: 2048,
  });
  // Under the awning it would be dim.
  const lamp = new PointLight('#ffe7c8', 11, 9, 1.3);
  // Hung before the counter and below the cloth. Its light ends at a distance of 9, so the field
  // behind gets little of it.
  lamp.position.set(-0.9, 2.3, 2.2);
  return [new HemisphereLight('#eef6ff', '#c9cf9a', 2), sun, lamp];
}

/** A round tent, its cloth in stripes. */
function marquee(x: number, z: number, size: number, color: string): Mesh {
  // Twelve panels of 30 degrees close the circle. Each is a geometry of its own because it is
  // painted in one colour. The wall reaches up to 0.9, and the roof begins at 0.88 with a radius
  // of 1.18, so it overlaps the wall and juts out over it.
  const panels = range(0, 11).flatMap((panel) => {
    const [from, wide] = [(panel * Math.PI) / 6, Math.PI / 6];
    const cloth = panel % 2 ? CREAM : color;
    return [
      painted(new CylinderGeometry(1, 1, 0.9, 2, 1, true, from, wide).translate(0, 0.45, 0), cloth),
      painted(new ConeGeometry(1.18, 0.9, 2, 1, true, from, wide).translate(0, 1.33, 0), cloth),
    ];
  });
  // A three-sided cone laid on its side, its point towards +x. It is 0.4 long and centred at 0.2,
  // so its broad end sits at the pole.
  const flag = painted(new ConeGeometry(0.12, 0.4, 3).rotateZ(-Math.PI / 2).translate(0.2, 2.05, 0), color);
  const pole = painted(new CylinderGeometry(0.02, 0.02, 0.6, 5).translate(0, 1.95, 0), '#ffffff');
  const tent = merged(
    [...panels, pole, flag],
    new MeshLambertMaterial({ vertexColors: true, side: DoubleSide, emissive: '#1c1812' }),
  );
  tent.castShadow = false;
  // The tent is built with its foot at y = 0, so scaling it leaves it standing on the ground.
  tent.scale.setScalar(size);
  return placed(tent, x, 0, z);
}

/** Hills, trees and tents under a summer sky. */
export class Fete extends Group {
  readonly #clouds: Clouds;

  constructor() {
    super();
    // A fixed seed gives the same landscape every time. The trees, bushes and clouds all draw from
    // this one sequence, so adding, removing or reordering a draw shifts everything that comes
    // after it.
    const random = seededRandom(5);
    const sky = skyDome({
      zenith: '#3f9fe6',
      middle: '#8fd0f6',
      horizon: SKY,
      sun: '#fff6dc',
      sunAt: new Vector3(-3, 4, -6),
    });
    const land = hills([
      { x: -26, z: -46, width: 54, height: 5.5, colours: ['#7fbf52', '#a5d873'] },
      { x: 20, z: -50, width: 62, height: 6.5, colours: ['#74b64e', '#9bd06c'] },
      { x: 2, z: -40, width: 40, height: 3.4, colours: ['#8ac95a', '#b3e07e'] },
    ]);
    // Steps of 2.4 with up to 1.5 of chance, for random() between 0 and 1, keep neighbours at
    // least 0.9 apart along x. The row spans the view from about -30 to 31.
    const spots = range(0, 25).map((tree) => ({
      x: -30 + 2.4 * tree + 1.5 * random(),
      z: -24 - 5 * random(),
      size: 1 + 0.7 * random(),
    }));
    // A nearer row, at z from -20 to -21, before the trees that begin at -24.
    const bushes = range(0, 21).map((bush) => ({
      x: -24 + 2.3 * bush + random(),
      z: -20 - random(),
      size: 1 + random(),
    }));
    // The band from -52 to -62 lies beyond the centres of the hills, so the clouds pass behind
    // them.
    this.#clouds = new Clouds(7, { halfWidth: 50, low: 13, high: 21, near: -52, far: -62 }, random);
    const lawn = mownLawn(90, 50);
    lawn.material.color.set('#ccd6c0');
    this.add(
      sky,
      land,
      this.#clouds,
      placed(lawn, 0, 0, -14),
      trees('round', spots, ['#4f9a3c', '#8cc850'], random),
      trees('bush', bushes, ['#4c933a', '#7fbd4a'], random),
      marquee(6.6, -15, 1.8, RED),
      marquee(11.4, -17, 1.9, '#3f8fe0'),
      marquee(-10.5, -15, 2, '#ffb733'),
    );
  }

  /**
   * The clouds are the one thing here that moves.
   */
  update(dt: number): void {
    this.#clouds.step(dt);
  }
}
