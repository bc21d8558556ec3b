import { urlParam } from '../common/device';
import { isOwnDevice } from '../common/edition';
import { orientationPlugin } from '../native/orientation';
import { isNative } from '../native/platform';

const PHONE_BELOW_PX = 500;

/** Phones that can be held upright have menus of their own; `portrait=1` shows them in a browser. */
export const isPhoneApp = (): boolean =>
  urlParam('portrait') === '1' ||
  (isNative() &&
    isOwnDevice() &&
    Math.min(screen.width, screen.height) < PHONE_BELOW_PX &&
    orientationPlugin() !== null);
