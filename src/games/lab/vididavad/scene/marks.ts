/*
 * Keeps one lasting record for each cell and turns those records, every frame, into floats,
 * wrecks, flames and smoke. `put` starts a mark, `cover` hands a wreck over to the ship that has
 * come up, and `sweepUp` empties the sea. `update` packs the marks in use into the front of two
 * instanced meshes. `#bob` and `#burn` leave their result in the shared `holder`, so its matrix
 * has to be stored before the next mark is worked out.
 */
import {
  CylinderGeometry,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  MeshLambertMaterial,
  Object3D,
  PlaneGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp } from '../../../../common/numbers';
import { smoothStep } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { type Effects, PUFFS } from '../../../scene/sea/effects';
import { Flames } from '../../../scene/sea/flames';
import { ALL_CELLS } from '../fleet';
import type { Cell } from '../state';
import { cellIndex, cellPoint } from './layout';

/**
 * The age given to marks that are restored rather than newly made. It lies past both the 0.6 s
 * rise and the 0.8 s spring, so they stand finished at once.
 */
const SETTLED_S = 9;
const FLOAT_SCALE = 1.45;
const WRECK_SCALE = 1.35;
const FLAME_SIZE = 1.9;
/** Around a sinking ship. */
const CLEAR_RADIUS = 3.4;

/**
 * A null `kind` means an empty cell, and the other changing fields then hold leftovers until `put`
 * resets them. `at`, `turn` and `phase` belong to the cell and stay the same from game to game.
 */
interface Mark {
  kind: 'hit' | 'miss' | null;
  ageS: number;
  /** 0 burns, 1 has burnt out: its ship has sunk. */
  out: number;
  covered: boolean;
  at: Vector3;
  turn: number;
  phase: number;
}

const fract = (value: number): number => value - Math.floor(value);

/** A float with a little flag, where a shell has missed. */
const floatShape = () =>
  mergeGeometries(
    [
      painted(new SphereGeometry(0.17, 14, 10), '#fffaf0'),
      painted(new CylinderGeometry(0.175, 0.175, 0.07, 14, 1, true), '#e23b2e'),
      painted(new CylinderGeometry(0.014, 0.014, 0.42, 5).translate(0, 0.3, 0), '#3a3f4a'),
      painted(new PlaneGeometry(0.2, 0.13).translate(0.1, 0.44, 0), '#fffaf0'),
    ].map((shape) => shape.toNonIndexed()),
  );

/** The bow of a ship that nobody has seen yet, going down with a broken mast. */
const wreckShape = () =>
  mergeGeometries(
    [
      painted(new CylinderGeometry(0.02, 0.2, 0.5, 5).translate(0, 0.35, 0), '#76879a'),
      painted(new CylinderGeometry(0.2, 0.235, 0.12, 5).translate(0, 0.04, 0), '#f0ece0'),
      painted(new CylinderGeometry(0.235, 0.28, 0.24, 5).translate(0, -0.14, 0), '#b5382c'),
      painted(new CylinderGeometry(0.018, 0.025, 0.62, 5).rotateZ(0.95).translate(0.3, 0.12, 0), '#3d444e'),
    ].map((shape) => shape.scale(1.25, 1, 0.75).toNonIndexed()),
  );

/**
 * Instances past `count` are not drawn, so old matrices there do no harm. With nothing to draw,
 * the upload is skipped as well.
 */
function showFirst(mesh: InstancedMesh, count: number): void {
  mesh.count = count;
  mesh.visible = count > 0;
  mesh.instanceMatrix.needsUpdate = mesh.visible;
}

const holder = new Object3D();
const smokeAt = new Vector3();

/** What shells have left on the sea on view: floats and burning wrecks. */
export class Marks extends Group {
  /** Where a ship sinks for all to see: nothing smokes near it. */
  clearing: Vector3 | null = null;
  /**
   * The scatter comes from the cell's index, not from chance, so a mark returns to the same spot
   * whenever its sea is shown again. Index 3 gives a jitter of 0.93 and moves the mark about 0.11
   * along x; no shift exceeds 0.125. The records follow the order of `ALL_CELLS`, which is why
   * they are looked up there and not by `cellIndex`.
   */
  readonly #marks: Mark[] = ALL_CELLS.map((cell) => {
    const index = cellIndex(cell);
    const jitter = fract(7.31 * index);
    const at = cellPoint(cell).add(new Vector3((jitter - 0.5) * 0.25, 0, (fract(3.7 * index) - 0.5) * 0.25));
    return { kind: null, ageS: 0, out: 0, covered: false, at, turn: 2 * Math.PI * jitter, phase: 10 * jitter };
  });
  readonly #floats: InstancedMesh;
  readonly #wrecks: InstancedMesh;
  readonly #flames = new Flames();

  constructor(private readonly effects: Effects) {
    super();
    const paint = new MeshLambertMaterial({ vertexColors: true, side: 2 });
    // Room for all 40 cells in either mesh, since any mix of hits and misses may stand at once.
    this.#floats = new InstancedMesh(floatShape(), paint, 40);
    this.#wrecks = new InstancedMesh(wreckShape(), paint, 40);
    for (const mesh of [this.#floats, this.#wrecks]) {
      mesh.instanceMatrix.setUsage(DynamicDrawUsage);
      mesh.frustumCulled = false;
    }
    this.add(this.#floats, this.#wrecks, this.#flames);
  }

  put(cell: Cell, kind: Mark['kind'], fresh: boolean): void {
    const mark = this.#marks[ALL_CELLS.indexOf(cell)];
    if (mark) Object.assign(mark, { kind, ageS: fresh ? 0 : SETTLED_S, out: 0, covered: false });
  }

  sweepUp(): void {
    for (const mark of this.#marks) mark.kind = null;
  }

  /** The ship itself has come up here, and goes down with its fires. */
  cover(cells: readonly Cell[], settled: boolean): void {
    for (const cell of cells) {
      const mark = this.#marks[ALL_CELLS.indexOf(cell)];
      // A settled ship sank earlier, so its fires start burnt out; otherwise `#burn` lets them die
      // down from full strength.
      if (mark) Object.assign(mark, { covered: true, out: settled ? 1 : 0 });
    }
  }

  update(t: number, dt: number): void {
    let [floats, wrecks] = [0, 0];
    this.#flames.begin(t);
    for (const mark of this.#marks) {
      if (!mark.kind) continue;
      mark.ageS += dt;
      const risen = smoothStep(mark.ageS / 0.6);
      if (mark.kind === 'miss') {
        this.#bob(mark, t, risen);
        this.#floats.setMatrixAt(floats++, holder.matrix);
      } else if (this.#burn(mark, t, dt, risen)) this.#wrecks.setMatrixAt(wrecks++, holder.matrix);
    }
    this.#flames.end();
    showFirst(this.#floats, floats);
    showFirst(this.#wrecks, wrecks);
  }

  #bob({ at, turn, phase, ageS }: Mark, t: number, risen: number): void {
    // A fading wobble in size: nothing at the start, about 0.2 after 0.1 s, and back to nothing at
    // 0.8 s, so the float does not jump when it stops.
    const spring = ageS < 0.8 ? 0.3 * (0.8 - ageS) * Math.sin(12 * ageS) : 0;
    holder.position.copy(at).setY(0.4 * (risen - 1) + 0.04 * Math.sin(2.4 * t + phase));
    holder.rotation.set(0, turn, 0.12 * Math.sin(1.9 * t + phase));
    holder.scale.setScalar(FLOAT_SCALE * (0.5 + 0.5 * risen + spring));
    holder.updateMatrix();
  }

  /** Whether the wreck still shows: once its ship has come up, only the fires do. */
  #burn(mark: Mark, t: number, dt: number, risen: number): boolean {
    const { at, turn, phase, covered } = mark;
    // Half a unit each second, so the fires are gone two seconds after the ship has come up.
    if (covered) mark.out = clamp(mark.out + 0.5 * dt, 0, 1);
    const strength = 1 - mark.out;
    this.#flames.burn(at, covered ? 0.35 : 0.12, FLAME_SIZE * strength * risen, phase);
    const smokes = !covered && !(this.clearing && at.distanceTo(this.clearing) < CLEAR_RADIUS);
    // `setY` changes the vector it is called on, so the place is copied to a scratch vector first;
    // otherwise the mark itself would be lifted.
    if (smokes) this.effects.mayPuff(PUFFS.smoke, 4, dt, smokeAt.copy(at).setY(1.9));
    holder.position.copy(at).setY(0.5 * (risen - 1) + 0.02 * Math.sin(1.2 * t + phase));
    holder.rotation.set(0.2, turn, -0.5);
    holder.scale.setScalar(WRECK_SCALE);
    holder.updateMatrix();
    // When this is false, `update` leaves the wreck count alone and the matrix just made goes
    // unused.
    return !covered;
  }
}
