import { sleep } from '../common/time';
import { toast } from '../host/toast';
import { plixLog } from '../service/activity-log';
import type { DozaBoard } from './client';
import { board } from './link';

const REPORT_PATIENCE_MS = 10_000;
const LOOK_MS = 250;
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

const CAMERAS = 4;

/** What the board's cameras make of a calibration, in words, once all have spoken or the board has had its time. */
export async function cameraReport(calibrate: () => Promise<void>): Promise<string> {
  const ready = new Map<number, boolean>();
  const stopListening = board.camera.on((camera, sees) => ready.set(camera, sees));
  const hear = async () => {
    for (let waited = 0; ready.size < CAMERAS && waited < REPORT_PATIENCE_MS; waited += LOOK_MS) await sleep(LOOK_MS);
  };
  const calibrated = calibrate();
  await hear();
  // A silent board is being linked afresh by now, and is asked once more.
  if (!ready.size) await calibrated;
  if (!ready.size && board.connected) await hear();
  stopListening();
  if (!board.connected) return 'Lost the board. Check it’s on and on the same Wi-Fi.';
  const blind = [...ready].flatMap(([camera, sees]) => (sees ? [] : [camera])).sort();
  if (blind.length) return `Camera ${blind.join(', ')} can’t see the board: clear it and check the ring light.`;
  if (ready.size === CAMERAS) return 'Calibrated: all 4 cameras ready.';
  return 'The board didn’t report its cameras. Throw a dart: if it scores, you’re ready.';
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
