import { askGame } from '../frame';
import { liveMatch } from '../online';
import { fixBusy, fixOpen, gameReset, inGame } from '../session';
import { toast } from '../toast';
import { startKeepingHistory } from './keeper';
import { CANNOT_UNDO, startUndo } from './undo';

/** The peer is sent an undo made through the game's hook, but could not follow a replay. */
function undoForBoth(): void {
  const undone = askGame((game) => {
    game.plixUndo?.();
    return !!game.plixUndo;
  });
  toast(undone ? 'Online game: last dart undone for both players' : CANNOT_UNDO);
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
}
