import { sleep } from '../../common/time';
import { askGame, gameTurn } from '../frame';
import { reportedSeat } from '../seats';
import { type RunningGame, running } from '../session';
import { history } from './keeper';

const READY_LATEST_MS = 15_000;
const READY_LOOK_MS = 120;
const READY_WITHOUT_HOOK_MS = 450;

/** Waits until a dart would count in `game`, and answers for which seat (from 1); null when none will. */
export async function seatUp(game: RunningGame): Promise<number | 'anyone' | null> {
  const asksTurn = askGame((page) => !!page.plixTurn);
  if (!asksTurn) await sleep(READY_WITHOUT_HOOK_MS);
  // No later dart belongs in the next leg or the next game, so those are not waited for.
  const finished = () => running.value !== game || history.value.over || history.value.away;
  for (let waited = 0; waited <= READY_LATEST_MS && !finished(); waited += READY_LOOK_MS) {
    if (!asksTurn) return 'anyone';
    const hint = gameTurn();
    if (hint) return reportedSeat(hint);
    await sleep(READY_LOOK_MS);
  }
  return null;
}
