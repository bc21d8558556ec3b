// The darts are out, and the visit lacks some. Only the player knows whether more are to come.
import { history } from './fix/keeper';
import { gameAnswered, onGameMessage } from './frame';
import { inputSent } from './gate';
import { offerDart } from './pad/state';
import { byHand, turn, visitOver } from './router/router';
import { dartsInTurn } from './router/rules';
import { plixCpuTurn } from './seats';
import { fixBusy, gameReset, inDrill } from './session';
import { dropToast, STAYS, toast } from './toast';

/** A person's darts that an undo has taken back and nobody has entered anew. They are in the board all the same. */
let takenBack = 0;

/** The question was about such a dart, which is yet to be entered. */
let awaited = false;

/** The visit may lack another dart. */
async function askAgain(): Promise<void> {
  await gameAnswered();
  if (dartsInTurn(turn.value) > 0) askWhetherOver();
}

const ADD_MISS = {
  label: 'MISS',
  press() {
    byHand.miss();
    void askAgain();
  },
};

/** Whether any of them were among those that have just been pulled. */
export function pulledUndone(): boolean {
  const undone = takenBack > 0;
  takenBack = 0;
  return undone;
}

export function askWhetherOver(undone = pulledUndone()): void {
  awaited = undone;
  if (inDrill.value) toast('No more darts? Tap Next visit', STAYS);
  else toast('No more darts? Tap Menu, then Next player', undone ? (offerDart(true) ?? STAYS) : ADD_MISS);
}

export function startAsking(): void {
  byHand.askWhetherOver = askWhetherOver;
  onGameMessage('plix:undo', () => plixCpuTurn() || takenBack++);
  inputSent.on((input) => {
    // What board and camera see is the next dart. Fix a score plays the same ones again.
    const entered = input.type === 'dart' && input.src !== 'camera' && input.dart.src !== 'board';
    if (fixBusy.value || entered) takenBack = Math.max(0, takenBack - 1);
  });
  onGameMessage('plix:dart', () => {
    // A drill's own keys don't pass the gate, which knows where every other dart comes from.
    const entry = history.value.inputs.at(-1)?.entry;
    const tapped = inDrill.value && entry?.type === 'dart' && !entry.src && !entry.dart.src;
    if (tapped) takenBack = Math.max(0, takenBack - 1);
    if (awaited && !fixBusy.value && entry?.type === 'dart' && entry.dart.src === 'tap') void askAgain();
  });
  const dropQuestion = () => {
    dropToast(ADD_MISS);
    dropToast(STAYS);
  };
  const forget = () => {
    takenBack = 0;
    awaited = false;
    dropQuestion();
  };
  visitOver.on(forget);
  gameReset.on(forget);
  onGameMessage('plix:undo', dropQuestion);
}
