import { type Euler, Vector3 } from 'three';
import type { SceneClock } from './timers';

/** Whatever has a place and a turn: an object, or a piece of a pool. */
export interface Flyer {
  readonly position: Vector3;
  readonly rotation: Euler;
}

export interface Flight {
  /** Read every frame, so it may move. */
  to: Vector3;
  seconds: number;
  /** How far the arc rises over the straight way. */
  height?: number;
  delayS?: number;
  /** Radians about each axis, all told. */
  spin?: Vector3;
  /** Points the flyer's +z along its way. */
  nosed?: boolean;
  ease?: (share: number) => number;
  /** Every frame, for a trail. */
  passes?: (at: Vector3, share: number) => void;
  lands?: () => void;
  /** `clock.clear(tag)` drops it in mid-air. */
  tag?: string;
}

const before = new Vector3();

/** The point a share of the way along an arc. */
export function alongArc(out: Vector3, from: Vector3, to: Vector3, height: number, share: number): Vector3 {
  out.lerpVectors(from, to, share).y += 4 * height * share * (1 - share);
  return out;
}

/** Sends something from where it is to a target. Any number may fly at once. */
export function fly(clock: SceneClock, flyer: Flyer, flight: Flight): void {
  const { to, seconds, height = 0, spin, nosed, ease, passes, lands, delayS, tag } = flight;
  const { position, rotation } = flyer;
  let from: Vector3 | undefined;
  const turned = new Vector3();
  clock.tween({
    seconds,
    delayS,
    tag,
    end: lands,
    step(time) {
      const share = ease ? ease(time) : time;
      if (!from) {
        from = position.clone();
        turned.set(rotation.x, rotation.y, rotation.z);
      }
      before.copy(position);
      alongArc(position, from, to, height, share);
      if (spin) rotation.set(turned.x + spin.x * share, turned.y + spin.y * share, turned.z + spin.z * share);
      else if (nosed && time < 1) faceWay(rotation, before.subVectors(position, before));
      passes?.(position, share);
    },
  });
}

function faceWay(rotation: Euler, way: Vector3): void {
  if (way.lengthSq() < 1e-9) return;
  rotation.set(-Math.atan2(way.y, Math.hypot(way.x, way.z)), Math.atan2(way.x, way.z), 0, 'YXZ');
}
