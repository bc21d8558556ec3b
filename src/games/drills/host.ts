// What the page asks of the app around it. Opened on its own, it does without.
import { BUILT_KEYS } from 'virtual:built-games';
import { computed, signal } from '@preact/signals';
import { defaultName } from '../../common/names';
import { soundOn, storeSound } from '../../common/sound-setting';
import { storage } from '../../common/storage';
import { BOARD_MODE_KEY } from '../../contract/dart';
import type { RosterEntry } from '../../contract/launch';
import type { HostMessage } from '../../contract/messages';
import { fromHost, inApp, PlixStats, postToHost } from '../bridge';
import type { DrillKey } from './rules';

export const boardConnected = signal(false);
/** The player has asked to score by hand, board or no board. */
export const manual = signal(false);
export const sound = signal(true);
/** Camera scoring, as its button tells it; null where the device has none. */
export const cameraSays = signal<'on' | 'off' | null>(null);
const cameraScores = signal(false);

export const scorer = computed(() => {
  if (cameraScores.value) return 'camera';
  return boardConnected.value ? 'board' : 'hand';
});
export const scoresByHand = computed(() => !cameraScores.value && (manual.value || !boardConnected.value));

/** Where the camera can score, it's that or the page's own buttons: both at once would count a dart twice. */
const cameraOrHand = computed(() => cameraSays.value !== null && !boardConnected.value);
/** With no board and no camera, nothing else can score. */
export const handOnly = computed(() => !cameraOrHand.value && !boardConnected.value && !manual.value);

/** The app changes these without a word to the page, so they are looked up again and again. */
export function lookAtHost(): void {
  boardConnected.value = fromHost((host) => host.plixBoard?.state) === 'connected';
  cameraSays.value = fromHost((host) => host.plixCameraSetup?.button()) ?? null;
  cameraScores.value = !!fromHost((host) => host.plixCamera?.running());
  manual.value = storage.get(BOARD_MODE_KEY) === 'manual';
  sound.value = soundOn();
}

export function setManual(on: boolean): void {
  storage.set(BOARD_MODE_KEY, on ? 'manual' : 'doza');
  manual.value = on;
}

/** `button` is the page's own; the app's menu opens beside it. */
export function pressCamera(button: Element): void {
  const { x, y, width, height } = button.getBoundingClientRect();
  const { left = 0, top = 0 } = window.frameElement?.getBoundingClientRect() ?? {};
  fromHost((host) => host.plixCameraSetup?.open(new DOMRect(x + left, y + top, width, height)));
}

export function chooseHand(on: boolean): void {
  if (cameraOrHand.value) fromHost((host) => host.plixCamera?.set(!on));
  else setManual(on);
  lookAtHost();
}

export function setSound(on: boolean): void {
  storeSound(on);
  sound.value = on;
  fromHost((host) => host.plixCaller?.set(on));
  window.postMessage({ type: 'plix:sound', on } satisfies HostMessage, '/');
}

export const openHub = (): void => location.replace('?g=hub');
export const openDrill = (key: DrillKey): void => location.replace(`?g=${key}&from=hub`);

export function closePage(): void {
  if (inApp) postToHost({ type: 'plix:close' });
  else history.back();
}

export const hasFreeThrow = BUILT_KEYS.includes('practice');
export const hasRivareVezariv = BUILT_KEYS.includes('rize-zev');

/** Whoever opened the hub plays on, and alone. */
const players = (): RosterEntry[] => [PlixStats.roster?.find(({ cpu }) => !cpu) ?? { name: defaultName(0) }];

export function openFreeThrow(): void {
  fromHost((host) => host.plixLaunch?.('practice', players(), { title: 'Practice', autostart: true }));
}

export function openRivareVezariv(): void {
  const options = { title: 'Rivare Vezariv', autostart: true, mode: 'practice' };
  if (inApp) fromHost((host) => host.plixLaunch?.('rize-zev', players(), options));
  else location.assign('lab/rize-zev/index.html?practice=1');
}
