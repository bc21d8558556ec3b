// Scoring by the device's own camera, through its native plugin.
import { effect } from '@preact/signals';
import { urlParam } from '../common/device';
import type { CamSetup, CamSetupHost } from '../contract/camera';
import { boardConnected } from '../host/board-state';
import { cameraFace } from '../host/camera-button';
import { cameraRunning, cameraScores, pressCamera } from '../host/camera-state';
import { toast } from '../host/toast';
import { openAppSettings } from '../native/app-settings';
import { type CameraPlugin, cameraPlugin } from '../native/camera';
import { cameraName, cameras, currentCamera, listCameras, nextCamera, onMac, pickCamera, probeDevice } from './cameras';
import { hearDart, hearTakeout, startAskingWhetherOver } from './darts';
import { forgetPlace, forgetRefusals, hearGeo, runCamera } from './loop';
import { LostNotice } from './lost-notice';
import { CameraMenu, closeCameraMenu, toggleCameraMenu } from './menu';
import { loadSetupScreen } from './setup-screen';
import {
  cameraGame,
  cameraOn,
  cameraUsable,
  device,
  inDemo,
  playedOn,
  setCameraOn,
  setupScreen,
  sight,
  takesCamera,
  unsupported,
} from './state';
import { allowed, followTeam } from './team';
import { newCapture, startTraining } from './training';

/** Does what it can of a plugin call while the camera runs: a failure costs no more than the picture. */
const whileRunning = (action: (plugin: CameraPlugin) => Promise<void> | undefined): void => {
  // Peeking keeps an effect that calls this from running again whenever the camera starts or
  // stops. With the camera stopped or no plugin, the call is dropped, not queued.
  const plugin = cameraRunning.peek() ? cameraPlugin() : null;
  // An action gives undefined when the plugin lacks an optional method such as zoom, hence the
  // second question mark.
  if (plugin) action(plugin)?.catch(() => {});
};

/** Back from the device's settings. */
async function recheck(): Promise<'ok' | 'denied'> {
  // No answer from the probe counts as denied. Only a good answer clears the refusals, so the
  // camera may try again and a later denial can open its screen once more.
  const now = await probeDevice();
  if (!now || now.denied) return 'denied';
  forgetRefusals();
  return 'ok';
}

/**
 * Handed to the set-up screen once, when it has loaded. The screen reaches the camera through
 * these calls.
 */
const host: CamSetupHost = {
  native: cameraPlugin() !== null,
  running: () => cameraRunning.value,
  setFrame(area) {
    // Without this, the loop would take its last sent place as still valid and leave the picture
    // where the set-up screen put it.
    forgetPlace();
    whileRunning((plugin) => plugin.setFrame(area));
  },
  // No overlay is sent as an empty object.
  setOverlay: (overlay) => whileRunning((plugin) => plugin.setOverlay?.(overlay ?? {})),
  zoom: (z) => whileRunning((plugin) => plugin.zoom?.({ z })),
  cameras: listCameras,
  current: currentCamera,
  pick: pickCamera,
  // A missing plugin is turned into a rejection, so it takes the same way as a failing one: on to
  // openAppSettings, whose own failure is swallowed.
  openSettings: () => void (cameraPlugin()?.openSettings() ?? Promise.reject()).catch(openAppSettings).catch(() => {}),
  recheck,
  onClose(why) {
    // Playing on keeps the set-up screen from opening by itself. It doesn't count while access is
    // denied, so the screen may still greet once access is back.
    if (why === 'play' && !device.value.denied) playedOn.value = true;
    if (why === 'ready') sight.proven.value = true;
  },
  // With a board connected, a lost sight is not reported.
  onLost: (lost) => void (sight.lost.value = lost && !boardConnected.value),
};

const loadSetup = (): Promise<CamSetup> => loadSetupScreen(host);

/**
 * The order of the cases matters: an open screen is closed first, a demo needs no real camera, and
 * the menu comes only for a camera that is already on.
 */
async function press(beside: DOMRect): Promise<void> {
  const setup = await loadSetup();
  if (setup.isOpen()) setup.close('back');
  else if (inDemo) setup.demo('loop');
  else if (unsupported.value) setup.open({ state: 'unsupported' });
  // It may have been allowed since.
  else if (device.value.denied && (await recheck()) === 'denied') setup.open({ state: 'denied' });
  else if (cameraOn.value) toggleCameraMenu(beside);
  else {
    // Who asks for the camera wants to see it set up.
    playedOn.value = false;
    setCameraOn(true);
    toast('Camera on');
  }
}

/**
 * The button is measured at the press, before the wait for the set-up screen.
 */
const pressButton = (button: HTMLElement): void => void press(button.getBoundingClientRect());

function turnOff(): void {
  setCameraOn(false);
  setupScreen.value?.close('back');
  toast('Camera off · tap your scores in');
}

/**
 * Run as an effect. A null pressCamera means there is no button, and the menu goes with it. Denied
 * or unsupported devices keep the button in a camera game where it is allowed, since a press then
 * explains why.
 */
function showButtons(): void {
  const able = allowed.value && (cameraUsable.value || unsupported.value || device.value.denied);
  pressCamera.value = (inDemo ? takesCamera.value : cameraGame.value && able) ? pressButton : null;
  if (!pressCamera.value) closeCameraMenu();
}

function listen(plugin: CameraPlugin): void {
  plugin.addListener('dart', hearDart);
  plugin.addListener('takeout', hearTakeout);
  plugin.addListener('recalibrate', newCapture);
  plugin.addListener('geo', hearGeo);
  plugin.addListener('undo', () => window.plixUndoDart?.());
  plugin.addListener('setup', ({ action }) => {
    // The plugin's set-up buttons count only while the screen is loaded and open.
    const setup = setupScreen.value;
    if (!setup?.isOpen()) return;
    if (action === 'back') setup.close('back');
    if (action === 'camera') setup.menu();
  });
}

/** Shows one state of the set-up screen, named in the address, as soon as a game is there for it. */
function startDemo(): void {
  const state = urlParam('camdemo') ?? '';
  // An empty name fails the pattern too. The loop demo is left to a press of the button.
  if (!/^[a-z]+$/.test(state) || state === 'loop') return;
  const stop = effect(() => {
    if (!pressCamera.value) return;
    // The effect first runs before stop has been assigned, so calling it directly could throw. The
    // microtask runs after the assignment.
    queueMicrotask(() => stop());
    void loadSetup().then((setup) => setup.demo(state));
  });
}

const openSetup = (): void => void loadSetup().then((setup) => setup.open({ keepData: true }));

export const CameraLayer = () => <CameraMenu setUp={openSetup} turnOff={turnOff} />;
export const CameraNotice = () => <LostNotice fix={openSetup} />;

/**
 * The buttons and the set-up calls work without a plugin, so they come before the early return.
 * The rest needs one.
 */
export function startCamera(): void {
  const plugin = cameraPlugin();
  effect(showButtons);
  window.plixCameraSetup = {
    // Without a button to go by, an empty rectangle in the top right corner puts the menu there.
    open: (beside = new DOMRect(innerWidth, 0, 0, 0)) => void press(beside),
    close: () => setupScreen.value?.close('back'),
    isOpen: () => setupScreen.value?.isOpen() ?? false,
    // Gives null while there is no button, otherwise its on or off state.
    button: () => pressCamera.value && (cameraFace.value.on ? 'on' : 'off'),
  };
  if (inDemo) startDemo();
  if (!plugin) return;

  window.plixCamera = {
    running: () => cameraScores.value,
    available: () => cameraUsable.value && allowed.value,
    reason: () => device.value.reason,
    on: () => cameraOn.value,
    set: setCameraOn,
    list: cameras,
    refresh: () => listCameras().then(() => {}),
    name: cameraName,
    pick: pickCamera,
    next: nextCamera,
    mac: () => onMac.value,
  };
  followTeam();
  startTraining();
  startAskingWhetherOver();
  listen(plugin);
  void probeDevice();
  runCamera(plugin, loadSetup);
}
