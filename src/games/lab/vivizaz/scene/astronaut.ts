import {
  CylinderGeometry,
  DoubleSide,
  Group,
  type Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  type Texture,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { blobShadow } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import { hold, mountOn } from '../../../scene/rig/hands';
import { merged } from '../../../scene/shapes';
import { HATCH, RED } from './layout';
import { type Act, suited } from './poses';
import { dress } from './suits';

export interface Suit {
  color: string;
  /** Polished metal that mirrors this. */
  mirrored?: Texture;
}

const WAIST_Y = 0.9;
const WALK_SPEED = 1.6;
/** Blown out, he struggles, is pulled to the hatch, and drifts off into space. */
const BLOWN = { struggleS: 0.55, pullS: 1.15, driftS: 5, far: 38 };
/** Drawn before the hatch's mask, he is seen through the hole and nowhere else. */
const OUTSIDE = -7;

/** Somebody in a space suit. */
export class Astronaut extends Actor {
  /** On top of the helmet, on the chest and on the back. */
  readonly crownMount: Group;
  readonly chest: Group;
  readonly back: Group;
  readonly #dart = dart();
  readonly #shadow: Mesh = blobShadow(1, 1);
  #blown = false;

  constructor(model: Object3D, index: number, suit: Suit) {
    const character = buildRigCharacter(model, index);
    super(character, 1, suited);
    character.ring.visible = false;
    dress(character.mesh, suit.color, suit.mirrored);
    this.crownMount = this.#mount('Head', 0, character.table[0]?.[1] ?? 0, 0);
    this.chest = this.#mount('Spine', 0, 0.8, 0.25);
    this.back = this.#mount('Spine', 0, 0.86, -0.36);
    hold(character, 1, this.#dart);
    this.add(this.#shadow);
    this.visible = false;
  }

  /** On the deck, and not on his way out. */
  get upright(): boolean {
    return this.visible && !this.#blown;
  }

  /** Here and now, with nothing left of what he was doing. */
  put(x: number, z: number, yaw: number, act: Act = 'idle'): void {
    this.stand(new Vector3(x, 0, z), yaw).act(act);
    this.#blown = false;
    this.visible = this.#shadow.visible = true;
    this.character.mesh.renderOrder = 0;
    this.rotation.set(0, 0, 0);
  }

  /** Goes there, then faces this way. Answers how many seconds the way takes. */
  go(x: number, z: number, yaw: number, act: Act = 'idle', speed = WALK_SPEED): number {
    const goal = new Vector3(x, 0, z);
    const turn = () => {
      this.character.yawT = yaw;
      this.act(act);
    };
    this.stop().walk(goal, { speed }).call(turn);
    return this.position.distanceTo(goal) / speed;
  }

  cheer(seconds: number): void {
    this.character.cheerT = seconds;
  }

  hop(height: number, seconds: number): void {
    this.leap(this.position.clone(), { seconds, height, soft: true });
  }

  leave(): void {
    this.stop();
    this.visible = false;
  }

  /** Through the hatch and away, as seen from `eye`. */
  blowOut(eye: Vector3, onYell: () => void): void {
    const hole = new Vector3(0, HATCH.y, HATCH.z);
    const far = hole
      .clone()
      .sub(eye)
      .setLength(BLOWN.far)
      .add(hole)
      .add(new Vector3(1.6, 1.4, 0));
    for (const point of [hole, far]) point.y -= WAIST_Y;
    const axis = new Vector3(-0.9, 0.15, 0.4).normalize();
    const yell = () => {
      this.#shadow.visible = false;
      onYell();
    };
    const drift = () => {
      this.character.mesh.renderOrder = OUTSIDE;
      this.act('wave');
    };
    this.stop();
    this.#blown = true;
    this.character.flailT = BLOWN.struggleS;
    this.wait(BLOWN.struggleS)
      .call(yell)
      .leap(hole, { seconds: BLOWN.pullS, height: 0.5, spin: 3.4, axis, flails: true, soft: true })
      .call(drift)
      .leap(far, { seconds: BLOWN.driftS, height: 0, spin: 11, axis })
      .call(() => this.leave());
  }

  override update(dt: number, t: number): void {
    if (!this.visible) return;
    const { character, position } = this;
    this.#dart.visible = character.act === 'aim' && !character.moving && character.cheerT <= 0;
    super.update(dt, t);
    this.#shadow.scale.setScalar(0.95 * clamp(1 - position.y / 2, 0.3, 1));
    this.#shadow.position.y = -position.y;
  }

  #mount(bone: string, x: number, y: number, z: number): Group {
    const { character } = this;
    const place = new Group();
    const mount = mountOn(character, bone).add(place);
    character.root.updateWorldMatrix(true, true);
    place.position.copy(mount.worldToLocal(character.root.localToWorld(new Vector3(x, y, z))));
    return place;
  }
}

/** Its point is towards −y, as a hand holds things. */
function dart(): Group {
  const steel = new MeshStandardMaterial({ color: '#cfd8ea', roughness: 0.4 });
  const flights = new MeshStandardMaterial({ color: RED, emissive: RED, emissiveIntensity: 0.4, side: DoubleSide });
  const fin = (turn: number) => new PlaneGeometry(0.09, 0.09).translate(0, 0.17, 0).rotateY(turn);
  const barrel = new CylinderGeometry(0.016, 0.004, 0.3, 8);
  const whole = new Group().add(merged([barrel], steel), merged([fin(0), fin(Math.PI / 2)], flights));
  // Across the fist, so that it points ahead when the forearm is up.
  whole.rotation.x = -Math.PI / 2;
  return whole;
}
