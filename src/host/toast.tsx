import { signal } from '@preact/signals';
import { Timer } from '../common/time';
import { classes } from '../ui/classes';

const TOAST_MS = 1900;
/** Long enough to walk up and tap it. */
const WITH_BUTTON_MS = 6000;

interface ToastButton {
  label?: string;
  press?(): void;
}

const notice = signal<{ text: string; shown: boolean; button?: ToastButton }>({ text: '', shown: false });
const timer = new Timer();

export const hideToast = (): void => void (notice.value = { ...notice.value, shown: false });

/** For a toast whose button is on the screen already. */
export const STAYS = {};

/** A toast that asks for something brings the button for it. */
export function toast(text: string, button?: ToastButton): void {
  notice.value = { text, button, shown: true };
  timer.start(button ? WITH_BUTTON_MS : TOAST_MS, hideToast);
}

/** For a toast whose button would now do something else. */
export function dropToast(button: ToastButton): void {
  if (notice.value.button === button) hideToast();
}

export function Toast() {
  const { text, button, shown } = notice.value;
  const press = () => {
    hideToast();
    button?.press?.();
  };
  return (
    <div id="qtoast" role="status" class={classes(shown && 'on', button?.label && 'asks')} inert={!shown}>
      <span>{text}</span>
      {button?.label && (
        <button type="button" onClick={press}>
          {button.label}
        </button>
      )}
    </div>
  );
}
