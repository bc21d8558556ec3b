// The switches and values that each front end's settings show, in the words they share.
import { signal } from '@preact/signals';
import { setNoBoard } from '../../board/link';
import { recordOf, textOf } from '../../common/fields';
import { soundOn } from '../../common/sound-setting';
import type { Switch } from '../../contract/hooks';
import { noBoard, plixTakeout } from '../../host/board-state';
import { setEffects } from '../../host/chrome/game-settings';
import { toast } from '../../host/toast';
import { refreshed } from '../refreshed';

export interface DeviceSetting {
  title: string;
  line?: string;
  /** A switch's state. */
  on?: boolean;
  /** On the right; a row with neither leads somewhere, and has an arrow there. */
  value?: string;
  press(): void;
}

const TAKEOUT_STEPS = [0, 5, 10, 15];

/** Most settings live in storage, which tells nobody of a change. */
const toggle = ({ on, set }: Switch) => ({
  on: on(),
  press() {
    set(!on());
    refreshed.value++;
  },
});

export const byHandSetting = (): DeviceSetting => ({
  title: 'Score by hand',
  line: 'Shows the score pad, no board needed',
  ...toggle({ on: noBoard, set: setNoBoard }),
});

function stepTakeout(): void {
  const at = TAKEOUT_STEPS.indexOf(plixTakeout.get());
  plixTakeout.set(at < 0 ? 5 : (TAKEOUT_STEPS[(at + 1) % TAKEOUT_STEPS.length] ?? 0));
}

export function takeoutSetting(): DeviceSetting {
  const seconds = plixTakeout.get();
  return {
    title: 'Darts out (scoring by hand)',
    line: seconds ? `${seconds} s countdown, then the next player` : 'Instant: straight to the next player',
    value: seconds ? `${seconds} s` : 'Instant',
    press: stepTakeout,
  };
}

function setCaller(on: boolean): void {
  window.plixCaller?.set(on);
  if (on) window.plixAnnounceTest?.();
}

export const announcerSetting = (): DeviceSetting => ({
  title: 'Announcer',
  line: 'Calls your scores, checkouts and game shot',
  ...toggle({ on: () => window.plixCaller?.on() ?? true, set: setCaller }),
});

export const soundSetting = (): DeviceSetting => ({
  title: 'Sound effects',
  ...toggle({ on: soundOn, set: setEffects }),
});

/** Null where the device cannot listen. */
export function voiceSetting(): DeviceSetting | null {
  const voice = window.plixVoice;
  if (!voice?.available) return null;
  return { title: 'Voice scoring', line: '501 and 301: just say your score', ...toggle(voice) };
}

/** Null where there is no camera to score with. */
export function cameraSetting(line: string): DeviceSetting | null {
  const camera = window.plixCamera;
  return camera?.available() ? { title: 'Camera scoring (beta)', line, ...toggle(camera) } : null;
}

const webBusy = signal(false);

async function toggleWeb(running: boolean): Promise<void> {
  if (webBusy.value) return;
  webBusy.value = true;
  try {
    await (running ? window.plixWeb?.stop() : window.plixWeb?.start());
  } catch (error) {
    toast(textOf(recordOf(error).message) || 'Could not start web mode');
  }
  webBusy.value = false;
  refreshed.value++;
}

/** Null on a device that cannot serve the app. */
export function webSetting(sharing: string): DeviceSetting | null {
  const web = window.plixWeb;
  if (!web?.available) return null;
  const { running = false, url } = web.status ?? {};
  return {
    title: 'Web mode',
    line: running ? sharing : 'Play in a computer’s browser on this Wi-Fi',
    on: running,
    press: () => void toggleWeb(running),
    ...(running && !url && { line: 'Not on Wi-Fi · connect to Wi-Fi first' }),
  };
}
