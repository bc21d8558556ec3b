import { question } from './chrome/ask';
import { menuOpen } from './chrome/menu';
import { removing } from './router/router';
import { fixBusy, fixOpen, onBreak } from './session';

/** Nobody can throw now, so a game's own clock stands still. */
export const paused = (): boolean =>
  onBreak.value || fixOpen.value || fixBusy.value || menuOpen.value || !!question.value || !!removing.value;
