/*
 * Guides the player through a run of throws, which is a sight test, a check of a fix, a comparison
 * of two ways or a setup trial, and publishes the outcome for the screen. `startRun` remembers the
 * selected target and shows the first stage; after that `countForRun` feeds each dart to `step`,
 * which either continues the run or hands over the darts thrown. `endRun` then turns these into
 * measured groups, or into bed counts where places are missing, and opens the sheet. The run lives
 * in a signal, and one shared timer delays the move to the next stage. That timer must be
 * cancelled whenever the run changes under it.
 */
import { computed, signal } from '@preact/signals';
import { appended } from '../../../common/lists';
import { storage } from '../../../common/storage';
import { Timer } from '../../../common/time';
import { speak } from '../../sound/speech';
import { plixPLog } from '../activity';
import { failureText, fetchAnswer } from '../coach/service';
import { switchOffVisitCoach } from '../coach/visit-coach';
import { isMeasured } from '../geometry';
import { isBounce, isOffScoring, type LoggedDart } from '../log/log';
import { boardStatus, calibration, choose, countedDarts, log, target, today } from '../state';
import { FREE } from '../target';
import {
  type BedHits,
  bedHits,
  changeVerdict,
  fixVerdict,
  type Group,
  measured,
  readRuns,
  type SetupResult,
  type SightMap,
  setupQuestion,
  setupResult,
  sightMap,
  type Thrown,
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
  | { kind: 'setup'; result: SetupResult; coachLine?: string }
  | { kind: 'beds'; names: string[]; beds: BedHits[]; again?: 'changes' | 'setups' };

export const run = signal<Run | null>(null);
/**
 * Changes only when a run begins or ends, so what depends on it is not updated at every dart.
 */
export const runOn = computed(() => run.value !== null);
/** The latest test's results. Without a map, its darts only showed the beds they hit. */
export const sight = signal<{ weakest: string; map: SightMap } | { weakest: string; beds: BedHits[] } | null>(null);
export const sightSheet = signal<SightSheet | null>(null);

const pause = new Timer();
let targetBefore = FREE;

/**
 * Selecting the stage's target also decides the `aim` written into the darts logged from now on.
 * When `shown` has no stage, the selection is left as it is.
 */
function show(next: Run): void {
  run.value = next;
  const stage = stagesOf(next.plan)[next.shown];
  if (stage) choose('aim', stage.target);
}

export function startRun(plan: Plan): void {
  // Has to come before `show`, which replaces the selection with the first stage's target.
  targetBefore = target.value;
  switchOffVisitCoach();
  sightSheet.value = null;
  show({ plan, darts: [], shown: 0 });
  const [first] = stagesOf(plan);
  if (first) speak(first.prompt);
  if (plan.mode === 'test') plixPLog('sighttest', { phase: 'start' });
}

export const startTest = (): void => startRun({ mode: 'test' });

export function stopRun(): void {
  // A pending timer would otherwise call `show` later and bring the stopped run back.
  pause.cancel();
  run.value = null;
  choose('aim', targetBefore);
}

function endTest(rows: Group[]): void {
  const runs = readRuns(storage.getJson(RUNS_KEY));
  // The previous run is taken from the list before this one is appended; the other way round, the
  // test would be compared with itself. The list keeps 20 runs, so the 21st pushes out the oldest.
  const map = sightMap(rows, runs.at(-1) ?? null, Date.now());
  storage.setJson(RUNS_KEY, appended(runs, map.run, RUNS_KEPT));
  sight.value = { weakest: map.weakest.key, map };
  sightSheet.value = { kind: 'map' };
  speak('Sight test done. Here is your map.');
  plixPLog('sighttest', { phase: 'done', pull: Math.round(map.run.pull), score: map.run.score, targets: rows.length });
}

function endByBeds(plan: Plan, beds: BedHits[]): void {
  if (plan.mode === 'test') {
    // The comparison is strict, so a tie goes to the earlier target: hits of 2, 1 and 1 pick the
    // second row.
    const weakest = beds.reduce((worst, row) => (row.hits < worst.hits ? row : worst));
    sight.value = { weakest: weakest.key, beds };
    sightSheet.value = { kind: 'map' };
    speak('Sight test done.');
    plixPLog('sighttest', { phase: 'done', targets: beds.length });
    return;
  }
  if (plan.mode === 'fix') sightSheet.value = { kind: 'beds', names: ['With your aim-off'], beds };
  else if (plan.mode === 'ab')
    sightSheet.value = { kind: 'beds', names: ['Your normal way', plan.change], beds, again: 'changes' };
  else sightSheet.value = { kind: 'beds', names: plan.options, beds, again: 'setups' };
  speak('Done.');
}

function endRun(plan: Plan, thrown: Thrown[]): void {
  // Clears `run` and restores the player's target first, which is why the plan and the darts come
  // in as arguments.
  stopRun();
  const groups = measured(thrown, calibration.value);
  // One group without measured places is enough to make this null, and then the whole run is
  // judged by beds. Measured and counted groups are not mixed.
  if (!groups) {
    endByBeds(plan, thrown.map(bedHits));
    return;
  }
  const [first, second] = groups;
  if (plan.mode === 'test') {
    endTest(groups);
  } else if (plan.mode === 'fix' && first) {
    sightSheet.value = { kind: 'fix', was: plan.row, now: first };
    speak(FIX_CALLS[fixVerdict(plan.row, first)]);
  } else if (plan.mode === 'ab' && first && second) {
    // Relies on the order of the stages: the normal way is thrown first, the change second.
    sightSheet.value = { kind: 'ab', change: plan.change, normal: first, changed: second };
    speak(CHANGE_CALLS[changeVerdict(first, second)]);
  } else if (plan.mode === 'setup') {
    const result = setupResult(plan.category, plan.options, groups);
    sightSheet.value = { kind: 'setup', result };
    speak(`Your best ${plan.category.toLowerCase()}: ${result.best.option}.`);
    plixPLog('setup', { cat: plan.category, best: result.best.option });
  }
}

/** It is linked, and has measured today's last hit before the dart that is being counted. */
function besideBoard(): boolean {
  if (boardStatus.value?.state !== 'connected') return false;
  // Misses and bounces are passed over, as they may lack a position even beside a working board.
  // With no hit yet today the answer is false, so an unmeasured dart counts.
  const hit = countedDarts.value.findLast((dart) => !isOffScoring(dart));
  return !!hit && isMeasured(hit);
}

export function countForRun(dart: LoggedDart): void {
  // Beside a board, a dart that it didn't measure is thrown again. On the pad, a miss is a dart like any other.
  if (!run.value || isBounce(dart) || (!isMeasured(dart) && besideBoard())) return;
  const stepped = step(run.value, dart);
  if ('thrown' in stepped) {
    endRun(run.value.plan, stepped.thrown);
    return;
  }
  // A dart can land while the move to the next stage is still waiting. The old timer holds the run
  // as it was before this dart and would put that back, losing the dart.
  pause.cancel();
  show(stepped.run);
  if (!stepped.next) return;
  speak(stepped.next.prompt);
  pause.start(stepped.next.pauseMs, () => show(caughtUp(stepped.run)));
}

/** It has been taken back. */
export function dropFromRun(dart: LoggedDart): void {
  // Compares by identity, so it needs the very object that was counted, not an equal copy.
  if (!run.value?.darts.includes(dart)) return;
  pause.cancel();
  // The stage is worked out again from the darts that remain, and shown at once without a pause.
  show(caughtUp({ ...run.value, darts: run.value.darts.filter((counted) => counted !== dart) }));
}

export async function askAboutSetup(result: SetupResult): Promise<void> {
  const asking: SightSheet = { kind: 'setup', result, coachLine: 'Asking the coach…' };
  sightSheet.value = asking;
  const reply = await fetchAnswer(log.value, today.value, setupQuestion(result), []);
  const coachLine = 'error' in reply ? failureText(reply, 'Sign in on the home screen to ask the coach.') : reply.a;
  // The reply may come after the sheet was closed or replaced. Only if the same object is still
  // showing is the answer filled in; otherwise it is dropped.
  if (sightSheet.value === asking) sightSheet.value = { ...asking, coachLine };
}
