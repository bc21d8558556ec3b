/*
 * Seats people on square tiers round the hall and makes them hop. The constructor draws each fan's
 * place and rhythm at random, sorts them into two instanced meshes, arm up or not, and builds the
 * steps beneath. After that, update changes nothing but the height of each instance. It finds them
 * by index, so a block's list of fans has to keep the order in which its mesh was filled.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  Color,
  CylinderGeometry,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  Matrix4,
  MeshLambertMaterial,
  Quaternion,
  SphereGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { luck, randomAround, randomIn } from '../../../scene/easing';
import { merged, placed } from '../../../scene/shapes';
import { FLOOR_MAT, UP } from './layout';

const SHIRTS = ['#3b2a78', '#54306e', '#2c3c86', '#6a2c5e', '#34508c', '#482460'];
const TIERS = 5;
const SEAT_WIDTH = 0.58;

/**
 * `at` is where the feet rest, and `phase` sets both the start and the pace of the hopping, so
 * neighbours drift apart.
 */
interface Fan {
  at: Vector3;
  phase: number;
  hop: number;
}

/**
 * Feet at y = 0, so an instance's position is where it stands. Only the merged geometry is used;
 * #block brings the material.
 */
function figure(armUp: boolean): BufferGeometry {
  const body = new CylinderGeometry(0.2, 0.27, 0.72, 7).translate(0, 0.36, 0);
  const head = new SphereGeometry(0.16, 7, 5).translate(0, 0.86, 0);
  const arm = new CylinderGeometry(0.05, 0.05, 0.5, 5).translate(0.24, 1, 0).rotateZ(-0.15);
  return merged(armUp ? [body, head, arm] : [body, head], new MeshLambertMaterial()).geometry;
}

/** Tiers of people who bounce with the action. The corner nearest the camera is left open. */
export class Crowd extends Group {
  readonly #fans: Fan[] = [];
  readonly #blocks: { mesh: InstancedMesh; fans: Fan[] }[];

  constructor() {
    super();
    const seated = range(0, TIERS - 1).flatMap((tier) => this.#tier(tier));
    this.#fans = seated;
    // Drawn once for each fan before the split, so that both filters agree and everybody lands in
    // exactly one block. About three in ten raise an arm.
    const arms = seated.map(() => luck() < 0.3);
    this.#blocks = [true, false].map((armUp) =>
      this.#block(
        seated.filter((_, index) => arms[index] === armUp),
        armUp,
      ),
    );
    this.#risers();
  }

  /** Somebody at random, for a camera's flash. */
  anyone(): Vector3 | undefined {
    return this.#fans[Math.floor(luck() * this.#fans.length)]?.at;
  }

  update(t: number, boost: number): void {
    for (const { mesh, fans } of this.#blocks) {
      const matrices = mesh.instanceMatrix.array;
      for (let index = 0; index < fans.length; index++) {
        const { at, phase, hop } = fans[index] as Fan;
        // Only the upper half of the sine counts, so a fan sits still for half of each round. The
        // hop is 0.04 to 0.1 high and gains up to 0.22 from the boost, which counts no further
        // than 1.
        const bounce = Math.max(0, Math.sin(t * (6 + phase) + phase)) * (hop + 0.22 * Math.min(1, boost));
        // Element 13 of a column-major 4x4 matrix is its shift in y. Turn, size and the other two
        // coordinates stay as #block wrote them.
        matrices[index * 16 + 13] = at.y + bounce;
      }
      mesh.instanceMatrix.needsUpdate = true;
    }
  }

  #tier(tier: number): Fan[] {
    // Half the side of the tier's square: 6.45 for the lowest, 0.9 more for each one above.
    // #risers uses the same sum, and the two have to agree.
    const half = FLOOR_MAT + 0.75 + 0.9 * tier;
    const fans: Fan[] = [];
    const sit = (x: number, z: number) =>
      fans.push({ at: new Vector3(x, 0.5 * tier, z), phase: randomIn(0, 6), hop: randomIn(0.04, 0.1) });
    for (let along = -half; along <= half + 0.01; along += SEAT_WIDTH) {
      const seat = along + randomAround(0.125);
      const deep = half + randomAround(0.075);
      sit(seat, -deep);
      sit(-deep, seat);
      // The two far sides are filled from end to end. The near ones stop short of their middle,
      // which opens the corner between +x and +z.
      if (along >= -0.5) continue;
      sit(seat, deep);
      sit(deep, seat);
    }
    return fans;
  }

  #block(fans: Fan[], armUp: boolean) {
    const mesh = new InstancedMesh(figure(armUp), new MeshLambertMaterial(), fans.length);
    const turn = new Quaternion();
    const size = new Vector3();
    for (const [index, { at }] of fans.entries()) {
      // Turns each fan to the middle, give or take a little: at x = 0, z = -6.45 the yaw comes to
      // 0, which looks along +z.
      turn.setFromAxisAngle(UP, Math.atan2(-at.x, -at.z) + randomAround(0.2));
      mesh.setMatrixAt(index, new Matrix4().compose(at, turn, size.setScalar(randomIn(0.85, 1.1))));
      mesh.setColorAt(index, new Color(SHIRTS[index % SHIRTS.length]));
    }
    mesh.instanceMatrix.setUsage(DynamicDrawUsage);
    // One mesh holds fans on several sides of the ring and its matrices keep changing, so it is
    // drawn without a test against its bounds.
    mesh.frustumCulled = false;
    this.add(mesh);
    return { mesh, fans };
  }

  #risers(): void {
    // Starts at 1, as the lowest tier stands on the floor. Each box runs along -z, and its copy
    // turned by a quarter runs along -x.
    const blocks = range(1, TIERS - 1).flatMap((tier) => {
      const half = FLOOR_MAT + 0.75 + 0.9 * tier;
      const height = 0.5 * tier + 0.02;
      const step = () => new BoxGeometry(2 * half + 1, height, 0.9).translate(0, height / 2, -half);
      return [step(), step().rotateY(Math.PI / 2)];
    });
    const steps = merged(blocks, new MeshLambertMaterial({ color: '#1b1338' }));
    steps.castShadow = false;
    this.add(placed(steps, 0, 0, 0));
  }
}
