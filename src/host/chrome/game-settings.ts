// What a game page is told about its surroundings: whether sound is on, and how far to keep from the screen's edges.
import { computed, effect } from '@preact/signals';
import { soundOn, storeSound } from '../../common/sound-setting';
import { Timer } from '../../common/time';
import { boardConnected } from '../board-state';
import { cameraScores } from '../camera-state';
import { frameLoaded, onGameMessage, postToGame } from '../frame';
import { portraitGame } from '../layout';
import { padOpen, resting } from '../pad/state';
import { gameKey, inDrill, onBreak } from '../session';

const SOUND_AFTER_LOAD_MS = 300;
const INSETS_EVERY_MS = 700;
const INSETS_AFTER_RESIZE_MS = 120;
const RAILLESS_HEIGHT_PX = 500;
const MENU_BUTTON_PX = 52;
const SCORE_TAB_PX = 48;

const sendSound = (on = soundOn()): void => postToGame({ type: 'plix:sound', on });

/** The announcer has a switch of its own beside this one. */
export function setEffects(on: boolean): void {
  storeSound(on);
  sendSound(on);
}

export function setSound(on: boolean): void {
  setEffects(on);
  window.plixCaller?.set(on);
}

/** In the game's own margin, which is told of it. */
export const scoreTabShown = computed(
  () =>
    !!gameKey.value &&
    !(
      portraitGame.value ||
      inDrill.value ||
      padOpen.value ||
      resting.value ||
      onBreak.value ||
      boardConnected.value ||
      cameraScores.value
    ),
);

const safeInset = (side: 'L' | 'R' | 'B'): number =>
  Number.parseFloat(document.documentElement.style.getPropertyValue(`--q${side}`)) || 0;

function sendInsets(): void {
  const edgeToEdge = innerHeight <= RAILLESS_HEIGHT_PX && !portraitGame.value;
  const insets = edgeToEdge
    ? { l: safeInset('L') + (inDrill.value ? 0 : MENU_BUTTON_PX), r: safeInset('R'), b: safeInset('B') }
    : { l: 0, r: 0, b: 0 };
  if (scoreTabShown.value) insets.r += SCORE_TAB_PX;
  postToGame({ type: 'plix:insets', ...insets });
}

export function startGameSettings(): void {
  const afterLoad = new Timer();
  const afterResize = new Timer();
  frameLoaded.on(() => afterLoad.start(SOUND_AFTER_LOAD_MS, sendSound));
  // Before the first draw, so that the page does not jump aside once it shows.
  onGameMessage('plix:ready', sendInsets);
  window.addEventListener('resize', () => afterResize.start(INSETS_AFTER_RESIZE_MS, sendInsets));
  effect(sendInsets);
  setInterval(sendInsets, INSETS_EVERY_MS);
}
