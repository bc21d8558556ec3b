import { gameCovered } from './covers';
import { removing } from './router/router';
import { fixBusy } from './session';

/** Nobody can throw now, so a game's own clock stands still. */
export const paused = (): boolean => gameCovered.value || fixBusy.value || !!removing.value;
