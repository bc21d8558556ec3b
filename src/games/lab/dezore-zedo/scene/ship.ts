/*
 * Moves the balloon craft, its four ropes, its shadow and a sandbag that can drop. Callers set
 * targets and flags, such as how full the balloon is or whether it falls or lifts off, and the
 * frame update eases towards them. Within a frame the craft is placed first, because ropes and bag
 * take their positions from it. The bag runs through its own cycle of hanging, falling and
 * resting, after which it hangs again.
 */
import { CylinderGeometry, Group, Mesh, MeshLambertMaterial, type Object3D, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, lerp, smoothStep } from '../../../scene/easing';
import { blobShadow } from '../../../scene/painting';
import { fit, merged } from '../../../scene/shapes';
import { Envelope, type Mood } from './envelope';
import { ALTITUDE, SHIP_Z } from './layout';
import { Spring } from './spring';

/** Of the craft, which is built around a gondola this wide. */
const SIZE = 1.28;
const GONDOLA_WIDTH = 3.2;
const NECK_Y = 2.1;
const YAW = -0.24;
const STAKES = [
  [-3.5, 0.7],
  [3.4, 1],
  [-2.9, -3],
  [3.3, -2.8],
] as const;
/**
 * In the craft's own units, in the same order as STAKES, since ropes pair the two by index.
 */
const CORNERS = [
  [-1.25, 0.45],
  [1.2, 0.45],
  [-1.25, -0.45],
  [1.2, -0.45],
] as const;
/** Where air comes out, seen from the players, whoever let it out. */
export const LEAKS = [new Vector3(-0.62, -0.1, 0.76), new Vector3(0.66, 0.28, 0.68)] as const;
/** The second never drops. */
const BAGS = { height: 0.95, at: new Vector3(0.45, 0.62, 0.86), spareAt: new Vector3(-0.5, 0.62, 0.86) };
/** How far the ropes hang down from a ship in the air. */
const ROPES_HANG = 2.6;
const GRAVITY = 20;
const BAG_RESTS_S = 4.5;
const { max, min, sin } = Math;

/**
 * Shared scratch vectors, overwritten by each use except up, which has to stay as it is. Nothing
 * may keep a reference to the others.
 */
const up = new Vector3(0, 1, 0);
const way = new Vector3();
const end = new Vector3();
const foot = new Vector3();

/** A rope between two points that both may move. */
class Rope extends Mesh<CylinderGeometry, MeshLambertMaterial> {
  constructor(material: MeshLambertMaterial) {
    // One unit long with its lower end at the origin, so stretch can place it by one end and use
    // the length as its y scale.
    super(new CylinderGeometry(0.03, 0.03, 1, 6).translate(0, 0.5, 0), material);
    this.frustumCulled = false;
  }

  stretch(from: Vector3, to: Vector3): void {
    this.position.copy(from);
    way.subVectors(to, from);
    // The length is read before normalize changes the same vector. The minimum keeps the scale
    // from becoming zero when both ends meet.
    this.scale.y = max(0.001, way.length());
    this.quaternion.setFromUnitVectors(up, way.normalize());
  }
}

/** The gondola under its balloon, tied down at four stakes. */
export class Ship extends Group {
  readonly air = new Spring(1, 60, 6);
  readonly altitude = new Spring(ALTITUDE.high, 14, 3.2);
  wobble = 0;
  /** Bound for a heap in the grass. */
  falls = false;
  readonly #envelope = new Envelope();
  /** The gondola with its balloon, without the ropes that hold it. */
  readonly craft = new Group();
  readonly #shrouds: Mesh;
  readonly #shadow = blobShadow(9.5, 6);
  readonly #ropes: Rope[];
  readonly #stakes = STAKES.map(([x, z]) => new Vector3(x, 0.42, SHIP_Z + z));
  readonly #corners = CORNERS.map(([x, z]) => new Vector3(x, 0.75, z));
  readonly #bag: Group | undefined;
  #bagState: 'hangs' | 'falls' | 'rests' = 'hangs';
  #bagY = 0;
  #bagSpeed = 0;
  #bagS = 0;
  /**
   * 0 stands or flies, 1 lies in the grass. It dampens the swaying and hides the shrouds and bags
   * on the way.
   */
  #fall = 0;
  #climb = { on: false, s: 0, speed: 0, y: 0 };
  readonly #spare: Group | undefined;

  constructor(
    gondola: Object3D | undefined,
    bag: Object3D | undefined,
    /** The bag has hit the ground here. */
    private readonly onThud: (at: Vector3) => void,
  ) {
    super();
    const hemp = new MeshLambertMaterial({ color: '#d9b77a' });
    this.#ropes = STAKES.map(() => new Rope(hemp));
    const stakes = STAKES.map(([x, z]) =>
      new CylinderGeometry(0.07, 0.05, 0.6, 8).rotateZ(x > 0 ? -0.35 : 0.35).translate(x, 0.2, SHIP_Z + z),
    );
    const shrouds = [-1, 1].flatMap((side) =>
      [-1, 1].map((along) => {
        const [from, to] = [
          new Vector3(1.05 * along, 0.85, 0.52 * side),
          new Vector3(0.5 * along, NECK_Y + 0.12, 0.34 * side),
        ];
        const length = from.distanceTo(to);
        const rope = new CylinderGeometry(0.028, 0.028, length, 5).translate(0, length / 2, 0);
        const turned = new Group();
        turned.quaternion.setFromUnitVectors(up, way.subVectors(to, from).normalize());
        return rope.applyQuaternion(turned.quaternion).translate(from.x, from.y, from.z);
      }),
    );
    this.#shrouds = merged(shrouds, hemp);
    this.#envelope.position.y = NECK_Y;
    // Cancels the craft's turn, so the balloon faces the players straight on while the gondola
    // stands at an angle.
    this.#envelope.rotation.y = -YAW;
    this.craft.rotation.y = YAW;
    this.craft.scale.setScalar(SIZE);
    if (gondola) this.craft.add(fit(gondola, GONDOLA_WIDTH));
    this.craft.add(this.#shrouds, this.#envelope);
    this.#bag = bag && fit(bag, BAGS.height, { along: 'y' });
    // This one hangs inside the scaled craft, so it is made 0.95 / 1.28, about 0.74, to look as
    // tall as the other.
    this.#spare = bag && fit(bag, BAGS.height / SIZE, { along: 'y' });
    if (this.#bag) this.add(this.#bag);
    if (this.#spare) {
      this.#spare.position.copy(BAGS.spareAt).y -= BAGS.height / SIZE;
      this.craft.add(this.#spare);
    }
    this.add(this.craft, this.#shadow, ...this.#ropes, merged(stakes, new MeshLambertMaterial({ color: '#a8743a' })));
    // The light's own shadow would be that of a full balloon.
    this.#shadow.renderOrder = 1;
  }

  get y(): number {
    return this.craft.position.y;
  }

  look(mood: Mood): void {
    this.#envelope.look(mood);
  }

  /** `share` of the target. */
  fill(share: number): void {
    this.air.target = clamp(share, 0, 1);
    // Half full gives a height of 1.075, midway between low and high.
    this.altitude.target = lerp(ALTITUDE.low, ALTITUDE.high, smoothStep(this.air.target));
  }

  /** There at once. */
  settle(): void {
    this.air.rest();
    this.altitude.rest();
    this.#fall = this.falls ? 1 : 0;
    this.wobble = 0;
    this.#hangBag();
  }

  /**
   * Takes back a lift-off or a fall. The craft still eases upright in update, unless settle is
   * called after this.
   */
  moor(): void {
    this.falls = false;
    this.#climb = { on: false, s: 0, speed: 0, y: 0 };
  }

  liftOff(): void {
    this.#climb.on = true;
  }

  leakAt(leak: number, out: Vector3): Vector3 {
    // An index without a leak of its own falls back to a point straight up.
    return this.#envelope.spot(out, LEAKS[leak] ?? up, this.air.value);
  }

  dropBag(): void {
    // A bag that is falling or lying on the ground ignores further calls.
    if (this.#bagState !== 'hangs' || !this.#bag) return;
    this.#bagState = 'falls';
    this.#bagY = this.#bag.position.y;
    this.#bagSpeed = 0;
  }

  update(dt: number, t: number): void {
    this.air.step(dt);
    this.altitude.step(dt);
    // Falling is slow, at a rate of 1.6, and getting up again is quick, at 6.
    this.#fall = approach(this.#fall, this.falls ? 1 : 0, this.falls ? 1.6 : 6, dt);
    this.wobble *= Math.exp(-2.2 * dt);
    // The spring may swing past its target, but only this much of it reaches the balloon's shape.
    const air = clamp(this.air.value, -0.05, 1.12);
    const [stands, climb] = [1 - this.#fall, this.#climb];
    if (climb.on) {
      climb.s += dt;
      // The lift itself grows with time, so the start is gentle: about 1.7 up after 2 seconds.
      climb.speed += dt * (0.5 + 0.5 * climb.s);
      climb.y += climb.speed * dt;
    }
    // Near the ground the bobbing shrinks to a fifth, at most 0.048 instead of 0.24.
    const low = this.altitude.value < 0.35 ? 0.2 : 1;
    const { position, rotation } = this.craft;
    position.set(
      0.18 * sin(0.5 * t) * stands + 0.22 * climb.y,
      max(0, this.altitude.value) * stands + low * 0.12 * (1 + sin(1.1 * t)) * stands + climb.y,
      SHIP_Z - 0.35 * climb.y,
    );
    rotation.set(
      0.02 * sin(0.7 * t) * stands,
      YAW + 0.05 * sin(0.31 * t),
      (0.025 * sin(0.9 * t + 1) + 0.012 * this.wobble * sin(13 * t)) * stands,
    );
    this.#shrouds.visible = this.#fall < 0.4;
    // The last value is the neck's height over the ground in the craft's units, hence the division
    // by SIZE.
    this.#envelope.update(t, air, this.#fall, this.wobble, NECK_Y + position.y / SIZE);
    // Ropes and bag ask for world points below, which must come from this frame's position.
    this.craft.updateMatrixWorld(true);
    this.#shadow.position.set(position.x + 0.4, 0, SHIP_Z);
    this.#shadow.scale.setScalar(lerp(0.62, 1, clamp(air, 0, 1)));
    this.#shadow.visible = position.y < 9;
    this.#holdRopes();
    if (this.#spare) this.#spare.visible = this.#fall < 0.5;
    this.#moveBag(dt, t);
  }

  /** Untied, they swing up from their stakes and hang from the ship. */
  #holdRopes(): void {
    // Fully loose 0.625 seconds after lift-off.
    const loose = min(1, 1.6 * this.#climb.s);
    for (let index = 0; index < this.#ropes.length; index++) {
      const [rope, stake, corner] = [this.#ropes[index], this.#stakes[index], this.#corners[index]];
      if (!rope || !stake || !corner) continue;
      // A world point, used as one in the ship's own space. That holds as long as the ship's group
      // itself isn't moved, turned or scaled.
      this.craft.localToWorld(end.copy(corner));
      foot.set(lerp(end.x, stake.x, 0.12 * (1 - loose)), end.y - ROPES_HANG, end.z);
      // While moored the lower end is the stake itself. Fully loose, it hangs 2.6 straight below
      // its corner.
      rope.stretch(foot.lerp(stake, 1 - smoothStep(loose)), end);
    }
  }

  #hangBag(): void {
    this.#bagState = 'hangs';
    this.#bag?.scale.setScalar(1);
  }

  #moveBag(dt: number, t: number): void {
    const bag = this.#bag;
    if (!bag) return;
    bag.visible = this.#climb.y < 8 && this.#fall < 0.5;
    if (this.#bagState === 'hangs') {
      this.craft.localToWorld(bag.position.copy(BAGS.at)).y -= BAGS.height;
      // When the craft is very low the bag would reach under the grass: at height 0 that is about
      // 0.79 - 0.95, so it stands on the ground instead.
      bag.position.y = max(0, bag.position.y);
      bag.rotation.z = 0.08 * sin(1.7 * t);
      // After a rest the bag comes back at about a hundredth of its size and is full again in a
      // third of a second.
      bag.scale.setScalar(min(1, bag.scale.x + 3 * dt));
      return;
    }
    if (this.#bagState === 'falls') {
      this.#bagSpeed += GRAVITY * dt;
      this.#bagY -= this.#bagSpeed * dt;
      bag.position.y = max(0, this.#bagY);
      if (this.#bagY > 0) return;
      this.#bagState = 'rests';
      this.#bagS = 0;
      // Called once per drop, with the bag's live position, which changes when the bag hangs
      // again. A listener that needs the place later has to copy it.
      this.onThud(bag.position);
      return;
    }
    this.#bagS += dt;
    // On landing the bag is 1.3 wide and 0.7 high, and it regains its shape within a quarter of a
    // second.
    const squash = max(0, 0.25 - this.#bagS);
    // After 4.5 seconds on the ground it shrinks away in a quarter of a second, never quite to
    // zero.
    const left = max(0.01, 1 - 4 * max(0, this.#bagS - BAG_RESTS_S));
    bag.scale.set(1 + 1.2 * squash, 1 - 1.2 * squash, 1 + 1.2 * squash).multiplyScalar(left);
    if (this.#bagS > BAG_RESTS_S + 0.25) this.#bagState = 'hangs';
  }
}
