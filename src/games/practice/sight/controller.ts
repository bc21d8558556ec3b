import { computed, signal } from '@preact/signals';
import { appended } from '../../../common/lists';
import { storage } from '../../../common/storage';
import { Timer } from '../../../common/time';
import { speak } from '../../sound/speech';
import { plixPLog } from '../activity';
import { failureText, fetchAnswer } from '../coach/service';
import { switchOffVisitCoach } from '../coach/visit-coach';
import { pointOf } from '../geometry';
import type { LoggedDart } from '../log/log';
import { calibration, choose, log, target, today } from '../state';
import { FREE } from '../target';
import {
  changeVerdict,
  fixVerdict,
  type Group,
  readRuns,
  type SetupResult,
  type SightMap,
  setupQuestion,
  setupResult,
  sightMap,
} from './results';
import { caughtUp, type Plan, type Run, stagesOf, step } from './run';

const RUNS_KEY = 'plix-sight-v1';
const RUNS_KEPT = 20;
const FIX_CALLS = { better: 'Better.', worse: 'That overdid it.', same: 'About the same.' };
const CHANGE_CALLS = { better: 'Keep that change.', worse: 'Stick with your normal way.', same: 'About the same.' };

export type SightSheet =
  | { kind: 'map' | 'changes' | 'setups' }
  | { kind: 'fix'; was: Group; now: Group }
  | { kind: 'ab'; change: string; normal: Group; changed: Group }
  | { kind: 'setup'; result: SetupResult; coachLine?: string };

export const run = signal<Run | null>(null);
export const runOn = computed(() => run.value !== null);
/** The latest test's results. */
export const sight = signal<SightMap | null>(null);
export const sightSheet = signal<SightSheet | null>(null);

const pause = new Timer();
let targetBefore = FREE;

function show(next: Run): void {
  run.value = next;
  const stage = stagesOf(next.plan)[next.shown];
  if (stage) choose('aim', stage.target);
}

export function startRun(plan: Plan): void {
  targetBefore = target.value;
  switchOffVisitCoach();
  sightSheet.value = null;
  show({ plan, points: [], shown: 0 });
  const [first] = stagesOf(plan);
  if (first) speak(first.prompt);
  if (plan.mode === 'test') plixPLog('sighttest', { phase: 'start' });
}

export const startTest = (): void => startRun({ mode: 'test' });

export function stopRun(): void {
  pause.cancel();
  run.value = null;
  choose('aim', targetBefore);
}

function endTest(rows: Group[]): void {
  const runs = readRuns(storage.getJson(RUNS_KEY));
  const map = sightMap(rows, runs.at(-1) ?? null, Date.now());
  storage.setJson(RUNS_KEY, appended(runs, map.run, RUNS_KEPT));
  sight.value = map;
  sightSheet.value = { kind: 'map' };
  speak('Sight test done. Here is your map.');
  plixPLog('sighttest', { phase: 'done', pull: Math.round(map.run.pull), score: map.run.score, targets: rows.length });
}

function endRun(plan: Plan, groups: Group[]): void {
  stopRun();
  const [first, second] = groups;
  if (plan.mode === 'test') {
    endTest(groups);
  } else if (plan.mode === 'fix' && first) {
    sightSheet.value = { kind: 'fix', was: plan.row, now: first };
    speak(FIX_CALLS[fixVerdict(plan.row, first)]);
  } else if (plan.mode === 'ab' && first && second) {
    sightSheet.value = { kind: 'ab', change: plan.change, normal: first, changed: second };
    speak(CHANGE_CALLS[changeVerdict(first, second)]);
  } else if (plan.mode === 'setup') {
    const result = setupResult(plan.category, plan.options, groups);
    sightSheet.value = { kind: 'setup', result };
    speak(`Your best ${plan.category.toLowerCase()}: ${result.best.option}.`);
    plixPLog('setup', { cat: plan.category, best: result.best.option });
  }
}

export function countForRun(dart: LoggedDart): void {
  const point = run.value && pointOf(dart, calibration.value);
  if (!run.value || !point) return;
  const stepped = step(run.value, point);
  if ('groups' in stepped) {
    endRun(run.value.plan, stepped.groups);
    return;
  }
  pause.cancel();
  show(stepped.run);
  if (!stepped.next) return;
  speak(stepped.next.prompt);
  pause.start(stepped.next.pauseMs, () => show(caughtUp(stepped.run)));
}

export async function askAboutSetup(result: SetupResult): Promise<void> {
  const asking: SightSheet = { kind: 'setup', result, coachLine: 'Asking the coach…' };
  sightSheet.value = asking;
  const reply = await fetchAnswer(log.value, today.value, setupQuestion(result), []);
  const coachLine = 'error' in reply ? failureText(reply, 'Sign in on the home screen to ask the coach.') : reply.a;
  if (sightSheet.value === asking) sightSheet.value = { ...asking, coachLine };
}
