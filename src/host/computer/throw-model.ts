// Where the computer's darts go: a point to aim at, a scatter around it, and the real board's beds.
import { angleOf, BOARD_ORDER, hitAt, type Point, pointAt, REGULATION_MM } from '../../common/board';
import { oneOf } from '../../common/fields';
import { rounded } from '../../common/numbers';
import type { Random } from '../../common/random';
import type { Hit, ThrownDart } from '../../contract/dart';
import type { CpuLevel } from '../../contract/launch';
import { dartPause, PAUSE } from './pace';

/** One standard deviation on each axis, in mm. */
const SCATTER: Record<CpuLevel, number> = { easy: 72, medium: 25, hard: 15, pro: 9.7 };
const LEVELS = Object.keys(SCATTER) as CpuLevel[];

const TREBLE_AIM_MM = 103;
const DOUBLE_AIM_MM = 166;
/** A little outside the middle of the inner single, where the bed is wider. */
const SINGLE_AIM_MM = 69.45;

export function aimPoint(aim?: Partial<Hit> | null): Point {
  if (!aim?.segment || !BOARD_ORDER.includes(aim.segment)) return { x: 0, y: 0 };
  const radius = aim.multiplier === 3 ? TREBLE_AIM_MM : aim.multiplier === 2 ? DOUBLE_AIM_MM : SINGLE_AIM_MM;
  return pointAt(radius, angleOf(aim.segment));
}

/** Both wires of a treble or a double belong to it. */
function score(x: number, y: number): Hit {
  const { segment, multiplier } = hitAt({ x, y });
  const radius = Math.hypot(x, y);
  if (radius === REGULATION_MM.innerSingle) return { segment, multiplier: 3 };
  return { segment, multiplier: radius === REGULATION_MM.outerSingle ? 2 : multiplier };
}

/** Box-Muller. Seeded callers rely on how many numbers this draws, and in which order. */
function normal(random: Random): number {
  const aboveZero = (): number => random() || aboveZero();
  const [u, v] = [aboveZero(), aboveZero()];
  return Math.sqrt(-2 * Math.log(u)) * Math.cos(2 * Math.PI * v);
}

function throwSigma(aim: Partial<Hit> | null | undefined, sigma: number, random: Random = Math.random): ThrownDart {
  const target = aimPoint(aim);
  const x = target.x + normal(random) * sigma;
  const y = target.y + normal(random) * sigma;
  return { ...score(x, y), x: rounded(x, 1), y: rounded(y, 1) };
}

/** Anything that is not a level's name throws as medium. */
export function throwAt(aim: Partial<Hit> | null | undefined, level: unknown): ThrownDart {
  return throwSigma(aim, SCATTER[oneOf(level, LEVELS) ?? 'medium']);
}

/** Published for the career, which throws through `throwSigma` and adds its own `throwCareer`. */
export const PlixCPU = { LEVELS, SCATTER, PAUSE, aimPoint, score, throwAt, throwSigma, dartPause };
