/*
 * Draws a tail as a chain of overlapping balls with spikes and a pointed end, and moves it by
 * writing their instance matrices directly. Its pose comes from three numbers: the swing round the
 * heap, the reach outwards and the waking. `swingTo` sets the goals, `update` eases towards them
 * and reports the flop, and then `#lay` writes the matrices. `#lay` has `#curl` work out the
 * resting curve from `#pointAt`, but only when the pose has changed, and adds the wagging on top.
 * `tip` is refreshed at the end of each lay.
 */
import {
  ConeGeometry,
  DynamicDrawUsage,
  Group,
  InstancedMesh,
  Mesh,
  MeshStandardMaterial,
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
/** The first ring that wags. */
const LOOSE = Math.ceil(0.72 * (RINGS - 1));
/**
 * Compared with the sum of the changes in swing, reach and waking since the curve was last worked
 * out.
 */
const STILL = 0.001;
/** Each spike grows out of a ring: across, up and along, and where it stands. */
const SPIKE = [0.55, 0.55, 0.55, 0, 1.1, 1.1, 1.1, 0, 1.1, 1.1, 1.1, 0, 1, 1, 1, 1];
const { abs, sin, cos, min, max } = Math;

/** How freely it wags there. */
const loosenessAt = (along: number): number => clamp((along - 0.72) / 0.28, 0, 1) ** 2;
const thickness = (along: number): number => lerp(0.64, 0.19, along ** 0.8);
const alongIt = (value: (along: number) => number) =>
  Float32Array.from({ length: RINGS }, (_, ring) => value(ring / (RINGS - 1)));
const THICK = alongIt(thickness);
const WAGS = alongIt(loosenessAt);

/**
 * Shared scratch. `#curl` is done with `at` before `#lay` uses it for the end piece.
 */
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
  /** How it lies when nothing wags it: each ring's place, and the sine and cosine of its way. */
  readonly #curve = new Float32Array(5 * RINGS);
  /** The swing, the reach and the waking that it was last laid for. */
  readonly #laid = new Vector3(Number.NaN);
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
      // The matrices change from frame to frame, and culling by bounds worked out for an older
      // pose could make the tail vanish while in view.
      mesh.frustumCulled = false;
      mesh.castShadow = true;
    }
    this.add(this.#body, this.#spikes, this.#end);
  }

  /** Over to this angle of the board; null draws it in. `anew` lets it flop down again. */
  swingTo(angle: number | null, anew: boolean): void {
    this.#out = angle !== null;
    // The goal is kept relative to the root. With null the old goal stays, so the tail draws in
    // where it is heading.
    if (angle !== null) this.#swingT = wrapAngle(angle - TAIL.rootAngle);
    if (anew) this.#flopped = false;
  }

  /**
   * Jumps to the goals without calling `onFlop`. The matrices follow at the next `update`.
   */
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
    // Reaches out only once the swing is within 0.12 radians of its goal, and draws in until then,
    // so a move goes in, round and out again.
    this.#reach = lerp(this.#reach, lies ? 1 : 0, min(1, (lies ? 7 : 9) * dt));
    // Fires once per `swingTo` with `anew`, as soon as the tail is mostly out; `#flopped` stops it
    // from firing each frame while it lies there.
    if (lies && !this.#flopped && this.#reach > 0.8) {
      this.#flopped = true;
      this.twitch = 1;
      this.onFlop();
    }
    this.twitch = max(0, this.twitch - 0.8 * dt);
    this.#lay(t, wake);
  }

  // Runs every frame, so it works on plain numbers and leaves alone what lies still.
  #lay(t: number, wake: number): void {
    const { x, y, z } = this.#laid;
    // Measured from the last curled pose and not the last frame, so slow drifts add up until they
    // count. The NaN that `#laid` starts with makes this false, so the first call has to curl.
    const lies = abs(this.#swing - x) + abs(this.#reach - y) + abs(wake - z) < STILL;
    if (!lies) this.#curl(wake);
    const curve = this.#curve;
    const body = this.#body.instanceMatrix.array;
    const spikes = this.#spikes.instanceMatrix.array;
    // The twelfth power leaves a brief wag about every 7 seconds and next to nothing between. A
    // twitch takes over where it is stronger, and waking adds up to 60% at 1.
    const wag = max(this.twitch, max(0, sin(0.9 * t + 1)) ** 12) * (1 + 0.6 * wake);
    const hop = 0.16 * wag * abs(sin(11 * t));
    // Rings before LOOSE (60) have a looseness of 0, so at rest their matrices are still right
    // from the last full pass.
    for (let ring = lies ? LOOSE : 0; ring < RINGS; ring++) {
      const from = 5 * ring;
      const cell = 16 * ring;
      const along = ring / (RINGS - 1);
      const loose = WAGS[ring] as number;
      const sway = 0.2 * wag * loose * sin(11 * t - 9 * along);
      const thick = THICK[ring] as number;
      const turn = curve[from + 3] as number;
      const ahead = curve[from + 4] as number;
      // A column-major matrix: a turn about the y axis, scaled by the thickness and slightly
      // flattened in height. The entries that are not written here stay 0.
      body[cell] = body[cell + 10] = ahead * thick;
      body[cell + 2] = -turn * thick;
      body[cell + 5] = 0.9 * thick;
      body[cell + 8] = turn * thick;
      // The sway runs at right angles to the ring's heading, hence `ahead` for x and minus `turn`
      // for z.
      body[cell + 12] = (curve[from] as number) + sway * ahead;
      body[cell + 13] = (curve[from + 1] as number) + hop * loose;
      body[cell + 14] = (curve[from + 2] as number) - sway * turn;
      body[cell + 15] = 1;
      // Rings 2, 6, 10 and so on up to 78 carry the 20 spikes. Ring 6 writes from index 16, the
      // second matrix.
      if (ring % 4 !== 2 || ring >= 4 * SPIKES) continue;
      const spike = 4 * (ring - 2);
      for (let part = 0; part < 16; part++) {
        spikes[spike + part] = (body[cell + part] as number) * (SPIKE[part] as number);
      }
      spikes[spike + 13] = (spikes[spike + 13] as number) + 0.95 * thick;
    }
    // Without this flag three.js would not upload the changed arrays.
    this.#body.instanceMatrix.needsUpdate = this.#spikes.instanceMatrix.needsUpdate = true;
    const [turn = 0, ahead = 0] = curve.subarray(-2);
    // The place part of the last ring's matrix, at index 1340, so `tip` includes the wag.
    this.tip.fromArray(body, 16 * RINGS - 4);
    this.#end.position.copy(this.tip).add(at.set(0.34 * turn, 0.05, 0.34 * ahead));
    this.#end.rotation.y = Math.atan2(turn, ahead);
  }

  #curl(wake: number): void {
    this.#laid.set(this.#swing, this.#reach, wake);
    // The slide, the arc round the heap and the stretch outwards. Drawn in, the tip stops at
    // TAIL.radius from the centre; at full reach it gets to TAIL.reach.
    const length = SLIDE + abs(this.#swing) * TAIL.radius + (TAIL.reach - TAIL.radius) * this.#reach;
    for (let ring = 0; ring < RINGS; ring++) {
      const along = ring / (RINGS - 1);
      const here = along * length;
      this.#pointAt(before, max(0, here - 0.3), wake);
      this.#pointAt(after, min(length, here + 0.3), wake);
      // Averaging with the points 0.3 before and after rounds off the corners where slide, arc and
      // stretch meet.
      this.#pointAt(at, here, wake).add(before).add(after).divideScalar(3);
      const yaw = Math.atan2(after.x - before.x, after.z - before.z);
      const loose = loosenessAt(along);
      // Lifts each centre by about the ring's half height, so that it lies on the ground. The
      // loose end hovers up to 0.5 higher while drawn in.
      at.y += 0.86 * thickness(along) + 0.5 * loose * (1 - this.#reach) + (along > 0.3 ? 0.1 : 0);
      this.#curve.set([at.x, at.y, at.z, sin(yaw), cos(yaw)], 5 * ring);
    }
  }

  /**
   * Gives the centre line at a distance from the root: down the heap first, then round it, then
   * straight outwards. The slide ends at x = TAIL.radius and z = 0, so it meets the arc without a
   * gap only while TAIL.rootAngle is a quarter turn.
   */
  #pointAt(out: Vector3, distance: number, wake: number): Vector3 {
    const round = abs(this.#swing) * TAIL.radius;
    if (distance < SLIDE) {
      const share = distance / SLIDE;
      const down = smoothStep(share);
      const up = smoothStep(wake);
      const radius = lerp(lerp(1.25, 0.7, up), TAIL.radius, down);
      return out.set(radius, lerp(0.95 * HEAP.height, 0, down), lerp(0.5, 0.25, up) * (1 - share));
    }
    // Stops at the full swing; whatever distance is left over goes into the radius below.
    const turned = min(distance - SLIDE, round) / TAIL.radius;
    const angle = TAIL.rootAngle + Math.sign(this.#swing) * turned;
    const radius = TAIL.radius + max(0, distance - SLIDE - round);
    return out.set(radius * sin(angle), 0, -radius * cos(angle));
  }
}
