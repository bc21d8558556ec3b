// A venue's tablet signs itself in as the venue's, tells how it is doing, and does what the service asks of it.

import { board } from '../board/link';
import { post } from '../common/api';
import { recordsOf } from '../common/fields';
import { isRecord } from '../common/guard';
import { gameName } from '../host/game-table';
import { running } from '../host/session';
import { activityLog, forgetActivity, plixLog } from '../service/activity-log';
import { deviceId } from '../service/device-id';

const FIRST_SIGN_IN_MS = 2000;
const FIRST_REPORT_MS = 4000;
const REPORT_MS = 10_000;
const BOARD_MESSAGES = 25;

/**
 * Built anew for each message, so an address the board gets later reaches the service with the
 * next one.
 */
const identity = () => ({
  device_id: deviceId(),
  venue_key: window.PLIX_VENUE?.key,
  board_ip: board.ip || null,
});

/**
 * An answer without a venue leaves window.plixVenue as it was.
 */
async function registerKiosk(): Promise<void> {
  const answer = await post('/kiosk', { action: 'register', ...identity() });
  const venue = answer?.body.venue;
  if (!isRecord(venue)) return;
  window.plixVenue = venue;
  console.info(`[venue] signed in as ${venue.name}`);
}

const COMMANDS = new Map([
  ['update', () => void window.plixUpdateNow?.()],
  [
    'calibrate',
    () => {
      plixLog('calibrate', { requested: 'admin' });
      void window.plixCalibrate?.();
    },
  ],
]);

/**
 * Set while a report is on its way. The timer ticks every 10 s regardless, and a second report
 * would carry the same events again, as they are forgotten only after the answer.
 */
let reporting = false;
let lastScreen = '';

/**
 * Logs a screen only when it differs from the last report's. After a game that was in-game, so
 * coming back to home is logged again.
 */
function screenNow(): string {
  if (running.value) return 'in-game';
  const screen = window.plixScreen?.() ?? 'home';
  if (screen !== lastScreen) plixLog('screen', { screen });
  return screen;
}

export async function heartbeat(): Promise<void> {
  if (reporting) return;
  reporting = true;
  lastScreen = screenNow();
  // Read after screenNow, so that a change of screen it has just logged goes out in this same
  // report.
  const events = activityLog();
  const status = {
    version: window.PLIX_VERSION ?? null,
    screen: lastScreen,
    game: running.value && gameName(running.value.key),
    board: board.state,
    board_ip: board.ip || null,
    board_log: board.log.slice(-BOARD_MESSAGES),
  };
  const answer = await post('/kiosk', { action: 'heartbeat', ...identity(), status, events });
  reporting = false;
  // A failed report keeps its events for the next.
  if (!answer?.ok) return;
  forgetActivity(events);
  // A command without an entry in the map is passed over.
  for (const { type } of recordsOf(answer.body.commands)) COMMANDS.get(String(type))?.();
}

/** On any device but a venue's this does nothing. */
export function startKiosk(): void {
  if (!window.PLIX_VENUE?.key) return;
  setTimeout(registerKiosk, FIRST_SIGN_IN_MS);
  board.status.on((state) => void (state === 'connected' && registerKiosk()));
  window.addEventListener('online', registerKiosk);
  setTimeout(() => {
    void heartbeat();
    setInterval(heartbeat, REPORT_MS);
  }, FIRST_REPORT_MS);
}
