/*
 * Connects games to the announcer. Messages from a game and the functions put on window end in the
 * same handlers, which pass valid clip names to one shared queue. A call is dropped while fixBusy
 * is set, or when either the announcer's own switch or the general sound setting is off.
 */
import { soundOn } from '../../common/sound-setting';
import { storage } from '../../common/storage';
import { stopSpeech } from '../../native/speech';
import { onGameMessage } from '../frame';
import { fixBusy } from '../session';
import { claimPlayback, clipPlayer, unlockAudio } from './audio';
import { CallQueue, clipNames } from './queue';

const SWITCH_KEY = 'plix-caller';
const RESET_KEY = 'plix-ann-v1';

const calls = new CallQueue(clipPlayer);

function plixSay(text: string): void {
  // Text that isn't empty does nothing here. A message without text arrives as an empty one and so
  // stops speech.
  if (!text && !fixBusy.value) stopSpeech();
}

const plixCaller = {
  available: true,
  on: (): boolean => storage.get(SWITCH_KEY) !== 'off',
  set(on: boolean): void {
    storage.set(SWITCH_KEY, on ? 'on' : 'off');
    if (!on) plixSay('');
  },
};

function plixAnnounce(clips: unknown): void {
  const names = clipNames(clips);
  if (fixBusy.value || !plixCaller.on() || !soundOn() || names.length === 0) return;
  claimPlayback();
  unlockAudio();
  calls.add(names);
}

function plixAnnounceTest(): void {
  unlockAudio();
  if (!calls.busy) plixAnnounce('game-on');
}

export function startAnnouncer(): void {
  // Every device starts with the announcer on once, whatever an older build had stored.
  if (storage.get(RESET_KEY) === null) {
    // The marker is stored along with this removal, so an "off" chosen later survives the next
    // start.
    storage.remove(SWITCH_KEY);
    storage.set(RESET_KEY, '1');
  }
  // Capturing at the document, these run even when a handler further in stops the event.
  for (const type of ['touchend', 'pointerup', 'click', 'keydown']) {
    document.addEventListener(type, unlockAudio, { capture: true, passive: true });
  }
  onGameMessage('plix:announce', ({ clips }) => plixAnnounce(clips));
  onGameMessage('plix:say', ({ text }) => plixSay(String(text ?? '')));
  Object.assign(window, { plixCaller, plixAnnounce, plixAnnounceTest, plixSay } satisfies Partial<Window>);
}
