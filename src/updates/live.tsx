/*
 * Keeps a native app's web bundle current while it runs. At the start it marks the running bundle
 * as good, tells the player if it is new, and ties one `Updater` to the app's state. Separate
 * timers then make that updater look for a newer bundle and switch to it once the device is idle.
 * Touches, keys and closed games start the idle time again.
 */
import './notice.css';
import { MINUTE_MS } from '../common/calendar';
import { isOwnDevice } from '../common/edition';
import { storage } from '../common/storage';
import { sleep } from '../common/time';
import { boardSetupOpen } from '../host/board-state';
import { onlineMatch } from '../host/online';
import { gameClosed, inGame } from '../host/session';
import type { LiveUpdateFacility } from '../native/live-update';
import { plixLog } from '../service/activity-log';
import { mount } from '../ui/mount';
import { siteFile } from './site-file';
import { Updater } from './updater';
import { LAST_VERSION_KEY } from './version';

const FIRST_CHECK_MS = 4000;
const FIRST_DEV_CHECK_MS = 10_000;
const CHECK_EVERY_MS = 15 * MINUTE_MS;
/**
 * Asking makes no request, so it can be done far more often than a check. An idle spell is noticed
 * about 20 seconds late at most.
 */
const APPLY_EVERY_MS = 20_000;
const NOTICE_AFTER_MS = 1200;
const NOTICE_LASTS_MS = 5450;

/** Also records this version as the last that ran. */
async function wasJustUpdated(facility: LiveUpdateFacility, version: string): Promise<boolean> {
  // Must be read before the next line overwrites it.
  const previous = storage.get(LAST_VERSION_KEY);
  // Where the version can't be kept, the notice would otherwise come back at every start of a
  // downloaded bundle.
  if (!storage.set(LAST_VERSION_KEY, version)) return false;
  if (previous !== null) return previous !== version;
  // Builds from before the version was recorded.
  const current = await facility.current().catch(() => undefined);
  return !!current?.bundle && current.bundle.id !== 'builtin';
}

async function tellIfUpdated(facility: LiveUpdateFacility, version: string): Promise<void> {
  if (!(await wasJustUpdated(facility, version))) return;
  await sleep(NOTICE_AFTER_MS);
  const remove = mount(
    <p id="qupdated" role="status">
      ✓ PLIX updated
    </p>,
  );
  // The notice shows from 1.2 s to about 6.65 s after the version was compared.
  setTimeout(remove, NOTICE_LASTS_MS);
}

export function startLiveUpdates(facility: LiveUpdateFacility): void {
  const runningVersion = window.PLIX_VERSION ?? '';
  console.info(`[update] running ${runningVersion || 'unknown'}`);
  facility.markGood().catch(() => {});
  void tellIfUpdated(facility, runningVersion);

  const channel = isOwnDevice() ? 'app-update-home' : 'app-update';
  const updater = new Updater({
    facility,
    runningVersion,
    manifest: () => siteFile(`/${channel}/manifest.json`),
    // Whoever waits for an online opponent is as good as playing, and a computer may play what this device serves.
    inGame: () => inGame() || onlineMatch.value !== null || !!window.plixWeb?.status?.clients,
    // This and `handsElsewhere` hold back only the idle switch; `updateNow` waits for `inGame`
    // alone.
    addingPlayers: () => window.plixScreen?.() === 'players',
    handsElsewhere: () => boardSetupOpen.value || window.plixScreen?.() === 'link',
    log(step, version) {
      console.info(`[update] ${step} ${version}`);
      plixLog('update', { step, version });
    },
  });
  // Listening in the capture phase hears a press even if an element further down stops it from
  // bubbling.
  for (const type of ['touchstart', 'mousedown', 'keydown']) {
    window.addEventListener(type, () => updater.touched(), { capture: true, passive: true });
  }
  // Taps in a game's own document are not heard here, and a game scored by a board needs none.
  gameClosed.on(() => updater.touched());

  const check = () => updater.check();
  setTimeout(check, runningVersion === 'dev' ? FIRST_DEV_CHECK_MS : FIRST_CHECK_MS);
  setInterval(check, CHECK_EVERY_MS);
  setInterval(() => updater.applyIfIdle(), APPLY_EVERY_MS);
  window.plixCheckUpdate = check;
  window.plixUpdateNow = () => updater.updateNow();
}
