import { gameCovered } from './covers';
import { readingWaits, removing } from './router/router';
import { fixBusy } from './session';

/** Nobody can throw now, or a dart has yet to be passed on, so a game's own clock stands still. */
export const paused = (): boolean => gameCovered.value || fixBusy.value || !!removing.value || readingWaits.value;
