/*
 * Mounts the set-up screen and puts its controls on window for the rest of the app. Importing it
 * does both at once. The methods hand on to the modules that own the state, and extras for the
 * console are added to the same object afterwards.
 */
import { h } from 'preact';
import type { CamSetup } from '../../contract/camera';
import { mount } from '../../ui/mount';
import { ellipseOf, S, setup } from '../guide';
import { host, inDemo } from './host';
import type { Reading } from './live';
import { boardLost, cameraOn, forgetBoard } from './lost';
import { areaNow, overlayNow } from './place';
import { closeScreen, finished, openScreen, resync, take, takeGeo, toggleMenu } from './screen';
import { showDemo } from './show-demo';
import { open, state } from './shown';
import { SetupScreen } from './view';

export const camSetup: CamSetup = {
  // New hooks replace the earlier ones whole; they aren't merged.
  configure: (hooks) => void (host.value = hooks),
  open: openScreen,
  close: closeScreen,
  isOpen: () => open.value,
  state: () => state.peek(),
  geo: takeGeo,
  status: () => (cameraOn.value ? 'on' : 'off'),
  reset: forgetBoard,
  menu: toggleMenu,
  // Null while the screen is closed, as it then has no area to give.
  camRect: () => (open.peek() ? areaNow() : null),
  overlay: () => ({ ...overlayNow(), lock: 0 }),
  resync,
  demo: showDemo,
};

mount(h(SetupScreen, null));
window.PlixCamSetup = camSetup;

/** The app itself needs none of these: they serve whoever tries a camera out from the console. */
Object.assign(camSetup, {
  feed: (reading?: Reading) => reading && take(reading),
  frame: () => (state.peek() ? areaNow() : null),
  lost: boardLost,
  isDemo: () => inDemo.peek(),
  // The wrapper calls done without arguments.
  onReady: (done: unknown) => void (typeof done === 'function' && finished.on(() => done())),
});
Object.assign(window, { PlixCameraGuide: { setup, ellipseOf, S } });
