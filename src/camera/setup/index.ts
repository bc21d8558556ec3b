import { h } from 'preact';
import type { CamSetup } from '../../contract/camera';
import { mount } from '../../ui/mount';
import { host } from './host';
import { cameraOn, forgetBoard } from './lost';
import { areaNow, overlayNow } from './place';
import { closeScreen, openScreen, resync, takeGeo, toggleMenu } from './screen';
import { showDemo } from './show-demo';
import { open, state } from './shown';
import { SetupScreen } from './view';

export const camSetup: CamSetup = {
  configure: (hooks) => void (host.value = hooks),
  open: openScreen,
  close: closeScreen,
  isOpen: () => open.value,
  state: () => state.peek(),
  geo: takeGeo,
  status: () => (cameraOn.value ? 'on' : 'off'),
  reset: forgetBoard,
  menu: toggleMenu,
  camRect: () => (open.peek() ? areaNow() : null),
  overlay: () => ({ ...overlayNow(), lock: 0 }),
  resync,
  demo: showDemo,
};

mount(h(SetupScreen, null));
window.PlixCamSetup = camSetup;
