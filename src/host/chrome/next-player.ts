import { MISS } from '../../common/dart';
import { fillVisit } from '../fill-visit';
import { askGame } from '../frame';
import { manualDart } from '../pad/entry';
import { resting } from '../pad/state';
import { isFinished } from './questions';

const MISS_GAP_MS = 260;

/** Between two visits there is nobody to pass over. Between two legs a dart, which doesn't count, begins the next. */
export function nextPlayer(): void {
  const hint = askGame((game) => (game.plixTurn ? game.plixTurn() : 'unknown'));
  if (hint) fillVisit(MISS_GAP_MS, () => manualDart(MISS));
  else if (resting.value && !isFinished()) manualDart(MISS);
}
