import { onGameMessage, postToGame } from '../frame';
import { route } from '../router/router';
import { fixBusy, inGame } from '../session';
import { toast } from '../toast';
import type { UndoAnswer } from './replay';

const ANSWER_MS = 2500;
export const CANNOT_UNDO = "This game can't undo";

/** Oldest first: the game answers in order, each time after the "plix:undo" of that step. */
const requests: { inputs: number; answer(ok: boolean): void }[] = [];

/** Asks the game to take back one step; null when it does not answer. */
export function requestUndo(): Promise<UndoAnswer | null> {
  return new Promise((resolve) => {
    const settle = (answer: UndoAnswer | null) => {
      clearTimeout(silence);
      requests.splice(requests.indexOf(request), 1);
      resolve(answer);
    };
    const request = { inputs: 0, answer: (ok: boolean) => settle({ ok, inputs: request.inputs }) };
    const silence = setTimeout(() => settle(null), ANSWER_MS);
    requests.push(request);
    postToGame({ type: 'plix:undo-request', edit: false });
  });
}

export function undoDart(): void {
  if (!inGame() || fixBusy.value) return;
  route({ type: 'undo-asked' });
  void requestUndo().then((answer) => {
    if (answer?.ok === false) toast(CANNOT_UNDO);
    else if (answer?.inputs) toast('Last dart undone');
  });
}

export function startUndo(): void {
  onGameMessage('plix:undo', () => requests[0] && requests[0].inputs++);
  onGameMessage('plix:undo-done', ({ ok }) => requests[0]?.answer(ok));
}
