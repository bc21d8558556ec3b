/*
 * Builds one side's large ship out of hull, gun, lamp, plank and, if a character can be rigged, a
 * captain. Parts are placed in the ship's own frame, with z flipped for seat 1. `fire`, `rest` and
 * `walkThePlank` mostly set state or queue steps for the captain, and `update` has to run every
 * frame to carry them out. The gun has a wanted bearing, `#yaw`, which `fire` snaps to and
 * `update` otherwise eases towards.
 */
import {
  BoxGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { approach, lerp, wrapAngle } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { Tint } from '../../../scene/materials';
import { Actor } from '../../../scene/rig/actor';
import { tryRigCharacter } from '../../../scene/rig/builder';
import { merged, shadowed } from '../../../scene/shapes';
import { SIDES } from '../look';
import type { Seat } from '../state';
import { ALONGSIDE, GALLEONS, yawOf } from './layout';
import { buildShip } from './shipwright';

const LENGTH = 3.1;
const CAPTAIN_SIZE = 0.52;
/** In the ship's own frame and the scene's units. */
const HELM = new Vector3(-1.36, 1.02, 0.14);
const GUN = new Vector3(0.62, 0.62, 0.12);
const PLANK = { foot: new Vector3(-1.0, 0.93, 0.34), end: new Vector3(-1.0, 0.93, 1.55) };
/**
 * Shared out below as 0.28 + 0.56 + 0.16 = 1, so both walks and the pause take 3.2 s before the
 * leap starts.
 */
const WALK_S = 3.2;
const ELEVATION = 0.62;

/**
 * Scratch vector shared by both ships: read it or copy it before the next use.
 */
const place = new Vector3();

/**
 * Two meshes, so that the barrel can tilt and recoil while the carriage stays put. The barrel is
 * modelled upright, its tube running from y = -0.11 to 0.51 with the mouth on top.
 */
function gun(): { carriage: Mesh; barrel: Mesh } {
  const iron = new MeshStandardMaterial({ vertexColors: true, roughness: 0.4, metalness: 0.35 });
  const tube = painted(new CylinderGeometry(0.075, 0.12, 0.62, 16).translate(0, 0.2, 0), '#3b414d', '#59616f');
  // The radius shrinks with the tube's taper, from about 0.097 at the lowest ring to 0.08 at the
  // mouth.
  const rings = [-0.06, 0.16, 0.5].map((y) =>
    painted(new TorusGeometry(0.095 - 0.03 * y, 0.022, 6, 16).rotateX(Math.PI / 2).translate(0, y, 0), '#f2c14e'),
  );
  const knob = painted(new SphereGeometry(0.05, 10, 8).translate(0, -0.15, 0), '#f2c14e');
  const wheels = [-1, 1].flatMap((way) =>
    [-0.13, 0.13].map((z) =>
      painted(
        new CylinderGeometry(0.07, 0.07, 0.05, 12).rotateZ(Math.PI / 2).translate(0.13 * way, -0.1, z),
        '#2c1a0f',
      ),
    ),
  );
  const bed = painted(new BoxGeometry(0.22, 0.12, 0.42).translate(0, -0.04, 0), '#8a5a30');
  return { carriage: merged([bed, ...wheels], iron), barrel: merged([tube, ...rings, knob], iron) };
}

/** A side's great ship beside the board: its gun fires every dart, and its captain stands at the helm. */
export class Galleon extends Group {
  /** Set while its side throws: the gun looks for a target. */
  active = false;
  /** Lies along the board's rim, in a narrow picture. */
  alongside = false;
  readonly #hull: Mesh;
  readonly #mount = new Group();
  readonly #barrel: Mesh;
  readonly #lamp = glow('#ffc56a', 1.1, 0.8);
  readonly #plank: Mesh;
  readonly #captain: Actor | undefined;
  /**
   * Keeps the two ships from rocking in step.
   */
  readonly #phase: number;
  #recoil = 0;
  #nearness = 0;
  #yaw: number;
  /**
   * Seconds the gun still holds its last aim; it sweeps again only once this is below zero.
   */
  #heldS = 0;

  constructor(
    readonly seat: Seat,
    picture: MeshStandardMaterial,
    pirate: Object3D | undefined,
  ) {
    super();
    this.#phase = 2.4 * seat;
    this.#lie();
    this.#hull = shadowed(new Mesh(buildShip('flagship', seat), picture));
    this.#hull.scale.setScalar(LENGTH);
    const { carriage, barrel } = gun();
    this.#barrel = barrel;
    this.#mount.add(carriage, barrel);
    this.#mount.scale.setScalar(1.15);
    this.#mount.position.copy(this.#mirrored(GUN));
    // Needs `#lie` and the mount's position done first, since the bearing is measured from both.
    // The gun starts out aimed at the world's origin.
    this.#yaw = this.#towards(place.set(0, 0, 0));
    this.#lamp.position.copy(this.#mirrored(new Vector3(-1.62, 1.12, 0)));
    const board = new BoxGeometry(0.24, 0.045, PLANK.end.z - PLANK.foot.z + 0.25);
    const wood = new MeshStandardMaterial({ color: '#c08a50', roughness: 0.8 });
    this.#plank = shadowed(new Mesh(board, wood));
    this.#plank.position.lerpVectors(this.#mirrored(PLANK.foot), this.#mirrored(PLANK.end), 0.5).y -= 0.03;
    const character = tryRigCharacter(pirate, 5);
    if (character) {
      new Tint(SIDES[seat].colour, 0.16).applyTo(character.mesh);
      character.ring.visible = false;
      this.#captain = new Actor(character, CAPTAIN_SIZE);
      this.add(this.#captain);
    }
    this.add(this.#hull, this.#mount, this.#lamp, this.#plank);
    this.rest();
  }

  rest(): void {
    this.#plank.visible = false;
    this.#recoil = this.#heldS = 0;
    if (!this.#captain) return;
    this.#captain.visible = true;
    this.#captain.stand(this.#mirrored(HELM)).act('idle');
    this.#faceShore();
    this.#captain.settle();
  }

  /** Turns the gun on a target and answers where the ball comes out. */
  fire(at: Vector3, out: Vector3): Vector3 {
    this.#yaw = this.#towards(at);
    this.#heldS = 0.8;
    this.#recoil = 1;
    // Snapped instead of eased, because the muzzle is read from the matrices right below and the
    // ball has to leave along the new bearing.
    this.#mount.rotation.y = this.#yaw;
    this.updateWorldMatrix(true, true);
    return out.set(0, 0.62, 0).applyMatrix4(this.#barrel.matrixWorld);
  }

  cheer(seconds = 1.6): void {
    if (this.#captain && !this.#captain.busy) this.#captain.character.cheerT = seconds;
  }

  sulk(): void {
    if (this.#captain && !this.#captain.busy) this.#captain.act('slump', 1.8);
  }

  celebrate(): void {
    if (this.#captain) this.#captain.character.party = true;
  }

  /** The beaten captain's last way. `splash` is told where he falls in. */
  walkThePlank(splash: (at: Vector3) => void): void {
    this.#plank.visible = true;
    const [foot, end] = [this.#mirrored(PLANK.foot), this.#mirrored(PLANK.end)];
    // The offset is not mirrored, so its sign is picked by hand: z goes from 1.55 to 2.05 for seat
    // 0, and from -1.55 to -2.05 for seat 1.
    const water = end.clone().add(place.set(0, -1.9, this.seat ? -0.5 : 0.5));
    // Without a captain the whole chain is skipped and `splash` is never called.
    this.#captain
      ?.stop()
      .act('slump')
      .walk(foot, { seconds: 0.28 * WALK_S })
      .walk(end, { seconds: 0.56 * WALK_S })
      .wait(0.16 * WALK_S)
      .leap(water, { seconds: 0.75, height: 0.5, spin: 2.4, flails: true })
      .call(() => {
        if (!this.#captain) return;
        this.#captain.visible = false;
        splash(this.#captain.getWorldPosition(new Vector3()));
      });
  }

  update(dt: number, t: number): void {
    const beat = t + this.#phase;
    // Eased before `#lie`, which reads it. `#lie` sets x, z and the turn about y; the rocking
    // below uses the other axes, so neither overwrites the other.
    this.#nearness = approach(this.#nearness, this.alongside ? 1 : 0, 2.6, dt);
    this.#lie();
    this.position.y = 0.05 * Math.sin(1.1 * beat);
    this.rotation.x = 0.035 * Math.sin(0.9 * beat);
    this.rotation.z = 0.03 * Math.sin(0.75 * beat + 1);
    this.#heldS -= dt;
    const sweep = this.active && this.#heldS < 0 ? 0.5 * Math.sin(0.9 * t) : 0;
    const { rotation } = this.#mount;
    // The wrapped difference turns the gun the short way round, and the exponential keeps the
    // speed independent of the frame rate: at 1/60 s it covers about 8% of the gap.
    rotation.y += wrapAngle(this.#yaw + sweep - rotation.y) * (1 - Math.exp(-5 * dt));
    this.#recoil = approach(this.#recoil, 0, 4.5, dt);
    // Tips the upright barrel forward until it points 0.62 radians above the horizontal; recoil
    // then pushes it back along z by up to 0.24.
    this.#barrel.rotation.x = Math.PI / 2 - ELEVATION;
    this.#barrel.position.set(0, 0.12, -0.24 * this.#recoil);
    this.#lamp.material.opacity = 0.6 + 0.12 * Math.sin(7 * beat) * Math.sin(3.1 * beat);
    this.#captain?.update(dt, t);
  }

  #lie(): void {
    const { x, z } = GALLEONS[this.seat];
    const near = this.#nearness;
    this.position.x = lerp(x, Math.sign(x) * ALONGSIDE.x, near);
    this.position.z = lerp(z, ALONGSIDE.z, near);
    this.rotation.y = yawOf(this.seat, lerp(0.18, ALONGSIDE.aside, near));
  }

  /** Both ships' far side is the same to whoever looks: blue lies the other way round. */
  #mirrored({ x, y, z }: Vector3): Vector3 {
    return new Vector3(x, y, this.seat ? -z : z);
  }

  /**
   * Bearing from the gun to a world point, in the ship's frame, where 0 is +z. Height is ignored,
   * and `at` is cloned because the conversion overwrites its vector.
   */
  #towards(at: Vector3): number {
    this.updateWorldMatrix(true, false);
    const local = this.worldToLocal(at.clone()).sub(this.#mount.position);
    return Math.atan2(local.x, local.z);
  }

  #faceShore(): void {
    const { position } = this.#captain ?? this;
    this.#captain?.face(position.x + 0.9, position.z + (this.seat ? -1.4 : 1.4));
  }
}
