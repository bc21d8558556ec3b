import { sleep } from '../common/time';
import { toast } from '../host/toast';
import { plixLog } from '../service/activity-log';
import type { DozaBoard } from './client';
import { board } from './link';

const REPORT_PATIENCE_MS = 10_000;
const RELINK_PATIENCE_MS = 12_000;
const AFTER_RELINK_MS = 800;

/** A board that ignores "Calibrate" is most often listening to another app: takes it back and asks again. */
export async function relinkAndCalibrate(
  link: Pick<DozaBoard, 'reconnect' | 'waitConnected' | 'calibrate'>,
  stillWanted = () => true,
): Promise<void> {
  link.reconnect();
  if (!(await link.waitConnected(RELINK_PATIENCE_MS))) return;
  await sleep(AFTER_RELINK_MS);
  if (stillWanted()) link.calibrate();
}

/** Calibration outside the wizard; `tell` shows toasts. */
export async function calibrateBoard(tell = false): Promise<void> {
  const askedAt = Date.now();
  board.calibrate();
  if (tell) toast('Calibrating — board clear, ring light on');
  plixLog('calibrate', { requested: 'app' });
  await sleep(REPORT_PATIENCE_MS);
  // Idle: the player has disconnected meanwhile.
  if (board.lastReport >= askedAt || board.state === 'idle') return;
  plixLog('calibrate', { retry: 'no reply, re-linking the board' });
  if (tell) toast('Re-linking the board…');
  await relinkAndCalibrate(board);
}
