import { batch, signal } from '@preact/signals';
import { sleep } from '../../common/time';
import { gameAnswered, onGameMessage, postToGame } from '../frame';
import { liveMatch, onlRemote } from '../online';
import { offerDart } from '../pad/state';
import { route } from '../router/router';
import { cpuOf } from '../seats';
import { fixBusy, gameReset, inGame, running } from '../session';
import { isDoubled } from '../taps';
import { toast } from '../toast';
import { afterFix } from './held';
import { type FixInput, replayable, turnOf, undoReach } from './history';
import { history } from './keeper';
import type { UndoAnswer } from './replay';

const ANSWER_MS = 2500;
const LOOK_MS = 50;
const CANNOT_UNDO = "This game can't undo";

/** Off while the game says that it can't go back. */
export const undoable = signal(true);

/** Oldest first: the game answers in order, each time after the "plix:undo" of that step. */
const requests: { inputs: number; answer(done: Omit<UndoAnswer, 'inputs'>): void }[] = [];

/** Asks the game to take back one step; null when it does not answer. */
export function requestUndo(): Promise<UndoAnswer | null> {
  return new Promise((resolve) => {
    const settle = (answer: UndoAnswer | null) => {
      clearTimeout(silence);
      requests.splice(requests.indexOf(request), 1);
      resolve(answer);
    };
    const request: (typeof requests)[number] = {
      inputs: 0,
      answer: (done) => settle({ ...done, inputs: request.inputs }),
    };
    const silence = setTimeout(() => settle(null), ANSWER_MS);
    requests.push(request);
    postToGame({ type: 'plix:undo-request', edit: false });
  });
}

/**
 * Steps back until the input `id` has come off, or the game has undone a step of its own, or will go back no further.
 * A computer's dart may have been on its way, so the steps are not known beforehand.
 */
async function stepBackTo(id?: number): Promise<UndoAnswer | null> {
  const answer = await requestUndo();
  if (!answer?.ok || !answer.inputs || !history.value.inputs.some((input) => input.id === id)) return answer;
  return (await stepBackTo(id)) ?? answer;
}

const reachNow = (): number => (liveMatch() ? 1 : undoReach(history.value, (seat) => cpuOf(seat - 1) !== null));

/** The input that an undo takes back, with all that came after it. */
export const undoTarget = (): FixInput | undefined => replayable(history.value).at(-reachNow());

/** When the other device last answered an undo, or was still seen to owe it. */
let openUntil = Number.NEGATIVE_INFINITY;

/** Online the other device has yet to agree. What comes meanwhile waits, unless its line is lost. */
async function agreed(): Promise<boolean> {
  for (const asked = performance.now(); liveMatch()?.undoing; openUntil = performance.now()) {
    if (performance.now() - asked > ANSWER_MS) return false;
    await sleep(LOOK_MS);
  }
  return true;
}

/** Pressed again before anybody can have seen the other device's answer, UNDO takes back this device's darts alone. */
async function mayTakeBack(pressedAt: number): Promise<boolean> {
  if (!(await agreed())) return false;
  if (!isDoubled(pressedAt, openUntil)) return true;
  await gameAnswered();
  const last = history.value.inputs.at(-1);
  return !last || !onlRemote(last.acks[0].seat - 1);
}

async function takeBack(pressedAt: number): Promise<void> {
  const game = running.value;
  if (liveMatch() && !(await mayTakeBack(pressedAt))) return;
  if (!inGame() || running.value !== game) return;
  route({ type: 'undo-asked' });
  // Nobody throws until it is done. An online match sees to that itself.
  fixBusy.value = !liveMatch();
  // What is to be taken back may only just have been entered.
  await gameAnswered();
  if (running.value !== game) return;
  const target = history.value.inputs.at(-reachNow());
  const answer = await stepBackTo(target?.id);
  if (running.value !== game) return;
  if (fixBusy.value) {
    batch(() => {
      fixBusy.value = false;
      route({ type: 'turn-rebuilt', turn: turnOf(history.value) });
    });
  }
  if (answer?.ok === false) toast(CANNOT_UNDO);
  else if (answer?.inputs) toast('Last dart undone', target?.entry.type === 'dart' ? offerDart() : undefined);
  await agreed();
  openUntil = performance.now();
}

/** Takes back the last dart or typed visit of a person: one for each call, however fast they come. */
export const undoDart = (): void => afterFix('undo', takeBack);

export function startUndo(): void {
  window.plixUndoDart = undoDart;
  onGameMessage('plix:undo', () => requests[0] && requests[0].inputs++);
  onGameMessage('plix:undoable', ({ on }) => (undoable.value = on));
  gameReset.on((why) => why === 'start' || (undoable.value = true));
  onGameMessage('plix:undo-done', ({ ok, endedVisit }) => requests[0]?.answer({ ok, endedVisit }));
}
