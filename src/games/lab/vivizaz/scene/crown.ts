/*
 * Builds the crown and moves it between three kinds of place: hovering in mid-air, worn on a
 * helmet, or shown at a given point. wait(), crown() and rise() start a flight through #go;
 * update() advances it and asks #aim for the target anew, so a flight follows a wearer who moves.
 * The target travels in the module's shared spot and upright, which #aim must fill before update()
 * reads them. spotlight() makes the cone of light for the waiting place.
 */
import {
  ConeGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Quaternion,
  SphereGeometry,
  type Texture,
  TorusGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach, lerp, sineBump, smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { merged } from '../../../scene/shapes';
import type { Astronaut } from './astronaut';
import { GOLD, RED } from './layout';

const POINTS = 5;
const CALM = 0.15;
/** How far it sits down over the round of a helmet. */
const SUNK = 0.05;
const WAITING = { y: 1.66, size: 1.5, spin: 0.9 };
const ON_PLAQUE_SIZE = 2.4;
/** The tip, behind the crown's left. */
const ANTENNA = [-0.12, 0.44, -0.12] as const;

type Place = { kind: 'waiting' } | { kind: 'worn'; by: Astronaut } | { kind: 'shown'; at: Vector3 };

const spot = new Vector3();
const upright = new Quaternion();
const spun = new Quaternion();
const UP = new Vector3(0, 1, 0);

/** A band whose upper edge runs up and down between the points. */
function band(): CylinderGeometry {
  const shape = new CylinderGeometry(0.225, 0.17, 0.22, 2 * POINTS, 1, true).translate(0, 0.11, 0);
  const corners = shape.getAttribute('position');
  for (const corner of range(0, corners.count - 1)) {
    // A ring has 2 * 5 + 1 = 11 corners, the last doubling the first. Columns 0 and 10 are both
    // even, so both stay up and the seam stays shut; the odd ones are pulled down and in.
    const between = (corner % (2 * POINTS + 1)) % 2 === 1;
    if (between && corners.getY(corner) > 0.1)
      corners.setXYZ(corner, 0.86 * corners.getX(corner), 0.1, 0.86 * corners.getZ(corner));
  }
  return shape;
}

/** The title itself: on the Champion's head, waiting in mid-air, or on its way. */
export class Crown extends Group {
  readonly halo = glow(GOLD, 0.9);
  readonly #beacon = glow(RED, 0.2);
  brightness = CALM;
  #place: Place = { kind: 'waiting' };
  readonly #gold: MeshStandardMaterial;

  readonly #from = new Vector3();
  #fromSize = 1;
  #way = { s: 1, lasts: 1, arc: 0 };
  #landed: (() => void) | null = null;
  #angle = 0;
  #extraSpin = 0;

  constructor(mirrored: Texture) {
    super();
    // Steps of 72 degrees land on the even corners that band() leaves standing, so the balls sit
    // on the points and the gems below them.
    const around = (radius: number, height: number, index: number, size: number) =>
      new SphereGeometry(size, 8, 6).translate(0, height, radius).rotateY((index * 2 * Math.PI) / POINTS);
    this.#gold = new MeshStandardMaterial({
      color: GOLD,
      metalness: 0.85,
      roughness: 0.25,
      envMap: mirrored,
      envMapIntensity: 1.4,
      emissive: GOLD,
      side: DoubleSide,
      flatShading: true,
    });
    const points = range(0, POINTS - 1);
    const balls = points.map((index) => around(0.225, 0.235, index, 0.026));
    const gems = points.map((index) => around(0.19, 0.05, index, 0.028));
    const ruby = new MeshStandardMaterial({ color: RED, emissive: RED, emissiveIntensity: 0.5, roughness: 0.2 });
    const hoop = new TorusGeometry(0.175, 0.018, 6, 30).rotateX(Math.PI / 2);
    const antenna = new CylinderGeometry(0.007, 0.01, 0.34, 6).translate(...ANTENNA).translate(0, -0.17, 0);
    this.halo.position.y = 0.1;
    this.#beacon.position.set(...ANTENNA);
    this.add(merged([band(), hoop, antenna, ...balls], this.#gold), merged(gems, ruby), this.halo, this.#beacon);
  }

  get waiting(): boolean {
    return this.#place.kind === 'waiting';
  }

  wait(): void {
    this.#go({ kind: 'waiting' }, 0, 0);
  }

  /** `seconds` of 0 puts it on at once. */
  crown(by: Astronaut, seconds = 0, landed: (() => void) | null = null): void {
    // Even with 0 seconds, landed runs in a later update(), not within this call.
    this.#go({ kind: 'worn', by }, seconds, 0.45, landed);
  }

  rise(at: Vector3, seconds: number): void {
    this.#go({ kind: 'shown', at }, seconds, 0.6);
  }

  /** One turn on the Champion's head. */
  twirl(): void {
    this.#extraSpin = 2 * Math.PI;
    this.flare(1.6);
  }

  flare(brightness: number): void {
    this.brightness = brightness;
  }

  /** After the astronauts have been posed. */
  update(t: number, dt: number): void {
    const place = this.#place;
    // A worn crown vanishes with its wearer, and the early return also holds up the flight and its
    // landed callback until he is visible. Cast.enthrone() may swap the winner for another
    // Astronaut and hide the old one, so the crown has to be given the one it returns.
    this.visible = place.kind !== 'worn' || place.by.visible;
    if (!this.visible) return;
    this.#way.s = Math.min(this.#way.lasts, this.#way.s + dt);
    const share = this.#way.lasts ? smoothStep(this.#way.s / this.#way.lasts) : 1;
    const flying = share < 1;
    const size = this.#aim(place, t);
    // spot is a world position but is stored as a local one, so the crown's parent must have no
    // offset, turn or scale of its own.
    this.position.copy(spot);
    if (flying) {
      this.position.lerpVectors(this.#from, spot, share).y += this.#way.arc * sineBump(share);
      this.#angle += 5 * dt;
    } else if (place.kind !== 'worn') this.#angle += WAITING.spin * dt;
    else this.#angle = 0;
    // A twirl lasts 1.1 seconds. What is left of it is subtracted from the angle, so it starts a
    // full turn behind, which looks the same, and runs out without a jump.
    const turn = Math.min(this.#extraSpin, (2 * Math.PI * dt) / 1.1);
    this.#extraSpin -= turn;
    this.quaternion.copy(upright).multiply(spun.setFromAxisAngle(UP, this.#angle - this.#extraSpin));
    this.scale.setScalar(lerp(this.#fromSize, size, share));
    this.brightness = approach(this.brightness, flying ? 0.9 : CALM, 1.2, dt);
    this.#gold.emissiveIntensity = 0.18 + 0.5 * this.brightness;
    this.#beacon.visible = t % 1 < 0.5;
    this.halo.material.opacity = Math.min(1, 0.15 + 0.5 * this.brightness);
    if (flying || !this.#landed) return;
    const landed = this.#landed;
    // Cleared first, so that the callback runs once and may itself start a flight with a new
    // callback.
    this.#landed = null;
    landed();
  }

  #go(place: Place, seconds: number, arc: number, landed: (() => void) | null = null): void {
    // Starting from the present position and size lets a new flight take over in the middle of
    // another. The earlier flight's landed callback is then dropped uncalled.
    this.#from.copy(this.position);
    this.#fromSize = this.scale.x;
    this.#place = place;
    this.#way = { s: 0, lasts: seconds, arc };
    this.#landed = landed;
  }

  /** Where it belongs now, and how large it is there. */
  #aim(place: Place, t: number): number {
    upright.identity();
    if (place.kind === 'worn') {
      place.by.crownMount.getWorldPosition(spot);
      place.by.crownMount.getWorldQuaternion(upright);
      spot.y -= SUNK;
      return place.by.scale.x;
    }
    if (place.kind === 'shown') {
      spot.copy(place.at);
      return ON_PLAQUE_SIZE;
    }
    spot.set(0, WAITING.y + 0.08 * Math.sin(1.6 * t), 0.05);
    return WAITING.size;
  }
}

/** The pool of light under the waiting crown. */
export function spotlight(): Mesh<ConeGeometry, MeshBasicMaterial> {
  // The cone stands on y = 0 with its tip at 3.6. Its z of 0.05 matches the waiting place in #aim,
  // so change both together.
  const cone = new ConeGeometry(0.8, 3.6, 32, 1, true).translate(0, 1.8, 0.05);
  const light = new MeshBasicMaterial({
    color: GOLD,
    transparent: true,
    opacity: 0.1,
    depthWrite: false,
    side: DoubleSide,
  });
  return new Mesh(cone, light);
}
