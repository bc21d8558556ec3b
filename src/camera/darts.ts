// What the camera sees of play: darts, and darts being taken out.

import { MISS, VISIT_DARTS } from '../common/dart';
import { numberOf, oneOf } from '../common/fields';
import { sleep } from '../common/time';
import { boardConnected } from '../host/board-state';
import { cameraRunning } from '../host/camera-state';
import { fillVisit } from '../host/fill-visit';
import { report } from '../host/fix/held';
import { gameAnswered } from '../host/frame';
import { gameSend } from '../host/gate';
import { turn } from '../host/router/router';
import { dartsInTurn } from '../host/router/rules';
import { personMayScore } from '../host/seats';
import { toast } from '../host/toast';
import type { CameraDart } from '../native/camera';
import { plixLog } from '../service/activity-log';
import { photographEmptyBoard } from './training';

const MISS_GAP_MS = 200;

/** Beside a board the camera only takes photos. */
const mayScore = (): boolean => cameraRunning.value && !boardConnected.value && personMayScore();

export const hearDart = (seen: CameraDart): void => report('dart', (_, stray) => score(seen, stray));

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
  report('takeout', fillShortVisit);
}

/** With misses for the darts that flew past the board, or fell out of it. */
async function fillShortVisit(): Promise<void> {
  // The third dart may only just have landed.
  await gameAnswered();
  if (dartsInTurn(turn.value) === 0 || !mayScore()) return;
  fillVisit(MISS_GAP_MS, () => mayScore() && gameSend({ type: 'dart', dart: { ...MISS }, src: 'camera' }));
  // Nobody's next dart may come in between.
  await sleep(VISIT_DARTS * MISS_GAP_MS);
}
