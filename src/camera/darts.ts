// What the camera sees of play: darts, and darts being taken out.

import { MISS } from '../common/dart';
import { numberOf, oneOf } from '../common/fields';
import { boardConnected } from '../host/board-state';
import { cameraRunning } from '../host/camera-state';
import { fillVisit } from '../host/fill-visit';
import { gameAnswered } from '../host/frame';
import { gameSend } from '../host/gate';
import { turn } from '../host/router/router';
import { dartsInTurn } from '../host/router/rules';
import { personMayScore } from '../host/seats';
import type { CameraDart } from '../native/camera';
import { plixLog } from '../service/activity-log';
import { photographEmptyBoard } from './training';

const MISS_GAP_MS = 200;

/** Beside a board the camera only takes photos. */
const mayScore = (): boolean => cameraRunning.value && !boardConnected.value && personMayScore();

export function hearDart({ segment, multiplier, ring, label }: CameraDart): void {
  if (!mayScore()) return;
  const hit = { segment: numberOf(segment) ?? 0, multiplier: numberOf(multiplier) ?? 0 };
  const side = oneOf(ring, ['inner', 'outer']);
  plixLog('camera', { dart: label });
  gameSend({ type: 'dart', dart: { ...hit, ...(side && { ring: side }) }, src: 'camera' });
}

/** The darts of a short visit that missed the board, or fell out of it. */
export async function hearTakeout(): Promise<void> {
  if (!cameraRunning.value) return;
  photographEmptyBoard();
  // The third dart may only just have landed.
  await gameAnswered();
  if (dartsInTurn(turn.value) === 0 || !mayScore()) return;
  fillVisit(MISS_GAP_MS, () => mayScore() && gameSend({ type: 'dart', dart: { ...MISS }, src: 'camera' }));
}
