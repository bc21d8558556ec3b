import {
  CylinderGeometry,
  DoubleSide,
  Group,
  type Mesh,
  MeshStandardMaterial,
  Object3D,
  PlaneGeometry,
  type Texture,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import {
  approach,
  heading,
  lerp,
  randomAround,
  randomIn,
  sineBump,
  smoothStep,
  wrapAngle,
} from '../../../scene/easing';
import { blobShadow } from '../../../scene/painting';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { poseRigCharacter } from '../../../scene/rig/poser';
import { merged } from '../../../scene/shapes';
import { FORWARD, HATCH, OFF_STAGE_X, RED } from './layout';
import { type Act, suited } from './poses';
import { dress } from './suits';

export interface Suit {
  color: string;
  /** Polished metal that mirrors this. */
  mirrored?: Texture;
}

const WAIST_Y = 0.9;
/** From the wrist to the fingertips. */
const GRIP = new Vector3(0.02, 0.12, 0.06);
const WALK_SPEED = 1.6;
const STEPS = 5.2;
const ARRIVED = 0.02;

/** Seconds into being blown out: he struggles, is pulled to the hatch, and drifts off. */
const BLOWN = { struggles: 0.55, pulled: 1.7, gone: 6.7 };
const SEEN_THROUGH_HATCH = -7;

interface Blown {
  s: number;
  spinX: number;
  spinZ: number;
  from: Vector3;
  way: Vector3;
  onYell(): void;
}

function dart(): Object3D {
  const steel = new MeshStandardMaterial({ color: '#cfd8ea', roughness: 0.4 });
  const flights = new MeshStandardMaterial({ color: RED, emissive: RED, emissiveIntensity: 0.4, side: DoubleSide });
  const barrel = new CylinderGeometry(0.004, 0.016, 0.3, 8).rotateX(Math.PI / 2);
  const fins = [0, 1].map((turn) =>
    new PlaneGeometry(0.09, 0.09)
      .rotateX(Math.PI / 2)
      .translate(0, 0, -0.17)
      .rotateZ((turn * Math.PI) / 2),
  );
  return new Group().add(merged([barrel], steel), merged(fins, flights));
}

/** Somebody in a suit: walks where he is sent, and does as he is told until it has lasted its time. */
export class Astronaut extends Group {
  readonly character: RigCharacter;
  /** On top of the helmet, on the chest and on the back. They follow the body. */
  readonly crownMount = new Object3D();
  readonly chest = new Object3D();
  readonly back = new Object3D();
  readonly #dart = dart();
  readonly #body = new Group();
  readonly #shadow: Mesh;
  readonly #goal = new Vector3();
  #facing = FORWARD;
  #speed = WALK_SPEED;
  #standing: Act = 'idle';
  #act: Act = 'idle';
  #actS = 0;
  #hop = { s: 0, lasts: 0, height: 0 };
  #blown: Blown | null = null;

  constructor(model: Object3D, index: number, suit: Suit) {
    super();
    const character = tryRigCharacter(model, index);
    if (!character) throw new Error('The suit has nobody in it');
    this.character = character;
    character.ring.visible = character.dance = false;
    character.yaw = FORWARD;
    poseRigCharacter(character, 0);
    dress(character.mesh, suit.color, suit.mirrored);
    this.#mount('Head', this.crownMount, 0, character.table[0]?.[1] ?? 1.74, 0);
    this.#mount('Spine', this.chest, 0, 0.8, 0.25);
    this.#mount('Spine', this.back, 0, 0.86, -0.36);
    this.#hold(this.#dart);
    this.#shadow = blobShadow(1, 1);
    const lowered = new Group().add(character.root);
    lowered.position.y = -WAIST_Y;
    this.#body.position.y = WAIST_Y;
    this.add(this.#body.add(lowered), this.#shadow);
    this.visible = false;
  }

  get upright(): boolean {
    return this.visible && !this.#blown;
  }

  get walking(): boolean {
    return Math.hypot(this.#goal.x - this.position.x, this.#goal.z - this.position.z) > ARRIVED;
  }

  /** Here and now, with nothing left of what he was doing. */
  stand(x: number, z: number, facing: number, standing: Act = 'idle'): void {
    this.#reset();
    this.position.set(x, 0, z);
    this.#goal.copy(this.position);
    this.character.yaw = this.#facing = facing;
    this.#standing = this.#act = standing;
    this.visible = true;
  }

  /** Answers how many seconds the way takes. */
  walkTo(x: number, z: number, facing: number, standing: Act = this.#standing, speed = WALK_SPEED): number {
    this.#goal.set(x, 0, z);
    this.#facing = facing;
    this.#speed = speed;
    if (this.#act === this.#standing) this.#act = standing;
    this.#standing = standing;
    return Math.hypot(x - this.position.x, z - this.position.z) / speed;
  }

  arrive(): void {
    this.position.copy(this.#goal);
    this.character.yaw = this.#facing;
  }

  act(act: Act, seconds: number, standing = this.#standing): void {
    this.#act = act;
    this.#actS = seconds;
    this.#standing = standing;
  }

  cheer(seconds: number, standing = this.#standing): void {
    this.character.cheerT = seconds;
    this.#standing = this.#act = standing;
  }

  hop(height: number, seconds: number): void {
    this.#hop = { s: 0, lasts: seconds, height };
  }

  leave(): void {
    this.#reset();
    this.visible = false;
  }

  /** Through the hatch and away, as seen from `eye`. */
  blowOut(eye: Vector3, onYell: () => void): void {
    const { x, z } = this.position;
    this.#goal.set(x, 0, z);
    const away = new Vector3(0, HATCH.y, HATCH.z).sub(eye).normalize();
    const [spinX, spinZ] = [randomIn(2.2, 3.2), randomIn(0.9, 1.5)];
    this.#blown = { s: 0, spinX, spinZ, from: new Vector3(x, 0, z), way: away, onYell };
  }

  update(t: number, dt: number): void {
    if (!this.visible) return;
    const { character } = this;
    character.cheerT = Math.max(0, character.cheerT - dt);
    character.flailT = Math.max(0, character.flailT - dt);
    if (this.#actS > 0 && (this.#actS -= dt) <= 0) this.#act = this.#standing;
    if (this.#blown) this.#tumble(this.#blown, dt);
    else this.#walk(dt);
    character.act = this.#act;
    this.#dart.visible = this.#act === 'aim' && !character.moving && character.cheerT <= 0;
    poseRigCharacter(character, t, suited);
    const lift = clamp(1 - this.position.y / 2, 0.3, 1);
    this.#shadow.scale.setScalar(0.95 * lift);
    this.#shadow.position.y = 0.004 - this.position.y;
  }

  #mount(bone: string, mount: Object3D, x: number, y: number, z: number): void {
    const { root, bones } = this.character;
    mount.position.set(x, y, z);
    root.add(mount);
    root.updateMatrixWorld(true);
    bones.get(bone)?.attach(mount);
  }

  /** Put between the fingers as they take aim, so that it points ahead then. */
  #hold(thing: Object3D): void {
    const { character } = this;
    const hand = character.bones.get('RightHand');
    if (!hand) return;
    character.act = 'aim';
    poseRigCharacter(character, 0, suited);
    character.root.add(thing);
    character.root.updateMatrixWorld(true);
    thing.position.copy(character.root.worldToLocal(hand.getWorldPosition(new Vector3()))).add(GRIP);
    thing.updateMatrixWorld();
    hand.attach(thing);
  }

  #reset(): void {
    this.#blown = null;
    this.#actS = 0;
    this.#hop.s = this.#hop.lasts;
    this.#speed = WALK_SPEED;
    this.position.y = 0;
    this.#body.rotation.set(0, 0, 0);
    this.scale.setScalar(1);
    this.#shadow.visible = true;
    this.character.mesh.renderOrder = 0;
    Object.assign(this.character, { cheerT: 0, flailT: 0, moving: false });
  }

  #walk(dt: number): void {
    const { character, position } = this;
    const [dx, dz] = [this.#goal.x - position.x, this.#goal.z - position.z];
    const left = Math.hypot(dx, dz);
    character.moving = left > ARRIVED;
    const wanted = character.moving && left > 0.3 ? heading(dx, dz) : this.#facing;
    character.yaw = approach(character.yaw, character.yaw + wrapAngle(wanted - character.yaw), 8, dt);
    if (character.moving) {
      const step = Math.min(1, (this.#speed * dt) / left);
      position.x += dx * step;
      position.z += dz * step;
      character.phase += STEPS * this.#speed * dt;
      if (Math.abs(position.x) >= OFF_STAGE_X && Math.abs(this.#goal.x) >= OFF_STAGE_X) this.leave();
    }
    this.#hop.s = Math.min(this.#hop.lasts, this.#hop.s + dt);
    position.y = this.#hop.lasts ? this.#hop.height * sineBump(this.#hop.s / this.#hop.lasts) : 0;
  }

  #tumble(blown: Blown, dt: number): void {
    const { character, position } = this;
    const before = blown.s;
    const s = (blown.s += dt);
    character.moving = false;
    if (s < BLOWN.struggles) {
      character.flailT = 0.3;
      position.x = blown.from.x + randomAround(0.05);
      position.y = 0.08 * Math.abs(Math.sin(17 * s));
      return;
    }
    if (before < BLOWN.struggles) blown.onYell();
    const pull = (s - BLOWN.struggles) / (BLOWN.pulled - BLOWN.struggles);
    const out = s - BLOWN.pulled;
    this.#body.rotation.x -= blown.spinX * dt;
    this.#body.rotation.z += blown.spinZ * dt;
    this.#shadow.visible = false;
    if (pull < 1) {
      character.flailT = 0.3;
      const share = pull * pull;
      position.x = lerp(blown.from.x, 0, share);
      position.z = lerp(blown.from.z, HATCH.z, share);
      position.y = (HATCH.y - WAIST_Y) * smoothStep(pull) + 0.5 * sineBump(pull);
      return;
    }
    character.mesh.renderOrder = SEEN_THROUGH_HATCH;
    this.#act = out % 2.4 < 1.6 ? 'wave' : 'tumble';
    position.set(0.35 * out, HATCH.y - WAIST_Y + 0.3 * out, HATCH.z);
    position.addScaledVector(blown.way, 2 * smoothStep(out / 0.4) + 7.5 * out);
    this.scale.setScalar(Math.max(0.45, 1 - 0.12 * out));
    if (s > BLOWN.gone) this.leave();
  }
}
