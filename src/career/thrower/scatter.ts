// How a career opponent throws: a three-dart average and a few traits as a scatter around the aim.
import { at } from '../../common/lists';
import type { Random } from '../../common/random';
import type { ThrownDart } from '../../contract/dart';
import type { ThrowModel } from '../../contract/hooks';
import type { Aim, BotProfile, MatchContext, Traits } from '../../contract/launch';
import { PlixCPU } from '../../host/computer/throw-model';

export type Context = Partial<MatchContext>;

/** A neutral player's scatter in mm, and the average that it throws in calm legs. Measured over 2,000 legs each. */
const SIGMA_TABLE: readonly (readonly [sigma: number, average: number])[] = `
  4 119.1, 4.5 116.8, 5 112, 5.5 107.7, 6 102.1, 6.5 98.4, 7 94.3, 8 87.1, 9 80.9, 10 74.8, 11 69.6,
  12 65.1, 13 60.8, 14 56.9, 15 53.2, 16 50.6, 17 47.7, 18 45.5, 20 41, 22 37.4, 24 34.8, 26 32.2,
  28 30.2, 31 27.6, 34 25.3, 38 22.7, 42 20.4, 47 18.1, 53 15.6, 60 13.5, 70 11.1`
  .split(',')
  .map((row) => row.trim().split(' ').map(Number) as [number, number]);

export const FULL_LEG = 501;
const FIRST_NINE = 9;
/** Stands for a dart count that isn't known: late in the leg. */
const LATE_DART = 99;

/** In mm. */
export function neutralSigma(average: number): number {
  const next = SIGMA_TABLE.findIndex(([, reached]) => reached <= average);
  if (next === 0) return at(SIGMA_TABLE, 0)[0];
  if (next < 0) return at(SIGMA_TABLE, SIGMA_TABLE.length - 1)[0];
  const [sigmaBefore, averageBefore] = at(SIGMA_TABLE, next - 1);
  const [sigma, reached] = at(SIGMA_TABLE, next);
  return sigma + (sigmaBefore - sigma) * ((average - reached) / (averageBefore - reached));
}

/** How tight the match is, from 0 to 1. */
export function pressure(context?: Context | null): number {
  if (!context) return 0;
  const { oppRem = FULL_LEG, deciding, toWin, legsAgainst } = context;
  const close = oppRem <= 40 ? 0.6 : oppRem <= 100 ? 0.35 : oppRem <= 170 ? 0.15 : 0;
  const matchPoint = toWin && legsAgainst === toWin - 1 ? 0.25 : 0;
  return Math.min(1, close + (deciding ? 0.4 : matchPoint));
}

// Simulations replay to the last bit: the order of the factors matters, here and in `sigmaOf`.
export function traitMult(traits: Partial<Traits>, aim?: Aim, context?: Context | null): number {
  let factor = 1;
  const atTreble = aim?.multiplier === 3;
  if (traits.treble === 1) factor *= atTreble ? 0.84 : 1.12;
  if (traits.treble === -1) factor *= atTreble ? 1.3 : 0.88;
  if (aim?.multiplier === 2) {
    if (traits.finisher) factor *= 0.78;
    if (traits.pressure === 1) factor *= 1 + 0.9 * pressure(context);
    if (traits.pressure === -1) factor *= 1 - 0.2 * pressure(context);
  }
  if (traits.slowStarter) factor *= (context?.legDart ?? LATE_DART) < FIRST_NINE ? 1.32 : 0.93;
  if (traits.bottler && context?.deciding) factor *= 1.3;
  return factor;
}

/** In mm, for one dart. */
export const sigmaOf = ({ avg, traits = {}, k }: BotProfile, aim?: Aim, context?: Context | null): number =>
  neutralSigma(avg) * (k || 1) * traitMult(traits, aim, context);

export const throwCareer = (
  aim: Aim | undefined,
  profile: BotProfile,
  context?: Context | null,
  random?: Random,
): ThrownDart => PlixCPU.throwSigma(aim, sigmaOf(profile, aim, context), random);

/** From here on the computer's seat throws as the career opponent that it is. */
export function publishThrower(): void {
  const model: ThrowModel = PlixCPU;
  model.throwCareer ??= throwCareer;
}
