// Starts and stops the camera, and keeps its live picture where the page leaves room for it.
import { computed, effect, signal } from '@preact/signals';
import { errorMessage, isRecord } from '../common/guard';
import { Timer } from '../common/time';
import type { CameraArea, CameraGeo, CamSetup } from '../contract/camera';
import { boardConnected, boardState } from '../host/board-state';
import { cameraFace } from '../host/camera-button';
import { cameraBlind, cameraRunning, cameraWanted, picture } from '../host/camera-state';
import { turnBoardVisit } from '../host/computer/turn-board/visit';
import { gameCovered } from '../host/covers';
import { cover } from '../host/launch';
import { windowIsTall, windowSize } from '../host/layout';
import { drillKeysShown, padShown } from '../host/pad/state';
import { gameClosed } from '../host/session';
import { toast } from '../host/toast';
import type { CameraPlugin } from '../native/camera';
import { OUT_OF_SIGHT, pictureArea } from './area';
import { chosenCamera } from './cameras';
import {
  blind,
  broken,
  cameraPlace,
  device,
  forgetSight,
  hasLockedOn,
  isTablet,
  playedOn,
  setupOpen,
  setupScreen,
  sight,
  tellsSight,
  wantsCamera,
} from './state';
import { newCapture } from './training';

const CHECK_MS = 700;
/** Longer than any camera takes, but for a person who is being asked for access to it. */
const STALLED_MS = 6000;
/** Until the set-up screen opens by itself. One that has found the board before mostly finds it again. */
const GREET_MS = { known: 2500, strange: 600 };
const FRESH_GEO_MS = 2000;
const MOST_FAILURES = 2;

const foreground = signal(!document.hidden);
let busy = false;
let failures = 0;
let toldDenied = false;
let lastGeoAt = 0;
let placed = '';
const greeting = new Timer();
const stalling = new Timer();

/** The set-up screen had the picture, or the device has turned: it has to be told its place again. */
export const forgetPlace = (): void => void (placed = '');

const mayGreet = (): boolean => !playedOn.value && boardState.value === 'idle';

/** The score pad takes the picture's place; so do a drill's keys on a phone, which has no room for both. */
const showsPicture = computed(() => {
  const keysNeedRoom = padShown.value || (drillKeysShown.value && !isTablet(windowSize.value));
  return wantsCamera.value && !blind.value && !keysNeedRoom;
});

/** The game bar and the notch decide with the window where the picture lies, and neither tells of a change. */
function findPlace(): void {
  const place = showsPicture.value ? cameraPlace.value : null;
  const { width, height } = windowSize.value;
  void cover.value;
  const top = Math.round(document.getElementById('garea')?.getBoundingClientRect().top ?? 0);
  const right = Number.parseFloat(document.documentElement.style.getPropertyValue('--qR')) || 0;
  const next = place && { place, area: pictureArea(place, { width, height, top, right }) };
  if (JSON.stringify(next) !== JSON.stringify(picture.peek())) picture.value = next;
}

/** The live picture lies over the whole page, so it gives way to whatever the app shows there. */
function pictureNow(): CameraArea {
  const covered = gameCovered.value || cover.value !== 'gone' || turnBoardVisit.value !== null;
  return (showsPicture.value && !covered && picture.value?.area) || OUT_OF_SIGHT;
}

function place(plugin: CameraPlugin): void {
  const area = pictureNow();
  const turned = JSON.stringify([area, windowIsTall.value]);
  if (!cameraRunning.value || setupOpen.value || turned === placed) return;
  placed = turned;
  plugin.setFrame(area).catch(() => {});
}

function greet(setup: CamSetup): void {
  const known = hasLockedOn();
  greeting.start(known ? GREET_MS.known : GREET_MS.strange, () => {
    tellsSight.value = Date.now() - lastGeoAt < FRESH_GEO_MS;
    if (sight.greeted.value) return;
    // A thrower may stand in its way by now.
    if (known && sight.proven.value) cameraFace.value = { ...cameraFace.value, rings: cameraFace.value.rings + 1 };
    else if (tellsSight.value && mayGreet() && !setupOpen.value) setup.open({ keepData: true });
    sight.greeted.value = true;
  });
}

async function start(plugin: CameraPlugin, loadSetup: () => Promise<CamSetup>): Promise<void> {
  const setup = await loadSetup();
  // Loading can take longer than the game.
  if (!wantsCamera.value) return;
  if (!sight.greeted.value && !hasLockedOn() && mayGreet() && !setupOpen.value) {
    setup.open();
    sight.greeted.value = true;
  }
  const area = (setupOpen.value && setup.camRect()) || pictureNow();
  const deviceId = chosenCamera();
  await plugin.start({
    ...area,
    ...(deviceId && { deviceId }),
    ...(setupOpen.value && { setup: setup.overlay() }),
  });
  forgetPlace();
  cameraRunning.value = true;
  newCapture();
  setup.resync();
  greet(setup);
}

function refused(error: unknown): void {
  const setup = setupScreen.value;
  if (isRecord(error) && error.code === 'denied') {
    if (!toldDenied && wantsCamera.value) {
      toldDenied = true;
      setup?.open({ state: 'denied' });
    }
    device.value = { ...device.value, denied: true };
    return;
  }
  broken.value = ++failures >= MOST_FAILURES;
  if (broken.value) setup?.close('stopped');
  toast(`Camera scoring: ${errorMessage(error) || 'could not start'}`);
}

async function stop(plugin: CameraPlugin): Promise<void> {
  cameraRunning.value = false;
  await plugin.stop().catch(() => {});
  greeting.cancel();
  const setup = setupScreen.value;
  if (setupOpen.value && !['denied', 'unsupported'].includes(setup?.state() ?? '')) setup?.close('stopped');
  forgetSight();
  setup?.reset();
}

/** Access is back: the camera may try again. */
export function forgetRefusals(): void {
  failures = 0;
  toldDenied = false;
}

export function hearGeo(geo: CameraGeo): void {
  if (!cameraRunning.value) return;
  lastGeoAt = Date.now();
  tellsSight.value = true;
  if (geo.ready) sight.proven.value = true;
  // Beside a board nobody misses the camera's sight of it.
  if (!boardConnected.value || setupOpen.value || geo.ready) setupScreen.value?.geo(geo);
}

export function runCamera(plugin: CameraPlugin, loadSetup: () => Promise<CamSetup>): void {
  async function settle(): Promise<void> {
    const wanted = wantsCamera.value && foreground.value;
    if (busy || wanted === cameraRunning.value) return;
    busy = true;
    stalling.start(STALLED_MS, () => (sight.stalled.value = true));
    await (wanted ? start(plugin, loadSetup).catch(refused) : stop(plugin));
    stalling.cancel();
    sight.stalled.value = false;
    busy = false;
  }

  document.addEventListener('visibilitychange', () => (foreground.value = !document.hidden));
  effect(() => {
    cameraWanted.value = wantsCamera.value && !boardConnected.value;
    cameraBlind.value = blind.value;
  });
  effect(findPlace);
  effect(() => place(plugin));
  effect(() => void settle());
  setInterval(() => {
    findPlace();
    place(plugin);
    void settle();
  }, CHECK_MS);
  gameClosed.on(() => setupScreen.value?.close('stopped'));
}
