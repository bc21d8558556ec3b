import { askGame } from '../frame';
import { liveMatch } from '../online';
import { byHand } from '../router/router';
import { fixBusy, fixOpen, gameReset, inGame } from '../session';
import { toast } from '../toast';
import { startKeepingHistory } from './keeper';
import { CANNOT_UNDO, startUndo } from './undo';

/** The match agrees on it with the peer, who could not follow a replay, and says what became of it. */
function undoForBoth(): void {
  const asked = askGame((game) => {
    game.plixUndo?.();
    return !!game.plixUndo;
  });
  if (!asked) toast(CANNOT_UNDO);
}

export function fxOpen(): void {
  if (!inGame()) return;
  if (liveMatch()) undoForBoth();
  else if (askGame((game) => !!game.plixUndo)) fixOpen.value = true;
  else toast('This game can’t change scores');
}

export function startFix(): void {
  startKeepingHistory();
  startUndo();
  gameReset.on((why) => {
    fixOpen.value = false;
    if (why !== 'start') fixBusy.value = false;
  });
  window.plixFixOpen = fxOpen;
  byHand.fix = fxOpen;
}
