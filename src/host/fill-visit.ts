import { VISIT_DARTS } from '../common/dart';
import { Timer } from '../common/time';
import { gameTurn, onGameMessage } from './frame';
import { turn } from './router/router';
import { dartsInTurn } from './router/rules';
import { gameReset } from './session';

const next = new Timer();
let sending = false;

/** The dart that is being sent is made up: nobody has thrown it. */
export const isFilling = (): boolean => sending;

/**
 * Sends the misses that the visit in play lacks, the first at once. It stops where the visit ends: some have fewer than
 * three darts, and a miss too many would be the next player's.
 */
export function fillVisit(everyMs: number, sendMiss: () => void): void {
  const seat = gameTurn()?.seat;
  const send = (left: number): void => {
    if (gameTurn()?.seat !== seat) return;
    // Armed first, so that the game's answer to this miss can call the next one off.
    if (left > 1) next.start(everyMs, () => send(left - 1));
    else next.cancel();
    sending = true;
    sendMiss();
    sending = false;
  };
  send(VISIT_DARTS - dartsInTurn(turn.value));
}

onGameMessage('plix:visit-end', () => next.cancel());
onGameMessage('plix:undo', () => next.cancel());
gameReset.on(() => next.cancel());
