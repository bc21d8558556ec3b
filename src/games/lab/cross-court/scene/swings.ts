// How the racket is swung: poses with their times. They are a left-hander's, who plays on the right; the left half's
// player mirrors them.
import { Vector3 } from 'three';
import { lerp, smoothStep } from '../../../scene/easing';

type Way = readonly [x: number, y: number, z: number];

/** What the arms, the racket and the torso do at one moment. */
export class Stroke {
  readonly arm = new Vector3();
  /** Which way the racket's head points from the hand. */
  readonly racket = new Vector3();
  readonly offArm = new Vector3();

  constructor(
    arm: Way = [0, 0, 0],
    public elbow = 0,
    racket: Way = [0, 0, 0],
    public turn = 0,
    offArm: Way = [0, 0, 0],
    public offElbow = 0,
  ) {
    this.arm.set(...arm);
    this.racket.set(...racket);
    this.offArm.set(...offArm);
  }

  between(from: Stroke, to: Stroke, share: number): this {
    this.arm.lerpVectors(from.arm, to.arm, share);
    this.racket.lerpVectors(from.racket, to.racket, share);
    this.offArm.lerpVectors(from.offArm, to.offArm, share);
    this.elbow = lerp(from.elbow, to.elbow, share);
    this.offElbow = lerp(from.offElbow, to.offElbow, share);
    this.turn = lerp(from.turn, to.turn, share);
    return this;
  }
}

export const READY = new Stroke([0.3, -0.72, 0.62], 1, [-0.3, 0.8, 0.5], 0, [-0.42, -0.8, 0.42], 0.7);
/** A server who waits with the ball. */
export const HOLDING = new Stroke([0.25, -0.9, 0.3], 0.5, [0.1, -0.5, 0.86], 0, [-0.3, -0.62, 0.72], 0.75);

const CONTACT = {
  forehand: new Stroke([0.55, -0.22, 0.8], 0.1, [0.42, 0.66, 0.62], -0.1, [-0.6, -0.5, 0.3], 0.5),
  serve: new Stroke([0.18, 0.93, 0.32], 0.05, [0.05, 0.93, 0.36], -0.1, [-0.4, -0.3, 0.6], 0.5),
};

interface SwingPlan {
  contactS: number;
  contact: Stroke;
  endS: number;
  crouch: number;
  lean: number;
  keys: readonly (readonly [atS: number, stroke: Stroke])[];
}

export const SWINGS = {
  forehand: {
    contactS: 0.3,
    contact: CONTACT.forehand,
    endS: 0.98,
    crouch: 0.5,
    lean: 0.16,
    keys: [
      [0, READY],
      [0.15, new Stroke([0.6, -0.2, -0.78], 0.45, [0.3, 0.5, -0.81], 0.6, [-0.25, -0.1, 0.95], 0.2)],
      [0.3, CONTACT.forehand],
      [0.56, new Stroke([-0.35, 0.5, 0.8], 0.9, [-0.5, 0.74, 0.45], -0.6, [-0.5, -0.7, 0.2], 0.6)],
      [0.98, READY],
    ],
  },
  serve: {
    contactS: 0.72,
    contact: CONTACT.serve,
    endS: 1.4,
    crouch: 0.12,
    lean: 0,
    keys: [
      [0, HOLDING],
      [0.34, new Stroke([0.6, 0.35, -0.7], 1.5, [0.1, 0.9, -0.4], 0.45, [-0.2, 0.92, 0.35], 0.05)],
      [0.56, new Stroke([0.4, 0.6, -0.65], 2, [0.2, -0.75, -0.6], 0.35, [-0.2, 0.9, 0.38], 0.05)],
      [0.72, CONTACT.serve],
      [0.98, new Stroke([-0.45, -0.55, 0.7], 0.3, [-0.5, -0.75, 0.42], -0.5, [-0.35, -0.85, 0.2], 0.4)],
      [1.4, READY],
    ],
  },
} satisfies Record<string, SwingPlan>;

export type Swing = keyof typeof SWINGS;

/** The stroke so many seconds into a swing. It speeds up into the ball and slows down out of it. */
export function strokeAt(out: Stroke, swing: Swing, seconds: number): Stroke {
  const { keys, contactS }: SwingPlan = SWINGS[swing];
  let next = 1;
  while (next < keys.length - 1 && (keys[next]?.[0] ?? 0) <= seconds) next++;
  const [fromS, from] = keys[next - 1] ?? [0, READY];
  const [toS, to] = keys[next] ?? [0, READY];
  const share = Math.min(1, Math.max(0, (seconds - fromS) / (toS - fromS)));
  let eased = smoothStep(share);
  if (toS === contactS) eased = share * share;
  else if (fromS === contactS) eased = 1 - (1 - share) ** 2;
  return out.between(from, to, eased);
}
