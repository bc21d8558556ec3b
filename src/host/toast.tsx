import { signal } from '@preact/signals';
import { Timer } from '../common/time';
import { classes } from '../ui/classes';

const TOAST_MS = 1900;
const notice = signal({ text: '', shown: false });
const timer = new Timer();

export function toast(text: string): void {
  notice.value = { text, shown: true };
  timer.start(TOAST_MS, () => (notice.value = { text, shown: false }));
}

export function Toast() {
  return (
    <div id="qtoast" role="status" class={classes(notice.value.shown && 'on')}>
      {notice.value.text}
    </div>
  );
}
