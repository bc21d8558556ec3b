import { MISS } from '../../common/dart';
import { fillVisit } from '../fill-visit';
import { askGame } from '../frame';
import { manualDart } from '../pad/entry';

const MISS_GAP_MS = 260;

/** Between two visits there is nobody to pass over. */
export function nextPlayer(): void {
  const hint = askGame((game) => (game.plixTurn ? game.plixTurn() : 'unknown'));
  if (hint) fillVisit(MISS_GAP_MS, () => manualDart(MISS));
}
