/*
 * Shows deliveries in the scene: parcels that travel to doorsteps and flags that go up at
 * villages. Parcels come from a pool, and a count kept per village picks the doorstep place of the
 * next one. Flags are drawn by two instanced meshes, poles and cloths, where a flag's index in the
 * list is also its slot in both. Raising a flag writes its pole once, while its cloth gets a place
 * in the frame update, so that update has to keep running.
 */
import {
  BoxGeometry,
  Color,
  CylinderGeometry,
  DoubleSide,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshLambertMaterial,
  Quaternion,
  Shape,
  ShapeGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { randomAround, smoothStep } from '../../../scene/easing';
import { fly } from '../../../scene/flights';
import { tex } from '../../../scene/painting';
import { PiecePool } from '../../../scene/pieces';
import type { SceneClock } from '../../../scene/timers';
import type { Flag } from '../state';
import { doorstep, flagFoot } from './layout';

const SIZE = { width: 0.4, height: 0.3, depth: 0.34 };
const MOST_PARCELS = 90;
const MOST_FLAGS = 100;
const POLE = 1.5;
const RAISE_S = 0.6;
const UP = new Vector3(0, 1, 0);

const wrapping = () =>
  new MeshLambertMaterial({
    map: tex(64, 64, (pen) => {
      pen.fillStyle = '#c98f4e';
      pen.fillRect(0, 0, 64, 64);
      pen.fillStyle = '#a87238';
      for (const streak of range(0, 9)) pen.fillRect(0, 7 * streak, 64, 1.5);
      // The tape goes on after the streaks so that it covers them. Its bands are 12 wide and start
      // at 26, which centres them on the 64 pixel square: 26 + 12 + 26.
      pen.fillStyle = '#fbe9c2';
      pen.fillRect(26, 0, 12, 64);
      pen.fillRect(0, 26, 64, 12);
    }),
  });
const boxShape = () => new BoxGeometry(SIZE.width, SIZE.height, SIZE.depth);

export const parcelModel = (): Mesh => new Mesh(boxShape(), wrapping());

/** Parcels that fly to doorsteps and stay there. */
export class Parcels extends PiecePool {
  /**
   * Village to the number of places handed out there, which is also the index of the next free
   * place.
   */
  readonly #lie = new Map<number, number>();

  constructor() {
    super(boxShape(), wrapping(), MOST_PARCELS, () => {});
    this.castShadow = true;
  }

  /**
   * The counts go with the parcels, so the next parcel at a village starts at place 0 again.
   */
  sweepUp(): void {
    this.removeAll();
    this.#lie.clear();
  }

  /**
   * Reserves a place as well as finding it, so call it once per parcel. The first call for a
   * village gives place 0, the second place 1.
   */
  #next(village: number): Vector3 {
    const lies = this.#lie.get(village) ?? 0;
    this.#lie.set(village, lies + 1);
    return doorstep(village, lies);
  }

  /**
   * Puts a parcel down at once, without a flight, but takes its place from the same count as the
   * flying ones.
   */
  lay(village: number): void {
    const parcel = this.takeOldest(0.05);
    parcel.lingers = true;
    parcel.scale.setScalar(1);
    parcel.rotation.set(0, randomAround(0.5), 0);
    parcel.position.copy(this.#next(village));
  }

  send(clock: SceneClock, from: Vector3, village: number, size: number, seconds: number, lands: (at: Vector3) => void) {
    // The place is taken at the throw and not at the landing, so two parcels in the air for one
    // village get different places.
    const to = this.#next(village);
    const parcel = this.takeOldest(seconds + 0.3);
    parcel.lingers = true;
    parcel.scale.setScalar(size);
    parcel.rotation.set(0, 0, 0);
    parcel.position.copy(from);
    const spin = new Vector3(2 * Math.PI, randomAround(3), 0);
    fly(clock, parcel, { to, seconds, height: 1.3, spin, lands: () => lands(to) });
  }

  /** One that nobody took goes back. */
  sendBack(clock: SceneClock, from: Vector3, to: Vector3): void {
    // The parcel is asked for slightly longer than its 0.65 second flight. It takes no doorstep
    // place and is not set to linger.
    const parcel = this.takeOldest(0.7);
    parcel.scale.setScalar(1);
    parcel.rotation.set(0, 0, 0);
    parcel.position.copy(from);
    fly(clock, parcel, { to, seconds: 0.65, height: 1.6, spin: new Vector3(-7, 2, 0) });
  }
}

interface Raised {
  foot: Vector3;
  village: number;
  seat: number;
  raise: number;
}

/**
 * Scratch objects shared by all flags and overwritten for each one, so nothing may keep a
 * reference to them.
 */
const at = new Vector3();
const turn = new Quaternion();
const scale = new Vector3(1, 1, 1);
const matrix = new Matrix4();

/** A flag in the player's colour at every village that has its post. */
export class Flags extends Group {
  /** How hard the wind blows: 1 is ordinary. */
  wind = 1;
  readonly #poles: InstancedMesh;
  readonly #cloths: InstancedMesh;
  readonly #flags: Raised[] = [];

  constructor(
    private colors: readonly string[],
    private players: number,
  ) {
    super();
    const pole = mergeGeometries([
      new CylinderGeometry(0.028, 0.034, POLE, 6).translate(0, POLE / 2, 0),
      new SphereGeometry(0.07, 8, 6).translate(0, POLE + 0.03, 0),
    ]);
    // The corner at the origin is the top of the edge along the pole. Turning and stretching the
    // cloth therefore leave that edge on the pole.
    const cloth = new Shape().moveTo(0, 0).lineTo(0.82, -0.22).lineTo(0, -0.5).closePath();
    this.#poles = new InstancedMesh(pole, new MeshLambertMaterial({ color: '#fff2cf' }), MOST_FLAGS);
    const dye = new MeshLambertMaterial({ side: DoubleSide, emissive: '#ffffff', emissiveIntensity: 0.06 });
    this.#cloths = new InstancedMesh(new ShapeGeometry(cloth), dye, MOST_FLAGS);
    // Three.js creates the colour buffer at the first setColorAt call. Doing it here means the
    // buffer exists before the first flag is raised.
    this.#cloths.setColorAt(0, new Color());
    // Culling would go by bounds that do not follow the instances as they are added and moved, so
    // flags in view could vanish.
    this.#poles.frustumCulled = this.#cloths.frustumCulled = false;
    this.#poles.castShadow = this.#cloths.castShadow = true;
    this.add(this.#poles, this.#cloths);
    // A new InstancedMesh counts its full capacity as drawn, so both counts must go to zero before
    // any flag is raised.
    this.sweepUp();
  }

  /**
   * Standing flags were placed for the old number of players and dyed in the old colours, so they
   * are dropped and must be raised again.
   */
  setPlayers(colors: readonly string[], players: number): void {
    this.colors = colors;
    this.players = players;
    this.sweepUp();
  }

  sweepUp(): void {
    this.#flags.length = this.#poles.count = this.#cloths.count = 0;
  }

  get all(): readonly Raised[] {
    return this.#flags;
  }

  /** A player has one at each village, which goes up anew. */
  raise([village, seat]: Flag, raised = false): Vector3 {
    // A village and a seat together identify a flag. A second raise reuses its slot and just
    // restarts the climb, so no duplicate appears.
    let flag = this.#flags.find((one) => one.village === village && one.seat === seat);
    if (!flag && this.#flags.length < MOST_FLAGS) {
      flag = { foot: flagFoot(village, seat, this.players), village, seat, raise: 0 };
      const index = this.#flags.push(flag) - 1;
      // Flags are never taken out singly, so the slots stay packed from 0 and the count is the
      // newest index plus one.
      this.#poles.count = this.#cloths.count = index + 1;
      this.#poles.setMatrixAt(index, matrix.makeTranslation(flag.foot));
      this.#poles.instanceMatrix.needsUpdate = true;
      this.#cloths.setColorAt(index, new Color(this.colors[seat % this.colors.length]));
      if (this.#cloths.instanceColor) this.#cloths.instanceColor.needsUpdate = true;
    }
    // With all 100 slots in use no flag is added, and the caller gets the foot position instead of
    // the pole's top.
    if (!flag) return flagFoot(village, seat, this.players);
    flag.raise = raised ? 1 : 0;
    // A copy is returned because the stored foot is read again in each update and must not move.
    return flag.foot.clone().setY(POLE);
  }

  update(t: number, dt: number): void {
    for (const [index, flag] of this.#flags.entries()) {
      // The climb takes 0.6 seconds: a frame of 0.15 seconds adds a quarter. The cap at 1 keeps a
      // finished flag at the top.
      flag.raise = Math.min(1, flag.raise + dt / RAISE_S);
      // The cloth starts 0.6 above the foot and ends at 1.5, the height of the pole.
      at.copy(flag.foot).y += 0.6 + (POLE - 0.6) * smoothStep(flag.raise);
      // More wind makes the swing both wider and quicker. At wind 1 it is 0.25 radians either way,
      // and the index shifts the phase so that neighbours do not swing in step.
      const flutters = 0.25 * this.wind * Math.sin(t * (4 + 2 * this.wind) + 1.7 * index);
      scale.set(0.95 + 0.07 * this.wind * Math.sin(7 * t + index), 1, 1);
      this.#cloths.setMatrixAt(index, matrix.compose(at, turn.setFromAxisAngle(UP, flutters - 0.2), scale));
    }
    this.#cloths.instanceMatrix.needsUpdate = this.#flags.length > 0;
  }
}
