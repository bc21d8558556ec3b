// Where the diagram draws the device.
import { ANGLE, type Live } from './live';

const STIFFNESS = 11;

interface Sprung {
  value: number;
  speed: number;
}

/** A critically damped spring, solved exactly: a slow device's long frames can't make it swing. */
function sprung({ value, speed }: Sprung, target: number, seconds: number): Sprung {
  const off = value - target;
  const drive = speed + STIFFNESS * off;
  const fade = Math.exp(-STIFFNESS * seconds);
  return { value: target + (off + drive * seconds) * fade, speed: (speed - STIFFNESS * drive * seconds) * fade };
}

export interface Pose {
  /** Degrees to the player's left of the board, the 11 side. */
  angle: Sprung;
  /** 1 is the best place's. */
  distance: Sprung;
  heightCm: Sprung;
  /** When the device came into the best spot. */
  enteredMs: number | null;
}

const at = (value: number): Sprung => ({ value, speed: 0 });
export const FIRST_POSE: Pose = { angle: at(45), distance: at(1), heightCm: at(0), enteredMs: null };

export const inBestSpot = (angle: number): boolean => angle >= ANGLE.from && angle <= ANGLE.to;

export function moved(pose: Pose, { shown, reading }: Live, ms: number, sinceMs: number, jumps: boolean): Pose {
  if (!shown) return pose;
  const to = (from: Sprung, target: number) => (jumps ? at(target) : sprung(from, target, sinceMs / 1000));
  const angle = to(pose.angle, reading?.angleSide === 'right' ? -shown.angleDeg : shown.angleDeg);
  const enters = inBestSpot(angle.value) && !inBestSpot(pose.angle.value);
  return {
    angle,
    distance: to(pose.distance, 1.62 - 0.0065 * shown.frame),
    heightCm: to(pose.heightCm, shown.heightOffCm),
    enteredMs: enters && !jumps ? ms : pose.enteredMs,
  };
}

/** What is drawn, in steps coarse enough to spare most frames a new drawing. */
export interface Drawn {
  angle: number;
  distance: number;
  heightCm: number;
  /** The best spot's opacity. */
  zone: number;
  /** A device that shows the way, by its angle. */
  ghost: number;
  ghostOpacity: number;
}

const inSteps = (value: number, steps: number): number => Math.round(value * steps) / steps;

const ZONE = 0.14;
const SWELL_MS = 600;
const GLIDE = { everyMs: 2200, share: 0.65, to: 42, times: 3 };

/** From straight on to the best spot, three times. */
function ghostAt(sinceMs: number): Pick<Drawn, 'ghost' | 'ghostOpacity'> {
  if (sinceMs >= GLIDE.everyMs * GLIDE.times) return { ghost: 0, ghostOpacity: 1 };
  const share = (sinceMs % GLIDE.everyMs) / GLIDE.everyMs;
  const p = Math.min(1, share / GLIDE.share);
  const eased = p < 0.5 ? 2 * p * p : 1 - (2 - 2 * p) ** 2 / 2;
  const fade = Math.max(0, (share - GLIDE.share) / (1 - GLIDE.share));
  return { ghost: inSteps(GLIDE.to * eased, 2), ghostOpacity: inSteps(1 - fade, 20) };
}

export function drawnPose(
  { angle, distance, heightCm, enteredMs }: Pose,
  ms: number,
  openedMs: number,
  rests: boolean,
): Drawn {
  const swell = enteredMs === null ? 0 : Math.min(1, (ms - enteredMs) / SWELL_MS);
  return {
    angle: inSteps(angle.value, 4),
    distance: inSteps(distance.value, 100),
    heightCm: inSteps(heightCm.value, 2),
    zone: inSteps(ZONE + 0.16 * Math.sin(Math.PI * swell), 100),
    ...(rests ? { ghost: 0, ghostOpacity: 1 } : ghostAt(ms - openedMs)),
  };
}

/** Before the board is found: the best place itself. */
export const BEST_POSE = { angle: 45, distance: 1, heightCm: 0, zone: ZONE };
