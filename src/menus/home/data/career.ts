// Where a career stands, in the words of its card and its section.
import { numberOf, recordOf } from '../../../common/fields';
import { dotted, grouped, ordinal } from '../../../common/wording';
import type { CareerSummary, NewCareer, StartedCareer } from '../../../contract/career';

export const STAGES = [
  { name: 'Pub League', avg: 40 },
  { name: 'County', avg: 60 },
  { name: 'Dart School', avg: 75 },
  { name: 'Pro Tour', avg: 90 },
  { name: 'The Big One', avg: 100 },
];

const LEAST_PROGRESS = 2;

/** What a save tells without the career's own code, which knows the rest: how many rounds there are, and what is next. */
export function careerAtRest(saved: unknown): CareerSummary {
  const { run, mode, champion, coins, trophies } = recordOf(saved);
  const { stage, round } = recordOf(run);
  const { name: stageName } = STAGES[numberOf(stage) ?? -1] ?? {};
  if (!stageName) return { started: false, avg: null, tier: 0 };
  return {
    started: true,
    stage: Number(stage),
    stageName,
    champion: champion === true,
    mode: mode === 'real' ? 'real' : 'quick',
    coins: numberOf(coins) ?? 0,
    trophies: Object.keys(recordOf(trophies)).length,
    played: numberOf(round) ?? 0,
    total: 0,
    pos: null,
    assist: false,
    next: '',
    name: '',
    nick: '',
  };
}

export interface CareerCard {
  label: string;
  headline: string;
  detail: string;
  /** In per cent. */
  progress: number;
  next: string;
  button: string;
}

/** The stage the player is at; a champion is past them all. */
export function stageReached(career: CareerSummary | null): number {
  if (!career?.started) return 0;
  return career.champion ? STAGES.length : career.stage;
}

export function stageText(career: CareerSummary | null): string {
  if (!career?.started) return `${STAGES.length} stages`;
  return career.champion ? 'Champion' : career.stageName;
}

function startedCard(career: StartedCareer): CareerCard {
  const { mode, assist, champion, played, total, pos, coins, trophies, next } = career;
  const standing = dotted(
    total > 0 && `${played} of ${total} played`,
    pos && played > 0 ? `${ordinal(pos)} place` : '',
  );
  return {
    label: dotted('YOUR CAREER', mode === 'real' ? 'REAL CAREER' : 'QUICK CAREER', assist && 'ASSIST ON'),
    headline: stageText(career),
    detail: dotted(champion ? 'You won The Big One' : standing, `${grouped(coins)} coins`, `${trophies} of 5 trophies`),
    progress: champion ? 100 : Math.max(LEAST_PROGRESS, total > 0 ? (played / total) * 100 : 0),
    next,
    button: champion ? 'Open career' : 'Continue career',
  };
}

function newCard({ avg, tier }: NewCareer): CareerCard {
  const advice = avg
    ? `Your ${avg.toFixed(1)} average suggests starting in ${STAGES[tier]?.name}.`
    : 'Start in the Pub League and climb.';
  return {
    label: 'NEW CAREER',
    headline: 'From the pub to The Big One',
    detail: `Real 501 legs against made-up players with real averages. ${advice}`,
    progress: LEAST_PROGRESS,
    next: 'Quick Career (about 36 matches) or Real Career (12 months)',
    button: 'Start your career',
  };
}

const PREVIEW_CARD: CareerCard = {
  label: 'YOUR CAREER · QUICK MODE',
  headline: 'Pub League',
  detail: 'Match 1 of 8 · not started',
  progress: LEAST_PROGRESS,
  next: 'First up: v Dave ‘The Dart’ Hollis · best of 3',
  button: 'Play first match',
};

/** Without a summary the career is not in this build, and the card is a preview. */
export function careerCard(career: CareerSummary | null): CareerCard {
  if (!career) return PREVIEW_CARD;
  return career.started ? startedCard(career) : newCard(career);
}
