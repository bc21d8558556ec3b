// An automatic board reports angles in a convention of its own. The darts it has scored give that convention away.
import { angleOf, BOARD_ORDER } from './board';
import { sum } from './numbers';

/** Nearer the centre an angle says too little. */
const LEAST_RHO_MM = 20;
/** Darts in one bed fit both directions equally well, give or take rounding. */
const TIE = 1e-9;

/** A scored dart: its number, and the board's own angle for it in radians. */
export type AngleSample = readonly [segment: number, theta: number];

export interface AngleFit {
  /** 1 when the board's angle runs anticlockwise, -1 when clockwise. */
  sign: 1 | -1;
  /** Where the board's zero lies, in radians clockwise from straight up. */
  offset: number;
  /** The mean of 1 − cos of the angle between each dart and the middle of its bed. */
  error: number;
}

export const teachesAngle = (segment: number, rho: number): boolean =>
  rho > LEAST_RHO_MM && BOARD_ORDER.includes(segment);

function fitWith(sign: AngleFit['sign'], samples: readonly AngleSample[]): AngleFit {
  const zeros = samples.map(([segment, theta]) => angleOf(segment) + sign * theta);
  const offset = Math.atan2(sum(zeros.map(Math.sin)), sum(zeros.map(Math.cos)));
  return { sign, offset, error: sum(zeros.map((zero) => 1 - Math.cos(zero - offset))) / samples.length };
}

/** Null with fewer than `least` samples. `sign` is taken where the darts fit both directions. */
export function fitAngles(samples: readonly AngleSample[], least: number, sign: AngleFit['sign'] = 1): AngleFit | null {
  if (samples.length < least) return null;
  const [usual, other] = [fitWith(sign, samples), fitWith(sign === 1 ? -1 : 1, samples)];
  return other.error < usual.error - TIE ? other : usual;
}

/** The board's own angle as radians clockwise from straight up, which `pointAt` and `segmentAt` take. */
export const faceAngle = ({ sign, offset }: AngleFit, theta: number): number => offset - sign * theta;
