/*
 * Draws the vehicles, logs, trains and crossing lights of the rows in sight, with instanced copies
 * of a few models. It keeps no list of moving things: every frame sets the instance counts to zero
 * and places everything again from the rows, the clock and the seconds since the last step. `show`
 * sets rows and clock, `step` starts the move to a new clock, and `update` has to run each frame
 * to draw it. One scratch object carries each pose to its instance, so a pose must be used before
 * the next is set.
 */
import { AdditiveBlending, Group, InstancedMesh, MeshBasicMaterial, Object3D, PlaneGeometry, Vector3 } from 'three';
import { easeOutCubic, happens, hashNoise, smoothStep } from '../../../scene/easing';
import { softDisc, tex } from '../../../scene/painting';
import type { PuffPool } from '../../../scene/puffs';
import { Copies, fit } from '../../../scene/shapes';
import { filled, lights } from '../road';
import type { Row } from '../state';
import { VEHICLES, type Vehicle, vehicleOf } from '../vehicles';
import { ARROWS_DRAWN, LOG, WATER_Y, xOf, zOf } from './layout';

export const STEP_S = 0.46;
const TRAIN_S = 0.78;
export const LENGTH: Record<Vehicle, number> = { milkfloat: 1.84, bus: 1.86, tractor: 1.72 };
export const TRAIN_LENGTH = 9.65;
/** Columns on either side of the road on which traffic is seen. */
const SEEN = 11;
const MOST = 130;
const TRAIN_AWAY = 36;
const LAMPS = { x: 5.9, z: 0.72, y: 1.43, apart: 0.21, height: 2.15 };
const STEAM = { color: '#ffffff', speed: 0.6, up: 1.8, lifeS: 1.1, size: 0.7, growth: 2.2, gravity: -0.6 };
const EXHAUST = { color: '#e6dcc8', speed: 0.4, up: 0.8, lifeS: 0.5, size: 0.3, gravity: -0.4 };

const place = new Vector3();

/**
 * Everything that moves by itself. Where it stands is a function of each row and the clock, so a step only moves the
 * clock on.
 */
export class Traffic extends Group {
  clock = 0;
  /**
   * By kind of vehicle, with the river's under 'log'. A kind whose model is missing has no entry,
   * and its rows stay empty.
   */
  readonly #fleets = new Map<string, Copies>();
  readonly #trains: Copies | undefined;
  readonly #posts: Copies | undefined;
  readonly #lamps: InstancedMesh;
  /**
   * Shared by all the drawing methods. Position and rotation stay as the last one left them, so
   * each sets what it needs.
   */
  readonly #leader = new Object3D();
  #rows: readonly Row[] = [];
  /** Seconds since the last step began. */
  #sinceS = 10;

  constructor(
    models: ReadonlyMap<string, Object3D>,
    private readonly puffs: PuffPool,
  ) {
    super();
    const copies = (name: string, size: number, capacity: number, along: 'x' | 'y' = 'x') => {
      const model = models.get(name);
      if (!model) return undefined;
      // Capacity is fixed here, while the count starts at zero and is built up again in each
      // frame.
      const made = new Copies(fit(model, size, { along }), capacity);
      made.frustumCulled = false;
      made.count = 0;
      made.renderOrder = ARROWS_DRAWN - 1;
      this.add(made);
      return made;
    };
    for (const kind of VEHICLES) {
      const fleet = copies(kind, LENGTH[kind], MOST);
      if (fleet) this.#fleets.set(kind, fleet);
    }
    const logs = copies('riverlog', LOG.length, MOST);
    if (logs) this.#fleets.set('log', logs);
    // Twelve trains go with 24 posts, since a crossing has one train and a post on either side.
    this.#trains = copies('toytrain', TRAIN_LENGTH, 12);
    this.#posts = copies('crossinglight', LAMPS.height, 24, 'y');
    const light = tex(64, 64, (pen) => softDisc(pen, 32, 32, 32, '255, 90, 50'));
    const look = { map: light, blending: AdditiveBlending, transparent: true, depthWrite: false, fog: false };
    this.#lamps = new InstancedMesh(new PlaneGeometry(0.95, 0.95), new MeshBasicMaterial(look), 48);
    // The lamps' matrices are rewritten as the rows change, and bounds worked out from earlier
    // ones could hide lamps that are in sight.
    this.#lamps.frustumCulled = false;
    this.#lamps.renderOrder = 9;
    this.add(this.#lamps);
  }

  /** Shows these rows as this clock has them. */
  show(rows: readonly Row[], clock = this.clock): void {
    this.#rows = rows;
    // Ten seconds is far beyond any step, so a jump to another clock shows the traffic at rest and
    // no departing train. With the same clock, a step that is under way goes on undisturbed.
    if (clock !== this.clock) this.#sinceS = 10;
    this.clock = clock;
  }

  /** Moves everything on by one. Answers the seconds that it takes. */
  step(clock: number, near: readonly Row[]): number {
    this.clock = clock;
    this.#sinceS = 0;
    // A train needs longer to come in than the traffic to move one column. One column is enough to
    // ask about, as a train fills its whole row.
    return near.some((row) => row.type === 'rail' && filled(row, 0, clock)) ? TRAIN_S : STEP_S;
  }

  /** Whether a train comes to one of these rows with the next step. */
  warns(near: readonly Row[]): boolean {
    // Looks ahead from the present clock, so it has to be asked before `step` moves that on.
    return near.some((row) => lights(row, this.clock));
  }

  update(t: number, dt: number): void {
    this.#sinceS += dt;
    const moved = smoothStep(this.#sinceS / STEP_S);
    // Runs from the previous clock to the present one. With the clock at 5 and half of the move
    // done, the traffic stands at 4.5.
    const clock = this.clock - 1 + moved;
    for (const fleet of this.#fleets.values()) fleet.count = 0;
    if (this.#trains) this.#trains.count = 0;
    if (this.#posts) this.#posts.count = 0;
    this.#lamps.count = 0;
    for (const row of this.#rows) {
      if (row.type === 'rail') this.#drawCrossing(row, t, dt);
      else if (row.type !== 'verge') this.#drawRow(row, clock, moved, t, dt);
    }
  }

  #drawRow(
    row: Extract<Row, { pattern: readonly number[] }>,
    clock: number,
    moved: number,
    t: number,
    dt: number,
  ): void {
    const { dir, pattern, offset, type } = row;
    const floats = type === 'river';
    const fleet = this.#fleets.get(floats ? 'log' : vehicleOf(row.row));
    if (!fleet) return;
    const leader = this.#leader;
    // A home is the column of a place at clock 0. For `dir` 1 and clock 5 the middle is -3, so
    // homes -14 to 8 are looked at, which now stand in columns -9 to 13.
    const middle = Math.round(-dir * clock) + 2;
    // Exactly 0 at rest. The sine of Math.PI is a tiny number rather than 0, and would keep the
    // exhaust going below.
    const driving = moved < 1 ? Math.sin(Math.PI * moved) : 0;
    for (let home = middle - SEEN; home <= middle + SEEN; home++) {
      // The remainder of a negative number is negative in JavaScript, hence the added 8: home -14
      // with offset 3 gives -3, then 5. A full fleet takes no more copies.
      if (!pattern.includes((((home + offset) % 8) + 8) % 8) || fleet.count === MOST) continue;
      // Taken from the home and not from the present column, so a vehicle or log keeps its own
      // rhythm while it moves.
      const luck = hashNoise(home & 7, row.row);
      const x = xOf(home + dir * clock);
      leader.position.set(x, 0, zOf(row.row));
      if (floats) {
        leader.position.y = WATER_Y - LOG.sunk + 0.03 * Math.sin(2.1 * t + 6 * luck);
        leader.rotation.set(0.05 * Math.sin(1.4 * t + 6 * luck), luck < 0.5 ? 0 : Math.PI, 0);
      } else {
        leader.position.y =
          0.012 * Math.abs(Math.sin(16 * t + 9 * luck)) + 0.07 * driving * Math.abs(Math.sin(9 * moved));
        leader.rotation.set(0, dir > 0 ? 0 : Math.PI, 0.05 * driving);
        if (driving && happens(3, dt)) this.puffs.puff(place.set(x - 0.95 * dir, 0.2, zOf(row.row)), 1, EXHAUST);
      }
      fleet.follow(fleet.count++, leader);
    }
  }

  #drawCrossing(row: Row, t: number, dt: number): void {
    const { clock } = this;
    const here = filled(row, 0, clock);
    const flashing = here || lights(row, clock);
    const leader = this.#leader;
    // The row before may have left a tilt or a half turn, which posts and lamps mustn't inherit.
    leader.rotation.set(0, 0, 0);
    for (const side of [-1, 1]) {
      const x = side * LAMPS.x;
      const z = zOf(row.row) + LAMPS.z;
      if (this.#posts) this.#posts.follow(this.#posts.count++, this.#at(x, 0, z));
      if (!flashing) continue;
      // The two lamps of a post take turns, 3.2 changes a second.
      const lit = Math.floor(3.2 * t) % 2 ? -1 : 1;
      // `setMatrixAt` reads the matrix, which doesn't follow a new position until it is updated.
      this.#at(x + lit * LAMPS.apart, LAMPS.y, z + 0.2).updateMatrix();
      this.#lamps.setMatrixAt(this.#lamps.count++, leader.matrix);
    }
    this.#lamps.instanceMatrix.needsUpdate = true;
    const gone = filled(row, 0, clock - 1);
    // In train lengths of travel from the crossing: an arriving train goes from -1 to 0 and stays,
    // a leaving one speeds up from 0. Half a second after leaving it is 0.25, thus 9 units on, and
    // beyond 1 it is no longer drawn.
    const away = here ? easeOutCubic(this.#sinceS / TRAIN_S) - 1 : this.#sinceS ** 2;
    if (!this.#trains || !(here || gone) || away > 1) return;
    const x = row.dir * TRAIN_AWAY * away;
    this.#at(x, 0.05, zOf(row.row)).rotation.y = row.dir > 0 ? 0 : Math.PI;
    this.#trains.follow(this.#trains.count++, leader);
    // Steam comes thick while the train moves and thinly while it stands, when `away` is 0.
    if (happens(away ? 22 : 5, dt)) this.puffs.puff(place.set(x + 4.1 * row.dir, 2.3, zOf(row.row)), 1, STEAM);
  }

  #at(x: number, y: number, z: number): Object3D {
    this.#leader.position.set(x, y, z);
    return this.#leader;
  }
}
