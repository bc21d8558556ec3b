/*
 * Builds the laid table and the smaller things that belong on it, mostly from lathe profiles and
 * merged simple shapes. Heights are measured from the tabletop, which lies at about 0 in the
 * Table's own space. Table and Place both split an event from its motion: rattle(), belongsTo()
 * and crumbs() set a state, and update() works it off with the elapsed time. The pile is a single
 * instanced mesh whose pieces are laid out once; growing or sweeping it changes only how many are
 * drawn.
 */
import {
  type BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  IcosahedronGeometry,
  InstancedMesh,
  LatheGeometry,
  Mesh,
  MeshStandardMaterial,
  Object3D,
  PlaneGeometry,
  TorusGeometry,
  Vector2,
  type Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { easeOutBack, seededRandom } from '../../../scene/easing';
import { Painting, type Pen, tex } from '../../../scene/painting';
import { fit, merged, placed, shadowed } from '../../../scene/shapes';
import { NAPKIN, TABLE } from './layout';

const { sin, cos, sqrt, PI, max } = Math;
/** Pieces of the pile, by crumbs. */
const PILE = [0, 12, 26, 44, 60, 76];
/**
 * Speed at which the pile grows or shrinks: from 12 to 26 pieces takes 0.2 s.
 */
const PIECES_PER_S = 70;

function gingham(pen: Pen, width: number, height: number): void {
  pen.fillStyle = '#fff1d6';
  pen.fillRect(0, 0, width, height);
  // Half transparent, so the colour doubles where the stripes cross and makes the darker squares
  // of the check.
  pen.fillStyle = 'rgba(232, 150, 48, 0.5)';
  for (const band of range(0, 7)) {
    pen.fillRect((band * width) / 8, 0, width / 16, height);
    pen.fillRect(0, (band * height) / 8, width, height / 16);
  }
}

/** Turned on a lathe: radius and height, from the bottom up. */
export const turned = (profile: readonly (readonly [number, number])[], sides = 28): LatheGeometry =>
  new LatheGeometry(
    profile.map(([radius, y]) => new Vector2(radius, y)),
    sides,
  );

function skirt(): BufferGeometry {
  const { radius } = TABLE;
  const cloth = new CylinderGeometry(radius + 0.015, radius + 0.14, 0.62, 96, 5, true);
  const places = cloth.getAttribute('position');
  for (const index of range(0, places.count - 1)) {
    const [x, y, z] = [places.getX(index), places.getY(index), places.getZ(index)];
    // The cylinder is centred, so y runs from 0.31 to -0.31 and this from 0 at the tabletop to 1
    // at the hem. Folds grow with it and leave the upper edge round.
    const low = (0.31 - y) / 0.62;
    const around = Math.atan2(x, z);
    // Sixteen folds, up to 3.5% outwards and inwards at the hem.
    const out = 1 + 0.035 * low * sin(16 * around);
    // With 5 height segments the rows lie at 0, 0.2 and so on to 1, so only the hem passes 0.9 and
    // is lifted into scallops.
    places.setXYZ(index, x * out, y + (low > 0.9 ? 0.07 * Math.abs(sin(8 * around)) : 0), z * out);
  }
  // The old normals belong to a smooth cylinder and would hide the folds from the light.
  cloth.computeVertexNormals();
  // Hangs down from 0 instead of being centred on it.
  return cloth.translate(0, -0.31, 0);
}

const white = () => new MeshStandardMaterial({ color: '#fffaf2', roughness: 0.35 });

/** The table as it is laid before anybody throws. */
export class Table extends Group {
  readonly #cakes: Group;
  #hop = 0;

  constructor(cupcake: Object3D | undefined) {
    super();
    const { radius, y, z } = TABLE;
    const cloth = new MeshStandardMaterial({ map: tex(256, 256, gingham).tiled(2, 2), roughness: 0.9 });
    // A clone, since map and side differ; set on the shared material they would change the
    // tabletop too.
    const drape = cloth.clone();
    drape.map = tex(256, 256, gingham).tiled(8, 0.6);
    // The skirt is an open tube, whose inside would otherwise be invisible.
    drape.side = DoubleSide;
    // At 0.05 thick and centred on -0.027 its surface lies at -0.002, just under what is put at
    // height 0.
    const top = placed(new Mesh(new CylinderGeometry(radius, radius, 0.05, 72), cloth), 0, -0.027, 0);
    const wood = new MeshStandardMaterial({ color: '#7a4422', roughness: 0.7 });
    const leg = turned([
      [0.3, -1],
      [0.34, -0.94],
      [0.12, -0.84],
      [0.16, -0.5],
      [0.12, -0.1],
    ]);
    // The last point at radius 0 closes the plate at 0.39, the height at which the cupcakes are
    // placed.
    const stand = turned([
      [0.28, 0],
      [0.06, 0.05],
      [0.05, 0.3],
      [0.5, 0.34],
      [0.52, 0.39],
      [0, 0.39],
    ]);
    this.#cakes = new Group().add(new Mesh(stand, white()));
    if (cupcake) {
      for (const [x, depth] of [
        [-0.2, 0.1],
        [0.22, -0.06],
      ] as const) {
        this.#cakes.add(placed(fit(cupcake, 0.42), x, 0.39, depth));
      }
    }
    this.#cakes.position.set(-1.08, 0, -0.5);
    this.add(shadowed(top), shadowed(new Mesh(skirt(), drape)), new Mesh(leg, wood), shadowed(this.#cakes), biscuits());
    this.position.set(0, y, z);
  }

  /** All that stands on it jumps. */
  rattle(): void {
    // Starts again from full strength; rattles don't add up.
    this.#hop = 1;
  }

  update(t: number, dt: number): void {
    // Dies away evenly, and is still after about 1.1 s.
    this.#hop = max(0, this.#hop - 0.9 * dt);
    // abs() keeps the stand from sinking into the table. The height can be set outright because
    // the stand rests at 0.
    this.#cakes.position.y = 0.16 * this.#hop * Math.abs(sin(19 * t));
    this.#cakes.rotation.z = 0.09 * this.#hop * sin(23 * t);
  }
}

export function biscuit(): Mesh {
  const dough = new MeshStandardMaterial({ color: '#e8a94e', roughness: 0.85 });
  // Twelve bumps, 30 degrees apart, give the scalloped edge.
  const rim = range(0, 11).map((bump) =>
    new CylinderGeometry(0.055, 0.055, 0.05, 10).translate(0.17 * sin((bump * PI) / 6), 0, 0.17 * cos((bump * PI) / 6)),
  );
  // A step of 2.4 radians, close to the golden angle, spreads the chips without visible rows.
  const chips = range(0, 5).map((chip) =>
    new IcosahedronGeometry(0.03).translate(0.09 * sin(chip * 2.4), 0.026, 0.1 * cos(chip * 2.4)),
  );
  const disc = merged([new CylinderGeometry(0.18, 0.18, 0.05, 24), ...rim], dough);
  // A child of the disc, so the chips go wherever the biscuit is put.
  disc.add(merged(chips, new MeshStandardMaterial({ color: '#4a2413' })));
  return disc;
}

function biscuits(): Group {
  const plateShape = turned([
    [0.2, 0],
    [0.42, 0.05],
    [0.44, 0.07],
    [0.2, 0.035],
    [0, 0.03],
  ]);
  // Steps of 0.052 for biscuits 0.05 thick keep them from cutting into each other; small shifts
  // and turns make the stack look casual.
  const pile = range(0, 3).map((nth) =>
    placed(biscuit(), 0.04 * sin(5 * nth), 0.07 + 0.052 * nth, 0.03 * cos(nth), nth),
  );
  const group = new Group().add(shadowed(new Mesh(plateShape, white())), ...pile);
  group.position.set(1.1, 0, -0.62);
  return group;
}

/** Upright like a cup that one wins, on a ring of its winner's colour. */
export function goldenSpoon(): { spoon: Group; ring: MeshStandardMaterial } {
  const gold = new MeshStandardMaterial({ color: '#ffc52e', emissive: '#a86a00', roughness: 0.25, metalness: 0.3 });
  const handle = turned(
    [
      [0.13, 0],
      [0.13, 0.03],
      [0.04, 0.07],
      [0.025, 0.14],
      [0.032, 0.42],
      [0.02, 0.5],
    ],
    16,
  );
  // Stretched to 0.216 either way from 0.68, it begins at 0.464 and so overlaps the handle, which
  // ends at 0.5.
  const bowl = new IcosahedronGeometry(0.16, 3).scale(1, 1.35, 0.4).translate(0, 0.68, 0);
  // Without a colour here; it is handed back so that the caller can set the winner's.
  const ring = new MeshStandardMaterial({ roughness: 0.4 });
  const foot = placed(new Mesh(new TorusGeometry(0.16, 0.03, 8, 28).rotateX(PI / 2), ring), 0, 0.03, 0);
  return { spoon: new Group().add(merged([handle, bowl], gold), foot), ring };
}

/** The thrower's napkin, and the crumbs on it. */
export class Place extends Group {
  readonly #cloth = new Painting(128, 128);
  readonly #napkin: Mesh;
  readonly #pile: InstancedMesh;
  /**
   * May be a fraction while the pile grows; it is rounded only for the count that is drawn.
   */
  #shown = 0;
  #goal = 0;
  #popS = 1;

  constructor() {
    super();
    const linen = new MeshStandardMaterial({ map: this.#cloth, roughness: 0.95, polygonOffset: true });
    // Pulls the napkin forward in the depth test, as it lies too close to the tabletop for a clear
    // order.
    linen.polygonOffsetFactor = -2;
    this.#napkin = new Mesh(new PlaneGeometry(0.86, 0.86).rotateX(-PI / 2), linen);
    this.#napkin.receiveShadow = true;
    this.#napkin.rotation.y = 0.5;
    this.#napkin.position.y = 0.006;
    const dough = new MeshStandardMaterial({ color: '#d9a052', roughness: 0.9, flatShading: true });
    // Room for the largest pile, 76 pieces.
    this.#pile = shadowed(new InstancedMesh(new IcosahedronGeometry(0.05), dough, PILE.at(-1) ?? 0));
    const random = seededRandom(5);
    const one = new Object3D();
    for (const index of range(0, this.#pile.count - 1)) {
      // Early pieces stay within 0.06 of the middle and later ones reach out to about 0.33, so the
      // heap widens as the count grows. The square root of the random number keeps them from
      // crowding at the centre.
      const [angle, reach] = [2 * PI * random(), sqrt(random()) * (0.06 + 0.27 * sqrt(index / this.#pile.count))];
      // A mound: up to 0.31 high in the middle, and flat at 0.02 from a reach of 0.24 on.
      one.position.set(reach * sin(angle), 0.02 + 1.2 * random() * max(0, 0.24 - reach), 0.8 * reach * cos(angle));
      one.rotation.set(6 * random(), 6 * random(), 6 * random());
      one.scale.setScalar(0.7 + 0.9 * random());
      // The matrix doesn't follow position, rotation and scale until this call.
      one.updateMatrix();
      this.#pile.setMatrixAt(index, one.matrix);
    }
    // The bounds used for culling would not follow the changing count.
    this.#pile.frustumCulled = false;
    this.add(this.#napkin, this.#pile);
    this.position.copy(NAPKIN);
    // Last, because the loop above reads the count that this sets to 0.
    this.crumbs(0, true);
  }

  belongsTo(color: string): void {
    this.#cloth.show(color, (pen, width, height) => {
      pen.fillStyle = color;
      pen.fillRect(0, 0, width, height);
      pen.strokeStyle = '#ffffff';
      pen.lineWidth = 5;
      pen.strokeRect(16, 16, width - 32, height - 32);
      pen.strokeStyle = 'rgba(44, 16, 60, 0.7)';
      pen.lineWidth = 8;
      pen.strokeRect(4, 4, width - 8, height - 8);
    });
    // Starts the pop in update() again.
    this.#popS = 0;
  }

  crumbs(count: number, atOnce = false): void {
    // Clamped to the table of sizes: 3 gives 44, 9 gives 76 and -1 gives 0. A fraction finds no
    // entry and gives 0.
    this.#goal = PILE[Math.min(Math.max(0, count), PILE.length - 1)] ?? 0;
    if (atOnce) this.#shown = this.#goal;
    this.#pile.count = Math.round(this.#shown);
    this.#pile.visible = this.#pile.count > 0;
  }

  /** Sweeps it clean, and answers how many pieces there were. */
  empty(): number {
    // Read before the sweep sets it to 0. It is the number drawn now, which is less than the goal
    // while the pile still grows.
    const { count } = this.#pile;
    this.crumbs(0, true);
    return count;
  }

  /** Where pieces of the pile lie. */
  scatter(out: Vector3, random: () => number): Vector3 {
    // Overwrites and returns `out`, within 0.125 of the napkin's middle on each axis, in the space
    // of this group's parent.
    return out.set(0.25 * (random() - 0.5), 0.05, 0.25 * (random() - 0.5)).add(this.position);
  }

  update(dt: number): void {
    this.#popS += dt;
    // The easing starts at 0.35, not at 0, so a new napkin appears at once; it gets to 1 after
    // 0.26 s.
    this.#napkin.scale.setScalar(easeOutBack(0.35 + this.#popS / 0.4));
    if (this.#shown === this.#goal) return;
    const step = PIECES_PER_S * dt;
    // The step is cut to what is left, so the count can't overshoot in either direction.
    this.#shown += Math.max(-step, Math.min(step, this.#goal - this.#shown));
    this.#pile.count = Math.round(this.#shown);
    this.#pile.visible = this.#pile.count > 0;
  }
}
