import { MISS, VISIT_DARTS } from '../../common/dart';
import { fillVisit } from '../fill-visit';
import { history } from '../fix/keeper';
import { askGame } from '../frame';
import { manualDart } from '../pad/entry';
import { resting } from '../pad/state';
import { turn, visitOver } from '../router/router';
import { gameReset } from '../session';

const MISS_GAP_MS = 260;

/** What "Next player" does until the visit is over that the screen named as the menu opened, and hides since. */
let pass: (() => void) | null = null;
const forget = (): void => void (pass = null);
visitOver.on(forget);
gameReset.on(forget);

const endVisit = (): void => fillVisit(MISS_GAP_MS, () => manualDart(MISS));
/** A dart, which doesn't count. */
const beginLeg = (): void => void (resting.value && !history.value.over && manualDart(MISS));

/** Between two visits there is nobody to pass over. */
export function noteWhoIsUp(): void {
  const { ended, count } = turn.value;
  const hint = askGame((game) => (game.plixTurn ? game.plixTurn() : { showing: false }));
  // The screen still names whoever has thrown last, and passes on by itself.
  const passesOn = hint?.showing && (ended || count >= VISIT_DARTS);
  pass = hint && !passesOn ? endVisit : null;
  if (resting.value) pass = beginLeg;
}

export const nextPlayer = (): void => pass?.();
