// Where darts landed and how they group, in mm from the bull: x right, y up.
import { type AngleFit, type AngleSample, faceAngle, fitAngles, teachesAngle } from '../../common/angle-fit';
import { type Point, pointAt } from '../../common/board';
import { mean } from '../../common/numbers';
import { hitOf, isOffScoring, type LoggedDart } from './log/log';
import { middleOf } from './target';

const CALIBRATION_DARTS = { least: 3, most: 200 };
const GROUP_DARTS = { least: 5, most: 30 };
const DEAD_ON_MM = 4;
/** The part of an offset's length from which an axis is worth naming. */
export const NAMED_SHARE = 0.38;

export interface BoardPoint extends Point {
  /** Measured by the board, not just the middle of the bed. */
  exact: boolean;
}

export interface Grouping {
  n: number;
  cx: number;
  cy: number;
  /** The root mean square distance from the centre: overall, side to side, and up and down. */
  sd: number;
  sdx: number;
  sdy: number;
}

export interface Offset {
  dx: number;
  dy: number;
}

/** The last `most` of the wanted darts, oldest first. Looks no further back than it must. */
function newest(darts: readonly LoggedDart[], most: number, wanted: (dart: LoggedDart) => boolean): LoggedDart[] {
  const found: LoggedDart[] = [];
  darts.findLast((dart) => wanted(dart) && found.push(dart) === most);
  return found.reverse();
}

export const isMeasured = ({ rho = 0 }: LoggedDart): boolean => rho > 0;

export function calibrate(darts: readonly LoggedDart[]): AngleFit | null {
  const teachers = newest(darts, CALIBRATION_DARTS.most, ({ s, rho = 0 }) => teachesAngle(s, rho));
  const samples = teachers.map(({ s, th = 0 }): AngleSample => [s, th]);
  return fitAngles(samples, CALIBRATION_DARTS.least);
}

/** Null for a dart that left no mark. */
export function pointOf(dart: LoggedDart, fit: AngleFit | null): BoardPoint | null {
  const { rho = 0, th = 0, ring } = dart;
  if (fit && rho > 0) return { ...pointAt(rho, faceAngle(fit, th)), exact: true };
  return isOffScoring(dart) ? null : { ...middleOf({ ...hitOf(dart), ring }), exact: false };
}

export function deviation(values: readonly number[]): number {
  const middle = mean(values);
  return Math.sqrt(mean(values.map((value) => (value - middle) ** 2)));
}

export function groupAround(points: readonly Point[]): Grouping {
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)];
  const [sdx, sdy] = [deviation(xs), deviation(ys)];
  return { n: points.length, cx: mean(xs), cy: mean(ys), sd: Math.hypot(sdx, sdy), sdx, sdy };
}

/** The group of the darts that have an exact point; null when they are too few. */
export function groupOf(darts: readonly LoggedDart[], fit: AngleFit | null): Grouping | null {
  const exact = darts.flatMap((dart) => pointOf(dart, fit) ?? []).filter((point) => point.exact);
  return exact.length < GROUP_DARTS.least ? null : groupAround(exact);
}

/** The group that the player is throwing now. */
export const grouping = (darts: readonly LoggedDart[], fit: AngleFit | null): Grouping | null =>
  groupOf(newest(darts, GROUP_DARTS.most, isMeasured), fit);

export const offsetFrom = (aim: Point, { cx, cy }: Grouping): Offset => ({ dx: cx - aim.x, dy: cy - aim.y });

export const lengthOf = ({ dx, dy }: Offset): number => Math.hypot(dx, dy);

export const isDeadOn = (offset: Offset): boolean => lengthOf(offset) < DEAD_ON_MM;

export const mm = (length: number): string => `${Math.round(length)} mm`;

/** `under` for a value below minus the limit, `over` for one above the limit, and null between them. */
export const beyond = <Word>(value: number, limit: number, under: Word, over: Word): Word | null =>
  value < -limit ? under : value > limit ? over : null;

/** "high-left", "low" or "dead on". */
export function whichWay(offset: Offset): string {
  if (isDeadOn(offset)) return 'dead on';
  const limit = NAMED_SHARE * lengthOf(offset);
  return [beyond(offset.dy, limit, 'low', 'high'), beyond(offset.dx, limit, 'left', 'right')].filter(Boolean).join('-');
}

/** "14 mm high-left" or "dead on". */
export const direction = (offset: Offset): string =>
  isDeadOn(offset) ? whichWay(offset) : `${mm(lengthOf(offset))} ${whichWay(offset)}`;
