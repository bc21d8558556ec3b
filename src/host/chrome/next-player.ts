import { MISS, VISIT_DARTS } from '../../common/dart';
import { Timer } from '../../common/time';
import { onGameMessage } from '../frame';
import { manualDart } from '../pad/entry';
import { turn } from '../router/router';
import { dartsInTurn } from '../router/rules';
import { gameReset } from '../session';

const MISS_GAP_MS = 260;
const nextMiss = new Timer();

function sendMisses(left: number): void {
  // Armed first, so that the game's answer to this miss can call the next one off.
  if (left > 1) nextMiss.start(MISS_GAP_MS, () => sendMisses(left - 1));
  else nextMiss.cancel();
  manualDart(MISS);
}

/** Fills the rest of the visit with misses. */
export const nextPlayer = (): void => sendMisses(VISIT_DARTS - dartsInTurn(turn.value));

// Some games have visits of fewer than three darts: a miss too many would be the next player's.
onGameMessage('plix:visit-end', () => nextMiss.cancel());
onGameMessage('plix:undo', () => nextMiss.cancel());
gameReset.on(() => nextMiss.cancel());
