// A guided run is a row of stages, each a group of three darts. The Sight Test and its follow-ups differ only in those.
import { direction } from '../geometry';
import type { LoggedDart } from '../log/log';
import { targetLabel } from '../target';
import { aimOff, type Group, type Thrown } from './results';

export const GROUP_DARTS = 3;
/** Time to see the third dart land before the card moves on. */
const PAUSE_MS = { test: 600, setup: 700, fix: 0, ab: 0 };

const TEST_TARGETS = [
  { key: 'BULL', spoken: 'the bull', where: 'CENTRE' },
  { key: 'T20', spoken: 'treble twenty', where: 'TOP' },
  { key: 'T6', spoken: 'treble six', where: 'RIGHT SIDE' },
  { key: 'T3', spoken: 'treble three', where: 'BOTTOM' },
  { key: 'T11', spoken: 'treble eleven', where: 'LEFT SIDE' },
];

export const CHANGES = [
  'Close your non-throwing eye',
  'Shift your front foot slightly',
  'Grip a touch lighter',
  'Slow the throw down',
  'Raise your elbow a little',
];

/** The first option of each is the player's normal. */
export const SETUPS = [
  {
    category: 'Grip',
    options: ['Your normal grip', '3 fingers on the barrel', '4 fingers on the barrel', 'A lighter grip'],
  },
  {
    category: 'Stance',
    options: ['Your normal stance', 'Square to the board', 'Side-on to the board', 'Front foot forward'],
  },
  { category: 'Tempo', options: ['Your normal tempo', 'Slower and smoother', 'A touch quicker'] },
];

export type Plan =
  | { mode: 'test' }
  | { mode: 'fix'; row: Group }
  | { mode: 'ab'; target: string; change: string }
  | { mode: 'setup'; target: string; category: string; options: string[] };

export interface Run {
  plan: Plan;
  darts: readonly LoggedDart[];
  /** The stage on the card, which for a moment lags behind the darts. */
  shown: number;
}

interface Stage {
  target: string;
  title: string;
  where: string;
  /** Spoken as the stage begins. */
  prompt: string;
  progress(thrown: number): string;
}

const dartText = (dart: number): string => `dart ${dart} of ${GROUP_DARTS}`;

const testStages = (): Stage[] =>
  TEST_TARGETS.map(({ key, spoken, where }, index) => ({
    target: key,
    title: targetLabel(key),
    where,
    prompt: index === 0 ? `Sight test. Aim for ${spoken}` : `Good. Now, ${spoken}`,
    progress: (thrown) =>
      `Target ${index + 1} of ${TEST_TARGETS.length} · ${dartText(Math.min(thrown + 1, GROUP_DARTS))}`,
  }));

const fixStage = (row: Group): Stage => ({
  target: row.key,
  title: targetLabel(row.key),
  where: aimOff(row).toUpperCase(),
  prompt: `You were landing ${direction(row)}. So ${aimOff(row)}. Throw three.`,
  progress: (thrown) => `Fixing ${targetLabel(row.key)} · ${dartText(Math.max(1, thrown))}`,
});

function changeStages(target: string, change: string): Stage[] {
  const title = targetLabel(target);
  const stage = (phase: string, where: string, prompt: string): Stage => ({
    target,
    title,
    where,
    prompt,
    progress: (thrown) => `${phase} · ${dartText(thrown)}`,
  });
  return [
    stage('Normal', 'YOUR NORMAL WAY', `First your normal way. Aim at ${title.toLowerCase()}. Throw three.`),
    stage('Changed', change.toUpperCase(), `Now, ${change}. Throw three.`),
  ];
}

const setupStages = (target: string, category: string, options: string[]): Stage[] =>
  options.map((option, index) => ({
    target,
    title: option.toUpperCase(),
    where: `AIM AT ${targetLabel(target)}`,
    prompt:
      index === 0
        ? `${category} test on ${targetLabel(target).toLowerCase()}. First, ${option.toLowerCase()}. Throw three.`
        : `Now, ${option.toLowerCase()}. Throw ${GROUP_DARTS}.`,
    progress: (thrown) => `${category} · option ${index + 1} of ${options.length} · ${dartText(Math.max(1, thrown))}`,
  }));

export function stagesOf(plan: Plan): Stage[] {
  if (plan.mode === 'test') return testStages();
  if (plan.mode === 'fix') return [fixStage(plan.row)];
  if (plan.mode === 'ab') return changeStages(plan.target, plan.change);
  return setupStages(plan.target, plan.category, plan.options);
}

/** Brings the card to the stage that the next dart counts for. */
export const caughtUp = (run: Run): Run => ({ ...run, shown: Math.floor(run.darts.length / GROUP_DARTS) });

/** Either the run goes on, perhaps into a new stage, or it is over and has the darts of each stage. */
type Step = { run: Run; next: { prompt: string; pauseMs: number } | null } | { thrown: Thrown[] };

export function step(before: Run, dart: LoggedDart): Step {
  const run = { ...caughtUp(before), darts: [...before.darts, dart] };
  if (run.darts.length % GROUP_DARTS > 0) return { run, next: null };
  const stages = stagesOf(run.plan);
  const next = stages[run.shown + 1];
  if (next) return { run, next: { prompt: next.prompt, pauseMs: PAUSE_MS[run.plan.mode] } };
  const dartsOf = (stage: number) => run.darts.slice(stage * GROUP_DARTS, (stage + 1) * GROUP_DARTS);
  return { thrown: stages.map(({ target }, stage) => ({ key: target, darts: dartsOf(stage) })) };
}
