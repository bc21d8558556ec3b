// A finished match's way into the save. Playing the rest of its round takes a moment, which must not hold up the winning
// dart: the result is saved as it came, counted in between frames, and counted at the latest when the match closes.
import { storage } from '../../common/storage';
import { afterPaint } from '../../common/time';
import type { CareerResult } from '../../contract/x01';
import { onGameMessage } from '../../host/frame';
import { gameClosed, running } from '../../host/session';
import { refreshed } from '../../menus/refreshed';
import { currentWindow } from '../engine/calendar';
import { drillFor } from '../engine/player';
import { receive } from '../engine/result';
import { standings } from '../engine/tables';
import type { CareerState, Pair, StageRun } from '../state';
import { offerResults } from '../untaken';
import { Work } from '../work';
import { career, last, reload, saveKey, setCareer, unsaved } from './career';
import { engine } from './engine';

const pairOf = ([mine = 0, theirs = 0]: number[]): Pair => [mine, theirs];
const sameRun = (a: StageRun, b: StageRun): boolean => a.stage === b.stage && a.attempt === b.attempt;

/** Whatever the latest result still needs, at once. */
let finishNow = (): void => {};

function count(received: CareerState, keep: (counted: CareerState) => unknown, shown: boolean): void {
  const n = engine.pendingMatch(received);
  const before = standings(received.run);
  const state = structuredClone(received);
  const work = new Work(engine.settle(state));
  const finish = () => {
    if (finishNow !== finish) return;
    finishNow = () => {};
    work.finish();
    keep(state);
    refreshed.value++;
    const rec = state.matches.at(-1);
    const run = sameRun(received.run, state.run) ? state.run : state.prevRun;
    if (!shown || !rec || !run || !n) return;
    last.value = { rec, n, before, after: standings(run), run, drill: drillFor(rec), shown: false };
  };
  finishNow = finish;
  void work.run().then(finish);
}

/** False while there is no room to save it. */
function take({ key, id, legs, avg, ...figures }: CareerResult): boolean {
  finishNow();
  const shown = career.value !== null && saveKey() === key;
  // Another window may have played on meanwhile.
  if (shown) reload();
  const state = shown ? structuredClone(career.value) : engine.read(storage, key);
  const result = { ...figures, id: String(id), legs: pairOf(legs), avg: pairOf(avg) };
  // There may have been no room to save that the match had begun, nor that the cards before it had been read.
  if (state && !state.pending) {
    const { story } = state;
    state.story = [];
    // Its week may be over by now.
    engine.begin(state, currentWindow(state.run)?.open ?? Date.now());
    state.story = story;
  }
  // What is in memory may hold it already, and not be saved.
  if (!state || !receive(state, result, Date.now())) return !shown || !unsaved.value;
  const write = (counted: CareerState) => storage.setJson(key, counted);
  if (shown) setCareer(state);
  else if (!write(state)) return false;
  count(state, shown ? setCareer : write, shown);
  return !shown || !unsaved.value;
}

/** Takes what has been kept. Only while a match is on show can the counting wait. */
export function takeResults(): void {
  offerResults(take);
  if (!running.value) finishNow();
}

export function startResults(): void {
  // By then it has been kept.
  onGameMessage('plix:career-result', () => afterPaint(takeResults));
  gameClosed.on(() => finishNow());
  takeResults();
}
