/*
 * Fills the stand with people and keeps them moving. The constructor gives each a fixed seat, size
 * and rhythm, and draws them as instanced bodies, heads and hair, where one index means the same
 * person in all three. After that pose rewrites their matrices from the time, the energy and the
 * ball's place; only the turn of the head carries over between calls. The random numbers come from
 * one seeded row, so another draw in between changes whoever comes after it.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  CapsuleGeometry,
  Color,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  Matrix4,
  MeshLambertMaterial,
  Quaternion,
  SphereGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { approach, seededRandom } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { merged, shadowed } from '../../../scene/shapes';

/**
 * The tiers lie 0.95 apart, the same as DEEP, so that each step meets the next without a gap.
 */
const TIERS = [
  { z: -5.1, high: 0.5 },
  { z: -6.05, high: 1 },
  { z: -7, high: 1.5 },
];
const SEATS = 16;
const LONG = 16.4;
const DEEP = 0.95;
const SHIRTS = ['#ff5a4a', '#ffd633', '#3d8bff', '#ffffff', '#3ddc84', '#ff9a3d', '#c77dff', '#33d6c9'];
const SKINS = ['#f2bf98', '#eaa87e', '#c98456', '#9c6238', '#7a4a2b'];
/** Hair, and a sun hat here and there. */
const HAIR = ['#6b3a1e', '#2c1a12', '#d9a441', '#b9552a', '#fffaf0', '#8a8078'];
const STILL = 0.01;
/** How far they turn their heads after the ball, by its place along the court. */
const LOOKS = 0.17;

interface Fan {
  at: Vector3;
  phase: number;
  size: number;
  look: number;
  /** A little slower or quicker to turn than their neighbours. */
  quick: number;
}

/** With eyes and a nose, so that one sees where it looks. */
function head(): BufferGeometry {
  const eye = (x: number) => painted(new SphereGeometry(0.035, 6, 5).translate(x, 0.03, 0.2), '#1a0f0c');
  // The skull is white because the instance's skin colour is multiplied with it. The eyes and nose
  // are tinted too.
  return mergeGeometries([
    painted(new SphereGeometry(0.22, 12, 9), '#fff'),
    painted(new SphereGeometry(0.045, 6, 5).translate(0, -0.03, 0.22), '#ffd9c8'),
    eye(-0.08),
    eye(0.08),
  ]);
}

/**
 * A cap slightly wider than the head's 0.22, so it covers the skull, and tipped back to leave the
 * face free.
 */
const hair = () => new SphereGeometry(0.236, 12, 6, 0, 2 * Math.PI, 0, 1.25).rotateX(-0.35);

const place = new Vector3();
const sizes = new Vector3();
const turn = new Quaternion();
const tilt = new Quaternion();
const matrix = new Matrix4();
const UP = new Vector3(0, 1, 0);
const RIGHT = new Vector3(1, 0, 0);

/** Three tiers behind the far sideline. Their heads follow the ball, and they jump at a point. */
export class Crowd extends Group {
  readonly #fans: Fan[];
  readonly #bodies: InstancedMesh;
  readonly #heads: InstancedMesh;
  readonly #hair: InstancedMesh;

  constructor() {
    super();
    const random = seededRandom(41);
    // Seats run from -7.5 to 7.5, each up to 0.15 off its mark. The middle tier is moved by 0.35,
    // so its people look between those in front.
    this.#fans = TIERS.flatMap(({ z, high }, tier) =>
      range(0, SEATS - 1).map((seat) => ({
        at: new Vector3(seat - 7.5 + (random() - 0.5) * 0.3 + (tier % 2 ? 0.35 : 0), high + 0.3, z - 0.08),
        phase: 2 * Math.PI * random(),
        size: 0.74 + 0.16 * random(),
        look: 0,
        quick: 5 + 6 * random(),
      })),
    );
    const count = this.#fans.length;
    const crowd = (shape: BufferGeometry, colors: readonly string[], vertexColors = false) => {
      const mesh = new InstancedMesh(shape, new MeshLambertMaterial({ vertexColors }), count);
      for (const index of this.#fans.keys()) {
        mesh.setColorAt(index, new Color(colors[Math.floor(random() * colors.length)]));
      }
      mesh.instanceMatrix.setUsage(DynamicDrawUsage);
      // Bounds for culling would not follow the changing matrices.
      mesh.frustumCulled = false;
      this.add(mesh);
      return mesh;
    };
    this.#bodies = crowd(new CapsuleGeometry(0.26, 0.42, 4, 10), SHIRTS);
    this.#heads = crowd(head(), SKINS, true);
    this.#hair = crowd(hair(), HAIR);
    this.add(...stand());
    // Puts everyone in their seat before the first frame.
    this.pose(0, 0, 0, 1);
  }

  /** `energy` goes from 0 to 1. */
  pose(t: number, energy: number, ballX: number, dt: number): void {
    for (let index = 0; index < this.#fans.length; index++) {
      const fan = this.#fans[index] as Fan;
      const { at, phase, size } = fan;
      // Their own place counts for 0.6, so heads turn less than fully. At x = 5 with the ball at
      // 0, the aim is 0.17 * -3 = -0.51 radians, towards the middle.
      fan.look = approach(fan.look, LOOKS * (ballX - 0.6 * at.x), fan.quick, dt);
      // The absolute value gives hops that never go below the seat, at most 0.32 high at full
      // energy. Size and phase keep people out of step.
      const bounce = energy <= STILL ? 0 : Math.abs(Math.sin((6 + 2 * size) * t + phase)) * 0.32 * energy;
      const sway = 0.03 * Math.sin(1.1 * t + phase);
      // The head of the person before left its turn in here.
      turn.identity();
      place.copy(at);
      place.x += sway;
      place.y += bounce;
      sizes.set(size, size * (1 + bounce / 2), size);
      this.#bodies.setMatrixAt(index, matrix.compose(place, turn, sizes));
      // The nod comes first and the turn after, so they nod in the direction they face. At the top
      // of a full jump 0.12 downwards becomes 0.04 upwards.
      turn.setFromAxisAngle(UP, fan.look).multiply(tilt.setFromAxisAngle(RIGHT, 0.12 - 0.5 * bounce));
      // The head sways and rises further than the body, which has stretched beneath it.
      place.set(at.x + 1.6 * sway, at.y + 0.72 * size + 1.5 * bounce, at.z + 0.02);
      matrix.compose(place, turn, sizes.setScalar(1.1 * size));
      this.#heads.setMatrixAt(index, matrix);
      this.#hair.setMatrixAt(index, matrix);
    }
    // Without these flags the new matrices don't reach the graphics card.
    this.#bodies.instanceMatrix.needsUpdate = true;
    this.#heads.instanceMatrix.needsUpdate = this.#hair.instanceMatrix.needsUpdate = true;
  }
}

function stand() {
  const wood = (colour: string, shape: BufferGeometry) => painted(shape, colour);
  const shapes = TIERS.flatMap(({ z, high }) => [
    wood('#f7f4ea', new BoxGeometry(LONG, high, DEEP).translate(0, high / 2, z)),
    wood('#2f8f4a', new BoxGeometry(LONG, 0.12, 0.05).translate(0, high - 0.06, z + DEEP / 2 + 0.02)),
  ]);
  const wall = wood('#2a7a40', new BoxGeometry(LONG + 0.5, 2.4, 0.2).translate(0, 1.2, -7.65));
  return [shadowed(merged([...shapes, wall], new MeshLambertMaterial({ vertexColors: true })), false)];
}
