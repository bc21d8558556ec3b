import { at } from '../../common/lists';
import { range, sum } from '../../common/numbers';
import type { Reached, Stage, StageRun } from '../state';

interface StageRules {
  id: string;
  name: string;
  kind: StageRun['kind'];
  /** Entrants, the player included. */
  size: number;
  /** The player's matches in a full run; in the tour, floor events. */
  rounds: number;
  /** Legs to win in each round. */
  toWinBy: readonly number[];
  /** How many rounds fall in each event of the calendar. */
  events: readonly number[];
  /** What Assist and the player's curve measure against. */
  avg: number;
  target: string;
  /** Coins for a match won or lost, and for passing the stage. */
  win: number;
  lose: number;
  bonus: number;
  /** The trophy. */
  prize: string;
}

const each = (count: number, value: number): number[] => range(1, count).map(() => value);

export const STAGES: readonly StageRules[] = [
  {
    id: 'pub',
    name: 'Pub League',
    kind: 'league',
    size: 8,
    rounds: 8,
    toWinBy: each(8, 3),
    events: each(8, 1),
    avg: 40,
    target: 'Finish top 4 of 8',
    win: 20,
    lose: 5,
    bonus: 200,
    prize: 'pub-shield',
  },
  {
    id: 'county',
    name: 'County',
    kind: 'league',
    size: 8,
    rounds: 8,
    toWinBy: each(8, 3),
    events: each(8, 1),
    avg: 60,
    target: 'Win the county title',
    win: 50,
    lose: 10,
    bonus: 400,
    prize: 'county-cup',
  },
  {
    id: 'school',
    name: 'Dart School',
    kind: 'school',
    size: 16,
    rounds: 6,
    toWinBy: each(6, 4),
    events: [2, 2, 1, 1],
    avg: 75,
    target: 'Top 2 overall earns a Tour Card',
    win: 120,
    lose: 30,
    bonus: 800,
    prize: 'school-medal',
  },
  {
    id: 'tour',
    name: 'Pro Tour',
    kind: 'tour',
    size: 32,
    rounds: 8,
    toWinBy: [4, 4, 4, 4, 5, 5, 5, 5],
    events: each(8, 1),
    avg: 90,
    target: 'Ranking top 8 qualifies for The Big One',
    win: 300,
    lose: 60,
    bonus: 1500,
    prize: 'tour-trophy',
  },
  {
    id: 'bigone',
    name: 'The Big One',
    kind: 'knockout',
    size: 64,
    rounds: 6,
    toWinBy: [5, 5, 5, 5, 5, 6],
    events: [2, 2, 2],
    avg: 100,
    target: 'Win it: champion',
    win: 800,
    lose: 150,
    bonus: 5000,
    prize: 'world-trophy',
  },
];

export const LAST_STAGE = STAGES.length - 1;
/** The stages that a career may start in. */
export const TIER_NAMES = STAGES.slice(0, LAST_STAGE).map(({ name }) => name);

export const TOUR_POINTS: Readonly<Record<Reached, number>> = { r1: 0, l16: 2, qf: 3, sf: 4, f: 6, w: 9 };

export const KO_ROUND = ['Last 64', 'Last 32', 'Last 16', 'Quarter-final', 'Semi-final', 'Final'] as const;

export const rulesOf = (stage: Stage): StageRules => at(STAGES, stage);

export const toWinOf = ({ stage, round }: Pick<StageRun, 'stage' | 'round'>): number =>
  at(rulesOf(stage).toWinBy, round);

/** Counted from 0; later rounds belong to the last event. */
export function eventOfRound(stage: Stage, round: number): number {
  const { events } = rulesOf(stage);
  const event = events.findIndex((_, index) => sum(events.slice(0, index + 1)) > round);
  return event < 0 ? events.length - 1 : event;
}

export function roundLabel({ stage, round }: Pick<StageRun, 'stage' | 'round'>): string {
  const { kind, rounds, events } = rulesOf(stage);
  const n = round + 1;
  if (kind === 'league') return `Round ${n} of ${rounds}`;
  if (kind === 'school') return `Day ${eventOfRound(stage, round) + 1} of ${events.length} · match ${n} of ${rounds}`;
  if (kind === 'tour') return `Floor event ${n} of ${rounds} · last 32`;
  return KO_ROUND[round] ?? '';
}
