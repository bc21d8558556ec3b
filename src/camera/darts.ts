// What the camera sees of play: darts, and darts being taken out.

import { MISS, VISIT_DARTS } from '../common/dart';
import { numberOf, oneOf } from '../common/fields';
import { sleep } from '../common/time';
import { askWhetherOver, pulledUndone } from '../host/ask-whether-over';
import { boardConnected } from '../host/board-state';
import { cameraRunning } from '../host/camera-state';
import { fillVisit } from '../host/fill-visit';
import { afterFix } from '../host/fix/held';
import { gameAnswered, gameTurn } from '../host/frame';
import { gameSend } from '../host/gate';
import { turn } from '../host/router/router';
import { dartsInTurn } from '../host/router/rules';
import { personMayScore } from '../host/seats';
import { gameKey, inDrill, onBreak } from '../host/session';
import { toast } from '../host/toast';
import type { CameraDart } from '../native/camera';
import { plixLog } from '../service/activity-log';
import { photographEmptyBoard } from './training';

const MISS_GAP_MS = 200;

let pulledOnBreak = false;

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

/** A match that was resumed knows of darts that the app doesn't. */
const dartsCounted = (): number => gameTurn()?.darts ?? dartsInTurn(turn.value);

/** With misses for the darts that flew past the board, or fell out of it. */
async function fillShortVisit(): Promise<void> {
  pulledOnBreak = onBreak.value;
  // The third dart may only just have landed.
  await gameAnswered();
  if (!mayScore()) return;
  if (pulledUndone()) {
    if (gameKey.value === 'x01' || (inDrill.value && dartsCounted() > 0)) askWhetherOver(true);
    return;
  }
  if (dartsCounted() === 0) return;
  fillVisit(MISS_GAP_MS, () => mayScore() && gameSend({ type: 'dart', dart: { ...MISS }, src: 'camera' }));
  // Nobody's next dart may come in between.
  await sleep(VISIT_DARTS * MISS_GAP_MS);
}

/** The darts may be out without the camera's word of it. */
async function askIfOpen(): Promise<void> {
  await gameAnswered();
  if (mayScore() && gameKey.value !== 'practice' && dartsCounted() > 0) askWhetherOver();
}

export function startAskingWhetherOver(): void {
  cameraRunning.subscribe((running) => void (running && askIfOpen()));
  onBreak.subscribe((on) => {
    if (!on && pulledOnBreak) void askIfOpen();
    pulledOnBreak = false;
  });
}
