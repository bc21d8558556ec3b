import { type AngleSample, faceAngle, fitAngles, teachesAngle } from '../../../common/angle-fit';
import { angleOf, BED_RADIANS, type Point, pointAt, REGULATION_MM } from '../../../common/board';
import { appended } from '../../../common/lists';
import { clamp } from '../../../common/numbers';
import type { Random } from '../../../common/random';
import type { PageDart } from '../frame/types';

const SAMPLES = { least: 4, most: 60 };
const { outerBull, innerSingle, treble, outerSingle, double } = REGULATION_MM;
/** By multiplier. */
const BEDS = [
  [0, 0],
  [outerBull + 1, outerSingle - 1],
  [outerSingle, double],
  [innerSingle, treble],
] as const;
const WITHIN = BED_RADIANS / 3;

/** Finds where on the board a dart landed, to the millimetre if anybody has seen it. */
export class Landings {
  private samples: readonly AngleSample[] = [];

  constructor(private readonly random: Random) {}

  /** For a dart in a number. One that was helped into another bed lands in that one, as near as it may be. */
  of({ segment, multiplier, px, py, pos }: PageDart): Point {
    if (px !== undefined && py !== undefined) return { x: px, y: py };
    const { random } = this;
    const [from, to] = BEDS[multiplier as 1 | 2 | 3] ?? BEDS[1];
    const middle = angleOf(segment);
    if (pos && pos.rho > 0) {
      if (teachesAngle(segment, pos.rho)) this.learn([segment, pos.theta]);
      const fit = fitAngles(this.samples, SAMPLES.least);
      const off = fit ? faceAngle(fit, pos.theta) - middle : (2 * random() - 1) * WITHIN;
      const turned = clamp(Math.atan2(Math.sin(off), Math.cos(off)), -BED_RADIANS / 2, BED_RADIANS / 2);
      return pointAt(clamp(pos.rho, from, to), middle + turned);
    }
    const single = random() < 0.5 ? 25 + 70 * random() : 110 + 48 * random();
    const radius = multiplier === 1 ? single : from + (to - from) * random();
    return pointAt(radius, middle + (2 * random() - 1) * WITHIN);
  }

  private learn(sample: AngleSample): void {
    this.samples = appended(this.samples, sample, SAMPLES.most);
  }
}
