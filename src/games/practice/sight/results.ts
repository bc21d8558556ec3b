// What the groups of a run say.
import type { AngleFit } from '../../../common/angle-fit';
import type { Point } from '../../../common/board';
import { recordOf, recordsOf } from '../../../common/fields';
import { isFiniteNumber } from '../../../common/guard';
import { countOf } from '../../../common/lists';
import { clamp, mean } from '../../../common/numbers';
import { beyond, groupAround, lengthOf, mm, type Offset, offsetFrom, pointOf } from '../geometry';
import { wholeMinutes } from '../log/figures';
import type { LoggedDart } from '../log/log';
import { aimPoint, hitsAim } from '../target';

const SCORE_COST = { off: 1.4, sd: 1.1 };
const STEADY_PULL_MM = 6;
/** Targets this far above or below the bull are the high and the low ones. */
const HIGH_TARGET_MM = 40;
const BUNCHED_MM = 8;
const DROPPED_MM = 10;
const SAME_PULL_MM = 0.5;
const AIM_OFF_MM = 5;
const SAME_FIX_MM = 3;
const SAME_MARK_MM = 4;

/** A group of darts thrown at a target. */
export interface Group extends Offset {
  key: string;
  darts: number;
  /** The aim point and the group's centre, and the mm between them. */
  ap: Point;
  c: Point;
  off: number;
  sd: number;
}

/** The darts thrown at a target. */
export interface Thrown {
  key: string;
  darts: readonly LoggedDart[];
}

/** What is known of them when they only show the bed they hit. */
export interface BedHits {
  key: string;
  hits: number;
  darts: number;
}

interface SightRun {
  at: number;
  score: number;
  pull: number;
  /** How far off each target's group sat, in whole mm. */
  targets: Record<string, number>;
}

export interface SightMap {
  rows: Group[];
  run: SightRun;
  previous: SightRun | null;
  /** The way that the groups miss on average, when it is enough to speak of. */
  steadyPull: Offset | null;
  heightFault: 'bunched' | 'dropped' | null;
  weakest: Group;
}

type Verdict = 'better' | 'worse' | 'same';

export function stOff(points: readonly Point[], key: string): Group {
  const ap = aimPoint(key) ?? { x: 0, y: 0 };
  const group = groupAround(points);
  const offset = offsetFrom(ap, group);
  return { key, darts: group.n, ap, c: { x: group.cx, y: group.cy }, ...offset, off: lengthOf(offset), sd: group.sd };
}

/** Null where a hit has no measured place, or nothing does. A miss that was tapped in says no more than that. */
export function measured(thrown: readonly Thrown[], fit: AngleFit | null): Group[] | null {
  const groups = thrown.flatMap(({ key, darts }) => {
    const points = darts.flatMap((dart) => pointOf(dart, fit) ?? []);
    return points.length > 0 && points.every(({ exact }) => exact) ? stOff(points, key) : [];
  });
  return groups.length === thrown.length ? groups : null;
}

export const bedHits = ({ key, darts }: Thrown): BedHits => ({
  key,
  hits: countOf(darts, hitsAim(key)),
  darts: darts.length,
});

const meanOf = (rows: readonly Group[], figure: 'dx' | 'dy' | 'off' | 'sd') => mean(rows.map((row) => row[figure]));

const stScore = (rows: readonly Group[]): number =>
  clamp(Math.round(100 - SCORE_COST.off * meanOf(rows, 'off') - SCORE_COST.sd * meanOf(rows, 'sd')), 0, 100);

function heightFaultOf(rows: readonly Group[]): SightMap['heightFault'] {
  const high = rows.filter(({ ap }) => ap.y > HIGH_TARGET_MM);
  const low = rows.filter(({ ap }) => ap.y < -HIGH_TARGET_MM);
  if (meanOf(high, 'dy') < -BUNCHED_MM && meanOf(low, 'dy') > BUNCHED_MM) return 'bunched';
  return meanOf(high, 'dy') < -DROPPED_MM ? 'dropped' : null;
}

/** Of a finished test, which has a row for every target. */
export function sightMap(rows: Group[], previous: SightRun | null, at: number): SightMap {
  const average = { dx: meanOf(rows, 'dx'), dy: meanOf(rows, 'dy') };
  const pull = lengthOf(average);
  const targets = Object.fromEntries(rows.map(({ key, off }) => [key, Math.round(off)]));
  return {
    rows,
    run: { at, score: stScore(rows), pull, targets },
    previous,
    steadyPull: pull > STEADY_PULL_MM ? average : null,
    heightFault: heightFaultOf(rows),
    weakest: rows.reduce((worst, row) => (row.off > worst.off ? row : worst)),
  };
}

export function readRuns(stored: unknown): SightRun[] {
  return recordsOf(stored).flatMap(({ at, score, pull, targets }) => {
    if (!isFiniteNumber(at) || !isFiniteNumber(score) || !isFiniteNumber(pull)) return [];
    const offs = Object.entries(recordOf(targets)).flatMap(([key, off]) => (isFiniteNumber(off) ? [[key, off]] : []));
    return { at, score, pull, targets: Object.fromEntries(offs) };
  });
}

export const isImproving = (run: SightRun, previous: SightRun): boolean => run.pull <= previous.pull + SAME_PULL_MM;

export function ageText(ms: number): string {
  const minutes = wholeMinutes(ms);
  if (minutes < 60) return `${minutes} min ago`;
  return minutes < 24 * 60 ? `${Math.round(minutes / 60)} hr ago` : `${Math.round(minutes / (24 * 60))} days ago`;
}

/** "aim 14 mm higher and left". */
export function aimOff({ dx, dy, off }: Group): string {
  const ways = [beyond(dy, AIM_OFF_MM, 'higher', 'lower'), beyond(dx, AIM_OFF_MM, 'right', 'left')];
  return `aim ${mm(off)} ${ways.filter(Boolean).join(' and ') || 'the same'}`;
}

const verdictOn = (change: number, margin: number): Verdict =>
  beyond<Verdict>(change, margin, 'better', 'worse') ?? 'same';

export const fixVerdict = (was: Group, now: Group): Verdict =>
  verdictOn(Math.round(now.off) - Math.round(was.off), SAME_FIX_MM);

/** Accuracy and tightness in one figure: the lower the better. */
const markOf = ({ off, sd }: Group): number => off + sd;

export const changeVerdict = (normal: Group, changed: Group): Verdict =>
  verdictOn(markOf(changed) - markOf(normal), SAME_MARK_MM);

export function changeDetail(normal: Group, changed: Group): string {
  const gain = (figure: 'sd' | 'off', worse: string, better: string) => {
    const gained = Math.round(normal[figure] - changed[figure]);
    return gained !== 0 && `${mm(Math.abs(gained))} ${gained > 0 ? better : worse}`;
  };
  const spread = gain('sd', 'looser', 'tighter') || 'the same';
  return `Group ${spread}, and ${gain('off', 'further', 'closer to the target') || 'the same distance'}.`;
}

type Trial = Group & { option: string };

export interface SetupResult {
  category: string;
  /** The best first. */
  ranked: Trial[];
  best: Trial;
  /** By how many mm the best beat the player's normal; null when it is their normal. */
  gain: number | null;
}

/** Takes a group for each option, the player's normal first. */
export function setupResult(category: string, options: readonly string[], groups: readonly Group[]): SetupResult {
  const trials = groups.map((group, index) => ({ ...group, option: options[index] ?? '' }));
  const best = trials.reduce((leader, trial) => (markOf(trial) < markOf(leader) ? trial : leader));
  const [normal = best] = trials;
  const ranked = [...trials].sort((a, b) => markOf(a) - markOf(b));
  return { category, ranked, best, gain: best === normal ? null : markOf(normal) - markOf(best) };
}

export function setupQuestion({ category, best, ranked }: SetupResult): string {
  const options = ranked.map(({ option, sd, off }) => `${option} (${Math.round(sd)}, ${Math.round(off)})`);
  return `I tested my ${category.toLowerCase()} on ${best.key}. Each option with (group mm, off mm): ${options.join('; ')}. Which should I use and why, and one tip to tighten it further?`;
}
