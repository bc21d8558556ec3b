import {
  ConeGeometry,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  Mesh,
  MeshStandardMaterial,
  Object3D,
  SphereGeometry,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { lerp, smoothStep, wrapAngle } from '../../../scene/easing';
import { HEAP, TAIL } from './layout';

const RINGS = 84;
const SPIKES = 20;
/** Down from the heap. */
const SLIDE = 1.9;
const GREEN = '#79b838';
const { abs, sin, cos, min, max } = Math;

const one = new Object3D();
const before = new Vector3();
const after = new Vector3();
const at = new Vector3();

/** It slides off the heap on the right, curls round it and lays its tip across the plank that creaks. */
export class Tail extends Group {
  readonly tip = new Vector3();
  /** 1 as it flops down; it flicks while it calms. */
  twitch = 0;
  readonly #body: InstancedMesh;
  readonly #spikes: InstancedMesh;
  readonly #end: Mesh;
  #swing = 0;
  #swingT = 0;
  #reach = 0;
  #out = false;
  #flopped = true;

  constructor(private readonly onFlop: () => void) {
    super();
    const skin = new MeshStandardMaterial({ color: GREEN, roughness: 0.7 });
    const horn = new MeshStandardMaterial({ color: '#f6ecc4', flatShading: true });
    this.#body = new InstancedMesh(new SphereGeometry(1, 14, 10), skin, RINGS);
    this.#spikes = new InstancedMesh(new ConeGeometry(0.5, 1, 4), horn, SPIKES);
    this.#end = new Mesh(new ConeGeometry(0.42, 0.8, 4).rotateX(Math.PI / 2), skin);
    this.#end.scale.y = 0.45;
    for (const mesh of [this.#body, this.#spikes]) {
      mesh.instanceMatrix.setUsage(DynamicDrawUsage);
      mesh.frustumCulled = false;
      mesh.castShadow = true;
    }
    this.add(this.#body, this.#spikes, this.#end);
  }

  /** Over to this angle of the board; null draws it in. `anew` lets it flop down again. */
  swingTo(angle: number | null, anew: boolean): void {
    this.#out = angle !== null;
    if (angle !== null) this.#swingT = wrapAngle(angle - TAIL.rootAngle);
    if (anew) this.#flopped = false;
  }

  settle(): void {
    this.#swing = this.#swingT;
    this.#reach = this.#out ? 1 : 0;
    this.#flopped = true;
    this.twitch = 0;
  }

  update(t: number, dt: number, wake: number): void {
    const away = this.#swingT - this.#swing;
    const settled = abs(away) < 0.12;
    this.#swing += away * min(1, 4.5 * dt);
    const lies = this.#out && settled;
    this.#reach = lerp(this.#reach, lies ? 1 : 0, min(1, (lies ? 7 : 9) * dt));
    if (lies && !this.#flopped && this.#reach > 0.8) {
      this.#flopped = true;
      this.twitch = 1;
      this.onFlop();
    }
    this.twitch = max(0, this.twitch - 0.8 * dt);
    this.#lay(t, wake);
  }

  #lay(t: number, wake: number): void {
    const wag = max(this.twitch, max(0, sin(0.9 * t + 1)) ** 12) * (1 + 0.6 * wake);
    const length = SLIDE + abs(this.#swing) * TAIL.radius + (TAIL.reach - TAIL.radius) * this.#reach;
    let spike = 0;
    for (let ring = 0; ring < RINGS; ring++) {
      const along = ring / (RINGS - 1);
      const here = along * length;
      this.#pointAt(before, max(0, here - 0.3), wake);
      this.#pointAt(after, min(length, here + 0.3), wake);
      this.#pointAt(at, here, wake).add(before).add(after).divideScalar(3);
      const yaw = Math.atan2(after.x - before.x, after.z - before.z);
      const thick = lerp(0.58, 0.17, along ** 0.8);
      const loose = clamp((along - 0.72) / 0.28, 0, 1) ** 2;
      const sway = 0.2 * wag * loose * sin(11 * t - 9 * along);
      at.x += sway * cos(yaw);
      at.z -= sway * sin(yaw);
      at.y += 0.86 * thick + 0.5 * loose * (1 - this.#reach) + 0.16 * wag * loose * abs(sin(11 * t));
      if (along > 0.3) at.y += 0.1;
      one.rotation.set(0, yaw, 0);
      one.position.copy(at);
      one.scale.set(thick, 0.9 * thick, thick);
      one.updateMatrix();
      this.#body.setMatrixAt(ring, one.matrix);
      if (ring % 4 === 2 && along < 0.94 && spike < SPIKES) {
        one.position.y += 0.95 * thick;
        one.scale.set(0.55 * thick, thick, 1.1 * thick);
        one.updateMatrix();
        this.#spikes.setMatrixAt(spike++, one.matrix);
      }
      if (ring < RINGS - 1) continue;
      this.tip.copy(at);
      this.#end.position.set(at.x + 0.34 * sin(yaw), at.y + 0.05, at.z + 0.34 * cos(yaw));
      this.#end.rotation.y = yaw;
    }
    this.#spikes.count = spike;
    this.#body.instanceMatrix.needsUpdate = this.#spikes.instanceMatrix.needsUpdate = true;
  }

  #pointAt(out: Vector3, distance: number, wake: number): Vector3 {
    const round = abs(this.#swing) * TAIL.radius;
    if (distance < SLIDE) {
      const share = distance / SLIDE;
      const down = smoothStep(share);
      const up = smoothStep(wake);
      const radius = lerp(lerp(1.25, 0.7, up), TAIL.radius, down);
      return out.set(radius, lerp(0.95 * HEAP.height, 0, down), lerp(0.5, 0.25, up) * (1 - share));
    }
    const turned = min(distance - SLIDE, round) / TAIL.radius;
    const angle = TAIL.rootAngle + Math.sign(this.#swing) * turned;
    const radius = TAIL.radius + max(0, distance - SLIDE - round);
    return out.set(radius * sin(angle), 0, -radius * cos(angle));
  }
}
