/*
 * Builds and animates a bead frame with a named sign for each side, and a hedgehog who acts beside
 * it. A score reaches the frame in two steps: `show` stores it and redraws the signs at once, then
 * `update` slides the beads towards it frame by frame. `setSides` has to run first, since it makes
 * the rows, rods and beads the other methods work on. The hedgehog runs on its own timer and drops
 * back to `idle` when an act runs out.
 */
import {
  BoxGeometry,
  Color,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
} from 'three';
import { at } from '../../../../common/lists';
import { clamp, range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { discard } from '../../../scene/game-scene';
import { fittedText, heavyText, Painting, plate } from '../../../scene/painting';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { type PoseVariant, poseRigCharacter } from '../../../scene/rig/poser';
import { merged, placed } from '../../../scene/shapes';
import { SIDE_COLORS } from '../view';
import { TABLE } from './layout';

const HOG = { x: -0.42, z: 1.08, size: 0.72, yaw: -Math.PI / 2 + 0.15 };
const FRAME = { x: 0.72, z: 0.95, yaw: -0.1, halfWidth: 0.83 };
const BEADS = 12;
const BEAD = 0.038;
const ROD = { from: -0.23, to: 0.78 };
/**
 * Centres of the outermost beads, a radius and 0.01 in from the rod's ends: -0.182 and 0.732.
 * Twelve beads span 11 × 0.076 = 0.836 of those 0.914, so each bead has 0.078 to travel when it is
 * counted. More beads or bigger ones would use up that gap.
 */
const REST = { left: ROD.from + BEAD + 0.01, right: ROD.to - BEAD - 0.01 };
const MOST_ROWS = 4;

interface Row {
  name: string;
  color: string;
  y: number;
  plate: Painting;
  /** The score given, and the one on show, which walks up to it. */
  total: number;
  shown: number;
  beads: number[];
}

/**
 * Counted beads stack up from the left, the others from the right. A score of 35 puts beads 0 to 2
 * at -0.182, -0.106 and -0.030, while bead 3 waits at 0.124. From 120 on every bead lies left, and
 * a negative score counts none.
 */
const restOf = ({ shown }: Row, bead: number): number =>
  bead < Math.min(BEADS, Math.floor(shown / 10))
    ? REST.left + 2 * BEAD * bead
    : REST.right - 2 * BEAD * (BEADS - 1 - bead);

/** One rod for each side, one bead for ten points. */
export class Abacus extends Group {
  rows: Row[] = [];
  sideUp = -1;
  readonly #matrix = new Matrix4();
  #beads: InstancedMesh | undefined;

  constructor() {
    super();
    placed(this, FRAME.x, TABLE.y, FRAME.z, FRAME.yaw);
  }

  setSides(names: readonly string[], colors: readonly string[]): void {
    // Walks a copy of the list, so that a change to `children` during the loop cannot make it skip
    // a part.
    for (const part of [...this.children]) discard(part);
    // No names still give one row, called "Quiz team"; names after the fourth get no rod.
    const count = Math.max(1, Math.min(MOST_ROWS, names.length));
    const gap = count > 2 ? 0.24 : 0.3;
    // Three or four rows sit closer together to limit the height. Two rows give 0.76 with rods at
    // 0.65 and 0.35; four give 1.12 with rods from 1.04 down to 0.32.
    const high = gap * count + 0.16;
    this.sideUp = -1;
    this.add(frame(high));
    this.rows = range(0, count - 1).map((side) => {
      const y = high + 0.04 - gap * (side + 0.5);
      const map = new Painting(256, 96);
      const sign = placed(plate(map, 0.225 * (gap / 0.3)), -0.52, y, 0.075);
      this.add(sign);
      // The colours repeat if there are fewer than sides. With an empty list the index is 0 rather
      // than NaN, finds nothing, and the side's standard colour is taken.
      const color = colors[side % Math.max(1, colors.length)] ?? at(SIDE_COLORS, side);
      const beads = range(0, BEADS - 1).map((bead) => REST.right - 2 * BEAD * (BEADS - 1 - bead));
      return { name: names[side] ?? 'Quiz team', color, y, plate: map, total: 0, shown: 0, beads };
    });
    // The rows must be in place by now, because both the rods and the number of bead instances are
    // read from them.
    this.add(rods(this.rows), (this.#beads = this.#newBeads()));
    this.paint();
    this.#place();
  }

  /**
   * Moves no bead itself: `update` sees the new resting places on the next frame. A side without a
   * row changes nothing.
   */
  show(side: number, shown: number): void {
    const row = this.rows[side];
    if (row) row.shown = shown;
    this.paint();
  }

  turn(side: number): void {
    this.sideUp = side;
    this.paint();
  }

  paint(): void {
    for (const [side, { plate: map, name, color, shown }] of this.rows.entries()) {
      const up = side === this.sideUp;
      map.show(`${name} ${shown} ${up}`, (pen, width, height) => {
        pen.fillStyle = up ? '#fff3d0' : '#2a1a0e';
        pen.fillRect(0, 0, width, height);
        pen.fillStyle = color;
        pen.fillRect(0, 0, 16, height);
        pen.lineWidth = 8;
        pen.strokeStyle = up ? color : '#6a4a2a';
        pen.strokeRect(4, 4, width - 8, height - 8);
        const ink = up ? '#2a1606' : '#f6e6c8';
        fittedText(pen, name.toUpperCase(), 100, 52, { px: 44, width: 142, fill: ink, outline: false });
        // Three digits need smaller type: 99 is written at 46 pixels, 100 at 36.
        heavyText(pen, String(shown), 212, 52, shown > 99 ? 36 : 46, up ? '#2a1606' : '#ffc94a', false);
      });
    }
  }

  update(dt: number): void {
    let moved = false;
    for (const row of this.rows) {
      for (let bead = 0; bead < BEADS; bead++) {
        const x = row.beads[bead] ?? 0;
        const rest = restOf(row, bead);
        // A bead this close counts as arrived, and a frame in which none moves skips writing the
        // matrices.
        if (Math.abs(x - rest) < 0.0001) continue;
        row.beads[bead] = approach(x, rest, 9, dt);
        moved = true;
      }
    }
    if (moved) this.#place();
  }

  #newBeads(): InstancedMesh {
    const paint = new MeshStandardMaterial({ roughness: 0.35, metalness: 0.05 });
    const mesh = new InstancedMesh(
      new SphereGeometry(BEAD, 14, 10).scale(0.8, 1.25, 1.25),
      paint,
      BEADS * this.rows.length,
    );
    mesh.castShadow = true;
    // Culling would test bounds that do not follow the beads as they slide, and could drop some
    // that are in view.
    mesh.frustumCulled = false;
    const color = new Color();
    for (const [side, row] of this.rows.entries()) {
      for (const bead of range(0, BEADS - 1)) {
        // Instances are numbered row by row, so bead 3 of side 1 is 15; `#place` must use the same
        // numbering or colours and positions part. Even beads are a quarter lighter, which makes
        // them easier to count.
        mesh.setColorAt(side * BEADS + bead, color.set(row.color).lerp(WHITE, bead % 2 ? 0 : 0.25));
      }
    }
    return mesh;
  }

  #place(): void {
    if (!this.#beads) return;
    for (const [side, { beads, y }] of this.rows.entries()) {
      for (const [bead, x] of beads.entries()) {
        this.#beads.setMatrixAt(side * BEADS + bead, this.#matrix.makeTranslation(x, y, 0));
      }
    }
    // Without this flag three.js would go on drawing the beads from the matrices it uploaded
    // before.
    this.#beads.instanceMatrix.needsUpdate = true;
  }
}

/**
 * Stands below the class that reads it, so no abacus may be given its sides while this module is
 * still loading.
 */
const WHITE = new Color('#fff');

function frame(high: number): Object3D {
  const { halfWidth } = FRAME;
  const posts = [-halfWidth, halfWidth].map((x) =>
    new BoxGeometry(0.07, high + 0.14, 0.09).translate(x, (high + 0.14) / 2, 0),
  );
  const rails = [0.035, high + 0.1].map((y) => new BoxGeometry(2 * halfWidth + 0.07, 0.07, 0.11).translate(0, y, 0));
  const foot = new BoxGeometry(1.86, 0.04, 0.34).translate(0, 0.02, 0);
  return merged([...posts, ...rails, foot], new MeshStandardMaterial({ color: '#7a4a26', roughness: 0.65 }));
}

const rods = (rows: readonly Row[]): Object3D =>
  merged(
    rows.map(({ y }) =>
      new CylinderGeometry(0.012, 0.012, ROD.to - ROD.from, 8)
        .rotateZ(Math.PI / 2)
        .translate((ROD.from + ROD.to) / 2, y, 0),
    ),
    new MeshStandardMaterial({ color: '#d9a540', roughness: 0.35, metalness: 0.5, emissive: '#5a3a08' }),
  );

type HogAct = 'idle' | 'slide' | 'hop' | 'gasp';
/**
 * Taking the frame time from infinity leaves infinity, so an act without a length never runs out.
 */
const FOR_GOOD = Number.POSITIVE_INFINITY;

const paws: PoseVariant = ({ act, arms }, _, t) => {
  if (act === 'slide') arms[0].set(0.9 + 0.2 * Math.sin(12 * t), 1.2, 0.2);
  if (act === 'gasp') for (const arm of arms) arm.set(0.9, 1, 2);
};

/** The hedgehog who keeps the score. */
export class Hedgehog extends Group {
  readonly #character: RigCharacter | undefined;
  #leftS = FOR_GOOD;
  #hops = false;

  constructor(model: Object3D | undefined) {
    super();
    placed(this, HOG.x, TABLE.y, HOG.z);
    const character = (this.#character = tryRigCharacter(model, 0));
    // Without a usable rig the group stays empty, but `act` and `update` can still be called.
    if (!character) return;
    character.dance = character.ring.visible = false;
    character.yaw = HOG.yaw;
    character.root.scale.set(1.12, 1, 1.12).multiplyScalar(HOG.size);
    this.add(character.root);
    this.act('idle');
  }

  act(act: HogAct, seconds = FOR_GOOD): void {
    this.#leftS = seconds;
    this.#hops = act === 'hop';
    if (!this.#character) return;
    this.#character.act = act;
    this.#character.party = this.#hops;
    this.#character.fwd = act === 'slide' ? 0.18 : act === 'gasp' ? -0.12 : 0;
  }

  update(t: number, dt: number): void {
    this.#leftS -= dt;
    if (this.#leftS <= 0) this.act('idle');
    // The bounce follows the running clock and not the start of the act, so a hop can begin in
    // mid-air. Any other act puts him back at table height.
    this.position.y = TABLE.y + (this.#hops ? 0.14 * Math.abs(Math.sin(7 * t)) : 0);
    if (this.#character) poseRigCharacter(this.#character, t, paws);
  }
}

/** The tens that a change of score steps through on its way. */
export function tensBetween(from: number, to: number): number[] {
  // From 35 to 62 the tens go from 3 to 6, which gives 40, 50, 62; back down it gives 50, 40, 35.
  // Within one ten, or with no change, the result is just the target. The last step is `to`
  // itself, unrounded.
  const [first, last] = [Math.floor(from / 10), Math.floor(to / 10)];
  const steps = Math.max(1, Math.abs(last - first));
  const way = Math.sign(last - first);
  return range(1, steps).map((step) => (step === steps ? to : clamp((first + way * step) * 10, 0, 1e6)));
}
