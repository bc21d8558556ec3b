import { type AngleFit, type AngleSample, faceAngle, fitAngles, teachesAngle } from '../../common/angle-fit';
import { BULL, sameHit, shotLabel } from '../../common/dart';
import { listOf } from '../../common/fields';
import { isFiniteNumber } from '../../common/guard';
import { appended } from '../../common/lists';
import { storage } from '../../common/storage';
import type { BoardPosition, Dart } from '../../contract/dart';
import { plixLog } from '../../service/activity-log';
import { askGame, gameTurn } from '../frame';
import { onlRemote } from '../online';
import { gameReset } from '../session';
import { toast } from '../toast';
import { candidates, choose, singleRing } from './enlarge';
import { levelFor } from './levels';

const SAMPLES_KEY = 'plix-board-cal';
const MOST_SAMPLES = 120;
const LEAST_SAMPLES = 4;

const isSample = (value: unknown): value is AngleSample =>
  Array.isArray(value) && value.length === 2 && value.every(isFiniteNumber);

let samples = listOf(storage.getJson(SAMPLES_KEY)).filter(isSample);

const helped = new Map<number, number>();
const theirLevels = new Map<number, number>();
gameReset.on(() => {
  helped.clear();
  theirLevels.clear();
});

/** In an online match the other device re-scores its own players' darts, and says so with each. */
export function noteTheirAssist(seat: number, level: number): void {
  countHelped(seat);
  theirLevels.set(seat, level);
}

const countHelped = (seat: number): void => void helped.set(seat, (helped.get(seat) ?? 0) + 1);

/** How many darts of a seat, counted from 0, Rovevur has changed in this game, and at which level. */
export const assistOf = (seat: number): { level: number; darts: number } => ({
  level: onlRemote(seat) ? (theirLevels.get(seat) ?? 0) : levelFor(seat),
  darts: helped.get(seat) ?? 0,
});

function learnAngle(segment: number, { rho, theta }: BoardPosition): void {
  if (!teachesAngle(segment, rho)) return;
  samples = appended(samples, [segment, theta] as const, MOST_SAMPLES);
  storage.setJson(SAMPLES_KEY, samples);
}

/** How the board's angles run, as far as its darts have told. */
export const boardAngles = (tiedSign?: AngleFit['sign']): AngleFit | null =>
  fitAngles(samples, LEAST_SAMPLES, tiedSign);

/** A board dart as it scores for whoever is throwing: unchanged for a player without a level. */
export function assistDart(dart: Dart): Dart {
  const { pos } = dart;
  if (!pos || pos.rho < 0 || dart.bounce) return dart;
  learnAngle(dart.segment, pos);
  const { seat = 0, aim } = gameTurn() ?? {};
  const level = levelFor(seat);
  if (!level) return dart;

  const fit = boardAngles();
  const landing = { reading: dart, rho: pos.rho, angle: fit && faceAngle(fit, pos.theta) };
  const options = candidates(landing, level / 100, aim?.segment);
  const best = options[askGame((game) => game.plixBest?.(options, seat)) ?? -1] ?? choose(options, aim);
  if (!best || sameHit(best, dart)) return dart;

  const [was, now] = [shotLabel(dart), shotLabel(best)];
  countHelped(seat);
  plixLog('assist', { seat, level, was, now, mm: Math.round(pos.rho) });
  toast(`Bumper ${level}%: ${was} → ${now}`);
  const { ring: _, ...rest } = dart;
  const single = best.multiplier === 1 && best.segment !== BULL;
  return { ...rest, ...best, ...(single && { ring: singleRing(pos.rho) }), assist: { level, was } };
}
