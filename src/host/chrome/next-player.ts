import { MISS, VISIT_DARTS } from '../../common/dart';
import { Timer } from '../../common/time';
import { askGame, gameTurn, onGameMessage } from '../frame';
import { manualDart } from '../pad/entry';
import { turn } from '../router/router';
import { dartsInTurn } from '../router/rules';
import { gameReset } from '../session';

const MISS_GAP_MS = 260;
const nextMiss = new Timer();

function sendMisses(left: number, seat: number | undefined): void {
  if (gameTurn()?.seat !== seat) return;
  // Armed first, so that the game's answer to this miss can call the next one off.
  if (left > 1) nextMiss.start(MISS_GAP_MS, () => sendMisses(left - 1, seat));
  else nextMiss.cancel();
  manualDart(MISS);
}

/** Fills the rest of the visit with misses. Between two visits there is nobody to pass over. */
export function nextPlayer(): void {
  const hint = askGame((game) => (game.plixTurn ? game.plixTurn() : 'unknown'));
  if (hint) sendMisses(VISIT_DARTS - dartsInTurn(turn.value), hint === 'unknown' ? undefined : hint.seat);
}

// Some games have visits of fewer than three darts: a miss too many would be the next player's.
onGameMessage('plix:visit-end', () => nextMiss.cancel());
onGameMessage('plix:undo', () => nextMiss.cancel());
gameReset.on(() => nextMiss.cancel());
