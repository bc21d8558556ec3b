/*
 * Makes the gems of the cave in two forms that share one shape and one kind of material. hoard
 * scatters fixed gems into a single instanced mesh, while FlyingGems keeps a pool of loose ones:
 * toss waits for its delay on the scene clock, takes a gem, sends it on its flight with sparks,
 * and retires it on landing, when the caller's lands runs.
 */
import {
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  DoubleSide,
  InstancedMesh,
  LatheGeometry,
  Matrix4,
  MeshStandardMaterial,
  Object3D,
  Vector2,
  type Vector3,
} from 'three';
import { angleOf, BOARD_ORDER } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { randomIn, seededRandom } from '../../../scene/easing';
import { fly } from '../../../scene/flights';
import type { ParticlePool } from '../../../scene/particles';
import { PiecePool } from '../../../scene/pieces';
import type { SceneClock } from '../../../scene/timers';
import { GEM_COLORS, GEMS_RADIUS, HEAP, heapY, spot } from './layout';

/**
 * Radius and height pairs, from the lower tip to the flat top; turned in six steps they give a
 * hexagonal stone.
 */
const CUT = [
  [0, -0.95],
  [1, 0.2],
  [0.62, 0.62],
  [0, 0.62],
] as const;
const ON_PLANK = [
  { further: 0.12, turn: 0.1, size: 0.3 },
  { further: -0.2, turn: 0.17, size: 0.22 },
  { further: 0.5, turn: 0.19, size: 0.19 },
];
const SCATTERED = { heap: 14, floor: 30 };

/** Cut from one stone, with flat faces. */
export const gemShape = (): BufferGeometry =>
  new LatheGeometry(
    CUT.map(([x, y]) => new Vector2(x, y)),
    6,
  ).toNonIndexed();

export const gemMaterial = (): MeshStandardMaterial =>
  new MeshStandardMaterial({ roughness: 0.22, flatShading: true, side: DoubleSide, emissive: '#3a2a4a' });

export const gemColor = (index: number): string => GEM_COLORS[index % GEM_COLORS.length] ?? GEM_COLORS[0];

/** Where gems that are grabbed on a plank set out from. */
export const gemsOn = (number: number): Vector3 => spot(GEMS_RADIUS + 0.15, angleOf(number) + 0.11, 0.3);

/** The hoard's own, which nobody can take away. */
export function hoard(): InstancedMesh {
  // The fixed seed gives the same hoard each time. The draws come in sequence, so adding or
  // reordering a random() call changes all later gems.
  const random = seededRandom(7);
  const gems: { at: Vector3; size: number; color: string }[] = [];
  for (const [place, number] of BOARD_ORDER.entries()) {
    for (const [nth, { further, turn, size }] of ON_PLANK.entries()) {
      const at = spot(GEMS_RADIUS + further, angleOf(number) + turn, 0.14 + 0.9 * size);
      // With five colours, the steps of two keep a plank's three gems different: place 4 gets
      // colours 4, 1 and 3.
      gems.push({ at, size, color: gemColor(place + 2 * nth) });
    }
  }
  for (const gem of range(0, SCATTERED.heap + SCATTERED.floor - 1)) {
    const onHeap = gem < SCATTERED.heap;
    const size = 0.17 + 0.16 * random();
    // The root pushes gems towards the rim, between 1.37 and 2.5 from the middle of the heap; the
    // others lie from 6.6 out, beyond the planks' outer edge at 6.2.
    const radius = onHeap ? (0.55 + 0.45 * Math.sqrt(random())) * HEAP.radius * 0.98 : 6.6 + 3.6 * random();
    const at = spot(radius, 2 * Math.PI * random(), (onHeap ? heapY(radius) : 0) + 0.8 * size);
    gems.push({ at, size, color: gemColor(gem) });
  }
  const mesh = new InstancedMesh(gemShape(), gemMaterial(), gems.length);
  const one = new Object3D();
  for (const [index, { at, size, color }] of gems.entries()) {
    one.position.copy(at);
    one.rotation.set(0.5 * (random() - 0.5), 6 * random(), 0.5 * (random() - 0.5));
    one.scale.set(size, 1.15 * size, size);
    one.updateMatrix();
    mesh.setMatrixAt(index, new Matrix4().copy(one.matrix));
    mesh.setColorAt(index, new Color(color));
  }
  mesh.castShadow = true;
  return mesh;
}

interface Toss {
  /** Read as it sets out. */
  from: () => Vector3;
  /** Read every frame. */
  to: Vector3;
  color: ColorRepresentation;
  delayS: number;
  seconds: number;
  height: number;
  size?: number;
  lands?: () => void;
}

/** Gems in the air. */
export class FlyingGems extends PiecePool {
  constructor(
    private readonly clock: SceneClock,
    private readonly sparks: ParticlePool,
  ) {
    super(gemShape(), gemMaterial(), 72, () => {});
  }

  toss({ from, to, color, delayS, seconds, height, size = 0.2, lands }: Toss): void {
    this.clock.later(delayS, () => {
      const gem = this.take(seconds + 1);
      if (!gem) {
        // With no gem free the flight is skipped, but lands still runs after the same time, so
        // whatever waits for it goes on.
        if (lands) this.clock.later(seconds, lands);
        return;
      }
      gem.position.copy(from());
      gem.color.set(color);
      gem.rotation.set(randomIn(0, 6), 0, 0);
      gem.spin.set(7, 9, 0);
      gem.scale.setScalar(0);
      fly(this.clock, gem, {
        to,
        seconds,
        height,
        passes: (at, share) => {
          // Starts at 0.3 of its size and is full grown at share 0.117, where 6 * share + 0.3
          // reaches 1.
          const grown = size * Math.min(1, 6 * share + 0.3);
          gem.scale.set(grown, 1.2 * grown, grown);
          if (share > 0.1 && randomIn(0, 1) < 0.3) {
            this.sparks.emit(at, 1, { color: '#fff6d8', speed: 0.2, lifeS: 0.35, size: 0.16, gravity: 0, drag: 0 });
          }
        },
        lands: () => {
          gem.lifeS = 0;
          lands?.();
        },
      });
    });
  }
}
