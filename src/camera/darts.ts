// What the camera sees of play: darts, and darts being taken out.

import { MISS, VISIT_DARTS } from '../common/dart';
import { numberOf, oneOf } from '../common/fields';
import { sleep } from '../common/time';
import { boardConnected } from '../host/board-state';
import { cameraRunning } from '../host/camera-state';
import { fillVisit } from '../host/fill-visit';
import { afterFix } from '../host/fix/held';
import { gameAnswered, gameTurn, onGameMessage } from '../host/frame';
import { gameSend, inputSent } from '../host/gate';
import { turn, visitOver } from '../host/router/router';
import { ASK_WHETHER_OVER, dartsInTurn } from '../host/router/rules';
import { personMayScore, plixCpuTurn } from '../host/seats';
import { fixBusy, gameKey, gameReset } from '../host/session';
import { toast } from '../host/toast';
import type { CameraDart } from '../native/camera';
import { plixLog } from '../service/activity-log';
import { photographEmptyBoard } from './training';

const MISS_GAP_MS = 200;

/** A person's darts that an undo has taken back and nobody has entered anew. They are in the board all the same. */
let takenBack = 0;
onGameMessage('plix:undo', () => plixCpuTurn() || takenBack++);
inputSent.on((input) => {
  // What the camera sees is the next dart. Fix a score plays the same ones again.
  const entered = fixBusy.value || (input.type === 'dart' && input.src !== 'camera');
  if (entered) takenBack = Math.max(0, takenBack - 1);
});
visitOver.on(() => (takenBack = 0));
gameReset.on(() => (takenBack = 0));

/** Beside a board the camera only takes photos. */
const mayScore = (): boolean => cameraRunning.value && !boardConnected.value && personMayScore();

/** Under Fix a score it waits: the camera tells of a dart once. */
export const hearDart = (seen: CameraDart): void => afterFix('dart', (_, stray) => score(seen, stray), true);

function score({ segment, multiplier, ring, label }: CameraDart, stray?: string): void {
  if (!mayScore()) return;
  if (stray) return void toast(stray);
  const hit = { segment: numberOf(segment) ?? 0, multiplier: numberOf(multiplier) ?? 0 };
  const side = oneOf(ring, ['inner', 'outer']);
  plixLog('camera', { dart: label });
  gameSend({ type: 'dart', dart: { ...hit, ...(side && { ring: side }) }, src: 'camera' });
}

export function hearTakeout(): void {
  if (!cameraRunning.value) return;
  photographEmptyBoard();
  afterFix('takeout', fillShortVisit, true);
}

/** With misses for the darts that flew past the board, or fell out of it. */
async function fillShortVisit(): Promise<void> {
  // The third dart may only just have landed.
  await gameAnswered();
  const unsettled = takenBack > 0;
  takenBack = 0;
  if (!mayScore()) return;
  if (unsettled) {
    if (gameKey.value === 'x01') toast(ASK_WHETHER_OVER);
    return;
  }
  // A match that was resumed knows of darts that the app doesn't.
  const counted = gameTurn()?.darts ?? dartsInTurn(turn.value);
  if (counted === 0) return;
  fillVisit(MISS_GAP_MS, () => mayScore() && gameSend({ type: 'dart', dart: { ...MISS }, src: 'camera' }));
  // Nobody's next dart may come in between.
  await sleep(VISIT_DARTS * MISS_GAP_MS);
}
