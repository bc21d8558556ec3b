// The player's own numbers: form, Assist, progress, and what to practise.
import { clamp, mean, rounded } from '../../common/numbers';
import type { CareerState, DrillAdvice, MatchRecord, Stage, StageSummary, Time } from '../state';
import { SEASON_WEEKS, weekOf } from './calendar';
import { rulesOf } from './stages';
import { myPos } from './tables';

const ASSIST_GAP = 12;
export const ASSIST_MAX = 5;
const FORM_MATCHES = 5;
const LEAST_FORM_MATCHES = 2;

/** The player's average of late; what the career began with until two matches are played. */
export function form({ matches, realAvg }: Pick<CareerState, 'matches' | 'realAvg'>): number | null {
  const averages = matches.map(({ avg }) => avg?.[0] ?? 0).filter((avg) => avg > 0);
  const latest = averages.slice(-FORM_MATCHES);
  return latest.length >= LEAST_FORM_MATCHES ? rounded(mean(latest), 1) : realAvg;
}

/** How far Assist moves a stage's opponents towards the player's form. */
export function assistShift(state: Pick<CareerState, 'assist' | 'matches' | 'realAvg'>, stage: Stage): number {
  const now = state.assist ? form(state) : null;
  const gap = now === null ? 0 : now - rulesOf(stage).avg;
  return Math.abs(gap) < ASSIST_GAP ? 0 : clamp(Math.round(gap / 3), -ASSIST_MAX, ASSIST_MAX);
}

export function setAssist(state: CareerState, on: boolean): void {
  state.assist = on;
}

/** Against whom the player has won and lost; walkovers don't count. */
export function h2h({ matches }: Pick<CareerState, 'matches'>, id: string): { w: number; l: number } {
  const met = matches.filter(({ opp, wo }) => opp === id && !wo);
  const w = met.filter(({ won }) => won).length;
  return { w, l: met.length - w };
}

interface CurvePoint {
  avg: number;
  stage: Stage;
  /** The stage's average. */
  target: number;
  won: boolean;
}

/** The player's average, match by match. */
export const curve = ({ matches }: Pick<CareerState, 'matches'>): CurvePoint[] =>
  matches.flatMap(({ avg, stage, won }) => (avg ? { avg: avg[0], stage, target: rulesOf(stage).avg, won } : []));

/** What to practise after a lost match. */
export function drillFor({ won, wo, avg, stageAvg, dblAtt, coHits }: MatchRecord): DrillAdvice | null {
  if (won || wo) return null;
  if (dblAtt >= 6 && coHits / dblAtt < 0.25) {
    const why = `You hit ${coHits} of ${dblAtt} darts at doubles.`;
    return { key: 'lockdown', name: 'Doubles Lockdown', why };
  }
  if (avg && avg[0] < stageAvg - 8) {
    const why = `Your scoring (${avg[0].toFixed(1)} avg) was well under this stage’s ${stageAvg}.`;
    return { key: 'powerplay', name: 'Power Play', why };
  }
  return { key: 'climb', name: 'Checkout Climb', why: 'You had chances to finish and didn’t take them.' };
}

export function summary(state: CareerState, now: Time): StageSummary {
  const { run, coins, mode, assist, champion, real } = state;
  const { name, rounds, target } = rulesOf(run.stage);
  const weeks = real && weekOf(now) - real.startWeek;
  return {
    stage: run.stage,
    stageName: name,
    attempt: run.attempt,
    played: run.round,
    total: rounds,
    pos: myPos(state),
    target,
    coins,
    mode,
    champion,
    form: form(state),
    assist: assistShift(state, run.stage) !== 0,
    assistOn: assist,
    season: weeks === null ? null : 1 + Math.floor(weeks / SEASON_WEEKS),
    week: weeks === null ? null : 1 + (((weeks % SEASON_WEEKS) + SEASON_WEEKS) % SEASON_WEEKS),
  };
}
