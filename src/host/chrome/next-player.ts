import { MISS, VISIT_DARTS } from '../../common/dart';
import { fillVisit } from '../fill-visit';
import { askGame } from '../frame';
import { manualDart } from '../pad/entry';
import { resting } from '../pad/state';
import { turn } from '../router/router';
import { isFinished } from './questions';

const MISS_GAP_MS = 260;

/** Between two visits there is nobody to pass over. Between two legs a dart, which doesn't count, begins the next. */
export function nextPlayer(): void {
  if (resting.value) {
    if (!isFinished()) manualDart(MISS);
    return;
  }
  const { ended, count } = turn.value;
  const hint = askGame((game) => (game.plixTurn ? game.plixTurn() : { showing: false }));
  // The screen still names whoever has thrown last, and passes on by itself.
  const passesOn = hint?.showing && (ended || count >= VISIT_DARTS);
  if (hint && !passesOn) fillVisit(MISS_GAP_MS, () => manualDart(MISS));
}
